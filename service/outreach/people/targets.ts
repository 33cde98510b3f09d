import { OPEN_STATES, shownName } from '../../../model/hiring/application'
import { IN_HIRING } from '../../../model/hiring/rights'
import type { OutreachTarget } from '../../../model/outreach/methods'
import { Applications, Jobs, listedJob } from '../../hiring'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { Leads, runsSales } from '../../leads'
import { isOptedOut } from '../do-not-contact'
import { Plans } from '../plans/plans'
import { Runs } from '../runs/runs'
import type { Audience } from './reachable'

/** Managers of Leads for leads; whoever handles applicants for theirs. */
export const mayStart = (call: ReadCall, audience: Audience) =>
  audience === 'leads' ? runsSales(call) : hasRight(call, IN_HIRING) && call.seen(Jobs).count() > 0

const SHOWN = 200
const WAITING = { status: { in: OPEN_STATES }, purgedAt: '' }

/** Open leads, or applications that wait for a decision, newest first. Whom reviewers mustn't know has no name here either. */
export function targets(call: ReadCall, id: string, typed: string): OutreachTarget[] {
  const { audience } = call.seen(Plans).need(id)
  if (!mayStart(call, audience)) return []
  const found = audience === 'leads' ? openLeads(call, typed) : applicants(call, typed)
  const inPlan = { target: { in: found.map(one => one.id) }, status: { in: ['active', 'waiting'] } }
  const running = new Set(
    call
      .records(Runs)
      .find(inPlan)
      .flatMap(({ plan, target }) => (plan === id ? target : [])),
  )
  return found.map(one => ({ ...one, running: running.has(one.id) }))
}

type Found = Omit<OutreachTarget, 'running'>

function openLeads(call: ReadCall, typed: string): Found[] {
  const leads = call.seen(Leads)
  const found = typed.trim()
    ? leads.search(typed, { where: { closed: false }, limit: SHOWN }).items
    : leads.find({ closed: false }, { by: 'cameIn', down: true, limit: SHOWN })
  return found.map(({ id, name, biz, cameFrom, phone, email }) => ({
    ...{ id, name, sub: about(call, [phone, email], biz, cameFrom), phone, email },
  }))
}

function applicants(call: ReadCall, typed: string): Found[] {
  const applications = call.seen(Applications)
  const found = typed.trim()
    ? applications.search(typed, { where: WAITING, limit: SHOWN }).items
    : applications.find(WAITING, { by: 'byTime', down: true, limit: SHOWN })
  return found.map(({ id, name, isBlind, job, phone, email }) => ({
    ...{ id, name: shownName({ id, name, blind: isBlind }) },
    sub: about(call, [phone, email], listedJob(call, job)?.title),
    // only whether there is one
    ...{ phone: phone && 'yes', email: email && 'yes' },
  }))
}

/** First whether a plan would stop for them at once: whoever picks them can't see the list itself. */
const about = (call: ReadCall, contacts: string[], ...rest: (string | undefined)[]) =>
  [isOptedOut(call, contacts) && 'Do not contact', ...rest].filter(Boolean).join(' · ')

/** Those of some ids that the caller handles, and to whom something can still go out. */
export const seenTargets = (call: ReadCall, audience: Audience, ids: string[]) =>
  (audience === 'leads'
    ? call.seen(Leads).find({ id: { in: ids }, closed: false })
    : call.seen(Applications).find({ id: { in: ids }, ...WAITING })
  ).map(({ id }) => id)

interface SeenPerson {
  name: string
  /** reviewers mustn't know who it is, by their number or words neither */
  isBlind: boolean
}

/** What somebody is called for the caller; nothing where they don't see them. */
export function personSeen(call: ReadCall) {
  const people = new Map<string, SeenPerson | undefined>()
  return (audience: Audience | '', id: string) => {
    if (!people.has(id)) people.set(id, find(audience, id))
    return people.get(id)
  }

  function find(audience: Audience | '', id: string): SeenPerson | undefined {
    const lead = audience === 'leads' ? call.seen(Leads).get(id) : undefined
    if (audience === 'leads') return lead && { name: lead.name, isBlind: false }
    const found = call.seen(Applications).get(id)
    return found && { name: shownName({ ...found, blind: found.isBlind }), isBlind: found.isBlind }
  }
}
