/*
 * Goes through the bulk dialog as an owner would, against a faked service that refuses the role
 * but takes everything else. It checks who is counted, which requests go out in which order, and
 * what is reported at the end.
 */
import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { toast } from 'sonner'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { AccessPerson } from '../../../model/people/access-page'
import { fakeService } from '../../core/testing'
import { BulkAccessDialog } from './bulk-access-dialog'

beforeEach(() =>
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} })),
)
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
})

/**
 * Nila is the one who can't sign in, which matters for Leads further down.
 */
const person = (name: string, role: string, you = false) =>
  ({
    ...{ id: name.toLowerCase(), name, role, you, profileId: '' },
    ...{ leads: 'Off', compliance: 'off', signIn: name !== 'Nila' },
  }) as AccessPerson
const PEOPLE = [
  person('Ayesha', 'owner', true),
  person('Kamal', 'owner'),
  person('Rafi', 'member'),
  person('Lipi', 'member'),
  person('Nila', 'manager'),
]

test('gives a role to those it changes, and to everybody else what was chosen when the service refuses it', async () => {
  const service = fakeService(({ fn }) =>
    fn === 'people.profile.apply'
      ? { ok: false, code: 'error', error: 'Rafi still has 2 open leads.' }
      : { ok: true, data: null },
  )
  const failed = vi.spyOn(toast, 'error')
  const onDone = vi.fn()
  render(
    <BulkAccessDialog
      open
      title="5 people"
      people={PEOPLE}
      profiles={[]}
      onClose={() => {}}
      onDone={onDone}
    />,
  )
  expect(screen.getByText(/Not changed here: you, Kamal/)).toBeTruthy()
  expect((screen.getByText('Nothing to change') as HTMLButtonElement).disabled).toBe(true)

  await userEvent.selectOptions(screen.getByLabelText('Role'), 'Manager')
  // Rafi and Lipi are members; Nila is a manager already, so the role alone changes two. The
  // Compliance level then brings her in, which makes three.
  expect(screen.getByText('Apply to 2 people')).toBeTruthy()
  await userEvent.selectOptions(screen.getByLabelText('Compliance and salary'), 'All tasks')
  await userEvent.selectOptions(screen.getByLabelText('Leads'), 'Own leads')
  await userEvent.click(screen.getByText('Apply to 3 people'))
  const compliance = (id: string) => ['legacy', ['apiKxPermsSet', id, { preset: 'L2' }]]
  const leads = (id: string) => ['people.access.leads', [id, 'Caller']]
  // who can't sign in works no leads
  const levels = [leads('rafi'), compliance('rafi'), leads('lipi'), compliance('lipi'), compliance('nila')]
  // One request gives the role to both, then levels follow person by person. They are sent
  // although the role was refused.
  expect(service.sent.map(({ fn, args }) => [fn, args])).toEqual([
    ['people.profile.apply', [['rafi', 'lipi'], 'role:manager']],
    ...levels,
  ])
  // The refused role counts against Rafi and Lipi, so only Nila is saved in full.
  expect(failed).toHaveBeenCalledWith('Saved for 1 of 3. Rafi still has 2 open leads.')
  // Also called after a refusal, so the page closes the dialog and reloads.
  expect(onDone).toHaveBeenCalled()
})
