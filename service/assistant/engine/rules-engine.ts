import { lowerFirst } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import type { Skill } from '../../kernel/skill'
import { aboutCalledByName, aboutStranger, withKnownNames } from './called-by-name'
import { changes } from './changes'
import { stemsIn } from './choices'
import { type Engine, type Piece, type Said, type Turn, type Use, WAITS } from './engine'
import { examplesFor } from './examples'
import { GOES_ON } from './follow-up'
import { inOtherWords, isAnotherTime, isOfOthers, isPlainWish, namesStranger } from './in-other-words'
import { isKnownWord, isSupported, likelySkillsFor, wantsItDone } from './learned'
import { alsoMeant, isTurnedAround, withLeftOut, withoutStrays } from './left-out'
import { ALMOST_NOTHING, asFor, type Match } from './match-skill'
import { ownManager } from './people-named'
import { BETWEEN } from './question-alone'
import type { Request } from './read-request'
import { asks, denies, meansOther, saysLittle, saysMuch, type Word } from './read-words'
import { asksForHelp, isOfTheWorld, smallTalk, toCard } from './small-talk'
import { inSpan, isAmong } from './spans'
import { type Asked, slotsOf, type Thinking, think, toUse } from './thinking'
import { usesForEach } from './two-questions'
import { isInOwnWords, understand } from './understand'
import { isAskedSo } from './way-of-asking'
import { chosenOf, whichOf, withoutWhich } from './which-of-both'
import { tellsToChange } from './wishes'

/**
 * Answers without a model: finds the skill that a request means by the words people ask for it with, and passes on what it
 * found. Where it isn't sure it says so; above all it never takes a question for a wish to change something.
 */
export const rulesEngine = (call: ReadCall): Engine => ({
  model: 'rules',
  mayMisread: true,
  async *complete(turn) {
    const last = turn.messages.at(-1)
    if (last?.who === 'skill') yield { text: withLeftOut(call, turn, found(turn.messages)) }
    if (last?.who === 'person') yield* answer(call, turn, last)
  },
})

/** All that came of what was used, one after the other. */
function found(messages: Said[]) {
  const before = messages.findLastIndex(({ who }) => who !== 'skill')
  return [...new Set(messages.slice(before + 1).map(({ text }) => text.trim()))].filter(Boolean).join('\n\n')
}

async function* answer(call: ReadCall, turn: Turn, said: Asked): AsyncGenerator<Piece> {
  const asked = withoutWhich(said)
  const waits = turn.messages.findLast(({ who }) => who === 'skill')?.text.endsWith(WAITS)
  const talk = (waits && toCard(asked.text)) || smallTalk(asked.text)
  if (talk) return yield { text: talk }
  const { skills } = turn
  const chosen = chosenOf(call, turn, said)
  if (chosen) return yield { use: (await withKnownNames(chosen.thinking, chosen.use)) ?? chosen.use }
  if (asksForHelp(asked.text) && !asked.task && skills.length)
    return yield { text: `${WHAT_IT_DOES}\n${examplesFor(skills, { page: asked.page, most: 6 })}` }
  const thinking = think(call, turn, asked)
  const { uses: whole, isFound } = await usesFor(thinking)
  const uses = await usesForEach(thinking, whole, usesFor)
  const both = uses.length ? !isFound && alsoMeant(thinking, uses) : bothLikely(thinking)
  const each = both && !uses.length ? both.flatMap(skill => wholeUse(thinking, skill) ?? []) : []
  if (each.length > 1) yield* shown(thinking, EITHER, each)
  else if (both) yield whichOf(both)
  else if (!uses.length || isOnlyShown(thinking, uses)) yield* otherwise(thinking)
  else for (const use of uses) yield { use }
}

async function usesFor(thinking: Thinking) {
  const known = understand(thinking)
  const meant = known.length || isNotOurs(thinking) ? known : await inOwnWords(thinking)
  const named = await Promise.all(
    meant.map(async use => (await aboutStranger(thinking, use)) ?? withKnownNames(thinking, use)),
  )
  const uses = withoutStrays(
    thinking,
    named.filter(use => use !== undefined),
  )
  // what was found by a name is about that
  return { uses, isFound: uses.some(use => !meant.some(({ skill }) => skill === use.skill)) }
}

