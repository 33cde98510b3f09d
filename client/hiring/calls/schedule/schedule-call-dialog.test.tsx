/*
 * Runs the whole dialog against a fake service and checks what somebody sees while booking and
 * while moving a call. The fixed answers cover the job, the booked calls, the closed days and the
 * team, so the real draft hook and fields do their work in between.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { InterviewCall } from '../../../../model/hiring/calls'
import { fakeScreen, fakeService } from '../../../core/testing'
import { ScheduleCallDialog } from './schedule-call-dialog'

/**
 * The step's panel names only `left`, who isn't in the team, so the manager Nila has to stand in.
 */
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
  // A call that has no answer above gets null, which the components must cope with.
  fakeService(({ fn }) => ({ ok: true, data: ANSWERS[fn] ?? null }))
  const people = [{ id: 'a1', name: 'Rina', blind: false, jobId: 'j1', jobTitle: 'Line chief' }]
  render(<ScheduleCallDialog open people={people} onClose={() => {}} onDone={() => {}} />)
  await screen.findByText(/Nila Das meets them/)
  // Reads the pressed state from the buttons, so it checks what the chips show and not what the
  // draft holds.
  const picked = () =>
    ['Nila', 'Rafi'].filter(
      name => screen.getByRole('button', { name }).getAttribute('aria-pressed') === 'true',
    )
  expect(picked()).toEqual(['Nila'])
  fireEvent.click(screen.getByRole('button', { name: 'Rafi' }))
  expect(picked()).toEqual(['Rafi'])
})

test('whoever moves a group call reads who asked for it, and picks another time than the one that doesn’t suit', async () => {
  fakeScreen()
  fakeService(({ fn }) => ({ ok: true, data: ANSWERS[fn] ?? null }))
  // Rina's `reschedule` answer is what empties the time; Asma's `yes` makes it a group and must
  // not add a caution.
  const call = {
    ...{ id: 'c1', jobId: 'j1', jobTitle: 'Line chief', stepId: 's1', stepTitle: 'Call', revision: 1 },
    ...{ startsAt: '2999-12-03T10:00', minutes: 30, mode: 'phone', link: '', place: '', groupName: '' },
    ...{ panel: [], status: 'scheduled', canManage: true },
    people: [
      { applicationId: 'a1', name: 'Rina', rsvp: 'reschedule', rescheduleNote: 'After 4 pm' },
      { applicationId: 'a2', name: 'Asma', rsvp: 'yes' },
    ],
  } as InterviewCall
  render(<ScheduleCallDialog open call={call} onClose={() => {}} onDone={() => {}} />)
  expect(await screen.findByText('Rina asked for another time: “After 4 pm”')).toBeTruthy()
  expect(screen.getByText('This moves the call for all 2 of them.')).toBeTruthy()
  // The call has a start of 10:00, yet the footer asks for a time, so the old one wasn't taken
  // over.
  expect(screen.getByText('Pick a day and a time')).toBeTruthy()
})
