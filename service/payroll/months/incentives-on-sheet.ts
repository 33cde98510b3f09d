/*
 * Brings the stored lines of an open sheet in step with the approved incentives, and leaves a
 * month without an open run alone. Lines already there are changed or removed first. Those people
 * are then struck from `owed`, so that whoever remains in it has no line yet and gets one. Both
 * halves gather into the same list of changes, which is noted once at the end.
 */
import type { PayChange } from '../../../model/payroll/payroll-run'
import { grossPay } from '../../../model/payroll/salary-line'
import type { ChangeCall } from '../../kernel/call'
import { allProfiles } from '../profiles/all-profiles'
import { filledMonth } from './fill-month'
import { paidBefore } from './held-before'
import { incentivesOf, withIncentive } from './incentive-pay'
import { changeOf, factsOf } from './line-changes'
import { Lines } from './month-records'
import { currentRun, isOpenRun, linesOfThese, noteChanges } from './runs'
import { newLine } from './sheet-lines'
import { suggestedTax, taxedAnew } from './suggested-tax'

/** Puts what people earned from Incentives on a month's open sheet, or takes it off, as was chosen there. */
export function followIncentives(call: ChangeCall, month: string) {
  const run = currentRun(call, month)
  if (!run || !isOpenRun(run)) return
  const owed = incentivesOf(call, month)
  const records = call.records(Lines)
  const changes: PayChange[] = []
  const takenOff = [...(run.takenOff ?? [])]
  const profiles = allProfiles(call)
  const personOf = (profile: string) => profiles.get(profile)?.person ?? ''
  // of thousands of lines few change, and others wait until those are read
  const held = records.pick({ run: run.id }, ['profile', 'incentive'])
  // Nothing counts as 0 on both sides, so a line holding 5,000 that is no longer owed is picked
  // too, and withIncentive then takes the 5,000 off.
  const changed = held.flatMap(([, id, incentive]) =>
    (owed.get(personOf(id)) ?? 0) === (incentive ?? 0) ? [] : { id },
  )
  const taxOf = suggestedTax(call, month)
  for (const before of linesOfThese(call, run, changed)) {
    const line = taxedAnew(taxOf, before, withIncentive(before, owed.get(personOf(before.profile)) ?? 0))
    // A line that is left with no gross pay and nothing paid apart goes off the sheet.
    if (grossPay(line) || line.paidApart)
      changes.push(changeOf(before, records.save(line)) ?? { name: before.name })
    else {
      records.remove(before.id)
      takenOff.push(...paidBefore(before))
      changes.push({ name: before.name, before: factsOf(before) })
    }
  }
  // Only after the loop above, which still reads these amounts.
  for (const [, id] of held) owed.delete(personOf(id))
  const missing = new Set([...profiles.values()].flatMap(({ id, person }) => (owed.has(person) ? [id] : [])))
  for (const filled of missing.size ? filledMonth(call, month, missing) : []) {
    const profile = profiles.get(filled.id)
    if (!profile) continue
    const line = records.add(newLine(call, run, profile, filled, taxOf, { line: filled }))
    changes.push({ name: line.name, after: factsOf(line) })
  }
  if (changes.length) noteChanges(call, run, changes, takenOff)
}
