import type { AiProvider } from '../../../model/assistant/consent'
import type { ReadCall } from '../../kernel/call'
import type { ModelSettings } from '../../kernel/model-settings'
import type { Settings } from '../../kernel/settings'
import { vexoSettings } from '../settings/company-settings'

/** What the operator connected, the usual one first. */
export const modelsOf = ({ models }: Pick<Settings, 'models'>): ModelSettings[] => models

/** Who gets what the caller asks; nobody while the built-in rules answer. */
export function providersOf(call: ReadCall): AiProvider[] {
  const providers = modelsInUse(call).map(({ provider }) => provider)
  return providers.filter(({ id }, place) => providers.findIndex(other => other.id === id) === place)
}

/** The model that the company chose, else the usual one, and the one that stands in when it is busy. */
export function modelsInUse(call: ReadCall) {
  const models = modelsOf(call.office.settings)
  const chosen = models.find(({ id }) => id === vexoSettings(call).engine) ?? models[0]
  return chosen ? [chosen, ...models.filter(other => other !== chosen).slice(0, 1)] : []
}
