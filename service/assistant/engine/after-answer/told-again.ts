import { MONTH_ABBR } from '../../../../model/dates'
import type { Said } from '../engine'
import { writtenSo } from '../reading/written-so'
import { LINK, lastTold, linesPicked } from './points-told'
import { NOT_UNDERSTOOD } from './without-vain'

/**
 * "Who owes us the most?", "why?": where that comes to the very text that they just read, it says that there is no more to it. Who it
 * was, how much, or on which day, an answer tells that is told again for that.
 */
export function saidIfToldAgain(messages: Said[], answer: string) {
  const place = messages.findLastIndex(({ who }) => who === 'person')
  const before = messages.slice(0, place)
  const told = before
    .findLast(({ who, text }) => who === 'vexo' && text && !NOT_UNDERSTOOD.test(text))
    ?.text.trim()
  const asked = before.findLast(({ who }) => who === 'person')?.text ?? ''
  const text = messages[place]?.text ?? ''
  const [picked, ...others] = linesPicked(before)
  if (picked && !others.length && isShort(text) && unlinked(lastTold(before).trim()) === unlinked(answer))
    return `${NO_MORE}\n\n- ${picked.replaceAll(LINK, '$1')}`
  const isSame = told && [told, `${NO_MORE}\n\n${told}`].some(one => unlinked(one) === unlinked(answer))
  const isNew = ASKED_FOR.some(([one, tells]) => one.test(text) && !one.test(asked) && !tells?.test(answer))
  return isSame && isNew ? `${NO_MORE}\n\n${answer}` : answer
}

/** "Who asked?" of the one that they had picked, and not the question for all of them again */
const isShort = (text: string) => text.trim().split(/\s+/).length <= FEW
const FEW = 5

const NO_MORE = 'I can’t tell you more about it than I just did:'

const inFull = (words: string) => writtenSo(`(?<![\\p{L}\\p{M}])(?:${words})(?![\\p{L}\\p{M}])`)

/** Each with what an answer has in it that may tell it. */
const ASKED_FOR: [RegExp, RegExp?][] = [
  [
    inFull(
      'when|since|how long|(?:what|which) (?:day|date|month|time)|kobe|kokhon|koto ?din|কবে|কখন|কত ?দিন',
    ),
    new RegExp(`\\d (?:${MONTH_ABBR.join('|')})|\\d:\\d\\d`),
  ],
  [inFull('why|how come|keno|kano|কেন')],
  [inFull('where|kothay|kothai|কোথায়'), /\b(?:account|cash box|office|floor|line|room)\b/i],
  [
    inFull(
      'grew|grown|growing|rose|risen|increased?|decreased?|fell|fallen|dropped|went (?:up|down)|ber[ei]chh?e|barchh?e|barse|komechh?e|komse|বেড়েছে|বাড়ছে|বাড়ছে|কমেছে|কমছে',
    ),
    /\b(?:more|less|higher|lower|up|down|before that|raised?)\b/i,
  ],
]

/** Each answer counts its links on from the last. */
export const unlinked = (text: string) => text.replaceAll(/(?<=\]\(\w{1,20}):\d+(?=\))/g, '')
