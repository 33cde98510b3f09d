/*
 * Tests which rows the virtual list draws, how it treats the focused row, and which element counts
 * as its scroller. Sizes are faked for all elements alike, so the expected rows follow from ROW
 * and VIEW by arithmetic. The setup before each test also collects what gets observed for size
 * changes.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nearestScroller } from './nearest-scroller'
import { VirtualList } from './virtual-list'

const [ROW, VIEW] = [64, 640]

let observed: Element[]

beforeEach(() => {
  observed = []
  // Its callback is never called, so positions come from direct measuring alone; the list of
  // observed elements is all it yields.
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe(element: Element) {
        observed.push(element)
      }
      unobserve() {}
      disconnect() {}
    },
  )
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockReturnValue(ROW)
  vi.spyOn(Element.prototype, 'clientHeight', 'get').mockReturnValue(VIEW)
})
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
})

const rows = () => screen.getAllByRole('listitem').map(({ textContent }) => textContent)
const numbers = (count: number) => Array.from({ length: count }, (_, index) => String(index))

function Numbers({ count, focusKey }: { count: number; focusKey?: string }) {
  return (
    <div data-testid="page" style={{ overflowY: 'auto' }}>
      <VirtualList
        role="list"
        items={numbers(count)}
        keyOf={number => number}
        render={number => <p role="listitem">{number}</p>}
        animate={false}
        focusKey={focusKey}
      />
    </div>
  )
}

test('a short list is drawn whole, a long one only near what is in view', () => {
  const { rerender } = render(<Numbers count={59} />)
  expect(rows()).toHaveLength(59)
  rerender(<Numbers count={500} />)
  // 640 / 64 gives 10 rows in view, and 8 more are drawn beyond them; at the top there are none
  // before, so 0 to 17.
  expect(rows()).toEqual(numbers(VIEW / ROW + 8))
})

test('the row with the focus stays, however far others scroll by', async () => {
  render(<Numbers count={500} />)
  const focused = screen.getByText('2')
  focused.tabIndex = 0
  focused.focus()
  const page = screen.getByTestId('page')
  page.scrollTop = 300 * ROW
  await act(async () => page.dispatchEvent(new Event('scroll')))
  // Row 300 is the first in view and 8 are drawn before it, hence 292. Row 2 comes first because
  // the focused row is sorted in by index.
  expect(rows().slice(0, 2)).toEqual(['2', '292'])
  expect(document.activeElement).toBe(focused)
})

test('the row with the focus is scrolled into view, unless it is there', async () => {
  const { rerender } = render(<Numbers count={500} focusKey="12" />)
  const scrollTo = vi.fn()
  const page = screen.getByTestId('page')
  page.scrollTo = scrollTo
  // The virtualizer caps its target at scrollHeight less clientHeight; 32000 - 640 leaves room for
  // the 5760 expected below.
  vi.spyOn(page, 'scrollHeight', 'get').mockReturnValue(500 * ROW)
  // No item has this key, so its index is -1 and nothing scrolls.
  await act(async () => rerender(<Numbers count={500} focusKey="nobody" />))
  expect(scrollTo).not.toHaveBeenCalled()
  await act(async () => rerender(<Numbers count={500} focusKey="99" />))
  // Row 99 ends at 100 * 64 = 6400; less the view of 640, that puts it at the lower edge.
  expect(scrollTo).toHaveBeenCalledWith(expect.objectContaining({ top: 100 * ROW - VIEW }))
})

test('a long list notices what grows above it, also beside something else that scrolls along', () => {
  render(
    <div style={{ overflowY: 'auto' }}>
      <i />
      <section>
        <VirtualList items={numbers(500)} keyOf={String} render={number => <p role="listitem">{number}</p>} />
      </section>
    </div>,
  )
  expect(observed).toContain(document.querySelector('section'))
})

test('what scrolls an element is the first that overflows, else the first that may', () => {
  document.body.innerHTML = `
    <main style="overflow-y: auto"><div style="overflow-y: scroll"><div style="overflow-y: hidden">
      <p></p>
    </div></div></main>`
  const [main, inner, row] = ['main', 'main > div', 'p'].map(name => document.querySelector(name) as Element)
  // Nothing overflows yet, so the nearest one with a scrolling style wins; the hidden one is
  // passed over.
  expect(nearestScroller(row as Element)).toBe(inner)
  vi.spyOn(main as Element, 'scrollHeight', 'get').mockReturnValue(VIEW + 2)
  // 642 against a height of 640 makes main overflow, which outranks the nearer one that doesn't.
  expect(nearestScroller(row as Element)).toBe(main)
  expect(nearestScroller(main as Element)).toBe(document.documentElement)
})
