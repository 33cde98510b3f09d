/*
 * Joins a stored post with its pictures, the names of people and its sends into the one object
 * that its writers are shown. Ids of people become names here, and an empty campaign becomes null.
 * A send carries a Reddit address only while it is 'ready', that is, while a person still has to
 * post it.
 */
import type { SocialPost } from '../../../model/social/post'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { picturesOf } from './pictures'
import { type StoredPost, sendsOf } from './posts'

/** A post as its writers read it. */
export function postView(call: ReadCall, post: Rec<StoredPost>): SocialPost {
  const { id, rev, body, tweaks, targets, campaign, publishAt, status, mediaGone, createdBy } = post
  return {
    ...{ id, rev, body, tweaks, targets, campaignId: campaign || null, publishAt, status, mediaGone },
    media: picturesOf(call, post),
    createdBy: everyone(call).nameOf(createdBy),
    sends: sendsOf(call, id).map(send => {
      const { account, network, status, error, url, sentAt, removedAt, removedHow, removedBy, removeHint } =
        send
      return {
        ...{ id: send.id, network, status, error, url, sentAt, removedAt, removedHow, removeHint },
        ...(account && { accountId: account }),
        removedBy: removedBy && everyone(call).nameOf(removedBy),
        reddit: network === 'reddit' && status === 'ready' ? redditLink(post) : '',
      }
    }),
  }
}

/** Opens Reddit with the post filled in. */
function redditLink({ body, tweaks }: StoredPost) {
  const { subreddit = '', title = '', text = '' } = tweaks.reddit ?? {}
  // The text written for Reddit wins over the body, unless it is blank: with "  " there, the body
  // is used.
  const query = new URLSearchParams({ title, text: text.trim() || body, type: 'TEXT' })
  return `https://www.reddit.com/r/${encodeURIComponent(subreddit)}/submit?${query}`
}
