/*
 * Draws one choice in the track picker as a button with an icon, a name, an optional second line
 * and a step count. It keeps no state; the picker passes in the mark and the click.
 */
import type { LucideIcon } from 'lucide-react'
import { plural } from '../../../../model/words'
import { mergeClasses } from '../../../ui/merge-classes'

interface RoleTrackRowProps {
  icon: LucideIcon
  name: string
  line?: string | undefined
  count: number
  isShown: boolean
  onPick(): void
}

/**
 * A row that isn't shown passes undefined, which leaves aria-current off entirely, where false
 * would be written out as an attribute.
 */
export const RoleTrackRow = ({ icon: Icon, name, line, count, isShown, onPick }: RoleTrackRowProps) => (
  <button
    type="button"
    aria-current={isShown || undefined}
    onClick={onPick}
    className={mergeClasses(
      'flex w-full items-center gap-2.5 rounded-md px-2 py-1.5 text-left text-sm transition-colors hover:bg-hover max-sm:py-2.5',
      isShown && 'bg-violet-soft hover:bg-violet-soft',
    )}
  >
    <Icon aria-hidden="true" className="size-4 shrink-0 text-muted" />
    <span className="min-w-0 grow">
      <span className="block truncate">{name}</span>
      {line && <span className="block truncate text-muted text-xs">{line}</span>}
    </span>
    <span className="num shrink-0 text-muted text-xs">{plural(count, 'step')}</span>
  </button>
)
