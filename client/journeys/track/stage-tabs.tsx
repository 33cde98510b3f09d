/*
 * Shows stages as a row of tabs, each with a bar for its progress. The selected id belongs to the
 * caller: clicks and keys only report through onChange, and the look follows when value changes.
 * Only the selected tab can be reached with Tab; from there the key handler on the row moves focus
 * and selection together.
 */
import type { ReactNode } from 'react'
import { percentOf } from '../../../model/numbers'
import { HScroll } from '../../ui/hscroll'
import { mergeClasses } from '../../ui/merge-classes'
import { placeAfter } from '../../ui/place-after'

interface StageTab {
  id: string
  label: string
  /**
   * Sits between label and bar in the code, but its order class puts it last; with stretch the
   * label takes order 1 and so comes under the bar.
   */
  detail?: ReactNode
  /** how much of it is done, from 0 to 1 */
  fill: number
  /** somebody is in it now */
  isCurrent: boolean
}

interface StageTabsProps {
  stages: StageTab[]
  /**
   * Undefined when no stage is selected.
   */
  value: string | undefined
  /**
   * Also called when a click or key lands on the tab that is already selected.
   */
  onChange(id: string): void
  /** all as wide as each other, over the whole width */
  stretch?: boolean
  className?: string
}

/** The stages of a journey, each with how far it is. */
export function StageTabs({ stages, value, onChange, stretch = false, className }: StageTabsProps) {
  return (
    <HScroll
      role="tablist"
      aria-label="Stages"
      snap={false}
      className={mergeClasses('flex gap-2', className)}
      onKeyDown={event => {
        // Counts from value and not from the focused element, and is -1 if no stage has that id.
        const place = stages.findIndex(({ id }) => id === value)
        // placeAfter turns the key into a place in the row. If no stage is there, the handler
        // leaves the key to the browser.
        const next = stages[placeAfter(event.key, place, stages.length)]
        if (!next) return
        // Only for keys that move to a tab, so that the browser does not scroll by them as well.
        event.preventDefault()
        // Tabs are found by their index among the children, so each stage must render exactly one
        // direct child, in the order of stages.
        const tabs = event.currentTarget.children as HTMLCollectionOf<HTMLElement>
        // A tab with tabIndex -1 can still take focus from code, so this need not wait for the new
        // value to be rendered.
        tabs[stages.indexOf(next)]?.focus()
        onChange(next.id)
      }}
    >
      {stages.map(({ id, label, detail, fill, isCurrent }, index) => (
        <button
          key={id}
          type="button"
          role="tab"
          aria-selected={id === value}
          tabIndex={id === value ? 0 : -1}
          onClick={() => onChange(id)}
          className={mergeClasses(
            'no-hit -outline-offset-2 flex shrink-0 flex-col gap-1.5 rounded-md px-2.5 py-2 text-left text-compact text-muted transition-colors hover:bg-hover',
            stretch && 'min-w-28 flex-1',
            isCurrent && 'text-violet-ink',
            id === value && 'bg-surface font-medium',
            id === value && !isCurrent && 'text-foreground',
          )}
        >
          <span className={mergeClasses('whitespace-nowrap', stretch && 'order-1 whitespace-normal')}>
            {label}
          </span>
          <span
            aria-hidden="true"
            className="h-1 w-full overflow-hidden rounded-full bg-[hsl(var(--chart-track))]"
          >
            <span
              className={mergeClasses(
                'vkx-grow-x block h-full rounded-full transition-[width] duration-700',
                isCurrent ? 'bg-violet' : 'bg-foreground/70',
              )}
              style={{ width: `${percentOf(fill, 1)}%`, animationDelay: `${index * 0.06}s` }}
            />
          </span>
          {detail && (
            <span className="order-2 flex flex-wrap items-center gap-x-2 font-normal text-muted text-xs">
              {detail}
            </span>
          )}
        </button>
      ))}
    </HScroll>
  )
}
