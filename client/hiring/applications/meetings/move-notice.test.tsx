/*
 * Runs the notice together with the real meetings hook and its dialogs, so that a click on the
 * button is followed through to the dialog that opens. The screen and the service are fakes.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { ApplicationDetail } from '../../../../model/hiring/review'
import { fakeScreen, fakeService } from '../../../core/testing'
import { MoveNotice } from './move-notice'
import { useMeetings } from './use-meetings'

const CALL = { id: 'c1', status: 'scheduled', minutes: 30, panel: [], jobId: 'j1' }
const ROW = { id: 'a1', name: 'Rina Akter', status: 'submitted', jobId: 'j1', jobTitle: 'Seller' }

/**
 * The review holds just a few fields, hence the cast. It has canReview but no canDecide, which is
 * enough for the move action.
 */
const Notice = ({ startsAt }: { startsAt: string }) => {
  const people = [{ applicationId: 'a1', name: 'Rina Akter', rsvp: 'reschedule' }]
  const review = { row: ROW, canReview: true, calls: [{ ...CALL, startsAt, people }] }
  const meetings = useMeetings({ review: review as unknown as ApplicationDetail, onChange() {} })
  return (
    <>
      <MoveNotice application="a1" meetings={meetings} />
      {meetings.dialogs}
    </>
  )
}

// The far-off years keep each case on its side of now. The heading tells whether the dialog was
// handed the call itself or just the applicant.
test.each([
  ['is still to come', '2999-12-03T15:00', 'Move the call'],
  ['is over', '2020-12-03T15:00', 'Schedule a call'],
])('whoever asked for another time gets one, also where their call %s', async (_when, startsAt, title) => {
  fakeScreen()
  fakeService(() => ({ ok: true, data: null }))
  render(<Notice startsAt={startsAt} />)
  fireEvent.click(screen.getByRole('button', { name: 'Pick a new time' }))
  expect(await screen.findByRole('heading', { name: title })).toBeTruthy()
})
