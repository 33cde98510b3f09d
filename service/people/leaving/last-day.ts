/*
 * Books and sends the reminder that somebody who is leaving can still sign in. The booking holds
 * only who leaves and who runs the checklist; the job reads everything else from the record when
 * it runs, so it goes by the last day as it stands then.
 */
import { addDays, dayBegins, shortDate, todayBd } from '../../../model/dates'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { notify } from '../../notify'
import { whoMay } from '../access/who-may'
import { People } from '../people'

/** Somebody's access ends with their checklist: whoever runs it is reminded on their last day, or on the morning after today. */
export function remindOnLastDay(call: ChangeCall, person: string, lastDay: string, by = '') {
  const today = todayBd(call.now)
  // On 1 Dec, a last day of 20 Nov gives 2 Dec, and one of 3 Dec stays as it is.
  const day = lastDay > today ? lastDay : addDays(today, 1)
  const at = new Date(Date.parse(dayBegins(day)) + MORNING)
  call.later(lastDayReminder, { person, by }, { at, key: person })
}

const MORNING = 9 * 3_600_000

export const lastDayReminder = job<{ person: string; by: string }>('people.lastDay', {
  run(call, { person: id, by }) {
    const { name, status, lastDay, signIn } = call.records(People).get(id) ?? {}
    // Who has left, stays after all or can't sign in needs no reminder.
    if (status !== 'Leaving' || !lastDay || !signIn) return
    // The leaver is never told, even if they may finish checklists. An empty `by`, or one who may
    // not finish it now, means that all who may are told.
    const able = whoMay(call, 'people.offboard.finish').filter(one => one !== id)
    const today = todayBd(call.now)
    const when = lastDay < today ? `was ${shortDate(lastDay)}` : 'is today'
    notify(call, {
      ...{ to: able.includes(by) ? by : able, kind: 'due', event: 'people.lastDay', about: id },
      text: `${name}’s last day ${when}, and they can still sign in until their leaving checklist is finished.`,
      link: `people.offboard?id=${id}`,
    })
  },
})

/** Of those who were leaving before anybody was reminded. */
export function remindOfEarlierLeavers(call: ChangeCall) {
  for (const { id, lastDay } of call.records(People).find({ status: 'Leaving' }))
    remindOnLastDay(call, id, lastDay)
}
