import { strangerNamed } from '../../../../model/chat/stranger-named'
import { todayBd } from '../../../../model/dates'
import { STAGE_SAID } from '../../../../model/leads/stage-said'
import type { SearchKind } from '../../../../model/shell/search'
import type { ReadCall } from '../../../kernel/call'
import type { Skill } from '../../../kernel/skill'
import { everyone } from '../../../people'
import { firstOrLast } from '../after-answer/first-or-last'
import { lastUses } from '../after-answer/how-it-stands'
import { areRefused } from '../after-answer/just-refused'
import { partyTold } from '../after-answer/party-told'
import { lastTold } from '../after-answer/points-told'
import { withoutThoseNotMeant } from '../cards/not-theirs'
import { changes } from '../changes'
import { clockOf } from '../days/company-clock'
import type { Turn, Use } from '../engine'
import { withLeaveInOrder } from '../leave/back-from-leave'
import { withoutDaysAtWork } from '../leave/comes-then'
import { withDayDropped } from '../leave/day-dropped'
import { withLeaveMoved } from '../leave/leave-moved'
import { withLeaveOfKind } from '../leave/leave-of-kind'
import { withLeaveToSee } from '../leave/leave-to-see'
import { withLeaveUntil } from '../leave/leave-until'
import { withYearOfLeave } from '../leave/left-then'
import { itemDone } from '../messages/message-first'
import { withManagerAsWell, withReaderNamed } from '../messages/reader-named'
import { withFloorCalled } from '../names/floor-called'
import { isOfNames, isOwnTeam } from '../names/groups-named'
import {
  LEAVE_AWAITED,
  leaveApprovedOf,
  withItemOfList,
  withItemOnCard,
  withKeyOfIt,
  withNamedInPlace,
  withProjectOfIt,
} from '../names/item-named'
import { ownManager, peopleNamed } from '../names/people-named'
import { TELLS } from '../names/record-shown'
import type { WhomMeant } from '../names/whom-meant'
import { seesOthers } from '../names/whose'
import { withDoerFirst } from '../tasks/doer-first'
import type { Asked } from '../thinking'
import { wishOf } from './as-typed'
import { slotsOf, takesPlace } from './slots-of'
import { writtenSo } from './written-so'

/** What somebody wants, in words that say all of it: with whom and what they mean by “it”, “too” or “her manager”. */
export function wishMeant(call: ReadCall, turn: Turn, asked: Asked, { spokeOf, isSince, her }: WhomMeant) {
  const { messages, skills } = turn
  const justMeant = lastUses(messages)
  const before = skills.find(({ name }) => name === justMeant[0]?.skill)
  const told = lastTold(messages)
  // "Decline Sumi's leave", "no, approve it"
  const isOfLeave = before !== undefined && (/\bleave\b/i.test(before.title) || LEAVE_AWAITED.test(told))
  const isOfRequests = LEAVE_LISTED.test(told)

  const typed = withLeaveOfKind(asWish(call, turn, asked), clockOf(call, 'coming'), justMeant[0])
  const wanted = askedIfAnswered(askedOfOneMore(call, typed, before), before)
  const decided = before?.name === 'attendance_correct' ? 'time correction' : 'leave'
  const isOfOther = before !== undefined && before.module !== 'time'
  const known = withProjectOfIt(
    withKeyOfIt(
      isOfOther
        ? wanted
        : withLeaveUntil(
            call,
            withDayDropped(
              call,
              withLeaveMoved(withItApproved(call, withYearOfLeave(call, wanted, turn), decided), turn),
              turn,
            ),
            turn,
          ),
      turn,
    ),
    turn,
  )
  const points = told.match(POINTS) ?? []
  const ofIt =
    isOfRequests && points.length && points.every(ofLeave)
      ? known.replace(ALL_APPROVED, () => leaveApprovedOf(points) ?? 'approve all leave')
      : (itemDone(known)?.wish ?? known)
  const meant =
    isOfLeave || isOfRequests
      ? ofIt.replace(DECLINED, "decline $1's leave$2").replace(DECLINED_IN_BANGLA, "decline $1's leave")
      : ofIt
  const listed = firstOrLast(messages)
    ? meant
    : withItemOfList(meant, turn, {
        ...{ spokeOf, isSince, what: isOfLeave ? 'leave' : 'request' },
        today: todayBd(call.now),
      })
  const named = areRefused(turn, listed)
    ? listed
    : withJustNamed(listed, turn, justMeant, skill => changes(call, skill))
  return withReaderNamed(
    call,
    withManagerAsWell(call, named, { asked: spokeOf, her: her(named) }),
    her(named),
    ledBy(turn),
  )
}

