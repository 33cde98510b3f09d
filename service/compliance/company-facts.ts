import { digitsOnly } from '../../model/bangla-digits'
import type { CompanyOnPaper } from '../../model/company/details'
import { COMPANY_DETAILS, type CompanyFacts } from '../../model/compliance/company-details'
import { EMAIL } from '../kernel/arguments'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails, DETAILS_ID, Details } from '../kernel/company-details'
import { refuse } from '../kernel/refusal'
import { settings } from './settings'

/** The company as its papers and filings name it, each detail as a text. */
export function companyFacts(call: ReadCall): CompanyFacts {
  const { name, papers = {} } = companyDetails(call)
  const { reminderHour, weekendDays } = settings.get(call)
  const known: Partial<CompanyFacts> = { ...papers, name, reminderHour, weekendDays }
  return Object.fromEntries(COMPANY_DETAILS.map(detail => [detail, known[detail] ?? ''])) as CompanyFacts
}

export function saveCompanyFacts(call: ChangeCall, changes: Partial<CompanyFacts>) {
  const { name, reminderHour, weekendDays, ...papers } = changes
  if (name === '') refuse('A company needs a name.')
  if (reminderHour !== undefined && !/^([01]?\d|2[0-3])$/.test(reminderHour))
    refuse('Write the reminder hour as a number from 0 to 23, like 10.')
  if (reminderHour !== undefined || weekendDays !== undefined)
    settings.save(call, {
      ...(reminderHour !== undefined && { reminderHour }),
      ...(weekendDays !== undefined && { weekendDays }),
    })
  saveOnPaper(call, papers, name)
}

/** What its papers print of the company: decisions of the board change it, too. */
export function saveOnPaper(call: ChangeCall, papers: CompanyOnPaper, name?: string) {
  const details = companyDetails(call)
  checkChanged(papers, details.papers)
  const { vatFrom = details.papers?.vatFrom } = papers
  call.records(Details).change(DETAILS_ID, {
    ...(name !== undefined && { name }),
    // what was said of the date before it says nothing of this one
    ...(details.vat &&
      vatFrom !== details.papers?.vatFrom && { vat: details.vat.map(({ renewed, ...one }) => one) }),
    papers: { ...details.papers, ...papers },
  })
}

/** Letters and returns carry them to banks and offices. What was written before this was asked may stay. */
function checkChanged(papers: CompanyOnPaper, before: CompanyOnPaper = {}) {
  const typed = (detail: 'tin' | 'bin' | 'email') =>
    papers[detail] === before[detail] ? undefined : papers[detail]
  const [tin, bin, email] = [typed('tin'), typed('bin'), typed('email')]
  if (tin && digitsOnly(tin).length !== 12) refuse('An e-TIN has 12 digits.')
  if (bin && digitsOnly(bin).length !== 13) refuse('A BIN has 13 digits.')
  if (email && !EMAIL.safeParse(email).success) refuse('Write an email address, like name@example.com.')
}
