import { otherNamed } from '../../../../model/chat/others-named'
import { strangerNamed } from '../../../../model/chat/stranger-named'
import { isSameName } from '../../../../model/names'
import { genderSaid, mayBe } from '../names/spoken-of'
import { KE_BOLO } from '../reading/ke-bolo'
import type { Request } from '../reading/read-request'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { isForAssistant } from './for-assistant'
import { beginsWithOrder } from './message-first'
import { isNotForReader } from './not-for-reader'
import { orderAlone } from './order-alone'
import { MAKES_ME, ORDERS, REMINDS_ME, SHOWS_ME } from './orders-for-assistant'
import { readersTold } from './tellings'

/**
 * "Tell Shirin line 3 is down and remind me tomorrow to call Mizanur", "decline Babul's leave, line 3 is short, and tell him I'm sorry":
 * what somebody reads, and the wish that begins behind it; nothing where all of it is theirs.
 */
export function wishesApart({ asked, asIf }: Pick<Thinking, 'asked' | 'asIf'>): Thinking[] {
  const text = comparable(asked.text).trim().replace(PLEASE, '')
  const decided = decidedFirst(text)
  if (decided) {
    const first = asIf(decided.order)
    const [whom, ...others] = first.request.people
    const isOne = whom && !others.length
    return [
      first,
      asIf(isOne ? withReaderIn(decided.wish, whom.text, decided.order) : decided.wish, whom?.text),
    ]
  }
  const done = orderDone(text)
  if (done) return done.map(one => asIf(one))
  const isRefusal = REFUSES.test(text)
  const [about = '', english = '', noted = english] = NOTES.exec(text) ?? []
  const isNote = noted !== ''
  const [toMany = ''] = TO_MANY.exec(text) ?? []
  const isWritten = isRefusal || isNote || toMany !== '' || WRITES.test(text)
  const isAway = !isWritten && IS_AWAY.test(text)
  const { order = '', reminder = '' } = (!isWritten && REMINDER_BEHIND.exec(text)?.groups) || {}
  if (order && (beginsWithOrder(order) || WANTS.test(order))) return [asIf(order), asIf(reminder)]
  if (!isWritten && !isAway) return []
  const isOurs = (wish: string) => text.length < LONG && isForAssistant(asIf(wish))
  for (const { 0: gap, index } of text.matchAll(GAP)) {
    const [before, typed] = [text.slice(0, index), text.slice(index + gap.length)]
    const isToldOnly = STATES.test(before) && !HAS_TO_DO.test(before)
    const reminds = typed.replace(REMINDER_FOR_HIM, 'remind ')
    const after = isToldOnly ? reminds.replace(SENDS_REMINDER, 'remind me') : reminds
    const notice = toMany && before.slice(toMany.length)
    if (
      notice &&
      (endsNotice(notice, gap, after) || (STATES.test(notice) && !ASKS_FOR.test(after) && isOurs(after)))
    )
      return [asIf(before), asIf(after)]
    // "I can't come on Saturday. Ask Nusrat if Rokeya can do my machine"
    if (isAway && IS_AWAY.test(before) && TELLS_MORE.test(after)) return [asIf(before), asIf(after)]
    if (toMany || isAway || (isNote && TELLS_IF.test(after))) continue
    // "tell Nadia I can't finish it, ask her to take over": all of it is for her
    if (isToldOnly && !isNote && !toMany && isAskedOfReader(asIf(before), after)) continue
    const isForAsker = REMINDS_ME.test(after)
    const isAboutReader =
      !isNote &&
      (ABOUT_READER.test(after) ||
        (APPROVES_IT.test(after) && MAY_BE_OFF.test(before)) ||
        (isToldOnly && isDoneToReader(asIf(before), after)))
    const isTold = TELLS.test(after) && !FOR_READERS.test(after)
    // in Bangla, what they are to do themselves isn't an order by its form
    const isWhole =
      isRefusal ||
      isNote ||
      THANKS.test(text) ||
      STATES.test(before) ||
      TELLS_THAT.test(before) ||
      IN_BANGLA.test(after)
    // behind a colon, all is theirs but “remind me …”, and nobody reads a note as an order
    if (before.includes(':') && !isNote && !isForAsker) continue
    // "Log a call with Azad, interested, call on Tuesday": all of it is what came of the call
    if (OF_CALL.test(text) && !isForAsker && !/\p{L}|[.;]/u.test(gap)) continue
    // so it is in "called Noor Fashion, no answer, try again on Thursday"
    if (CALLED.test(text) && !beginsWish(after) && !beginsWithOrder(after)) continue
    const mayEnd = isWhole && !HAS_TO_DO.test(before.slice(about.length))
    const isNotTheirs = !isNote && text.length < LONG && isNotForReader(after, asIf(before))
    const isPlain = isForAsker || isAboutReader || isNotTheirs || (mayEnd && (isTold || ORDERS.test(after)))
    if (!isPlain && !(mayEnd && text.length < LONG)) continue
    const isItem = IS_CODE.test(noted)
    const first = asIf(before)
    const wish = isItem
      ? after.replace(IT, noted)
      : isNote
        ? withNamedOfNote(after, noted)
        : isTold || isAboutReader
          ? after
          : orderAlone(after, first.request)
    if (!isPlain && !ORDERS.test(wish) && !isOurs(wish)) continue
    if (isForAsker && REMINDS_ONLY_WHEN.test(after))
      return [first, asIf(withWhatIsTold(after, first.request))]
    if (isNote) {
      const note = before.slice(about.length).trim()
      const same = isTold && toldTheSame(asIf(after).request, isItem ? note : withNamedOfNote(note, noted))
      return [first, same ? asIf(same) : isItem ? asIf(isTold ? after : wish) : asIf(wish, noted)]
    }
    const [whom, ...others] = first.request.people
    // "Refuse it, tell him the buyer comes": that is why
    if (isRefusal && TELLS.test(after) && !SAYS_WHY.test(before)) {
      const [told] = isAboutReader ? [] : asIf(after).request.people
      if (!whom || !told || isSameName(told.text, whom.text)) continue
    }
    // "Tell Nusrat to call Sumi and approve her leave": Nusrat is to do both
    // but of "ask Farhana when Nafisa starts and tell her …", Farhana is told
    if (isAboutReader && (!whom || (others.length && !ASKS_OF.test(before)))) continue
    const next = whom && !others.length ? withReaderIn(after, whom.text, before) : after
    return [first, asIf(next === after ? wish : next, whom?.text)]
  }
  return []
}

