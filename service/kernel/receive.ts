import type { RpcAnswer } from '../../model/rpc'
import type { Prepared } from './answer-in-parts'
import { findAppKey } from './app-keys'
import { keyIn, type SentCall, unwrapped, wholeCall } from './body'
import { type Ask, ReadCall } from './call'
import type { Caller, MemberCaller } from './caller'
import { findCandidate, meetCandidate } from './candidates'
import type { Company } from './company'
import { isOnHold, isPaused, PAUSED } from './company-state'
import { isDiskFull } from './disk-full'
import type { StoredContent } from './files/sealed-content'
import { report } from './log'
import { type InnerMethod, linkOf, type Method, siteCallerOf } from './method'
import { type News, notedNews } from './news'
import type { Office } from './office'
import { OuterCall, type Sender } from './outer-call'
import {
  type Act,
  type Counted,
  lastAnswer,
  type Performed,
  perform,
  type Saved,
  saveChange,
} from './perform'
import type { PresenceReport } from './presence'
import { findPrivateKey } from './private-keys'
import { Refusal, refuse, refuseEndedLink, refuseFormer, refuseStranger } from './refusal'
import { findSession } from './sessions'

export interface Received {
  envelope: SentCall
  sender: Sender
  now: number
  /** whoever waits for an answer in parts no longer does */
  gone?: AbortSignal | undefined
  ask?: Ask | undefined
  save?: ((prepared: Prepared) => Promise<Saved | undefined>) | undefined
  /** the answer goes straight to whoever asked, who can put a file's content in */
  joinsContent?: boolean | undefined
  /** in the second half of a change, what the first found in another process */
  prepared?: Prepared
}

interface Reply {
  answer: RpcAnswer
  news: News[]
  /** presence lives in the main process, which completes the answer */
  meeting?: { company: number; report: PresenceReport }
  counted?: Counted
  content?: StoredContent
}

/** Answers one call to `/api`; whatever happens, the caller gets an answer they can read. */
export async function receive(office: Office, received: Received): Promise<Reply> {
  const { fn } = unwrapped(received.envelope)
  try {
    const method = office.modules.methods.get(fn) ?? refuse("The service doesn't know this yet.", 'unknown')
    const envelope = wholeCall(received.envelope, method.kind !== 'outer' && method.takesRows)
    const { args } = unwrapped(envelope)
    const { data, news, ...rest } = await run(office, { ...received, envelope }, fn, method, args)
    return { answer: { ok: true, data: data ?? null }, news: [...news, ...notedNews(office)], ...rest }
  } catch (error) {
    if (!(error instanceof Refusal)) report(fn, error)
    return { answer: answerTo(error), news: notedNews(office) }
  }
}

/** What the caller reads of a refusal, or of a fault of ours. */
export function answerTo(error: unknown): RpcAnswer {
  if (error instanceof Refusal) return { ok: false, code: error.code, error: error.message }
  return { ok: false, code: 'error', error: isDiskFull(error) ? DISK_FULL : FAULT }
}

async function run(office: Office, received: Received, fn: string, method: Method, args: unknown[]) {
  if (method.kind === 'outer') {
    const { envelope, sender, now } = received
    const call = new OuterCall(office, new Date(now), sender, envelope.t)
    const values = method.takes.map((argument, index) => argument.check(args[index]))
    return { data: await method.run(call, ...values), news: call.news }
  }

  if (siteCallerOf(method) === 'candidate')
    await meetCandidate({ office, now: new Date(received.now) }, received.envelope.t)
  const { envelope, save } = received
  const act = actOf(office, received, method, args)
  if (save) act.save = (found, { args, mark }) => save({ found, rest: { ...envelope, fn, args }, mark })
  if (received.prepared) {
    const saved = saveChange(office, act, fn, args, received.prepared)
    return { data: saved && { answer: saved.answer }, news: saved?.news ? [saved.news] : [] }
  }
  const { data, news, presence, counted, content } = await perform(office, act, fn, args).catch(error => {
    const last = error instanceof Refusal && error.code === 'auth' && lastAnswer(office, act, fn)
    if (last) return { data: last.answer } as Performed
    throw error
  })
  return {
    data,
    news: news ? [news] : [],
    ...(presence && { meeting: { company: act.company.number, report: presence } }),
    ...(counted && { counted }),
    ...(content && { content }),
  }
}

