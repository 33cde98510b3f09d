import { mergeClasses } from '../ui/merge-classes'
import { PackIcon } from './pack-icon'

/** The sign of a pack, filled once it's added. */
export const PackTile = ({
  icon,
  isAdded,
  large = false,
}: {
  icon: string
  isAdded: boolean
  large?: boolean
}) => (
  <span
    className={mergeClasses(
      'grid size-10 shrink-0 place-items-center rounded-md bg-violet-soft text-violet-ink',
      large && 'size-12 rounded-lg',
      isAdded && 'bg-primary text-on-primary',
    )}
  >
    <PackIcon name={icon} className={large ? 'size-6' : 'size-5'} />
  </span>
)
