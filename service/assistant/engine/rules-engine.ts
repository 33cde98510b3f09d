import { recordOnPage } from '../../../model/assistant/record-on-page'
import type { ReadCall } from '../../kernel/call'
import type { Skill, Slot } from '../../kernel/skill'
import type { Engine, Piece, Said, Turn, Use } from './engine'
import { examplesFor } from './examples'
import { asFor, type Match, matches } from './match-skill'
import { type Request, readRequest } from './read-request'
import { changes } from './read-values'
import { asks, comparable, denies, saysLittle } from './read-words'
import { indexOf, type SkillIndex } from './skill-index'
import { asksForHelp, smallTalk } from './small-talk'

/**
 * Answers without a model: finds the skill that a request means by the words people ask for it with, and passes on what it
 * found. Where it isn't sure it says so; above all it never takes a question for a wish to change something.
 */
export const rulesEngine = (call: ReadCall): Engine => ({
  model: 'rules',
  async *complete(turn) {
    const last = turn.messages.at(-1)
    if (last?.who === 'skill') yield { text: found(turn.messages) }
    if (last?.who === 'person') yield* answer(call, turn, last)
  },
})

/** Whether a text asks for something by itself: then it is no answer to what the assistant wanted to know. */
export function isRequest(call: ReadCall, skills: Skill[], text: string) {
  const asked: Asked = { who: 'person', text }
  return (
    Boolean(smallTalk(text)) ||
    asksForHelp(text) ||
    understand(think(call, { messages: [asked], skills }, asked)).length > 0
  )
}

/** All that came of what was used, one after the other. */
function found(messages: Said[]) {
  const before = messages.findLastIndex(({ who }) => who !== 'skill')
  return [...new Set(messages.slice(before + 1).map(({ text }) => text.trim()))].filter(Boolean).join('\n\n')
}

type Asked = Extract<Said, { who: 'person' }>

async function* answer(call: ReadCall, turn: Turn, asked: Asked): AsyncGenerator<Piece> {
  const talk = smallTalk(asked.text)
  if (talk) return yield { text: talk }
  const { skills } = turn
  if (asksForHelp(asked.text) && !asked.task && skills.length)
    return yield { text: `${WHAT_IT_DOES}\n${examplesFor(skills, { page: asked.page, most: 6 })}` }
  const thinking = think(call, turn, asked)
  const uses = understand(thinking)
  if (uses.length) for (const use of uses) yield { use }
  else yield* otherwise(thinking)
}

const WHAT_IT_DOES =
  'I look things up and make changes for you, with exactly your access. You can ask me, for example:'

interface Thinking {
  call: ReadCall
  turn: Turn
  asked: Asked
  index: SkillIndex
  request: Request
  /** the best first, also those that this person may not have */
  close: Match[]
  last: Use[]
  read(text: string): Request
}

function think(call: ReadCall, turn: Turn, asked: Asked): Thinking {
  const index = indexOf(call.modules.skills)
  const { task, page } = asked
  const record = task ?? (page && recordOnPage(page))
  const last = turn.messages.findLast(said => said.who === 'vexo' && said.uses?.length)
  const uses = last?.who === 'vexo' ? (last.uses ?? []) : []
  const read = (text: string) =>
    readRequest(call, index, { text, record, earlier: personIn(turn.skills, uses) })
  const request = read(wishOf(asked))
  return { call, turn, asked, index, request, close: matches(call, index, request), last: uses, read }
}

/** Of a task that was handed over, its title is no request: "Help me get this done: Approve the accounts". */
const wishOf = ({ text, task }: Asked) =>
  comparable(task && text.endsWith(`: ${task.title}`) ? text.slice(0, -task.title.length - 2) : text)
    .trim()
    .replace(BEFORE_QUESTIONS, '')

const BEFORE_QUESTIONS =
  /^(?:(?:hey|hi|hello|vexo|please|pls|plz)[\s,]+)*(?:i (?:just )?(?:need|want|would like|wanna) (?:to )?know|do (?:you|u) know|(?:(?:can|could|would|will) (?:you|u) )?(?:please )?(?:tell me|let me know)) (?:about )?/i

