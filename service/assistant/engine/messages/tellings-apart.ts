import type { ReadCall } from '../../../kernel/call'
import type { Turn } from '../engine'
import { isName } from '../names/said-re'
import { writtenSo } from '../reading/written-so'

/**
 * "Tell Nusrat the cloth is here tell Rubel to start", "the blade broke ask Habib if he has another", "amar jor nusrat apa ke bolo …", said in
 * one breath: with the comma that tells all else where the next message begins. "Tell Nusrat I will tell Rubel" is one.
 */
export const withTellingsApart = (call: ReadCall, turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said =>
    said.who === 'person' ? { ...said, text: apart(call, said.text) } : said,
  ),
})

function apart(call: ReadCall, text: string) {
  const isTold = TELLS_FIRST.test(text)
  if (!isTold && (text.length > LONGEST_REASON || NO_REASON.test(text))) return text
  let from = 0
  return text
    .normalize('NFKC')
    .replace(TOLD_TOO, '')
    .replace(NEXT, (gap, ...found) => {
      const [at, typed, { verb = '', whom = '', inBangla = '', rest = '' }] = found.slice(-3)
      const said = typed.slice(from, at)
      const goesOn =
        !SAYS_SOMETHING.test(said) ||
        (verb ? GOES_ON : GOES_ON_IN_BANGLA).test(said) ||
        HAS_IF.test(said) ||
        (!isTold && !(ONLY_TELLS.test(verb) || TELLS_MORE.test(typed.slice(at)))) ||
        (TO_DO.test(said) && ONLY_WHEN.test(rest))
      if (goesOn || !(HIM.test(whom) || isName(call, whom || inBangla))) return gap
      from = at + gap.length
      return ', '
    })
}

/** Who writes more has commas. */
const LONGEST_REASON = 200
/** "Did Nusrat tell Rubel?", "let Kamal tell her", "approve his leave, tell him": a question, or a wish of its own */
const NO_REASON = writtenSo(
  '[,;:?।]|^\\s*(?:(?:please|pls|ok|and) )*(?:what|who|whom|whose|how|when|where|why|which|did|does|do|has|have|had|is|are|was|were|should|shall|can|could|will|would|may|let|make|have|get|remind|add|show|give|find|approve|decline|keno|kobe|ke|ki|কেন|কবে|কে|কি)(?![\\p{L}\\p{M}])',
)
const ONLY_TELLS = /^(?:tell|ask|inform)$/i
/** "… nusrat apa ke bolo ami 3 tay jabo": what stands last only passes on what came before. */
const TELLS_MORE = writtenSo(
  '^ (?:[\\p{L}\\p{M}]+ ){1,2}?(?:(?:ke|কে) )?(?:bolo|বলো|bolen|bolun|বলেন|বলুন) (?:je |যে )?[\\p{L}\\p{M}]+ \\S',
)

const TOLD_IN_BANGLA =
  '(?:ke|k|কে) (?:bol(?:o|en|un)|jana[on]|বলো|বলেন|বলুন|জানাও|জানান)(?! (?:na|ni|nai|না|নি|নাই)(?![\\p{L}\\p{M}]))(?![\\p{L}\\p{M}])'
const TELLS_FIRST = writtenSo(
  `^\\s*(?:(?:please|pls) )?(?:(?:tell|ask|inform|remind|message|text|let) \\p{L}|[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? ?${TOLD_IN_BANGLA})`,
)
/** Each gap between two words is looked at once. */
const NEXT = new RegExp(
  writtenSo(
    '(?<=[\\p{L}\\p{M}\\p{N}]) (?=(?<verb>tell|ask|inform|remind|message|text|let) (?<whom>\\p{L}{2,30})(?<rest> \\p{L}+)',
    `|(?<inBangla>[\\p{L}\\p{M}]{2,30}?)(?: (?:(?:ar|o|আর|ও) )?[\\p{L}\\p{M}]{2,30}?)? ?${TOLD_IN_BANGLA})`,
  ),
  'giu',
)
/** "… and tell Tahmina too that the cards are due", "tell Mahmud bhai as well, he should join": no word of what they read */
const TOLD_TOO =
  /(?<=(?<!\p{L})(?:tell|ask|inform|remind|message) \p{L}{2,30}(?: (?:bhai|vai|apa|sir|madam))?) (?:too|also|as well)(?:,(?= (?:s?he|they) )|(?= (?:that|to|about|s?he|they) ))/giu
/** "… ask her to start" */
const HIM = /^(?:him|her)$/i
/** More than whom it is for */
const SAYS_SOMETHING = writtenSo('^\\s*\\S+ \\S+ (?:(?:bol|jana|বল|জানা)\\S* )?\\S')
/** "… I will tell Rubel", "… the text Rubel sent" */
const GOES_ON = new RegExp(
  [
    '(?<!\\p{L})(?:to|not|and|or|i|we|you|they|s?he|me|us|him|her|them|who|will|would|can|could|should|must|may|might|shall|do|does|did|go|come',
    "|let|please|pls|also|just|first|then|never|always|better|the|an?|my|your|his|this|that|\\p{L}{2,5}n['’]?t)$",
  ].join(''),
  'iu',
)
/** "… kapor ashle Rubel ke bolo" */
const GOES_ON_IN_BANGLA = writtenSo(
  '(?:le|লে|(?<![\\p{L}\\p{M}])(?:ar|o|r|ebong|and|je|apni|tumi|আর|ও|এবং|যে|আপনি|তুমি))$|(?<![\\p{L}\\p{M}])(?:jeno|যেন) ',
)
const HAS_IF = writtenSo(
  ':|(?<![\\p{L}\\p{M}])(?:if|when|whenever|once|unless|before|after|jodi|যদি)(?![\\p{L}\\p{M}])',
)
/** "Tell Nusrat to check the cloth tell Rubel if it is torn" */
const TO_DO = /^\s*\S+ \S+(?: \S+)? to \p{L}/iu
const ONLY_WHEN = /^ (?:if|when|whenever|once|about|it|that|so)$/iu
