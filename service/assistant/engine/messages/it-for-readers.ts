import { speaksToThem } from '../../../../model/chat/to-them'
import { givenName, joinNames } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { isJustBefore, isOpen, lastUses } from '../after-answer/how-it-stands'
import { LINK, lastTold, pointsTold, toldRightBefore } from '../after-answer/points-told'
import { DONE, type Turn, type Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { CODE } from '../reading/record-codes'
import { withDoingNamed } from './do-it-named'
import { isOfTheirChat, withJustToldNamed } from './just-told-named'
import { isBare, ONLY_DECIDES, ofWhatUnsaid } from './of-what-unsaid'
import { writesToOthers } from './says-nothing'
import {
  DECIDES_IN_BANGLA,
  forWhomUnsaid,
  placeForThing,
  thingToldOf,
  thingUnsaid,
  type Unsaid,
  whomUnsaid,
} from './thing-unsaid'
import { ENDS_BEFORE, topicBefore, withTopicAsked } from './topic-asked'
import { whoseThing } from './whose-thing'

/**
 * Whoever reads a message saw neither this conversation nor what others are told, so nothing in it may stand for
 * something that only those name. It is named, or else `it` has the skill ask what is meant.
 */
export function withItForReaders(call: ReadCall, turn: Turn, typed: Use, earlier: Use[] = []): Use {
  const line = lineCalled(turn, typed)
  if (line) return { ...typed, values: { ...typed.values, what: line, exact: line } }
  const said = String(typed.values.what)
  if ((typed.values.topic && isBare(said)) || REMINDS_OF_NAMED.test(said)) return typed
  // "when do I get my bonus?", "ask Tahmina": they asked just that, whatever they were told of
  const askedBefore = turn.messages.filter(({ who }) => who === 'person').at(-2)?.text ?? ''
  if (said.endsWith('?') && plainText(said) === plainText(askedBefore)) return typed
  // "tell Hasina and Shahin to cover": each reads the same
  const before = earlier.filter(({ values }) => !isBare(said) || !String(values.what).endsWith(said))
  const use = before.length ? typed : withDoingNamed(call, turn, typed)
  const named = withItNamed(call, turn, use, before)
  const takesIt = turn.skills.some(({ name, takes }) => name === use.skill && takes.it && takes.topic)
  const asked = { ...use, values: { ...use.values, it: UNSAID } }
  // "approve Rubel's leave and tell Shahin he's in charge": of what, and when?
  if (before.length && takesIt && isBare(said))
    return mayMeanOther(turn, { use, before, unsaid: ONE }) ? asked : use
  // the question before doesn't tell either which one that is
  const same = before.findLast(({ values }) => values.topic && values.what === named.values.what)
  // "tell Tanvir and Farhana to sit with me on Sunday"
  if (same) {
    const { it: _, ...values } = named.values
    return { ...named, values: { ...values, topic: same.values.topic } }
  }
  const whole = before.findLast(({ values }) => String(values.what).startsWith(`${said} `))
  if (whole && ENDS_BEFORE.test(said))
    return { ...named, values: { ...named.values, what: whole.values.what } }
  if (before.length || BIGGEST.test(String(named.values.what))) return named
  // "why is the cash box off?", "ask Rafiqul to count again": no record was told, and yet it has a name
  const unsaid = use.skill === 'message_remind' && named.values.what === undefined && placeForThing(said)
  const topic = unsaid && topicBefore(call, turn, String(use.values.who))
  // "is January approved?", "remind Kamal to approve it"
  if (topic) return { ...use, values: { ...use.values, what: unsaid.withThing(topic) } }
  const isLost = takesIt && use.values.what !== undefined && named.values.what === undefined
  const read = withTopicAsked(call, turn, isLost ? asked : named, { isNamed: named.values.what !== said })
  const { what, it, topic: isTopical } = read.values
  // "tell Sumi well done", "no wait, tell Hasina", "and Hasina too": they saw those words on the card before
  const isSeen = lastUses(turn.messages).some(({ values }) => values.what === what)
  const isAnew = !use.insteadOf && !isSeen && !it && !isTopical && what === use.values.what
  // "tell Kamal to approve" lacks it also where nothing was spoken of
  const isOrderAlone =
    [ONLY_DECIDES, DECIDES_IN_BANGLA].some(one => one.test(said)) && !isOfTheirChat(turn, use.values.who)
  const isLeft = () =>
    isOrderAlone ||
    (ofWhatUnsaid(call, String(what ?? '')) && mayMeanOther(turn, { use, before, unsaid: ONE }))
  return isAnew && takesIt && isLeft() ? withTopicAsked(call, turn, asked) : read
}

/** With why, as in “the deadline is the 15th”, which needs nothing more */
const REMINDS_OF_NAMED = /^A reminder: “[^”]+”: /u

const plainText = (text: string) =>
  text
    .toLowerCase()
    .replace(/[^\p{L}\p{M}\p{N}]+/gu, ' ')
    .trim()

/** "Which milestones are next?", "tell Nusrat about the first": all that was told of it, as its name alone would read like an order */
function lineCalled({ messages, skills }: Turn, { skill, values: { what } }: Use) {
  const takesIt = skills.some(({ name, takes }) => name === skill && takes.exact && takes.topic)
  if (!takesIt) return undefined
  const point = pointsTold(toldRightBefore(messages)).find(one => one.startsWith(`[${what}](`))
  return point?.replaceAll(LINK, '$1').replaceAll('**', '')
}

function withItNamed(call: ReadCall, turn: Turn, use: Use, before: Use[]): Use {
  const skill = turn.skills.find(({ name }) => name === use.skill)
  const { what, it } = use.values
  if (use.skill === 'item_add') return withItForLater(call, turn, use, before)
  if (use.skill === 'notice_tell') return withNoticeWhole(call, turn, use)
  if (!skill || !writesToOthers(skill) || typeof what !== 'string' || it) return use
  const unsaid = thingUnsaid(what)
  if (skill.takes.it && BIGGEST.test(what) && mayMeanOther(turn, { use, before, unsaid: ONE }))
    return { ...use, values: { ...use.values, it: UNSAID } }
  const thing =
    unsaid && (thingBefore(call, turn, { use, before, unsaid }) ?? thingsOfReader(call, turn, use, unsaid))
  if (thing) return { ...use, values: { ...use.values, what: unsaid.withThing(thing) } }
  const read = withJustToldNamed(call, turn, use)
  const isLeft = typeof read.values.what !== 'string' || thingUnsaid(read.values.what)
  if (!unsaid || !isLeft || !mayMeanOther(turn, { use, before, unsaid })) return read
  const { what: _, ...rest } = use.values
  return { ...use, values: skill.takes.it ? { ...use.values, it: UNSAID } : rest }
}

/**
 * "Did we make money?", "ask Kamal to explain the biggest one": the biggest of what, no list told; "have Tasnim call the school one", where
 * two customers are schools
 */
const BIGGEST =
  /^(?:\p{L}+ ){1,4}?the (?!(?:right|wrong|same|new|old|other|next|last|first|second|third|red|blue|black|white|green|big|small)(?!\p{L}))\p{L}{3,} one(?!\p{L})(?! (?:of|in|from|on|at|that|which|with|we|you|i) )/iu
const ONE: Unsaid = { word: 'one', isMany: false, withThing: thing => thing }

/** "Whose NID is missing?", "sobai ke bolo sonibar niye ashte": everybody would wonder what. */
function withNoticeWhole(call: ReadCall, { messages }: Turn, use: Use): Use {
  const { text, ...rest } = use.values
  const unsaid = typeof text === 'string' && toldRightBefore(messages) && ofWhatUnsaid(call, text)
  // "tell the sales team I'm proud of them"
  const isOfReaders = speaksToThem(String(text))
  const isLeft =
    unsaid === 'work' || unsaid === 'matter' || (unsaid !== '' && !isOfReaders && thingUnsaid(String(text)))
  return isLeft ? { ...use, values: rest } : use
}

/** "Remind me to finish it tomorrow": by then, nobody knows by themselves what that was. */
function withItForLater(call: ReadCall, turn: Turn, use: Use, before: Use[]): Use {
  const { it } = use.values
  const typed = withThemNamedBefore(call, turn, use.values.title)
  if (typeof typed !== 'string' || it || SAYS_OF_WHAT.test(typed)) return use
  const called = whomUnsaid(typed)
  const name = called && onlyPersonTold(turn)
  // nobody calls themselves
  const isTheirs = name && String(use.values.who).includes(givenName(name))
  if (name)
    return {
      ...use,
      values: { ...use.values, title: called.withThing(name), ...(isTheirs && { who: 'me' }) },
    }
  if (called) return { ...use, values: { ...use.values, it: UNSAID } }
  const forWhom = forWhomUnsaid(typed)
  if (forWhom && (forWhom.isOnDay || toldRightBefore(turn.messages))) {
    const whose = forWhom.isOnDay && !use.values.day ? undefined : onlyPersonTold(turn)
    const isKnown = whose && !String(use.values.who).includes(givenName(whose))
    return {
      ...use,
      values: { ...use.values, ...(isKnown ? { title: forWhom.withThing(whose) } : { it: UNSAID }) },
    }
  }
  // "give Kamal a task to send their budget"
  if (use.values.who && use.values.who !== 'me' && thingUnsaid(typed)?.word === 'their')
    return { ...use, values: { ...use.values, title: typed.replace(/(?<!\p{L})their(?!\p{L})/iu, 'your') } }
  // "give Rafiqul a task to pay the bill and remind me on Monday to check"
  const { title: item, text: written, what: told = written } = before.at(-1)?.values ?? {}
  const first = told ?? item
  if (first && DOES_AGAIN.test(typed)) {
    const toDo = String(first).replace(/^can you tell me (.+?)\?*$/i, '$1')
    return { ...use, values: { ...use.values, title: `${typed}: ${toDo}` } }
  }
  // "remind me on Monday to check"
  const title = toldRightBefore(turn.messages)
    ? typed.replace(ONLY_DOES, '$& it').replace(DOES_THIS, '$1 it')
    : typed
  const unsaid = thingUnsaid(title)
  const asMessage = { ...use, values: { ...use.values, what: title } }
  // "Did I do my training?", "kalke shesh korbo, mone koray dio"
  if (!unsaid) {
    const { what } =
      before.length || /^(?:ami|amra|আমি|আমরা) /iu.test(title)
        ? { what: title }
        : withJustToldNamed(call, turn, asMessage).values
    // "which papers ran out?" (two), "give Shafiqul a task for the renewal"
    const { title: _, ...rest } = use.values
    if (typeof what !== 'string') return { ...use, values: rest }
    return {
      ...use,
      values: { ...use.values, title: what.replace(/^“([^”]+)”(?=: )/u, '$1').replace(ONLY_TO_DO, '') },
    }
  }
  const thing = thingBefore(call, turn, { use: asMessage, before, unsaid })
  const read = thing ? unsaid.withThing(thing) : withJustToldNamed(call, turn, asMessage).values.what
  const isNamed = typeof read === 'string' && !thingUnsaid(read)
  const named = isNamed ? read : told && `${title} (${told})`
  return { ...use, values: { ...use.values, title: named || title, ...(!named && { it: UNSAID }) } }
}
/** "Whose is the lease?", "ayesha ke mone koriye dao kal er moddhe korte" */
const ONLY_TO_DO = /: (?:(?:sh?esh )?korte|(?:শেষ )?করতে|(?:to )?(?:do|finish)(?: (?:it|that))?)[\s.!।]*$/iu

/** "Rahima starts on the 16th. Remind me on the 15th to prepare a machine for her" */
function withThemNamedBefore(call: ReadCall, { messages }: Turn, title: unknown) {
  if (typeof title !== 'string' || !FOR_THEM.test(title)) return title
  const said = messages.at(-1)?.text ?? ''
  const named = said
    .slice(0, Math.max(0, said.toLowerCase().indexOf(title.toLowerCase())))
    .split(/[^\p{L}\p{M}]+/u)
    .flatMap(word => {
      const { people, isSure } = word.length > 2 ? peopleNamed(call, word) : { people: [], isSure: false }
      return isSure ? people.map(({ name }) => name) : []
    })
  const [only, ...others] = new Set(named)
  return only && !others.length ? title.replace(FOR_THEM, only) : title
}
const FOR_THEM =
  /(?<=(?<!\p{L})(?:for|with|to|from|about|meet|see|show|train|help) )(?:her|him)(?=[^\p{L}]*$)/iu

/** "What is Asma Khatun's number?", "remind me tomorrow to call her": an applicant or a colleague */
function onlyPersonTold({ messages }: Turn) {
  const told = toldRightBefore(messages)
  const [only, ...others] = new Set(Array.from(told.matchAll(PERSON_TOLD), ([, name]) => name))
  return others.length ? undefined : only
}
const PERSON_TOLD = /\[([^\]]+)\]\((?:people:\d+\)|hiring:\d+\)(?=, ))/g
const DOES_AGAIN = /^(?:to )?(?:ask|check|follow up|try|call)(?: (?:again|back|up))?[\s.!]*$/iu
/** "Remind me to check this" */
const DOES_THIS = /^((?:to )?\p{L}+) this(?=[\s.!]*$)/iu
const ONLY_DOES =
  /^(?:to )?(?:check|finish|submit|renew|review|confirm|approve|sign|update|fix)(?=[\s.!]*$)/iu
