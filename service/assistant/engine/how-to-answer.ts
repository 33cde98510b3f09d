import type { Skill } from '../../kernel/skill'
import { JOINED_ENDING } from '../../people'
import { askedNext } from './after-answer/asked-next'
import { placeOfSome } from './after-answer/follow-up'
import { isJustBefore } from './after-answer/how-it-stands'
import { lastSkill } from './after-answer/last-used'
import { isOfLast } from './after-answer/still-about'
import { ASK_IN_FULL, MESSAGE_STAYS } from './asked-back'
import type { Heard } from './cards/answer-to-cards'
import { ASKS_ANEW, askedAnew, CANT_CORRECT, decidedAnew, UNDO, wasNotCorrected } from './cards/corrections'
import { justOnCards } from './cards/overruled'
import { isCorrection } from './cards/what-is-right'
import { changes } from './changes'
import { type Piece, type Use, WHOM_TO_ASK } from './engine'
import { isOnlyNearest, isOnlyOwn } from './how-sure'
import { isSupported, likelySkillsFor } from './learned'
import { alsoMeant } from './left-out'
import { goesOnWriting, isWritingWaiting } from './messages/said-as-well'
import { doneToNamed } from './names/about-named'
import { withKnownNames } from './names/called-by-name'
import { isOfNobodyKnown, WHOM_MEANT } from './names/nobody-known'
import { isAboutMe, isForAnother } from './names/whose'
import { isCalledWorkAlone, workAskedAfter } from './names/work-asked'
import { writtenOnWork } from './names/written-on-work'
import { isOrder, isWish } from './reading/is-wish'
import { asFor } from './reading/match-skill'
import { withPart } from './reading/narrowed'
import type { Request } from './reading/read-request'
import { asks, comparable, saysMuch, type Word, wordsOf } from './reading/read-words'
import { kindNamed } from './reading/skill-index'
import { asksFirst, slotsOf, toUse } from './reading/slots-of'
import { isAmong } from './reading/spans'
import { isAskedSo } from './reading/way-of-asking'
import type { Thinking } from './thinking'
import { notOfExcepted } from './twists'
import { isNotOurs, otherwise, shown, TAKES_IT_SO } from './unsure'
import { whichOf } from './which-of-both'

interface Found {
  uses: Use[]
  /** the same before anybody was left out */
  answers: Use[]
  /** by a name */
  isFound: boolean
}

