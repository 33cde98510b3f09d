/*
 * Shows that in a list only a call starts right from the pill, while other steps lead to the
 * lead's own page. The fake service gives the same boot data to every request and records it, so
 * the end of the test can tell a mere change of page from a save.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import type { Lead } from '../../../model/leads/lead'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen, fakeService } from '../../core/testing'
import { LeadsData } from '../data/leads-data'
import { aBoot, aLead } from '../testing'
import { SheetsProvider } from './sheets'
import { StepPill } from './step-pill'

test('among many leads a slip wins none and moves none: only calls begin at a press', async () => {
  fakeScreen()
  const met = aLead({ id: 'l2', name: 'Jamuna', stage: '5 · Meeting done' })
  const onOwnStep: Lead = aLead({ id: 'l3', name: 'Meghna', cstep: 'c1' })
  const leads = [aLead({ name: 'Kamal' }), met, onOwnStep]
  const boot = aBoot(leads)
  // The id matches Meghna's `cstep`, which is what puts her on this custom step.
  const custom = [{ id: 'c1', ph: 'reach', t: 'Proposal', btn: '', hint: '', after: '' }]
  const journey = { phases: [], customer: {}, steps: {}, order: {}, custom }
  const { sent } = fakeService(() => ({ ok: true, data: { ...boot, setup: { ...boot.setup, journey } } }))
  const go = vi.fn()
  render(
    <AppCtx value={{ route: { page: 'leads.journey', params: {} }, go } as unknown as AppContext}>
      <LeadsData>
        <SheetsProvider>
          {leads.map(lead => (
            <StepPill key={lead.id} lead={lead} />
          ))}
        </SheetsProvider>
      </LeadsData>
    </AppCtx>,
  )
  // Waits for the link, as the pills need the loaded data first. It is only looked at, not
  // pressed.
  expect(await screen.findByRole('link', { name: 'Call Kamal' })).toHaveProperty('protocol', 'tel:')
  await userEvent.click(screen.getByRole('button', { name: 'Won' }))
  await userEvent.click(screen.getByRole('button', { name: 'Done' }))
  // Jamuna's pill reads 'Won' and Meghna's 'Done', yet both presses do no more than open that
  // lead's page.
  expect(go.mock.calls).toEqual([
    ['leads.lead', { id: 'l2' }],
    ['leads.lead', { id: 'l3' }],
  ])
  // A win or a finished step would have sent a request under another name than the boot load.
  expect(sent.every(({ fn }) => fn === 'legacy:apiBoot')).toBe(true)
})
