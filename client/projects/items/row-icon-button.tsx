import type { LucideIcon } from 'lucide-react'
import type { MouseEvent } from 'react'

interface RowIconButtonProps {
  icon: LucideIcon
  /** also its tooltip */
  label: string
  onClick(event: MouseEvent): void
}

/** A small thing to do with a row, without opening it. */
export const RowIconButton = ({ icon: Icon, label, onClick }: RowIconButtonProps) => (
  <button
    type="button"
    aria-label={label}
    title={label}
    onClick={event => {
      event.stopPropagation()
      onClick(event)
    }}
    onKeyDown={event => event.stopPropagation()}
    className="grid size-7 place-items-center rounded-sm text-muted hover:bg-hover hover:text-foreground"
  >
    <Icon className="size-4" aria-hidden="true" />
  </button>
)