function personIn(skills: Skill[], uses: Use[]) {
  for (const { skill, values } of uses.toReversed())
    for (const [name, { kind }] of slotsOf(skills.find(one => one.name === skill))) {
      const value = values[name]
      if (kind === 'person' && typeof value === 'string' && value !== 'me') return value
    }
  return undefined
}

const slotsOf = (skill?: Skill) => Object.entries<Slot>(skill?.takes ?? {})

/** What to use for a request; nothing where it isn't certain. */
function understand(thinking: Thinking): Use[] {
  const known = heard(thinking)
  const best = meant(thinking, thinking.close)
  // somebody may ask for one thing in just the words that another also takes for its own
  const isOther = best && best.score > WORD_FOR_WORD && best.skill !== known?.skill
  const whole = isOther ? best : (known ?? best)
  if (whole) return [toUse(whole.skill, whole.values)]
  for (const read of [forEach, oneAfterTheOther, followUp]) {
    const uses = read(thinking)
    if (uses.length) return uses
  }
  return []
}

const toUse = (skill: Skill, values: Record<string, unknown>): Use => ({
  id: skill.name,
  skill: skill.name,
  values,
})

/** A skill that knows its own form of request. */
function heard({ call, turn, request }: Thinking) {
  for (const skill of turn.skills) {
    const values = skill.hears?.(request.text)
    const isAsked = request.isQuestion || request.words.some(asks)
    if (values && !(isAsked && changes(call, skill))) return { skill, values }
  }
  return undefined
}

const WORD_FOR_WORD = 0.95

/** Two that fit nearly alike leave it open, where one of them changes something. */
const NEARLY = 0.05

function meant({ call, turn }: Pick<Thinking, 'call' | 'turn'>, close: Match[]) {
  const sure = close.filter(({ isSure }) => isSure)
  const isFor = ({ skill }: Match) => turn.skills.includes(skill)
  const [best, next] = sure
  if (!best) return undefined
  // of two that fit alike, such as for a team and for everybody, the one that they may have
  if (!isFor(best))
    return sure.find(one => isFor(one) && best.score - one.score < NEARLY && !changes(call, one.skill))
  const isOpen =
    next && best.score - next.score < NEARLY && [best, next].some(({ skill }) => changes(call, skill))
  return isOpen ? undefined : best
}

const MOST_PEOPLE = 5

/** "How much leave do Karim and Rahim have?" is looked up for each of them. */
function forEach(thinking: Thinking): Use[] {
  const { call, index, request } = thinking
  const { people, words } = request
  if (people.length < 2 || people.length > MOST_PEOPLE) return []
  const each = people.map(person => {
    const others = people.filter(other => other !== person)
    const about = words.filter(({ at }) => !others.some(other => other.at <= at && at < other.end))
    return meant(thinking, matches(call, index, { ...request, people: [person], words: about }))
  })
  const [first] = each
  return first && !changes(call, first.skill) && each.every(one => one?.skill === first.skill)
    ? each.flatMap(one => (one ? toUse(one.skill, one.values) : []))
    : []
}

const BETWEEN = /\s*(?:[;.?!\n]+|,)\s*(?:(?:and|also|then)\s+)?|\s+(?:and|also|then|plus|আর|এবং|ar|ebong)\s+/i
const MOST_WISHES = 4

/** "Who is off and what is due this week" */
function oneAfterTheOther(thinking: Thinking): Use[] {
  const { call, index, request, read } = thinking
  const parts = request.text.split(BETWEEN).filter(part => part.trim())
  if (parts.length < 2 || parts.length > MOST_WISHES) return []
  const each = parts.map(part => {
    const one = read(part)
    return meant(thinking, matches(call, index, { ...one, isQuestion: one.isQuestion || request.isQuestion }))
  })
  const sure = each.filter(one => one !== undefined)
  if (sure.length < parts.length) return []
  // days at the end are those of all
  const days = read(parts.at(-1) ?? '').days[0]?.text
  return sure.map(({ skill, values }) => {
    const slot = slotsOf(skill).find(([, { kind }]) => kind === 'days')?.[0]
    return toUse(skill, { ...(days && slot && { [slot]: days }), ...values })
  })
}

