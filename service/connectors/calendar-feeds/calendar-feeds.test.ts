/*
 * Reads calendar feeds over HTTP, as a subscribed calendar would, and checks how the answer
 * changes with tasks, rights, replaced links and the clock. Tasks and links are made through rpc
 * calls in somebody's name; eventsAt then fetches the address without signing in and parses what
 * comes back. Each test gets a company of its own, so nothing carries over from one to the next.
 * The last test needs no server for its check: it calls calendarOfDays directly.
 */
import ICAL from 'ical.js'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { calendarOfDays } from '../../../model/calendar-file'
import { firstAnswers } from '../../../model/compliance/setup'
import type { FeedScope } from '../../../model/connectors/calendar-feeds'
import { People } from '../../people'
import { openDoors, openStaffedCompany, type StaffedCompany } from '../../testing'

let company: StaffedCompany
let doors: Awaited<ReturnType<typeof openDoors>>

// Tuesday 1 December 2026, ten in the morning
beforeEach(async () => {
  company = openStaffedCompany()
  await owner().rpc('legacy:apiKxSetup', { ...firstAnswers('2026-12-01'), type: 'Private limited company' })
  doors = await openDoors(company)
})
afterEach(async () => {
  await doors.close()
  company.close()
})

/**
 * A function, as company is replaced before each test and a value taken once would belong to none
 * of them.
 */
const owner = () => company.as('ayesha')
const make = async (scope: FeedScope, who = owner()) => (await who.rpc('connectors.cal.create', scope)).feed
const feeds = async () => (await owner().rpc('connectors.overview')).calendar.feeds

async function addTask(more: { t: string; due?: string; owner?: string }) {
  const task = { rid: '', due: '2026-12-20', cat: 'Other', owner: '', details: '', ...more }
  return (await owner().rpc('legacy:apiKxAddTask', task)).added
}

/** As a calendar subscribes. */
async function eventsAt(url: string) {
  const response = await fetch(url)
  // A refused read comes back as its status number, so that callers can compare it with 404 or 429
  // directly.
  if (!response.ok) return response.status
  expect(response.headers.get('content-type')).toContain('text/calendar')
  const calendar = new ICAL.Component(ICAL.parse(await response.text()))
  return calendar.getAllSubcomponents('vevent').map(one => {
    const { uid, summary, startDate, endDate } = new ICAL.Event(one)
    return { uid, summary, day: startDate.toString(), end: endDate.toString(), whole: startDate.isDate }
  })
}
/**
 * Passes a status on instead of an empty list: otherwise a dead link would look just like a task
 * that is gone.
 */
const titled = async (url: string, title: string) => {
  const events = await eventsAt(url)
  return typeof events === 'number' ? events : events.filter(({ summary }) => summary === title)
}

test('a calendar reads what is open, each on its day, and finds it again after it moved', async () => {
  const title = 'Renew the lease; shop, 2nd floor — দোকানের ইজারা নবায়ন করতে হবে এই মাসেই'
  const task = await addTask({ t: title, due: '2026-12-31' })
  const { url, webcal, google } = await make('all')
  expect([webcal, new URL(google).searchParams.get('cid')]).toEqual(
    Array(2).fill(url.replace('http:', 'webcal:')),
  )
  const [event] = (await titled(url, title)) as { uid: string }[]
  // The end of a whole-day event is exclusive in iCalendar, so a task due on 31 December ends on 1
  // January.
  expect(event).toMatchObject({ day: '2026-12-31', end: '2027-01-01', whole: true })
  // filings have the same id in every company
  expect(event?.uid).toBe(`1-${task}@vexokx`)

  await owner().rpc('legacy:apiKxTask', task, { due: '2027-01-10' })
  expect(await titled(url, title)).toMatchObject([{ uid: event?.uid, day: '2027-01-10' }])
  await owner().rpc('legacy:apiKxTask', task, { st: 'Done' })
  expect(await titled(url, title)).toEqual([])
  expect(await feeds()).toMatchObject([
    { scope: 'all', by: 'Ayesha Rahman', end: url.slice(-8, -4), lastFetchAt: '2026-12-01T04:00:00.000Z' },
  ])
})

test('one’s own link tells one’s own tasks, and a new link ends the one before', async () => {
  await addTask({ t: 'Mine', owner: company.ids.ayesha })
  await addTask({ t: 'Of nobody' })
  const { url: first } = await make('mine')
  // Scope and person make up the id of a feed, so this second call replaces the first link instead
  // of adding one.
  const { url } = await make('mine')
  expect([await titled(url, 'Mine'), await titled(url, 'Of nobody')]).toMatchObject([[{}], []])
  expect(await eventsAt(first)).toBe(404)
  const [feed, ...more] = await feeds()
  expect(more).toEqual([])
  await owner().rpc('connectors.cal.revoke', feed?.id ?? '')
  expect([await eventsAt(url), await feeds()]).toEqual([404, []])
})

test('a link ends with what its maker may see', async () => {
  const { farhana } = company.ids
  // Writes straight to the person's record. No link is revoked here: makerOf looks at the maker
  // anew on each read, and that alone must end them.
  const change = (fields: object) => company.inside(call => call.records(People).change(farhana, fields))
  change({ role: 'owner' })
  const all = await make('all', company.as('farhana'))
  const mine = await make('mine', company.as('farhana'))
  const statuses = async () => {
    const both = await Promise.all([eventsAt(all.url), eventsAt(mine.url)])
    return both.map(found => (typeof found === 'number' ? found : 200))
  }
  expect(await statuses()).toEqual([200, 200])
  // An admin with a compliance right still passes for 'mine', but 'all' asks for the owner role.
  change({ role: 'admin', compliance: ['upload'] })
  expect(await statuses()).toEqual([404, 200])
  change({ compliance: [] })
  expect(await statuses()).toEqual([404, 404])
  // Without signIn the role no longer counts, and the overview leaves both feeds out although
  // their records were never removed.
  change({ role: 'owner', status: 'Left', signIn: false })
  expect([await statuses(), await feeds()]).toEqual([[404, 404], []])
})

test('a guessed link tells nothing, and one that is read all the time has to wait', async () => {
  const { url } = await make('all')
  expect(await eventsAt(url.replace(/.{6}\.ics$/, 'abcdef.ics'))).toBe(404)
  expect(await eventsAt(`${doors.origin}/in/calendars/`)).toBe(404)
  // Uses up exactly the 120 reads that limitReads allows in 60 minutes, so the next one is the
  // first to be refused.
  for (let read = 0; read < 120; read++) await fetch(url)
  expect(await eventsAt(url)).toBe(429)
  await company.pass({ hours: 1 })
  expect(await eventsAt(url)).not.toBe(429)
})

test('a long line is folded so that no letter breaks', () => {
  const title = 'মাসিক ভ্যাট রিটার্ন '.repeat(12).trim()
  const day = { id: 't', revision: 1, day: '2026-12-31', title, url: 'https://vexokx.test/' }
  const text = calendarOfDays('Meghna', [day], new Date('2026-12-01'))
  // The limit of 75 counts bytes, not letters: a Bengali letter takes three in UTF-8, so 75 of
  // them would make 225.
  expect(Math.max(...text.split('\r\n').map(line => Buffer.byteLength(line)))).toBeLessThanOrEqual(75)
  const [event] = new ICAL.Component(ICAL.parse(text)).getAllSubcomponents('vevent')
  // Parsing joins the folded lines again; a fold inside a letter's bytes would give back another
  // title.
  expect(event?.getFirstPropertyValue('summary')).toBe(title)
})
