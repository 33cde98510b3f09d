/*
 * Lists the methods of the social area, each with its title, the right it asks for, the arguments
 * it takes and the function that carries it out. Most hand straight over to a function elsewhere.
 * Where there is a `prepare`, it does the first part of the work, and `run` finds its result in
 * `call.prepared`.
 */
import { z } from 'zod'
import type { SocialMethods } from '../../model/social/methods'
import { CONNECTS_SOCIAL, IN_SOCIAL } from '../../model/social/rights'
import { as, FILE, flag, id, text } from '../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { Accounts } from './accounts/account-records'
import { disconnectLink } from './accounts/links'
import { keepSignIn, openSignIn, startSignIn } from './accounts/sign-in'
import { CAMPAIGN, DRAFT, POSTS_ASKED, WHEN } from './arguments'
import { postsOf, socialBoot } from './boot'
import { Campaigns, saveCampaign } from './campaigns'
import { SIGN_IN_NETWORKS } from './networks/networks'
import { addPicture, takeInPicture } from './posts/pictures'
import { postView } from './posts/post-view'
import { Posts } from './posts/posts'
import { deletePost, savePost } from './posts/save-post'
import { markPosted, noteRemovals, removeFromNetworks, retrySend } from './publishing/after-sending'
import { schedulePost, unschedulePost } from './publishing/publish'

/**
 * Asks for the same right as reading, and for changes on top. The value of `changes` is a sentence
 * for people here; `socialBoot` passes a bare word, as it only wants a yes or no.
 */
const WRITES = { ...IN_SOCIAL, changes: 'You can see what the company posts, but not write.' } as const

export const methods: MethodsOf<SocialMethods> = {
  'social.boot': read({ title: 'See social posts', may: IN_SOCIAL, takes: [], run: socialBoot }),
  'social.posts.list': read({
    title: 'See social posts of some days, or of a campaign',
    may: IN_SOCIAL,
    takes: [as('asked', POSTS_ASKED)],
    run: postsOf,
  }),
  'social.post.get': read({
    title: 'See a social post',
    may: IN_SOCIAL,
    takes: [id('post')],
    run: (call, post) => postView(call, call.seen(Posts).need(post)),
  }),
  'social.post.save': change({
    title: 'Save a social post',
    may: WRITES,
    takes: [as('draft', DRAFT)],
    run: (call, draft) => postView(call, savePost(call, draft)),
  }),
  'social.post.schedule': danger({
    title: 'Post something to social networks, now or later',
    may: WRITES,
    takes: [id('post'), as('at', WHEN)],
    run: schedulePost,
  }),
  'social.post.unschedule': change({
    title: 'Keep a scheduled post from going out',
    may: WRITES,
    takes: [id('post')],
    run: unschedulePost,
  }),
  'social.post.delete': danger({
    title: 'Delete a social post',
    may: WRITES,
    takes: [id('post')],
    run: deletePost,
  }),
  'social.post.takedown': danger({
    title: 'Take a post down from social networks',
    may: WRITES,
    takes: [id('post')],
    // Brings back what came of the removals, which `run` then hands to `noteRemovals`.
    prepare: (call, [post]) => removeFromNetworks(call, post),
    run(call, post) {
      // Comes before the post is read for the answer, so that the view is made from the records as
      // they stand after the removals were noted.
      const results = noteRemovals(call, call.prepared)
      return { post: postView(call, call.records(Posts).need(post)), results }
    },
  }),
  'social.send.retry': danger({
    title: 'Try again to send a post to a network',
    may: WRITES,
    takes: [id('send')],
    run: retrySend,
  }),
  'social.send.done': change({
    title: 'Say that a post stands on Reddit',
    may: WRITES,
    takes: [id('send'), text('url', 2000)],
    run: markPosted,
  }),
  'social.media.add': change({
    title: 'Add a picture to a social post',
    may: WRITES,
    takes: [as('picture', FILE)],
    prepare: (call, [picture]) => takeInPicture(call, picture),
    // Takes no picture argument, since `addPicture` works from what `takeInPicture` returned.
    run: call => addPicture(call, call.prepared),
  }),
  'social.campaign.save': change({
    title: 'Save a campaign of social posts',
    may: WRITES,
    takes: [as('campaign', CAMPAIGN)],
    run: saveCampaign,
  }),
  'social.campaign.delete': danger({
    title: 'Delete a campaign of social posts',
    may: WRITES,
    takes: [id('campaign'), flag('withDrafts')],
    // Only drafts can go along with the campaign; other posts just lose their tie to it. Of two
    // drafts and a published post, `withDrafts` deletes the two and keeps the third; without the
    // flag all three stay.
    run(call, campaign, withDrafts) {
      for (const post of call.seen(Posts).find({ campaign }))
        if (withDrafts && post.status === 'draft') deletePost(call, post.id)
        else call.records(Posts).change(post.id, { campaign: '' })
      // Goes last, after the posts found above have been deleted or untied from the campaign.
      call.records(Campaigns).remove(campaign)
    },
  }),
  'social.connect.start': change({
    title: 'Connect a social network',
    may: CONNECTS_SOCIAL,
    takes: [as('network', z.enum(SIGN_IN_NETWORKS))],
    run: startSignIn,
  }),
  'social.connect.finish': change({
    title: 'Finish connecting a social network',
    may: CONNECTS_SOCIAL,
    takes: [text('claim', 4000)],
    // Trades the code for tokens and asks for the places, both of which wait on the network. A
    // refusal here, say because there is nothing to post to, comes before any link or account is
    // stored.
    prepare: (call, [claim]) => openSignIn(call, claim),
    // Needs the claim a second time: `keepSignIn` looks the sign-in up again by it, ends it, and
    // then stores the link, its tokens and its accounts.
    run: (call, claim) => keepSignIn(call, claim, call.prepared),
  }),
  'social.account.toggle': change({
    title: 'Offer an account when posts are written, or hide it',
    may: CONNECTS_SOCIAL,
    takes: [id('account'), flag('enabled')],
    // Touches nothing but the flag. The token stays, `isUsable` doesn't look at `enabled`, and
    // signing in again to the same account leaves the choice as it was.
    run(call, account, enabled) {
      call.records(Accounts).change(account, { enabled })
    },
  }),
  'social.link.disconnect': danger({
    title: 'Disconnect a social network',
    may: CONNECTS_SOCIAL,
    takes: [id('link')],
    run: disconnectLink,
  }),
}
