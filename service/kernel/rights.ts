import { type AccessArea, AREA_LABELS, outranks, type Role, raisedRole } from '../../model/access'
import { COMPANY_MODULE_LABELS } from '../../model/company/details'
import { COMPLIANCE_PERMISSIONS, permissionLabel } from '../../model/people/access-levels'
import { isOpenIn, lackOf, type Right, rightOf, type Standing } from '../../model/right'
import type { ReadCall } from './call'
import type { Member } from './caller'
import { companyDetails, Details } from './company-details'
import { keptWhile } from './kept-while'
import { type InnerMethod, linkOf, siteCallerOf } from './method'
import { refuse } from './refusal'

type RightsOf = Pick<Member, 'role' | 'access'>

export const roleIn = ({ role, access }: RightsOf, area?: AccessArea) =>
  raisedRole(role, area && access.areas[area])

/** Whether a person acts with this role or more in an area that is open to them, for reading unless told otherwise. */
export function actsAs(member: RightsOf, may: Role, area?: AccessArea, kind: InnerMethod['kind'] = 'read') {
  return isOpenTo(member, area, kind) && outranks(roleIn(member, area), may)
}

/** Whether a person may read in an area, or change what it holds, as far as its level says. */
export const isOpenTo = (
  { role, access }: RightsOf,
  area: AccessArea | undefined,
  kind: InnerMethod['kind'],
) => !area || isOpenIn({ role, areas: access.areas }, area, doesOf(kind))

/** Whether the caller, or somebody else, has a right: for what a method does or shows only to some. */
export const hasRight = (call: ReadCall, right: Role | Right, member = call.me) =>
  !lackOf(right, standingOf(call, member))

/** For a kind of record that is seen whole with a right, and not at all without it. */
export const seenWith = (right: Role | Right) => (call: ReadCall) =>
  hasRight(call, right) ? {} : { any: [] }

export function checkRight(call: ReadCall, right: Right) {
  const lack = lackOf(right, standingOf(call, call.me))
  if (lack) refuse(sentenceOf(lack, right), 'forbidden')
}

/** Refuses a method that is switched off for a person, or for which they lack a right. */
export function checkMayCall(
  call: ReadCall,
  name: string,
  method = call.modules.methods.get(name) as InnerMethod,
) {
  const sentence = obstacle(call, call.me, name, method)
  if (sentence) refuse(sentence, 'forbidden')
}

/** Whether a person may call a method, for what is offered to them or asked of them. */
export function mayCall(call: ReadCall, member: Member, name: string) {
  const method = call.modules.methods.get(name)
  return Boolean(method && method.kind !== 'outer' && !obstacle(call, member, name, method))
}

function obstacle(call: ReadCall, member: Member, name: string, method: InnerMethod) {
  if (member.role !== 'owner' && member.access.deny.includes(name)) return SWITCHED_OFF
  if (linkOf(method)) return undefined
  if (siteCallerOf(method)) return SWITCHED_OFF
  const right = method.may as Role | Right
  const closed = call.modules.stillClosed?.(call, member, rightOf(right).area)
  if (closed) return closed
  const lack = lackOf(right, standingOf(call, member), doesOf(method.kind))
  return lack && sentenceOf(lack, rightOf(right))
}

const doesOf = (kind: InnerMethod['kind']) => (kind === 'read' ? 'read' : 'change')

function standingOf(call: ReadCall, { id, role, access, permissions }: Member): Standing {
  const { caller } = call
  return {
    role,
    areas: access.areas,
    permissions,
    modules: modulesOn(call),
    isViewed: caller.way === 'member' && Boolean(caller.viewer) && caller.person.id === id,
  }
}

const modulesOn = keptWhile([Details], call => companyDetails(call).modules)

const SWITCHED_OFF = 'An owner has switched this off for you. Ask them if you need it.'

/** Each says what to ask for. */
function sentenceOf(lack: keyof Right, { area, level, permission = [], module, changes, personal }: Right) {
  if (lack === 'personal') return personal as string
  if (lack === 'changes') return changes as string
  if (lack === 'area') return SWITCHED_OFF
  if (lack === 'module')
    return `${module && COMPANY_MODULE_LABELS[module]} isn't switched on for your company yet.`
  if (lack === 'permission') return permissionSentence([permission].flat().map(permissionLabel))
  if (level === 'owner') return 'Only an owner can do this.'
  if (lack === 'level')
    return `This needs ${LEVEL_WORDS[level ?? ''] ?? (area && AREA_LABELS[area])}. Ask an owner for it.`
  return "You don't have access to this. Ask an owner if you need it."
}

/** How people know the levels of Money. */
const LEVEL_WORDS: Record<string, string> = { lead: 'recording in Money', admin: 'Finance' }

const permissionSentence = (labels: string[]) =>
  labels.length === COMPLIANCE_PERMISSIONS.length
    ? 'You don’t have access to Compliance. Ask an owner to switch it on for you.'
    : `Ask an owner for ${labels.map(label => `“${label}”`).join(' or ')} in Roles and access.`
