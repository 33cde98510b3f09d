import { IN_LEADS } from '../../model/leads/rights'
import { type LeadsLevel, leadsOf } from '../../model/people/access-levels'
import { isOnStaff } from '../../model/people/person'
import { awaitsCheckpoint } from '../journeys'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { hasRight } from '../kernel/rights'
import type { Where } from '../kernel/store/where'
import { everyone, keptWhileRoles, memberOf } from '../people'

interface Standing {
  level: LeadsLevel
  /** by their own level in Leads, not by a right to all of it */
  isOwn: boolean
}

/** Of everybody who may work leads: asked at each change of one, and worked out once for all people. */
const sellers = keptWhileRoles(
  (call): ReadonlyMap<string, Standing> =>
    new Map(
      everyone(call).ever.flatMap(person => {
        const member = memberOf(call, person)
        if (!member || !hasRight(call, IN_LEADS, member)) return []
        const area = member.access.areas.leads
        const isOwn = !area || area === 'view'
        const level = isOwn ? leadsOf(person) : 'Manager'
        return level === 'Off' ? [] : [[person.id, { level, isOwn }] as const]
      }),
    ),
)

/** Whether somebody may work leads once they are ready for it. */
export const isSeller = (call: ReadCall, id: string) => sellers(call).has(id)

/** What they may do then. */
export const levelOnceReady = (call: ReadCall, id: string): LeadsLevel =>
  sellers(call).get(id)?.level ?? 'Off'

/** What somebody may do with leads: all of them, their own and the unassigned, their own, or none. */
export function salesLevel(call: ReadCall, id = call.me.id): LeadsLevel {
  const seller = sellers(call).get(id)
  if (!seller) return 'Off'
  // who is new works no live leads before somebody signed that they can
  return seller.isOwn && awaitsCheckpoint(call, id, 'L') ? 'Off' : seller.level
}

/** Whoever goes on with a lead: its seller, or nobody once they no longer work with leads or can't sign in. */
export const sellerNow = (call: ReadCall, owner: string) =>
  everyone(call).byId.get(owner)?.signIn && salesLevel(call, owner) !== 'Off' ? owner : ''

export const runsSales = (call: ReadCall) => salesLevel(call) === 'Manager'
export const mayAssign = (call: ReadCall) => ['Manager', 'Assigner'].includes(salesLevel(call))

/** The one condition on which leads somebody sees. */
export function leadsFor(call: ReadCall): Where<{ owner: string }> {
  const level = salesLevel(call)
  if (level === 'Manager') return {}
  if (level === 'Assigner') return { any: [{ owner: call.me.id }, { owner: '' }] }
  return level === 'Caller' ? { owner: call.me.id } : { any: [] }
}

/** For what isn't about one lead that they see. */
export function checkWorksLeads(call: ReadCall) {
  if (salesLevel(call) === 'Off')
    refuse('You don’t work with leads. An owner can change that in Roles and access.', 'forbidden')
}

export function checkRunsSales(call: ReadCall) {
  if (!runsSales(call)) refuse('Only managers of Leads can do this. Ask one of them.', 'forbidden')
}

export function checkMayAssign(call: ReadCall) {
  if (!mayAssign(call))
    refuse('Managers and assigners hand out leads. Ask one of them for this one.', 'forbidden')
}

/** Everybody who works with leads, by name: nobody keeps a second list of them. */
export const salesTeam = (call: ReadCall) =>
  everyone(call).list.filter(
    person => isOnStaff(person) && person.signIn && salesLevel(call, person.id) !== 'Off',
  )
