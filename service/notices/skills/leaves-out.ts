import { givenName } from '../../../model/names'
import { keptFrom } from '../../kernel/kept-from'
import type { Work } from '../../kernel/skill'
import { wordsIn } from '../../kernel/store/letters'

/** "But the sewing team: come at 9", "surprise party on Sunday, don't tell Kamal": they would read that themselves. */
export async function leavesOut(work: Work, text: string) {
  if (OUT_FIRST.test(text.normalize('NFKC'))) return true
  const kept = [...keptFrom(text), KEPT_OUT.exec(text)?.[1] ?? ''].join(' ').trim()
  if (!kept) return false
  // "the party for Kamal, don't tell him"
  const words = new Set<string>(wordsIn(/\b(?:him|he|her|she|them|they)\b/i.test(kept) ? text : kept))
  const { people } = await work.ask('notices.options')
  return people.some(({ name }) => words.has(wordsIn(givenName(name))[0] ?? ''))
}

const KEPT_OUT = /\b(?:keep|leave) (.{2,40}?) out\b/i
const OUT_FIRST = new RegExp(
  [
    '^[\\s,;(–-]*(?:(?:but|and|kintu|কিন্তু) )?(?:',
    '(?:without(?! (?:delay|fail|exception))|minus|except(?:ing)?|excluding|besides|apart from|other than|but(?! (?:please|first|remember|do|don|come|bring)\\b)|not (?:to|for)|leave out|skip) [^:.,]{2,40}',
    '|[^:.,]{2,40} (?:chh?ara|bad[ey]?|bad diye|ছাড়া|বাদে|বাদ দিয়ে)|[^:.,]{2,40} ?(?:ke|কে) (?:na|না)',
    ')\\)?\\s*:',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)
