import { upperFirst } from '../../model/words'
import { wordOf } from './skill'

/** How something stands that people ask about, in whatever form: an answer begins with what that form asks for. */
export interface Standing {
  /** what it is, where the answer doesn't name it first: "the payroll of January 2027" */
  of?: string
  /** each is so, isn't so (yet), or is so of a part */
  is: Partial<Record<State, boolean | 'in part' | undefined>>
  /** without it, none is written down; empty where the answer tells it anyway */
  why?: string | undefined
}

/** The first that they ask for counts: whatever was done, sent or booked is done. */
const STATES = {
  late: 'late|overdue|delayed|behind|deri|লেট|দেরি',
  started: 'start(?:ed)?|beg[aiu]n|sh?uru|শুরু',
  ready: 'ready|toiri|তৈরি|good to go|(?:stopp|block|hold)ing|missing|redi|রেডি|প্রস্তুত',
  hired: 'hire[ds]?|chosen|selected|offer(?:ed)?|(?:got|given) the job|neya|nisi|nichh?i|নেওয়া|নিয়োগ',
  won: 'won|bought|buys?|order(?:ed)?|customer|kin(?:e|s|ch)[a-z]*|কিন[\\p{L}\\p{M}]*',
  approved:
    'waiting|pending|approv(?:ed?|al)|seen?|look(?:ed|ing) at|answer(?:ed)?|through|dekh(?:s|e?chh?)en?|accept(?:ed)?|agree[ds]?|grant(?:ed)?|okay(?:ed)?|ok|confirmed|m[ao]njur|onumodon|onumodito|pass?(?:ed)?|pash|মঞ্জুর|অনুমোদ(?:ন|িত)|পাশ|পাস|এপ্রুভ|অ্যাপ্রুভ',
  paid: [
    '(?:un)?paid|(?<=(?:did|do|does|have) [a-z]{1,20} )pay|g[eo]t|gotten|receive[ds]?|reach(?:ed)?|sent|given|gone|go|went|came?|come|arrived?|transferred|credited|in my (?:account|bank)',
    'dewa|deya|(?:di|pa|h?o|as|ash|es|dhuk|dhoke?)(?:i|y|ye|e)?(?:s|chh?)[ei]n?|(?:দেওয়া|ঢুক|পা|পে|দি|হ|এস|আস)[\\p{L}\\p{M}]*',
  ].join('|'),
  done: [
    '(?:did|has|have)(?= )|(?!(?:assign|need|suppos|plann|expect|allow|relat)ed)\\p{L}+ed|done|sent|paid|cut|made|built|over|bought|complete|through|(?:in|here|there|out|up)(?= (?:yet|already)|[\\s?]*$)',
    'sh?esh|শেষ|(?:ho|kor|di|ni|ge|pa|pe|por|ash?|esh?|kin|an|uth|lag|de)[a-z]*(?:s|chh?)en?|(?!আছে)[\\p{L}\\p{M}]+[ছস]ে',
  ].join('|'),
}
type State = keyof typeof STATES

const reads = (...words: string[]) => new RegExp(wordOf(...words).normalize('NFKC'), 'iu')
const WORDS = Object.entries(STATES).map(([state, words]) => [state as State, reads(words)] as const)

