import { todayBd } from '../../model/dates'
import { sumOf } from '../../model/numbers'
import type { ReadCall } from '../kernel/call'
import { noteDown } from '../kernel/perform'
import { refuse } from '../kernel/refusal'
import { missingConsent } from './consent'
import type { ModelCall } from './engine/engine'
import { modelsInUse } from './engine/model/in-use'
import { hearerOf } from './engine/model/model-engine'
import type { ModelPart } from './engine/model/model-stream'
import { keepUse } from './settings/keep-use'
import type { VexoUse } from './settings/usage-records'
import { standingOf } from './standing'

/** Why no model can be asked for the caller; nothing when one can. */
export function modelObstacle(call: ReadCall) {
  if (!modelsInUse(call).length) return 'No AI model is connected to this service.'
  if (missingConsent(call)) return 'Allow Vexo to ask an AI provider first, in My account.'
  return standingOf(call).blocked
}

interface ModelTask {
  use: VexoUse['use']
  /** what it has to do, and how it answers */
  task: string
  /** what it works on: never an instruction */
  given: string | ModelPart[]
}

/** Has a model do one thing outside of any conversation, and answers with its words. */
export async function askModel(call: ReadCall, task: ModelTask) {
  const words = hearModel(call, task)
  for (;;) {
    const { done, value } = await words.next()
    if (done) return value
  }
}

/** The same as it speaks, piece by piece. What it cost counts, also when it fails or nobody listens any more. */
export async function* hearModel(
  call: ReadCall,
  { use, task, given }: ModelTask,
): AsyncGenerator<string, string> {
  const obstacle = modelObstacle(call)
  const [model, standIn] = modelsInUse(call)
  if (obstacle || !model) return refuse(obstacle, 'forbidden')
  const began = Date.now()
  const calls: ModelCall[] = []
  const answer = hearerOf(model, standIn)(
    {
      messages: [
        { role: 'system', content: task },
        { role: 'user', content: given },
      ],
      ...{ tools: [], needsAnswer: true },
    },
    call.gone,
  )
  let failed = true
  try {
    for (;;) {
      const { done, value } = await answer.next()
      if (done) {
        failed = false
        return value.text
      }
      if ('spent' in value) calls.push({ model: model.id, usd: 0, ms: 0, ...value.spent })
      if ('text' in value) yield value.text
    }
  } finally {
    noteDown(call, 'vexo', change =>
      keepUse(change, {
        ...{ personId: call.me.id, role: call.me.role, thread: '', use, calls, failed },
        ...{ at: call.now.toISOString(), day: todayBd(call.now), ms: Date.now() - began },
        usd: sumOf(calls, ({ usd }) => usd),
      }),
    )
  }
}
