import type { VexoQuestion } from '../../../model/assistant/conversation'
import type { VexoRunRequest } from '../../../model/assistant/streams'
import { joinNames } from '../../../model/names'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { Unclear } from '../../kernel/skill'
import {
  alsoSaid,
  answerIn,
  isInOwnWords,
  isPlainAnswer,
  isSeveralPeople,
  meantAs,
  onlyWhom,
  pickedOf,
  saysWhen,
} from '../engine/cards/read-answer'
import { rightIn } from '../engine/cards/what-is-right'
import { changes } from '../engine/changes'
import { withMonthNamed } from '../engine/days/days-put-right'
import { goingOnWith, isOfMonth } from '../engine/days/of-month-asked'
import type { Said, Use } from '../engine/engine'
import { halfOfOne } from '../engine/leave/half-of-one'
import { isToldSomebody } from '../engine/messages/not-for'
import { placeIn } from '../engine/names/item-named'
import { isQuestion } from '../engine/reading/read-request'
import { readValues } from '../engine/reading/read-values'
import { comparable, wordsOf } from '../engine/reading/read-words'
import { slotsOf } from '../engine/reading/slots-of'
import { isTime } from '../engine/reading/spans'
import { writtenSo } from '../engine/reading/written-so'
import { isOnlyYes } from '../engine/small-talk'
import { Messages, type PendingUse } from '../records'
import { answeredLater } from './left-open'
import type { Run } from './run'

/** Not many can follow a question that is still to be answered. */
const MOST_LATER = 20

/** Takes in what the person answered, once, and gives it to what waited for it. */
export function takeAnswers(
  call: ChangeCall,
  thread: string,
  { id, answers }: NonNullable<VexoRunRequest['answer']>,
  { text: typed, values: also, isPart }: NonNullable<Run['typedAnswer']> = { values: {} },
) {
  const messages = call.records(Messages).find({ thread }, { by: 'at', down: true, limit: MOST_LATER })
  for (const message of messages) {
    if (message.who !== 'vexo' || message.body.ask?.id !== id) continue
    const { body, pending = [], from } = message
    const { questions, answered } = message.body.ask
    if (answered) refuse('This was answered already.', 'conflict')

    const given = questions.map((question, place) => {
      const answer = answers[place]?.answer.trim() ?? ''
      // what they typed for one question leaves the others open
      const open = isPart ? '' : recommended(question, pending.length > 0)
      return {
        question: question.question,
        answer: answer || (isPart ? ASKED_AGAIN : OPEN),
        meant: plainLabel(answer || open),
      }
    })
    const ask = { id, questions, answered: given.map(({ question, answer }) => ({ question, answer })) }
    const uses = filled(
      pending,
      given.map(({ meant }) => meant),
      also,
    )
    call.records(Messages).change(message.id, { body: { ...body, ask } })
    // what is asked second began in an earlier message
    for (const { id, said } of messages)
      if (
        said?.some(one => one.who === 'vexo' && one.uses?.some(use => uses.some(({ id }) => id === use.id)))
      )
        call.records(Messages).change(id, { said: withFilled(said, uses) })
    const told = given.flatMap(({ answer }) => (answer === ASKED_AGAIN ? [] : answer)).join(' · ')
    // what they had typed before was no answer
    const [before, toDo] = questions[0]?.options ?? []
    if (before && toDo?.label === TO_DO && given[0]?.meant === TO_DO)
      return { told, meant: before.label, from, pending: [] }
    return {
      /** as the conversation shows it */
      told,
      meant: given.map(({ question, meant }) => `${question} ${typed ?? meant}`).join('\n'),
      from,
      pending: uses,
      ...(!isPart && given.some(({ meant }) => !meant) && { isLeftToUs: true }),
    }
  }
  return refuse('These questions are too old to answer. Ask again.')
}

