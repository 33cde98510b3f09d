/*
 * Checks that a refusal over a known bill number leads to a question, for new and corrected
 * entries alike, and that the answer decides what follows. The fake service refuses each call
 * whose arguments lack a true `isPart`.
 */
import { expect, test } from 'vitest'
import { BILL_THERE } from '../../../model/money/entry'
import { poisha } from '../../../model/poisha'
import { fakeService } from '../../core/testing'
import { setAskHost } from '../../ui/ask'
import { firstState } from './entry-state'
import { correctEntry, recordEntry } from './save-entry'

test.each([
  ['recorded', true],
  ['recorded', false],
  ['corrected', true],
  ['corrected', false],
])(
  'what is %s with the number of a bill that is in the books is another part of it: %s',
  async (how, isPart) => {
    const service = fakeService(({ args }) =>
      JSON.stringify(args).includes('"isPart":true')
        ? { ok: true, data: { id: 'part', no: 'JV/2' } }
        : { ok: false, code: 'error', error: `Bill 7 ${BILL_THERE}: JV/1.` },
    )
    // Stands in for the person who answers the question.
    setAskHost(async () => isPart)
    const card = { place_id: 'bank', amount_p: poisha(55_000_00), party_id: 'mill', account_id: '5010' }
    const state = { ...firstState({ mode: 'out' }), intent: 'paid_bill' as const, ref: '7', card }
    const saved = how === 'recorded' ? recordEntry(state) : correctEntry('entry', state, 'It was bill 7')
    if (isPart) expect(await saved).toMatchObject({ no: 'JV/2' })
    else await expect(saved).rejects.toThrow(BILL_THERE)
    // A yes sends twice, first without and then with `isPart`; a no leaves it at the first call.
    expect(service.sent).toHaveLength(isPart ? 2 : 1)
    setAskHost(undefined)
  },
)
