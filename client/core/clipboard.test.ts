/*
 * Checks that toClipboard hands over a pending text before it is known, and waits for the text
 * where there is no ClipboardItem.
 */
import { expect, test, vi } from 'vitest'
import { toClipboard } from './clipboard'

const clipboard = { write: vi.fn(async () => {}), writeText: vi.fn(async () => {}) }

test('a text that is still to come is promised to the clipboard within the press', async () => {
  vi.stubGlobal('navigator', { clipboard })
  let answer = (_: string) => {}
  const promise = new Promise<string>(resolve => {
    answer = resolve
  })
  // a browser that takes no promises has it once it is there
  const later = toClipboard(promise)
  expect(clipboard.writeText).not.toHaveBeenCalled()

  vi.stubGlobal('ClipboardItem', class {})
  const copied = toClipboard(promise)
  // Checked before the answer, with no await between: the first call never got as far as `write`,
  // as the absent ClipboardItem threw first.
  expect(clipboard.write).toHaveBeenCalledOnce()
  answer('https://padma.example/?r=1')
  expect(await copied).toBe(true)
  expect(await later).toBe(true)
  expect(clipboard.writeText.mock.calls).toEqual([['https://padma.example/?r=1']])
})
