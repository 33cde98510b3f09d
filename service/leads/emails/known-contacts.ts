import { bdPhoneDigits } from '../../../model/phone'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { everyone, withRole } from '../../people'
import { sameAs } from '../work/edit-lead'

/** Whom the company knows by an address or a number: itself, and those who asked before. */
export function knownContacts(call: ReadCall) {
  const { email = '', website = '', phone = '' } = companyDetails(call).papers ?? {}
  const owners = withRole(call, 'owner').map(id => everyone(call).byId.get(id)?.email ?? '')
  const domains = new Set([email, website, ...owners].map(domainOf).filter(one => one && !SHARED.test(one)))
  return {
    isOurs: (contact: string) =>
      contact.includes('@')
        ? contact === email.toLowerCase() ||
          domains.has(domainOf(contact)) ||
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
