import {
  observeWindowOffset,
  observeWindowRect,
  useVirtualizer,
  type VirtualizerOptions,
  windowScroll,
} from '@tanstack/react-virtual'
import { Fragment, type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { mergeClasses } from './merge-classes'
import { AnimatedList } from './motion'
import { documentScroller, nearestScroller } from './nearest-scroller'
import { useIsPrinted } from './use-is-printed'
import { withFocusedRow } from './with-focused-row'

interface ListProps<Item> {
  items: Item[]
  keyOf(item: Item): string
  render(item: Item, index: number): ReactNode
  className?: string
  itemClassName?: string
  /** a line between rows */
  divided?: boolean
  role?: string
}

interface VirtualListProps<Item> extends ListProps<Item> {
  /** lets the rows of a short list grow in and shrink away */
  animate?: boolean
  /** px between rows that don't */
  gap?: number
  /** px of a row that hasn't been measured */
  estimate?: number
  /** the row with the keyboard's focus, which a long list brings into view */
  focusKey?: string
}

/** From here on only the rows near what is in view are drawn. */
const LONG = 60
const BEYOND_VIEW = 8

/** A list that may grow long; what scrolls the page scrolls it too. */
export function VirtualList<Item>({
  animate = true,
  gap = 0,
  estimate = 64,
  focusKey,
  ...list
}: VirtualListProps<Item>) {
  if (list.items.length >= LONG)
    return <LongList {...list} gap={gap} estimate={estimate} focusKey={focusKey} />
  return animate ? <MovingList {...list} /> : <PlainList {...list} gap={gap} />
}

function MovingList<Item>({ role, className, ...list }: ListProps<Item>) {
  const { items, keyOf, render } = list
  const rows = { items, keyOf, render, itemClassName: rowLook(list) }
  if (!role) return <AnimatedList {...rows} className={className} />
  return (
    <div role={role} className={className}>
      <AnimatedList {...rows} />
    </div>
  )
}

function PlainList<Item>({ role, className, gap, ...list }: ListProps<Item> & { gap: number }) {
  const { items, keyOf, render } = list
  const look = rowLook(list)
  return (
    <div role={role} className={mergeClasses(gap > 0 && 'flex flex-col', className)} style={{ gap }}>
      {items.map((item, index) => {
        const row = render(item, index)
        if (!look) return <Fragment key={keyOf(item)}>{row}</Fragment>
        return (
          <div key={keyOf(item)} className={look}>
            {row}
          </div>
        )
      })}
    </div>
  )
}

const rowLook = ({ divided, itemClassName }: { divided?: boolean; itemClassName?: string }) =>
  mergeClasses(divided && 'border-line border-t first:border-t-0', itemClassName)

interface LongListProps<Item> extends ListProps<Item> {
  gap: number
  estimate: number
  focusKey?: string
}

function LongList<Item>({
  items,
  keyOf,
  render,
  className,
  itemClassName,
  divided,
  gap,
  role,
  estimate,
  focusKey,
}: LongListProps<Item>) {
  const frame = useRef<HTMLDivElement>(null)
  const { scroller, above } = useScroller(frame)
  const isPrinted = useIsPrinted()
  const rows = useVirtualizer<Element, HTMLDivElement>({
    count: items.length,
    getScrollElement: () => scroller ?? null,
    estimateSize: () => estimate,
    getItemKey: index => keyOf(items[index] as Item),
    overscan: BEYOND_VIEW,
    rangeExtractor: isPrinted ? wholeList : withFocusedRow(frame),
    scrollMargin: above,
    gap,
    ...(isDocument(scroller) && AS_WINDOW),
  })
  const drawn = rows.getVirtualItems()

  const showRow = useEffectEvent((key: string) => {
    const index = items.findIndex(item => keyOf(item) === key)
    if (index >= 0 && !drawn.some(row => row.index === index)) rows.scrollToIndex(index, { align: 'auto' })
  })
  useEffect(() => {
    if (scroller && focusKey) showRow(focusKey)
  }, [scroller, focusKey])

  return (
    <div role={role} className={className}>
      <div ref={frame} className="relative print:h-auto!" style={{ height: rows.getTotalSize() }}>
        {drawn.map(({ key, index, start }) => (
          <div
            key={key}
            ref={rows.measureElement}
            data-index={index}
            className={mergeClasses(
              'absolute inset-x-0 top-0 print:static print:transform-none!',
              divided && index > 0 && 'border-line border-t',
              itemClassName,
            )}
            style={{ transform: `translateY(${start - above}px)` }}
          >
            {render(items[index] as Item, index)}
          </div>
        ))}
      </div>
    </div>
  )
}

/** What scrolls a list, and how much of its content stands above the list. */
function useScroller(list: { current: Element | null }) {
  const [scroller, setScroller] = useState<Element>()
  const [above, setAbove] = useState(0)
  useLayoutEffect(() => {
    if (!list.current) return
    const scroller = nearestScroller(list.current)
    setScroller(scroller)
    const measure = () => {
      const edge = isDocument(scroller) ? 0 : scroller.getBoundingClientRect().top
      const top = list.current?.getBoundingClientRect().top ?? 0
      setAbove(Math.round(top - edge + scroller.scrollTop))
    }
    measure()
    const sizes = new ResizeObserver(measure)
    // what holds the list grows with all that stands above it; phones have the mark of pulling beside that
    const content = [...scroller.children].find(child => child.contains(list.current))
    sizes.observe(isDocument(scroller) ? document.body : (content ?? scroller))
    return () => sizes.disconnect()
  }, [list])
  return { scroller, above }
}

const wholeList = ({ count }: { count: number }) => Array.from({ length: count }, (_, index) => index)

const isDocument = (scroller?: Element) => scroller === documentScroller()

/** A document has its scroll events and its visible height from the window. */
const AS_WINDOW = {
  getScrollElement: () => window,
  observeElementRect: observeWindowRect,
  observeElementOffset: observeWindowOffset,
  scrollToFn: windowScroll,
} as unknown as Partial<VirtualizerOptions<Element, HTMLDivElement>>
