import type { VexoRunEvent } from '../../../model/assistant/streams'
import { sumOf } from '../../../model/numbers'
import { randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { missingConsent } from '../consent'
import type { Use } from '../engine/engine'
import { checkMayAsk } from '../standing'
import { asCardsStand, waitingCards } from './cards'
import { withdrawCards } from './propose'
import type { Run } from './run'
import { isOnCard, runSkills } from './run-skills'

/** How often what was found may lead to something more. */
const MOST_ROUNDS = 12
/** A model that lost its way would make a thousand changes in one go; what is left out it can ask for again. */
const MOST_USES = 20

/** Lets the engine say what comes next, and does it, until it has nothing more to do or needs to know something. */
export async function* converse(run: Run): AsyncGenerator<VexoRunEvent> {
  for (let round = 0; round < MOST_ROUNDS; round++) {
    if (run.unclear.length) return yield* askPerson(run)
    const uses = yield* hearEngine(run)
    if (!uses.length) return yield* tellResults(run)
    yield* runSkills(run, uses)
  }
  yield* say(run, 'This takes more steps than I do at once. Tell me to go on, and I will.')
}

function* askPerson(run: Run): Generator<VexoRunEvent> {
  const { engine, questions, said, askedAgain, reply } = run
  // "Delete that notice and tell everybody": what came of the first isn't lost over the question what to tell
  const told = said.flatMap(one =>
    one.who === 'skill' && !isOnCard(one) && !reply.text.includes(one.text) ? one.text : [],
  )
  if (engine.mayMisread && told.length) yield* say(run, told.join('\n\n'))
  if (askedAgain) yield* say(run, askedAgain)
  said.push({ who: 'vexo', text: questions.map(({ question }) => question).join('\n') })
  yield { t: 'ask', id: randomText(), questions }
}

/** Nobody is left without an answer where the engine found something and said nothing about it. */
function* tellResults(run: Run): Generator<VexoRunEvent> {
  const { reply, said } = run
  const results = said.flatMap(one => (one.who === 'skill' ? [one.text] : []))
  if (!reply.text && !reply.ask && !reply.confirms.length && results.length)
    yield* say(run, results.join('\n\n'))
}

/** Passes on what the engine says; answers with what it wants to use. */
async function* hearEngine(run: Run): AsyncGenerator<VexoRunEvent, Use[]> {
  const { engine, skills, call } = run
  if (missingConsent(call)) refuse('You withdrew your permission, so Vexo stopped here.')
  checkMayAsk(
    call,
    sumOf(run.calls, ({ usd }) => usd),
  )
  yield { t: 'word', phase: 'think' }
  const began = Date.now()
  let uses: Use[] = []
  let text = ''
  try {
    const messages = asCardsStand(call, run.thread, [...run.before, ...run.said])
    const cards = waitingCards(call, run.thread)
    for await (const piece of engine.complete({ messages, skills, cards, gone: call.gone })) {
      if ('text' in piece) {
        yield* say(run, piece.text, !text)
        text += piece.text
      } else if ('use' in piece) {
        if (uses.length < MOST_USES) uses.push({ ...piece.use, id: randomText() })
      } else if ('withdraws' in piece) yield* withdrawCards(run, piece.withdraws, piece.card)
      else if ('ask' in piece) {
        text += piece.ask.map(({ question }) => question).join('\n')
        yield { t: 'ask', id: randomText(), questions: piece.ask }
        uses = []
        break
      } else if ('fallback' in piece) yield { t: 'fallback' }
      else run.calls.push({ model: engine.model, usd: 0, ms: Date.now() - began, ...piece.spent })
    }
  } finally {
    // also what it said before its reader went
    run.said.push({ who: 'vexo', text, ...(uses.length && { uses }) })
  }
  return uses
}

/** What comes after something else was done begins a paragraph of its own. */
function* say({ reply }: Run, text: string, isNew = true): Generator<VexoRunEvent> {
  yield { t: 'text', d: isNew && reply.text ? `\n\n${text}` : text }
}
