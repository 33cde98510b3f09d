import { type ComponentType, lazy, Suspense } from 'react'
import type { ProfilePart, ProfilePartProps } from '../core/client-module'
import { modules } from '../modules'

interface ShownPart extends ProfilePart {
  Part: ComponentType<ProfilePartProps>
}

let parts: ShownPart[] | undefined

/** What other modules keep about a person, for their profile. */
export function ProfileParts(props: ProfilePartProps) {
  parts ??= modules
    .flatMap(({ profile = [] }) => profile)
    .sort((one, other) => one.at - other.at)
    .map(part => ({ ...part, Part: lazy(() => part.load().then(Component => ({ default: Component }))) }))
  return parts.map(({ at, Part }) => (
    <Suspense key={at}>
      <Part {...props} />
    </Suspense>
  ))
}
