import { kind } from '../../kernel/store/kind'
import type { StoredLine } from '../months/month-records'

interface SentSlip {
  month: string
  profile: string
  to: string
  at: string
  /** the amounts on it */
  says?: string
}

export const SentSlips = kind<SentSlip>('pay_slip_sent', {
  area: 'payroll',
  columns: ['month', 'profile'],
  indexes: [['month', 'profile']],
})

/** Whether a slip says what stands on the sheet now: nobody is sent it twice, but who was paid otherwise in the end gets another. */
export const isStillRight = (slip: SentSlip | undefined, line: StoredLine) =>
  Boolean(slip) && (slip?.says ?? amountsOn(line)) === amountsOn(line)

export const amountsOn = ({ a, tax, pfe, loan }: StoredLine) => JSON.stringify({ a, tax, pfe, loan })
