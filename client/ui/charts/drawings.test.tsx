/*
 * Renders the charts and checks what a reader or a screen reader gets from them: path geometry,
 * axis texts, roles, the tip's words and the calls to onPick. ResizeObserver is replaced before
 * each test by one that never reports a size. The path patterns therefore check exact heights but
 * leave the horizontal position open. Cleanup after each test matters because the helpers search
 * the whole document, where an earlier chart would be counted too.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { BarList } from './bar-list'
import { FunnelBars } from './funnel-bars'
import { Heatmap } from './heatmap'
import { MoneyFlow } from './money-flow'
import { ShareBar } from './share-bar'
import { StackedBars } from './stacked-bars'
import { Waterfall } from './waterfall'

beforeEach(() => {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      /**
       * Takes the call and never answers, so no resize reaches a chart in the middle of a test.
       */
      observe() {}
      disconnect() {}
    },
  )
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

/**
 * Queries anew at each call and keeps document order, which the comparisons with whole lists rely
 * on.
 */
const all = (selector: string) => [...document.querySelectorAll(selector)]
const texts = () => all('text').map(text => text.textContent)

test('a stack leaves out what is 0, and only its ends are round', () => {
  const series = [4, 0, 4].map((value, index) => ({ name: `s${index}`, color: 'red', values: [value] }))
  render(<StackedBars labels={['Jan']} series={series} />)
  const [lower, upper] = all('path').map(path => path.getAttribute('d') as string)
  expect(all('path')).toHaveLength(2)
  // 178 px high from 0 to 9: 4 end at 99 px, and the upper part begins 2 px above them.
  expect(lower).toMatch(/^M\d+ 178V99Q/)
  // The top is at 8 of 9, about 20 px from the upper edge, and the side stops at 24 to leave 4 px
  // for the round corner. The lower part's side runs all the way to 99, so its corner has no
  // radius.
  expect(upper).toMatch(/^M\d+ 97V24Q/)
})

test('what is below zero hangs from it', () => {
  render(<StackedBars labels={['Jan']} series={[{ name: 'Left', color: 'red', values: [-1234] }]} />)
  expect(texts()).toEqual(['−1.5K', '−1K', '−500', '0', 'Jan'])
  expect(all('[data-zero]')).toHaveLength(1)
  // With nothing above zero the zero line is the top edge, so the bar starts at 0 and runs down.
  // 1234 of 1500 on 178 px is about 146 px, and the side ends a corner short of that.
  expect(all('path')[0]?.getAttribute('d')).toMatch(/^M\d+ 0V14/)
})

test('a waterfall runs from level to level', () => {
  const steps = [
    { label: 'Opening', value: 100, total: true },
    { label: 'Loss', value: -150 },
    { label: 'Closing', value: -50, total: true },
  ]
  render(<Waterfall steps={steps} />)
  // Throws when nothing matches, so the lookup is itself the check of the spoken summary.
  screen.getByRole('img', { name: 'Waterfall: Opening 100, Loss −150, Closing −50' })
  expect(all('[data-step]').map(step => step.getAttribute('data-step'))).toEqual([
    'total',
    'decrease',
    'total',
  ])
  expect(all('[stroke-dasharray]')).toHaveLength(1)
  expect(texts().slice(0, 5)).toEqual(['−100', '−50', '0', '50', '100'])
})

test('money out counts as such with and without a minus', () => {
  render(<MoneyFlow labels={['Jan', 'Feb']} inflow={[10, null]} outflow={[4, -4]} onPick={() => {}} />)
  // January is 10 − 4 = 6. In February the missing inflow counts as 0 and the −4 as 4 going out,
  // which gives −4 and not 4.
  expect(all('[data-net]').map(net => net.getAttribute('data-net'))).toEqual(['6', '-4'])
  fireEvent.focus(screen.getByRole('button', { name: 'Jan' }))
  // textContent joins the parts without spaces: the period, then each amount followed by its name.
  expect(screen.getByRole('status').textContent).toBe('Jan10Money in−4Money out+6Net')
})

test('a finger reads a column before it opens it', () => {
  const onPick = vi.fn()
  render(<MoneyFlow labels={['Jan']} inflow={[10]} outflow={[4]} onPick={onPick} />)
  const column = screen.getByRole('button', { name: 'Jan' })
  const press = (pointerType: string) => {
    // A MouseEvent has no pointerType of its own, so it is put on the event by hand for the chart
    // to tell a finger from a mouse.
    fireEvent(column, Object.assign(new MouseEvent('pointerdown', { bubbles: true }), { pointerType }))
    fireEvent.click(column)
  }
  // The first tap shows the column's numbers without calling onPick; the second on the same column
  // calls it.
  press('touch')
  expect(screen.getByRole('status').textContent).toContain('Jan')
  expect(onPick).not.toHaveBeenCalled()
  press('touch')
  expect(onPick).toHaveBeenCalledOnce()
})

test('the arrow keys and Enter pick a cell of a heat map', () => {
  const onPick = vi.fn()
  render(
    <Heatmap
      title="Visits"
      rows={['Sat', 'Sun']}
      cols={['9', '10']}
      values={[
        [1, 2],
        [0, 4],
      ]}
      onPick={onPick}
    />,
  )
  const map = screen.getByRole('group', { name: 'Visits' })
  // The first arrow just lands on the top left cell. The second moves to Sun, the third to column
  // 10, the fourth is held at the last column, and Enter picks row 1, column 1.
  for (const key of ['ArrowDown', 'ArrowDown', 'ArrowRight', 'ArrowRight', 'Enter'])
    fireEvent.keyDown(map, { key })
  // The title "Sun · 10" followed directly by the cell's value 4.
  expect(screen.getByRole('status').textContent).toBe('Sun · 104')
  expect(onPick).toHaveBeenCalledWith(1, 1)
  // The largest value is 4, so 1, 2, 0 and 4 are shares of 0.25, 0.5, 0 and 1, which give the
  // shades 2, 3, 0 and 6.
  expect(all('rect').map(cell => cell.getAttribute('fill'))).toEqual(
    [2, 3, 0, 6].map(shade => `var(--s${shade})`),
  )
})

// The first funnel stage is 0, so the share that reached the next one can't be worked out and a
// dash stands in its place.
test('lists say when there is nothing, and divide by nothing unharmed', () => {
  render(
    <>
      <BarList rows={[]} />
      <ShareBar segs={[{ key: 'a', label: 'Late', count: 0 }]} />
      <FunnelBars stages={[0, 3].map((value, index) => ({ key: `${index}`, label: `${index}`, value }))} />
    </>,
  )
  screen.getByText('Nothing to show yet.')
  screen.getByRole('img', { name: 'Nothing yet' })
  screen.getByText('– moved on')
})
