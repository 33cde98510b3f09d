import type { SocialNetwork } from './networks'

/** Written once, and sent to several networks. */
export interface PostDraft {
  /** absent on a new one */
  id?: string | undefined
  /** as it was read: nobody saves over what somebody else wrote meanwhile */
  rev?: number | undefined
  body: string
  /** what a network gets of its own; an empty text uses the body */
  tweaks: Partial<Record<SocialNetwork, NetworkTweak>>
  /** in the order in which the networks show them */
  media: SocialPicture[]
  /** ids of accounts, and `reddit` */
  targets: string[]
  campaignId: string | null
}

export interface NetworkTweak {
  text?: string | undefined
  /** of a Pin, or on Reddit */
  title?: string | undefined
  /** where a Pin leads */
  link?: string | undefined
  /** without "r/" */
  subreddit?: string | undefined
}

export interface SocialPicture {
  /** names it within the post */
  file: string
  url: string
  name: string
  size: number
  w?: number | undefined
  h?: number | undefined
  alt: string
}

export interface SocialPost extends PostDraft {
  id: string
  /** a moment; empty for a draft without a time */
  publishAt: string
  status: PostStatus
  sends: SocialSend[]
  /** its pictures went three days after every network had them */
  mediaGone: boolean
  createdBy: string
}

export type PostStatus =
  'draft' | 'scheduled' | 'publishing' | 'published' | 'partial' | 'failed' | 'cancelled'

/** A post on its way to one account, or for Reddit. */
export interface SocialSend {
  id: string
  accountId?: string | undefined
  network: SocialNetwork
  status: SendStatus
  error: string
  url: string
  sentAt: string
  removedAt: string
  /** `manual`: the network lets no app remove it */
  removedHow: 'network' | 'manual' | ''
  removedBy: string
  removeHint: string
  /** opens Reddit with title and text filled in */
  reddit: string
}

/** `ready` waits for a person on Reddit; `unknown` may have gone out: only a person tries again. */
export type SendStatus = 'waiting' | 'sending' | 'sent' | 'ready' | 'failed' | 'unknown'
