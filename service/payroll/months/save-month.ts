import { sumOf } from '../../../model/numbers'
import type { PayChange } from '../../../model/payroll/payroll-run'
import { grossPay, isMasked, PAY_HEAD_KEYS, tinDigits, typedTaka } from '../../../model/payroll/salary-line'
import type { SheetLine, SheetLineDraft, SheetSave } from '../../../model/payroll/salary-month'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { sealedTin, wholeNumbers } from '../profiles/numbers'
import { nameOnPay } from '../profiles/paid-as'
import { Profiles, type StoredProfile } from '../profiles/profile-records'
import {
  addProfile,
  amountOf,
  amountsOf,
  amountText,
  checkMayTypeTin,
  digitsOf,
  sealedNumber,
} from '../profiles/save-profiles'
import { filledMonth } from './fill-month'
import { Lines, Runs, type StoredLine, type StoredRun } from './month-records'
import { currentRun, note, runsOf, withHandOf } from './runs'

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
  if (run) note(call, run, 'save', { changes })
  const { files } = saved
  return call.records(Runs).change(saved.id, {
    ...{ changedIn: call.seq(), ...withHandOf(call, saved) },
    // they still tell the tax office what stood there before
    ...(files && { files: { ...files, isOutdated: true } }),
  })
}

const isLastVoided = (call: ChangeCall, month: string, run: number) => runsOf(call, month).at(-1)?.run === run

function beginRun(call: ChangeCall, month: string, { lines, filledAt = '' }: SheetSave) {
  if (!lines.length) refuse('No one is on this sheet yet.')
  // a page from before sends only what was changed there: the new run would pay nobody else
  if (lines.some(({ rev }) => rev))
    refuse('This month was voided meanwhile. Open it again to begin anew.', 'conflict')
  const now = call.now.toISOString()
  // the next month counts what was missed since: years of it would be taken off people's pay once more
  if (filledAt && filledAt < new Date(call.now.getTime() - LONGEST_OPEN).toISOString())
    refuse('This page has been open for more than a month. Open it again to see what changed since.', 'stale')
  const run = (runsOf(call, month).at(-1)?.run ?? 0) + 1
  const added = call.records(Runs).add({
    ...{ id: `${month}.${run}`, month, run, status: 'draft', changedIn: call.seq(), version: 0 },
    ...{ preparedBy: [call.me.id], filledAt: filledAt && filledAt < now ? filledAt : now },
  })
  const filled = new Map(filledMonth(call, month).map(line => [line.id, line]))
  const taken = new Set<string>()
  const addLine = lineAdder(call, added)
  for (const draft of lines) {
    const line = addLine(draft, filled.get(draft.id))
    if (taken.has(line.profile)) refuse(`${line.name} stands on the sheet twice.`)
    taken.add(line.profile)
  }
  note(call, added, 'save', {
    changes: call
      .records(Lines)
      .find({ run: added.id })
      .map(line => ({ name: line.name, after: factsOf(line) })),
  })
  return added
}

const LONGEST_OPEN = 31 * 86_400_000

