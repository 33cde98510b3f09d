import type { IncomingMessage } from 'node:http'
import { type CallStart, keyIn, type SentCall, TOO_LARGE, unwrapped } from './body'
import type { Crew } from './crew'
import { checkRoom, hold, isLarge } from './held-calls'
import { companyOf } from './ids'
import type { KnownSites } from './known-sites'
import { type InnerMethod, linkOf, siteCallerOf } from './method'
import type { ModuleSet } from './module'
import { refuse } from './refusal'
import type { SenderOf } from './sender'
import { outside } from './untaken'

interface Parts {
  crew: Crew
  modules: ModuleSet
  sites: KnownSites
  senderOf: SenderOf
  now(): number
}

/** Finds out whose a call is before anybody works on it: how much of it comes in, and who does it, follow from that. */
export function admission({ crew, modules, sites, senderOf, now }: Parts) {
  /** sessions and private links that were good once; whether they still are is asked with each call */
  const known = new Set<string>()

  return { admit, admitLarge, admitCall, companyAsked }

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
}

/** Sessions and links; beyond that each is asked about once more. */
const MOST_KNOWN = 100_000
