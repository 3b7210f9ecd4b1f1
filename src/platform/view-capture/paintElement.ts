type Pen = CanvasRenderingContext2D

const SIDES = ['Top', 'Right', 'Bottom', 'Left'] as const

/**
 * A browser cannot take a picture of an element. So this paints the element again from its layout, in the page's own
 * fonts, and whole even where the page clips it. It can paint what a card is made of: coloured boxes, straight borders,
 * stretched pictures and text.
 */
export async function paintElement(root: HTMLElement, density: number): Promise<HTMLCanvasElement> {
  const elements = [root, ...root.querySelectorAll('*')]
  const [pictures] = await Promise.all([Promise.all(elements.map(loadBackground)), document.fonts.ready])

  const { left, top, width, height } = root.getBoundingClientRect()
  const canvas = Object.assign(document.createElement('canvas'), { width: width * density, height: height * density })
  // A canvas that is read at once is quicker without the graphics card.
  const pen = canvas.getContext('2d', { willReadFrequently: true })
  if (!pen) throw new Error('no canvas')
  pen.scale(density, density)
  pen.translate(-left, -top)

  elements.forEach((element, index) => {
    const style = getComputedStyle(element)
    paintBox(pen, element.getBoundingClientRect(), style, pictures[index])
    for (const child of element.childNodes) if (child instanceof Text) paintText(pen, child, style)
  })
  return canvas
}

async function loadBackground(element: Element): Promise<ImageBitmap | undefined> {
  const [, address] = /^url\("(.+)"\)$/.exec(getComputedStyle(element).backgroundImage) ?? []
  return address ? createImageBitmap(await (await fetch(address)).blob()) : undefined
}

function paintBox(pen: Pen, { x, y, width, height }: DOMRect, style: CSSStyleDeclaration, picture?: ImageBitmap): void {
  pen.fillStyle = style.backgroundColor
  pen.fillRect(x, y, width, height)
  if (picture) pen.drawImage(picture, x, y, width, height)

  for (const side of SIDES) {
    const thickness = parseFloat(style[`border${side}Width`])
    pen.fillStyle = style[`border${side}Color`]
    if (side === 'Top' || side === 'Bottom')
      pen.fillRect(x, side === 'Top' ? y : y + height - thickness, width, thickness)
    else pen.fillRect(side === 'Left' ? x : x + width - thickness, y, thickness, height)
  }
}

/** Paints each character where the browser has put it, so that line breaks and letter spacing are right. */
function paintText(pen: Pen, text: Text, style: CSSStyleDeclaration): void {
  pen.font = `${style.fontWeight} ${style.fontSize} ${style.fontFamily}`
  pen.fillStyle = style.color
  const range = document.createRange()
  let offset = 0
  for (const sign of text.data) {
    range.setStart(text, offset)
    range.setEnd(text, (offset += sign.length))
    const { x, y } = range.getBoundingClientRect()
    pen.fillText(sign, x, y + pen.measureText(sign).fontBoundingBoxAscent)
  }
}
