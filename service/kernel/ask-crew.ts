import { randomUUID } from 'node:crypto'
import type { IncomingMessage } from 'node:http'
import type { Audience, Called } from './answer-in-parts'
import { envelopeOf, isLongToRead, type SentCall, unwrapped } from './body'
import type { Counts } from './counts'
import type { Crew, Where } from './crew'
import { isLarge } from './held-calls'
import { companyOf } from './ids'
import { type InnerMethod, linkOf, siteCallerOf } from './method'
import type { ModuleSet } from './module'
import type { News } from './news'
import type { Packed } from './packed'
import { refuse } from './refusal'
import type { SenderOf } from './sender'
import { visitorOf } from './site-pages'
import type { TaskResult } from './tasks'
import { LARGE, outside, type Taker, type Untaken } from './untaken'

interface Parts {
  crew: Crew
  modules: ModuleSet
  counts: Counts
  untaken: Untaken
  senderOf: SenderOf
  now(): number
  companyAsked(method: InnerMethod, envelope: SentCall): number | undefined
  spread(news: News[]): void
  announce(): void
}

interface Asking {
  inTalk?: boolean
  /** whoever asked is answered with the content of a file as it is read */
  joinsContent?: boolean
  gone?: AbortSignal
}

/** Gives each call to those of the crew whose work it is, and tells what came of it. */
export function crewAsker({
  crew,
  modules,
  counts,
  untaken,
  senderOf,
  now,
  companyAsked,
  spread,
  announce,
}: Parts) {
  return { askFor, askInParts, givenUp }

  /** Whatever a call waits for, before it reads or saves and after, is long: nobody's page or save waits for that. */
  async function askFor(
    request: IncomingMessage,
    envelope: SentCall,
    { inTalk = false, joinsContent = false, gone }: Asking = {},
  ) {
    const { fn } = unwrapped(envelope)
    const method = modules.methods.get(fn)
    const received = { envelope, sender: senderOf(request), now: now() }
    const leaving = givenUp(request, envelope, gone)
    const audience = leaving && { gone: leaving }
    const much = isLongToRead(envelope)
    if (!method || method.kind === 'outer') {
      const where = { reads: received.sender.ip, once: true, long: much || Boolean(method?.long), much }
      const reply = await told(crew.ask('answerCall', received, where, audience))
      if (method?.announces) void announce()
      return reply
    }
    const site = siteCallerOf(method)
    const company = companyAsked(method, envelope)
    // applicants' saves stand behind those of the people at work
    const saves = { changes: company, much, behind: site === 'candidate' }
    if (method.rehearses && !much) return told(crew.ask('answerCall', received, saves, audience))
    const long = much || Boolean(method.prepare || method.answer)
    const taker = site || linkOf(method) ? outside(company as number) : company
    if (method.kind === 'read') {
      const { oneByOne } = method
      const hasRoom = (isBegun: boolean) => !(oneByOne && isBegun) && untaken.hasRoom(taker, long, isBegun)
      const whose =
        site === 'visitor'
          ? visitorOf(company as number, received.sender)
          : // where everybody opens a large file at once, other papers begin between
            { reads: company, ...(long && { line: fn }), ...(oneByOne && { line: 'one by one' }) }
      const where = { ...whose, hasRoom, inTalk, long, much }
      const asked = { ...received, joinsContent }
      const reply = await told(crew.ask('answerCall', asked, where, audience), taker, gone)
      // many may be begun before the first of them is here
      if (reply.answer.length > LARGE && !untaken.hasRoom(taker))
        refuse('This is too much at once. Try again in a minute.', 'wait')
      return reply
    }
    if (!long) return told(crew.ask('answerCall', received, saves, audience))
    const { sender, now: at } = received
    const save = async (prepared: Packed) =>
      (await told(crew.ask('savePrepared', { ...prepared, sender, now: at }, saves))).answer
    const hasRoom = () => untaken.hasRoom(taker)
    const where = { reads: company, inTalk, long, much, once: !envelope.idem, hasRoom }
    const helpers = { save, ask: askerFor(request, envelope), ...audience }
    return told(crew.ask('answerPrepared', received, where, helpers), taker, gone)
  }

  /** Whoever hung up waits for nothing any more. A small save is done all the same: many a page closes right after one. */
  function givenUp(request: IncomingMessage, envelope: SentCall, gone: AbortSignal | undefined) {
    return modules.methods.get(unwrapped(envelope).fn)?.kind === 'read' || isLarge(request) ? gone : undefined
  }

  async function told(replying: Promise<TaskResult<'answerCall'>>, taker?: Taker, gone?: AbortSignal) {
    const { news, answer, counted, ...reply } = await replying
    spread(news)
    if (counted) counts.add(counted)
    if (gone) untaken.add(taker, answer.length + (reply.content ? ON_ITS_WAY : 0), gone)
    // a copy is one of plain bytes
    return { ...reply, answer: Buffer.from(answer.buffer, answer.byteOffset, answer.byteLength) }
  }

  /** Tells each part of an answer as soon as it's made. */
  async function askInParts(
    request: IncomingMessage,
    envelope: SentCall,
    { hear, gone }: Pick<Audience, 'hear' | 'gone'>,
    how: Pick<Where, 'hasRoom'> = {},
  ) {
    const received = { envelope, sender: senderOf(request), now: now() }
    const where = { reads: companyOf(envelope.t), inTalk: true, long: true, ...how }
    const ask = askerFor(request, envelope)
    spread(await crew.ask('answerInParts', received, where, { hear, gone, ask }))
  }

  /** What an answer needs done on its way, in the name of whoever asked for it. */
  function askerFor(request: IncomingMessage, { t, as, isApp }: SentCall) {
    return async (called: Called) => {
      const envelope = { ...envelopeOf({ t, as, ...called, idem: randomUUID() }), isApp }
      return (await askFor(request, envelope, { inTalk: true })).answer
    }
  }
}

/** Bytes of a file that lie here at a time, while it is read into its answer. */
const ON_ITS_WAY = 256 * 1024
