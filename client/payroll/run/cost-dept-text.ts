import type { CostAllocation } from '../../../model/payroll/pay-profile'

/** "15%", "7.50%" */
export const shareText = (basisPoints: number) =>
  `${basisPoints % 100 ? (basisPoints / 100).toFixed(2) : basisPoints / 100}%`

/** "Sales 60%, Production 40% (from People)" */
export function costDeptText({ src, alloc, ok, why }: CostAllocation) {
  if (src === 'none') return 'No department'
  const names = alloc.map(({ name, bp }) => (alloc.length > 1 ? `${name} ${shareText(bp)}` : name))
  return `${names.join(', ')}${src === 'people' ? ' (from People)' : ''}${ok ? '' : ` · ${why}`}`
}
