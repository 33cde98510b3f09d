/*
 * Tests the campaign, account and planner pages as a user meets them, with a fake service in place
 * of the server. `open` renders a page within the contexts it needs and returns the service, whose
 * `sent` tells what was asked of it. Each test answers just the calls it cares about and leaves
 * the rest to the defaults. The mocks for `go` and the toasts are shared, so they are cleared
 * before each test.
 */
import { cleanup, render, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { toast } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import type { RpcEnvelope } from '../../model/rpc'
import type { SocialAccount, SocialBoot, SocialLink } from '../../model/social/methods'
import type { PostDraft, SocialPost } from '../../model/social/post'
import { AppCtx } from '../core/app-context'
import type { PageProps } from '../core/client-module'
import { setToken } from '../core/identity'
import { fakeScreen, fakeService, fakeVexo, type Reply } from '../core/testing'
import { VexoContext } from '../core/vexo'
import { TooltipProvider } from '../ui/tooltip'
import { SocialAccounts } from './accounts/social-accounts'
import { CampaignsPage } from './campaigns/campaigns-page'
import { SocialPlanner } from './planner/social-planner'

const user = userEvent.setup()
const button = (name: string | RegExp) => screen.getByRole('button', { name })

/**
 * Usable and enabled, so that pages treat it as a place to post. The ids "l" and "i" below are
 * what targets and sends refer to.
 */
const account = (id: string, network: SocialAccount['network']): SocialAccount => ({
  ...{ id, network, name: `Padma on ${network}`, kind: 'page', handle: '', picture: '' },
  ...{ enabled: true, usable: true, linkId: 'link' },
})
const BOOT: SocialBoot = {
  ...{ accounts: [account('l', 'linkedin'), account('i', 'instagram')], links: [], networks: [] },
  counts: { scheduled: 0, drafts: 0, failed: 2, ready: 1 },
  can: { write: true, connect: true },
  campaigns: [
    {
      ...{
        id: 'eid',
        name: 'Eid offer',
        goal: 'Panjabi at half price',
        startsOn: '',
        endsOn: '',
        nextAt: '',
      },
      ...{ posts: 0, published: 0, scheduled: 0, drafts: 0, failed: 0 },
    },
  ],
}
const SIGN_IN: SocialLink = {
  ...{ id: 'link', network: 'pinterest', name: 'Padma on Pinterest', connected: true, broken: false },
  ...{ expiresAt: '', connectedBy: 'Ayesha Rahman', lastError: '' },
}
/**
 * `more` is spread last, so a test can replace any of these defaults.
 */
const post = (more: Partial<SocialPost>): SocialPost => ({
  ...{ id: 'post', body: 'Eid Mubarak', tweaks: {}, media: [], targets: ['l'], campaignId: null },
  ...{ publishAt: '', status: 'draft', sends: [], mediaGone: false, createdBy: 'Ayesha Rahman', ...more },
})

const go = vi.fn()
const told = { good: vi.spyOn(toast, 'success'), bad: vi.spyOn(toast, 'error') }
/**
 * Counts up over the whole run, so each test signs in with a token that none before it had.
 */
let session = 0
beforeEach(() => {
  cleanup()
  vi.clearAllMocks()
  fakeScreen()
  setToken(`session ${++session}`)
})

function open(
  Page: (props: PageProps) => React.ReactNode,
  params: Record<string, string>,
  answer: (envelope: RpcEnvelope) => Reply | undefined = () => undefined,
) {
  // A test's own answer goes first. Where it gives undefined, `social.boot` gets `BOOT` and every
  // other call an empty list.
  const service = fakeService(
    envelope =>
      answer(envelope) ?? { ok: true, data: envelope.fn === 'social.boot' ? BOOT : ([] as SocialPost[]) },
  )
  render(
    <AppCtx value={{ go, back: go, role: 'owner', route: { page: 'social', params } } as never}>
      <VexoContext value={fakeVexo()}>
        <TooltipProvider>
          <Page page="social" params={params} />
        </TooltipProvider>
      </VexoContext>
    </AppCtx>,
  )
  return service
}

test('of a campaign’s posts, those that weren’t saved stay as they were changed', async () => {
  // Dates run from 2030-03-01 to 2030-03-03, so the second post is the one that the error names as
  // "2 Mar".
  const plan = ['First', 'Second', 'Third'].map((text, place) => ({ date: `2030-03-0${place + 1}`, text }))
  // An event of a stream: the plan is JSON within JSON, since it arrives as text, and the blank
  // line at the end closes the event.
  const event = `data: ${JSON.stringify({ t: 'text', d: JSON.stringify(plan) })}\n\n`
  const saved: PostDraft[] = []
  open(CampaignsPage, { id: 'eid' }, ({ fn, args }) => {
    // A request without `fn` isn't a call by name; here it is the one for the written plan,
    // answered as a stream.
    if (!fn) return new Response(event, { headers: { 'content-type': 'text/event-stream' } })
    if (fn !== 'social.post.save') return undefined
    const draft = args[0] as PostDraft
    // Refused by its changed text, which also shows that the edit reached the request.
    if (draft.body === 'Second, changed') return { ok: false, code: 'error', error: 'No room left.' }
    saved.push(draft)
    return { ok: true, data: post({ id: draft.body }) }
  })
  await user.click(await screen.findByRole('button', { name: 'Draft the posts' }))
  await user.type((await screen.findAllByLabelText('Post text'))[1] as HTMLElement, ', changed')
  // The third is dropped before scheduling, which leaves two: one to be saved and one to be
  // refused.
  await user.click(screen.getAllByRole('checkbox', { name: 'Keep this post' })[2] as HTMLElement)
  await user.click(button('Schedule 2 posts'))
  await waitFor(() => expect(told.bad).toHaveBeenCalledWith("1 didn't schedule. 2 Mar: No room left."))
  expect(saved.map(({ body, targets, campaignId }) => [body, targets, campaignId])).toEqual([
    ['First', ['l'], 'eid'],
  ])
  // Only the refused post is still there, with its edit; the saved one and the one not kept are
  // gone.
  expect(screen.getAllByLabelText<HTMLTextAreaElement>('Post text').map(({ value }) => value)).toEqual([
    'Second, changed',
  ])
})

/** Goes where it's told to, as within the app. */
function AccountsInPlace({ params, ...rest }: PageProps) {
  const [now, setParams] = useState(params)
  // Must be set before the page calls `go`, so it's done while rendering. The new params then come
  // back as props, as after a real change of route.
  go.mockImplementationOnce((_page, next) => setParams(next))
  return <SocialAccounts {...rest} params={now} />
}

test('back from a network, a sign-in is finished once and shows, or it says why there is none', async () => {
  // Filled only when the sign-in is finished, so the heading can appear only if the page asks for
  // `social.boot` again afterwards.
  let links: SocialLink[] = []
  const service = open(AccountsInPlace, { connected: 'pinterest', claim: 'c' }, ({ fn }) => {
    if (fn === 'social.boot') return { ok: true, data: { ...BOOT, links } }
    if (fn !== 'social.connect.finish') return undefined
    links = [SIGN_IN]
    return { ok: true, data: { places: 1 } }
  })
  await waitFor(() => expect(told.good).toHaveBeenCalledWith('Pinterest connected: 1 place to post.'))
  await screen.findByRole('heading', { name: 'Padma on Pinterest' })
  // The claim is spent once, although the page renders again; replacing the route takes it out of
  // the params.
  expect(service.sent.filter(({ fn }) => fn === 'social.connect.finish')).toHaveLength(1)
  expect(go).toHaveBeenCalledWith('social.accounts', {}, { replace: true })
  cleanup()
  // Every plain object inherits `toString`, so a careless lookup of the reason would find a
  // function. The bare sentence is expected instead.
  open(SocialAccounts, { failed: 'linkedin', why: 'toString' })
  await waitFor(() => expect(told.bad).toHaveBeenCalledWith("LinkedIn didn't connect."))
})

test('what may be out already is sent again only by somebody who was told so', async () => {
  // A send of status "unknown" may have reached the network, so a second try could post it twice.
  const lost = post({
    ...{ status: 'partial', publishAt: new Date().toISOString() },
    sends: [
      {
        ...{ id: 's', accountId: 'l', network: 'linkedin', status: 'unknown', error: 'It may be out.' },
        ...{ url: '', sentAt: '', removedAt: '', removedHow: '', removedBy: '', removeHint: '', reddit: '' },
      },
    ],
  })
  const service = open(SocialPlanner, { post: 'post' }, ({ fn }) =>
    fn === 'social.post.get' ? { ok: true, data: lost } : undefined,
  )
  const sentAgain = () => service.sent.some(({ fn }) => fn === 'social.send.retry')
  // Declines the first time and agrees the second, so both outcomes are seen in one dialog.
  const ask = vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValueOnce(true)
  const dialog = within(await screen.findByRole('dialog'))
  await user.click(await dialog.findByRole('button', { name: 'Try again' }))
  // The question was asked once, and after the refusal nothing was sent.
  expect([ask.mock.calls.length, sentAgain()]).toEqual([1, false])
  await user.click(dialog.getByRole('button', { name: 'Try again' }))
  await waitFor(() => expect(sentAgain()).toBe(true))
})
