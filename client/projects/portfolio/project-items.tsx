/*
 * Lists one project's items with a filter bar, a quick-add row for staff and the shared items
 * view. The page's parameters are the source of the view: the bar writes a changed view back into
 * them, and the list is filtered anew from there. The condition that ties the list to this project
 * is kept apart from the user's own, so it can't be removed in the bar and doesn't count as a
 * filter when the list is empty.
 */
import { Sparkles } from 'lucide-react'
import { useEffect, useMemo, useRef } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ProjectDetail } from '../../../model/projects/project'
import type { FilterCond } from '../../../model/projects/view'
import type { WorkItem } from '../../../model/projects/work'
import { useApp } from '../../core/app-context'
import { useProjects } from '../data/use-projects'
import { FilterBar, type FilterBarHandle } from '../filter-bar/filter-bar'
import { EmptyCard } from '../glyphs/empty-card'
import { ALL_FINISHED } from '../items/items-page'
import { ItemsView } from '../items/items-view'
import { filterItems } from '../lib/filter-items'
import { paramsFromView, viewFromParams } from '../lib/view-params'
import type { ProjectsPageProps } from '../pages'
import type { ItemDefaults } from '../quick-add/item-defaults'
import { QuickAdd } from '../quick-add/quick-add'

interface ProjectItemsProps extends ProjectsPageProps {
  boot: ProjectsBoot
  issues: WorkItem[]
  project: ProjectDetail
}

/** Every item of a project, with the filters of the Items page. */
export function ProjectItems({ boot, issues, project, params, setParams }: ProjectItemsProps) {
  const { id, teamId } = project
  const { wantDone } = useProjects()
  const { go } = useApp()
  // Shared by the filter bar, which fills it, and the items view, which gets it to reach the bar.
  const bar = useRef<FilterBarHandle>(null)
  // Lets the items view's "new" action put the cursor into the quick-add field; without that
  // field, as for people who aren't staff, it does nothing.
  const adding = useRef<HTMLInputElement>(null)

  const view = useMemo(() => viewFromParams(boot, params), [boot, params])
  // Memoised because it is a dependency of the list below; a fresh array on each render would
  // filter all items again every time.
  const fixed = useMemo((): FilterCond[] => [{ f: 'project', op: 'is', v: [id] }], [id])
  const list = useMemo(() => filterItems(boot, issues, view, fixed), [boot, issues, view, fixed])
  const defaults = useMemo((): ItemDefaults => ({ teamId, projectId: id }), [teamId, id])
  const milestoneId = onlyMilestone(view.conds)

  const wantsAll = view.display.done === 'all'
  // Asks for finished items once the view wants to show them all. It runs as an effect because the
  // request reaches outside this component, which rendering shouldn't do.
  useEffect(() => {
    if (wantsAll) wantDone(ALL_FINISHED)
  }, [wantsAll, wantDone])

  // A changed view is written together with the id and the tab, so the parameters still lead to
  // this project's items. The milestone is added only to the quick-add defaults; the items view
  // gets them without it.
  return (
    <>
      <FilterBar
        ref={bar}
        boot={boot}
        issues={issues}
        view={view}
        onView={next => setParams({ id, tab: 'items', ...paramsFromView(next) })}
        fixed={fixed}
        hide={['project']}
        hideGroups={['project']}
        count={list.length}
      />
      {boot.me.staff && (
        <QuickAdd
          boot={boot}
          defaults={{ ...defaults, ...(milestoneId && { milestoneId }) }}
          inputRef={adding}
        />
      )}
      <ItemsView
        boot={boot}
        list={list}
        view={view}
        fixed={fixed}
        defaults={defaults}
        keys
        bar={bar}
        onNew={() => adding.current?.focus()}
        onOpen={({ id }) => go('projects.issue', { id })}
        empty={<Nothing isFiltered={view.conds.length > 0 || view.q !== ''} />}
      />
    </>
  )
}

/**
 * Tells a list emptied by conditions or search words from a project that has no items to show, as
 * the way out differs.
 */
const Nothing = ({ isFiltered }: { isFiltered: boolean }) =>
  isFiltered ? (
    <EmptyCard icon={Sparkles} title="Nothing matches these filters" body="Remove a filter to see more." />
  ) : (
    <EmptyCard
      icon={Sparkles}
      title="No items in this project yet"
      body="Add the first one above. Items can also be moved here from anywhere (M)."
    />
  )

/** What is added to the list of one milestone belongs to it. */
function onlyMilestone(conds: FilterCond[]) {
  // Only "is" with a single value names one milestone for certain. With two values a new item
  // could belong to either, so none is chosen.
  const cond = conds.find(({ f, op, v }) => f === 'milestone' && op === 'is' && v.length === 1)
  // 'none' is the filter for items without a milestone, not an id, and so it mustn't be handed on
  // as one.
  return cond?.v[0] === 'none' ? undefined : cond?.v[0]
}
