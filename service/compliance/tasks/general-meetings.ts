import { earlierOf, monthsAfter } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import type { Rule } from '../rules/rules'
import { Tasks } from './task-records'

export const GENERAL_MEETING = 'OB-014'
const GENERAL_MEETINGS = ['OB-013', GENERAL_MEETING]
const MOST_MONTHS_APART = 15

export const isGeneralMeeting = (rid: string) => GENERAL_MEETINGS.includes(rid)

/** The next general meeting may not be later than 15 months after the last one, even where its year has room. */
export function meetingDays(call: ReadCall, { id }: Rule) {
  if (id !== GENERAL_MEETING) return undefined
  const held = call
    .records(Tasks)
    .find({ rid: { in: GENERAL_MEETINGS }, isOpen: false })
    // somebody may say in January that last year's was held
    .flatMap(({ st, doneOn, legal }) => (st === 'Done' ? earlierOf(doneOn, legal || doneOn) : []))
    .sort()
  return (legal: string) => {
    const lastYear = `${Number(legal.slice(0, 4)) - 1}`
    const last = held.findLast(day => day.startsWith(lastYear))
    return last ? earlierOf(legal, monthsAfter(last, MOST_MONTHS_APART)) : legal
  }
}
