import type { VexoRunEvent } from '../../../model/assistant/streams'
import type { ReadCall } from '../../kernel/call'
import { isPlainAnswer } from '../engine/cards/read-answer'
import { changes } from '../engine/changes'
import { type KeptMessage, Messages } from '../records'
import type { Run } from './run'

/**
 * "Leave 12 Jan" (which kind?), "how many casual do I have", "casual": whoever looked something up before they answered goes on with what
 * they had begun, where that is plainly the answer.
 */
export function answeredLater(run: Run, thread: string, text: string) {
  const { call, skills } = run
  const [told, asked, asking] = latest(call, thread)
  const open =
    told?.who === 'vexo' && isLookedUp(told.body) && asked?.who === 'person' && lacking(run, asking)
  if (!open) return undefined
  const { message, question, waits } = open
  return isPlainAnswer(call, skills, text, question, waits) ? message : undefined
}

/** What they asked for lacks an answer: it isn't forgotten over a question of theirs, and they hear that it isn't done. */
export function leftOpen(run: Run, thread = '') {
  const open = thread ? lacking(run, latest(run.call, thread)[0]) : undefined
  return function* (): Generator<VexoRunEvent> {
    if (open && isLookedUp(run.reply))
      yield { t: 'text', d: `\n\n“${open.title}” isn’t done yet. ${open.question.question}` }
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
    ? { message, question, waits, title: skill.title }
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
