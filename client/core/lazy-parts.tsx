import { type ComponentType, lazy } from 'react'
import type { ClientModule } from './client-module'
import { LiveAreas } from './page-areas'
import { allModules } from './registered-modules'

interface Contribution<Props> {
  at: number
  load(): Promise<ComponentType<Props>>
}

/**
 * What the modules bring to a screen, in the order of its places; each is fetched when it's first drawn, and reads again
 * when something of its own module changed.
 */
export function lazyParts<Props extends object, Part extends Contribution<Props>>(
  partsOf: (module: ClientModule) => (Part & Contribution<Props>)[] | undefined,
) {
  return allModules()
    .flatMap(module => (partsOf(module) ?? []).map(part => ({ ...part, Part: livePart(module, part) })))
    .sort(byPlace)
}

function livePart<Props extends object>(module: ClientModule, part: Contribution<Props>) {
  const Part = lazy(() => part.load().then(Component => ({ default: Component as ComponentType<object> })))
  return (props: Props) => (
    <LiveAreas value={areasOf(module)}>
      <Part {...props} />
    </LiveAreas>
  )
}

/** The live areas that a module's screens show. */
export const areasOf = ({ name, areas = [name] }: ClientModule) => areas

/** What the modules bring stands in the order of its places. */
export const byPlace = (one: { at: number }, other: { at: number }) => one.at - other.at
