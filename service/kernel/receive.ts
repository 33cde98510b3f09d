import type { RpcAnswer, RpcEnvelope } from '../../model/rpc'
import { keyIn, unwrapped } from './body'
import { ReadCall } from './call'
import type { Caller } from './caller'
import type { Company } from './company'
import { isDiskFull } from './disk-full'
import { companyOf } from './ids'
import { report } from './log'
import type { Method } from './method'
import type { News } from './news'
import type { Office } from './office'
import { OuterCall, type Sender } from './outer-call'
import { perform } from './perform'
import type { PresenceReport } from './presence'
import { findPrivateKey } from './private-keys'
import { Refusal, refuse } from './refusal'
import { findSession } from './sessions'

export interface Received {
  envelope: RpcEnvelope
  sender: Sender
  now: number
}

export interface Reply {
  answer: RpcAnswer
  news: News[]
  /** presence lives on the main thread, which completes the answer */
  meeting?: { company: number; report: PresenceReport }
}

/** Answers one call to `/api`; whatever happens, the caller gets an answer they can read. */
export async function receive(office: Office, received: Received): Promise<Reply> {
  const { fn, args } = unwrapped(received.envelope)
  try {
    const method = office.modules.methods.get(fn) ?? refuse("The service doesn't know this yet.", 'unknown')
    const { data, ...rest } = await run(office, received, fn, method, args)
    return { answer: { ok: true, data: data ?? null }, ...rest }
  } catch (error) {
    if (error instanceof Refusal)
      return { answer: { ok: false, code: error.code, error: error.message }, news: [] }
    report(fn, error)
    return { answer: { ok: false, code: 'error', error: isDiskFull(error) ? DISK_FULL : FAULT }, news: [] }
  }
}

async function run(
  office: Office,
  { envelope, sender, now }: Received,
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

  const holder = typeof method.may === 'object'
  const token = holder ? keyIn(args) : envelope.t
  const company = office.companies.get(companyOf(token) ?? 0)
  if (!company) return refuse(holder ? LINK_ENDED : 'Please sign in.', holder ? 'expired' : 'auth')

  const caller = () =>
    typeof method.may === 'object'
      ? linkCaller(office, company, at, method.may.link, token)
      : memberCaller(office, company, at, envelope)
  const { data, news, presence } = await perform(
    office,
    { company, caller, now: at, idem: envelope.idem },
    fn,
    args,
  )
  return {
    data,
    news: news ? [news] : [],
    ...(presence && { meeting: { company: company.number, report: presence } }),
  }
}

function linkCaller(office: Office, company: Company, now: Date, purpose: string, key: string): Caller {
  const call = new ReadCall(company, { way: 'clock' }, now, office)
  const found = findPrivateKey(call, purpose, key) ?? refuse(LINK_ENDED, 'expired')
  return { way: 'link', purpose, subject: found.subject, key }
}

/** Who a session belongs to, or whom an owner views the app as. */
export function memberCaller(
  office: Office,
  company: Company,
  now: Date,
  { t, as }: Pick<RpcEnvelope, 't' | 'as'>,
): Caller {
  const call = new ReadCall(company, { way: 'clock' }, now, office)
  const session = findSession(call, t) ?? refuse('Please sign in.', 'auth')
  const person = office.modules.members.get(call, session.person)
  if (!person?.signIn) return refuse('Your access has ended. Ask an owner if you need it back.', 'auth')
  if (!as) return { way: 'member', person, session: session.id }

  const viewed = office.modules.members.get(call, as)
  if (person.role !== 'owner' || !viewed?.signIn || viewed.role === 'owner')
    return refuse("You can't view the app as this person any more.", 'viewas')
  return { way: 'member', person: viewed, session: session.id, viewer: person }
}

const FAULT = 'Something went wrong on our side. Try again.'
const DISK_FULL =
  'Nothing was saved: our disk is full. Try again in a while, or tell whoever runs VexoKX for you.'
const LINK_ENDED = "This link doesn't work any more. Ask for a new one."
