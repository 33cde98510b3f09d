/** A formatted text, as the editor writes it and records keep it. */
export interface RichDoc extends RichNode {
  type: 'doc'
}

export interface RichNode {
  type: string
  attrs?: Record<string, unknown>
  content?: RichNode[]
  text?: string
  marks?: RichMark[]
}

export interface RichMark {
  type: string
  attrs?: Record<string, unknown>
}

/** Pictures stand in the text itself: nothing is fetched from outside to read it, and an SVG could hold scripts. */
export const isPictureSource = (src: unknown): src is string =>
  typeof src === 'string' && /^data:image\/(png|jpeg|webp|gif);base64,[A-Za-z0-9+/=]+$/.test(src)

/** Of a text on a careers site, whose pictures come as files of that site. None is kept so. */
export const isSitePicture = (src: unknown): src is string =>
  typeof src === 'string' && /^\/jobs\/[\w-]+\/[\w-]+\/[\w-]+\.(png|jpeg|webp|gif)$/.test(src)

export const isLinkAddress = (href: unknown): href is string =>
  typeof href === 'string' && /^(https?:\/\/|mailto:)/i.test(href)

/** Of what describes a picture for those who don't see it. */
export const LONGEST_ALT = 200

export const PICTURE_PLACES = ['left', 'center', 'right', 'wide'] as const
export type PicturePlace = (typeof PICTURE_PLACES)[number]

const PICTURE_WIDTHS = [25, 33, 50, 66, 75, 100]

/** Where a picture stands and how wide, in percent of the text. */
export function pictureLayout({ align, width }: Record<string, unknown> = {}) {
  const place = PICTURE_PLACES.find(one => one === align) ?? 'center'
  const asked = PICTURE_WIDTHS.find(one => one === width) ?? 100
  const floats = (place === 'left' || place === 'right') && asked <= 50
  return {
    className: `rd-img rd-${place}${floats ? ' rd-float' : ''}`,
    width: `${place === 'wide' ? 100 : asked}%`,
  }
}
