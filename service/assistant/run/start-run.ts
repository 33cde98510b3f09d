/*
 * Takes one request to the assistant from its checks to a stream of events. startRun settles
 * rights, consent and ownership before any stream exists, so a refusal there is thrown at its
 * caller and never becomes an event. Inside the stream, answer does the work, toTheEnd turns a
 * failure into an event and adds the closing one, and kept folds what passes into the shared
 * run.reply, which is stored at the end.
 */
import { foldEvent } from '../../../model/assistant/fold-event'
import type { VexoRunEvent, VexoRunRequest } from '../../../model/assistant/streams'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { missingConsent } from '../consent'
import { modelsInUse } from '../engine/model/in-use'
import { checkMayAnswerCards, checkMayAsk, isUsedUp, modeOf, ONLY_ANSWERS } from '../standing'
import { answerCards } from './answer-cards'
import { asAnswer } from './answers'
import { keepReply, keepRequest, ownConversation } from './conversation'
import { converse } from './converse'
import { leftOpen } from './left-open'
import { newRun, type Run } from './run'
import { runSkills } from './run-skills'
import { sentenceOf } from './sentence-of'

/** Answers a question, a yes or no, or what it had asked. Nothing is kept or sent before the person allowed it. */
export function startRun(
  call: ReadCall,
  request: VexoRunRequest,
): Iterable<VexoRunEvent> | AsyncIterable<VexoRunEvent> {
  if (request.confirm) checkMayAnswerCards(call)
  else checkMayAsk(call)
  const consent = missingConsent(call)
  // A plain list instead of the generator: no run is made, so nothing is stored and no done event
  // follows.
  if (consent) return [{ t: 'error', code: 'consent', consent, text: ASK_FIRST }]
  // A no is accepted in every mode; only a yes needs act.
  if (request.confirm?.yes && modeOf(call) !== 'act') refuse(ONLY_ANSWERS, 'forbidden')
  if (request.thread) ownConversation(call, request.thread)
  return kept(newRun(call, request), request)
}

const ASK_FIRST = 'Vexo needs your permission before it sends anything to an AI provider. Nothing was sent.'

/** Keeps what came of it, also when its reader goes in the middle. */
async function* kept(run: Run, request: VexoRunRequest): AsyncGenerator<VexoRunEvent> {
  try {
    for await (const event of toTheEnd(run, request)) {
      // Folded before it is handed on, so a reader who stops at this yield still leaves the event
      // in the stored reply.
      run.reply = foldEvent(run.reply, event)
      yield event
    }
  } finally {
    // newRun starts with an empty thread, so a run that fails before it has a conversation stores
    // no reply.
    if (run.thread) keepReply(run, { isQuestion: !request.confirm })
  }
}

async function* toTheEnd(run: Run, request: VexoRunRequest): AsyncGenerator<VexoRunEvent> {
  try {
    yield* answer(run, request)
  } catch (error) {
    // With the caller gone, the stream ends without an error or a done event.
    if (run.call.gone?.aborted) return
    yield { t: 'error', text: sentenceOf(error, 'an answer of the assistant') }
  }
  yield { t: 'done', ms: Date.now() - run.reply.started, usd: sumOf(run.calls, ({ usd }) => usd) }
}

async function* answer(run: Run, request: VexoRunRequest): AsyncGenerator<VexoRunEvent> {
  // a model finds out by itself what an answer in their own words means
  const isByRules = !modelsInUse(run.call).length
  const taken = isByRules ? await asAnswer(run, request) : request
  // Called before keepRequest handles this request; the function it returns waits until all else
  // has been said.
  const remind = leftOpen(run, isByRules && taken.text && !taken.answer ? taken.thread : undefined)
  const { title, pending } = keepRequest(run, taken)
  yield { t: 'thread', id: run.thread, title }
  // what was said before may be quoted
  if (Object.keys(run.links).length) yield { t: 'links', links: { ...run.links } }
  if (request.confirm) {
    yield* answerCards(run, request.confirm)
    // A no ends here, without skills, engine or reminder, and so does a yes once isUsedUp holds.
    if (!request.confirm.yes || isUsedUp(run.call)) return
  }
  yield* runSkills(run, pending)
  yield* converse(run)
  yield* remind()
}
