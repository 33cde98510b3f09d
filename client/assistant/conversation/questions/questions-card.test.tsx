/*
 * Plays somebody who fills in the questions card: picking, typing, sending, moving by keyboard,
 * closing and coming back. Most tests use ASK, which has one question with a single pick, one with
 * several and one without options. Picks outlive a card in module state, under the id of the
 * questions; one test relies on that, and the others must be kept from it.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { VexoAsk } from '../../../../model/assistant/conversation'
import { setToken } from '../../../core/identity'
import { QuestionsCard } from './questions-card'

const ASK: VexoAsk = {
  id: 'ask',
  questions: [
    { question: 'Which contract?', options: [{ label: 'Permanent (Recommended)' }, { label: 'Fixed term' }] },
    { question: 'What is in it?', multi: true, options: [{ label: 'Bonus' }, { label: 'Fund' }] },
    { question: 'From when?', options: [] },
  ],
}

const press = (role: string, name: string) => userEvent.click(screen.getByRole(role, { name }))
const own = (question: string) => screen.getByRole('textbox', { name: `Your own answer: ${question}` })

// A change of identity drops the kept picks, which would otherwise show up in the next test that
// uses the id 'ask'.
beforeEach(() => setToken(Math.random().toString()))

test('answers are what was picked and typed, and what is left open goes empty', async () => {
  const onSend = vi.fn()
  render(<QuestionsCard ask={ASK} live busy={false} onSend={onSend} />)
  const sendAll = screen.getByRole('button', { name: 'Send answers' }) as HTMLButtonElement
  const sendSome = () => press('button', 'Use your picks for the rest')

  await press('radio', 'Fixed term')
  // Takes the place of 'Fixed term'. The name is the label as drawn, with the badge instead of the
  // brackets.
  await press('radio', 'Permanent Recommended')
  await press('checkbox', 'Fund')
  await press('checkbox', 'Bonus')
  await userEvent.type(own('What is in it?'), ' a car ')
  // 'From when?' is still open, and this button waits for an answer to each question.
  expect(sendAll.disabled).toBe(true)
  await sendSome()
  // Picks come in the order of the clicks, then the own words, trimmed; the label goes out in
  // full, and the open question as an empty text.
  expect(onSend).toHaveBeenLastCalledWith(['Permanent (Recommended)', 'Fund, Bonus, a car', ''])

  // one's own words take the place of the only pick, and of none where several count
  await userEvent.type(own('Which contract?'), 'Trial')
  expect(screen.queryByRole('radio', { checked: true })).toBeNull()
  // A second click takes Fund away again, while 'Bonus' and 'a car' stay.
  await press('checkbox', 'Fund')
  // This answers the last open question, so Enter in the field sends them all.
  await userEvent.type(own('From when?'), 'May{Enter}')
  expect(onSend).toHaveBeenLastCalledWith(['Trial', 'Bonus, a car', 'May'])
  expect(screen.queryByRole('button', { name: 'Use your picks for the rest' })).toBeNull()
})

test.each<[string, { ask?: VexoAsk; live?: boolean; busy?: boolean }, string]>([
  ['while its reply goes on', { live: false }, 'Vexo asked'],
  [
    'once answered',
    { ask: { ...ASK, answered: [{ question: '', answer: 'Your recommendation' }] } },
    'Your recommendation',
  ],
  [
    'with one question',
    { ask: { id: 'one', questions: ASK.questions.slice(2) } },
    'One question before I start',
  ],
])('the card %s', (_, props, words) => {
  // props come after the defaults and replace them; an answered ask shows its answers even though
  // live is still true.
  render(<QuestionsCard ask={ASK} live busy={false} onSend={vi.fn()} {...props} />)
  expect(screen.getByText(words)).toBeDefined()
})

test('arrow keys pick among radio buttons, of which Tab reaches one', async () => {
  render(<QuestionsCard ask={ASK} live busy={false} onSend={vi.fn()} />)
  const picked = () => screen.getAllByRole('radio', { checked: true }).map(({ textContent }) => textContent)
  // Nothing is picked yet, so Tab lands on the first radio button, and the arrow goes on to the
  // second and picks it.
  await userEvent.tab()
  await userEvent.keyboard('{ArrowDown}')
  expect(picked()).toEqual([document.activeElement?.textContent])
  await userEvent.keyboard('{ArrowUp}')
  expect(picked()).toEqual([screen.getAllByRole('radio')[0]?.textContent])
  await userEvent.tab()
  expect(document.activeElement).toBe(own('Which contract?'))
})

test('nothing is left to Vexo where it has nothing to pick from', () => {
  const questions = [{ question: 'What should it say?', options: [] }]
  render(<QuestionsCard ask={{ id: 'open', questions }} live busy={false} onSend={vi.fn()} />)
  // With no options there is no button for leaving the rest to the assistant, and a single
  // question makes it 'answer'.
  expect(screen.getAllByRole('button').map(({ textContent }) => textContent)).toEqual(['Send answer'])
})

test('what was picked and typed is still there after the panel was closed', async () => {
  const card = (id: string) => (
    <QuestionsCard key={id} ask={{ ...ASK, id }} live busy={false} onSend={vi.fn()} />
  )
  const { unmount } = render(card('ask'))
  await press('radio', 'Fixed term')
  await userEvent.type(own('From when?'), 'May')
  unmount()

  const { rerender } = render(card('ask'))
  // The space after the words is drawn with or without a badge.
  expect(screen.getByRole('radio', { checked: true }).textContent).toBe('Fixed term ')
  expect(own('From when?')).toHaveProperty('value', 'May')
  // Another id matches no kept picks, so this card starts empty; the key makes it a new card
  // rather than the old one with its state.
  rerender(card('another'))
  expect(own('From when?')).toHaveProperty('value', '')
})

test('nothing can be answered while a run goes on', async () => {
  const onSend = vi.fn()
  render(<QuestionsCard ask={ASK} live busy onSend={onSend} />)
  await press('radio', 'Fixed term')
  await press('button', 'Use your picks for the rest')
  expect(screen.queryByRole('radio', { checked: true })).toBeNull()
  expect(onSend).not.toHaveBeenCalled()
})
