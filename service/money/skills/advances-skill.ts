/*
 * Lists who still holds advance money, by reading two ledger accounts up to today. `run` asks for
 * the staff account and the one in `ADVANCES` side by side, keeps the parties with a balance above
 * zero, and writes one block for each account. Colleagues are answered for even when none is left,
 * while suppliers and others appear only if they hold something. `hears` takes questions about
 * suppliers as a group.
 */
import { totalOf } from '../../../model/poisha'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { skill } from '../../kernel/skill'
import { ADVANCES } from './party-standing'
import { taka } from './taka'

const TO_STAFF = '1230'

/** "How much advance have we given to suppliers?", "supplier der koto advance dewa ache" */
const TO_SUPPLIERS = writtenSo(
  '^(?=.*(?<![\\p{L}\\p{M}])(?:suppliers|vendors|(?:supplier|vendor|সাপ্লায়ার)(?: ?(?:der|দের|ra|রা)))(?![\\p{L}\\p{M}]))(?=.*(?<![\\p{L}\\p{M}])(?:how much|what|which|who|koto|kon|kar|কত|কোন|কার)(?![\\p{L}\\p{M}]))',
  '.*(?<![\\p{L}\\p{M}])(?:advances?|deposits?|og?grim|agam|অগ্রিম|আগাম|অ্যাডভান্স)(?![\\p{L}\\p{M}])',
)

export const openAdvances = skill({
  name: 'money_advances',
  title: 'Look who has an advance to give back',
  module: 'money',
  by: 'acc.drill.summary',
  asked: [
    'Who still has an open advance?',
    'Which advances are still open?',
    "Who hasn't settled their advance?",
    'Which deposits did we pay?',
    'কার কার কাছে অগ্রিমের টাকা বাকি আছে?',
    'কে অগ্রিম নিয়ে ফেরত দেয়নি?',
  ],
  // no one supplier is asked about
  hears: text => (TO_SUPPLIERS.test(text) ? {} : undefined),
  takes: {},
  async run(work) {
    // The span opens in 2000 and ends today, so an advance given in an earlier year and what came
    // back since meet in one sum per party.
    const days = {
      from: '2000-01-01',
      to: work.today,
      sign: 1 as const,
      hwm: Number.MAX_SAFE_INTEGER,
      label: '',
    }
    const page = work.link('the ledger', 'money.reports', { kind: 'gl' })
    const [staff = [], others = []] = await Promise.all(
      [TO_STAFF, ADVANCES].map(async account => {
        const { rows } = await work.ask('acc.drill.summary', { ...days, accounts: [account] }, 'party')
        // Somebody who got 5,000 and returned 5,000 stands at zero and is dropped; a negative row
        // would also lower the total in `sumOf`.
        return rows.filter(({ value_p }) => value_p > 0)
      }),
    )
    // A row without a key belongs to no party: it is listed as “Without a name” and counts in the
    // sum, but is left out of `parties`.
    const lineOf = ({ key, label, value_p }: (typeof staff)[number]) =>
      `${key ? label : 'Without a name'}: ${taka(value_p)}`
    const sumOf = (rows: typeof staff) => taka(totalOf(rows, ({ value_p }) => value_p))
    return {
      text: [
        staff.length
          ? `By the books, colleagues still have **${sumOf(staff)}** of advances:`
          : 'By the books, no colleague has an advance to give back.',
        ...pointsOf(staff, lineOf, page),
        ...(others.length
          ? [
              `Suppliers and others hold ${sumOf(others)} that the company paid as a deposit or an advance:`,
              ...pointsOf(others, lineOf, page),
            ]
          : []),
      ].join('\n'),
      parties: [...staff, ...others].flatMap(({ key, label }) => (key ? label : [])),
      isWritten: true,
    }
  },
})
