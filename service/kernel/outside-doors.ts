import type { IncomingMessage, ServerResponse } from 'node:http'
import {
  SECRET_BEGINS,
  SECRET_HEADER,
  type ServiceAnswer,
  type ServiceMessage,
} from '../../model/kernel/service-message'
import type { WrittenPage } from '../../model/kernel/written-page'
import type { RpcAnswer } from '../../model/rpc'
import type { admission } from './admission'
import { dataOf } from './answer-in-parts'
import type { crewAsker } from './ask-crew'
import { envelopeOf, type SentCall, TOO_LARGE, takeForm, takeMessage } from './body'
import { answerNothing, sendJson, sendPacked, sendPlainPage, sendWrittenPage, whenGone } from './http'
import { companyOf, hashOf } from './ids'
import type { ModuleSet } from './module'
import { answerTo } from './receive'
import { refuse, refuseStranger } from './refusal'
import type { SenderOf } from './sender'
import type { Turns } from './turns'
import type { Untaken } from './untaken'

type Parts = Pick<ReturnType<typeof admission>, 'admit' | 'admitCall'> &
  Pick<ReturnType<typeof crewAsker>, 'askFor' | 'askInParts'> & {
    modules: ModuleSet
    origin: string
    senderOf: SenderOf
    turns: Turns
    untaken: Untaken
  }

/** The ways in of whoever has no app of ours: other services, programs, calendars, and pages without scripts. */
export function outsideDoors({
  modules,
  origin,
  senderOf,
  turns,
  untaken,
  admit,
  admitCall,
  askFor,
  askInParts,
}: Parts) {
  return { sendOn, takeFromService, takeFromPage, answerFeed, answerProgram }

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
      await askInParts(request, envelope, { hear, gone }, { hasRoom: () => untaken.hasRoom(company) })
      untaken.add(company, answer.length, gone)
      return JSON.parse(answer) as ServiceAnswer
    } finally {
      endTurn()
    }
  }
}

/** Another service doesn't send again what is refused for good; a fault of ours, it does. */
export const statusOf = (answer: RpcAnswer) => (answer.ok ? 200 : (STATUS[answer.code] ?? 500))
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

export const sendNotSent = (response: ServerResponse, answer: RpcAnswer) =>
  sendPlainPage(response, statusOf(answer), "That wasn't sent", answer.ok ? '' : answer.error)
