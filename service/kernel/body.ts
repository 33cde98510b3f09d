import type { IncomingMessage } from 'node:http'
import type { ServiceMessage } from '../../model/kernel/service-message'
import type { RpcEnvelope } from '../../model/rpc'
import { checkRoom, hold, holdMore, letGo } from './held-calls'
import { turnToSend } from './piece-by-piece'
import { refuse } from './refusal'

/** A file of 24 MB, which is a third longer as text. */
const MOST = 32 * 1024 * 1024
/**
 * From anybody, and all that is read on the thread that serves everybody. The longest that honest people send without
 * a session or a private link is the report of a fault: 4,500 letters, three bytes each in Bangla.
 */
const LITTLE = 16 * 1024
/** A question takes along a page's text or a chart of 10,000 rows. */
const LONGEST_QUESTION = 1024 * 1024
/** The transcript of an hour's call. */
const LONGEST_MESSAGE = 2 * 1024 * 1024
/** Whoever checks in waits for nobody else's files. */
const SMALL = 64 * 1024
/** A part of a file, as text: what is longer is long to read, wherever it goes. */
const PART = 300 * 1024
/** Bytes beside the texts of a call, which are what takes time to read and check. Of 1,000 rows with ten fields each, about twice this. */
const FEW_MARKS = 32 * 1024
/** A text of 20,000 paragraphs, or 10,000 people with a few words on each. */
const MOST_MARKS = 512 * 1024
/** The salaries of 20,000 people, with 40 figures each. */
const MOST_MARKS_IN_ROWS = 10 * 1024 * 1024
/** Milliseconds in which nothing comes of a large call; what it took is for others then. */
const LONGEST_PAUSE = 20_000
/** Of a body. The smallest packets of a slow line hold 500 bytes; only where these are many do they keep the thread busy. */
const MANY_PIECES = 100
const LEAST_PIECE = 100

/** How a call begins: whose it is, what it asks for, and the key of a private link where that is the first argument. */
export interface CallStart {
  t: string
  fn: string
  key: string
  isApp?: boolean | undefined
}

/** Answers whose company it is. */
type Admit = (start: CallStart) => Promise<number>

/** A call on its way to the thread that answers it. */
export interface SentCall extends RpcEnvelope {
  /** all of a large one in the pieces in which it came; beside it stands only how it begins */
  unread?: Uint8Array[]
  /** `t` is the key of an outside app that acts for somebody; no body of a call can say so */
  isApp?: boolean | undefined
}

/** Takes in a little JSON, from anybody. */
export async function takeLittle(request: IncomingMessage, ip: string) {
  const body = Buffer.concat(await takeIn(request, ip, LITTLE))
  checkRoom(request)
  return readJson(body)
}

/** Takes in what somebody sends from a page that needs no script. */
export async function takeForm(request: IncomingMessage, ip: string) {
  const body = Buffer.concat(await takeIn(request, ip, LITTLE)).toString('utf8')
  return { body, fields: Object.fromEntries(new URLSearchParams(body)) }
}

/** Takes in what another service sends to an address of ours, as it came. */
export async function takeMessage(request: IncomingMessage, ip: string, admit: () => Promise<number>) {
  if (Number(request.headers['content-length']) > LONGEST_MESSAGE) refuse(TOO_LARGE)
  const body = Buffer.concat(await takeIn(request, ip, LITTLE, admit))
  if (body.length > LONGEST_MESSAGE) refuse(TOO_LARGE)
  // as a text with a single letter of Bangla it takes twice as much
  holdMore(request, body.length)
  const headers = Object.entries(request.headers).flatMap(([name, value]) =>
    typeof value === 'string' ? [[name, value] as const] : [],
  )
  return { body: body.toString('utf8'), headers: Object.fromEntries(headers) } satisfies ServiceMessage
}

