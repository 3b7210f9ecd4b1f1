/*
 * Chooses, shows and converts pictures with the browser's own means: a file input, object URLs and
 * a canvas. `pick` turns the chosen file into an object URL, which `toJpeg` can draw and `discard`
 * revokes. A stored record can force a cancel or a failure instead, and notes the sources that
 * were asked for.
 */
import { keyValueStore } from '../key-value'
import { jsonSlot } from '../key-value/jsonSlot'
import { systemAlert } from '../system-alert'
import type { Photos, PhotoSource } from './types'

interface PhotosStandIn {
  /** With "choose", the browser asks for a real file. */
  outcome: 'choose' | 'cancel' | 'fail'
  cameraAllowed: boolean
  opened: PhotoSource[]
}

const { read, write } = jsonSlot<PhotosStandIn>(keyValueStore, 'standIn.photos', {
  outcome: 'choose',
  cameraAllowed: true,
  opened: [],
})

export const photos: Photos = {
  requestCameraPermission: async () => read().cameraAllowed,

  async pick(source) {
    const { outcome, opened } = read()
    // Noted before the outcome is acted on, so failed and cancelled attempts are listed too.
    write({ opened: [...opened, source] })
    if (outcome === 'fail') throw new Error(`the ${source} could not be opened`)
    const file = outcome === 'choose' ? await chooseFile(source) : undefined
    return file ? URL.createObjectURL(file) : null
  },

  takeLost: async () => null,

  // Decoding turns the picture upright. A canvas keeps only its pixels, without metadata.
  async toJpeg(uri, { maxWidth, maxHeight, quality }) {
    const image = Object.assign(new Image(), { src: uri })
    // The natural sizes below are known only once the picture has loaded, so this wait has to come
    // first.
    await image.decode().catch(() => Promise.reject(new Error('the file is no picture')))
    // The 1 keeps a small picture from being enlarged. For 4000 × 3000 within 1600 × 1600 the
    // scale is min(1, 0.4, 0.53) = 0.4, which gives 1600 × 1200.
    const scale = Math.min(1, maxWidth / image.naturalWidth, maxHeight / image.naturalHeight)
    // A strip of 4000 × 1 at scale 0.4 would round to a height of 0, and an empty canvas yields no
    // picture.
    const fit = (length: number) => Math.max(1, Math.round(length * scale))
    const [width, height] = [fit(image.naturalWidth), fit(image.naturalHeight)]

    const canvas = Object.assign(document.createElement('canvas'), { width, height })
    const pen = canvas.getContext('2d', { willReadFrequently: true })
    if (!pen) throw new Error('no canvas')
    // What is transparent would come out black.
    pen.fillStyle = 'white'
    pen.fillRect(0, 0, width, height)
    pen.imageSmoothingQuality = 'high'
    pen.drawImage(image, 0, 0, width, height)
    // Cuts "data:image/jpeg;base64," up to its first comma, so that the bare base64 is left.
    return canvas.toDataURL('image/jpeg', quality).replace(/^.*?,/, '')
  },

  discard: (uri) => URL.revokeObjectURL(uri),
}

function chooseFile(source: PhotoSource): Promise<File | undefined> {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept: 'image/*', hidden: true })
  if (source === 'camera') input.setAttribute('capture', 'environment')
  document.body.append(input)
  return new Promise<File | undefined>((resolve) => {
    input.addEventListener('change', () => resolve(input.files?.[0]))
    // Without this the promise would stay open when she closes the picker, and the input would
    // stay in the page.
    input.addEventListener('cancel', () => resolve(undefined))
    if (navigator.userActivation.isActive) return input.click()
    // A browser opens its picker only within seconds of a tap, and a sign-in can take longer.
    systemAlert.show('', 'The browser needs another tap to open its files.', [
      { text: 'Cancel', onPress: () => resolve(undefined) },
      { text: 'Open', onPress: () => input.click() },
    ])
  }).finally(() => input.remove())
}
