/*
 * Turns a company's book into its registers, as plain tables of strings or as paper text.
 * REGISTERS sets the keys, and HEADS and ROWS hold the column titles and a row builder under the
 * same keys. registerTable pairs the two without escaping; registerText calls it, escapes the
 * cells through rowText and puts title, law and day above. Nothing is stored: the rows are worked
 * out from the BookView at each call. Folios follow the order of the book's share lines, so that
 * order has to stay as it is.
 */
import { groupBy } from '../group-by'
import { sumOf } from '../numbers'
import { type BookHolding, type BookPerson, type HoldingKind, OFFICE_ROLE_LABELS } from './book'
import type { BookView } from './book-view'
import { escapePaper } from './paper-text'
import { formatTk, groupIN, paperDate } from './phrases'

/** What the law has a company write down. All of it comes from the book; nobody types into a register. */
export const REGISTERS = [
  { key: 'members', name: 'Register of members', law: 'Companies Act 1994 s.34' },
  { key: 'directors', name: 'Register of directors and officers', law: 'Companies Act 1994 s.115' },
  {
    key: 'ledger',
    name: 'Register of allotments and transfers',
    law: 'Practice (kept with the register of members)',
  },
  { key: 'certificates', name: 'Register of share certificates', law: 'Practice (Act s.158)' },
  { key: 'charges', name: 'Register of mortgages and charges', law: 'Companies Act 1994 s.174' },
  {
    key: 'interests',
    name: 'Register of contracts with interested directors',
    law: 'Companies Act 1994 s.130',
  },
] as const
/**
 * A union drawn from REGISTERS itself, so a register added there won't compile until HEADS and
 * ROWS have an entry for it.
 */
export type RegisterKey = (typeof REGISTERS)[number]['key']

/**
 * Cells come out raw here; escaping happens in registerText, so a caller that puts them into paper
 * text has to escape them itself.
 */
export const registerTable = (view: BookView, key: RegisterKey) => ({
  head: HEADS[key],
  rows: ROWS[key](view),
})

/** A register as paper text, as at a day. */
export function registerText(view: BookView, key: RegisterKey, date: string) {
  // The cast drops undefined: a RegisterKey comes from this very array, so find has a match.
  const { name, law } = REGISTERS.find(register => register.key === key) as (typeof REGISTERS)[number]
  const { head, rows } = registerTable(view, key)
  const { reg } = view.co
  // With an empty reg the && yields the empty string itself, and the company's name stands alone.
  const company = `${escapePaper(view.legal)}${reg && `, registration no. ${escapePaper(reg)}`}`
  return [
    `:: **${escapePaper(name.toUpperCase())}**`,
    `:: ${company} · ${law} · as at ${paperDate(date)}`,
    rows.length
      ? [rowText(head), `|${head.map(() => '---').join('|')}|`, ...rows.map(rowText)].join('\n')
      : '*No entries.*',
    key === 'members' && view.s.authorised ? capitalLine(view) : '',
  ]
    .filter(Boolean)
    .join('\n\n')
}

/** Each member keeps the number of their page. */
export const registerFolios = (view: BookView) =>
  new Map([...new Set(view.b.shares.map(line => line.holderId))].map((id, index) => [id, index + 1]))

/**
 * Titles stand in the order in which ROWS builds its cells. The types don't compare the two
 * lengths, so a column has to be added or moved in both.
 */
const HEADS: Record<RegisterKey, string[]> = {
  members: [
    'Folio',
    'Member',
    'Address and occupation',
    'Shares held',
    'Distinctive numbers',
    'Paid up',
    'Member since',
    'Ceased',
  ],
  directors: [
    "Name and father's name",
    'Address',
    'Nationality and occupation',
    'Office',
    'From',
    'To',
    'Other directorships',
  ],
  ledger: ['Date', 'Entry', 'Member', 'Shares', 'Distinctive numbers', 'Certificate', 'From / to', 'Price'],
  certificates: ['Certificate', 'Member', 'Shares', 'Distinctive numbers', 'Issued', 'Status'],
  charges: ['Created', 'Chargeholder', 'Amount', 'Charge and property', 'Satisfied'],
  interests: ['Date', 'Director', 'Contract or arrangement'],
}

