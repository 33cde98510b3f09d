import { bdPhoneDigits } from '../../../model/phone'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { sameAs } from '../work/edit-lead'

/** Whom the company knows by an address or a number: itself, and those who asked before. */
export function knownContacts(call: ReadCall) {
  const { email = '', website = '', phone = '' } = companyDetails(call).papers ?? {}
  // not those of its mailboxes: at a provider or a university, customers have theirs as well
  const domain = domainOf(website) ?? ''
  const isOwnDomain = domain !== '' && !SHARED.test(domain)
  return {
    isOurs: (contact: string) =>
      contact.includes('@')
        ? contact === email.toLowerCase() ||
          (isOwnDomain && domainOf(contact) === domain) ||
          Boolean(call.modules.members.byEmail(call, contact))
        : Boolean(phone) && bdPhoneDigits(contact) === bdPhoneDigits(phone),
    firstWords: (address: string) => sameAs(call, { email: address, phone: '' })?.notes,
  }
}

/** Of a mailbox or a website: "Info@Shop.com" and "https://www.shop.com/contact" are both of "shop.com". */
const domainOf = (text: string) =>
  /(?:^|@|\/\/)(?:www\.)?([^\s@/:?#]+\.[^\s@/:?#]+)(?=$|[/:?#])/i.exec(text.trim())?.[1]?.toLowerCase()

/** Where anybody has a mailbox or a page. */
const SHARED =
  /^(gmail|googlemail|yahoo|ymail|rocketmail|hotmail|outlook|live|msn|icloud|me|aol|proton|protonmail|gmx|zoho|facebook|fb)\./
