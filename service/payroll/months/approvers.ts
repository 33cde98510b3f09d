import { monthEnd } from '../../../model/dates'
import { taxFreeOf } from '../../../model/payroll/tax-free'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone, whoMay } from '../../people'
import { PAY_PARTS, type PayPart, Profiles, type StoredProfile } from '../profiles/profile-records'
import { usualPay } from '../profiles/usual-pay'
import { thresholdsAt } from '../tax-rules/tax-rules'
import { Runs, type StoredLine, type StoredRun } from './month-records'
import { countedLines } from './runs'
import { takenOffBasic } from './settled-days'

/**
 * Whoever had no hand in a month approves it. Where everybody with access had one, an owner does: nobody else decides on
 * their own pay.
 */
export function approversOf(call: ReadCall, run: StoredRun) {
  const all = whoMay(call, 'payroll.approve')
  const others = all.filter(id => !hadHandIn(call, run, id))
  return others.length ? others : all.filter(id => isOwner(call, id))
}

/** Whether somebody prepared a month, or raised their own pay before it. */
export function hadHandIn(call: ReadCall, { month, preparedBy }: StoredRun, person: string) {
  if (preparedBy.includes(person)) return true
  if (isOwner(call, person)) return false
  const profile = call.records(Profiles).first({ person })
  return Boolean(profile && hasSetUnseenPay(call, person, profile, monthEnd(`${month}-01`)))
}

const isOwner = (call: ReadCall, id: string) => everyone(call).byId.get(id)?.role === 'owner'

/** Whether somebody set a part of what a profile is paid on a day, and nobody else has approved a month with it by now. */
export function hasSetUnseenPay(call: ReadCall, setter: string, profile: Rec<StoredProfile>, day: string) {
  const { on, setBy } = usualPay(call)
  const setters = setBy(profile, day) ?? {}
  const moments = [
    ...new Set(Object.values(setters).flatMap(({ by, at }) => (by === setter ? at : []))),
  ].sort()
  const [first] = moments
  if (!first) return false
  const seen = countedLines(call)
    .find({ profile: profile.id, month: { from: first.slice(0, 4) } })
    .flatMap(line => {
      const { approved, filledAt } = call.records(Runs).need(line.run)
      if (!approved || approved.by === setter) return []
      const amounts = on(profile, monthEnd(`${line.month}-01`))
      // what was changed later wasn't known yet
      const known = PAY_PARTS.filter(part => (setters[part]?.at ?? '') < filledAt)
      const threshold = taxFreeOf(profile, thresholdsAt(call, line.month, filledAt))
      return paysAsSet(line, { ...profile, amounts, threshold }, known) ? filledAt : []
    })
  return moments.some(at => !seen.some(filledAt => filledAt > at))
}

/** One that was made smaller for once shows nobody what the next months pay. */
function paysAsSet(line: StoredLine, usual: StoredProfile, parts: PayPart[]) {
  const { amounts, attendance, recovery } = line
  const basic = amounts.basic + takenOffBasic({ attendance, recovery })
  return parts.every(part => {
    if (part === 'taxGroup' || part === 'threshold') return line.threshold === usual.threshold
    if (part === 'invested') return line.invested === usual.invested
    if (part === 'employeePf' || part === 'loan') return line[part] <= usual[part]
    return { ...amounts, basic }[part] >= usual.amounts[part]
  })
}
