import { GRADED_HEADS, type GradedHeads, usualSum } from '../../../model/payroll/graded-pay'
import type { ChangeCall } from '../../kernel/call'
import { People } from '../../people'
import { Profiles } from './profile-records'
import { addColleague } from './save-profiles'

interface PromisedPay {
  heads: GradedHeads
  by: string
  at: string
}

/** Whoever was promised pay, and no grade, is paid that from their first day on; what was set since stands. */
export function startOnPay(call: ChangeCall, person: string, { heads, by, at }: PromisedPay) {
  addColleague(call, call.records(People).need(person))
  const profile = call.records(Profiles).first({ person })
  if (!profile || profile.paySince > at) return
  const setBy = Object.fromEntries(GRADED_HEADS.map(head => [head, { by, at }]))
  call.records(Profiles).change(profile.id, {
    amounts: { ...profile.amounts, ...heads },
    paySince: at,
    ...(!usualSum(profile.amounts) && { firstPayAt: at }),
    setBy: { ...profile.setBy, ...setBy },
  })
}
