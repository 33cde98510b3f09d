const WORDS = 'first second third fourth fifth sixth seventh eighth ninth tenth eleventh twelfth'.split(' ')

export const ordinalWord = (place: number): string | undefined => WORDS[place - 1]

/** “The 6th floor” is the sixth one, whichever way it was written down; undefined where there is none. */
export function withOrdinalsOtherwise(text: string) {
  const otherwise = text.replace(
    ORDINAL,
    (said, figures?: string) =>
      (figures && ordinalWord(Number(figures))) ?? inFigures(WORDS.indexOf(said.toLowerCase()) + 1) ?? said,
  )
  return otherwise === text ? undefined : otherwise
}

const inFigures = (place: number) => (place ? `${place}${['st', 'nd', 'rd'][place - 1] ?? 'th'}` : undefined)
const ORDINAL = new RegExp(
  `(?<![\\p{L}\\p{N}])(?:(\\d{1,2})(?:st|nd|rd|th)|${WORDS.join('|')})(?![\\p{L}\\p{N}])`,
  'giu',
)
