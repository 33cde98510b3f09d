import { monthEnd } from '../../../model/dates'
import { grossPay } from '../../../model/payroll/salary-line'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone, whoMay } from '../../people'
import { Profiles, type StoredProfile } from '../profiles/profile-records'
import { usualPay } from '../profiles/usual-pay'
import { Lines, Runs, type StoredLine, type StoredRun } from './month-records'

/**
 * Whoever had no hand in a month approves it. Where everybody with access had one, an owner does: nobody else decides on
 * their own pay.
 */
export function approversOf(call: ReadCall, { preparedBy }: StoredRun) {
  const all = whoMay(call, 'payroll.approve')
  const isOwner = (id: string) => everyone(call).byId.get(id)?.role === 'owner'
  const others = all.filter(id => !preparedBy.includes(id) && (isOwner(id) || !hasRaisedThemselves(call, id)))
  return others.length ? others : all.filter(isOwner)
}

function hasRaisedThemselves(call: ReadCall, person: string) {
  const profile = call.records(Profiles).first({ person })
  return profile?.paySet?.by === person && !isPaySeen(call, profile)
}

/** Whether anybody but who set somebody's usual pay has approved a month by now that pays it. */
export function isPaySeen(call: ReadCall, profile: Rec<StoredProfile>) {
  const { id, paySet } = profile
  if (!paySet) return true
  const { on } = usualPay(call)
  const lines = call
    .records(Lines)
    .find({ profile: id, isVoid: false, month: { from: paySet.at.slice(0, 4) } })
  return lines.some(line => {
    const { approved, filledAt } = call.records(Runs).need(line.run)
    const isByOthers = approved && approved.by !== paySet.by && filledAt > paySet.at
    return isByOthers && paysAsSet(line, { ...profile, amounts: on(profile, monthEnd(`${line.month}-01`)) })
  })
}

/** One that was made smaller for once shows nobody what the next months pay. */
const paysAsSet = (line: StoredLine, { amounts, employeePf, loan, threshold, invested }: StoredProfile) =>
  grossPay(line) + (line.attendance?.cut ?? 0) + (line.recovery?.amount ?? 0) >= grossPay({ amounts }) &&
  line.employeePf <= employeePf &&
  line.loan <= loan &&
  line.threshold === threshold &&
  line.invested === invested
