import type { ReadCall } from '../../kernel/call'
import type { Skill } from '../../kernel/skill'

/** Whether a skill prepares a change; others only look something up. */
export const changes = (call: ReadCall, skill: Skill) => call.modules.methods.get(skill.by)?.kind !== 'read'
