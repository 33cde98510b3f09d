import { isDeepStrictEqual } from 'node:util'
import { SPLIT_PART_CODES, type SplitPartCode } from '../../../model/grades/framework'
import { headsOf, usualSum } from '../../../model/payroll/graded-pay'
import type { PayParts } from '../../../model/payroll/pay-parts'
import type { ReadCall } from '../../kernel/call'
import { NO_PAY, type Pay, payOf } from './pay'
import { gradePay } from './pay-on-days'

/** What people are paid in a usual month from a day on: Salary may have set another pay than their grade since. */
export function paidOn(call: ReadCall) {
  const grades = gradePay(call)
  const partsOf = call.modules.list.find(module => module.payParts)?.payParts?.(call)
  return (person: string, day: string) => {
    const grade = grades.on(person, day)
    const graded = grade ? payOf(grade) : null
    const parts = partsOf?.(person, day)
    const asGraded = graded && partsIn(graded)
    const isGraded = !parts || isDeepStrictEqual(parts, asGraded)
    return {
      pay: isGraded ? graded : payInParts(parts),
      /** what an entry says that leaves their pay as it is: with an amount, it would take the place of Salary's */
      kept: (isGraded && graded) || NO_PAY,
      /** whether Salary has set another sum since */
      isReplaced: Boolean(parts && asGraded && parts.gross !== asGraded.gross),
    }
  }
}

function partsIn({ gross, lines }: Pay): PayParts {
  const heads = headsOf(lines, gross)
  const { basic, hra, med, conv, oth } = heads
  return { gross: usualSum(heads), basic, houseRent: hra, medical: med, conveyance: conv, other: oth }
}

export function payInParts({ gross, basic, houseRent, medical, conveyance, other }: PayParts): Pay {
  const amounts = { basic, hra: houseRent, medical, conveyance, other }
  const lines = (Object.keys(amounts) as (keyof typeof amounts & SplitPartCode)[]).flatMap(code =>
    amounts[code] ? { code, label: SPLIT_PART_CODES[code], amount: amounts[code] } : [],
  )
  return { gross, basic, lines }
}
