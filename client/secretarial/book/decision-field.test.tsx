/*
 * Drives the question field as a user would, through its lists, chips and the sheet for somebody
 * new, against a service that answers from here. `Asked` plays the surrounding form: it holds the
 * value and the people, and passes each answer to the `answered` mock. `ask` renders one question
 * over the sample book and returns the service, so a test can check what was sent as well as what
 * was answered.
 */
import { render, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import type { BookPerson, CompanyBook, DecisionAnswers } from '../../../model/secretarial/book'
import { bookView } from '../../../model/secretarial/book-view'
import type { DecisionQuestion } from '../../../model/secretarial/decision'
import { fakeScreen, fakeService } from '../../core/testing'
import { sampleBook } from '../testing'
import { DecisionField } from './decision-field'
import { useAddPerson } from './use-add-person'

// Vitest hoists this above the imports, so the halo is already replaced by nothing when the
// components load.
vi.mock('../../ui/backdrop/dither-halo', () => ({ DitherHalo: () => null }))
beforeEach(() => {
  fakeScreen()
  // DOM emulations such as jsdom lack `scrollIntoView`, and a call to it would throw without this
  // stub.
  Element.prototype.scrollIntoView = vi.fn()
})

const user = userEvent.setup()
const answered = vi.fn()

interface AskedProps {
  q: Omit<DecisionQuestion, 'key'>
  book: CompanyBook
  first: DecisionAnswers[string]
}

/** As decisions and letters ask it. */
function Asked({ q, book, first }: AskedProps) {
  const [value, setValue] = useState(first)
  // Kept in state because somebody who was just saved must be in the book's people before the
  // field can show their name.
  const [people, setPeople] = useState(book.people)
  const { addPerson, personSheet } = useAddPerson(person => setPeople([...people, person]))
  return (
    <>
      <DecisionField
        q={{ key: 'asked', ...q }}
        value={value}
        onChange={next => {
          setValue(next)
          answered(next)
        }}
        view={bookView({ ...book, people }, '2026-12-20')}
        onAddPerson={addPerson}
      />
      {personSheet}
    </>
  )
}

/**
 * Leaving out `first` asks a question that has no answer yet; `changes` replaces parts of the
 * sample book.
 */
function ask(q: AskedProps['q'], first?: AskedProps['first'], changes: Partial<CompanyBook> = {}) {
  // The directory request gets the colleagues. Other calls get their first argument back with the
  // id "new", as if the person had been saved.
  const service = fakeService(({ fn, args }) => ({
    ok: true,
    data: fn === 'cosec.directory' ? COLLEAGUES : { ...(args[0] as BookPerson), id: 'new' },
  }))
  render(<Asked q={q} book={sampleBook(changes)} first={first} />)
  return service
}

/**
 * Only Rafi can be offered: Karim has a `bookId`, so he counts as in the book.
 */
const COLLEAGUES = [
  { id: 'c1', name: 'Rafi Khan', title: 'Accountant', email: 'rafi@padma.example', bookId: '' },
  { id: 'c2', name: 'Karim Uddin', title: 'Managing Director', email: '', bookId: 'karim' },
]
const options = () => screen.getAllByRole('option').map(option => option.textContent)

test('a colleague joins the book before they are chosen, with what the directory knows', async () => {
  const service = ask({ label: 'Who joins the board', kind: 'director' })
  const field = await screen.findByRole('button', { name: /Who joins the board/ })
  await user.click(field)
  await user.click(await screen.findByRole('option', { name: /Rafi Khan/ }))
  // Picking a colleague only opens the sheet. An answer has to be an id from the book, and Rafi
  // has none until he is saved.
  expect(answered).not.toHaveBeenCalled()
  expect(field.textContent).toBe('Choose')

  await user.click(within(await screen.findByRole('dialog')).getByRole('button', { name: 'Add' }))
  // Nothing was typed: the values are the form's defaults and what `draftOf` makes of the
  // directory entry, with the title "Accountant" put into the occupation.
  expect(service.sent.at(-1)?.args).toEqual([
    {
      kind: 'person',
      nationality: 'Bangladeshi',
      personId: 'c1',
      name: 'Rafi Khan',
      email: 'rafi@padma.example',
      occupation: 'Service (Accountant)',
    },
  ])
  await waitFor(() => expect(field.textContent).toBe('Rafi Khan'))
  expect(answered).toHaveBeenCalledExactlyOnceWith('new')
})

// With several answers the new id is appended, so Karim has to stay in front of it.
test('a colleague who joins the book for it is one of the signatories at once', async () => {
  ask({ label: 'Who signs on the account', kind: 'directors' }, ['karim'])
  await user.click(await screen.findByRole('button', { name: 'Rafi Khan' }))
  await user.click(within(await screen.findByRole('dialog')).getByRole('button', { name: 'Add' }))
  await waitFor(() => expect(answered).toHaveBeenLastCalledWith(['karim', 'new']))
  // in the book now, and no colleague to add any more
  expect(screen.getAllByRole('button', { name: 'Rafi Khan' })).toHaveLength(1)
})

test('a name that nobody has is taken over for somebody new', async () => {
  ask({ label: 'Who gets shares', kind: 'lines' })
  // Searches for a text, opens the sheet from the list and returns the name it starts with.
  // Closing it without saving leaves the book as it was for the next round.
  const addAs = async (typed: string) => {
    await user.click(screen.getByRole('button', { name: /Allottee 1/ }))
    await user.keyboard(typed)
    await user.click(await screen.findByRole('option', { name: 'Add someone new…' }))
    const sheet = within(await screen.findByRole('dialog'))
    const { value } = sheet.getByLabelText<HTMLInputElement>('Full name')
    await user.click(sheet.getByRole('button', { name: 'Close' }))
    return value
  }
  expect(await addAs('Shirin Akhter')).toBe('Shirin Akhter')
  // "Kar" is the start of a name like Karim's, so it was a search and not the name of somebody
  // new.
  expect(await addAs('Kar')).toBe('')
})

test('an account that was closed can no longer be chosen', () => {
  const account = { branch: '', type: '', account: '', signatories: [], mode: '', since: '' }
  const { settings } = sampleBook()
  // Both accounts have an id and a bank; the closing date is what keeps the second out of the
  // list.
  const banks = [
    { ...account, id: 'open', bank: 'Eastern Bank', branch: 'Gulshan', account: '150', closed: '' },
    { ...account, id: 'shut', bank: 'Old Bank', closed: '2025-01-01' },
  ]
  ask({ label: 'Account', kind: 'bank' }, '', { settings: { ...settings, banks } })
  // "Another account" is the empty choice, shown because the book has accounts.
  expect(options()).toEqual(['Another account', 'Eastern Bank, Gulshan (150)'])
})

test('a choice that was made leaves no empty one', () => {
  // The stored option is in lower case; only its label gets a capital.
  ask({ label: 'How', kind: 'select', options: ['jointly', 'either'] }, 'jointly')
  expect(options()).toEqual(['Jointly', 'Either'])
})

// 1,000 and 500 shares make 1,500, and Tk 15,000 is Tk 10 for each. The price of 25 must not enter
// into it.
test('allottees are totalled at the value of a share, whatever they pay for it', async () => {
  ask({ label: 'Who gets shares', kind: 'lines' }, [
    { holderId: 'karim', shares: '1000', price: '25' },
    { holderId: 'nusrat', shares: '500', price: '' },
  ])
  expect(screen.getByText('1,500 shares · Tk 15,000')).toBeTruthy()
  // Looks the buttons up anew on each call, since the rows change after a removal.
  const remove = () => user.click(screen.getAllByRole('button', { name: 'Remove' })[0] as HTMLElement)
  await remove()
  await remove()
  expect(answered).toHaveBeenLastCalledWith([])
  // The answer is an empty list by now, yet one blank row is still there to fill in.
  expect(screen.getByRole('button', { name: /Allottee 1/ })).toBeTruthy()
})