/** "Tell Tahmina the cards are late and send her the list": nobody sends that to themselves, and nobody else there is “her”. */
function isDoneToReader({ call, request: { text, people } }: Thinking, after: string, does = DONE_TO_HIM) {
  const [, whom = ''] = does.exec(after) ?? []
  const [reader, ...others] = people
  if (!whom || !reader || others.length || !mayBe(call, reader.text, genderSaid(whom))) return false
  const told = text.slice(reader.end)
  return !otherNamed(told, [], /^her$/i.test(whom) ? 'f' : 'm') && !strangerNamed(told)
}
const ASKED_NEXT = /^ask (him|her) (?:not )?to (?=\p{L})/iu
const isAskedOfReader = (first: Thinking, after: string) =>
  /^ask (?:if|whether|when|where|why|how|what|which|who) /i.test(after) ||
  (ASKED_NEXT.test(after) && isDoneToReader(first, after, ASKED_NEXT))
const DONE_TO_HIM =
  /^(?:(?:send|give|show|forward|e?mail|bring|hand|get|lend|pay)(?= \p{L}+ (?:the|an?|my|our|this|these|some|all)(?!\p{L}))|(?:call|phone|help|thank|invite|pay|visit|meet)(?= \p{L}+(?:[^\p{L}]*$| (?:to(?:day|morrow|night)|now|back|at|on|before|after|with|for)(?!\p{L})))) (him|her) ?/iu

