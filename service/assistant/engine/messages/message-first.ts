import { spokenTo, toThem } from '../../../../model/chat/to-them'
import { givenName, withoutTitle } from '../../../../model/names'
import { upperFirst } from '../../../../model/words'
import type { ReadCall } from '../../../kernel/call'
import { mayCall } from '../../../kernel/rights'
import { departmentCalled, everyone, KINDS_OF_WORK } from '../../../people'
import { saysOnlyNo } from '../cards/what-is-right'
import { namedFirst, ownManager, peopleNamed } from '../names/people-named'
import { CALLED, KE_BOLO } from '../reading/ke-bolo'
import { asks, comparable, saysLittle, wordsOf } from '../reading/read-words'
import { tellsToChange } from '../reading/wishes'
import { writtenSo } from '../reading/written-so'
import { idsOf } from './not-for'
import { eitherOfRow, endsInFamilyName, IN_BANGLA, isOneName, withRowJoined } from './readers-in-row'
import { toldInBangla } from './told-in-bangla'
import { toldInNotice } from './told-in-notice'
import { toldOfReader } from './told-of-reader'
import { onlyDoerOf, withDoerNamed } from './whoever-does'

/**
 * "Line 4 is down, tell Mizanur", "machine nosto, Mizanur ke janao": whom to tell goes before what, as elsewhere. "Sumi isn't here,
 * tell her to call me" says first why. What stood before may want something itself: "Imran leave ok, tell him", so it stays as `before`.
 */
export function withMessageFirst(call: ReadCall, said: string): { text: string; before?: string } {
  const [, got = '', toDo = ''] = GETS_TO_DO.exec(said) ?? []
  const order = isOneName(call, got) ? `tell ${got} to ${toDo}` : said.replace(PASSES_ON, 'tell $1')
  const typed = withDoerNamed(call, withOwnManager(call, toldInBangla(order))).replace(
    ANNOUNCEMENT,
    (_, puts, which = 'a') => `${puts}${which} notice`,
  )
  const alone = (ONLY_TO.exec(typed)?.[1] ?? '').split(AND).map(one => calledSo(call, one, ''))
  if (alone.every(Boolean)) return { text: `message ${alone.join(' and ')}` }
  const {
    other = '',
    reader = other,
    letter = '',
  } = (WRITTEN_TO.exec(typed) ?? WRITTEN_SAYING.exec(typed))?.groups ?? {}
  const named = reader && calledSo(call, reader, '')
  if (named) return { text: `message ${named.replace(/:$/, '')}: ${letter}` }
  const inNotice = toldInNotice(typed)
  if (inNotice && 'about' in inNotice) return { text: `write a notice about ${inNotice.about}` }
  if (inNotice?.of) return { text: `${inNotice.of} sobaike janao ${inNotice.notice}` }
  const notice = inNotice?.notice ?? noticeIn(typed)
  if (notice) return { text: `${ONLY_DRAFTS.test(typed) ? 'draft' : 'post'} a notice that ${notice}` }
  const text = askedAtOnce(typed)
  if (text.length > LONG) return { text }
  const { why = '', tells = '', him = '', message = '' } = WITH_REASON.exec(text)?.groups ?? {}
  const told = message && !isMore(why) && !beginsWithOrder(why) ? calledSo(call, him, why) : ''
  const also = (told && ALSO_TOLD.exec(`${why} ${message}`)?.groups) || undefined
  if (also) return { text: `message ${told}: ${also.state}. Please ${also.toDo}`, before: also.state }
  // "Hasina passed with 100%, tell her well done": what for
  if (told && ONLY_PRAISES.test(message))
    return { text: `message ${told}: ${toldOfReader(call, told, why)}. ${message}`, before: why }
  // "Sumi needs thread, tell her it's in the store", "Nusrat's line is short of two people, tell her I send them at 2"
  const ofHer =
    told && /(?<!\p{L})(?:it|they|them)(?!\p{L})/iu.test(message) ? toldOfReader(call, told, why) : why
  if (ofHer !== why)
    return { text: `message ${told}: ${upperFirst(ofHer)}. ${upperFirst(message)}`, before: why }
  if (told) return { text: `${tells} ${told} ${message}`, before: why }
  const { stated = '', next = '', says } = TOLD_ON_IN_BANGLA.exec(text)?.groups ?? {}
  const isStated = says && !isMore(stated) && !ORDERS_IN_BANGLA.test(stated) && !asksInBangla(stated)
  const toldOn = isStated ? calledSo(call, next, stated) : ''
  if (toldOn) return { text: `${toldOn} ke bolo ${says}`, before: stated }
  const away = AWAY_FIRST.exec(text)?.groups
  if (away) return { text: `${away.telling}, ${away.away}` }
  const behind = toldBehindReason(call, text)
  if (behind) return behind
  const { before = '', whom = '' } = (AT_END.exec(text) ?? AT_END_IN_BANGLA.exec(text))?.groups ?? {}
  const words = whom.split(' ')
  const [gap = ' '] = /^[\s,.;!।]+/.exec(text.slice(before.length)) ?? []
  const isNext = HIM.test(whom) || /^and /i.test(text.slice(before.length + gap.length))
  for (const place of words.keys()) {
    // "ask Kamal for them": whoever stands behind “for” isn't asked
    if (LEADS_ON.test(words[place - 1] ?? '')) continue
    const what = (before + gap + words.slice(0, place).join(' ')).replace(/[\s,.;!।]+$/, '')
    const who = calledSo(call, words.slice(place).join(' '), what)
    // "tell Tanvir, Nusrat" tells both
    const isToOthers = place > 0 && peopleNamed(call, words[place - 1] ?? '').people.length > 0
    const [, written] = WRITES_DOWN.exec(what) ?? []
    if (who && written) return { text: `tell ${who} ${toldOfReader(call, who, written)}`, before: what }
    const done = who && itemDone(what)
    if (done) return { text: `tell ${who} ${done.why}`, before: done.wish }
    if (who)
      return isToOthers || isMore(what) || (isNext && beginsWithOrder(what)) || saysOnlyNo(what)
        ? { text }
        : { text: `tell ${who} ${toldOfReader(call, who, what)}`, before: what }
  }
  return { text }
}

