import { recordOnPage } from '../../../model/assistant/record-on-page'
import type { SearchKind } from '../../../model/shell/search'
import type { ReadCall } from '../../kernel/call'
import type { Skill, Slot } from '../../kernel/skill'
import { DEPARTMENTS_CALLED, everyone } from '../../people'
import { withLeaveInOrder } from './back-from-leave'
import { changes } from './changes'
import { withDoerFirst } from './doer-first'
import { type Said, type Turn, type Use, WHOM_TO_ASK } from './engine'
import { isOfNames, isOwnTeam } from './groups-named'
import { withItemOfList, withItemOnCard, withKeyOfIt, withNamedInPlace, withProjectOfIt } from './item-named'
import { isKnownWord } from './learned'
import { withLeaveToSee } from './leave-to-see'
import { type Match, matches } from './match-skill'
import { itemDone } from './message-first'
import { withoutThoseNotMeant } from './not-theirs'
import { peopleTold } from './people-listed'
import { ownManager, peopleNamed } from './people-named'
import { type Request, readRequest, saysHim, type Thing } from './read-request'
import { asks, comparable, counts, meansOther, saysLittle, type Word, wordsOf } from './read-words'
import { withManagerAsWell, withReaderNamed } from './reader-named'
import { isNewPage } from './record-shown'
import { indexOf, type SkillIndex } from './skill-index'
import { isTime } from './spans'
import { genderSaid, mayBe, meantOf, type SpokenOf, spokenOf } from './spoken-of'
import { timeBefore, withDaysOnCard, withDaysTold, withTimeBefore } from './time-before'
import { seesOthers } from './whose'
import { writtenSo } from './written-so'

export type Asked = Extract<Said, { who: 'person' }>

/** A request with all that helps to find out what is meant by it. */
export interface Thinking {
  call: ReadCall
  turn: Turn
  asked: Asked
  index: SkillIndex
  request: Request
  /** the best first, also those that this person may not have */
  close: Match[]
  /** what was used last, from which a conversation may go on */
  last: Use | undefined
  /** whom the conversation was about last */
  earlier: string | undefined
  /** whom the last answer was about */
  spoken: SpokenOf | undefined
  /** a part of it, or what is meant by it; `about` is who was named before */
  read(text: string, about?: string): Request
  /** the same, where it goes on with what a skill was used for last */
  readOn(text: string, skill: Skill): Request
  /** the same once it's known that it names a record */
  knowing(thing: Thing): Thinking
  /** a part of it as if that were all; `whom` is who was named before */
  asIf(text: string, whom?: string): Thinking
}

