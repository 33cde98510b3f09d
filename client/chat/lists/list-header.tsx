import { Hash, MessageCircle, Plus, Search, Settings2, WifiOff } from 'lucide-react'
import { useSyncExternalStore } from 'react'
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
import type { ConversationListProps } from './list-props'

type ListHeaderProps = Pick<ConversationListProps, 'boot' | 'onNew' | 'search' | 'setSearch'>

/** Above the conversations: what starts one, and what finds a message in any. */
export const ListHeader = ({ boot, onNew, search, setSearch }: ListHeaderProps) => (
  <div className="grid shrink-0 gap-2 px-3 pt-3 pb-2 max-md:px-4">
    <div className="flex h-9 items-center gap-2">
      <h1 className="font-semibold text-base max-md:text-xl">Chat</h1>
      <OfflinePill />
      <NewMenu groups={boot.me.groups} onNew={onNew} />
    </div>
    <SearchField label="Search messages" value={search} onChange={setSearch} className="max-w-none" />
  </div>
)

function OfflinePill() {
  const { offline, trouble } = useSyncExternalStore(onNetState, getNetState)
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

const NewMenu = ({ groups, onNew }: { groups: boolean; onNew: ConversationListProps['onNew'] }) => (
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
    <DropdownMenuContent align="end">
      <DropdownMenuItem onSelect={() => onNew('dm')}>
        <MessageCircle aria-hidden="true" />
        New message
      </DropdownMenuItem>
      {groups && (
        <>
          <DropdownMenuItem onSelect={() => onNew('channel')}>
            <Hash aria-hidden="true" />
            New channel
          </DropdownMenuItem>
          <DropdownMenuItem onSelect={() => onNew('browse')}>
            <Search aria-hidden="true" />
            Browse channels
          </DropdownMenuItem>
        </>
      )}
      <DropdownMenuSeparator />
      <DropdownMenuItem onSelect={() => onNew('settings')}>
        <Settings2 aria-hidden="true" />
        Chat settings
      </DropdownMenuItem>
    </DropdownMenuContent>
  </DropdownMenu>
)
