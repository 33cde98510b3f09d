import { sumOf } from '../../../model/numbers'
import type { PayChange } from '../../../model/payroll/payroll-run'
import { grossPay, PAY_HEADS, type PayHead, tinDigits, typedTaka } from '../../../model/payroll/salary-line'
import type { SheetLineDraft, SheetSave } from '../../../model/payroll/salary-month'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { Profiles } from '../profiles/profile-records'
import {
  addProfile,
  amountOf,
  amountsOf,
  amountText,
  digitsOf,
  sealedNumber,
} from '../profiles/save-profiles'
import { filledMonth } from './fill-month'
import { Lines, Runs, type StoredLine, type StoredRun } from './month-records'
import { payOwed } from './pay-owed'
import { currentRun, note, runsOf } from './runs'

/** Saves what somebody changed of a month; its first save takes all of it. */
export function saveMonth(call: ChangeCall, month: string, sheet: SheetSave) {
  const run = currentRun(call, month)
  if (run?.status === 'approved') {
    if (sheet.lines.length || sheet.off.length)
      refuse('This month is approved and locked. Reopen it with a reason to change it.')
    return run
  }
  // whoever looks at a month that others saved, voided or began anew would save it over theirs
  if ((run?.run ?? 0) !== sheet.run && !(sheet.run && !run && isLastVoided(call, month, sheet.run)))
    refuse('Somebody else saved this month meanwhile. Open it again to see how it is now.')
  const changes = run ? changeLines(call, run, sheet) : []
  const saved = run ?? beginRun(call, month, sheet)
  if (run && !changes.length) return run
  const preparedBy = [...new Set([...saved.preparedBy, call.me.id])]
  if (run) note(call, run, 'save', { changes })
  return call.records(Runs).change(saved.id, { seq: saved.seq + 1, preparedBy })
}

const isLastVoided = (call: ChangeCall, month: string, run: number) => runsOf(call, month).at(-1)?.run === run

function beginRun(call: ChangeCall, month: string, { lines }: SheetSave) {
  if (!lines.length) refuse('No one is on this sheet yet.')
  const run = (runsOf(call, month).at(-1)?.run ?? 0) + 1
  const added = call.records(Runs).add({
    ...{ id: `${month}.${run}`, month, run, status: 'draft', seq: 0, version: 0, preparedBy: [call.me.id] },
  } as StoredRun & { id: string })
  const filled = new Map(filledMonth(call, month).map(line => [line.id, line]))
  const owed = payOwed(call, month)
  const taken = new Set<string>()
  for (const draft of lines) {
    const known = filled.get(draft.id)
    const line = addLine(call, added, draft, {
      ...(known?.att && { att: known.att }),
      ...(known?.arr && { arr: known.arr }),
      ...(known?.rec && { rec: known.rec }),
      ...(known?.part && { part: known.part }),
    })
    if (taken.has(line.profile)) refuse(`${line.name} stands on the sheet twice.`)
    taken.add(line.profile)
    const profile = call.records(Profiles).need(line.profile)
    const { keys } = owed(profile)
    if (keys.length) call.records(Profiles).change(profile.id, { settled: [...profile.settled, ...keys] })
  }
  note(call, added, 'save', {
    changes: call
      .records(Lines)
      .find({ run: added.id })
      .map(line => ({ name: line.name, after: factsOf(line) })),
  })
  return added
}

function changeLines(call: ChangeCall, run: Rec<StoredRun>, { lines, off }: SheetSave) {
  const records = call.records(Lines)
  const stored = new Map(records.find({ run: run.id }).map(line => [line.profile, line]))
  const changes: PayChange[] = []
  for (const { id, rev } of off) {
    const before = stored.get(id)
    if (!before) continue
    checkRev(call, before, rev)
    records.remove(before.id)
    stored.delete(id)
    changes.push({ name: before.name, before: factsOf(before) })
  }
  for (const draft of lines) {
    const before = stored.get(draft.id)
    if (!before) {
      const added = addLine(call, run, draft, {})
      if (stored.has(added.profile)) refuse(`${added.name} stands on the sheet already.`)
      stored.set(added.profile, added)
      changes.push({ name: added.name, after: factsOf(added) })
      continue
    }
    checkRev(call, before, draft.rev)
    const { fs: _fs, ...kept } = before
    const after = records.save({ ...kept, ...storedPart(call, draft, before) })
    const change = changeOf(before, after)
    if (change) changes.push(change)
  }
  return changes
}

