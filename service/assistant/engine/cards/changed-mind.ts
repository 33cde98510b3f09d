/*
 * Stops a decision that the same message turns against. It looks behind each punctuation mark for
 * a word such as “no” or “wait”, and what follows decides whether all is left as it was or they
 * are asked again. An empty result means that no such turn was found.
 */
import { changes } from '../changes'
import type { Piece, Use } from '../engine'
import { writesToOthers } from '../messages/says-nothing'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { declines } from './both-ways'
import { secondThought } from './second-thoughts'

/** "Decline Rubel's leave, no, approve it", "approve it. Wait, leave it": what is decided can't be taken for the other, nor for why. */
export function answerToChangedMind({ call, turn, asked }: Thinking, uses: Use[]): Piece[] {
  const isDecided = uses.some(use =>
    turn.skills.some(skill => skill.name === use.skill && changes(call, skill) && !writesToOthers(skill)),
  )
  if (!isDecided) return []
  const text = comparable(asked.text)
  for (const { 0: gap, index } of text.matchAll(/[,.;!।–]+\s*(?=\S)/gu)) {
    const behind = text.slice(index + gap.length)
    const thought = TURNS.test(behind) ? secondThought(behind) : undefined
    if (thought === 'drops' || thought === 'mistaken') return [{ text: LEFT_AS_IT_WAS }]
    // A turn to something else matters only if what stands before it declines; otherwise the
    // search goes on at the next mark.
    if (thought && declines(text.slice(0, index))) return [{ text: WHICH_OF_BOTH }]
  }
  return []
}

/**
 * Without the whole-word check at its end, “na” would also match the start of a name such as
 * “Nasrin”.
 */
const TURNS = writtenSo(
  '^(?:no|nope|nah|wait|sorry|actually|oh|oops|hmm+|never ?mind|nvm|forget|leave|na|thak|না|থাক|সরি)(?![\\p{L}\\p{M}])',
)

const LEFT_AS_IT_WAS = 'All right, I left it as it was.'
const WHICH_OF_BOTH =
  'First you decline it, then you don’t: I prepared nothing yet. Tell me again what I should do.'
