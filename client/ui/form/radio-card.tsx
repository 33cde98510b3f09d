import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Badge } from '../badge'
import { mergeClasses } from '../merge-classes'

interface RadioCardProps {
  on: boolean
  onClick(): void
  title: ReactNode
  desc?: ReactNode
  badge?: ReactNode
  /** stands first, and the dot at the end */
  icon?: LucideIcon
  disabled?: boolean
}

/** One of a few choices that need a sentence each. */
export function RadioCard({ on, onClick, title, desc, badge, icon, disabled }: RadioCardProps) {
  return (
    <button
      type="button"
      role="radio"
      aria-checked={on}
      disabled={disabled}
      onClick={onClick}
      className={mergeClasses(
        'no-hit flex w-full items-start gap-3 rounded-lg border border-line-strong bg-card px-4 py-3 text-left transition-colors enabled:hover:bg-hover disabled:cursor-not-allowed',
        on && 'border-violet bg-violet-soft ring-1 ring-violet hover:bg-violet-soft',
      )}
    >
      {icon ? <Tile icon={icon} on={on} /> : <Dot on={on} />}
      <span className="min-w-0 grow">
        <span className="flex flex-wrap items-center gap-2 font-medium text-sm">
          {title}
          {badge && (
            <Badge tone="violet" className={on ? 'bg-card' : ''}>
              {badge}
            </Badge>
          )}
        </span>
        {desc && <span className="mt-0.5 block text-compact text-muted">{desc}</span>}
      </span>
      {icon && <Dot on={on} />}
    </button>
  )
}

const Tile = ({ icon: Icon, on }: { icon: LucideIcon; on: boolean }) => (
  <span
    className={mergeClasses(
      'grid size-9 shrink-0 place-items-center rounded-md bg-surface text-muted',
      on && 'bg-violet text-on-violet',
    )}
  >
    <Icon aria-hidden="true" className="size-4.5" />
  </span>
)

const Dot = ({ on }: { on: boolean }) => (
  <span
    className={mergeClasses(
      'mt-0.5 grid size-4 shrink-0 place-items-center rounded-full border border-line-strong',
      on && 'border-violet',
    )}
  >
    {on && <span className="size-2 rounded-full bg-violet" />}
  </span>
)