/** What may stay unexplained of a request. */
const ALMOST_NOTHING = 0.3
/** "What about sick leave?" is told by the whole list, though it knows no "sick". */
const ONE_WORD = 0.9

const GOES_ON = /^(?:(?:ok|so)[\s,]+)*(?:and|what about|how about|wat about|hw about|also|ar|আর)\b/i

/** "And next week?", "what about Karim": the last again, with what is new. */
function followUp({ call, turn, last, request, index }: Thinking): Use[] {
  const before = last.at(-1)
  const skill = turn.skills.find(({ name }) => name === before?.skill)
  if (!before || !skill || (changes(call, skill) && (request.isQuestion || /\?\s*$/.test(request.text))))
    return []
  const anew = asFor(call, index, request, skill)
  if (!anew) return []
  const whose = slotsOf(skill).find(([, { kind }]) => kind === 'person')?.[0]
  if (whose && request.words.at(-1)?.typed === 'me') anew.values[whose] ??= 'me'
  const isNew = Object.keys(anew.values).length > 0
  const isAboutIt = request.words.some(
    word => !saysLittle(word) && !asks(word) && index.wordsOf.get(skill)?.has(word.stem),
  )
  const goesOn = GOES_ON.test(request.text) || request.words.length < 4
  const fits =
    anew.misses < ALMOST_NOTHING ? isNew : isAboutIt && !changes(call, skill) && anew.misses < ONE_WORD
  return goesOn && fits ? [toUse(skill, { ...before.values, ...anew.values })] : []
}

/** Where it isn't sure what is meant: why it does nothing, what it found by the words, or what it can help with. */
async function* otherwise(thinking: Thinking): AsyncGenerator<Piece> {
  const { call, turn, close, asked } = thinking
  const [best] = close
  const isFor = (skill: Skill) => turn.skills.includes(skill)
  if (best?.isSure && !isFor(best.skill))
    return yield {
      text: "You don't have access to that, so I can't do it for you. Ask an owner if you need it.",
    }

  const near = close.filter(({ skill, score }) => isFor(skill) && score > 0.4).map(({ skill }) => skill)
  const examples = examplesFor(turn.skills, { page: asked.page, near })
  if (
    best &&
    isFor(best.skill) &&
    best.score > 0.6 &&
    best.misses < ALMOST_NOTHING &&
    !thinking.request.words.some(asks) &&
    changes(call, best.skill)
  )
    return yield {
      text: `I changed nothing, as I'm not sure that you want me to. Tell me what to do in a few words, for example:\n${examplesFor([best.skill], {}) || examples}`,
    }
  const isEmpty = thinking.request.words.every(word => saysLittle(word) || denies(word))
  const words = isEmpty ? undefined : await wordsThatFind(thinking)
  if (words) {
    yield { text: `I'm not sure what you mean. This is what I found for “${words}”:` }
    yield { use: { id: 'find', skill: 'find', values: { words } } }
  } else
    yield {
      text: examples
        ? `${isEmpty ? 'Tell me what you want to know or have done' : "I'm not sure what you mean. Here you can ask me"}, for example:\n${examples}`
        : "I'm not sure what you mean, and there is nothing that I can look up for you yet.",
    }
}

/** Longer texts find nothing: every word has to be in one record. */
const MOST_SEARCHED = 5

async function wordsThatFind({ call, turn, request, index }: Thinking) {
  if (!turn.skills.some(({ name }) => name === 'find')) return undefined
  const telling = request.words.filter(
    word =>
      !saysLittle(word) &&
      !asks(word) &&
      !denies(word) &&
      !request.days.some(({ at, end }) => at <= word.at && word.at < end),
  )
  const rare = telling.filter(word => !index.meant(word).length)
  const people = request.words.filter(({ at }) => request.people.some(one => one.at <= at && at < one.end))
  for (const words of [telling, rare, people]) {
    if (!words.length || words.length > MOST_SEARCHED) continue
    const text = words.map(({ typed }) => typed).join(' ')
    if ((await call.ask('search.all', text, { limit: 1 })).groups.length) return text
  }
  return undefined
}
