/*
 * Plays the careers site from the address bar to the calls it sends, with a service that answers
 * from a table. A test changes `answers` or the browser's storage, opens a path, presses and types
 * as a candidate would, then looks at the screen, at `sent` or at what was stored. Setting up has
 * to come before `open`, since pages ask the service and read the token as they are drawn. The
 * last tests call the helpers for links and times directly.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { CandidateMe } from '../../model/careers/candidate'
import type { PublicJob } from '../../model/careers/public-job'
import type { RpcEnvelope } from '../../model/rpc'
import { fakeScreen, fakeService } from '../core/testing'
import { candToken } from './cand-token'
import { CareersRoot } from './careers-root'
import { formatDhakaTime, timeUntil } from './frame/site-times'
import { isSignedInByLink, readGoogleReturn } from './sign-in/google-return'

/**
 * `c_` and 64 characters. The length matters: a short token in a link is turned down further
 * below.
 */
const TOKEN = `c_${'a1'.repeat(32)}`
const RINA = { name: 'Rina Akter', phone: '01712345678', email: 'rina@mail.test' }
const APP = '00000001-570d-4bcc-b5b2-3600fa4f18bf'

const JOB: PublicJob = {
  job: {
    ...{
      slug: 'seller',
      title: 'Seller',
      location: 'Dhaka',
      workType: 'full-time',
      salary: '',
      closesOn: '',
    },
    ...{ minutes: 12, formFields: 3, aboutDoc: { type: 'doc', content: [] } },
    process: [
      { t: 'Short test', kind: 'assessment', minutes: 10, blocks: 4, types: ['quiz'] },
      { t: 'Meet us', kind: 'call', minutes: 0, blocks: 0, types: [] },
    ],
  },
  company: { name: 'Meghna', logo: '' },
  ...{ accent: '', careersSlug: 'meghna', hasCareersPage: true, open: true, minAge: 18 },
  ...{ consent: 'Meghna reads it.\n\nNobody else does.', mustHaves: [], aiPolicy: '', google: false },
}

/**
 * One started application for the given job. The slug decides whether the job page finds it to be
 * its own.
 */
const applied = (jobSlug: string): CandidateMe['apps'] => [
  {
    ...{ id: APP, careersSlug: 'meghna', jobSlug, status: 'started', job: 'Seller', company: 'Meghna' },
    ...{ logo: '', next: 'Carry on where you left off.' },
  },
]

/**
 * What the service says, by method name. The fake looks it up at each call, so a test can change
 * it between two presses.
 */
let answers: Record<string, unknown>
let sent: RpcEnvelope[]
const calls = () => sent.map(({ fn }) => fn)

beforeEach(() => {
  fakeScreen(390)
  vi.stubGlobal('scrollTo', () => {})
  // Built anew for each test, as some replace or delete entries. Presence counts and not the
  // value: `cand.auth.start` succeeds with null, while a name that isn't here fails, with `auth`
  // for `cand.me` and `notfound` for the others.
  answers = {
    'cand.job': JOB,
    'cand.me': { candidate: RINA, apps: [] },
    'cand.auth.start': null,
    'cand.auth.verify': { token: TOKEN },
    'cand.apply': { id: APP },
    'cand.config': { google: false },
  }
  ;({ sent } = fakeService(({ fn }) =>
    fn in answers
      ? { ok: true, data: answers[fn] }
      : { ok: false, code: fn === 'cand.me' ? 'auth' : 'notfound', error: "It isn't here." },
  ))
})
afterEach(() => {
  // The page goes first, so that it isn't still mounted while the storage and the globals change
  // under it.
  cleanup()
  localStorage.clear()
  sessionStorage.clear()
  vi.unstubAllGlobals()
})

async function open(path: string) {
  // The address is set before rendering, because the root picks its page from it on the first
  // draw.
  history.replaceState(null, '', path)
  await act(async () => void render(<CareersRoot />))
}
/**
 * Waits for the button to appear, so a test needs no pause of its own after a step that asks the
 * service.
 */
const press = async (name: string | RegExp) => userEvent.click(await screen.findByRole('button', { name }))

