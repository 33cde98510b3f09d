import { withoutTitle } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import type { Turn } from '../engine'
import { isName } from '../names/said-re'
import { CALLED, POLITE } from '../reading/ke-bolo'
import { writtenSo } from '../reading/written-so'
import { toldInBangla } from './told-in-bangla'

/**
 * "Kal 7 tay ashte bolo Shirin ke", "tader ke phone korte bolo Shirin ke": whoever reads it stands last, and comes first for all that reads
 * messages. Else “tader” would get it.
 */
export const withReaderFirst = (call: ReadCall, turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said => {
    if (said.who !== 'person') return said
    const text = together(call, TELLS_THAT.exec(said.text)?.groups?.all ?? said.text)
    return [NAMED_LAST, REMINDED_LAST, NAMED_BEHIND_THING].some(one => one.test(text))
      ? { ...said, text: turned(call, text) }
      : { ...said, text }
  }),
})

/** "I have fever. Nusrat apa ke bolo ar Shirin apa keo": both read that, and neither reads of the other. */
function together(call: ReadCall, text: string) {
  const {
    before = '',
    one = '',
    other = '',
    tells = '',
  } = AND_OTHER.exec(text.normalize('NFKC'))?.groups ?? {}
  const { first = '', also = '', next = also, telling = '' } = AND_OTHER_IN_ENGLISH.exec(text)?.groups ?? {}
  if (telling && [first, next].every(name => isName(call, withoutTitle(name))))
    return `${telling}${first} and ${next}`
  if (![one, other].every(name => isName(call, withoutTitle(name)))) return text
  const [and, ke] = /[\u0980-\u09ff]/.test(other) ? ['আর', 'কে'] : ['ar', 'ke']
  return `${before}${one} ${and} ${other} ${ke} ${tells}`
}

function turned(call: ReadCall, text: string) {
  const { what, tells, name = '', ke } = NAMED_LAST.exec(text.normalize('NFKC'))?.groups ?? {}
  if (what && isName(call, name)) return toldInBangla(`${name} ${ke} ${tells} ${what}`)
  if (what && THEM.test(name)) return `${name}${ke} ${tells} ${what}`
  const reminded = REMINDED_LAST.exec(text.normalize('NFKC'))?.groups
  if (reminded) {
    const { whom = '', him = isName(call, whom) ? `${whom} ${reminded.to}` : '', reminds } = reminded
    return him ? `${him} ${reminds}` : text
  }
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

/** "Jahanara r machine e Rokeya ke boshte bolo", "packing list er jonno Nadia ke size breakdown dite bolo", "comment gula Imran bhai ke dekhte bolo pathanor age"; “করিম বলেছে” is no such thing */
const NAMED_BEHIND_THING = writtenSo(
  `^(?<thing>(?:\\S+ ){0,3}?(?:(?:aj|kal|porshu|আজ|কাল|পরশু)(?:ke|কে)?|\\S*(?:kale?|pure|kele|rate|সকালে|দুপুরে|বিকেলে|বিকালে|রাতে|বার))|\\S+ (?:\\S+ ){0,8}?(?:(?:e?r|এর|ের) (?:jonn?[oe]|জন্য)|\\S*gul[aoi]|\\S*গুল(?:ো|া|ি)|e|te|ta|\\S*(?:তে|টা|[ক-হ]ে(?<![েলরআ]ছে)))) `,
  `(?<whom>${CALLED}) ?(?<to>ke|কে) (?<toDo>(?:\\S+ ){0,8}?\\S+(?:te|তে)) `,
  '(?<says>bol(?:o|en|un)|বল(?:ো|েন|ুন))(?<then> [^,;?]{3,40}?)?[\\s.!।]*$',
)

const ONE = `[\\p{L}\\p{M}]{3,30}?(?: ${POLITE})?`
const TELLS = 'bol(?:o|en|un)|jana(?:o|n)|বল(?:ো|েন|ুন)|জানা(?:ও|ন)'
const AND_OTHER = writtenSo(
  `^(?<before>\\S[^?]{4,300}?[,.;।!] ?)(?<one>${ONE}) ?(?:ke|কে) (?<tells>${TELLS})[,;.।]? (?:(?:ar|r|আর|ebong|এবং) )?(?<other>${ONE}) ?(?:ke ?o|কে ?ও)(?: (?:${TELLS}))?[\\s.!।]*$`,
)
/** "Thank you for yesterday, tell Shirin that" */
const TELLS_THAT = writtenSo(
  `^(?<all>\\S[^?]{4,300}?[,.;!] ?(?:(?:and|please|pls) )*(?:tell|inform) ${ONE}) (?:that|this|it|so)[\\s.!]*$`,
)
/** "… tell Nusrat, Shirin too" */
const AND_OTHER_IN_ENGLISH = writtenSo(
  `^(?<telling>\\S[^?]{4,300}?[,.;!] ?(?:(?:and|please|pls) )*(?:tell|inform) )(?<first>${ONE})(?:,? and also (?<also>${ONE})|[,.]? (?:and )?(?<next>${ONE}) (?:too|also|as well))[\\s.!]*$`,
)

const NAMED_LAST = writtenSo(
  [
    '^(?<what>\\S+ (?:\\S+ ){0,40}?\\S+)(?<! ?(?:ke|কে)),? (?<tells>(?:bol|jig+[ea]sh? kor)(?:o|en|un)|jana(?:o|n)|(?:bole|janiye) d(?:ao|en|in)',
    '|(?:বল|জিজ্ঞেস কর)(?:ো|েন|ুন)|জানা(?:ও|ন)|(?:বলে|জানিয়ে) দ(?:াও|েন|িন))',
    ` (?<name>${CALLED}) ?(?<ke>ke|কে)[\\s.!।]*$`,
  ].join(''),
)
/** "Kal ashte bolo take" */
const THEM = writtenSo('^(?:ta|o|una|ona|তা|ও|উনা|ওনা)$')

/** "Ektu mone koriye dao take", "meeting er kotha mone koriye dio Rakib ke" */
const REMINDED_LAST = writtenSo(
  '^(?<reminds>(?:[^,;:?]{1,100} )?(?:mone kor(?:iy?e|a[iy]?e?|ay)|মনে করিয়ে) (?:d(?:io|ao|en|in|iyo|iyen|iben)|দ(?:িও|িয়ো|াও|েন|িন|িয়েন|িবেন)))',
  ` (?:(?<him>take|oke|unake|onake|তাকে|ওকে|উনাকে|ওনাকে)|(?<whom>${CALLED}) ?(?<to>ke|কে))[\\s.!।]*$`,
)
