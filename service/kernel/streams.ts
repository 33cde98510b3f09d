import { isDeepStrictEqual } from 'node:util'
import type { Announced } from '../../model/kernel/live'
import type { LiveEvent } from '../../model/live-events'
import { Listener, lineOf, type Stream, write } from './listener'
import type { ChangedArea, News } from './news'
import { Presence, type PresenceReport } from './presence'

const TICK = 15_000
/** With more listeners than this, a change reaches them spread over a second, so that they don't all ask at once. */
const MANY = 50

/** People on one record who hear at once of each that comes, types or leaves. */
const MOST_TOLD = 30

interface Audience {
  /** the oldest first */
  streams: Set<Stream>
  listeners: Map<string, Listener>
  presence: Presence
}

/** The open live streams of all companies, and who has which record open. */
export class Streams {
  private readonly audiences = new Map<number, Audience>()
  private readonly ticking = setInterval(() => this.tick(), TICK).unref()
  /** Of the last event. It begins with the time, so that none from before a restart comes again. */
  private last = Date.now() * 1000
  /** what everybody was told; not known yet right after the start */
  private announced: Announced | null | undefined

  /** how many pages may be open at once, before the oldest rest */
  constructor(private readonly most = { ofPerson: 20, ofCompany: 20_000 }) {}

  /** `heard` is the number of the last event that the page knows. */
  add(company: number, stream: Stream, heard?: number) {
    const audience = this.audienceOf(company)
    const { streams, listeners } = audience
    const listener = listeners.get(stream.person) ?? new Listener(this.last)
    listeners.set(stream.person, listener)
    streams.add(stream)
    listener.streams.add(stream)
    stream.out.on('close', () => leave(audience, stream))
    if (listener.streams.size > this.most.ofPerson) rest(audience, listener.streams)
    if (streams.size > this.most.ofCompany) rest(audience, streams)

    const missed = heard === undefined ? undefined : listener.missedSince(heard, this.last)
    // No number before what was missed: the line may drop again in the middle of that.
    if (missed) for (const line of [lineOf({ t: 'hello' }), ...missed]) write(stream, line)
    else {
      const hello: LiveEvent = { t: 'hello', ...(heard !== undefined && { missed: true }) }
      write(stream, numbered(JSON.stringify(hello), this.last))
    }
    // it may have changed while the page wasn't listening
    if (this.announced !== undefined) send(stream, { t: 'announcement', announcement: this.announced })
  }

  /** The line itself goes to all pages of all companies, so that none has to ask for it. */
  announce(announcement: Announced | null) {
    if (isDeepStrictEqual(announcement, this.announced)) return
    this.announced = announcement
    this.sendAll({ t: 'announcement', announcement })
  }

  spread({ company, areas, events, ended }: News) {
    const audience = this.audiences.get(company)
    if (!audience) return
    const { streams, listeners } = audience
    for (const [event, people] of events) {
      const line = numbered(event, ++this.last)
      for (const person of people) listeners.get(person)?.hear(this.last, line)
    }
    if (areas.length) for (const stream of streams) tellChanges(stream, areas, streams.size > MANY)
    if (ended.size) for (const stream of streams) if (ended.has(stream.session)) stream.out.end()
  }

  /** Notes a report of presence, tells the others on that record, and answers who they are. */
  meet(company: number, report: PresenceReport, now: number) {
    const { listeners, presence } = this.audienceOf(company)
    const { key, person } = report
    presence.report(report, now)
    const others = presence.others(key, person.id, now)
    // of more they hear with their next report: to tell each of thousands of all others would keep everybody waiting
    if (others.length <= MOST_TOLD)
      for (const { id } of others)
        for (const stream of listeners.get(id)?.streams ?? [])
          send(stream, { t: 'presence', key, people: presence.others(key, id, now) })
    return { people: others }
  }

  close() {
    clearInterval(this.ticking)
    for (const { streams } of this.audiences.values()) for (const { out } of streams) out.end()
  }

  private audienceOf(company: number) {
    const audience = this.audiences.get(company) ?? {
      streams: new Set(),
      listeners: new Map(),
      presence: new Presence(),
    }
    this.audiences.set(company, audience)
    return audience
  }

  private sendAll(event: LiveEvent) {
    const line = lineOf(event)
    for (const { streams } of this.audiences.values()) for (const stream of streams) write(stream, line)
  }

  private tick() {
    this.sendAll({ t: 'tick' })
    for (const [company, { listeners }] of this.audiences) {
      for (const [person, listener] of listeners) if (listener.isGone()) listeners.delete(person)
      if (!listeners.size) this.audiences.delete(company)
    }
  }
}

export const send = (stream: Pick<Stream, 'out'>, event: LiveEvent) => write(stream, lineOf(event))

/** Tells a page of the changes that concern its reader: at once, or within a second together with what follows. */
function tellChanges(stream: Stream, areas: ChangedArea[], spread: boolean) {
  const changed = areas.filter(({ people }) => !people || people.has(stream.person))
  if (!changed.length) return
  const isWaiting = stream.changed
  stream.changed = {
    ...stream.changed,
    ...Object.fromEntries(changed.map(({ name, version }) => [name, version])),
  }
  if (isWaiting) return
  const tell = () => {
    const v = stream.changed ?? {}
    stream.changed = undefined
    send(stream, { t: 'changed', v, areas: Object.keys(v) })
  }
  if (spread) setTimeout(tell, Math.random() * 1000)
  else tell()
}

/** Lets the page that was opened first rest, until somebody looks at it again. */
function rest(audience: Audience, [oldest]: Set<Stream>) {
  if (!oldest) return
  send(oldest, { t: 'full' })
  oldest.out.end()
  leave(audience, oldest)
}

function leave({ streams, listeners }: Audience, stream: Stream) {
  streams.delete(stream)
  listeners.get(stream.person)?.leave(stream)
}

/** Events come as text from the process that made them; the number goes in front. */
const numbered = (event: string, n: number) => `data: {"n":${n},${event.slice(1)}\n\n`
