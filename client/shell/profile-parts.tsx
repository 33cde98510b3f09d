import { Suspense } from 'react'
import type { ProfilePartProps } from '../core/client-module'
import { modules } from '../modules'
import { lazyParts } from './lazy-parts'

const parts = lazyParts(modules.flatMap(({ profile = [] }) => profile))

/** What other modules keep about a person, for their profile or the rail beside it. */
export const ProfileParts = ({ inRail = false, ...props }: ProfilePartProps & { inRail?: boolean }) =>
  parts
    .filter(({ rail = false }) => rail === inRail)
    .map(({ at, Part }) => (
      <Suspense key={at}>
        <Part {...props} />
      </Suspense>
    ))
