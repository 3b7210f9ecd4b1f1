/*
 * Enters a snapshot of one byte among the stored files, without drawing anything.
 */
import type { Fake } from '../native/Fake'
import { flatten } from '../screen/View'
import { storedFiles } from './fileSystem'

export default (({ os, screen, keep }) => ({
  RNViewShot: {
    async captureRef(tag: number) {
      const view = flatten(screen.root).find((each) => each.tag === tag)
      // Catches an unknown tag as well as a view without width or height.
      if (!view?.box.width || !view.box.height) throw new Error('Impossible to snapshot the view: view is invalid')
      keep(storedFiles).set('file:///cache/snapshot.png', 1)
      // The file is stored with its scheme, but iOS is answered with the bare path.
      return `${os === 'ios' ? '' : 'file://'}/cache/snapshot.png`
    },
  },
})) satisfies Fake
