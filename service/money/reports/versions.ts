/*
 * Keeps published reports whole, so that they can be shown later as they were, and follows each
 * from published to superseded or void. Publishing draws the report from the books and stores it;
 * renewing publishes the same days again and retires the old version. Changes of state go through
 * `needPublished`, so a replaced or withdrawn version can't be renewed, withdrawn again or marked
 * final. Old versions keep their record and just change status.
 */
import type { ReportSnapshot, VersionStatus } from '../../../model/money/report-versions'
import type { ReportDataset, ReportKind, ReportParams } from '../../../model/money/reports'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { kind as kindOf, type Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Journals } from '../ledger/ledger-records'
import { report } from './report'

interface StoredVersion {
  kind: ReportKind
  /** with the days that it covers, whatever "today" was */
  params: ReportParams
  report: ReportDataset
  by: string
  at: string
  status: VersionStatus
  reason: string
  final: { by: string; at: string } | null
}

/** Whole reports as they were: a change of `ReportDataset` needs an upgrade here. */
export const ReportVersions = kindOf<StoredVersion>('acc_report_version', {
  area: 'money',
  columns: ['kind', 'at'],
  indexes: [['kind', 'at']],
})

const MOST_SHOWN = 100

export const versionsOf = (call: ReadCall, kind: ReportKind) =>
  call
    .records(ReportVersions)
    .find({ kind }, { by: 'at', down: true, limit: MOST_SHOWN })
    .map(version => seenVersion(call, version))

export function shownVersion(call: ReadCall, id: string) {
  const version = call.records(ReportVersions).need(id)
  return { report: version.report, version: seenVersion(call, version) }
}

/**
 * The stored ids of people become names on reading. Newer entries are counted for published
 * versions alone; the others report zero.
 */
function seenVersion(call: ReadCall, version: Rec<StoredVersion>): ReportSnapshot {
  const { id, kind, report, by, at, status, reason, final } = version
  const { nameOf } = everyone(call)
  return {
    ...{ id, kind, params: report.params, by: nameOf(by), published_at: at, status, status_reason: reason },
    provisional: Boolean(report.stamp),
    stale: status === 'published' ? entriesSince(call, report) : 0,
    final: final && { ...final, by: nameOf(final.by) },
  }
}

/** Entries recorded later, for days that the report covers. */
function entriesSince(call: ReadCall, { kind, params, columns, hwm_seq }: ReportDataset) {
  // With a year to compare, the columns start on different days, and the earliest one counts. Days
  // are text that sorts by date, and a missing start becomes an empty string, which sorts first.
  const begins = columns.map(({ drill }) => drill?.from ?? params.from ?? '').sort()
  // `hwm_seq` is the number of the last entry that the report took in: at 120, entries from 121 on
  // count, if they are dated in its days.
  return call.records(Journals).count({
    posted: { from: hwm_seq + 1 },
    // all but a profit and loss begin with what was there before
    date: { ...(kind === 'pl' && { from: begins[0] }), to: params.to },
  })
}

export function publishVersion(call: ChangeCall, kind: ReportKind, params: ReportParams) {
  const drawn = report(call, kind, params)
  // Other kinds of report are stored even if a check fails, with the failed check inside.
  const failed = drawn.checks.find(({ ok }) => !ok)
  if (failed && kind === 'fs')
    refuse(`${failed.name}: ${failed.detail} These can't be published until this is fixed.`)
  // The days that the report settled on win over those asked for, so a later renewal covers the
  // same days even if none were given at first.
  return call.records(ReportVersions).add({
    ...{ kind, params: { ...params, ...drawn.params }, report: drawn },
    ...{ by: call.me.id, at: call.now.toISOString(), status: 'published', reason: '', final: null },
  })
}

/** The same days as the books have them now. */
export function renewVersion(call: ChangeCall, id: string) {
  const old = needPublished(call, id)
  // The new version comes first: if it is refused, the old one stays published. The new one isn't
  // final, even if the old one was.
  const renewed = publishVersion(call, old.kind, old.params)
  call.records(ReportVersions).change(id, { status: 'superseded', reason: 'updated with new figures' })
  return { changed: differences(old.report, renewed.report) }
}

/**
 * Counts figures and not lines: a line that changed in two columns counts twice. A figure missing
 * on one side is taken as zero, so a new line with 0 changes nothing and one with 500 counts once.
 */
function differences(before: ReportDataset, after: ReportDataset) {
  const figuresOf = ({ lines }: ReportDataset) =>
    new Map(lines.flatMap(({ key, values_p }) => values_p.map((value, at) => [`${key} ${at}`, value ?? 0])))
  const [old, now] = [figuresOf(before), figuresOf(after)]
  return [...new Set([...old.keys(), ...now.keys()])].filter(
    key => (old.get(key) ?? 0) !== (now.get(key) ?? 0),
  ).length
}

export function withdrawVersion(call: ChangeCall, id: string, reason: string) {
  needPublished(call, id)
  call.records(ReportVersions).change(id, { status: 'void', reason })
}

/**
 * Marks a version final if no entry has been recorded for its days since it was drawn. After such
 * an entry it has to be renewed, and the new version is the one to approve.
 */
export function approveStatements(call: ChangeCall, id: string) {
  const version = needPublished(call, id)
  if (version.kind !== 'fs') refuse('Only financial statements are marked final.')
  if (version.final) refuse('These are final already.', 'stale')
  if (entriesSince(call, version.report))
    refuse('Entries made since change these figures. Update them first.')
  call.records(ReportVersions).change(id, { final: { by: call.me.id, at: call.now.toISOString() } })
}

function needPublished(call: ReadCall, id: string) {
  const version = call.records(ReportVersions).need(id)
  return version.status === 'published' ? version : refuse('This version was replaced or withdrawn.', 'stale')
}