test('from a job to its application: old enough, signed in by a code typed in Bangla, agreed', async () => {
  await open('/jobs/meghna/seller?src=poster')
  expect(await screen.findByText('2 short steps online, about 12 minutes in all.')).toBeTruthy()
  await press(/^Apply ·/)
  await press('Yes, I am')
  await userEvent.type(await screen.findByRole('textbox', { name: 'Email' }), ' rina@mail.test ')
  await press('Email me a code')
  await userEvent.click(await screen.findByRole('textbox', { name: '6-digit code' }))
  // Seven Bangla digits and a dash go in; the service is expected to get `123456`, so they are
  // turned into Latin digits, the dash is dropped and the seventh digit is cut.
  await userEvent.paste('১২৩-৪৫৬৭')
  await userEvent.click(await screen.findByRole('checkbox', { name: /I agree/ }))
  await press('Start my application')

  // The spaces typed around the address are gone by now.
  expect(sent.find(({ fn }) => fn === 'cand.auth.verify')?.args.slice(0, 2)).toEqual([
    'rina@mail.test',
    '123456',
  ])
  // the code is good only on the device that asked for it
  const [asked, typed] = ['cand.auth.start', 'cand.auth.verify'].map(name =>
    sent.find(({ fn }) => fn === name)?.args.at(-1),
  )
  // The last argument of both calls is the same value of 36 characters.
  expect(typed).toMatch(/^[\w-]{36}$/)
  expect(asked).toBe(typed)
  const start = sent.find(({ fn }) => fn === 'cand.apply')
  // `poster` is the `src` of the first address, so it has to survive the age question and the
  // sign-in.
  expect(start).toMatchObject({ t: TOKEN, args: ['meghna', 'seller', 'poster', { agree: true, age: true }] })
  expect(location.pathname).toBe(`/apply/${APP}`)
})

// Both reading and writing throw here, so the token can live only in the memory of the page. The
// last call has to carry it nevertheless, and both sign-in calls must still agree on their last
// argument.
test('whose browser keeps nothing is signed in by their code all the same', async () => {
  const refuse = () => {
    throw new Error('Storage is off')
  }
  const refused = (['getItem', 'setItem'] as const).map(name =>
    vi.spyOn(Storage.prototype, name).mockImplementation(refuse),
  )
  await open('/jobs/meghna/seller')
  await press(/^Apply ·/)
  await press('Yes, I am')
  await userEvent.type(await screen.findByRole('textbox', { name: 'Email' }), RINA.email)
  await press('Email me a code')
  await userEvent.type(await screen.findByLabelText('6-digit code'), '123456')
  expect(await screen.findByText(/Meghna reads it/)).toBeTruthy()
  const [asked, typed, me] = ['cand.auth.start', 'cand.auth.verify', 'cand.me'].map(name =>
    sent.find(({ fn }) => fn === name),
  )
  expect([typed?.args.at(-1), me?.t]).toEqual([asked?.args.at(-1), TOKEN])
  // The token sits in a variable of its module, which clearing the storage after the test doesn't
  // reach; left there, it would sign in the next test.
  candToken.set('')
  for (const one of refused) one.mockRestore()
})

// The first round asks for a code and then unmounts the page with the storage left as it is, which
// is what a phone does when it drops a page. The second stops after the age question and must find
// the field for the code already there.
test('back from the mail on a phone that dropped the page, the code can still be typed', async () => {
  for (const isBack of [false, true]) {
    await open('/jobs/meghna/seller')
    await press(/^Apply ·/)
    await press('Yes, I am')
    if (isBack) break
    await userEvent.type(await screen.findByRole('textbox', { name: 'Email' }), RINA.email)
    await press('Email me a code')
    await screen.findByLabelText('6-digit code')
    cleanup()
  }
  await userEvent.type(await screen.findByLabelText('6-digit code'), '123456')
  expect(await screen.findByText(/Meghna reads it/)).toBeTruthy()
  // Counted over both rounds: a second request would mean that the first code was forgotten.
  expect(calls().filter(fn => fn === 'cand.auth.start')).toHaveLength(1)
})

test('a line that drops is no closed job: the page asks again once it is back', async () => {
  // An Error from the handler stands for a call that got no answer, unlike `ok: false`, which is
  // an answer.
  fakeService(() => new Error('No line'))
  await open('/jobs/meghna/seller')
  expect(await screen.findByText('This page didn’t load')).toBeTruthy()
  fakeService(({ fn }) => ({ ok: true, data: answers[fn] }))
  // No button is pressed: the event alone has to make the page ask again.
  act(() => void dispatchEvent(new Event('online')))
  expect(await screen.findByRole('button', { name: /^Apply ·/ })).toBeTruthy()
})

