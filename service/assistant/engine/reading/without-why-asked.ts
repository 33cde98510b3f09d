/*
 * Cuts a person's message down to its question where what follows only gives the reason for
 * asking, so that the reason isn't read as a wish. withoutWhyAsked goes through the messages of a
 * turn, leaves what others said as it is and hands each text to questionBeforeWhy. That tries two
 * patterns, one after the other, on the comparable form of the text.
 */
import type { Turn } from '../engine'
import { comparable } from './read-words'
import { writtenSo } from './written-so'

/** "Is Rubel in today, need to ask him about the samples": whoever says why they look for him wants nothing sent to him. */
export const withoutWhyAsked = (turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said =>
    said.who === 'person' ? { ...said, text: questionBeforeWhy(said.text) } : said,
  ),
})

export const questionBeforeWhy = (text: string) => {
  const typed = comparable(text).trim()
  const { question } = (ASKED_WITH_WHY.exec(typed) ?? WHOM_WITH_WHY.exec(typed))?.groups ?? {}
  // Neither pattern captures the question mark, so it is put back: "is rubel in today, i need him
  // for the samples" becomes "is rubel in today?". Without a match the text goes back as typed,
  // not in its comparable form.
  return question ? `${question}?` : text
}

/** "Who do I ask to reopen November, I need to fix an entry" */
const WHOM_WITH_WHY =
  /^(?<question>who(?:m)? (?:do|can|should|must) i (?:ask|talk|speak|tell|call|contact|go)(?!\p{L})[^,;.?]{3,100})[,;.?]+ (?:because |as )?(?:i|we)(?:['’]ve| have)? (?:need|have|want|got) to [^,;?]+$/iu

const WHY =
  "(?:(?:i|we)(?:['’]ve| have)? )?(?:(?:just|only|really|urgently|got|still) )*(?:need|have|want|wanted|needed|got|must|would like|wanna|gotta)(?:(?: to)? (?:ask|talk|speak|see|meet|discuss|catch|reach|find|show)(?: (?:something|it|this|that))?(?: (?:to|with))?)? (?:(?:him|her|them)(?! to(?!\\p{L}))(?!\\p{L})|(?<=to (?:ask|talk|speak|know) )about(?!\\p{L}))[^,;.?!]*"
const THEM = '(?:oke|ore|take|tare|unake|onake|oder ?ke|(?:or|tar|unar|onar|oder) (?:sh?athe|kachh?e))'
const THEM_IN_BANGLA = '(?:ওকে|ওরে|তাকে|তারে|উনাকে|ওনাকে|ওদেরকে|(?:ওর|তার|উনার|ওনার|ওদের) (?:সাথে|সঙ্গে|কাছে))'
const WANTS =
  '(?:j[ie]g+[aei]sh? kor(?:te|ar|a|bo|tam)|kotha|dorkar|khuj(?:chh?i|tesi)|জিজ্ঞ(?:েস|াসা) কর(?:তে|ার|া|বো?|তাম)|কথা|দরকার|খুঁজ(?:ছি|তেছি))(?! (?:bolo|bolen|বলো|বলেন)(?![\\p{L}\\p{M}]))'
/**
 * The first part refuses a text that tells somebody to say or pass on something, wherever that
 * stands, and the second wants a question at the start. Only then are question and reason split.
 */
const ASKED_WITH_WHY = writtenSo(
  '^(?!.*(?<![\\p{L}\\p{M}])(?:bol(?:o|en|un|ben)|jana(?:o|n|ben)|বল(?:ো|েন|ুন|বেন)|জানা(?:ও|ন|বেন))(?![\\p{L}\\p{M}]))',
  "(?=(?:(?:hi|hey|hello|vexo|please|pls)[\\s,]+)*(?:is|are|was|will|does|do|did|has|can|when|where|who|what)(?:['’]?s)?(?!\\p{L})|[^,;.?।]*(?<![\\p{L}\\p{M}])(?:ki|koi|kothay|kobe|kokhon|koytay|a[sc]h?e(?:n|si)?|কি|কই|কোথায়|কবে|কখন|কয়টায়|আছেন?|আসছেন?|আসবেন?)(?![\\p{L}\\p{M}]))",
  `(?<question>[^,;.?।]{3,120}?(?:, ?\\p{L}+ or \\p{L}+)?)(?:\\s*[,;.?।–-]+\\s*|\\s+(?=because |cause |as |since |karon |কারণ ))(?:(?:because|cause|coz|as|since|karon|কারণ) )?(?:(?:i|ami|আমি|amar|আমার) )?(?:${WHY}|(?:${THEM}|${THEM_IN_BANGLA}) [^,;.?!।]{0,60}?${WANTS}[^,;.?!।]*)[\\s.!।]*$`,
)
