import type { Said } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/** "How many customers do I have?", "who was the first?" asks for a day, and not for the line on top. */
export function firstOrLast(messages: Said[]) {
  // as they said it: elsewhere, “the first” has become whoever stands on top
  const [before = '', text = ''] = messages
    .flatMap(said => (said.who === 'person' ? comparable(said.text).trim() : []))
    .slice(-2)
  // "who came first today?", "and last?"
  const isOther = ONLY_END.test(text) && IN_TIME.test(before)
  const end = endAsked(
    isOther ? `who was ${text.replace(/^and /i, '')}` : text.replace(BOUGHT, 'was').replace(OF_THEM, ''),
  )
  return end && { by: 'age' as const, isLeast: end === 'first' }
}
const ONLY_END = /^(?:and )?(?:the )?(?:first|last)[^\p{L}\p{N}]*$/iu
const IN_TIME = /^(?:and )?(?:who|which)\b.* (?:first|last)(?= (?:today|yesterday)|[^\p{L}\p{N}]*$)/iu
/** "Who bought last?", "who was the first customer?", "who was the first to pay?" */
const BOUGHT = /(?<=^(?:(?:and|so) )?(?:who|which(?: one)?) )bought(?= )/iu
const OF_THEM = /(?<= (?:first|earliest|last|latest)) (?:customer|to \p{L}+)(?=[^\p{L}\p{N}]*$)/iu

/** "Who was the first?", "whose ends last?", "konta sobar age?" */
export const endAsked = (text: string) =>
  DOES_ONE.test(text) ? undefined : FIRST.test(text) ? 'first' : LAST.test(text) ? 'last' : undefined

/** "Prothom ta ke nibe?", "শেষেরটা কে করবে?": who does something with that one, and not which it is */
const DOES_ONE = writtenSo(
  '(?:prothom|sh?esh|প্রথম|শেষ)(?:er|ের)? ?(?:ta|টা) (?:ke|কে) (?!(?:chh?ilo|silo|a[cs]h?e|hob[ae]|ছিল|আছে|হবে)(?![\\p{L}\\p{M}]))[\\p{L}\\p{M}]+[^\\p{L}\\p{M}\\p{N}]*$',
)

const asksFor = (end: string, inBangla: string) =>
  writtenSo(
    `^(?:(?:and|so|ok|ar|আর) )*(?:(?:who|which|what|whose)(?: one)?(?:[’']?s| is| was| are| were| will be| has)?(?: (?:the|very|due|to be|coming|ending|leaving|starting))* ?${end}(?: one)?(?: (?:to|of) (?:${VERB}|them|those|these|all))*`,
    `|(?:who|which|what|whose)(?: one)? (?:will |did |does )?${VERB} (?:the )?(?:very )?${end}`,
    `|(?:(?:[oe]|ta)der |[eo]gul[ao]r? )?(?:(?:moddhe|মধ্যে) )?(?:ke|kar|karta|kon ?ta|kon ?jon|konti|কে|কার|কারটা|কোন ?টা|কোন ?জন|কোনটি) (?:(?:sh?obar|sh?obcheye|সবার|সবচেয়ে) )?${inBangla}(?: [\\p{L}\\p{M}]+){0,2}`,
    `|(?:sh?obar |সবার )?${inBangla}(?: ?(?:ta|jon|টা|জন))? (?:ke|kar|karta|kon ?ta|কে|কার|কারটা|কোন ?টা)(?: [\\p{L}\\p{M}]+){0,2})[^\\p{L}\\p{M}\\p{N}]*$`,
  )
const VERB =
  '(?:come|comes|came|join|joins|joined|start|starts|started|leave|leaves|left|end|ends|ended|expire|expires|expired|finish|finishes|finished|go|goes|went|get in|got in|arrive|arrived|apply|applied|(?:be|is|are|was|comes?|gets?) (?:back|done|due|over|finished|ready)|is)'
const FIRST = asksFor('(?:first|earliest)', '(?:age|agey|prothom|prothome|আগে|প্রথম|প্রথমে)')
const LAST = asksFor('(?:last|latest)', '(?:por[ey]|sh?eshe?|পরে|শেষে?)')
