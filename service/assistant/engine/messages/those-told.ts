import { lookedUp } from '../after-answer/last-used'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { saysLittle, wordsOf } from '../reading/read-words'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { isFoundByChance } from '../search-instead'
import { questionBefore } from '../tasks/title-as-told'
import type { Thinking } from '../thinking'

/**
 * "Call those today", "aj ogulay phone dite", "এগুলো দেখতে": where somebody is to read of what was listed, with how names go on there. What
 * lies before them, as "these samples" may, or was told in the same message is none of that.
 */
export function thoseTold(thinking: Thinking, text: string) {
  const { call, turn } = thinking
  if (!lookedUp(thinking) && !isFoundByChance(turn)) return undefined
  const {
    all = '',
    before = '',
    noun = '',
    kind = noun,
    ending = '',
  } = (THOSE.exec(text) ?? THOSE_IN_BANGLA.exec(text))?.groups ?? {}
  const first = before.replace(WHEN_OR_WHOM, '')
  const days = daysIn(first, clockOf(call))
  const isFirst = wordsOf(first).every(word => saysLittle(word) || isAmong(days, word))
  if (!all || !(isFirst || ONE_VERB.test(before)) || !questionBefore(turn).includes(kind)) return undefined
  const rest = text.slice(all.length)
  return { before, ending: asEnding(ending, rest), rest }
}

/** Names of people end in another way than “ogulay”, and whoever is called isn’t the one who calls. */
export function asEnding(ending: string, rest: string) {
  const isLatin = /[a-z]/i.test(rest.trim() ? rest : ending)
  if (/^[rর]$/iu.test(ending) || (!ending && BESIDE.test(rest))) return isLatin ? ' er' : ' এর'
  if (CALLED.test(rest) || /^[kকrর]/iu.test(ending)) return isLatin ? ' ke' : ' কে'
  return ending && (isLatin ? ' te' : ' তে')
}

const CALLED = writtenSo(
  '^(?:(?: [\\p{L}\\p{M}]+){0,2} (?:phone|call|ফোন|কল) (?:d|kor|দ|কর)| (?:dak|jana|shekha|dhonn?[oy]*bad|thanks|ডাক|জানা|শেখা|ধন্যবাদ))',
)
/** "Oder sathe kotha bolte" */
const BESIDE = writtenSo('^ (?:sh?athe|sh?onge|ka[cs]h?e|সাথে|সঙ্গে|কাছে)(?![\\p{L}\\p{M}])')
/** "Bikaler moddhe", "lunch er por", "sokal 10 tar age", "Tasnim ke": none of them is what “ogula” may stand for. */
const WHEN_OR_WHOM = writtenSo(
  '(?:(?:sh?okal|dupur|bik[ae]l|rat|সকাল|দুপুর|বিক[াে]ল|রাত) )?(?<!\\S)[\\p{L}\\p{M}\\p{N}:]+ ?(?:(?:er|tar|এর|টার) )?(?:moddh?e|age|pore?|ke|মধ্যে|আগে|পরে?|কে) $',
)
const ONE_VERB =
  /^(?:(?:by|before|after) \S+ )?(?:(?:please|to|not|also) )*\p{L}+ (?:(?:up|back|out|to|with|about|for|at|on|after) )?$/iu
const THOSE =
  /^(?<all>(?<before>[^,;.:]{0,40}?)(?<!\p{L})(?:these|those)(?: (?<noun>(?!(?:is|was|has|needs|always)\b)\p{L}+s))?)(?!\p{L}| (?:who|that|which)(?!\p{L}))/iu
const THOSE_IN_BANGLA = writtenSo(
  '^(?<all>(?<before>[^,;.:]{0,40}?)(?<![\\p{L}\\p{M}])(?:(?:[eo]i?|sh?ei?|[এও]ই?|সেই?)(?: (?<kind>[\\p{L}\\p{M}]+))? ?(?:gul[aoi]|গুল[াোি])) ?(?<ending>r|ke|re|te|y|র|কে|রে|তে|য়)?)(?![\\p{L}\\p{M}])',
)
