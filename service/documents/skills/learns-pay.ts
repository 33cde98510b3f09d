import { LEARNS_PAY } from '../../../model/payroll/rights'
import { isOpenTo } from '../../kernel/rights'
import type { Work } from '../../kernel/skill'

/** Contracts and slips are hidden from whom Salary is off for, and look as if there were none. */
export const learnsPay = ({ me }: Work) => isOpenTo(me, LEARNS_PAY.area, 'read')
