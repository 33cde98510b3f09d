/*
 * Renders cards from made-up confirms and checks grouping, answering, badges and folding. Each
 * test goes through show, which returns the cards it found and a mock that takes the answers. The
 * confirms stay as they were passed in, so an answer leaves the cards unchanged and the mock alone
 * tells what was sent.
 */
import { render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import type { VexoConfirm } from '../../../../model/assistant/conversation'
import { aConfirm } from '../testing'
import { ConfirmCards } from './confirm-cards'

/**
 * The extra id 'gone' has no confirm, so each test also checks that such an id is left out instead
 * of breaking the cards.
 */
function show(cards: VexoConfirm[], busy = false) {
  const onAnswer = vi.fn()
  const confirms = Object.fromEntries(cards.map(card => [card.id, card]))
  render(
    <ConfirmCards
      ids={[...Object.keys(confirms), 'gone']}
      confirms={confirms}
      onAnswer={onAnswer}
      busy={busy}
    />,
  )
  return { onAnswer, cards: screen.getAllByRole('group', { name: 'Vexo needs your yes' }) }
}

test('a group is answered at once for all that still wait, others one by one', async () => {
  const group = 'g'
  const { onAnswer, cards } = show([
    aConfirm('a', { group }),
    aConfirm('b'),
    aConfirm('c', { group, state: 'done' }),
    aConfirm('d', { group }),
  ])
  const [all, one] = cards.map(card => within(card))
  expect(cards).toHaveLength(2)
  // The head counts the whole group, a, c and d, while the button counts the two that still wait;
  // c is done, and its id must not be sent again.
  expect(all?.getByText('3 steps need your yes')).toBeDefined()
  await userEvent.click(all?.getByRole('button', { name: 'Yes, do all 2' }) as Element)
  expect(onAnswer).toHaveBeenLastCalledWith(['a', 'd'], true)
  await userEvent.click(one?.getByRole('button', { name: 'No' }) as Element)
  expect(onAnswer).toHaveBeenLastCalledWith(['b'], false)
})

test('an answer waits until the run is over', async () => {
  const { onAnswer } = show([aConfirm('a')], true)
  await userEvent.click(screen.getByRole('button', { name: 'Yes, do it' }))
  expect(onAnswer).not.toHaveBeenCalled()
})

// The first three have a badge of their own; failed checks the fallback for a state without one.
test.each([
  ['done', 'Done'],
  ['declined', 'Not done'],
  ['expired', 'Expired'],
  ['failed', 'Refused'],
] as const)('what is %s says so, and asks no more', (state, badge) => {
  show([aConfirm('a', { state, error: 'The month is closed.' })])
  for (const words of ['Answered', badge, 'The month is closed.'])
    expect(screen.getByText(words)).toBeDefined()
  expect(screen.queryByRole('button')).toBeNull()
})

test('long details are folded, and the card says that all of them count', async () => {
  const args = Array.from({ length: 10 }, (_, place) => ({ k: '', v: `Value ${place}` }))
  show([aConfirm('a', { args })])
  // Places count from 0, so Value 8 is the ninth detail, the first one past the fold of eight.
  expect(screen.queryByText('Value 8')).toBeNull()
  expect(screen.getByText('Runs exactly with these details (all of them).')).toBeDefined()
  await userEvent.click(screen.getByRole('button', { name: 'Show all 10 details' }))
  expect(screen.getByText('Value 9')).toBeDefined()
  expect(screen.getByText('Runs exactly with these details.')).toBeDefined()
  expect(screen.getByRole('button', { name: 'Show fewer' })).toBeDefined()
})
