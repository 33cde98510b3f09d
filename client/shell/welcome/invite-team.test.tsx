/*
 * Sends two invitations through the form while the fake service refuses the second, then sends
 * again, to show that the accepted one has left the rows.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { fakeService } from '../../core/testing'
import { InviteTeam } from './invite-team'
import type { WelcomeFlow } from './use-welcome'

test('whoever was invited before a refusal is not invited again', async () => {
  const next = vi.fn()
  const flow = {
    next,
    back() {},
    choicesToMake: ['invite'],
    stages: ['invite'],
    stage: 'invite',
  } as unknown as WelcomeFlow
  // Read by the fake at each call, so changing it later changes the answer.
  let refused = 'salma@new.test'
  const service = fakeService(({ fn, args }) => {
    if (fn === 'people.boot') return { ok: true, data: { functions: ['Sales', 'Operations'], depts: [] } }
    const { email } = args[0] as { email: string }
    return email === refused ? { ok: false, code: 'error', error: 'Not now.' } : { ok: true, data: {} }
  })
  render(<InviteTeam flow={flow} />)
  const fill = async (person: string, name: string) => {
    // The fields appear only once 'people.boot' has answered, hence the wait for the first one.
    await userEvent.type(await screen.findByLabelText(`${person} name`), name)
    await userEvent.type(screen.getByLabelText(`${person} email`), `${name.toLowerCase()}@new.test`)
  }
  const send = () => userEvent.click(screen.getByRole('button', { name: 'Send invites' }))
  await fill('Person 1', 'Rahim')
  await fill('Person 2', 'Salma')
  await send()
  // Rahim went through before Salma failed, so the message counts one.
  expect((await screen.findByText(/sent/)).textContent).toBe('1 sent. Salma: Not now.')

  refused = ''
  await send()
  await vi.waitFor(() => expect(next).toHaveBeenCalled())
  const invited = service.sent.filter(({ fn }) => fn === 'people.invite').map(({ args }) => args[0])
  // Three calls: Rahim once, Salma refused and Salma again. A second Rahim would mean that sent
  // rows are kept.
  expect(invited).toMatchObject([{ name: 'Rahim' }, { name: 'Salma' }, { name: 'Salma' }])
})
