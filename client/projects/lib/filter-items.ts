/*
 * Decides which items a view shows and how many each value of a field would leave. The counts go
 * through `filterItems` too, so they follow the same rules as the list. Finished items are shown
 * by the display's `done` setting unless a condition asks for them, which `showsDone` finds out.
 */
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { FilterCond, FilterField, ViewDisplay, ViewState } from '../../../model/projects/view'
import { OPEN_CATEGORIES, STATE_CATEGORIES, type WorkItem, type WorkTeam } from '../../../model/projects/work'
import { isOpen } from './item-state'
import {
  asItemValue,
  finishedAt,
  ITEM_VALUES,
  isValued,
  matchCond,
  startOfLastDays,
  type ValuedField,
} from './match-cond'

/** What a view shows of the items; `extra` conditions are those of the page it's on. */
export function filterItems(
  boot: ProjectsBoot,
  items: WorkItem[],
  { conds, q, display }: ViewState,
  extra: FilterCond[] = [],
  without?: FilterField,
) {
  // `without` drops the conditions on that field, those of the page included.
  const all = [...extra, ...conds].filter(cond => cond.f !== without)
  const tests = all.map(cond => matchCond(boot, cond))
  // A condition on `sub` overrules the display; otherwise "Is a sub-item" would find nothing while
  // sub-items are hidden.
  const hidesSubs = !display.subs && !all.some(cond => cond.f === 'sub')
  const showsFinished = showsDone(boot, all) ? () => true : finishedTest(boot, display.done)
  // The search is for the text as one piece, not word by word: "rent pay" doesn't find "pay rent".
  const words = q.trim().toLowerCase()
  return items.filter(
    item =>
      !item.archived &&
      !(hidesSubs && item.parentId) &&
      tests.every(test => test(item)) &&
      (isOpen(boot, item) || showsFinished(item)) &&
      (!words || `${item.key} ${item.title} ${item.preview}`.toLowerCase().includes(words)),
  )
}

/** How many items each value of a field would leave, were it the only one chosen there. */
export function countByValue(
  boot: ProjectsBoot,
  items: WorkItem[],
  field: FilterField,
  view: ViewState,
  extra: FilterCond[],
  values: string[],
) {
  const condOf = (value: string): FilterCond => ({
    f: field,
    op: field === 'labels' ? 'any' : 'is',
    v: [value],
  })
  // Leaves out the conditions on the field itself, or values not chosen now would count 0. Valued
  // fields are counted in one pass over the items; for the others each value gets a pass of its
  // own.
  const counterOf = (shown: ViewState) => {
    const found = filterItems(boot, items, shown, extra, field)
    if (!isValued(field)) return (value: string) => found.filter(matchCond(boot, condOf(value))).length
    const counts = countValues(boot, found, field)
    return (value: string) => counts.get(asItemValue(boot, field, value)) ?? 0
  }
  const count = counterOf(view)
  // some values ask for finished items that the view leaves out
  const forDone = new Set(values.filter(value => showsDone(boot, [condOf(value)])))
  // The second filtering is done only when some value needs it.
  const countAll = forDone.size ? counterOf({ ...view, display: { ...view.display, done: 'all' } }) : count
  return new Map(values.map(value => [value, forDone.has(value) ? countAll(value) : count(value)]))
}

/** Whether conditions ask for finished items, which the display otherwise decides. */
export const showsDone = ({ teams }: ProjectsBoot, conds: FilterCond[]) =>
  conds.some(({ f, op, v }) => {
    // Excluding a finished status is no request to see finished items.
    if (op !== 'is') return false
    return f === 'completed' || (f === 'status' && v.some(value => isFinishedStatus(teams, value)))
  })

function isFinishedStatus(teams: WorkTeam[], value: string) {
  if (value.startsWith('@')) return FINISHED.includes(value.slice(1))
  // A name counts as finished when any team has a finished status of that name, whatever the case
  // of its letters.
  const name = value.toLowerCase()
  return teams.some(({ states }) =>
    states.some(one => FINISHED.includes(one.cat) && one.name.toLowerCase() === name),
  )
}

const FINISHED: string[] = STATE_CATEGORIES.filter(category => !OPEN_CATEGORIES.includes(category))

function finishedTest({ today }: ProjectsBoot, done: ViewDisplay['done']) {
  if (done === 'all') return () => true
  if (done === 'none') return () => false
  const since = startOfLastDays(today, Number(done))
  // A finished item without a moment of its own is judged by its last update.
  return (item: WorkItem) => (finishedAt(item) || item.updatedAt) >= since
}

/**
 * An item counts once for each value it gives, so one status adds to both its category and its
 * name.
 */
function countValues(boot: ProjectsBoot, items: WorkItem[], field: ValuedField) {
  const counts = new Map<string, number>()
  for (const item of items)
    for (const value of ITEM_VALUES[field](item, boot)) counts.set(value, (counts.get(value) ?? 0) + 1)
  return counts
}
