import type { AiProvider } from '../../../../model/assistant/consent'
import type { ReadCall } from '../../../kernel/call'
import { vexoPlatform } from '../../platform/platform'
import { engineInUse } from '../../settings/company-settings'

/** The model that answers the company, and the one that stands in when it is busy; none while the built-in rules answer. */
export function modelsInUse(call: ReadCall) {
  const { models } = call.office.settings
  const chosen = models.find(({ id }) => id === engineInUse(call)?.id)
  if (!chosen) return []
  const { model, fallback } = vexoPlatform(call.office)
  const standIn = models.find(({ id }) => id === (chosen.id === fallback ? model : fallback))
  return standIn ? [chosen, standIn] : [chosen]
}

/** A cheaper model that answers what changes nothing. A company that chose another model than the usual one is answered by that. */
export function quickModel(call: ReadCall) {
  const { smart, quick, model } = vexoPlatform(call.office)
  return smart && quick !== model && engineInUse(call)?.id === model
    ? call.office.settings.models.find(({ id }) => id === quick)
    : undefined
}

/** Who gets what the caller asks. */
export function providersOf(call: ReadCall): AiProvider[] {
  const providers = [...modelsInUse(call), quickModel(call) ?? []].flat().map(({ provider }) => provider)
  return providers.filter(({ id }, place) => providers.findIndex(other => other.id === id) === place)
}
