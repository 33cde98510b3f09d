import { useMedia } from '../../ui/use-media'
import { ConversationListPhone } from './conversation-list-phone'
import { ConversationSidebar } from './conversation-sidebar'
import type { ConversationListProps } from './list-props'

/** Somebody's conversations: beside the open one, or where the screen is narrow all that it shows. */
export function ChatListPane(props: ConversationListProps) {
  const isNarrow = useMedia('(max-width: 767px)')
  return isNarrow ? <ConversationListPhone {...props} /> : <ConversationSidebar {...props} />
}
