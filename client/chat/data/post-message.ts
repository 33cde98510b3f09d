import type { ChatMessage } from '../../../model/chat/chat'
import { listeners } from '../../core/listeners'
import { RpcError } from '../../core/rpc'
import { resendDraft, sendMessage } from '../composer/message-draft'
import { chatOutbox } from './outbox'

/** How one's own messages fare: the stored one once the service has it, before that the local one. */
const news = listeners<[message: ChatMessage]>()
export const onPosting = news.add

/** Keeps a message until the service has it, also when the page closes. */
export async function postMessage(place: string, local: ChatMessage) {
  // what waits from before comes first
  sendLeft(local.clientId)
  await post(place, local)
}

/** Sends what a closed page or a broken line left behind. Several tabs may do so: the service takes each message once. */
export function sendLeft(except?: string) {
  for (const { place, message } of chatOutbox.left())
    if (message.clientId !== except) void post(place, message)
}

async function post(place: string, message: ChatMessage) {
  const { clientId, channelId, parentId, alsoChannel } = message
  chatOutbox.sending(place, message)
  news.tell({ ...message, local: 'sending' })
  try {
    const stored = await sendMessage(resendDraft(message), channelId, parentId, alsoChannel)
    chatOutbox.done(clientId)
    news.tell(stored)
  } catch (error) {
    chatOutbox.failed(clientId, isRefusal(error))
    news.tell({ ...message, local: 'failed' })
  }
}

const PASSING = ['auth', 'update', 'wait']

/** Whether the same message would be refused later as well. */
const isRefusal = (error: unknown) =>
  error instanceof RpcError && !error.unanswered && !PASSING.includes(error.code)

/** One's own messages in a list, as they fare. */
export const withPosting = (list: ChatMessage[], { clientId, local }: ChatMessage) =>
  list.map(one => (one.clientId === clientId && one.id < 0 ? { ...one, local } : one))
