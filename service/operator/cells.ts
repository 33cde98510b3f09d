/*
 * Tells the console which cells there are, and takes an operator over to another by way of a
 * company they belong to there.
 */
import type { OpsOverview } from '../../model/operator/methods'
import type { Office } from '../kernel/office'
import type { OuterCall } from '../kernel/outer-call'
import { refuse, refuseAway } from '../kernel/refusal'
import { isOpenTo, membershipsOf, moveTo } from '../shell'
import { operatorOf } from './operator-of'

/**
 * Without other cells the key is left out altogether, not set to an empty list.
 */
export function cellsOf({ settings: { cell, cells } }: Office): Pick<OpsOverview, 'cells'> {
  return cells.size ? { cells: { here: cell, others: [...cells.keys()] } } : {}
}

/** Each cell has a console of its own, which operators reach from a company of theirs there. */
export async function enterCell(call: OuterCall, cell: string) {
  const { email } = operatorOf(call)
  const { memberships, isAway } = await membershipsOf(call, email)
  const there = memberships.find(one => one.cell === cell && isOpenTo(one))
  if (there) return { token: await moveTo(call, there, { email, proved: email }) }
  // Looked at only when no company matched, so an open one is entered even if isAway is set.
  return isAway
    ? refuseAway()
    : refuse(`None of your companies is in cell ${cell}. Have somebody there invite you first.`, 'notfound')
}
