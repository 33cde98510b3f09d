import type { VexoRunEvent } from '../../../model/assistant/streams'
import type { ReadCall } from '../../kernel/call'
import { isInOwnWords, isPlainAnswer, saysSomething } from '../engine/cards/read-answer'
import { changes } from '../engine/changes'
import { WHOM_TO_ASK } from '../engine/engine'
import { DOES_NOTHING, NOT_UNDERSTOOD } from '../engine/unsure'
import { type KeptMessage, Messages } from '../records'
import { asCardsStand, waitingCards } from './cards'
import type { Run } from './run'
import { lastMessages, saidIn } from './said-before'

/**
 * "Leave 12 Jan" (which kind?), "how many casual do I have", "casual": whoever looked something up before they answered goes on with what
 * they had begun, where that is plainly the answer.
 */
export async function answeredLater(run: Run, thread: string, text: string) {
  const { call, skills } = run
  const [told, asked, asking] = latest(call, thread)
  const open =
    told?.who === 'vexo' && isLookedUp(told.body) && asked?.who === 'person' && lacking(run, asking)
  if (!open) return undefined
  const { message, question, waits, skill } = open
  const isAnswer =
    isPlainAnswer(call, skills, text, question, waits) ||
    (isInOwnWords(call, skill, waits.slot, question) &&
      saysSomething(call, skills, text) &&
      (await isNothingElse(run, thread, text)))
  return isAnswer ? message : undefined
}

/** "Sharpen the knives", "machine was broken": without the question before, nobody would know what that is for. */
async function isNothingElse({ call, engine, skills }: Run, thread: string, text: string) {
  const before = asCardsStand(call, thread, saidIn(lastMessages(call, thread)))
  const turn = {
    messages: [...before, { who: 'person' as const, text }],
    skills,
    cards: waitingCards(call, thread),
  }
  const isChange = (title: string) => skills.some(one => one.title === title && changes(call, one))
  let isUnclear = false
  for await (const piece of engine.complete(turn)) {
    if ('text' in piece) isUnclear ||= [NOT_UNDERSTOOD, DOES_NOTHING].some(why => piece.text.startsWith(why))
    const isVain =
      'use' in piece
        ? piece.use.skill === WHOM_TO_ASK || (isUnclear && piece.use.skill === 'find')
        : 'ask' in piece
          ? !piece.ask.some(({ options }) => options.some(({ label }) => isChange(label)))
          : isUnclear
    if (!isVain) return false
  }
  return true
}

/** What they asked for lacks an answer: it isn't forgotten over a question of theirs, and they hear that it isn't done. */
export function leftOpen(run: Run, thread = '') {
  const open = thread ? lacking(run, latest(run.call, thread)[0]) : undefined
  return function* (): Generator<VexoRunEvent> {
    if (open && isLookedUp(run.reply))
      yield { t: 'text', d: `\n\n“${open.skill.title}” isn’t done yet. ${open.question.question}` }
  }
}

const latest = (call: ReadCall, thread: string) =>
  call.records(Messages).find({ thread }, { by: 'at', down: true, limit: 3 })

/** The one question before something can be done */
function lacking({ call, skills }: Run, message: KeptMessage | undefined) {
  if (message?.who !== 'vexo' || !message.body.ask || message.body.ask.answered) return undefined
  const [question, ...others] = message.body.ask.questions
  const [waits] = message.pending ?? []
  const skill = skills.find(({ name }) => name === waits?.use.skill)
  return question && waits && skill && !others.length && changes(call, skill)
    ? { message, question, waits, skill }
    : undefined
}

/** It told them something, and neither asked nor prepared anything. */
const isLookedUp = ({
  steps,
  acts,
  confirms,
  ask,
}: Pick<Run['reply'], 'steps' | 'acts' | 'ask'> & { confirms: unknown[] }) =>
  steps.length > 0 &&
  steps.every(({ kind, state }) => kind === 'read' && state === 'done') &&
  !ask &&
  !acts.length &&
  !confirms.length
