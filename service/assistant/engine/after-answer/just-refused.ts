import type { Turn } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { namesNoKind } from './names-no-kind'

/** What somebody may not see, such as “see which invoices are unpaid” */
export const refusalOf = (what: string) => `Only some people here can ${what}: ask an owner if you need it.`
const REFUSED = new RegExp(`^${refusalOf('.+?')}`)

/** What they asked for right before this and may not see, and what they were told. */
export function justRefused({ messages }: Turn) {
  const before = messages.slice(0, -1)
  const [refusal] = REFUSED.exec(before.at(-1)?.text ?? '') ?? []
  // "the oldest one?" was refused for what came before it
  const asked = before.findLast(({ who, text }) => who === 'person' && !namesNoKind(comparable(text).trim()))
  return refusal && asked ? { refusal, question: asked.text } : undefined
}

/** "Which customers haven't paid?" (not theirs to see), "call them": those, and no lead of whom they spoke before. */
export const areRefused = (turn: Turn, text: string) => THEM.test(text) && justRefused(turn) !== undefined

const THEM = writtenSo('(?<![\\p{L}\\p{M}])(?:them|(?:o|ta)der|ওদের|তাদের)(?:ke|কে)?(?![\\p{L}\\p{M}])')
