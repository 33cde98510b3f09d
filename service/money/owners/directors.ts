/*
 * Reads from the ledger how the company stands with each director, and who owes it or is owed by
 * it overall. Balances of several contacts are put together under the one that standingFor gives
 * for them. A positive net is owed to the company and a negative one by it, so the figures for a
 * director's loans are turned round while the summary rows keep their sign. A figure a director
 * agreed to is stored apart and compared with the books of the same day on reading.
 */
import { todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { accountOf } from '../../../model/money/chart'
import type { DirectorAccounts, DirectorRow, OwedRow, OwedSummary } from '../../../model/money/founder'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { namesOf, needParty, seenParties, standingFor } from '../contacts/parties'
import { contactBalances, contactSums, netOf, placeTotals } from '../ledger/balances'
import { type Balance, Lines } from '../ledger/ledger-records'
import { Places } from '../places/place-records'
import { bookSums } from '../reports/book-sums'
import { DirectorFigures } from './founder-records'
import { sideOf, TO_US, WE_OWE } from './owed-to'

const [LOAN, PAID_FOR_COMPANY, OWN_ACCOUNT, OWED_BY_THEM] = ['2030', '2031', '1170', '1240'] as const
export const THEIRS = [LOAN, PAID_FOR_COMPANY, OWN_ACCOUNT, OWED_BY_THEM] as string[]

/** What each director lent, paid for the company, and owes it. */
export function directorAccounts(call: ReadCall): DirectorAccounts {
  const standing = standingFor(call)
  // Rows that name no contact belong to no director and are left out.
  const ofParty = groupBy(
    contactBalances(call, { accounts: THEIRS }).filter(({ party }) => party),
    ({ party }) => standing(party),
  )
  const places = call.records(Places).find()
  // A director is listed even with nothing on these accounts, and so is a contact without that
  // role who has a balance there.
  const rows = seenParties(call)
    .filter(({ roles, id }) => roles.includes('director') || ofParty.has(id))
    .map(({ id, name }): DirectorRow => {
      const theirs = ofParty.get(id) ?? []
      const held = (account: string) => netOf(theirs.filter(row => row.account === account))
      // With nets of -500 on 2030, -200 on 2031, 50 on 1170 and 30 on 1240, loan_p is 500,
      // current_p is 200 - 50 = 150, owes_p is 30 and net_p is 620.
      const loan_p = poisha(-held(LOAN))
      const current_p = poisha(-held(PAID_FOR_COMPANY) - held(OWN_ACCOUNT))
      const owes_p = held(OWED_BY_THEM)
      return {
        ...{ party_id: id, name, loan_p, current_p, owes_p, net_p: poisha(loan_p + current_p - owes_p) },
        places: places
          .filter(({ party }) => party && standing(party) === id)
          .map(place => ({ label: place.name, net_p: netOf(theirs.filter(row => row.place === place.id)) })),
        ...agreed(call, id),
      }
    })
  const total = (field: 'loan_p' | 'current_p' | 'owes_p' | 'net_p') => totalOf(rows, row => row[field])
  return {
    rows,
    totals: {
      ...{ loan_p: total('loan_p'), current_p: total('current_p') },
      ...{ owes_p: total('owes_p'), net_p: total('net_p') },
    },
  }
}

/** Their own figure, held against the books of its day. */
function agreed(call: ReadCall, party: string) {
  const names = { in: namesOf(call, party) }
  // The figure with the latest day counts, under whichever of the party's ids it was stored.
  const figure = call.records(DirectorFigures).first({ party: names }, { by: 'asOf', down: true })
  if (!figure) return {}
  // Entries after the day of the figure stay out, or each later cost would look like a
  // disagreement.
  const where = { party: names, account: { in: THEIRS }, date: { to: figure.asOf } }
  // Turning the sign of a zero sum gives -0, which "|| 0" makes a plain 0. A figure of 700 against
  // books of 620 leaves a variance of 80.
  const books = poisha(-call.records(Lines).sum('net', where) || 0)
  return {
    assertion: { amount_p: figure.amount, as_of: figure.asOf, variance_p: poisha(figure.amount - books) },
  }
}

export function assertDirector(
  call: ChangeCall,
  figure: { party_id: string; as_of: string; amount_p: Poisha; source: string },
) {
  const { party_id: party, as_of: asOf, amount_p: amount, source } = figure
  if (!needParty(call, party).roles.includes('director')) refuse('Pick a director.')
  // The id is made of party and day, so a party has one figure for a day.
  call.records(DirectorFigures).put({ id: `${party}:${asOf}`, party, asOf, amount, source, by: call.me.id })
}

export const owedSummary = (call: ReadCall): OwedSummary => ({
  to_us: owedRows(call, TO_US),
  we_owe: [...owedRows(call, WE_OWE), ...lentByBanks(call)].sort(byAmount),
})

/**
 * Compares sizes without the sign, since what the company owes is negative; the largest comes
 * first on either side.
 */
const byAmount = (one: OwedRow, other: OwedRow) => Math.abs(other.net_p) - Math.abs(one.net_p)

/** What banks lent by letting an account be overdrawn. */
function lentByBanks(call: ReadCall) {
  const totals = placeTotals(call)
  return bookSums(call)
    .overdrawn(todayBd(call.now))
    .map(({ id, name }): OwedRow => {
      const { net = poisha(0), last = '' } = totals.get(id) ?? {}
      return { party_id: '', name: `${name}, overdrawn`, net_p: net, last }
    })
}

function owedRows(call: ReadCall, accounts: string[]): OwedRow[] {
  const { keyOf, labelOf } = sideOf(call)
  const rows = contactSums(call, { accounts })
  // A key is either a contact or, for staff paid together, an account code. In the second case
  // party_id stays empty, as there is no single contact to open. Rows of one key that cancel out,
  // such as 300 and -300, are dropped.
  return [...groupBy(rows, keyOf)]
    .map(([key, own]) => ({
      party_id: accountOf(key) ? '' : key,
      name: labelOf(key),
      net_p: netOf(own),
      last: lastDay(own),
    }))
    .filter(({ net_p }) => net_p)
    .sort(byAmount)
}

const lastDay = (rows: Pick<Balance, 'last'>[]) =>
  rows.reduce((latest, { last }) => (last > latest ? last : latest), '')
