import { paintElement } from './paintElement'
import type { ViewCapture } from './types'

const LEAST_DENSITY = 2

export const viewCapture: ViewCapture = {
  async toPng(view, fileName) {
    if (!(view instanceof HTMLElement)) throw new Error('not a view')
    const canvas = await paintElement(view, Math.max(LEAST_DENSITY, devicePixelRatio))
    const png = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'))
    if (!png) throw new Error('the view has no size')
    // Such an address has no file name, so the name goes behind the "#".
    return `${URL.createObjectURL(png)}#${fileName}`
  },
}
