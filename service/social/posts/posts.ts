import type { PostDraft, SendStatus, SocialPost, SocialSend } from '../../../model/social/post'
import { IN_SOCIAL } from '../../../model/social/rights'
import type { ReadCall } from '../../kernel/call'
import { seenWith } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'

export interface StoredPost extends Omit<PostDraft, 'id' | 'rev' | 'media' | 'campaignId'> {
  /** ids of pictures, in their order, and what each shows */
  media: string[]
  alts: Record<string, string>
  campaign: string
  publishAt: string
  status: SocialPost['status']
  /** its pictures went once every network had them */
  mediaGone: boolean
  /** a person's id */
  createdBy: string
  at: string
}

export const Posts = kind<StoredPost>('social_post', {
  area: 'social',
  seenBy: seenWith(IN_SOCIAL),
  history: true,
  columns: ['status', 'publishAt', 'campaign', 'mediaGone', 'at'],
  lists: ['media'],
  indexes: [['status', 'publishAt'], ['publishAt'], ['campaign', 'status', 'publishAt']],
})

export interface StoredSend extends Omit<SocialSend, 'id' | 'accountId' | 'removedBy' | 'reddit'> {
  post: string
  /** empty for Reddit */
  account: string
  /** how the network calls the post */
  ref: string
  status: SendStatus
  /** a person's id */
  removedBy: string
}

export const Sends = kind<StoredSend>('social_send', {
  area: 'social',
  seenBy: seenWith(IN_SOCIAL),
  columns: ['post', 'status', 'removedAt'],
  indexes: [['post'], ['status', 'removedAt']],
})

export const isLive = ({ status, removedAt }: Pick<StoredSend, 'status' | 'removedAt'>) =>
  ['sent', 'ready', 'unknown'].includes(status) && !removedAt

export const sendsOf = (call: ReadCall, post: string) => call.records(Sends).find({ post })