/** Takes in a call to `/api`. A large one comes in only once `admit` knew who sends it. */
export async function takeCall(request: IncomingMessage, ip: string, admit: Admit): Promise<SentCall> {
  let start = undefined as CallStart | undefined
  const unread = await takeIn(request, ip, LITTLE, begun => {
    start = startOf(begun)
    return admit(start)
  })
  if (!start) return envelopeOf(readJson(Buffer.concat(unread)))
  return { t: start.t, fn: start.fn, args: [start.key], unread }
}

/** Takes in what is asked of an address that answers in parts. */
export async function takeQuestion(
  request: IncomingMessage,
  ip: string,
  path: string,
  admit: Admit,
): Promise<SentCall> {
  const body = Buffer.concat(await takeIn(request, ip, LONGEST_QUESTION))
  if (body.length <= LITTLE) return questionOf(path, readJson(body))
  const [, t, as] =
    /^\s*\{\s*"t"\s*:\s*"([^"\\]*)"(?:\s*,\s*"as"\s*:\s*"([^"\\]*)")?/.exec(
      body.subarray(0, 1000).toString('utf8'),
    ) ??
    // older phone apps name it last
    /"t"\s*:\s*"([^"\\]*)"(?:\s*,\s*"as"\s*:\s*"([^"\\]*)")?\s*\}\s*$/.exec(
      body.subarray(-1000).toString('utf8'),
    ) ??
    refuse(TOO_LARGE)
  await admit({ t: t as string, fn: path, key: '' })
  return { t: t as string, fn: path, args: [], ...(as && { as }), unread: [body] }
}

/** Whether a call takes long to read and check, so that no short read and nobody's save may wait for that. */
export const isLongToRead = (call: SentCall) =>
  call.unread !== undefined && (sizeOf(call) > PART || hasMoreMarks(Buffer.concat(call.unread), FEW_MARKS))

const sizeOf = ({ unread = [] }: SentCall) => unread.reduce((size, piece) => size + piece.length, 0)

/** All of a call, read where it's answered. */
export function wholeCall({ unread, ...start }: SentCall, takesRows = false): Omit<SentCall, 'unread'> {
  if (!unread) return start
  const sent = Buffer.concat(unread)
  if (hasMoreMarks(sent, takesRows ? MOST_MARKS_IN_ROWS : MOST_MARKS)) refuse(TOO_MANY)
  const body = readJson(sent)
  const whole = start.fn.startsWith('/') ? questionOf(start.fn, body) : envelopeOf(body)
  // JSON may name a field twice: it was let in by the first, and would be answered by the last
  const key = keyIn(start.args)
  if (whole.t !== start.t || whole.fn !== start.fn || (key && keyIn(whole.args) !== key)) refuse(UNREADABLE)
  return whole
}

/**
 * More than `most` is taken in only after `admit`, and only so much at once from one company, so that nobody can fill the
 * memory. Before that it counts by address, behind which a whole phone network may sit. What came stays counted until
 * `letGo`. The request of whoever is refused stays open.
 */
async function takeIn(
  request: IncomingMessage,
  ip: string,
  most: number,
  admit: (begun: Buffer) => Promise<number> = async () => refuse(TOO_LARGE),
) {
  const pieces: Buffer[] = []
  let size = 0
  let who: number | string = ip
  let pause: NodeJS.Timeout | undefined
  hold(request, ip)
  try {
    for await (const piece of piecesOf(request)) {
      clearTimeout(pause)
      pieces.push(piece)
      size += piece.length
      holdMore(request, piece.length)
      if (size > MOST) refuse(`${TOO_LARGE} Send it in smaller pieces.`)
      if (size > most && who === ip) {
        who = await admit(Buffer.concat(pieces))
        hold(request, who)
      }
      if (size <= SMALL) continue
      checkRoom(request)
      await turnToSend(who)
      pause = setTimeout(() => request.destroy(), LONGEST_PAUSE)
    }
    // what is here waits for nothing that others on its network send slowly
    if (who === ip) hold(request, `whole from ${ip}`)
    return pieces
  } catch (error) {
    letGo(request)
    throw error
  } finally {
    clearTimeout(pause)
  }
}

