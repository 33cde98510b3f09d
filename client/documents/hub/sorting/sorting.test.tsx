/*
 * Exercises the two ways of sorting uploads, the queue of cards and the sheet, against a fake
 * service that answers by function name and records each call in `sent`. The first test takes one
 * queue through a changing list, a removal with its undo and both kinds of filing; its steps build
 * on each other, so their order matters. The second opens the sheet and checks which proposals can
 * be ticked, what is applied and which holds are let go of at the end.
 */
import { act, fireEvent, render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import type { DocumentItem, DocumentKind, DocumentsBoot } from '../../../../model/documents/hub'
import type { SortHold, SortRunItem } from '../../../../model/documents/sorting'
import type { RpcEnvelope } from '../../../../model/rpc'
import { type AppContext, AppCtx } from '../../../core/app-context'
import { fakeScreen, fakeService } from '../../../core/testing'
import { TooltipProvider } from '../../../ui/tooltip'
import { SortWithVexo } from './sort-with-vexo'
import { ToSortQueue } from './to-sort-queue'

// Vitest hoists this above the imports, so the components load with a halo that renders nothing.
vi.mock('../../../ui/backdrop/dither-halo', () => ({ DitherHalo: () => null }))
beforeEach(() => fakeScreen())

const kind = (key: string, label: string): DocumentKind => ({
  key,
  label,
  shelf: 'finance',
  access: 'hr',
  expires: false,
  keep: 7,
  personal: false,
})
/**
 * Two kinds are enough: a suggested `invoice` can count as a clear type, `other` can't.
 */
const boot = {
  kinds: [kind('invoice', 'Invoice'), kind('other', 'Other')],
  shelves: [{ key: 'finance', label: 'Finance', count: 0 }],
  access: [{ key: 'hr', label: 'HR and owners' }],
  people: [{ id: 'rafi', name: 'Rafi Khan' }],
  unread: '',
} as unknown as DocumentsBoot

/**
 * Its own type is `other` while `invoice` is suggested at 0.8, above the 0.5 that the queue asks
 * for, so an untouched upload counts as clear and its card starts out as an invoice.
 */
const upload = (id: string, title: string, confidence = 0.8) =>
  ({
    id,
    title,
    type: 'other',
    personId: '',
    access: 'hr',
    links: [],
    status: 'review',
    canEdit: true,
    canDelete: true,
    file: { name: `${id}.pdf`, mime: 'application/pdf', size: 10 },
    suggest: { title, type: 'invoice', confidence, by: 'rules' },
  }) as unknown as DocumentItem

const app = { user: { role: 'member', rules: { areas: {} } } } as unknown as AppContext

/**
 * `args` is the argument list of one call, hence the nesting in the expectations: calls, then
 * arguments, then the value.
 */
const callsOf = (sent: RpcEnvelope[], fn: string) =>
  sent.filter(call => call.fn === fn).map(({ args }) => args)

test('a card keeps what was typed, whatever becomes of the list, and is filed as it reads', async () => {
  const held: SortHold = {
    id: 'bill',
    held: true,
    heldBy: '',
    filed: '',
    canEdit: true,
    module: 'hub',
    moduleLabel: 'Documents',
    links: [],
  }
  const { sent } = fakeService(({ fn }) => ({
    ok: true,
    data: fn === 'documents.sort.hold' ? { items: [held] } : { filed: 1 },
  }))
  const queue = (...items: DocumentItem[]) => (
    <AppCtx value={app}>
      <TooltipProvider>
        <ToSortQueue items={items} boot={boot} onDone={() => {}} onOpen={() => {}} empty="Nothing to sort" />
        <Toaster />
      </TooltipProvider>
    </AppCtx>
  )
  const user = userEvent.setup()
  const [bill, lease] = [upload('bill', 'Bill'), upload('lease', 'Lease')]
  const { rerender } = render(queue(bill, lease))
  const titles = () => screen.getAllByLabelText('Title').map(field => (field as HTMLInputElement).value)

  const [title] = screen.getAllByLabelText('Title')
  if (!title) throw new Error('There is no card')
  await user.clear(title)
  await user.type(title, 'Thread')
  // Clearing and typing change the title many times, but only the first change finds nothing typed
  // yet, so the hold is asked for once.
  expect(callsOf(sent, 'documents.sort.hold')).toEqual([[{ ids: ['bill'] }]])

  // it is read again, then searched away, then back
  rerender(queue(upload('bill', 'Something else'), lease))
  // The new suggestion reaches the card as a prop, yet what was typed goes before it.
  expect(titles()).toEqual(['Thread', 'Lease'])
  // Bill is off the list now; its card lives on from the copy that the queue took when it was
  // touched, in its old place before Lease.
  await act(async () => rerender(queue(lease)))
  expect(titles()).toEqual(['Thread', 'Lease'])
  // Leaving the list doesn't prove that somebody filed it, so the card mustn't claim so.
  expect(screen.queryByText(/just filed this/)).toBeNull()
  rerender(queue(bill, lease))

  const [remove] = screen.getAllByRole('button', { name: 'Remove upload' })
  if (remove) await user.click(remove)
  // The removed card is still mounted but hidden, and role queries skip what is hidden, so Lease's
  // button alone is found. The name matches in full, which leaves out "File it as suggested".
  expect(screen.getAllByRole('button', { name: 'File it' })).toHaveLength(1)
  fireEvent.click(await screen.findByRole('button', { name: 'Undo' }))
  expect(titles()).toEqual(['Thread', 'Lease'])

  // the other one goes as it was suggested; this one only as it reads
  await user.click(screen.getByRole('button', { name: 'File it as suggested' }))
  // Bill was touched, which takes it out of the batch even though its suggestion is clear.
  expect(callsOf(sent, 'documents.accept')).toEqual([[['lease']]])
  const [file] = screen.getAllByRole('button', { name: 'File it' })
  if (file) await user.click(file)
  // The title is the typed one; the type was never changed and still comes from the suggestion.
  expect(callsOf(sent, 'documents.save')).toEqual([
    [expect.objectContaining({ id: 'bill', title: 'Thread', type: 'invoice' })],
  ])
})

test('nobody approves what they can’t see or have not ticked', async () => {
  const proposal = (id: string, changes: string[], preselect: boolean): SortRunItem => ({
    ...{ id, rev: 1 },
    current: { title: `${id}.pdf` },
    proposed: {
      title: id,
      type: 'invoice',
      typeLabel: 'Invoice',
      personId: '',
      personName: '',
      issued: '',
      expires: '',
    },
    changes,
    preselect,
    reason: 'It says so',
    money: false,
  })
  const hold = (id: string, filed: SortHold['filed'] = ''): SortHold => ({
    id,
    held: true,
    heldBy: '',
    filed,
    canEdit: true,
    module: 'hub',
    moduleLabel: 'Documents',
    links: [],
  })
  // One document for each case: `sure` is ticked and changes something, `unsure` changes something
  // but isn't ticked, `same` is ticked but changes nothing, and `gone` is ticked but was filed
  // elsewhere meanwhile.
  const answers: Record<string, unknown> = {
    'documents.sort.hold': {
      items: [hold('sure'), hold('unsure'), hold('same'), hold('gone', { label: 'It went.', undo: true })],
    },
    'documents.sort.run': {
      items: [
        proposal('sure', ['title'], true),
        proposal('unsure', ['title'], false),
        proposal('same', [], true),
        proposal('gone', ['title'], true),
      ],
    },
    'documents.sort.apply': { filed: 1, ids: ['sure'] },
  }
  const { sent } = fakeService(({ fn }) => ({ ok: true, data: answers[fn] ?? null }))
  const onDone = vi.fn()
  render(
    <TooltipProvider>
      <SortWithVexo boot={boot} onDone={onDone} />
    </TooltipProvider>,
  )
  const user = userEvent.setup()
  await user.click(screen.getByRole('button', { name: 'Sort with Vexo' }))
  const sheet = within(await screen.findByRole('dialog', { name: 'Sort with Vexo' }))
  await sheet.findByRole('checkbox', { name: 'Select sure' })
  // Its proposal has no changes, so there is no row, and its preselection must not count.
  expect(sheet.queryByRole('checkbox', { name: 'Select same' })).toBeNull()
  expect(sheet.getByRole('checkbox', { name: 'Select gone' })).toHaveProperty('disabled', true)

  await user.click(sheet.getByRole('button', { name: 'Approve it' }))
  // Three were preselected; `same` has no row and `gone` can't be chosen, which leaves `sure`.
  expect(callsOf(sent, 'documents.sort.apply')).toEqual([[{ ids: ['sure'] }]])
  expect(onDone).toHaveBeenCalledOnce()
  // what was filed needs no letting go
  expect(callsOf(sent, 'documents.sort.release')).toEqual([[{ ids: ['unsure', 'same', 'gone'] }]])
})
