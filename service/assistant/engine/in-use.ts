import type { AiProvider } from '../../../model/assistant/consent'
import type { ReadCall } from '../../kernel/call'
import { engineInUse } from '../settings/company-settings'
import { modelsOf } from './models'

/** The model that answers the company, and the one that stands in when it is busy; none while the built-in rules answer. */
export function modelsInUse(call: ReadCall) {
  const models = modelsOf(call.office.settings)
  const chosen = models.find(({ id }) => id === engineInUse(call)?.id)
  return chosen ? [chosen, ...models.filter(other => other !== chosen).slice(0, 1)] : []
}

/** Who gets what the caller asks. */
export function providersOf(call: ReadCall): AiProvider[] {
  const providers = modelsInUse(call).map(({ provider }) => provider)
  return providers.filter(({ id }, place) => providers.findIndex(other => other.id === id) === place)
}
