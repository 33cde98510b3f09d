import { givenName } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { ANY_TIME_OF_DAY } from '../../../kernel/time-of-day'
import { lastUses } from '../after-answer/how-it-stands'
import { answerBefore, justTold } from '../after-answer/just-told'
import { LINK, lastAnswer, linesPicked, pointsTold, toldRightBefore } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { type Turn, type Use, WHOM_TO_ASK } from '../engine'
import { firmsNamed } from '../names/firms-named'
import { peopleNamed } from '../names/people-named'
import { comparable, meansOther, wordsOf } from '../reading/read-words'
import { CODE } from '../reading/record-codes'
import { writtenSo } from '../reading/written-so'
import { questionBefore, withDaysFixed } from '../tasks/title-as-told'
import { STATES } from './end-of-message'
import { goesOnWithTalk } from './goes-on-with-talk'
import { isOfMany, namesWork } from './just-told-named'
import { othersLeaveTold, ownLeaveTold } from './leave-told'
import { ofWhatUnsaid } from './of-what-unsaid'
import { statedBefore } from './passed-on'
import { recordsTold } from './records-told'
import { writesToOthers } from './says-nothing'
import { thingUnsaid } from './thing-unsaid'
import { ASKS_IF_DONE_IN_BANGLA, thingCounted, topicNamed } from './topic-named'
import { isNamedIn } from './with-what-for'

