/*
 * Drives the whole connectors page through its buttons and fields, with a fake service answering
 * the remote calls. `open` renders the page for a role and address parameters, and returns the
 * service, whose `sent` list shows which calls went out and with what. The fake remembers changes
 * for the length of one test, so a save is visible in later reads. `checkOf` and `importOf` play
 * the two stages of a spreadsheet import, each refusing a different row.
 */
import { cleanup, render, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { toast } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import { GCAL_ERRORS, type GcalState } from '../../model/connectors/google-calendar'
import type { ConnectorsOverview } from '../../model/connectors/overview'
import type { PersonRow } from '../../model/connectors/people-csv'
import type { ConnectorTarget, TargetSave } from '../../model/connectors/targets'
import { AppCtx } from '../core/app-context'
import { setToken } from '../core/identity'
import { fakeScreen, fakeService } from '../core/testing'
import { TooltipProvider } from '../ui/tooltip'
import { ConnectorsPage } from './connectors-page'

// it rolls its digits only where a browser lays them out
vi.mock('@number-flow/react', () => ({ default: ({ value }: { value: number }) => value }))

const user = userEvent.setup()
const button = (name: string | RegExp) => screen.getByRole('button', { name })
const go = vi.fn()
let session = 0
// The page of the test before is unmounted first, or its buttons would be found too. The counter
// gives every test a token of its own: `session 1`, `session 2` and so on.
beforeEach(() => {
  cleanup()
  fakeScreen()
  setToken(`session ${++session}`)
})

/**
 * Only `people` is in use, so the catalogue drops connectors of other modules; the search test
 * counts on that for Meta Ads. With no webhooks, feeds or key, nothing in here starts out as
 * connected.
 */
const EMPTY: ConnectorsOverview = {
  ...{ modules: ['people'], webhooks: [], chats: [], kinds: [{ id: 'review', label: 'Review' }] },
  calendar: { feeds: [] },
  events: [{ id: 'person.invited', label: 'Someone is invited', module: 'people' }],
  inbound: {
    ...{
      set: false,
      stopped: false,
      end: '',
      by: '',
      createdAt: '',
      endsAt: '',
      uses: 0,
      lastAt: '',
      lastHook: '',
      lastOk: true,
    },
    ...{ lastError: '', url: 'https://vexokx.test/in/hooks/', workspace: '1', hooks: [] },
  },
  people: {
    ...{ count: 1, joining: 0, lastImport: '', lastImportN: 0, lastExport: '' },
    options: { functions: ['Sales'] },
    ...{ plain: ['Name', 'Email'], sensitive: ['TIN'], defaults: ['Name'] },
  },
}

/**
 * `ready` has to be true, since the button that connects is disabled without it.
 */
const GOOGLE: GcalState = {
  ...{ ready: true, connected: false, broken: false, brokenAt: '', account: '', connectedBy: '' },
  ...{ connectedAt: '', lastUsedAt: '', lastError: '', lastErrorAt: '' },
  ...{ calendarId: 'primary', meet: true, notifyGuests: false, inviteCandidate: false },
}
const CONNECTED = { ...GOOGLE, connected: true, account: 'hr@meghna.test' }

/**
 * `overview` and `google` live in this call, so each test starts from the constants. Changes
 * replace them with copies and never write into `EMPTY` or `GOOGLE`, which all tests share.
 */
function open(role: 'owner' | 'admin', params: Record<string, string> = {}) {
  let overview = EMPTY
  let google = GOOGLE
  const service = fakeService(({ fn, args: [given] }) => {
    // Refused in every test, so the page has to show its connectors without this answer.
    if (fn === 'ai.overview') return { ok: false, code: 'error', error: 'Not now' }
    // Has to stand before the check of the prefix below, which matches this name too and would
    // answer with the state instead of the list.
    if (fn === 'connectors.gcal.calendars')
      return {
        ok: true,
        data: [
          { id: 'hr@meghna.test', name: 'HR', primary: true },
          { id: 'hiring', name: 'Hiring', primary: false },
        ],
      }
    if (fn.startsWith('connectors.gcal.')) {
      // `finish` is what connects the account. `save` lays only the given fields over the state,
      // so `{ calendarId: 'hiring' }` leaves the account as it was.
      if (fn.endsWith('finish')) google = CONNECTED
      if (fn.endsWith('save')) google = { ...google, ...(given as object) }
      return { ok: true, data: google }
    }
    // The whole key is in this one answer; the overview that stays behind has just its end,
    // `wxyz`.
    if (fn === 'connectors.inbound.rotate') {
      overview = { ...overview, inbound: { ...overview.inbound, set: true, end: 'wxyz' } }
      return { ok: true, data: { key: 'vkx_in_1.wxyz', overview } }
    }
    if (fn === 'connectors.people.check') return { ok: true, data: checkOf(given as PersonRow[]) }
    if (fn === 'connectors.people.import') return { ok: true, data: importOf(given as PersonRow[]) }
    // Whatever wasn't handled above and isn't a save gets the current overview, which also serves
    // the plain reading of it.
    if (fn !== 'connectors.target.save') return { ok: true, data: overview }
    const { url, ...target } = given as TargetSave
    const saved = { ...target, id: 't1', urlHint: `${new URL(url ?? '').host}/…`, state: 'new' }
    overview = { ...overview, webhooks: [saved as ConnectorTarget] }
    return { ok: true, data: { ...overview, saved: 't1', secret: 'hush-hush' } }
  })
  // Just the parts of the app context that these tests provide, hence the cast; `allows` says no
  // to everything.
  const app = { user: { role }, allows: () => false, go }
  render(
    <AppCtx value={app as never}>
      <TooltipProvider>
        <ConnectorsPage page="settings.connectors" params={params} />
      </TooltipProvider>
    </AppCtx>,
  )
  return service
}

test('a new webhook tells its secret once, and stays in its sheet until that closes', async () => {
  const service = open('owner')
  await user.click(await screen.findByRole('button', { name: /^Webhooks/ }))
  const connect = button('Connect') as HTMLButtonElement
  await user.click(screen.getByText('Someone is invited'))
  // The event is already picked, and the same form can be sent once the address is another, so
  // it's the address alone that keeps the button disabled here.
  await user.type(screen.getByLabelText('Address (URL)'), ' https://a.b ')
  expect(connect.disabled).toBe(true)
  await user.clear(screen.getByLabelText('Address (URL)'))
  await user.type(screen.getByLabelText('Address (URL)'), 'https://hooks.zapier.com/hooks/catch/1/')
  await user.click(connect)

  expect(await screen.findByDisplayValue('hush-hush')).toBeTruthy()
  expect(screen.queryByText('Set it up')).toBeNull()
  // An untouched name goes out as an empty string, and the event by its id rather than the label
  // that was clicked.
  expect(service.sent.find(({ fn }) => fn === 'connectors.target.save')?.args).toEqual([
    {
      ...{ kind: 'webhook', name: '', url: 'https://hooks.zapier.com/hooks/catch/1/' },
      ...{ events: ['person.invited'], enabled: true },
    },
  ])
  await user.click(button('Close'))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // it belongs to the card of its tool from now on
  expect(within(button(/^Zapier/)).getByText('Connected · nothing sent yet')).toBeTruthy()
  // The sheet is opened a second time, now from the card of Zapier: it has the host from the saved
  // target, but the secret is gone.
  await user.click(button(/^Zapier/))
  expect(await screen.findByText('hooks.zapier.com/…')).toBeTruthy()
  expect(screen.queryByDisplayValue('hush-hush')).toBeNull()
})

test('a key for tools is shown while its sheet is open, and a newer one is asked about', async () => {
  open('owner')
  await user.click(await screen.findByRole('button', { name: /^Incoming webhook/ }))
  await user.click(button('Make a key'))
  // Two fields hold the key, and the example below them has it filled into its header.
  expect(await screen.findAllByDisplayValue('vkx_in_1.wxyz')).toHaveLength(2)
  expect(screen.getByText(/X-VexoKX-Secret: vkx_in_1.wxyz/)).toBeTruthy()
  // The answer is no, and the spy is set only after the first key was made, so the one call
  // counted belongs to the second button.
  const confirm = vi.spyOn(window, 'confirm').mockReturnValue(false)
  await user.click(button('New key'))
  expect(confirm).toHaveBeenCalledOnce()
  await user.click(button('Close'))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  await user.click(button(/^Incoming webhook/))
  // The overview still says that a key is set, but the key itself went with the closed sheet, so
  // the example falls back to its placeholder.
  expect(await screen.findByText(/X-VexoKX-Secret: YOUR_KEY/)).toBeTruthy()
})

test('a search keeps what it finds, and leads back from nothing', async () => {
  open('owner')
  await screen.findByRole('button', { name: /^Zapier/ })
  // of a part that the company doesn't use
  expect(screen.queryByRole('button', { name: /^Meta Ads/ })).toBeNull()
  const box = screen.getByRole('searchbox', { name: 'Search connectors' })
  // The spaces are trimmed before comparing, so this looks for `zap`, which the texts or keywords
  // of Incoming webhook contain as well.
  await user.type(box, ' zap ')
  expect(screen.queryByRole('button', { name: /^Slack/ })).toBeNull()
  expect(button(/^Incoming webhook/)).toBeTruthy()
  // Typing goes on after the trailing space, which makes it `zap x`. The inner space counts, since
  // the search wants the text in one piece, and nothing matches any more.
  await user.type(box, 'x')
  await user.click(button('Show all connectors'))
  expect(button(/^Slack/)).toBeTruthy()
})

/** Refuses who is called No, and finds out only later that it can't have Late. */
const checkOf = (rows: PersonRow[]) => {
  // Rows count from 1. A start is answered as the same fixed date whenever an accepted row has
  // one, and as an empty string otherwise.
  const checked = rows.map(({ name = '', start }, place) => {
    const ok = name !== 'No'
    const read = ok && start ? '2027-01-05' : ''
    return { row: place + 1, ok, name, email: '', start: read, error: ok ? '' : 'Not this one.' }
  })
  return { ok: checked.filter(({ ok }) => ok).length, rows: checked }
}
/**
 * `row` is the place among the rows that were sent, not in the spreadsheet. With No left out, Late
 * is row 2 here although it is the third in the file, and the page has to translate it back.
 */
const importOf = (rows: PersonRow[]) => {
  const results = rows.map(({ name = '' }, place) => {
    const ok = name !== 'Late'
    return { row: place + 1, ok, name, error: ok ? '' : 'Somebody was faster.' }
  })
  return { invited: results.filter(({ ok }) => ok).length, results }
}

test('a spreadsheet is checked, and what stays out is told by its own rows', async () => {
  const service = open('owner', { open: 'csv' })
  await screen.findByText('Choose a CSV file')
  const sheet = screen.getByRole('dialog')
  // `Work` isn't recognized as the column for what people will do, so it has to be picked by hand
  // before the check can start. The last row has no start at all.
  const content =
    'Name,Email,Work,Start\nRina,r@a.b,Sales,1/5/2027\nNo,n@a.b,Sales,12/25/2026\nLate,l@a.b,Sales,'
  const input = sheet.querySelector('input[type=file]') as HTMLInputElement
  const file = new File([content], 'team.csv', { type: 'text/csv' })
  // `arrayBuffer` is put on the file itself, so that reading it gives exactly `content`, whatever
  // the file class of the test environment offers.
  await user.upload(input, Object.assign(file, { arrayBuffer: async () => Buffer.from(content) }))
  await screen.findByText("Pick the column for What they'll do.")
  expect((button('Check 3 rows') as HTMLButtonElement).disabled).toBe(true)
  await user.selectOptions(screen.getByLabelText("What they'll do"), 'Work')
  await user.click(button('Check 3 rows'))
  await screen.findByText('Not this one.')
  expect(screen.getByText(/starts 5 Jan 2027/)).toBeTruthy()
  // Of three rows the check refused No, which leaves two to invite; the import then refuses Late,
  // and one person is invited.
  await user.click(button('Invite 2 people'))
  await screen.findByText('1 person invited')
  // Both refusals are listed together, the one from the check and the one from the import, each
  // with its row in the file.
  expect(screen.getAllByRole('listitem').map(({ textContent }) => textContent)).toEqual(
    expect.arrayContaining(['Row 2 No · Not this one.', 'Row 3 Late · Somebody was faster.']),
  )
  // Only accepted rows are sent, and with the start as the check read it: `1/5/2027` went in,
  // `2027-01-05` comes out.
  expect(service.sent.find(({ fn }) => fn === 'connectors.people.import')?.args).toEqual([
    [
      { name: 'Rina', email: 'r@a.b', fn: 'Sales', start: '2027-01-05' },
      { name: 'Late', email: 'l@a.b', fn: 'Sales', start: '' },
    ],
  ])
})

test('sealed columns are given for a reason alone', async () => {
  const service = open('owner', { open: 'csv' })
  await user.click(await screen.findByRole('tab', { name: 'Export' }))
  await user.click(button(/^Sealed details/))
  await user.click(screen.getByLabelText('TIN'))
  // A function, so that the button is looked up anew after each change instead of being held from
  // an earlier render.
  const download = () => button('Download CSV') as HTMLButtonElement
  // `hm ` isn't enough of a reason. The next typing adds to it, and `hm ok` is what enables the
  // button and is sent.
  await user.type(screen.getByLabelText('Why do you need them?'), 'hm ')
  expect(download().disabled).toBe(true)
  await user.type(screen.getByLabelText('Why do you need them?'), 'ok')
  // Replaced so that the download gets an address without a real object URL behind it.
  URL.createObjectURL = () => 'blob:'
  await user.click(download())
  expect(service.sent.find(({ fn }) => fn === 'connectors.people.export')?.args).toEqual([
    ['Name', 'TIN'],
    'hm ok',
  ])
})

// The address asks for the CSV sheet, but without an overview the catalogue holds Google Calendar
// alone, so there is nothing for `csv` to open.
test('a People admin sees Google Calendar, and asks for nothing else', async () => {
  const service = open('admin', { open: 'csv' })
  expect(
    within(await screen.findByRole('button', { name: /^Google Calendar/ })).getByText('Not connected'),
  ).toBeTruthy()
  expect(screen.queryByRole('button', { name: /^Slack/ })).toBeNull()
  // Sorted, because the order in which the two calls go out doesn't matter. `connectors.overview`
  // must not be among them.
  expect(service.sent.map(({ fn }) => fn).sort()).toEqual(['ai.overview', 'connectors.gcal.get'])
})

test('whoever is back from Google is connected, at an address without the claim, and chooses the calendar', async () => {
  const service = open('admin', { gcal: 'ok', claim: 'google.1.code' })
  const choice = await screen.findByRole('combobox', { name: 'Calendar' })
  // The choice is disabled at first, and its options are compared only once it can be used.
  await waitFor(() => expect((choice as HTMLSelectElement).disabled).toBe(false))
  // The address is replaced rather than added to, so the browser's Back doesn't lead to the one
  // with the claim.
  expect(go).toHaveBeenCalledWith('settings.connectors', {}, { replace: true })
  expect(
    within(choice)
      .getAllByRole('option')
      .map(({ textContent }) => textContent),
  ).toEqual(['Main calendar (hr@meghna.test)', 'Hiring'])
  await user.selectOptions(choice, 'Hiring')
  await waitFor(() => expect((choice as HTMLSelectElement).value).toBe('hiring'))
  await waitFor(() => expect((choice as HTMLSelectElement).disabled).toBe(false))
  await user.selectOptions(choice, 'Main calendar (hr@meghna.test)')
  const saved = () => service.sent.filter(({ fn }) => fn === 'connectors.gcal.save').map(({ args }) => args)
  await waitFor(() => expect(saved()).toEqual([[{ calendarId: 'hiring' }], [{ calendarId: 'primary' }]]))
  // One claim is handed in one time, however often the page renders while the calendar is being
  // changed.
  expect(service.sent.filter(({ fn }) => fn === 'connectors.gcal.finish')).toHaveLength(1)
})

// `constructor` is a name that every plain object inherits, so a bare lookup would find a function
// instead of a text; it has to end in the general message. An `ok` without a claim counts as a
// failure too, and nothing is sent to finish it.
test.each([
  [{ gcal: 'failed', why: 'scope' }, GCAL_ERRORS.scope],
  [{ gcal: 'failed', why: 'constructor' }, GCAL_ERRORS.google],
  [{ gcal: 'ok' }, GCAL_ERRORS.google],
])('whoever is back from Google without a connection hears why: %j', async (params, text) => {
  const said = vi.spyOn(toast, 'error')
  const service = open('admin', params)
  expect(await screen.findByRole('button', { name: 'Connect Google Calendar' })).toBeTruthy()
  expect(said).toHaveBeenCalledWith(text)
  expect(service.sent.map(({ fn }) => fn)).not.toContain('connectors.gcal.finish')
})
