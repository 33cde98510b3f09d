/*
 * Turns a correction that names people and figures into messages ready to go out again, or gives
 * undefined so that the words can be read otherwise. The text is cut into pairs of whom and
 * figure, each pair is matched to the messages begun with the last one, and the figure is written
 * into what each was told. Messages already sent are taken back and sent anew, while those still
 * open are replaced. It goes on only if the last message was just before this turn and is either
 * done or open.
 */
import { isDone, isJustBefore, isOpen } from '../after-answer/how-it-stands'
import { lastSkill } from '../after-answer/last-used'
import { begunWith } from '../cards/begun-with'
import { TAKEN_BACK } from '../cards/corrections'
import { rightIn } from '../cards/what-is-right'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import type { Piece, Use } from '../engine'
import { genderSaid, mayBe } from '../names/spoken-of'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { idsOf } from './not-for'
import { writesToOthers } from './says-nothing'
import { holdsFigure, withRight } from './text-corrected'

/**
 * "Tell Sumi to come at 7", "sorry, tell her 8", or "tell Rubel 4 and Nusrat 3": what each was told, with that in it, as nobody could read a
 * figure alone. Where it fits nowhere, nothing is sent.
 */
export function figuresCorrected(thinking: Thinking): Piece[] | undefined {
  const { call, turn, last, asked } = thinking
  const { messages } = turn
  const skill = lastSkill(thinking)
  if (!last || !skill?.takes.who || !writesToOthers(skill) || !isJustBefore(turn, last)) return undefined
  const isSent = isDone(last, messages)
  if (!isSent && !isOpen(last, messages)) return undefined
  const typed = comparable(asked.text).trim()
  const told = toldFigures(rightIn(typed) || typed)
  const clock = clockOf(call)
  const isAlone = (text: string) => FIGURE.test(text) || daysIn(text, clock).some(day => isAll(day, text))
  // Also ends here when no pairs were read. A `right` must be a figure or day from end to end, so
  // “tell her 8” passes but “tell her thanks” doesn't.
  if (!told?.every(({ right }) => isAlone(right))) return undefined
  const uses = begunWith(messages, last).filter(use => use.skill === skill.name)
  const each = told.map(({ whom, right }) => ({ right, uses: uses.filter(use => isFor(use, whom)) }))
  // who wasn't told anything yet, or no figure, may well be waiting for one
  if (!each.every(one => one.uses.some(use => holdsFigure(String(use.values.what), one.right, clock))))
    return undefined
  const anew = each.flatMap(one =>
    one.uses.map(use => ({ use, what: withRight(String(use.values.what), one.right, clock) })),
  )
  // With one name, two matching messages leave it unclear which is meant. “Them” means every one,
  // so there several are fine.
  const isOfOne = each.every(one => one.uses.length === 1) || told.every(({ whom }) => THEM.test(whom))
  // A single text the figure doesn't fit stops the whole correction, so nobody gets a new figure
  // while another keeps the old.
  if (!isOfOne || anew.some(({ what }) => !what)) return [{ text: FITS_NOWHERE }]
  // A sent message that already reads right is left alone, but an open one is put up again even if
  // unchanged.
  const changed = anew.filter(({ use, what }) => !isSent || use.values.what !== what)
  const which = ({ values }: Use) => (uses.length > 1 ? { values: { which: values.who } } : {})
  // Taking back comes before sending anew, and names its reader only where several messages were
  // begun together.
  return [
    ...(isSent ? changed.map(({ use }) => ({ ...TAKEN_BACK, ...which(use) })) : []),
    ...changed.map(({ use: { insteadOf: _, ...use }, what }) => ({
      ...{ ...use, values: { ...use.values, what } },
      ...(!isSent && { insteadOf: use.id }),
    })),
  ].map(use => ({ use }))

  function isFor({ values }: Use, whom: string) {
    if (THEM.test(whom)) return true
    const who = String(values.who)
    if (HIM.test(whom)) return mayBe(call, who, genderSaid(whom))
    const [reader] = idsOf(call, who)
    // A name may be borne by several people, so it's enough that the reader is among them.
    return reader !== undefined && idsOf(call, whom).includes(reader)
  }
}

const FITS_NOWHERE =
  'I changed nothing, as I can’t tell what that puts right. Tell me the whole message again, as it should be.'

const isAll = ({ at, end }: { at: number; end: number }, text: string) => !at && end === text.length

/** Whom they are to be told, and what */
function toldFigures(text: string) {
  const [first, ...more] = text.split(AND).map(one => TOLD.map(form => form.exec(one)?.groups).find(Boolean))
  const all = [first, ...more].flatMap(one =>
    one?.whom && one.right ? { whom: one.whom, right: one.right } : [],
  )
  // Only the first part needs the verb: “tell rubel 4 and nusrat 3” gives rubel 4 and nusrat 3.
  // One part that can't be read drops them all.
  return first?.tells && all.length === more.length + 1 ? all : undefined
}
/**
 * Groups here must not capture, as `split` would put what they caught among the parts.
 */
const AND = writtenSo('\\s*,\\s*(?:(?:and|ar|আর)\\s+)?|\\s+(?:and|ar|আর)\\s+')
const TELLS_IN_BANGLA = '(?:bol(?:o|en|un|e d\\S+)|jan(?:ao|an)|বল(?:ো|েন|ুন|ে দ\\S+)|জান(?:াও|ান))'
/**
 * `right` takes as few words as it can, so in “tell her 8 instead” it is “8” and not “8 instead”.
 */
const TOLD = [
  `(?<whom>[\\p{L}\\p{M}]+?) ?(?:ke|কে) (?<tells>${TELLS_IN_BANGLA}) (?<right>\\S+(?: \\S+)??)`,
  `(?<whom>[\\p{L}\\p{M}]+?) ?(?:ke|কে) (?<right>\\S+(?: \\S+)??) (?<tells>${TELLS_IN_BANGLA})`,
  '(?:(?:please|pls) )?(?<tells>(?:tell|ask|message|msg|text|inform) )?(?<whom>[\\p{L}\\p{M}]+) (?<right>\\S+(?: \\S+)??)(?: instead)?(?:,? (?:please|pls))?',
].map(form => writtenSo(`^${form}[\\s.!।]*$`))
const FIGURE = writtenSo(
  "^(?:(?:at|by|it['’]s) )?[৳$€£]?[\\d০-৯][\\d০-৯.,:]*(?: ?(?:[ap]\\.?m|o'?clock|t(?:a|ay|ar)|taka|tk|%|টা|টায়|টার|টাকা))?$",
)
const THEM = writtenSo('^(?:them|both|all|[ot]a?der|ওদের|তাদের)$')
/**
 * Bangla forms stand without “ke”, which TOLD has already taken off: “take bolo 8” leaves “ta”.
 */
const HIM = writtenSo('^(?:him|her|[ot]a?|ore?|una|ona|ও|তা|উনা|ওনা)$')
