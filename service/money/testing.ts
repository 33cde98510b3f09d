import type { BankDecision } from '../../model/money/bank-review'
import type { NewPlace } from '../../model/money/place'
import type { SwitchOn } from '../../model/money/setup'
import { poisha } from '../../model/poisha'
import type { StaffedCompany, TestCompany } from '../testing'
import { sent } from './bank/statement-files'
import { balances, netOf } from './ledger/balances'

/** The owner switches Money on, for a company that sells services and is registered for VAT. */
export const openBooks = (company: Pick<TestCompany, 'as'>, answers: Partial<SwitchOn> = {}) =>
  company.as('ayesha').rpc('acc.setup.switchOn', {
    ...{ first_from: '2026-07-01', first_to: '2027-06-30', books_from: '2026-07-01', fy_start: 7 },
    ...{ sells: ['services'], vat_status: 'registered', first_year: 'no', start: 'new' },
    ...answers,
  })

const ACCOUNT = { kind: 'bank', name: 'City Bank', bank: '', last4: '', currency: 'BDT' } as const

/** Where money lies: an account of the company's own, unless told otherwise. */
export async function addPlace(company: Pick<TestCompany, 'as'>, place: Partial<NewPlace> = {}) {
  const { id } = await company
    .as('ayesha')
    .rpc('acc.place.add', { ...ACCOUNT, holder_person_id: '', ...place })
  return id
}

/** What each account comes to in taka, debits above nothing. */
export const accountTotals = (company: Pick<TestCompany, 'inside'>): Record<string, number> =>
  company.inside(call =>
    Object.fromEntries(
      [...new Set(balances(call).map(({ account }) => account))]
        .sort()
        .map(code => [code, netOf(balances(call).filter(({ account }) => account === code)) / 100] as const)
        .filter(([, net]) => net),
    ),
  )

/** A journal of these amounts in taka, which Farhana approves. */
export const bookJournal = (
  company: StaffedCompany,
  date: string,
  sides: Record<string, number>,
  party_id?: string,
) => bookJournalWith(company, date, [{ party_id, sides }])

/** One whose sides are several contacts'. */
export async function bookJournalWith(
  company: StaffedCompany,
  date: string,
  contacts: { party_id?: string; sides: Record<string, number> }[],
) {
  const { farhana } = company.ids
  const owner = company.as('ayesha')
  await owner.rpc('people.access.rules', farhana, { areas: { accounting: 'admin' }, deny: [] })
  await owner.rpc('acc.manual.draft', {
    ...{ date, kind: 'accrual', memo: 'Accrued' },
    lines: contacts.flatMap(({ party_id, sides }) =>
      Object.entries(sides).map(([account_id, net]) => ({
        ...{ account_id, dc: net > 0 ? 'D' : 'C', amount_p: poisha(Math.abs(net) * 100), text: '' },
        party_id,
      })),
    ),
  })
  const { items } = await company.as('farhana').rpc('waits.list', 'money.approval', {})
  await company.as('farhana').rpc('acc.manual.approve', items[0]?.id ?? '')
}

/** What moved through an account, in taka. */
export type Moved = [day: string, text: string, amount: number]

/** A statement comes in: of each line its day, text, amount and what the account held after it. */
export async function bankSends(
  { rpc }: Pick<ReturnType<TestCompany['as']>, 'rpc'>,
  place_id: string,
  rows: string[],
) {
  const file = sent('bank.csv', ['Date,Details,Amount,Balance', ...rows].join('\n'))
  const preview = await rpc('acc.import.preview', file)
  const spec = preview.kind === 'table' ? preview.guess : undefined
  return rpc('acc.import.upload', { place_id, profile: { spec } }, file)
}

/**
 * The bank's statement of a month comes in, its lines are sorted as is proposed, or as `known` says of what nobody wrote
 * down, and the month is closed. Answers what the account holds by then, and what kept the month open.
 */
export async function closeMonth(
  { rpc }: ReturnType<TestCompany['as']>,
  month: string,
  { place, held, moved, known = {} }: { place: string; held: number; moved: Moved[]; known?: Known },
) {
  const rows = moved
    .toSorted(([one], [other]) => one.localeCompare(other))
    .map(([day, text, amount]) => {
      held += amount
      return [day, text, amount, held].join(',')
    })
  const { new_lines } = await bankSends({ rpc }, place, rows)
  if (new_lines !== rows.length) throw new Error(`${new_lines} of ${rows.length} lines of ${month} came in`)
  for (const { id, description, suggestion } of (await rpc('acc.review.inbox', 'all')).lines) {
    const decision = known[description] ?? suggestion?.proposal.decision
    if (decision) await rpc('acc.bank.decide', id, decision, {})
  }
  const { problems } = await rpc('acc.close.run', month, 'full')
  return { held, problems }
}
type Known = Record<string, BankDecision>
