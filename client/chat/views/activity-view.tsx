/*
 * Lists the mentions, replies and direct messages that concern the reader, either the unread ones
 * or all. The chosen tab decides what useActivity loads, and its markRead serves all three ways of
 * clearing: the button for all, the check on a row, and opening an item. Rows get their wording
 * from activityText and their layout from ChatHitRow.
 */
import { Check } from 'lucide-react'
import { useState } from 'react'
import type { ChatActivityItem, ChatBoot } from '../../../model/chat/chat'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { NotLoaded } from '../../ui/not-loaded'
import { ErrorState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { ICON_BUTTON } from '../../ui/toolbar'
import { VirtualList } from '../../ui/virtual-list'
import { activityText } from './activity-text'
import { ChatHitRow, type OpenMessage, targetOf } from './chat-hit-row'
import { ChatViewHeader } from './chat-view-header'
import { type ActivityTab, useActivity } from './use-activity'
import { EmptyView, ViewList } from './view-list'

interface ActivityViewProps {
  boot: ChatBoot
  onOpen: OpenMessage
  onBack(): void
}

/** What concerns somebody: who mentioned them, answered them or wrote to them. */
export function ActivityView({ boot, onOpen, onBack }: ActivityViewProps) {
  const [tab, setTab] = useState<ActivityTab>('unread')
  // An error with items already loaded shows above them and leaves them in place; without items,
  // NotLoaded takes over. The empty text also waits until there is no error, so a failed load
  // isn't mistaken for having nothing to read.
  const { items, error, reload, markRead } = useActivity(tab)
  // Taken from the loaded items, so 'Mark all read' covers just those, while the number on the tab
  // comes from boot.activity. Before anything has loaded the list is empty and the button stays
  // away.
  const unread = items?.filter(({ read }) => !read) ?? []
  return (
    <section aria-label="Activity" className="flex h-full min-w-0 grow flex-col">
      <ChatViewHeader
        title="Activity"
        text="Mentions of you, replies to your threads and direct messages. Reading them clears them."
        onBack={onBack}
      />
      <div className="flex shrink-0 items-center justify-between gap-2 px-5 py-2.5 max-md:px-4">
        <Tabs
          label="Show"
          size="sm"
          tabs={[
            { id: 'unread', label: boot.activity ? `Unread · ${boot.activity}` : 'Unread' },
            { id: 'all', label: 'All' },
          ]}
          value={tab}
          onChange={id => setTab(id as ActivityTab)}
        />
        {unread.length > 0 && (
          <Button variant="outline" size="sm" onClick={() => markRead(unread)}>
            Mark all read
          </Button>
        )}
      </div>
      <ViewList>
        {items && error && <ErrorState compact error={error} retry={reload} />}
        {!items && (
          <div className="p-5">
            <NotLoaded error={error} retry={reload} label="Loading activity" />
          </div>
        )}
        {items?.length === 0 && !error && <EmptyView {...NONE[tab]} />}
        <VirtualList
          animate={false}
          divided
          items={items ?? []}
          keyOf={({ id }) => id}
          estimate={76}
          render={item => (
            <ActivityRow
              item={item}
              boot={boot}
              onRead={() => markRead([item])}
              onOpen={() => {
                // Opening counts as reading, and this comes before the check for a channel, so an
                // item that leads nowhere can still be cleared.
                markRead([item])
                if (item.channel) onOpen(item.channel.id, targetOf(item.message))
              }}
            />
          )}
        />
      </ViewList>
    </section>
  )
}

/**
 * Keyed by the ids of the tabs: an empty unread list means everything is read, an empty full list
 * that nothing has come in.
 */
const NONE = {
  unread: {
    title: "You're all caught up",
    text: 'New mentions of you, replies to your threads and direct messages show here until you read them.',
  },
  all: {
    title: 'Nothing yet',
    text: 'Mentions of you, replies to your threads and direct messages from the last while show here.',
  },
}

interface ActivityRowProps {
  item: ChatActivityItem
  boot: ChatBoot
  /**
   * Clears the item where it stands, whereas onOpen clears it and also leads to the message.
   */
  onRead(): void
  onOpen(): void
}

/**
 * The name in group/item has to match group-hover/item in ReadButton, or the button would no
 * longer appear when a mouse is over the row. The dot, the tint and the button all go once the
 * item is read.
 */
const ActivityRow = ({ item, boot, onRead, onOpen }: ActivityRowProps) => (
  <div className={mergeClasses('group/item relative', !item.read && 'bg-violet-soft/50')}>
    {!item.read && (
      <span className="absolute top-6 left-1.5 size-1.5 rounded-full bg-violet">
        <span className="sr-only">Unread</span>
      </span>
    )}
    <ChatHitRow
      message={item.message}
      place={activityText(item, boot)}
      boot={boot}
      onOpen={onOpen}
      action={!item.read && <ReadButton onClick={onRead} />}
    />
  </div>
)

/**
 * Hidden by opacity and not removed, so it keeps its space and can still be reached by keyboard,
 * where focus makes it visible. Coarse pointers can't hover, so for them it shows all the time.
 */
const ReadButton = ({ onClick }: { onClick(): void }) => (
  <button
    type="button"
    aria-label="Mark read"
    title="Mark read"
    onClick={onClick}
    className={mergeClasses(
      ICON_BUTTON,
      'relative z-10 -my-1 -mr-2 opacity-0 transition-opacity focus-visible:opacity-100 group-hover/item:opacity-100 coarse:opacity-100',
    )}
  >
    <Check aria-hidden="true" />
  </button>
)
