/*
 * Checks that overlays and browser history stay in step, with a listener in the role of the shell
 * that notes which steps reach it. The tests share one module and one history, so what a test
 * leaves behind would show up in the next. Setup therefore puts fresh entries on top, and teardown
 * closes layers and steps off their entries. Since history answers asynchronously, steps are
 * followed by a wait before anything is expected.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setAskHost } from './ask'
import { anyLayerOpen, closeLayersThen, navHistoryMode, openLayer, writePageEntry } from './history-layers'

/**
 * The module's capturing listener was added at import, so it runs before this one and can stop a
 * step from getting here.
 */
const seenByShell: string[] = []
const shellListener = () => seenByShell.push(location.search)

// `pushState` fires no popstate. The `list` entry lies beneath so that a Back from `record` has a
// page to reach.
beforeEach(() => {
  addEventListener('popstate', shellListener)
  history.pushState({ page: 'list' }, '', '?go=list')
  history.pushState({ page: 'record' }, '', '?go=record')
  seenByShell.length = 0
})

// Real timers return first: the wait below uses `setTimeout` and would never end on faked ones.
// The listener goes only after the last steps have arrived.
afterEach(async () => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  closeLayersThen(() => {})
  await historyToSettle()
  removeEventListener('popstate', shellListener)
  setAskHost(undefined)
})

test('Back closes the top overlay first, and the shell hears only the step that leaves the page', async () => {
  const sheet = overlay()
  const dialog = overlay()
  await back()
  expect([sheet.open, dialog.open]).toEqual([true, false])
  await back()
  expect([sheet.open, anyLayerOpen(), location.search]).toEqual([false, false, '?go=record'])
  expect(seenByShell).toEqual([])
  await back()
  expect(seenByShell).toEqual(['?go=list'])
})

// The sheet closes while the dialog's entry is still on top, so nothing moves yet. Closing the
// dialog then starts the steps over both entries, and the push for `next` queues behind them.
test('overlays that close by themselves leave no entry behind, and the next one waits for that', async () => {
  const [sheet, dialog] = [overlay(), overlay()]
  sheet.close()
  dialog.close()
  const push = vi.spyOn(history, 'pushState')
  const next = overlay()
  expect(push).not.toHaveBeenCalled()
  await historyToSettle()
  await back()
  expect([next.open, history.state]).toEqual([false, { page: 'record' }])
  expect(seenByShell).toEqual([])
})

// The menu's entry stays beneath the dialog's. The one Back lands on it, finds no open layer for
// it and goes a step further by itself.
test('a dialog that was opened from a menu leaves nothing for the next Back to close', async () => {
  const menu = overlay()
  const dialog = overlay()
  menu.close()
  await back()
  expect([dialog.open, history.state]).toEqual([false, { page: 'record' }])
  await back()
  expect(seenByShell).toEqual(['?go=list'])
})

test.each(['by itself', 'by Back'])(
  'what changes the page from an overlay outlives it, closed %s',
  async how => {
    const filter = overlay()
    // `history.state` is read when the write runs, not when it's handed over, so the overlay's
    // `layer` doesn't get into the page's entry.
    writePageEntry(() =>
      history.replaceState({ ...history.state, params: { f: 'late' } }, '', '?go=record&f=late'),
    )
    if (how === 'by Back') await back()
    else filter.close()
    await historyToSettle()
    expect([location.search, history.state]).toEqual([
      '?go=record&f=late',
      { page: 'record', params: { f: 'late' } },
    ])
  },
)

// Back has already left the overlay's entry when the question comes, so that entry is pushed
// again. The `layer` found after the first answer, to keep editing, is that new entry.
test('Back asks before typed text goes, and once more as long as the person keeps editing', async () => {
  const ask = vi.fn().mockResolvedValueOnce(false).mockResolvedValueOnce(true)
  setAskHost(ask)
  const sheet = overlay({ dirty: true })
  await back()
  expect(sheet.open).toBe(true)
  expect(history.state).toHaveProperty('layer')
  await back()
  expect(ask).toHaveBeenCalledTimes(2)
  expect([sheet.open, history.state]).toEqual([false, { page: 'record' }])
  expect(seenByShell).toEqual([])
})

// Three steps lead past both overlays and `record`. As the address changes, the dirty layer isn't
// asked about, and its throwing `close` doesn't keep the sheet open.
test('a step to another page closes every overlay, whatever their closing does', async () => {
  const sheet = overlay()
  openLayer({
    isDirty: () => true,
    close() {
      throw new Error('gone already')
    },
  })
  await back(3)
  expect([sheet.open, anyLayerOpen()]).toEqual([false, false])
  expect(seenByShell).toEqual(['?go=list'])
})

// In the second half the step back from the dialog is still pending when `leads` replaces its
// entry. That step then lands on `record`, and the module goes one forward again, unheard by the
// shell.
test('a page opened from an overlay takes its entry, also while history is still on its way back', async () => {
  const open = (page: string) => history[`${navHistoryMode()}State`]({ page }, '', `?go=${page}`)
  overlay()
  open('people')
  await back()
  expect(location.search).toBe('?go=record')

  const dialog = overlay()
  dialog.close()
  open('leads')
  await historyToSettle()
  expect(location.search).toBe('?go=leads')
  await back()
  expect(location.search).toBe('?go=record')
  expect(seenByShell).toEqual(['?go=record', '?go=record'])
})

// The mock returns the state it finds when called, which shows that both overlay entries were left
// before it ran.
test("the shell's own Back runs from the page's entry", async () => {
  overlay()
  overlay()
  const navigate = vi.fn(() => history.state)
  closeLayersThen(navigate)
  await historyToSettle()
  expect(navigate).toHaveReturnedWith({ page: 'record' })
})

// Ids continue from the higher of the last one and the one in history: max(last, 500) + 1 = 501,
// as long as earlier tests used up fewer than 500.
test('an entry left by an overlay before a reload is never taken for a new one', async () => {
  history.replaceState({ page: 'record', layer: 500 }, '')
  const dialog = overlay()
  expect(history.state.layer).toBe(501)
  await back()
  expect(dialog.open).toBe(false)
})

// The mocked `go` changes the state but fires no popstate, so only the timer can release the
// queued push: not at 799 ms, but at 800.
test('waits no longer than 0.8 s for a step that history never reports', () => {
  vi.useFakeTimers()
  const dialog = overlay()
  vi.spyOn(history, 'go').mockImplementation(() => history.replaceState({ page: 'record' }, ''))
  const push = vi.spyOn(history, 'pushState')
  dialog.close()
  overlay()
  vi.advanceTimersByTime(799)
  expect(push).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(push).toHaveBeenCalledOnce()
})

/**
 * `close` serves both ways of closing. When history closes the layer, it's already off the list
 * and `remove` does nothing.
 */
function overlay({ dirty = false } = {}) {
  const shown = {
    open: true,
    close() {
      shown.open = false
      remove()
    },
  }
  const remove = openLayer({ isDirty: () => dirty, close: shown.close })
  return shown
}

async function back(steps = 1) {
  history.go(-steps)
  await historyToSettle()
}

/**
 * Long enough for several steps in a row, yet well under the module's 800 ms, so a test doesn't
 * pass merely because that timer ran out.
 */
const historyToSettle = () => new Promise(resolve => setTimeout(resolve, 150))
