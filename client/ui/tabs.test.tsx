/*
 * Drives a strip of four tabs with simulated keys and clicks. Tabs keeps no choice of its own, so
 * a small wrapper holds it in state: a press has to go out through onChange and come back as value
 * before a test sees it. Global stubs are set before a test and taken away after it.
 */
import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Tabs } from './tabs'

beforeEach(() =>
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  ),
)
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

function Strip({ role }: { role?: 'radiogroup' }) {
  const [value, setValue] = useState('day')
  const tabs = [
    { id: 'day', label: 'Day', count: 0 },
    { id: 'week', label: 'Week', disabled: true },
    { id: 'month', label: 'Month', badge: 100 },
    { id: 'year', label: 'Year' },
  ]
  return <Tabs role={role} tabs={tabs} value={value} onChange={setValue} />
}

// Week is disabled, so ArrowRight goes from Day to Month; ArrowDown wraps from Year to Day, and
// ArrowLeft back again. Names are whole text contents: a count of 0 still shows, as Day0, and a
// badge of 100 reads 99+.
test('keys choose the next tab that can be chosen, and go round', async () => {
  render(<Strip />)
  await userEvent.tab()
  for (const [key, name] of [
    ['ArrowRight', 'Month99+'],
    ['End', 'Year'],
    ['ArrowDown', 'Day0'],
    ['ArrowLeft', 'Year'],
    ['Home', 'Day0'],
  ]) {
    await userEvent.keyboard(`{${key}}`)
    const chosen = screen.getByRole('tab', { selected: true })
    expect([key, chosen.textContent, chosen === document.activeElement]).toEqual([key, name, true])
  }
  // The strip is a single stop for Tab, so the second press leaves it.
  await userEvent.tab()
  expect(document.activeElement).toBe(document.body)
})

test('as a choice of one, its parts are radio buttons', async () => {
  render(<Strip role="radiogroup" />)
  await userEvent.click(screen.getByRole('radio', { name: /Month/ }))
  expect(screen.getByRole('radio', { checked: true }).textContent).toBe('Month99+')
})
