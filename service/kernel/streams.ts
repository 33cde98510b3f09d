import type { ServerResponse } from 'node:http'
import type { LiveEvent } from '../../model/kernel/live'
import type { News } from './news'
import { Presence, type PresenceReport } from './presence'

interface Stream {
  session: string
  person: string
  out: ServerResponse
}

const TICK = 15_000
/** With more listeners than this, a change reaches them spread over a second, so that they don't all ask at once. */
const MANY = 50

/** The open live streams of all companies, and who has which record open. */
export class Streams {
  private readonly companies = new Map<number, Set<Stream>>()
  private readonly presence = new Map<number, Presence>()
  private readonly ticking = setInterval(() => this.tick(), TICK).unref()

  add(company: number, stream: Stream) {
    const streams = this.companies.get(company) ?? new Set()
    this.companies.set(company, streams.add(stream))
    stream.out.on('close', () => {
      streams.delete(stream)
      if (!streams.size) this.companies.delete(company)
    })
  }

  spread({ company, areas, versions, bells, ended }: News) {
    const streams = [...(this.companies.get(company) ?? [])]
    for (const stream of streams) {
      if (ended.includes(stream.session)) stream.out.end()
      else if (bells.includes(stream.person)) send(stream, { t: 'bell' })
    }
    if (!areas.length) return
    const event: LiveEvent = { t: 'changed', v: versions, areas }
    if (streams.length <= MANY) for (const stream of streams) send(stream, event)
    else for (const stream of streams) setTimeout(() => send(stream, event), Math.random() * 1000)
  }

  /** Notes a report of presence, tells the others on that record, and answers who they are. */
  meet(company: number, report: PresenceReport, now: number) {
    const presence = this.presence.get(company) ?? new Presence()
    this.presence.set(company, presence)
    presence.report(report, now)
    for (const stream of this.companies.get(company) ?? [])
      if (stream.person !== report.person.id && presence.has(report.key, stream.person, now))
        send(stream, {
          t: 'presence',
          key: report.key,
          people: presence.others(report.key, stream.person, now),
        })
    return { people: presence.others(report.key, report.person.id, now) }
  }

  close() {
    clearInterval(this.ticking)
    for (const streams of this.companies.values()) for (const stream of streams) stream.out.end()
  }

  private tick() {
    for (const streams of this.companies.values()) for (const stream of streams) send(stream, { t: 'tick' })
  }
}

export function send({ out }: Pick<Stream, 'out'>, event: LiveEvent) {
  if (!out.writableEnded) out.write(`data: ${JSON.stringify(event)}\n\n`)
}
