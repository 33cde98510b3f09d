import type { PostStatus, SocialPost } from '../../../model/social/post'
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

export function PostStatusBadge({ status }: Pick<SocialPost, 'status'>) {
  const { label, tone } = POST_STATUS_LABELS[status]
  return <Badge tone={tone}>{label}</Badge>
}

/** In lists, where what waits for somebody matters more. */
export const PostBadge = ({ post }: { post: SocialPost }) =>
  isReady(post) ? (
    <Badge tone={POST_STATUS_LABELS[post.status].tone}>Ready for you</Badge>
  ) : (
    <PostStatusBadge status={post.status} />
  )

/** Somebody has to post it on Reddit themselves. */
export const isReady = ({ sends }: Pick<SocialPost, 'sends'>) =>
  sends.some(({ status, removedAt }) => status === 'ready' && !removedAt)
