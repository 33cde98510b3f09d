/*
 * Renders the whole track at two screen widths and drives it with keys and clicks, finding stops
 * by their spoken names as a screen reader would. Both tests share two nodes and one spy, so what
 * they compare is how the wide and the narrow track answer the same presses.
 */
import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Flag } from 'lucide-react'
import { afterEach, expect, test, vi } from 'vitest'
import { fakeScreen } from '../../core/testing'
import { JourneyTrack } from './journey-track'
import type { TrackNode } from './track-node'

// The stubbed matchMedia would otherwise stay in place for the next test.
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

/**
 * The empty due matters: the first test expects a name that ends after "Joiner."
 */
const step = { stage: 'one', icon: Flag, tone: 'info', gate: false, who: 'Joiner', due: '' } as const
const nodes: TrackNode[] = [
  { ...step, id: 'a', title: 'Sign', state: 'done' },
  { ...step, id: 'b', title: 'Read', state: 'waiting', action: 'Review it' },
]

/**
 * Stage two gets no nodes, so an empty stage is drawn as well.
 */
function showTrack() {
  const onOpen = vi.fn()
  const stages = ['one', 'two'].map(id => ({ id, t: `Stage ${id}`, hint: '' }))
  render(<JourneyTrack stages={stages} nodes={nodes} label="Their journey" onOpen={onOpen} />)
  return onOpen
}

test('keys go along the road and open a stop', async () => {
  fakeScreen(1280)
  vi.stubGlobal('matchMedia', () => ({ matches: true, addEventListener() {}, removeEventListener() {} }))
  const onOpen = showTrack()
  const [first, last] = [/^Step 1 of 2, Stage one: Sign\. Done\. Joiner\.$/, /^Step 2 of 2/].map(name =>
    screen.getByRole('button', { name }),
  )
  first?.focus()
  // There are only two stops, so the second press shows that the keys halt at the last one instead
  // of going round.
  await userEvent.keyboard('{ArrowRight}{ArrowRight}')
  expect(document.activeElement).toBe(last)
  await userEvent.keyboard('{Enter}')
  expect(onOpen).toHaveBeenCalledWith(nodes[1])
})

test('on a phone a stop with more to say opens a card, and by key what it leads to', async () => {
  fakeScreen(360)
  const onOpen = showTrack()
  // This stop has neither action nor note, so the click opens no card.
  await userEvent.click(screen.getByRole('button', { name: /Sign/ }))
  expect(screen.queryByRole('button', { name: 'Review it' })).toBeNull()
  // The arrow moves to the second stop, and the first Enter only opens its card.
  await userEvent.keyboard('{ArrowDown}{Enter}')
  screen.getByRole('button', { name: 'Review it' })
  expect(onOpen).not.toHaveBeenCalled()
  // The card is open now, so the same key goes on to onOpen.
  await userEvent.keyboard('{Enter}')
  expect(onOpen).toHaveBeenCalledWith(nodes[1])
})
