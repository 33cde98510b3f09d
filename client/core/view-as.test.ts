/*
 * Checks that enterViewAs sends a change still waiting behind its undo toast before it switches
 * identity.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { undoToast } from '../ui/undo-toast'
import { getViewAs, setViewAs } from './identity'
import { callAny, fakeService } from './testing'
import { enterViewAs } from './view-as'

afterEach(() => {
  setViewAs('')
  vi.unstubAllGlobals()
})

test('what an owner just removed is removed in their own name before they view as somebody else', async () => {
  const service = fakeService()
  // enterViewAs ends with location.assign, which must not navigate here.
  vi.stubGlobal('location', { pathname: '/', assign: () => {} })
  const nothing = () => {}
  undoToast({
    done: 'Note removed',
    hide: nothing,
    restore: nothing,
    run: () => callAny('notes.delete', '1'),
  })
  await enterViewAs('rafi')
  expect(service.sent).toMatchObject([{ fn: 'notes.delete' }])
  // The request carries no `as`, so it left before setViewAs took effect.
  expect([service.sent[0]?.as, getViewAs()]).toEqual([undefined, 'rafi'])
})
