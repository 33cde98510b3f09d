import { createHash } from 'node:crypto'
import { monthStart } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import { poisha } from '../../../model/poisha'
import { ChangeCall, type ReadCall } from '../../kernel/call'
import { type Earlier, keptWhile } from '../../kernel/kept-while'
import type { Where } from '../../kernel/store/where'
import { Places } from '../places/place-records'
import { type Balance, Balances, Lines } from './ledger-records'

interface Asked {
  accounts?: readonly string[]
  /** the first and the last month */
  from?: string
  to?: string
}

/** What each contact's entries of a month come to on an account. Of ten years that is much: ask for what you need. */
export const contactBalances = (call: ReadCall, asked: Asked) =>
  askedBefore(call, ['month', 'account', 'place', 'party'], asked)

/** The same without months and places, for figures that look back over all years. */
export const contactSums = (call: ReadCall, asked: Asked) => askedBefore(call, ['account', 'party'], asked)

/** Pages ask for the same again and again, until something is posted. */
function askedBefore<By extends Part>(call: ReadCall, by: By[], asked: Asked): readonly Sum<By>[] {
  const known = answers(call)
  const key = JSON.stringify([by, asked])
  const before = known.get(key) as Sum<By>[] | undefined
  if (before) return before
  if (known.size >= MOST_ANSWERS) known.clear()
  const found = addUp(call, by, whereOf(asked))
  known.set(key, found)
  return found
}

const answers = keptWhile([Balances], () => new Map<string, readonly Sum[]>())
const MOST_ANSWERS = 50

/** What the entries of each month come to, whoever they were with. */
export function balances(call: ReadCall, asked: Asked = {}) {
  const { accounts, from = '', to = '9999' } = asked
  // whoever saves needs few, and others wait meanwhile
  if (accounts && call instanceof ChangeCall) return withoutContacts(call, whereOf(asked))
  return kept(call).filter(
    ({ month, account }) => month >= from && month <= to && (!accounts || accounts.includes(account)),
  )
}

/** Of ten years they are a few thousand; what was posted since is added up anew. */
const kept = keptWhile<Sum<'month' | 'account' | 'place'>[]>([Balances], (call, earlier) => {
  if (!earlier) return withoutContacts(call, {})
  const { written } = call.records(Balances).since(earlier.seq)
  const months = new Set(written.map(({ month }) => month))
  const accounts = new Set(written.map(({ account }) => account))
  return [
    ...earlier.found.filter(({ month, account }) => !months.has(month) || !accounts.has(account)),
    ...withoutContacts(call, { month: { in: [...months] }, account: { in: [...accounts] } }),
  ]
})

const withoutContacts = (call: ReadCall, where: Where<Balance>) =>
  addUp(call, ['month', 'account', 'place'], where)

const whereOf = ({ accounts, from, to }: Asked): Where<Balance> => ({
  month: { ...(from && { from }), ...(to && { to }) },
  ...(accounts && { account: { in: accounts } }),
})

type Part = 'month' | 'account' | 'place' | 'cash' | 'party'
type Sum<By extends Part = never> = ReturnType<typeof addUp<By>>[number]

const addUp = <By extends Part>(call: ReadCall, by: By[], where: Where<Balance>) =>
  call
    .records(Balances)
    .sums([...new Set<By | 'cash'>([...by, 'cash'])], ['net', 'fc', 'lines'], where, 'last')
    .map(row => ({ ...row, cash: Boolean(row.cash), net: poisha(row.net) }))

export const netOf = (rows: readonly Pick<Balance, 'net'>[]) =>
  poisha(rows.reduce((sum, { net }) => sum + net, 0))

/** What the entries with some contacts come to, under each name that they had. */
export const balancesWith = (call: ReadCall, names: string[]) =>
  call.records(Balances).find({ party: { in: names } })

/** Tells of a month whether anything was posted in it since. */
export function fingerprintOf(call: ReadCall, month: string) {
  const known = fingerprints(call)
  const found = known.get(month) ?? fingerprint(call, month)
  known.set(month, found)
  return found
}

const fingerprints = keptWhile([Balances], (call, earlier?: Earlier<Map<string, string>>) => {
  const changed = earlier ? call.records(Balances).since(earlier.seq).written : []
  const known = new Map(earlier?.found)
  for (const { month } of changed) known.delete(month)
  return known
})

function fingerprint(call: ReadCall, month: string) {
  const span = { from: month, to: month }
  const accounts = [...new Set(balances(call, span).map(({ account }) => account))]
  // as their index has them: nothing is sorted for it
  const rows = addUp(call, ['account', 'place', 'cash', 'party'], whereOf({ ...span, accounts }))
    .map(({ account, place, party, cash, net, fc, lines }) =>
      [month, account, place, party, Number(cash), net, fc, lines].join('|'),
    )
    .sort()
  return createHash('sha256').update(rows.join('\n')).digest('hex')
}

/** What lies in each place by the books. */
export function placeTotals(call: ReadCall) {
  const places = call.records(Places).find()
  const where = { place: { in: places.map(({ id }) => id) } }
  const totals = call.records(Balances).sums(['place'], ['net', 'fc', 'lines'], where, 'last')
  return new Map(totals.map(({ place, net, ...total }) => [place, { ...total, net: poisha(net) }]))
}

/** What a place held at the end of a day, in taka and in its own currency. */
export function placeOn(call: ReadCall, place: string, day: string) {
  const month = day.slice(0, 7)
  const before = call.records(Balances).find({ place })
  const earlier = before.filter(row => row.month < month)
  const within = { place, date: { from: monthStart(day), to: day } }
  const [{ net, fc } = { net: 0, fc: 0 }] = call.records(Lines).sums(['place'], ['net', 'fc'], within)
  return { net: poisha(netOf(earlier) + net), fc: sumOf(earlier, row => row.fc) + fc }
}
