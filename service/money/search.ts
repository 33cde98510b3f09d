/*
 * Describes to the search how money contacts and entries are found and shown. Each source names
 * the records it looks through, narrows them with among, and turns a match into a title, a line
 * below it and the page to open.
 */
import { shortDate } from '../../model/dates'
import { partyRolesText } from '../../model/money/party'
import { formatMoney } from '../../model/money-text'
import type { SearchSource } from '../kernel/module'
import { firmNames, seenParty } from './contacts/parties'
import { Parties, type StoredParty } from './contacts/party-records'
import { type Journal, Journals } from './ledger/ledger-records'

/** Entries that stand, by what they were for, their number and that of their bill. */
const entries: SearchSource<Journal> = {
  key: 'entries',
  label: 'Money entries',
  listedBy: 'acc.drill.page',
  kind: Journals,
  // Leaves out entries that were made to reverse another one.
  among: () => [{ where: { reverses: '' } }],
  // An entry without a text of its own is titled by what it was for.
  hit: (_call, { id, what, text, no, date, amount }) => ({
    id,
    title: text || what,
    sub: [formatMoney(amount), shortDate(date), no].join(' · '),
    page: 'money.entry',
    params: { id },
  }),
}

const contacts: SearchSource<StoredParty> = {
  key: 'contacts',
  label: 'Money contacts',
  listedBy: 'acc.parties.list',
  kind: Parties,
  among: () => [{ where: { removed: false } }],
  firms: firmNames,
  hit: (_call, party) => ({
    id: party.id,
    title: party.name,
    sub: partyRolesText(seenParty(party)),
    page: 'money.owed',
    params: { tab: 'contacts', contact: party.id },
  }),
}

export const search = [contacts, entries]
