import type { TaxRuleKey } from '../../../model/money/tax-rules'
import { listed } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { taxRuleOn } from './tax-rules'

/** Which section of the tax law a customer keeps tax under follows from what was sold. */
const SECTIONS: Record<string, { section: string; rate: TaxRuleKey }> = {
  4010: { section: '90', rate: 'tds_services' },
  4020: { section: '89', rate: 'tds_goods' },
  4030: { section: '90', rate: 'tds_services' },
}

/** What a customer keeps of a payment on a day, by the account that was sold on. */
export function keptTax(call: ReadCall, sold: string, day: string) {
  const { section, rate: key } = SECTIONS[sold] ?? { section: '', rate: 'tds_services' }
  const [rate, finals] = [taxRuleOn(call, key, day), taxRuleOn(call, 'tds_final', day)]
  const final = listed(finals.setting).includes(section)
  return {
    ...{ section, final, rate: Number(rate.setting), verified: rate.verified && finals.verified },
    /** tax that is final is a cost; the other counts towards the year's tax */
    account: final ? '7040' : '1330',
  }
}