const ROWS: Record<RegisterKey, (view: BookView) => string[][]> = {
  // Rows come from all share lines, not from the standing ones, so a member who has left keeps a
  // row and a folio.
  members: view => {
    const folios = registerFolios(view)
    const held = groupBy(view.standing, line => line.holderId)
    return [...groupBy(view.b.shares, line => line.holderId)].map(([id, lines]) => {
      const { name = '', address, occupation } = view.byId.get(id) ?? {}
      const standing = held.get(id) ?? []
      // This sum decides two other cells: at 0 "Paid up" is blank and "Ceased" is filled,
      // otherwise the other way round.
      const shares = sumOf(standing, line => line.shares)
      // The last transfer out in book order. Who passes on 40 of 100 shares has such a line too,
      // but still holds 60, so no date is printed.
      const left = lines.findLast(line => line.kind === 'transfer_out')
      return [
        String(folios.get(id)),
        name,
        joined('; ', address, occupation),
        groupIN(shares),
        standing.map(numbersOf).join(', '),
        shares ? formatTk(sumOf(standing, line => line.paid * line.shares)) : '',
        // a voided allotment made nobody a member
        paperDate(lines.find(line => !line.voided)?.date ?? ''),
        shares ? '' : paperDate(left?.date ?? ''),
      ]
    })
  },
  // One row for each office: somebody who was director twice has two rows, with the same
  // particulars repeated.
  directors: view =>
    [...groupBy(view.b.offices, office => office.holderId)].flatMap(([id, offices]) => {
      const person = view.byId.get(id)
      const particulars = [
        person ? nameWithParent(person) : '',
        person?.address ?? '',
        joined(', ', person?.nationality, person?.occupation),
      ]
      return offices.map(({ role, from, to }) => [
        ...particulars,
        OFFICE_ROLE_LABELS[role],
        paperDate(from),
        paperDate(to),
        person?.otherDirs ?? '',
      ])
    }),
  // Keeps the book's order, and voided lines stay in, marked "(void)". A missing or zero number,
  // certificate or price leaves its cell blank.
  ledger: view =>
    view.b.shares.map(line => [
      paperDate(line.date),
      `${LEDGER_ENTRY_LABELS[line.kind]}${line.voided ? ' (void)' : ''}`,
      view.name(line.holderId),
      groupIN(line.shares),
      line.from ? numbersOf(line) : '',
      line.certNo ? String(line.certNo) : '',
      line.counterparty ?? '',
      line.consideration ? formatTk(line.consideration) : '',
    ]),
  // filter makes a new array, so the sort, which works in place, leaves b.shares in the order that
  // the folios depend on.
  certificates: view =>
    view.b.shares
      .filter((line): line is BookHolding & { certNo: number } => Boolean(line.certNo))
      .sort((one, other) => one.certNo - other.certNo)
      .map(line => [
        String(line.certNo),
        view.name(line.holderId),
        groupIN(line.shares),
        numbersOf(line),
        paperDate(line.date),
        line.certStatus === 'cancelled' ? 'Cancelled' : 'Valid',
      ]),
  charges: view =>
    view.b.charges.map(({ date, holder, amount, kind, property, satisfied }) => [
      paperDate(date),
      holder,
      amount ? formatTk(amount) : '',
      joined(': ', kind, property),
      paperDate(satisfied),
    ]),
  interests: view =>
    view.b.interests.map(({ date, holderId, nature }) => [paperDate(date), view.name(holderId), nature]),
}

const LEDGER_ENTRY_LABELS: Record<HoldingKind, string> = {
  opening: "Subscribers' shares / opening entry",
  allot: 'Allotment',
  transfer_in: 'Transfer in',
  transfer_out: 'Transfer out',
  balance: 'Balance certificate',
}

const numbersOf = ({ from, to }: BookHolding) => `${groupIN(from)} to ${groupIN(to)}`

/**
 * Drops missing parts before joining, so no separator is left hanging: no address and the
 * occupation "Teacher" give "Teacher", not "; Teacher".
 */
const joined = (between: string, ...parts: (string | undefined)[]) => parts.filter(Boolean).join(between)

const PARENT_PREFIXES = { 'son of': 'S/o', 'daughter of': 'D/o', 'wife of': 'W/o' }

/**
 * A father with the relation "daughter of" gives "Ayesha (D/o Abdur Rahman)"; without a relation
 * the neutral "Father/Husband:" stands there.
 */
const nameWithParent = ({ name, father, relation }: BookPerson) =>
  father ? `${name} (${relation ? PARENT_PREFIXES[relation] : 'Father/Husband:'} ${father})` : name

/**
 * An empty cell becomes a space, so each row keeps as many cells as the head.
 */
const rowText = (cells: string[]) => `| ${cells.map(cell => escapePaper(cell) || ' ').join(' | ')} |`

/**
 * The last figure is the nominal value of what is issued: 10,000 shares of Tk 10 make Tk 1,00,000.
 */
const capitalLine = ({ s, issued }: BookView) =>
  `Authorised capital ${formatTk(s.authorised)}; issued ${groupIN(issued)} shares of ${formatTk(s.nominal)} each (${formatTk(issued * s.nominal)}).`
