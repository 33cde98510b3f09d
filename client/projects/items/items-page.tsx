/*
 * Turns the page's parameters into a view, filters the issues by it and shows the result between a
 * filter bar and the list. The view isn't kept in state: each change goes through show, which
 * writes parameters, and the next view is read back from those. Staff also get a box for adding
 * items, which starts from defaults taken from the filters, and the C key of the list puts the
 * cursor there.
 */
import { SearchX, Sparkles } from 'lucide-react'
import { useEffect, useMemo, useRef } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { FilterField, ViewState } from '../../../model/projects/view'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { useProjects } from '../data/use-projects'
import { FilterBar, type FilterBarHandle } from '../filter-bar/filter-bar'
import { EmptyCard } from '../glyphs/empty-card'
import { ItemRowsSkeleton } from '../glyphs/item-rows-skeleton'
import { filterItems } from '../lib/filter-items'
import { singleTeam } from '../lib/single-team'
import { paramsFromView, viewFromParams } from '../lib/view-params'
import type { ProjectsPageProps } from '../pages'
import type { ItemDefaults } from '../quick-add/item-defaults'
import { QuickAdd } from '../quick-add/quick-add'
import { ItemsView } from './items-view'

/** So far back reaches whoever asks for all that was ever finished. */
export const ALL_FINISHED = 3650

export function ItemsPage({ params, setParams }: ProjectsPageProps) {
  const { boot, issues, wantDone } = useProjects()
  const { go } = useApp()
  const bar = useRef<FilterBarHandle>(null)
  // Stays null for those who aren't staff, because QuickAdd isn't drawn for them; hence the
  // optional call in onNew.
  const adding = useRef<HTMLInputElement>(null)
  const view = useMemo(() => boot && viewFromParams(boot, params), [boot, params])
  const wantsAll = view?.display.done === 'all'
  useEffect(() => {
    // Runs after drawing, and again only when the wish or the function changes. Until boot is
    // there, view is undefined and nothing is asked for.
    if (wantsAll) wantDone(ALL_FINISHED)
  }, [wantsAll, wantDone])
  const list = useMemo(
    () => (boot && view && issues ? filterItems(boot, issues, view) : []),
    [boot, view, issues],
  )
  const defaults = useMemo(() => (boot && view ? defaultsOf(boot, view) : {}), [boot, view])
  // These returns have to stay below all the hooks, which React needs to run in the same order at
  // every drawing.
  if (!boot || !view) return null
  if (!issues) return <ItemRowsSkeleton n={8} />

  // Keeps the id of the opened saved view while its filters are changed, unless another id is
  // given. Opening a view passes its id; opening none calls setParams with nothing instead.
  const show = (next: ViewState, saved = params.view) =>
    setParams({ ...paramsFromView(next), ...(saved && { view: saved }) })
  return (
    <>
      <FilterBar
        ref={bar}
        boot={boot}
        issues={issues}
        view={view}
        onView={show}
        count={list.length}
        viewId={params.view ?? ''}
        onOpenView={(id, saved) => (id && saved ? show(saved, id) : setParams())}
        onKeys={() => dispatchEvent(new KeyboardEvent('keydown', { key: '?' }))}
      />
      {boot.me.staff && <QuickAdd boot={boot} defaults={defaults} inputRef={adding} />}
      <ItemsView
        boot={boot}
        list={list}
        view={view}
        defaults={defaults}
        keys
        bar={bar}
        onNew={() => adding.current?.focus()}
        onOpen={({ id }) => go('projects.issue', { id })}
        empty={<Nothing boot={boot} view={view} onView={show} />}
      />
    </>
  )
}

function Nothing({
  boot,
  view,
  onView,
}: {
  boot: ProjectsBoot
  view: ViewState
  onView(view: ViewState): void
}) {
  // Only the conditions and the search text count as filters here, and the button clears just
  // these two, leaving the display settings alone.
  if (view.conds.length || view.q)
    return (
      <EmptyCard
        icon={SearchX}
        title="Nothing matches these filters"
        body="Try removing a filter, or look in finished work (Display › Finished work)."
        action={
          <Button size="sm" variant="outline" onClick={() => onView({ ...view, conds: [], q: '' })}>
            Clear filters
          </Button>
        }
      />
    )
  return (
    <EmptyCard
      icon={Sparkles}
      title="Nothing open here"
      body={
        boot.me.staff
          ? 'Add the first thing above. Press C to start typing from anywhere in the list.'
          : 'Work given to you shows up here.'
      }
    />
  )
}

/** What is added to a filtered list belongs in it. */
function defaultsOf(boot: ProjectsBoot, view: ViewState): ItemDefaults {
  const only = (field: FilterField) => {
    // Only an "is" condition with a single value says what a new item should have. With two
    // projects to choose from, neither becomes the default.
    const cond = view.conds.find(({ f, op, v }) => f === field && op === 'is' && v.length === 1)
    // 'none' filters for an empty field, so it gives no default rather than an id.
    return cond?.v[0] === 'none' ? undefined : cond?.v[0]
  }
  const assignee = only('assignee')
  const fields = {
    teamId: singleTeam(boot, view)?.id,
    projectId: only('project'),
    assigneeId: assignee === 'me' ? boot.me.id : assignee,
  }
  // Leaves out fields without a value: with project p1 as the only filter, the result is {
  // projectId: 'p1' } and has no assigneeId key.
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value))
}
