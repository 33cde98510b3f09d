import type { SheetLine } from '../../model/payroll/salary-month'
import type { Sent, SentMonth, SentSheet } from '../../model/payroll/short-names'
import { ReadCall } from '../kernel/call'
import { Disclosures, People } from '../people'
import { openStaffedCompany } from '../testing'

/** Farhana prepares its salaries beside Ayesha, who owns it. Rafi, Lipi, Farhana and Tanvir have a grade with pay. */
export async function openPayingCompany() {
  const company = openStaffedCompany()
  const { ids } = company
  company.inside(call => {
    for (const id of Object.values(ids)) call.records(People).change(id, { startDate: '2020-01-05' })
    call.records(People).change(ids.farhana, { compliance: ['payroll'] })
  })
  const ayesha = company.as('ayesha')
  await ayesha.rpc('grades.preset.adopt', 'company')
  /** puts down what somebody earns from a day on */
  const pay = (person: string, gross: number, effective: string) =>
    ayesha.rpc('grades.person.set', person, {
      level: 'S2',
      reason: 'increment',
      effective,
      gross,
      note: '',
    })
  for (const id of [ids.rafi, ids.lipi, ids.farhana, ids.tanvir]) await pay(id, 42_000, '2024-01-01')
  const load = (month: string, who = 'farhana') => company.as(who).rpc('legacy:apiPayLoad', month)
  return Object.assign(company, {
    pay,
    load,
    /** Saves what becomes of these lines of a month as it is by now. */
    async save(month: string, edit = (lines: Sent<SheetLine>[]) => lines, who = 'farhana') {
      const sheet = await load(month, who)
      return company.as(who).rpc('legacy:apiPaySave', month, { ...sheetOf(sheet), lines: edit(sheet.lines) })
    },
    async approve(month: string, who = 'ayesha') {
      const { run } = await load(month, who)
      return company.as(who).rpc('payroll.approve', month, run?.seq ?? 0)
    },
  })
}

export type PayingCompany = Awaited<ReturnType<typeof openPayingCompany>>

/** Who saw somebody's numbers, also in a file with those of others. */
export const disclosuresOf = ({ inside }: PayingCompany, id: string) =>
  inside(call =>
    call
      .records(Disclosures)
      .find()
      .filter(({ person, people = [person] }) => people.includes(id)),
  )

/** What somebody's change is prepared with, for one that gets no further. */
export function preparing({ clock, inside, office }: PayingCompany, person: string) {
  const [company, member] = inside(call => [call.company, call.member(person)] as const)
  if (!member) throw new Error('Nobody has this id')
  return new ReadCall(company, office, clock.now).inNameOf(member)
}

export const sheetOf = ({ run, filledAt, daysKnownIn }: SentMonth): SentSheet => ({
  ...{ filledAt, daysKnownIn },
  run: run?.run ?? 0,
  lines: [],
  off: [],
  make: false,
})

export function lineOf({ lines }: SentMonth, name: string) {
  const line = lines.find(line => line.name.startsWith(name))
  if (!line) throw new Error(`${name} isn't on the sheet`)
  return line
}
