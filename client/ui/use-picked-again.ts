import { useEffect, useEffectEvent } from 'react'
import type { PageProps } from '../core/client-module'
import { hasUnsavedChanges, mayLeave } from './leave-guard'

/**
 * For a page that opens a part in place of itself, at the same address: whoever picks the page again in the navigation
 * wants out of that part.
 */
export function usePickedAgain(params: PageProps['params'], isInPart: boolean, leave: () => void) {
  const follow = useEffectEvent(async () => {
    if (isInPart && (!hasUnsavedChanges() || (await mayLeave()))) leave()
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: they are new ones each time, even if they say the same
  useEffect(() => void follow(), [params])
}
