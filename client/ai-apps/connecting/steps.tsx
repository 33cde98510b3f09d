import type { ReactNode } from 'react'

/** What to do one after the other, in an app that isn't ours. */
export const Steps = ({ steps }: { steps: ReactNode[] }) => (
  <ol className="mt-5 space-y-2.5 text-sm [&_b]:font-semibold">
    {steps.map((step, place) => (
      <li key={place} className="flex items-baseline gap-3">
        <span className="num grid size-6 shrink-0 place-items-center rounded-full bg-violet-soft font-medium text-violet-ink text-xs">
          {place + 1}
        </span>
        <span className="min-w-0">{step}</span>
      </li>
    ))}
  </ol>
)
