import type { ChatMessage, ChatPerson } from '../../../model/chat/chat'
import type { MessageActions, TickState } from './message-actions'

export interface MessageRowProps {
  m: ChatMessage
  /** goes on where the row before it ended: no face, no name */
  cont: boolean
  /** who is in the conversation */
  people: Pick<ChatPerson, 'id' | 'name'>[]
  me: string
  /** may delete what others wrote */
  admin: boolean
  canPost: boolean
  /** whoever may write, unless it says otherwise */
  canPin?: boolean
  inThread?: boolean
  /** Tab comes to the messages at this one; arrow keys go on from it */
  isStop: boolean
  /** flashes once, for somebody who was led to it */
  highlight?: boolean
  a: MessageActions
  ticks?: TickState | undefined
}
