import { LEARNS_PAY } from '../payroll/rights'

/** Sets grades and pay, and sees them: no People admin does for whom Salary is off. */
export const RUNS_GRADES = { area: 'people', role: 'admin', besides: LEARNS_PAY.area } as const
