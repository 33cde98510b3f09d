import type { ReadCall } from '../../../kernel/call'
import type { Skill } from '../../../kernel/skill'
import type { Said, Turn } from '../engine'
import { likelySkillsFor } from '../learned'
import { think } from '../thinking'

/** Some providers refuse more than 128 tools; two of them are for speaking with the person. */
const MOST = 126
/** How far back somebody's words still tell what they may want next. */
const LAST_WORDS = 3

/** What a model may need for a conversation: all that the person may use, as long as its provider takes that many. */
export function likelySkills(call: ReadCall, turn: Turn): Skill[] {
  const { skills, messages } = turn
  if (skills.length <= MOST) return skills
  const used = new Set(
    messages.flatMap(one => (one.who === 'vexo' ? (one.uses ?? []) : [])).map(({ skill }) => skill),
  )
  const asked = messages.filter((one): one is Extract<Said, { who: 'person' }> => one.who === 'person')
  const thoughts = asked
    .slice(-LAST_WORDS)
    .reverse()
    .map(one => think(call, turn, one))
  const close = thoughts.flatMap(one => one.close)
  const learned = thoughts.flatMap(({ index, request }) => likelySkillsFor(index, request))
  const likely = new Set([
    ...skills.filter(({ name, module }) => used.has(name) || module === 'core'),
    ...[...close, ...learned].flatMap(({ skill }) => (skill && skills.includes(skill) ? skill : [])),
    ...skills,
  ])
  const chosen = new Set([...likely].slice(0, MOST))
  // in the same order each time, as providers remember what they read before
  return skills.filter(skill => chosen.has(skill))
}
