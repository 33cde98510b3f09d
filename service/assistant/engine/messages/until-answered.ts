import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/**
 * "Ask Rokeya whether she can come and tell Tanvir if not": only the first can be done now, as nobody here waits for what she answers;
 * nothing where no wish hangs on an answer. “Tell me if not” is hers to do.
 */
export function untilAnswered(typed: string): { now: string; later: string } | undefined {
  const text = comparable(typed).trim()
  const { now, later } = (THEN.exec(text) ?? IF_REFUSED.exec(text))?.groups ?? {}
  // "ask Rafi if he's ready and ask Lipi if she's ready": both are asked
  return now && later && !ASKS_AS_WELL.test(later) ? { now, later } : undefined
}

const ASKS_AS_WELL =
  /^(?:(?:please|pls) )?ask \S+ if (?:s?he|they)(?! (?:can['’]?t|cannot|won['’]?t|does|do|says?|refuses?|isn['’]?t|aren['’]?t|is not|are not))(?!\p{L})/iu

export const cannotWait = (later: string) =>
  TO_ASKER.test(later)
    ? 'The answer comes to you in Chat.\n\n'
    : `I can't wait for an answer, so I left out “${later}”. Tell me once you know it.\n\n`
const TO_ASKER = writtenSo('^(?:(?:tell|inform) me|let me know|(?:get|come) back to me)$|^(?:amake|আমাকে) ')

const WISH =
  '(?:tell|ask|inform|message|text|let|approve|decline|book|cancel|add|remind) (?!me know|us\\b)(?:\\S+ )*?'
const ORDER = `(?:remind me (?:\\S+ )*?|(?!\\S+ (?:me|us)\\b)${WISH})`
const IF_SO = 'if (?:not|no|so|yes|s?he\\b|they\\b)'
const ORDER_IN_BANGLA =
  '(?:na |না |jodi |যদি )\\S.*(?:ke|কে) (?:bol|jana|jigg|বল|জানা|জিজ্ঞ)[\\p{L}\\p{M}]+(?: (?:kor|d|কর|দ)[\\p{L}\\p{M}]+)?'
/** "… if she can't ask Hasina", "otherwise ask Imran": nobody needs a comma for these */
const IF_NOT =
  "(?:otherwise|or else|if (?:not|no|so|yes)|if (?:s?he|they) (?:can['’]?t|cannot|won['’]?t|(?:does|do|is|are)(?:n['’]?t| not)|says? (?:no|yes)))"
/** "… and tell Nusrat the answer", or only "and tell Nusrat" */
const ANSWER_TO =
  '(?:tell|inform|message|text|let) (?!me know|us\\b|him\\b|her\\b|them\\b)[\\p{L}\\p{M}]+(?: (?:know|(?:about )?(?:it|that)|the (?:answer|result|reply|number|figure)|what (?:s?he|they) (?:says?|answers?)))*'
const ANSWER_TO_IN_BANGLA =
  '[\\p{L}\\p{M}]+ ?(?:ke|কে) (?:(?:uttor|answer|ki bol\\S+|উত্তর|(?:কি|কী) বল\\S+) ?(?:ta |টা )?)?(?:jana|janiy|bol|জানা|জানিয়|বল)[\\p{L}\\p{M}]+(?: (?:d|দ)[\\p{L}\\p{M}]+)?'
const THEN = writtenSo(
  '^(?<now>(?:(?:please|pls) )?ask [^.?,]{2,80}? (?:if|whether|when|what|where|who|how|why) [^.?,]{2,200}?',
  '|[\\p{L}\\p{M}]+ ?(?:ke|কে) (?:jigg|জিজ্ঞ)[^,;।]{2,200}?)',
  '(?:\\s*[,;.?।]\\s*(?:(?:and|then|ar|আর) )?| (?:and|then|ar|আর) )',
  `(?<later>${IF_SO}[^,]*, (?:then )?${ORDER}\\S+|${IF_NOT},? (?:then )?${ORDER}\\S+|${ORDER}${IF_SO}.*?`,
  // "…, else Moriom"
  '|(?:or )?else (?:ask )?[\\p{L}\\p{M}]+',
  `|let me know|(?:get|come) back to me|${ANSWER_TO}|${ORDER_IN_BANGLA}|${ANSWER_TO_IN_BANGLA})[\\s.!।]*$`,
)

/** "Tell Sumi to stay until 7. If she can't, ask Hasina": what they are to do if something else is so, as with “they are broken”, is theirs. */
const IF_REFUSED = writtenSo(
  '^(?<now>(?:(?:please|pls) )?(?:tell|ask|message|inform) [^.?,]{2,80}? to [^.?]{2,200}?|[\\p{L}\\p{M}]+ ?(?:ke|কে) (?:bol|বল)[^;।]{2,200}?(?:te|তে))',
  '(?:\\s*[,;.।]\\s*(?:(?:and|but|ar|আর) )?| (?:and|but) )',
  "(?<later>(?:otherwise|or else|if not|if (?:s?he|they) (?:can['’]?t|cannot|won['’]?t|do(?:es)?(?:n['’]?t| not) want|says? no|refuses?|(?:is|are) (?:busy|off|away|sick|ill|not free))(?: [^,]{1,40})?)",
  `,? (?:then )?${ORDER}\\S+`,
  '|(?:na |না |jodi |যদি |nahole |নাহলে |noile |নইলে )(?:\\S+ ){0,3}?(?!amake|আমাকে)[\\p{L}\\p{M}]+ ?(?:ke|কে) (?:bol|jana|jigg|বল|জানা|জিজ্ঞ)(?!t|তে)[\\p{L}\\p{M}]+(?: (?:kor|কর)(?!t|তে)[\\p{L}\\p{M}]+)?)[\\s.!।]*$',
)
