/*
 * Works the decision editor as a person would, against a service that answers from memory. Each
 * test opens it through `decide` with a start and a book, fills in fields by their labels, and
 * then looks at the screen or at the requests that were sent. Between them they cover issuing,
 * sending again after a lost answer, calling a meeting and recording it. The day is fixed, since
 * it decides whether a meeting is called or already held.
 */
import { render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { CompanyBook } from '../../../model/secretarial/book'
import type { IssueRequest, IssueResult } from '../../../model/secretarial/methods'
import { fakeFonts, fakeScreen, fakeService } from '../../core/testing'
import { TooltipProvider } from '../../ui/tooltip'
import type { DecisionStart } from '../late-editors'
import { sampleBook, sampleEvent } from '../testing'
import { DecisionEditor } from './decision-editor'

vi.mock('../../core/app-context', () => ({ useApp: () => ({ user: { id: 'u1', role: 'owner' } }) }))
// Set up anew for each test, before the editor is drawn.
beforeEach(() => {
  fakeScreen()
  fakeFonts()
  Element.prototype.scrollIntoView = vi.fn()
})

const TODAY = '2026-06-20'
const user = userEvent.setup()
const press = (name: string | RegExp, role = 'button') => user.click(screen.getByRole(role, { name }))

/**
 * What the service says was issued. The minutes come before the notice, and only the notice is
 * marked `isOut`, so a test can tell which of the two is mailed.
 */
const issued: IssueResult = {
  eventId: 'b1',
  no: 1,
  filings: [{ t: 'Form VI (registered office) to RJSC', due: '2026-07-18' }],
  docs: [
    { id: 'd2', key: 'minutes', kind: 'minutes', title: 'Minutes', folder: '2026/Minute book', isOut: false },
    { id: 'd1', key: 'notice', kind: 'notice', title: 'Notice', folder: '2026/Notices', isOut: true },
  ],
  asked: 1,
  signed: false,
}

/**
 * Answers each call with success unless a test replaces `service.reply`. A later book is built
 * from the sample book and the new part alone, so the first `changes` must be given again if they
 * are still needed.
 */
function decide(start: DecisionStart, changes: Partial<CompanyBook> = {}) {
  const service = fakeService(({ fn }) => {
    if (fn === 'cosec.issue') return { ok: true, data: issued }
    if (fn === 'cosec.send') return { ok: true, data: { sent: 'Karim Uddin' } }
    // Calls not named here get an empty list, except the saved signature, which needs an object.
    return { ok: true, data: fn === 'sign.mine.get' ? { image: 'data:,', name: '', title: '' } : [] }
  })
  const withBook = (part: Partial<CompanyBook>) => (
    <TooltipProvider>
      <DecisionEditor
        book={sampleBook({ pictures: true, ...part })}
        start={start}
        today={TODAY}
        onClose={vi.fn()}
        onDone={vi.fn()}
        onPerson={vi.fn()}
        picsFailed={false}
        onRetryPictures={async () => {}}
      />
    </TooltipProvider>
  )
  const { rerender } = render(withBook(changes))
  return { service, bookBecomes: (part: Partial<CompanyBook>) => rerender(withBook(part)) }
}

test('a meeting held today says what it lacks, is issued whole, and its notice is mailed', async () => {
  const { sent } = decide({ kind: 'board', items: ['office-move'] }).service
  const status = () => screen.getAllByRole('status').map(one => one.textContent)
  // What is missing is read from the status messages, not from a disabled button.
  expect(status()).toContain('Give the new address in full.')
  await user.type(screen.getByLabelText('New address'), '7 Lake Road, Dhaka')
  await press('Issue 4 documents')
  // The end of the meeting is still missing, so pressing the button must not send anything.
  expect(sent.some(({ fn }) => fn === 'cosec.issue')).toBe(false)
  await user.type(screen.getByLabelText('Ended at'), '12:30')
  // The letter starts ticked, so this press takes it out and four documents become three.
  await press('Include Letter to the bank: new registered office', 'checkbox')
  await press('Issue 3 documents')

  expect(await screen.findByText('Issued and filed')).toBeTruthy()
  const request = sent.find(({ fn }) => fn === 'cosec.issue')?.args[0] as IssueRequest
  // Neither the chair, the notice date nor the start day was typed. The notice is put seven days
  // before the meeting, 13 June for 20 June, and so isn't short.
  expect(request).toMatchObject({
    stage: 'both',
    no: 1,
    date: TODAY,
    meeting: { end: '12:30', chairId: 'nusrat', noticeDate: '2026-06-13', shortNotice: false },
    items: [{ key: 'office-move', answers: { address: '7 Lake Road, Dhaka', effective: TODAY } }],
  })
  // Only the part of a key before the first hyphen is compared, as the rest may depend on the
  // item.
  expect(request.papers.map(({ key }) => key.split('-')[0])).toEqual(['notice', 'minutes', 'extract'])

  // The notices are named first, although the reply lists the minutes first.
  expect(screen.getByText('Filed in the company folder: 2026 › Notices; 2026 › Minute book.')).toBeTruthy()
  expect(screen.getByText('Form VI (registered office) to RJSC by 18 July 2026')).toBeTruthy()
  // others are asked to sign, but not whoever chaired
  expect(screen.getByText(/^The chair signs the printed minutes in ink/)).toBeTruthy()
  // The reply has `asked: 1` and `signed: false`, so the chair's ink and the others' signatures
  // are both spoken of.
  expect(screen.getByText(/^Not everyone has signed yet/)).toBeTruthy()
  await press('Email now')
  expect(await screen.findByText('Emailed to 1 director.')).toBeTruthy()
  // One call, for the notice; the minutes must not go out with it.
  expect(sent.filter(({ fn }) => fn === 'cosec.send').map(({ args }) => args[0])).toEqual(['d1'])
})

test('what got no answer is sent again as it was, although the book holds it by now', async () => {
  const { service, bookBecomes } = decide({ kind: 'board', items: ['seal-adopt'] })
  const { reply } = service
  await user.type(screen.getByLabelText('Ended at'), '12:30')
  // A timeout leaves it open whether the service did the work, which is the case this test is
  // about. All other calls are still answered as before.
  service.reply = call =>
    call.fn === 'cosec.issue' ? { ok: false, code: 'network', error: 'Too slow', timeout: true } : reply(call)
  await press(/^Issue /)
  // Now the book looks as if the first try had worked: the next board meeting is the 2nd. A draft
  // numbered afresh would become that one.
  bookBecomes({ next: { board: 2, circular: 1, agm: 1, egm: 1 } })
  expect(screen.getByText('Board meeting (1st)')).toBeTruthy()

  service.reply = reply
  await press(/^Issue /)
  expect(await screen.findByText('Issued and filed')).toBeTruthy()
  const [first, second] = service.sent.filter(({ fn }) => fn === 'cosec.issue')
  // The whole request must be equal, number included, not just the decision.
  expect(second).toEqual(first)
})

test('the notice is for those who were directors then, not for whoever the meeting appointed', async () => {
  const { bookBecomes } = decide({ kind: 'board', items: ['seal-adopt'] })
  await user.type(screen.getByLabelText('Ended at'), '12:30')
  await press(/^Issue /)
  // Fixes what the screen says before the book changes, so the same words can be looked for
  // afterwards.
  expect(await screen.findByText('To Karim Uddin, with the PDF attached.')).toBeTruthy()
  const { people, offices } = sampleBook()
  const joined = { id: 'o4', holderId: 'salma', role: 'director', from: TODAY, to: '' } as const
  // Every earlier office ends today and Salma becomes the only new director. If the recipients
  // were read from this book, the line would change.
  bookBecomes({
    people: [...people, { id: 'salma', name: 'Salma Begum', email: 'salma@padma.example' }],
    offices: [...offices.map(office => ({ ...office, to: TODAY })), joined],
  })
  expect(screen.getByText('To Karim Uddin, with the PDF attached.')).toBeTruthy()
})

test('what a circulation may not decide is named, and a meeting is a press away', async () => {
  decide({ kind: 'circular', items: ['office-move'] })
  await user.type(screen.getByLabelText('New address'), '7 Lake Road, Dhaka')
  // The address is filled in first, so this objection isn't merely about a missing answer.
  expect(screen.getByText(/needs a board meeting, not circulation/)).toBeTruthy()
  await press('At a meeting', 'radio')
  // The meeting is dated today and so counts as held, which is why its end is asked for at once.
  expect(screen.getByText('Give the time the meeting ended (BSS-3).')).toBeTruthy()
})

test('short notice of a general meeting brings the form of consent', async () => {
  decide({ kind: 'egm', items: ['gm-custom'] })
  const documents = () => within(screen.getByRole('tablist', { name: 'Documents in the pack' }))
  // An EGM starts 22 days ahead, one more than the 21 needed, so there is no consent in the pack
  // yet.
  expect(documents().queryByRole('tab', { name: 'Consent' })).toBeNull()
  const date = screen.getByLabelText('Meeting date')
  await user.clear(date)
  // From 20 to 30 June is 10 days.
  await user.type(date, '30 Jun 2026')
  // Leaves the field, so that the typed date is taken over before anything is looked for.
  await user.tab()
  expect(screen.getByText(/^Only 10 days' notice: under 21 needs the written consent/)).toBeTruthy()
  expect(documents().getByRole('tab', { name: 'Consent' })).toBeTruthy()
})

test.each(['board', 'agm'] as const)('a %s meeting of a company without directors asks for them', kind => {
  // Without offices the book has people but no directors on any day.
  decide({ kind }, { offices: [] })
  expect(screen.getByText('Add the directors in Company first.')).toBeTruthy()
})

test('members who sent a proxy make no quorum', async () => {
  decide({ kind: 'egm', items: ['gm-custom'] })
  const date = screen.getByLabelText('Meeting date')
  await user.clear(date)
  // Today's date makes the meeting one already held; for a meeting that is only called, nobody's
  // attendance is recorded.
  await user.type(date, '20 Jun 2026')
  await user.tab()
  // Until somebody is named, all members count as there in person, which is enough.
  expect(screen.queryByText(/^Fewer than the quorum/)).toBeNull()
  const proxies = screen.getByRole('group', { name: /^Of whom by proxy/ })
  // The search is kept within the group because the same name may stand in other lists of people.
  await user.click(within(proxies).getByRole('button', { name: 'Karim Uddin' }))
  expect(screen.getByText(/^Fewer than the quorum \(2\)/)).toBeTruthy()
})

test('a called meeting is recorded as it was called, with nothing to add or to date', () => {
  const saved = { key: 'policy', title: 'The budget', answers: { what: 'the budget' }, wording: '' }
  // The event is given both as the start and in the book, as it would be after the notice was
  // issued.
  const event = sampleEvent({ status: 'called', data: { items: [saved], meeting: { time: '15:00' } } })
  decide({ kind: 'board', event }, { events: [event] })
  expect(screen.getByText('Record: 1st board meeting')).toBeTruthy()
  // What was called is fixed: neither its decisions nor its day may change while it's being
  // recorded.
  expect(screen.queryByRole('button', { name: 'Add a decision' })).toBeNull()
  expect(screen.queryByLabelText('Meeting date')).toBeNull()
  // The time comes from the event; a new meeting would start with 11:00.
  expect(screen.getByLabelText<HTMLInputElement>('Starts at').value).toBe('15:00')
})

test('a circulation from which no paper follows can be recorded', async () => {
  const saved = {
    key: 'policy',
    title: 'The leave policy',
    answers: { what: 'the leave policy' },
    wording: '',
  }
  const event = sampleEvent({ kind: 'circular', status: 'called', data: { items: [saved], meeting: {} } })
  const { service } = decide({ kind: 'circular', event }, { events: [event] })
  // With no papers to count, the button speaks of recording instead of issuing a number of
  // documents.
  await press('Record it')
  const request = service.sent.find(({ fn }) => fn === 'cosec.issue')?.args[0]
  // The event's id has to go along, so that the called circulation is recorded and not a second
  // one; an empty list of papers must not stop it.
  expect(request).toMatchObject({ stage: 'record', eventId: 'b1', papers: [] })
})
