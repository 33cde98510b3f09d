/*
 * Lays out name and value pairs as a description list, with a dot where a row has no icon.
 */
import type { LucideIcon } from 'lucide-react'

/**
 * The name doubles as the React key, so it must be unique within a list. With the icon optional,
 * pairs from Object.entries fit as they are.
 */
export type Detail = [name: string, value: string, icon?: LucideIcon]

/** What is known of a lead, line by line; what isn't leaves no gap. */
export const DetailRows = ({ rows }: { rows: Detail[] }) => (
  <dl className="grid gap-3">
    {rows.map(
      ([name, value, Icon]) =>
        value && (
          <div key={name} className="flex gap-3">
            <span className="mt-1 grid size-4 shrink-0 place-items-center text-muted" aria-hidden="true">
              {Icon ? <Icon className="size-4" /> : <span className="size-1.5 rounded-full bg-line-strong" />}
            </span>
            <div className="min-w-0">
              <dt className="text-muted text-xs">{name}</dt>
              <dd data-vexo-outside="" className="font-medium text-sm [overflow-wrap:anywhere]">
                {value}
              </dd>
            </div>
          </div>
        ),
    )}
  </dl>
)