const LEADS_ON = /^(?:for|about|with|from|of)$/i

/** "Get Nadia to call me", "have her call me" */
const GETS_TO_DO =
  /^(?:(?:please|pls|can you|could you) )*(?:get (?=\p{L}+ to )|have (?=\p{L}+ (?:sit|stand|stay|work (?:on|at|in)|take over|cover|start|go|speak|talk|look|sign|pay|order|count|call|phone|ring|send|bring|come|meet|see|write|check|fix|finish|help|join|wait)(?!\p{L})))(\p{L}+) (?:to )?(\p{L}.*)$/isu
/** "Can you pass on to Tanvir that the boiler leaks" */
const PASSES_ON =
  /^(?:(?:please|pls|can you|could you) )*(?:pass|forward|relay) (?:(?:it|this|the word) )?(?:on )?to (\p{L}[\p{L} ,&]{1,60}?)(?=: | that )/iu

/** "Tell boss I'm late", "tell madam I leave at 4": their own, unless a name follows, as in “madam Farhana”. */
const withOwnManager = (call: ReadCall, text: string) =>
  text
    .replace(BOSS_TOLD, all => (ownManager(call) ? `${ownManager(call)} ke ` : all))
    .replace(TELL_BOSS, (all, tells: string, next: string) => {
      const manager = peopleNamed(call, next).people.length ? '' : ownManager(call)
      return manager ? `${tells.replace(/let$/i, 'tell')} ${manager} ${next}` : all
    })
/** "Apa ke bolen kal amar meyer porikkha" */
const BOSS_TOLD = writtenSo(
  '^(?:(?:amar|আমার) )?(?:apa|apu|sir|madam|boss|manager|supervisor|bh?ai|vai|আপা|আপু|স্যার|ম্যাডাম|বস|ম্যানেজার|সুপারভাইজার|ভাই) ?(?:ke|কে) (?=(?:bolo|বলো) \\S+ \\S|(?:mone kor|মনে কর))',
)
const TELL_BOSS =
  /^((?:please |pls |plz )?(?:tell|inform|message|text|let(?=(?: the| my)? \S+ know ))) (?:the |my )?(?:boss|manager|supervisor|sir|madam|mam|maam|ma'am) (?:know )?(?:that )?(?!of\b|in\b|from\b|and\b|or\b)([\p{L}\p{M}'’]+)/iu

/**
 * "Kal 10 tay meeting, ekta notice dao", "put up a notice: …": all but the order is what everybody reads. Of "a notice about the
 * meeting", nobody knows yet what it says.
 */
function noticeIn(typed: string) {
  const { notice = '' } =
    (HEADED.exec(typed) ?? NOTICE_LAST.exec(typed) ?? NOTICE_FIRST.exec(typed))?.groups ?? {}
  return notice.length > SHORTEST && !ONLY_ABOUT.test(notice) && !isMore(notice) ? notice.trim() : ''
}
const SHORTEST = 5
/** "Notice for everyone pls - the canteen is closed", "sobar jonno notice: …", said as its heading would be */
const HEADED = writtenSo(
  '^(?:(?:notice|announcement)(?: (?:for|to) (?:all|every ?(?:one|body)|the (?:whole )?(?:factory|company|staff)))?(?:,? (?:please|pls|plz))?\\s*[:–-]+',
  '|(?:sh?obar jonn?[eo]|sh?obaike|সবার জন্যে?|সবাইকে) (?:(?:ekta|একটা) )?(?:notice|নোটিশ)\\s*[:,।–-]+)\\s*(?<notice>\\S+ [^?]+)$',
)
/** Nobody else is to see it yet. */
const ONLY_DRAFTS = /(?:^|[,;.]\s*)(?:(?:please|pls) )?draft /i

/** What is announced is put up as a notice. */
const ANNOUNCEMENT =
  /^((?:please |pls )?(?:post|put up|send|write|make|give|draft|publish|issue) )(?:(the|this)|an?) announcement\b/i

const PUT_UP = '(?:put up|post|send|write|make|give|draft|publish|issue) (?:an? |the |this )?notice'
const TO_ALL = '(?:(?:sh?obaike|sh?obar jonno|সবাইকে|সবার জন্য) )?'
const PUT_UP_IN_BANGLA = `${TO_ALL}(?:(?:ekta|akta|notun|একটা|নতুন) )*(?:notice|announcement|ghoshona|নোটিশ|ঘোষণা) ?(?:ta |টা )?(?:(?:likhe|baniye|diye|লিখে|বানিয়ে|দিয়ে) )?(?:d(?:ao|aw|eo|en|in|e)|likh\\w*|lekh\\w*|bana[on]|patha[on]|jana[on]|দাও|দিও|দেন|দিন|দে|লেখো|লিখো|লেখেন|লিখুন|বানাও|পাঠাও|পাঠান|জানাও|জানান)(?: (?:sh?obaike|সবাইকে))?`
const NOTICE_LAST = new RegExp(
  `^(?<notice>[^?？]*?[^?？\\s,;.।!–-])(?:\\s*[,;.।!–-]+\\s*(?:(?:please|pls|so|and) )*(?:${PUT_UP}(?: (?:about|for|to) (?:it|this|that|all|everybody|everyone))?|(?:put|write) (?:it|this|that) in an? notice|make (?:it|this|that) an? notice|${PUT_UP_IN_BANGLA})|\\s+(?=(?:ekta|akta|একটা) )${PUT_UP_IN_BANGLA})[\\s.!।]*$`.normalize(
    'NFKC',
  ),
  'isu',
)
const NOTICE_FIRST = new RegExp(
  `^(?:please |pls )?(?:${PUT_UP}(?: (?:for|to) (?:all|everybody|everyone))?\\s*[:,–-]|(?:[\\p{L}\\p{M}]+ ){0,3}?(?:[\\p{L}\\p{M}]+ ?(?:er|ের|র)|[\\p{L}\\p{M}]+ (?:niye|নিয়ে)) (?=(?:ekta|akta|একটা) )${PUT_UP_IN_BANGLA}\\s*:|${PUT_UP_IN_BANGLA}(?:\\s*[:,।–-]| (?:je|যে)(?=\\s)))\\s*(?<notice>\\S.*)$`.normalize(
    'NFKC',
  ),
  'isu',
)
/** "Meeting niye", "chutir" */
const ONLY_ABOUT =
  /(?:^|\s)(?:niye|nie|jonno|er|sh?obaike|নিয়ে|জন্য|এর|সবাইকে|chutir|meeting(?:e?r)|\S+(?:ের|ির))[\s,]*$/iu

