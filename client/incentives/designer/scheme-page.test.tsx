/*
 * Runs the whole scheme page against a fake service that remembers what is saved, from picking a
 * template to publishing and trying out. `open` renders the page and returns what a test works
 * with: a user who clicks and types, the navigation spy, the replies that may be swapped, and the
 * arguments sent. Elements are found by role and visible text, so rewording a label in the
 * designer can fail a test here.
 */
import { render, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import type { IncentiveScheme, SchemeBody } from '../../../model/incentives/scheme'
import type { RpcAnswer } from '../../../model/rpc'
import { type AppContext, AppCtx } from '../../core/app-context'
import { clearReadCache } from '../../core/read-cache'
import { fakeScreen, fakeService } from '../../core/testing'
import { setAskHost } from '../../ui/ask'
import { hasUnsavedChanges } from '../../ui/leave-guard'
import { TooltipProvider } from '../../ui/tooltip'
import { aBody, aScheme, OPTIONS } from '../testing'
import { SchemePage } from './scheme-page'

// Simulated DOMs such as jsdom leave out these two methods, and a component that calls one would
// throw without the stubs.
Element.prototype.setPointerCapture = () => {}
Element.prototype.scrollIntoView = () => {}
beforeEach(() => {
  fakeScreen()
  // Otherwise a scheme read in one test could be served from the cache in the next.
  clearReadCache()
  // A question put through this host is answered with yes at once, so no test has to click through
  // one.
  setAskHost(async () => true)
})

/** The service keeps what it's sent, unless a test has it answer something else. */
function open(params: Record<string, string>, { canPublish = true, scheme = aScheme() } = {}) {
  // What the service holds for this page. Save and discard replace it, so the next
  // `inc.scheme.get` returns the outcome.
  let kept: IncentiveScheme = scheme
  // Looked up by name at each call, so a test can replace an entry after the page is rendered. The
  // `never[]` arguments let handlers with different parameters share one record.
  const replies: Record<string, (...args: never[]) => RpcAnswer> = {
    'inc.schemes': () => done({ canEdit: true, canPublish, options: OPTIONS }),
    'inc.scheme.get': () => done(kept),
    'inc.scheme.save': (_id: string, data: SchemeBody) => {
      kept = { ...kept, data, hasDraft: true }
      return done({ id: 's1', rev: 2 })
    },
    'inc.scheme.discard': () => {
      // Takes the first version as the published one: `versions` runs from newest to oldest.
      kept = { ...kept, data: kept.versions[0]?.data as SchemeBody, hasDraft: false }
      return done()
    },
    'inc.simulate': () => done({ first: { total: 3000, lines: [] }, yearTotal: 3000, year: [] }),
  }
  // A method without a reply of its own, such as `inc.scheme.publish`, succeeds with an empty list
  // of people and leaves `kept` as it was.
  const service = fakeService(({ fn, args }) => replies[fn]?.(...(args as never[])) ?? done({ people: [] }))
  const go = vi.fn()
  // Only these three fields exist. The cast hides that from the compiler, so a component that
  // reads another one gets undefined.
  const app = { go, back: vi.fn(), route: { page: 'incentives.scheme', params } } as unknown as AppContext
  const page = render(
    <AppCtx value={app}>
      <TooltipProvider>
        <SchemePage page="incentives.scheme" params={params} />
        <Toaster />
      </TooltipProvider>
    </AppCtx>,
  )
  // One entry per call, in the order sent, each the list of its arguments:
  // `sent('inc.scheme.save')[0]?.[1]` is the body of the first save. The extra brackets keep
  // `flatMap` from merging the calls.
  const sent = (method: string) => service.sent.flatMap(({ fn, args }) => (fn === method ? [args] : []))
  return { user: userEvent.setup(), go, app, replies, sent, page }
}
const done = (data: unknown = null): RpcAnswer => ({ ok: true, data })
const button = (name: string | RegExp) => screen.getByRole<HTMLButtonElement>('button', { name })
const findButton = (name: string | RegExp) => screen.findByRole('button', { name })

test('a template opens a scheme that reads back in words, and publishing saves it first', async () => {
  const { user, go, sent } = open({ id: 'new' })
  await user.click(await findButton(/^Flat per deal/))
  expect(screen.getByText('New · not saved')).toBeTruthy()
  const amount = screen.getByRole('textbox', { name: 'For each new paying customer' })
  await user.clear(amount)
  await user.type(amount, '1500')
  // Twice, because the preview has the sentence once and it stands once more outside the preview.
  expect(screen.getAllByText('Earn ৳1,500 for every new paying customer.')).toHaveLength(2)

  await user.click(button('Publish'))
  // Publishing a new scheme first saves it and then moves to its own address, with `publish`
  // asking for the dialog there. `replace` keeps the `new` address out of the history. As `go` is
  // a spy, the page itself stays put.
  await waitFor(() =>
    expect(go).toHaveBeenCalledWith('incentives.scheme', { id: 's1', publish: 1 }, { replace: true }),
  )
  expect(sent('inc.scheme.save')[0]?.[1]).toMatchObject({
    name: 'Bonus per new customer',
    summary: 'Earn ৳1,500 for every new paying customer.',
  })
})

test('a scheme without a name is not saved, and keeps asking before it is left', async () => {
  const { user, sent } = open({ id: 'new', t: 'kpi' })
  const name = await screen.findByRole('textbox', { name: 'Name' })
  await user.clear(name)
  // Spaces alone count as no name: nothing is sent, and the guard against leaving stays on.
  await user.type(name, '  ')
  await user.click(button(/^Save/))
  expect((await screen.findByRole('alert')).textContent).toBe('Give the scheme a name.')
  expect(sent('inc.scheme.save')).toEqual([])
  expect(hasUnsavedChanges()).toBe(true)
})

test('changes of a published scheme are saved, compared and put in force from next month', async () => {
  const { user, sent } = open({ id: 's1' })
  // With nothing changed, publishing gives a message and no dialog.
  await user.click(await findButton('Publish'))
  await screen.findByText('Nothing new to publish. Change a rule first.')

  const name = screen.getByRole('textbox', { name: 'Name' })
  await user.clear(name)
  await user.type(name, 'Spring')
  await user.click(button('Publish'))
  const dialog = within(await screen.findByRole('dialog', { name: 'Publish the changes' }))
  expect(dialog.getByText('Renamed to "Spring"')).toBeTruthy()
  expect(dialog.getAllByRole('option')).toHaveLength(16)
  await user.click(dialog.getByRole('button', { name: 'Publish from Jan 2027' }))
  await screen.findByText('Published. In force from Jan 2027.')
  // The 2 equals the `rev` that the fake save answered: the new name was unsaved, so it had to be
  // saved before the dialog could publish it.
  expect(sent('inc.scheme.publish')).toEqual([['s1', '2027-01', '', 2, false]])
})

test('changes are told for the month they are published from, and for later rules that they replace', async () => {
  const now = aScheme()
  const data = { ...now.versions[0]?.data, name: 'Spring' } as SchemeBody
  // The draft has the same data as version 2, planned from January 2027, so published from then it
  // changes nothing. From December 2026 it follows version 1 and replaces version 2 as well, which
  // gives two entries: the new name against the one, no change against the other.
  const versions = [{ version: 2, from: '2027-01', by: 'Rahim Uddin', note: '', data }, ...now.versions]
  const { user } = open({ id: 's1' }, { scheme: { ...now, versions, hasDraft: true, data } })
  await user.click(await findButton('Publish'))
  const dialog = within(await screen.findByRole('dialog', { name: 'Publish the changes' }))
  expect(dialog.getByText('No rule changes')).toBeTruthy()
  await user.selectOptions(dialog.getByRole('combobox'), '2026-12')
  expect(dialog.getAllByRole('listitem').map(({ textContent }) => textContent)).toEqual([
    'Renamed to "Spring"',
    'No rule changes',
  ])
})

test('what a colleague saved meanwhile is shown before it gets published', async () => {
  const { user, replies } = open({ id: 's1' }, { scheme: aScheme({ hasDraft: true }) })
  await findButton('Publish')
  // Swapped only once the page is up, to act as a colleague's save. The cache is cleared so that
  // publishing reads the scheme anew.
  replies['inc.scheme.get'] = () => done(aScheme({ hasDraft: true, data: aBody({ name: 'Theirs' }) }))
  clearReadCache()
  await user.click(button('Publish'))
  expect(await screen.findByText('Renamed to "Theirs"')).toBeTruthy()
})

test('thrown away changes leave the published rules on the screen', async () => {
  const { user } = open({ id: 's1' }, { scheme: aScheme({ hasDraft: true, data: aBody({ name: 'Draft' }) }) })
  await user.click(await findButton('More'))
  await user.click(screen.getByRole('menuitem', { name: 'Throw away unpublished changes' }))
  await screen.findByText('Changes thrown away')
  expect(await screen.findByRole('heading', { name: 'Bonus', level: 1 })).toBeTruthy()
  expect(screen.getByText('Live · version 1 · since Oct 2026')).toBeTruthy()
})

test('whoever may not publish neither publishes nor stops', async () => {
  // The address asks for the publish dialog, but the missing right has to win. With no draft
  // either, the menu has no entry left and isn't drawn, while the history stays readable.
  const { user } = open({ id: 's1', publish: '1' }, { canPublish: false })
  await screen.findByText('An owner publishes')
  expect(screen.queryByRole('dialog')).toBeNull()
  expect(screen.queryByRole('button', { name: 'More' })).toBeNull()
  await user.click(screen.getByRole('tab', { name: /History \(1\)/ }))
  expect(screen.getByText('First version')).toBeTruthy()
})

test('everyone stands alone, and four of those whom a scheme is for are named', async () => {
  const { user } = open({ id: 's1' })
  await user.click(await findButton('Everyone'))
  // Five people match in the test data: four are named and the fifth is counted.
  expect(
    screen.getByText(/^Everyone\. Today that includes Rafi, Salma, Tania, Karim and 1 more\.$/),
  ).toBeTruthy()
  expect(button('Anyone who works leads').ariaPressed).toBe('false')
  // Picking a function releases Everyone, as the two can't be combined.
  await user.click(button('Finance'))
  expect(button('Everyone').ariaPressed).toBe('false')
  expect(screen.getByText('Finance.')).toBeTruthy()
})

test('a choice brings what else it needs along', async () => {
  const { user } = open({ id: 'new', t: 'tiered' })
  const choose = async (name: string) => user.click(await screen.findByRole('tab', { name }))
  const readsAs = (text: RegExp) => expect(screen.getAllByText(text)).toHaveLength(2)
  await choose('New sales (৳)')
  // The same bands change their unit with what is counted: a percentage for sales, an amount for
  // each customer.
  readsAs(/0–50% of target pays 0%; 50–100% of target pays 100%;/)
  await choose('New customers')
  readsAs(/50–100% of target pays ৳100 each;/)

  await user.click(button('Add another rule'))
  await user.click(await screen.findByRole('menuitem', { name: /^Commission by product/ }))
  await choose('Take it back if early')
  readsAs(/If a customer cancels within 90 days, this is taken back\./)
})

test('the trial is asked once after a pause, with an entry for each rule that still takes one', async () => {
  const { user, sent } = open({ id: 'new', t: 'kpi' })
  await waitFor(() => expect(sent('inc.simulate')).toHaveLength(1))
  await user.type(await screen.findByRole('textbox', { name: 'CSAT score' }), '5')
  await waitFor(() => expect(sent('inc.simulate')).toHaveLength(2))
  const inputsOf = (at: number) => (sent('inc.simulate')[at] as [string, SchemeBody, { scores: object }])[2]
  // The field starts at 90, and typing 5 appends to it, hence 905.
  expect(Object.values(inputsOf(0).scores)).toEqual([90])
  expect(Object.values(inputsOf(1).scores)).toEqual([905])
  // Without rules the trial card is gone, so the third call comes only with the new rule. Its
  // scores are empty: the entry for the removed rule isn't sent along.
  await user.click(button('Remove rule'))
  await user.click(await findButton('Add a rule'))
  await user.click(await screen.findByRole('menuitem', { name: /^Team pool/ }))
  await waitFor(() => expect(sent('inc.simulate')).toHaveLength(3))
  expect(inputsOf(2).scores).toEqual({})
})
