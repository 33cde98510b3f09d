import type { ReadCall } from '../../kernel/call'
import type { Engine } from './engine'
import { modelsInUse, quickModel } from './model/in-use'
import { modelEngine } from './model/model-engine'
import { rulesEngine } from './rules-engine'

/** What answers the caller: the built-in rules until the operator connects a model. */
export function engineOf(call: ReadCall): Engine {
  const [model, standIn] = modelsInUse(call)
  return model ? modelEngine(call, { model, standIn, quick: quickModel(call) }) : rulesEngine(call)
}
