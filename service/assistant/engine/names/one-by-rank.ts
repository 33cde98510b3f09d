/*
 * Puts a real name in place of words such as “our newest employee”, so that the rest of the
 * question reads as if the name had been typed. `withOneByRank` goes through `ONES` in order, each
 * entry working on the text the one before it left. A lookup runs only once its pattern has
 * matched and the remaining words still ask for something; if it finds no name, the words stay.
 */
import { addDays, todayBd } from '../../../../model/dates'
import { SOLD_ACCOUNTS } from '../../../../model/money/invoices'
import { LONGEST_PAGE } from '../../../../model/page'
import type { ReadCall } from '../../../kernel/call'
import { whereOpen } from '../../../kernel/where-open'
import { isToldSomebody } from '../messages/not-for'
import { asks, comparable, saysMuch, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Asked } from '../thinking'
import { meantByName } from './meant-by-name'

/**
 * "Who is our newest employee's boss?", "last lead er number ta dao", "when did our biggest customer last pay?": by the name of that one.
 * Whoever asks only who it is gets the list that tells.
 */
export async function withOneByRank(call: ReadCall, said: Asked): Promise<Asked> {
  if (isToldSomebody(said.text)) return said
  let text = comparable(said.text)
  for (const { called, nameOf } of ONES) {
    const found = called.exec(text)
    const rest = text.replace(called, ' ')
    if (!found || !wordsOf(rest).some(word => saysMuch(word) && !asks(word))) continue
    const name = await whereOpen(nameOf(call, found.groups?.firm))
    // “the last invoice, is it paid?”
    if (name) text = text.replace(called, name).replace(ASKED_BEHIND, `$2 $1 `)
  }
  // A rewritten question carries its comparable form, not the words as typed; an untouched one is
  // the same object as before.
  return text === comparable(said.text) ? said : { ...said, text }
}

/**
 * With the name filled in, “INV-7, is it paid?” becomes “is INV-7 paid?”.
 */
const ASKED_BEHIND = /^([^,]+), (is|was|has|did|does) (?:it|he|she) /i

/**
 * Plurals and narrower sets don't match: in “last lead from Dhaka”, the newest of all leads could
 * be the wrong one.
 */
const one = (
  rank: string,
  words: string,
  nameOf: (call: ReadCall, firm?: string) => Promise<string | undefined>,
) => ({
  called: writtenSo(
    `(?<![\\p{L}\\p{M}])(?:(?:the|our|my|amar|amader|আমার|আমাদের) )?(?:${rank}) (?:${words})(?: (?:that )?(?:i|we) (?:added|got|hired|won|sent))?(?![\\p{L}\\p{M}])(?! (?:who|that|which|from|in|of|for|to|first|gul\\p{L}*|der|ra|koy\\p{L}*)(?!\\p{L}))`,
  ),
  nameOf,
})
const NEWEST = 'last|latest|newest|most recent|sh?esh|শেষ'

const ONES = [
  one(NEWEST, 'lead|লিড', async call => {
    const boot = await call.ask('legacy:apiBoot', { lean: true })
    const leads = 'leads' in boot ? boot.leads : []
    return leads.toSorted((one, other) => other.cameIn.localeCompare(one.cameIn))[0]?.name
  }),
  one(
    NEWEST,
    'customer|client|buyer|কাস্টমার',
    async call => (await call.ask('leads.customers.list', { limit: 1 })).items[0]?.name,
  ),
  one('biggest|largest|best|top|sh?obch[ea]y?e boro', 'customer|client|buyer|কাস্টমার', async call => {
    // Today and the 364 days before it make 365. The first row counts as the biggest customer, so
    // this leans on the order of the summary.
    const to = todayBd(call.now)
    const sold = { from: addDays(to, -364), to, accounts: SOLD_ACCOUNTS, sign: -1 as const, label: '' }
    const { rows } = await call.ask('acc.drill.summary', { ...sold, hwm: Number.MAX_SAFE_INTEGER }, 'party')
    return rows[0]?.label
  }),
  one(
    // “Jamuna r shesh invoice” is the last of theirs
    `(?<!(?:['’]s|[\\p{L}\\p{M}]{3} (?:er|r|এর)|[\\p{L}\\p{M}]{3}র) )(?:${NEWEST})`,
    'invoice(?: (?:to|of|for) (?<firm>[^?,]{2,40}?)(?= (?:is|was|been|paid)(?!\\p{L})))?',
    async (call, firm) => {
      // A firm that matches no party on this page gives no number, rather than somebody else's
      // invoice.
      const { items } = await call.ask('acc.invoices.list', { filter: 'all', limit: LONGEST_PAGE })
      const theirs = firm ? meantByName(items, ({ party_name }) => party_name, firm) : items
      return theirs[0]?.mushak_no
    },
  ),
  one(NEWEST, 'applicant|candidate', async call => {
    const { items } = await call.ask('hiring.apps', { sort: 'submitted', limit: 20 })
    return items.find(({ submittedAt }) => submittedAt)?.name
  }),
  one(NEWEST, 'employee|joiner|hire|colleague|staff member', async call => {
    // Colleagues without a start date, or who start after today, don't count as the newest.
    const here = (await call.ask('people.dir')).filter(
      ({ startDate }) => startDate && startDate <= todayBd(call.now),
    )
    return here.toSorted((one, other) => other.startDate.localeCompare(one.startDate))[0]?.name
  }),
]
