/*
 * Runs the setup page against a fake service and a fake signed-in user, going through it by roles
 * and texts as a person would. Each test starts from a fresh setup that the service hands out and
 * may change, so a later read shows what an earlier call did. The tests cover the summary lines, a
 * save that is refused and tried again, switching off a sign-in, and somebody without the right to
 * manage.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import { LOCKED_REASONS } from '../../../model/leads/call-log'
import { FIRST_RULES } from '../../../model/leads/rules'
import type { LeadsSetup, LeadsTeamMember } from '../../../model/leads/setup'
import type { RpcAnswer } from '../../../model/rpc'
import { fakeScreen, fakeService } from '../../core/testing'
import { setAskHost } from '../../ui/ask'
import { TooltipProvider } from '../../ui/tooltip'
import { LeadsSetupPage } from './leads-setup-page'

const app = { role: 'owner', user: { id: 'ayesha', leads: 'manager' } }
// Vitest lifts this mock above the imports, yet app is read only when a component calls useApp, by
// which time it is set. The same object comes back each time, so a test changes the role by
// writing to it.
vi.mock('../../core/app-context', () => ({ useApp: () => app }))

let setup: LeadsSetup
let service: ReturnType<typeof fakeService>
/**
 * The fields in more come last and win over the defaults: lipi gets 3 open leads, while rafi keeps
 * 0.
 */
const member = (id: string, more: Partial<LeadsTeamMember> = {}): LeadsTeamMember => ({
  ...{ id, name: `${id} Islam`, role: 'Seller', email: `${id}@padma.example`, access: 'Caller' },
  ...{ open: 0, hasKey: true, isInvited: false, ...more },
})

beforeEach(() => {
  fakeScreen()
  // The last test changes this on the shared object, so it is put back before each one.
  app.user.leads = 'manager'
  const company = { name: 'Padma', about: '', website: '', bookingLink: '' }
  setup = {
    setup: { sections: { rules: true }, done: false, company },
    sales: {
      ...{ style: 'meeting', word: 'Meeting', trialDays: 7, company, questions: [], purposes: [] },
      ...{ templates: {}, defaults: {}, signWa: '', signMail: '', defaultSign: { wa: '', mail: '' } },
      ...{ signers: {}, sourceTexts: [], products: [] },
    },
    rules: { ...FIRST_RULES, t1Min: 90 },
    sources: ['Facebook', 'Website', 'Referral', 'Walk-in', 'Phone call', 'Event'],
    ...{ reasons: [...LOCKED_REASONS, 'Too far'], locked: LOCKED_REASONS },
    ...{ alerts: { newLeadTo: '', managers: [] }, inStep: {} },
    team: [member('ayesha', { access: 'Manager' }), member('rafi'), member('lipi', { open: 3 })],
  }
  // Only apiTeamOff changes anything: it takes the key from the member with that id. Other calls,
  // saves included, get the current setup back as it is.
  service = fakeService(({ args: [method, id] }) => {
    if (method !== 'apiTeamOff') return { ok: true, data: setup }
    setup.team = setup.team.map(one => (one.id === id ? { ...one, hasKey: false } : one))
    return { ok: true, data: null }
  })
})

async function open(sec?: string) {
  render(
    <TooltipProvider>
      <LeadsSetupPage page="leads.setup" params={sec ? { sec } : {}} />
      <Toaster />
    </TooltipProvider>,
  )
  // Waits until loading is over, so that tests can go on with getBy queries straight away.
  await screen.findByText(sec ? 'Save' : /of 9 parts reviewed/, { exact: false })
}
const press = async (name: string | RegExp) => userEvent.click(await screen.findByRole('button', { name }))

test('the list says in a line how each part stands', async () => {
  await open()
  expect(screen.getByText('1 of 9 parts reviewed.')).toBeTruthy()
  // The numbers come from the setup above: 90 minutes read as 1 h 30 min, six sources show as four
  // and 2 more, and only "Too far" is left once the locked reasons are taken out.
  for (const line of [
    'Padma · calls 9:00 am to 9:00 pm',
    'Facebook, Website, Referral, Walk-in and 2 more',
    '3 people · 1 manager, 0 assigners, 2 callers',
    '5 tries · first call within 1 h 30 min',
    '1 reason you can edit',
    'New leads emailed to nobody yet · 40 calls a day',
  ])
    expect(screen.getByText(line)).toBeTruthy()
})

test('a refused save keeps what was typed, and nobody loses it by going back', async () => {
  const refusal: RpcAnswer = { ok: false, code: 'error', error: 'Not now.' }
  const answer = service.reply
  // Refuses saves alone, so the page can still load its setup.
  service.reply = envelope => (envelope.args[0] === 'apiSetupSave' ? refusal : answer(envelope))
  await open('sources')
  await press('Add a source')
  // The keys go to whatever has the focus, so this relies on the new entry having it after the
  // click.
  await userEvent.keyboard(' Fair ')
  await press('Save the sources')
  expect(await screen.findByText('Not now.')).toBeTruthy()
  // Answers no to the question about leaving, which must keep the part open with the typed text,
  // spaces included.
  const ask = vi.fn(async () => false)
  setAskHost(ask)
  await press('Setup')
  expect(ask).toHaveBeenCalledOnce()
  expect(screen.getByLabelText('Source 7')).toHaveProperty('value', ' Fair ')

  service.reply = answer
  await press('Save the sources')
  await screen.findByText('Lead sources saved.')
  // The save sends the name trimmed, "Fair", after the six sources that were there.
  expect(service.sent.at(-1)?.args).toEqual([
    'apiSetupSave',
    'sources',
    { sources: [...setup.sources, 'Fair'] },
  ])
  expect(screen.getByText('1 of 9 parts reviewed.')).toBeTruthy()
  // The host outlives the rendered page, so it is taken away again here.
  setAskHost(undefined)
})

test('somebody’s sign-in is switched off once others have their leads', async () => {
  await open()
  await press(/Team and access/)
  await press(/lipi Islam/)
  expect(screen.getByText(/give their 3 open leads to someone else first/)).toBeTruthy()
  await press('Cancel')
  await press(/rafi Islam/)
  await press('Turn off their access')
  await press('Turn off access')
  expect(await screen.findByText(/Their sign-in is switched off right now/)).toBeTruthy()
  await press('Cancel')
  expect(await screen.findByRole('button', { name: /rafi Islam.*Off/ })).toBeTruthy()
})

test('whoever doesn’t manage Leads is told so, and nothing is read', async () => {
  app.user.leads = 'caller'
  render(<LeadsSetupPage page="leads.setup" params={{}} />)
  expect(screen.getByText('Only managers can change the setup')).toBeTruthy()
  // Shows that the role is checked before any call is made, rather than after the setup has
  // loaded.
  expect(service.sent).toEqual([])
})
