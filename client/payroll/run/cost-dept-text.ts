import { departmentsText } from '../../../model/payroll/departments-text'
import type { CostAllocation } from '../../../model/payroll/pay-profile'

/** "Sales 60%, Production 40% (from People)" */
export const costDeptText = ({ src, alloc, ok, why }: CostAllocation) =>
  src === 'none'
    ? 'No department'
    : `${departmentsText(alloc)}${src === 'people' ? ' (from People)' : ''}${ok ? '' : ` · ${why}`}`
