/*
 * Draws what the bell's popover holds: a header with the unread count, two tabs, and the rows
 * split into new and earlier ones. The chosen tab is the only state kept here. The list, the fresh
 * ids and the handlers come from the owner, so a row moves from "New" to "Earlier" when the owner
 * passes a list in which it is read.
 */
import { Bell, CheckCheck, Settings } from 'lucide-react'
import { useState } from 'react'
import type { NotifyItem, NotifyList } from '../../../model/notify/methods'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { focusNext } from '../../ui/focus-restore'
import { AnimatedList } from '../../ui/motion'
import { Skeleton } from '../../ui/skeletons'
import { Tabs } from '../../ui/tabs'
import { ICON_BUTTON } from '../../ui/toolbar'
import { NotificationRow } from '../notification-row'
import { isUnread } from '../notify-list'

interface NewestListProps {
  /** nothing before the first answer */
  list?: NotifyList
  /** ids of those that arrived and weren't looked at yet */
  fresh: ReadonlySet<string>
  /**
   * Gets the whole item, as the owner needs its id to mark it read and its link to go there.
   */
  onOpen(item: NotifyItem): void
  onReadAll(): void
  onSettings(): void
}

/** What the bell opens. */
export function NewestList({ list, fresh, onOpen, onReadAll, onSettings }: NewestListProps) {
  const [tab, setTab] = useState('all')
  // The list's own total, not a count of the rows, since the list holds just the newest: two rows
  // may stand under a count of 100.
  const unread = list?.unread ?? 0
  const unreadItems = list?.items.filter(isUnread) ?? []
  // The unread tab works by emptying the read group; the unread group is the same under both tabs.
  const readItems = tab === 'all' ? (list?.items.filter(({ read }) => read) ?? []) : []
  const group = { fresh, onOpen }
  // `ml-auto` sits on the first button after the title: "Mark all read" while something is unread,
  // otherwise the settings button. That keeps the buttons at the right edge either way.
  return (
    <>
      <div className="flex h-12 shrink-0 items-center gap-2 pr-2 pl-4">
        <h2 className="font-semibold text-base">Notifications</h2>
        {unread > 0 && (
          <Badge tone="violet" className="num h-[18px] rounded-full px-1.5 text-2xs">
            {unread}
          </Badge>
        )}
        {unread > 0 && (
          <Button
            variant="ghost"
            size="sm"
            className="ml-auto text-muted"
            onClick={event => {
              // Has to run while the button is still there. Once the count falls to 0 the button
              // is removed, and keyboard focus would go with it.
              focusNext(event)
              onReadAll()
            }}
          >
            <CheckCheck />
            Mark all read
          </Button>
        )}
        <button
          type="button"
          aria-label="Notification settings"
          title="Notification settings"
          onClick={onSettings}
          className={`${ICON_BUTTON} ${unread ? '' : 'ml-auto'}`}
        >
          <Settings />
        </button>
      </div>
      <div className="border-line border-b px-4 pb-3">
        <Tabs
          id="bell-tabs"
          size="sm"
          label="Show"
          tabs={[
            { id: 'all', label: 'All' },
            { id: 'unread', label: 'Unread', count: unread || undefined },
          ]}
          value={tab}
          onChange={setTab}
        />
      </div>
      <div className="quiet-scroll max-h-[min(calc(var(--vvh,100dvh)*0.6),520px)] min-h-0 overflow-y-auto overscroll-contain">
        {!list && <RowSkeletons />}
        {list && !unreadItems.length && !readItems.length && <NothingHere isUnreadTab={tab === 'unread'} />}
        <Group title="New" items={unreadItems} {...group} />
        <Group title="Earlier" items={readItems} {...group} />
      </div>
    </>
  )
}

interface GroupProps extends Pick<NewestListProps, 'fresh' | 'onOpen'> {
  title: string
  items: NotifyItem[]
}

/**
 * The section and its animated list stay mounted without items, and only the heading goes, so the
 * list is still there when its last row leaves.
 */
function Group({ title, items, fresh, onOpen }: GroupProps) {
  return (
    <section>
      {items.length > 0 && <h3 className="px-4 pt-3 pb-1 font-medium text-faint text-xs">{title}</h3>}
      <AnimatedList
        items={items}
        keyOf={({ id }) => id}
        render={item => (
          <NotificationRow
            item={item}
            onOpen={onOpen}
            className={fresh.has(item.id) ? 'vkx-fresh-row' : ''}
          />
        )}
      />
    </section>
  )
}

/**
 * Shown only when a list has come and both groups are empty. On the "All" tab that means no
 * notifications held at all, on "Unread" merely none left to read.
 */
function NothingHere({ isUnreadTab }: { isUnreadTab: boolean }) {
  return (
    <div className="flex flex-col items-center px-8 py-10 text-center">
      <Bell className="mb-3 size-6 text-faint" aria-hidden="true" />
      <p className="font-semibold text-sm">{isUnreadTab ? "You're all caught up" : 'Nothing yet'}</p>
      <p className="mt-1 text-compact text-muted">
        New joiners, leads for you, reviews and due dates show up here the moment they happen.
      </p>
    </div>
  )
}

/**
 * Stands in until the first answer. The hidden word gives screen readers something to announce,
 * and the rows never reorder, so their index will do as key.
 */
const RowSkeletons = () => (
  <div role="status" aria-busy="true">
    <span className="sr-only">Loading</span>
    {[0, 1, 2].map(row => (
      <div key={row} className="flex gap-3 px-4 py-3">
        <Skeleton className="size-8" />
        <div className="grow space-y-2 py-1">
          <Skeleton className="h-3 w-4/5" />
          <Skeleton className="h-2.5 w-2/5" />
        </div>
      </div>
    ))}
  </div>
)
