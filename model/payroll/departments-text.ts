import type { CostAllocation } from './pay-profile'

/** The departments that bear somebody's pay, with their shares where there are several: "Sales 25%, Stores 75%" */
export const departmentsText = (alloc: CostAllocation['alloc']) =>
  alloc.map(({ name, bp }) => (alloc.length > 1 ? `${name} ${shareText(bp)}` : name)).join(', ')

export const shareText = (basisPoints: number) =>
  `${basisPoints % 100 ? (basisPoints / 100).toFixed(2) : basisPoints / 100}%`
