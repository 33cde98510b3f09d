/*
 * Renders the check-in card over a faked service, presses "Check in", and looks at the button's
 * words or at the calls that were sent. The two tests differ only in whether the company takes
 * locations.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { TimeBoot } from '../../../model/time/boot'
import { fakeScreen, fakeService } from '../../core/testing'
import { TimeBootContext } from '../use-time-boot'
import { CheckInCard } from './check-in-card'

const day = { in: '', out: '', shift: 'Factory', start: '08:00', end: '17:00', status: 'upcoming' }

function checkIn(settings: { locationOn: boolean }) {
  fakeScreen()
  // The home read gets 'silence', so that the first test can catch the button while the punch is
  // still waiting. Any other call answers with a day begun at 07:55.
  const service = fakeService(({ fn }) =>
    fn === 'time.home.get' ? 'silence' : { ok: true, data: { ...day, in: '07:55' } },
  )
  const boot = { me: { punch: day }, settings } as unknown as TimeBoot
  render(
    <TimeBootContext value={{ boot, reload: async () => {}, setBoot: () => {} }}>
      <CheckInCard />
    </TimeBootContext>,
  )
  fireEvent.click(screen.getByRole('button', { name: 'Check in' }))
  return service
}

test('a check-in shows that it is on its way while the places it needs still come', async () => {
  checkIn({ locationOn: true })
  expect(await screen.findByRole('button', { name: 'Checking in…' })).toBeTruthy()
})

test('a check-in asks for no places where the company takes no locations', async () => {
  const { sent } = checkIn({ locationOn: false })
  await waitFor(() => expect(sent.map(({ fn }) => fn)).toEqual(['time.punch']))
})
