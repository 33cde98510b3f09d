/*
 * Tests the records page as a user meets it: opening folders, searching, adding a file and
 * renaming a folder. `open` renders the page against a fake service that serves one fixed record,
 * and returns that service so a test can look at what was sent. `pick` goes on from there and
 * brings up the dialog for adding a file, so it needs `open` to have run first.
 */
import { render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { PersonRecords, RecordFile } from '../../../model/documents/records'
import type { RpcEnvelope } from '../../../model/rpc'
import { fakeScreen, fakeService } from '../../core/testing'
import { TooltipProvider } from '../../ui/tooltip'
import { PersonRecordsPage } from './records-page'

vi.mock('../../ui/backdrop/dither-halo', () => ({ DitherHalo: () => null }))
// The user's id is that of the record's person, so the page opens this record without an id in its
// params. `allows` refuses everything, which keeps Open in Documents out of the file menus.
vi.mock('../../core/app-context', () => ({
  useApp: () => ({ user: { id: 'rafi' }, allows: () => false, go: vi.fn(), back: vi.fn() }),
}))
beforeEach(() => fakeScreen())
const file = (changes: Partial<RecordFile>): RecordFile => ({
  id: 'one',
  title: 'Fire safety',
  kindLabel: 'Certificate',
  folder: 'certificates',
  path: ['Training', 'Certificates'],
  file: { name: 'scan.pdf', size: 2000, mime: 'application/pdf' },
  module: 'hub',
  moduleLabel: 'Documents',
  by: 'Farhana Akter',
  issued: '',
  at: '2026-11-12T05:00:00Z',
  expires: '',
  canMove: true,
  canEdit: true,
  picked: false,
  ...changes,
})

/**
 * Covers the cases the tests need: a subfolder, a hidden folder, and a paper with neither a file
 * nor the right to change it.
 */
const records: PersonRecords = {
  person: { id: 'rafi', name: 'Rafi Khan', self: true },
  total: 2,
  can: { upload: true, folders: true },
  folders: [
    { key: 'training', label: 'Training', count: 1 },
    {
      key: 'certificates',
      parent: 'training',
      label: 'Certificates',
      hint: 'Certificates of courses',
      count: 1,
    },
    { key: 'exit', label: 'Exit', hint: 'Resignations', hidden: true, count: 0 },
    { key: 'other', label: 'Other', count: 1 },
  ],
  items: [
    file({}),
    file({
      id: 'two',
      title: 'Old note',
      folder: 'other',
      path: ['Other'],
      file: undefined,
      canMove: false,
      canEdit: false,
    }),
  ],
}

type Answers = Record<string, (envelope: RpcEnvelope) => unknown>

function open(params: Record<string, string> = {}, answers: Answers = {}) {
  const service = fakeService(envelope => {
    // Loading the record works in every test. Any other call fails unless the test gives an answer
    // for it, and some tests count on that failure.
    const data = envelope.fn === 'records.boot' ? records : answers[envelope.fn]?.(envelope)
    return data === undefined ? { ok: false, code: 'error', error: 'No.' } : { ok: true, data }
  })
  render(
    <TooltipProvider>
      <PersonRecordsPage page="people.records" params={params} />
    </TooltipProvider>,
  )
  return service
}

/**
 * Without this, user-event would drop files that the input's `accept` doesn't list, and such a
 * file couldn't be tried.
 */
const user = userEvent.setup({ applyAccept: false })
const pick = async (name: string) => {
  // Waits until the record has loaded, since adding a file does nothing useful before then. The
  // input is hidden, so it is found by selector instead of by role.
  await screen.findByText('All documents')
  const input = document.querySelector<HTMLInputElement>('input[type=file]')
  if (input) await user.upload(input, new File(['%PDF'], name))
  return within(await screen.findByRole('dialog'))
}

test('a hidden folder opens by its key, and is in no list', async () => {
  open({ folder: 'exit' })
  expect(await screen.findByRole('heading', { name: 'Exit' })).toBeTruthy()
  expect(screen.getByText('Nothing in Exit yet')).toBeTruthy()
  // Opening by key and being listed are separate: the heading shows the folder, but no button
  // leads to it.
  expect(screen.queryByRole('button', { name: /^Exit/ })).toBeNull()
})

test('the search looks through the whole record, and a paper without a file has nothing to open', async () => {
  open({ folder: 'certificates' })
  // Spaces and capitals are there on purpose. The word stands only in the path of the second
  // paper, not in its title, so the match proves that folders are searched and that the open
  // folder doesn't narrow the search.
  await user.type(await screen.findByLabelText('Search this record'), ' OTHER ')
  expect(screen.getByText('1 found in the whole record')).toBeTruthy()
  expect(screen.getByText('Old note')).toBeTruthy()
  // This rules out the title button and also a menu, whose label `More for Old note` would match
  // as well. The paper has no file and no rights, so both are absent.
  expect(screen.queryByRole('button', { name: /Old note/ })).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Clear the search' }))
  // Searching leaves the selected folder alone, so clearing brings it back.
  expect(screen.getByRole('heading', { name: 'Certificates' })).toBeTruthy()
})

test('a file goes where its name belongs; the same one again only when somebody insists', async () => {
  const service = open(
    {},
    {
      'records.suggest': () => ({ folder: 'certificates', sure: true }),
      'records.upload': ({ args }) =>
        (args[0] as { force: boolean }).force
          ? { path: ['Training', 'Certificates'], folder: 'certificates' }
          : { duplicate: { title: 'Fire safety' } },
    },
  )
  const dialog = await pick('First aid.PDF')
  expect(await dialog.findByText('Suggested from the file name')).toBeTruthy()
  // The ending is cut from the suggested title whatever its case, while the name sent further down
  // keeps `.PDF`.
  expect(dialog.getByLabelText<HTMLInputElement>('Title').value).toBe('First aid')
  // Choosing another folder first shows that the suggestion remains on offer and can be taken up
  // again.
  await user.click(dialog.getByRole('radio', { name: 'Other' }))
  await user.click(dialog.getByRole('button', { name: 'Training › Certificates' }))
  await user.click(dialog.getByRole('button', { name: 'Add to Certificates' }))
  await user.click(await dialog.findByRole('button', { name: 'Add anyway' }))
  // After the upload the page moves to the folder the file went to.
  expect(await screen.findByRole('heading', { name: 'Certificates' })).toBeTruthy()

  const sent = service.sent.filter(({ fn }) => fn === 'records.upload').map(({ args }) => args[0])
  const upload = {
    personId: 'rafi',
    folder: 'certificates',
    name: 'First aid.PDF',
    mime: 'application/pdf',
    b64: 'JVBERg==',
    title: 'First aid',
  }
  // Both attempts carry the same data and differ only in `force`. `JVBERg==` is the base64 of the
  // four bytes `%PDF` that `pick` puts in the file.
  expect(sent).toEqual([
    { ...upload, force: false },
    { ...upload, force: true },
  ])
})

test('without a suggestion nothing is added before a folder is chosen', async () => {
  // No answer is given for `records.suggest`, so that call fails and no folder is preselected.
  open()
  const dialog = await pick('notes.markdown')
  // Unlike `.PDF` above, this ending stays part of the title.
  expect(dialog.getByLabelText<HTMLInputElement>('Title').value).toBe('notes.markdown')
  const add = () => dialog.getByRole<HTMLButtonElement>('button', { name: /^Add to/ })
  expect([add().textContent, add().disabled]).toEqual(['Add to record', true])
  await user.click(dialog.getByRole('radio', { name: 'Other' }))
  expect([add().textContent, add().disabled]).toEqual(['Add to Other', false])
})

test('the name of a folder is saved when it changed, and stays in the box when that fails', async () => {
  const service = open()
  await user.click(await screen.findByRole('button', { name: 'Folders' }))
  const box = () => screen.getByLabelText<HTMLInputElement>('Name of Training')
  // Leaving the box empty restores the label and sends nothing, which the single call expected at
  // the end confirms.
  await user.clear(box())
  await user.tab()
  expect(box().value).toBe('Training')
  await user.type(box(), ' courses ')
  await user.tab()
  // The save has no answer here and fails. The typed text stays with its trailing space, though
  // the label that was sent is trimmed.
  expect(box().value).toBe('Training courses ')
  expect(service.sent.filter(({ fn }) => fn === 'records.folders.save').map(({ args }) => args)).toEqual([
    [{ key: 'training', label: 'Training courses' }],
  ])
})
