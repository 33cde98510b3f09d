/*
 * Answers a turn by streaming a model's completion as pieces: text while it arrives, then what the
 * call cost, then the skills it wants used. The question is built once and serves both tries. What
 * ask returns, apart from the pieces it yields, tells complete whether to try again.
 */
import type { ReadCall } from '../../kernel/call'
import { report } from '../../kernel/log'
import type { ModelSettings } from '../../kernel/model-settings'
import { refuse } from '../../kernel/refusal'
import { costOf } from './cost'
import type { Engine, ModelCall, Piece, Turn } from './engine'
import { messagesFor } from './model-messages'
import { type Completion, type ModelQuestion, streamCompletion } from './model-stream'
import { pieceOf, toolsFor } from './model-tools'
import { systemWords } from './system-words'

/** Thinks with a model over HTTP. Where it doesn't answer, the stand-in does, or else it is asked once more. */
export const modelEngine = (call: ReadCall, model: ModelSettings, standIn?: ModelSettings): Engine => ({
  model: model.id,
  async *complete({ messages, skills, gone }) {
    const question = {
      messages: [{ role: 'system' as const, content: systemWords(call) }, ...messagesFor(messages)],
      tools: toolsFor(skills),
    }
    // Pieces pass straight through to the caller, while the value of yield* is the boolean that
    // ask returns.
    if (yield* ask(model, question, gone)) return
    if (standIn) yield { fallback: true }
    else await new Promise(resolve => setTimeout(resolve, PAUSE))
    if (yield* ask(standIn ?? model, question, gone, Boolean(standIn))) return
    refuse('The AI model isn’t answering just now. Try again in a minute.')
  },
})

const PAUSE = 1000

/** Whether it answered: what fails before the first word can still be asked elsewhere. */
async function* ask(
  model: ModelSettings,
  question: ModelQuestion,
  gone: Turn['gone'],
  isStandIn = false,
): AsyncGenerator<Piece, boolean> {
  const began = Date.now()
  const heard: Completion = { text: '', uses: [] }
  // Reads the clock and what was heard at the moment it is called, so it belongs after the stream
  // has ended or failed.
  const spent = (failed: boolean): Piece => {
    const tokens = heard.tokens ?? guessedTokens(question, heard)
    const call: ModelCall = {
      model: model.id,
      usd: costOf(model.price, tokens),
      ms: Date.now() - began,
      ...tokens,
    }
    return { spent: { ...call, ...(failed && { error: true }), ...(isStandIn && { fallback: true }) } }
  }
  try {
    for await (const text of streamCompletion(model, question, heard, gone)) yield { text }
  } catch (error) {
    // Yielded before anything is thrown, so a failed call is counted too. One that the person
    // broke off isn't marked as an error, and being thrown on, it gets no second try.
    yield spent(!gone?.aborted)
    if (gone?.aborted) throw error
    report(`the model ${model.id}`, error)
    // Words already yielded can't be taken back; a second try would put a new answer behind half
    // of the first.
    if (heard.text) refuse('The AI model broke off in the middle. Try again.')
    return false
  }
  yield spent(false)
  // Held back until the stream has ended well, so a call that breaks off starts no skill.
  for (const use of heard.uses) yield pieceOf(use)
  return true
}

/** Some never tell, and whoever breaks off isn't told; about four letters make a token. */
function guessedTokens(question: ModelQuestion, { text, uses }: Completion) {
  // With no word and no use heard, the question isn't counted either.
  if (!text && !uses.length) return { input: 0, output: 0, cached: 0 }
  // Rounded up: “Hello” without uses is written as 12 characters with its quotes and brackets,
  // which makes 3 tokens.
  const tokensIn = (what: unknown) => Math.ceil(JSON.stringify(what).length / 4)
  return { input: tokensIn(question), output: tokensIn([text, uses]), cached: 0 }
}
