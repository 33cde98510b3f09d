import { earlierOf, monthLater, todayBd } from '../../model/dates'
import type { PayProfile, PayProfileDraft } from '../../model/payroll/pay-profile'
import type { Sent } from '../../model/payroll/short-names'
import type { SampleStep } from '../kernel/sample'
import { drawnSignature } from '../letters'

const OWNER = 'ayesha@padma.example'
const PAYROLL = 'tahmina@padma.example'
const FIRST_MONTH = '2026-07'

/** Months that were paid since the income year began, the newest with slips for those who sew; the last one waits for an owner. */
export const sample: SampleStep[] = [
  {
    key: 'payroll.months',
    async run({ call, now }) {
      const began = '2026-07-02T04:00:00Z'
      const { emps } = await call(OWNER, began, 'legacy:apiPayLoad', FIRST_MONTH)
      await call(OWNER, began, 'legacy:apiPayEmpSave', emps.map(completed))
      await call(OWNER, began, 'legacy:apiPayBrandSave', {
        a: { name: 'Ayesha Rahman', role: 'Managing director' },
        b: { name: 'Tahmina Begum', role: 'Payroll officer' },
      })
      const signature = (await drawnSignature()).replace(/^.*,/, '')
      await call(OWNER, began, 'legacy:apiPayBrandImage', 'sigA', signature, 'signature.png', 'image/png')
      const last = monthLater(todayBd(now), -1)
      for (let month = FIRST_MONTH; month <= last; month = monthLater(month, 1)) {
        // who looks at it on the first of a month may be up earlier
        const saved = earlierOf(`${monthLater(month, 1)}-01T04:00:00Z`, now.toISOString())
        const { lines } = await call(PAYROLL, saved, 'legacy:apiPayLoad', month)
        const sheet = { run: 0, lines, off: [], make: false }
        const { run } = await call(PAYROLL, saved, 'legacy:apiPaySave', month, sheet)
        if (month < last) await call(OWNER, saved, 'payroll.approve', month, run?.seq ?? 0)
        else await call(PAYROLL, saved, 'payroll.requestApproval', month)
      }
      const paid = monthLater(last, -1)
      if (paid < FIRST_MONTH) return
      const date = `${last}-02`
      const slip = { kind: 'slip', per: paid, paid: date, date, seal: false, to: '', pur: '' } as const
      // drawing everybody's would take longer than all else here
      for (const { id } of emps.filter(({ desig }) => desig === 'Sewing operator'))
        await call(PAYROLL, `${date}T04:00:00Z`, 'legacy:apiPaySend', { ...slip, id })
    },
  },
]

/** Who stands on no ladder. */
const PAY: Record<string, Partial<PayProfile['amounts']>> = {
  'Ayesha Rahman': { basic: 150_000, hra: 75_000, med: 15_000, conv: 10_000 },
  'Salma Khatun': { basic: 12_000, hra: 5_000, med: 1_000, conv: 1_000 },
}

const completed = (profile: Sent<PayProfile>, at: number): Sent<PayProfileDraft> => ({
  ...profile,
  a: { ...profile.a, ...PAY[profile.name] },
  tin: String(482_016_350_000 + at * 7_919),
  etds: true,
  // whom People pays elsewhere is paid there
  ...(!profile.acct && { bank: 'Padma Bank, Gazipur', acct: String(1_017_300_400 + at * 7919) }),
})
