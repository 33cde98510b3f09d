/*
 * Makes a follow-up about time stand on its own by leaning on the time of an earlier answer. One
 * path rewrites the text, counting back from that time; the other returns it with a tense, so that
 * a bare day can be placed. Both get it through the same helper, which reads the stored values of
 * a use as days again, under the clock of the slot they filled.
 */
import { addDays, monthStart, monthYear, periodText } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import type { Skill, Slot } from '../../kernel/skill'
import { clockOf } from './company-clock'
import type { Turn, Use } from './engine'
import { daysIn } from './read-days'
import { tellsOfBefore } from './read-request'
import { tenseIn, tenseOf } from './read-values'

/** "Expenses last month", "and the month before?": the one before that which they asked about. */
export function withTimeBefore(call: ReadCall, text: string, { messages, skills }: Turn) {
  const said = TIME_BEFORE.exec(text) ?? THAN_BEFORE.exec(text)
  if (!said) return text
  const earlier = messages.slice(
    0,
    messages.findLastIndex(({ who }) => who === 'person'),
  )
  // Answers without uses are passed over, so small talk in between doesn't lose the time.
  const last = earlier.flatMap(one => (one.who === 'vexo' && one.uses) || []).at(-1)
  const asked = timeOf(call, skills, last)
  const { day, week, month } = said.groups ?? {}
  // With nothing to count back from, only the comparing form is reworded; a bare "the month
  // before" comes back unchanged.
  if (!asked)
    return text.replace(
      THAN_BEFORE,
      day ? 'yesterday' : week ? 'last week' : month ? 'last month' : 'last year',
    )
  const to = addDays(asked.from, -1)
  // Asked from 2025-11-01, `to` is 2025-10-31: a month begins 2025-10-01, a week 2025-10-25, a
  // year 2025-01-01.
  const from = day ? to : week ? addDays(to, -6) : month ? monthStart(to) : `${to.slice(0, 4)}-01-01`
  const time = `${periodText(from)} to ${periodText(to)}`
  return THAN_BEFORE.test(text) ? text.replace(THAN_BEFORE, month ? monthYear(from) : time) : `and ${time}?`
}

/** As the last answer understood it. */
function timeOf(call: ReadCall, skills: Skill[], last: Use | undefined) {
  const skill = skills.find(({ name }) => name === last?.skill)
  // The first value that reads as days wins, in the order the values were stored; without a last
  // use this is undefined.
  return Object.entries(last?.values ?? {}).flatMap(([name, value]) => {
    const slot: Slot | undefined = skill?.takes[name]
    return daysIn(String(value), clockOf(call, skill && slot && tenseIn(call, skill, slot)))
  })[0]
}

/** "Who was late yesterday", "and on Sunday?": a bare day lies where the last question was. */
export function timeBefore(call: ReadCall, skill: Skill, { messages, skills }: Turn, last: Use | undefined) {
  const clock = clockOf(call, tenseOf(call, skill))
  const beside = timeOf(call, skills, last)
  const [before] = messages.filter(({ who }) => who === 'person').slice(-2)
  if (clock.tense) return { tense: clock.tense, beside }
  // A time that includes today settles no tense by its dates, so the checks below decide.
  if (beside && beside.from > clock.today) return { tense: 'coming' as const, beside }
  const isPast =
    (beside && beside.to < clock.today) ||
    tellsOfBefore(before?.text ?? '') ||
    Object.values<Slot>(skill.takes).some(({ isOver }) => isOver)
  return { tense: isPast ? ('past' as const) : undefined, beside }
}

const GOES_ON = '(?:(?:and|what about|how about|ar|আর)\\s+)?(?:(?:in|for|on)\\s+)?'
/**
 * A year has no group of its own: it is what remains when day, week and month are all unset.
 */
const TIMES = '(?:(?<day>day|din|দিন)|(?<week>week|sh?optaho?|সপ্তাহ)|(?<month>month|mash?|মাস)|year|bochor|বছর)'
/** "The month before", "tar ager mashe" */
const TIME_BEFORE = new RegExp(
  `^${GOES_ON}(?:the|tar|er|তার|এর) (?:(?:ager|আগের) )?${TIMES}(?:(?<=ager.*)(?:e|er)?|(?<=আগের.*)(?:ে|ের|র)?|(?<=the.*) before)[^\\p{L}\\p{M}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)
/** "Is it more than the month before?", "tar ager masher cheye beshi?" */
const THAN_BEFORE = new RegExp(
  `(?:(?<=\\bthan )the|(?<![\\p{L}\\p{M}])(?:tar|er|তার|এর) (?:ager|আগের)) ${TIMES}(?:(?<=\\bthan the \\S+) before(?!\\p{L}| last)|(?<=(?:ager|আগের) \\S+)(?:er|ের|র)?(?= (?:cheye|chaite|tulonay|theke|চেয়ে|চাইতে|তুলনায়|থেকে)(?![\\p{L}\\p{M}])))`.normalize(
    'NFKC',
  ),
  'iu',
)
