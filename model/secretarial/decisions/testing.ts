/*
 * Builds a complete company book in memory, so that a test names only what matters to it. Changes
 * are laid over the top level last and replace a whole entry: passing `settings` drops the default
 * bank and auditor unless the test repeats them. The next numbers are fixed and not worked out
 * from `events`, so a test that adds events sets `next` too. People, offices and holdings are tied
 * by id; Nazrul has neither office nor shares, which leaves him free to be a newcomer.
 */
import type { BookOffice, BookPerson, CompanyBook, OfficeRole } from '../book'

/** A company of three directors for tests: Rahima chairs, Karim manages, and the two hold its 10,000 shares. */
export const testBook = (changes: Partial<CompanyBook> = {}): CompanyBook => ({
  people: [
    person('rahima', 'Rahima Begum', {
      relation: 'wife of',
      father: 'Abdul Hamid',
      address: 'House 3, Banani\nDhaka',
    }),
    person('karim', 'Karim Uddin', {
      relation: 'son of',
      father: 'Jalal Uddin',
      address: '12 Road 5, Dhaka',
    }),
    person('salma', 'Salma Khan'),
    person('nazrul', 'Nazrul Hoque', { father: 'Fazlul Hoque', occupation: 'Engineer' }),
  ],
  offices: [office('rahima', 'chairman'), office('karim', 'managing_director'), office('salma', 'director')],
  shares: [holding('karim', 1, 6000, 1), holding('rahima', 6001, 10_000, 2)],
  charges: [],
  interests: [],
  events: [],
  docs: [],
  tasks: [],
  settings: {
    authorised: 1_000_000,
    nominal: 10,
    cls: 'Ordinary',
    circulation: 'yes',
    sigQuorum: 0,
    boardQuorum: 0,
    venue: '',
    seal: false,
    banks: [
      {
        id: 'main',
        bank: 'BRAC Bank PLC',
        branch: 'Gulshan',
        type: 'current',
        account: '1501',
        signatories: ['karim', 'rahima'],
        mode: 'Jointly by any two of them',
        since: '2024-04-01',
        closed: '',
      },
    ],
    lastNo: { board: 0, circular: 0, agm: 0, egm: 0 },
    auditor: { firm: 'Haque & Co.', address: '', fee: 'Tk. 50,000 + VAT', since: '2024-04-01' },
  },
  company: {
    name: 'Meghna Foods',
    legalName: 'Meghna Foods Ltd.',
    address: 'House 7, Road 11\nGulshan, Dhaka',
    reg: 'C-123456',
    incorporated: '2024-03-10',
    tin: '',
    bin: '',
    tradeLicence: '',
    tradeLicenceFrom: '',
    auditor: '',
    bank: 'BRAC Bank PLC, City Bank',
    yearEnd: '30 June',
    website: '',
    taxCircle: '',
    startupNo: '',
    phone: '',
    email: '',
  },
  next: { board: 5, circular: 3, agm: 2, egm: 1 },
  refExample: 'MF/BM/2026/014',
  can: { edit: true },
  pictures: false,
  ...changes,
})

/**
 * What is given in `more` comes last, so it wins over the id and name.
 */
const person = (id: string, name: string, more: Partial<BookPerson> = {}): BookPerson => ({
  id,
  name,
  ...more,
})

/**
 * The id is made of holder and role, so the same person can't have the same role twice without a
 * clash. An empty `to` leaves the term open.
 */
const office = (holderId: string, role: OfficeRole): BookOffice => ({
  id: `${holderId}-${role}`,
  holderId,
  role,
  from: '2024-03-10',
  to: '',
})

/**
 * Both ends of the range count, hence the 1: 6,001 to 10,000 makes 4,000 shares. Ranges given to
 * `testBook` shouldn't overlap, since nothing here checks them. Paid equals nominal, so the shares
 * are fully paid.
 */
const holding = (holderId: string, from: number, to: number, certNo: number) => ({
  id: `certificate-${certNo}`,
  holderId,
  shares: to - from + 1,
  from,
  to,
  certNo,
  certStatus: 'valid' as const,
  kind: 'opening' as const,
  date: '2024-03-10',
  paid: 10,
  nominal: 10,
})
