import type { ReadCall } from '../../kernel/call'
import { ownManager, peopleNamed } from './people-named'
import { tellsToChange } from './wishes'

/** "Line 4 is down, tell Mizanur", "machine nosto, Mizanur ke janao": whom to tell goes before what, as elsewhere. */
export function withMessageFirst(call: ReadCall, text: string) {
  const found = text.length < LONG ? (AT_END.exec(text) ?? AT_END_IN_BANGLA.exec(text)) : undefined
  const { before = '', whom = '' } = found?.groups ?? {}
  const words = whom.split(' ')
  for (const place of words.keys()) {
    const what = [before, ...words.slice(0, place)].join(' ').replace(/[\s,.;!।]+$/, '')
    const who = calledSo(call, words.slice(place).join(' '), what)
    // "approve it and tell Nusrat" wants two things
    const isWish = tellsToChange({ text: what }) || ALSO_WANTS.test(what)
    // "tell Tanvir, Nusrat" tells both
    const isToOthers = place > 0 && peopleNamed(call, words[place - 1] ?? '').people.length > 0
    if (who) return isWish || isToOthers || LEADS_TO_IT.test(what) ? text : `tell ${who} ${what}`
  }
  return text
}

function calledSo(call: ReadCall, typed: string, before: string) {
  if (EVERYBODY.test(typed)) return 'everybody'
  if (MY_MANAGER.test(typed)) return ownManager(call)
  if (!HIM.test(typed)) return /[,.;]/.test(typed) || !peopleNamed(call, typed).people.length ? '' : typed
  // "A visitor for Kamal sir is here, let him know"
  const named = before.split(/[\s,.;]+/).filter(word => {
    const { people, isSure } = word.length > 2 ? peopleNamed(call, word) : { people: [], isSure: false }
    return isSure && people.length === 1
  })
  return named.length === 1 ? named[0] : ''
}

/** Who writes so much says first whom it is for. */
const LONG = 600
const BEFORE = '^(?<before>[^?？]{6,}?)[\\s,.;!।]+'
/** "I got a message from Rafi" wants none sent. */
const A_MESSAGE = '(?<!\\b(?:an?|the|any|no|new|his|her|my|your|their|this|that|last) )'
const WHOM = '(?<whom>[^\\s,.;!।]\\S*(?: \\S+){0,2}?)'

const AT_END = new RegExp(
  `${BEFORE}(?:(?:and|so|then|please|pls|plz|kindly|just|(?:can|could|would) (?:you|u)) ){0,3}(?:tell|inform|notify|${A_MESSAGE}(?:message|text|alert)|let) ${WHOM}(?: know)?(?: (?:please|pls|plz|about (?:it|this)))?[\\s.!]*$`,
  'i',
)

const AT_END_IN_BANGLA = new RegExp(
  `${BEFORE}${WHOM} ?(?:ke|k|কে) (?:(?:eta|ektu|এটা|একটু) )?(?:janao|janan|janaben|jan[aiy]+e? d\\w+|bolo|bolen|bole d\\w+|জানাও|জানান|জানিয়ে দ\\S+|বলো|বলেন|বলুন|বলে দ\\S+)[\\s.!।]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

const EVERYBODY =
  /^(?:every ?(?:one|body)|all|them all|sh?obai|সবাই|(?:(?:the|my|our|amar|amader|আমার|আমাদের) )?(?:[^\s,.;]+ )?(?:team|টিম))$/iu
const MY_MANAGER = /^(?:my|amar|আমার) (?:manager|boss|supervisor|ম্যানেজার|বস|সুপারভাইজার)$/iu
const HIM = /^(?:him|her|them|take|oke|unake|তাকে|ওকে|উনাকে|ও|তা|উনা)$/i

const ALSO_WANTS =
  /^(?:please |pls )?(?:prepare|put|remind|book|record|enter|apply|ask|arrange|find|show|mark|tell|file|submit|post|draft|print|upload|log|register|sign|extend|take|summari[sz]e|translate|look|calculate|count|list|compare|search|read|check)\b/i

/** "I want to tell Karim", "what shall I tell her", "if it rains, tell him": no message stands before it. */
const LEADS_TO_IT =
  /(?:^| )(?:to|not|never|don'?t|didn'?t|did|should|shall|must|will|can|could|would|i|you|who|what|when|how|said|says|asked|only|and|or|ar|ebong|sudhu|shudhu|je|ki|কী|কি|শুধু|আর|এবং|ও)$|^(?:what|who|how|when|where|why|did|has|have|is|are|should|can|could|if|unless|once|after|before|until|whenever|as soon as|in case|keno|kobe|jodi|kothay|কেন|কবে|যদি|কোথায়) |(?:^| )(?:ho|ge|pe|di|kor|thak|e|ash?|হ|গে|পে|দি|কর|থাক|এ|আস)(?:le|লে)$/iu