test('a line that drops while a code is checked costs nobody the code', async () => {
  await open('/jobs/meghna/seller')
  await press(/^Apply ·/)
  await press('Yes, I am')
  await userEvent.type(await screen.findByRole('textbox', { name: 'Email' }), RINA.email)
  await press('Email me a code')
  // Read at each call, so the line can come back without another fake service.
  let hasLine = false
  fakeService(({ fn }) => (hasLine ? { ok: true, data: answers[fn] } : new Error('No line')))
  await userEvent.type(await screen.findByLabelText('6-digit code'), '123456')
  // The sixth digit sends the code without a press, and that call fails. Continue then sends the
  // same code again, with nothing typed anew.
  await screen.findByRole('alert')
  hasLine = true
  await press('Continue')
  expect(await screen.findByText(/Meghna reads it/)).toBeTruthy()
})

// Three rounds with the same token. An application for another job, or one for this job that is
// over, still leads to the age question; one that is under way leads straight to its own page.
test('whoever applied before goes on with that, and who is too young saves nothing', async () => {
  localStorage.setItem('vkx.c', TOKEN)
  answers['cand.me'] = { candidate: RINA, apps: applied('another') }
  await open('/jobs/meghna/seller')
  await press(/^Apply ·/)
  await press('No')
  expect(await screen.findByText(/Nothing has been saved/)).toBeTruthy()
  // Too young means that no application is made, even for somebody who is signed in.
  expect(calls()).not.toContain('cand.apply')

  await press('Close')
  // they had the job, and left
  answers['cand.me'] = { candidate: RINA, apps: applied('seller').map(app => ({ ...app, isOver: true })) }
  await press(/^Apply ·/)
  await press('No')

  await press('Close')
  answers['cand.me'] = { candidate: RINA, apps: applied('seller') }
  await press(/^Apply ·/)
  // No age question is answered in this round: the press alone has to change the address.
  await vi.waitFor(() => expect(location.pathname).toBe(`/apply/${APP}`))
})

test('whoever has an interview isn’t told that one may come', async () => {
  localStorage.setItem('vkx.c', TOKEN)
  // A day ahead, so the interview is still to come whenever the test runs.
  const startsAtMs = Date.now() + 86_400_000
  answers['cand.app'] = {
    ...{ id: APP, status: 'submitted', job: { title: 'Seller' }, company: JOB.company, accent: '' },
    ...{ form: [], values: {}, files: {}, progress: {}, answers: {} },
    steps: [{ id: 's1', t: 'Interview', kind: 'call', blocks: [] }],
    calls: [{ id: 'c1', title: 'Interview', status: 'scheduled', mode: 'phone', rsvp: 'yes', startsAtMs }],
  }
  await open(`/apply/${APP}`)
  expect(await screen.findByText("You're invited. Details below.")).toBeTruthy()
  // Looked for after the invitation is on the screen; before that, its absence would prove
  // nothing.
  expect(screen.queryByText(/shortlisted/)).toBeNull()
})

test('whoever left the job is congratulated no more, and finds the way to apply again', async () => {
  localStorage.setItem('vkx.c', TOKEN)
  // The status still says approved; with `formerJob` there, the heading has to speak of the past.
  answers['cand.app'] = {
    ...{ id: APP, status: 'approved', job: { title: 'Seller' }, company: JOB.company, accent: '' },
    ...{ form: [], steps: [], values: {}, files: {}, progress: {}, answers: {}, calls: [] },
    formerJob: '/jobs/meghna/seller',
  }
  await open(`/apply/${APP}`)
  expect(await screen.findByRole('heading', { name: 'You had this job until you left' })).toBeTruthy()
  await userEvent.click(screen.getByRole('link', { name: 'See the job' }))
  // The link leads to the job page within the same render, without a new `open`.
  expect(await screen.findByRole('button', { name: /^Apply ·/ })).toBeTruthy()
})

test('a link that only starts an application asks for the age before anything else', async () => {
  await open('/jobs/meghna/seller?start=form')
  await userEvent.type(await screen.findByRole('textbox', { name: 'Email' }), 'rina@mail.test')
  await press('Email me a code')
  expect(screen.getByRole('alert').textContent).toContain('Tick this first')
  // The alert alone isn't enough: no code may have been asked for before the box is ticked.
  expect(calls()).not.toContain('cand.auth.start')
  await userEvent.click(screen.getByRole('checkbox', { name: 'I am 18 or older' }))
  await press('Email me a code')
  expect(await screen.findByText('Check your email')).toBeTruthy()
})