const WHY = reads('why|how come|keno|kano|কেন')
const ASKS_OTHERWISE = reads(
  `who(?:se|m)?|which|(?:who|what|when|where|how)(?:['’]?s)?|ke|kara?|kader|k[ao]be|kokhon|koto[a-z]*|ko[iy] ?(?:ta|din|jon)|ko(?:th|t)ay|kon`,
  'কে|কার|কারা|কাদের|কবে|কখন|কত[\\p{L}\\p{M}]*|কয় ?(?:টা|দিন|জন)|কোথায়|কোন',
)
const WHETHER = new RegExp(
  [
    "(?:^|[,.;:!?] ?|(?<!\\p{L})(?:and|so|but|hey|hi|ok) )(?:is|are|am|was|were|has|have|had|do|does|did|can|could|will|would)(?:n['’]?t)?(?!\\p{L})",
    wordOf('yet|already|or not|ki|kina|naki|কি|কিনা|নাকি'),
    '\\?\\s*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
/** "… or is something still missing?", "naki ekhono baki" */
const OR_ELSE = new RegExp(`[, ]+${wordOf('or|na ?ki|নাকি')}.*$`.normalize('NFKC'), 'iu')
const NOT = new RegExp(
  `n['’]t(?!\\p{L})|${wordOf('(?:is|are|was|were|has|have|had|do|did|does)nt|not|unpaid|never|nobody|no one|n(?:ai|i|o)|[a-z]+ni|নাই|নেই|[\\p{L}\\p{M}]*নি')}`.normalize(
    'NFKC',
  ),
  'iu',
)
/** Yes to "is it still waiting?" reads like yes to "is it done?". */
const STILL = reads(
  'still|missing|(?:stopp|block|hold)ing|ekhono|waiting|pending|open|stuck|baki|এখনো|এখনও|বাকি',
)

/** "Can we start?" asks for none of what was done. */
const AHEAD = reads(
  'will|would|going to|(?:can|could|may|should) (?:i|we)(?! (?:see|check|know|ask))|h[ao]be|হবে',
)
const HOW_FAR = reads('how far', 'koto ?dur', 'কত ?দূর')

/** "Is it …?", "taka ki dise?", "has it come yet or not": neither who, when nor how much. */
export function asksWhether(asked = '') {
  const text = asked.normalize('NFKC')
  return WHETHER.test(text) && !WHY.test(text) && !ASKS_OTHERWISE.test(text)
}

export const asksWhy = (asked = '') => WHY.test(asked.normalize('NFKC'))

/** "Is it paid?", "why haven't I got my pay?"; “approve hoise” asks whether it is approved alone */
export const asksIf = (state: State, asked = '') =>
  stateAsked(asked, ['approved', state]) === state &&
  (asksWhether(asked) || isWhyNot(asked.normalize('NFKC')))

const isWhyNot = (text: string) => WHY.test(text) && NOT.test(text)

/** "Ready … or is something stopping it?": the first sentence of the answer has taken it into account. */
export const saysState = (word: string) => WORDS.some(([, words]) => words.test(word))

const stateAsked = (asked: string, among: string[]) => {
  const text = asked.normalize('NFKC').replace(OR_ELSE, '')
  return WORDS.find(([state, words]) => among.includes(state) && words.test(text))?.[0]
}

/** Yes, no, or a reason, in words that can't be taken for the other; nothing where they ask for something else. */
export function settled(asked: string, { of = 'it', is, why = NO_REASON }: Standing) {
  const text = asked.normalize('NFKC').replace(OR_ELSE, '')
  const [isWhy, isHowFar] = [WHY.test(text), HOW_FAR.test(text)]
  if (isHowFar ? is.started && !is.done : !isWhy && (!asksWhether(asked) || AHEAD.test(text))) return ''
  const state = isHowFar ? (is.done ? 'done' : 'started') : stateAsked(text, Object.keys(is))
  const so = state && is[state]
  // "why is it late?" of what isn't
  if (so === undefined || (isWhy && so !== NOT.test(text))) return isWhy ? why : ''
  const yet = so === true || state === 'late' ? '' : ' yet'
  const told = so === 'in part' ? `not all of ${of} is` : `${of} ${so ? 'is' : 'isn’t'}`
  const isPlain = isWhy || isHowFar || so === 'in part' || NOT.test(text) || STILL.test(text)
  return `${isPlain ? upperFirst(told) : `${so ? 'Yes' : 'No'}, ${told}`} ${state}${yet}.`
}

const NO_REASON = 'No reason for that is written down.'
