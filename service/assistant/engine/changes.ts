import type { ReadCall } from '../../kernel/call'
import type { Skill } from '../../kernel/skill'

/** Whether a skill prepares a change; others only look something up. */
export const changes = ({ modules }: Pick<ReadCall, 'modules'>, skill: Skill) =>
  skill.changes ?? modules.methods.get(skill.by)?.kind !== 'read'
