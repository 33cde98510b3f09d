/*
 * Turns an SVG page on screen into a bitmap. A copy of the page gets its size and its fonts
 * written into it, is loaded as an image from a data URL, and is then painted on a canvas that
 * gives out the blob.
 */
import { readB64 } from '../../core/files'
import { openedFonts } from './lay-out-here'

/** A page that is shown as a picture of a width, in pixels. */
export async function pagePicture(page: SVGSVGElement, width: number): Promise<Blob> {
  const { viewBox } = page
  // Keeps the page's proportions: a viewBox of 210 by 297 at a width of 1000 gives 1414.
  const height = Math.round((width * viewBox.baseVal.height) / viewBox.baseVal.width)
  const copy = page.cloneNode(true) as SVGSVGElement
  copy.setAttribute('width', String(width))
  copy.setAttribute('height', String(height))
  // a picture sees no fonts but those inside it
  const fonts = document.createElementNS(copy.namespaceURI, 'style')
  fonts.textContent = (await Promise.all(openedFonts().map(fontRule))).join('')
  copy.prepend(fonts)

  const drawn = new Image()
  // Encoding is needed because a raw `#`, as in a colour, would end the data URL.
  drawn.src = `data:image/svg+xml,${encodeURIComponent(new XMLSerializer().serializeToString(copy))}`
  // Drawing before the image is decoded would leave the canvas empty.
  await drawn.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  canvas.getContext('2d')?.drawImage(drawn, 0, 0, width, height)
  return new Promise((resolve, reject) =>
    canvas.toBlob(picture => (picture ? resolve(picture) : reject(new Error('The picture wasn’t drawn.')))),
  )
}

async function fontRule([face, url]: [face: string, url: string]) {
  const file = await readB64(await (await fetch(url)).blob())
  return `@font-face{font-family:"${face}";src:url(data:font/woff;base64,${file})}`
}
