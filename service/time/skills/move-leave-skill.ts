import { latinDigits } from '../../../model/bangla-digits'
import { addDays, daysIntoWeek, rangeWithYear, weekStart } from '../../../model/dates'
import type { LeaveRequest } from '../../../model/time/leave-request'
import { daysText } from '../../../model/words'
import { leftIn, seenIn } from '../../kernel/as-seen'
import { act, needed, skill, undoBy, type Work } from '../../kernel/skill'
import { daysWanted, lastOf, leaveDays } from './days-off'
import { daysKept, oneLeave, whenOfThose } from './one-leave'

const moveLeave = skill({
  name: 'leave_move',
  title: 'Move your leave to other days',
  module: 'time',
  by: 'time.leave.amend',
  asked: [
    'Move my leave from {from} to {to}',
    'Change my leave from {from} to {to}',
    'I want {to} off instead of {from}',
    'Change the dates of my leave to {to}',
    'আমার ছুটি {from} এর বদলে {to} করে দাও',
    '{from} এর বদলে {to} ছুটি চাই',
  ],
  hears(text) {
    const said = text.replace(/ instead(?=[\s.!]*$)/i, '')
    const { wanted, had } = INSTEAD_OF.exec(text)?.groups ?? {}
    if (wanted && had) return { from: withMonthOf(had, wanted), to: withMonthOf(wanted, had) }
    const [, before, day = before, other] = FROM_TO.exec(said) ?? []
    const [, from = day, to = other] = INSTEAD_OF_CANCELLED.exec(said) ?? []
    if (to) return { to: withMonthOf(to, from), ...(from && { from: withMonthOf(from, to) }) }
    const { now, then } = TAKEN_THEN.exec(text)?.groups ?? {}
    if (now && then) return { from: asDay(now), to: asDay(then) }
    const [one, another] = INSTEAD.flatMap(form => form.exec(text)?.slice(1, 3) ?? [])
    return one && another ? { from: asDates(one), to: asDates(another) } : undefined
  },
  takes: {
    from: leaveDays('on which days the leave is now, where they have several'),
    to: needed(daysWanted('the new days'), 'Which days do you want instead?'),
  },
  async run(work, { from: named, to }) {
    const { me } = await work.ask('time.boot')
    const open = me.upcoming.filter(({ canCancel }) => canCancel)
    const from = whenOfThose(open, named)
    const leave = oneLeave(work, open, from, 'Which leave do you want to move?', 'from')
    if (!leave)
      return {
        text: `You have no leave ${from ? `${from.label} ` : ''}that could be moved: see ${work.link('your leave', 'time.leave')}.`,
      }
    const request = await work.ask('time.leave.get', leave.id)
    const title = 'Move your leave to other days'
    if (to.from !== to.to) return { acts: [await toOtherDays(work, request, to, title)] }

    // "from Saturday to Monday": where it is longer, it begins on Monday and stays as long
    const { id, start, end, typeId, days } = request
    const rest = from ? await daysKept(work, request, from) : []
    const span = rangeWithYear(start, end, work.today)
    if (from && rest.some(one => one.from < from.from))
      return {
        text: `Your leave is ${span}, and I can only move all of it: say from which day on you want it instead, such as “move my leave to Monday”.`,
      }
    const day = to.again === 'week' ? nearLeave(to.from, start, work.today) : to.from
    const wish = { typeId, start: day, end: day, half: 'none', instead: id } as const
    const then = { from: day, to: days > 1 ? await lastOf(work, wish, days) : day }
    return {
      ...(rest.length && {
        text: `Your leave is ${span}, and this moves all ${daysText(days)} of it. To move one day alone, withdraw that day, and ask for the other.`,
      }),
      acts: [await toOtherDays(work, request, then, title)],
    }
  },
})

export async function toOtherDays(
  work: Work,
  { id, start, end, typeId, typeName, half, reason, days, status }: LeaveRequest,
  then: { from: string; to: string },
  title: string,
) {
  const { today } = work
  const isAskedAgain = await waitsAgain(work, status, typeId)
  const isOneDay = then.from === then.to
  const span = { start: then.from, end: then.to, half: isOneDay ? half : ('none' as const) }
  return act('time.leave.amend', [id, { ...span, typeId, reason }], {
    title,
    details: [
      { k: 'Kind', v: typeName },
      { k: 'Now', v: `${rangeWithYear(start, end, today)} (${daysText(days)})` },
      { k: 'Then', v: rangeWithYear(then.from, then.to, today) },
      ...(isAskedAgain ? [WAITS_AGAIN] : []),
    ],
    show: { page: 'time.leave', params: { id } },
    // whoever approves it is told, and may have to say yes anew
    weight: 'danger',
    seen: seenIn('time.leave.get', [id], { start, end, half, typeId, status }),
    undo: {
      ...undoBy(
        'time.leave.amend',
        [id, { start, end, half, typeId, reason }],
        askedForAgain(rangeWithYear(start, end, today), isAskedAgain),
      ),
      asLeft: leaveAsLeft(id),
    },
  })
}

/** Once it was moved, approved or declined since, taking it back would undo that as well. */
export const leaveAsLeft = (id: string) =>
  leftIn('time.leave.get', [id], ['start', 'end', 'half', 'typeId', 'status'])

/** Said before somebody gives up days that they have for some that they may not get. */
export const WAITS_AGAIN = { k: 'Note', v: 'It is approved now, and will wait for approval again' }

