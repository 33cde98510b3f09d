/*
 * Lays out the sidebar: a header, the entries for Activity and Saved, then the conversations in
 * sections. `sectionsOf` splits them up, and the local `section` function wraps each part in a
 * group that can be folded. Folding changes state and personal storage together, so the sidebar
 * comes back as it was left. Which conversation or view is current comes from the props.
 */
import { AtSign, Bookmark, ChevronDown, Plus } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { ChatChannel } from '../../../model/chat/chat'
import { plural } from '../../../model/words'
import { personalStorage } from '../../core/personal-storage'
import { mergeClasses } from '../../ui/merge-classes'
import { VirtualList } from '../../ui/virtual-list'
import { ConversationRow } from './conversation-row'
import { ListHeader } from './list-header'
import type { ConversationListProps } from './list-props'
import { channelsToJoin, SECTIONS, type SectionKey, sectionsOf } from './listed-conversations'

/**
 * Storage key for a map from section to whether it is folded.
 */
const FOLDED = 'chat.folded'

/** Beside the open conversation, in sections that can be folded. */
export function ConversationSidebar(props: ConversationListProps) {
  // `active` may still name a conversation while Activity or Saved is shown, so a row counts as
  // current only if `view` is 'chats' too. Otherwise two entries would be marked at once.
  const { boot, active, view, setView, onOpen, onNew } = props
  const { me, activity } = boot
  // Read from storage on mount only. A section that the map doesn't name is open, so with nothing
  // stored all are open.
  const [folded, setFolded] = useState(
    () => personalStorage.get<Partial<Record<SectionKey, boolean>>>(FOLDED) ?? {},
  )
  // Starred and departments are left out when empty. Channels stay for those who may start groups,
  // since the button for a new one sits in that heading, and direct messages stay for everybody.
  const { starred, channels, depts, dms } = sectionsOf(boot)
  const toJoin = channelsToJoin(boot).length

  // Called as a function, not used as a component: a component defined during rendering would be a
  // new type each time, and React would mount all its rows anew.
  const section = (key: SectionKey, rows: ChatChannel[], add?: ReactNode) => (
    <ConversationGroup
      label={SECTIONS[key]}
      isFolded={Boolean(folded[key])}
      onFold={() => {
        // Copies the map, so the other sections keep their state: folding channels turns { dms:
        // true } into { dms: true, channels: true }. The same object goes to storage and to state.
        const next = { ...folded, [key]: !folded[key] }
        personalStorage.set(FOLDED, next)
        setFolded(next)
      }}
      add={add}
    >
      <VirtualList
        animate={false}
        items={rows}
        keyOf={({ id }) => id}
        estimate={32}
        render={channel => (
          <ConversationRow
            channel={channel}
            boot={boot}
            isCurrent={view === 'chats' && active === channel.id}
            onOpen={onOpen}
          />
        )}
      />
    </ConversationGroup>
  )

  return (
    <nav
      aria-label="Conversations"
      className="flex h-full w-64 shrink-0 flex-col border-line border-r xl:w-[272px]"
    >
      <ListHeader {...props} />
      <div className="grid shrink-0 px-2 pb-2">
        <ViewEntry isCurrent={view === 'activity'} onClick={() => setView('activity')}>
          <AtSign aria-hidden="true" />
          <span className="grow">Activity</span>
          {activity > 0 && (
            <span className="num text-muted text-xs">
              {activity}
              <span className="sr-only"> unread</span>
            </span>
          )}
        </ViewEntry>
        <ViewEntry isCurrent={view === 'saved'} onClick={() => setView('saved')}>
          <Bookmark aria-hidden="true" />
          Saved
        </ViewEntry>
      </div>
      <div className="quiet-scroll min-h-0 grow overflow-y-auto border-line border-t px-2 pb-4">
        {starred.length > 0 && section('starred', starred)}
        {(channels.length > 0 || me.groups) &&
          section(
            'channels',
            channels,
            me.groups && <AddButton label="New channel" onClick={() => onNew('channel')} />,
          )}
        {toJoin > 0 && (
          <MoreLink onClick={() => onNew('browse')}>Browse {plural(toJoin, 'more channel')}</MoreLink>
        )}
        {depts.length > 0 && section('depts', depts)}
        {section('dms', dms, <AddButton label="New message" onClick={() => onNew('dm')} />)}
        {dms.length === 0 && <MoreLink onClick={() => onNew('dm')}>Message someone</MoreLink>}
      </div>
    </nav>
  )
}

interface ConversationGroupProps {
  label: string
  isFolded: boolean
  onFold(): void
  /**
   * Stands beside the fold button, not inside it, as buttons can't be nested. It may be false,
   * which draws nothing.
   */
  add: ReactNode
  children: ReactNode
}

/**
 * Rows of a folded section are not rendered at all, rather than hidden, so they cost nothing and
 * can't be reached by keyboard. The heading and `add` stay.
 */
const ConversationGroup = ({ label, isFolded, onFold, add, children }: ConversationGroupProps) => (
  <section aria-label={label} className="group/section pt-3">
    <div className="flex h-7 items-center">
      <button
        type="button"
        aria-expanded={!isFolded}
        onClick={onFold}
        className="flex h-full min-w-0 grow items-center gap-1 rounded-sm px-2 text-left font-medium text-muted text-xs hover:text-foreground"
      >
        {label}
        <ChevronDown
          aria-hidden="true"
          className={mergeClasses('size-3.5 transition-transform', isFolded && '-rotate-90')}
        />
      </button>
      {add}
    </div>
    {!isFolded && children}
  </section>
)

/**
 * Invisible until the section is hovered or the button has focus, and always seen on touch
 * screens. It fades instead of being left out, so it keeps its place and can be reached by
 * keyboard. The hover works through the `group/section` class on the group around it, so both
 * names must match.
 */
const AddButton = ({ label, onClick }: { label: string; onClick(): void }) => (
  <button
    type="button"
    aria-label={label}
    title={label}
    onClick={onClick}
    className="grid size-7 shrink-0 place-items-center rounded-sm text-muted opacity-0 transition-opacity hover:bg-hover hover:text-foreground focus-visible:opacity-100 group-hover/section:opacity-100 coarse:opacity-100"
  >
    <Plus className="size-4" aria-hidden="true" />
  </button>
)

interface ViewEntryProps {
  isCurrent: boolean
  onClick(): void
  children: ReactNode
}

/**
 * Sizes and colours any icon among its children, so callers pass icons without classes.
 * `aria-current` is undefined when not current, which leaves the attribute out.
 */
const ViewEntry = ({ isCurrent, onClick, children }: ViewEntryProps) => (
  <button
    type="button"
    aria-current={isCurrent ? 'page' : undefined}
    onClick={onClick}
    className={mergeClasses(
      'flex h-8 items-center gap-2 rounded-md px-2 text-left text-sm transition-colors hover:bg-hover [&_svg]:size-4 [&_svg]:text-muted',
      isCurrent && 'bg-violet-soft font-medium hover:bg-violet-soft',
    )}
  >
    {children}
  </button>
)

/**
 * Placed after a group and not within it, so folding the section doesn't hide it.
 */
const MoreLink = ({ onClick, children }: { onClick(): void; children: ReactNode }) => (
  <button
    type="button"
    onClick={onClick}
    className="flex h-8 w-full items-center rounded-md px-2 text-left text-compact text-muted transition-colors hover:bg-hover hover:text-foreground"
  >
    {children}
  </button>
)
