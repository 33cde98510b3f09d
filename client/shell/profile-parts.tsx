import { type ComponentType, lazy, Suspense } from 'react'
import type { ProfilePart, ProfilePartProps } from '../core/client-module'
import { modules } from '../modules'

interface ShownPart extends ProfilePart {
  Part: ComponentType<ProfilePartProps>
}

let parts: ShownPart[] | undefined

/** What other modules keep about a person, for their profile or the rail beside it. */
export function ProfileParts({ inRail = false, ...props }: ProfilePartProps & { inRail?: boolean }) {
  parts ??= modules
    .flatMap(({ profile = [] }) => profile)
    .sort((one, other) => one.at - other.at)
    .map(part => ({ ...part, Part: lazy(() => part.load().then(Component => ({ default: Component }))) }))
  return parts
    .filter(({ rail = false }) => rail === inRail)
    .map(({ at, Part }) => (
      <Suspense key={at}>
        <Part {...props} />
      </Suspense>
    ))
}
