import type { PayChange, PayHistoryEntry } from '../../../model/payroll/payroll-run'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { checkIsAsSeen } from '../../people'
import { History, Lines, Runs, type StoredRun } from './month-records'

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
export const linesOf = (call: ReadCall, run: string) => call.records(Lines).find({ run })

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
  }: { reason?: string; changes?: PayChange[]; self?: boolean } = {},
) {
  const at = call.now.toISOString()
  call
    .records(History)
    .add({ month, run, action, by: call.me.id, at, reason, changes, ...(self && { self }) })
}

/** Whoever approves names the state that they have seen: any change of the sheet makes it another one. */
export const checkMonthIsAsSeen = ({ changedIn }: StoredRun, seq: number) =>
  checkIsAsSeen({ rev: changedIn }, seq, 'conflict')

export const isOpenRun = ({ status }: Pick<StoredRun, 'status'>) =>
  status === 'draft' || status === 'reopened'
