import type { ReactNode } from 'react'
import { RadioCard } from '../../ui/form/radio-card'
import { mergeClasses } from '../../ui/merge-classes'

interface LeadAnswerCardProps {
  on: boolean
  label: string
  hint?: string
  /** for the one question that a whole screen asks */
  big?: boolean
  tall?: boolean
  /** on large screens, of a big one */
  icon?: ReactNode
  onClick(): void
}

/** One of a few answers that need a word more; they stand in a radio group. */
export function LeadAnswerCard({
  on,
  label,
  hint,
  big = false,
  tall = false,
  icon,
  onClick,
}: LeadAnswerCardProps) {
  if (!big) return <RadioCard on={on} onClick={onClick} title={label} desc={hint} />
  return (
    <button
      type="button"
      role="radio"
      aria-checked={on}
      onClick={onClick}
      className={mergeClasses(
        'no-hit flex min-h-[72px] w-full items-center gap-3 rounded-lg border border-line-strong bg-card px-4 py-3 text-left transition-colors hover:bg-hover lg:min-h-28',
        tall && 'min-h-[88px]',
        on && 'border-violet bg-violet-soft ring-1 ring-violet hover:bg-violet-soft',
      )}
    >
      {icon && (
        <span aria-hidden="true" className="hidden text-muted lg:block">
          {icon}
        </span>
      )}
      <span className="min-w-0 grow">
        <span className="block font-medium text-reading">{label}</span>
        {hint && <span className="mt-0.5 block text-compact text-muted">{hint}</span>}
      </span>
      <span
        className={mergeClasses(
          'grid size-5 shrink-0 place-items-center rounded-full border border-line-strong',
          on && 'border-violet',
        )}
      >
        {on && <span className="size-2.5 rounded-full bg-violet" />}
      </span>
    </button>
  )
}
