import { toast } from 'sonner'
import type { ChatMessage } from '../../../model/chat/chat'
import { plainText } from '../../../model/chat/message-text'
import { toClipboard } from '../../core/clipboard'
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
    const refusal = isRefusal(error) ? error : undefined
    chatOutbox.failed(clientId, Boolean(refusal))
    news.tell({ ...message, local: 'failed' })
    if (refusal) tellRefused(message, refusal)
  }
}

const PASSING = ['auth', 'update', 'wait']

/** Whether the same message would be refused later as well. */
const isRefusal = (error: unknown): error is RpcError =>
  error instanceof RpcError && !error.unanswered && !PASSING.includes(error.code)

function tellRefused({ clientId, body }: ChatMessage, { code, message }: RpcError) {
  const text = `Not sent. ${message}`
  if (code !== 'notfound') return void toast.error(text)
  // nobody would find it where it was to stand: that is gone
  chatOutbox.done(clientId)
  toast.error(text, {
    description: plainText(body).slice(0, 140),
    duration: Number.POSITIVE_INFINITY,
    action: body && {
      label: 'Copy its text',
      onClick: () => void toClipboard(body),
    },
  })
}

/** One's own messages in a list, as they fare. */
export const withPosting = (list: ChatMessage[], { clientId, local }: ChatMessage) =>
  list.map(one => (one.clientId === clientId && one.id < 0 ? { ...one, local } : one))
