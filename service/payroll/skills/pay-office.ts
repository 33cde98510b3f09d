import type { Work } from '../../kernel/skill'
import { colleagueByJob } from '../../people'

export const payOffice = async (work: Work) =>
  (await colleagueByJob(work, /payroll|salar/i)) ?? 'whoever does the salaries'
