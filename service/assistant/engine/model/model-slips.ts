import type { ReadCall } from '../../../kernel/call'
import { LONGEST, type Skill, type Slot } from '../../../kernel/skill'
import { TELL_PLAN } from '../engine'
import { peopleNamed } from '../names/people-named'
import type { ModelMessage, ToolCall } from './model-stream'
import { ASK_PERSON, PLAN_ENTRY, questionsIn, valuesIn } from './model-tools'

/**
 * What a model reads where it asked for something in a way that nobody can follow; nothing when all is right. Left as it is,
 * a name under a wrong key would be lost, and the answer be about somebody else.
 */
export function slipsIn(call: ReadCall, skills: Skill[], uses: ToolCall[]): ModelMessage[] {
  const slips = uses.map(use => slipIn(call, skills, use))
  if (!slips.some(Boolean)) return []
  return uses.map(({ id }, place) => ({
    role: 'tool',
    tool_call_id: id,
    content: slips[place] ?? 'Not done, as you got another call wrong. Call it again.',
  }))
}

function slipIn(call: ReadCall, skills: Skill[], { function: { name, arguments: written } }: ToolCall) {
  const values = valuesIn(written)
  if (!values) return 'Not done: the arguments are no JSON object. Call it again.'
  if (name === TELL_PLAN) return undefined
  if (name === ASK_PERSON)
    return questionsIn(values)
      ? undefined
      : 'Not asked: `questions` is a list of one to four objects, each with a `question` and up to eight `options` with a `label`.'

  const skill = skills.find(one => one.name === name)
  if (!skill) return `There is no tool ${name}. Use another one, or say that you can't.`
  const { [PLAN_ENTRY]: _entry, ...given } = values
  const known = Object.entries<Slot>(skill.takes).flatMap(([key, { kind }]) => (kind === 'record' ? [] : key))
  return slipInValues(call, skill, given, known)
}

/** The same for what is said for one skill, of which a model may name what is `known`. */
export function slipInValues(
  call: ReadCall,
  { takes }: Skill,
  values: Record<string, unknown>,
  known = Object.keys(takes),
) {
  const unknown = Object.keys(values).filter(key => !known.includes(key))
  if (unknown.length)
    return `Not done: it takes ${known.join(', ') || 'nothing'}, not ${unknown.join(', ')}. Call it again.`
  const [long] =
    Object.entries<Slot>(takes).find(([key, { kind }]) => lengthOf(values[key]) > LONGEST[kind]) ?? []
  if (long) return `Not done: ${long} is too long. Write only what is meant, and call it again.`
  const invented = known.find(key => takes[key]?.kind === 'person' && isNoName(call, values[key]))
  return invented && `Not done: ${invented} is a name as people write it, not an id. Call it again.`
}

const lengthOf = (value: unknown) =>
  typeof value === 'string' ? value.length : (JSON.stringify(value)?.length ?? 0)

const isNoName = (call: ReadCall, value: unknown) =>
  typeof value === 'string' && /[\d_]/.test(value) && !peopleNamed(call, value).people.length
