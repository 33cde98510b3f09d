import { KE_BOLO } from './reading/ke-bolo'
import { comparable } from './reading/read-words'
import { writtenSo } from './reading/written-so'

/** "Let me know when Jahanara comes": what stands now would read as if they were told of it later. */
export const asksToWatch = (typed: string) => WHEN_IT_IS_SO.test(comparable(typed).trim())

export const CANNOT_WATCH =
  'I can’t watch for that: I only answer when I am asked. Ask me again when you want to know.'

/** "Remind me when Nusrat is back to change the belt", "nusrat apa ashle mone koraiyen …" */
export const remindsOnceSo = (typed: string) => REMINDS_ONCE_SO.test(comparable(typed).trim())

export const CANNOT_REMIND_THEN =
  'I added nothing, as I can’t watch for that. Tell me the day, such as “remind me on Sunday to …”.'

const REMINDS_ONCE_SO = writtenSo(
  '^(?:(?:please|pls|and|ok) )*remind me (?:when|once|as soon as) (?!i(?!\\p{L}))[^,;:?]{2,40}? (?:is|are|comes?|gets?|arrives?|returns?|finish(?:es)?)(?!\\p{L})',
  '|^(?!.*(?:ke|কে) (?:bol|বল))(?!(?:ami|আমি) )(?:[\\p{L}\\p{M}]+ ){1,4}(?:(?:ash|as|phir|fir|pouchh?)le|(?:আস|ফির|পৌঁছা)লে),? (?:(?:amake|amare|আমাকে|আমারে) )?(?:mone kor|মনে কর)',
)

const WHEN_IT_IS_SO = writtenSo(
  '^(?:(?:please|pls|and|ok) )*(?:let me know|notify me|alert me|inform me|ping me) (?:when|once|as soon as) .+ ',
  '(?:comes?(?: (?:in|back))?|arrives?|leaves?|repl(?:y|ies)|answers?|finish(?:es)?|gets? (?:here|in|back|done|paid)',
  '|(?:is|are|has|have)(?: been)? (?:here|in|back|done|ready|finished|approved|paid|sent|signed|answered|arrived|left))[^\\p{L}]*$',
  // "Rubel ke bolo, buyer ashle amake janaio" is his to do
  `|^(?!.*(?<!ama|আমা)${KE_BOLO}).*(?:(?:ash|as|el|hoi?|pa?i|ge|pouchh?|phir|fir)le|(?:আস|এ|হ|হই|পে|পাই|গে|ফির|পৌঁছা)লে),? (?:(?:amake|amare|আমাকে|আমারে) )?(?:jana(?:i?y?o|ben|iben|iyen)|jani[ey]+ ?d\\S+|জানা(?:ই?ও|বেন|ইবেন|ইয়েন)|জানিয়ে দ\\S+)[^\\p{L}\\p{M}]*$`,
  // "Na korle mone koraye dio", "remind Sumi if she hasn't done it": all that it says is when
  '|^(?:\\S+ ){0,3}(?:na|না) [\\p{L}\\p{M}]+(?:le|লে),? (?:[\\p{L}\\p{M}]+(?:ke|re|কে|রে) )?(?:mone kor|মনে কর)\\S* (?:d|দ)\\S+[^\\p{L}\\p{M}]*$',
  '|^(?:(?:please|pls|and|ok) )*remind (?!me\\b)\\S+(?: \\S+)? (?:if|unless|once|as soon as) (?:s?he|they|it) (?:has|have|is|are|was|were|does|do|did|had|hasn|haven|isn|aren|wasn|weren|doesn|don|didn)(?!\\p{L})[^,:;]*$',
)