function checkRev(_call: ChangeCall, line: Rec<StoredLine>, rev: number) {
  if (line.rev !== rev)
    refuse(
      `Somebody else changed ${line.name}’s line meanwhile. Open it to choose between theirs and yours.`,
      'conflict',
    )
}

/** Somebody who was typed in gets a profile, and their number with it. */
function addLine(
  call: ChangeCall,
  { id: run, month }: Rec<StoredRun>,
  draft: SheetLineDraft,
  notes: Partial<StoredLine>,
) {
  const profile = draft.id || profileOf(call, draft)
  const known = call.records(Profiles).need(profile)
  return call.records(Lines).add({
    ...notes,
    ...{ run, month, profile, isVoid: false },
    ...storedPart(call, draft, known),
  })
}

function profileOf(call: ChangeCall, draft: SheetLineDraft) {
  const tin = tinDigits(draft.tin)
  const known =
    tin.length === 12 &&
    call
      .records(Profiles)
      .find()
      .find(profile => profile.tin && call.unseal(profile.tin) === tin)
  if (known) return known.id
  return addProfile(call, {
    ...{ id: '', person: '', name: draft.name, tin: draft.tin, a: draft.a, cm: draft.cm, thr: draft.thr },
    ...{ inv: draft.inv, start: draft.start, pfe: draft.pfe, loan: draft.loan, etds: false, st: 'Active' },
    ...{ email: '', desig: '', sid: '', bank: '', acct: '' },
  }).id
}

type Numbered = Pick<StoredLine, 'tin' | 'tinShown'>

function storedPart(call: ChangeCall, draft: SheetLineDraft, known: Numbered) {
  const name = draft.name.trim() || refuse('Add the name.')
  const a = amountsOf(draft.a, name)
  const bs = Object.fromEntries(
    Object.entries(draft.bs).flatMap(([kind, part]) =>
      typedTaka(part ?? 0) ? [[kind, typedTaka(part ?? 0)]] : [],
    ),
  )
  const tin =
    draft.tin.trim() === known.tinShown
      ? { tin: known.tin, tinShown: known.tinShown }
      : sealedNumber(call, 'tin', digitsOf(draft.tin, name))
  const gf = draft.fs?.gf
  return {
    ...{ name, ...tin, a, cm: draft.cm.trim() || 'Paid', start: draft.start },
    thr: amountText(draft.thr, name),
    inv: amountText(draft.inv, name),
    tax: amountOf(draft.tax, name),
    pfe: amountOf(draft.pfe, name),
    loan: amountOf(draft.loan, name),
    // kinds that come to more than the bonus can't be right
    bs: sumOf(Object.values(bs), Number) <= a.bonus ? bs : {},
    ...(gf !== undefined && gf >= 0 && gf <= a.pf && { fs: { gf } }),
    total: grossPay({ a }),
  }
}

/** As the history tells a line. */
function factsOf(line: StoredLine): Record<string, string | number> {
  const heads = Object.keys(PAY_HEADS) as PayHead[]
  const split = Object.entries(line.bs).map(([kind, part]) => [`bonus_${kind}`, part ?? 0])
  return Object.fromEntries(
    [
      ['name', line.name],
      ...heads.map(head => [head, line.a[head]]),
      ...[
        ['tax', line.tax],
        ['pfe', line.pfe],
        ['loan', line.loan],
        ['cm', line.cm],
      ],
      ...split,
      ...(line.fs ? [['pf_gf', line.fs.gf]] : []),
    ].filter(([, value]) => value),
  )
}

export function changeOf(before: StoredLine, after: StoredLine): PayChange | undefined {
  const [was, is] = [factsOf(before), factsOf(after)]
  const fields = [...new Set([...Object.keys(was), ...Object.keys(is)])].filter(
    field => was[field] !== is[field],
  )
  const tin = before.tinShown !== after.tinShown
  if (!fields.length && !tin) return undefined
  const only = (facts: Record<string, string | number>) =>
    Object.fromEntries(fields.flatMap(field => (facts[field] === undefined ? [] : [[field, facts[field]]])))
  return { name: after.name, ...(tin && { tin }), before: only(was), after: only(is) }
}
