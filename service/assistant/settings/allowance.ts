import { todayBd } from '../../../model/dates'
import { percentOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import type { Member } from '../../kernel/caller'
import { ceilingOfAll, vexoPlatform } from '../platform/platform'
import { vexoSettings } from './company-settings'
import { UseSums } from './usage-records'

/** What somebody may still spend on the assistant this month, in US dollars, by the limit that is reached first. */
export function vexoAllowance(call: ReadCall, member: Pick<Member, 'id' | 'role'>) {
  const { cap, left, pct } = firstLimit(call, member)
  return { cap, left, pct }
}

/**
 * Their own limit, the company's, or one that holds for every company. Of these, a limit of 0 sets none, and the one above it
 * holds; only the ceiling of all companies together means it.
 */
export function firstLimit(call: ReadCall, { id, role }: Pick<Member, 'id' | 'role'>): Limit {
  const { capUsd, roles } = vexoSettings(call)
  const month = todayBd(call.now).slice(0, 7)
  const spentBy = (who: { personId?: string }) =>
    call.records(UseSums).sum('usd', { span: 'month', period: month, ...who })
  const spent = spentBy({})
  const limits = [
    { cap: roles[role].capUsd, spent: spentBy({ personId: id }), setBy: 'company' as const },
    { cap: capUsd, spent, setBy: 'company' as const },
    { cap: vexoPlatform(call.office).companyCapUsd, spent, setBy: 'operators' as const },
  ]
  return [
    ...limits.filter(({ cap }) => cap > 0),
    { ...ceilingOfAll(call.office, month), setBy: 'operators' as const },
  ]
    .map(({ cap, spent, setBy }) => ({
      ...{ cap, setBy, left: Math.max(0, cap - spent) },
      pct: cap ? Math.min(100, percentOf(spent, cap)) : 100,
    }))
    .reduce((first, next) => (next.left < first.left ? next : first))
}

interface Limit {
  cap: number
  left: number
  pct: number
  /** who can raise it */
  setBy: 'company' | 'operators'
}
