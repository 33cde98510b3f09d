/*
 * Sends one post to one account and records how that went. `prepare` talks to the network and
 * changes no send; `run` then turns its result into a status and lets `noteHowItWent` settle the
 * post. A stale token stops the attempt before anything is sent: the send goes back to waiting and
 * a renewal is asked for, after which `sendWaiting` plans it again or lets it fail. What matters
 * throughout is the difference between 'failed', where the network said no, and 'unknown', where
 * the post may be out.
 */
import type { Events } from '../../../model/events'
import type { PostedNetwork } from '../../../model/social/networks'
import { versionText } from '../../../model/social/post-rules'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { connectionTo, noteRun } from '../../kernel/connections'
import { linkTo } from '../../kernel/files/file-links'
import { contentOf } from '../../kernel/files/receive-file'
import { Files } from '../../kernel/files/stored-file'
import { onceOnly } from '../../kernel/job'
import { Declined } from '../../kernel/outside/ask-service'
import { isStale } from '../../kernel/outside/tokens'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { Accounts, Links, type StoredAccount } from '../accounts/account-records'
import { renewSoon } from '../accounts/fresh-token'
import { isSignedOut, type ReadyPicture, type ReadyPost } from '../networks/network-service'
import { networkService } from '../networks/networks'
import { Pictures } from '../posts/pictures'
import { Posts, Sends, type StoredPost } from '../posts/posts'
import { TOO_LATE } from '../too-late'
import { noteHowItWent } from './how-it-went'

/**
 * 'stale' means that the network wasn't asked to post. `isClear` tells whether a fault rules out
 * that the post is there.
 */
type Went =
  { ref: string; url: string } | { error: string; isClear: boolean; isSignedOut?: boolean } | 'stale'

/** To one account, once: without a clear answer it may be out, and only a person sends it again. */
export const sendPost = onceOnly<{ send: string }, Went>('social.send', {
  missed: {
    after: TOO_LATE,
    // These fail with the reason in `PAUSED` instead of going out late. A send that was removed
    // meanwhile is skipped.
    run(call, all) {
      for (const { send: id } of all) {
        const send = call.records(Sends).get(id)
        if (!send) continue
        call.records(Sends).change(id, { status: 'failed', error: PAUSED })
        noteHowItWent(call, send.post)
      }
    },
  },
  async prepare(call, { send: id }) {
    const send = call.records(Sends).need(id)
    const account = call.records(Accounts).get(send.account)
    const post = call.records(Posts).get(send.post)
    const token = account && connectionTo(call, `social:${account.link}`)?.token
    if (!account || !post || !token) return { error: 'This account isn’t connected any more.', isClear: true }
    // Checked before the pictures are read and the network is asked, so trying again after this
    // can't post twice.
    if (isStale(call, `social:${account.link}`)) return 'stale'
    const { network } = call.records(Links).need(account.link)
    try {
      const ready = await readyFor(call, account.network, post)
      return await networkService(call, network).post(placeOf(call, account), call.unseal(token), ready)
    } catch (error) {
      const { message } = error as Error
      // Only `Declined` counts as a clear no. Any other error leaves open whether the post
      // arrived, and `run` makes it 'unknown'.
      return { error: message, isClear: error instanceof Declined, isSignedOut: isSignedOut(error) }
    }
  },
  run(call, { send: id }) {
    const send = call.records(Sends).get(id)
    if (!send) return
    const went = call.prepared
    // the token is made fresh first, and this tried anew: nothing was sent yet
    if (went === 'stale') {
      const { link } = call.records(Accounts).need(send.account)
      // It has to be 'waiting', since `sendWaiting` looks for no other status.
      call.records(Sends).change(id, { status: 'waiting' })
      return renewSoon(call, link)
    }
    // A result with a `ref` is a success, and its `ref` and `url` are stored with the send. No
    // result at all ends in the last branch, as 'unknown', because nothing proves that the post
    // isn't out.
    if (went && 'ref' in went)
      call.records(Sends).change(id, { ...went, status: 'sent', error: '', sentAt: call.now.toISOString() })
    else if (went?.isClear) call.records(Sends).change(id, { status: 'failed', error: went.error })
    else call.records(Sends).change(id, { status: 'unknown', error: UNCLEAR })
    // A lost sign-in is a matter of the connection, not just of this send, so it is noted there
    // too.
    if (went && 'error' in went && went.isSignedOut)
      noteRun(call, `social:${call.records(Accounts).need(send.account).link}`, { error: went.error })
    noteHowItWent(call, send.post)
  },
})

const PAUSED = 'VexoKX was paused for your company when this was about to go out.'
const UNCLEAR = 'No clear answer came back: it may be out. Look there before you try again.'

/**
 * The stored token is taken out before the rest is copied, so a place holds either the opened
 * token or none, never the sealed one.
 */
export const placeOf = (call: ReadCall, { token, ...place }: Rec<StoredAccount>) => ({
  ...place,
  ...(token && { token: call.unseal(token) }),
})

/** With a fresh token, or without any: then the network says so. */
export function sendWaiting(call: ChangeCall, { link, isTooLate }: Events['social.renewed']) {
  const accounts = call.records(Accounts).find({ link })
  // Being too late comes before anything the connection says. With no error from either, the sends
  // are planned again.
  const failed = isTooLate ? PAUSED : connectionTo(call, `social:${link}`)?.lastError
  for (const send of call.records(Sends).find({ status: 'waiting' })) {
    // One connection can have several accounts; waiting sends of other connections are left alone.
    if (!accounts.some(({ id }) => id === send.account)) continue
    if (!failed) call.later(sendPost, { send: send.id }, { key: send.id })
    else {
      call.records(Sends).change(send.id, { status: 'failed', error: failed })
      // Called for each failed send, but the post's status is settled only when none of its sends
      // is waiting or being sent.
      noteHowItWent(call, send.post)
    }
  }
}

/** What it takes: LinkedIn no WebP, Instagram nothing but JPEG. */
const TAKES: Partial<Record<PostedNetwork, string[]>> = {
  instagram: ['image/jpeg'],
  linkedin: ['image/jpeg', 'image/png', 'image/gif'],
  facebook: ['image/jpeg', 'image/png', 'image/gif'],
  pinterest: ['image/jpeg', 'image/png'],
}

/**
 * Puts together what one network gets: its own title and link, empty if none were written, its
 * version of the text, and the pictures in the order of the post.
 */
async function readyFor(call: ReadCall, network: PostedNetwork, post: StoredPost): Promise<ReadyPost> {
  const { title = '', link = '' } = post.tweaks[network] ?? {}
  const pictures: ReadyPicture[] = []
  for (const id of post.media) {
    const { jpeg } = call.records(Pictures).get(id) ?? refuse('A picture of this post is gone.')
    const original = call.records(Files).need(id)
    // A network without an entry in `TAKES` gives undefined here, not false, and gets the
    // original. So a PNG goes to Instagram as its JPEG copy, but to X as it is.
    const file = TAKES[network]?.includes(original.mime) === false ? call.records(Files).need(jpeg) : original
    pictures.push({
      bytes: new Uint8Array(await contentOf(call.company, file)),
      mime: file.mime,
      alt: post.alts[id] ?? '',
      url: call.office.settings.origin + linkTo(call, file, 'picture').url,
    })
  }
  return { text: versionText(network, post), title, link, pictures }
}
