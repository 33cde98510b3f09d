/*
 * Lists the sends of a post that failed, each with its account and error, and renders nothing for
 * a new post or one without failures.
 */
import type { SocialAccount } from '../../../model/social/methods'
import { SOCIAL_NETWORKS } from '../../../model/social/networks'
import type { SocialPost } from '../../../model/social/post'
import { findById } from '../../core/find-by-id'
import { NoteBox } from '../../ui/note-box'

interface FailedSendsProps {
  post: SocialPost | undefined
  /**
   * Searched for the names; where an account isn't found or its name is empty, the network's label
   * stands in.
   */
  accounts: SocialAccount[]
}

/** Why a post is written again. */
export function FailedSends({ post, accounts }: FailedSendsProps) {
  const failed = post?.sends.filter(({ status }) => status === 'failed') ?? []
  if (!failed.length) return null
  return (
    <NoteBox tone="warn">
      Last time it didn't go everywhere. Posting again sends it to these:
      <ul className="mt-1 grid gap-1">
        {failed.map(({ id, accountId, network, error }) => (
          <li key={id} className="break-words">
            {findById(accounts, accountId ?? '')?.name || SOCIAL_NETWORKS[network].label}: {error}
          </li>
        ))}
      </ul>
    </NoteBox>
  )
}