/** Says it as sure as it is: does it, shows the nearest, asks which of two is meant, or owns that it didn't understand. */
export async function* answerAsSure(
  thinking: Thinking,
  { asked, waits }: Heard,
  { uses, answers, isFound }: Found,
): AsyncGenerator<Piece> {
  const { turn } = thinking
  // the skill that told the last answer knows what goes on with it
  const isNext = askedNext(thinking).length > 0
  const isSure = isFound || isNext
  const both = uses.length ? !isSure && alsoMeant(thinking, uses) : bothLikely(thinking)
  // "She was late 3 times, write her a warning" asks for no list of who was late
  const whole = both && !uses.length ? both.flatMap(skill => wholeUse(thinking, skill) ?? []) : []
  // "who works at reception?" (not understood), "her number?": nobody's own, whichever of both is meant
  if (whole.some(use => isOfNobodyKnown(thinking, [use]))) return yield { text: WHOM_MEANT }
  const each = whole.map(use => notOfExcepted(thinking, use))
  // "how much did Tasnim sell": of both, only one may tell that of her, as of "ফিন্যান্সের মোট বেতন"
  const { people, groups } = thinking.request
  const [ofThem, ...others] = each.filter(({ values }) =>
    [...people, ...groups].some(({ text }) =>
      Object.values(values).some(value => [text, text.replace(JOINED_ENDING, '')].includes(String(value))),
    ),
  )
  // "how much of my tax was deducted?" asks for nobody else's
  const own = isAboutMe(thinking.request)
    ? each.filter(({ skill: name }) =>
        turn.skills.some(skill => skill.name === name && thinking.index.isForAsker(skill)),
      )
    : []
  // "Does Jahanara have an appointment letter?" is told by her papers, and not by where one is written
  const [only, ...more] = each.filter(use =>
    turn.skills.some(skill => skill.name === use.skill && isAskedSo(thinking.index, thinking.request, skill)),
  )
  const isUnclear = !uses.length || isOnlyShown(thinking, uses)
  const isToAsk = !isUnclear && uses.every(({ skill }) => skill === WHOM_TO_ASK)
  const isNearest = !isUnclear && isOnlyNearest(thinking, answers)
  const isAlone =
    !isUnclear &&
    uses.every(use => isOfPapers(turn.skills, use) || !isOfSuch(thinking, use)) &&
    (await isCalledWorkAlone(thinking, uses))
  // “who is responsible for the marker?” is told by the work itself, where there is such; so is “nordhem er jacket kata koto dur”, though it
  // names a project as well
  const isOfWork =
    isToAsk ||
    isNearest ||
    (uses.length
      ? !isUnclear && (isAlone || uses.every(use => isLooselyOfWork(use) && !isOfSuch(thinking, use)))
      : each.some(isLooselyOfWork))
  const after = isOfWork && !isNext ? await workAskedAfter(thinking) : undefined
  const work = isToAsk || after?.isOnlyOne ? after : undefined
  // "no, fever" asks nothing about how leave is asked for
  const isNoAnswer =
    isUnclear ||
    (!thinking.request.isQuestion &&
      !thinking.request.words.some(asks) &&
      uses.every(({ skill: name, insteadOf }) =>
        turn.skills.some(skill => skill.guides && !insteadOf && skill.name === name),
      ))
  const onCards = waits ? justOnCards(turn) : []
  const isWrongThere = (onCards.length > 0 || wasNotCorrected(turn)) && isCorrection(asked.text) && isNoAnswer
  if (isUnclear && !isWrongThere && waits && mayMeanCard(thinking)) {
    const added = goesOnWriting(thinking)
    if (added.length) return yield* added.map(use => ({ use }))
    yield { text: `${isWritingWaiting(thinking) ? MESSAGE_STAYS : CARD_STAYS}\n\n` }
  }
  if (work && !uses.length) yield* shown(thinking, '', work.uses)
  else if (each.length > 1 && !isOnlyShown(thinking, each))
    if (ofThem && !others.length) yield { use: ofThem }
    else if (own[0] && own.length === 1) yield { use: own[0] }
    else if (only && !more.length) yield* shown(thinking, TAKES_IT_SO, [only])
    else yield* shown(thinking, EITHER, each)
  else if (isWrongThere) {
    const anew = askedAnew(turn)
    if (anew) yield* [{ text: ASKS_ANEW }, { use: anew }]
    else yield* [...onCards, { text: CANT_CORRECT }]
  } else if (isUnclear && isCorrection(asked.text) && namesFigure(thinking) && isAfterGuide(thinking))
    // "I spent 850 on a CNG" was only told where that is recorded
    yield { text: NOTHING_RECORDED }
  else if (both) yield whichOf(both)
  else if (!uses.length) yield* otherwise(thinking)
  else if (isOnlyShown(thinking, uses)) {
    const done = await doneToNamed(thinking)
    if (done) yield { use: done }
    else yield* otherwise(thinking)
  } else if (work) yield* shown(thinking, work.isSure ? '' : TAKES_IT_SO, work.uses)
  else if (isOnlyOwn(thinking, answers)) yield { text: thinking.last ? ASK_IN_FULL : WHAT_IT_IS }
  else if (isNearest) {
    const surer = await surelyAsked(thinking, uses)
    yield* surer ? [{ use: surer }] : shown(thinking, TAKES_IT_SO, uses)
  } else {
    const written = await writtenOnWork(thinking, uses)
    if (written) yield* shown(thinking, NOT_IN_CHAT, [written])
    else for (const use of uses) yield { use: withPart(thinking, decidedAnew(thinking, use), uses) }
  }
}

const NOT_IN_CHAT = 'No message in Chat says that. This is the work called so:'

/** A lease that nobody has put there yet may still be somebody's to sign. */
const isOfPapers = (skills: Skill[], use: Use) =>
  skills.some(({ name, module }) => name === use.skill && module === 'documents')

/** Taken for how projects stand, for a filing, or for a wish, it may be one piece of work that they ask after. */
const isLooselyOfWork = ({ skill, values }: Use) =>
  [
    ...['project_standing', 'projects_list', 'project_dates'],
    ...['filing_day', 'item_status', 'item_due'],
  ].includes(skill) &&
  // "which of them are at risk?" says more than a name
  Object.keys(values).every(name => ['project', 'filing', 'item', 'record'].includes(name))

/** "When is the VAT return due?" has the day of the law, though somebody wrote themselves a reminder called so. */
function isOfSuch({ turn, index }: Thinking, { skill, values }: Use) {
  const taken = slotsOf(turn.skills.find(({ name }) => name === skill))
  return taken.some(([name, slot]) => {
    const words = slot.such && values[name] ? wordsOf(comparable(String(values[name]))).filter(saysMuch) : []
    const isSuch = (word: Word) =>
      index.meant(word).some(stem => index.kindsOf.get(stem)?.includes(kindNamed(slot)))
    return words.length > 0 && words.every(isSuch)
  })
}

