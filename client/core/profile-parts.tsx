import { Suspense, useState } from 'react'
import { Coming } from '../ui/together'
import type { ProfilePartProps } from './client-module'
import { lazyParts } from './lazy-parts'

let parts: ReturnType<typeof collect> | undefined
const collect = () => lazyParts(({ profile }) => profile)

/** What other modules keep about a person, for their profile or the rail beside it. */
export function ProfileParts({ inRail = false, ...props }: ProfilePartProps & { inRail?: boolean }) {
  const [all] = useState(() => {
    parts ??= collect()
    return parts
  })
  return all
    .filter(({ rail = false }) => rail === inRail)
    .map(({ at, Part }) => (
      <Suspense key={at} fallback={<Coming />}>
        <Part {...props} />
      </Suspense>
    ))
}
