import { todayBd } from '../../../model/dates'
import { percentOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import type { Member } from '../../kernel/caller'
import { MOST_FOR_COMPANY, vexoSettings } from './company-settings'
import { UseSums } from './usage-records'

/**
 * What somebody may still spend on the assistant this month, in US dollars, by the limit that is reached first: their own
 * or the company's. A limit of 0 sets none, and the one above it holds.
 */
export function vexoAllowance(call: ReadCall, { id, role }: Pick<Member, 'id' | 'role'>) {
  const { capUsd, roles } = vexoSettings(call)
  const month = { span: 'month', period: todayBd(call.now).slice(0, 7) }
  const limits = [
    { cap: roles[role].capUsd, spent: call.records(UseSums).sum('usd', { ...month, personId: id }) },
    { cap: capUsd || MOST_FOR_COMPANY, spent: call.records(UseSums).sum('usd', month) },
  ]
  const [first] = limits
    .filter(({ cap }) => cap > 0)
    .map(({ cap, spent }) => ({
      cap,
      left: Math.max(0, cap - spent),
      pct: Math.min(100, percentOf(spent, cap)),
    }))
    .sort((one, other) => one.left - other.left)
  return first as { cap: number; left: number; pct: number }
}
