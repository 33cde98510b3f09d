import type { PayChange, PayHistoryEntry } from '../../../model/payroll/payroll-run'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { type Earlier, keptWhile } from '../../kernel/kept-while'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { Records } from '../../kernel/store/records'
import { checkIsAsSeen } from '../../people'
import {
  History,
  Lines,
  Runs,
  type StoredHistory,
  type StoredLine,
  type StoredRun,
  UncountedSheets,
} from './month-records'
import { outdateFiles } from './outdated-files'

export const runsOf = (call: ReadCall, month: string) =>
  call
    .records(Runs)
    .find({ month })
    .sort((one, other) => one.run - other.run)

/** The one that counts; none while nothing is saved, or all was voided. */
export const currentRun = (call: ReadCall, month: string) =>
  runsOf(call, month).find(({ status }) => status !== 'void')

export const needRun = (call: ReadCall, month: string) =>
  currentRun(call, month) ?? refuse('This month isn’t saved yet.')

/** In the order in which they were added. */
export function linesOf(call: ReadCall, run: string) {
  const sheets = keptSheets(call)
  const lines =
    sheets.get(run) ??
    new Map(
      call
        .records(Lines)
        .find({ run })
        .map(line => [line.id, line]),
    )
  sheets.delete(run)
  sheets.set(run, lines)
  if (sheets.size > MOST_KEPT) sheets.delete([...sheets.keys()][0] as string)
  return [...lines.values()]
}

/** The sheets that were read last: of thousands of lines only those are read again that somebody wrote since. */
const keptSheets = keptWhile([Lines], (call, earlier?: Earlier<Map<string, Sheet>>) => {
  const sheets = new Map(earlier?.found)
  if (!earlier || !sheets.size) return sheets
  const { written, removed } = call.records(Lines).since(earlier.seq)
  for (const [run, before] of sheets) {
    const lines = new Map(before)
    for (const id of removed) lines.delete(id)
    for (const line of written) if (line.run === run) lines.set(line.id, line)
    sheets.set(run, lines)
  }
  return sheets
})

type Sheet = Map<string, Rec<StoredLine>>

const MOST_KEPT = 2

/** Of a run that counts, by who they are of: one of ten thousand is found as quickly as one of ten. */
export const linesOfThese = (
  call: ReadCall,
  { id, month }: Pick<Rec<StoredRun>, 'id' | 'month'>,
  whose: { id: string }[],
) =>
  call
    .records(Lines)
    .find({ profile: { in: whose.map(one => one.id) }, isVoid: false, month })
    .filter(({ run }) => run === id)

/** The lines of all sheets that count: none that was voided, or isn't there as a whole yet. */
export function countedLines(call: ReadCall) {
  const others = call.records(UncountedSheets).find()
  const isCounted = others.length && { run: { not: others.map(({ id }) => id) } }
  return new Records(call.company.db, Lines, { isVoid: false, ...isCounted })
}

/** Whoever had a hand in what nobody else has approved yet, with the caller. */
export const withHandOf = (call: ChangeCall, { isReviewed, preparedBy }: StoredRun) => ({
  preparedBy: [...new Set([...(isReviewed ? [] : preparedBy), call.me.id])],
  isReviewed: false,
})

/** Writes down what somebody did to a month. */
export function note(
  call: ChangeCall,
  { month, run }: Pick<StoredRun, 'month' | 'run'>,
  action: PayHistoryEntry['action'],
  {
    reason = '',
    changes = [],
    self = false,
    ...more
  }: { reason?: string; changes?: PayChange[]; self?: boolean } & Pick<
    StoredHistory,
    'sheet' | 'isPart'
  > = {},
) {
  const at = call.now.toISOString()
  call
    .records(History)
    .add({ month, run, action, by: call.me.id, at, reason, changes, ...(self && { self }), ...more })
}

/** Writes down what became of an open sheet as another part of the company decided something. */
export function noteChanges(
  call: ChangeCall,
  run: Rec<StoredRun>,
  changes: PayChange[],
  takenOff: StoredRun['takenOff'] = [],
) {
  note(call, run, 'save', { changes })
  call.records(Runs).change(run.id, {
    changedIn: call.seq(),
    ...(takenOff.length && { takenOff }),
    ...outdateFiles(call, run),
  })
}

/** Whoever approves names the state that they have seen: any change of the sheet makes it another one. */
export const checkMonthIsAsSeen = ({ changedIn }: StoredRun, seq: number) =>
  checkIsAsSeen({ rev: changedIn }, seq, 'conflict')

export const isOpenRun = ({ status }: Pick<StoredRun, 'status'>) =>
  status === 'draft' || status === 'reopened'
