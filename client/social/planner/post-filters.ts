/*
 * Defines the choices above the post list, each with a test that tells whether a post belongs to
 * it. The ids in the table also make up the `PostFilter` type, so a new entry widens the type by
 * itself.
 */
import type { SocialPost } from '../../../model/social/post'
import { isReady } from '../kit/post-status'

/**
 * `as const` keeps the ids literal for `PostFilter`, while `satisfies` checks the entries and
 * gives the `holds` functions their parameter type.
 */
export const POST_FILTERS = [
  { id: 'all', label: 'Everything', holds: () => true },
  { id: 'upcoming', label: 'Scheduled', holds: ({ status }) => ['scheduled', 'publishing'].includes(status) },
  { id: 'drafts', label: 'Drafts', holds: ({ status }) => status === 'draft' },
  {
    ...{ id: 'attention', label: 'Needs you' },
    holds: post => ['failed', 'partial'].includes(post.status) || isReady(post),
  },
  { id: 'posted', label: 'Posted', holds: ({ status }) => status === 'published' },
] as const satisfies { id: string; label: string; holds(post: SocialPost): boolean }[]

export type PostFilter = (typeof POST_FILTERS)[number]['id']
