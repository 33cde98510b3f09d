/*
 * Answers a request from its wording, or from who and what it speaks of, before anything is looked
 * for. `heardInWords` needs only the words and the turn, while `heardAlone` works on a `Thinking`
 * and on whom the request goes to. Both hand an ordered list of hearers to `firstOf`, where an
 * empty list means "not mine" and passes control on. The order therefore decides which answer wins
 * when several would fit. The pieces that come out hold a text, a question with options, or a use
 * of a skill.
 */
import type { ReadCall } from '../../kernel/call'
import type { Skill } from '../../kernel/skill'
import { askedNext } from './after-answer/asked-next'
import { asksWhoApproves, choiceAsked } from './after-answer/asked-of-it'
import { onDayCorrected } from './after-answer/day-corrected'
import { lastUses } from './after-answer/how-it-stands'
import { justLookedUp } from './after-answer/last-used'
import { THIS, WHICH } from './asked-back'
import { asksToWatch, CANNOT_REMIND_THEN, CANNOT_WATCH, remindsOnceSo } from './cannot-watch'
import { onlyForAsker } from './cards/corrections'
import { eachDayTold } from './days/time-before'
import { doneElsewhere } from './done-elsewhere'
import type { Piece, Turn } from './engine'
import { examplesFor } from './examples'
import { answerToComing } from './leave/comes-anyway'
import { eitherDoer } from './messages/either-doer'
import { figuresCorrected } from './messages/figure-corrected'
import { eitherReader, tellsToDo } from './messages/message-first'
import { eitherSilence } from './messages/not-to-mention'
import { saidAsWell } from './messages/said-as-well'
import { doesOrKnows, eitherToo } from './messages/theirs-too'
import {
  remindsSome,
  remindsThose,
  TO_WHOM,
  type ToSeveral,
  toCustomersListed,
  toThoseListed,
} from './messages/those-listed'
import { toOwnPeople } from './messages/to-own-people'
import { toldApplicant } from './messages/told-applicant'
import { withOthersNamed } from './messages/told-of-others'
import { groupsIn } from './names/groups-named'
import { eachThatMayBeMeant } from './names/item-named'
import { WHOM_MEANT } from './names/nobody-known'
import { tellsNobodyKnown } from './names/one-of-several'
import { peopleNamed } from './names/people-named'
import { requestSaidDone } from './names/request-said-done'
import { comparable, type Word, wordsOf } from './reading/read-words'
import { slotsOf, toUse } from './reading/slots-of'
import { writtenSo } from './reading/written-so'
import { asksForHelp } from './small-talk'
import type { Asked, Thinking } from './thinking'

/** What the words alone say, whoever is meant by them. The first that hears something of its own answers. */
export function heardInWords(call: ReadCall, turn: Turn, asked: Asked): Piece[] {
  const text = comparable(asked.text).trim()
  // The fixed answers come before the skills, so a request that `asksToWatch` recognises never
  // reaches a skill that hears first. Asking for help counts only where no task is set.
  return firstOf([
    () => (asksForHelp(asked.text) && !asked.task ? whatItDoes(turn.skills, asked.page) : []),
    () => says(asksToWatch(asked.text) && CANNOT_WATCH),
    () => says(remindsOnceSo(asked.text) && CANNOT_REMIND_THEN),
    () => heardFirst(call, turn, text),
    () => eitherMeant(call, turn, asked, text),
    () => howItWasAnswered(requestSaidDone(asked.text, turn)),
  ])
}

export interface ToWhom {
  /** those of a list, or all who … */
  several: ToSeveral | undefined
  /**
   * Matters only together with `several`, since it is handed on to `toThoseListed` and nowhere
   * else here.
   */
  leftOut: Set<string>
}

/** What makes sense once it is known who and what is spoken of, before anything is looked for. */
export async function heardAlone(thinking: Thinking, { several, leftOut }: ToWhom): Promise<Piece[]> {
  const { call, turn, request } = thinking
  // A list that has `whose` set is passed over here, and the hearers after it still get their
  // turn.
  const heard = firstOf([
    () => answerToComing(thinking, lastUses(turn.messages)),
    () => figuresCorrected(thinking) ?? [],
    () => which(eitherToo(thinking)),
    () => which(doesOrKnows(thinking)),
    () => saidAsWell(thinking).map(use => ({ use })),
    () => [remindsThose(thinking)].filter(piece => piece !== undefined),
    () => [toOwnPeople(call, turn, thinking.asked.text)].flatMap(use => (use ? { use } : [])),
    () => (several && !several.whose ? toListed(thinking, several, leftOut) : []),
    () => says(tellsNobodyKnown(thinking) && WHOM_MEANT),
    () => says(refusedTo(thinking)),
    () => which(eitherSilence(thinking)),
    () => onlyForAsker(thinking),
  ])
  if (heard.length) return heard
  const elsewhere = await doneElsewhere(call, request.text)
  // Asking who approves is unclear only when nothing before it explains it: neither a choice asked
  // of the skill just looked up, nor a next question from `askedNext`.
  const isApproval =
    asksWhoApproves(request.text) &&
    !choiceAsked(justLookedUp(thinking)?.skill, request.text) &&
    !askedNext(thinking).length
  // The order matters: `toldApplicant` is awaited only when `doneElsewhere` has nothing, and the
  // question about approval is the last resort.
  return says(elsewhere ?? (await toldApplicant(thinking, true)) ?? (isApproval && APPROVES_WHAT))
}

/**
 * Hearers run one at a time, and those after the first with pieces are not called at all. A hearer
 * that returns a piece "just in case" would silence all that follow.
 */
