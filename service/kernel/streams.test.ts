/*
 * Drives live streams from the side of the pages: each fake page parses the lines written to it,
 * and the tests compare what it heard. Streams and listeners are the real ones, while timers and
 * clock are faked, so a minute passes in one call. All tests share one `streams`, made anew before
 * each; those that need the default limits put another in its place. Pages are opened in company
 * 1, which the helpers that spread news address too.
 */
import { EventEmitter } from 'node:events'
import type { ServerResponse } from 'node:http'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { NumberedEvent } from '../../model/live-events'
import type { News } from './news'
import { Presence } from './presence'
import { Streams } from './streams'

let streams: Streams
beforeEach(() => {
  // Comes first, because a new Streams starts its ticking and takes its first number from the
  // clock.
  vi.useFakeTimers()
  streams = new Streams({ ofPerson: 2, ofCompany: 4 })
})
afterEach(() => {
  // While timers are still fake, since the interval to clear is one of them.
  streams.close()
  vi.useRealTimers()
})

/** A page that writes down what it hears, until its line drops. */
function open(person: string, heard?: number) {
  const events: NumberedEvent[] = []
  const out = Object.assign(new EventEmitter(), {
    writableEnded: false,
    writableLength: 0,
    write: (line: string) => events.push(JSON.parse(line.slice('data:'.length))),
    // Emits no 'close', so a page that is put to rest must be taken out by the service itself.
    end() {
      out.writableEnded = true
    },
  })
  streams.add(1, { session: `${person}'s`, person, out: out as unknown as ServerResponse }, heard)
  return {
    events,
    types: () => events.map(({ t }) => t),
    last: () => events.findLast(({ n }) => n)?.n,
    drop: () => out.emit('close'),
    // Tells only whether the service ended the line; after `drop` it still answers true.
    isOpen: () => !out.writableEnded,
  }
}

const spread = (news: Partial<News>) =>
  streams.spread({
    company: 1,
    areas: [],
    events: [],
    ended: new Set(),
    due: null,
    isOutlined: false,
    ...news,
  })
/**
 * The event goes in as JSON text, because its number is put right behind the opening brace.
 */
const tell = (text: string, ...people: string[]) =>
  spread({ events: [[JSON.stringify({ t: 'bell', text }), new Set(people)]] })
const texts = (events: object[]) => events.flatMap(event => ('text' in event ? event.text : []))

test('a page whose line dropped hears all it missed, once', () => {
  const first = open('rafi')
  tell('one', 'rafi', 'nila')
  const heard = first.last()
  tell('two', 'rafi')
  first.drop()
  tell('three', 'rafi')
  tell('not his', 'nila')
  vi.advanceTimersByTime(60_000)

  const second = open('rafi', heard)
  tell('four', 'rafi')
  expect(texts(second.events)).toEqual(['two', 'three', 'four'])
  expect(second.events[0]).toEqual({ t: 'hello' })
  second.drop()
  expect(texts(open('rafi', second.last()).events)).toEqual([])
})

// Too many events in one case, too much text in the other: three of 500,000 characters. The title
// shows only the place of the case, not that text.
test.each([
  ['more', 600],
  ['long '.repeat(100_000), 3],
])('what is no longer known is read again (%#)', (text, times) => {
  const first = open('rafi')
  for (let count = 0; count < times; count++) tell(text, 'rafi')
  const known = first.last()
  expect(open('rafi', first.events[0]?.n).events).toMatchObject([{ t: 'hello', missed: true, n: known }])

  streams.close()
  // Numbers begin at the time in ms times 1000, so five seconds put the new ones 5,000,000
  // further, well past the 600 given out.
  vi.advanceTimersByTime(5_000)
  streams = new Streams()
  expect(open('rafi', known).events).toMatchObject([{ t: 'hello', missed: true }])
  expect(open('rafi').events[0]).not.toHaveProperty('missed')
})

test('with too many pages open, the oldest rests: first of the same person, then of the company', () => {
  const pages = ['rafi', 'nila', 'rafi', 'rafi', 'lipi', 'tanvir'].map(person => open(person))
  // The third page of rafi exceeds 2 and rests his first; tanvir's is then the fifth open one,
  // exceeds 4 and rests nila's.
  expect(pages.map(page => page.isOpen())).toEqual([false, false, true, true, true, true])
  expect(pages[0]?.types()).toEqual(['hello', 'full'])
})

test('a change reaches whom it concerns; among many, spread over a second and together with what follows', () => {
  streams = new Streams()
  const [rafi, lipi] = [open('rafi'), open('lipi')]
  const checkIn = (version: number) =>
    spread({ areas: [{ name: 'time', version, people: new Set(['rafi']) }] })
  checkIn(7)
  expect([rafi.types(), lipi.types()]).toEqual([['hello', 'changed'], ['hello']])

  // Makes 62 pages, above the 50 up to which changes go out at once.
  for (let count = 0; count < 60; count++) open(`person ${count}`)
  checkIn(8)
  checkIn(9)
  spread({ areas: [{ name: 'people', version: 10 }] })
  vi.advanceTimersByTime(1_000)
  expect(rafi.events.slice(2)).toEqual([
    { t: 'changed', v: { time: 9, people: 10 }, areas: ['time', 'people'] },
  ])
  expect(lipi.events.at(-1)).toEqual({ t: 'changed', v: { people: 10 }, areas: ['people'] })
})

test('records that nobody has open any more are forgotten, however many somebody named', () => {
  const presence = new Presence()
  const person = { id: 'rafi', name: 'Rafi Islam' }
  for (let count = 0; count < 100; count++)
    presence.report({ key: `person:${count}`, person, state: 'here' }, 0)
  presence.report({ key: 'person:lipi', person, state: 'here' }, 60_000)
  expect(Reflect.get(presence, 'records').size).toBe(1)
})

test('where hundreds have one record open, each hears who else is there without all being told of each', () => {
  streams.close()
  streams = new Streams()
  const people = Array.from({ length: 200 }, (_, place) => ({ id: `p${place}`, name: `Rafi ${place}` }))
  const pages = people.map(({ id }) => open(id))
  const heard = () => pages.flatMap(({ types }) => types()).filter(t => t === 'presence').length
  const report = (person: (typeof people)[number]) =>
    streams.meet(1, { key: 'person:lipi', person, state: 'here' }, Date.now()).people.length
  expect(people.slice(0, 3).map(report)).toEqual([0, 1, 2])
  expect(heard()).toBe(3)
  for (const person of people) report(person)
  // The first three tell 2 each once more, p3 to p30 tell 3 to 30, and from p31 on nobody is told:
  // 3 + 6 + 462 = 471.
  expect(heard()).toBeLessThan(1000)
  expect(report({ id: 'p0', name: 'Rafi 0' })).toBe(100)
})

test('what is announced reaches every open page once, and whoever comes later', () => {
  const rafi = open('rafi')
  const announcement = { id: 'a', text: 'Down tonight' }
  // A copy each time, so that only equal content, not the same object, can keep the second from
  // being sent.
  for (const _ of ['now', 'a minute later']) streams.announce({ ...announcement })
  const nila = open('nila')
  streams.announce(null)
  const told = { t: 'announcement', announcement }
  const gone = { t: 'announcement', announcement: null }
  expect(rafi.events.slice(1)).toEqual([told, gone])
  expect(nila.events.slice(1)).toEqual([told, gone])
})
