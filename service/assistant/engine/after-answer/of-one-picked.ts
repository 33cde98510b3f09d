/*
 * Turns a short follow-up about one record into a full question that carries the record's name,
 * and has usesFor look up what answers it. The record comes from the line that the person picked,
 * or else from the top of an ordered list or the one applicant just told; with several lines left
 * it gives up. A picked line that already holds the answer is simply told again. What is found
 * counts only if it is about that record, and undefined means that nothing here applies.
 */
import { everyone } from '../../../people'
import type { Piece, Turn } from '../engine'
import { TELLS, withNameOf } from '../names/record-shown'
import { somebodyAskedAfter } from '../names/somebody-asked'
import { asks, comparable } from '../reading/read-words'
import { namesSomething } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { questionBefore } from '../tasks/title-as-told'
import type { Found, Thinking, UsesFor } from '../thinking'
import { A_DAY } from './day-told'
import { GOES_ON, isDetailOf } from './follow-up'
import { lookedUp } from './last-used'
import { HOW_MUCH, WHEN_ALONE, WHO_HAS_IT } from './of-last-answer'
import { whoseLine } from './people-listed'
import { LINK, linesPicked, pointsTold, THAT_IS, toldRightBefore } from './points-told'

/**
 * "Which leads are mine?", "the first one", "what's their number?", "how much?": of the one that they picked, and neither of all that
 * were listed nor of whoever asks.
 */
export async function ofOnePicked(
  thinking: Thinking,
  usesFor: UsesFor,
): Promise<Piece[] | (Found & { thinking: Thinking }) | undefined> {
  const { call, turn, asked, asIf } = thinking
  const last = lookedUp(thinking)
  const picked = linesPicked(turn.messages)
  const text = comparable(asked.text).trim()
  // An ordered list goes before applicants, and these are tried only where firstInOrder gives
  // undefined. Whatever the source, a second line ends up in others and stops the method below.
  const [line = '', ...others] = picked.length
    ? picked
    : (firstInOrder(turn, text) ?? applicantsIn(toldRightBefore(turn.messages)))
  // “[Sumaiya Haque](hiring:4), …” gives that name as title and “hiring” as part, while “Rent: …”
  // gives the title “Rent” and no part.
  const { linked, plain = '', title = linked ?? plain, part } = RECORD.exec(line)?.groups ?? {}
  const kind = part ?? (whoseLine(call)(`- ${line}`) ? 'people' : '')
  // “tell him to call” is for whoever has the lead
  if (!last || !title || others.length || asked.task || TELLS.test(text)) return undefined
  const isTold =
    (HOW_MUCH.test(text) && line.includes('৳')) ||
    (WHEN_ALONE.test(text) && A_DAY.test(line)) ||
    (WHO_HAS_IT.test(text) &&
      everyone(call).list.some(({ id }) => line.includes(everyone(call).nameOf(id)))) ||
    isDetailOf(text, `- ${line}`)
  if (isTold && picked.length) return [{ text: `${THAT_IS} ${line.replaceAll(LINK, '$1')}` }]
  const name = INVOICE.test(title) ? `invoice ${title}` : title
  // The order of the pairs matters: “are they late” becomes “is he late”, where the bare “they”
  // going first would leave “are he late”.
  const ofOne = OF_ONE.reduce((all, [theirs, his]) => all.replace(theirs, his), text)
  // of colleagues, “her” is known anyway
  const named = kind === 'people' ? ofOne : withNameOf({ kind, name }, ofOne)
  // A changed text is the only sign that a pronoun gave way to the name, so for colleagues this
  // stays false.
  const isNamed = named !== ofOne
  const { request } = thinking
  // Without a pronoun there is less to go by: the line must have been picked, the request must
  // name nothing else, and it must hold a word that asks.
  if (!isNamed && (!picked.length || namesSomething(request) || !request.words.some(asks))) return undefined
  const question = text.replace(GOES_ON, '').replace(/[^\p{L}\p{M}\p{N}]+$/u, '')
  // “when is the interview” becomes “when is the interview of Sumaiya Haque”; a question that does
  // not open in English gets the name in front, with “er”.
  const full = asIf(
    isNamed ? named : IN_ENGLISH.test(question) ? `${question} of ${name}` : `${name} er ${question}`,
  )
  const found = await usesFor(full)
  // This is true of an empty list as well, which is why the length is checked before it is used.
  // Without a pronoun the skill must also belong to the module last looked up.
  const isOfIt = found.uses.every(
    ({ skill, values }) =>
      Object.values(values).some(value => String(value).toLowerCase().includes(title.toLowerCase())) &&
      (isNamed || turn.skills.some(one => one.name === skill && one.module === last.skill.module)),
  )
  if (found.uses.length && isOfIt) return { thinking: full, ...found }
  const reached = isNamed && !found.uses.length ? await somebodyAskedAfter(full) : undefined
  if (reached?.as === 'to be reached') return { thinking: full, ...found, uses: [reached.use] }
  // “their number?” is never that of whoever asks
  return isNamed && request.words.some(asks)
    ? [{ text: `I can’t tell you that of “${title}”. Ask me in a whole sentence what you want to know.` }]
    : undefined
}

