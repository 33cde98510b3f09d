/*
 * Drives the letter composer against a faked service, from a preset template and its people to the
 * notes it shows and whether its buttons can be pressed. Each test starts with the same two people
 * and the shared library; one that needs other data calls fakeService again, before it draws. The
 * data arrives after the first render, so the tests wait for texts and buttons to appear.
 */
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import type { ReactElement } from 'react'
import { beforeEach, expect, test } from 'vitest'
import type { LetterPerson } from '../../../model/letters/letter'
import { SAMPLE_PERSON } from '../../../model/letters/sample-person'
import { AppCtx } from '../../core/app-context'
import { fakeFonts, fakeScreen, fakeService } from '../../core/testing'
import { audience, library } from '../testing'
import { LetterComposer } from './letter-composer'

/**
 * Rafi is offline and Nila is not, so the tests can tell a recipient who can't be sent a letter
 * from one who can.
 */
const people: LetterPerson[] = [
  { ...SAMPLE_PERSON, id: 'nila', name: 'Nila Das' },
  { ...SAMPLE_PERSON, id: 'rafi', name: 'Rafi Islam', isOffline: true },
]

beforeEach(() => {
  fakeScreen()
  fakeFonts()
  fakeService(({ fn }) => {
    if (fn === 'docs.letters') return { ok: true, data: library }
    // Calls other than these two succeed with an empty object, so that they don't get in the way
    // of a test.
    return { ok: true, data: fn === 'docs.audience' ? { ...audience, people } : {} }
  })
})

const draw = (letter: ReactElement) =>
  render(letter, {
    wrapper: ({ children }) => <AppCtx value={{ role: 'member' } as never}>{children}</AppCtx>,
  })
const openLetter = (personId: string, template = 'Travel NOC') =>
  draw(<LetterComposer preset={{ template, personIds: [personId] }} onClose={() => {}} onDone={() => {}} />)
/**
 * Waits for a button with exactly this name, so a check also proves its label, such as the count
 * in 'Send 2 letters'.
 */
const isOff = async (name: string) =>
  (await screen.findByRole<HTMLButtonElement>('button', { name })).disabled

