/*
 * Lays out cards in a grid, each of them one large button with an icon, a title, a short text and
 * a status line. ConnectorCards sets a heading over a CardGrid, and the grid's StaggerList is the
 * parent for the StaggerItem that each card is wrapped in. Nothing is held here: what a press does
 * and whether it is possible come in as button props.
 */
import { ChevronRight } from 'lucide-react'
import type { ComponentProps, ReactNode } from 'react'
import { mergeClasses } from './merge-classes'
import { StaggerItem, StaggerList } from './motion'
import { StatusDot, type StatusTone } from './status-dot'

/**
 * The button's own title is left out because the name here means the visible heading, and it
 * doesn't reach the button as a tooltip. Other props such as onClick and disabled are passed on;
 * disabled also removes the arrow and the hover effects.
 */
interface ConnectorCardProps extends Omit<ComponentProps<'button'>, 'children' | 'title'> {
  icon: ReactNode
  title: string
  blurb: string
  /**
   * The text is cut to one line, with the whole of it in a tooltip. Only the warn tone colours the
   * words; any other shows in the dot alone.
   */
  status: { tone: StatusTone; text: string }
  tour?: string | undefined
}

/** An outside tool with how it stands; disabled while it can't be connected. */
export const ConnectorCard = ({
  icon,
  title,
  blurb,
  status,
  tour,
  className,
  ...button
}: ConnectorCardProps) => (
  <StaggerItem className="flex">
    <button
      type="button"
      data-tour={tour}
      {...button}
      className={mergeClasses(
        'no-hit group flex min-h-37 w-full gap-3 rounded-lg border border-line bg-card p-4 text-left transition-[border-color,box-shadow]',
        'enabled:hover:border-line-strong enabled:hover:shadow-raised disabled:cursor-default',
        className,
      )}
    >
      {icon}
      <span className="flex min-w-0 grow flex-col self-stretch">
        <span className="flex items-center gap-1 font-medium text-reading">
          {title}
          {!button.disabled && (
            <ChevronRight
              aria-hidden="true"
              className="-translate-x-1 size-4 text-muted opacity-0 transition-[translate,opacity] group-hover:translate-x-0 group-hover:opacity-100 group-focus-visible:translate-x-0 group-focus-visible:opacity-100"
            />
          )}
        </span>
        <span className="mt-1 text-compact text-muted">{blurb}</span>
        <span className="mt-auto flex min-w-0 items-center gap-2 pt-3 text-compact">
          <StatusDot tone={status.tone} />
          <span
            title={status.text}
            className={mergeClasses('truncate', status.tone === 'warn' ? 'text-warn' : 'text-muted')}
          >
            {status.text}
          </span>
        </span>
      </span>
    </button>
  </StaggerItem>
)

/** Cards of one kind under their name. */
export const ConnectorCards = ({
  title,
  tour,
  children,
}: {
  title: string
  /**
   * Marks the whole section, apart from the mark that each card can carry.
   */
  tour?: string | undefined
  children: ReactNode
}) => (
  <section data-tour={tour} className="mt-8">
    <h2 className="mb-3 font-medium text-compact text-muted">{title}</h2>
    <CardGrid>{children}</CardGrid>
  </section>
)

/**
 * Also usable without a heading. It has one column on phones, two from sm and three from lg.
 */
export const CardGrid = ({ children }: { children: ReactNode }) => (
  <StaggerList className="grid grid-cols-1 gap-3 sm:grid-cols-2 lg:grid-cols-3">{children}</StaggerList>
)
