/*
 * Checks what the answer form sends for a typed correction and a chosen sign, and that sending is
 * blocked until an answer is written. The service is faked, so the test reads the recorded call:
 * 250 with "Take off" must go out as -250, and both zero and nothing as null.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, expect, test, vi } from 'vitest'
import { fakeScreen, fakeService } from '../../core/testing'
import { AnswerForm } from './answer-form'

// A form left over from an earlier case would give the label queries two matches, and they throw
// on that.
afterEach(cleanup)

test.each([
  ['250', 'Take off', -250],
  ['250', 'Add', 250],
  ['0', 'Take off', null],
  ['', 'Add', null],
])('a correction of “%s” to %s sends %s', async (typed, sign, adjustment) => {
  fakeScreen()
  const service = fakeService()
  const answered = vi.fn()
  render(<AnswerForm question="q1" onClose={() => {}} onAnswered={answered} />)
  const send = screen.getByRole<HTMLButtonElement>('button', { name: 'Send answer' })
  expect(send.disabled).toBe(true)
  await userEvent.type(screen.getByLabelText('Answer'), 'Yearly plans pay once.')
  if (typed) await userEvent.type(screen.getByLabelText('Correction amount'), typed)
  // chosen last: the sign counts whenever it's chosen
  await userEvent.selectOptions(screen.getByLabelText('Add or take off'), sign)
  await userEvent.click(send)
  await waitFor(() => expect(answered).toHaveBeenCalled())
  expect(service.sent[0]?.args).toEqual(['q1', { answer: 'Yearly plans pay once.', adjustment }])
})
