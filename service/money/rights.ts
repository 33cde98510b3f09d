import { type AreaLevel, reaches } from '../../model/access'
import { levelOf } from '../../model/right'
import type { ReadCall } from '../kernel/call'
import { everyone, keptWhileRoles } from '../people'

/** Nobody when a job does it. */
export const callerOf = (call: ReadCall) => (call.caller.way === 'member' ? call.me.id : '')

const levels = keptWhileRoles(call =>
  everyone(call).list.flatMap(({ id, signIn }) => {
    const member = signIn && call.member(id)
    if (!member) return []
    const { role, access } = member
    return { id, level: levelOf({ role, areas: access.areas }, 'accounting') }
  }),
)

/** Everybody who reaches a level. */
export const withLevel = (call: ReadCall, least: AreaLevel) =>
  levels(call).flatMap(({ id, level }) => (reaches(level, least) ? id : []))

/** Who a second person can be. */
export const withFinance = (call: ReadCall) => withLevel(call, 'admin')