test('nothing is sent to somebody who could never open it', async () => {
  openLetter('rafi')
  expect(await screen.findByText(/Rafi Islam can't sign in/)).toBeTruthy()
  // Sending is off, while issuing and downloading still works for somebody who can't sign in.
  expect([await isOff('Send to Rafi'), await isOff('Issue and download')]).toEqual([true, false])
  await userEvent.type(screen.getByRole('searchbox', { name: 'Add someone else' }), 'nila{Enter}')
  await waitFor(async () => expect(await isOff('Send 2 letters')).toBe(false))
})

test('the last day of whoever left is filled in, and goes with them', async () => {
  // The key is the same as the field lastDay that Rafi gets below, and his date is expected to
  // fill the answer.
  const asks = [{ key: 'lastDay', label: 'Last working day', type: 'date' as const }]
  const templates = library.templates.map(one => ({ ...one, asks }))
  // Nila gets no last day, so after the switch an old date could only be Rafi's.
  const left = people.map(one => (one.id === 'rafi' ? { ...one, lastDay: '2027-03-01' } : one))
  fakeService(({ fn }) => ({
    ok: true,
    data: fn === 'docs.letters' ? { ...library, templates } : { ...audience, people: left },
  }))
  openLetter('rafi')
  const lastDay = await screen.findByRole<HTMLInputElement>('textbox', { name: 'Last working day' })
  expect(lastDay.value).toBe('1 Mar 2027')
  await userEvent.click(screen.getByRole('button', { name: 'Remove Rafi Islam' }))
  await userEvent.type(screen.getByRole('searchbox', { name: 'Who is it for?' }), 'nila{Enter}')
  // The element found earlier is read again, so the field has to stay mounted while the recipients
  // change.
  await waitFor(() => expect(lastDay.value).toBe(''))
})

test('signs that no letter can print are named before it goes out', async () => {
  openLetter('nila')
  await userEvent.click(await screen.findByRole('button', { name: 'More options' }))
  const subject = screen.getByRole('textbox', { name: 'Subject' })
  await userEvent.type(subject, 'Well done 🎉')
  expect(await screen.findByText(/Letters can't print 🎉/)).toBeTruthy()
  expect(await isOff('Send to Nila')).toBe(true)
  // An empty subject does not block sending, so the button comes back as soon as the sign is gone.
  await userEvent.clear(subject)
  await waitFor(async () => expect(await isOff('Send to Nila')).toBe(false))
})

test('those who are due a letter on one day get it together; a list chosen by hand stays short', async () => {
  // One more than the 25 that a list chosen by hand may hold.
  const many = Array.from({ length: 26 }, (_, n) => ({ ...SAMPLE_PERSON, id: `p${n}`, name: `Person ${n}` }))
  fakeService(({ fn }) => ({
    ok: true,
    data: fn === 'docs.letters' ? library : fn === 'docs.audience' ? { ...audience, people: many } : {},
  }))
  const preset = { template: 'Travel NOC', personIds: many.map(({ id }) => id) }
  const { unmount } = draw(<LetterComposer preset={preset} onClose={() => {}} onDone={() => {}} />)
  expect(await screen.findByText('Up to 25 letters at a time. Send the rest in another batch.')).toBeTruthy()
  // Without this the first composer would stay on the page, and its buttons could be found along
  // with those of the second.
  unmount()
  // The same 26 people, now with a due date, may go out in one batch.
  draw(<LetterComposer preset={{ ...preset, due: '2026-07-01' }} onClose={() => {}} onDone={() => {}} />)
  await waitFor(async () => expect(await isOff('Send 26 letters')).toBe(false))
})

test('a letter that is missing from the list says why', async () => {
  const keptBack = { canIssue: false, keptBack: 'It shows salary.' }
  const templates = library.templates.map(one => (one.key === 'Termination' ? { ...one, ...keptBack } : one))
  fakeService(({ fn }) => ({
    ok: true,
    data: fn === 'docs.letters' ? { ...library, templates } : fn === 'docs.audience' ? audience : {},
  }))
  // With no template preset, the composer offers the list to choose from.
  draw(<LetterComposer preset={{}} onClose={() => {}} onDone={() => {}} />)
  expect((await screen.findByRole('note')).textContent).toContain('Termination. An owner can let you')
  // The note has been awaited by now, so the list is there; queryByRole gives null for a missing
  // button where findByRole would fail.
  expect(screen.queryByRole('button', { name: /Termination/ })).toBeNull()
})

test('whoever may not issue a letter hears so before they fill it in', async () => {
  openLetter('nila', 'Termination')
  expect(await screen.findByText(/You can't issue this letter/)).toBeTruthy()
  expect(await isOff('Send to Nila')).toBe(true)
})

test('pay that somebody else signs for is not asked for as missing', async () => {
  const why = 'Somebody else issues certificates about you: ask Nila Das.'
  const fields = [{ key: 'grossSalary', label: 'Gross salary', group: 'Private', sample: '' }]
  // The letter consists of the pay field alone, so what the test sees comes from that field.
  const body = {
    type: 'doc' as const,
    content: [{ type: 'paragraph', content: [{ type: 'field', attrs: { key: 'grossSalary' } }] }],
  }
  const templates = library.templates.map(one => ({ ...one, body }))
  fakeService(({ fn }) => {
    // Only the private details are refused; the letters and the people still load, so the composer
    // opens and can show the reason.
    if (fn === 'docs.private') return { ok: false, code: 'forbidden', error: why }
    return {
      ok: true,
      data: fn === 'docs.letters' ? { ...library, fields, templates } : { ...audience, people },
    }
  })
  openLetter('nila')
  expect(await screen.findByText(why)).toBeTruthy()
  expect(await isOff('Send to Nila')).toBe(true)
  // An empty box here would invite the user to type in the pay that they were just refused.
  expect(screen.queryByRole('textbox', { name: /Gross salary/ })).toBeNull()
})