/** "Was I marked late on Sunday?" is in the hours of that day and in what is corrected of it. */
function bothLikely(thinking: Thinking) {
  const { call, turn, index, request } = thinking
  if (isNotOurs(thinking)) return undefined
  const [one, other] = likelySkillsFor(index, request)
  if (!one?.skill || !other?.skill || other.chance < SECOND || one.chance + other.chance < SURELY)
    return undefined
  const both = [one.skill, other.skill]
  return both.every(skill => turn.skills.includes(skill) && !changes(call, skill)) ? both : undefined
}
const SECOND = 0.2

/** What a skill can look up without asking back for anything. */
function wholeUse({ call, index, request }: Thinking, skill: Skill) {
  const match = isSupported(index, request, skill) ? asFor(call, index, request, skill) : undefined
  const isWhole = slotsOf(skill).every(([name, { question }]) => !question || match?.values[name])
  return match && isWhole ? toUse(skill, match.values) : undefined
}

async function* shown(thinking: Thinking, text: string, uses: Use[]): AsyncGenerator<Piece> {
  yield { text }
  for (const use of uses) yield { use: (await withKnownNames(thinking, use)) ?? use }
}

const EITHER = "I'm not sure which of these you mean:"

/** Whoever wants something done isn't answered with what there is, unless that says where they do it. */
const isOnlyShown = ({ call, turn, index, request }: Thinking, uses: Use[]) =>
  isWish(index, request) &&
  !request.words.some((word, place, words) => asks(word) && !isToWhom(request, words, place)) &&
  turn.skills.some(
    skill => uses.some(use => use.skill === skill.name) && !changes(call, skill) && !skill.guides,
  )

/** "She was late 3 times, write her a warning" */
const isWish = (index: Thinking['index'], request: Request) =>
  request.text.split(BETWEEN).some(text => tellsToChange({ text })) || wantsItDone(index, request)

/** "Tasnim ke dao" asks for nobody. */
const isToWhom = ({ people }: Request, words: Word[], place: number) => {
  const [before, word] = words.slice(place - 1, place + 1)
  return before && /^(?:ke|কে)$/.test(word?.typed ?? '') && isAmong(people, before)
}

async function inOwnWords(thinking: Thinking) {
  // a word that nobody asks for anything with may be a name: then it is about that
  const named = thinking.request.words.slice(0, MOST_READ).some(word => mayBeName(thinking, word))
    ? await aboutCalledByName(thinking)
    : []
  if (named.length) return named
  const alike = inOtherWords(thinking)
  return alike.length ? alike : aboutCalledByName(thinking)
}

/** A name stands near the beginning of what somebody asks. */
const MOST_READ = 60

const mayBeName = ({ index, request }: Thinking, word: Word) =>
  word.typed.length > 3 && !saysLittle(word) && !inSpan(request, word) && !isKnownWord(index, word)

const WHAT_IT_DOES =
  'I look things up and make changes for you, with exactly your access. You can ask me, for example:'

