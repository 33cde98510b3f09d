/*
 * Builds one company's book as sample data for tests and, through `bookView`, the view of it at a
 * fixed day. Each call makes a new object, so a test can change its copy without touching
 * another's. `changes` is spread last and replaces whole top-level fields: passing `shares` drops
 * all five entries here, and a partial `settings` isn't merged. The helpers below are constants,
 * so `testBook` may only be called once this module has loaded.
 */
import type { BookHolding, BookPerson, CompanyBook } from './book'
import { bookView } from './book-view'

/** A company in which Karim sold his shares to Salma, and an allotment to Nabil was voided. */
export const testBook = (changes: Partial<CompanyBook> = {}): CompanyBook => ({
  people: [
    person('ayesha', { relation: 'daughter of', father: 'Abdur Rahman', address: '12 Road 5\nDhaka' }),
    person('karim', { father: 'Jalal Uddin', occupation: 'Engineer', nationality: 'Bangladeshi' }),
    person('salma', { relation: 'wife of', father: 'Rafiq Hasan', address: '#4 | *Court* Road' }),
    person('nabil'),
  ],
  offices: [
    { id: 'o1', holderId: 'karim', role: 'director', from: '2021-02-03', to: '2024-06-30' },
    { id: 'o2', holderId: 'salma', role: 'director', from: '2023-05-09', to: '' },
    { id: 'o3', holderId: 'karim', role: 'chairman', from: '2022-01-01', to: '' },
    { id: 'o4', holderId: 'ayesha', role: 'managing_director', from: '2021-02-03', to: '' },
  ],
  shares: [
    holding('ayesha', [1, 60_000], { certNo: 1 }),
    holding('karim', [60_001, 100_000], { certNo: 2, certStatus: 'cancelled', until: '2023-05-09' }),
    holding('salma', [60_001, 100_000], { ...SALE, certNo: 3, kind: 'transfer_in', counterparty: 'karim' }),
    holding('karim', [60_001, 100_000], { ...SALE, kind: 'transfer_out', counterparty: 'salma' }),
    holding('nabil', [100_001, 100_500], {
      certNo: 4,
      certStatus: 'cancelled',
      kind: 'allot',
      date: '2024-01-07',
      voided: true,
    }),
  ],
  charges: [],
  interests: [],
  events: [],
  docs: [],
  tasks: [],
  settings: {
    authorised: 10_000_000,
    nominal: 10,
    cls: 'Ordinary',
    circulation: 'yes',
    sigQuorum: 2,
    boardQuorum: 0,
    venue: '',
    seal: false,
    banks: [],
    lastNo: { board: 0, circular: 0, agm: 0, egm: 0 },
    auditor: { firm: '', address: '', fee: '', since: '' },
  },
  company: {
    name: 'Shapla',
    legalName: 'Shapla Software Limited',
    address: '88 Gulshan Avenue, Dhaka',
    reg: 'C-1712/2021',
    incorporated: '2021-02-03',
    tin: '',
    bin: '',
    tradeLicence: '',
    tradeLicenceFrom: '',
    auditor: '',
    bank: '',
    yearEnd: '30 June',
    website: '',
    taxCircle: '',
    startupNo: '',
    phone: '',
    email: '',
  },
  next: { board: 1, circular: 1, agm: 1, egm: 1 },
  refExample: 'SSL/BM/2026/014',
  can: { edit: true },
  pictures: true,
  ...changes,
})

/**
 * The day is fixed so that whatever the view derives from it doesn't shift with the clock.
 */
export const testView = (changes?: Partial<CompanyBook>) => bookView(testBook(changes), '2026-12-24')

/**
 * Spread into both sides of the sale, so that Salma's `transfer_in` and Karim's `transfer_out`
 * agree. The `until` of Karim's first holding repeats this date by hand and has to change with it.
 */
const SALE = { date: '2023-05-09', consideration: 900_000 }

/**
 * The name falls back to the id, so `person('nabil')` is called "nabil" unless the particulars say
 * otherwise.
 */
const person = (id: string, particulars?: Partial<BookPerson>): BookPerson => ({
  id,
  name: id,
  ...particulars,
})

/**
 * Both ends of the range count: 60,001 to 100,000 makes 40,000 shares, hence the `+ 1`. `entry`
 * comes last, so it can override every default.
 */
const holding = (
  holderId: string,
  [from, to]: [from: number, to: number],
  entry: Partial<BookHolding>,
): BookHolding => ({
  id: `${holderId}-${entry.kind}`,
  holderId,
  shares: to - from + 1,
  from,
  to,
  certStatus: 'valid',
  kind: 'opening',
  date: '2021-02-03',
  paid: 10,
  ...entry,
})
