/*
 * Lists posts as rows that open on a click, in the order in which they are given. `useGrowingList`
 * decides how many of them are shown, and each row looks up its campaign and networks in `boot`,
 * so a post itself carries only ids for these.
 */
import { Megaphone } from 'lucide-react'
import type { SocialBoot } from '../../../model/social/methods'
import type { SocialPost } from '../../../model/social/post'
import { thumbnailUrl } from '../../core/thumbnail-url'
import { OutsideText } from '../../ui/outside-text'
import { useGrowingList } from '../../ui/use-growing-list'
import { NetworkMarks } from './network-mark'
import { networksOfPost } from './networks-of-post'
import { PostBadge } from './post-status'
import { postTimeText } from './times'

interface PostListProps {
  posts: SocialPost[]
  boot: SocialBoot
  onOpen(post: SocialPost): void
}

export function PostList({ posts, boot, onOpen }: PostListProps) {
  // `end` belongs right after the list, outside the `ul`, as it isn't a post.
  const { shown, end } = useGrowingList(posts)
  return (
    <>
      <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
        {shown.map(post => (
          <li key={post.id}>
            <PostRow post={post} boot={boot} onClick={() => onOpen(post)} />
          </li>
        ))}
      </ul>
      {end}
    </>
  )
}

function PostRow({ post, boot, onClick }: { post: SocialPost; boot: SocialBoot; onClick(): void }) {
  // Undefined for a post without a campaign, or with one that `boot` doesn't hold; the row then
  // leaves out the name and the dot before it.
  const campaign = boot.campaigns.find(({ id }) => id === post.campaignId)
  // Once there are sends, their networks count and the targets no longer do. With neither, the
  // list is empty and no marks are drawn.
  const networks = networksOfPost(post, boot.accounts)
  return (
    <button
      type="button"
      onClick={onClick}
      className="no-hit -outline-offset-2 flex w-full items-start gap-3 p-3 text-left transition-colors hover:bg-hover md:px-4"
    >
      <FirstPicture post={post} />
      <span className="grid min-w-0 grow gap-1">
        <OutsideText className="line-clamp-2 break-words text-sm">
          {post.body.trim() || 'Pictures only'}
        </OutsideText>
        <span className="flex min-w-0 flex-wrap items-center gap-x-2 gap-y-1 text-compact text-muted">
          {networks.length > 0 && <NetworkMarks networks={networks} size={18} />}
          {(post.publishAt || campaign) && (
            <span className="num min-w-0 break-words">
              {post.publishAt && postTimeText(post.publishAt)}
              {post.publishAt && campaign && ' · '}
              {campaign && <OutsideText>{campaign.name}</OutsideText>}
            </span>
          )}
        </span>
      </span>
      <PostBadge post={post} />
    </button>
  )
}

function FirstPicture({ post: { media, mediaGone } }: { post: SocialPost }) {
  // Only the first of the media is shown. An empty list leaves `picture` undefined, and then, as
  // with no address or with `mediaGone`, an icon of the same size keeps the texts of all rows
  // aligned.
  const [picture] = media
  return picture?.url && !mediaGone ? (
    <img
      src={thumbnailUrl(picture.url, 480)}
      alt=""
      loading="lazy"
      className="size-11 shrink-0 rounded-md object-cover ring-1 ring-line ring-inset"
    />
  ) : (
    <span className="grid size-11 shrink-0 place-items-center rounded-md bg-surface text-muted">
      <Megaphone className="size-4.5" aria-hidden="true" />
    </span>
  )
}