/** Where it isn't sure what is meant: why it does nothing, what it found by the words, or what it can help with. */
async function* otherwise(thinking: Thinking): AsyncGenerator<Piece> {
  const { turn, close, asked, request, index } = thinking
  const [best] = close
  const [likeliest] = likelySkillsFor(index, request)
  const near = nearest(thinking)
  if (isNotOurs(thinking))
    return yield { text: `${ONLY_THE_COMPANY}\n${examplesFor(turn.skills, { page: asked.page, most: 2 })}` }
  const closed = closedTo(thinking)
  if (closed) {
    yield {
      text: `If you mean to ${lowerFirst(closed.title)}, that isn't open to you: ask an owner if you need it.`,
    }
    if (near.length) yield whichOf(near)
    return
  }
  if (best && turn.skills.includes(best.skill) && isNearlyWish(thinking, best)) {
    const how = examplesFor([best.skill], {}) || examplesFor(turn.skills, { page: asked.page, near })
    return yield {
      text: `I changed nothing, as I'm not sure that you want me to. Tell me what to do in a few words, for example:\n${how}`,
    }
  }
  const page = pageCalled(thinking)
  if (page) return yield { use: { id: 'open_page', skill: 'open_page', values: { page } } }
  const tellsNothing = request.words.every(word => !saysMuch(word))
  const isNamed = request.words.every(word => saysLittle(word) || denies(word) || inSpan(request, word))
  const isLikely = near.some(skill => skill === likeliest?.skill) && (likeliest?.chance ?? 0) > HALF
  const isSearched = !tellsNothing && (isNamed || !isLikely) && !GOES_ON.test(request.text)
  const words = isSearched ? await wordsThatFind(thinking) : undefined
  const why = whyNothing(thinking)
  const whom = near.length ? undefined : whoMayKnow(thinking)
  // "Can I swap my shift with Ripon?" isn't answered by who Ripon is
  if (words && !(whom && request.people.length)) {
    yield { text: `${why} This is what I found for “${words}”:` }
    return yield { use: { id: 'find', skill: 'find', values: { words } } }
  }
  const guessed = tellsNothing ? undefined : likelyMeant(thinking, near)
  if (guessed) return yield* shown(thinking, guessed.isGuess ? CAN_DO_IT : TAKES_IT_SO, [guessed])
  if (whom) {
    yield { text: why === NOT_UNDERSTOOD ? CANT_TELL : why }
    return yield { use: whom }
  }
  if (near.length && !tellsNothing) {
    const [first] = near
    const isOffered =
      first && first === likeliest?.skill && likeliest.chance > SURELY && changes(thinking.call, first)
    yield { text: isOffered ? CAN_DO_IT : why }
    return yield whichOf(isOffered ? [first] : near)
  }
  const begin = tellsNothing ? 'Tell me what you want to know or have done' : `${why} Here you can ask me`
  const examples = examplesFor(turn.skills, { page: asked.page, near })
  yield {
    text: examples
      ? `${begin}, for example:\n${examples}`
      : "I'm not sure what you mean, and there is nothing that I can look up for you yet.",
  }
}

/**
 * To look something up costs nobody anything, and what is prepared waits for a yes: where only one thing is likely, it is begun
 * rather than offered.
 */
function likelyMeant(thinking: Thinking, near: Skill[]): Use | undefined {
  const { call, index, request } = thinking
  const [likeliest] = likelySkillsFor(index, request)
  const skill = likeliest?.skill
  if (!skill || near[0] !== skill || !isSupported(index, request, skill)) return undefined
  const isChange = changes(call, skill)
  if (likeliest.chance < (isChange || near.length > 1 ? SURELY : HALF)) return undefined
  const match = asFor(call, index, request, skill)
  if (!match || match.isOfAll) return undefined
  const use = toUse(skill, match.values)
  if (isChange) {
    const isPlain = isPlainWish(index, request, match) && !isOfOthers(index, request, match)
    return isPlain && !isInOwnWords(match) ? { ...use, isGuess: true } : undefined
  }
  // on which page bills are kept holds for whatever bill
  if (skill.guides)
    return isAskedSo(index, request, skill) || !isOfOthers(index, request, match) ? use : undefined
  const { days } = request
  const isLater = days.length > 0 && days.every(day => isAnotherTime(match, day))
  // "How much bonus does Lipi get?" isn't answered by one's own
  const isHers = index.isForAsker(skill) && request.people.length > 0
  const isOther = isLater || isHers || namesStranger(index, request, match)
  return isOther || isWish(index, request) || isTurnedAround(thinking, skill) ? undefined : use
}

const TAKES_IT_SO = "I'm not sure that I understand you. This is the nearest that I know:"

/** What isn't kept here somebody knows: "Who has the key of the store?" is for the office. */
function whoMayKnow({ call, turn, index, request }: Thinking): Use | undefined {
  const skill = turn.skills.find(({ name }) => name === 'whom_to_ask')
  const isOfWork = request.words.some(
    word => saysMuch(word) && !inSpan(request, word) && isKnownWord(index, word),
  )
  const wants = request.isQuestion || request.words.some(asks) || isWish(index, request)
  if (!skill || !isOfWork || !wants || TO_VEXO.test(request.text)) return undefined
  const { topic } = asFor(call, index, request, skill)?.values ?? {}
  return topic || ownManager(call) ? toUse(skill, topic ? { topic } : {}) : undefined
}

const TO_VEXO = /(?<![\p{L}\p{M}])(?:tumi|tomar|তুমি|তোমার|are you|do you)(?![\p{L}\p{M}])/iu

/** What they seem to mean and may not have. It may be taken for that by mistake, so nobody is told that they can't do the thing itself. */
function closedTo({ turn, close, index, request }: Thinking) {
  const [best] = close
  const [likeliest] = likelySkillsFor(index, request)
  const isMeant = best?.isSure && likeliest?.skill === best.skill && !isInOwnWords(best)
  const skill = isMeant || (likeliest && likeliest.chance > BEYOND_DOUBT) ? likeliest?.skill : undefined
  return skill && !turn.skills.includes(skill) ? skill : undefined
}