const ledBy = ({ messages }: Turn) => {
  const last = lastUses(messages).at(-1)
  return last?.skill === 'person_manager' && last.values.who ? String(last.values.who) : undefined
}

function asWish(call: ReadCall, turn: Turn, asked: Asked) {
  // "Hasina too, the machine was off": of both they are asked why
  const isWhy = /\bwhy\b/i.test(turn.messages.at(-2)?.text ?? '')
  const text = isWhy ? asked.text.replace(TOO_WITH_REASON, '$1').replace(AND_I, '') : asked.text
  const wish = withNamedInPlace(
    withDoerFirst(call, turn, withoutThoseNotMeant(call, withFloorCalled(wishOf({ ...asked, text })))),
  )
  return withReplyTold(call, withLeaveRefused(call, withWish(call, withItemOnCard(wish, turn))))
}

/** "Hasina too, the machine was off" */
const TOO_WITH_REASON = /^([^,;]{2,40} (?:too|also|as well|keo|o|ও)|[^\s,;]+কেও)\s*[,;]\s*\S.*$/isu
/** "And I left at 5 yesterday" */
const AND_I = /^\s*(?:and|also|ar|আর)[\s,]+(?=(?:i|ami|আমি)\s)/iu

/** "Tell Rubel to come at 7", "and Shirin?", or "approve Priya's leave", "and Nadia's?": the same for one more */
function askedOfOneMore(call: ReadCall, typed: string, before: Skill | undefined) {
  const also = before?.by === 'chat.send' ? ALSO_TO.exec(typed)?.groups?.who : undefined
  if (also && peopleNamed(call, also).people.length) return `and ${also}`
  return before && changes(call, before) ? typed.replace(ONE_MORE_ASKED, '$1') : typed
}

/** "- [Imran Khan asks for casual leave, …" */
const LEAVE_LISTED = /^- \[[^\]]+ asks for [^,\]]*leave/im

const POINTS = /^- .+$/gm
const ofLeave = (point: string) => /leave/i.test(point)
/** "Any leave requests?", "approve all", "sob approve koro" */
const ALL_APPROVED = writtenSo(
  '^(?:ok(?:ay)?,? |please |pls )?(?:approve|accept) (?:them|these|those|all(?: of (?:them|these|those))?|everything|both)(?: please)?[\\s.!]*$',
  '|^(?:(?:sh?ob|sh?obgul[ao]|egul[ao]|সব|সবগুল[োা]|এগুল[োা])(?: ?(?:ta|টা|i|ই))? (?:approve|onumodon|monjur|অ্যাপ্রুভ|এপ্রুভ|অনুমোদন|মঞ্জুর)) (?:kor|কর)[\\p{L}\\p{M}]*(?: [dদ][\\p{L}\\p{M}]+)?[\\s.!।]*$',
)

