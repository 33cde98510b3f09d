import { lazy, Suspense, useState } from 'react'
import { useAppEvent } from '../../core/app-events'

const YearStory = lazy(() => import('./year-story').then(({ YearStory }) => ({ default: YearStory })))

/** Shows the year in review from whatever page somebody asks for it. */
export function YearStoryHost() {
  const [open, setOpen] = useState(false)
  useAppEvent('vkx:year', () => setOpen(true))
  return <Suspense>{open && <YearStory onClose={() => setOpen(false)} />}</Suspense>
}
