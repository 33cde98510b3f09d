/*
 * Renders one navigation row as a button inside a preview card. It keeps no state: the parent says
 * whether it is active, expanded or counted. The active mark sits on the button itself because the
 * preview card reads it there to skip the page that is open.
 */
import { ChevronRight, type LucideIcon } from 'lucide-react'
import { CountBadge } from '../../ui/badge'
import { mergeClasses } from '../../ui/merge-classes'
import { pages } from '../app/registry'
import { NavPreviewCard } from './nav-preview-card'

interface NavRowProps {
  id: string
  label: string
  icon?: LucideIcon
  badge?: number
  active?: boolean
  /** smaller, under an entry */
  sub?: boolean
  /** fetched ahead when somebody is about to press */
  page?: string
  /** the row opens what is under it */
  expanded?: boolean
  onClick(): void
}

/**
 * Leaving out expanded differs from false: undefined draws no chevron, false draws one pointing
 * right, and true turns it down.
 */
export function NavRow({
  id,
  label,
  icon: Icon,
  badge = 0,
  active = false,
  sub = false,
  page,
  expanded,
  onClick,
}: NavRowProps) {
  // A row without a page, such as one that only unfolds others, gets no handlers. Focus warms too,
  // so keyboard users gain the same head start.
  const warm = page ? () => pages.warmPage(page) : undefined
  return (
    <NavPreviewCard id={id} title={label}>
      <button
        type="button"
        aria-current={active ? 'page' : undefined}
        aria-expanded={expanded}
        onClick={onClick}
        onPointerEnter={warm}
        onFocus={warm}
        className={mergeClasses(
          'no-hit flex w-full items-center gap-2.5 rounded-md px-2.5 text-left text-muted transition-colors hover:bg-hover hover:text-foreground max-lg:h-11',
          sub ? 'h-[30px] pl-[34px] text-compact' : 'h-8 font-medium text-compact',
          active && 'bg-hover text-foreground',
        )}
      >
        {Icon && (
          <Icon className={mergeClasses('size-4 shrink-0', active && 'text-violet-ink')} aria-hidden="true" />
        )}
        <span className="min-w-0 grow truncate">{label}</span>
        <CountBadge n={badge} />
        {expanded !== undefined && (
          <ChevronRight
            aria-hidden="true"
            className={mergeClasses(
              'size-3.5 shrink-0 text-faint transition-transform',
              expanded && 'rotate-90',
            )}
          />
        )}
      </button>
    </NavPreviewCard>
  )
}
