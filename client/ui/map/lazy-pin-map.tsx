/*
 * Loads the map on demand and holds its place with a skeleton of the same classes meanwhile.
 */
import { lazy, Suspense } from 'react'
import { mergeClasses } from '../merge-classes'
import { Skeleton } from '../skeletons'
import type { PinMapProps } from './pin-map'

/**
 * lazy expects a default export, so the named one is wrapped.
 */
const PinMap = lazy(() => import('./pin-map').then(({ PinMap }) => ({ default: PinMap })))

/** Its code comes when the first map is shown. */
export function LazyPinMap(props: PinMapProps) {
  return (
    <Suspense fallback={<Skeleton className={mergeClasses('w-full rounded-lg', props.className)} />}>
      <PinMap {...props} />
    </Suspense>
  )
}
