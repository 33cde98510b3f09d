import type { VexoAsk, VexoQuestion } from '../../../../model/assistant/conversation'
import { onIdentityChange } from '../../../core/identity'

/** What somebody answers to one question so far. */
export interface Picks {
  /** the options, in the order they were picked */
  labels: string[]
  /** in their own words */
  own: string
}

export const NO_PICKS: Picks = { labels: [], own: '' }

/** Of the latest questions, as no others can be answered: people may close the panel to look something up. */
let kept: { ask: string; picks: Picks[] } | undefined
onIdentityChange(() => {
  kept = undefined
})

export function keepPicks({ id }: VexoAsk, picks: Picks[]) {
  kept = { ask: id, picks }
}

export const firstPicks = ({ id, questions }: VexoAsk) =>
  kept?.ask === id ? kept.picks : questions.map(() => NO_PICKS)

export function pickOption({ multi }: VexoQuestion, picks: Picks, label: string): Picks {
  if (picks.labels.includes(label)) return { ...picks, labels: picks.labels.filter(other => other !== label) }
  return { ...picks, labels: multi ? [...picks.labels, label] : [label] }
}

export const writeOwn = ({ multi }: VexoQuestion, { labels }: Picks, own: string): Picks => ({
  labels: own.trim() && !multi ? [] : labels,
  own,
})

/** Empty while the question is open. */
export const answerOf = ({ labels, own }: Picks) => [...labels, own.trim()].filter(Boolean).join(', ')

const RECOMMENDED = /\s*\(recommended\)\s*$/i

export const readLabel = (label: string) => ({
  words: label.replace(RECOMMENDED, ''),
  isRecommended: RECOMMENDED.test(label),
})
