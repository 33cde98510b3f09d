/*
 * Tests the cards first as plain data, then on screen, with a fake service giving the summary.
 * Time is faked, so the cards can play through without real waiting.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { toast } from 'sonner'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { YearSummary } from '../../../model/shell/year'
import { AuthContext, type AuthSession } from '../../core/auth'
import { clearReadCache } from '../../core/read-cache'
import { fakeService } from '../../core/testing'
import { storyText, yearSlides } from './year-slides'
import { YearStory } from './year-story'

beforeEach(() => {
  // The fake clock also moves along with real time; otherwise the waits inside `findByText` and
  // `userEvent` could hang.
  vi.useFakeTimers({ shouldAdvanceTime: true })
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }))
})
afterEach(() => {
  // Unmounts while the timers are still fake, so the story clears its timer on the clock that set
  // it.
  cleanup()
  clearReadCache()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const tell = (summary: Omit<YearSummary, 'year'>) => yearSlides({ year: 2026, ...summary }, 'Ayesha', 'Padma')

test('only what happened has a card, in the words that fit its number', () => {
  // A count of 0 gets no card, which leaves the opening and the closing.
  expect(tell({ you: { calls: 0 } }).map(({ kicker }) => kicker)).toEqual(['2026', "Here's to 2027"])
  const slides = tell({ you: { calls: 1, messages: 123_456 }, company: { joined: 2 } })
  expect(slides.map(({ kicker }) => kicker)).toEqual([
    '2026',
    'You called',
    'You sent',
    'Together',
    'Joined',
    "Here's to 2027",
  ])
  // 'Together' is missing from the text as it has no number, and 123456 is grouped the Indian way,
  // as 1,23,456.
  expect(storyText(slides)).toBe(
    'You called: 1 call to people who asked to hear from you.\nYou sent: 1,23,456 messages to your team.\nJoined: 2 new people on the team.',
  )
})

/**
 * A full name goes in, to see that the first card greets by the first name only.
 */
const boot = { me: { name: 'Ayesha Rahman' }, company: { name: 'Padma' } }
const open = (onClose = vi.fn()) => {
  render(
    <AuthContext value={{ boot } as unknown as AuthSession}>
      <YearStory onClose={onClose} />
    </AuthContext>,
  )
  return onClose
}

test('the cards play up to the last, and keys go both ways', async () => {
  // Empty parts make a story of exactly three cards: the opening, 'Together' and the closing.
  fakeService(() => ({ ok: true, data: { year: 2026, you: {}, company: {} } }))
  open()
  expect(await screen.findByText('Ayesha, here is your year at Padma.')).toBeTruthy()
  await act(() => vi.advanceTimersByTimeAsync(5_200))
  expect(screen.getByText("And here is Padma's year.")).toBeTruthy()
  // Far longer than the one wait that is left, which shows that the story stops at its last card.
  await act(() => vi.advanceTimersByTimeAsync(30_000))
  expect(screen.getByText("Here's to 2027")).toBeTruthy()
  // The right arrow changes nothing on the last card, so the left one lands on the card before it
  // and not back on the last.
  await userEvent.keyboard('{ArrowRight}{ArrowLeft}')
  expect(screen.getByText('Together')).toBeTruthy()
})

test('a year that does not load says so and closes', async () => {
  fakeService(() => ({ ok: false, code: 'error', error: 'Nothing was counted.' }))
  const failed = vi.spyOn(toast, 'error')
  const onClose = open()
  // The load fails only after the first render, so the close has to be waited for.
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled())
  expect(failed).toHaveBeenCalledWith('Nothing was counted.')
})
