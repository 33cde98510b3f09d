import { z } from 'zod'
import type { Skill, Slot } from '../../../kernel/skill'
import { type Piece, TELL_PLAN } from '../engine'
import type { ModelQuestion, ToolCall } from './model-stream'

export const ASK_PERSON = 'ask_person'
export const PLAN_ENTRY = 'plan_entry'

/** What a model may use: each skill, and two ways to speak with the person. */
export const toolsFor = (skills: Skill[]): ModelQuestion['tools'] => [
  ...skills.map(skill => {
    const { description, properties } = skillWords(skill)
    const knowsOpen = Object.values<Slot>(skill.takes).some(({ kind }) => kind === 'record')
    return tool(skill.name, description + (knowsOpen ? FOR_OPEN : ''), {
      ...properties,
      [PLAN_ENTRY]: { type: 'integer' },
    })
  }),
  tool(
    ASK_PERSON,
    'Ask the person before you go on, where only they can know and a wrong guess would cost them.',
    { questions: { type: 'array', description: 'one to four', items: QUESTION_SHAPE } },
    ['questions'],
  ),
  tool(
    TELL_PLAN,
    `Tell them your plan, once, before you begin on something that takes three steps or more. Then say in ${PLAN_ENTRY} to which of its entries, from 1, each thing belongs that you use.`,
    { steps: { type: 'array', items: { type: 'string' } } },
    ['steps'],
  ),
]

/** What a model reads of a skill, and of what it may say for it. */
export const skillWords = ({ title, asked, takes }: Skill) => ({
  description: `${title}. For requests such as: ${asked.slice(0, 2).join(' / ')}`,
  properties: Object.fromEntries(
    Object.entries<Slot>(takes).flatMap(([slot, one]) => {
      const shape = shapeOf(one)
      return shape ? [[slot, shape]] : []
    }),
  ),
})

const FOR_OPEN = ' (without a name: what is attached or open on their page)'

/** In plain words of the schema, as some providers refuse others. */
const QUESTION_SHAPE = {
  type: 'object',
  properties: {
    question: { type: 'string' },
    multi: { type: 'boolean', description: 'they may pick several' },
    options: {
      type: 'array',
      description: 'up to eight; they can also answer in their own words',
      items: {
        type: 'object',
        properties: {
          label: { type: 'string', description: 'End the one you would choose in " (recommended)".' },
          description: { type: 'string' },
        },
        required: ['label'],
      },
    },
  },
  required: ['question'],
}

const QUESTIONS = z
  .array(
    z.object({
      question: z.string().max(500),
      multi: z.boolean().optional(),
      options: z
        .array(z.object({ label: z.string().max(200), description: z.string().max(300).optional() }))
        .max(8)
        .default([]),
    }),
  )
  .min(1)
  .max(4)

/** Needed ones aren't required: people are asked for what is missing. */
const tool = (name: string, description: string, properties: object, required?: string[]) => ({
  type: 'function' as const,
  function: { name, description, parameters: { type: 'object', properties, ...(required && { required }) } },
})

function shapeOf({ kind, about, options }: Slot) {
  // never for a model to name: it would get what is open, whatever it said
  if (kind === 'record') return undefined
  if (kind === 'choice') return { type: 'string', enum: Object.keys(options ?? {}), description: about }
  return { type: kind === 'number' ? 'number' : 'string', description: `${about}; ${WRITTEN[kind]}` }
}

const WRITTEN: Record<Exclude<Slot['kind'], 'choice' | 'record'>, string> = {
  person: 'their name, never an id, or "me"',
  group: '"my team", or the name of a department',
  days: 'such as "next week", "December" or "2026-12-01 to 2026-12-05"',
  day: 'such as 2026-12-31',
  month: 'such as 2026-12',
  text: 'in their words',
  number: 'a number',
}

/** What a model wants done, once nothing is wrong with it. */
export function pieceOf({ id, function: { name, arguments: written } }: ToolCall): Piece {
  const { [PLAN_ENTRY]: entry, ...values } = valuesIn(written) ?? {}
  if (name === ASK_PERSON) return { ask: questionsIn(values) ?? [] }
  return { use: { id, skill: name, values, ...(Number(entry) > 0 && { step: Number(entry) }) } }
}

export const questionsIn = ({ questions }: Record<string, unknown>) =>
  QUESTIONS.safeParse(questions).data as Extract<Piece, { ask: unknown }>['ask'] | undefined

/** Nothing where they can't be read. */
export function valuesIn(written: string): Record<string, unknown> | undefined {
  try {
    const values: unknown = JSON.parse(written || '{}')
    return typeof values === 'object' && !Array.isArray(values) ? { ...values } : undefined
  } catch {
    return undefined
  }
}