/** What somebody types instead of picking answers the one question before it, where its words fit. */
export async function asAnswer(run: Run, request: VexoRunRequest): Promise<VexoRunRequest> {
  const { call, skills } = run
  const { text: said, answer: sent, thread, ...rest } = request
  const latest = thread && (said || sent) ? lastAsking(call, thread) : undefined
  const last = latest ?? (thread && said ? await answeredLater(run, thread, said) : undefined)
  const other = thread && said && otherPicked(call, thread, said)
  if (other) return { ...request, text: other }
  if (last?.who !== 'vexo' || !last.body.ask || last.body.ask.answered) return request
  const { id, questions } = last.body.ask
  const [question, ...others] = questions
  const text = said ?? sent?.answers[0]?.answer.trim()
  if (!question || !text || (sent && sent.id !== id)) return request
  if (others.length) {
    if (sent || QUESTION.test(text)) return request
    const answers = answersToEach(questions, text) ?? inOwnWordsToOne(run, questions, last.pending, text)
    if (!answers) return request
    if (answers.some(Boolean)) {
      run.isGuessed = questions.some(({ options }, place) => answers[place] && !options.length)
      run.typedAnswer = { values: {}, isPart: true }
      return { ...rest, thread, answer: { id, answers: answers.map(answer => ({ answer })) } }
    }
    run.unclear.push(...(last.pending ?? []))
    run.questions.push(...questions)
    run.askedAgain = FITS_SEVERAL
    run.task ??= last.from?.task
    return { ...rest, thread, text }
  }
  const [only] = last.pending ?? []
  const skill = skills.find(({ name }) => name === only?.use.skill)
  // "Sunday and Monday off" (which kind?), "oh wait, Monday only till lunch" changes what is asked for
  if (only && halfOfOne(call, skills, text, only.use)) return request
  const isOwn = only && skill && isInOwnWords(call, skill, only.slot, question)
  const askedOnceMore = () => {
    run.unclear.push(...(last.pending ?? []).map(one => ({ ...one, question: 0 })))
    run.questions.push(question)
    run.task ??= last.from?.task
    return { ...rest, thread, text }
  }
  // a mere yes is no reason, no message and none of several things
  if (only && isOnlyYes(text) && !pickedOf(question, text).length) return askedOnceMore()
  // "Of what?", "Priya ke": that is whom, and nothing for anybody to read
  const whom = isOwn && onlyWhom(call, skill, text)
  const isForEach =
    skill?.takes[only?.slot ?? '']?.kind === 'person' &&
    !question.options.length &&
    isSeveralPeople(call, skill, text)
  if (whom || isForEach) return { ...rest, thread, text: `no, ${whom || text}` }
  if (isOwn) {
    const meant = meantAs(call, skills, text, question, only.use)
    if (meant === 'either') {
      run.unclear.push(...(last.pending ?? []).map(one => ({ ...one, question: 0 })))
      run.questions.push(whetherAnswer(text))
      run.task ??= last.from?.task
    }
    if (meant !== 'answer') return { ...rest, thread, text }
  }
  if (sent || (!isOwn && QUESTION.test(text))) return request
  const answered = (answer: string) => ({ ...rest, thread, answer: { id, answers: [{ answer }] } })
  // whoever says it again wants it done
  const [typed, toDo] = question.options
  if (toDo?.label === TO_DO && typed?.label === text) return answered(TO_DO)
  if (!only) {
    const [picked, ...more] = pickedOf(question, text)
    return picked && !more.length ? answered(picked.label) : request
  }
  if (!skill || !last.from) return request
  const all = thread && BOTH.test(comparable(text).trim()) && ofAllOffered(call, thread, question, only)
  if (all) return { ...rest, thread, text: all }
  // "how do i renew the licence" and "take bolo …" don't name what is looked up
  const isOther = isQuestion(text, wordsOf(comparable(text))) || isToldSomebody(text)
  if (!changes(call, skill) && !question.options.length && isOther) return request
  const isWhom = skill.takes[only.slot]?.kind === 'person' && !question.options.length
  const answerTo = (said: string) =>
    (isWhom && onlyWhom(call, skill, said)) || answerIn(call, skills, said, question, only.use, only.slot)
  const isDays = isTime(skill.takes[only.slot]?.kind ?? 'text') && !question.options.length
  // "Which 2 days next week?", "Sunday and Monday, casual"
  const [days = '', ...besides] = isDays ? text.split(/\s*,\s*/) : []
  const more = besides.join(', ')
  // "Sunday, Tuesday" are both days
  const beside = saysWhen(call, skill, more) ? '' : more
  const answer = isOwn ? withoutOrder(text) : answerTo(beside ? days : text)
  if (!answer) return request
  const isForOne = last.pending?.length === 1
  const [when = ''] = slotsOf(skill).find(([, { kind }]) => isTime(kind)) ?? []
  const also = alsoSaid(call, skill, beside || withMonthNamed(call, text, only.use.values[when]), {
    question,
    slot: only.slot,
    isForOne,
    isBeside: Boolean(beside),
  })
  try {
    await readValues(
      call,
      skill,
      { ...only.use.values, ...also, [only.slot]: goingOnWith(only.begun, answer) },
      last.from,
    )
  } catch (error) {
    // what they said is understood where only something else is missing
    if (!(error instanceof Unclear) || error.slot === only.slot)
      // "Which days in March?", "Sunday": that is none of them yet
      return isOfMonth(only.begun) && isPlainAnswer(call, skills, text, question, only)
        ? askedOnceMore()
        : request
  }
  run.isGuessed = !question.options.length
  run.typedAnswer = { text: isOwn ? withoutOrder(text) : text, values: also }
  return answered(answer)
}

