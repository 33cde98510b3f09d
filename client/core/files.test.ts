import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fileToB64, readAudio, readFileDataUrl, uploadInParts } from './files'
import { fakeService } from './testing'

let service: ReturnType<typeof fakeService>
let parts = 0
beforeEach(() => {
  parts = 0
  service = fakeService(() => ({ ok: true, data: { id: `u${++parts}` } }))
})
afterEach(() => vi.unstubAllGlobals())

const fileOf = (size: number, type = '') => new File([new Uint8Array(size)], 'scan', { type })

test.each([
  [196_608, [], []],
  [196_609, ['', 'u1'], [100, 100]],
  [393_216, ['', 'u1'], [50, 100]],
])('%i bytes go up in parts after %j', async (size, ids, percents) => {
  const progress: number[] = []
  const reference = await uploadInParts(fileOf(size), percent => progress.push(percent))
  expect(service.sent.map(({ args }) => (args[0] as { id: string }).id)).toEqual(ids)
  expect(progress).toEqual(percents)
  expect(reference).toBe(ids.length ? 'part:u2' : btoa('\0'.repeat(size)))
})

test('an empty file is an empty text', async () => {
  expect(await uploadInParts(fileOf(0))).toBe('')
})

test('a picked file and a recording travel with a media type', async () => {
  expect(await fileToB64(new File(['hi'], 'a.txt'))).toEqual({
    name: 'a.txt',
    mime: 'application/octet-stream',
    b64: 'aGk=',
  })
  expect(await readAudio(new Blob(['hi'], { type: 'audio/webm;codecs="a,b"' }))).toMatchObject({
    b64: 'aGk=',
  })
  expect(await readAudio(new Blob(['hi']))).toEqual({ mime: 'audio/mp4', b64: 'aGk=' })
  await expect(fileToB64(fileOf(15_728_641))).rejects.toThrow('That file is over 15 MB.')
})

test.each([
  ['Scan.PDF', '', 'application/pdf'],
  ['archive.tar.gz', '', 'application/octet-stream'],
  ['csv', '', 'text/csv'],
  ['scan.pdf', 'image/png', 'image/png'],
])('%s, for the browser "%s", is sent as %s', async (name, type, mime) => {
  const sent = await readFileDataUrl(new File(['hi'], name, { type }))
  expect(sent).toEqual({ name, mime, b64: expect.stringMatching(/^data:.*;base64,aGk=$/) })
})
