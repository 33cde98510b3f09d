import { isReadMethod, traitOf } from '../../model/read-names'
import type { AnswerOf, ArgsOf, MethodName, RpcAnswer, RpcEnvelope } from '../../model/rpc'
import { getToken, getViewAs, setViewAs } from './identity'
import { learnedReads, learnRead } from './learned-reads'
import { listeners } from './listeners'
import { isCutOff, untilOnline } from './net-state'
import { clearReadCache, readAhead, shareRead } from './read-cache'
import { fileIn, send } from './transport'
import { uuid } from './uuid'

/** What every failed call rejects with; the message is the text to show. */
export class RpcError extends Error {
  constructor(
    readonly code: string,
    message: string,
    /** the service may have received the call all the same: a form may send it again with the same key */
    readonly unanswered = false,
  ) {
    super(message)
  }
}

/** The service never answered: what is known may still be true, and what was sent may have arrived. */
export const isUnanswered = (error: unknown) => error instanceof RpcError && error.unanswered

let blockedFns = new Set<string>()
let heldKey = ''
const expiries = listeners()
const absences = listeners()

/**
 * Calls a method of the service. Identical reads of the same moment share one request; a change empties every
 * cached read. Older functions are methods named `legacy:…`.
 */
export async function rpc<Name extends MethodName>(fn: Name, ...args: ArgsOf<Name>): Promise<AnswerOf<Name>> {
  const answer = isReadMethod(fn) && !isAuth(fn) ? read(fn, args) : change(fn, args)
  return (await answer) as AnswerOf<Name>
}

/** Calls once with a token of its own, for people who aren't signed in to the app. */
export async function rpcWithToken<Name extends MethodName>(
  token: string,
  fn: Name,
  ...args: ArgsOf<Name>
): Promise<AnswerOf<Name>> {
  const idem = heldKey || undefined
  heldKey = ''
  const answer = await send({ t: token, fn, args, idem })
  if (!answer.ok) throw errorOf(answer)
  return answer.data as AnswerOf<Name>
}

/** The answer of a method that may write gigabytes, as a file that nothing here reads. */
export const rpcFile = (fn: 'export.all') => call(fn, [], undefined, fileIn) as Promise<Blob>

/** The first change that `action` starts, before it waits for anything, carries this key. */
export function withIdem<Result>(key: string, action: () => Result): Result {
  heldKey = key
  try {
    return action()
  } finally {
    heldKey = ''
  }
}

/** For a save that must wait for something first: what the answer starts carries the save's key after all. */
export function keepIdem() {
  const key = heldKey
  heldKey = ''
  return <Result>(action: () => Result) => withIdem(key, action)
}

/** Fetches what a page read last time, as somebody is about to open it. */
export function prefetchPage(page: string) {
  for (const [fn, args] of learnedReads(page)) readAhead(fn, args, () => call(fn, args))
}

/** The methods an owner switched off for this person. */
export function setBlockedFns(names: string[] = []) {
  blockedFns = new Set(names)
}

/** The service no longer knows this session. */
export const onAuthExpired = expiries.add

/**
 * Something went without an answer: the service can't be reached, or the part of it that keeps the company is away or still
 * brings it up to date.
 */
export const onAway = absences.add

/** Lets somebody read a last page whose session is over by now. */
export function holdExpiry() {
  isHeld = true
  return () => {
    isHeld = false
  }
}
let isHeld = false

function read(fn: string, args: unknown[]) {
  const trait = traitOf(fn)
  if (trait === 'read anew') return call(fn, args)
  if (trait !== 'read apart') learnRead(fn, args)
  return shareRead(fn, args, () => call(fn, args))
}

async function change(fn: string, args: unknown[]) {
  const key = heldKey
  heldKey = ''
  clearReadCache()
  try {
    return await call(fn, args, key)
  } finally {
    clearReadCache()
  }
}

async function call(fn: string, args: unknown[], key?: string, take?: typeof fileIn) {
  if (blockedFns.has(fn))
    throw new RpcError('forbidden', 'An owner has switched this off for you. Ask them if you need it.')

  const envelope = envelopeOf(fn, args, key)
  const answer = await sendPatiently(envelope, isReadMethod(fn) ? 3 : envelope.idem ? 2 : 1, take)
  if (answer.ok) return answer.data

  if (answer.code === 'viewas') {
    setViewAs('')
    location.reload()
  }
  // a call that was under way while its person signed out says nothing about whoever is here now
  if (answer.code === 'auth' && !isAuth(fn) && !isHeld && envelope.t === getToken()) expiries.tell()
  if ((answer.code === 'away' || (isNoAnswer(answer) && isCutOff())) && !isAuth(fn)) absences.tell()
  throw errorOf(answer)
}

function envelopeOf(name: string, args: unknown[], key?: string): RpcEnvelope {
  const call = name.startsWith(OLDER)
    ? { fn: 'legacy', args: [name.slice(OLDER.length), ...args] }
    : { fn: name, args }
  if (isAuth(name)) return { t: getToken(), ...call }
  return {
    t: getToken(),
    ...call,
    as: getViewAs() || undefined,
    idem: isReadMethod(name) ? undefined : key || uuid(),
  }
}

/** Sends again when nothing came back; not after a time-out, as the service may still be at work. */
async function sendPatiently(envelope: RpcEnvelope, attempts: number, take?: typeof fileIn) {
  for (let attempt = 1; ; attempt++) {
    const answer = await send(envelope, take)
    if (answer.ok || !isNoAnswer(answer) || answer.timeout || attempt === attempts) return answer
    await new Promise(resolve => setTimeout(resolve, attempt * 1200 + Math.random() * 600))
    await untilOnline()
  }
}

function errorOf({ code, error, timeout }: Extract<RpcAnswer, { ok: false }>) {
  const message =
    code === 'unknown' ? "This part of VexoKX isn't available right now. Try again in a moment." : error
  return new RpcError(code, message, timeout || isNoAnswer({ code }))
}

/** Also where the part of the service that keeps the company is away, or the company is moving to another. */
const isNoAnswer = ({ code }: { code: string }) => ['network', 'away'].includes(code)

const OLDER = 'legacy:'
const isAuth = (fn: string) => fn.startsWith('auth.')
