/*
 * Draws groups of items one below the other, each with a sticky header that folds it and a virtual
 * list of its rows. Which groups are folded, what is picked and what a press does all come from
 * the caller; nothing is kept in state here. The rule for which groups offer a button for new
 * items, takesNew, is exported because the board's columns follow it too.
 */
import { ChevronDown } from 'lucide-react'
import type { ReactNode } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { OPEN_CATEGORIES } from '../../../model/projects/work'
import { mergeClasses } from '../../ui/merge-classes'
import { VirtualList } from '../../ui/virtual-list'
import { type GroupHead, type ItemGroup, isNamedByOthers } from '../lib/group-items'
import { AddHereButton } from '../quick-add/add-here-button'
import { groupDefaults, type ItemDefaults } from '../quick-add/item-defaults'
import { GroupIcon } from './group-icon'
import type { ItemHandlers } from './item-handlers'
import { ItemRow } from './item-row'
import type { Picked } from './picked-items'

interface ItemsListProps {
  boot: ProjectsBoot
  groups: ItemGroup[]
  /**
   * Asked anew at each drawing; the answer has to change after onFold, or the header's button does
   * nothing visible.
   */
  isFolded(group: ItemGroup): boolean
  onFold(group: ItemGroup): void
  picked: Picked
  handlers: ItemHandlers
  /**
   * A group's own defaults are laid over these, so something added under a group gets that group's
   * value even when the page suggests another.
   */
  defaults: ItemDefaults
  /** in place of the groups, when there is nothing in any of them */
  empty: ReactNode
}

export function ItemsList({ groups, empty, ...rest }: ItemsListProps) {
  // Also true for no groups at all, since every() holds on an empty array. One item anywhere is
  // enough to draw all groups, those without items included.
  const isEmpty = groups.every(({ items }) => !items.length)
  if (isEmpty) return empty
  return (
    <div role="list" aria-label="Items" className="rounded-lg border border-line bg-card">
      {groups.map(group => (
        <div key={group.id} role="listitem" className="border-line border-t first:border-t-0">
          <Group group={group} {...rest} />
        </div>
      ))}
    </div>
  )
}

/**
 * A folded group keeps its header and count but doesn't mount its list, so its rows are not in the
 * document and can't be found or focused there.
 */
function Group({
  boot,
  group,
  isFolded,
  onFold,
  picked,
  handlers,
  defaults,
}: Omit<ItemsListProps, 'groups' | 'empty'> & { group: ItemGroup }) {
  // A group of kind 'none' gets no header, so there would be no button to unfold it again;
  // isFolded isn't even asked.
  const folded = group.kind !== 'none' && isFolded(group)
  return (
    <div role="group" aria-label={group.title}>
      {group.kind !== 'none' && (
        <div className="sticky top-0 z-10 flex min-h-10 items-center gap-1 rounded-t-lg border-line border-b bg-surface pr-2 pl-1.5 last:border-b-0 max-sm:top-(--top-bar,0px)">
          <button
            type="button"
            aria-expanded={!folded}
            onClick={() => onFold(group)}
            className="flex min-w-0 items-center gap-2 rounded-sm px-1.5 py-1 font-medium text-compact"
          >
            <ChevronDown
              aria-hidden="true"
              className={mergeClasses('size-3.5 text-muted transition-transform', folded && '-rotate-90')}
            />
            <GroupIcon boot={boot} group={group} />
            <span data-vexo-outside={isNamedByOthers(group) ? '' : undefined} className="truncate">
              {group.title}
            </span>
            <span className="num text-muted">{group.items.length}</span>
          </button>
          <span className="ml-auto flex min-w-0 grow justify-end">
            {takesNew(group) && (
              <AddHereButton boot={boot} defaults={{ ...defaults, ...groupDefaults(group) }} />
            )}
          </span>
        </div>
      )}
      {!folded && (
        <VirtualList
          role="list"
          animate={false}
          estimate={44}
          divided
          items={group.items}
          keyOf={({ id }) => id}
          {...(picked.focused && { focusKey: picked.focused })}
          render={item => (
            <ItemRow
              item={item}
              boot={boot}
              selected={picked.ids.has(item.id)}
              focused={picked.focused === item.id}
              {...handlers}
            />
          )}
        />
      )}
    </div>
  )
}

/** Nobody writes down what is finished already. */
export const takesNew = (group: GroupHead) => group.kind !== 'status' || OPEN_CATEGORIES.includes(group.cat)
