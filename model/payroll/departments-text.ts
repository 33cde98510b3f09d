import type { CostAllocation } from './pay-profile'

/** The departments that bear somebody's pay, with their shares where there are several: "Sales 25%, Stores 75%" */
export const departmentsText = (alloc: CostAllocation['alloc']) =>
  alloc.map(({ name, bp }) => (alloc.length > 1 ? `${name} ${basisPointsText(bp)}` : name)).join(', ')

/** The same read back, for whoever has a sheet alone: the departments that bore the pay then. */
export function departmentsIn(text: string) {
  const shares = [...text.matchAll(/(.+?) (\d+(?:\.\d\d)?)%(?:, |$)/g)]
  return shares.length
    ? shares.map(([, name = '', percent]) => ({ name, bp: Math.round(Number(percent) * 100) }))
    : [{ name: text, bp: 10_000 }]
}

export const basisPointsText = (basisPoints: number) =>
  `${basisPoints % 100 ? (basisPoints / 100).toFixed(2) : basisPoints / 100}%`