export function think(
  call: ReadCall,
  turn: Turn,
  asked: Asked,
  { thing, whom }: { thing?: Thing; whom?: string | undefined } = {},
): Thinking {
  const index = indexOf(call.modules.skills)
  const { task, page } = asked
  const record = task ?? (page && recordOnPage(page))
  const uses = turn.messages.flatMap(said => (said.who === 'vexo' && said.uses) || [])
  const justUsed = turn.messages.findLast(said => said.who === 'vexo' && said.uses?.length)
  const justMeant = (justUsed?.who === 'vexo' && justUsed.uses) || []
  const since = whom ? [] : namedSince(call, index, turn, justUsed)
  const earlier = whom ?? since.at(-1) ?? personIn(call, turn.skills, uses)
  const spokeOf = since.length ? onlyOne(since) : personIn(call, turn.skills, justMeant)
  const before = turn.messages
    .slice(-STILL_SPOKEN_OF)
    .toReversed()
    .flatMap(said => (said.who === 'vexo' && personIn(call, turn.skills, said.uses ?? [])) || [])
  const now = since.length ? { likely: since, others: [] } : justSpokenOf(call, index, turn)
  const spoken = whom || !now ? undefined : { ...now, before }
  const shown = whom ? undefined : personShown(call, turn, asked)
  const her = (text: string) => {
    if (shown?.isNew && mayBe(call, shown.name, genderSaid(text))) return shown.name
    return spoken || (earlier && !whom && !mayBe(call, earlier, genderSaid(text)))
      ? meantOf(call, spoken ?? { likely: [], others: [], before }, text)
      : (earlier ?? shown?.name)
  }
  const read = (text: string, about = her(text)) => readRequest(call, index, { text, record, earlier: about })
  const readOn = (text: string, skill: Skill) =>
    readRequest(call, index, { text, record, earlier: her(text), time: timeBefore(call, skill, turn, last) })
  // "Decline Sumi's leave", "no, approve it"
  const isOfLeave = turn.skills.some(
    ({ name, title }) => name === justMeant[0]?.skill && /\bleave\b/i.test(title),
  )
  const isOfRequests = turn.messages.findLast(({ who }) => who === 'skill')?.text.match(LEAVE_LISTED)
  const isOfOther = turn.skills.some(({ name, module }) => name === justMeant[0]?.skill && module !== 'time')
  const wasChanged = turn.skills.some(one => one.name === justMeant[0]?.skill && changes(call, one))
  // "Hasina too, the machine was off": of both they are asked why
  const isWhy = /\bwhy\b/i.test(turn.messages.at(-2)?.text ?? '')
  const wanting = asked.text.replace(TOO_WITH_REASON, '$1').replace(AND_I, '')
  const said = isWhy ? { ...asked, text: wanting } : asked
  const typed = withLeaveRefused(
    call,
    withWish(
      call,
      withItemOnCard(withNamedInPlace(withDoerFirst(call, withoutThoseNotMeant(call, wishOf(said)))), turn),
    ),
  )
  // "Approve Priya's leave", "and Nadia's?" asks for one more
  const wasWritten = turn.skills.some(({ name, by }) => name === justMeant[0]?.skill && by === 'chat.send')
  const also = wasWritten ? ALSO_TO.exec(typed)?.groups?.who : undefined
  const wanted =
    also && peopleNamed(call, also).people.length
      ? `and ${also}`
      : wasChanged
        ? typed.replace(ONE_MORE_ASKED, '$1')
        : typed
  const decided = justMeant[0]?.skill === 'attendance_correct' ? 'time correction' : 'leave'
  const known = withProjectOfIt(
    withKeyOfIt(isOfOther ? wanted : withItApproved(call, wanted, decided), turn),
    turn,
  )
  const isOfLeaveAlone =
    isOfRequests &&
    turn.messages
      .findLast(({ who }) => who === 'skill')
      ?.text.match(POINTS)
      ?.every(ofLeave)
  const ofIt = isOfLeaveAlone
    ? known.replace(ALL_APPROVED, 'approve all leave')
    : (itemDone(known)?.wish ?? known)
  const meant =
    isOfLeave || isOfRequests
      ? ofIt.replace(DECLINED, "decline $1's leave$2").replace(DECLINED_IN_BANGLA, "decline $1's leave")
      : ofIt
  const named = withJustNamed(
    withItemOfList(meant, turn, {
      spokeOf,
      isSince: since.length > 0,
      what: isOfLeave ? 'leave' : 'request',
    }),
    turn.skills,
    justMeant,
    skill => changes(call, skill),
  )
  const { text: wish, whose } = withReaderNamed(
    call,
    withManagerAsWell(call, named, { asked: spokeOf, her: her(named) }),
    her(named),
  )
  const request = readRequest(call, index, {
    text: withTimeBefore(call, withDaysTold(call, withDaysOnCard(call, wish, turn), turn), turn),
    record,
    earlier: her(wish),
    thing,
  })
  const close = matches(call, index, request)
  // what was only searched for, as nothing else was found, isn't what they talk about
  const last = uses.findLast(({ skill }) => skill !== 'find') ?? uses.at(-1)
  const knowing = (known: Thing) => think(call, turn, asked, { thing: known, whom })
  const asIf = (text: string, whom?: string) => think(call, turn, { ...asked, text }, { whom })
  const about = whose ? { likely: [whose], others: [], isSure: true } : spoken
  return {
    ...{ call, turn, asked, index, request, close, last, earlier, spoken: about },
    ...{ read, readOn, knowing, asIf },
  }
}

/** So many messages back “he” may still mean somebody, where it can’t be whoever was named since. */
const STILL_SPOKEN_OF = 12

/**
 * "Show Shirin's leave", "Hasina won't come tomorrow", "ok, approve it": Hasina was spoken of last, though nothing came of that.
 */
function namedSince(call: ReadCall, index: SkillIndex, { messages }: Turn, justUsed: Said | undefined) {
  const said = messages.slice(justUsed ? messages.indexOf(justUsed) + 1 : 0, -1)
  for (const { text } of said.filter(({ who }) => who === 'person').toReversed()) {
    const { people, words } = readRequest(call, index, { text: comparable(text) })
    if (people.length) return people.map(one => one.text)
    // "mizan wont be in": Mizanur
    const called = words.flatMap(word => {
      const [one, ...others] =
        saysLittle(word) || isKnownWord(index, word) ? [] : peopleNamed(call, word.typed).people
      return one && !others.length ? everyone(call).nameOf(one.id) : []
    })
    if (called.length) return called
  }
  return []
}

const onlyOne = <One>([only, ...others]: One[]) => (others.length ? undefined : only)

/**
 * "Who was late yesterday?", "when did she come?": of one that was listed, though others were spoken of before; nothing where nobody was.
 * "Is Nusrat in?", "is she free at 3?" (ask Tanvir), "tell her …": still Nusrat, as he was only named because the answer isn't known here.
 */