/** "Call them (who owes us money)" */
const SAYS_OF_WHAT = / \(.+\)/u

interface Written {
  use: Use
  /** what else is done at once */
  before: Use[]
  unsaid: Unsaid
}

/** "Tell Hasina that the meeting is at 3 and Moriom that it's at 4", "approve Selina and Lipi and tell Habib they are off" */
function thingBefore(call: ReadCall, turn: Turn, { use, before, unsaid }: Written) {
  const isMessage = ({ skill }: Use) =>
    turn.skills.some(one => one.name === skill && writesToOthers(one) && one.module === 'chat')
  const since = before.length
    ? before
    : isJustBefore(turn, lastUses(turn.messages).at(-1))
      ? lastUses(turn.messages)
      : []
  const [corrected, ...more] = since
  // "tell Hasina her leave is approved", "no wait, tell her it's not approved yet": she never read the first
  const isUnread =
    corrected && !more.length && corrected.values.who === use.values.who && isMessage(corrected)
      ? isOpen(corrected, turn.messages) && TAKES_BACK.test(turn.messages.at(-1)?.text ?? '')
      : false
  const { thing: theirs, verb = '' } =
    (isUnread && OWN_THING.exec(String(corrected?.values.what))?.groups) || {}
  if (theirs && unsaid.isMany === /^(?:are|were|have)$/i.test(verb)) return theirs
  const last = since.findLast(({ values }) => values.who !== use.values.who)
  if (last && isMessage(last)) return thingToldOf(String(last.values.what), unsaid)
  const done = last ?? since.at(-1)
  const leave = since.length === 1 && !unsaid.isMany && OWN_LEAVE_DONE.exec(lastTold(turn.messages))?.[1]
  if (leave) return `my ${leave}`
  const { item } = done?.values ?? {}
  if (item && since.length === 1 && !unsaid.isMany) {
    // "give the fire doors to Rubel and tell him it must be done by Sunday"
    if (IS_KEY.test(String(item))) return String(item)
    if (before.length && /^[a-z]/.test(String(item)))
      return `the ${String(item).replace(/^(?:the|my|our) /i, '')}`
  }
  const title = turn.skills.find(({ name }) => name === done?.skill)?.title ?? ''
  const { own, thing } = (since.length === 1 && !unsaid.isMany && ONE_THING.exec(title)?.groups) || {}
  if (thing && own) return `my ${thing}`
  if (thing && done?.values.who) return whoseThing(call, String(done.values.who), thing, use.values)
  const people = since.flatMap(({ values }) => peopleNamed(call, String(values.who ?? '')).people.slice(0, 1))
  const names = new Set(people.map(({ name }) => givenName(name)))
  return unsaid.isMany && names.size > 1 && !use.values.others ? joinNames([...names]) : undefined
}