/** What this person may have and may have meant, the likeliest first. */
function nearest({ turn, close, index, request }: Thinking) {
  const likely = likelySkillsFor(index, request)
  // most of what nothing here can tell has words of something else
  if (likely[0] && !likely[0].skill && likely[0].chance > MOSTLY) return []
  const near = [
    ...likely.flatMap(({ skill, chance }) => (skill && chance > MAYBE ? skill : [])),
    ...close.flatMap(({ skill, score, chance }) => (score > NEAR && chance > HARDLY ? skill : [])),
  ]
  return [...new Set(near)]
    .filter(skill => turn.skills.includes(skill) && !ANYTHING.has(skill.name))
    .filter(skill => isSupported(index, request, skill, FAIRLY))
    .slice(0, MOST_OFFERED)
}

const [MOST_OFFERED, MOSTLY] = [3, 0.5]
/** What hardly anything speaks for is no choice. */
const FAIRLY = 0.8
/** These fit whatever people type. */
const ANYTHING = new Set(['find', 'open_page', 'about_record'])

/** "Who pays my rickshaw fare?" has words of the world, and is asked of the company. */
function isNotOurs({ asked, index, request }: Thinking) {
  const [likeliest] = likelySkillsFor(index, request)
  return isOfTheWorld(asked.text) && !(likeliest?.skill?.guides && likeliest.chance > SURELY)
}

/** Much of what people ask or want is nothing that anything here is for, and that is said. */
function whyNothing({ index, request }: Thinking) {
  if (tellsToChange(request)) return DOES_NOTHING
  const [likeliest] = likelySkillsFor(index, request)
  if (!likeliest || likeliest.skill || likeliest.chance < SURELY)
    return wantsItDone(index, request) ? DOES_NOTHING : NOT_UNDERSTOOD
  return request.isQuestion || request.words.some(asks) ? CANT_TELL : "I can't help with that."
}

const [HALF, SURELY, BEYOND_DOUBT] = [0.5, 0.8, 0.9]

/** "Where do I ask for a certificate?" */
const CAN_DO_IT = 'I can do that for you.'

const NOT_UNDERSTOOD = "I'm not sure what you mean."
const CANT_TELL = "I can't tell you that."
const DOES_NOTHING = "I changed nothing, as I don't know how to do that for you."

const ONLY_THE_COMPANY = "I can't help with that: I only know what is in VexoKX. You can ask me, for example:"

/** "Payroll", and nothing more, is a page. */
function pageCalled({ turn, request }: Thinking) {
  const open = turn.skills.find(({ name }) => name === 'open_page')
  const pages = Object.entries<string[]>(open?.takes.page.options ?? {})
  return pages.find(([, names]) => names.some(name => stemsIn(name) === request.stems))?.[0]
}

/** From there on a skill may be what was meant, by what people say and by its words; those alone tell little. */
const [MAYBE, HARDLY, NEAR] = [0.1, 0.03, 0.4]

/** "Can I get Friday off?" may be a question or a wish. */
const isNearlyWish = ({ call, request }: Thinking, { skill, score, misses }: Match) =>
  changes(call, skill) &&
  score > 1.5 * NEAR &&
  misses < ALMOST_NOTHING &&
  !request.isQuestion &&
  !request.words.some(asks)

/** Longer texts find nothing: every word has to be in one record. */
const MOST_SEARCHED = 5

async function wordsThatFind({ call, turn, request, index }: Thinking) {
  if (!turn.skills.some(({ name }) => name === 'find')) return undefined
  const telling = request.words.filter(
    word =>
      word.typed.length > 1 &&
      ![saysLittle, asks, denies, meansOther].some(is => is(word)) &&
      !isAmong(request.days, word),
  )
  const rare = telling.filter(word => !index.meant(word).length)
  const people = request.words.filter(word => isAmong(request.people, word) && !meansOther(word))
  for (const words of [telling, rare, people]) {
    if (!words.length || words.length > MOST_SEARCHED) continue
    const text = words.map(({ typed }) => typed).join(' ')
    if ((await call.ask('search.all', text.slice(0, 200), { limit: 1 })).groups.length) return text
  }
  return undefined
}
