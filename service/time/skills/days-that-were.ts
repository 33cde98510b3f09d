/*
 * Tells in one line a day when somebody came and left, keyed by date, and recognises the questions
 * that want it day by day.
 */
import { shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import type { RecordDay } from '../../../model/time/hours'
import { timeText } from '../../../model/time/pattern-words'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** "When did I check in each day this week?", "ei soptahe koyta koyta baje aschi" */
export const EACH_DAY = new RegExp(
  [
    '(?<!\\p{L})(?:each|every|per) (?:single )?day(?!\\p{L})|(?<!\\p{L})day by day(?!\\p{L})',
    '|(?<![\\p{L}\\p{M}])(?:(?:pro?ti|prottek|প্রতি|প্রত্যেক) ?(?:din|দিন)|koy?ta koy?ta|kokhon kokhon|কয়টা কয়টা|কখন কখন)',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** When somebody came on each day so far, by its date; nothing of days to come, or where that isn't open. */
export async function daysThatWere(work: Work, person: string, { from, to }: { from: string; to: string }) {
  const { settings } = await work.ask('time.boot')
  // Gives an empty map and no error, so callers can look up a day without asking first whether
  // attendance is on.
  if (from > work.today || !settings.attendanceOn) return new Map<string, string>()
  // Dates compare as text, being written year first. On 3 December a week that ends on the 4th is
  // read up to the 3rd.
  const until = to < work.today ? to : work.today
  const record = await whereOpen(work.ask('time.person.record', person, { from, to: until }))
  const days = record?.period?.days ?? []
  return new Map(
    days
      .filter(day => day.d < work.today || day.in)
      .map(day => [day.d, `${shortDay(day.d, true)}: ${asItWas(day, day.d === work.today)}`]),
  )
}

/**
 * With a check-in at 9:20, 20 minutes late, and none out, today gives “came at 9:20 (20m late),
 * not checked out yet”; a day before gives “no check-out” at the end.
 */
function asItWas({ in: came, out, status, lateMin, workedMin }: RecordDay, isToday: boolean) {
  if (!came) return WITHOUT_CHECK_IN[status as string] ?? 'no check-in'
  const open = isToday ? ', not checked out yet' : ', no check-out'
  const left = out ? `, left at ${timeText(out)}: ${durationText(workedMin)} of work` : open
  return `came at ${timeText(came)}${lateMin ? ` (${durationText(lateMin)} late)` : ''}${left}`
}

/**
 * Looked up where there was no check-in; a status that isn't here reads “no check-in”.
 */
const WITHOUT_CHECK_IN: Partial<Record<string, string>> = {
  leave: 'on leave',
  absent: 'absent',
  holiday: 'holiday',
  off: 'off',
}
