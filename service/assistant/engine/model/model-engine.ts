import type { ReadCall } from '../../../kernel/call'
import { report } from '../../../kernel/log'
import type { ModelSettings } from '../../../kernel/model-settings'
import { refuse } from '../../../kernel/refusal'
import { usesIn } from '../after-answer/how-it-stands'
import { changes } from '../changes'
import type { Engine, ModelCall, Piece, Turn } from '../engine'
import { systemWords } from '../reading/system-words'
import { costOf } from './cost'
import { likelySkills } from './likely-skills'
import { messagesFor } from './model-messages'
import { slipsIn } from './model-slips'
import { type Completion, type ModelQuestion, streamCompletion } from './model-stream'
import { pieceOf, toolsFor } from './model-tools'

/** Thinks with a model over HTTP, for one answer. */
export function modelEngine(call: ReadCall, { model, standIn, quick }: Models): Engine {
  const hearMain = hearerOf(model, standIn)
  const hearQuick = quick && hearerOf(quick, model)

  /** Questions go to the quick model. Once something is to change, the main one takes over. */
  async function* hear(question: Question, { skills, messages, gone }: Turn) {
    const isChange = (name?: string) => {
      const skill = skills.find(one => one.name === name)
      return Boolean(skill && changes(call, skill))
    }
    const since = messages.slice(messages.findLastIndex(({ who }) => who === 'person') + 1)
    const used = usesIn(since)
    if (!hearQuick || used.some(({ skill }) => isChange(skill))) return yield* hearMain(question, gone)
    const heard = yield* hearQuick(question, gone)
    if (!heard.uses.some(use => isChange(use.function.name))) return heard
    if (heard.text) yield { text: '\n\n' }
    return yield* hearMain(question, gone)
  }

  return {
    model: model.id,
    async *complete(turn) {
      const { messages } = turn
      const question: Question = {
        messages: [{ role: 'system', content: systemWords(call) }, ...messagesFor(messages)],
        tools: toolsFor(likelySkills(call, turn)),
        // after it used something, the results may speak for themselves
        needsAnswer: messages.at(-1)?.who === 'person',
      }
      for (let slips = 0; slips <= MOST_SLIPS; slips++) {
        const { text, uses } = yield* hear(question, turn)
        const corrections = slipsIn(call, turn.skills, uses)
        if (!corrections.length) return yield* uses.map(pieceOf)
        if (text) yield { text: '\n\n' }
        question.messages.push({ role: 'assistant', content: text || null, tool_calls: uses }, ...corrections)
      }
      refuse('The AI model lost its thread. Say it in other words, or try again.')
    },
  }
}

interface Models {
  model: ModelSettings
  standIn?: ModelSettings | undefined
  quick?: ModelSettings | undefined
}

/** Hears a model out. Where it fails the stand-in goes on, or else it is asked once more. */
export function hearerOf(model: ModelSettings, standIn?: ModelSettings) {
  // whoever was busy isn't waited for again
  const models = standIn ? [model, standIn] : [model]
  return async function* hear(question: Question, gone: Turn['gone']): AsyncGenerator<Piece, Completion> {
    const askFirst = () => {
      const [first = model] = models
      return ask(first, question, gone, first === standIn)
    }
    const heard = yield* askFirst()
    if (heard) return heard
    models.reverse()
    if (standIn) yield { fallback: true }
    else await new Promise(resolve => setTimeout(resolve, PAUSE))
    return (yield* askFirst()) ?? refuse('The AI model isn’t answering just now. Try again in a minute.')
  }
}

/** How often a model may correct what it wants to use, before anybody hears of it. */
const MOST_SLIPS = 2

interface Question extends ModelQuestion {
  needsAnswer: boolean
}

const PAUSE = 1000

/** What it said, or nothing where it failed before the first word: that can still be asked elsewhere. */
async function* ask(
  model: ModelSettings,
  question: Question,
  gone: Turn['gone'],
  isStandIn: boolean,
): AsyncGenerator<Piece, Completion | undefined> {
  const began = Date.now()
  const heard: Completion = { text: '', written: '', uses: [], places: [] }
  const spent = (fault?: unknown): Piece => {
    const tokens = heard.tokens ?? guessedTokens(question, heard)
    const call: ModelCall = {
      model: model.id,
      usd: costOf(model.price, tokens),
      ms: Date.now() - began,
      ...tokens,
    }
    return {
      spent: {
        ...call,
        ...(fault !== undefined && { error: true, why: errorText(fault) }),
        ...(isStandIn && { fallback: true }),
      },
    }
  }
  try {
    for await (const text of streamCompletion(model, question, heard, gone)) yield { text }
    if (question.needsAnswer && !heard.text.trim() && !heard.uses.length) throw new Error('It said nothing')
  } catch (error) {
    yield spent(gone?.aborted ? undefined : error)
    if (gone?.aborted) throw error
    report(`the model ${model.id}`, error)
    if (heard.text.trim()) refuse('The AI model broke off in the middle. Try again.')
    return undefined
  }
  yield spent()
  return heard
}

const errorText = (fault: unknown) => (fault instanceof Error ? fault.message : String(fault)).slice(0, 300)

/** Some never tell, and whoever breaks off isn't told; about four letters make a token. */
function guessedTokens({ messages, tools }: ModelQuestion, { written, uses }: Completion) {
  if (!written && !uses.length) return { input: 0, output: 0, cached: 0 }
  const tokensIn = (what: unknown) => Math.ceil(JSON.stringify(what, withoutPictures).length / 4)
  return { input: tokensIn([messages, tools]), output: tokensIn([written, uses]), cached: 0 }
}

/** Their letters are no words. */
const withoutPictures = (name: string, value: unknown) => (name === 'image_url' ? undefined : value)
