/*
 * Lays out one titled block of the item page, with room beside the title and an optional plus
 * button at the right end.
 */
import { Plus } from 'lucide-react'
import type { ReactNode } from 'react'

interface ItemSectionProps {
  title: string
  /** beside the title */
  aside?: ReactNode
  /** what its plus button does */
  add?: { label: string; onClick(): void } | undefined
  tour?: string
  children: ReactNode
}

/**
 * The title also names the section for screen readers. The plus is an icon hidden from them, so
 * add.label has to say what it does.
 */
export const ItemSection = ({ title, aside, add, tour, children }: ItemSectionProps) => (
  <section aria-label={title} data-tour={tour} className="mt-7">
    <div className="mb-2 flex min-h-7 items-center gap-2">
      <h2 className="font-semibold text-sm">{title}</h2>
      {aside}
      {add && (
        <button
          type="button"
          aria-label={add.label}
          title={add.label}
          onClick={add.onClick}
          className="hit ml-auto grid size-7 place-items-center rounded-sm text-muted hover:bg-hover hover:text-foreground"
        >
          <Plus className="size-4" aria-hidden="true" />
        </button>
      )}
    </div>
    {children}
  </section>
)
