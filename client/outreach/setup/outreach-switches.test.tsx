/*
 * Tests the outreach switches through the screen, with a faked service in place of the server and
 * a faked host in place of the question dialog. They cover three rules: a refused change falls
 * back alone, going live needs a yes, and a bad daily ceiling is not sent.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeScreen, fakeService, type Reply } from '../../core/testing'
import { setAskHost } from '../../ui/ask'
import { aBoot, aPlan } from '../testing'
import { OutreachSwitches } from './outreach-switches'

beforeEach(() => fakeScreen())
// The host is set for the whole module, so it is taken away again; otherwise the answers of one
// test would reach into the next.
afterEach(() => {
  cleanup()
  setAskHost(undefined)
})

/**
 * By default a plan has 3 people active, so the plans hold 3, 4 and 3. The last one is off, which
 * leaves 7 to be counted.
 */
const START = aBoot({
  plans: [
    aPlan(),
    aPlan({ id: 'p2', stats: { active: 4, done: 0, stopped: 0 } }),
    aPlan({ id: 'p3', active: false }),
  ],
})

function Switches() {
  // Stands in for the setup page: saved settings come back through onSaved and are put into boot,
  // without which the switches would fall back to START.
  const [boot, setBoot] = useState(START)
  return <OutreachSwitches boot={boot} onSaved={settings => setBoot({ ...boot, settings })} />
}
const isOn = (name: string) => screen.getByRole('switch', { name }).getAttribute('aria-checked') === 'true'

test('a refused switch turns back alone, and what a colleague set since stays', async () => {
  // This is the whole answer to the accepted change. The ceiling of 70 differs from the 50 in
  // START, as if somebody else had changed it meanwhile.
  const settings = { ...START.settings, voiceOn: false, dailyCap: 70 }
  fakeService(({ args: [change] }): Reply => {
    return 'identify' in (change as object)
      ? { ok: false, code: 'refused', error: 'Not now' }
      : { ok: true, data: settings }
  })
  render(<Switches />)
  await userEvent.click(screen.getByRole('switch', { name: 'AI phone calls' }))
  await userEvent.click(screen.getByRole('switch', { name: "Agent says it's an AI assistant" }))
  await waitFor(() => expect(isOn("Agent says it's an AI assistant")).toBe(true))
  expect(isOn('AI phone calls')).toBe(false)
  expect(screen.getByLabelText<HTMLInputElement>('Most calls a day').value).toBe('70')
})

test('nothing begins to go out without a yes, which says how many wait in plans that are on', async () => {
  const service = fakeService(() => ({ ok: true, data: { ...START.settings, on: true } }))
  // The first question is answered with no, the second with yes, so one test sees both ways.
  const host = vi.fn().mockResolvedValueOnce(false).mockResolvedValueOnce(true)
  setAskHost(host)
  render(<Switches />)
  await userEvent.click(screen.getByRole('switch', { name: 'Outreach' }))
  // After the no, the switch is still off and no request has gone out.
  expect([isOn('Outreach'), service.sent]).toEqual([false, []])
  expect(host.mock.calls[0]?.[0].body).toMatch(/^7 people are waiting in plans\. Plans start/)
  await userEvent.click(screen.getByRole('switch', { name: 'Outreach' }))
  await waitFor(() => expect(isOn('Outreach')).toBe(true))
})

// '0' reads as a number but is refused for being below 1; the other two fail the digits-only
// pattern and don't become numbers.
test.each(['0', '2.5', 'many'])('“%s” is no ceiling of calls', async typed => {
  const service = fakeService()
  render(<Switches />)
  const entry = screen.getByLabelText('Most calls a day')
  await userEvent.clear(entry)
  await userEvent.type(entry, typed)
  // Leaving the field settles what was typed; getByText then throws if the message isn't there, so
  // it counts as a check too.
  await userEvent.tab()
  screen.getByText('Enter a whole number of 1 or more.')
  expect(service.sent).toEqual([])
})