function firstOf(hearers: (() => Piece[])[]): Piece[] {
  for (const hear of hearers) {
    const pieces = hear()
    if (pieces.length) return pieces
  }
  return []
}

/**
 * Takes `false` and `undefined`, so that a hearer can be written as a condition followed by `&&`
 * and its text.
 */
const says = (text: string | false | undefined): Piece[] => (text ? [{ text }] : [])

/**
 * No labels give no piece, rather than a question without options, so a caller can pass on an
 * empty list and the next hearer is tried.
 */
export const which = (labels: string[], question = WHICH): Piece[] =>
  labels.length ? [{ ask: [{ question, options: labels.map(label => ({ label })) }] }] : []

const whatItDoes = (skills: Skill[], page: Asked['page']): Piece[] =>
  says(skills.length > 0 && `${WHAT_IT_DOES}\n${examplesFor(skills, { page, most: 6 })}`)

const WHAT_IT_DOES =
  'I look things up and make changes for you, with exactly your access. You can ask me, for example:'

/** "Can I tell everybody that we start at 7?" is answered, and never prepared. */
function heardFirst(call: ReadCall, turn: Turn, text: string): Piece[] {
  for (const skill of turn.skills) {
    const values = skill.hearsFirst && skill.hears?.(text)
    // A skill that heard something is still passed over when a name is unsure or the request is
    // about some people only. The loop then goes on to the next skill instead of giving up.
    if (values && !hasNameByEar(call, skill, values) && !isOfSome(call, skill, text))
      return [{ use: onDayCorrected(call, turn, toUse(skill, values)) }]
  }
  return []
}

/** রাফি is only sure to be Rafi by where it stands, which is read with the whole sentence. */
const hasNameByEar = (call: ReadCall, skill: Skill, values: Record<string, string | undefined>) =>
  slotsOf(skill).some(([name, { kind }]) => {
    const { people, isSure } = peopleNamed(call, (kind === 'person' && values[name]) || '')
    // Only a name that finds people without certainty holds the skill back. One that finds nobody
    // does not.
    return people.length > 0 && !isSure
  })

/** "Did everyone in sewing answer the visitor rules?": whom they ask about is read with the whole sentence. */
function isOfSome(call: ReadCall, skill: Skill, text: string) {
  // Without a group slot the skill isn't held back on this ground, whoever is named.
  if (!slotsOf(skill).some(([, { kind }]) => kind === 'group')) return false
  // What stands in curly quotes is the wording of a message, so names in it don't narrow down whom
  // the question is about. The words are read again from the shortened text because their
  // positions must fit the text given to `groupsIn`.
  const own = text.replaceAll(/“[^”]*”/g, ' ')
  const words = wordsOf(own)
  const isName = ({ typed }: Word) => {
    const { people, isSure } = peopleNamed(call, typed)
    // Words of one or two letters are not taken for names here, even if somebody is found by them.
    return typed.length > 2 && isSure && people.length > 0
  }
  return groupsIn(call, own, words).length > 0 || words.some(isName)
}

function eitherMeant(call: ReadCall, turn: Turn, asked: Asked, ordered: string): Piece[] {
  const readers = [...eitherReader(call, ordered), ...eitherDoer(ordered)]
  const isWish = tellsToDo(asked.text) || TELLS_SOMEBODY.test(asked.text)
  // Different readings are offered for a wish and for a question. Readers and doers count for
  // both; the days told are added only for a question, and items that may be meant are looked for
  // only when a wish has no readers.
  const ways =
    readers.length || !isWish
      ? [...readers, ...(isWish ? [] : eachDayTold(call, ordered, turn))]
      : eachThatMayBeMeant(asked.text, turn)
  // Two or more ways are a choice, and a single one is put as `THIS` to be confirmed. With none,
  // `which` returns nothing and the wording doesn't matter.
  return which(ways, ways.length > 1 ? WHICH : THIS)
}

/** "Fahim ke bolo …", "… Tasnim ke dao" */
const TELLS_SOMEBODY = writtenSo('(?:ke|কে) (?:bol[oeu]|jana|d(?:ao|en|in)|বল[োুে]|জানা|দ(?:াও|েন|িন))')

const howItWasAnswered = (request?: string): Piece[] =>
  request
    ? [
        { text: `${request} waits for your answer.` },
        ...which(['Approve', 'Decline'].map(how => `${how} ${request}`)),
      ]
    : []

function toListed(thinking: Thinking, several: ToSeveral, leftOut: Set<string>): Piece[] {
  const { call, turn, earlier } = thinking
  const listed = toThoseListed(call, turn, several, leftOut)
  // A use found for the list wins over a reminder. A mere text, or nothing found, leaves room for
  // the reminder and then for the customers.
  const reminder = listed && 'use' in listed ? undefined : remindsSome(thinking)
  if (reminder) return [reminder]
  const toCustomers = toCustomersListed(thinking)
  if (toCustomers && (!listed || 'text' in listed)) return [toCustomers]
  // Asking to whom makes sense only without an `earlier`. With one, the empty result lets the
  // hearers after this one try.
  if (!listed) return says(!earlier && TO_WHOM)
  // "who is in Tanvir's team?", "tell them he is ill"
  return ['use' in listed ? { use: withOthersNamed(thinking, listed.use, []) } : listed]
}

/** Without this, whoever may not tell everybody “2 hours overtime today” would get an answer about overtime. */
const refusedTo = ({ index, turn, request }: Thinking) =>
  [...index.phrasesOf.keys()]
    .filter(skill => !turn.skills.includes(skill))
    .map(skill => skill.refuses?.(request.text.trim()))
    .find(Boolean)

const APPROVES_WHAT =
  'I’m not sure what is to be approved. Ask me again with that, such as “Who approves my leave?”'
