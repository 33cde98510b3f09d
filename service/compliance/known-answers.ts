import type { SetupAnswers } from '../../model/compliance/setup'
import { todayBd } from '../../model/dates'
import { hasStarted, isOnStaff } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import { keepsSalaries } from '../payroll'
import { everyone } from '../people'
import { detailsAsAnswers, settings } from './settings'

/** What the rest of VexoKX knows of the company, as a setup would ask it: nobody says it twice. */
export const knownAnswers = (call: ReadCall): Partial<SetupAnswers> => ({
  ...detailsAsAnswers(call),
  vatReturns: settings.get(call).said?.vatReturns,
  employees: everyone(call).list.filter(person => hasStarted(person) && isOnStaff(person)).length,
  salaries: keepsSalaries(call, todayBd(call.now).slice(0, 7)),
  ...settings.get(call).pays,
})