/** "Say no to Imran", "imran ke na bole dao": what a colleague waits for is leave, where nothing else was spoken of. */
function withLeaveRefused(call: ReadCall, text: string) {
  const { who, whom = who, why = '' } = SAYS_NO_TO.exec(text)?.groups ?? {}
  return whom && peopleNamed(call, whom).people.length ? `decline ${whom}'s leave${why}` : text
}
const SAYS_NO_TO = new RegExp(
  [
    '^(?:(?:please|pls|no|just)[\\s,]+)*say no to (?<who>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)??)(?:[\\u0027’]s(?: (?:one|leave|request))?)?(?<why>(?:,? because| as| since|,) .+)?[\\s.!]*$',
    '|^(?<whom>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)??) ?(?:ke|কে) (?:na|না) (?:bol(?:o|en|un|e d\\S+)|kor(?:o|en|e d\\S+)|বলো|বলেন|বলুন|বলে দ\\S+|করো|করে দ\\S+)[\\s.!।]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Reply Tanvir ok", "write back to her: I will come": it is a message as any other. */
const withReplyTold = (call: ReadCall, text: string) =>
  text.replace(REPLIES, (all, who: string) =>
    /^(?:him|her)$/i.test(who) || peopleNamed(call, who).people.length ? `tell ${who}` : all,
  )
const REPLIES =
  /^(?:(?:please|pls|ok|and)[\s,]+)*(?:reply|respond|write back|answer)(?: back)? (?:to )?(\p{L}+)(?=\s*[:,]?\s|[^\p{L}\p{N}]*$)(?! (?:message|msg|mail|request)(?!\p{L}))/iu

/** "Reject Hasina", "decline Hasina's, we have a shipment", "Hasina ke reject koro", once leave was spoken of: she is no applicant. */
const DECLINED =
  /^(?:no,? |please )*(?:reject|decline|refuse|deny|turn down) (?:the (?:one|request) (?:from|of|by) )?(?!(?:it|all|this|that|them|the|both|my|his|her|their|everyone|everybody)(?![\p{L}\p{M}]))([\p{L}\p{M}]+(?: \p{Lu}[\p{L}\p{M}]+)?)(?:['’]s(?: (?:one|request))?)?((?:,| -| because| as| since) .+)?[.!]*$/iu

const DECLINED_IN_BANGLA =
  /^(?!eta|ota|oita|ei|oi)([\p{L}\p{M}]{3,}?) ?(?:ke|কে) (?:reject|decline|batil|রিজেক্ট|বাতিল) (?:kor|কর)\S*(?: \S+)?$/iu

/** "Casual leave on Sunday" is asked for, but whoever leads others may want to know who has "sick leave today". */
function withWish(call: ReadCall, told: string) {
  const text = withLeaveToSee(call, withoutDaysAtWork(call, withLeaveInOrder(told)))
  return seesOthers(call) && GOES_ON_NOW.test(text)
    ? text
    : text.replace(LEAVE_ALONE, 'I need $&').replace(LEAVE_BEHIND_DAYS, 'I need $&')
}

/** "Tell Rubel to come at 7", "and Shirin?" */
const ALSO_TO = writtenSo(
  '^(?:and|also|what about|how about|ar|আর) (?<who>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?)\\s*\\?+\\s*$',
)

const ONE_MORE_ASKED =
  /^((?:and|also|what about|how about|ar|আর) [\p{L}\p{M}]+(?: [\p{L}\p{M}]+)?(?:['’]s| er| r|ের|র))\s*\?+\s*$/iu

/** "Tell Mahmud I want to come at 10", "did Mahmud say yes?": what he wrote since */
function askedIfAnswered(text: string, before: Skill | undefined) {
  const { who, whom = who } = (before?.by === 'chat.send' && HAS_APPROVED.exec(text)?.groups) || {}
  return whom ? `did ${whom} reply?` : text
}

/** "Did Nusrat approve?": of one's own manager, that is about leave, or the correction that was just asked for. */
function withItApproved(call: ReadCall, text: string, decided: 'leave' | 'time correction') {
  if (decided !== 'leave' && IS_APPROVED.test(text)) return `is my ${decided} approved?`
  const { who, whom = who } = HAS_APPROVED.exec(text)?.groups ?? {}
  const [only, ...others] = whom ? peopleNamed(call, whom).people : []
  const isManager = only && !others.length && everyone(call).nameOf(only.id) === ownManager(call)
  return isManager || /^my /i.test(whom ?? '')
    ? decided === 'leave'
      ? `did ${whom} approve my leave?`
      : `is my ${decided} approved?`
    : text
}

const HAS_APPROVED =
  /^(?:(?:did|has) (?<who>my (?:manager|boss|supervisor)|[\p{L}\p{M}.]+(?: [\p{L}\p{M}]+)?) (?:approved?|agreed?(?: (?:to|with))?|(?:say|said) (?:yes|ok)(?: to)?)(?: (?:it|that|yet))*|(?<whom>[\p{L}\p{M}]+(?: (?:bh?ai|vai|apa|sir|ভাই|আপা|স্যার))?) (?:ki |কি )?(?:approve|অ্যাপ্রুভ|এপ্রুভ) (?:kor(?:se|chhe|che|eche|sen|chen|echen)|কর(?:ছে|ছেন|েছে|েছেন))(?: (?:ki|কি))?)[\s?.!।]*$/iu

const IS_APPROVED =
  /^(?:(?:is|was|has) (?:it|that)(?: been)? (?:approved|accepted|ok|done|corrected|fixed)(?: (?:yet|now))?|(?:eta |ota |এটা |ওটা )?(?:ki |কি )?(?:approved?|pass|অ্যাপ্রুভ|এপ্রুভ|পাস) (?:ho(?:ise|ichhe|iche|yeche|yechhe)|হ(?:য়েছে|ইছে|ইসে)))(?: (?:ki|কি))?[\s?.!।]*$/iu

const GOES_ON_NOW = /^\S+ \S+ (?:today|this (?:week|month|year)|next (?:week|month))[^\p{L}]*$/iu

/** "Sick leave den kal theke 2 din" */
const LEAVE_ALONE =
  /^(?:half[- ]day )?(?:casual|sick|medical|earned|annual|unpaid|maternity|ক্যাজুয়াল|সিক) (?:leave|chuti|ছুটি|লিভ) (?=(?:from|for|on|until|till|to?day|tomorrow|tmrw|this|next|agami|aa?j|kal|porshu|de(?:n|o)|da[ow]|diye|lagbe|chai|আজ|কাল|পরশু|দেন|দাও|দিন|লাগবে|চাই|\d|[০-৯]|\S+(?:day|bar|বার)(?![\p{L}\p{M}]))[^?]*$)/iu

/** "5 ar 6 january casual leave dao"; with "Rubel ke" it is for him */
const LEAVE_BEHIND_DAYS =
  /^(?!i need )(?=(?:(?!(?:ke|কে) )\S+ ){1,6}(?:casual|sick|medical|earned|annual|unpaid|ক্যাজুয়াল|সিক) (?:leave|chh?uti|ছুটি|লিভ) (?:de(?:n|o)|da[ow]|din|দাও|দেন|দিন)[\s.!।]*$)/iu

/**
 * "How much did Nakshi Bazar buy?", "and how much did they pay?": those, and not the company. "How is the sixth floor going?", "what's
 * still open there?": in that project.
 */
function withJustNamed(text: string, turn: Turn, [use]: Use[], isChange: (skill: Skill) => boolean) {
  const { skills } = turn
  const named = (kind: SearchKind) =>
    slotsOf(skills.find(one => one.name === use?.skill)).flatMap(([slot, { names }]) =>
      names?.includes(kind) && use?.values[slot] ? String(use.values[slot]) : [],
    )[0]
  // "tell Rubel and Sumi they can go" isn't about whoever was paid
  const told = TELLS.test(text) ? undefined : partyTold(turn)
  const [contact, project] = [told ?? named('contacts'), named('projects')]
  if (project && GOES_THERE.test(text)) return text.replace(GOES_THERE, `there (“${project}”)`)
  if (project)
    return text.replace(IN_IT, `in the project ${project}`).replace(IN_IT_IN_BANGLA, `${project} project e`)
  const skill = skills.find(one => one.name === use?.skill)
  const [place] = slotsOf(skill).flatMap(([slot, one]) => (takesPlace(one) && use?.values[slot]) || [])
  if (place && !isOfNames(place) && !isOwnTeam(String(place)))
    return text
      .replace(GOES_THERE, `to ${place}`)
      .replace(IN_IT, `in ${place}`)
      .replace(IN_IT_IN_BANGLA, `${place} e`)
  const [thing] = slotsOf(skill).flatMap(([slot, { kind, form }]) =>
    kind === 'text' && !form && use?.values[slot] ? String(use.values[slot]) : [],
  )
  if (thing && skill && !isChange(skill) && IT_TO_DO.test(text)) return text.replace(IT_TO_DO, thing)
  // "Who applied for sewing operator?", "oder interview kobe?"
  const job = INTERVIEW.test(text) && named('jobs')
  if (job) return text.replace(THEIR, `the ${job}`).replace(THEIR_IN_BANGLA, `${job} er`)
  // "Add the lead Rahim Fashion", "okhane monday call korar reminder dio"
  const lead = named('leads') ?? (skill?.name === 'lead_add' ? use?.values.name : undefined)
  // “her number” may be that of the colleague who gets the lead
  const isOfColleague = slotsOf(skill).some(([slot, { kind }]) => kind === 'person' && use?.values[slot])
  if (lead && !isOfColleague && HOW_TO_REACH.test(text))
    return text.replace(OF_LEAD, `${lead}'s`).replace(OF_LEAD_IN_BANGLA, `${lead} er`)
  if (lead && !isOfColleague && NOTES.test(text))
    return text
      .replace(NOTE_ON_IT, `add a note on the lead ${lead}`)
      .replace(NOTE_ON_IT_IN_BANGLA, `${lead} er lead e `)
  if (lead && !isOfColleague && [STAGE_OF_IT, STAGE_OF_IT_IN_BANGLA].some(form => form.test(text)))
    return text.replace(STAGE_OF_IT, `$1the lead ${lead}`).replace(STAGE_OF_IT_IN_BANGLA, `${lead} ke`)
  if (lead && CALLS.test(text) && !TELLS_MORE.test(text) && !strangerNamed(text))
    return text
      .replace(IN_IT_IN_BANGLA, `${lead} ke`)
      .replace(HIM_TO_CALL, `$1${lead}`)
      .replace(HIM_TO_CALL_IN_BANGLA, him => (/^[a-z]/i.test(him) ? `${lead} ke` : `${lead}-কে`))
      .replace(WITH_HIM_IN_BANGLA, `${lead} er`)
  const firm = lead ?? contact
  if (firm && (GOES_THERE.test(text) || GOES_THERE_IN_BANGLA.test(text)))
    return text.replace(GOES_THERE, `to ${firm}`).replace(GOES_THERE_IN_BANGLA, `${firm} e`)
  // how late their payments are, the last answer’s skill knows
  return contact && !HOW_LATE.test(text)
    ? text
        .replace(THEY, contact)
        .replace(THEIR, `${contact}'s`)
        .replace(THEM_IN_BANGLA, them => (/^[a-z]/i.test(them) ? `${contact} ke` : `${contact}-কে`))
        .replace(THEIR_IN_BANGLA, `${contact} er`)
    : text
}

/** "Where is Savar Ideal School?", "tell Fahim to go there on Sunday", "fahim ke bolo oikhane jaite" */
const GOES_THERE = /(?<=\b(?:go|going|drive|get) )(?:over )?there(?!\p{L})/iu
const GOES_THERE_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:oi|o|sh?e)khane|(?:ওই|ঐ|ও|সে)খানে)(?= (?:\\S+ ){0,3}?(?:ja|je|যা|যে)[\\p{L}\\p{M}]+)',
)

/** "When does the fire licence end?", "eta renew korar jonno Tanvir ke ekta task dao": whoever reads the task heard nothing of it */
const IT_TO_DO =
  /^(?:eta|ota|seta|oita|এটা|ওটা|সেটা)(?= .{2,60}? (?:korar|করার) (?:jonno|jonne|জন্য) .*(?:task|kaj|টাস্ক|কাজ))|(?<=^(?:please )?(?:make|add|create|give) .{0,40}\b(?:task|to-?do)\b.{0,40} to \w+ )it\b/iu

/** "Tell Mahmud Azad Rahman wants 200 shirts and I will call him": whom, is found where the message is written. */
const TELLS_MORE =
  /^(?:please )?(?:tell|message|text|inform) \S+ (?:that )?(?!(?:the|an?|my|our|this|that|it|i|we|to|not)\b).+ (?:and|so|but) (?:i|we|will)\b/iu

/** "Oder phone number ta dao" asks for it, and "his number is 01711…" tells it. */
const HOW_TO_REACH = writtenSo(
  '^(?!.*[\\d০-৯]{5}).*(?<![\\p{L}\\p{M}])(?:numbers?|nomb[ao]r|namb[ae]r|e?-?mail|address|নম্বর|নাম্বার|ইমেইল|ঠিকানা)',
)
const OF_LEAD = /\b(?:their|his|her)\b/i
const OF_LEAD_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:tader|oder|tar|[uo]nar|তাদের|ওদের|তার|ওর|[উও]নার)(?![\\p{L}\\p{M}])',
)

const NOTES = /(?<![\p{L}\p{M}])(?:note|নোট)/iu
/** "Note on it that she wants a sample", "note: …", "or note e lekho …", "note rakho …" */
const NOTE_ON_IT =
  /^(?:please )?(?:(?:add|write|put|save|make|leave) )?(?:an? )?note(?: (?:to|on|for|about) (?:it|him|her|them|(?:this|that)(?: (?:one|lead)|(?=:| that | saying )))(?!\p{L})|(?=:| that | saying ))/iu
const NOTE_ON_IT_IN_BANGLA = writtenSo(
  '^(?:(?:tader|oder|tar|or|[uo]nar|[eo]i|[eo]i?ta(?:te|y|r)?|[eo]kh?ane|তাদের|ওদের|তার|ওর|[উও]নার|[এও]ই|[এও]ই?টা(?:তে|য়|র)?|[এও]খানে) (?:(?:lead|লিড)(?: ?(?:ta|টা))?(?: ?(?:te|er|e|তে|ের|ে))? )?(?=(?:(?:ekta|একটা) )?(?:note|নোট))',
  '|(?=(?:(?:ekta|একটা) )?(?:note|নোট)(?: (?:kore|করে))? (?:rakh|likh|lekh|রাখ|লিখ|লেখ)))',
)

/** "Move it to reached", "ota qualified e nao" */
const STAGE_OF_IT = writtenSo(
  '^((?:(?:ok|now|and|please|pls) )*(?:move|put|set|change|shift|mark) )(?:it|him|her|them|this|that)(?: lead)?',
  `(?= (?:to|on|in|into|as) (?:the )?(?:stage )?(?:${STAGE_SAID}|won|lost|next (?:stage|step))(?!\\p{L}))`,
)
const STAGE_OF_IT_IN_BANGLA = writtenSo(
  `^(?:[eo]ta|seta|ta|o|lead ?ta|[এও]টা|সেটা|তা|ও|লিডটা) ?(?:ke|কে)?(?= ${STAGE_SAID})`,
)

const CALLS = /(?<![\p{L}\p{M}])(?:call|phone|ring|কল|ফোন)/iu
const HIM_TO_CALL = /\b((?:call|phone|ring) (?:with |to )?)(?:him|her|them|there|it)(?!\p{L})/iu
/** "Oke bolo phone dite" is for a colleague. */
const HIM_TO_CALL_IN_BANGLA =
  /(?<![\p{L}\p{M}])(?:take|tare|oke|ore|unake|onake|(?:ta|o)der(?: ?ke)?|তাকে|ওকে|উনাকে|ওনাকে|(?:তা|ও)দের(?:কে)?)(?![\p{L}\p{M}]| (?:bol[oe]|bolun|bolben|jana[on]|বলো|বলেন|বলুন|জানাও|জানান))/iu

/** "Or sathe sombar ekta call rakho" */
const WITH_HIM_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:tar|or|[uo]nar|tader|oder|তার|ওর|[উও]নার|তাদের|ওদের)(?= (?:sh?athe|sh?[ao]nge|সাথে|সঙ্গে)(?![\\p{L}\\p{M}]))',
)

