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

export type Family = keyof typeof FAMILIES

const FAMILIES = {
  sans: 'inter',
  serif: 'source-serif-4',
  mono: 'jetbrains-mono',
  garamond: 'eb-garamond',
}

/** The name of a font's file: a family has one for each weight, slant and group of letters. */
export type Face = string

export const faceFile = (face: Face) =>
  `@fontsource/${face.replace(/-(latin|latin-ext|bengali)-\d+-\w+$/, '')}/files/${face}.woff`

/** The parts of a text that one font holds, and how large their letters are drawn beside the others. */
export function facesOf(text: string, { family, weight, isItalic }: Look) {
  return [...text.matchAll(SCRIPTS)].map(({ 0: part, groups = {} }) => {
    const { bangla, taka, latin } = groups
    if (bangla || taka)
      return { text: part, face: `noto-sans-bengali-bengali-${weight}-normal`, scale: taka ? 0.95 : 1.08 }
    const letters = latin ? 'latin' : 'latin-ext'
    return {
      text: part,
      face: `${FAMILIES[family]}-${letters}-${weight}-${isItalic ? 'italic' : 'normal'}`,
      scale: 1,
    }
  })
}

/** The same letters that the files of the fonts hold; what is neither Bengali nor Latin is in the last one, if anywhere. */
const SCRIPTS =
  /(?<taka>৳+)|(?<bangla>(?:[\u0951\u0952\u0964\u0965\u0980-\u09f2\u09f4-\u09fe\u25cc]|\u200c|\u200d)+)|(?<latin>[\0-\xffıŒœʻʼˆ˚˜\u2000-\u200b\u200e-\u206f€™↑↓−∕]+)|./gsu