/**
 * "Tell Rubel I will come at 8 and approve the overtime": whoever asks may do both themselves, or want the second done here. Nothing where
 * that is plain.
 */
export function orderInDoubt(typed: string) {
  const text = comparable(typed).trim()
  if (text.length > LONG || text.includes(':') || !WRITES.test(text)) return undefined
  const parts = Array.from(text.matchAll(GAP), ({ 0: gap, index }) => ({
    before: text.slice(0, index),
    after: text.slice(index + gap.length),
  }))
  return parts.find(
    ({ before, after }) =>
      (WILL_DO.test(before) && ORDERS.test(after)) ||
      // "… the rent is due and show me the bank balance"
      (STATES.test(before) && !HAS_TO_DO.test(before) && SHOWS_ME.test(after)),
  )?.after
}

const WILL_DO = /(?<!\p{L})(?:i|we)(?:['’]ll| (?:will|can|must|should|(?:want|have|need) to)) /iu

const PLEASE = /^(?:(?:please|pls)\s+)+/i

/** Whoever writes so much tells more than they want done. */
const LONG = 400

const CALLED = /^(?:i )?(?:called|spoke (?:to|with)|talked (?:to|with)) /i
const OF_CALL = /^(?:(?:please|pls) )?(?:log|note|record) (?:a|my|the) (?:phone )?call /i

/**
 * "Remind me to count thread at 4 and tell Hasina break is over", "suta shesh Nusrat apa ke bolo, robibar chuti lagbe": nothing more of
 * the first is to come, once it is said when, or whom to tell what stands before it.
 */
function orderDone(text: string) {
  for (const { 0: gap, index } of text.matchAll(GAP)) {
    const [before, after] = [text.slice(0, index), text.slice(index + gap.length)]
    const isTold = TELLS.test(after) && !ABOUT_READER.test(after)
    if ((REMINDED.test(before) && isTold && SAYS_WHAT.test(after)) || TOLD_LAST.test(before))
      return [before, after]
    // "remind me on Sunday to call Golam Mostafa, and tell Tasnim I took him over"
    const then = gap.startsWith(',') && isTold && OF_US.test(after) ? REMINDED_THEN.exec(before) : undefined
    if (then) return [before, then[1] ? after.replace(HIM_AGAIN, then[1]) : after]
    const [, lead] = ADDS_LEAD.exec(before) ?? []
    if (lead && REMINDS_ME.test(after)) return [before, withNamedOfNote(after, lead)]
  }
  return undefined
}

/** "Approve Selina and Lipi and remind me on Sunday to check the line": nothing more of the decision is to come. */
function decidedFirst(text: string) {
  if (!DECIDES_FIRST.test(text)) return undefined
  for (const { 0: gap, index } of text.matchAll(GAP)) {
    const [order, wish] = [text.slice(0, index), text.slice(index + gap.length)]
    if (REMINDS_ME.test(wish) && (!DECIDED_IN_BANGLA.test(text) || DECIDED_IN_BANGLA.test(order)))
      return { order, wish }
  }
  return undefined
}

/** What they typed behind the first of several wishes */
export const typedBehind = ({ asked }: Thinking, first: Thinking) =>
  comparable(asked.text).trim().replace(PLEASE, '').slice(first.asked.text.length).replace(GAP_FIRST, '')

/** Nobody else could do that for whoever asks. */
export const isOnlyForUs = (text: string) => ORDERS.test(text) || DONE_TO_HIM.test(text)

/** Whether a text is an order to the assistant by its first words. */
export const beginsWish = (text: string) =>
  [REMINDS_ME, ABOUT_READER, ORDERS, TELLS].some(pattern => pattern.test(text))

/** Each place where a text may end and a wish of its own begin */
export const partsBeforeWish = (typed: string) => {
  const text = comparable(typed).trim()
  return text.length > LONG || text.includes(':')
    ? []
    : Array.from(
        text.matchAll(GAP),
        ({ 0: gap, index }) => [text.slice(0, index), text.slice(index + gap.length)] as const,
      ).filter(([, after]) => beginsWish(after))
}

/** "… the canteen is closed. Also tell Kamal to check the bank": also behind a colon, what only one can do isn't for everybody. */
function endsNotice(said: string, gap: string, after: string) {
  if (REMINDS_ME.test(after) || MAKES_ME.test(after)) return true
  // "If a needle breaks, tell Nusrat", "the app is new, ask Farhana for help"
  const isForAll = FOR_READERS.test(after) || ASKS_FOR.test(after) || (HAS_IF.test(said) && !ALSO.test(gap))
  const isOrder = ORDERS.test(after) || TELLS.test(after)
  return isOrder && !isForAll && (TELLS_TO_DO.test(after) || !HAS_TO_DO.test(said))
}

/** "Tell Nusrat and Rubel meeting at 5, and remind me at 4.30": of what they are told */
function withWhatIsTold(wish: string, request: Request) {
  const last = readersTold(request).at(-1)
  const told = last ? request.text.slice(last.end).replace(ORDER_BESIDE, '').trim() : ''
  const [, whom = ''] =
    /^(to) /i.test(told) && last ? [told, `${request.text.slice(last.at, last.end)} `] : []
  if (!told) return wish
  // "ask Nusrat if Sumi can come and remind me tomorrow"
  if (last && WONDERS.test(told) && /^remind/i.test(wish))
    return `${wish} to get ${request.text.slice(last.at, last.end)}'s answer`
  // "tell Sharmin to call Jamuna and remind me on Thursday"
  if (/^remind/i.test(wish)) return whom ? `${wish} that ${whom}is ${told}` : `${wish} about ${told}`
  // "jahanara ke likho se jeno report ane, ar amake robibar mone koriye dio"
  const named = last ? told.replace(THEY_FIRST, `${request.text.slice(last.at, last.end)} `) : told
  return `${wish.replace(/[\s.!।]+$/, '')} ${named}`
}

const THEY_FIRST = writtenSo('^(?:s[eh]?e?y?|uni|o|সে|উনি|ও) ')
const WONDERS = /^(?:if|whether|when|where|why|how|what|which|who)(?!\p{L})/iu
const ORDER_BESIDE = writtenSo(
  '^(?:\\s*(?:ke|re|কে|রে) (?:bol|jana|বল|জানা)[\\p{L}\\p{M}]*(?: (?:je|যে) )?|\\s*:|\\s+(?:know )?that(?= ))',
)
const WHEN = writtenSo(
  '(?:(?: (?:(?:after|before) (?:lunch|work|the break)|in (?:an?|half an|\\d+) (?:hours?|min(?:ute)?s?)|later|at|on|by|this|next|too|also|e|tay?|এ|টায়|টা|to?day|tomorrow|tonight|morning|noon|afternoon|evening|kal(?:ke)?|aa?j(?:ke)?|কাল(?:কে)?|আজ(?:কে)?|\\p{L}+day|\\p{L}+bar|[\\p{L}\\p{M}]+বার|[ap]m))|(?: |(?<=\\d))[\\d০-৯]{1,2}(?:[:.][\\d০-৯]{2})?(?:tay?|টায়|টা|[ap]m)?)*',
).source
const REMINDS_ONLY_WHEN = writtenSo(
  `^(?:remind me${WHEN}|(?:amake|আমাকে)${WHEN} (?:mone kor|মনে কর)\\S* (?:d|দ)\\S+)[^\\p{L}\\p{N}]*$`,
)

/** "… and remind me to call him": alone, it would tell nobody whom. */
const withReaderIn = (wish: string, reader: string, before: string) =>
  wish
    .replace(GIVES_TASK_IN_BANGLA, `${reader} er jonno ekta kaj banao`)
    .replace(REMINDS_OF_HIM, `$1${reader}`)
    .replace(HIS_IN_BANGLA, `${reader} er`)
    .replace(LEAVE_IN_BANGLA, OF_LEAVE.test(before) ? `${reader} er $&` : '$&')
    .replace(TO_HIM_IN_BANGLA, IN_BANGLA.test(wish) ? `${reader} ke` : '$&')
    .replace(DECIDES_IT, (all, verb) => (OF_LEAVE.test(before) ? `${verb} ${reader}'s leave` : all))
const REMINDS_OF_HIM = /^(remind me .* )(?:him|her)(?=[^\p{L}\p{N}]*$)/iu
const HIS_IN_BANGLA = writtenSo('^(?:or|tar|unar|ওর|তার|উনার)(?= )')
const LEAVE_IN_BANGLA = writtenSo('^(?:chh?uti|ছুটি)(?= ?(?:ta |টা )?(?!r |র )\\S+ (?:kor|কর))')
const GIVES_TASK_IN_BANGLA = writtenSo(
  '^(?:take|oke|ore|unake|তাকে|ওকে|ওরে|উনাকে) (?:ekta|একটা) (?:kaj|কাজ) (?:dao|den|din|দাও|দেন|দিন)(?= )',
)
const TO_HIM_IN_BANGLA = writtenSo('^(?:take|oke|ore|unake|তাকে|ওকে|উনাকে)(?= )')

/** "Log a call with Shahidul Alam: he wants a sample, and remind me on Sunday to send it": who “he” is stands in the note. */
export const withNamedOfNote = (wish: string, named: string) =>
  wish.replace(HIS, `${named}'s`).replace(HIM, named).replace(SENDS_IT, `$& to ${named}`)
const IT = /(?<=^\S+ )(?:it|this)(?!\p{L})/iu
const IS_CODE = /^\p{L}[\p{L}\d]*-\d+$/u

/** "Comment on PRO-11 that needles are late and tell Tanvir the same": what was written down is what he reads. */
function toldTheSame({ text, people }: Request, note: string) {
  const [first, last] = [people[0], people.at(-1)]
  return first && last && note && ONLY_THE_SAME.test(text.slice(last.end))
    ? `message ${text.slice(first.at, last.end)}: ${note}`
    : ''
}
const ONLY_THE_SAME = writtenSo(
  '^(?: ?(?:ke|কে)(?: ?(?:o|ও))?)?(?: (?:know|the same(?: thing)?|so|too|also|as well|(?:about |of )?(?:it|this|that)|eta|ota|একই কথা|এটা|ekoi kotha|bol[\\p{L}\\p{M}]*|jana[\\p{L}\\p{M}]*|বল[\\p{L}\\p{M}]*|জানা[\\p{L}\\p{M}]*))*[^\\p{L}\\p{N}]*$',
)
const HIS =
  /(?<!\p{L})(?:his|her)(?= \p{L})(?! (?:on|at|by|to|the|an?|that|about|back|again|when|if|tomorrow|today)(?!\p{L}))/giu
const HIM = /(?<!\p{L})(?:s?he|him|her)(?!\p{L})/giu
const SENDS_IT =
  /^remind me .*\b(?:send|give|bring|mail|offer) (?:it|them|one|some|(?:an?|the) \p{L}+)(?=(?: (?:today|tomorrow|(?:on )?\p{L}+day))?[^\p{L}\p{N}]*$)/iu

const SAYS_WHY = writtenSo('[,;.।]\\s|(?<![\\p{L}\\p{M}])(?:because|as|since|karon|কারণ)(?![\\p{L}\\p{M}])')

const KINDLY = '(?:(?:please|pls|plz|also|then|vexo)[\\s,]+)*'
const WRITES = writtenSo(
  `^${KINDLY}(?:tell|ask|message|msg|text|inform|remind(?! me\\b)|let|write to|notify|thank|congratulate)\\s`,
  '|^[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? ?(?:ke|re|কে|রে) (?:bol|jana|likh|বল|জানা|লিখ|লেখ)',
)
const THANKS = new RegExp(`^${KINDLY}(?:thank|congratulate)\\s`, 'iu')
/** Whom a notice is for, up to what it says */
export const TO_MANY = writtenSo(
  `^${KINDLY}(?:(?:post|put up|send|write|make|give|draft|publish|issue)(?: out)? (?:an? |the |this )?(?:new )?(?:notice|announcement)(?![\\p{L}])|notice(?=:)`,
  '|(?:tell|inform|notify|message|msg|text|let|remind|write to|(?:send |write )?(?:an? )?(?:message|msg) to)',
  ' (?:every ?(?:one|body)|all|(?:my|our|the whole) (?:team|line|people|staff|factory|company))(?![\\p{L}])',
  '|(?:sh?obai ?ke|সবাই ?কে) |(?:ekta |একটা )?(?:notice|নোটিশ) (?:d|l|দ|ল))',
  '(?:[^:,;.।]{0,60}:(?!\\d))?',
)
/** What is written down of a lead or a task, and its name */
const NOTES = writtenSo(
  `^${KINDLY}(?:(?:(?:add|write|leave|put|make) (?:an? )?)?(?:note|comment)(?: down)? (?:on|to|for|in|about)`,
  '|log (?:an?|my|the) call (?:with|to)|(?:i )?(?:called|spoke (?:to|with)|talked (?:to|with)))',
  ' (?:the )?(?:(?:lead|task|item) )?([^:,;.]{2,40}?)(?:\\s*[:,]| that\\s|(?<=-\\d{1,9})\\s)',
  '|^([^:,;]{2,80}?) ?(?:te|e|তে|এ) (?:ekta |একটা )?(?:comment|note|কমেন্ট|নোট|মন্তব্য) [^:,;]{1,20}:',
)
const REFUSES = writtenSo(
  `^${KINDLY}(?:decline|reject|refuse|turn down|say no to)\\s`,
  '|^[^,;।]{3,60}? (?:reject|decline|batil|রিজেক্ট|বাতিল|নাকচ) (?:kor|কর)[\\p{L}\\p{M}]+(?![\\p{L}\\p{M}])',
)
const REMINDED = writtenSo(
  `^${KINDLY}remind me (?:to|about|of|that) .* (?:at \\d{1,2}(?:[:.]\\d\\d)?(?: ?[ap]m)?|\\d{1,2} ?[ap]m|today|tomorrow|tonight|(?:on |next )?\\p{L}+day)$`,
  '|(?:mone kor|মনে কর)\\S* (?:d|দ)\\S+$',
)
const REMINDED_THEN = new RegExp(
  `^${KINDLY}remind me (?:on|at|tomorrow|next|this|\\d)(?!\\p{L}).* to (?:(?:call|phone|ring|meet|visit|see|email) (?!the |my |our |an? )(\\p{L}[\\p{L}. ]{2,40})$)?`,
  'iu',
)
const OF_US = / (?:i|we)(?:['’]\p{L}+)? \p{L}/iu
const HIM_AGAIN = /(?<!\p{L})(?:him|her)(?=[^\p{L}]*$| (?!\p{L}+(?:s|ing)(?!\p{L}))\p{L})/iu
/** "… and tell Kamal the rate" is to be done then. */
const SAYS_WHAT = writtenSo(
  `(?<!\\p{L})(?:am|is|are|was|were|has|have|will|can|to \\p{L}+|\\p{L}+['’](?:m|s|re|ve|ll))(?!\\p{L})|${KE_BOLO}\\S* \\S`,
)
const TOLD_LAST = writtenSo(
  '^(?!\\S+(?: \\S+)? ?(?:ke|কে) )\\S+ \\S.* ?(?:ke|কে) (?:bol(?:o|en|un)|jana[on]|বলো|বলেন|বলুন|জানাও|জানান)$',
)
/** The first name of a new lead */
const ADDS_LEAD = writtenSo(`^${KINDLY}(?:(?:add|create) (?:an? )?)?(?:new )?lead:? (\\p{L}{2,})`)
const DECIDED_IN_BANGLA = writtenSo(
  '^[^,;।]{3,60}? (?:approve|monjur|onumodon|অ্যাপ্রুভ|এপ্রুভ|মঞ্জুর|অনুমোদন) (?:kor|কর)[\\p{L}\\p{M}]+(?: [dদ][\\p{L}\\p{M}]+)?(?![\\p{L}\\p{M}])',
)
/** "Add Salma to the fire wardens, remind me on Monday to order her vest": the second is no part of the first, whatever that is */
const REMINDER_BEHIND =
  /^(?<order>[^,.;:?]{6,100})(?:[,.;] ?(?:and |then |also )*| (?:and|then) )(?<reminder>remind me (?!(?:about|of) (?:it|this|that)(?!\p{L}))\S.+)$/isu
/** "I need leave on Sunday" */
const WANTS = /^i (?:need|want|would like) /i
const DECIDES_FIRST = writtenSo(`^${KINDLY}(?:approve|accept|grant) \\S|${DECIDED_IN_BANGLA.source}`)
/** Each gap between words is looked at once. */
const GAP = new RegExp(
  writtenSo(
    '(?<!\\s)(?:\\s*[,;.।]\\s*(?:(?:and|then|also|ar|r|ebong|tarpor|আর|এবং|তারপর)\\s+)*|\\s+(?:(?:and|then|also|n|ar|r|ebong|tarpor|আর|এবং|তারপর)\\s+)+)',
    '(?:(?:please|pls)\\s+)?(?=\\p{L})',
  ),
  'giu',
)
const GAP_FIRST = new RegExp(`^(?:${GAP.source})`, 'iu')

/** "I need the list by Sunday and send me a reminder": of “bring the list and send me a reminder”, both are for whoever reads it. */
const SENDS_REMINDER = /^(?:send|give|set|make) (?:me )?a reminder(?: for me)?(?!\p{L})/iu
/** "… and set a reminder for him on Sunday to fix it" */
const REMINDER_FOR_HIM = /^(?:send|give|set|make|add|create) a reminder for (?=(?:him|her)(?!\p{L}))/iu
/** Nobody approves their own leave, or tells themselves anything. */
const ABOUT_READER = writtenSo(
  '^(?:(?:approve|decline|reject|accept) (?:his|her|their)|(?:tell|ask|message|text|inform|remind) (?:him|her|them))(?!\\p{L})',
  '|^(?:or|tar|unar|ওর|তার|উনার) .*(?:approve|reject|manjur|monjur|onumodon|অ্যাপ্রুভ|এপ্রুভ|অনুমোদন|মঞ্জুর) (?:kor|কর)(?!t|তে)',
  '|^(?:take|oke|ore|unake|তাকে|ওকে|উনাকে) (?:bol|jana|বল|জানা)',
)
/** Whoever says so wants leave, or to be excused. */
const IS_AWAY = writtenSo(
  "(?<!\\p{L})(?:(?:can['’]?t|cannot|won['’]?t|will not) (?:come|make it)|i need (?:\\S+ ){0,4}(?:leave|off))(?!\\p{L})",
  '|(?:ash?te par(?:bo|ch?hi) na|ash?bo na|আসতে পার(?:বো?|ছি) না|আসবো? না|(?:chh?uti|ছুটি) (?:lagbe|chai|লাগবে|চাই))(?![\\p{L}\\p{M}])',
)
/** "Tell Nusrat" alone only passes on what stands before it. */
const TELLS_MORE = writtenSo(
  '^(?:tell|ask|message|text|inform) (?!(?:him|her|them) )(?:\\S+ ){1,3}?(?:if|whether|that|to|who|when|what|how|he|she|my|the|can|will|is|has) \\S',
  '|^[\\p{L}\\p{M}]+ ?(?:ke|কে) (?:bol|jig|বল|জিজ্ঞ)\\S* (?:kor\\S* |কর\\S* )?\\S+ \\S',
)
const TELLS_TO_DO = /^(?:tell|ask|remind) \S+(?: \S+)? to \p{L}/iu
const ASKS_OF =
  /^(?:(?:please|pls) )*ask \p{L}+(?: \p{L}+)? (?:if|whether|when|where|why|how|what|which|who)(?!\p{L})/iu
const ASKS_FOR = /^ask \S+(?: \S+)? (?:for|about) /i
const HAS_IF = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:if|when|whenever|unless|before|after|jodi|যদি)(?![\\p{L}\\p{M}])[^,;.।]*$',
)
const ALSO = writtenSo('(?:and|then|also|ar|ebong|আর|এবং)\\s')
/** "Comment on PRO-20: done by 4, tell Nusrat if one is missing": for whoever reads it. */
const TELLS_IF = /^(?:tell|inform|call|message|text|let) (?:\S+ ){1,3}?(?:if|when|once|as soon as) /iu
/** "… and ask when it runs" is for the reader. */
const TELLS = writtenSo(
  `^(?:(?:tell|message|text|inform|remind|thank|congratulate|ask(?! (?:if|whether|when|where|why|how|what|which|who) )|let)\\s|[\\p{L}\\p{M}]+ ?${KE_BOLO}(?!t|তে))`,
)
/** "… and tell Kamal if you can't come", "… and tell your supervisor" */
const FOR_READERS = /^\S+ (?:him|her|them)(?!\p{L})|(?<!\p{L})(?:your?|yourself)(?!\p{L})/iu
const IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:kor|bol|jana|কর|বল|জানা)[\\p{L}\\p{M}]*|(?:dao|den|din|nao|nen|nin|দাও|দেন|দিন|নাও|নেন|নিন)[^\\p{L}\\p{N}]*$)',
)
/** "She can have leave until Tuesday, and approve it" */
const APPROVES_IT = /^approve (?:it|that|this)(?!\p{L})/iu
const MAY_BE_OFF =
  /(?<!\p{L})s?he (?:can|may) (?:have|take|get) (?=.*(?<!\p{L})(?:leave|off|chh?uti)(?!\p{L}))/iu
