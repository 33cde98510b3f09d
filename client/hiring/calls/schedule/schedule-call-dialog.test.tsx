import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { fakeScreen, fakeService } from '../../../core/testing'
import { ScheduleCallDialog } from './schedule-call-dialog'

const ANSWERS: Record<string, unknown> = {
  'hiring.job.get': {
    ...{ id: 'j1', title: 'Line chief', managerId: 'nila', roleId: 'line-chief', url: '' },
    steps: [{ id: 's1', t: 'Call', kind: 'call', blocks: [], panel: ['left'] }],
  },
  'hiring.calls': { items: [], next: undefined },
  'hiring.calls.closed': [],
  'hiring.team': [
    { id: 'nila', name: 'Nila Das' },
    { id: 'rafi', name: 'Rafi Islam' },
  ],
}

test('whoever stands in for a panel that left is no longer invited once somebody else is picked', async () => {
  fakeScreen()
  fakeService(({ fn }) => ({ ok: true, data: ANSWERS[fn] ?? null }))
  const people = [{ id: 'a1', name: 'Rina', blind: false, jobId: 'j1', jobTitle: 'Line chief' }]
  render(<ScheduleCallDialog open people={people} onClose={() => {}} onDone={() => {}} />)
  await screen.findByText(/Nila Das meets them/)
  const picked = () =>
    ['Nila', 'Rafi'].filter(
      name => screen.getByRole('button', { name }).getAttribute('aria-pressed') === 'true',
    )
  expect(picked()).toEqual(['Nila'])
  fireEvent.click(screen.getByRole('button', { name: 'Rafi' }))
  expect(picked()).toEqual(['Rafi'])
})
