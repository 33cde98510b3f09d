import type { AccessSection } from '../../../model/people/access-page'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

let kept: AccessSection[] | undefined

/** What can be done in each section, asked for once a page load; nothing while it loads, an empty list when that fails. */
export function useAccessActions() {
  const { error } = useLoaded(async () => {
    kept ??= (await rpc('people.access.actions')).areas
    return kept
  })
  return kept ?? (error ? [] : undefined)
}
