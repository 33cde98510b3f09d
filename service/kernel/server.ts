import { randomUUID } from 'node:crypto'
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import { isApplyPath } from '../../model/careers/site-pages'
import {
  SECRET_BEGINS,
  SECRET_HEADER,
  type ServiceAnswer,
  type ServiceMessage,
} from '../../model/kernel/service-message'
import type { WrittenPage } from '../../model/kernel/written-page'
import { type RpcAnswer, type RpcEnvelope, WRITTEN } from '../../model/rpc'
import { Alarm } from './alarm'
import { type Called, dataOf } from './answer-in-parts'
import {
  type CallStart,
  envelopeOf,
  isLongToRead,
  keyIn,
  passOver,
  type SentCall,
  TOO_LARGE,
  takeCall,
  takeForm,
  takeLittle,
  takeMessage,
  takeQuestion,
  unwrapped,
} from './body'
import { isCell } from './cell-door'
import { CELL_DOOR } from './cells'
import { clientFiles, webBuild } from './client-files'
import { Counts } from './counts'
import type { Crew } from './crew'
import { sendWithContent } from './files/send-with-content'
import { storedFiles } from './files/serve-file'
import { checkRoom, hold, isLarge, letGo } from './held-calls'
import {
  jsonStream,
  LONGEST_PAUSE,
  type Route,
  sendJson,
  sendJsonText,
  sendPacked,
  sendPlainPage,
  sendWrittenPage,
  whenGone,
} from './http'
import { companyOf, hashOf } from './ids'
import { KnownSites } from './known-sites'
import { Lanes } from './lanes'
import { hasTurn } from './line'
import { report } from './log'
import { type InnerMethod, linkOf, siteCallerOf } from './method'
import type { ModuleSet } from './module'
import type { News } from './news'
import { Outlines } from './outlines'
import type { Packed } from './packed'
import { admitPhoneApp, answerPreflight } from './phone-origins'
import { contentPolicy } from './policy'
import { publicPages } from './public-pages'
import { answerTo } from './receive'
import { Refusal, refuse, refuseStranger } from './refusal'
import { RefusedBuilds } from './refused-builds'
import { movesOldPages, releaseRoutes, requiredRelease } from './releases'
import { senderReader } from './sender'
import type { Settings } from './settings'
import { sitePages, visitorOf } from './site-pages'
import { Streams, send } from './streams'
import type { TaskResult } from './tasks'
import { Turns } from './turns'
import { LARGE, outside, type Taker, Untaken } from './untaken'

interface ServerParts {
  crew: Crew
  modules: ModuleSet
  /** the built client's folder */
  client: string
  settings: Pick<Settings, 'data' | 'tiles' | 'origin' | 'proxies' | 'leastBuilds' | 'webGate' | 'cellKey'>
  now(): number
}

interface Asking {
  inTalk?: boolean
  /** whoever asked is answered with the content of a file as it is read */
  joinsContent?: boolean
  gone?: AbortSignal
}

