/*
 * Draws the top of the conversation list: a heading, an offline mark, a menu for starting things
 * and the message search. The search text belongs to the caller, which hears of changes through
 * setSearch. The offline mark takes no props and subscribes to the shared net state by itself. A
 * choice in the menu is not reported at once: it waits in a ref until the menu has closed, and
 * goes to onNew only then.
 */
import { Hash, MessageCircle, Plus, Search, Settings2, WifiOff } from 'lucide-react'
import { type ReactNode, useRef, useSyncExternalStore } from 'react'
import { getNetState, onNetState } from '../../core/net-state'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { SearchField } from '../../ui/search-field'
import type { ChatDialog, ConversationListProps } from './list-props'

type ListHeaderProps = Pick<ConversationListProps, 'boot' | 'onNew' | 'search' | 'setSearch'>

/** Above the conversations: what starts one, and what finds a message in any. */
export const ListHeader = ({ boot, onNew, search, setSearch }: ListHeaderProps) => (
  <div className="grid shrink-0 gap-2 px-3 pt-3 pb-2 max-[768px]:px-4">
    <div className="flex h-9 items-center gap-2">
      <h1 className="font-semibold text-base max-[768px]:text-xl">Chat</h1>
      <ChatOfflinePill />
      <NewMenu groups={boot.me.groups} onNew={onNew} />
    </div>
    <SearchField label="Search messages" value={search} onChange={setSearch} className="max-w-none" />
  </div>
)

function ChatOfflinePill() {
  const { offline, trouble } = useSyncExternalStore(onNetState, getNetState)
  // Either flag is enough: trouble on the line shows the same pill as being offline.
  if (!offline && !trouble) return null
  return (
    <span role="status" title="Reconnecting: new messages show when you open a conversation">
      <Badge tone="warn">
        <WifiOff aria-hidden="true" />
        Offline
      </Badge>
    </span>
  )
}

/**
 * Without groups the menu has two choices, 'dm' and 'settings'; with it, 'channel' and 'browse'
 * stand between them.
 */
function NewMenu({ groups, onNew }: { groups: boolean; onNew: ConversationListProps['onNew'] }) {
  // A ref rather than state, since the choice is read only when the menu closes and nothing drawn
  // depends on it.
  const chosen = useRef<ChatDialog>(undefined)
  const item = (dialog: ChatDialog, icon: ReactNode, label: string) => (
    <DropdownMenuItem
      onSelect={() => {
        chosen.current = dialog
      }}
    >
      {icon}
      {label}
    </DropdownMenuItem>
  )
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button
          variant="ghost"
          size="icon"
          aria-label="New message or channel"
          title="New message or channel"
          className="ml-auto"
        >
          <Plus aria-hidden="true" />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent
        align="end"
        // while it is open, the menu takes the focus from the dialog's first field
        onCloseAutoFocus={() => {
          // Closing the menu without a choice, with Escape for instance, leaves this undefined,
          // and no dialog opens.
          if (chosen.current) onNew(chosen.current)
          // Without this, opening the menu again and dismissing it would bring back the dialog
          // chosen before.
          chosen.current = undefined
        }}
      >
        {item('dm', <MessageCircle aria-hidden="true" />, 'New message')}
        {groups && item('channel', <Hash aria-hidden="true" />, 'New channel')}
        {groups && item('browse', <Search aria-hidden="true" />, 'Browse channels')}
        <DropdownMenuSeparator />
        {item('settings', <Settings2 aria-hidden="true" />, 'Chat settings')}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
