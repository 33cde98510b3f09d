/*
 * Decides whose work a person may look at and turns that choice into filters. scopesOf lists the
 * choices, firstScope picks the one to start with, and listBehind translates a scope and the
 * conditions of a clicked number into the parameters of the Items list. The list matches its
 * number only as long as condOf describes the same scope as the dashboard's.
 */
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { DashboardScope } from '../../../model/projects/dashboard'
import type { FilterCond, FilterField } from '../../../model/projects/view'
import { reportingTree } from '../calendar/reporting-tree'
import { itemsParams } from '../lib/view-params'
import { workTeams } from '../lib/work-teams'

/** Whose work the numbers are about. */
export interface Scope {
  scope: DashboardScope
  /** only one team's */
  team: string
  label: string
}

/** What this person may look at. */
export function scopesOf(boot: ProjectsBoot): Scope[] {
  const { me } = boot
  const isManager = me.role === 'manager'
  // Those with insights and managers get every work team; anybody else only the teams they lead.
  const seesAll = me.insights || isManager
  return [
    { scope: 'me', team: '', label: 'Me' },
    ...(me.admin || isManager
      ? [{ scope: 'team' as const, team: '', label: me.admin ? 'People I manage' : 'My team' }]
      : []),
    ...workTeams(boot)
      .filter(({ leadId }) => seesAll || leadId === me.id)
      .map(({ id, name }) => ({ scope: 'team' as const, team: id, label: name })),
    ...(me.insights ? [{ scope: 'company' as const, team: '', label: 'Company' }] : []),
  ]
}

/**
 * The team is part of it, as several scopes share the kind 'team': "team:" is one's own people,
 * "team:7" is team 7.
 */
export const idOf = ({ scope, team }: Pick<Scope, 'scope' | 'team'>) => `${scope}:${team}`

/** The one of the address, else the widest. */
export const firstScope = (scopes: Scope[], { scope = '', team = '' }: Record<string, string>) =>
  scopes.find(one => one.scope === scope && one.team === team) ??
  scopes.find(one => one.scope === 'company') ??
  scopes.find(one => one.scope === 'team' && !one.team) ??
  (scopes[0] as Scope)

/** Opens the items behind a number. */
export type OpenItems = (conds?: FilterCond[], done?: 'none' | 'all') => void

export const isCond = (f: FilterField, ...v: string[]): FilterCond => ({ f, op: 'is', v })

/** The Items list that a number counts; its own condition goes before the scope's on the same field. */
export function listBehind(
  boot: ProjectsBoot,
  { scope, team }: Scope,
  conds: FilterCond[] = [],
  done: 'none' | 'all' = 'none',
) {
  // With the scope 'me' and a condition for nobody as assignee, only the latter stays; both at
  // once would match nothing.
  const ofScope = condOf(boot, scope, team).filter(({ f }) => !conds.some(cond => cond.f === f))
  const display = { layout: 'list', group: 'status', sort: 'priority', subs: true, done } as const
  return itemsParams({ conds: [...ofScope, ...conds], display })
}

function condOf({ people, me }: ProjectsBoot, scope: DashboardScope, team: string): FilterCond[] {
  if (scope === 'company') return []
  if (scope === 'me') return [isCond('assignee', 'me')]
  // Has to come before the reporting tree: a scope of kind 'team' means one's own people only when
  // it names no team.
  if (team) return [isCond('team', team)]
  // The tree's first entry is dropped and one's own id put last, so the list always names at least
  // oneself.
  const [, ...below] = reportingTree(people, me.id)
  return [isCond('assignee', ...below, me.id)]
}
