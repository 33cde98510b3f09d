/*
 * Carries a view into the parameters of an address and back. Writing leaves out what equals the
 * defaults and reading fills them in again, so a view survives the round trip. Links with one
 * parameter for each field are still read, but no longer written.
 */
import type { ProjectsBoot } from '../../../model/projects/boot'
import { type FilterCond, SORTS, type ViewDisplay, type ViewState } from '../../../model/projects/view'
import { decodeConds, encodeConds } from './conds-text'
import { DISPLAY_DEFAULTS } from './display-options'

type Params = Record<string, string>

/** What a page shows, out of its address. */
export function viewFromParams(boot: ProjectsBoot, params: Params): ViewState {
  const conds = decodeConds(params.f ?? '')
  // A condition in f replaces the older parameter for the same field: team=ops beside
  // f=team:not:web leaves just the second.
  const older = olderConds(boot, params).filter(({ f }) => !conds.some(cond => cond.f === f))
  return { conds: [...conds, ...older], q: params.q ?? '', display: displayFrom(params) }
}

/** Only what differs from the usual, so that addresses stay short. */
export function paramsFromView({ conds, q, display }: ViewState): Params {
  const params = {
    f: encodeConds(conds),
    q,
    layout: unlessUsual(display, 'layout'),
    group: unlessUsual(display, 'group'),
    sort: unlessUsual(display, 'sort'),
    subs: display.subs ? '' : '0',
    done: unlessUsual(display, 'done'),
  }
  return Object.fromEntries(Object.entries(params).filter(([, value]) => value))
}

/** Of the Items page, for opening it with filters. */
export const itemsParams = (view: Partial<ViewState>) =>
  paramsFromView({ conds: [], q: '', display: DISPLAY_DEFAULTS, ...view })

/**
 * Compares what the two would write, so the order of conditions counts, while a default looks the
 * same however it came about.
 */
export const sameView = (one: ViewState, other: ViewState) =>
  JSON.stringify(paramsFromView(one)) === JSON.stringify(paramsFromView(other))

/** Links from before conditions had a parameter of their own have one for each field. */
function olderConds({ teams }: ProjectsBoot, params: Params): FilterCond[] {
  // An address may hold the team's id or its key, and both end up as the id. A team that isn't
  // known gives no condition.
  const team = params.team && teams.find(({ id, key }) => id === params.team || key === params.team)
  const conds: [FilterCond['f'], string | undefined][] = [
    ['team', team ? team.id : ''],
    ['assignee', params.assignee],
    ['labels', params.label],
    ['project', params.project],
    ['milestone', params.milestone],
    ['priority', params.priority],
    ['status', params.show === 'done' ? '@done' : ''],
  ]
  // An item can have several labels, so these ask for 'any' where the other fields ask for 'is'.
  return conds.flatMap(([f, value]) => (value ? [{ f, op: f === 'labels' ? 'any' : 'is', v: [value] }] : []))
}

/**
 * An older show of 'all' or 'open' goes before done: show=open with done=all gives 'none'. Unknown
 * layouts, sorts and done values fall back to a usual one, but group is taken as it stands.
 */
const displayFrom = ({ layout, group, sort, subs, done, show }: Params): ViewDisplay => ({
  layout: layout === 'board' ? 'board' : 'list',
  group: group || DISPLAY_DEFAULTS.group,
  sort: SORTS.find(one => one === sort) ?? DISPLAY_DEFAULTS.sort,
  subs: subs !== '0',
  done:
    (show === 'all' && 'all') ||
    (show === 'open' && 'none') ||
    (DONE_CHOICES.find(one => one === done) ?? DISPLAY_DEFAULTS.done),
})

const DONE_CHOICES = ['none', '7', '30', 'all'] as const

const unlessUsual = (display: ViewDisplay, part: 'layout' | 'group' | 'sort' | 'done') =>
  display[part] === DISPLAY_DEFAULTS[part] ? '' : display[part]
