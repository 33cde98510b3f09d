import { raise } from '../../core/app-events'
import { getChatTarget } from '../../core/chat-target'
import { cleanReply } from './clean-reply'

/** Puts a text that the assistant wrote into the message box it was written for, else into the open conversation's. */
export const useInsertIntoChat = () => insertIntoChat

function insertIntoChat(reply: string) {
  const text = cleanReply(reply)
  if (!offer(getChatTarget() || 'chat:*', text)) offer('chat:open', text)
}

function offer(target: string, text: string) {
  const offered = { target, text, taken: false }
  raise('vkx:chat-insert', offered)
  return offered.taken
}
