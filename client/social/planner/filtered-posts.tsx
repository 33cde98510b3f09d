/*
 * Picks the posts that a filter holds, puts them in order and lists them. With none left, it says
 * so, and only the filter for all offers to write a first post.
 */
import type { SocialBoot } from '../../../model/social/methods'
import type { SocialPost } from '../../../model/social/post'
import { Button } from '../../ui/button'
import { EmptyState } from '../../ui/states'
import { PostList } from '../kit/post-list'
import { POST_FILTERS, type PostFilter } from './post-filters'

interface FilteredPostsProps {
  posts: SocialPost[]
  filter: PostFilter
  boot: SocialBoot
  onOpen(post: SocialPost): void
  /** for those who write */
  onNew?(): void
}

export function FilteredPosts({ posts, filter, boot, onOpen, onNew }: FilteredPostsProps) {
  const wanted = POST_FILTERS.find(({ id }) => id === filter)
  // A filter that isn't in `POST_FILTERS` holds no post. The key on the list below makes it start
  // afresh when the filter changes.
  const shown = inOrder(posts.filter(post => wanted?.holds(post)))
  if (shown.length) return <PostList key={filter} posts={shown} boot={boot} onOpen={onOpen} />
  if (filter !== 'all') return <EmptyState compact title="Nothing here" />
  return (
    <EmptyState
      compact
      title="No posts yet"
      body="Write your first post, or plan a whole campaign with Vexo."
      action={onNew && <Button onClick={onNew}>New post</Button>}
    />
  )
}

/** What goes out next, then drafts, then what is out, from the latest back. */
function inOrder(posts: SocialPost[]) {
  // Each group keeps the order of `posts`; only the last is turned round, on the copy that
  // `filter` made, so the caller's array stays as it is.
  const isAhead = ({ status }: SocialPost) => status === 'scheduled' || status === 'publishing'
  return [
    ...posts.filter(isAhead),
    ...posts.filter(({ status }) => status === 'draft'),
    ...posts.filter(post => !isAhead(post) && post.status !== 'draft').reverse(),
  ]
}
