/*
 * Tests how profile edits survive other people's changes and lost connections, with the real hooks
 * running against a fake service. `open` sets up one saved profile and returns handles: tests swap
 * `service.emps` to play a change made elsewhere, call `hear` to read it, and look at `drafts` for
 * what was sent. Edits live in module state outside the hooks, so the first test drops its
 * leftover edit at the end.
 */
import { act, renderHook, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { PayProfile, PayProfileDraft } from '../../../model/payroll/pay-profile'
import { asSent, type Sent } from '../../../model/payroll/short-names'
import type { RpcEnvelope } from '../../../model/rpc'
import { clearReadCache } from '../../core/read-cache'
import { fakeService } from '../../core/testing'
import { readProfiles } from './pay-profiles'
import {
  addProfiles,
  changeProfile,
  dropEdits,
  newProfile,
  useProfiles,
  workingProfile,
} from './profile-edits'
import { useSaveProfiles } from './use-save-profiles'

/**
 * Starts from a blank profile and adds what only the service tells. `key` is taken off, as a saved
 * profile has none.
 */
const profile = (more: Partial<PayProfile>): PayProfile => {
  const { key: _key, ...empty } = newProfile({ id: 'EMP-1', name: 'Rafi' })
  return {
    ...empty,
    taxGroup: 'general',
    psr: [],
    total: 0,
    dept: { src: 'none', set: '', alloc: [], ok: true, why: '' },
    rev: 1,
    ...more,
  }
}

/** Rafi's profile, and all that is sent; a save is lost while `loses`. */
async function open() {
  const service = { emps: [profile({})], saves: [] as RpcEnvelope[], loses: false }
  fakeService(envelope => {
    const emps = service.emps.map(asSent)
    if (envelope.args[0] !== 'apiPayEmpSave')
      return { ok: true, data: { lines: [], emps, files: [], saved: true, hist: {}, depts: [] } }
    // Noted before the answer is chosen, so lost saves are counted too.
    service.saves.push(envelope)
    return service.loses ? new Error('the line dropped') : { ok: true, data: { emps } }
  })
  const { result } = renderHook(() => ({ ...useProfiles(), ...useSaveProfiles() }))
  const hear = () => {
    // Without this the read could be answered from the cache and miss the swapped `service.emps`.
    clearReadCache()
    return readProfiles()
  }
  await waitFor(() => expect(result.current.profiles).toHaveLength(1))
  await act(hear)
  const drafts = () => service.saves.at(-1)?.args[1] as Sent<PayProfileDraft>[]
  return { service, screen: result, hear, drafts }
}

test('what somebody changed of a profile goes with what others changed of it, unless that is the same', async () => {
  const { service, screen, hear, drafts } = await open()
  act(() => changeProfile({ ...workingProfile(profile({})), loan: '500' }))
  service.emps = [profile({ rev: 2, bank: 'City Bank' })]
  await act(hear)
  // The edit began at revision 1 and touched only the loan, while revision 2 touched only the
  // bank, so both go out together under revision 2.
  await act(() => screen.current.save(screen.current.changed))
  expect(drafts()).toEqual([expect.objectContaining({ rev: 2, loan: '500', bank: 'City Bank' })])
  expect(screen.current.changed).toEqual([])

  act(() => changeProfile({ ...workingProfile(profile({ rev: 2 })), loan: '900' }))
  service.emps = [profile({ rev: 3, loan: 700 })]
  await act(hear)
  // Both sides changed the loan from 700's predecessor, 0, so nothing is merged: the edit keeps
  // revision 2 and its 900.
  expect(screen.current.changed).toEqual([expect.objectContaining({ rev: 2, loan: '900' })])
  act(() => dropEdits(screen.current.changed))
  expect(screen.current.profiles).toEqual([expect.objectContaining({ rev: 3, loan: 700 })])
})

test('somebody new is saved once, however often it is pressed on a bad line', async () => {
  const { service, screen } = await open()
  act(() => addProfiles([newProfile({ name: 'Nadia' })]))
  service.loses = true
  await act(async () => {
    const { changed, save } = screen.current
    // Both presses start before either has an answer.
    expect(await Promise.all([save(changed), save(changed)])).toEqual([false, false])
  })
  service.loses = false
  await act(() => screen.current.save(screen.current.changed))
  expect(service.saves.length).toBeGreaterThan(1)
  // One distinct `idem` over several requests shows that the retry after the failure repeats the
  // same save instead of starting another.
  expect(new Set(service.saves.map(({ idem }) => idem)).size).toBe(1)
})