/** Whose call it is, in which company. */
function actOf(
  office: Office,
  { envelope, sender, now, gone, ask, joinsContent }: Received,
  method: InnerMethod,
  args: unknown[],
): Act {
  const at = new Date(now)
  const rest = { now: at, idem: envelope.idem, gone, ask, joinsContent }
  if (siteCallerOf(method)) {
    const company = siteCompany(office, keyIn(args))
    return { company, caller: () => candidateCaller({ office, now: at }, envelope.t, sender), ...rest }
  }
  const purpose = linkOf(method)
  const token = purpose ? keyIn(args) : envelope.t
  const company = purpose
    ? (office.companies.ofLink(token) ?? refuseLink(office, at, purpose, token))
    : (office.companies.ofToken(token) ?? refuseStranger())
  const caller = () =>
    purpose ? linkCaller(company, at, purpose, token, sender) : memberCaller(office, company, at, envelope)
  return { company, caller, token: purpose ? '' : token, ...rest }
}

/** Of a company that may not work, or none. */
export function refuseLink(office: Office, now: Date, purpose: string, key: string): never {
  if (isPaused({ office, now }, { purposes: [purpose], key })) refuse(PAUSED, 'paused')
  return refuseEndedLink(purpose, key)
}

/** The company whose careers site or application is named, if it is still here. */
export function siteCompany(office: Office, key: string) {
  const company = office.companies.find(office.accounts.companyOfPublic(key) ?? 0)
  if (company && isOnHold(company)) refuse(PAUSED, 'paused')
  return company?.state === 'active'
    ? company
    : refuse("This page isn't here. Check the address, or ask whoever sent it to you.", 'notfound')
}

/** A candidate by their own token, which opens nothing of the app; without one, anybody who looks. */
function candidateCaller(at: { office: Office; now: Date }, token: string, from: Sender): Caller {
  const candidate = token && findCandidate(at, token)
  return candidate ? { way: 'candidate', candidate, from } : { way: 'visitor' }
}

function linkCaller(company: Company, now: Date, purpose: string, key: string, from: Sender): Caller {
  const found = findPrivateKey({ company, now }, purpose, key) ?? refuseEndedLink(purpose)
  return { way: 'link', purpose, subject: found.subject, key, from }
}

/** Who a session belongs to, or whom an owner views the app as; or for whom an outside app acts. */
export function memberCaller(
  office: Office,
  company: Company,
  now: Date,
  { t, as, isApp }: Pick<SentCall, 't' | 'as' | 'isApp'>,
): MemberCaller {
  const call = new ReadCall(company, office, now)
  const session = (isApp ? findAppKey(call, t) : findSession(call, t)) ?? refuseStranger()
  const person = office.modules.members.get(call, session.person)
  if (!person?.signIn) return refuseFormer()
  if (isApp) return { way: 'member', person, session: '', app: session.id }
  if (!as) return { way: 'member', person, session: session.id }

  const viewed = office.modules.members.get(call, as)
  if (person.role !== 'owner' || !viewed?.signIn || viewed.role === 'owner')
    return refuse("You can't view the app as this person any more.", 'viewas')
  return { way: 'member', person: viewed, session: session.id, viewer: person }
}

const FAULT = 'Something went wrong on our side. Try again.'
const DISK_FULL =
  'Nothing was saved: our disk is full. Try again in a while, or tell whoever runs VexoKX for you.'
