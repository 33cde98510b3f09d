/*
 * Provides the frame of a report: titled sections, grids for charts, and the tabs, notes and links
 * that go with them. Vertical spacing depends on what comes before an element, so the order of
 * siblings and the attributes that the class names look for are part of the layout.
 */
import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { InfoTip } from '../info-tip'
import { mergeClasses } from '../merge-classes'
import { MoreLinkButton } from '../more-link-button'
import { Tabs } from '../tabs'

interface ChartGridProps {
  cols?: 2 | 3
  children: ReactNode
  className?: string
}

/**
 * The attribute data-chart-grid is needed for spacing: a grid gets its top margin only right after
 * a section or an element with that attribute. The min-w-0 on the children lets a wide chart
 * shrink instead of stretching its column.
 */
export function ChartGrid({ cols = 2, children, className }: ChartGridProps) {
  return (
    <div
      data-chart-grid=""
      className={mergeClasses(
        'grid gap-5 *:min-w-0 [:is(section,[data-chart-grid])+&]:mt-5',
        cols === 3 ? 'md:grid-cols-2 xl:grid-cols-3' : 'lg:grid-cols-2',
        className,
      )}
    >
      {children}
    </div>
  )
}

interface ChartSectionProps {
  /**
   * With info set this should be plain text, as it is turned into a string for the button's label:
   * "Sales" gives "About sales".
   */
  title: ReactNode
  desc?: ReactNode
  /** waits behind a button beside the title */
  info?: string
  action?: ReactNode
  children: ReactNode
  className?: string
  id?: string
  /** the name a guided tour points at */
  tour?: string
}

/**
 * The large top margin shrinks for a first child and right after a header, where there is no
 * earlier section to keep apart from.
 */
export function ChartSection(props: ChartSectionProps) {
  const { title, desc, info, action, children, className, id, tour } = props
  return (
    <section id={id} data-tour={tour} className={mergeClasses('mt-12 first:mt-1 [header+&]:mt-1', className)}>
      <header className="mb-4">
        <div className="flex flex-wrap items-center justify-between gap-x-6 gap-y-2">
          <div className="flex items-center gap-1">
            <h2 className="font-semibold text-base">{title}</h2>
            {info && <InfoTip label={`About ${String(title).toLowerCase()}`}>{info}</InfoTip>}
          </div>
          {action}
        </div>
        {desc && <p className="text-muted text-sm">{desc}</p>}
      </header>
      <div className="space-y-5">{children}</div>
    </section>
  )
}

/** Leads on from a section or a chart. */
export const MoreLink = MoreLinkButton

/**
 * NoInfer leaves value as the only place the type is inferred from, so an item with an id outside
 * it is a type error and doesn't widen it.
 */
interface SegmentedTabsProps<Value extends string> {
  value: Value
  onChange(value: NoInfer<Value>): void
  items: [value: NoInfer<Value>, label: string][]
  label: string
}

/**
 * The cast relies on Tabs passing back one of the ids it was given, which come from items.
 */
export const SegmentedTabs = <Value extends string>({
  value,
  onChange,
  items,
  label,
}: SegmentedTabsProps<Value>) => (
  <Tabs
    size="sm"
    label={label}
    value={value}
    onChange={id => onChange(id as Value)}
    tabs={items.map(([id, text]) => ({ id, label: text }))}
  />
)

/**
 * The icon is renamed because JSX takes a lowercase tag for an HTML element.
 */
export const ChartNote = ({ icon: Icon, children }: { icon?: LucideIcon; children: ReactNode }) => (
  <div className="flex items-start gap-2.5 rounded-lg border border-line-strong border-dashed bg-card/50 px-4 py-3 text-compact text-muted">
    {Icon && <Icon size={18} strokeWidth={1.8} aria-hidden="true" className="shrink-0 text-faint" />}
    <div className="min-w-0">{children}</div>
  </div>
)
