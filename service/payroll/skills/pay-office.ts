import type { Work } from '../../kernel/skill'
import { colleagueByJob, doesSalaries } from '../../people'

export const payOffice = async (work: Work) =>
  (await colleagueByJob(work, /payroll|salar/i)) ??
  // nobody answers for their own pay
  ((await doesSalaries(work)) ? 'an owner' : 'whoever does the salaries')