/** "What should it say?", "kal dibo bole dao" */
function withoutOrder(text: string) {
  const told = text.replace(TELL_THEM, '')
  return /\S[\s,]+\S/.test(told) ? told : text
}
const TELL_THEM = writtenSo(
  '[\\s,]+(?:eta |এটা )?(?:bole|janiye|বলে|জানিয়ে) (?:d(?:ao|en|in|io)|দ(?:াও|েন|িন|িও))[\\s.!।]*$',
)

/** A yes to a card that came along with a question leaves it open. */
function lastAsking(call: ReadCall, thread: string) {
  const before = call.records(Messages).find({ thread }, { by: 'at', down: true, limit: SINCE_ASKED })
  const last = before.find(({ who, body }) => who === 'person' || ('ask' in body && body.ask))
  return last?.who === 'vexo' ? last : undefined
}

/**
 * "Which Sumi?", "Which Tanvir?": "parvin" answers the first, "parvin and ahmed" both, and of "hossain" nobody knows which, so that none is
 * answered.
 */
function answersToEach(questions: VexoQuestion[], text: string) {
  const parts = text.split(BETWEEN).filter(part => part.trim())
  const answers = questions.map(() => '')
  for (const part of parts) {
    const fitting = questions.flatMap((question, place) => {
      const [picked, ...more] = answers[place] ? [] : pickedOf(question, part)
      return picked && !more.length ? [{ place, label: picked.label }] : []
    })
    const [first, ...others] = fitting
    if (!first) return undefined
    // as many as there are questions answer them in their order
    if (others.length && parts.length < questions.length) return questions.map(() => '')
    answers[first.place] = first.label
  }
  return parts.length ? answers : undefined
}

/** "Which Sumi?", "What should it say?", "line 2 is down" */
function inOwnWordsToOne(
  { call, skills }: Run,
  questions: VexoQuestion[],
  pending: PendingUse[] = [],
  text: string,
) {
  const [asked, ...others] = questions.filter(({ options }) => !options.length)
  const waits = pending.find(({ question }) => asked && question === questions.indexOf(asked))
  const skill = skills.find(({ name }) => name === waits?.use.skill)
  if (!asked || !waits || !skill || others.length || !isInOwnWords(call, skill, waits.slot, asked))
    return undefined
  const isAnswer = meantAs(call, skills, text, asked, waits.use) === 'answer'
  return isAnswer ? questions.map(question => (question === asked ? text : '')) : undefined
}

const BETWEEN = writtenSo('[,;&\\n]|\\s(?:and|ar|ebong|আর|ও|এবং)\\s')
const FITS_SEVERAL = 'That may answer more than one of these, so I ask again.'

