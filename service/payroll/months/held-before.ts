import type { BonusKind } from '../../../model/payroll/salary-line'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { HeldBefore, StoredLine, StoredRun } from './month-records'
import { linesOf, runsOf } from './runs'

/** What an approval said of somebody, for the next one of the same month. */
export const asApproved = (
  run: StoredRun,
  { net, alloc, paidAs, gratuity, fixedOn, paid, before }: StoredLine,
): HeldBefore => ({
  fixed: { net, alloc, paidAs, gratuity, fixedOn, paid: heldOf(run, before) },
  inAll: Math.max(paid ?? 0, net ?? 0),
})

/** What somebody had of a month when it was opened again, or voided. */
export const heldOf = ({ wasPaid }: Pick<StoredRun, 'wasPaid'>, before?: HeldBefore) =>
  (wasPaid?.yes && before?.inAll) || before?.fixed.paid

/** Of somebody whom the month's last approval paid this, or nothing. */
export const heldAnew = ({ fixed, inAll }: HeldBefore = { fixed: { net: 0 } }) => ({ says: '', fixed, inAll })

/** Whoever was taken off a month keeps what they had, though its last approval paid them nothing. */
export const stillHeld = (run: Pick<StoredRun, 'takenOff' | 'wasPaid'>) =>
  (run.takenOff ?? []).flatMap(one => {
    const paid = heldOf(run, one)
    return paid ? { ...one, fixed: { ...one.fixed, paid, net: 0 }, inAll: paid } : []
  })

/** What people had of a month that was voided: the sheet that takes its place begins with it. */
export function heldOfVoided(run: StoredRun, lines: StoredLine[]): Pick<StoredRun, 'wasPaid' | 'takenOff'> {
  const { voided, approved, reopened, wasPaid, takenOff = [] } = run
  if (!voided || !approved || reopened)
    return wasPaid ? { wasPaid, takenOff: [...takenOff, ...lines.flatMap(paidBefore)] } : {}
  const held = lines.map(line => ({ profile: line.profile, name: line.name, ...asApproved(run, line) }))
  return {
    wasPaid: voided.wasPaid ?? { yes: false, at: voided.at },
    takenOff: [...stillHeld(run), ...held],
  }
}

/**
 * The bonuses that people had of a month which was voided after its pay had gone out, as somebody typed them there: the sheet
 * that takes its place begins with these, or it would take them back.
 */
export function bonusesHad(call: ReadCall, month: string) {
  const runs = runsOf(call, month)
  // whoever is taken off the new sheet may be added again until it is approved
  const isApproved = runs.some(({ status, approved }) => status !== 'void' && approved)
  const gone = runs.findLast(run => run.voided && run.approved && heldOfVoided(run, []).wasPaid?.yes)
  const lines = new Map(gone && !isApproved ? linesOf(call, gone.id).map(line => [line.profile, line]) : [])
  return (profile: string): Partial<Record<BonusKind, number>> => {
    const { bonusSplit = {}, arrears, incentive = 0 } = lines.get(profile) ?? {}
    const { other = 0, comm = 0, ...typed } = bonusSplit
    // these two are worked out anew
    const more = { other: other - (arrears?.amount ?? 0), comm: comm - incentive }
    return {
      ...typed,
      ...(more.other > 0 && { other: more.other }),
      ...(more.comm > 0 && { comm: more.comm }),
    }
  }
}

/** What is to be known of somebody who is taken off a month that had paid them. */
export function paidBefore({
  profile,
  name,
  opened,
  before,
}: StoredLine): NonNullable<StoredRun['takenOff']> {
  const { fixed, inAll } = opened ?? before ?? {}
  return fixed && (fixed.net || fixed.paid || inAll) ? [{ profile, name, fixed, inAll }] : []
}

/** The same of what their line had settled, lent and kept back: sheets that were made while it stood went by that. */
export function settledUntilNow(
  call: ChangeCall,
  { filledAt, savedAt = filledAt }: StoredRun,
  { profile, attendance, arrears, bonusSplit, loan, overpaid, addedAt = savedAt }: StoredLine,
): NonNullable<StoredRun['settledUntil']> {
  const { adv: lent } = bonusSplit
  const kept = loan - (overpaid?.amount ?? 0)
  if (!attendance?.each && !arrears && !lent && !kept) return []
  const to = call.now.toISOString()
  const paidFor = Object.keys(arrears?.months ?? {})
  return [{ profile, from: addedAt, to, paidFor, ...(lent && { lent }), ...(kept && { kept }) }]
}
