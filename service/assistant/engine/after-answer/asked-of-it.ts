/*
 * Hears short questions that mean something only after an answer, and turns them into one choice
 * of a given skill. Two patterns, each over the whole text, find a state word or the wish to know
 * who approves; choiceAsked then looks for that among the options of the skill's slots. Text and
 * patterns are both put into NFKC, as a letter like য় can be written with one code point or two.
 */
import type { Skill } from '../../../kernel/skill'
import { choiceIn, stemsIn } from '../reading/choices'
import { slotsOf } from '../reading/slots-of'

/** "Any late?", "kono ta late?": how the last things stand that were spoken of. */
export const stateAsked = (text: string) => STATE.exec(text.normalize('NFKC'))?.[1]

/** "Whose approval does it need?", "কার অনুমোদন লাগবে?": by itself, nothing tells what for. */
export const asksWhoApproves = (text: string) => WHO_APPROVES.test(text.normalize('NFKC'))

/** The same as a choice that a skill knows. */
export function choiceAsked(skill: Skill | undefined, text: string): Record<string, string> | undefined {
  // However approval is asked for, it is looked up as “who approves”, so an option must be
  // findable by those words.
  const asked = stateAsked(text) ?? (asksWhoApproves(text) ? 'who approves' : undefined)
  const said = asked && stemsIn(asked)
  // The first slot with a fitting option wins, and the result never holds more than that one.
  for (const [name, { options }] of said ? slotsOf(skill) : []) {
    const choice = options && said && choiceIn(options, said)
    if (choice) return { [name]: choice }
  }
  return undefined
}

/**
 * Only punctuation may follow the state, so “any late yesterday?” isn't taken with its day
 * dropped.
 */
const STATE = new RegExp(
  `^(?:(?:and|only|just|ar|আর) )?(?:${[
    '(?:(?:is|are) )?any(?: (?:one|is|are))?',
    '(?:is|was) (?:it|that|this)|(?:are|were) (?:they|these|those)(?: all)?',
    'which (?:one is|ones are|are|is)',
    'the',
    '(?:kono|kon) ?(?:ta|gul[ao])(?: ki)?',
    '(?:কোনো|কোন) ?(?:টা|গুলো|গুলা)(?: কি)?',
  ].join(
    '|',
  )})? ?(open|closed|late|overdue|unpaid|pending|new|won|lost|deri|লেট|দেরি)(?: ones?| only| ach?h?e| ase| আছে)?[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * After the verb only a word like “it” may stand: “who approves my leave?” names its own subject
 * and fails.
 */
const WHO_APPROVES = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:${[
    'who (?:still )?(?:(?:has|have|needs?) to |must |should |will |can |may )?approves?(?: (?:it|this|that|them|those))?',
    "who (?:has|have)(?:n[’']?t| not) approved(?: (?:it|this|that|them|those))?(?: yet)?",
    '(?:ke|kar|কে|কার) (?:(?:ekhono|এখনো|এখনও) )?(?:onumodon|approve|অনুমোদন|এপ্রুভ|অ্যাপ্রুভ) (?:(?:kora|dewa|করা|দেওয়া) (?:baki|বাকি)|(?:kore|dey|করে|দেয়) ?(?:nai|ni|নাই|নি))',
    'whose approval (?:is needed|(?:do (?:i|we)|does (?:it|that)) need)',
    '(?:(?:eta|ota)r? )?(?:kar|ke) (?:onumodon|approv(?:al|e)) (?:lagbe|dorkar|dibe|diben|korbe|korben)',
    '(?:(?:এটা|ওটা)র? )?(?:কার|কে) (?:অনুমোদন|এপ্রুভাল|অ্যাপ্রুভাল) (?:লাগবে|দরকার|দিবে|দেবে|দিবেন|দেবেন|করবে|করবেন)',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)