/** "Is the payroll of January approved?", "tell Tahmina she can go ahead": only what was asked before says with what, so she reads its name. */
export function withTopicAsked(call: ReadCall, turn: Turn, use: Use, { isNamed = false } = {}): Use {
  const { it, ...values } = use.values
  const takesTopic = turn.skills.some(({ name, takes }) => name === use.skill && takes.topic)
  const what = String(values.what ?? '')
  const isLeft = () =>
    it === 'unsaid' ||
    (!it && (ofWhatUnsaid(call, what) === 'asked' || (!isNamed && goesOn(call, turn, use))))
  if (!takesTopic) return use
  const day = it ? undefined : dayOfHour(call, turn, what)
  if (day) return { ...use, values: { ...values, topic: day } }
  if (!isLeft() || isOfOneListed(call, turn, what)) return use
  const leave = thingUnsaid(what) ? undefined : othersLeaveTold(call, turn.messages, values)
  const records = leave ? undefined : recordsTold(call, answerBefore(turn) ?? '', values)
  const topic = leave ?? records ?? topicBefore(call, turn, String(values.who))
  // "how much is a generator?", "ask Zubair": that is what he is asked
  if (!topic || what.toLowerCase().includes(topic.toLowerCase())) return use
  if (!it && NAMES_WORK.test(topic) && namesWork(call, what, topic.slice(1, -1))) return use
  // "when is my leave?", "tell Shirin I'm not here then": those days stand there by now, also in “before 14 Dec”
  const then = daysIn(topic, clockOf(call))
  const said = daysIn(what, clockOf(call))
  const isSaid =
    then.length > 0 &&
    then.every(({ from }) => said.some(({ itself, from: first }) => (itself?.from ?? first) === from))
  if (isSaid && !ofWhatUnsaid(call, what)) return use
  // "is my leave approved?" (that of the 16th), "tell Nusrat I won't be in tomorrow": it isn't about then
  const isThen = then.some(one => said.some(({ from, to }) => from <= one.to && one.from <= to))
  if (!it && then.length && said.length && !isThen && OF_ONESELF.test(what)) return use
  // "which papers run out for the audit?" (asked which is meant), "tell Shafiqul to renew those": the audit isn't “those”
  const last = lastAnswer(turn.messages)
  if (!(last.said && last.isJustNow) && thingUnsaid(what)?.isMany)
    return { ...use, values: { ...values, it: 'unsaid' } }
  // "when is the audit?", "ask Nusrat to clean up the exits before"
  return ENDS_BEFORE.test(what) && !/[.।]$/.test(topic)
    ? { ...use, values: { ...values, what: `${what.replace(/[\s.!]+$/, '')} ${topic}` } }
    : {
        ...use,
        values: {
          ...{ ...values, topic },
          ...(/^why$/i.test(what) && { what: 'why?' }),
          // that was an answer to the assistant
          ...(records && !/^why$/i.test(what) && { what: what.replace(DOUBTS, 'that isn’t right') }),
        },
      }
}
const NAMES_WORK = new RegExp(`^“${CODE} .+”$`, 'iu')
const OF_ONESELF = writtenSo("^(?:that )?(?:i(?:['’]?m|['’]ll)?|ami|আমি) ")
const DOUBTS = /^(?:no[, ]+)?i (?:do not|don['’]?t) think so(?!\p{L})/iu

/**
 * Of what somebody does themselves, they know: "which tasks does Nadia have?", "tell her to start with the labels", also after "and
 * yesterday?". What names a customer or a supplier tells of them, unless one was spoken of.
 */
function goesOn(call: ReadCall, { messages }: Turn, { values: { who, what } }: Use) {
  const asked = questionBefore({ messages })
  const told = toldRightBefore(messages)
  const readers = peopleNamed(call, String(who)).people
  const isOfReader = [asked, ...lastUses(messages).map(({ values }) => String(values.who ?? ''))].some(said =>
    isNamedIn(call, said, readers),
  )
  const namesFirm = (text: string) => firmsNamed(call, text, wordsOf(comparable(text))).length > 0
  return (
    told !== '' &&
    !isOfReader &&
    !(ASKS_OF_WORK.test(comparable(asked)) && OWN_THING.test(String(what))) &&
    goesOnWithTalk(call, String(what ?? '')) &&
    (!namesFirm(String(what ?? '')) || namesFirm(`${asked} ${told}`))
  )
}

/** "What does Nadia have to do this week?", "tell Rakib to take the costing from her": the costing is none of what was listed */
const ASKS_OF_WORK = writtenSo(
  '^what (?:does|do|is|are) .*(?:to do|working on|doing)(?!\\p{L})| (?:ki|কি|কী) (?:kaj )?(?:kor|কর)[\\p{L}\\p{M}]+[^\\p{L}\\p{M}]*$',
)
const OWN_THING = writtenSo('(?<!\\p{L})(?:the|our|my) \\p{L}{4,}(?!\\p{L})| ?(?:ta|টা) ')

export const ENDS_BEFORE = /(?<!\p{L})(?:before|after)[\s.!]*$/iu

/** "When does Rahima start?" (on the 16th), "tell Nusrat to be at the gate at 8": on that day, and not today */
function dayOfHour(call: ReadCall, turn: Turn, what: string) {
  if (!new RegExp(ANY_TIME_OF_DAY.source, 'iu').test(what) || daysIn(what, clockOf(call)).length)
    return undefined
  const asked = comparable(turn.messages.filter(({ who }) => who === 'person').at(-2)?.text ?? '')
  const fact = ASKS_WHEN.test(asked) ? factTold(turn, asked) : undefined
  const [day, ...others] = fact ? daysIn(fact, clockOf(call)) : []
  return fact && day && !others.length && day.from > clockOf(call).today ? factNamed(fact) : undefined
}
const ASKS_WHEN = writtenSo('(?<![\\p{L}\\p{M}])(?:when|what time|kobe|kokhon|কবে|কখন)(?![\\p{L}\\p{M}])')

/** The one thing that was told, or the first where they asked for the next */
function factTold(turn: Turn, asked: string) {
  const points = pointsTold(answerBefore(turn) ?? '')
  const [first = ''] = points
  const [, work] = (points.length < 2 && WORK.exec(first || (answerBefore(turn) ?? ''))) || []
  if (work) return `“${work}”`
  const fact =
    points.length < 2
      ? justTold(turn)
      : ASKS_NEXT.test(asked)
        ? first.replaceAll(LINK, '$1').replaceAll('**', '')
        : undefined
  // a comment below a task is nothing that they asked for
  return fact &&
    fact.length <= LONGEST_FACT &&
    !fact.includes('৳') &&
    !QUOTES.test(fact) &&
    !TELLS_NONE.test(fact) &&
    !ONLY_NAME.test(fact)
    ? fact.replace(DONE_BY, '')
    : undefined
}
/** "VAT return: due Mon 15 Feb, Sharmin Nahar" */
const DONE_BY = /(?<=: due [^,]+), \p{Lu}[\p{L}.]+(?: \p{Lu}[\p{L}.]+)+$/u
/** How far a task or a course is doesn't matter to whoever reads of it. */
const WORK = /^(?:- )?\[([^\]]+)\]\((?:projects|training):/
/** "Sumi doesn't share a birthday" */
const TELLS_NONE = /(?<!\p{L})(?:no|not|none|nobody|nothing|never|\p{L}+n['’]t)(?!\p{L})/iu
/** Who is left out of the salaries is no answer to when they are paid. */
const ONLY_NAME = /^\p{Lu}\S*(?: \p{Lu}\S*)*$/u
const QUOTES = /^[^:“]+: “/u
export const ASKS_NEXT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:next|porer|agami|পরের|আগামী|পরবর্তী)(?![\\p{L}\\p{M}])',
)
const LONGEST_FACT = 100
/** "Which tasks does Nusrat have?" (three), "tell her to finish it", or licences to renew: the question doesn't tell which either. */
function isOfOneListed(call: ReadCall, turn: Turn, what: string) {
  const listed = pointsTold(answerBefore(turn) ?? '')
  const isOfWork = thingUnsaid(what) !== undefined || ofWhatUnsaid(call, what) === 'work'
  return listed.length > 1 && listed.every(point => ONE_OF_MANY.test(point)) && isOfWork && !isOfMany(what)
}
const ONE_OF_MANY = /^\[[^\]]+\]\((?:projects|documents|docs):/

/** What the question right before this and its answer are about, as `reader` knows it */
export function topicBefore(call: ReadCall, turn: Turn, reader: string) {
  const typed =
    turn.messages
      .filter(({ who }) => who === 'person')
      .at(-2)
      ?.text.trim() ?? ''
  // "how much did we spend on rent?" has a “what” as well
  const isMessage = ({ skill, values }: Use) =>
    values.what && turn.skills.some(one => one.name === skill && writesToOthers(one))
  if (lastUses(turn.messages).some(isMessage)) return undefined
  // "who owes most?" of a list: “Nakshi Bazar: ৳3,95,600”
  const [picked, ...others] = linesPicked(turn.messages)
  // also of what wasn't answered, but not of what was done
  const { said, isJustNow } = lastAnswer(turn.messages)
  const answered = said && isJustNow ? answerBefore(turn) : ''
  const told = picked && !others.length ? picked : answered
  // "Rafi is resigning" (his leaving is on a card), "tell Nila to find a replacement"
  const news = told === undefined ? statedBefore(turn) : undefined
  if (news && IS_LEAVING.test(news)) return asSentence(news)
  if (told === undefined) return undefined
  const leave = ownLeaveTold(told)
  if (leave) return leave
  const stated = statedBefore(turn)
  if (stated && !ASKS_IF_DONE_IN_BANGLA.test(stated) && STATES_SOMETHING.some(one => one.test(stated)))
    return asSentence(stated)
  // "last month" is another one once it's read
  const before = LAST_OR_NEXT.test(typed) ? withDaysFixed(typed, clockOf(call), true) : typed
  const asked = comparable(before)
  // whom to ask, or what was found in place of an answer, isn't what they talk of
  const isAnswer =
    !lastUses(turn.messages).some(({ skill }) => skill === WHOM_TO_ASK || skill === 'find') &&
    !turn.messages.slice(-4).some(({ who, text }) => who === 'vexo' && text.startsWith('This is the nearest'))
  // whoever was asked about knows when that was, and others only from the answer
  const isKnown = asked.toLowerCase().includes(givenName(reader).toLowerCase())
  const fact = !isKnown && isAnswer && ASKS_FOR_FACT.test(asked) ? factTold(turn, asked) : undefined
  if (fact) return factNamed(fact)
  // "who approved the salaries?" is answered with somebody, whom a message isn't about
  if (ASKS_WHO.test(asked)) return undefined
  const needsMore = NEEDS_MORE.test(asked) || wordsOf(asked).some(meansOther)
  const [ofList] = (picked && told === picked && /^[^:]+(?=:)/.exec(picked.replaceAll(LINK, '$1'))) || []
  const topic = ofList ?? topicNamed(needsMore ? '' : before, isAnswer ? told : '', reader)
  // “Jahanara ei soptahe” is her as well
  const name =
    topic &&
    daysIn(topic, clockOf(call)).reduceRight(
      (text, { at, end }) => text.slice(0, at) + text.slice(end),
      topic,
    )
  // “January” alone says nothing either
  return !name?.trim() || peopleNamed(call, name.trim()).people.length ? thingCounted(asked) : topic
}

const IS_LEAVING = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:resign(?:s|ed|ing)?|quit(?:s|ting)?|gave notice|leaving|chakri ch?har|chakri ch?her|চাকরি ছা)',
)

