import { monthStart, todayBd } from '../../model/dates'
import type { PayProfileDraft } from '../../model/payroll/pay-profile'
import { PAY_HEADS, type PayHead } from '../../model/payroll/salary-line'
import { paidGradesOn } from '../grades'
import type { ReadCall } from '../kernel/call'
import type { SampleStep } from '../kernel/sample'
import { drawnSignature } from '../letters'
import { everyone } from '../people'

const OWNER = 'ayesha@padma.example'
const PAYROLL = 'tahmina@padma.example'
const FIRST_MONTH = '2026-07'

const NOTHING = Object.fromEntries(Object.keys(PAY_HEADS).map(head => [head, 0])) as Record<PayHead, number>

/** Months that were paid since the income year began; the last one waits for an owner. */
export const sample: SampleStep[] = [
  {
    key: 'payroll.months',
    async run({ call, inside, now }) {
      const began = '2026-07-02T04:00:00Z'
      await call(OWNER, began, 'legacy:apiPayEmpSave', inside(began, firstProfiles))
      await call(OWNER, began, 'legacy:apiPayBrandSave', {
        a: { name: 'Ayesha Rahman', role: 'Managing director' },
        b: { name: 'Tahmina Akter', role: 'Payroll officer' },
      })
      const signature = (await drawnSignature()).replace(/^.*,/, '')
      await call(OWNER, began, 'legacy:apiPayBrandImage', 'sigA', signature, 'signature.png', 'image/png')
      const last = monthStart(todayBd(now), -1).slice(0, 7)
      for (let month = FIRST_MONTH; month <= last; month = nextMonth(month)) {
        const saved = `${nextMonth(month)}-01T04:00:00Z`
        const { lines } = await call(PAYROLL, saved, 'legacy:apiPayLoad', month)
        const sheet = { run: 0, lines, off: [], make: false }
        const { run } = await call(PAYROLL, saved, 'legacy:apiPaySave', month, sheet)
        if (month < last) await call(OWNER, saved, 'payroll.approve', month, run?.seq ?? 0)
        else await call(PAYROLL, saved, 'payroll.requestApproval', month)
      }
    },
  },
]

const nextMonth = (month: string) => monthStart(`${month}-01`, 1).slice(0, 7)

/** The owner stands on no ladder. */
const OWNERS_PAY = { ...NOTHING, basic: 150_000, hra: 75_000, med: 15_000, conv: 10_000 }

function firstProfiles(call: ReadCall): PayProfileDraft[] {
  const grades = paidGradesOn(call, todayBd(call.now))
  return everyone(call)
    .list.filter(({ id, email }) => grades.has(id) || email === OWNER)
    .map((person, at) => ({
      ...{ id: '', person: person.id, name: person.name, email: person.email, desig: person.jobTitle },
      ...{ cm: '', thr: '', inv: '', start: '', st: 'Active', pfe: 0, loan: 0, sid: '' },
      a: person.email === OWNER ? OWNERS_PAY : NOTHING,
      tin: String(482_016_350_000 + at * 7_919),
      etds: true,
      bank: 'Padma Bank, Gazipur',
      acct: String(1_017_300_400 + at * 7919),
    }))
}
