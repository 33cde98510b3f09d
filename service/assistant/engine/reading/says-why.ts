import { writtenSo } from './written-so'

/** "The mill is closed on Sunday, so push the costing": that day only says why. */
export function onlySaysWhy(text: string, said: string) {
  const halves = halvesOf(text)
  const [half = '', ...others] = halves.filter(part => part.toLowerCase().includes(said.toLowerCase()))
  return halves.length > 1 && !others.length && TELLS_OF_THEM.test(half)
}

/** "… to Sunday, she needs more time": the wish, and why. */
export const halvesOf = (text: string) =>
  withThingFirst(text)
    .split(HALVES)
    .filter(half => half.trim())

const HALVES = /(?<!\s)\s*[,;।]\s+|(?<!\s)\s+[–-]\s+|(?<=\p{L}{2})\.\s+/u

/** "PRO-6: Nusrat is away on Sunday, give it to Shirin" gives PRO-6 to her. */
const withThingFirst = (text: string) => text.replace(THING_FIRST, '$<why>, $<wish>$<thing>$<rest>')
const THING_FIRST =
  /^(?<thing>[^:,;.?]{3,60}): (?<why>[^:,;.?]+), (?<wish>(?:so |please |pls )*(?:give|move|push|assign|set|make|cancel|close|put) )it(?<rest>(?!\p{L}).*)$/isu

/** "He has time", "the buyer is on holiday", "gari nosto hoise": a state, and nothing that was finished */
export const TELLS_OF_THEM = writtenSo(
  '^(?!.*(?:done|finished|completed?|sent|ready|sh?esh|শেষ))(?:(?:because|as|since|karon|কারণ) )?(?:',
  "i(?:['’]?m| am) (?:in|at|out|off|away|busy|not)(?!\\p{L})|(?:s?he|they|it)(?:['’](?:s|re|ll|ve)|(?! (?:must|should|has to|have to|needs? to|can|may|will) ) \\p{L}+)(?: |$)",
  "|(?!(?:i|we) )(?:[\\p{L}\\p{N}]+ ){1,4}?(?:is|are|was|were|has|have|had|needs|(?:is|are|has|have|did|does|do|ca)n['’]?t)(?! (?:to|due) ) ",
  // "Delwar did it this morning"
  '|(?!(?:i|we) )\\p{L}+ (?:\\p{L}+ )?(?:did|changed|fixed) (?:it|that|them)(?!\\p{L})',
  '|.*(?<![\\p{L}\\p{M}])(?:nai|nei|busy|chh?uti ?te|osh?ush?tho|nosh?to|a[cs]h?e|as[eh]e ?ni|নাই|নেই|ব্যস্ত|ছুটিতে|অসুস্থ|নষ্ট|আছে|আসেনি)[\\s.!।]*$)',
)
