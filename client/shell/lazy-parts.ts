import { type ComponentType, lazy } from 'react'
import { byPlace } from './navigation/navigation'

/** What the modules bring to a screen, in the order of its places; each is fetched when it's first drawn. */
export const lazyParts = <Part extends { at: number }, Props>(
  parts: (Part & { load(): Promise<ComponentType<Props>> })[],
) =>
  parts.sort(byPlace).map(part => ({
    ...part,
    Part: lazy(() => part.load().then(Component => ({ default: Component }))),
  }))
