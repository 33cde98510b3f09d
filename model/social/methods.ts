import type { Traits } from '../traits'
import type { SignInNetwork, SocialNetwork } from './networks'
import type { PostDraft, SocialPicture, SocialPost } from './post'

export interface SocialMethods {
  'social.boot'(): SocialBoot
  /** of some days, with all drafts that have no time; or of a campaign */
  'social.posts.list'(asked: { from: string; to: string } | { campaignId: string }): SocialPost[]
  'social.post.get'(post: string): SocialPost
  'social.post.save'(draft: PostDraft): SocialPost
  /** `now`, or a moment */
  'social.post.schedule'(post: string, at: string): void
  'social.post.unschedule'(post: string): void
  'social.post.delete'(post: string): void
  'social.post.takedown'(post: string): { post: SocialPost; results: TakenDown[] }
  'social.send.retry'(send: string): void
  /** somebody posted it on Reddit; the address may be empty */
  'social.send.done'(send: string, url: string): void
  /** base64, or `part:` and the id of an upload in parts */
  'social.media.add'(picture: { b64: string; name: string; mime: string }): SocialPicture
  'social.campaign.save'(campaign: CampaignSave): SocialCampaign
  'social.campaign.delete'(campaign: string, withDrafts: boolean): void
  'social.connect.start'(network: SignInNetwork): { url: string }
  /** a claim is good once, for whoever started the sign-in */
  'social.connect.finish'(claim: string): { places: number }
  'social.account.toggle'(account: string, enabled: boolean): void
  'social.link.disconnect'(link: string): { unscheduled: number }
}

export const socialTraits = {} as const satisfies Traits<SocialMethods>

export interface SocialBoot {
  accounts: SocialAccount[]
  links: SocialLink[]
  networks: { id: SignInNetwork; ready: boolean; needs: string }[]
  campaigns: SocialCampaign[]
  /** `failed` within 14 days; `ready` waits for a person on Reddit */
  counts: { scheduled: number; drafts: number; failed: number; ready: number }
  can: { write: boolean; connect: boolean }
}

/** One sign-in at a network, which opens one or more accounts. */
export interface SocialLink {
  id: string
  network: SignInNetwork
  name: string
  connected: boolean
  /** it no longer works */
  broken: boolean
  /** a moment, or empty */
  expiresAt: string
  connectedBy: string
  lastError: string
}

/** One place to post. */
export interface SocialAccount {
  id: string
  network: Exclude<SocialNetwork, 'reddit'>
  name: string
  kind: 'page' | 'board' | 'profile'
  /** without the "@" */
  handle: string
  picture: string
  /** offered when somebody writes */
  enabled: boolean
  /** posting to it works now */
  usable: boolean
  linkId: string
}

export interface SocialCampaign {
  id: string
  name: string
  /** what it is for: the assistant writes from it */
  goal: string
  startsOn: string
  endsOn: string
  /** the moment of its next scheduled post, or empty */
  nextAt: string
  posts: number
  published: number
  scheduled: number
  drafts: number
  failed: number
}

export type CampaignSave = Pick<SocialCampaign, 'name' | 'goal' | 'startsOn' | 'endsOn'> & {
  id?: string | undefined
}

export interface TakenDown {
  network: SocialNetwork
  how: 'removed' | 'manual' | 'failed'
  error: string
}
