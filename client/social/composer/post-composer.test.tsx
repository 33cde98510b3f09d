/*
 * Drives the post dialog as its user would, by typing, clicking, pasting and dropping, then checks
 * the calls that reached a fake service, the toasts and whether the dialog closed. `openComposer`
 * sets the scene, and `answer` is the usual reply; tests replace `service.reply` for failures,
 * uploads and the assistant's stream. The toast spies are shared, so they are cleared before each
 * test. One test calls `foldedText` directly.
 */
import { act, cleanup, createEvent, fireEvent, render, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { toast } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import type { RpcEnvelope } from '../../../model/rpc'
import type { SocialAccount, SocialBoot } from '../../../model/social/methods'
import type { SocialPost } from '../../../model/social/post'
import { fakeScreen, fakeService, fakeVexo } from '../../core/testing'
import { VexoContext } from '../../core/vexo'
import { setAskHost } from '../../ui/ask'
import { TooltipProvider } from '../../ui/tooltip'
import { localDateTimeValue, momentOfLocal } from '../kit/times'
import { foldedText } from './folded-text'
import { PostDialog, type PostStart } from './post-dialog'

const user = userEvent.setup()
/**
 * `getByRole` throws unless exactly one element matches, so looking a button up already checks
 * that it is there.
 */
const button = (name: string | RegExp) => screen.getByRole<HTMLButtonElement>('button', { name })
const field = (name: string | RegExp) => screen.getByRole<HTMLTextAreaElement>('textbox', { name })
const body = () => field('Post')

/**
 * A working, shown account by default; `more` is spread last so that it can override this.
 */
const account = (id: string, network: SocialAccount['network'], more: Partial<SocialAccount> = {}) => ({
  ...{ id, network, name: `Padma on ${network}`, kind: 'page' as const, handle: '', picture: '' },
  ...{ enabled: true, usable: true, linkId: 'link', ...more },
})
/**
 * Two accounts that work, one that is shown but unusable, and one that is switched off: the three
 * cases that the account buttons tell apart.
 */
const ACCOUNTS = [
  account('l', 'linkedin'),
  account('x', 'x'),
  account('f', 'facebook', { usable: false }),
  account('p', 'pinterest', { enabled: false }),
]
const BOOT: SocialBoot = {
  ...{ accounts: ACCOUNTS, links: [], networks: [], campaigns: [], can: { write: true, connect: true } },
  counts: { scheduled: 0, drafts: 0, failed: 0, ready: 0 },
}
const DRAFT: SocialPost = {
  ...{ id: 'post', body: 'Old', tweaks: {}, media: [], targets: ['l'], campaignId: null, publishAt: '' },
  ...{ status: 'draft', sends: [], mediaGone: false, createdBy: 'Ayesha Rahman' },
}

/**
 * A save echoes the sent draft with the id 'post', which the scheduling call must then carry.
 * Other functions get null.
 */
const answer = ({ fn, args }: RpcEnvelope) => ({
  ok: true as const,
  data: fn === 'social.post.save' ? { ...DRAFT, ...(args[0] as object), id: 'post' } : null,
})

/**
 * An empty start is a new post, `at` sets the time of a new one, and `post` opens one that exists.
 */
function openComposer(start: PostStart = {}) {
  const service = fakeService(answer)
  const onClose = vi.fn()
  render(
    <VexoContext value={fakeVexo()}>
      <TooltipProvider>
        <PostDialog start={start} boot={BOOT} onClose={onClose} onSaved={vi.fn()} />
      </TooltipProvider>
    </VexoContext>,
  )
  // Requests without a `fn`, such as those to the assistant, are left out; the others become one
  // flat array of name and arguments.
  const calls = () => service.sent.flatMap(({ fn, args }) => (fn ? [[fn, ...args]] : []))
  return { service, calls, onClose }
}

const told = { good: vi.spyOn(toast, 'success'), bad: vi.spyOn(toast, 'error') }
beforeEach(() => {
  fakeScreen()
  vi.clearAllMocks()
  // Keeps the answer that one test gives to questions out of the next.
  setAskHost(undefined)
})

test('a new post goes to every account that is shown and works, at once or at its time', async () => {
  const { calls, onClose } = openComposer()
  expect(button(/Padma on x/).getAttribute('aria-pressed')).toBe('true')
  expect(button(/Padma on facebook/).disabled).toBe(true)
  expect(screen.queryByRole('button', { name: /Padma on pinterest/ })).toBeNull()
  // Accounts are chosen but the text is still empty, which is enough to block sending.
  expect(button('Post now').disabled).toBe(true)
  await user.type(body(), 'Hello')
  await user.click(button('Post now'))
  await waitFor(() => expect(onClose).toHaveBeenCalled())
  // The order counts: the post is saved first, and the id from that reply is what gets scheduled.
  expect(calls()).toMatchObject([
    ['social.post.save', { body: 'Hello', targets: ['l', 'x'] }],
    ['social.post.schedule', 'post', 'now'],
  ])
  expect(told.good).toHaveBeenCalledWith('Posting to LinkedIn, X.')
})

test('a time that has passed is refused, but not this very minute', async () => {
  // Fakes the date alone. Timers stay real, as `waitFor` and the typing depend on them.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-01T10:00:30Z') })
  // The clock stands at 10:00:30, so 09:59 belongs to a minute that is over.
  const { calls } = openComposer({ post: { ...DRAFT, publishAt: '2026-12-01T09:59:00Z' } })
  screen.getByText('That time has passed. Pick a later one, or Post now.')
  await user.click(button(/^Schedule for/))
  expect(told.bad).toHaveBeenCalledWith('That time has passed. Pick a later one, or Post now.')
  // Refused before the save, so not even a draft is sent.
  expect(calls()).toEqual([])
  // Takes the first dialog away; with two on the page the button lookups would throw.
  cleanup()

  // 10:00:00 is 30 seconds ago, but within the current minute, so it is accepted.
  const { onClose } = openComposer({ post: { ...DRAFT, publishAt: '2026-12-01T10:00:00Z' } })
  await user.click(button(/^Schedule for/))
  await waitFor(() => expect(onClose).toHaveBeenCalled())
  vi.useRealTimers()
})

test('a post that was saved but not scheduled stays open, and is no second post the next time', async () => {
  const at = new Date(Date.now() + 86_400_000).toISOString()
  const { service, calls, onClose } = openComposer({ at })
  await user.type(body(), 'Hello')
  // Just the scheduling fails. The save goes through, so the dialog has an id to keep for the next
  // try.
  service.reply = sent =>
    sent.fn === 'social.post.schedule'
      ? { ok: false, code: 'bad', error: 'Needs reconnecting.' }
      : answer(sent)
  await user.click(button(/^Schedule for/))
  await waitFor(() => expect(told.bad).toHaveBeenCalledWith('Needs reconnecting.'))
  expect(onClose).not.toHaveBeenCalled()
  service.reply = answer
  await user.click(button(/^Schedule for/))
  await waitFor(() => expect(onClose).toHaveBeenCalled())
  // The first two calls are the failed attempt. The third saves with the id it got, which makes it
  // the same post. The expected moment takes the same way through a local date and time as the
  // input's value.
  expect(calls().slice(2)).toMatchObject([
    ['social.post.save', { id: 'post' }],
    ['social.post.schedule', 'post', momentOfLocal(localDateTimeValue(at))],
  ])
})

test('whoever closes it asks before something is lost, and only then', async () => {
  // Answers no, so the dialog has to stay open.
  const ask = vi.fn(async () => false)
  setAskHost(ask)
  const { onClose } = openComposer()
  await user.type(body(), 'Hello')
  await user.keyboard('{Escape}')
  await user.click(button('Close'))
  expect(ask).toHaveBeenCalledTimes(2)
  expect(onClose).not.toHaveBeenCalled()
  // With the text gone there is nothing to lose: the dialog closes, and the count of questions
  // stays at two.
  await user.clear(body())
  await user.keyboard('{Escape}')
  expect(ask).toHaveBeenCalledTimes(2)
  expect(onClose).toHaveBeenCalled()
})

test('pictures are taken from what is pasted and dropped; a text that comes with one stays a text', async () => {
  const { service, calls } = openComposer()
  const picture = new File(['a'], 'a.png', { type: 'image/png' })
  const large = new File(['b'], 'b.jpg', { type: 'image/jpeg' })
  // Pretends a size of 20,971,520 bytes without allocating them, to get above the limit of 15 MB.
  Object.defineProperty(large, 'size', { value: 20 * 1024 * 1024 })
  service.reply = () => ({ ok: true, data: { file: 'a', url: '/f/a?', name: 'a.png', size: 1, alt: '' } })

  // Builds the event by hand to read `defaultPrevented` afterwards: true means that the composer
  // took the picture, false that the browser pastes the text.
  const paste = (text: string) => {
    const event = createEvent.paste(body(), { clipboardData: { files: [picture], getData: () => text } })
    fireEvent(body(), event)
    return event.defaultPrevented
  }
  expect(paste('A cell')).toBe(false)
  expect(calls()).toEqual([])
  expect(paste('')).toBe(true)
  expect(await screen.findByRole('textbox', { name: /^Describe a.png/ })).toBeTruthy()

  const files = [large, new File(['c'], 'c.pdf', { type: 'application/pdf' })]
  fireEvent.drop(body(), { dataTransfer: { files, types: ['Files'] } })
  expect(told.bad.mock.calls).toEqual([
    ['b.jpg is over 15 MB. Save it smaller and add it again.'],
    ['c.pdf: add a JPEG, PNG, WebP or GIF picture.'],
  ])
  // Still the one upload from the paste: neither dropped file was sent.
  expect(calls()).toHaveLength(1)
})

/** The assistant's answer, as far as the test lets it speak. */
function speaking() {
  // Whatever is written to one end comes out as the response's body, so a test can look at the
  // screen between two pieces of an answer.
  const { readable, writable } = new TransformStream<Uint8Array>()
  const line = writable.getWriter()
  const response = new Response(readable)
  // Sends the event as a `data:` line closed by a blank line; `act` lets React finish its updates
  // before the next check.
  const say = (event: object) =>
    act(async () => line.write(new TextEncoder().encode(`data: ${JSON.stringify(event)}\n\n`)))
  return { response, say, end: () => act(async () => line.close()) }
}

test('the assistant writes in place of the text, which nobody can change or send meanwhile', async () => {
  const { service } = openComposer({ post: { ...DRAFT, body: 'A long text' } })
  const first = speaking()
  service.reply = () => first.response
  await user.click(button('Shorter'))
  await first.say({ t: 'text', d: 'A te' })
  expect(body()).toMatchObject({ value: 'A te', readOnly: true })
  // Collects the names of buttons that can still be clicked, so a failure tells which ones.
  expect(['Save draft', 'Post now', 'Polish'].filter(name => !button(name).disabled)).toEqual([])
  await first.say({ t: 'text', d: 'xt' })
  await first.end()
  expect(body()).toMatchObject({ value: 'A text', readOnly: false })

  // what changed nothing is nothing to take back
  service.reply = () => new Response(`data: ${JSON.stringify({ t: 'text', d: 'A text' })}\n\n`)
  await user.click(button('Tidy up'))
  await waitFor(() => expect(button('Translate').disabled).toBe(false))

  const broken = speaking()
  service.reply = () => broken.response
  await user.click(button('Translate'))
  await broken.say({ t: 'text', d: 'এক' })
  await broken.say({ t: 'error', text: 'It broke off.' })
  await broken.end()
  // The piece that had arrived is dropped after the error, and the text from before the run is
  // back.
  expect(body().value).toBe('A text')
  // One undo leads from 'A text' straight to 'A long text', because neither the unchanged nor the
  // broken run left a step.
  await user.click(button('Undo Vexo'))
  expect(body().value).toBe('A long text')
  expect(screen.queryByRole('button', { name: 'Undo Vexo' })).toBeNull()
})

test('a text is fitted for each network that has too little room, in a version of its own', async () => {
  // 300 letters are too many for X but not for LinkedIn, so a single request is expected, and the
  // shared text stays whole.
  const long = 'ক'.repeat(300)
  const { service } = openComposer({ post: { ...DRAFT, body: long, targets: ['l', 'x'] } })
  service.reply = () => new Response(`data: ${JSON.stringify({ t: 'text', d: 'Short' })}\n\n`)
  await user.click(button('Fit every network'))
  await waitFor(() => expect(field('Text for X').value).toBe('Short'))
  expect(service.sent).toMatchObject([{ action: 'tailor', text: long, network: 'x' }])
  expect(body().value).toBe(long)
  expect(screen.queryByRole('textbox', { name: 'Text for LinkedIn' })).toBeNull()
  await user.click(screen.getByRole('tab', { name: 'X' }))
  expect(within(screen.getByRole('article')).getByText('Short')).toBeTruthy()

  await user.click(button('Use the post above'))
  // Back on the shared text, X has too little room again, which blocks sending.
  expect(button('Post now').disabled).toBe(true)
})

test('what a network hides of a text begins at a whole word', () => {
  // Eight code points, within the fold of nine, so nothing is hidden.
  expect(foldedText('আমরা এখন', 9)).toBeUndefined()
  // The first nine letters are "One two t"; the space and the cut "t" are dropped.
  expect(foldedText('One two three', 9)).toBe('One two')
  // Each emoji takes two units of a string but counts as one letter, and without a space nothing
  // more is cut.
  expect(foldedText('😀'.repeat(4), 3)).toBe('😀😀😀')
})

test('a scheduled post that is saved with another time goes out then', async () => {
  const at = '2099-02-05T04:00:00.000Z'
  const { calls } = openComposer({ post: { ...DRAFT, status: 'scheduled', publishAt: at } })
  const time = screen.getByLabelText<HTMLInputElement>('Date and time: time')
  await user.clear(time)
  await user.type(time, '23:45')
  await user.tab()
  await user.click(button('Save changes'))
  // The day stays that of the old time in the local zone; just the hour and minute are new.
  const wanted = momentOfLocal(`${localDateTimeValue(at).slice(0, 10)}T23:45`)
  // Saving alone isn't enough for a scheduled post: the last call has to schedule it again with
  // the new moment.
  await waitFor(() => expect(calls().at(-1)).toEqual(['social.post.schedule', 'post', wanted]))
})