const asSentence = (text: string) =>
  text.replace(/[\s.!।]*$/u, /[\u0980-\u09ff][\s.!।]*$/u.test(text) ? '।' : '.')
/** Also "nasima er manager ke?", "aj line e ke ashe nai?" */
const ASKS_WHO = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:who(?:m|se)?|ke|kara|kake|কে|কারা|কাকে)(?![\\p{L}\\p{M}])',
  '| (?:ke|kara|কে|কারা)[^\\p{L}\\p{M}]*$',
  '| (?:(?:কে|কারা)(?![\\p{L}\\p{M}])|(?:ke|kara) (?:ke |aj |ekhono )*(?:aa?sh?|late|deri|nai|absent|chh?uti|kor(?:s|ch?h?)e|kaj))',
)
/** "Babul is resigning", "হাসিনা ৫০০০ টাকা অগ্রিম চায়", but not "call list for Tasnim" */
const STATES_SOMETHING = [
  STATES,
  writtenSo(
    '(?<![\\p{L}\\p{M}])(?:[\\p{L}\\p{M}]+(?:chh?e|se|sen|ben|lo|lam|bo|চ্ছে|ছে|ছেন|বেন|লো|লাম)|cha[iy]|lagbe|hobe|nai|ache|চা[ইয়]|চায়|লাগবে|হবে|নাই|আছে)[^\\p{L}\\p{M}\\p{N}]*$',
  ),
]

