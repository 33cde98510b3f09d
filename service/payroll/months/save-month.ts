import { digitsOnly } from '../../../model/bangla-digits'
import type { PayChange } from '../../../model/payroll/payroll-run'
import type { SheetSave } from '../../../model/payroll/salary-month'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Outdated, refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { Profiles } from '../profiles/profile-records'
import { filledMonth } from './fill-month'
import { beginRun, type WrittenSheet, writeSheet } from './first-save'
import { paidBefore, settledUntilNow } from './held-before'
import { checkHoldsIncentive } from './incentive-pay'
import { changeOf, factsOf } from './line-changes'
import { Lines, Runs, type StoredLine, type StoredRun } from './month-records'
import { outdateFiles } from './outdated-files'
import { currentRun, linesOfThese, note, runsOf, withHandOf } from './runs'
import { linesAsShown, type SeenLine } from './seen-lines'
import { keepTin, lineAdder, stillSettled, storedPart } from './sheet-lines'
import { isTaxSuggested, suggestedTax } from './suggested-tax'

interface PreparedSheet {
  /** what the month would pay those whom the save adds to its sheet */
  filled: SeenLine[]
  /** of a month's first save */
  written?: WrittenSheet
}

/** What takes long of a save, before it: others save meanwhile. */
export async function prepareSheet(call: ReadCall, month: string, sheet: SheetSave): Promise<PreparedSheet> {
  const run = runToSave(call, month, sheet)
  if (!run) return { filled: [], written: await writeSheet(call, month, sheet) }
  const stored = new Set(linesOfThese(call, run, sheet.lines).map(({ profile }) => profile))
  const added = new Map(
    sheet.lines.flatMap(line => (line.id && !stored.has(line.id) ? [[line.id, line]] : [])),
  )
  if (!added.size) return { filled: [] }
  const asShown = linesAsShown(call, month)
  return {
    filled: filledMonth(call, month, new Set(added.keys())).map(
      line => asShown(line, added.get(line.id) ?? line) ?? { line },
    ),
  }
}

/** Saves what somebody changed of a month; its first save takes all of it. */
export function saveMonth(
  call: ChangeCall,
  month: string,
  sheet: SheetSave,
  { filled, written }: PreparedSheet,
) {
  // the sheet that it was prepared for is void by now, or somebody else made one first, of this month or another
  const isBehind = written && written.sheetsKnown !== call.records(Runs).count()
  if (isBehind || Boolean(currentRun(call, month)) === Boolean(written)) throw new Outdated()
  const run = runToSave(call, month, sheet)
  if (run?.status === 'approved') return run
  const changes = run ? changeLines(call, run, sheet, new Map(filled.map(one => [one.line.id, one]))) : []
  const saved = run ?? beginRun(call, month, sheet, written as WrittenSheet)
  if (run && !changes.length) return run
  if (run) note(call, run, 'save', { changes })
  return call.records(Runs).change(saved.id, {
    ...{ changedIn: call.seq(), ...withHandOf(call, saved) },
    ...outdateFiles(call, saved),
  })
}

/** The run that a save changes; none before a month's first. */
function runToSave(call: ReadCall, month: string, sheet: SheetSave) {
  const run = currentRun(call, month)
  if (run?.status === 'approved') {
    if (sheet.lines.length || sheet.off.length)
      refuse('This month is approved and locked. Reopen it with a reason to change it.')
    return run
  }
  // whoever looks at a month that others saved, voided or began anew would save it over theirs
  if ((run?.run ?? 0) !== sheet.run && !(sheet.run && !run && isLastVoided(call, month, sheet.run)))
    refuse('Somebody else saved this month meanwhile. Open it again to see how it is now.')
  return run
}

const isLastVoided = (call: ReadCall, month: string, run: number) => runsOf(call, month).at(-1)?.run === run

function changeLines(
  call: ChangeCall,
  run: Rec<StoredRun>,
  { lines, off }: SheetSave,
  filled: Map<string, SeenLine>,
) {
  const records = call.records(Lines)
  const stored = new Map(linesOfThese(call, run, [...lines, ...off]).map(line => [line.profile, line]))
  const changes: PayChange[] = []
  const addLine = lineAdder(call, run)
  let taxOf: ReturnType<typeof suggestedTax> | undefined
  const takenOff: StoredRun['takenOff'] = []
  const settledUntil: StoredRun['settledUntil'] = []
  // whoever is taken off and typed in anew is known by their TIN
  const byTin = new Map(
    off.flatMap(({ id }) => {
      const { tin } = stored.get(id) ?? {}
      return tin ? [[call.unseal(tin), id] as const] : []
    }),
  )
  const drafts = lines.map(line => ({ ...line, id: line.id || (byTin.get(digitsOnly(line.tin)) ?? '') }))
  const sent = new Set(drafts.map(({ id }) => id))
  const revs = new Map(off.map(({ id, rev }) => [id, rev]))
  for (const { id, rev } of off) {
    const before = stored.get(id)
    // whoever is added again at once keeps their line, and what it settled
    if (!before || sent.has(id)) continue
    checkRev(before, rev)
    checkHoldsIncentive({ ...before, bonusSplit: {} })
    records.remove(before.id)
    stored.delete(id)
    takenOff.push(...paidBefore(before))
    settledUntil.push(...settledUntilNow(call, run, before))
    changes.push({ name: before.name, before: factsOf(before) })
  }
  if (takenOff.length || settledUntil.length)
    call.records(Runs).change(run.id, {
      takenOff: [...(run.takenOff ?? []), ...takenOff],
      settledUntil: [...(run.settledUntil ?? []), ...settledUntil],
    })
  for (const draft of drafts) {
    const before = stored.get(draft.id)
    if (!before) {
      if (draft.rev)
        refuse(
          `Somebody else took ${draft.name} off this month. Take them off here too; to pay them after all, add them anew.`,
          'conflict',
        )
      const line = addLine(draft, filled.get(draft.id))
      if (linesOfThese(call, run, [{ id: line.profile }]).length > 1)
        refuse(`${line.name} stands on the sheet already.`)
      keepTin(call, line)
      stored.set(line.profile, line)
      changes.push({ name: line.name, after: factsOf(line) })
      continue
    }
    checkRev(before, draft.rev || (revs.get(draft.id) ?? 0))
    const {
      fundSplit: _fundSplit,
      arrears: _arrears,
      recovery: _recovery,
      overpaid: _overpaid,
      loanBack: _loanBack,
      ...kept
    } = before
    const typed = storedPart(call, draft, call.records(Profiles).need(before.profile), before)
    checkHoldsIncentive({ ...kept, ...typed })
    const line = { ...kept, ...stillSettled(before, typed), ...typed }
    // of a single line, the year of its person tells enough
    taxOf ??= suggestedTax(call, run.month, drafts.length > 1 ? '' : before.profile)
    const after = records.save({ ...line, isTaxSuggested: isTaxSuggested(taxOf, line, before) })
    if (after.tin?.sealed !== before.tin?.sealed) keepTin(call, after)
    const change = changeOf(before, after)
    if (change) changes.push(change)
  }
  return changes
}

function checkRev(line: Rec<StoredLine>, rev: number) {
  if (line.rev !== rev)
    refuse(
      `Somebody else changed ${line.name}’s line meanwhile. Open it to choose between theirs and yours.`,
      'conflict',
    )
}
