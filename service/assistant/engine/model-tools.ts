/*
 * Translates between skills and the function calls of a model, in both directions. toolsFor
 * describes the skills as JSON schemas, and pieceOf turns a call that comes back into a question
 * for the person or a use of a skill. The plan_entry added to the skills' own slots on the way out
 * is taken off again on the way in, so the names have to match.
 */
import { z } from 'zod'
import type { Skill, Slot, Slots } from '../../kernel/skill'
import { type Piece, TELL_PLAN } from './engine'
import type { ModelQuestion, ToolCall } from './model-stream'

/** What a model may use: each skill, and two ways to speak with the person. */
export const toolsFor = (skills: Skill[]): ModelQuestion['tools'] => [
  ...skills.map(({ name, title, asked, takes }) =>
    tool(name, `${title}. For requests such as: ${asked.slice(0, 2).join(' / ')}`, {
      ...Object.fromEntries(Object.entries(takes as Slots).map(([slot, one]) => [slot, shapeOf(one)])),
      plan_entry: { type: 'integer', description: 'the entry of your plan that this belongs to, from 1' },
    }),
  ),
  tool(
    'ask_person',
    'Ask the person before you go on, where only they can know and a wrong guess would cost them.',
    { questions: z.toJSONSchema(QUESTIONS, { io: 'input' }) },
    ['questions'],
  ),
  tool(
    TELL_PLAN,
    'Tell them your plan, once, before you begin on something that takes three steps or more.',
    { steps: { type: 'array', items: { type: 'string' } } },
    ['steps'],
  ),
]

/**
 * Serves twice: as the schema shown to the model and as the check on what it sends. With io set to
 * input, options may be left out, and parsing fills in an empty list.
 */
const QUESTIONS = z
  .array(
    z.object({
      question: z.string().max(500),
      multi: z.boolean().optional(),
      options: z
        .array(
          z.object({
            label: z.string().max(200).describe('End the one you would choose in " (recommended)".'),
            description: z.string().max(300).optional(),
          }),
        )
        .max(8)
        .default([]),
    }),
  )
  .min(1)
  .max(4)

/** Needed ones aren't required: people are asked for what is missing. */
const tool = (name: string, description: string, properties: object, required: string[] = []) => ({
  type: 'function' as const,
  function: { name, description, parameters: { type: 'object', properties, required } },
})

function shapeOf({ kind, about, options }: Slot) {
  // The model picks among the keys of the options, so a key is what comes back as the value.
  if (kind === 'choice') return { type: 'string', enum: Object.keys(options ?? {}), description: about }
  return { type: kind === 'number' ? 'number' : 'string', description: `${about}; ${WRITTEN[kind]}` }
}

/**
 * Leaves out choice, which shapeOf has answered before it looks here. A new kind of slot won't
 * compile until it has its words.
 */
const WRITTEN: Record<Exclude<Slot['kind'], 'choice'>, string> = {
  person: 'their name, or "me"',
  days: 'such as "next week", "December" or "2026-12-01 to 2026-12-05"',
  day: 'such as 2026-12-31',
  month: 'such as 2026-12',
  text: 'in their words',
  number: 'a number',
  record: 'by its name; leave it out for what is attached or open on their page',
}

/** What a model wants done; where its values can't be read, the skill asks for them. */
export function pieceOf({ id, function: { name, arguments: written } }: ToolCall): Piece {
  const { plan_entry, ...values } = valuesIn(written)
  // False for any other name. A told plan has no case of its own, so it goes on as a use named
  // TELL_PLAN with its steps among the values.
  const questions = name === 'ask_person' && QUESTIONS.safeParse(values.questions).data
  if (questions) return { ask: questions as Extract<Piece, { ask: unknown }>['ask'] }
  // A plan_entry of 2 or “2” gives step 2; where it is missing, 0 or no number, the use carries no
  // step.
  return { use: { id, skill: name, values, ...(Number(plan_entry) > 0 && { step: Number(plan_entry) }) } }
}

function valuesIn(written: string): Record<string, unknown> {
  try {
    // The spread makes an object of whatever was parsed: null or 5 becomes {}, as does an empty
    // string through the fallback.
    return { ...JSON.parse(written || '{}') }
  } catch {
    // Broken JSON leaves the use without values instead of ending the turn.
    return {}
  }
}