const TAKES_BACK = /^\s*(?:no|nope|wait|sorry|oops|actually|na)(?!\p{L})/iu
const OWN_THING =
  /^(?:that )?(?<thing>(?:his|her|their|the|my|our) (?:\p{L}+ ){0,2}?\p{L}+) (?<verb>is|are|was|were|will|has|have|can|comes?|starts?)(?!\p{L})/iu

const OWN_LEAVE_DONE = new RegExp(`^${DONE}Ask for .*?(\\p{L}+ leave)`, 'u')
const IS_KEY = new RegExp(`^${CODE}$`, 'i')
/** "Approve leave", "Ask for leave" */
const ONE_THING = /^(?:(?<own>Ask for)|\p{Lu}\p{L}+) (?<thing>\p{L}+)$/u

/** "How is the sixth floor going?" (late: the fire doors, with Mizanur), "ask Mizanur when they'll be in" */
function thingsOfReader(call: ReadCall, { messages }: Turn, { values }: Use, { isMany }: Unsaid) {
  const [reader, ...others] = peopleNamed(call, String(values.who)).people
  if (!isMany || !reader || others.length || !ASKS.test(String(values.what))) return undefined
  const [only, ...more] = pointsTold(toldRightBefore(messages)).flatMap(point => {
    const [, title = '', rest = ''] = WITH_SOMEBODY.exec(point) ?? []
    return rest.includes(reader.name) && /[a-rt-z]s(?!\p{L})/iu.test(title) ? title : []
  })
  return only && !more.length ? `“${only}”` : undefined
}
/** Of people they would ask something else. */
const ASKS =
  /^(?:if|whether|when|where|why|how)(?!\p{L}).* (?:in|here|there|ready|done|finished|late|arrived?|delivered|installed|fitted|fixed|repaired|sent|made)(?: (?:now|yet|today|tomorrow))?[^\p{L}]*$/isu
const WITH_SOMEBODY = /^[^[\]]*\[([^[\]]+)\]\([^)]*\)(.*)$/u

/** Where nothing was spoken of before, both of them know what is meant: "tell Rubel it's done" */
function mayMeanOther({ messages, skills }: Turn, { use, before, unsaid }: Written) {
  const { who, others, among } = use.values
  if (unsaid.isMany && (others || among)) return false
  // also where the last question wasn't understood
  const isTold = messages
    .slice(0, -1)
    .some(one => one.who === 'skill' || (one.who === 'person' && / \S+ /.test(one.text)))
  return before.length
    ? before.some(({ values }) => values.who !== who)
    : isTold && !isOfTheirChat({ messages, skills }, who)
}
const UNSAID = 'unsaid'
