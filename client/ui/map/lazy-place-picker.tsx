import { lazy, Suspense } from 'react'
import { mergeClasses } from '../merge-classes'
import { Skeleton } from '../skeletons'
import type { PlacePickerProps } from './place-picker-props'

const PlacePicker = lazy(() => import('./place-picker').then(({ PlacePicker }) => ({ default: PlacePicker })))

/** Maps are heavy: their code comes when the first one is shown. */
export function LazyPlacePicker(props: PlacePickerProps) {
  return (
    <Suspense fallback={<Skeleton className={mergeClasses('rounded-lg', props.className)} />}>
      <PlacePicker {...props} />
    </Suspense>
  )
}
