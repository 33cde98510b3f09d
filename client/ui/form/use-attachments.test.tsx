/*
 * Drives the attachments hook through a small component that hands out what the hook returned
 * last, so that tests can add and remove files directly. The mocked `upload` stores whatever it
 * gets unless a test makes it refuse or wait. Small files reach it in one call, while the last
 * test uses one that is large enough to be sent in parts through a fake service.
 */
import { act, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import { LARGEST_FILE } from '../../core/files'
import { RpcError } from '../../core/rpc'
import { fakeService } from '../../core/testing'
import { type StoredFile, useAttachments } from './use-attachments'

/**
 * Replaced at each render. Read it afresh after an `act`, because `add` counts the entries of the
 * render it came from.
 */
let attachments: ReturnType<typeof useAttachments>
const upload = vi.fn<Parameters<typeof useAttachments>[0]>()
const names = () => attachments.files.map(({ name }) => name)

beforeEach(() => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }))
  // The reset matters because `mockReturnValue` in one test would otherwise still answer in the
  // next.
  upload.mockReset().mockImplementation(async (_, name) => stored(name))
  render(<Composer />)
})

test('no more than ten files, sent one after another', async () => {
  await act(() => attachments.add(notes(3)))
  // Three are held already, so 10 − 3 = 7 of these twelve are taken and "note-7.txt" is the last
  // one sent.
  await act(() => attachments.add(notes(12)))
  expect(attachments.files).toHaveLength(10)
  expect(upload).toHaveBeenLastCalledWith('aGk=', 'note-7.txt', 'text/plain')
})

test('one that is too large or refused is named; the others go on', async () => {
  upload.mockRejectedValueOnce(new Error('There is no room left.'))
  // Only the reported size is changed, which spares the test a really large file. It is turned
  // away before any upload, so the one refusal set up above falls to "refused.txt".
  const film = Object.defineProperty(note('film.mp4'), 'size', { value: LARGEST_FILE + 1 })
  await act(() => attachments.add([film, note('refused.txt'), note('fine.txt')]))
  expect(names()).toEqual(['fine.txt'])
  expect(await screen.findByText('film.mp4 is over 15 MB.')).toBeTruthy()
  expect(await screen.findByText('There is no room left.')).toBeTruthy()
})

test('a voice note that is recorded without a line waits for it', async () => {
  // Only the first try fails. The hook pauses for a second and sends the same entry again, which
  // the default mock then stores.
  upload.mockRejectedValueOnce(new RpcError('network', 'No connection.', true))
  await act(() => attachments.add([note('Voice message.webm')], 90))
  expect(attachments.files).toMatchObject([{ name: 'Voice message.webm', secs: 90 }])
})

test('what is removed while it uploads stays away', async () => {
  let finish = (_: StoredFile) => {}
  upload.mockReturnValue(new Promise(resolve => (finish = resolve)))
  // Not awaited yet: this promise stays open until `finish` is called below.
  const adding = attachments.add([note('old.txt')])
  await userEvent.click(await screen.findByRole('button', { name: 'Remove old.txt' }))
  // Makes sure the upload has begun, so that its answer arrives after the removal.
  await vi.waitFor(() => expect(upload).toHaveBeenCalled())
  await act(async () => {
    finish(stored('old.txt'))
    await adding
  })
  // The late answer is written only to an entry with the same key, and there is none left.
  expect(attachments.any).toBe(false)
})

test('a large file that is removed sends no more of its parts', async () => {
  const service = fakeService(() => {
    // The default keeps this from failing if the list is empty. Removing here means the file goes
    // while its first part is being answered.
    const [{ key } = { key: '' }] = attachments.entries
    attachments.remove(key)
    return { ok: true, data: { id: 'scan' } }
  })
  await act(() => attachments.add([new File([new Uint8Array(1_000_000)], 'scan.pdf')]))
  // The progress callback throws once the entry is removed, which ends the sending after one part.
  // The hook swallows that error, so no toast says "Removed".
  expect(service.sent).toHaveLength(1)
  expect(upload).not.toHaveBeenCalled()
  expect(screen.queryByText('Removed')).toBeNull()
})

const note = (name: string) => new File(['hi'], name, { type: 'text/plain' })
const notes = (count: number) => Array.from({ length: count }, (_, at) => note(`note-${at + 1}.txt`))
const stored = (name: string) => ({ id: name, name, mime: 'text/plain', size: 2, url: `/f/${name}` })

function Composer() {
  attachments = useAttachments(upload)
  return (
    <>
      {attachments.chips}
      <Toaster />
    </>
  )
}
