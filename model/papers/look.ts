/** How text looks. */
export interface Look {
  family: Family
  /** in points */
  size: number
  weight: 400 | 500 | 600 | 700
  isItalic?: boolean
  ink: string
  /** from line to line, as a multiple of the size */
  lead: number
  align?: 'left' | 'center' | 'right' | 'justify'
  /** between the letters, as a part of the size */
  spread?: number
  isUpper?: boolean
  isUnderlined?: boolean
  isStruck?: boolean
  /** behind the text */
  fill?: string
  /** digits of one width, for columns of figures */
  hasEvenFigures?: boolean
}

export const sameLook = (one: Look, other: Look) =>
  one === other || JSON.stringify(one) === JSON.stringify(other)

type Family = keyof typeof FAMILIES

const FAMILIES = {
  sans: 'inter',
  serif: 'source-serif-4',
  mono: 'jetbrains-mono',
  garamond: 'eb-garamond',
}

/** The name of a font's file: a family has one for each weight, slant and group of letters. */
export type Face = string

export const faceFile = (face: Face) =>
  `@fontsource/${face.replace(/-(latin|latin-ext|greek|cyrillic|vietnamese|bengali)-\d+-\w+$/, '')}/files/${face}.woff`

/** The parts of a text that one font holds, and how large their letters are drawn beside the others. */
export function facesOf(text: string, { family, weight, isItalic }: Look) {
  return [...text.matchAll(LETTERS)].map(({ 0: part, groups = {} }) => {
    const { bangla, taka, ...others } = groups
    if (bangla || taka)
      return { text: part, face: `noto-sans-bengali-bengali-${weight}-normal`, scale: taka ? 0.95 : 1.08 }
    const letters = Object.keys(others).find(name => others[name]) ?? 'latin-ext'
    return {
      text: part,
      face: `${FAMILIES[family]}-${letters}-${weight}-${isItalic ? 'italic' : 'normal'}`,
      scale: 1,
    }
  })
}

/** Named like the files of the fonts that hold them; what is in none of these is in "latin-ext", if anywhere. */
const LETTERS = new RegExp(
  [
    /(?<taka>৳+)/,
    /(?<bangla>(?:[\u0951\u0952\u0964\u0965\u0980-\u09f2\u09f4-\u09fe\u25cc]|\u200c|\u200d)+)/,
    /(?<latin>[\0-\xffıŒœʻʼˆ˚˜\u2000-\u200b\u200e\u200f–—‘’‚“”„•…\u2028-\u202f′″‹›⁄\u205f-\u206f€™↑↓−]+)/,
    /(?<greek>[\u0384-\u038a\u038c\u038e-\u03a1\u03a3-\u03ce]+)/,
    /(?<cyrillic>[\u0400-\u045fҐґ]+)/,
    /(?<vietnamese>[\u1ea0-\u1ef1]+)/,
    /./,
  ]
    .map(({ source }) => source)
    .join('|'),
  'gsu',
)

/** Whether one of our fonts holds a letter. */
export const isHeld = (letter: string) =>
  Object.values(letter.matchAll(LETTERS).next().value?.groups ?? {}).some(Boolean) || EXTENDED.test(letter)

const EXTENDED =
  /[\u0300\u0301\u0303\u0304\u0308\u0309\u0323\u0100-\u0148\u014a-\u01c3\u01c5-\u024f\u1e00-\u1e9b\u1ef2-\u1eff†ℓ₠-₫₭-₯₱-₵₸-₺₼-₿]/
