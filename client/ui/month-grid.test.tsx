/*
 * Drives the month grid through a small page that keeps month and chosen day in its state, as the
 * grid itself keeps neither. The tests check which days the six weeks span, what a day says and
 * shows, and how months turn. Today is a fixed day, so nothing hangs on the clock.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { expect, test } from 'vitest'
import { MonthGrid } from './month-grid'
import { moveMonth } from './move-month'

const TODAY = '2025-03-07'
const item = (id: string) => ({ id, label: `VAT return ${id}`, dot: '', pill: '' })

/**
 * A pick changes only `sel`, while a move takes the whole view from `moveMonth`.
 */
function Calendar({ y, m }: { y: number; m: number }) {
  const [view, setView] = useState({ y, m, sel: TODAY, area: 'tax' })
  return (
    <MonthGrid
      {...view}
      today={TODAY}
      onPick={sel => setView({ ...view, sel })}
      onMove={step => setView(moveMonth(view, step, TODAY))}
      byDay={{ [TODAY]: ['1', '2', '3', '4', '5'].map(item), '2025-03-26': [item('6')] }}
      weekend={[5, 6]}
      holidays={{ '2025-03-26': 'Independence Day' }}
      say={items => `${items.length} due soon`}
    />
  )
}

/**
 * The header has buttons too; only those of days carry `data-day`.
 */
const days = () => screen.getAllByRole('button').filter(button => button.dataset.day)
const ends = () => [days()[0]?.dataset.day, days().at(-1)?.dataset.day]
const chosen = () => screen.queryByRole('button', { pressed: true })?.dataset.day

// Six days of February come before Saturday 1 March 2025; 1 February 2026 is itself a Sunday, so
// none come before it.
test.each([
  ['a 1st on a Saturday', 2025, 2, '2025-02-23', '2025-04-05'],
  ['a 1st on a Sunday', 2026, 1, '2026-02-01', '2026-03-14'],
])('%s: six weeks from Sunday', (_, y, m, first, last) => {
  render(<Calendar y={y} m={m} />)
  expect(ends()).toEqual([first, last])
})

test('a day tells its work and its holiday', () => {
  render(<Calendar y={2025} m={2} />)
  // The spoken name comes first in the text, so the pattern is tied to its end only.
  expect(screen.getByRole('button', { name: 'Fri 7 Mar 2025, 5 items: 5 due soon' }).textContent).toMatch(
    /7VAT return 1VAT return 2\+3 more$/,
  )
  expect(
    screen.getByRole('button', { name: 'Wed 26 Mar 2025, 1 item: 1 due soon, Independence Day' }),
  ).toBeTruthy()
})

test('months turn by buttons and arrow keys; the chosen day stays until Today', async () => {
  const user = userEvent.setup()
  render(<Calendar y={2025} m={0} />)
  await user.click(screen.getByRole('button', { name: 'Previous month' }))
  expect(screen.getByRole('heading').textContent).toBe('December 2024')

  await user.click(screen.getByRole('button', { name: 'Wed 1 Jan 2025' }))
  // December's grid ends on 11 January, so two weeks on from the 1st, the 15th, is out of its
  // reach and the month has to turn.
  await user.keyboard('{ArrowDown>2/}')
  expect(screen.getByRole('heading').textContent).toBe('January 2025')
  expect((document.activeElement as HTMLElement).dataset.day).toBe('2025-01-15')
  expect(chosen()).toBe('2025-01-01')

  await user.click(screen.getByRole('button', { name: 'Today' }))
  expect(screen.getByRole('heading').textContent).toBe('March 2025')
  expect(chosen()).toBe(TODAY)
})
