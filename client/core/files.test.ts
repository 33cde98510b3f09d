/*
 * Saves files of chosen sizes through a fake service and checks which parts are sent, how often
 * and with what id. The service answers a part with the id it was given plus the size of that
 * part, so the final id lists the sizes in order of arrival; any other call gets its content back.
 * What is put in line replaces the answer to a part. The progress callbacks set it, as they run
 * between one part and the next.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { saveWithFile } from './files'
import { callAny, fakeService, type Reply } from './testing'

const PART = 196_608
let service: ReturnType<typeof fakeService>
let line: Reply | undefined

beforeEach(() => {
  line = undefined
  service = fakeService(({ fn, args }) => {
    const { id, b64 } = args[0] as { id: string; b64: string }
    if (fn !== 'files.part') return { ok: true, data: b64 }
    return line ?? { ok: true, data: { id: `${id}${atob(b64).length},` } }
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const fileOf = (size: number, name = 'scan.PDF', type = '') =>
  new File([new Uint8Array(size)], name, { type })
const save = (file: File, onProgress?: (percent: number) => void) =>
  saveWithFile(file, sent => callAny('scans.add', sent), { onProgress })
const sentParts = () => service.sent.filter(({ fn }) => fn === 'files.part').length

// Exactly PART bytes still go whole; one byte more makes two parts. There 196,608 of 196,609 bytes
// already round to 100 percent, hence 100 twice.
test.each([
  [0, '', []],
  [3, 'AAAA', []],
  [PART, btoa('\0'.repeat(PART)), []],
  [PART + 1, 'part:196608,1,', [100, 100]],
  [2 * PART, 'part:196608,196608,', [50, 100]],
])('%i bytes are saved', async (size, content, percents) => {
  const progress: number[] = []
  expect(await save(fileOf(size), percent => progress.push(percent))).toBe(content)
  expect(progress).toEqual(percents)
})

test('while the line is gone a file waits, and goes on with the part that is missing', async () => {
  vi.useFakeTimers()
  let saved: unknown
  void save(fileOf(3 * PART), () => {
    // Only the first part cuts the line. The 60 s that follow lie within the 120 s for which a
    // part is tried again.
    line = sentParts() === 1 ? new Error('offline') : undefined
  }).then(content => (saved = content))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(saved).toBeUndefined()
  line = undefined
  await vi.advanceTimersByTimeAsync(5_000)
  expect(saved).toBe('part:196608,196608,196608,')
})

test('saved again, a file sends only what is missing, unless the service has dropped it', async () => {
  const file = fileOf(3 * PART)
  const refuse = (code: string) => () => {
    line = { ok: false, code, error: 'Not now.' }
  }
  await expect(save(file, refuse('wait'))).rejects.toThrow('Not now.')
  line = undefined
  await save(file)
  // Two from the refused save, whose second part failed, then the second and third.
  expect(sentParts()).toBe(4)
  await save(file)
  expect(sentParts()).toBe(4)

  const dropped = { ok: false, code: 'upload', error: 'This upload has ended.' } as const
  service.reply = () => dropped
  // This save sends no part, but its refusal makes the file forgotten, so the next one starts over
  // without an id.
  await expect(save(file)).rejects.toThrow('ended')
  await expect(save(file)).rejects.toThrow('ended')
  expect(service.sent.at(-1)?.args).toMatchObject([{ id: '' }])
})

test.each([
  ['Scan.PDF', '', 'application/pdf'],
  ['archive.tar.gz', '', 'application/octet-stream'],
  ['csv', '', 'text/csv'],
  ['scan.pdf', 'image/png', 'image/png'],
])('%s, for the browser "%s", is sent as %s', async (name, type, mime) => {
  // A name without a dot counts as its own extension: csv becomes text/csv.
  await save(fileOf(2, name, type))
  expect(service.sent[0]?.args).toEqual([{ name, mime, b64: 'AAA=' }])
})
