/*
 * Turns what somebody tells about a phone call, in English, Bangla or Bangla in Latin letters,
 * into one call outcome, or into undefined where the words don't settle it. The phrases stand in
 * one table, from which the patterns are built once at load. outcomeIn goes through them in the
 * table's order and cuts out what each one matches, so that later patterns and the tests for
 * doubt, wanting and calling later see just what is left. ONLY_OUTCOME builds on the same table,
 * so a phrase added there changes both readings.
 */
import { writtenSo } from '../../assistant'
import { wordOf } from '../../kernel/skill'

export type CallOutcome = keyof typeof SAID | 'call back'

/**
 * Shared by the phrases for yes and for no: a spelling added here is understood in both, while one
 * added to a single phrase could make “not interested” read as “interested”.
 */
const INTEREST = '(?:int(?:e|er)?r?est(?:ed)?|intrested|intersted|agroh[io]|raji|আগ্রহ(?:ী)?|রাজি|ইন্টারেস্টেড)'
const DENIES =
  "(?:no|not|never|hardly|barely|lost|zero|without|nothing|(?:is|was|are|were|do|does|did|has|have|had|wo|would|could|ca|ai)n['’]?t)"
/**
 * ONLY_OUTCOME leaves out the phrase that has this very string in it, so it has to be embedded
 * there unchanged.
 */
const BUYS = '(?:cha[iy]\\S*|lagbe|n[ei]be|kinbe|dorkar|চা[য়ই]\\S*|লাগবে|ন[েি]বে\\S*|কিনবে\\S*|দরকার)'

/**
 * The order of the keys is the order of matching. “not interested” has to come before
 * “interested”, which would otherwise match inside it and leave a lone “not” behind.
 */
const SAID = {
  'wrong number': [
    "wrong number|number (?:is |was |ta )?(?:wrong|bhul|vul)|(?:bhul|vul) number|number does ?n['’o]?t exist|ভুল (?:নম্বর|নাম্বার)|(?:নম্বর|নাম্বার)(?:টা)? ভুল",
  ],
  'no answer': [
    "no (?:answer|ans|response|reply|pick ?up)|(?:nobody|no ?one) (?:(?:answer|pick)(?:s|ed)?(?: up)?|there|was there|is there)|(?:did ?n[o'’]?t|did not|do(?:es)? ?n['’]?t|do(?:es)? not|are ?n['’]?t|is ?n['’]?t|not|never|wo ?n['’]?t) (?:answer|pick|respond|receive)\\p{L}*(?: (?:up|the phone|the call|my call|it))*",
    '(?:(?:phone|call|number|ফোন|কল|নম্বর|নাম্বার)(?: ?(?:e|এ|ে))? )?(?:keu |কেউ )?(?:dho?re?(?:lo|l[aeo]|chhe|che|se)?n?|receive koren?|ধরেন?|ধরলো?|ধরলেন|ধরছেন?|ধরেছেন?|রিসিভ করেন?) ?(?:na|ni|nai|না|নি|নাই)|ধরেনি|ধরেনাই|ধরেননি',
  ],
  'switched off': [
    '(?:phone |number |mobile )?(?:(?:is|was) )?(?:switched|turned|switch) off|(?:phone|number|mobile) (?:(?:is|was) )?off|(?:phone|number|mobile|ফোন|নম্বর|নাম্বার|মোবাইল) ?(?:ta |টা )?(?:bondho|বন্ধ)(?: (?:chh?ilo|silo|ছিলো?))?|unreachable|not reachable',
  ],
  busy: [
    '(?:(?:the |his |her |their )?(?:line|phone|number) )?(?:(?:is|was) )?busy(?: (?:chh?il(?:o|en)|sil(?:o|en)|a[cs]h?en?|ase))?|cut (?:the call|me off|my call)|(?:phone |call )?kete di\\S+|ব্যস্ত(?: (?:ছিল(?:ো|েন)?|আছেন?))?|(?:ফোন |কল )?কেটে দি\\S+',
  ],
  'no fit': ['no fit|not (?:an? )?(?:good )?fit|unqualified'],
  'not interested': [
    `${DENIES}(?: (?!sure|certain|only|just|if)\\p{L}+){0,3} ${INTEREST}|(?:un|dis)interested`,
    `${INTEREST}(?: (?:chh?ilo|silo|hoy|holo|ho(?:is|y?e?chh?)en?|ekdom|mone hoy|ছিলো?|হয়|হলো|হ(?:য়ে|ই)ছেন?))* ?(?:na|nai|noi|noy|non|nei|না|নাই|নয়|নন|নেই|ছিল না)`,
    'said no|says no|refused|rejected|declined|na (?:kore|bole|kor|bol)[a-z]+|না (?:কর|বল)[\\p{L}\\p{M}]+',
    `(?:do|does|did|wo)n['’]?t (?:want|need|buy)|(?:wo(?:n['’]?t)|will not) (?:be )?(?:buy|order|tak)(?:ing|e)?|no need|not (?:needed|buying)|${BUYS} ?(?:na|nai|না|নাই|নেই)`,
  ],
  interested: [
    `(?:very |quite |really |is )?${INTEREST}(?: (?:ase|ach?h?e|ho(?:is|y?e?chh?)en?|আছে|হ(?:য়ে|ই)ছেন?))?`,
  ],
} as const satisfies Record<string, string[]>
/**
 * With the g flag replace takes out every mention, but test would remember its position from one
 * call to the next; search and replace don't. The pattern is in NFKC, so it finds Bangla letters
 * that have two encodings just in text of that same form.
 */
