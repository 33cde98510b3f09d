import type { ChangeCall, ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import type { StoredLine } from '../months/month-records'

interface SentSlip {
  month: string
  profile: string
  to: string
  at: string
  /** the amounts on it, and where it lies; older ones don't tell */
  says?: string
  document?: string
  /** there was no mail server: it lies among their documents alone */
  unsent?: true
}

export const SentSlips = kind<SentSlip>('pay_slip_sent', {
  area: 'payroll',
  columns: ['month', 'profile', 'document'],
  indexes: [['month', 'profile'], ['document']],
  upgrades: [
    ({ says, ...slip }) => {
      if (!says) return slip
      const { a, tax, pfe, loan } = JSON.parse(says)
      return { ...slip, says: JSON.stringify({ amounts: a, tax, employeePf: pfe, loan }) }
    },
  ],
})

/** Whether a slip says what stands on the sheet now: nobody is sent it twice, but who was paid otherwise in the end gets another. */
export const isStillRight = (slip: SentSlip | undefined, line: StoredLine) =>
  Boolean(slip) && (slip?.says ?? amountsOn(line)) === amountsOn(line)

/** One that no email brought goes out once there is a mail server. */
export const canBeEmailed = (call: ReadCall, slip: SentSlip | undefined) =>
  Boolean(slip?.unsent && call.office.settings.smtp)

export const amountsOn = ({ amounts, tax, employeePf, loan }: StoredLine) =>
  JSON.stringify({ amounts, tax, employeePf, loan })

export const lastSlip = (call: ReadCall, { month, profile }: Pick<StoredLine, 'month' | 'profile'>) =>
  call.records(SentSlips).find({ month, profile }).at(-1)

export function noteSlip(call: ChangeCall, line: StoredLine, sent: Pick<SentSlip, 'to' | 'document'>) {
  const { month, profile } = line
  const at = call.now.toISOString()
  const unsent = !call.office.settings.smtp && ({ unsent: true } as const)
  call.records(SentSlips).add({ ...sent, ...unsent, month, profile, at, says: amountsOn(line) })
}
