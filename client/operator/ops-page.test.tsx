/*
 * Drives the whole operator page against a fake service, mostly to see where the keyboard focus
 * lands after an action, a closed sheet or a way back. Before each test a new service with its own
 * list of companies is made, the page is drawn and its tabs are waited for, so a test starts on
 * the loaded page with the Sign-ups tab chosen. Tests read service.sent to see what was asked for.
 */
import { render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type {
  CompanyOwners,
  OpsCompany,
  OpsOverview,
  PushCompany,
  PushStatus,
} from '../../model/operator/methods'
import { fakeScreen, fakeService } from '../core/testing'
import { Toaster } from '../ui/toaster'
import { TooltipProvider } from '../ui/tooltip'
import { watchFocus } from '../ui/watch-focus'
import { OpsPage } from './ops-page'

const company: OpsCompany = {
  ...{ id: '2', name: 'Karim Textiles', status: 'suspended', state: 'suspended', own: false, people: 3 },
  ...{ ownerEmail: 'karim@new.test', owners: 'Karim Uddin', created: '2026-12-01T00:00:00Z', lastSeen: '' },
  ...{ verified: true, activated: true },
}
/**
 * The name serves as the id too, so approving one of them changes that one alone in the fake
 * service.
 */
const waiting = ['Sadia Crafts', 'Rina Traders'].map(
  (name): OpsCompany => ({ ...company, id: name, name, status: 'pending', state: 'pending' }),
)
/**
 * One of three people is reached, so the row reads "1 of 3 reached". The id is that of the company
 * above.
 */
const reached: PushCompany = {
  ...{ id: '2', name: 'Karim Textiles', people: 3, reached: 1 },
  ...{ android: 1, ios: 0, web: 0, failing: 0, lastOk: '' },
}
const push: PushStatus = {
  ...{ server: { phones: true, browsers: true }, failing: [], companies: [reached] },
  outbox: { waiting: 0, retrying: 0, oldest: '' },
}

const owners: CompanyOwners = {
  owners: ['Karim Uddin', 'Lipi Das'].map(name => ({ id: name, name, email: '', active: true, joined: '' })),
  founderId: 'Karim Uddin',
}

/**
 * Made anew before each test, so a reply replaced in one test doesn't last into the next.
 */
let service: ReturnType<typeof fakeService>
watchFocus()
beforeEach(async () => {
  fakeScreen()
  // Local to the setup: a company approved in one test is pending again in the next.
  let companies = [company, ...waiting]
  // The overview is built at each call, so a reload after an approval sees the changed list.
  service = fakeService(({ fn, args }) => {
    const overview: OpsOverview = {
      ...{ companies, signupMode: 'open', signupEnv: true, disposable: 1000 },
      rules: { blockedDomains: [], blockedEmails: [], allowDomains: [] },
      mail: { sent: 0, limit: 100, failed: 0, paused: false, pauseAt: 0, days: [] },
      announcement: { text: '', link: '', until: '' },
    }
    if (fn === 'ops.overview') return { ok: true, data: overview }
    if (fn === 'ops.signups') return 'silence'
    // The page calls this with a company id for its people and without one for the status of all,
    // so the first argument picks the answer.
    if (fn === 'ops.push') return { ok: true, data: args[0] ? { company, people: [] } : push }
    if (fn === 'ops.company.owners') return { ok: true, data: owners }
    if (fn === 'ops.company.reactivate' || fn === 'ops.company.approve') {
      // A new list with a new object for the one that changed; the shared fixtures stay as they
      // are for later tests.
      companies = companies.map(one => (one.id === args[0] ? { ...one, status: 'active' } : one))
      dropFocus()
    }
    // Saving a banner is refused whatever the day, which lets the last test read the refusal on
    // the page.
    if (fn === 'ops.announce.save') return { ok: false, code: 'error', error: 'That day is over.' }
    return { ok: true, data: null }
  })
  render(
    <TooltipProvider>
      <main tabIndex={-1}>
        <OpsPage />
      </main>
      <Toaster />
    </TooltipProvider>,
  )
  await screen.findByRole('tab', { name: /^Companies/ })
})

// or the keyboard would be led on from what the last test had open
afterEach(() => {
  ;(document.activeElement as HTMLElement).blur()
  document.body.click()
})

/** Browsers take the focus from a button that is disabled; the test environment doesn't. */
function dropFocus() {
  // Expects the pressed button to hold the focus still, so call it while the action is being
  // answered.
  const button = document.activeElement as HTMLButtonElement
  // Enabled for a moment so that the blur takes effect, then disabled again as the page had left
  // it.
  button.disabled = false
  button.blur()
  button.disabled = true
}

const open = (tab: RegExp) => userEvent.click(screen.getByRole('tab', { name: tab }))

test('figures of sign-ups that don’t come can be asked for again', async () => {
  const { reply } = service
  // Only the sign-up figures fail; whatever else the page asks for still gets the usual reply.
  service.reply = envelope =>
    envelope.fn === 'ops.signups'
      ? { ok: false, code: 'error', error: 'It takes too long.' }
      : reply(envelope)
  // Sign-ups is open from the start and has asked already. Leaving it and coming back mounts it
  // again, and this time it meets the failing reply.
  await open(/^Companies/)
  await open(/^Sign-ups/)
  await screen.findByText('It takes too long.')
  const asked = () => service.sent.filter(({ fn }) => fn === 'ops.signups').length
  // Counted just before the press, since mounting has asked before. One press must add exactly one
  // request.
  const before = asked()
  await userEvent.click(screen.getByRole('button', { name: 'Try again' }))
  expect(asked()).toBe(before + 1)
})

test('a paused company says so, and the keyboard goes on at it once it was switched back on', async () => {
  await open(/^Companies/)
  // Kept in hand, because Escape must bring the focus back to this very button and not to a new
  // one that looks the same.
  const name = await screen.findByRole('button', { name: 'Karim Textiles' })
  expect(screen.getByText('Paused')).toBeTruthy()
  await userEvent.click(name)
  const sheet = within(await screen.findByRole('dialog'))
  await userEvent.click(sheet.getByRole('button', { name: 'Switch back on' }))
  await expect.poll(() => document.activeElement).toBe(sheet.queryByRole('button', { name: 'Pause' }))
  await userEvent.keyboard('{Escape}')
  await expect.poll(() => document.activeElement).toBe(name)
  // The fake service has set the status to active, so the list behind the sheet must have been
  // loaded again.
  expect(screen.queryByText('Paused')).toBeNull()
})

test('whoever approves by keyboard goes on with the next company that waits', async () => {
  const queue = within(
    screen.getByRole('heading', { name: 'Waiting for approval' }).closest('section') as never,
  )
  // The first in the queue is Sadia Crafts, which leaves Rina Traders as the next to get the
  // focus.
  await userEvent.click(queue.getAllByRole('button', { name: 'Approve' })[0] as HTMLElement)
  await expect.poll(() => queue.queryByText('Sadia Crafts')).toBeNull()
  // the whole page names it as well
  await expect.poll(() => document.activeElement?.textContent).toMatch(/^Rina Traders/)
  const reject = queue.getByRole<HTMLButtonElement>('button', { name: 'Reject' })
  // Tab passes over a disabled button, so the test waits until the buttons can be pressed again.
  await expect.poll(() => reject.disabled).toBe(false)
  await userEvent.tab()
  expect(document.activeElement).toBe(reject)
})

test('what was typed about a new founder stays when the form is closed', async () => {
  await open(/^Companies/)
  await userEvent.click(await screen.findByRole('button', { name: 'Karim Textiles' }))
  await userEvent.click(await screen.findByRole('button', { name: 'Change' }))
  await userEvent.selectOptions(screen.getByLabelText('New founder'), 'Lipi Das')
  // Neither field is saved: Cancel closes the form, and both values must outlive that.
  await userEvent.type(screen.getByLabelText('Why'), 'He left')
  await userEvent.click(screen.getByRole('button', { name: 'Cancel' }))
  await userEvent.click(screen.getByRole('button', { name: 'Change' }))
  expect(screen.getByLabelText<HTMLSelectElement>('New founder').value).toBe('Lipi Das')
  expect(screen.getByLabelText<HTMLInputElement>('Why').value).toBe('He left')
})

test('from the people of a company the keyboard comes back to its row', async () => {
  await open(/^Push/)
  // A pattern, because the row's name also holds its figures, such as "1 of 3 reached".
  await userEvent.click(await screen.findByRole('button', { name: /Karim Textiles/ }))
  await userEvent.click(await screen.findByRole('button', { name: 'All companies' }))
  // Looked up again: the list was taken away while the people were shown, so the row is a new
  // element.
  expect(document.activeElement).toBe(await screen.findByRole('button', { name: /Karim Textiles/ }))
})

test('a banner is sent with the day as it was typed, and nothing moves before the press', async () => {
  await open(/^Sign-up rules/)
  await userEvent.type(await screen.findByLabelText('Message'), 'Down tonight')
  await userEvent.type(screen.getByLabelText('Show until (optional)'), '1 Dec 2025')
  await userEvent.tab()
  // The day is long over, yet leaving the field must raise no alert, which would shift the button
  // below it.
  expect(screen.queryByRole('alert')).toBeNull()
  await userEvent.click(screen.getByRole('button', { name: 'Put the banner up' }))
  await screen.findByText('That day is over.')
  // The typed "1 Dec 2025" goes out as 2025-12-01. The save is the last call because a refused one
  // doesn't go on to reload the overview.
  expect(service.sent.at(-1)).toMatchObject({ fn: 'ops.announce.save', args: [{ until: '2025-12-01' }] })
})
