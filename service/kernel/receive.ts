import type { RpcAnswer, RpcEnvelope } from '../../model/rpc'
import { keyIn, type SentCall, unwrapped, wholeCall } from './body'
import { type Ask, ReadCall } from './call'
import type { Caller, MemberCaller } from './caller'
import type { Company } from './company'
import { isDiskFull } from './disk-full'
import { report } from './log'
import { linkOf, type Method } from './method'
import type { News } from './news'
import type { Office } from './office'
import { OuterCall, type Sender } from './outer-call'
import { type Half, perform } from './perform'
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
  half?: Half | undefined
}

interface Reply {
  answer: RpcAnswer
  news: News[]
  /** presence lives on the main thread, which completes the answer */
  meeting?: { company: number; report: PresenceReport }
}

/** Answers one call to `/api`; whatever happens, the caller gets an answer they can read. */
export async function receive(office: Office, received: Received): Promise<Reply> {
  const { fn } = unwrapped(received.envelope)
  try {
    const envelope = wholeCall(received.envelope)
    const { args } = unwrapped(envelope)
    const method = office.modules.methods.get(fn) ?? refuse("The service doesn't know this yet.", 'unknown')
    const { data, ...rest } = await run(office, { ...received, envelope }, fn, method, args)
    return { answer: { ok: true, data: data ?? null }, ...rest }
  } catch (error) {
    if (!(error instanceof Refusal)) report(fn, error)
    return { answer: answerTo(error), news: [] }
  }
}

/** What the caller reads of a refusal, or of a fault of ours. */
export function answerTo(error: unknown): RpcAnswer {
  if (error instanceof Refusal) return { ok: false, code: error.code, error: error.message }
  return { ok: false, code: 'error', error: isDiskFull(error) ? DISK_FULL : FAULT }
}

async function run(
  office: Office,
  { envelope, sender, now, gone, ask, half }: Received,
  fn: string,
  method: Method,
  args: unknown[],
) {
  const at = new Date(now)
  if (method.kind === 'outer') {
    const call = new OuterCall(office, at, sender, envelope.t)
    const values = method.takes.map((argument, index) => argument.check(args[index]))
    return { data: await method.run(call, ...values), news: call.news }
  }

  const purpose = linkOf(method)
  const token = purpose ? keyIn(args) : envelope.t
  const company = office.companies.ofToken(token) ?? (purpose ? refuseEndedLink() : refuseStranger())
  const caller = () =>
    purpose ? linkCaller(company, at, purpose, token) : memberCaller(office, company, at, envelope)
  const { data, news, presence } = await perform(
    office,
    { company, caller, now: at, idem: envelope.idem, gone, ask, half },
    fn,
    args,
  )
  return {
    data,
    news: news ? [news] : [],
    ...(presence && { meeting: { company: company.number, report: presence } }),
  }
}

function linkCaller(company: Company, now: Date, purpose: string, key: string): Caller {
  const found = findPrivateKey({ company, now }, purpose, key) ?? refuseEndedLink()
  return { way: 'link', purpose, subject: found.subject, key }
}

/** Who a session belongs to, or whom an owner views the app as. */
export function memberCaller(
  office: Office,
  company: Company,
  now: Date,
  { t, as }: Pick<RpcEnvelope, 't' | 'as'>,
): MemberCaller {
  const call = new ReadCall(company, office, now)
  const session = findSession(call, t) ?? refuseStranger()
  const person = office.modules.members.get(call, session.person)
  if (!person?.signIn) return refuseFormer()
  if (!as) return { way: 'member', person, session: session.id }

  const viewed = office.modules.members.get(call, as)
  if (person.role !== 'owner' || !viewed?.signIn || viewed.role === 'owner')
    return refuse("You can't view the app as this person any more.", 'viewas')
  return { way: 'member', person: viewed, session: session.id, viewer: person }
}

const FAULT = 'Something went wrong on our side. Try again.'
const DISK_FULL =
  'Nothing was saved: our disk is full. Try again in a while, or tell whoever runs VexoKX for you.'
