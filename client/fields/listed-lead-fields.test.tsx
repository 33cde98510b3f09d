/*
 * Two mounted lists share one module-level store here, with the service faked and the clock under
 * the test's control. That store outlives a render, so the steps of the test build on each other:
 * a shared fresh read, a reload after a change, a new read once the old one is stale, and an
 * answer dropped because the person changed.
 */
import { act, cleanup, render } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { BLANK_FIELD } from '../../model/fields/custom-field'
import { setViewAs } from '../core/identity'
import { clearReadCache } from '../core/read-cache'
import { fakeService, type Reply } from '../core/testing'
import { reloadListedLeadFields, useListedLeadFields } from './listed-lead-fields'

beforeEach(() => vi.useFakeTimers({ now: Date.now() }))
afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

const LeadList = () => <p>{useListedLeadFields().defs.map(({ label }) => label)}</p>
const opened = async () => {
  const { container } = render(<LeadList />)
  await settled()
  return container
}
/**
 * Lets the pending read answer and React draw it; 10 ms is far too little to make a read of 60,000
 * ms stale.
 */
const settled = () => act(() => vi.advanceTimersByTimeAsync(10))
const answer = (label: string): Reply => ({
  ok: true,
  data: { defs: [{ ...BLANK_FIELD, id: label, label }], values: {} },
})

/** A value was saved, which empties the cached reads. */
function changed() {
  clearReadCache()
  reloadListedLeadFields()
}

test('lists share one read a minute, and forget it with the person', async () => {
  const service = fakeService(() => answer('Budget'))
  const first = await opened()
  await opened()
  expect([first.textContent, service.sent.length]).toEqual(['Budget', 1])

  service.reply = () => answer('Area')
  changed()
  await settled()
  expect([first.textContent, service.sent.length]).toEqual(['Area', 2])

  // Past the 60,000 ms limit, the next list to mount reads again; its failure empties the older
  // list too.
  vi.advanceTimersByTime(61_000)
  service.reply = () => ({ ok: false, code: 'error', error: 'Later.' })
  await opened()
  expect([first.textContent, service.sent.length]).toEqual(['', 3])

  service.reply = () => answer('Budget')
  changed()
  // The read begun by changed() is still unanswered, so its late "Budget" must not reach the next
  // person.
  act(() => setViewAs('rafi'))
  await settled()
  expect(first.textContent).toBe('')
})
