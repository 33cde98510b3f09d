import type { ReactNode } from 'react'

/** What to do, one thing after the other. */
export const StepList = ({ items }: { items: ReactNode[] }) => (
  <ol className="grid gap-3 text-sm">
    {items.map((item, place) => (
      <li key={place} className="flex gap-3">
        <span
          aria-hidden="true"
          className="num grid size-6 shrink-0 place-items-center rounded-full bg-violet-soft font-semibold text-violet-ink text-xs"
        >
          {place + 1}
        </span>
        <span className="min-w-0 pt-0.5">{item}</span>
      </li>
    ))}
  </ol>
)
