import { SectionSkeleton } from './skeletons'
import { ErrorState } from './states'

interface NotLoadedProps {
  error: string | undefined
  retry(): void
  /** how much is expected */
  rows?: number
  /** says what is on its way */
  label?: string
  title?: string
  compact?: boolean
}

/** In place of what is still on its way, or didn't come. */
export const NotLoaded = ({ rows, label, ...failure }: NotLoadedProps) =>
  failure.error ? <ErrorState {...failure} /> : <SectionSkeleton rows={rows} label={label} />
