import type { VexoEngine } from '../../../model/assistant/settings'
import type { ModelSettings } from '../../kernel/model-settings'
import type { Settings } from '../../kernel/settings'
import { costOf } from './cost'

/** What the operator connected, the usual one first. */
export const modelsOf = ({ models }: Pick<Settings, 'models'>): ModelSettings[] => models

/** The same as companies choose among them: nobody sees where they answer, nor with which key. */
export const enginesOf = (settings: Pick<Settings, 'models'>): VexoEngine[] =>
  modelsOf(settings).map(({ id, name, maker, about, price }, place) => ({
    ...{ id, name, maker, about, price, best: !place, available: true },
    perQuestion: costOf(price, TYPICAL),
  }))

/** Tokens of a question with one thing looked up for it. */
const TYPICAL = { input: 12_000, output: 500, cached: 6_000 }
