/*
 * Deletes a company for good after its name was typed, then writes to those who owned it. There
 * are two ways: a company whose folder can be opened is read and deleted as a whole, while a lost
 * one is known only by its outline. The checks come before the note in the history, and the mails
 * come last, sent from the operator's own company.
 */
import { addDays, todayBd } from '../../model/dates'
import { letterDate } from '../../model/letters/letter-texts'
import type { CompanyOutline } from '../../model/operator/company-outline'
import { inOneLine } from '../../model/words'
import { keysInCopies } from '../kernel/backup'
import { ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { companyFolder, isClosed } from '../kernel/company-folder'
import { deleteCompany, deleteLost } from '../kernel/deletions'
import { mailFromUs } from '../kernel/mail-from-us'
import type { OuterCall } from '../kernel/outer-call'
import { refuse } from '../kernel/refusal'
import { supportContact } from '../kernel/support-contact'
import { companyNumber, isOwnCompany } from './companies'
import { noteDone } from './history'
import { operatorOf } from './operator-of'

export async function deleteWhole(call: OuterCall, id: string, typedName: string) {
  const { office, now } = call
  const { companies, accounts } = office
  // An unready company isn't taken for lost; companyNumber turns it away below.
  const isLost = companies.isMissing(Number(id)) && !companies.isUnready(Number(id))
  const lost = isLost && accounts.outline(Number(id))
  // companyNumber refuses a missing folder, so a lost company must go round it. Without an outline
  // it isn't counted as lost here and meets that refusal.
  const company = lost ? Number(id) : companyNumber(office, id)
  const details = lost || companyDetails(new ReadCall(companies.need(company), office, now))
  // an older one may hold spaces that no screen shows
  const name = inOneLine(details.name)
  // Compared with the name in one line, as the message shows it; capitals count.
  if (typedName !== name) refuse(`Type the company's exact name: ${name}`)
  if (isOwnCompany(call, company)) refuse('This is the company of those who run VexoKX: it stays.')
  if (lost && isClosed(companyFolder(office.settings.data, company)))
    refuse(
      "This company's folder is there, but can't be opened. Give it back its owner and rights, restart VexoKX, then delete it.",
    )
  // noted first: what can't be undone leaves a trace also where it stops half-way
  noteDone(call, { action: 'delete', company, name })
  // Fetched before the deletion, as the mails after it still need the addresses.
  const owners = accounts.outline(company)?.owners ?? []
  if (lost) deleteLost(call, company, keysInCopies(office.settings, company))
  else await deleteCompany(call, company, operatorOf(call).company)
  // Reached only if the deletion didn't fail, so owners aren't told of one that stopped half-way,
  // though the history has it.
  tellOwners(call, owners, { company, name })
}

/** Their own company can send them nothing any more. */
function tellOwners(
  call: OuterCall,
  owners: CompanyOutline['owners'],
  { company, name }: { company: number; name: string },
) {
  // Counted from today: with 14 days, a deletion on 3 March names 17 March.
  const until = letterDate(addDays(todayBd(call.now), COPIES_KEPT))
  call.enter(operatorOf(call).company, inside => {
    for (const { email } of owners)
      mailFromUs(inside, email, {
        subject: `${name} was deleted from VexoKX`,
        lines: [
          `Nobody can sign in to ${name} any more, and all that it kept here is deleted.`,
          `If that isn’t right, write to ${supportContact(call.office.settings)} at once and name company ${company}. Copies in which it still is are kept until ${until}.`,
        ],
      })
  })
}

/** Days; nightly copies end after them. */
const COPIES_KEPT = 14
