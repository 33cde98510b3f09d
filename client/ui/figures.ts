/*
 * Turns a seed, a gender and perhaps a person's own choices into a picture as a data URI. Loading
 * the maker fetches the drawing library and sets up a cache that lives as long as that maker. Own
 * choices go through chosenOptions, anything else through drawnOptions, which leaves the library
 * to pick by seed from the lists here.
 */
import type { FigureChoice, Gender } from '../../model/people/face'

/**
 * Pads to two digits: '4 23' gives variant04 and variant23.
 */
const variants = (numbers: string) => numbers.split(' ').map(number => `variant${number.padStart(2, '0')}`)

/**
 * No style stands in two lists. The list under m also decides which chosen hair may go with a
 * beard.
 */
export const HAIR_BY_GENDER: Record<Gender, string[]> = {
  f: variants('63 62 61 59 58 57 48 47 46 45 43 41 39 37 36 28 23 11 10 8 4 2'),
  m: variants(
    '60 56 55 54 53 52 49 44 42 40 38 35 34 33 32 31 30 29 27 26 25 24 22 21 20 19 18 17 16 15 13 12 9 7 6 5 3 1',
  ),
  '': ['hat', ...variants('14')],
}
export const HEADSCARF_STYLES = variants('63 62 61')
export const FIGURE_BACKGROUNDS =
  'e9e3fb dee9fb dcf0e6 fbecd8 f8e0e9 ebe8e1 d8f1f4 e3f4d7 fde2d4 efe0f7 dfe4ee fff1c9'.split(' ')
export const FIGURE_FEATURE_COUNTS = { body: 25, eyes: 5, brows: 13, lips: 30, nose: 20 }
export const canHaveBeard = (gender: Gender) => gender === 'm'

export type FigureMaker = (seed: string, gender: Gender, choice?: FigureChoice) => string

const MOST_KEPT = 800

/** Fetches the drawing style; the same person is drawn alike on every device. */
export async function loadFigureMaker(): Promise<FigureMaker> {
  const [{ createAvatar }, notionists] = await Promise.all([
    import('@dicebear/core'),
    import('@dicebear/notionists'),
  ])
  const drawn = new Map<string, string>()

  return (seed, gender, chosen) => {
    // The chosen hair decides here, not the gender: hair that is missing or outside the m list
    // blanks the beard.
    const choice = chosen && {
      ...chosen,
      beard: HAIR_BY_GENDER.m.includes(chosen.hair ?? '') ? chosen.beard : '',
    }
    // Built after the beard is settled, so choices that differ only in a dropped beard share one
    // picture.
    const key = `${gender}|${seed}|${choice ? JSON.stringify(choice) : ''}`
    const known = drawn.get(key)
    if (known) return known
    const options = choice ? chosenOptions(choice) : drawnOptions(gender)
    const picture = createAvatar(notionists, {
      seed,
      gestureProbability: 0,
      bodyIconProbability: 0,
      backgroundType: ['solid'],
      scale: 140,
      translateY: 10,
      ...options,
    } as object).toDataUri()
    // The whole cache goes at once; checked before adding, so it holds 801 pictures at most.
    if (drawn.size > MOST_KEPT) drawn.clear()
    drawn.set(key, picture)
    return picture
  }
}

function chosenOptions({ hair, beard, glasses, bg, ...features }: FigureChoice) {
  // Taken out so that it doesn't reach the library as an option.
  const { use: _use, ...set } = features
  return withoutEmpty({
    hair,
    beard,
    beardProbability: beard ? 100 : 0,
    glasses,
    glassesProbability: glasses ? 100 : 0,
    backgroundColor: bg,
    ...set,
  })
}

function drawnOptions(gender: Gender) {
  return {
    hair: HAIR_BY_GENDER[gender],
    beardProbability: canHaveBeard(gender) ? 35 : 0,
    glassesProbability: 12,
    backgroundColor: FIGURE_BACKGROUNDS,
  }
}

/**
 * Single strings become one-item lists, which the library picks from: 'variant05' turns into
 * ['variant05']. Empty values are dropped, leaving that feature to the seed, but a probability of
 * 0 stays and keeps the beard or glasses off.
 */
const withoutEmpty = (options: Record<string, string | number | undefined>) =>
  Object.fromEntries(
    Object.entries(options)
      .filter(([, value]) => value !== undefined && value !== '')
      .map(([name, value]) => [name, typeof value === 'string' ? [value] : value]),
  )
