/*
 * Shows one figure with its label, an optional line below and optional art beside it. With an
 * onClick the whole card is a button, so the markup inside keeps to spans, which a button may
 * contain; controls of its own don't belong in it.
 */
import type { ReactNode } from 'react'
import { mergeClasses } from '../merge-classes'

interface StatCardProps {
  label: ReactNode
  value: ReactNode
  sub?: ReactNode
  /** a picture or a small chart */
  art?: ReactNode
  tone?: 'good' | 'warn' | 'bad' | undefined
  onClick?(): void
  className?: string
}

const TEXT = { good: 'text-good', warn: 'text-warn', bad: 'text-bad' }

export function StatCard({ label, value, sub, art, tone, onClick, className }: StatCardProps) {
  // The type is passed only to a button, where it prevents a click from submitting a surrounding
  // form.
  const Card = onClick ? 'button' : 'div'
  // The art gives way on small screens and also in a narrow card on a wide one, which the
  // container query measures.
  return (
    <Card
      {...(onClick && { type: 'button' })}
      onClick={onClick}
      className={mergeClasses(
        '@container flex w-full items-center justify-between gap-2 rounded-lg border border-line bg-card p-4 text-left md:p-5',
        onClick ? 'vkx-lift no-hit' : 'vkx-halo',
        className,
      )}
    >
      <span className="min-w-28 self-start">
        <span className="block text-compact text-muted">{label}</span>
        <span
          className={mergeClasses(
            'num mt-1 block font-semibold text-xl sm:text-[1.625rem] sm:leading-8',
            tone && TEXT[tone],
          )}
        >
          {value}
        </span>
        {sub && <span className="mt-1 block text-muted text-xs">{sub}</span>}
      </span>
      {art && (
        <span className="-mr-1 grid max-w-[45%] place-items-center max-sm:hidden @max-[172px]:hidden">
          {art}
        </span>
      )}
    </Card>
  )
}
