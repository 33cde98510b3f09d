/*
 * Works out the status of a post from its sends and plans the end of its pictures once nothing was
 * lost. It is called whenever a send changes, and does nothing until the last one is settled.
 */
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { notify } from '../../notify'
import { dropLater } from '../posts/pictures'
import { Posts, sendsOf } from '../posts/posts'

/** So long after every network had a post, its pictures go: the networks have copies. */
const PICTURES_KEPT = 3 * 86_400_000

/** What a post's sends come to, once none of them is on its way. */
export function noteHowItWent(call: ChangeCall, id: string) {
  const sends = sendsOf(call, id)
  if (sends.some(({ status }) => status === 'waiting' || status === 'sending')) return
  const lost = sends.filter(({ status }) => status === 'failed' || status === 'unknown').length
  // Of three sends, none lost gives 'published', one lost 'partial' and three lost 'failed'. A
  // 'ready' send for Reddit isn't lost.
  const status = !lost ? 'published' : lost === sends.length ? 'failed' : 'partial'
  const { createdBy, status: before } = call.records(Posts).need(id)
  call.records(Posts).change(id, { status })
  if (!lost)
    call.later(forgetPictures, { post: id }, { at: new Date(call.now.getTime() + PICTURES_KEPT), key: id })
  // Only on leaving 'publishing', so that marking a Reddit send later on a 'partial' post brings
  // no second notice.
  if (lost && before === 'publishing')
    notify(call, {
      ...{ to: createdBy, by: '', kind: 'due', event: 'social.failed', link: `social.plan?post=${id}` },
      text: sends.some(one => one.status === 'unknown')
        ? 'It isn’t clear whether a post of yours went out: look on the network before you post it again'
        : status === 'failed'
          ? 'A post of yours didn’t go out'
          : 'A post of yours didn’t go out everywhere',
    })
}

export const forgetPictures = job<{ post: string }>('social.forgetPictures', {
  run(call, { post: id }) {
    const post = call.records(Posts).get(id)
    if (post?.status !== 'published' || !post.media.length) return
    // Without this mark, the job that drops pictures would find this post still holding them and
    // keep them.
    call.records(Posts).change(id, { mediaGone: true })
    dropLater(call, post.media, 0)
  },
})