/** Takes requests in, hands the work to the crew, and tells the open pages what changed. */
export function createService({ crew, modules, client, settings, now }: ServerParts) {
  const { tiles, origin } = settings
  const senderOf = senderReader(settings.proxies)
  const streams = new Streams()
  /** sessions and private links that were good once; whether they still are is asked with each call */
  const known = new Set<string>()
  const sites = new KnownSites()
  const turns = new Turns(AT_ONCE)
  const streamTurns = new Turns(STREAMS_AT_ONCE)
  const untaken = new Untaken()
  const lanes = new Lanes({
    crew,
    now,
    spread,
    wakeBy: (company, at) => alarm.wakeBy(company, at),
  })
  const outlines = new Outlines(companies =>
    crew.ask('noteOutlines', { companies, now: now() }, { aside: true, longest: 600_000 }),
  )
  const counts = new Counts((company, counts) =>
    crew.ask('writeCounts', { company, counts, now: now() }, { changes: company }),
  )
  const refusedBuilds = new RefusedBuilds(refused =>
    crew.ask('noteRefusedBuilds', { refused, now: now() }, { aside: true }),
  )
  const alarm = new Alarm(now, company => lanes.wake(company))
  // also without anybody's doing, its last day ends
  const announcing = setInterval(announce, ANNOUNCED_ANEW).unref()
  const policy = contentPolicy(tiles)
  const serveClient = clientFiles(client, policy)
  const serveSite = sitePages(crew, { client, policy, now, senderOf, sites, untaken })
  const serveStoredFile = storedFiles(crew, now, senderOf)
  const servePublicPage = publicPages(crew, now, senderOf)

  const routes: Record<string, Route> = {
    'POST /api': answerCall,
    'POST /api/client-errors': noteClientError,
    'POST /live/stream': openStream,
    ...(settings.cellKey && { [`POST ${CELL_DOOR}`]: answerCell }),
    ...Object.fromEntries([...modules.streams].map(path => [`POST ${path}`, answerStream])),
    ...Object.fromEntries([...modules.standards.keys()].map(address => [address, answerProgram])),
    'GET /health': (_request, response) => sendJson(response, 200, { ok: true }),
    ...releaseRoutes(settings),
  }

  const server = createServer(async (request, response) => {
    if (!(await hasTurn(request, response))) return
    // What nobody reads, Node would let by in however small pieces. Browsers don't send any: they say how long a body is.
    if (request.headers['transfer-encoding'])
      response.once('finish', () => request.complete || request.destroy())
    const path = (request.url ?? '/').replace(/[?#].*/s, '')
    // whoever came once by https never comes without it again
    if (origin.startsWith('https:')) response.setHeader('strict-transport-security', 'max-age=31536000')
    try {
      admitPhoneApp(request, response)
      const update = request.method === 'POST' && requiredRelease(settings, request)
      if (update) {
        sendJson(response, 426, { ok: false, code: 'update', error: OUTDATED, update })
        const build = String(request.headers['x-vkx-app'])
        refusedBuilds.add({ build, ip: senderOf(request).ip })
      } else await routeOf(request.method, path)(request, response, path)
    } catch (error) {
      // whoever is refused while they send hears why at the end: a line that is cut looks like a lost one
      await passOver(request, senderOf(request).ip).catch(() => {})
      // Whoever hung up in the middle hears no answer; that is no fault.
      if (response.destroyed) return
      if (!(error instanceof Refusal)) report(`${request.method} ${path}`, error)
      if (response.headersSent) response.destroy()
      else if (request.method === 'POST' && isFromPage(path)) sendNotSent(response, answerTo(error))
      else if (request.method === 'POST' || isForServices(path))
        sendJson(
          response,
          isForServices(path) || modules.standards.has(`POST ${path}`)
            ? statusOf(answerTo(error))
            : modules.streams.has(path)
              ? 400
              : 200,
          answerTo(error),
        )
      else sendPlainPage(response, 500, 'Something went wrong on our side', 'Try again in a moment.')
    } finally {
      letGo(request)
    }
  })

  return { server, alarm, outlines, spread, announce, close }

  function routeOf(method = '', path: string): Route {
    const isGet = method === 'GET' || method === 'HEAD'
    const route = routes[`${isGet ? 'GET' : method} ${path}`]
    if (route) return route
    // programs try other ways first, and take any answer but this for one
    if (modules.standards.has(`POST ${path}`)) return answerOnlyPost
    if (isGet && path.startsWith('/f/')) return serveStoredFile
    if (isGet && isApplyPath(path)) return serveSite
    if (isGet && modules.comesBack.has(path.slice(1))) return sendOn
    if (isGet && isForServices(path)) return answerFeed
    if (isGet) return modules.publicPages.has(path.split('/')[1] ?? '') ? servePublicPage : serveClient
    if (method === 'POST' && isForServices(path)) return takeFromService
    if (method === 'POST' && isFromPage(path)) return takeFromPage
    return method === 'OPTIONS' ? answerPreflight : answerNothing
  }

  async function answerCall(request: IncomingMessage, response: ServerResponse) {
    const { ip } = senderOf(request)
    const build = movesOldPages(settings) && webBuild(client)
    if (build) response.setHeader('x-vkx-web', build)
    const envelope = await takeCall(request, ip, start => admitLarge(start, ip))
    await admitCall(request, envelope)
    const gone = whenGone(response)
    const endTurn = envelope.t ? await turns.take(envelope.t, givenUp(request, envelope, gone)) : undefined
    try {
      const { answer, meeting, content } = await askFor(request, envelope, { gone, joinsContent: true })
      if (isWritten(envelope)) await write(response, envelope, answer)
      else if (content)
        await sendWithContent(response, { answer, content, who: companyOf(envelope.t) ?? 0, gone })
      else if (meeting)
        sendJson(response, 200, { ok: true, data: streams.meet(meeting.company, meeting.report, now()) })
      else sendJsonText(response, 200, answer)
    } finally {
      // an answer is held until the last of it has left
      if (response.closed) endTurn?.()
      else if (endTurn) response.once('close', endTurn)
    }
  }

  function sendOn(request: IncomingMessage, response: ServerResponse, path: string) {
    const { searchParams } = new URL(request.url ?? '/', origin)
    const location = modules.comesBack.get(path.slice(1))?.(origin, searchParams) ?? origin
    response.writeHead(302, { location, 'cache-control': 'no-store', 'referrer-policy': 'no-referrer' }).end()
  }

  /** By its status the other service knows whether to send it again. */
  async function takeFromService(request: IncomingMessage, response: ServerResponse, path: string) {
    const { ip } = senderOf(request)
    const [, folder = '', name = '', last = ''] = path.split('/')
    const fn = modules.incoming.get(`${folder}/${name}`)
    if (!fn) return answerNothing(request, response)
    const secret = request.headers[SECRET_HEADER.toLowerCase()]
    const key = typeof secret === 'string' ? secret.replace(SECRET_BEGINS, '') : last
    const message: ServiceMessage = await takeMessage(request, ip, () => admit({ t: '', fn, key }, ip))
    if (key !== last) message.asks = last
    const envelope = envelopeOf({ fn, args: [key, message] })
    await admitCall(request, envelope)
    const { answer: written } = await askFor(request, envelope, { gone: whenGone(response) })
    const answer: RpcAnswer = JSON.parse(String(written))
    sendJson(response, statusOf(answer), answer)
  }

  /** Whoever sends it has nothing but a browser, so they see a page whatever happens. A form that is sent twice counts once. */
  async function takeFromPage(request: IncomingMessage, response: ServerResponse, path: string) {
    const { ip } = senderOf(request)
    const [, name = '', key = ''] = path.split('/')
    const { body, fields } = await takeForm(request, ip)
    const envelope = envelopeOf({
      fn: modules.pageForms.get(name),
      args: [key, fields],
      idem: hashOf(body),
    })
    await admitCall(request, envelope)
    const answer: RpcAnswer = JSON.parse(String((await askFor(request, envelope)).answer))
    if (answer.ok) sendWrittenPage(response, answer.data as WrittenPage)
    else sendNotSent(response, answer)
  }

  function isFromPage(path: string) {
    return modules.pageForms.has(path.split('/')[1] ?? '')
  }

  /** For programs that look there again and again; whoever has no key finds nothing. */
  async function answerFeed(request: IncomingMessage, response: ServerResponse, path: string) {
    const [, folder = '', name = '', last = ''] = path.split('/')
    const fn = modules.feeds.get(`${folder}/${name}`)
    if (!fn) return answerNothing(request, response)
    const envelope = envelopeOf({ fn, args: [last.replace(/\.ics$/, '')] })
    await admitCall(request, envelope)
    const { answer } = await askFor(request, envelope, { gone: whenGone(response) })
    const calendar = dataOf<string>(answer)
    sendPacked(response, 200, calendar, {
      'content-type': 'text/calendar; charset=utf-8',
      'cache-control': 'no-store',
    })
  }

  /** A program reads status and headers before anything else, so they are its standard's, also where it's refused. */
  async function answerProgram(request: IncomingMessage, response: ServerResponse, path: string) {
    const { ip } = senderOf(request)
    const fn = modules.standards.get(`${request.method === 'HEAD' ? 'GET' : request.method} ${path}`) ?? ''
    const [, t = ''] = /^Bearer ([\w.]+)$/i.exec(request.headers.authorization ?? '') ?? []
    try {
      const isOpen = modules.methods.get(fn)?.kind === 'outer'
      if (!isOpen && !t) refuseStranger()
      const start = { t: isOpen ? '' : t, fn, key: '', isApp: !isOpen }
      const message: ServiceMessage = await takeMessage(request, ip, async () =>
        isOpen ? refuse(TOO_LARGE) : admit(start, ip),
      )
      const [, query] = request.url?.split('?') ?? []
      if (query) message.asks = query
      const envelope = { ...envelopeOf({ t: start.t, fn, args: [message] }), isApp: !isOpen }
      const answer = isOpen
        ? dataOf<ServiceAnswer>((await askFor(request, envelope)).answer)
        : await answerApp(request, response, envelope)
      response.writeHead(answer.status, { 'cache-control': 'no-store', ...answer.headers }).end(answer.body)
    } catch (error) {
      const metadata = `resource_metadata="${origin}/.well-known/oauth-protected-resource${path}"`
      if (statusOf(answerTo(error)) === 401)
        response.setHeader('www-authenticate', `Bearer ${t && 'error="invalid_token", '}${metadata}`)
      throw error
    }
  }

  async function answerApp(request: IncomingMessage, response: ServerResponse, envelope: SentCall) {
    await admitCall(request, envelope)
    const gone = whenGone(response)
    const company = companyOf(envelope.t)
    const endTurn = await turns.take(envelope.t, gone)
    try {
      let answer = ''
      const hear = (part: string) => {
        answer = part
      }
      const received = { envelope, sender: senderOf(request), now: now() }
      const where = { reads: company, inTalk: true, long: true, hasRoom: () => untaken.hasRoom(company) }
      const ask = askerFor(request, envelope)
      spread(await crew.ask('answerInParts', received, where, { hear, gone, ask }))
      untaken.add(company, answer.length, gone)
      return JSON.parse(answer) as ServiceAnswer
    } finally {
      endTurn()
    }
  }

  function isWritten(envelope: RpcEnvelope) {
    const method = modules.methods.get(unwrapped(envelope).fn)
    return method && method.kind !== 'outer' && method.write
  }

  /** Whoever reads slowly keeps nobody waiting. An answer that breaks off lacks its end. */
  async function write(response: ServerResponse, envelope: RpcEnvelope, begun: Buffer) {
    const answer = JSON.parse(String(begun)) as RpcAnswer
    if (!answer.ok) return sendJson(response, 200, answer)
    const company = companyOf(envelope.t) as number
    const gone = whenGone(response)
    response.setTimeout(LONGEST_PAUSE, () => response.destroy())
    const tooLong = setTimeout(() => response.destroy(), LONGEST_DOWNLOAD)
    const out = jsonStream(response, gone)
    try {
      await out.write(WRITTEN.start)
      const order = { company, now: now(), fn: unwrapped(envelope).fn, data: answer.data }
      const where = { reads: company, aside: true }
      await crew.ask('writeAnswer', order, where, { hear: out.write, gone })
      await out.write(WRITTEN.end)
      out.end()
    } finally {
      clearTimeout(tooLong)
    }
  }

  async function answerStream(request: IncomingMessage, response: ServerResponse, path: string) {
    const { ip } = senderOf(request)
    const envelope = await takeQuestion(request, ip, path, start => admit(start, ip))
    await admitCall(request, envelope)
    const gone = whenGone(response)
    const endTurn = envelope.t ? await streamTurns.take(envelope.t, gone) : undefined
    // Broken off, not ended: the page must not take half an answer for a whole one.
    const tooLong = setTimeout(() => response.destroy(), LONGEST_ANSWER)
    const hear = (event: string) => {
      if (!response.headersSent) response.writeHead(200, EVENT_STREAM)
      response.write(`data: ${event}\n\n`)
    }
    // whoever hears nothing at all for long takes the line for dead
    const sign = setInterval(() => response.headersSent && response.write(':\n\n'), SIGN_OF_LIFE)
    try {
      const received = { envelope, sender: senderOf(request), now: now() }
      const where = { reads: companyOf(envelope.t), inTalk: true, long: true }
      const ask = askerFor(request, envelope)
      spread(await crew.ask('answerInParts', received, where, { hear, gone, ask }))
      if (!response.headersSent) response.writeHead(200, EVENT_STREAM)
      response.end()
    } finally {
      endTurn?.()
      clearTimeout(tooLong)
      clearInterval(sign)
    }
  }

  /** What an answer needs done on its way, in the name of whoever asked for it. */
  function askerFor(request: IncomingMessage, { t, as, isApp }: SentCall) {
    return async (called: Called) => {
      const envelope = { ...envelopeOf({ t, as, ...called, idem: randomUUID() }), isApp }
      return (await askFor(request, envelope, { inTalk: true })).answer
    }
  }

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
      const hasRoom = (isBegun: boolean) => untaken.hasRoom(taker, long, isBegun)
      const whose =
        site === 'visitor'
          ? visitorOf(company as number, received.sender)
          : // where everybody opens a large file at once, other papers begin between
            { reads: company, ...(long && { line: fn }) }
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

  /** From here on a call counts for its company. Small ones of those who work there have room beside all others. */
  async function admitCall(request: IncomingMessage, envelope: SentCall) {
    const method = modules.methods.get(unwrapped(envelope).fn)
    if (method && method.kind !== 'outer') {
      await meetCaller(method, envelope, senderOf(request).ip)
      const company = companyAsked(method, envelope) as number
      const site = siteCallerOf(method)
      if (linkOf(method) || site === 'candidate') hold(request, outside(company))
      else if (!site) hold(request, isLarge(request) ? company : `at work in ${company}`)
    }
    checkRoom(request)
  }

  /** Anybody can name any company: until we know a session or link, what it asks is the work of whoever sends it. */
  async function meetCaller(method: InnerMethod, envelope: SentCall, ip: string) {
    const { fn, args } = unwrapped(envelope)
    const key = keyIn(args)
    const site = siteCallerOf(method)
    const token = linkOf(method) ? key : envelope.t
    const isOfStranger = site === 'visitor'
    if ((!site || sites.companyOf(key)) && (isOfStranger || known.has(token))) return
    const company = await admit({ t: envelope.t, fn, key, isApp: envelope.isApp }, ip)
    if (site) sites.add(key, company)
    if (isOfStranger) return
    if (known.size === MOST_KNOWN) known.clear()
    known.add(token)
  }

  function companyAsked(method: InnerMethod, envelope: SentCall) {
    const key = keyIn(unwrapped(envelope).args)
    return siteCallerOf(method) ? sites.companyOf(key) : companyOf(linkOf(method) ? key : envelope.t)
  }

  /** Whoever only looks at a careers site has nothing large to send. */
  function admitLarge(start: CallStart, ip: string) {
    const method = modules.methods.get(start.fn)
    if (method && method.kind !== 'outer' && siteCallerOf(method) === 'visitor') refuse(TOO_LARGE)
    return admit(start, ip)
  }

  function admit(start: CallStart, ip: string) {
    return crew.ask('admit', { ...start, now: now() }, { reads: ip })
  }

  async function openStream(request: IncomingMessage, response: ServerResponse, path: string) {
    const { ip } = senderOf(request)
    const { heard, ...question } = await takeLittle(request, ip)
    const { t } = envelopeOf({ ...question, fn: path })
    const opened = await crew.ask('openStream', { t, now: now() }, { reads: ip }).catch(error => {
      if (error instanceof Refusal && error.code === 'auth') return undefined
      throw error
    })
    // a page that hung up meanwhile would count as open for ever
    if (response.destroyed) return
    if (!opened) return sendJson(response, 401, { ok: false, code: 'auth', error: 'Please sign in.' })
    response.writeHead(200, EVENT_STREAM)
    const { company, ...reader } = opened
    const stream = { ...reader, out: response }
    streams.add(company, stream, typeof heard === 'number' ? heard : undefined)
    // Asked only now: what changes from here on is heard on the stream, also that the session ends.
    const asked = { company, session: stream.session, now: now() }
    const v = await crew.ask('areaVersions', asked, { reads: company })
    if (v) send(stream, { t: 'v', v })
    else response.end()
  }

  /** Whoever isn't a cell finds nothing there. */
  async function answerCell(request: IncomingMessage, response: ServerResponse) {
    if (!isCell(settings.cellKey ?? '', request.headers.authorization))
      return answerNothing(request, response)
    const { ip } = senderOf(request)
    const { name, asked } = await takeLittle(request, ip)
    const { answer, news } = await crew.ask(
      'answerCell',
      { name, asked, now: now() },
      { reads: ip, once: true },
    )
    spread(news)
    sendJson(response, 200, answer)
  }

  async function noteClientError(request: IncomingMessage, response: ServerResponse) {
    const body = await takeLittle(request, senderOf(request).ip)
    const { ip } = senderOf(request)
    await crew.ask('noteClientError', { body, ip, now: now() }, { reads: ip, once: true })
    response.writeHead(204).end()
  }

  function spread(news: News[]) {
    for (const one of news) {
      streams.spread(one)
      alarm.set(one.company, one.due)
      if (one.isOutlined) outlines.mark(one.company)
    }
  }

  /** Tells open pages the line for everybody, where that has changed. */
  async function announce() {
    await crew.ask('announcement', { now: now() }).then(
      announcement => streams.announce(announcement),
      error => report('what everybody is told', error),
    )
  }

  async function close() {
    clearInterval(announcing)
    alarm.stop()
    outlines.stop()
    lanes.close()
    streams.close()
    const closed = new Promise(resolve => server.close(resolve))
    // browsers hold connections ready that never ask anything: only what is under way is waited for
    const hangUp = setTimeout(() => server.closeAllConnections(), LAST_ANSWERS)
    await closed
    clearTimeout(hangUp)
    await Promise.all([counts.stop(), refusedBuilds.stop()])
    await crew.close()
  }
}

/** Pages ask for less at once; each answer may hold a file until it has left. */
const AT_ONCE = 12
/** Bytes of a file that lie here at a time, while it is read into its answer. */
const ON_ITS_WAY = 256 * 1024
/** Sessions and links; beyond that each is asked about once more. */
const MOST_KNOWN = 100_000

/** What an answer in parts costs is known at its end: many at once would go far beyond what somebody may spend. */
const STREAMS_AT_ONCE = 3

const ANNOUNCED_ANEW = 60_000

const LONGEST_ANSWER = 600_000
const SIGN_OF_LIFE = 15_000
const LONGEST_DOWNLOAD = 3_600_000

/** What a stopping service gives the calls it is answering. */
const LAST_ANSWERS = 3_000

function answerNothing(_request: IncomingMessage, response: ServerResponse) {
  sendJson(response, 404, { ok: false, code: 'notfound', error: 'There is nothing at this address.' })
}

function answerOnlyPost(_request: IncomingMessage, response: ServerResponse) {
  response.writeHead(405, { allow: 'POST' }).end()
}

const EVENT_STREAM = {
  'content-type': 'text/event-stream',
  'cache-control': 'no-store',
  'x-accel-buffering': 'no',
}

const isForServices = (path: string) => path.startsWith('/in/')

/** Another service doesn't send again what is refused for good; a fault of ours, it does. */
const statusOf = (answer: RpcAnswer) => (answer.ok ? 200 : (STATUS[answer.code] ?? 500))
const STATUS: Record<string, number> = {
  invalid: 400,
  auth: 401,
  closed: 403,
  forbidden: 403,
  expired: 404,
  notfound: 404,
  wait: 429,
  paused: 503,
  away: 503,
}

const sendNotSent = (response: ServerResponse, answer: RpcAnswer) =>
  sendPlainPage(response, statusOf(answer), "That wasn't sent", answer.ok ? '' : answer.error)

const OUTDATED = 'This version of VexoKX has been replaced. Update to keep using it.'
