import { z } from 'zod'
import { latinDigits } from '../../../model/bangla-digits'
import type { PayoutAccount } from '../../../model/people/payout'

const typed = z.string().trim().max(200).default('')
const digits = typed.transform(text => latinDigits(text).replaceAll(/[\s-]/g, ''))

/** As people type it: numbers may be written in groups, and in Bangla. */
export const PAYOUT_ACCOUNT = z.object({
  method: z.enum(['mfs', 'bank']),
  mfsProvider: typed,
  mfsNumber: digits,
  bank: typed,
  branch: typed,
  routing: digits,
  accountNumber: digits,
  accountName: typed,
}) satisfies z.ZodType<PayoutAccount>