/** "Write to Kamal: we must let go of four operators", "send a msg to Kamal saying check the invoice", whatever it is about */
const A_LETTER = '(?:an? )?(?:quick |short )?(?:msg|message|text|sms)'
const SAYING = '(?: (?:saying|to say|(?:that|which) says?)(?: that)?[ :,]+| that |\\s*[:,]\\s*)'
const WRITTEN_TO = new RegExp(
  `^(?:please |pls )?(?:write|(?:(?:send|drop|shoot) )?${A_LETTER}) to (?<reader>[\\p{L}\\p{M}. ]{2,40}?)${SAYING}(?<letter>\\S.*)$`,
  'isu',
)
/** "Send a message to Sumi and Hasina": what it says is still to be asked. */
const ONLY_TO = new RegExp(
  `^(?:please |pls )?(?:(?:send|drop|shoot|give|write) )?${A_LETTER} to ((?:(?!(?:to|that|about|saying|not|from|if|when|for) )[\\p{L}\\p{M}.,&]+ ?){1,8}?)[\\s.!]*$`,
  'iu',
)
/** "Drop Sumi a text that we start at 7", "message Sumi to say we start at 7", "inform Sumi that …" */
const WRITTEN_SAYING = new RegExp(
  `^(?:please |pls )?(?:(?:send|drop|shoot|give|write) (?<reader>[\\p{L}\\p{M}. ]{2,40}?) ${A_LETTER}${SAYING}|(?:message|msg|text|inform) (?<other>[\\p{L}\\p{M}. ]{2,40}?)(?: (?:saying|to say) (?:that )?| that ))(?<letter>\\S.*)$`,
  'isu',
)