function justSpokenOf(call: ReadCall, index: SkillIndex, turn: Turn): SpokenOf | undefined {
  const { messages, skills } = turn
  const place = messages.findLastIndex(said => said.who === 'vexo' && said.uses?.length)
  const last = messages[place]
  const uses = (last?.who === 'vexo' && last.uses) || []
  const spokeOf = personIn(call, skills, uses)
  if (spokeOf) return spokenOf(call, turn, [spokeOf])
  const told = peopleTold(call, turn)
  if (!told.length) return undefined
  const question = messages.slice(0, place + 1).findLastIndex(({ who }) => who === 'person')
  const asked = comparable(messages.slice(0, -1).findLast(({ who }) => who === 'person')?.text ?? '')
  const { people, words } = readRequest(call, index, { text: asked })
  const named = people.map(({ text }) => text)
  const isSentOn = uses.some(
    ({ skill, values }) => skill === WHOM_TO_ASK && (!values.topic || words.some(saysHim)),
  )
  if (isSentOn && !TURNS_TO.test(asked)) {
    if (named.length) return { likely: named, others: told, isAside: true }
    const before = justSpokenOf(call, index, { ...turn, messages: messages.slice(0, question + 1) })
    if (before) return before
  }
  return spokenOf(call, turn, named)
}

/** "Who can help me?", "kake bolbo?" ask for just that person. */
const TURNS_TO = writtenSo(
  '(?<!\\p{L})(?:whom?(?: else)? (?:do|should|shall|can|could|must|may|might|would|will|to|knows?|handles?|helps?|looks?|is (?:responsible|in charge))(?!\\p{L})|(?:kake|kar kachh?e)(?!\\p{L}))|কাকে|কার কাছে',
)

