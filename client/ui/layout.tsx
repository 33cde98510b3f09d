import { type ComponentProps, Fragment, type ReactNode } from 'react'
import { InfoTip } from './info-tip'
import { mergeClasses } from './merge-classes'

interface SectionProps {
  title?: ReactNode
  aside?: ReactNode
  info?: ReactNode
  /** the name a guided tour points at */
  tour?: string
  children: ReactNode
}

export function Section({ title, aside, info, tour, children }: SectionProps) {
  return (
    <section data-tour={tour} className="mb-10">
      {(title || aside) && (
        <div className="mb-3 flex items-center gap-1">
          <h2 className="font-semibold text-base">{title}</h2>
          {info && <InfoTip>{info}</InfoTip>}
          {aside && (
            <span className="ml-auto text-compact text-muted [&>button]:whitespace-nowrap">{aside}</span>
          )}
        </div>
      )}
      {children}
    </section>
  )
}

export function Card({
  children,
  className,
  tour,
}: {
  children: ReactNode
  className?: string
  tour?: string
}) {
  return (
    <div
      data-tour={tour}
      className={mergeClasses(
        // a line that fills the card has its focus ring inside, where it isn't cut off
        'overflow-clip rounded-lg border border-line bg-card [&_.no-hit]:-outline-offset-2',
        className,
      )}
    >
      {children}
    </div>
  )
}

/** One line of a card; a button when it leads somewhere. */
export function Row({
  active = false,
  className,
  onClick,
  ...rest
}: ComponentProps<'button'> & { active?: boolean }) {
  const look = mergeClasses(
    'no-hit flex w-full items-center gap-3 border-line border-t px-4 py-3 text-left first:border-t-0',
    onClick && 'transition-colors hover:bg-hover active:bg-hover',
    active && 'bg-violet-soft',
    className,
  )
  if (onClick) return <button type="button" {...rest} onClick={onClick} className={look} />
  return <div {...(rest as ComponentProps<'div'>)} className={look} />
}

/** Small facts in a line; what is missing leaves no gap. */
export function MetaLine({ items, className }: { items: ReactNode[]; className?: string }) {
  const shown = items.filter(item => item != null && item !== false && item !== '')
  if (!shown.length) return null
  return (
    <p className={mergeClasses('text-compact text-muted', className)}>
      {shown.map((item, index) => (
        <Fragment key={index}>
          {/* the spaces are heard, or two facts would be one word */}
          {index > 0 && (
            <>
              {' '}
              <span aria-hidden="true">·</span>{' '}
            </>
          )}
          {item}
        </Fragment>
      ))}
    </p>
  )
}

interface RailLayoutProps {
  children: ReactNode
  rail: ReactNode
  /** false for one that is higher than the window: nobody would see its end */
  stays?: boolean
  className?: string
}

/** The main content, with a side rail that stays in view where both have room: a peek is narrow on any screen. */
export function RailLayout({ children, rail, stays = true, className }: RailLayoutProps) {
  return (
    <div className="@container">
      <div
        className={mergeClasses(
          'grid items-start gap-x-10 gap-y-8 xl:@3xl:grid-cols-[minmax(0,1fr)_360px] 2xl:@3xl:grid-cols-[minmax(0,1fr)_400px]',
          className,
        )}
      >
        <div className="min-w-0">{children}</div>
        <div className={mergeClasses('min-w-0', stays && 'xl:@3xl:sticky xl:@3xl:top-6')}>{rail}</div>
      </div>
    </div>
  )
}
