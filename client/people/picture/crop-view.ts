import { jpegName, whiteCanvas } from '../../core/photo-to-jpeg'

/** How a photo lies in the square that cuts it. */
export interface CropView {
  zoom: number
  /** from the middle, in pixels of the square on the screen */
  x: number
  y: number
  /** quarters, clockwise */
  turns: number
}

type Size = [width: number, height: number]

export const CROP_MAX_ZOOM = 4
export const CROP_OUTPUT_PX = 800
export const UNTOUCHED: CropView = { zoom: 1, x: 0, y: 0, turns: 0 }

/** At zoom 1 the shorter side fills the square. */
export const cropScale = ({ zoom }: CropView, [width, height]: Size, side: number) =>
  (side / Math.min(width, height)) * zoom

/** The photo always covers the whole square. */
export function heldInside(view: CropView, size: Size, side: number): CropView {
  const scale = cropScale(view, size, side)
  const [width, height] = view.turns % 2 ? size.toReversed() : size
  const hold = (offset: number, length = 0) => {
    const room = Math.max(0, (length * scale - side) / 2)
    return between(offset, -room, room)
  }
  return { ...view, x: hold(view.x, width), y: hold(view.y, height) }
}

/** The middle of the square stays where it is on the photo. */
export function zoomedTo(view: CropView, wanted: number): CropView {
  const zoom = between(wanted, 1, CROP_MAX_ZOOM)
  const factor = zoom / view.zoom
  return { ...view, zoom, x: view.x * factor, y: view.y * factor }
}

export const turned = (view: CropView): CropView => ({ ...view, turns: (view.turns + 1) % 4, x: 0, y: 0 })

/** What the square shows, as a file; none when the browser can't make one. */
export async function cropPhoto(picture: HTMLImageElement, name: string, view: CropView, side: number) {
  const { naturalWidth: width, naturalHeight: height } = picture
  const canvas = whiteCanvas(CROP_OUTPUT_PX, CROP_OUTPUT_PX)
  const context = canvas.getContext('2d')
  if (!context) return undefined
  const ratio = CROP_OUTPUT_PX / side
  const scale = cropScale(view, [width, height], side) * ratio
  context.translate(CROP_OUTPUT_PX / 2 + view.x * ratio, CROP_OUTPUT_PX / 2 + view.y * ratio)
  context.rotate((view.turns * Math.PI) / 2)
  context.scale(scale, scale)
  context.drawImage(picture, -width / 2, -height / 2)
  const blob = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/jpeg', 0.9))
  return blob ? new File([blob], jpegName(name), { type: 'image/jpeg' }) : undefined
}

const between = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value))
