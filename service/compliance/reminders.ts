/*
 * Runs the daily round of reminders as a job that sets its own next run. Each round makes new
 * tasks, tells the staff or the company's owners what is coming up, and reminds those who were
 * asked for something. `remindLater` also serves from outside, to move the next run when the
 * company picks another hour.
 */
import { isTaskOpen } from '../../model/compliance/task'
import { addDays, daysBetween, dueWords, longDayText, todayBd } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import { joinNames } from '../../model/names'
import { plural } from '../../model/words'
import type { ChangeCall } from '../kernel/call'
import { job } from '../kernel/job'
import { notify } from '../notify'
import { companyOwners } from '../people'
import { Requests } from './requests/request-records'
import { tellAsked } from './requests/requests'
import { complianceStaff } from './rights'
import { FIRST_REMINDERS, ruleOf } from './rules/rules'
import { settings } from './settings'
import { linkTo } from './tasks/change-task'
import { makeTasks } from './tasks/make-tasks'
import { Tasks } from './tasks/task-records'

/** Every day at the company's hour: new tasks are made, and people hear of what is due. */
export const dailyReminders = job<null>('compliance.daily', {
  run(call) {
    // Before the setup is answered this ends without setting a next run, so the chain stops until
    // `remindLater` is called from elsewhere.
    if (!settings.get(call).answers) return
    remindLater(call)
    // Tasks are made before anybody is reminded, so one that is made now can be in today's
    // message.
    makeTasks(call)
    remindOwners(call)
    remindRecipients(call)
  },
})

export function remindLater(call: ChangeCall) {
  // A blank or unreadable hour becomes midnight, and 9 becomes 09, as the date text needs two
  // digits.
  const hour = String(Number(settings.get(call).reminderHour) || 0).padStart(2, '0')
  const at = (day: string) => new Date(`${day}T${hour}:00:00+06:00`)
  const today = todayBd(call.now)
  // At the very hour the comparison fails and tomorrow is taken, so a run at 18:00 sharp doesn't
  // set itself for the same moment again.
  const next = at(today) > call.now ? at(today) : at(addDays(today, 1))
  call.later(dailyReminders, null, { at: next, key: 'daily' })
}

/** One message a day for each of them, however much is due; of what nobody has who can do it, the company's owners hear. */
function remindOwners(call: ChangeCall) {
  const today = todayBd(call.now)
  // Late tasks are outside this range. A task stays only if the days left until it are among those
  // its rule names: with 30, 7 and 1, one due in 7 days stays and one due in 6 doesn't.
  const due = call
    .records(Tasks)
    .find({ isOpen: true, due: { from: today, to: addDays(today, FURTHEST) } }, { by: 'due' })
    .filter(({ rid, due }) => remindDays(ruleOf(call, rid)?.remind).includes(daysBetween(today, due)))
  const [next] = due
  if (next) {
    const text = `${plural(due.length, 'compliance task')} due soon, the first on ${longDayText(next.due)}.`
    call.tell('channels.told', { kind: 'due', text, link: 'compliance.tasks' })
  }
  const staff = new Set(complianceStaff(call).map(({ id }) => id))
  // A task whose owner is blank or no longer on the compliance staff is repeated for each owner of
  // the company; the grouping below then makes one message per person.
  const told = due.flatMap(task =>
    (staff.has(task.owner) ? [task.owner] : companyOwners(call)).map(to => ({ ...task, to })),
  )
  for (const [to, tasks] of groupBy(told, ({ to }) => to)) {
    const names = tasks
      .slice(0, 3)
      .map(({ t, due }) => `“${t}” (${dueWords(daysBetween(today, due)).toLowerCase()})`)
    // Five tasks give three names and then “2 more”.
    const rest = tasks.length > 3 ? [`${tasks.length - 3} more`] : []
    const [first] = tasks
    // The words about nobody appear only if no task in the message has an owner on the staff. A
    // single task is linked directly, several lead to the list.
    notify(call, {
      to,
      by: '',
      kind: 'due',
      event: 'compliance.due',
      text: `Due soon${tasks.some(({ owner }) => staff.has(owner)) ? '' : ', with nobody to do it'}: ${joinNames([...names, ...rest])}.`,
      link: first && tasks.length === 1 ? linkTo(first) : 'compliance.tasks',
    })
  }
}

/**
 * How many days ahead tasks are looked up; a larger number in a rule's `remind` has no effect.
 */
const FURTHEST = 120

/**
 * Takes the whole numbers out of free text: “30, 7 and 1” gives 30, 7, 1. Text without digits
 * gives no days, and only an absent text falls back to the first reminders.
 */
const remindDays = (text = FIRST_REMINDERS) => (text.match(/\d+/g) ?? []).map(Number)

/** The day before, on the day, and every second day while it is late. */
function remindRecipients(call: ChangeCall) {
  const today = todayBd(call.now)
  for (const { id, due, task, people } of call.records(Requests).find({ st: 'Open' })) {
    // Negative before the due day, positive after it. Without a due day it is NaN, which fails
    // each comparison below, so no reminder goes out. For the 10th, they go on the 9th, 10th, 12th
    // and 14th.
    const late = due ? daysBetween(due, today) : Number.NaN
    const isDay = late === -1 || late === 0 || (late > 0 && late % 2 === 0)
    const record = call.records(Tasks).get(task)
    // A request can still be open when its task is closed or gone, and then nobody is bothered.
    if (isDay && record && isTaskOpen(record))
      tellAsked(
        call,
        id,
        people.map((_one, place) => place),
        true,
      )
  }
}
