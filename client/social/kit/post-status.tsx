import type { PostStatus, SocialPost, SocialSend } from '../../../model/social/post'
import { Badge } from '../../ui/badge'
import type { Tone } from '../../ui/tones'

const POST_STATUS_LABELS: Record<PostStatus, { label: string; tone: Tone }> = {
  draft: { label: 'Draft', tone: 'neutral' },
  scheduled: { label: 'Scheduled', tone: 'info' },
  publishing: { label: 'Posting', tone: 'info' },
  published: { label: 'Posted', tone: 'good' },
  partial: { label: 'Partly posted', tone: 'warn' },
  failed: { label: "Didn't post", tone: 'bad' },
  cancelled: { label: 'Cancelled', tone: 'neutral' },
}

export function PostStatusBadge({ post: { status, sends } }: { post: SocialPost }) {
  const isDown = sends.some(({ removedAt }) => removedAt) && !sends.some(isLive)
  if (isDown) return <Badge>Taken down</Badge>
  const { label, tone } = POST_STATUS_LABELS[status]
  return <Badge tone={tone}>{label}</Badge>
}

/** It stands on its network, waits to be posted there, or may be out. */
export const isLive = ({ status, removedAt }: SocialSend) =>
  ['sent', 'ready', 'unknown'].includes(status) && !removedAt

/** In lists, where what waits for somebody matters more. */
export const PostBadge = ({ post }: { post: SocialPost }) =>
  isReady(post) ? (
    <Badge tone={POST_STATUS_LABELS[post.status].tone}>Ready for you</Badge>
  ) : (
    <PostStatusBadge post={post} />
  )

/** Somebody has to post it on Reddit themselves. */
export const isReady = ({ sends }: Pick<SocialPost, 'sends'>) =>
  sends.some(({ status, removedAt }) => status === 'ready' && !removedAt)
