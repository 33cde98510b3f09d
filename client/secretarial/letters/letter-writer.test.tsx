/*
 * Drives LetterWriter as a user would, by roles and labels, against a fake service. Each test
 * calls open with a start and some changes to the sample book, then checks the screen and the
 * arguments that were sent. The replies are canned by method name, so the checks on a request show
 * what the form put together and not what a service made of it.
 */
import { render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { CompanyBook } from '../../../model/secretarial/book'
import type { IssueResult } from '../../../model/secretarial/methods'
import { fakeFonts, fakeScreen, fakeService } from '../../core/testing'
import { TooltipProvider } from '../../ui/tooltip'
import type { LetterStart } from '../late-editors'
import { sampleBook, sampleEvent } from '../testing'
import { LetterWriter } from './letter-writer'

// The writer is rendered without the app around it, so the signed-in user comes from here. Vitest
// lifts this call above the imports, and it's in force when the writer loads.
vi.mock('../../core/app-context', () => ({
  useApp: () => ({ user: { id: 'owner', name: 'Ayesha Rahman', role: 'owner' } }),
}))
beforeEach(() => {
  fakeScreen()
  fakeFonts()
})

const user = userEvent.setup()
/**
 * A string must match the whole name of the button, while a pattern may match part of it.
 */
const press = (name: string | RegExp) => user.click(screen.getByRole('button', { name }))
const field = (name: string | RegExp) => screen.getByRole<HTMLInputElement>('textbox', { name })
const issueButton = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Issue' })

/**
 * With asked at 0 there is no note or toast about waiting for signatures. The id 'p1' is what the
 * email must name later.
 */
const issued: IssueResult = {
  eventId: 'l1',
  no: 1,
  filings: [],
  docs: [
    {
      key: 'doc',
      id: 'p1',
      title: 'Closing of account',
      kind: 'letter',
      folder: '2026/Letters/Banking',
      isOut: false,
    },
  ],
  asked: 0,
  signed: false,
}
/**
 * Replies by method; one that isn't listed gets an empty list.
 */
const answers: Record<string, unknown> = {
  'sign.mine.get': { image: 'data:image/png;base64,AAAA', name: 'Ayesha Rahman', title: '' },
  'cosec.letter.issue': issued,
  'cosec.send': { sent: 'Karim Uddin' },
}

/**
 * The pictures count as loaded unless changes says otherwise, since Issue is disabled without
 * them.
 */
function open(start: LetterStart, changes: Partial<CompanyBook> = {}) {
  const service = fakeService(({ fn }) => ({ ok: true, data: answers[fn] ?? [] }))
  const onDone = vi.fn()
  render(
    <TooltipProvider>
      <LetterWriter
        start={start}
        book={sampleBook({ pictures: true, ...changes })}
        today="2026-06-10"
        onClose={() => {}}
        onDone={onDone}
        onPerson={() => {}}
        picsFailed={false}
        onRetryPictures={async () => {}}
      />
    </TooltipProvider>,
  )
  // Gives the arguments of each call to one method, in the order they were sent.
  const sent = (method: string) => service.sent.filter(({ fn }) => fn === method).map(({ args }) => args)
  return { sent, onDone, service }
}

test('a letter is found, answered, issued and sent', async () => {
  // A start without a template opens on the list of letters.
  const { sent, onDone, service } = open({}, { events: [sampleEvent({})] })
  // The odd capitals show that the search doesn't mind case.
  await user.type(screen.getByRole('searchbox', { name: 'Find a letter' }), 'CLOSE a bank')
  await press(/Close a bank account/)
  // The pattern leaves room for other labels between the first gap and the last.
  expect(screen.getByText(/^Fill in: .*Bank.*Send the balance to\.$/)).toBeTruthy()
  expect(issueButton().disabled).toBe(true)

  await user.type(field('Bank'), 'Padma Bank')
  await user.type(field('Branch'), 'Motijheel')
  await user.type(field('Send the balance to'), 'Janata Bank, 0123')
  // Enclosures start ticked, so this click takes one off, and only the certified copy is left in
  // the request.
  await user.click(screen.getByRole('checkbox', { name: 'Unused cheque leaves' }))
  await user.type(field(/Other enclosures/), 'Specimen card')
  expect(await screen.findByText('Numbered when issued and filed in Letters.')).toBeTruthy()
  await press('Issue')

  // Matches part of the request, so further keys don't fail it. Nobody picked 'karim' here: the
  // signer was filled in from the book.
  expect(sent('cosec.letter.issue')).toMatchObject([
    [
      {
        template: 'bank-close',
        answers: { bank: 'Padma Bank', transferTo: 'Janata Bank, 0123' },
        signerId: 'karim',
        enclosures: ['Certified copy of the Board resolution'],
        otherEnclosures: 'Specimen card',
        letterhead: true,
        seal: false,
        asks: true,
      },
    ],
  ])
  // The folder '2026/Letters/Banking' with its slashes turned into arrows.
  expect(await screen.findByText('2026 › Letters › Banking')).toBeTruthy()
  expect(onDone).toHaveBeenCalledOnce()
  await user.type(field(/^Email it/), 'manager@bank.example, md@padma.example')
  // nobody knows yet whether the first one left: pressed again, it is still the same
  const { reply } = service
  // The refusal leaves the addresses in the box, so the next press sends the same ones.
  service.reply = () => ({ ok: false, code: 'conflict', error: 'Still saving this. Give it a moment.' })
  await press('Send with the PDF')
  service.reply = reply
  await press('Send with the PDF')
  const to = ['manager@bank.example', 'md@padma.example'].map(email => ({ name: '', email }))
  // Both presses reached the service, with equal arguments.
  expect(sent('cosec.send')).toEqual(Array(2).fill(['p1', to, '']))
  const keys = service.sent.filter(({ fn }) => fn === 'cosec.send').map(({ idem }) => idem)
  // One key for two calls is what lets a service know the second as a repeat.
  expect(new Set(keys).size).toBe(1)
})

test('answers stay when somebody looks at the list again, until they choose another letter', async () => {
  open({ template: 'bank-close' })
  await user.type(field('Send the balance to'), 'Janata Bank')
  // This hides the letter without dropping it, so choosing the same template again finds 'Janata
  // Bank' still there.
  await press('Change')
  await press(/Close a bank account/)
  expect(field('Send the balance to').value).toBe('Janata Bank')
  await press('Change')
  // Another template replaces the letter, so the way back to the first begins with fresh answers.
  await press(/Notice to directors or shareholders/)
  await press('Change')
  await press(/Close a bank account/)
  expect(field('Send the balance to').value).toBe('')
})

test('without directors, nobody can sign, and they are added here', async () => {
  // Without offices there are no signers, and the note with its button stands where the picker
  // would be.
  open({ template: 'notice-general' }, { offices: [] })
  // Answered first, because the footer names unanswered questions before any other obstacle.
  await user.type(field('About'), 'Office hours')
  await user.type(field('The notice'), 'The office closes at five.')
  expect(screen.getByText('Choose who signs it.')).toBeTruthy()
  await press('Add a director')
  const sheet = within(screen.getByRole('dialog', { name: 'Add a director' }))
  expect(sheet.getByRole<HTMLSelectElement>('combobox', { name: 'Office' }).value).toBe('managing_director')
})

test.each([
  ['All shareholders', 'nusrat@padma.example'],
  ['All directors', 'karim@padma.example'],
  ['All directors and shareholders', 'karim@padma.example, nusrat@padma.example'],
])('a notice to “%s” is offered to %s', async (audience, addresses) => {
  // Cut down so that Karim is the only director and Nusrat the only shareholder; each audience
  // then gives a different list, with directors first.
  const { people, offices, shares } = sampleBook()
  open(
    { template: 'notice-general' },
    {
      people: people.map(one => ({ ...one, email: `${one.id}@padma.example` })),
      offices: offices.filter(({ holderId }) => holderId === 'karim'),
      shares: shares.filter(({ holderId }) => holderId === 'nusrat'),
    },
  )
  await user.selectOptions(screen.getByRole('combobox', { name: 'To' }), audience)
  // Nobody has edited the addressee, so it follows the chosen audience.
  expect(field('Addressed to').value).toBe(`${audience} of Shapla Software Limited`)
  await user.type(field('About'), 'Office hours')
  await user.type(field('The notice'), 'Closed at five.')
  await press('Issue')
  expect(field(/^Email it/).value).toBe(addresses)
})

test('nobody signs or seals a public notice', () => {
  // The book has a seal, so a missing seal switch is due to the notice and not to the book.
  open({ template: 'notice-register-closure' }, { seal: 'data:image/png;base64,AAAA' })
  // The exact list shows that there is no step for signatures; the last heading is the title of
  // the paper.
  expect(screen.getAllByRole('heading', { level: 3 }).map(({ textContent }) => textContent)).toEqual([
    'Document',
    'Details',
    'Notice',
    'Notice of closure of the Register of Members',
  ])
  // A switch for the seal or for signatures would raise this count.
  expect(screen.getAllByRole('switch')).toHaveLength(1)
})

test('a certified copy is of the decision that was chosen', async () => {
  const item = (title: string) => ({ key: 'custom', title, answers: {}, wording: `RESOLVED: ${title}.` })
  // Two decisions in one meeting, so that taking the wrong one would show.
  const event = sampleEvent({ data: { items: [item('First'), item('Second')], meeting: {} } })
  // Items count from 0, so 1 is 'Second'.
  const { sent } = open({ copyOf: { event, item: 1 } }, { events: [event] })
  expect(screen.getByText(/from the 1st board meeting of 1 June 2026/)).toBeTruthy()
  expect(screen.getByRole('heading', { name: 'Certified copy: Second' })).toBeTruthy()
  await press('Issue')
  // The event goes out as its id, not as the whole record.
  expect(sent('cosec.letter.issue')).toMatchObject([[{ copyOf: { event: 'b1', item: 1 } }]])
})

test('nothing is issued before the letterhead has come', () => {
  // The questions are unanswered as well, yet the loading line is what shows, because the footer
  // looks at the pictures first.
  open({ template: 'notice-general' }, { pictures: false })
  expect(issueButton().disabled).toBe(true)
  expect(screen.getByText('Loading the letterhead and signatures…')).toBeTruthy()
})
