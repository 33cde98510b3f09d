/*
 * Gathers what the app needs to show social posts, without changing anything. One function
 * collects accounts, links, campaigns, networks, counts and rights in a single answer; the other
 * lists the posts of a span of days or of a campaign. Both leave the shape of an entry to the
 * views of the other modules.
 */
import { addDays, dayBegins } from '../../model/dates'
import type { SocialBoot } from '../../model/social/methods'
import type { SocialPost } from '../../model/social/post'
import { CONNECTS_SOCIAL, IN_SOCIAL } from '../../model/social/rights'
import type { ReadCall } from '../kernel/call'
import { hasRight } from '../kernel/rights'
import { accounts, links } from './accounts/links'
import { campaigns } from './campaigns'
import { appKeys, networkService, SIGN_IN_NETWORKS } from './networks/networks'
import { postView } from './posts/post-view'
import { Posts, Sends } from './posts/posts'

/**
 * Fourteen days in milliseconds. A failed or partly failed post drops out of the `failed` count
 * once its `publishAt` is older than this.
 */
const FAILED_FOR = 14 * 86_400_000

export function socialBoot(call: ReadCall): SocialBoot {
  const posts = call.records(Posts)
  const since = new Date(call.now.getTime() - FAILED_FOR).toISOString()
  const connect = hasRight(call, CONNECTS_SOCIAL)
  return {
    ...{ accounts: accounts(call), links: links(call), campaigns: campaigns(call) },
    networks: SIGN_IN_NETWORKS.map(id => ({
      ...{ id, ready: Boolean(appKeys(call, id)), needs: networkService(call, id).needs },
    })),
    counts: {
      scheduled: posts.count({ status: 'scheduled' }),
      drafts: posts.count({ status: 'draft' }),
      failed: posts.count({ status: { in: ['failed', 'partial'] }, publishAt: { from: since } }),
      ready: call.records(Sends).count({ status: 'ready', removedAt: '' }),
    },
    can: { write: hasRight(call, { ...IN_SOCIAL, changes: 'write' }), connect },
  }
}

/** Of some days, with the drafts that have no time; or of a campaign. */
export function postsOf(
  call: ReadCall,
  asked: { from: string; to: string } | { campaignId: string },
): SocialPost[] {
  const posts = call.seen(Posts)
  if ('campaignId' in asked)
    return posts.find({ campaign: asked.campaignId }, { by: 'publishAt' }).map(post => postView(call, post))
  // The span runs to the beginning of the day after `to`, or the last day would be cut off: 3 to 5
  // March ends where 6 March begins.
  const days = { from: dayBegins(asked.from), to: dayBegins(addDays(asked.to, 1)) }
  // A draft without a time has an empty `publishAt`, which no span of days covers. It is therefore
  // looked up apart, whatever days were asked for, and no post turns up in both lists.
  return [
    ...posts.find({ publishAt: days }, { by: 'publishAt' }),
    ...posts.find({ status: 'draft', publishAt: '' }, { by: 'at', down: true }),
  ].map(post => postView(call, post))
}
