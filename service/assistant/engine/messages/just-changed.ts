/*
 * Turns the title and detail lines of the latest skill message into one sentence for a given
 * reader. A title is tried as a decision first, then as an added item, then as a changed one, and
 * gives undefined if it is none of these.
 */
import { givenName } from '../../../../model/names'
import { DONE, type Turn } from '../engine'
import { CODE } from '../reading/record-codes'

/** What was just done, or waits on its card for a yes, as somebody reads it who saw none of this. */
export function justChanged({ messages, cards = [] }: Turn, reader: string): string | undefined {
  const said = messages.findLast(({ who }) => who === 'skill')
  if (said?.who !== 'skill') return undefined
  const card = cards.find(({ use }) => use === said.use)
  // An empty title fits no pattern below, so a message with neither card nor DONE ends in
  // undefined.
  const title = card?.title ?? (said.text.startsWith(DONE) ? said.text.slice(DONE.length) : '')
  // The lines go by position. For a leave the first holds its days, and “Tue 16 Feb (1 day)” loses
  // its bracket further down.
  const [item, doer, due] = (card ?? said).details?.split('\n') ?? []
  const { whose, sum } = DECIDED.exec(title)?.groups ?? {}
  const became = /^Approve/.test(title) ? 'approved' : 'declined'
  if (whose && item)
    return `${isOf(whose, reader) ? 'Your' : `${givenName(whose)}’s`} leave of ${item.replace(/ \(.*/, '')} is ${became}.`
  if (sum) return `The ${sum} are ${became}.`
  if (item && doer && title.startsWith('Add “')) {
    const when = due && IS_DAY.test(due) ? `, due ${due}` : ''
    return isOf(doer, reader)
      ? `“${item}” is on your list now${when}.`
      : `${doer} is to do this${when}: ${item}`
  }
  const { day, status, who } = CHANGED.exec(title)?.groups ?? {}
  if (!item || !(day ?? status ?? who)) return undefined
  if (day) return `“${item}” is now due ${day}.`
  if (status) return `“${item}” is now “${status}”.`
  return isOf(who, reader) ? `“${item}” is yours now.` : `${who} has “${item}” now.`
}

/**
 * A given name is enough: “Lipi” fits “Lipi Akter”.
 */
const isOf = (name = '', reader: string) => name.toLowerCase().startsWith(reader.toLowerCase())

/**
 * Takes “Wed 10 Feb” as well as “10 Feb”; any other third line is left out of the sentence.
 */
const IS_DAY = /^(?:\p{Lu}\p{Ll}{2} )?\d{1,2} \p{Lu}\p{Ll}{2}/u

/** As the cards of items are called */
const CHANGED = new RegExp(
  `^(?:Make ${CODE} due (?<day>[^.]+)|Move ${CODE} to (?<status>[^.]+)|Give (?:${CODE}|\\d+ items? of [^.]+?) to (?<who>[^.,]+))`,
  'iu',
)
const DECIDED = /^(?:Approve|Decline) (?:(?<whose>[^'’]+)['’]s leave|the (?<sum>salaries of [^.]+))/u
