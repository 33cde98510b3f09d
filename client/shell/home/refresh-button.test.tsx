/*
 * Follows the refresh button through three rounds: one that works, one where reloading the sign-in
 * fails, and one where a reading on the page fails. Sign-in and toasts are faked, while the
 * reading again is real.
 */
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { registerModules } from '../../core/registered-modules'
import { useLoaded } from '../../core/use-loaded'
import { RefreshButton } from './refresh-button'

/**
 * The mocks below are lifted above the imports, so what they use has to be hoisted as well.
 */
const { reload, toast } = vi.hoisted(() => ({
  reload: vi.fn(async () => {}),
  toast: { success: vi.fn(), error: vi.fn() },
}))
vi.mock('../../core/auth', () => ({ useAuth: () => ({ reload }) }))
vi.mock('sonner', () => ({ toast }))

const read = vi.fn(async () => 1)
const Card = () => <p>{useLoaded(read).data}</p>

test('Refresh reads again what Home shows, and says when that fails', async () => {
  registerModules([{ name: 'time', pages: {}, home: [{ at: 1, load: async () => () => null }] }])
  render(
    <>
      <RefreshButton />
      <Card />
    </>,
  )
  await userEvent.click(screen.getByRole('button', { name: 'Refresh' }))
  // Still busy at this point, because the spin lasts 600 ms even though the fakes answer at once.
  expect(screen.getByRole('button', { name: 'Refreshing' })).toHaveProperty('disabled', true)
  await waitFor(() => expect(toast.success).toHaveBeenCalledOnce())
  // Once when the card was first drawn, and once for the refresh.
  expect(read).toHaveBeenCalledTimes(2)

  reload.mockRejectedValueOnce(new Error('No connection.'))
  await userEvent.click(screen.getByRole('button', { name: 'Refresh' }))
  await waitFor(() => expect(toast.error.mock.calls[0]?.[0]).toBe('No connection.'))
  // Still the one from the first round: a failure mustn't also report success.
  expect(toast.success).toHaveBeenCalledOnce()

  // This error comes back in the list from readAgain, not as a rejection as in the round before.
  read.mockRejectedValueOnce(new Error('One card is missing.'))
  await userEvent.click(await screen.findByRole('button', { name: 'Refresh' }))
  await waitFor(() => expect(toast.error.mock.calls[1]?.[0]).toBe('One card is missing.'))
  expect(toast.success).toHaveBeenCalledOnce()
})
