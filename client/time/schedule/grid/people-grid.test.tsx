/*
 * Walks through a small grid of two people and two days with the keyboard alone. It follows the
 * focus by label or text, from the one cell Tab reaches to the day heads and the names, and checks
 * that Enter on a name opens the person.
 */
import { render } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import { dayCoverage } from '../../../../model/time/day-coverage'
import type { ScheduleData } from '../../../../model/time/schedule'
import { indexSchedule } from '../../../../model/time/schedule-index'
import { fakeScreen } from '../../../core/testing'
import { gridItems } from './grid-items'
import { PeopleGrid } from './people-grid'

beforeEach(() => fakeScreen())
test('the grid is one stop for Tab; arrows go through its days, its names and its heads, and stop at the edges', async () => {
  const user = userEvent.setup()
  const onOpenPerson = vi.fn()
  // Both people point at the same cell for both days, and without groups their lines get the keys
  // 0 and 1.
  const index = indexSchedule({
    today: '2026-12-09',
    days: [{ d: '2026-12-08' }, { d: '2026-12-09' }],
    rows: ['Babul', 'Sumi'].map(name => ({ id: name, name, title: '', scope: 'full', c: [0, 0], gs: [] })),
    cells: [{ k: 'work', w: '09:00-18:00', m: 480 }],
    ...{ spans: [], marks: [], flags: [], types: [], pats: [], groups: [] },
  } as unknown as ScheduleData)
  render(
    <PeopleGrid
      index={index}
      items={gridItems(index, [0, 1], new Set())}
      coverage={dayCoverage(index, [0, 1])}
      view="week"
      maxHeight={600}
      onShowRows={vi.fn()}
      onOpenCell={vi.fn()}
      onOpenDay={vi.fn()}
      onToggleGroup={vi.fn()}
      onOpenPerson={onOpenPerson}
    />,
  )
  const focused = () =>
    document.activeElement?.getAttribute('aria-label') ?? document.activeElement?.textContent

  await user.tab()
  expect(focused()).toBe('Babul, Wed 9 Dec: 9:00–18:00')
  // The last key of each walk has nowhere to go: right of the last day, above the heads, left of
  // the name. The focus has to stay.
  for (const [keys, reached] of [
    ['{ArrowDown}{ArrowRight}', 'Sumi, Wed 9 Dec: 9:00–18:00'],
    ['{ArrowUp}{ArrowUp}{ArrowUp}', 'Wed 9 2 of 2 working'],
    ['{ArrowDown}{ArrowLeft}{ArrowLeft}{ArrowLeft}', 'Babul '],
  ] as const) {
    // Splits before each brace, so the keys are pressed one by one.
    for (const key of keys.split(/(?=\{)/)) {
      await user.keyboard(key)
      // moveByKey sets the focus in the next animation frame, so the test waits for one.
      await new Promise(requestAnimationFrame)
    }
    expect(focused()).toBe(reached)
  }
  await user.keyboard('{Enter}')
  expect(onOpenPerson).toHaveBeenCalledWith('Babul')
  await user.tab({ shift: true })
  expect(document.activeElement).toBe(document.body)
})
