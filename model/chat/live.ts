import type { ChatChannel, ChatMessage, ChatReaction } from './chat'

/** What open pages hear of conversations that their reader is in. */
export interface ChatLiveEvents {
  /** which conversations there are has changed, or something about one */
  'chat.channels': object
  /** to those who were in it before and still are */
  'chat.members': { channelId: string; members: number; joined: string[]; left: string[] }
  'chat.message': { channelId: string; message: ChatMessage }
  /** somebody answered them without naming them; the answer itself doesn't say so */
  'chat.activity': { channelId: string; parentId: number }
  'chat.update': { channelId: string; message: ChatMessage }
  'chat.delete': { channelId: string; id: number }
  /** to one's own other pages */
  'chat.read': Pick<ChatChannel, 'unread' | 'mentions'> & {
    channelId: string
    upTo: number
    /** what else concerns them, in all conversations */
    activity: number
  }
  'chat.receipt': { channelId: string; person: string; d?: number; r?: number }
  'chat.receipts-setting': object
  'chat.react': { channelId: string; id: number; by: string; reactions: ChatReaction[] }
  'chat.pin': { channelId: string; id: number; on: boolean }
  'chat.thread': { channelId: string; parentId: number; replies: number; lastReplyAt: string | null }
  'chat.typing': { channelId: string; parentId?: number; person: string; name: string }
}