const OUTCOMES = Object.entries(SAID).map(([outcome, said]) => ({
  outcome: outcome as keyof typeof SAID,
  said: new RegExp(wordOf(...said).normalize('NFKC'), 'giu'),
}))

const NOT_SURE = writtenSo(
  wordOf(
    "not (?:sure|certain)|unsure|maybe|may be|might|perhaps|don['’]?t know|if|hoyto|hoito|sure na|jani ?na|হয়তো|জানি না",
  ),
)
const WANTS = writtenSo(
  wordOf(
    `(?:wants?|wanted|needs?|asks?(?:ed)? for|would like|will (?:buy|order|take)|order (?:dibe|korbe)|dekhbe|দেখবে|${BUYS})n?`,
  ),
)
/** "Dam beshi, onno jaygay dekhbe": they want it, and not from us */
const MAY_BE_LOST = writtenSo(
  wordOf(
    '(?:too|very|so) (?:expensive|costly|high|dear)|expensive|costly|elsewhere|some(?:one|body|where) else',
    '(?:price|rate|dam|দাম)(?: ?(?:ta|টা))?(?: (?:is|was|onek|khub|ektu|অনেক|খুব|একটু))* (?:high|besh?i|বেশি)|onn?o ?(?:jayga\\p{L}*|kothao|karo|dokan\\p{L}*)|অন্য ?(?:জায়গা|কোথাও|কারো|দোকান)[\\p{L}\\p{M}]*',
  ),
)
const LATER = writtenSo(
  wordOf(
    '(?:call|phone|ring|try) (?:(?:him|her|them|it|me|us) )?(?:back|again|bk|later)|callback|come back (?:after|in|later|next)|(?:pore|abar|পরে|আবার) (?:call|phone|কল|ফোন)|(?:call|phone|কল|ফোন) (?:di|kor|দি|কর)(?:te|তে)',
  ),
)
/**
 * Somebody who says they are busy did pick up, unlike a busy line.
 */
const SPOKE_WHILE_BUSY = /(?<!\p{L})(?:(?:s?he|they)(?:['’]?(?:s|re)| (?:is|was|are|were))?|said|says) busy/iu

/** In so many words, and not only by what they want. */
export const saysOutcome = (told: string) => OUTCOMES.some(({ said }) => told.search(said) >= 0)

/** What all that they said comes to: a “no” beside “interested” turns it around, and where both were said nobody can tell. */
export function outcomeIn(told: string, isAgain: boolean): CallOutcome | undefined {
  let rest = told
  const heard: CallOutcome[] = []
  for (const { outcome, said } of OUTCOMES) {
    // The space keeps the words on both sides from growing together into a new one.
    const left = rest.replace(said, ' ')
    if (left !== rest) heard.push(outcome)
    rest = left
  }
  const [only, ...others] = heard
  const isWanted = WANTS.test(rest)
  if (others.length) return undefined
  // Where another call is agreed, that outweighs a “no”. “Line is busy” stays busy, but “she is
  // busy” becomes a call back. This looks at the full text, as “busy” is already cut out of the
  // rest.
  if (isAgain && (only === 'not interested' || (only === 'busy' && SPOKE_WHILE_BUSY.test(told))))
    return 'call back'
  // “Not interested in polos, wants shirts” leaves “wants” in the rest, so the “no” isn't about
  // everything.
  if (only === 'not interested' && isWanted) return undefined
  // Doubt weakens just “interested”. “Not sure if interested” leaves “not sure if”, and so falls
  // through to a call back or to undefined.
  if (only && !(only === 'interested' && NOT_SURE.test(rest))) return only
  if (isAgain) return 'call back'
  if (only || NOT_SURE.test(rest)) return undefined
  // No outcome was named here. A later call goes before wanting, and “will buy elsewhere” counts
  // as neither.
  return LATER.test(rest) ? 'call back' : isWanted && !MAY_BE_LOST.test(rest) ? 'interested' : undefined
}

/** "She is interested, …", "interested wants 500 blue", but not "interested in 300 polos" or "busy with Eid" */
export const ONLY_OUTCOME = writtenSo(
  "^(?:(?:s?he|they|it|was|is|are|s?he['’]s|but|and|uni|o|said|his|her|their|the|উনি|তিনি) )*",
  wordOf(...Object.values(SAID).flatMap(([...said]) => said.filter(one => !one.includes(BUYS)))),
  '(?: (?:any ?more|at all|now|right now)(?=[^\\p{L}]|$))?(?! (?:in|about|if|to|for|since|at|till|until|with|because|by|from|on|of|unless|only|e|te)(?!\\p{L}))[\\s!]*(?:(?:but|and|kintu|ar|কিন্তু|আর) )?',
)
