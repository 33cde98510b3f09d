import { groupBy } from '../../../model/group-by'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { kind, type Rec } from '../../kernel/store/kind'
import { statementsSeen } from '../sight'

/** From a month on somebody earns from schemes, or no longer does. */
interface Switch {
  person: string
  on: boolean
  from: string
  /** a person's id */
  by: string
  at: string
  note: string
}

export const Switches = kind<Switch>('incentive_switch', {
  area: 'incentives',
  seenBy: statementsSeen,
  about: 'person',
  outlives: true,
  personal: ['note'],
  columns: ['person'],
  indexes: [['person']],
  // whoever is switched on for the first time finds Incentives in their navigation
  opens: ['on'],
})

/** Of each person, in the order in which they were made. */
export const switches = keptWhile(
  [Switches],
  (call): ReadonlyMap<string, readonly Rec<Switch>[]> =>
    groupBy(call.records(Switches).find(), ({ person }) => person),
)

/** Of the changes from a month on or from an earlier one, the one that was made last. */
export const isOnIn = (of: readonly Switch[] = [], month: string) =>
  of.findLast(({ from }) => from <= month)?.on ?? false

export const earnsIn = (call: ReadCall, person: string, month: string) =>
  isOnIn(switches(call).get(person), month)
