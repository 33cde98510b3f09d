import type { SocialAccount } from '../../../model/social/methods'
import type { SocialNetwork } from '../../../model/social/networks'
import type { SocialPost } from '../../../model/social/post'
import { networksOfTargets } from '../../../model/social/post-rules'

/** Where it went, or before that where it's meant to go. */
export function networksOfPost(
  { sends, targets }: Pick<SocialPost, 'sends' | 'targets'>,
  accounts: SocialAccount[],
): SocialNetwork[] {
  const sent = new Set(sends.map(({ network }) => network))
  return sent.size ? [...sent] : networksOfTargets(targets, accounts)
}
