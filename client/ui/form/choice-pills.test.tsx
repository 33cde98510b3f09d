/*
 * Tests when ChoicePills draws pills and when a select box, and how a choice is made in each. Days
 * holds the chosen value in state, as a screen would, and its values are numbers, 0 among them.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { type ComponentProps, useState } from 'react'
import { beforeAll, expect, test, vi } from 'vitest'
import { ChoicePills } from './choice-pills'

// jsdom has no ResizeObserver, so an empty one stands in.
beforeAll(() =>
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  ),
)

/**
 * 24 letters: with two cut off the second label, the pair makes 24 + 22 = 46 and still fits; with
 * one cut off it makes 47.
 */
const long = 'Every second working day'

test.each<[string, string[], boolean | undefined, 'radiogroup' | 'combobox']>([
  ['two short ones', ['Yes', 'No'], undefined, 'radiogroup'],
  ['five of them', ['1', '2', '3', '4', '5'], undefined, 'combobox'],
  ['46 letters', [long, long.slice(2)], undefined, 'radiogroup'],
  ['47 letters', [long, long.slice(1)], undefined, 'combobox'],
  ['five as pills all the same', ['1', '2', '3', '4', '5'], false, 'radiogroup'],
])('what fits stands side by side: %s', (_, labels, dropdown, role) => {
  const items = labels.map((label, at) => [at, label] as const)
  render(<ChoicePills label="Choice" items={items} onChange={vi.fn()} dropdown={dropdown} />)
  expect(screen.getByRole(role, { name: 'Choice' })).toBeTruthy()
})

test('arrows go round, beginning at the first when nothing is chosen', async () => {
  render(<Days />)
  await userEvent.tab()
  // Tab lands on Sun without choosing it, so the first arrow chooses Mon.
  await userEvent.keyboard('{ArrowRight}')
  expect(chosen()).toBe('Mon')
  // On to Tue, then past the end to Sun, whose value 0 must count as chosen.
  await userEvent.keyboard('{ArrowRight}{ArrowRight}')
  expect(chosen()).toBe('Sun')
  expect(document.activeElement?.textContent).toBe('Sun')
})

test('a select box reports values of their own kind', async () => {
  render(<Days dropdown />)
  expect(screen.getByRole('option', { name: 'Choose…', selected: true })).toBeTruthy()
  await userEvent.selectOptions(screen.getByRole('combobox'), 'Tue')
  // Tue stays selected only if the number 2 was reported: the text "2" would match no item and
  // bring the placeholder back.
  expect(screen.getByRole('option', { name: 'Tue', selected: true })).toBeTruthy()
})

test('nothing changes while it is off', async () => {
  render(<Days disabled />)
  await userEvent.click(screen.getByRole('radio', { name: 'Mon' }))
  await userEvent.keyboard('{ArrowRight}')
  expect(chosen()).toBeUndefined()
})

const chosen = () => screen.queryByRole('radio', { checked: true })?.textContent

function Days(props: Partial<ComponentProps<typeof ChoicePills<number>>>) {
  const [day, setDay] = useState<number>()
  const items = [
    [0, 'Sun'],
    [1, 'Mon'],
    [2, 'Tue'],
  ] as const
  return <ChoicePills {...props} items={items} value={day} onChange={setDay} />
}
