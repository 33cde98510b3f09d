import type { ReadCall } from '../../../kernel/call'
import { passedOn } from '../after-answer/just-told'
import { changes } from '../changes'
import { type Piece, type Turn, type Use, WHOM_TO_ASK } from '../engine'
import { peopleNamed } from '../names/people-named'
import { isName } from '../names/said-re'
import { genderSaid, mayBe } from '../names/spoken-of'
import { CALLED } from '../reading/ke-bolo'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking, UsesFor } from '../thinking'
import { FACT_ALONE, TO_FIND_OUT, TO_FIND_OUT_IN_BANGLA } from './says-nothing'

/**
 * "Tell Mahmud what Nakshi owes us", "ayesha apa ke janao koto labh hoise": nobody wants just those words sent. It is looked up first, and
 * whoever is to know it reads the answer.
 */
export async function foundForReader(thinking: Thinking, usesFor: UsesFor): Promise<Use | undefined> {
  const { call, turn, asked } = thinking
  const { question, whom } = toFindOut(call, asked.text) ?? {}
  // "tell Hasina when her course is due": hers, whoever was spoken of before
  const isTheirs = whom && THEIRS.test(question ?? '') && mayBe(call, whom, genderSaid(question ?? ''))
  const about = isTheirs || !thinking.spoken ? whom : undefined
  const [use, ...others] = question ? (await usesFor(thinking.asIf(asAsked(question), about))).uses : []
  const skill = turn.skills.find(({ name }) => name === use?.skill)
  const isTold =
    skill && !skill.guides && !changes(call, skill) && ![WHOM_TO_ASK, 'find'].includes(skill.name)
  return isTold && !others.length ? use : undefined
}

const THEIRS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:s?he|his|hers?|him|se|she|shey|o|or|tar|uni|unar|onar|সে|ও|ওর|তার|উনি|উনার|ওনার)(?![\\p{L}\\p{M}])',
)

/** "Whether her leave is approved", "chuti approve hoyeche kina": as they would ask it themselves */
const asAsked = (question: string) =>
  question
    .replace(WHETHER_IT_IS, '$<is> $<it>')
    .replace(/^whether (.+)$/iu, '$1?')
    .replace(OR_NOT, ' ki?')
const WHETHER_IT_IS =
  /^whether (?<it>[^,;]+?) (?<is>is|are|was|were|has|have|had|can|could|will|may|must|should)(?!\p{L})/iu
const OR_NOT = writtenSo(' (?:ki ?na|কি ?না)[\\s.!।?]*$')

/** Once it is found */
export function answerForReader(
  turn: Turn,
  { whom, isFact }: { whom: string; isFact: boolean },
): Piece | undefined {
  const tell = turn.skills.find(({ name }) => name === 'message_send')
  if (!tell) return undefined
  const told = passedOn(turn)
  // a list of what has “audit” in its title is no date of it
  return told && !(isFact && SEVERAL_ALONE.test(told))
    ? { use: { id: tell.name, skill: tell.name, values: { who: whom, what: told, exact: told } } }
    : { text: 'I sent nothing of that: write it in your own words, such as “tell them that …”.' }
}

const SEVERAL_ALONE = /^- .*\n- /u

/** Whom to tell, and what is to be found out for them */
export function toFindOut(call: ReadCall, typed: string) {
  const text = comparable(typed).trim()
  const { whom = '', question = '' } = TELLS.exec(text)?.groups ?? {}
  const { to = whom, behind = question, before = behind } = TELLS_IN_BANGLA.exec(text)?.groups ?? {}
  const isFact = FACT_ALONE.test(question)
  const isToFindOut = isFact || (question ? TO_FIND_OUT : TO_FIND_OUT_IN_BANGLA).test(before)
  if (!isToFindOut || ASKS_WHY.test(before) || !isName(call, to)) return undefined
  const [reader, ...others] = peopleNamed(call, to).people
  return reader && !others.length
    ? { whom: reader.name, question: isFact ? askedFor(before) : before, isFact }
    : undefined
}
/** "The date of the audit" is asked as “when is the audit”. */
const askedFor = (fact: string) =>
  WHEN_IT_IS.test(fact) ? fact.replace(WHEN_IT_IS, 'when is ') : `what is ${fact}`
const WHEN_IT_IS = /^the (?:date|day|time|deadline) (?:of|for) /iu

/** What they know of that may be no more than how it stands. */
const ASKS_WHY = writtenSo('(?<![\\p{L}\\p{M}])(?:why|keno|কেন)(?![\\p{L}\\p{M}])')

const TELLS = writtenSo(
  `^(?:(?:please|pls|and|ok|can you|could you)[\\s,]+)*(?:tell|inform|let) (?<whom>${CALLED}) (?:know )?(?<question>[^,;:]+)$`,
)
const INFORMS = '(?:jana(?:o|n|ben)|jan[aiy]+e? d(?:ao|aw|en|in)|জানা(?:ও|ন|বেন)|জানিয়ে দ(?:াও|েন|িন))'
const TELLS_IN_BANGLA = writtenSo(
  `^(?<to>${CALLED}) ?(?:ke|k|কে) (?:(?:ektu|একটু) )?(?:${INFORMS} (?<behind>[^,;:]+)|(?<before>[^,;:]+?) ${INFORMS}[\\s.!।]*)$`,
)