test('back from signing in elsewhere, nobody is asked their age again', async () => {
  localStorage.setItem('vkx.c', TOKEN)
  // The slug of the job being applied for, as left behind before signing in elsewhere. With a
  // token there too, the page goes straight to the consent.
  sessionStorage.setItem('vkx.capply', 'seller')
  await open('/jobs/meghna/seller')
  expect(await screen.findByText('Before you start')).toBeTruthy()
  // Used once: if it stayed, a later visit would skip the age question as well.
  expect(sessionStorage.getItem('vkx.capply')).toBeNull()
})

test('an ended sign-in is asked for again, but a lost line ends none', async () => {
  localStorage.setItem('vkx.c', TOKEN)
  // Without an entry the fake answers `cand.me` with `auth`, which is a refusal and removes the
  // token. The second half gets no answer at all, which says nothing about the token, so it stays.
  delete answers['cand.me']
  await open('/me')
  expect(await screen.findByText('Apply with your email')).toBeTruthy()
  expect(localStorage.getItem('vkx.c')).toBeNull()

  cleanup()
  localStorage.setItem('vkx.c', TOKEN)
  fakeService(() => new Error('No line'))
  await open('/me')
  expect(await screen.findByText("Couldn't load your applications")).toBeTruthy()
  expect(localStorage.getItem('vkx.c')).toBe(TOKEN)
})

// Two names that don't fit the pattern for a site, an address with a part too few, and an id that
// is none. No call may go out for them.
test.each(['/careers/ab', '/careers/ACME', '/jobs/meghna', '/apply/nobody'])('%s is no page', async path => {
  await open(path)
  expect(await screen.findByText("This page isn't here")).toBeTruthy()
  expect(sent).toEqual([])
})

// The four arrivals build on each other. A hash without a token or an error is left alone; a token
// that is too short isn't stored, though its error is read, with `+` as a space; a good one is
// stored; and another one after it changes nothing. In the last three the hash is cleared, so the
// token doesn't stay in the address.
test('a token that a link brings takes nobody’s place', () => {
  const other = `c_${'b2'.repeat(32)}`
  const come = (hash: string) => {
    history.replaceState(null, '', `/me${hash}`)
    return [readGoogleReturn(), localStorage.getItem('vkx.c'), location.hash]
  }
  expect(come('#part-2')).toEqual(['', null, '#part-2'])
  expect(come('#ctok=c_short&cerr=Try+again')).toEqual(['Try again', null, ''])
  expect(come(`#ctok=${TOKEN}`)).toEqual(['', TOKEN, ''])
  expect(come(`#ctok=${other}`)).toEqual(['', TOKEN, ''])
})

test('whoever was signed in by a link, not by Google, hears as whom', async () => {
  answers['cand.job'] = { ...JOB, google: true }
  await open('/jobs/meghna/seller')
  await press(/^Apply ·/)
  await press('Yes, I am')
  // Setting out for Google from this page is what tells the first arrival from the second.
  await userEvent.click(await screen.findByRole('link', { name: 'Continue with Google' }))
  const arrive = async () => {
    cleanup()
    // Signed out first, because a token in the address doesn't replace one that is already there.
    candToken.set('')
    history.replaceState(null, '', `/jobs/meghna/seller#ctok=${TOKEN}`)
    // Called by hand, since the root does it only once, when its module loads.
    readGoogleReturn()
    await open('/jobs/meghna/seller')
  }
  await arrive()
  expect(isSignedInByLink()).toBe(false)
  // The first arrival used up the press on the Google link, so the same address now counts as a
  // link from elsewhere.
  await arrive()
  expect(await screen.findByText('This link signed you in as rina@mail.test.')).toBeTruthy()
})

test('times are Dhaka’s, and how long until then', () => {
  // The hours are printed as they stand, with or without the Z: 15:00 is 3:00 pm and no six hours
  // are added for Dhaka. The second argument asks for the long names.
  expect(formatDhakaTime('2026-03-05T15:00:00Z')).toBe('Thu 5 Mar, 3:00 pm')
  expect(formatDhakaTime('2026-03-05T15:00:00', true)).toBe('Thursday 5 March, 3:00 pm')
  // Units are cut and not rounded: 86 700 000 ms is a day and 5 minutes and loses the minutes, and
  // 59 s is 0 min. Only zero itself is tried for `now`.
  expect([90 * 60_000, 86_700_000, 59_000, 0].map(timeUntil)).toEqual([
    ...['in 1 h 30 min', 'in 1 day 0 h', 'in 0 min', 'now'],
  ])
})