const namesFigure = ({ asked, request: { days, people } }: Thinking) =>
  days.length > 0 || people.length > 0 || /[\d০-৯]/.test(asked.text)

/** What only told them where they do it themselves */
const isAfterGuide = ({ turn, last }: Thinking) =>
  last?.skill !== UNDO.skill && lastSkill({ turn, last })?.guides === true && isJustBefore(turn, last)

const WHAT_IT_IS = 'I’m not sure what you speak of. Ask me in a whole sentence, with its name.'

const NOTHING_RECORDED =
  'I recorded nothing yet, so there is nothing to correct. Say it right where it is done, as I said above.'

/** "Was I marked late on Sunday?" is in the hours of that day and in what is corrected of it. */
function bothLikely(thinking: Thinking) {
  const { call, turn, index, request } = thinking
  if (isNotOurs(thinking)) return undefined
  const [one, other] = likelySkillsFor(index, request)
  if (!one?.skill || !other?.skill || other.chance < SECOND || one.chance + other.chance < SURELY)
    return undefined
  const both = [one.skill, other.skill]
  const isTold = (skill: Skill) =>
    !changes(call, skill) &&
    !isForAnother(thinking, skill) &&
    isOfLast(thinking, toUse(skill, {})) &&
    (skill.guides || !isWish(index, request))
  return both.every(skill => turn.skills.includes(skill) && isTold(skill)) ? both : undefined
}
const [SECOND, SURELY] = [0.2, 0.8]

/** "What are the milestones, and when?": where what was learned is all but certain of another answer, that comes before the nearest. */
async function surelyAsked(thinking: Thinking, uses: Use[]) {
  const { call, turn, index, request } = thinking
  const [{ skill, chance } = { skill: undefined, chance: 0 }] = likelySkillsFor(index, request)
  // "how much did we spend in January compared to December?" asks more than what was spent
  if (request.days.length + request.people.length + request.groups.length > 1) return undefined
  const isOther = skill && turn.skills.includes(skill) && !uses.some(use => use.skill === skill.name)
  if (!isOther || chance < CERTAIN || changes(call, skill) || skill.guides || isForAnother(thinking, skill))
    return undefined
  const use = wholeUse(thinking, skill)
  return use && isOfLast(thinking, use) ? ((await withKnownNames(thinking, use)) ?? use) : undefined
}
const CERTAIN = 0.95

/** What a skill can look up without asking back for anything. */
function wholeUse({ call, index, request }: Thinking, skill: Skill) {
  const match = isSupported(index, request, skill) ? asFor(call, index, request, skill) : undefined
  return match && !asksFirst(skill, match.values) ? toUse(skill, match.values) : undefined
}

const EITHER = "I'm not sure which of these you mean:"

/** A short text right after a card may be about that. */
const mayMeanCard = ({ turn: { messages }, request }: Thinking) =>
  !request.isQuestion &&
  request.words.length <= SHORT &&
  messages.slice(messages.findLastIndex(({ who }) => who === 'skill')).filter(({ who }) => who === 'person')
    .length === 1
const SHORT = 8

const CARD_STAYS =
  'What waits for your yes stays as it was. If it is wrong, say “no”, and tell me the whole of it again.'

/** Whoever wants something done isn't answered with what there is, unless that says where they do it. */
const isOnlyShown = (thinking: Thinking, uses: Use[]) =>
  (isLastAgain(thinking, uses) ? isOrder(thinking.request) : isWish(thinking.index, thinking.request)) &&
  isOnlyTold(thinking, uses) &&
  // "give me only those from sewing"
  !placeOfSome(thinking.request.text) &&
  !askedNext(thinking).length

/** "How many casual leaves did Rubel take?", "and sick": it has too few words to tell that something is to be done. */
const isLastAgain = ({ last, request }: Thinking, uses: Use[]) =>
  request.words.length <= FEW && uses.length > 0 && uses.every(({ skill }) => skill === last?.skill)
const FEW = 5

const isOnlyTold = ({ call, turn, request }: Thinking, uses: Use[]) =>
  !request.words.some((word, place, words) => asks(word) && !isToWhom(request, words, place)) &&
  turn.skills.some(
    skill => uses.some(use => use.skill === skill.name) && !changes(call, skill) && !skill.guides,
  ) &&
  // "Has anyone called Rokhsana? Give her to Fahim" is answered, and done
  !turn.skills.some(skill => uses.some(use => use.skill === skill.name) && changes(call, skill))

/** "Tasnim ke dao" asks for nobody. */
const isToWhom = ({ people }: Request, words: Word[], place: number) => {
  const [before, word] = words.slice(place - 1, place + 1)
  return before && /^(?:ke|কে)$/.test(word?.typed ?? '') && isAmong(people, before)
}
