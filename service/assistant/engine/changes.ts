import type { ReadCall } from '../../kernel/call'
import type { Skill } from '../../kernel/skill'
import type { Turn, Use } from './engine'

/** Whether a skill prepares a change; others only look something up. */
export const changes = ({ modules }: Pick<ReadCall, 'modules'>, skill: Skill) =>
  skill.changes ?? modules.methods.get(skill.by)?.kind !== 'read'

export const isChangeFor =
  (call: ReadCall, { skills }: Turn) =>
  (use: Use) =>
    skills.some(skill => skill.name === use.skill && changes(call, skill))