/** "Is there anything left?" names no place. */
const IN_IT =
  /(?<!(?:\b(?:is|are|was|were)(?:n['’]?t| not)?|['’]s) )(?:\b(?:in|on) there|\bthere|\b(?:in|on) (?:it|that(?: project)?|this project))(?=(?: (?:today|tomorrow|yesterday|now|(?:this|last|next|on) \p{L}+))?[^\p{L}\p{N}]*$)/iu
const IN_IT_IN_BANGLA =
  /(?<![\p{L}\p{M}])(?:(?:o|se|oi)khane|(?:ota|eta)te|ওখানে|সেখানে|এটাতে|ওটাতে)(?![\p{L}\p{M}])/iu

const INTERVIEW = /interview|ইন্টারভিউ|সাক্ষাৎকার/i
const HOW_LATE = /^(?:(?:and|so) )?how (?:late|overdue|long overdue) (?:is|are) they[^\p{L}]*$/iu
const THEY = /(?<![\p{L}\p{M}])(?:they|them|tara|ora|তারা|ওরা)(?![\p{L}\p{M}])/iu
const THEIR = /\btheir\b/i
/** "Oder ke bolo", "oder phone dite", but not "oder phone number" */
const THEM_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:tader|oder|তাদের|ওদের)(?: ?(?:ke|কে)(?![\\p{L}\\p{M}])|(?= (?:[\\p{L}\\p{M}]+ )?(?:phone|call|mail|ফোন|কল|মেইল) (?:d|kor|দ|কর)))',
)
/** "Tar ager mashe" is the month before that. */
const THEIR_IN_BANGLA = /(?<![\p{L}\p{M}])(?:tader|oder|tar|তাদের|ওদের|তার)(?![\p{L}\p{M}]| ag| আগ)/iu
