/*
 * Renders the sections of a profile inside hand-made contexts and checks what each kind of viewer
 * sees and may edit, how a sealed number is revealed, how an open form takes changes from outside,
 * and when a payout change can be started or taken back. open() mounts the page and returns a way
 * to change the profile under it. Server calls end in fakeService: its reply decides the answer,
 * and its sent list shows what was asked. show and reload in the contexts are stubs, so a save by
 * itself doesn't alter the profile.
 */
import { cleanup, render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { PayoutChange } from '../../../model/people/payout'
import type { PeopleBoot, PersonProfile, SealedDetails } from '../../../model/people/profile'
import { IDENTITY_FIELDS } from '../../../model/people/profile-fields'
import { fakeService } from '../../core/testing'
import { TooltipProvider } from '../../ui/tooltip'
import { PeopleContext } from '../use-people'
import { ProfileSections } from './profile-sections'
import { ProfileContext } from './use-profile'

vi.mock('../../ui/backdrop/dither-halo', () => ({ DitherHalo: () => null }))
// Leaves just a level 2 heading, so "More details" in the lists below proves that the panel was
// placed, not what it holds.
vi.mock('../../fields', () => ({ CustomFieldsPanel: () => <h2>More details</h2> }))
// what other modules add is theirs to test
vi.mock('../../core/profile-parts', () => ({ ProfileParts: () => null }))
// No media query matches. The stub has nothing but matches, so code that calls addEventListener on
// it would throw.
beforeEach(() => vi.stubGlobal('matchMedia', () => ({ matches: false })))
const hidden = Object.fromEntries(IDENTITY_FIELDS.map(({ key }) => [key, '']))
/**
 * nid is the one masked value and the other identity fields are empty; the test that counts the
 * "replace the hidden one" hint relies on exactly one.
 */
const sealed = { ...hidden, nid: '•••• 4321', payoutMethod: '' } as unknown as SealedDetails
const rafi: PersonProfile = {
  id: 'rafi',
  name: 'Rafi Khan',
  scope: 'all',
  status: 'Active',
  jobTitle: 'Cutter',
  can: { rename: true, reveal: true, offboard: true, reopen: false, letter: true },
  sensitive: sealed,
}

/**
 * The profile's scope and boot.me together decide who is looking. change() rerenders the same
 * tree, so open forms keep their state; each call starts from the profile given to open(), so an
 * earlier change is dropped by the next.
 */
function open(profile: PersonProfile, boot: Partial<PeopleBoot> = {}, payouts: PayoutChange[] = []) {
  // By default the viewer is somebody else than Rafi and not an owner. boot is spread last, so a
  // test can override any of it.
  const full = { me: { id: 'farhana' }, team: [], depts: [], functions: [], ...boot } as unknown as PeopleBoot
  const page = (profile: PersonProfile) => (
    <TooltipProvider>
      <PeopleContext value={{ boot: full, people: [], reload: vi.fn() }}>
        <ProfileContext value={{ profile, payouts, show: vi.fn(), reload: vi.fn() }}>
          <ProfileSections />
        </ProfileContext>
      </PeopleContext>
    </TooltipProvider>
  )
  const { rerender } = render(page(profile))
  return { change: (news: Partial<PersonProfile>) => rerender(page({ ...profile, ...news })) }
}

const sections = () => screen.getAllByRole('heading', { level: 2 }).map(({ textContent }) => textContent)
/**
 * queryAllByRole gives an empty list where getAllByRole would throw, which viewers without an Edit
 * button need.
 */
const editable = () =>
  screen.queryAllByRole('button', { name: /^Edit/ }).map(({ textContent }) => textContent)

// Each row holds the viewer, what differs in the profile and in boot, the headings in page order,
// and the Edit buttons. sensitive: undefined takes away the sealed details that rafi has by
// default. The signature goes with being the person, and "Joining and agreement" with scope 'all',
// so neither long list contains the other.
test.each<[string, Partial<PersonProfile>, Partial<PeopleBoot>, string[], string[]]>([
  ['a colleague', { scope: 'directory', sensitive: undefined }, {}, ['Work'], []],
  [
    'their manager',
    { scope: 'manager', sensitive: undefined },
    {},
    ['Work', 'Contact', 'Emergency contacts', 'More details'],
    [],
  ],
  [
    'they themselves',
    { scope: 'self' },
    { me: { id: 'rafi' } },
    [
      'Work',
      'Contact',
      'Emergency contacts',
      'More details',
      'Your signature',
      'About',
      'Identity',
      'Pay and payout',
    ],
    ['Edit contact', 'Edit emergency contacts', 'Edit about'],
  ],
  [
    'a People admin',
    {},
    {},
    [
      'Work',
      'Contact',
      'Emergency contacts',
      'More details',
      'About',
      'Identity',
      'Pay and payout',
      'Joining and agreement',
    ],
    ['Edit work', 'Edit contact', 'Edit emergency contacts', 'Edit about', 'Edit identity'],
  ],
])('%s sees and changes their part', (_, profile, boot, seen, changed) => {
  open({ ...rafi, ...profile }, boot)
  expect([sections(), editable()]).toEqual([seen, changed])
})

test('a sealed number shows once somebody says why, and a refusal keeps what was typed', async () => {
  const user = userEvent.setup()
  const service = fakeService(() => ({ ok: false, code: 'forbidden', error: 'Ask an owner.' }))
  open(rafi)
  await user.click(screen.getByRole('button', { name: 'Show NID number' }))
  const dialog = within(screen.getByRole('dialog', { name: 'Show NID number' }))
  await user.type(dialog.getByRole('textbox'), 'Tax return')
  await user.click(dialog.getByRole('button', { name: 'Show' }))
  expect((await dialog.findByRole('alert')).textContent).toBe('Ask an owner.')
  expect((dialog.getByRole('textbox') as HTMLInputElement).value).toBe('Tax return')

  // The second try uses the same open dialog and the reason already in it; just the server's
  // answer differs.
  service.reply = () => ({ ok: true, data: { value: '1998269254321' } })
  await user.click(dialog.getByRole('button', { name: 'Show' }))
  expect(await screen.findByText('1998269254321')).toBeTruthy()
  expect(service.sent.at(-1)).toMatchObject({ fn: 'people.reveal', args: ['rafi', 'nid', 'Tax return'] })
  expect(screen.queryByRole('button', { name: 'Show NID number' })).toBeNull()
})

test('a form shows what others save meanwhile, and sends only what was typed in it', async () => {
  const user = userEvent.setup()
  const service = fakeService(() => ({ ok: false, code: 'error', error: 'Not now.' }))
  const { change } = open(rafi)
  await user.click(screen.getByRole('button', { name: /^Edit ?work/ }))
  await user.type(screen.getByLabelText('Team'), 'Line 3')
  // Both fields change on the server's side while the form is open: the untouched job title
  // follows, the typed team stays.
  change({ jobTitle: 'Ironing operator', team: 'Line 2' })
  expect([screen.getByLabelText('Job title'), screen.getByLabelText('Team')]).toMatchObject([
    { value: 'Ironing operator' },
    { value: 'Line 3' },
  ])
  await user.click(screen.getByRole('button', { name: 'Save' }))
  // jobTitle now differs from what the form opened with, yet isn't sent, because that change came
  // from outside and not from typing.
  expect(service.sent.at(-1)?.args).toEqual(['rafi', { team: 'Line 3' }])
  await user.click(screen.getByRole('button', { name: 'Cancel' }))

  const mother = { name: 'Rehana', relation: 'Mother', phone: '01700000000' }
  await user.click(screen.getByRole('button', { name: /^Edit ?emergency/ }))
  // Rafi has no contacts yet and the form still offers a second row. Typing there leaves the first
  // row free for the mother who arrives meanwhile.
  const [, second] = screen.getAllByLabelText('Name')
  await user.type(second as HTMLElement, 'Karim')
  await user.type(screen.getAllByLabelText('Phone')[1] as HTMLElement, '01800000000')
  change({ emergency: [mother] })
  await user.click(screen.getByRole('button', { name: 'Save' }))
  // The list is sent whole: the first contact as others saved it, the second as typed, with the
  // untouched relation as an empty text.
  expect(service.sent.at(-1)?.args).toEqual([
    'rafi',
    { emergencyContacts: [mother, { name: 'Karim', relation: '', phone: '01800000000' }] },
  ])
})

test('only a hidden number says that a new one replaces it', async () => {
  open(rafi)
  await userEvent.click(screen.getByRole('button', { name: /^Edit ?identity/ }))
  expect(screen.getAllByText('Type a new value to replace the hidden one.')).toHaveLength(1)
})

test('one change of where pay goes at a time; whoever asked can take it back, later only an owner', () => {
  // It has no pid, since the payouts go straight into the context and not through payoutsOf, which
  // would filter by it.
  const change = { id: 'c1', where: 'bKash •••• 5678', effective: '2026-03-04' } as PayoutChange
  const buttonsWhile = (status: PayoutChange['status'], boot: Partial<PeopleBoot>) => {
    open(rafi, boot, [{ ...change, status }])
    const names = ['Change payout account', 'Cancel request'].filter(name =>
      screen.queryByRole('button', { name }),
    )
    // Each call mounts another page within one test; without this, buttons of the earlier page
    // would still be found.
    cleanup()
    return names
  }
  const own = { me: { id: 'rafi' } }
  expect(buttonsWhile('Cancelled', own)).toEqual(['Change payout account'])
  expect(buttonsWhile('Requested', own)).toEqual(['Cancel request'])
  // This viewer is an owner but not the one who asked, so while the change is merely requested
  // they get neither button.
  expect(buttonsWhile('Requested', { isOwner: true })).toEqual([])
  expect(buttonsWhile('Approved', own)).toEqual([])
  // Approval turns it round: the person loses "Cancel request" and an owner gains it.
  expect(buttonsWhile('Approved', { isOwner: true })).toEqual(['Cancel request'])
})
