import type { Tool } from '@modelcontextprotocol/sdk/types.js'
import type { AiAccess } from '../../../model/ai-apps/methods'
import { changes, skillWords } from '../../assistant'
import type { ReadCall } from '../../kernel/call'
import { mayCall } from '../../kernel/rights'
import type { Skill, Slot } from '../../kernel/skill'

/** Some apps take no more tools than 128: the last of a long catalogue share one, and another asks how things ended. */
const MOST = 126

export const MORE = 'more'
export const ANSWER = 'approval_answer'

/** What the app may have done for its person: the same skills as the assistant has, but for taking back what that one did. */
export const skillsFor = (call: ReadCall, access: AiAccess) =>
  call.modules.skills.filter(
    skill =>
      skill.by !== 'vexo.done' &&
      mayCall(call, call.me, skill.by) &&
      (access === 'write' || !changes(call, skill)),
  )

export function toolsFor(call: ReadCall, access: AiAccess): Tool[] {
  const skills = skillsFor(call, access)
  const rest = skills.length > MOST ? skills.slice(MOST - 1) : []
  return [
    ...skills.slice(0, skills.length - rest.length).map(skill => toolOf(call, skill)),
    ...(rest.length ? [moreOf(call, rest)] : []),
    ...(access === 'write' ? [APPROVAL_ANSWER] : []),
  ]
}

function toolOf(call: ReadCall, skill: Skill): Tool {
  return {
    name: skill.name,
    title: skill.title,
    description: skillWords(skill).description,
    inputSchema: { type: 'object', properties: propertiesOf(skill) },
    annotations: annotationsOf(changes(call, skill)),
  }
}

/** Outside nothing is open or attached: a record is named by the address that answers give it. */
const propertiesOf = (skill: Skill): Record<string, object> => ({
  ...skillWords(skill).properties,
  ...Object.fromEntries(
    recordSlots(skill).map(([name, { about }]) => [
      name,
      { type: 'string', description: `${about}: its address, as another answer has it` },
    ]),
  ),
})

export const recordSlots = ({ takes }: Skill) =>
  Object.entries<Slot>(takes).filter(([, { kind }]) => kind === 'record')

function moreOf(call: ReadCall, skills: Skill[]): Tool {
  const lines = skills.map(
    skill => `${skill.name}: ${skill.title}. Takes ${JSON.stringify(propertiesOf(skill))}`,
  )
  return {
    name: MORE,
    title: 'Use another tool of VexoKX',
    description: `More tools, by name:\n${lines.join('\n')}`,
    inputSchema: {
      type: 'object',
      properties: {
        tool: { type: 'string', enum: skills.map(({ name }) => name) },
        values: { type: 'object', description: 'what that tool takes' },
      },
      required: ['tool'],
    },
    annotations: annotationsOf(skills.some(skill => changes(call, skill))),
  }
}

/** What can't be taken back waits for a yes in VexoKX, so nothing here destroys anything. */
const annotationsOf = (isChange: boolean) => ({
  readOnlyHint: !isChange,
  destructiveHint: false,
  openWorldHint: false,
})

const APPROVAL_ANSWER: Tool = {
  name: ANSWER,
  title: 'See whether it was approved',
  description:
    'How something ended that waited for a yes in VexoKX. Ask once the person says that they answered.',
  inputSchema: { type: 'object', properties: { id: { type: 'string' } }, required: ['id'] },
  annotations: annotationsOf(false),
}
