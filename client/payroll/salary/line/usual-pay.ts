import type { WorkingLine } from '../working-line'

/**
 * What somebody gets in a month like any other: without the bonus. One that they weren't here for all of, in which their
 * pay changed or from which something was taken off doesn't tell it: nobody knows whether the basic that stands there was
 * put right by hand since.
 */
export const usualPay = ({
  amounts,
  attendance,
  recovery,
  part,
  raised,
}: Pick<WorkingLine, 'amounts' | 'attendance' | 'recovery' | 'part' | 'raised'>) =>
  part || raised || attendance?.cut || attendance?.back || recovery ? undefined : { ...amounts, bonus: 0 }
