/*
 * Renders the list of booked meetings for four leads and reads the line beside each name that
 * tells who holds the meeting. The service is faked before rendering, since LeadsData supplies the
 * leads from it. Once the first name has appeared, the others are read at once.
 */
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen, fakeService } from '../../core/testing'
import { LeadsData } from '../data/leads-data'
import { aBoot, aLead } from '../testing'
import { UpcomingMeetings } from './upcoming-meetings'

test('each meeting says who holds it, also where that is nobody any more', async () => {
  fakeScreen()
  // One owner for each wording: the signed-in user, a teammate, an id that the team lacks, and
  // none.
  const owners = { Kamal: 'rafi', Jamuna: 'lipi', Meghna: 'gone', Surma: '' }
  const demoAt = '2026-12-02T11:00:00'
  const boot = aBoot(Object.entries(owners).map(([name, owner]) => aLead({ id: name, name, owner, demoAt })))
  const me = { ...boot.me, team: [{ id: 'lipi', name: 'Lipi Akter' }] }
  fakeService(() => ({ ok: true, data: { ...boot, me } }))
  render(
    <AppCtx value={{ route: { page: 'leads.today', params: {} } } as unknown as AppContext}>
      <LeadsData>
        <UpcomingMeetings />
      </LeadsData>
    </AppCtx>,
  )
  await screen.findByText('Kamal')
  const holders = Object.keys(owners).map(name => screen.getByText(name).nextElementSibling?.textContent)
  expect(holders).toEqual(['You', 'Lipi', 'Former seller', 'No owner'])
})
