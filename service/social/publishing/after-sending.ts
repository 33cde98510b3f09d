/*
 * Handles what people do once a post has gone out: send it again to one account, mark it as posted
 * on Reddit, or take it down. Taking down has two steps: `removeFromNetworks` asks the networks
 * and writes nothing, then `noteRemovals` records what came of it. Sending again and marking as
 * posted both lead back to `noteHowItWent`, which works out the status of the whole post anew.
 */
import type { TakenDown } from '../../../model/social/methods'
import type { SocialNetwork } from '../../../model/social/networks'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { connectionTo } from '../../kernel/connections'
import { refuse } from '../../kernel/refusal'
import { Accounts, Links } from '../accounts/account-records'
import { networkService } from '../networks/networks'
import { isLive, Posts, Sends, type StoredSend, sendsOf } from '../posts/posts'
import { noteHowItWent } from './how-it-went'
import { placeOf, sendPost } from './send-post'

/** One that didn't get there, to that account alone. */
export function retrySend(call: ChangeCall, id: string) {
  const send = call.seen(Sends).need(id)
  if (send.status !== 'failed' && send.status !== 'unknown')
    refuse('This is on its way, or there already.', 'stale')
  if (send.removedAt) refuse('This post was taken down. Make a copy to post it anew.', 'stale')
  const { status } = call.records(Posts).need(send.post)
  if (status === 'draft' || status === 'scheduled')
    refuse('This post was changed since, and goes out to every account at its time.', 'stale')
  // Only this send goes back to waiting; the others of the post stay as they are. The post itself
  // must be 'publishing' again, because `noteHowItWent` tells its writer of a failure only when
  // coming from that status.
  call.records(Sends).change(id, { status: 'waiting', error: '' })
  call.records(Posts).change(send.post, { status: 'publishing' })
  call.later(sendPost, { send: id }, { key: id })
}

/** Somebody posted it on Reddit. */
export function markPosted(call: ChangeCall, id: string, url: string) {
  // Only a 'ready' send can be marked, so doing it twice is refused and the first address and time
  // stay.
  const send = call.seen(Sends).need(id)
  if (send.status !== 'ready') refuse('This is marked as posted already.', 'stale')
  call.records(Sends).change(id, { status: 'sent', url, sentAt: call.now.toISOString() })
  noteHowItWent(call, send.post)
}

/** Those let no app remove a post. */
const BY_HAND: Partial<Record<SocialNetwork, string>> = {
  instagram: 'Open it in Instagram, tap the three dots and choose Delete.',
  reddit: 'Open it on Reddit and choose Delete under the post.',
}
const UNCLEAR = 'It may never have gone out: look on the network, and delete it there if it did.'
const NOT_CONNECTED = 'The account isn’t connected any more: delete the post on the network.'

interface Removal extends TakenDown {
  send: string
  /** how a person removes it, where we can't */
  hint: string
}

/** Asks each network to remove the post. */
export async function removeFromNetworks(call: ReadCall, id: string): Promise<Removal[]> {
  const removals: Removal[] = []
  // The networks are asked one by one. What a network's removal throws is caught in `remove` and
  // becomes a result, so the next ones are still asked.
  for (const send of sendsOf(call, call.seen(Posts).need(id).id).filter(isLive))
    removals.push({ send: send.id, network: send.network, ...(await remove(call, send)) })
  return removals
}

/**
 * Settles first what needs no request: networks where only a person can delete, then a send
 * without a `ref`, as after an unclear answer, then an account that is gone or has no token. Each
 * of these gives 'manual' with a hint for the person.
 */
async function remove(call: ReadCall, { network, account: id, ref }: StoredSend) {
  const byHand = (hint: string) => ({ how: 'manual', hint, error: '' }) as const
  if (BY_HAND[network]) return byHand(BY_HAND[network])
  if (!ref) return byHand(UNCLEAR)
  const account = call.records(Accounts).get(id)
  const token = account && connectionTo(call, `social:${account.link}`)?.token
  if (!account || !token) return byHand(NOT_CONNECTED)
  try {
    const service = networkService(call, call.records(Links).need(account.link).network)
    await service.remove?.(placeOf(call, account), call.unseal(token), ref)
    return { how: 'removed', hint: '', error: '' } as const
  } catch (fault) {
    // A failure is reported with its message, not thrown.
    return { how: 'failed', hint: '', error: (fault as Error).message } as const
  }
}

/**
 * Failed removals change nothing in the records, so those sends stay live and can be tried again.
 * Manual ones get `removedAt` as well, with the hint that says what the person has to do. For one
 * removed, one manual and one failed, two sends are changed and three results returned.
 */
export function noteRemovals(call: ChangeCall, removals: Removal[]) {
  const [removedAt, removedBy] = [call.now.toISOString(), call.me.id]
  for (const { send, how, hint } of removals)
    if (how !== 'failed')
      call.records(Sends).change(send, {
        ...{ removedAt, removedBy, removedHow: how === 'manual' ? 'manual' : 'network' },
        removeHint: hint,
      })
  return removals.map(({ network, how, error }) => ({ network, how, error }))
}
