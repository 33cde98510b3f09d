/*
 * Draws the phone's list of conversations under its header, or the search results in its place
 * when there are any. The chosen filter decides which conversations are listed, whether the
 * entries for Activity and Saved stand above them, and which links follow. It is kept in the tab's
 * storage as well as in state, so the list comes back with the same filter after a conversation
 * was open.
 */
import { AtSign, Bookmark } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { plural } from '../../../model/words'
import { personalTabStorage } from '../../core/personal-storage'
import { useLatest } from '../../core/use-latest'
import { CountBadge } from '../../ui/badge'
import { LinkButton } from '../../ui/form/link-button'
import { Tabs } from '../../ui/tabs'
import { VirtualList } from '../../ui/virtual-list'
import { channelTitle, partnerOf } from '../data/titles'
import { ConversationPhoneRow } from './conversation-phone-row'
import { ListHeader } from './list-header'
import type { ConversationListProps } from './list-props'
import { channelsToJoin, FILTERS, hasNews, type ListFilter, listedOnPhone } from './listed-conversations'

/**
 * Storage key of the filter, written on a change of tab and read by `keptFilter`.
 */
const FILTER = 'chat.filter'

/** Fills a phone until somebody opens a conversation: the latest ones first. */
export const ConversationListPhone = (props: ConversationListProps) => (
  <div className="flex h-full min-h-0 w-full flex-col">
    <ListHeader {...props} />
    {props.results ? <div className="min-h-0 grow">{props.results}</div> : <Conversations {...props} />}
  </div>
)

function Conversations({ boot, setView, onOpen, onNew }: ConversationListProps) {
  const [filter, setFilter] = useState(keptFilter)
  // The rows are memoized and compare their props, so they get this in place of `onOpen`, which
  // the parent may make anew on each render.
  const open = useLatest(onOpen)
  const channels = listedOnPhone(boot, filter)
  const toJoin = channelsToJoin(boot).length
  // Looks at all conversations, not just the listed ones: an empty result under a filter must not
  // bring up "Message someone" for a person who has direct messages.
  const hasWritten = boot.channels.some(({ kind, member }) => kind === 'dm' && member)
  // Counts conversations, not messages: one with five unread and another with one give a badge of
  // 2. Channels that the reader hasn't joined don't count.
  const news = boot.channels.filter(channel => channel.member && hasNews(channel)).length
  return (
    <>
      <div className="shrink-0 px-4 pb-2">
        <Tabs
          label="Show"
          tabs={Object.entries(FILTERS).map(([id, label]) => ({
            ...{ id, label },
            ...(id === 'unread' && { badge: news }),
          }))}
          value={filter}
          onChange={id => {
            // Stored here because the state is lost when the list is unmounted.
            personalTabStorage.set(FILTER, id)
            setFilter(id as ListFilter)
          }}
          stretch
        />
      </div>
      <div className="quiet-scroll min-h-0 grow overflow-y-auto pb-6">
        {filter === 'all' && (
          <div className="mb-1 border-line border-b pb-1">
            <ViewEntry
              icon={<AtSign className="size-5" />}
              title="Activity"
              text="Mentions and replies to you"
              count={boot.activity}
              onClick={() => setView('activity')}
            />
            <ViewEntry
              icon={<Bookmark className="size-5" />}
              title="Saved"
              text="Messages you kept for later"
              onClick={() => setView('saved')}
            />
          </div>
        )}
        <VirtualList
          animate={false}
          items={channels}
          keyOf={({ id }) => id}
          estimate={68}
          render={channel => (
            <ConversationPhoneRow
              channel={channel}
              title={channelTitle(channel, boot.people)}
              partner={partnerOf(channel, boot)}
              me={boot.me.id}
              onOpen={open}
            />
          )}
        />
        {channels.length === 0 && (
          <p className="px-4 py-10 text-center text-muted text-sm">{NONE[filter] ?? 'Nothing here yet.'}</p>
        )}
        <div className="grid justify-items-start gap-5 px-4 py-4 text-sm">
          {toJoin > 0 && filter !== 'dms' && (
            <LinkButton onClick={() => onNew('browse')}>Browse {plural(toJoin, 'more channel')}</LinkButton>
          )}
          {!hasWritten && filter !== 'channels' && (
            <LinkButton onClick={() => onNew('dm')}>Message someone</LinkButton>
          )}
        </div>
      </div>
    </>
  )
}

/**
 * Filters without an entry fall back to "Nothing here yet."
 */
const NONE: Partial<Record<ListFilter, string>> = {
  unread: "You're all caught up.",
  dms: 'No direct messages yet.',
}

/**
 * Handed to `useState` as a function, so storage is read on mount and not on each render.
 */
function keptFilter(): ListFilter {
  const kept = personalTabStorage.get<ListFilter>(FILTER)
  // A stored value may name no present filter, and it would then select no tab. `hasOwn` also
  // turns down inherited names such as "toString", which `in` would let through.
  return kept && Object.hasOwn(FILTERS, kept) ? kept : 'all'
}

interface ViewEntryProps {
  icon: ReactNode
  title: string
  text: string
  /**
   * Left out for Saved, and then passed on to the badge as 0.
   */
  count?: number
  onClick(): void
}

/**
 * Its icon is hidden from screen readers, so the button is named by title, text and badge.
 */
const ViewEntry = ({ icon, title, text, count = 0, onClick }: ViewEntryProps) => (
  <button
    type="button"
    onClick={onClick}
    className="no-hit -outline-offset-2 flex w-full items-center gap-3 px-4 py-2.5 text-left active:bg-hover"
  >
    <span
      aria-hidden="true"
      className="grid size-12 shrink-0 place-items-center rounded-full bg-surface text-muted"
    >
      {icon}
    </span>
    <span className="min-w-0 grow">
      <span className="block font-medium text-reading">{title}</span>
      <span className="block truncate text-compact text-muted">{text}</span>
    </span>
    <CountBadge n={count} />
  </button>
)