/** Lets the rest of what was refused go by, as slowly as anything large comes in. */
export async function passOver(request: IncomingMessage, ip: string) {
  for await (const _ of piecesOf(request)) await turnToSend(ip)
}

/** What comes of a body, as it comes. Whoever makes crumbs of it is cut off, as each takes as long as a large piece. */
async function* piecesOf(request: IncomingMessage) {
  let count = 0
  let size = 0
  for await (const piece of request.iterator({ destroyOnReturn: false }) as AsyncIterable<Buffer>) {
    size += piece.length
    if (++count > MANY_PIECES && size < count * LEAST_PIECE) request.destroy()
    yield piece
  }
}

function startOf(body: Buffer): CallStart {
  const [, t, fn, key = ''] =
    /^\s*\{\s*"t"\s*:\s*"([^"\\]*)"\s*,\s*"fn"\s*:\s*"([^"\\]*)"(?:\s*,\s*"args"\s*:\s*\[\s*"([^"\\]*)")?/.exec(
      body.subarray(0, 1000).toString('utf8'),
    ) ?? []
  return t !== undefined && fn !== undefined ? { t, fn, key } : refuse(TOO_LARGE)
}

/** Goes from quote to quote, so that a file costs no more than a word, and stops where it has seen enough. */
function hasMoreMarks(body: Buffer, most: number) {
  let marks = 0
  let isText = false
  for (let at = 0; marks <= most; ) {
    const quote = body.indexOf(QUOTE, at)
    if (quote === -1) return !isText && marks + body.length - at > most
    marks += isText ? 1 : quote - at + 1
    if (!isText || !isEscaped(body, quote)) isText = !isText
    at = quote + 1
  }
  return true
}

function isEscaped(body: Buffer, quote: number) {
  let before = quote
  while (body[before - 1] === BACKSLASH) before--
  return (quote - before) % 2 === 1
}

const QUOTE = 0x22
const BACKSLASH = 0x5c

/** A question as the call that it is. */
function questionOf(path: string, { t, as, ...question }: Record<string, unknown>) {
  return envelopeOf({ t, as, fn: path, args: [question] })
}

export function envelopeOf({ t = '', fn, args = [], as, idem }: Record<string, unknown>): RpcEnvelope {
  if (!isText(t) || !isText(fn) || !Array.isArray(args) || !isText(as ?? '') || !isText(idem ?? ''))
    return refuse(UNREADABLE)
  return { t, fn, args, as: as as string | undefined, idem: idem as string | undefined }
}

/** The older functions travel inside one method, each with rights of its own. */
export function unwrapped({ fn, args }: Pick<RpcEnvelope, 'fn' | 'args'>) {
  return fn === 'legacy' ? { fn: `legacy:${keyIn(args)}`, args: args.slice(1) } : { fn, args }
}

/** The key of a private link, for methods that open by one. */
export const keyIn = ([key]: unknown[]) => (typeof key === 'string' ? key : '')

const isText = (value: unknown): value is string => typeof value === 'string' && value.length <= 200

function readJson(body: Buffer): Record<string, unknown> {
  try {
    const value = JSON.parse(body.toString('utf8'))
    if (value && typeof value === 'object' && !Array.isArray(value) && !isDeep(value)) return value
  } catch {}
  return refuse(UNREADABLE)
}

/** What is nested without end can't be handed to another process. */
const isDeep = (value: unknown, level = 0): boolean =>
  level > 100 ||
  (value !== null &&
    typeof value === 'object' &&
    Object.values(value).some(inner => typeof inner === 'object' && isDeep(inner, level + 1)))

export const TOO_LARGE = 'This is too large to send.'
const TOO_MANY = 'This is too much to send at once. Send it in smaller pieces.'
const UNREADABLE = "This call can't be read."