/** "Sat 6 Feb, 11:00: Meeting with Dr. Mehedi Hasan" names that meeting; what says more is a sentence. */
function factNamed(fact: string) {
  const { when, thing = '' } = DATED.exec(fact)?.groups ?? {}
  if (!when) return fact.startsWith('“') ? fact : asSentence(fact)
  return / leave\b/.test(thing) ? `my leave, ${when}` : `${thing}, ${when}`
}
const DATED = /^(?<when>(?:\p{Lu}\p{Ll}{2} )?\d[^:]*(?::\d\d)?): (?<thing>.+)$/u
const ASKS_FOR_FACT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:when|what time|which|where|kobe|kokhon|kon|kothay|কবে|কখন|কোন|কোথায়)(?![\\p{L}\\p{M}])',
)
const LAST_OR_NEXT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:last|next|goto|gelo|agami|গত|আগামী) (?:week|month|year|mash?|sh?opt|bochh?or|মাস|সপ্তাহ|বছর)',
)
/** "And in March?", "which of those is late?", "eta koto?" */
const NEEDS_MORE = writtenSo(
  '^(?:and|but|no|ar|na|আর|না)(?![\\p{L}\\p{M}])|(?<![\\p{L}\\p{M}])(?:it|this one|that|those|these|(?:e|o|she|oi)(?:ta|gul[ao])|(?:এ|ও|সে|ওই)(?:টা|গুলো|গুলা))(?![\\p{L}\\p{M}])',
)