/** "Tell Sumi to come at 7" (asked which), "both": that again, with the name of each. */
function ofAllOffered(call: ReadCall, thread: string, { options }: VexoQuestion, { use, slot }: PendingUse) {
  const [, asked] = call.records(Messages).find({ thread }, { by: 'at', down: true, limit: 2 })
  const named = String(use.values[slot] ?? '')
  const text = asked?.who === 'person' ? asked.body.text : ''
  const all = joinNames(options.map(({ label }) => label))
  return named && options.length > 1 && text.includes(named) ? text.replace(named, () => all) : ''
}
const BOTH = writtenSo(
  '^(?:both|all)(?: of them)?[.!]*$|^(?:dui ?jon(?:ke|kei)?|দুইজন(?:কে|কেই)?|duita|দুইটাই?)[.!।]*$',
)

/** "1st one", "no, 2nd", "and the other one?": of what was offered just before, and no day of a month, which is “the 2nd”. */
function otherPicked(call: ReadCall, thread: string, text: string) {
  const said = comparable(text).trim()
  const right = rightIn(said)
  const place = /^the \d/i.test(right) ? undefined : placeIn(right)
  const other = THE_OTHER.exec(right || said)
  if (place === undefined && !other) return undefined
  const before = call.records(Messages).find({ thread }, { by: 'at', down: true, limit: SINCE_ASKED })
  const asked = before.flatMap(({ who, body }) =>
    who === 'vexo' && 'ask' in body && body.ask ? body.ask : [],
  )[0]
  const [question, ...others] = asked?.answered ? asked.questions : []
  if (!question || others.length) return undefined
  const { options } = question
  const left = options.filter(({ label }) => label !== asked?.answered?.[0]?.answer)
  const picked = place === undefined ? (left.length === 1 ? left[0] : undefined) : options.at(place)
  return picked && `${other?.groups?.also ? 'and' : 'no,'} ${picked.label}`
}
const THE_OTHER = writtenSo(
  '^(?<also>(?:and|what about|how about|ar|আর) )?(?:the other(?: one| person)?|(?:onno|onnyo|অন্য) ?(?:ta|jon|টা|জন))[^\\p{L}\\p{N}]*$',
)

/** What was asked, its answer, what came of that, and a yes to it */
const SINCE_ASKED = 4

/** "Put Shirin on leave instead", typed where a reason was asked for */
const whetherAnswer = (text: string): VexoQuestion => ({
  question: 'Is that your answer, or something for me to do?',
  options: [{ label: text, description: 'My answer' }, { label: TO_DO }],
})

const TO_DO = 'Something for you to do'

const QUESTION = /[?？]\s*$/

const OPEN = 'Your recommendation'
const ASKED_AGAIN = 'Asked again'

/** The likeliest wish stands first. Of people or tasks with the same name none does: whoever leaves that open is asked again. */
const recommended = ({ options }: VexoQuestion, isForSlot: boolean) =>
  (options.find(({ label }) => RECOMMENDED.test(label)) ?? (isForSlot ? undefined : options[0]))?.label ?? ''

const plainLabel = (label: string) => label.replace(RECOMMENDED, '')
const RECOMMENDED = /\s*\(recommended\)\s*$/i

/** Each use once, with all that was answered for it. */
function filled(pending: PendingUse[], answers: string[], also: Use['values']) {
  const uses = new Map<string, Use>()
  for (const [place, { use, slot, begun, question = place }] of pending.entries()) {
    const { values } = uses.get(use.id) ?? use
    // left to the assistant, where it has nothing to recommend: it asks again, as "nobody" may mean everybody
    const answer = answers[question] ? { [slot]: goingOnWith(begun, answers[question]) } : {}
    const isSame = use.skill === pending[0]?.use.skill
    uses.set(use.id, { ...use, values: { ...values, ...(isSame && also), ...answer } })
  }
  return [...uses.values()]
}

/** Whoever corrects themselves next ("no, on Monday") isn't asked the same again. */
export const withFilled = (said: Said[], uses: Use[]): Said[] =>
  said.map(one =>
    one.who === 'vexo' && one.uses
      ? { ...one, uses: one.uses.map(use => uses.find(({ id }) => id === use.id) ?? use) }
      : one,
  )
