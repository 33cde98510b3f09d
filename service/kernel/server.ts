import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import { isApplyPath } from '../../model/careers/site-pages'
import { type RpcAnswer, type RpcEnvelope, WRITTEN } from '../../model/rpc'
import { admission } from './admission'
import { Alarm } from './alarm'
import { crewAsker } from './ask-crew'
import { envelopeOf, passOver, takeCall, takeLittle, takeQuestion, unwrapped } from './body'
import { isCell } from './cell-door'
import { CELL_DOOR } from './cells'
import { clientFiles, webBuild } from './client-files'
import { Counts } from './counts'
import type { Crew } from './crew'
import { sendWithContent } from './files/send-with-content'
import { storedFiles } from './files/serve-file'
import { formerParts } from './former-parts'
import { letGo } from './held-calls'
import {
  answerNothing,
  jsonStream,
  LONGEST_PAUSE,
  type Route,
  sendJson,
  sendJsonText,
  sendPlainPage,
  whenGone,
} from './http'
import { companyOf } from './ids'
import { KnownSites } from './known-sites'
import { Lanes } from './lanes'
import { hasTurn } from './line'
import { report } from './log'
import type { ModuleSet } from './module'
import type { News } from './news'
import { Outlines } from './outlines'
import { outsideDoors, sendNotSent, statusOf } from './outside-doors'
import { admitPhoneApp, answerPreflight } from './phone-origins'
import { contentPolicy } from './policy'
import { publicPages } from './public-pages'
import { answerTo } from './receive'
import { AWAY, Refusal } from './refusal'
import { RefusedBuilds } from './refused-builds'
import { movesOldPages, releaseRoutes, requiredRelease } from './releases'
import { senderReader } from './sender'
import type { Settings } from './settings'
import { sitePages } from './site-pages'
import { Streams, send } from './streams'
import { Turns } from './turns'
import { Untaken } from './untaken'

interface ServerParts {
  crew: Crew
  modules: ModuleSet
  /** the built client's folder */
  client: string
  settings: Pick<Settings, 'data' | 'tiles' | 'origin' | 'proxies' | 'leastBuilds' | 'webGate' | 'cellKey'>
  now(): number
}

/** Takes requests in, hands the work to the crew, and tells the open pages what changed. */
export function createService({ crew, modules, client, settings, now }: ServerParts) {
  const { tiles, origin } = settings
  const senderOf = senderReader(settings.proxies)
  const streams = new Streams()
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
  const serveClient = clientFiles(client, policy, formerParts(settings.data))
  const serveSite = sitePages(crew, { client, policy, now, senderOf, sites, untaken })
  const serveStoredFile = storedFiles(crew, now, senderOf)
  const servePublicPage = publicPages(crew, now, senderOf)

  const { admit, admitLarge, admitCall, companyAsked } = admission({ crew, modules, sites, senderOf, now })
  const asked = { crew, modules, counts, untaken, senderOf, now, companyAsked, spread, announce }
  const { askFor, askInParts, givenUp } = crewAsker(asked)
  const doors = outsideDoors({
    ...{ modules, origin, senderOf, turns, untaken },
    ...{ admit, admitCall, askFor, askInParts },
  })

  const routes: Record<string, Route> = {
    'POST /api': answerCall,
    'POST /api/client-errors': noteClientError,
    'POST /live/stream': openStream,
    ...(settings.cellKey && { [`POST ${CELL_DOOR}`]: answerCell }),
    ...Object.fromEntries([...modules.streams].map(path => [`POST ${path}`, answerStream])),
    ...Object.fromEntries([...modules.standards.keys()].map(address => [address, doors.answerProgram])),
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
      sendFault(request, response, path, error)
    } finally {
      letGo(request)
    }
  })

  // a proxy that sends a call on a line just as that is closed loses it: it closes lines itself, after two minutes at most
  server.keepAliveTimeout = 125_000

  return { server, alarm, outlines, spread, announce, close }

  function routeOf(method = '', path: string): Route {
    const isGet = method === 'GET' || method === 'HEAD'
    const route = routes[`${isGet ? 'GET' : method} ${path}`]
    if (route) return route
    // programs try other ways first, and take any answer but this for one
    if (modules.standards.has(`POST ${path}`)) return answerOnlyPost
    if (isGet && path.startsWith('/f/')) return serveStoredFile
    if (isGet && isApplyPath(path)) return serveSite
    if (isGet && modules.comesBack.has(path.slice(1))) return doors.sendOn
    if (isGet && isForServices(path)) return doors.answerFeed
    if (isGet) return modules.publicPages.has(path.split('/')[1] ?? '') ? servePublicPage : serveClient
    if (method === 'POST' && isForServices(path)) return doors.takeFromService
    if (method === 'POST' && isFromPage(path)) return doors.takeFromPage
    return method === 'OPTIONS' ? answerPreflight : answerNothing
  }

  /** In the way in which whoever asks there understands it. */
  function sendFault({ method }: IncomingMessage, response: ServerResponse, path: string, error: unknown) {
    if (response.headersSent) return response.destroy()
    const isPost = method === 'POST'
    const answer = answerTo(error)
    if (isPost && isFromPage(path)) return sendNotSent(response, answer)
    if (!isPost && !isForServices(path))
      return error instanceof Refusal && error.code === AWAY
        ? sendPlainPage(response, 503, 'Not available right now', error.message)
        : sendPlainPage(response, 500, 'Something went wrong on our side', 'Try again in a moment.')
    const readsStatus = isForServices(path) || modules.standards.has(`POST ${path}`)
    sendJson(response, readsStatus ? statusOf(answer) : modules.streams.has(path) ? 400 : 200, answer)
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

  function isFromPage(path: string) {
    return modules.pageForms.has(path.split('/')[1] ?? '')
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
      await askInParts(request, envelope, { hear, gone })
      if (!response.headersSent) response.writeHead(200, EVENT_STREAM)
      response.end()
    } finally {
      endTurn?.()
      clearTimeout(tooLong)
      clearInterval(sign)
    }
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
/** What an answer in parts costs is known at its end: many at once would go far beyond what somebody may spend. */
const STREAMS_AT_ONCE = 3

const ANNOUNCED_ANEW = 60_000

const LONGEST_ANSWER = 600_000
const SIGN_OF_LIFE = 15_000
const LONGEST_DOWNLOAD = 3_600_000

/** What a stopping service gives the calls it is answering. */
const LAST_ANSWERS = 3_000

function answerOnlyPost(_request: IncomingMessage, response: ServerResponse) {
  response.writeHead(405, { allow: 'POST' }).end()
}

const EVENT_STREAM = {
  'content-type': 'text/event-stream',
  'cache-control': 'no-store',
  'x-accel-buffering': 'no',
}

const isForServices = (path: string) => path.startsWith('/in/')

const OUTDATED = 'This version of VexoKX has been replaced. Update to keep using it.'
