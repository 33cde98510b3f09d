/*
 * Draws groups of items as columns side by side and lets a card be dragged from one to another.
 * boardColumns makes the columns, and takesDrops says for each whether a drag over it is accepted.
 * A card reports its drag into state held here, and the column it lands on hands the item's id to
 * the function from useDrop, which turns the column into field changes and patches the item.
 * Nothing here moves a card by itself: the columns are drawn from the groups passed in.
 */
import { useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { FilterCond, ViewState } from '../../../model/projects/view'
import { findById } from '../../core/find-by-id'
import { mergeClasses } from '../../ui/merge-classes'
import { VirtualList } from '../../ui/virtual-list'
import { saveSeen } from '../data/projects-api'
import { useProjects } from '../data/use-projects'
import { type ItemGroup, isNamedByOthers } from '../lib/group-items'
import { AddHereButton } from '../quick-add/add-here-button'
import { groupDefaults, type ItemDefaults } from '../quick-add/item-defaults'
import { boardColumns, dropChanges, takesDrops } from './board-columns'
import { GroupIcon } from './group-icon'
import { ItemCard } from './item-card'
import type { ItemHandlers } from './item-handlers'
import { takesNew } from './items-list'
import type { Picked } from './picked-items'

interface ItemsBoardProps {
  boot: ProjectsBoot
  groups: ItemGroup[]
  view: ViewState
  fixed: FilterCond[]
  picked: Picked
  handlers: ItemHandlers
  /**
   * Spread before the column's own groupDefaults, so where both name a field, the column's value
   * wins.
   */
  defaults: ItemDefaults
}

export function ItemsBoard({ boot, groups, view, fixed, picked, handlers, defaults }: ItemsBoardProps) {
  // The id of the card in the air, used at the drop when the event's own text data comes back
  // empty.
  const [dragged, setDragged] = useState('')
  const [over, setOver] = useState('')
  const drop = useDrop(boot, view)
  const endDrag = () => {
    setDragged('')
    setOver('')
  }
  return (
    <div className="quiet-scroll -mx-1 flex items-start gap-3 overflow-x-auto px-1 pb-3">
      {boardColumns(boot, groups, view, fixed).map(column => {
        const takes = takesDrops(boot, column)
        return (
          <section
            key={column.id}
            aria-label={column.title}
            onDragOver={event => {
              // Without preventDefault the browser keeps to its default, which is to refuse the
              // drop, so onDrop doesn't fire for such a column.
              if (!takes) return
              event.preventDefault()
              event.dataTransfer.dropEffect = 'move'
              setOver(column.id)
            }}
            onDragLeave={event => {
              // dragleave also fires when the pointer passes onto a card inside the column. The
              // highlight goes only when the element entered lies outside, or is null, as when the
              // pointer leaves the window.
              if (!event.currentTarget.contains(event.relatedTarget as Node | null)) setOver('')
            }}
            onDrop={event => {
              event.preventDefault()
              // Clearing before the drop loses nothing: dragged on the next line is still the
              // value of this render.
              endDrag()
              drop(event.dataTransfer.getData('text/plain') || dragged, column)
            }}
            className={mergeClasses(
              'w-72 shrink-0 rounded-lg bg-surface p-2',
              takes && over === column.id && 'bg-violet-soft ring-2 ring-violet',
            )}
          >
            <header className="flex min-h-8 items-center gap-2 px-1 pb-1.5 font-medium text-compact">
              <GroupIcon boot={boot} group={column} />
              <h3 data-vexo-outside={isNamedByOthers(column) ? '' : undefined} className="truncate">
                {column.title}
              </h3>
              <span className="num text-muted">{column.items.length}</span>
              <span className="ml-auto flex min-w-0 justify-end">
                {takesNew(column) && (
                  <AddHereButton boot={boot} defaults={{ ...defaults, ...groupDefaults(column) }} />
                )}
              </span>
            </header>
            {column.items.length ? (
              <VirtualList
                role="list"
                animate={false}
                estimate={96}
                gap={6}
                items={column.items}
                keyOf={({ id }) => id}
                {...(picked.focused && { focusKey: picked.focused })}
                render={item => (
                  <ItemCard
                    item={item}
                    boot={boot}
                    selected={picked.ids.has(item.id)}
                    focused={picked.focused === item.id}
                    onDragStart={setDragged}
                    onDragEnd={endDrag}
                    {...handlers}
                  />
                )}
              />
            ) : (
              <p className="rounded-md border border-line-strong border-dashed py-5 text-center text-muted text-xs">
                {takes ? 'Drop here' : 'Nothing here'}
              </p>
            )}
          </section>
        )
      })}
    </div>
  )
}

/** Moves one item to a column, at once on screen. */
function useDrop(boot: ProjectsBoot, { display }: ViewState) {
  const { issues = [], patch } = useProjects()
  return (id: string, column: ItemGroup) => {
    // Issues not loaded yet count as an empty list, so there is no item, no changes and nothing to
    // save.
    const item = findById(issues, id)
    const changes = item && dropChanges(boot, item, column, labelGroupOf(boot, column, display.group))
    if (!changes) return
    // its milestone goes by itself
    const saved = column.kind === 'project' ? { projectId: changes.projectId } : changes
    // patch gets all the changes, while the save for a project column sends projectId alone.
    void patch([id], changes, () => saveSeen(item, saved))
  }
}

function labelGroupOf({ labels }: ProjectsBoot, column: ItemGroup, grouping: string) {
  // A label column goes by the group of its own label. Without one, the view's grouping is used
  // minus its prefix: 'label:Size' gives 'Size', and 'status' stays 'status'.
  const label = column.kind === 'label' && column.labelId ? findById(labels, column.labelId) : undefined
  return label?.group ?? grouping.replace(/^label:/, '')
}
