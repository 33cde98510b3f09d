/*
 * Holds the lists of parts a figure can have and the functions that start, adjust or shuffle one.
 * The tab decides which hair fits and whether a beard may stay, and the functions leave the figure
 * they are given unchanged.
 */
import type { FigureChoice, Gender } from '../../../model/people/face'
import { canHaveBeard, FIGURE_BACKGROUNDS, FIGURE_FEATURE_COUNTS, HAIR_BY_GENDER } from '../../ui/figures'

type Feature = keyof typeof FIGURE_FEATURE_COUNTS

/**
 * The order counts beyond the display: tabOf takes the first match, so hair found on several tabs
 * opens under the earliest of them.
 */
export const FIGURE_GENDER_TABS: [Gender, string][] = [
  ['f', 'Women'],
  ['m', 'Men'],
  ['', 'Neutral'],
]

export const FIGURE_FEATURES: [Feature, string][] = [
  ['body', 'Outfit'],
  ['eyes', 'Eyes'],
  ['brows', 'Brows'],
  ['lips', 'Mouth'],
  ['nose', 'Nose'],
]

/**
 * Pads to two digits: 7 becomes "variant07", and 12 becomes "variant12".
 */
const figureVariant = (number: number) => `variant${String(number).padStart(2, '0')}`
const variantsUpTo = (count: number) => Array.from({ length: count }, (_, index) => figureVariant(index + 1))

/**
 * The empty first entry means none; randomFigure slices it off once it has decided to give a
 * beard.
 */
export const BEARD_STYLES = ['', ...variantsUpTo(12)]
export const GLASSES_STYLES = ['', ...variantsUpTo(11)]
export const featureStyles = (feature: Feature) => variantsUpTo(FIGURE_FEATURE_COUNTS[feature])

/** "07" */
export const styleNumber = (style: string) => style.replace('variant', '')

/** What somebody starts from who never chose. */
export const firstFigure = (gender: Gender): FigureChoice => ({
  hair: HAIR_BY_GENDER[gender][0],
  beard: '',
  glasses: '',
  bg: FIGURE_BACKGROUNDS[0],
  use: 'figure',
})

/** The tab on which a hairstyle is found. */
export const tabOf = ({ hair = '' }: FigureChoice, gender: Gender) =>
  FIGURE_GENDER_TABS.find(([tab]) => HAIR_BY_GENDER[tab].includes(hair))?.[0] ?? gender

/**
 * Returns the very same object when a beard is allowed, and a copy otherwise.
 */
export const shavenUnlessMan = (figure: FigureChoice, gender: Gender): FigureChoice =>
  canHaveBeard(gender) ? figure : { ...figure, beard: '' }

/** The same figure with a hairstyle of another tab, if its own isn't there. */
export function onTab(figure: FigureChoice, gender: Gender): FigureChoice {
  const styles = HAIR_BY_GENDER[gender]
  // Hair that the new tab also has is kept; otherwise its first style is taken.
  const hair = styles.includes(figure.hair ?? '') ? figure.hair : styles[0]
  return { ...shavenUnlessMan(figure, gender), hair, use: 'figure' }
}

export function randomFigure(gender: Gender): FigureChoice {
  const features = FIGURE_FEATURES.map(([feature]) => [feature, pickRandom(featureStyles(feature))])
  // A beard comes up about four times in ten where one is allowed, and glasses one time in four.
  return {
    hair: pickRandom(HAIR_BY_GENDER[gender]),
    beard: canHaveBeard(gender) && Math.random() < 0.4 ? pickRandom(BEARD_STYLES.slice(1)) : '',
    glasses: Math.random() < 0.25 ? pickRandom(GLASSES_STYLES.slice(1)) : '',
    bg: pickRandom(FIGURE_BACKGROUNDS),
    ...Object.fromEntries(features),
    use: 'figure',
  }
}

/**
 * Needs at least one item. Math.random stays below 1, so the index never passes the last one.
 */
export const pickRandom = <Item>(items: Item[]) => items[Math.floor(Math.random() * items.length)] as Item
