import { expect, test } from 'vitest'
import { BILL_THERE } from '../../../model/money/entry'
import { poisha } from '../../../model/poisha'
import { fakeService } from '../../core/testing'
import { setAskHost } from '../../ui/ask'
import { firstState } from './entry-state'
import { recordEntry } from './save-entry'

test.each([true, false])(
  'a bill that is in the books is recorded again as a part of it: %s',
  async isPart => {
    const service = fakeService(({ args }) =>
      JSON.stringify(args).includes('"isPart":true')
        ? { ok: true, data: { id: 'part', no: 'JV/2' } }
        : { ok: false, code: 'error', error: `Bill 7 ${BILL_THERE}: JV/1.` },
    )
    setAskHost(async () => isPart)
    const card = { place_id: 'bank', amount_p: poisha(55_000_00), party_id: 'mill', account_id: '5010' }
    const saved = recordEntry({ ...firstState({ mode: 'out' }), intent: 'paid_bill', ref: '7', card })
    if (isPart) expect(await saved).toMatchObject({ no: 'JV/2' })
    else await expect(saved).rejects.toThrow(BILL_THERE)
    expect(service.sent).toHaveLength(isPart ? 2 : 1)
    setAskHost(undefined)
  },
)
