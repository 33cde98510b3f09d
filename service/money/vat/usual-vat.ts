import { todayBd } from '../../../model/dates'
import type { VatProfile } from '../../../model/money/vat'
import type { ReadCall } from '../../kernel/call'
import { booksOf } from '../books'
import { storedProfile } from './vat-records'

const VAT = 1500

/** The VAT in what the company sells, unless somebody says otherwise. */
export const usualVat = (call: ReadCall) =>
  booksOf.get(call).vat_status === 'registered' && !exemptionOn(storedProfile.get(call), todayBd(call.now))
    ? VAT
    : 0

/** By which the company's own supplies go without VAT on a day. */
export const exemptionOn = ({ exemption }: Pick<VatProfile, 'exemption'>, day: string) =>
  exemption && exemption.from <= day && (!exemption.to || day <= exemption.to) ? exemption : undefined
