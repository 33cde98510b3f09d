/*
 * Puts “show” before a message that is nothing but a kind of leave, a long period and perhaps
 * whose it is, so that it reads as a question about the past. Any check that fails hands the text
 * back as it came.
 */
import { daysBetween } from '../../../../model/dates'
import type { ReadCall } from '../../../kernel/call'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { peopleNamed } from '../names/people-named'
import { seesOthers } from '../names/whose'
import { writtenSo } from '../reading/written-so'

/**
 * "Hasina's sick leave this year", "amar casual leave ei mashe": nobody asks for leave that long, or enters it, so they want to see
 * what there was.
 */
export function withLeaveToSee(call: ReadCall, text: string) {
  const [when, ...others] = KIND_OF_LEAVE.test(text) ? daysIn(text, clockOf(call)) : []
  if (!when || others.length || !/^(?:in|this|last) /.test(when.label)) return text
  const rest = `${text.slice(0, when.at)} ${text.slice(when.end)}`.trim()
  // The period is cut out first, as it may stand before or after the leave; what remains must
  // match from start to end.
  const said = OF_SOMEBODY.exec(rest)?.groups
  // The difference between first and last day counts, so a full week gives 6 and passes, and
  // anything shorter is left alone.
  if (!said || daysBetween(when.from, when.to) < 6) return text
  // Without a name, “sick leave this year” is one's own only for somebody who doesn't see others'
  // leave.
  const { who = seesOthers(call) ? '' : 'my' } = said
  if (OWN.test(who)) return `show my ${text.replace(OWN, '').trim()}`
  // Tried as typed and without its ending: “rafir” is found as “rafi”, while a name that itself
  // ends in “r” is still found whole.
  const isSomebody = [who, who.replace(ENDING, '')].some(name => peopleNamed(call, name).people.length > 0)
  return isSomebody ? `show ${text}` : text
}

const KIND =
  '(?:casual|sick|medical|earned|annual|unpaid|maternity|[ao]sh?usthotar|সিক|ক্যাজুয়াল|অসুস্থতার) (?:leaves?|chh?uti|ছুটি|লিভ)'
const KIND_OF_LEAVE = writtenSo(KIND)
const OF_SOMEBODY = writtenSo(`^(?:(?<who>\\S+(?: \\S+){0,2}?)\\s+)?${KIND}[\\s?.!।]*$`)
const OWN = writtenSo('(?<![\\p{L}\\p{M}])(?:my|amar|আমার)(?![\\p{L}\\p{M}])')
const ENDING = writtenSo("(?:[’']s| ?(?:er|r|এর|ের|র))$")
