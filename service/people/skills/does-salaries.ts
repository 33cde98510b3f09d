import { DOES_SALARIES } from '../../../model/payroll/rights'
import { lackOf } from '../../../model/right'
import type { Work } from '../../kernel/skill'

/** Whether they may change what people are paid, and not only see it. */
export async function doesSalaries(work: Work) {
  const { company } = await work.ask('boot')
  const { role, access, permissions } = work.me
  return !lackOf(
    DOES_SALARIES,
    { role, areas: access.areas, permissions, modules: company.plan.modules },
    'change',
  )
}