function changeLines(call: ChangeCall, run: Rec<StoredRun>, { lines, off }: SheetSave) {
  const records = call.records(Lines)
  // by who they are of: one of ten thousand is saved as quickly as one of ten
  const linesOf = (ids: string[]) =>
    records.find({ profile: { in: ids }, month: run.month }).filter(line => line.run === run.id)
  const stored = new Map(linesOf([...lines, ...off].map(({ id }) => id)).map(line => [line.profile, line]))
  const changes: PayChange[] = []
  const addLine = lineAdder(call, run)
  const takenOff: StoredRun['takenOff'] = []
  for (const { id, rev } of off) {
    const before = stored.get(id)
    if (!before) continue
    checkRev(before, rev)
    records.remove(before.id)
    stored.delete(id)
    if (before.before?.fixed.net)
      takenOff.push({ profile: id, name: before.name, fixed: before.before.fixed })
    changes.push({ name: before.name, before: factsOf(before) })
  }
  if (takenOff.length) call.records(Runs).change(run.id, { takenOff: [...(run.takenOff ?? []), ...takenOff] })
  const added = new Set(lines.flatMap(({ id }) => (id && !stored.has(id) ? id : [])))
  const filled = new Map((added.size ? filledMonth(call, run.month, added) : []).map(line => [line.id, line]))
  for (const draft of lines) {
    const before = stored.get(draft.id)
    if (!before) {
      if (draft.rev)
        refuse(
          `Somebody else took ${draft.name} off this month. Take them off here too; to pay them after all, add them anew.`,
          'conflict',
        )
      const line = addLine(draft, filled.get(draft.id))
      if (linesOf([line.profile]).length > 1) refuse(`${line.name} stands on the sheet already.`)
      stored.set(line.profile, line)
      changes.push({ name: line.name, after: factsOf(line) })
      continue
    }
    checkRev(before, draft.rev)
    const { fundSplit: _fundSplit, arrears: _arrears, recovery: _recovery, ...kept } = before
    const typed = storedPart(call, draft, call.records(Profiles).need(before.profile), before)
    const after = records.save({ ...kept, ...stillSettled(before, typed), ...typed })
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

/** Adds people to a sheet. Who was typed in gets a profile, and is known by their TIN from then on. */
function lineAdder(call: ChangeCall, { id: run, month, status }: Rec<StoredRun>) {
  const profiles = call.records(Profiles)
  let byTin: Map<string, string> | undefined

  function profileOf(draft: SheetLineDraft) {
    byTin ??= new Map(profiles.find().map(profile => [wholeNumbers(call, profile).tin, profile.id]))
    const tin = tinDigits(draft.tin)
    const known = tin && byTin.get(tin)
    if (known) return known
    // a bonus is of this month alone: as usual pay it would be paid every month
    const amounts = { ...draft.amounts, bonus: 0 }
    const { name, comment, threshold, invested, start, employeePf, loan } = draft
    const { id } = addProfile(call, {
      ...{ id: '', person: '', name, tin: draft.tin, amounts, comment, threshold, invested, start },
      ...{ employeePf, loan, etds: false, status: 'Active', email: '', designation: '', staffId: '' },
      ...{ bank: '', account: '' },
    })
    byTin.set(tin, id)
    return id
  }

  return (draft: SheetLineDraft, filled?: SheetLine) => {
    const profile = profiles.need(draft.id || profileOf(draft))
    const typed = storedPart(call, draft, profile)
    const line = call.records(Lines).add({
      ...(filled && broughtBy(filled)),
      ...(filled && stillSettled(filled, typed)),
      ...{ run, month, profile: profile.id, isVoid: false },
      ...(status === 'reopened' && { before: { says: '', fixed: { net: 0 } } }),
      ...typed,
    })
    keepTin(call, line)
    return line
  }
}

/** What the month did to their pay. */
const broughtBy = ({ attendance, part, raised, festival }: SheetLine) => ({
  ...(attendance && { attendance }),
  ...(part && { part }),
  ...(raised && { raised }),
  ...(festival && { festival }),
})

/** What is owed for earlier months, unless somebody took it off the line: then it goes with a later one. */
const stillSettled = (
  { arrears, recovery, amounts }: Pick<SheetLine, 'arrears' | 'recovery' | 'amounts'>,
  line: Pick<StoredLine, 'amounts'>,
) => ({
  ...(arrears && line.amounts.bonus >= arrears.amount && { arrears }),
  ...(recovery && line.amounts.basic < typedTaka(amounts.basic) + recovery.amount && { recovery }),
})

/** Typed once on a sheet, it is known for the months to come. */
function keepTin(call: ChangeCall, { profile: id, tin, tinShown }: StoredLine) {
  const onFile = sealedTin(call, call.records(Profiles).need(id)).tin
  if (tin && tin.sealed !== onFile?.sealed) call.records(Profiles).change(id, { tin, tinShown })
}

function storedPart(call: ChangeCall, draft: SheetLineDraft, profile: StoredProfile, before?: StoredLine) {
  const name = nameOnPay(call, profile)
  const amounts = amountsOf(draft.amounts, name)
  const bonusSplit = Object.fromEntries(
    Object.entries(draft.bonusSplit).flatMap(([kind, part]) =>
      typedTaka(part ?? 0) ? [[kind, typedTaka(part ?? 0)]] : [],
    ),
  )
  const gf = draft.fundSplit?.gf
  return {
    ...{
      name,
      ...tinFor(call, { ...draft, name }, profile, before),
      amounts,
      comment: draft.comment.trim() || 'Paid',
      start: draft.start,
    },
    threshold: amountText(draft.threshold, name),
    invested: amountText(draft.invested, name),
    tax: amountOf(draft.tax, name),
    employeePf: amountOf(draft.employeePf, name),
    loan: amountOf(draft.loan, name),
    // kinds that come to more than the bonus can't be right
    bonusSplit: sumOf(Object.values(bonusSplit), Number) <= amounts.bonus ? bonusSplit : {},
    ...(gf !== undefined && gf >= 0 && gf <= amounts.pf && { fundSplit: { gf } }),
    total: grossPay({ amounts }),
  }
}

/** As it was on the line, as it is on file, or typed. */
function tinFor(
  call: ChangeCall,
  { tin: typed, name }: SheetLineDraft,
  profile: StoredProfile,
  before?: StoredLine,
): Numbered {
  const isAsTyped = ({ tin, tinShown }: Numbered) =>
    typed.trim() === tinShown || (tin && call.unseal(tin) === tinDigits(typed))
  if (before?.tin && isAsTyped(before)) return { tin: before.tin, tinShown: before.tinShown }
  const onFile = sealedTin(call, profile)
  if (!typed.trim() || isMasked(typed) || isAsTyped(onFile)) return onFile
  checkMayTypeTin(call, { ...profile, name })
  return sealedNumber(call, 'tin', digitsOf(typed, name))
}

type Numbered = Pick<StoredLine, 'tin' | 'tinShown'>

/** As the history tells a line: by the names that its readers know. */
function factsOf(line: StoredLine): Record<string, string | number> {
  const split = Object.entries(line.bonusSplit).map(([kind, part]) => [`bonus_${kind}`, part ?? 0])
  return Object.fromEntries(
    [
      ['name', line.name],
      ...PAY_HEAD_KEYS.map(head => [head, line.amounts[head]]),
      ...[
        ['tax', line.tax],
        ['pfe', line.employeePf],
        ['loan', line.loan],
        ['cm', line.comment],
      ],
      ...split,
      ['bonus_unc', line.amounts.bonus - sumOf(Object.values(line.bonusSplit))],
      ...(line.fundSplit
        ? [
            ['pf_pf', line.amounts.pf - line.fundSplit.gf],
            ['pf_gf', line.fundSplit.gf],
          ]
        : []),
    ].filter(([, value]) => value),
  )
}

export function changeOf(before: StoredLine, after: StoredLine): PayChange | undefined {
  const [was, is] = [factsOf(before), factsOf(after)]
  const fields = [...new Set([...Object.keys(was), ...Object.keys(is)])].filter(
    field => was[field] !== is[field],
  )
  // another number may end alike
  const tin = before.tin?.sealed !== after.tin?.sealed
  if (!fields.length && !tin) return undefined
  const only = (facts: Record<string, string | number>) =>
    Object.fromEntries(fields.flatMap(field => (facts[field] === undefined ? [] : [[field, facts[field]]])))
  return { name: after.name, ...(tin && { tin }), before: only(was), after: only(is) }
}