/** Whose profile lies open: “she” is them, until others were spoken of there. */
function personShown(call: ReadCall, turn: Turn, asked: Asked) {
  const id = asked.page?.page === 'people.profile' ? asked.page.params.id : undefined
  const { list, nameOf } = everyone(call)
  if (!id || !list.some(one => one.id === id)) return undefined
  return { name: nameOf(id), isNew: isNewPage(turn, asked) }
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
    '^(?:(?:please|pls|no|just)[\\s,]+)*say no to (?<who>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)??)(?<why>(?:,? because| as| since) .+)?[\\s.!]*$',
    '|^(?<whom>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)??) ?(?:ke|কে) (?:na|না) (?:bol(?:o|en|un|e d\\S+)|kor(?:o|en|e d\\S+)|বলো|বলেন|বলুন|বলে দ\\S+|করো|করে দ\\S+)[\\s.!।]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Reject Hasina", "Hasina ke reject koro", once leave was spoken of: she is no applicant. */
const DECLINED =
  /^(?:no,? |please )*(?:reject|decline|refuse|deny|turn down) (?!(?:it|all|this|that|them|the|both|my|his|her|their|everyone|everybody)(?![\p{L}\p{M}]))([\p{L}\p{M}]+(?: \p{Lu}[\p{L}\p{M}]+)?)((?:,| -| because| as| since) .+)?[.!]*$/iu

const DECLINED_IN_BANGLA =
  /^(?!eta|ota|oita|ei|oi)([\p{L}\p{M}]{3,}?) ?(?:ke|কে) (?:reject|decline|batil|রিজেক্ট|বাতিল) (?:kor|কর)\S*(?: \S+)?$/iu

/** Of a task that was handed over, its title is no request: "Help me get this done: Approve the accounts". */
const wishOf = ({ text, task }: Asked) =>
  comparable(
    OF_BUTTONS.exec(text)?.[0] ??
      (task && text.endsWith(`: ${task.title}`) ? text.slice(0, -task.title.length - 2) : text),
  )
    .trim()
    .replace(NOT_UNDERSTOOD, '')
    .replace(THANKS_FIRST, '')
    .replace(HOW_TO_GET_IT, withoutHow)
    .replace(BEFORE_DASH, '$1: ')
    .replace(TASK_GIVEN, '$1: ')
    .replace(AND_IN_SHORT, 'ar')
    .replace(AND_BY_SIGN, 'and ')
    .replace(HIS_IN_SHORT, 'tar')
    .replace(HIM_IN_SHORT, 'unake')
    .replaceAll(BEHIND_CODE, '')
    .replace(TOP_FEW, '')
    .replace(MADE_IT_TOO, '')
    .replace(SAME_FOR, 'and $1')
    .replace(SAME_FOR_IN_BANGLA, 'and $1')
    .replace(ONE_TOO, 'and $1')
    .replace(DAY_TOO, 'and $1')
    .replace(DATE_TOO, 'and $1')
    .replace(HERS_TOO, 'and $1')
    .replace(TELL_TOO, 'tell $1 too')
    .replace(BEFORE_QUESTIONS, '')
    .replace(THAT_THEN, 'and ')
    .replace(WHO_ELSE, 'who ')
    .replace(ANYONE_FROM, 'and in ')
    .replace(LEAVE_AHEAD, 'which leave have I asked for')
    .replaceAll(WHO_ALL, 'ke ke')
    .replace(REMINDED_WITHOUT_TO, '$& to')
    .replace(MAY_I_BE_OFF, 'I want to ')
    .replace(LEAVE_TO_GIVE, 'chuti')
    .replace(THE_LEAVE, '$1')
    .replace(AS_IT_SEEMS, '')
    .replace(MAY_I_BE_OFF_IN_BANGLA, '$1 $2 chai')
    .replace(NO_LEAVE_FOR, "decline $1's leave")

/** What buttons ask in people's name goes on for models, or quotes a message: only how it begins is the wish. */
const OF_BUTTONS =
  /^(?:make an item in projects from this chat message(?= by )|sort everything waiting in to sort(?= and file what's clear))/i

/** "Salary certificate lagbe, kivabe pabo", "I need a NOC, how do I get it": by asking for it, as they do */
const HOW_TO_GET_IT = new RegExp(
  '[\\s,;.।]{1,3}(?:(?:ami |eta |আমি |এটা )?(?:ki ?vabe|ki ?bhabe|kemne|kemon kore|কীভাবে|কিভাবে|কেমনে) (?:pa(?:bo|i)|n[ie]bo|পাবো?|নিবো?|নেবো?)|how (?:do|can|will|would) i get (?:it|one|that))[\\s.?!।]*$'.normalize(
    'NFKC',
  ),
  'iu',
)
const WANTS_IT = /(?<![\p{L}\p{M}])(?:(?:lagbe|dorkar|chai|লাগবে|দরকার|চাই)$|i (?:need|want) )/iu
const withoutHow = (said: string, at: number, text: string) => (WANTS_IT.test(text.slice(0, at)) ? '' : said)

/** "বুঝিনি, কাল কে ছুটিতে": the last answer was no help, so they ask again. */
const NOT_UNDERSTOOD =
  /^(?:(?:ami )?(?:kichu )?bujh(?:i|lam) ?(?:nai|ni|na)|(?:আমি )?(?:কিছু )?(?:বুঝি ?নি|বুঝি নাই|বুঝলাম না)|i (?:don'?t|didn'?t) (?:understand|get it))[\s,.।!]+(?=\S)/iu

/** "Thank you! Whose birthday is next?" thanks nobody else. */
const THANKS_FIRST =
  /^(?:ok[\s,]+)?(?:thank(?:s| (?:yo)?u)(?: (?:so|very) much| a lot)?|thx|ty|dhonnobad|ধন্যবাদ)\s*[.!।]+\s*(?=\S)/iu

/**
 * "Rafiqul bhai re ekta task dao, generator er quotation ana": the order is no part of what is to be done. In
 * "fire licence renew korar jonno rafi ke ekta task dao, 15 jan er moddhe" that stands before it.
 */
const TASK_GIVEN =
  /(^(?:(?! (?:jonn?[oe]|জন্য(?:ে)?) ).)*(?<![\p{L}\p{M}])(?:task|টাস্ক)) (?:d(?:ao|aw|en|in|io|iyen)|add kor(?:o|en|un)|দাও|দেন|দিন)(?:\s*[,:;।–-]+\s*| je | যে )(?=\S)/iu

/** "Make a task for Priya - send the swatches": before what is to be written down, a dash is a colon. */
const BEFORE_DASH = new RegExp(
  `^((?:(?:please )?(?:(?:make|add|create|write|post|send)(?![\\p{L}\\p{M}])[^:]{0,30}?(?:task|item|to-?do|reminder|note|notice|message|comment)|tell|message|text|remind|ask)|[^:]{0,60}?(?:ekta|notun|একটা|নতুন) (?:task|kaj|টাস্ক|কাজ))(?![\\p{L}\\p{M}])[^:]{0,60}?) (?:-{1,2}|[–—]) (?=\\S)`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Sumi leave not ok" */
const NO_LEAVE_FOR =
  /^(?!(?:my|the|any|no|sick|casual|earned|annual)(?!\p{L}))(\p{L}+?)(?:'s)? (?:leave|chh?uti) (?:is )?(?:no|not (?:ok|okay|possible|approved))[\s.!]*$/iu

/** "R osusthotar chuti?" */
const AND_IN_SHORT = /^r(?= \S)/i
/** "N monday", "& monday" */
const AND_BY_SIGN = /^(?:(?:nd?|plus) |[&+] ?)(?=\S)/i

/** "PRO-9 ta Nila ke dao" names no hour and no amount. */
const BEHIND_CODE = /(?<=(?<![\p{L}\p{N}-])[a-z][a-z\d]*-\d{1,9}) ?(?:ta|ti|টা|টি)(?![\p{L}\p{M}])/giu

/** "Or phone number dao", "or kaj ke korbe", "or number?" */
const HIS_IN_SHORT =
  /^or(?= (?!ki\b)(?:.*\b(?:ki|koto|kobe|kokhon|koi|kothay|kon|ke|kar|keno|kemon|dao|den|bolo|bolen|dekhao|ache|ase|korbe|hobe|lagbe)\b|(?:(?:phone|mobile) )?(?:number|boss|manager|chh?uti|beton|shift)[\s?.!]*$))/i
/** "Take phone korbo, number dao": him, where the rest is Bangla as well */
const HIM_IN_SHORT =
  /(?<=^|[,.;] ?|\b(?:ami|amar|ekhon|aa?j|kal|ektu) )(?:take|oke|tare|onake)(?= (?!(?:\d|an?|the|my|me|it|this|that)\b)(?:.* )?(?:dao|den|din|bolo|bolen|janao|dekhao|pathao|korbo|korte|dibo|dite|lagbe|hobe|chai)\b)/gi

/** "Kar kar overtime beshi chilo, top 5 dao": such lists begin with those who have most. */
const TOP_FEW =
  /(?<=\S)\s*[,.;]\s*(?:(?:give|show)(?: me)? )?(?:the )?top (?:\d{1,2}|three|five|ten)(?: (?:dao|den|din|dekhao|dekhan|bolo|bolen|please|pls))?[^\p{L}\p{N}]*$/iu

/** "Make it Wednesday too" is one more day, and no other one. */
const MADE_IT_TOO =
  /^(?:and |please )*(?:make (?:it|that)|add|include|take) (?:on )?(?=(?:next |this )?(?:\p{L}{3,6}day|to?morrow) (?:too|also|as well)[\s.!]*$)/iu

/** "Hasina too", "Hasina o", "হাসিনাকেও" go on like "and Hasina". */
const ONE_TOO =
  /^(?:(?:and|ar|আর) )?(?!(?:me|i|you|thanks?|same)\b)([\p{L}\p{M}]+(?: [\p{L}\p{M}]+){0,2}?)(?: (?:too|also|as well|(?:ke )?o|keo|(?:কে )?ও)|কেও)[\s.!।]*$/iu

const TOO_WITH_REASON = /^([^,;]{2,40} (?:too|also|as well|keo|o|ও)|[^\s,;]+কেও)\s*[,;]\s*\S.*$/isu
/** "And I left at 5 yesterday" */
const AND_I = /^\s*(?:and|also|ar|আর)[\s,]+(?=(?:i|ami|আমি)\s)/iu

/** "Same for Hasina and Moriom", "hasinar jonno o same", "হাসিনারও একই" */
const SAME_FOR =
  /^(?:(?:and|please|pls|do) )*(?:the )?same (?:thing )?(?:(?:goes )?for|with|to) (?!(?:me|you|it|that|this)\b)([\p{L}\p{M}\p{N}., &]{2,60}?)(?: (?:too|also|as well|please|pls))*[\s.!]*$/iu
const SAME_FOR_IN_BANGLA = new RegExp(
  '^(?:(?:ar|আর) )?([\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?)(?:e?r|ের|র)(?: ?(?:jonn?[eo]|ta|জন্য|টা))?(?: ?(?:o|ও))? (?:same|ek(?:o?i|[oi])|সেম|একই)(?: (?:kaj|kotha|kor\\S*|কাজ|কথা|কর\\S*))*[\\s.!।]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "সোমবারও", and after "kal ashbo na" also "porshu o na" */
const DAY_TOO = new RegExp(
  '^(?:(?:and|ar|আর) )?((?:\\S{1,9} )?(?:\\S+(?:bar|বার)|(?:aa?j|kal|আজ|কাল)(?:ke|কে)?|porshu|পরশু|to?morrow|\\p{L}+day)) ?(?:o|ও)(?: (?:na|না|lagbe|লাগবে))?[\\s.!।]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "The 4th too", "4 tarikh o", "৪ তারিখেও" */
const DATE_TOO = new RegExp(
  '^(?:(?:and|ar|আর) )?((?:(?:on|the) )*[\\d০-৯]{1,2} ?(?:st|nd|rd|th|tarikh|তারিখ))(?:e|ে)? ?(?:too|also|as well|o|ও)(?: lagbe| লাগবে)?[\\s.!।]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Shirin's one as well" */
const HERS_TOO = /^(?:and )?(\p{L}+)'s(?: (?:one|leave|request))? (?:too|also|as well)[\s.!]*$/iu

/** "Rakib keo bolo", "রাকিবকেও জানাও" */
const TELL_TOO =
  /^(?:(?:and|ar|আর) )?([\p{L}\p{M}]+(?: [\p{L}\p{M}]+)??) ?(?:keo|কেও) (?:bol|jan|বল|জান)[\p{L}\p{M}]*(?: (?:d|দ)[\p{L}\p{M}]+)?[\s.!।]*$/iu

/** "How much was that in September?" */
const THAT_THEN = /^(?:and )?how (?:much|many) (?:was|were) (?:that|it|this|those) (?=(?:in|on|for|last) )/i

/** "Who else is off tomorrow?": the list has them all. */
const WHO_ELSE =
  /^(?:and |so )?who else (?=(?:is|are|was|were|will be) (?:also )?(?:off|out|away|absent|late|on leave|here|working|missing|sick)(?!\p{L}))/iu

/** After a list of people, "anyone from merchandising?" */
const ANYONE_FROM =
  /^(?:and |so )?(?:(?:is|are|was|were) )?any ?(?:one|body) (?:else )?from (?:the )?(?=\p{L}+(?: \p{L}+)?[^\p{L}\p{N}]*$)/iu

/** "What leave do I have coming up?" asks for no hours. */
const LEAVE_AHEAD =
  /^(?:(?:what|which) (?:leaves?|days? off|time off) (?:do i have|have i(?: got)?)|(?:do i have|have i(?: got)?) any (?:leaves?|days? off|time off)) (?:coming(?: up)?|ahead|upcoming|booked|planned)(?=[^\p{L}\p{N}]*$)/iu

/** "Aj k k late" */
const WHO_ALL = /\bk k\b/gi

/** "Can I take Sunday off?" is how most people ask for it; what is prepared waits for their yes. */
const MAY_I_BE_OFF =
  /^(?:can|cn|could|may) i (?:please )?(?=(?:take|ha?ve?|get|go on)\b(?:(?!\b(?:when|while|if|during|and(?! (?:\d|the \d|\w+day\b|tomorrow))|without|my (?:phone|shoes?|mask|helmet))\b).)*\b(?:off|leave)\b(?:[^\p{L}]*$|[,.;]|[^\p{L}]*(?:today|tomorrow|on|next|this|from)\b))/iu

/** "Casual leave on Sunday" is asked for, but whoever leads others may want to know who has "sick leave today". */
function withWish(call: ReadCall, told: string) {
  const text = withLeaveToSee(call, withLeaveInOrder(told))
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
  /^(?:(?:did|has) (?<who>my (?:manager|boss|supervisor)|[\p{L}\p{M}.]+(?: [\p{L}\p{M}]+)?) approved?(?: (?:it|yet))*|(?<whom>[\p{L}\p{M}]+(?: (?:bh?ai|vai|apa|sir|ভাই|আপা|স্যার))?) (?:ki |কি )?(?:approve|অ্যাপ্রুভ|এপ্রুভ) (?:kor(?:se|chhe|che|eche|sen|chen|echen)|কর(?:ছে|ছেন|েছে|েছেন))(?: (?:ki|কি))?)[\s?.!।]*$/iu

const IS_APPROVED =
  /^(?:(?:is|was|has) (?:it|that)(?: been)? (?:approved|accepted|ok|done|corrected|fixed)(?: (?:yet|now))?|(?:eta |ota |এটা |ওটা )?(?:ki |কি )?(?:approved?|pass|অ্যাপ্রুভ|এপ্রুভ|পাস) (?:ho(?:ise|ichhe|iche|yeche|yechhe)|হ(?:য়েছে|ইছে|ইসে)))(?: (?:ki|কি))?[\s?.!।]*$/iu

const GOES_ON_NOW = /^\S+ \S+ (?:today|this (?:week|month|year)|next (?:week|month))[^\p{L}]*$/iu

/** "Sick leave den kal theke 2 din" */
const LEAVE_ALONE =
  /^(?:half[- ]day )?(?:casual|sick|medical|earned|annual|unpaid|maternity|ক্যাজুয়াল|সিক) (?:leave|chuti|ছুটি|লিভ) (?=(?:from|for|on|until|till|to?day|tomorrow|tmrw|this|next|agami|aa?j|kal|porshu|de(?:n|o)|da[ow]|diye|lagbe|chai|আজ|কাল|পরশু|দেন|দাও|দিন|লাগবে|চাই|\d|[০-৯]|\S+(?:day|bar|বার)(?![\p{L}\p{M}]))[^?]*$)/iu

/** "5 ar 6 january casual leave dao"; with "Rubel ke" it is for him */
const LEAVE_BEHIND_DAYS =
  /^(?!i need )(?=(?:(?!(?:ke|কে) )\S+ ){1,6}(?:casual|sick|medical|earned|annual|unpaid|ক্যাজুয়াল|সিক) (?:leave|chh?uti|ছুটি|লিভ) (?:de(?:n|o)|da[ow]|din|দাও|দেন|দিন)[\s.!।]*$)/iu

/** "Kal casual leave den": said in Bangla, whatever the word */
const LEAVE_TO_GIVE = /\bleave(?= (?:diye )?(?:den|din|da[ow]|dey?o)[\s.!]*$)/i

/** "Amar chuti ta ke approve korbe?" */
const THE_LEAVE = /(?<![\p{L}\p{M}])(chh?uti|ছুটি) ?(?:ta|টা)(?![\p{L}\p{M}])/iu

/** "2 din lagbe mone hoy" */
const AS_IT_SEEMS = /(?<!\s)\s+(?:mone hoy|মনে হয়|i think|i guess)[\s.!।]*$/iu

const AT_TIME = String.raw`\d{1,2}(?:[:.]\d\d)?(?: ?[ap]m)?`
const ON_DAY =
  '(?:on |this |next )?(?:to?day|tonight|tomorrow|tom|t[mo]{1,3}r{0,2}o?w?|2mo?ro?w?|[a-z]{3,6}day|sun|mon|tues?|wed|thur?s?|fri|sat)'
/** "Remind me tmrw 9 call buyer" */
const REMINDED_WITHOUT_TO = new RegExp(
  String.raw`^(?:please |pls |plz )?remind me (?!to )(?:${ON_DAY}(?: (?:at )?${AT_TIME})?|(?:at ${AT_TIME}|\d{1,2}(?:[:.]\d\d)? ?[ap]m)(?: ${ON_DAY})?)(?= (?!(?:to|about|that|of|for|at|in|on|by|and|or|if|when|who|what|where|which|how|why|every|before|after|again|please|pls|morning|noon|afternoon|evening|night|[ap]m)\b)\p{L})`,
  'iu',
)

const MAY_I_BE_OFF_IN_BANGLA =
  /^(?:ami|আমি) (?:ki|কি) (.{2,40}) (chuti|ছুটি) (?:nite|নিতে) (?:par\w+|পার\S+)[^\p{L}]*$/iu

const BEFORE_QUESTIONS =
  /^(?:(?:hey|hi|hello|vexo|please|pls|plz|ok|but|first)[\s,]+)*(?:(?:age|আগে) (?:amake |আমাকে )?(?:bol[oe]n?|bolun|বলো|বলেন|বলুন)|i (?:just )?(?:need|want|would like|wanna) (?:to )?know|do (?:you|u) know|(?:(?:can|could|would|will) (?:you|u) )?(?:please )?(?:tell me|let me know|show me(?= (?:who|what|when|which|how)\b))) (?:about )?/i

/**
 * "How much did Nakshi Bazar buy?", "and how much did they pay?": those, and not the company. "How is the sixth floor going?", "what's
 * still open there?": in that project.
 */
function withJustNamed(text: string, skills: Skill[], [use]: Use[], isChange: (skill: Skill) => boolean) {
  const named = (kind: SearchKind) =>
    slotsOf(skills.find(one => one.name === use?.skill)).flatMap(([slot, { names }]) =>
      names?.includes(kind) && use?.values[slot] ? String(use.values[slot]) : [],
    )[0]
  const [contact, project] = [named('contacts'), named('projects')]
  if (project)
    return text.replace(IN_IT, `in the project ${project}`).replace(IN_IT_IN_BANGLA, `${project} project e`)
  const skill = skills.find(one => one.name === use?.skill)
  const [place] = slotsOf(skill).flatMap(([slot, one]) => (takesPlace(one) && use?.values[slot]) || [])
  if (place && !isOfNames(place) && !isOwnTeam(String(place)))
    return text.replace(IN_IT, `in ${place}`).replace(IN_IT_IN_BANGLA, `${place} e`)
  const [thing] = slotsOf(skill).flatMap(([slot, { kind, form }]) =>
    kind === 'text' && !form && use?.values[slot] ? String(use.values[slot]) : [],
  )
  if (thing && skill && !isChange(skill) && IT_TO_DO.test(text)) return text.replace(IT_TO_DO, thing)
  // "Who applied for sewing operator?", "oder interview kobe?"
  const job = INTERVIEW.test(text) && named('jobs')
  if (job) return text.replace(THEIR, `the ${job}`).replace(THEIR_IN_BANGLA, `${job} er`)
  return contact
    ? text.replace(THEY, contact).replace(THEIR, `${contact}'s`).replace(THEIR_IN_BANGLA, `${contact} er`)
    : text
}

/** "When does the fire licence end?", "eta renew korar jonno Tanvir ke ekta task dao": whoever reads the task heard nothing of it */
const IT_TO_DO =
  /^(?:eta|ota|seta|oita|এটা|ওটা|সেটা)(?= .{2,60}? (?:korar|করার) (?:jonno|jonne|জন্য) .*(?:task|kaj|টাস্ক|কাজ))|(?<=^(?:please )?(?:make|add|create|give) .{0,40}\b(?:task|to-?do)\b.{0,40} to \w+ )it\b/iu

/** "Is there anything left?" names no place. */
const IN_IT =
  /(?<!\b(?:is|are|was|were) )(?:\b(?:in|on) there|\bthere|\b(?:in|on) (?:it|that(?: project)?|this project))(?=(?: (?:today|tomorrow|yesterday|now|(?:this|last|next|on) \p{L}+))?[^\p{L}\p{N}]*$)/iu
const IN_IT_IN_BANGLA =
  /(?<![\p{L}\p{M}])(?:(?:o|se|oi)khane|(?:ota|eta)te|ওখানে|সেখানে|এটাতে|ওটাতে)(?![\p{L}\p{M}])/iu

const INTERVIEW = /interview|ইন্টারভিউ|সাক্ষাৎকার/i
const THEY = /(?<![\p{L}\p{M}])(?:they|them|tara|ora|তারা|ওরা)(?![\p{L}\p{M}])/iu
const THEIR = /\btheir\b/i
/** "Tar ager mashe" is the month before that. */
const THEIR_IN_BANGLA = /(?<![\p{L}\p{M}])(?:tader|oder|tar|তাদের|ওদের|তার)(?![\p{L}\p{M}]| ag| আগ)/iu

function personIn(call: ReadCall, skills: Skill[], uses: Use[]) {
  for (const { skill, values } of uses.toReversed())
    for (const [name, { kind }] of slotsOf(skills.find(one => one.name === skill))) {
      const value = values[name]
      if (typeof value !== 'string' || value === 'me') continue
      // who was only searched for was meant, too
      if (kind === 'person' || (skill === 'find' && peopleNamed(call, value).people.length === 1))
        return value
    }
  return undefined
}

export const slotsOf = (skill?: Skill) => Object.entries<Slot>(skill?.takes ?? {})

/** Whether a skill would first have to ask for something, such as whom it is about. */
export const asksFirst = (skill: Skill | undefined, values: Record<string, unknown> = {}) =>
  slotsOf(skill).some(([name, { question }]) => question && !values[name])

/** "Production", "my team" */
export const takesPlace = ({ kind, such }: Slot) => kind === 'group' || such === DEPARTMENTS_CALLED

export const timesOf = (skill?: Skill) => slotsOf(skill).filter(([, { kind }]) => isTime(kind))

export function toUse(skill: Skill, values: Record<string, unknown>): Use {
  const named = Object.entries(values).filter(
    ([name, value]) => skill.takes[name]?.kind !== 'text' || !namesNone(skill.takes[name], String(value)),
  )
  return { id: skill.name, skill: skill.name, values: Object.fromEntries(named) }
}

/** Nothing can be found by such words; a message may say them, and “undo the first one” has a form for them. */
const namesNone = ({ question, names, such, form }: Slot, text: string) =>
  !form &&
  (POINTS_AT.test(text) ||
    (wordsOf(text).length > 0 && wordsOf(comparable(text)).every(meansOther)) ||
    ((!question || names || such) && isAnyOfThem(text)))

/** "How many applied for each job?", "protita course", "the last notice" */
function isAnyOfThem(text: string) {
  const words = wordsOf(comparable(text))
  const isAny = (word: Word) => ANY.has(word.stem) || asks(word) || counts(word)
  return words.some(isAny) && words.every(word => isAny(word) || RECORDS.has(word.stem) || saysLittle(word))
}

const stemsOf = (text: string) => new Set(wordsOf(comparable(text)).map(({ stem }) => stem))

const ANY = stemsOf(
  `each every all any everybody which other last latest newest new current best worst next porer protita protiti protitar protyek prottek sob shob
  sobgulo shobgulo notun shesh boro choto বড় ছোট তুলনায় প্রতি প্রতিটা প্রতিটি প্রত্যেক প্রত্যেকটা সব সবগুলো সকল কোন কোনো নতুন শেষ পরের`,
)
const RECORDS = stemsOf(
  'job applicant application course training notice project customer supplier lead department team document',
)

/** "Mark the first as done", "baki der mone koriye dao" name nothing that can be found by its words, or be done. */
const POINTS_AT =
  /^\s*(?:the |this |that )?(?:rest|others|baki ?(?:der|ra)|বাকি ?(?:দের|রা)|first|second|third|last|next|other|same|it|this|that|these|those|them|me|myself|he|she|they|one|person|people|eta|seta|oita|ota|এটা|সেটা|ওটা)(?: ones?)?\s*$/i

/** What to use for what was asked; it may have been found by a name. */
export interface Found {
  uses: Use[]
  isFound: boolean
}
export type UsesFor = (thinking: Thinking) => Promise<Found>
