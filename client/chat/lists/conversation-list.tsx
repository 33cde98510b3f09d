import { useMedia } from '../../ui/use-media'
import { ConversationSidebar } from './conversation-sidebar'
import type { ConversationListProps } from './list-props'
import { PhoneConversations } from './phone-conversations'

/** Somebody's conversations: beside the open one, or where the screen is narrow all that it shows. */
export function ConversationList(props: ConversationListProps) {
  const isNarrow = useMedia('(max-width: 767px)')
  return isNarrow ? <PhoneConversations {...props} /> : <ConversationSidebar {...props} />
}
