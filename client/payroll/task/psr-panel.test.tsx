/*
 * Tests the proof-of-return panel through TaskSalaryPanel, so that finding the period, loading the
 * profiles and ticking run together. The service is faked and records what is sent to it. One test
 * checks the calls that a tick makes, the other whom the ask button picks.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import { asSent } from '../../../model/payroll/short-names'
import { fakeScreen, fakeService } from '../../core/testing'
import { newProfile } from '../people/profile-edits'
import { TaskSalaryPanel } from './task-salary-panel'

// The signed-in user is p-Tanvir, whom the second test expects to be left out.
vi.mock('../../core/app-context', () => ({ useApp: () => ({ go() {}, user: { id: 'p-Tanvir' } }) }))

beforeEach(() => fakeScreen())

test('a proof is ticked without reading everybody’s year again', async () => {
  // No year is proven yet, so the button starts as "Tick".
  const rafi = { ...asSent(newProfile({ id: 'EMP-1', name: 'Rafi' })), psr: [] as string[] }
  const service = fakeService(() => ({
    ok: true,
    data: { emps: [rafi] },
  }))
  const task = { rid: 'OB-016', t: 'Collect proofs of return', due: '2026-11-30', cat: 'Payroll & people' }
  render(<TaskSalaryPanel task={task as never} today="2026-11-01" onAmount={() => {}} />)
  fireEvent.click(await screen.findByRole('button', { name: 'Tick Rafi' }))
  await screen.findByRole('button', { name: 'Untick Rafi' })
  // The whole list is compared: one read of the profiles, then the tick. Reading again after it
  // would add a third call and fail here.
  expect(service.sent.map(({ args }) => args)).toEqual([
    ['', '0'],
    ['apiPayPsr', 'EMP-1', '2025-26', true, true],
  ])
})

test('only others who can be reached are asked for their proof', async () => {
  // Without a reach the person can't be asked.
  const person = (id: string, reach?: 'app' | 'email') => ({
    ...asSent(newProfile({ id, name: id, person: `p-${id}` })),
    ...{ psr: [] as string[], reach },
  })
  fakeService(() => ({
    ok: true,
    data: {
      emps: [person('Rafi', 'app'), person('Mitu', 'email'), person('Rokeya'), person('Tanvir', 'app')],
    },
  }))
  const task = { rid: 'OB-016', t: 'Collect proofs of return', due: '2026-11-30', cat: 'Payroll & people' }
  const onAsk = vi.fn()
  render(<TaskSalaryPanel task={task as never} today="2026-11-01" onAmount={() => {}} onAsk={onAsk} />)
  fireEvent.click(await screen.findByRole('button', { name: 'Ask 2 people for their PSR' }))
  // The third argument is whom to ask. Mitu counts though reached by email; Rokeya has no reach
  // and Tanvir is the user, which leaves two of four.
  expect(onAsk.mock.lastCall?.[2]).toEqual(['p-Rafi', 'p-Mitu'])
})
