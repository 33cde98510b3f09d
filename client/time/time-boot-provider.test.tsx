/*
 * Checks that a cached boot record gives way to the one the service returns, by putting opposite
 * values of one setting in the two places.
 */
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { TimeBoot } from '../../model/time/boot'
import { sessionCacheSet } from '../core/session-cache'
import { fakeService } from '../core/testing'
import { TimeBootProvider } from './time-boot-provider'
import { useTimeBoot } from './use-time-boot'

/**
 * Says 'Off' without a boot record too, so 'On' can only come from a record with attendance
 * switched on.
 */
const Attendance = () => <p>{useTimeBoot().boot?.settings.attendanceOn ? 'On' : 'Off'}</p>

test('a setting saved just before the tab was loaded again shows as it was saved', async () => {
  const bootWith = (attendanceOn: boolean) => ({ settings: { attendanceOn } }) as TimeBoot
  sessionCacheSet('time.boot', bootWith(false), true)
  fakeService(() => ({ ok: true, data: bootWith(true) }))
  render(
    <TimeBootProvider>
      <Attendance />
    </TimeBootProvider>,
  )
  // Waits for the text, because the served record arrives after the first render, which may still
  // show the cached 'Off'.
  expect(await screen.findByText('On')).toBeTruthy()
})
