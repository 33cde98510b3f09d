/*
 * Walks through starting a plan for people picked across two searches, from opening the dialog to
 * the closing message, with the service faked.
 */
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster } from 'sonner'
import { expect, test, vi } from 'vitest'
import { fakeScreen, fakeService } from '../../core/testing'
import { aPlan } from '../testing'
import { OutreachStartPicker } from './start-picker'

/**
 * The id doubles as the name, so the sent ids can be compared with the names seen on screen.
 */
const person = (id: string, running = false) => ({ id, name: id, sub: 'Shop', phone: '01711000000', running })

test('people stay picked while others are looked for, and nobody in the plan is picked', async () => {
  fakeScreen()
  // The second argument is the search text: without it two people come back, one of them already
  // running; with it, one other person.
  const service = fakeService(({ fn, args }) => {
    if (fn !== 'outreach.targets') return { ok: true, data: { started: 2, skipped: 1, paused: true } }
    return { ok: true, data: args[1] ? [person('Salma')] : [person('Karim'), person('Rafi', true)] }
  })
  const onClose = vi.fn()
  render(
    <>
      <Toaster />
      <OutreachStartPicker open plan={aPlan()} onClose={onClose} onStarted={async () => {}} />
    </>,
  )
  // "Select all 1", though two are listed: the running one isn't counted.
  await userEvent.click(await screen.findByRole('button', { name: 'Select all 1' }))
  await userEvent.type(screen.getByRole('searchbox'), 'sal')
  await userEvent.click(await screen.findByLabelText(/Salma/))
  await userEvent.click(screen.getByRole('button', { name: 'Start for 2 people' }))
  await waitFor(() => expect(onClose).toHaveBeenCalled())
  // The first pick is no longer in the list after the search, yet it is sent along with the
  // second.
  expect(service.sent.at(-1)?.args).toEqual(['p1', ['Karim', 'Salma']])
  await screen.findByText(
    '2 started, 1 already in this plan. Nothing goes out until Outreach is switched on.',
  )
  // once when it opened, and once for all that was typed
  expect(service.sent.filter(({ fn }) => fn === 'outreach.targets')).toHaveLength(2)
})