/** "Message them n ask whats wrong" is to ask them that. */
export const askedAtOnce = (text: string) => text.replace(WRITE_AND_ASK, '$1$3 $2 ')
const WRITE_AND_ASK =
  /^((?:please |pls )?)(?:message|msg|text|write to|contact) (\p{L}+(?: \p{L}+)?),? (?:and|n|&) (ask|tell|remind) (?:(?:him|her|them) )?(?=(?:what|why|if|whether|when|where|who|how|to|for|about|that)(?:['’]?s)?\b)/iu

/** Whom a message is for, where several are named: "tell Sumi Hasina and Moriom to come" is for all three. */
export function withReadersApart(call: ReadCall, typed: string) {
  const together = typed.replace(AND_THEM_TOO, '$<one> ar $<other> ke bolo ')
  const text = withRowJoined(call, withNextReader(call, withReadersBehind(call, together)))
  const { tells = '', names = '', colon = '', message = '' } = TO_SEVERAL.exec(text)?.groups ?? {}
  const isName = (one: string) => isOneName(call, one)
  const each = names.split(AND).map(one => (isName(one) ? [one] : one.split(' ')))
  const all = each.flat()
  return all.length > 1 && all.every(isName) && !each.some(row => endsInFamilyName(call, row))
    ? `${tells} ${all.join(' and ')}${colon} ${message}`
    : text
}

/** "Tahmina ke bolo ar Sharmin keo, training bad" */
const AND_THEM_TOO = writtenSo(
  `^(?<one>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?) ?${KE_BOLO}(?:o|en|un|n|ো|েন|ুন|ও|ন),? (?:ar|r|আর) (?<other>[\\p{L}\\p{M}]+) ?(?:keo|কেও)[,:]? (?=\\S)`,
)

/** "Tell Nusrat no overtime, and Habib the store is open", where he is Habibur: amid a text, only a whole name is surely somebody's. */
const withNextReader = (call: ReadCall, text: string) =>
  TELLS_ANYBODY.test(text)
    ? text.replace(NEXT_READER, (all, name: string) => {
        const [id, ...others] = peopleNamed(call, name).isSure ? [] : idsOf(call, name)
        return id && !others.length ? everyone(call).nameOf(id) : all
      })
    : text
const TELLS_ANYBODY = /^(?:(?:please|pls) )?(?:tell|ask|message|msg|text|inform|remind) /i
const NEXT_READER =
  /(?<=(?:,| and|, and) )(\p{L}{4,})(?= (?:that|to|not to|the|our|we|i|there|and \p{L}+ (?:that|to|the|our|we)) )/giu

/** "Tell Nusrat the buyer comes at 10. Rubel too", "nusrat ke bolo …, rubel keo": whoever is named behind it reads the same. */
function withReadersBehind(call: ReadCall, text: string) {
  const { message = '', names } = ALSO_TO.map(form => form.exec(text)).find(Boolean)?.groups ?? {}
  const isKnown = (one: string) => peopleNamed(call, one).people.length > 0
  if (!names?.split(AND).every(isKnown)) return text
  const { before = '', rest = '' } = (BEFORE_READER.exec(message) ?? READER_FIRST.exec(message))?.groups ?? {}
  const words = rest.split(' ')
  const count = [2, 1].find(length => isKnown(words.slice(0, length).join(' ')))
  return count
    ? `${before}${words.slice(0, count).join(' ')} and ${names} ${words.slice(count).join(' ')}`
    : text
}
/** After a comma, “Rubel too” may as well be what they read: "the buyer comes, Rubel too". */
const NAMES = '(?<names>[\\p{L}\\p{M} ,&]{2,60}?)'
const TELLS_TO_DO = '(?:(?:please|pls) )?(?:tell|ask|remind) \\p{L}+ (?:not )?to '
const ALSO_TO = [
  `\\s*[.!;।]\\s*(?:and )?${NAMES} (?:too|also|as well)`,
  `\\s*[,.!;।]\\s*(?:and )?(?:(?:the )?same (?:for|to)|cc:?|copy(?: to)?|also (?:to|tell)) ${NAMES}(?: too)?`,
  `\\s*[,.!;।]\\s*(?:(?:ar|r|আর) )?${NAMES} ?(?:keo|ke ?o|কে ?ও)`,
]
  .map(behind => `[^:]+?)${behind}`)
  .concat(
    // "tell Nusrat to come at 7, Rubel too"
    `${TELLS_TO_DO}[^:,]+?)\\s*,\\s*(?:and )?${NAMES} (?:too|also|as well)`,
    // "ask Sumi if she has finished, and Hasina too"
    `(?:(?:please|pls) )?ask \\p{L}+ (?:if|whether|when|why|how|what|where|which|who) [^:,]+?)\\s*,\\s*(?:and )?${NAMES} (?:too|also|as well)`,
    // of "tell Nusrat to send the list and copy Rubel", she is to do both
    `(?!${TELLS_TO_DO})[^:]+?)\\s+and (?:cc|copy)(?: to| in)? ${NAMES}(?: in| too)?`,
  )
  .map(form => writtenSo(`^(?<message>${form}[^\\p{L}\\p{N}]*$`))
const BEFORE_READER =
  /^(?<before>(?:(?:please|pls) )?(?:tell|ask|message|msg|text|inform|remind) )(?<rest>\S.*)$/isu
const READER_FIRST = writtenSo(
  '^(?<rest>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+){0,5}? ?(?:ke?|কে) (?:bol|jana|বল|জানা).*)$',
)

/** Whom one message may be for, where that isn't sure. */
export function eitherReader(call: ReadCall, text: string): string[] {
  const either = (TO_EITHER.exec(text) ?? TO_EITHER_IN_BANGLA.exec(text))?.groups
  const both = [either?.one ?? '', either?.other ?? '']
  if (either && both.every(name => isOneName(call, name)))
    return both.map(name => `${either.order ?? ''}${name} ${either.what}`)
  const given = SENT_TO_EITHER.exec(text)?.groups
  if (given && [given.one, given.other].every(name => isOneName(call, name ?? '')))
    return [
      `Tell ${given.one} to ${given.does} ${given.thing} and tell ${given.other} to ${given.does} ${given.more}`,
      `Message ${given.one}: ${given.does} ${given.thing}, and ${given.verb} ${given.other} ${given.more}`,
    ]
  const last = TOO_LAST.exec(text)?.groups
  // "tell Nusrat I need Shirin and Moriom too"
  const isOfBoth = isOneName(call, last?.what?.split(' ').at(-1) ?? '')
  const isReader =
    isOneName(call, last?.one ?? '') && peopleNamed(call, last?.other ?? '').people.length === 1
  if (last && !isOfBoth && isReader)
    return [
      // of both at once, “her leave” would be the other's
      /(?<!\p{L})(?:s?he|his|her|him)(?!\p{L})/iu.test(last.what ?? '')
        ? `Message ${last.one} and ${last.other}: ${spokenTo(last.what ?? '').replace(/\bher\b/gi, 'your')}`
        : `Tell ${last.one} and ${last.other} ${last.what}`,
      `Message ${last.one}: ${last.what?.replace(/^that /i, '')}, ${last.other} too`,
    ]
  const namesakes = readersAlike(call, text)
  return namesakes.length ? namesakes : eitherOfRow(call, text)
}

/** "Tell Rokeya Begum to come", where Rokeya Parvin is the only Rokeya */
function readersAlike(call: ReadCall, text: string) {
  const {
    order = '',
    one = '',
    family = '',
    what,
  } = TO_FULL_NAME.map(form => form.exec(text)).find(Boolean)?.groups ?? {}
  const isNobody =
    what && endsInFamilyName(call, [one, family]) && peopleNamed(call, family).people.length > 0
  if (!isNobody || peopleNamed(call, `${one} ${family}`).people.length) return []
  const { people, isSure } = peopleNamed(call, one)
  // Shahana is no Shahin
  return (isSure || IN_BANGLA.test(one) ? people : []).map(
    ({ id }) => `${order}${everyone(call).nameOf(id)}${what}`,
  )
}
const TO_FULL_NAME = [
  '^(?<order>(?:(?:please|pls) )?(?:tell|ask|message|msg|text|inform|remind) )(?<one>\\p{L}{3,}) (?<family>\\p{L}{3,})(?<what>(?::| (?:that|to|not to|if|we|i|the)(?!\\p{L})).+)$',
  `^(?<one>[\\p{L}\\p{M}]{3,}) (?<family>[\\p{L}\\p{M}]{3,}?)(?<what> ?${KE_BOLO}.+)$`,
].map(form => writtenSo(form))

/** "Ask Tasnim or Fahim to call Azad", "Tasnim ba Fahim ke bolo …": one of them is enough, and two would call. */
const TO_EITHER = writtenSo(
  '^(?<order>(?:(?:please|pls) )?(?:tell|ask|message|msg|text|inform|remind) )(?:either )?',
  '(?<one>\\p{L}+) or (?<other>\\p{L}+) (?<what>\\S.*)$',
)
/** "Tell Tanvir to send me the plan and Farhana the list": she is to send me that, or gets it from him. */
const SENT_TO_EITHER = writtenSo(
  '^(?:(?:please|pls) )?(?:tell|ask|remind) (?<one>\\p{L}+) to (?<does>(?<verb>send|give|show|bring|hand|get)(?: (?:me|us))?) (?<thing>(?:the|an?|my|our|his|her) [^,:]{2,60}?),? and (?<other>\\p{L}+) (?<more>(?:the|an?|my|our) [^,:]{2,60}?)[\\s.!]*$',
)
/** "Tell Nusrat the cloth is here, Rubel too": he reads it as well, or he is here. */
const TOO_LAST = writtenSo(
  '^(?:(?:please|pls) )?(?:tell|inform) (?<one>\\p{L}+) (?<what>(?!(?:not )?to )(?:[^:,]|:(?=\\d)){2,200})(?:,\\s*(?:and )?| and )(?<other>\\p{L}+) (?:too|also|as well)[\\s.!]*$',
)
const TO_EITHER_IN_BANGLA = writtenSo(
  '^(?<one>\\p{L}+)(?: ke)? (?:ba|othoba|or) (?<other>\\p{L}+) (?<what>ke (?:bol|jana|jigg|likh).*)$',
)

const AND = /\s*(?:[,&+]|\b(?:and|or|n)\b)\s*/i
const TO_SEVERAL =
  /^(?<tells>(?:please )?(?:tell|ask|message|msg|text|inform|remind)) (?:both )?(?<names>[\p{L}\s,&+]{2,80}?)(?: (?=(?:to|that|not to|i|we|our|there|please) |(?:i|we|there)['’])|\s*(?<colon>:)\s*)(?<message>\S.*)$/isu

/** "Lab dips sent, mark it done": “it” is the item that this tells of, and only the first half is for others to read. */
export function itemDone(text: string) {
  const { why = '' } = DONE_WITH_IT.exec(text)?.groups ?? {}
  if (!why || isMore(why) || ASKED.test(why)) return undefined
  const [item = why.replace(IS_DONE, '')] = CODE.exec(why) ?? []
  return { why, wish: `mark ${item} as done` }
}
const DONE_WITH_IT = writtenSo(
  '^(?<why>[^?,;।]{4,80}?)\\s*[,;.।–-]+\\s*(?:(?:so|and|please|pls|tai|তাই) )*',
  '(?:(?:mark|set|tick|put) (?:it|that|this|the (?:task|item))(?: off)? (?:as |to )?(?:done|complete(?:d)?|finished)|(?:tick|check|cross) (?:it|that|this) off',
  '|(?:eta|ota|seta|oita|kaj ?ta|task ?ta|এটা|ওটা|সেটা|কাজটা|টাস্কটা) (?:done|complete|ডান|কমপ্লিট) (?:kor\\S*|কর\\S*|mark kor\\S*)(?: (?:d|দ)\\S+)?',
  '|(?:(?:eta|ota|oita|seta|এটা|ওটা|সেটা)(?:te|y|তে|য়)? )?(?:da+g|tick|দাগ|টিক) (?:diye|দিয়ে) (?:d|দ)\\S+)',
  '(?: (?:ar|and|আর))?[\\s.!।]*$',
)
const ASKED = /^(?:is|are|has|have|did|does|who|what|when|where|why|how)\b/i
/** "The VAT return was paid today", "prothom ta shesh" */
const IS_DONE = writtenSo(
  '(?<=\\S) (?:(?:(?:is|are|was|were|has been|have been) )?(?:paid|sent|filed|submitted|delivered|finished|done|ready)(?: (?:today|yesterday|already|now|just now))?',
  '|(?:sh?esh|শেষ)(?: (?:ho|kor|হ|কর)\\S+)?)$',
)
const CODE = /\b[a-z][a-z\d]*-\d{1,9}\b/i

/** "Approve it and tell Nusrat" wants two things, and "if it rains, tell him" isn't for now. */
const isMore = (before: string) => tellsToDo(before) || LEADS_TO_IT.test(before)

/** "Put Shirin on leave": an order to the assistant, whether it can do that or not. */
export const tellsToDo = (text: string) => tellsToChange({ text }) || ALSO_WANTS.test(text)

/** "Comment on PRO-6 that Sumi is late and tell her": that is no part of the comment. */
const WRITES_DOWN =
  /^(?:please |pls )?(?:comment|(?:add|write|leave) an? (?:comment|note)) [^,;.:]{2,40}?(?:: | that )(\S.*)$/is

/** "Start the project Line 5 and tell everybody", but "start at 7 tomorrow, tell everybody" */
export const beginsWithOrder = (text: string) => tellsToDo(text) || BEGINS_WITH_ORDER.test(text)
const BEGINS_WITH_ORDER =
  /^(?:(?:please|pls|ok|now) )*(?:confirm|start|begin|launch|run|open|pause|hold|resume|restart|release|hire|save|note|issue|renew|replace|clear|end|reset|settle|share|hand|pass|let|call|meet|follow|grant|allow|accept|congratulate|thank(?! you)|remind|postpone|reschedule|push|shift|mark|say (?:yes|no|ok(?:ay)?) to)\s(?!(?:is|are|was|were|has|have|will)\s)/i

function calledSo(call: ReadCall, called: string, before: string) {
  // "Meeting with Fahim and Nadia at 3, let them all know"
  const typed = withoutTitle(called).replace(/^them all$/i, all =>
    peopleIn(call, before).length > 1 ? 'them' : all,
  )
  if (EVERYBODY.test(typed)) return 'everybody'
  if (OWN_TEAM.test(typed)) return 'my team'
  const some = ALL_OF_SOME.map(form => form.exec(typed)?.[1]).find(Boolean)
  if (some) return `everybody in ${some}:`
  // "The fridge is broken, tell maintenance"
  if (KINDS_OF_WORK.has(departmentCalled(typed)))
    return onlyDoerOf(call, typed) || (mayCall(call, call.me, 'notices.save') ? `everybody in ${typed}:` : '')
  if (MY_MANAGER.test(typed)) return ownManager(call)
  const isManager = HIS_MANAGER.test(typed)
  if (!isManager && !HIM.test(typed))
    return /[,.;]/.test(typed) || !peopleNamed(call, typed).people.length ? '' : typed
  // "A visitor for Kamal sir is here, let him know"
  const [only, ...others] = peopleIn(call, before)
  // "Meeting with Kamal and Farhana at 4, let them know"
  if (only && others.length && !isManager && /^them$/i.test(typed))
    return `${[only, ...others].map(({ id }) => everyone(call).nameOf(id)).join(' and ')}:`
  if (!only || others.length) return ''
  return everyone(call).nameOf(isManager ? only.managerId : only.id)
}

/** Whom a text surely names, each once */
const peopleIn = (call: ReadCall, text: string) => [
  ...new Set(
    text.split(/[,.;]+/).flatMap(part =>
      part.split(/\s+/).flatMap((word, place, words) => {
        const { people, isSure } = word.length > 2 ? peopleNamed(call, word) : { people: [], isSure: false }
        return isSure && people.length === 1 && !isOfStranger(call, word, words[place - 1]) ? people : []
      }),
    ),
  ),
]

/** "Faisal Chowdhury called" is about no Chowdhury who works here. */
const isOfStranger = (call: ReadCall, word: string, before = '') =>
  before.length > 2 &&
  !MEETS_NAME.test(before) &&
  !wordsOf(comparable(before)).every(saysLittle) &&
  !namedFirst(call, word) &&
  !peopleNamed(call, `${before} ${word}`).people.length
/** What people say right before somebody’s family name alone */
const MEETS_NAME =
  /^(?:tell|ask|call(?:ed)?|message|text|inform|notify|remind|give|gave|thank|met|meet|saw|see|told|asked|helped|mr|mrs|ms|md|mst|engr|dr|sir|madam)$/i

/** Who writes so much says first whom it is for. */
const LONG = 600
const BEFORE = '^(?<before>[^?？]{6,}?)[\\s,.;!।]+'
/** "I got a message from Rafi" wants none sent. */
const A_MESSAGE = '(?<!\\b(?:an?|the|any|no|new|his|her|my|your|their|this|that|last) )'
const PLACE = '(?:section|department|dept|team|floor|সেকশন|বিভাগ|টিম|ফ্লোর)'
/** "Everybody in the sewing section", "sewing section er sobai" */
const SOME = `(?:every ?one|every ?body|all) (?:in|of|from) (?:the )?[^\\s,.;!।]+(?: ${PLACE})?|[^\\s,.;!।]+ ${PLACE}(?: er|ের) (?:sh?obai|সবাই)`
/** "Nusrat apa ar Shirin apa" */
const BOTH = `${CALLED} (?:and|ar|r|o|আর|ও) ${CALLED}`
const WHOM = `(?<whom>${SOME}|${BOTH}|[^\\s,.;!।]\\S*(?: \\S+){0,2}?)`

const AT_END = new RegExp(
  `${BEFORE}(?:(?:and|also|so|then|please|pls|plz|kindly|just|(?:can|could|would) (?:you|u)) ){0,3}(?:tell|ask|inform|notify|${A_MESSAGE}(?:message|text|alert)|let) ${WHOM}(?: know)?(?: (?:please|pls|plz|that|(?:about )?(?:it|this)))?[\\s.!]*$`,
  'iu',
)

const AT_END_IN_BANGLA = new RegExp(
  `${BEFORE}${WHOM} ?(?:ke|k|re|কে|রে) (?:(?:eta|ektu|এটা|একটু) )?(?:jig+[ea]sh?a? kor(?:o|en|un)|জিজ্ঞ(?:েস|াসা) কর(?:ো|েন|ুন)|janao|janan|janaben|jan[aiy]+e? d\\w+|bolo|bolen|bolben|(?:bole|boila) d\\w+|জানাও|জানান|জানাবেন|জানা?(?:িয়ে|য়ে?|ইয়া) দ\\S+|বলো|বলেন|বলুন|বলবেন|ব(?:লে|ইলা) দ\\S+)[\\s.!।]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

const EVERYBODY =
  /^(?:every ?(?:one|body)|all|them all|sh?obai|সবাই|(?:the )?(?:(?:whole|entire) )?(?:team|টিম))$/iu
const OWN_TEAM =
  /^(?:(?:every ?one|every ?body|all) (?:in|on|of|from) )?(?:my|our|amar|amader|আমার|আমাদের) (?:[^\s,.;]+ )?(?:team|টিম)$/iu
const ALL_OF_SOME = [
  `(?:every ?one|every ?body|all) (?:in|of|from) (?:the )?([^\\s,.;]+)(?: ${PLACE})?`,
  `([^\\s,.;]+?)(?: ${PLACE})? ?(?: er| r| এর|য়ের|ের|র) (?:sh?obai|সবাই)`,
  `(?:the )?([^\\s,.;]+) (?:team|টিম)`,
].map(form => new RegExp(`^${form}$`.normalize('NFKC'), 'iu'))
const MY_MANAGER = /^(?:my|amar|আমার) (?:manager|boss|supervisor|ম্যানেজার|বস|সুপারভাইজার)$/iu
const HIM = /^(?:him|her|them|ta|una|take|oke|ore|unake|তাকে|ওকে|উনাকে|ও|তা|উনা)$/i
const HIS_MANAGER =
  /^(?:his|her|their|tar|or|unar|তার|ওর|উনার) (?:manager|boss|supervisor|ম্যানেজার|বস|সুপারভাইজার)$/iu

const WITH_REASON =
  /^(?<why>[^?？]{6,}?)[\s,.;!।]+(?:(?:and|so|then|please|pls) )*(?<tells>tell|ask|inform|let|message|text) (?<him>him|her) (?<message>(?!(?:know|manager|boss|supervisor)[^\p{L}]*$)\p{L}.*)$/isu

const ONLY_PRAISES =
  /^(?:well done|thanks?(?: you)?(?: (?:so|very) much)?|congrat\p{L}*|(?:good|great|nice) (?:job|work))[^\p{L}]*$/iu

/** “Bolo na keno” and “bolo bolechilo” give nobody anything to read. */
export const SAYS_SOMETHING =
  '(?!(?:(?:na|না)(?: (?:keno|কেন))?|bol(?:e?ch?h?|s)[aei]l?[a-z]*|বলেছ[\\p{L}\\p{M}]*)[^\\p{L}\\p{M}]*$)'

/** "Rubel aj deri korse, take bolo kal 8 tay ashte" */
const TOLD_ON_IN_BANGLA = writtenSo(
  '^(?!.*(?:ke|কে) (?:bolo|বলো) .*(?:ke|কে) (?:bolo|বলো) )(?<stated>[^?:]{6,200}?)[,.;!।]+ (?:(?:tai|ar|তাই|আর) )*',
  `(?<next>[\\p{L}\\p{M}]+?(?: [\\p{L}\\p{M}]+?)?) ?(?:ke|কে) (?:bolo|বলো) (?:je |যে )?${SAYS_SOMETHING}(?<says>\\S[^?]*?)[\\s.!।]*$`,
)
/** "Moriom er chuti approve koro" is another wish. */
export const ORDERS_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:kor|rakh|likh|lekh|pathai?|jana|bana|dekha|an|bol|picha|sh?ora)(?:o|en|un|n)|d(?:ao|en|iy?o)|(?:কর|রাখ|লিখ|লেখ|বল|আন)(?:ো|েন|ুন)|(?:পাঠা|জানা|বানা|দেখা|পিছা|সরা)(?:ও|ন)|দ(?:াও|েন|িও))$',
)
/** “Ke” and “কে” are mostly no question, as in “Nila ke”. */
export const asksInBangla = (text: string) =>
  /^(?:ke|কে) |(?:^| )(?:ke ke|কে কে) /u.test(text) ||
  wordsOf(comparable(text)).some(word => asks(word) && !/^(?:ke|কে)$/u.test(word.typed))

/** "I can't come tomorrow, let Fahim know and ask him to take the meeting": he reads both. */
const ALSO_TOLD =
  /^(?<state>[^?:]{4,200}?)[\s,.;]+(?:(?:and|so|please|pls) )*(?:(?:tell|inform|message|text) \p{L}+|let \p{L}+ know) to (?<toDo>\S.*)$/isu

/**
 * "Line 2 is down, tell Rubel to fix it", "the blade broke, ask Habib if he has another", "I have a cold, tell Mahmud I work from home":
 * whoever reads it hears first why, or they wouldn't know what, where or since when. “That’s fine” is for the assistant, and "Rubel is late"
 * no news to him.
 */
function toldBehindReason(call: ReadCall, typed: string) {
  const text = typed.replace(LET_KNOW, '$1tell $2 ')
  const { state = '', tells = '', told = '' } = TOLD_BEHIND.exec(text)?.groups ?? {}
  if (!told || isMore(state) || beginsWithOrder(state)) return undefined
  const reader = readersFirst(call, told)
  if (!reader) return undefined
  const typedSays = told.slice(reader.length + 1)
  // each of them gets a message of their own
  if (TELLS_NEXT.test(typedSays)) {
    const next = /^ask$/i.test(tells) ? ' and ask' : TO_DO.test(typedSays) ? ' and' : ','
    return { text: `tell ${reader} ${state}${next} ${typedSays}`, before: state }
  }
  const says = AND.test(reader) ? typedSays.replace(THEY_FIRST, '$1you ') : typedSays
  if (IN_TIME.test(says)) return { text: `message ${reader}: ${state}`, before: state }
  const { so, does } = SO_THAT.exec(says)?.groups ?? {}
  if (so) {
    const isReader = does && !peopleIn(call, state).length
    const then = isReader ? `${so} ${spokenTo(`she ${does}`)}` : says
    return { text: `message ${reader}: ${state}, ${then}`, before: state }
  }
  // "The lift is stuck, ask maintenance to come"
  const whom = onlyDoerOf(call, reader) || reader
  const letter = (next: string) => `message ${whom}: ${state}. ${upperFirst(next)}`
  const readers = reader.split(AND).flatMap(one => peopleNamed(call, one).people.map(({ id }) => id))
  const isNews = STATES.test(state) && !peopleIn(call, state).some(({ id }) => readers.includes(id))
  const isUnclear = IT_OR_THEM.test(says)
  const [, toDo] = TO_DO.exec(says) ?? []
  if (toDo)
    return isUnclear || isNews ? { text: letter(toDo) } : { text: `tell ${reader} to ${toDo}`, before: state }
  if (/^ask$/i.test(tells)) {
    const [, thing] = FOR_THING.exec(says) ?? []
    const asked = thing
      ? `can I have ${thing}, please?`
      : WONDERS.test(says) && askedOfThem(call, { reader, state, says })
    return asked && isNews ? { text: letter(asked), before: state } : undefined
  }
  if (!SAYS_SO.test(says) && !(isNews && OF_READER.test(says))) return undefined
  return isNews
    ? { text: letter(says.replace(/^that /i, '')), before: state }
    : { text: `tell ${reader} ${says}`, before: state }
}

/** "Rubel" of “Rubel we stop at 3”, or "Rubel and Shirin" */
function readersFirst(call: ReadCall, told: string) {
  const [row] = ROW_FIRST.exec(told) ?? []
  if (row?.split(AND).every(one => isOneName(call, one))) return row
  const words = told.split(' ')
  return [2, 1]
    .map(count => words.slice(0, count).join(' '))
    .find(one => one !== told && !/^(?:him|her|them)(?!\p{L})/iu.test(one) && calledSo(call, one, ''))
}

/** "… if he has another one": where nobody else could be meant, that is whoever reads it. */
function askedOfThem(call: ReadCall, { reader, state, says }: Record<'reader' | 'state' | 'says', string>) {
  const named = (one: { name: string; gender?: string }) => ({
    name: givenName(one.name),
    g: one.gender === 'Female' ? ('f' as const) : one.gender === 'Male' ? ('m' as const) : ('' as const),
  })
  const [whom, ...others] = peopleNamed(call, reader).people
  const ways = others.length
    ? []
    : toThem(says, everyone(call).list.map(named), { g: whom && named(whom).g, before: state })
  const [only, ...more] = ways
  return only?.endsWith('?') && !more.length ? only : `can you tell me ${says}?`
}
const STATES =
  /^(?!(?:that|this|it|these|those|they|s?he|ok|okay|yes|no|thanks?|sorry|good|well|hi|hello)(?!\p{L}))\p{L}.* \p{L}/iu
const TOLD_BEHIND =
  /^(?!undo |ignore |forget |never ?mind)(?<state>[^?？:]{6,200}?)[,.;!]+ (?:(?:and|so|then|please|pls|(?:can|could) you) )*(?<tells>tell|ask|message|text|inform) (?<told>\p{L}[^?？]*?)[\s.!]*$/iu
/** "…, let Rubel know we stop at 3" */
const LET_KNOW =
  /^([^?？:]{6,200}?[,.;!]+ (?:(?:and|so|then|please|pls) )*)let (?!(?:him|her|them|me|us)(?!\p{L}))([\p{L} ,&]{2,60}?) know (?:that )?(?=\p{L})/iu
const TELLS_NEXT =
  /(?:,| and|, and) (?:tell|ask|remind|message|inform) (?!(?:him|her|them|me|us|if|whether|when|where|why|how|what|which|who|for)(?!\p{L}))\p{L}/iu
const ROW_FIRST = /^\p{L}+(?:(?:, and|,| and| &) \p{L}+){1,5}(?= )/iu
/** "… before they cut anything": that is for whoever sends it. */
const IN_TIME =
  /^(?:before (?:s?he|they) |(?:now|at once|right away|immediately|asap|quickly|urgently)[^\p{L}]*$)/iu
const SO_THAT = /^(?<so>so(?: that)?|because) (?:s?he (?<does>\p{L}.*)|(?:s?he|they|you|we|i|nobody|the) )/iu
const TO_DO = /^to (\p{L}.*)$/isu
const FOR_THING = /^for (?!now|today|example)(.+)$/isu
/** "Ask Rubel and Shirin if they have another" */
const THEY_FIRST = /^((?:(?:that|so|if|whether|when|where|why|how|what|which) )*)they /iu
const WONDERS = /^(?:if|whether|when|where|why|how|what|which|who)(?!\p{L})/iu
/** Of “they” the reason says who they are. */
const SAYS_SO = /^(?:that|they|we|i|i['’]?(?:m|ll|ve)|our|my|the|there|nobody|everybody|everyone)(?!\p{L})/iu
/** "… Tell Kamal he can sign for me" */
const OF_READER =
  /^(?:that )?(?:s?he|they|you) (?:can|could|should|must|will|may|has to|have to|needs? to|(?:wo|ca|does|do)n['’]?t)(?!\p{L})/iu
const IT_OR_THEM = /(?<!\p{L})(?:it|this|that|these|those|them|him|her)(?!\p{L})/iu

/** "I am off on 12 January, tell Nadia she covers for me": she reads since when and why as well. */
const AWAY_FIRST =
  /^(?<away>(?:i['’]?m|i am|i will be|i['’]?ll be) (?:off|away|out|absent|travell?ing|on leave|not (?:in|here|there|coming))(?: [^,.;:?]{1,60})?)[,.;]+ (?:(?:and|so|please|pls) )*(?<telling>(?:tell|ask|message|text|inform) (?!him |her |them )\p{L}+ (?:that |to |s?he )[^?]{5,200}?)[\s.!]*$/iu

const ALSO_WANTS =
  /^(?:please |pls )?(?:prepare|comment|put|remind|book|record|enter|apply|ask|arrange|find|show|mark|tell|file|submit|post|draft|print|upload|log|register|sign|extend|take|finish|complete|summari[sz]e|translate|look|calculate|count|list|compare|search|read|check)\b/i

/** "I want to tell Karim", "what shall I tell her", "if it rains, tell him": no message stands before it. */
const LEADS_TO_IT =
  /(?:^| )(?:to|not|never|don'?t|didn'?t|did|should|shall|must|will|can|could|would|i|you|who|what|when|how|said|says|asked|only|and|or|ar|ebong|sudhu|shudhu|je|ki|কী|কি|শুধু|আর|এবং|ও)$|^(?:what|who|how|when|where|why|did|has|have|is|are|should|can|could|if|unless|once|after|before|until|whenever|as soon as|in case|keno|kobe|jodi|kothay|কেন|কবে|যদি|কোথায়) |(?:^| )(?:ho|ge|pe|di|kor|thak|e|ash?|হ|গে|পে|দি|কর|থাক|এ|আস)(?:le|লে)$/iu
