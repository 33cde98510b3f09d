import type { ReplyBody, VexoStep } from '../../../model/assistant/conversation'
import type { VexoRunRequest } from '../../../model/assistant/streams'
import { todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { noteDown } from '../../kernel/perform'
import { refuseUnseen } from '../../kernel/refusal'
import { Conversations, type KeptMessage, Messages } from '../records'
import { keepUse } from '../settings/keep-use'
import { takeAnswers, withFilled } from './answers'
import type { Run } from './run'
import { lastMessages, saidIn } from './said-before'

/** Letters that are kept of what was looked up. */
const MOST_FOUND = 4000
const MOST_TITLE = 60

/** A conversation of the caller's own. */
export function ownConversation(call: ReadCall, id: string) {
  const conversation = call.records(Conversations).get(id)
  return conversation?.personId === call.me.id ? conversation : refuseUnseen()
}

/** Takes up the conversation, or begins one, and keeps what the person said in it. */
export function keepRequest(run: Run, { thread, text = '', task, page, answer }: VexoRunRequest) {
  return noteDown(run.call, 'vexo', call => {
    const at = call.now.toISOString()
    const { id, title } = thread
      ? call.records(Conversations).change(ownConversation(call, thread).id, { at })
      : call.records(Conversations).add({ personId: call.me.id, title: titleOf(text), at })
    Object.assign(run, { thread: id })
    recall(run)

    const answered = answer && takeAnswers(call, id, answer, run.typedAnswer)
    if (answered) run.before = withFilled(run.before, answered.pending)
    // once something else was looked up in between, "no, Tuesday" is still about what they answered last
    const used = run.before.findLast(one => one.who === 'vexo' && one.uses)
    const isLater =
      used && 'uses' in used && !used.uses?.some(({ id }) => answered?.pending.some(one => one.id === id))
    if (answered?.pending.length && isLater) run.said.push({ who: 'vexo', text: '', uses: answered.pending })
    if (answered?.isLeftToUs) run.askedAgain = ONLY_YOU_KNOW
    if (answered?.from) goBackTo(run, answered.from)
    const said = answered?.told ?? text
    if (!said) return { title, pending: [] }
    run.before.push({ who: 'person', text: answered?.meant ?? text, page, ...(task && { task }) })
    const body = { text: said, page: { label: page.label }, ...(task && { att: task.title }) }
    const { screen: _screen, ...from } = page
    const message = { personId: call.me.id, thread: id, at, who: 'person' as const, body }
    call.records(Messages).add({ ...message, from: { page: from } })
    return { title, pending: answered?.pending ?? [] }
  })
}

const ONLY_YOU_KNOW = 'I have nothing to recommend here, as only you can know that. Please choose yourself.'

/** What waited goes on from where it began: "this" is still what was open or attached then. */
function goBackTo(run: Run, { page, task }: NonNullable<KeptMessage['from']>) {
  Object.assign(run, { page: { ...run.page, ...page }, task })
  run.work.page = page
}

/** Brings back the last of what was said, and whether somebody else wrote some of it. */
function recall(run: Run) {
  const { thread, call } = run
  const messages = lastMessages(call, thread)
  run.before = saidIn(messages)
  run.hasReadWritten ||= messages.some(({ hasReadWritten }) => hasReadWritten)
  for (const { who, body } of messages) if (who === 'vexo') Object.assign(run.links, body.links)
}

/** Keeps a reply as far as it came, and what it cost; a conversation that was deleted meanwhile stays away. */
export function keepReply(run: Run, { isQuestion }: { isQuestion: boolean }) {
  const { reply, thread, said, unclear, hasReadWritten, calls, task } = run
  const { screen: _screen, ...page } = run.page
  noteDown(run.call, 'vexo', call => {
    const [at, personId] = [call.now.toISOString(), call.me.id]
    if (call.records(Conversations).get(thread))
      call.records(Messages).add({
        ...{ personId, thread, at, who: 'vexo', body: bodyOf(run), hasReadWritten },
        said: said.map(one => (one.who === 'skill' ? { ...one, text: one.text.slice(0, MOST_FOUND) } : one)),
        ...(unclear.length && {
          pending: unclear,
          from: { page, ...(task && { task }) },
        }),
      })
    // an answer to a card is no question of its own, unless a model was asked about it
    if (!isQuestion && !calls.length) return
    keepUse(call, {
      ...{ personId, role: call.me.role, at, day: todayBd(call.now), thread, use: 'chat', calls },
      usd: sumOf(calls, ({ usd }) => usd),
      ms: Date.now() - reply.started,
      failed: Boolean(reply.error),
    })
  })
}

/** An error is told again whenever the conversation is read. What it was stopped in shows as that. */
function bodyOf({ reply, said }: Run): ReplyBody {
  const { plan, steps, acts, confirms, usd, fallback, sources, ask, error } = reply
  const text = [reply.text, error].filter(Boolean).join('\n\n')
  const mentioned = [text, ...said.map(one => one.text)].join('\n')
  const links = Object.entries(reply.links ?? {}).filter(([target]) => mentioned.includes(`(${target})`))
  return {
    text,
    links: Object.fromEntries(links),
    steps: steps.map((step): VexoStep => {
      if (step.state !== 'run') return step
      // its reader left between the change and its step
      const isMade = acts.some(({ id, ok }) => id === step.id && ok)
      return isMade ? { ...step, state: 'done' } : { ...step, state: 'fail', detail: 'Stopped' }
    }),
    acts: acts.filter(({ ok }) => ok !== undefined),
    ...{ plan, confirms, usd, fallback, sources, ask },
  }
}

function titleOf(text: string) {
  const line = text.replaceAll(/\s+/g, ' ').trim()
  return line.length > MOST_TITLE ? `${line.slice(0, MOST_TITLE).replace(/\s\S*$/, '')}…` : line
}
