import { answerBefore } from '../after-answer/just-told'
import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'

/** "What is late in my team?", "ask him why", "oke jiggesh koro keno": whoever reads it isn't asked “why?” of their work, but why it is late. */
export function withWhyLate(turn: Turn): Turn {
  const said = turn.messages.at(-1)
  if (said?.who !== 'person' || !ASKS_WHY.test(said.text) || !IS_LATE.test(answerBefore(turn) ?? ''))
    return turn
  const text = said.text.replace(/[\s?.!।]+$/u, '')
  const late = /why$/i.test(text) ? 'it is late' : /[\u0980-\u09ff]/.test(text) ? 'এটা দেরি' : 'eta late'
  return { ...turn, messages: [...turn.messages.slice(0, -1), { ...said, text: `${text} ${late}` }] }
}

const ASKS_WHY = writtenSo(
  '^(?:(?:and|so|ok|please|pls|then)[\\s,]+)*ask \\p{L}+(?: \\p{L}+)? why[\\s?.!]*$',
  '|^[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? ?(?:ke|কে) (?:jig+[ea]sh? kor|জিজ্ঞেস কর|জিজ্ঞাসা কর)[\\p{L}\\p{M}]+ (?:keno|কেন)[\\s?.!।]*$',
)
const IS_LATE = / (?:is|are) late:\*\*|\]\(projects:\d+\)[^\n]*(?:was due|, late)/u
