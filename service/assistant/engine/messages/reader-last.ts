import type { ReadCall } from '../../../kernel/call'
import type { Turn } from '../engine'
import { isName } from '../names/said-re'
import { writtenSo } from '../reading/written-so'
import { toldInBangla } from './told-in-bangla'

/**
 * "Kal 7 tay ashte bolo Shirin ke", "tader ke phone korte bolo Shirin ke": whoever reads it stands last, and comes first for all that reads
 * messages. Else “tader” would get it.
 */
export const withReaderFirst = (call: ReadCall, turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said =>
    said.who === 'person' && [NAMED_LAST, NAMED_BEHIND_THING].some(one => one.test(said.text))
      ? { ...said, text: turned(call, said.text) }
      : said,
  ),
})

function turned(call: ReadCall, text: string) {
  const { what, tells, name = '', ke } = NAMED_LAST.exec(text.normalize('NFKC'))?.groups ?? {}
  if (what && isName(call, name)) return toldInBangla(`${name} ${ke} ${tells} ${what}`)
  const {
    thing,
    whom = '',
    to,
    toDo,
    says,
    then = '',
  } = NAMED_BEHIND_THING.exec(text.normalize('NFKC'))?.groups ?? {}
  return thing && isName(call, whom) ? toldInBangla(`${whom} ${to} ${says} ${thing}${then} ${toDo}`) : text
}

/** "Packing list er jonno Nadia ke size breakdown dite bolo", "comment gula Imran bhai ke dekhte bolo pathanor age" */
const NAMED_BEHIND_THING = writtenSo(
  '^(?<thing>\\S+ (?:\\S+ ){0,8}?(?:(?:e?r|এর|ের) (?:jonn?[oe]|জন্য)|\\S*gul[aoi]|\\S*গুল(?:ো|া|ি))) ',
  '(?<whom>[\\p{L}\\p{M}]+(?: (?:bh?ai|vai|apa|apu|sir|ভাই|আপা|আপু|স্যার))?) ?(?<to>ke|কে) (?<toDo>(?:\\S+ ){0,8}?\\S+(?:te|তে)) ',
  '(?<says>bol(?:o|en|un)|বল(?:ো|েন|ুন))(?<then> [^,;?]{3,40}?)?[\\s.!।]*$',
)

const NAMED_LAST = writtenSo(
  [
    '^(?<what>\\S+ (?:\\S+ ){0,40}?\\S+)(?<! ?(?:ke|কে)),? (?<tells>(?:bol|jig+[ea]sh? kor)(?:o|en|un)|jana(?:o|n)|(?:bole|janiye) d(?:ao|en|in)',
    '|(?:বল|জিজ্ঞেস কর)(?:ো|েন|ুন)|জানা(?:ও|ন)|(?:বলে|জানিয়ে) দ(?:াও|েন|িন))',
    ' (?<name>[\\p{L}\\p{M}]+(?: (?:bh?ai|vai|apa|apu|sir|ভাই|আপা|আপু|স্যার))?) ?(?<ke>ke|কে)[\\s.!।]*$',
  ].join(''),
)
