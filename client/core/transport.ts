import { type RpcAnswer, type RpcEnvelope, WRITTEN } from '../../model/rpc'
import { appHeaders } from './app-headers'
import { forceUpdate } from './forced-update'
import { markReachable, markUnreachable } from './net-state'
import { parseSent, SERVICE_ORIGIN } from './service-origin'
import { noteWebBuild } from './web-build'

// What is sent while the page closes has to outlive it; a page that Back brings to life again is an ordinary one.
let closing = false
for (const event of ['pagehide', 'pageshow'])
  addEventListener(event, ({ type }) => (closing = type === 'pagehide'), { capture: true })

/** Sends one envelope once. It never throws: no answer, or an unreadable one, takes the shape of a refusal. */
export async function send(envelope: RpcEnvelope, take = answerIn): Promise<RpcAnswer> {
  const body = JSON.stringify(envelope)
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), patienceFor(envelope, body))
  try {
    const headers = await appHeaders()
    const options = { method: 'POST', headers, body, keepalive: closing, signal: abort.signal }
    const response = await fetch(`${SERVICE_ORIGIN}/api`, options)
    noteWebBuild(response)
    const answer = await take(response)
    markReachable()
    return answer
  } catch {
    markUnreachable()
    return abort.signal.aborted ? { ...noAnswer(TOO_SLOW), timeout: true } : noAnswer(UNREACHABLE)
  } finally {
    clearTimeout(timer)
  }
}

/** Answered with a file of up to 15 MB, for which a phone on a slow line takes a minute. */
const OPEN_FILES = [
  ...['cosec.file', 'docs.open', 'documents.open', 'notices.file', 'sign.file', 'time.leave.file'],
  ...['warnings.file', 'apiKxFile'],
]

const SLOW_METHODS: Record<string, number> = {
  'acc.import.upload': 150_000,
  'acc.sort.run': 90_000,
  'payroll.approve': 90_000,
  'export.all': 3_600_000,
  ...Object.fromEntries(OPEN_FILES.map(name => [name, 150_000])),
}

function patienceFor({ fn, args }: RpcEnvelope, body: string) {
  return SLOW_METHODS[fn === 'legacy' ? String(args[0]) : fn] ?? (body.length > 262_144 ? 60_000 : 20_000)
}

const answerIn = async (response: Response) => read(await response.text(), response.status)

/** What the service wrote while it read, without what stands around it. One that was cut counts as no answer. */
export async function fileIn(response: Response): Promise<RpcAnswer> {
  const { start, end } = WRITTEN
  const answer = await response.blob()
  if ((await answer.slice(0, start.length).text()) !== start)
    return read(await answer.text(), response.status)
  if ((await answer.slice(-end.length).text()) !== end) throw new Error('The answer was cut')
  return { ok: true, data: answer.slice(start.length, -end.length, 'application/json') }
}

function read(text: string, status: number): RpcAnswer {
  let answer: RpcAnswer
  try {
    answer = parseSent(text)
  } catch {
    return status >= 500
      ? noAnswer(UNREACHABLE)
      : { ok: false, code: 'error', error: 'Something went wrong. Try again.' }
  }
  if (!answer.ok && answer.code === 'update') forceUpdate(answer.update, answer.error)
  return answer
}

const noAnswer = (error: string) => ({ ok: false, code: 'network', error }) as const

const UNREACHABLE = "Can't reach VexoKX right now. Check your connection and try again."
const TOO_SLOW = 'VexoKX is taking too long to answer. Check your connection and try again.'
