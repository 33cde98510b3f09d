import { networksOfTargets } from '../../../model/social/post-rules'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { Accounts } from '../accounts/account-records'
import { Posts, Sends, type StoredPost, type StoredSend, sendsOf } from '../posts/posts'
import { checkCanGoOut, editable } from '../posts/save-post'
import { TOO_LATE } from '../too-late'
import { noteHowItWent } from './how-it-went'
import { sendPost } from './send-post'

/** The page may have been open for a while. */
const LATE = 60_000

/** Now, or at a moment to come. */
export function schedulePost(call: ChangeCall, id: string, when: string) {
  const post = editable(call, id)
  checkCanGoOut(call, post)
  const at = when === 'now' ? call.now : new Date(when)
  if (at.getTime() < call.now.getTime() - LATE) refuse('That time has passed. Pick a later one, or Post now.')
  call.records(Posts).change(id, { status: 'scheduled', publishAt: at.toISOString() })
  call.later(publish, { post: id }, { at, key: id })
}

export function unschedulePost(call: ChangeCall, id: string) {
  const { status } = call.seen(Posts).need(id)
  if (status !== 'scheduled') refuse('This post isn’t scheduled any more.', 'stale')
  call.forget(publish, id)
  call.records(Posts).change(id, { status: 'draft', publishAt: '' })
}

/** Its time has come: one send to each account. Those that have it already, or may have it, get no second one. */
export const publish = job<{ post: string }>('social.publish', {
  run(call, { post: id }) {
    const post = call.records(Posts).get(id)
    if (post?.status !== 'scheduled') return
    const at = Date.parse(post.publishAt)
    // due before a copy was brought back, it may be out: each send says so
    if (at > call.company.broughtBackAt && call.now.getTime() - at > TOO_LATE) return putBack(call, post)
    // what failed or was taken down is tried anew, or was left out since: then nothing of it is to stay "failed"
    for (const send of sendsOf(call, id))
      if (send.status === 'failed' || send.removedAt) call.records(Sends).remove(send.id)
    const standing = sendsOf(call, id)
    const accounts = call.records(Accounts).find()
    for (const target of post.targets) {
      const account = target === 'reddit' ? '' : target
      const [network] = networksOfTargets([target], accounts)
      if (!network || standing.some(one => one.account === account && one.network === network)) continue
      const send = newSend(call, { post: id, account, network })
      if (network === 'reddit') remind(call, send.id, post.createdBy, id)
      else call.later(sendPost, { send: send.id }, { at: new Date(at), key: send.id })
    }
    call.records(Posts).change(id, { status: 'publishing' })
    noteHowItWent(call, id)
  },
})

function putBack(call: ChangeCall, { id, createdBy }: Rec<StoredPost>) {
  call.records(Posts).change(id, { status: 'draft', publishAt: '' })
  notify(call, {
    ...{ to: createdBy, by: '', kind: 'due', event: 'social.failed', link: `social.plan?post=${id}` },
    text: 'A post of yours couldn’t go out at its time, so it’s a draft again: pick a new time',
  })
}

const newSend = (call: ChangeCall, to: Pick<StoredSend, 'post' | 'account' | 'network'>) =>
  call.records(Sends).add({
    ...{ ...to, status: 'waiting', error: '', url: '', ref: '', sentAt: '' },
    ...{ removedAt: '', removedHow: '', removedBy: '', removeHint: '' },
  })

/** Reddit takes no posts from apps: whoever wrote it does that. */
function remind(call: ChangeCall, send: string, writer: string, post: string) {
  call.records(Sends).change(send, { status: 'ready' })
  notify(call, {
    ...{ to: writer, by: '', kind: 'due', event: 'social.reddit', link: `social.plan?post=${post}` },
    text: 'Your post for Reddit is ready: open it and press Post there',
  })
}
