import { groupBy } from '../../../model/group-by'
import { inShares } from '../../../model/in-shares'
import { sumOf } from '../../../model/numbers'
import type { AttendanceImport, PunchRow, SkippedRow } from '../../../model/time/attendance'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { reviewManyLater } from '../reviews/review-jobs'
import { Attendances } from './attendance-records'
import { checkPunches, type ReadPunch, skipUnless } from './check-punches'
import { noteChange, setDayTimes } from './correct-day'
import { AttendanceImports, type ImportedDay, ImportShares } from './import-records'
import { attendanceOn } from './punch'

/** Days that are saved at once. Those of a longer file come in by and by, and people save in between. */
const AT_ONCE = 50

/** Finds whose day each row is. */
export async function prepareImport(call: ReadCall, rows: PunchRow[]) {
  // of one moment: what is kept of everybody is asked for thousands of times
  const { punches, skipped } = call.company.db.snapshot(() => checkPunches(call, rows))
  // person by person, so that each is reviewed with one share and not with all of them
  const inOrder = [...groupBy(punches, ({ personId }) => personId).values()].flat()
  return {
    // as texts, which whoever saves next doesn't have to wait for
    shares: inShares(inOrder, AT_ONCE).map(share => JSON.stringify(share)),
    rows: inOrder.map(({ row }) => row),
    skipped,
  }
}

/** Saves the days it can and names the others. */
export function importDays(
  call: ChangeCall,
  { shares, rows, skipped }: Awaited<ReturnType<typeof prepareImport>>,
): AttendanceImport {
  const [only, ...more] = shares
  if (!only) return { saved: 0, skipped }
  const { id: batch } = call.records(AttendanceImports).add({
    ...{ by: call.me.id, at: call.now.toISOString() },
    ...{ rows, skipped },
  })
  const steps = shares.map((punches, at) => ({ batch, at, punches }))
  if (more.length) call.inSteps(importShare, steps, { key: batch })
  else saveShare(call, { batch, at: 0, punches: only })
  return importState(call, batch)
}

interface Share {
  batch: string
  at: number
  /** as JSON; an earlier build left them as they are */
  punches: string | ReadPunch[]
}

export const importShare = job<Share>('time.import_days', {
  run(call, share) {
    const { by } = call.records(AttendanceImports).need(share.batch)
    saveShare(inNameOf(call, by), share)
  },
})

const inNameOf = (call: ChangeCall, by: string) =>
  call.inNameOf(call.member(by) ?? refuse('Whoever asked for this was erased.'))

function saveShare(call: ChangeCall, { batch, at, punches: sent }: Share) {
  const punches: ReadPunch[] = typeof sent === 'string' ? JSON.parse(sent) : sent
  const days: ImportedDay[] = []
  const skipped: SkippedRow[] = []
  for (const { row, ...times } of punches)
    skipUnless(skipped, row, () => {
      const { personId, day } = times
      if (!everyone(call).byId.has(personId)) refuse('This person was erased meanwhile.')
      const before = attendanceOn(call, personId, day)
      const saved = setDayTimes(call, times, 'import', 'Imported')
      if (saved) days.push({ personId, day, before: before ?? null, rev: saved.rev })
    })
  const rows = punches.map(({ row }) => row)
  const { id } = call.records(ImportShares).add({
    ...{ id: shareId(batch, at), import: batch, at: call.now.toISOString() },
    ...{ rows, skipped, days, undone: false, kept: 0 },
  })
  if (days.length) reviewManyLater(call, days, id)
}

const shareId = (batch: string, at: number) => `${batch}:${at}`

/** How far an import is, or its undoing; once that is over, what became of each row. */
export function importState(call: ReadCall, batch: string): AttendanceImport {
  const { rows, skipped } = call.records(AttendanceImports).need(batch)
  const coming = progressOf(call, batch, rows.length)
  if (coming) return { saved: 0, skipped: [], batch, coming }
  const shares = call.records(ImportShares).find({ import: batch })
  const undone = shares.filter(share => share.undone)
  const saved = sumOf(shares, ({ days }) => days.length)
  const tried = new Set(shares.flatMap(share => share.rows))
  const failed = rows.filter(row => !tried.has(row)).map(row => ({ row, why: FAILED }))
  const kept = sumOf(undone, share => share.kept)
  return {
    saved,
    skipped: [...skipped, ...shares.flatMap(share => share.skipped), ...failed].sort(
      (one, other) => one.row - other.row,
    ),
    // where no day came in there is nothing to undo
    ...(saved && { batch }),
    ...(undone.length && { undone: { restored: sumOf(undone, ({ days }) => days.length) - kept, kept } }),
  }
}

const FAILED = 'Something went wrong on our side. Import this row again.'

function progressOf(call: ReadCall, batch: string, total: number): AttendanceImport['coming'] {
  for (const job of [importShare, undoShare]) {
    const steps = call.progress(job, batch)
    const over = steps ? steps.done + steps.failed : 0
    if (steps && over < steps.total) return { done: Math.round((over / steps.total) * total), total }
  }
  return undefined
}

/** While a long file comes in, whoever is further down in it seems to have been absent. */
export const isImporting = (call: ReadCall) =>
  call
    .records(AttendanceImports)
    .find({}, { by: 'at', down: true, limit: 5 })
    .some(({ id, rows }) => progressOf(call, id, rows.length))

/** Puts days back as they were; those that changed since stay. */
export function undoImport(call: ChangeCall, batch: string) {
  const { rows } = call.records(AttendanceImports).need(batch)
  if (progressOf(call, batch, 0)) refuse('This is still under way. Try again once it is done.', 'conflict')
  const saved = call.records(ImportShares).find({ import: batch, undone: false })
  if (!saved.length) refuse('This import has been undone already.')
  const own = saved.some(({ days }) => days.some(({ personId }) => personId === call.me.id))
  if (own && call.me.role !== 'owner')
    refuse('Your own hours are in this import. Whoever imported it can undo it, or an owner.', 'forbidden')
  const shares = inShares(rows, AT_ONCE).map((_rows, at) => shareId(batch, at))
  const [only, ...more] = shares
  if (more.length)
    call.inSteps(
      undoShare,
      shares.map(share => ({ share, by: call.me.id })),
      { key: batch },
    )
  else if (only) undoDays(call, only)
  const { undone = { restored: 0, kept: 0 }, coming } = importState(call, batch)
  return { ...undone, coming }
}

export const undoShare = job<{ share: string; by: string }>('time.undo_import', {
  run: (call, { share, by }) => undoDays(inNameOf(call, by), share),
})

function undoDays(call: ChangeCall, id: string) {
  const share = call.records(ImportShares).get(id)
  if (!share || share.undone) return
  let kept = 0
  for (const { personId, day, before, rev } of share.days) {
    const now = attendanceOn(call, personId, day)
    if (now?.rev !== rev) kept++
    else {
      noteChange(call, { personId, day, before: now, now: before ?? undefined, why: 'Import undone' })
      if (before) call.records(Attendances).save({ ...before, id: now.id, rev: now.rev, seq: now.seq })
      else call.records(Attendances).remove(now.id)
    }
  }
  call.records(ImportShares).change(id, { undone: true, kept })
  if (share.days.length) reviewManyLater(call, share.days, id)
}
