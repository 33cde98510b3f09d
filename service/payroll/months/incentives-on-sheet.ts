import type { PayChange } from '../../../model/payroll/payroll-run'
import { grossPay } from '../../../model/payroll/salary-line'
import type { ChangeCall } from '../../kernel/call'
import { allProfiles } from '../profiles/all-profiles'
import { filledMonth } from './fill-month'
import { incentivesOf, withIncentive } from './incentive-pay'
import { changeOf, factsOf } from './line-changes'
import { Lines, Runs } from './month-records'
import { currentRun, isOpenRun, linesOf, note } from './runs'
import { newLine, paidBefore } from './sheet-lines'

/** Puts what people earned from Incentives on a month's open sheet, or takes it off, as was chosen there. */
export function followIncentives(call: ChangeCall, month: string) {
  const run = currentRun(call, month)
  if (!run || !isOpenRun(run)) return
  const owed = incentivesOf(call, month)
  const records = call.records(Lines)
  const changes: PayChange[] = []
  const takenOff = [...(run.takenOff ?? [])]
  const profiles = allProfiles(call)
  for (const before of linesOf(call, run.id)) {
    const person = profiles.get(before.profile)?.person ?? ''
    const line = withIncentive(before, owed.get(person) ?? 0)
    owed.delete(person)
    if (line === before) continue
    if (grossPay(line)) changes.push(changeOf(before, records.save(line)) ?? { name: before.name })
    else {
      records.remove(before.id)
      takenOff.push(...paidBefore(before))
      changes.push({ name: before.name, before: factsOf(before) })
    }
  }
  const missing = new Set([...profiles.values()].flatMap(({ id, person }) => (owed.has(person) ? [id] : [])))
  for (const filled of missing.size ? filledMonth(call, month, missing) : []) {
    const profile = profiles.get(filled.id)
    if (!profile) continue
    const line = records.add(newLine(call, run, profile, filled, filled))
    changes.push({ name: line.name, after: factsOf(line) })
  }
  if (!changes.length) return
  note(call, run, 'save', { changes })
  const { files } = run
  call.records(Runs).change(run.id, {
    changedIn: call.seq(),
    ...(takenOff.length && { takenOff }),
    ...(files && { files: { ...files, isOutdated: true } }),
  })
}
