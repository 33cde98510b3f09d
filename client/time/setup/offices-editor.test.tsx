/*
 * Checks that removals which overlap build on each other. A second office is removed while the
 * first can still be undone, and the two saves that follow must each hold the right list. Time is
 * faked, so the wait for undo passes without a delay.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { useState } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { TimeBoot } from '../../../model/time/boot'
import type { Office } from '../../../model/time/settings'
import { fakeScreen, fakeService } from '../../core/testing'
import { TimeBootContext } from '../use-time-boot'
import { OfficesEditor } from './offices-editor'

beforeEach(() => {
  fakeScreen()
  vi.useFakeTimers()
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  // Takes back the globals stubbed during a test, so the next one starts without them.
  vi.unstubAllGlobals()
})

/**
 * The name doubles as the id, so an expected list can be built by calling this again.
 */
const office = (id: string): Office => ({ id, name: id, lat: 23.7, lng: 90.4, radius: 150 })

function Editor() {
  const offices = ['Gulshan', 'Savar', 'Tongi'].map(office)
  // Just the offices are filled in, hence the cast. The boot sits in state so that setBoot draws
  // the editor again.
  const [boot, setBoot] = useState<TimeBoot | undefined>({ settings: { offices } } as TimeBoot)
  return (
    <TimeBootContext value={{ boot, setBoot, reload: async () => {} }}>
      <OfficesEditor />
    </TimeBootContext>
  )
}

test('two offices removed one after the other are both gone', async () => {
  // Answers each call with its own first argument, as if the settings were stored just as sent.
  const service = fakeService(({ args }) => ({ ok: true, data: args[0] }))
  render(<Editor />)
  // The async form lets promises settle between timers, and act has the resulting state drawn
  // before the next check.
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))
  fireEvent.click(screen.getByRole('button', { name: /^Remove.*Savar/ }))
  await pass(3000)
  fireEvent.click(screen.getByRole('button', { name: /^Remove.*Tongi/ }))
  // Both offices are off the screen already, though nothing has been sent yet.
  expect(screen.getAllByRole('listitem')).toHaveLength(1)
  expect(service.sent).toEqual([])
  // Now 9 seconds after the first click and 6 after the second, so both waits are over.
  await pass(6000)
  expect(service.sent.map(({ args }) => args)).toEqual([
    [{ offices: [office('Gulshan'), office('Tongi')] }],
    [{ offices: [office('Gulshan')] }],
  ])
})