/** Whether leave needs a new yes once it is changed to a kind: some kinds approve themselves. */
export async function waitsAgain(work: Work, status: LeaveRequest['status'], typeId: string) {
  if (status !== 'approved') return false
  const { types } = await work.ask('time.boot')
  return !types.find(({ id }) => id === typeId)?.autoApprove
}

/** What undoing a change comes to: while it waits, what was approved still is. */
export const askedForAgain = (days: string, wasApproved: boolean) =>
  wasApproved ? `${days} stays approved` : `${days} stays asked for`

/** Whoever moves a leave "to Wednesday" means that of its week, if it is still to come. */
function nearLeave(day: string, start: string, today: string) {
  const sameWeek = addDays(weekStart(start), daysIntoWeek(day, SATURDAY))
  return sameWeek > today ? sameWeek : addDays(sameWeek, 7)
}
const SATURDAY = 6

const DAY = '(\\d{1,2}(?:\\s?-\\s?\\d{1,2})?)'
/** "Move my leave from Monday to Wednesday" is about two days, not three */
const A_DAY =
  '((?:next |this )?(?:\\w{3,6}day|tomorrow)|(?:the )?\\d{1,2}(?:st|nd|rd|th)?(?: [a-z]{3,9})?|[a-z]{3,9} \\d{1,2})'
/** "10 to 14 January", "17-21 Jan" */
const SOME_DAYS = `(\\d{1,2}(?: to |\\s?[-–]\\s?)\\d{1,2}(?: [a-z]{3,9})?|${A_DAY.slice(1)}`
const FROM_TO = new RegExp(
  `\\b(?:move|shift|change|postpone) (?:my (?:${A_DAY} |\\w+ )?)?leave (?:(?:from |of |on )?${SOME_DAYS} )?to ${SOME_DAYS}[\\s.!]*$`,
  'i',
)

/** "Can you put my leave on the 17th instead of the 16th?" */
const INSTEAD_OF = new RegExp(
  `(?<!\\p{L})my (?:\\w+ )?leave (?:on |to |for )${A_DAY.replace('(', '(?<wanted>')} instead of (?:on )?${A_DAY.replace('(', '(?<had>')}[\\s.!?]*$`,
  'iu',
)

/** "Cancel my leave on 11 and take 13 instead", "leave 11 jan cancel, take 13" */
const INSTEAD_OF_CANCELLED = new RegExp(
  `^(?=.*\\b(?:cancel|withdraw|drop|batil)\\b)(?:please )?(?:(?:cancel|withdraw|drop) )?(?:my )?(?:\\w+ )?leave (?:of |on |from )?(?:the )?${A_DAY}(?: (?:cancel|withdraw|batil)(?: kor\\w+| kore \\w+)?)?(?:,| and|, and) (?:(?:i(?:'ll| will| want to)? )?(?:take|need|want)|give me|make it|book) (?:the )?${A_DAY}(?: (?:off|leave))?[\\s.!]*$`,
  'i',
)

/** "Ami 11-12 tarikh er bodole 13-14 tarikh chuti chai", "chutir date 7 na 8 tarikh kore dao" */
const INSTEAD = [
  new RegExp(`${DAY} ?(?:tarikh|তারিখ)(?: ?er|ের)? (?:bodole|বদলে) ${DAY} ?(?:tarikh|তারিখ)`, 'i'),
  new RegExp(`(?:chuti|ছুটি)\\S*(?: date| তারিখ)? ${DAY} (?:na|না),? ${DAY} ?(?:tarikh|তারিখ)`, 'i'),
]

/** "Amar 15 tarikh er chuti ta 16 te nite chai", "১৫ তারিখের ছুটিটা ১৬ তারিখে নিতে চাই" */
const TAKEN_THEN = new RegExp(
  [
    '^(?:(?:amar|আমার) )?(?<now>[\\d০-৯]{1,2}(?: ?(?:tarikh|তারিখ))?) ?(?:e?r|এর|ের|র) (?:chh?uti|ছুটি) ?(?:ta|টা)? (?<then>[\\d০-৯]{1,2}(?: ?(?:tarikh|তারিখ))?) ?(?:e|te|ে|তে|এ)? ',
    '(?:ni(?:te|bo|le|i)|n(?:ebo|ite)|নিতে|নিবো?|নেবো?|নিলে|নিই)(?![\\p{L}\\p{M}])',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "From 11 to 13 February" are days of one month. */
function withMonthOf(day: string, other = '') {
  const [, number] = /^(?:the )?(\d{1,2}(?:(?: to |\s?[-–]\s?)\d{1,2})?)(?:st|nd|rd|th)?$/i.exec(day) ?? []
  if (!number) return day
  const [month] = /\b(?!the )[a-z]{3,9}(?= \d)|(?<=\d\w{0,2} )[a-z]{3,9}/i.exec(other) ?? []
  return month || number === day ? `${number} ${month ?? 'tarikh'}` : day
}

const asDay = (typed: string) => (/^\d+$/.test(latinDigits(typed)) ? `${typed} tarikh` : typed)

/** "11-12" alone may be anything. */
const asDates = (typed: string) =>
  typed
    .split('-')
    .map(day => `${day.trim()} tarikh`)
    .join(' - ')

export const moveLeaveSkills = [moveLeave]