/** "Who should I call first?", "what's his number?": whoever stands on top */
function firstInOrder({ messages }: Turn, text: string) {
  const told = toldRightBefore(messages)
  const isFirst = IN_THIS_ORDER.test(told) && ASKS_FOR_FIRST.test(questionBefore({ messages }))
  return isFirst && OF_HIM.test(text) ? pointsTold(told).slice(0, 1) : undefined
}
const IN_THIS_ORDER = /^[^\n]{1,200}, in this order:/u
/**
 * “First week”, “next month” or “first 3” ask for a time or a number, not for whoever is first.
 */
const ASKS_FOR_FIRST = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:first|next|prothome?|agh?e|প্রথমে?|আগে)(?! (?:week|month|\\d))(?![\\p{L}\\p{M}])',
)
/**
 * \b knows only ASCII letters and would fail around Bangla; the lookarounds also keep “or” from
 * matching inside “for”.
 */
const OF_HIM = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:his|her|him|s?he|tar|or|unar|onar|take|oke|unake|তার|তাঁর|ওর|উনার|ওনার|তাকে|ওকে|উনাকে)(?![\\p{L}\\p{M}])',
)

/** "Who is Sumaiya Haque?", "when is her interview?" */
const applicantsIn = (told: string) => pointsTold(told).filter(line => APPLICANT.test(line))
const APPLICANT = /^\[[^\]]+\]\(hiring:\d+\), /

/** Customers, costs and whoever earns most stand there without a link. */
const RECORD = /^(?:\[(?<linked>[^\]]+)\]\((?<part>\w+):|(?<plain>\p{L}[^:,[\]]{1,60}):)/u
const INVOICE = /^\p{L}{1,6}(?:-\d+){1,2}$/u
const IN_ENGLISH =
  /^(?:(?:for|by|to|in|since|until|with|from|at) )?(?:who|what|when|where|which|why|how|is|are|was|does|do|did|has|have)\b/i

/** Some say “they” of one customer. */
const OF_ONE: [RegExp, string][] = [
  [/\b(?:are|were) they\b/i, 'is he'],
  [/\bdo they\b/i, 'does he'],
  [/\bhave they\b/i, 'has he'],
  [/\btheir\b/i, 'his'],
  [/\bthey\b/i, 'he'],
  [/\bthem\b/i, 'him'],
  [
    /(?<![\p{L}\p{M}])(?:or|onar|ওর|ওনার)(?= (?:num|nam|phone|mobile|email|নম্বর|নাম্বার|ফোন|মোবাইল|ইমেইল))/iu,
    'তার',
  ],
]
