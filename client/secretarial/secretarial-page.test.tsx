/*
 * Runs the whole secretarial page against a fake service and checks what a person can see, press
 * and send. The signed-in user is one shared object that a test may alter before it renders, and
 * beforeEach puts it back. openBook then serves a sample book with the given changes, renders the
 * page and can go straight to a tab. It hands back the service, whose sent list shows which calls
 * were made and with what arguments.
 */
import { fireEvent, render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { Role } from '../../model/access'
import type { RpcAnswer, RpcEnvelope } from '../../model/rpc'
import type { CompanyBook } from '../../model/secretarial/book'
import { setToken } from '../core/identity'
import { fakeFonts, fakeScreen, fakeService } from '../core/testing'
import { TooltipProvider } from '../ui/tooltip'
import { SecretarialPage } from './secretarial-page'
import { sampleBook, sampleEvent, samplePaper } from './testing'

vi.mock('../ui/backdrop/dither-halo', () => ({ DitherHalo: () => null }))
/**
 * Vitest lifts vi.mock above the imports, so an object that a mock factory refers to has to be
 * lifted with it by vi.hoisted.
 */
const me = vi.hoisted(() => ({ role: 'owner' as Role, compliance: ['secretarial'] }))
// The user is spread afresh at each call of useApp, so a role or permission set before rendering
// is the one the page reads. Everything else is allowed, which leaves the role and the compliance
// list to make the difference.
vi.mock('../core/app-context', () => ({
  useApp: () => ({ user: { id: 'karim', ...me }, allows: () => true, go: vi.fn() }),
}))
beforeEach(() => {
  fakeScreen()
  fakeFonts()
  // whoever comes next begins with what nobody has read or chosen yet
  setToken('')
  setToken('karim')
  // Changed in place, because the mock above holds on to this very object.
  Object.assign(me, { role: 'owner', compliance: ['secretarial'] })
})

const user = userEvent.setup()
/**
 * getByRole throws at once if nothing or more than one thing matches, so what is pressed must
 * already be on screen. Tests wait with a find query first where it may not be.
 */
const press = (name: string | RegExp, role = 'button') => user.click(screen.getByRole(role, { name }))

type Answers = Record<string, (envelope: RpcEnvelope) => RpcAnswer>

/**
 * A test's own answer comes first, then every docs call is refused, cosec.boot gets the sample
 * book, and the rest succeed with null. With a tab named, this resolves after the book has loaded,
 * since the tabs don't exist before. Without one it returns right after rendering, so the caller
 * has to wait for what it looks for.
 */
async function openBook(changes: Partial<CompanyBook>, tab?: string, answers: Answers = {}) {
  const service = fakeService(envelope => {
    if (answers[envelope.fn]) return answers[envelope.fn]?.(envelope) as RpcAnswer
    if (envelope.fn.startsWith('docs.')) return refused('Not here.')
    return { ok: true, data: envelope.fn === 'cosec.boot' ? sampleBook(changes) : null }
  })
  render(
    <TooltipProvider>
      <SecretarialPage />
    </TooltipProvider>,
  )
  if (tab) await user.click(await screen.findByRole('tab', { name: tab }))
  return service
}

const refused = (error: string): RpcAnswer => ({ ok: false, code: 'input', error })

test('whoever may only look up papers finds the folder, and nothing to change in it', async () => {
  me.compliance = ['records']
  await openBook({ can: { edit: false }, docs: [samplePaper({ kind: 'upload', title: 'RJSC receipt' })] })
  expect(await screen.findByRole('heading', { name: 'Company folder' })).toBeTruthy()
  expect(screen.queryByRole('tab')).toBeNull()
  expect(screen.queryByRole('button', { name: 'Add a paper' })).toBeNull()
  await press('More for RJSC receipt')
  // Comparing the complete list also proves that no entry for changing the paper is offered.
  expect(screen.getAllByRole('menuitem').map(item => item.textContent)).toEqual(['Open', 'Download'])
})

test('others read whom to ask', async () => {
  me.compliance = ['upload']
  const { sent } = await openBook({})
  expect(screen.getByText(/Ask an owner for “Company secretarial”/)).toBeTruthy()
  // Without permission SecretarialHome is never mounted, so not even the book is asked for.
  expect(sent).toEqual([])
})

test('on a slow line a decision says that it opens', async () => {
  await openBook({})
  // fireEvent returns at once, so the next line still finds the loading state. Awaiting a user
  // click could give the editor time to arrive. The dialog then gets ten seconds, as loading its
  // code can outlast the usual wait of one.
  fireEvent.click(await screen.findByRole('button', { name: 'New decision' }))
  expect(screen.getByRole('status').textContent).toBe('Loading')
  expect(await screen.findByRole('dialog', { name: 'Board meeting (1st)' }, { timeout: 10_000 })).toBeTruthy()
})

test('the minute book says of each event what follows', async () => {
  // Five papers and a link reading "+3 more" mean that two are in view at first, and the extract
  // isn't one of them.
  const kinds = ['notice', 'minutes', 'extract', 'certificate', 'letter'] as const
  await openBook(
    {
      events: [
        sampleEvent({ id: 'b2', title: '2nd board meeting', status: 'called' }),
        sampleEvent({}),
        sampleEvent({ id: 'l1', kind: 'letter', title: 'Letter to the bank', status: 'void' }),
      ],
      docs: kinds.map(kind => samplePaper({ id: kind, kind, title: `The ${kind}` })),
    },
    'Minute book',
  )
  const rows = screen.getAllByRole('listitem').map(row => row.textContent ?? '')
  expect(rows.some(row => row.includes('2nd board meeting') && row.includes('Record decisions'))).toBe(true)
  // The letter is missing from the first list and turns up, marked as withdrawn, only once the
  // letters are chosen.
  expect(screen.queryByText('Letter to the bank')).toBeNull()
  expect(screen.queryByText('The extract')).toBeNull()
  await press('+3 more')
  expect(screen.getByText('The extract')).toBeTruthy()

  await press('Letters and notices')
  expect(screen.getByText('Withdrawn')).toBeTruthy()
  expect(screen.queryByRole('button', { name: 'More for Letter to the bank' })).toBeNull()
})

test.each([
  { role: 'owner', steps: 1 },
  { role: 'admin', steps: 0 },
] as const)('$role finds $steps ways to void what a meeting allotted', async ({ role, steps }) => {
  me.role = role
  const { shares } = sampleBook()
  // Every line becomes an allotment of the same meeting, and then all but the first are voided. An
  // owner is thus offered one step, for the line that still stands, and an admin none.
  const allotted = shares.map(line => ({ ...line, kind: 'allot' as const, eventId: 'b1' }))
  const voided = { voided: true, certStatus: 'cancelled' as const }
  await openBook(
    { events: [sampleEvent({})], shares: allotted.map((line, at) => (at ? { ...line, ...voided } : line)) },
    'Minute book',
  )
  await press('More for 1st board meeting')
  // queryAll gives an empty list where getAll would throw, so the case with 0 steps can be checked
  // the same way.
  expect(screen.queryAllByRole('menuitem', { name: /^Void allotment/ })).toHaveLength(steps)
})

test('a refusal stays beside what was typed', async () => {
  const service = await openBook({ events: [sampleEvent({ status: 'called' })] }, 'Minute book', {
    'cosec.void': () => refused('Somebody has recorded it.'),
  })
  await press('More for 1st board meeting')
  await press('Cancel the meeting', 'menuitem')
  const dialog = within(await screen.findByRole('dialog'))
  const cancel = dialog.getByRole<HTMLButtonElement>('button', { name: 'Cancel the meeting' })
  await user.type(dialog.getByRole('textbox'), 'Eid')
  // Three letters are too few for a reason and keep the button off. The second call types on from
  // there, and the seven characters of "Eid day" turn it on.
  expect(cancel.disabled).toBe(true)
  await user.type(dialog.getByRole('textbox'), ' day')
  await user.click(cancel)
  expect((await dialog.findByRole('alert')).textContent).toBe('Somebody has recorded it.')
  expect(dialog.getByRole<HTMLTextAreaElement>('textbox').value).toBe('Eid day')
  // The refused call must also be the last one sent, so no reload may follow a refusal.
  expect(service.sent.at(-1)?.args).toEqual(['b1', 'Eid day'])
})

// Both cases use the same book and differ only in the paper's title, so the title decides who is
// offered: the shareholder Rafi for the general meeting, but only the directors for the board.
test.each([
  { title: 'Notice of the 2nd Annual General Meeting', people: ['Karim Uddin', 'Nusrat Jahan', 'Rafi Khan'] },
  { title: 'Notice of the 2nd board meeting', people: ['Karim Uddin', 'Nusrat Jahan'] },
])('$title is offered to those whom it calls', async ({ title, people }) => {
  const { people: board, shares } = sampleBook()
  // Holds one share and no office, which makes him a member without a seat on the board.
  const member = { id: 'rafi', name: 'Rafi Khan', email: 'rafi@padma.example' }
  const service = await openBook(
    {
      people: [...board, member],
      shares: [
        ...shares,
        ...shares.slice(0, 1).map(line => ({ ...line, id: 'h3', holderId: 'rafi', shares: 1 })),
      ],
      events: [sampleEvent({})],
      docs: [samplePaper({ title })],
    },
    'Minute book',
  )
  await press(`Email ${title}`)
  const dialog = within(await screen.findByRole('dialog'))
  expect(
    dialog.getAllByRole('checkbox').map(box => box.closest('div')?.querySelector('.truncate')?.textContent),
  ).toEqual(people)

  // One field takes several addresses parted by semicolons, and each must come out as a recipient
  // of its own.
  await user.type(dialog.getByRole('textbox', { name: /Others/ }), 'a@bank.example; b@bank.example')
  await user.click(dialog.getByRole('button', { name: 'Send' }))
  const [, recipients] = service.sent.find(({ fn }) => fn === 'cosec.send')?.args ?? []
  // In the board's case the entry for Rafi is false, and filter(Boolean) drops it from the
  // expected list.
  expect((recipients as { email: string }[]).map(({ email }) => email)).toEqual(
    // Nusrat has no address in the book
    [
      'karim@padma.example',
      people.includes('Rafi Khan') && 'rafi@padma.example',
      'a@bank.example',
      'b@bank.example',
    ].filter(Boolean),
  )
})

test('what is typed on the company tab is saved as it is left, each on top of the last', async () => {
  const service = await openBook({}, 'Company')
  const enter = async (label: string, text: string) => {
    const field = screen.getByRole('textbox', { name: label })
    await user.clear(field)
    await user.type(field, `${text}{Enter}`)
  }
  const saved = () => service.sent.filter(({ fn }) => fn === 'cosec.settings.save').map(({ args }) => args[0])

  // With two points this isn't an amount, so nothing may be sent. The next entry is valid with its
  // commas and is saved as the number 1000001.
  await enter('Authorised capital (Tk)', '1.5.0')
  expect(saved()).toEqual([])
  await enter('Authorised capital (Tk)', '10,00,001')
  // the book isn't read again before the next field is left
  service.reply = ({ fn }) => (fn === 'cosec.boot' ? 'silence' : { ok: true, data: null })
  // Each save sends the whole auditor, not just the field that was left. As the reload stays
  // unanswered, the fee can keep the firm's name only if the page remembers its own last save;
  // otherwise the second save would blank the first.
  await enter('Auditor', 'Rahman & Co.')
  await enter("Auditor's fee (Tk)", 'Tk 50,000')
  await enter("Auditor's address", 'Motijheel')
  expect(saved()).toEqual([
    { authorised: 1_000_001 },
    { auditor: { firm: 'Rahman & Co.', address: '', fee: '', since: '' } },
    { auditor: { firm: 'Rahman & Co.', address: '', fee: 'Tk 50,000', since: '' } },
    { auditor: { firm: 'Rahman & Co.', address: 'Motijheel', fee: 'Tk 50,000', since: '' } },
  ])
})

test('only what was entered by mistake can be taken out of the setup', async () => {
  await openBook({}, 'Company')
  const officers = within(
    screen.getByRole('heading', { name: 'Directors and officers' }).closest('section') as HTMLElement,
  )
  expect(officers.getByText(/^Since 5 January 2024/)).toBeTruthy()
  // The same section offers removal for the Chairman but not for the Managing Director, so the
  // choice is made for each office and not for the list.
  expect(officers.queryByRole('button', { name: 'Remove Managing Director' })).toBeNull()
  await user.click(officers.getByRole('button', { name: 'Remove Chairman' }))
  expect(officers.queryByText('Chairman')).toBeNull()

  await user.click(officers.getByRole('button', { name: 'Karim Uddin' }))
  const dialog = within(await screen.findByRole('dialog'))
  // Karim holds shares, so his dialog gives the reason why he can't be taken out.
  expect(dialog.getByText('In the register of members, so they stay in the book.')).toBeTruthy()
})
