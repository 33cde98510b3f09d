/*
 * Saves, checks and deletes posts, and lets go of pictures that a post no longer has. `editable`
 * decides whether a post may still be changed, and `checkCanGoOut` whether it is complete enough
 * for its networks. Drafts may be saved incomplete, so the second check is made only when a post
 * is scheduled or already stands so. Pictures are never dropped directly: `dropLater` plans it,
 * and its job keeps those that another post shows.
 */
import type { PostDraft } from '../../../model/social/post'
import { networksOfTargets, postProblems, subredditName } from '../../../model/social/post-rules'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { Accounts } from '../accounts/account-records'
import { isUsable } from '../accounts/links'
import { Campaigns } from '../campaigns'
import { dropLater, Pictures, picturesOf } from './pictures'
import { isLive, Posts, Sends, type StoredPost, sendsOf } from './posts'

/** A scheduled post stays scheduled: it goes out as it was saved last. */
export function savePost(call: ChangeCall, { id, rev, campaignId, media, targets, ...draft }: PostDraft) {
  const before = id ? editable(call, id) : undefined
  // Pictures without a record any more are left out without a word, so `media` and `alts` name
  // only those that exist at this moment.
  const pictures = media.filter(({ file }) => call.records(Pictures).get(file))
  const post = {
    ...{ body: draft.body, targets: [...new Set(targets)], tweaks: withBareSubreddit(draft.tweaks) },
    campaign: campaignId && call.records(Campaigns).get(campaignId) ? campaignId : '',
    media: pictures.map(({ file }) => file),
    alts: Object.fromEntries(pictures.flatMap(({ file, alt }) => (alt.trim() ? [[file, alt.trim()]] : []))),
  }
  if (!before)
    return call.records(Posts).add({
      ...{ ...post, publishAt: '', status: 'draft', mediaGone: false, createdBy: call.me.id },
      at: call.now.toISOString(),
    })
  // Publishing doesn't check the content again, so a change that makes a scheduled post unfit has
  // to be refused here.
  if (before.status === 'scheduled') checkCanGoOut(call, post)
  // With a and b before, and b and c now, only a is left over and planned for dropping.
  const left = before.media.filter(file => !post.media.includes(file))
  dropLater(call, left, 0)
  // The stored post comes first and the new fields go over it, so its status, time, writer and day
  // of creation stay as they were.
  return call.records(Posts).save({ ...before, ...post, rev: rev ?? before.rev })
}

const withBareSubreddit = ({ reddit, ...tweaks }: PostDraft['tweaks']) => ({
  ...tweaks,
  ...(reddit && { reddit: { ...reddit, subreddit: subredditName(reddit.subreddit ?? '') } }),
})

/**
 * A 'partial' post isn't among them: some account has it already, and a change here wouldn't reach
 * that one.
 */
const EDITABLE: StoredPost['status'][] = ['draft', 'scheduled', 'failed']

export function editable(call: ReadCall, id: string) {
  const post = call.seen(Posts).need(id)
  if (!EDITABLE.includes(post.status))
    refuse('This post is out already. Make a copy to write it anew.', 'stale')
  return post
}

/** The same rules as on the screen, and accounts that can be posted to. */
export function checkCanGoOut(
  call: ReadCall,
  post: Pick<StoredPost, 'body' | 'tweaks' | 'media' | 'alts' | 'targets'>,
) {
  const accounts = call.records(Accounts).find()
  const networks = networksOfTargets(post.targets, accounts)
  if (!networks.length) refuse('Pick at least one account to post to.')
  const draft = { body: post.body, tweaks: post.tweaks, media: picturesOf(call, post) }
  // Problems are gathered over all networks of the post, but only the first is shown.
  const [problem] = networks.flatMap(network => postProblems(network, draft))
  if (problem) refuse(problem)
  // Looks only at accounts this post goes to; a broken one elsewhere doesn't stand in the way.
  const broken = accounts.find(account => post.targets.includes(account.id) && !isUsable(call, account))
  if (broken) refuse(`${broken.name} needs reconnecting in Social › Accounts.`)
}

/** With its pictures, and not while it stands on a network. */
export function deletePost(call: ChangeCall, id: string) {
  const { media, status } = call.seen(Posts).need(id)
  const sends = sendsOf(call, id)
  if (status === 'publishing') refuse('This post is going out just now. Wait a moment.')
  // where one that is written on may be out, nobody knew, and no screen takes it down
  const isWritten = status === 'draft' || status === 'scheduled'
  // `isLive` also counts 'unknown' sends, so a failed post that may be out after all can't be
  // deleted until that send is noted as removed.
  if (!isWritten && sends.some(isLive)) refuse('This post stands on a network. Take it down first.')
  for (const send of sends) call.records(Sends).remove(send.id)
  call.records(Posts).remove(id)
  dropLater(call, media, 0)
}