const DECIDES_IT = /^(approve|decline|reject|accept) (?:it|that|this)(?!\p{L})/iu
const OF_LEAVE = writtenSo('(?<!\\p{L})(?:leave|chh?uti)(?!\\p{L})|ছুটি')

/** "… line 3 is down", "… if she got it", "… we start at 7", "… the audit starts on Sunday": no order goes on with that. */
export const STATES = new RegExp(
  [
    "(?<!\\p{L})(?:(?:is|are|am|was|were|will be|has|have|had|got|did|does|came|went|left|bought|paid|sold|took|gave|said|broke|lost|won|\\p{L}{2,}ed|\\p{L}+['’](?:s|m|re|ve)|\\p{L}+n['’]t|cannot)(?!\\p{L})",
    '|(?:i|we|they|he|she|it|there) (?!to )\\p{L}|(?:the|our|my|this|no) (?:\\p{L}+ ){1,2}?\\p{L}{3,}s (?:at|on|in|from|by|until|for|next|today|tomorrow))',
  ].join(''),
  'iu',
)
/** "Tell Imran that the lab needs a week", "tell Imran MER-5 waits for the lab" */
const TELLS_THAT = /^\p{L}+ (?:\S+ ){1,3}?that \p{L}|-\d+ \p{L}+s(?!\p{L})/iu

/** "… to come at 8", "… if she can stay": any verb may go on with that, but not with “it will be ready”. */
export const HAS_TO_DO =
  /(?<!\p{L})(?:(?<!forgot )to (?!(?:the|an?|my|our|his|her|their|your|this|these|me|you|us|him|them|it|to(?:day|morrow|night)|\p{L}+day)(?!\p{L}))\p{L}|(?:can(?!['’]t)|could|will(?! be (?:ready|done|late|finished|open|closed)(?!\p{L}))|would|should|must|shall|may|might|please|let['’]?s)(?!\p{L}))/iu
