import { type ChatChannel, MOST_WITH_RECEIPTS } from '../../../model/chat/chat'
import { getToken } from '../../core/identity'
import { rpc } from '../../core/rpc'
import { pending } from '../../ui/pending-changes'

/** Hundreds read the same message in a large conversation: told within so many ms, they don't hold up the next one. */
const SPREAD = 3_000

const soon = new Map<string, { upTo: number; tellNow(): Promise<void> }>()

/** Tells the service how far somebody has read, in a large conversation along with what comes in a moment. */
export function tellRead({ id, members }: ChatChannel, upTo: number, failed: () => void) {
  if (members <= MOST_WITH_RECEIPTS) return void rpc('chat.read', id, upTo).catch(failed)
  const waiting = soon.get(id)
  if (waiting) {
    waiting.upTo = upTo
    return
  }
  const reader = getToken()
  const tellNow = async () => {
    clearTimeout(timer)
    pending.delete(tellNow)
    soon.delete(id)
    if (reader === getToken()) await rpc('chat.read', id, told.upTo).catch(failed)
  }
  const told = { upTo, tellNow }
  const timer = setTimeout(tellNow, Math.random() * SPREAD)
  soon.set(id, told)
  pending.add(tellNow)
}

/** Before a change that would be undone by it. */
export const tellReadNow = async (channel: string) => soon.get(channel)?.tellNow()
