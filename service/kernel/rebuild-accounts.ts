import { forgetWaysIn, noteBroughtBack, numbersElsewhere } from './backup'
import { ChangeCall, ReadCall } from './call'
import type { Company } from './company'
import { isFetched, noteAtHome } from './company-folder'
import { say } from './log'
import { noteArrived } from './moving'
import type { Office } from './office'

/**
 * Lists the companies whose folders are here but unknown above, as after `accounts.db` was lost or a folder came from
 * elsewhere: whoever signs in must be found. One that is listed and has no folder stays known: its disk may be missing, or
 * still be copied. All others aren't opened, so that thousands start in a moment.
 */
export function rebuildAccounts(office: Office, now: Date) {
  const { accounts } = office
  const companies = office.companies.takingIn()
  accounts.checkFirstCompany()
  // also of those that can't be opened yet, and that lost accounts don't know
  accounts.passOver([...numbersElsewhere(office.settings.data), ...companies.numbers()])
  const listed = new Set(accounts.companies().map(({ number }) => number))
  // older versions marked none as at home: the first start takes all that it knows for that
  const areMarked = Boolean(accounts.missing())
  const folders = companies.folders()
  const here = new Set(folders.map(({ number }) => number))
  const there = new Set(companies.numbers())
  const gone = accounts.outlines().flatMap(({ number }) => (there.has(number) ? [] : number))
  // what accounts from a copy still tell of companies that it doesn't hold
  for (const number of gone.filter(number => !listed.has(number))) accounts.forgetMoved(number)
  const missing = gone.filter(number => listed.has(number))
  if (missing.length)
    say(`These companies have no folder in ${office.settings.data}/companies: ${missing.join(', ')}`)
  const closed = [...there].filter(number => !here.has(number))
  if (closed.length)
    say(
      `These companies can't be opened, as their folders in ${office.settings.data}/companies aren't whole, or belong to somebody else: ${closed.join(', ')}`,
    )
  for (const { number, folder } of folders) {
    if (!areMarked && listed.has(number)) noteAtHome(folder)
    if (listed.has(number) && !isFetched(folder)) continue
    const visit = companies.visit()
    const company = visit.get(number)
    if (company && listed.has(number)) {
      noteBroughtBack(company.db, now)
      // which of them ended since, nothing here tells
      forgetWaysIn(company.db)
    }
    if (company) list(office, company, now)
    visit.leave()
  }
  accounts.noteMissing([...listed].filter(number => !here.has(number)))
}

/** All or nothing: of one that was listed half, the next start would take its people for strangers. */
function list(office: Office, company: Company, now: Date) {
  const { accounts, modules } = office
  const { number } = company
  accounts.db.transaction(() => {
    if (!accounts.lists(number)) accounts.addCompany(number)
    accounts.setDue(number, company.nextDue())
    const read = new ReadCall(company, office, now)
    for (const email of modules.members.emails(read)) accounts.listAddress(email, number)
    company.db.transaction(() => {
      for (const { relist } of modules.list) relist?.(new ChangeCall(read, 'relist'))
    })
  })
  noteArrived(office.settings, number)
  noteAtHome(company.folder)
}
