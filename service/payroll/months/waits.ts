/*
 * Turns salary runs that are not yet approved into items waiting for an approver, with the names
 * and dates that such an item shows.
 */
import { addDays, monthEnd, monthYear } from '../../../model/dates'
import type { Module } from '../../kernel/module'
import { waitsIn } from '../../kernel/waits'
import { everyone } from '../../people'
import { approversOf } from './approvers'
import { Runs } from './month-records'

export const waits: Module['waits'] = {
  'payroll.approval': waitsIn(Runs, {
    badge: 'compliance.salary',
    answeredBy: 'payroll.approve',
    where: () => ({ status: { in: ['draft', 'reopened'] } }),
    // A draft matches the statuses above before anybody has asked for approval; until asked is
    // set, nobody may answer it.
    mayAnswer: (call, run) => Boolean(run.asked) && approversOf(call, run).includes(call.me.id),
    by: 'month',
    // Names are looked up once for all items. For 2026-12 the due day is 31 December plus seven
    // days, 2027-01-07.
    item(call) {
      const { nameOf } = everyone(call)
      return ({ month, asked = { by: '', at: '' } }) => ({
        title: `${nameOf(asked.by)} asks you to approve the salaries of ${monthYear(month)}`,
        sub: '',
        since: asked.at,
        // the day that Compliance has for salaries: the law's seven working days never end before it
        due: addDays(monthEnd(`${month}-01`), 7),
        about: { start: `${month}-01`, end: monthEnd(`${month}-01`) },
        from: { id: asked.by, name: nameOf(asked.by) },
        page: 'compliance.salary',
        params: { view: 'month', m: month },
        record: null,
      })
    },
  }),
}
