import type { VexoEngine } from '../../../../model/assistant/settings'
import type { Office } from '../../../kernel/office'
import { vexoPlatform } from '../../platform/platform'
import { costOf } from './cost'

/** The connected models as companies choose among them: nobody sees where they answer, nor with which key. */
export function enginesOf(office: Pick<Office, 'accounts' | 'settings'>): VexoEngine[] {
  const { model } = vexoPlatform(office)
  return office.settings.models.map(({ id, name, maker, about, price }) => ({
    ...{ id, name, maker, about, price, best: id === model, available: true },
    perQuestion: costOf(price, TYPICAL),
  }))
}

/** Tokens of a question with one thing looked up for it. */
const TYPICAL = { input: 12_000, output: 500, cached: 6_000 }
