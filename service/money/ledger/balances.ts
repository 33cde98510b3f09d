import { createHash } from 'node:crypto'
import { monthStart } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import { poisha } from '../../../model/poisha'
import { rememberedOf, rememberedOfAll } from '../../../model/remembered'
import { ChangeCall, type ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { type Balance, Balances, Lines } from './ledger-records'

type Row = Balance & { id: string }
type Rows = ReadonlyMap<string, Row>
type Month = ReadonlyMap<string, Rows>

/** Every balance by its month, account and id; a save copies only the few months and accounts that it changed. */
const kept = keptWhile<ReadonlyMap<string, Month>>([Balances], (call, earlier) => {
  const records = call.records(Balances)
  const written = earlier ? records.since(earlier.seq).written : readAll(call)
  const months = new Map(earlier?.found)
  for (const [month, changed] of groupBy(written, ({ month }) => month)) {
    const accounts = new Map(months.get(month))
    for (const [account, rows] of groupBy(changed, ({ account }) => account)) {
      const own = new Map(accounts.get(account))
      for (const row of rows) own.set(row.id, row)
      accounts.set(account, own)
    }
    months.set(month, accounts)
  }
  return months
})

/** Hundreds of thousands: without the names of their fields they come in half the time. */
const readAll = (call: ReadCall) =>
  call
    .records(Balances)
    .pick({}, ['month', 'account', 'place', 'party', 'cash', 'net', 'fc', 'lines', 'last'])
    .map(([id, month, account, place, party, cash, net, fc, lines, last]) => ({
      ...{ id, month, account, place, party, cash, net, fc, lines, last },
    }))

interface Asked {
  accounts?: readonly string[] | undefined
  /** the first and the last month */
  from?: string
  to?: string
}

/** What each contact's entries of a month come to on an account. Of ten years that is much: ask for what you need. */
export const contactBalances = (call: ReadCall, asked: Asked = {}): Row[] =>
  rowsOf(call, asked).flatMap(rows => [...rows.values()])

/** The same without months and places, for figures that look back over all years. */
export const contactSums = (call: ReadCall, asked: Asked): ContactSum[] =>
  [...groupBy(rowsOf(call, asked), accountOf).values()].flatMap(months =>
    overYears([...groupBy(months, yearOf).values()].map(inYear)),
  )

type ContactSum = Omit<Balance, 'month' | 'place'>

/** The same whoever the entries were with. */
export const balances = (call: ReadCall, asked: Asked = {}) => rowsOf(call, asked).flatMap(withoutContacts)

function rowsOf(call: ReadCall, { accounts, from = '', to = '9999' }: Asked) {
  // to read all of ten years takes a second, in which nobody else could save
  if (accounts && call instanceof ChangeCall) {
    const rows = call.records(Balances).find({ account: { in: accounts }, month: { from, to } })
    const ofMonths = groupBy(rows, ({ month, account }) => `${month} ${account}`)
    return [...ofMonths.values()].map((own): Rows => new Map(own.map(row => [row.id, row])))
  }
  const found: Rows[] = []
  for (const [month, byAccount] of kept(call)) {
    if (month < from || month > to) continue
    for (const [account, rows] of byAccount) if (!accounts || accounts.includes(account)) found.push(rows)
  }
  return found
}

/** Of a month on an account, added up once for as long as nobody changes them. */
const withoutContacts = rememberedOf((rows: Rows) =>
  [...groupBy([...rows.values()], ({ place, cash }) => `${place}|${cash}`).values()].map(
    (own): Omit<Balance, 'party'> => {
      const { month, account, place, cash } = own[0] as Balance
      return { ...{ month, account, place, cash }, ...addedUp(own) }
    },
  ),
)

/** All rows of a month on an account have these alike. */
const accountOf = (rows: Rows) => firstOf(rows)?.account
const yearOf = (rows: Rows) => firstOf(rows)?.month.slice(0, 4)
const firstOf = ([first]: Iterable<[string, Row]>) => first?.[1]

/** Of a year on an account, added up once for as long as nobody changes any of its months; then of all years. */
const inYear = rememberedOfAll((months: readonly Rows[]) =>
  byContact(months.flatMap(rows => [...rows.values()])),
)
const overYears = rememberedOfAll((years: readonly ContactSum[][]) => byContact(years.flat()))

const byContact = (rows: ContactSum[]) =>
  [...groupBy(rows, ({ party, cash }) => `${party}|${cash}`).values()].map((own): ContactSum => {
    const { account, party, cash } = own[0] as ContactSum
    return { ...{ account, party, cash }, ...addedUp(own) }
  })

const addedUp = (rows: Pick<Balance, 'net' | 'fc' | 'lines' | 'last'>[]) => ({
  net: netOf(rows),
  fc: sumOf(rows, ({ fc }) => fc),
  lines: sumOf(rows, ({ lines }) => lines),
  last: rows.reduce((latest, { last }) => (last > latest ? last : latest), ''),
})

export const netOf = (rows: Pick<Balance, 'net'>[]) => poisha(rows.reduce((sum, { net }) => sum + net, 0))

/** What the entries with some contacts come to, under each name that they had. */
export const balancesWith = (call: ReadCall, names: string[]) =>
  call.records(Balances).find({ party: { in: names } })

/** Tells of a month whether anything was posted in it since. */
export const fingerprintOf = (call: ReadCall, month: string) => fingerprint(kept(call).get(month) ?? NOTHING)

const NOTHING: Month = new Map()
const fingerprint = rememberedOf((accounts: Month) => {
  const rows = [...accounts.values()]
    .flatMap(rows => [...rows.values()])
    .map(({ id, net, fc, lines }) => [id, net, fc, lines].join('|'))
    .sort()
  return createHash('sha256').update(rows.join('\n')).digest('hex')
})

/** What lies in each place by the books. */
export const placeTotals = (call: ReadCall) =>
  new Map(
    [...groupBy(balances(call), ({ place }) => place)].flatMap(([place, rows]) =>
      place ? [[place, addedUp(rows)]] : [],
    ),
  )

/** What a place held at the end of a day, in taka and in its own currency. */
export function placeOn(call: ReadCall, place: string, day: string) {
  const month = day.slice(0, 7)
  const before = call.records(Balances).find({ place })
  const earlier = before.filter(row => row.month < month)
  const within = { place, date: { from: monthStart(day), to: day } }
  const [{ net, fc } = { net: 0, fc: 0 }] = call.records(Lines).sums(['place'], ['net', 'fc'], within)
  return { net: poisha(netOf(earlier) + net), fc: sumOf(earlier, row => row.fc) + fc }
}
