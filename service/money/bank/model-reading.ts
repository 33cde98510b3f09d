/*
 * Keeps two switches, for descriptions and for scanned pages, and tells whether a model may be
 * used for either. The setters change one switch at a time; readingSettings shows both to the
 * client, and readingObstacle gives the reason to stop, or nothing.
 */
import type { BankReadingSettings } from '../../../model/money/bank-reading'
import { OWNS_MONEY } from '../../../model/money/rights'
import { modelObstacle } from '../../assistant'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'

/** What a model may read for the books; nothing until an owner says so. */
export const ModelReading = kind<{ descriptions: boolean; pages: boolean }>('acc_model_reading', {
  area: 'money',
  history: true,
})

const settings = single(ModelReading, 'settings', { descriptions: false, pages: false })

export function readingSettings(call: ReadCall): BankReadingSettings {
  const { descriptions, pages } = settings.get(call)
  return {
    ...{ can_set: hasRight(call, OWNS_MONEY), bank_descriptions: descriptions, statement_pages: pages },
    obstacle: modelObstacle(call),
  }
}

export const letReadDescriptions = (call: ChangeCall, descriptions: boolean) =>
  settings.save(call, { descriptions })

export function letReadPages(call: ChangeCall, pages: boolean) {
  // Checked when switching on and not when descriptions are switched off later. A `pages` left on
  // opens nothing by itself, because readingObstacle asks for descriptions first.
  if (pages && !settings.get(call).descriptions) refuse('Let Vexo read bank descriptions first.')
  settings.save(call, { pages })
}

/** Why no model reads this for the caller; nothing when one does. */
export function readingObstacle(call: ReadCall, what: 'descriptions' | 'pages') {
  const { descriptions, pages } = settings.get(call)
  // The switches come before the model, so a caller hears about a missing model once the owner has
  // agreed.
  if (!descriptions) return "Vexo can't read bank descriptions until an owner switches it on, under Rules."
  if (what === 'pages' && !pages)
    return "Vexo can't read scanned statements until an owner switches it on, under Rules."
  return modelObstacle(call)
}
