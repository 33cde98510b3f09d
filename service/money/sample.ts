/*
 * Fills a sample company's books by making calls in the name of given people at given times. The
 * first step sets Money up through switchedOn, which hands back the ids of the places and parties
 * it added. From a month and those ids, salariesPaidIn and monthOf make lists of events without
 * posting anything, and the step posts them one by one up to today. Cash is counted last, because
 * the count is read from the books just filled. Invoices and statements follow as steps of their
 * own.
 */
import { addDays, monthLater, monthStart, todayBd } from '../../model/dates'
import type { EntryCard } from '../../model/money/entry'
import type { IntentId } from '../../model/money/intents'
import type { PartyRole } from '../../model/money/party'
import type { NewPlace } from '../../model/money/place'
import { fromTaka, type Poisha, poisha } from '../../model/poisha'
import type { Sample, SampleStep } from '../kernel/sample'
import { approvedSalaries } from '../payroll'
import { everyone } from '../people'
import { sampleStatements } from './bank/sample-statements'
import { invoices } from './invoices/sample-invoices'
import { placeOn } from './ledger/balances'

const OWNER = 'ayesha@padma.example'
const ACCOUNTS = 'rafiqul@padma.example'
const ACCOUNTANT = 'sharmin@padma.example'
const BEGAN = '2026-07-01'

const taka = (amount: number): Poisha => poisha(amount * 100)
/**
 * Ten o'clock at +06:00 is 04:00 in UTC, so the day is the same in both.
 */
const morning = (day: string) => `${day}T10:00:00+06:00`

interface Around {
  places: Record<'bank' | 'bkash' | 'cash' | 'card', string>
  parties: Record<'aarong' | 'crescent' | 'yarn' | 'landlord' | 'power', string>
}

/** Half a year of a knitwear maker's money: sales, wages, yarn and rent, and what its owner put in. */
export const sample: SampleStep[] = [
  {
    key: 'money.books',
    async run(sample) {
      const around = await switchedOn(sample)
      // the salaries that were approved before the books began
      await sample.until(sample.now)
      const today = todayBd(sample.now)
      // The salaries of a month go in before its other entries, so posting doesn't run by day: the
      // pay of the 5th comes before the rent of the 2nd.
      for (let month = BEGAN; month <= today; month = monthStart(month, 1))
        for (const [day, intent, card, ref] of [
          ...salariesPaidIn(sample, month, around),
          ...monthOf(month, around),
        ]) {
          // Both lists cover a whole month, so the current one is cut here. With today on the
          // 12th, the sale of the 14th is left out. Days are ISO text, which compares in date
          // order.
          if (day > today) continue
          await sample.call(ACCOUNTS, morning(day), 'acc.quick.post', intent, card, day, { ref: ref ?? '' })
        }
      await countCash(sample, today, around.places.cash)
    },
  },
  // what was paid on them is on the statements too
  invoices,
  sampleStatements,
]

async function switchedOn(sample: Sample): Promise<Around> {
  const { call, inside } = sample
  const at = morning(BEGAN)
  // checkDates refuses books that start after today, so this is called on the morning of the start
  // itself. The first year given here runs 137 days, well within the 548 allowed.
  await call(OWNER, at, 'acc.setup.switchOn', {
    ...{ first_from: '2016-02-14', first_to: '2016-06-30', books_from: BEGAN, fy_start: 7 },
    ...{ sells: ['goods'], vat_status: 'registered', first_year: 'no', start: 'catchup' },
  })
  const idOf = inside(at, change => new Map(everyone(change).list.map(({ email, id }) => [email, id])))
  for (const [email, accounting] of [
    [ACCOUNTS, 'admin'],
    [ACCOUNTANT, 'lead'],
  ] as const)
    await call(OWNER, at, 'people.access.rules', idOf.get(email) ?? '', { areas: { accounting }, deny: [] })
  const place = async (draft: Partial<NewPlace>) => {
    // A bank account in taka with the rest blank. The draft is spread over it, so each place below
    // names just what differs.
    const empty = {
      kind: 'bank' as const,
      name: '',
      bank: '',
      last4: '',
      currency: 'BDT',
      holder_person_id: '',
    }
    return (await call(OWNER, at, 'acc.place.add', { ...empty, ...draft })).id
  }
  const party = async (name: string, role: PartyRole) =>
    (await call(OWNER, at, 'acc.party.add', { name, role })).id
  const places = {
    bank: await place({ name: 'Current account', bank: 'Padma Bank', last4: '4417' }),
    bkash: await place({ kind: 'bkash', name: 'bKash merchant' }),
    cash: await place({ kind: 'cash', name: 'Factory cash box' }),
    card: await place({
      ...{ kind: 'personal', name: "Ayesha's card", currency: 'USD' },
      holder_person_id: idOf.get(OWNER) ?? '',
    }),
  }
  await call(OWNER, at, 'acc.settings.save', { incentives_paid_from: places.bank })
  // Entered before acc.setup.finish: enterOpening posts at once during setup, but afterwards wants
  // a reason and an approval, and the last two arguments are empty here. The two balances make
  // 3,492,000 taka.
  await call(
    OWNER,
    at,
    'acc.setup.opening',
    [
      { place_id: places.bank, amount_p: taka(3_450_000) },
      { place_id: places.cash, amount_p: taka(42_000) },
    ],
    'earned',
    '',
    '',
  )
  // The same rate as the spot_rate on the card's monthly entry in monthOf; change both together.
  await call(OWNER, at, 'acc.fx.override', {
    ...{ cur: 'USD', on_date: BEGAN, rate: '122.40', reason: "The rate on the card's statement" },
  })
  await call(OWNER, morning('2026-07-06'), 'acc.founder.capture', {
    ...{ kind: 'director_loan', person_id: idOf.get(OWNER) ?? '', place_id: places.bank },
    ...{ amount_p: taka(800_000), date: '2026-07-06' },
  })
  await call(OWNER, morning('2026-07-20'), 'acc.setup.finish', 'no')
  // These calls come after the one for 20 July but carry the time of the first day, ahead of the
  // rent of 2 July, the earliest entry that names a party.
  return {
    places,
    parties: {
      aarong: await party('Shapla Fashion Ltd', 'customer'),
      crescent: await party('Nordic Knit AB', 'customer'),
      yarn: await party('Meghna Yarn Mills', 'supplier'),
      landlord: await party('Konabari Estates', 'supplier'),
      power: await party('Gazipur Power Supply', 'supplier'),
    },
  }
}

/**
 * The parts stand in the order in which the first step takes them apart for acc.quick.post.
 */
type Event = [day: string, intent: IntentId, card: EntryCard, ref?: string]

/** Each month pays what was approved for the one before, and its tax. */
function salariesPaidIn({ inside }: Sample, month: string, { places: { bank } }: Around): Event[] {
  const day = addDays(month, 4)
  // Asked with the time of the payment: on 5 August it looks for the salaries of July.
  const due = inside(morning(day), call => approvedSalaries(call, monthLater(month, -1)))
  // July pays nobody, even where June was approved, so the first wages leave the bank in August.
  if (!due || month === BEGAN) return []
  const tax = { amount_p: fromTaka(due.tax), what: 'salary_tds' as const, challan: `S-${month.slice(0, 7)}` }
  // Net pay goes out on the 5th and its tax on the 10th; without tax there is no second event.
  return [
    [day, 'salary', { place_id: bank, amount_p: fromTaka(due.net), text: 'Wages and salaries' }],
    ...(due.tax ? [[addDays(month, 9), 'tax', { place_id: bank, ...tax }] satisfies Event] : []),
  ]
}

/** Sales grow towards the winter; the rest comes every month. */
function monthOf(month: string, { places, parties }: Around): Event[] {
  const { bank, bkash, cash, card } = places
  // Months since July, which drives the growth: December gives 5, so sales are 2,600,000 + 5 ×
  // 180,000 = 3,500,000 and the serial is 06.
  const place = Number(month.slice(5, 7)) - 7
  const on = (day: number) => addDays(month, day - 1)
  const sales = 2_600_000 + place * 180_000
  const serial = String(place + 1).padStart(2, '0')
  // Some amounts belong together. The 9,000 held back from the rent on the 2nd is what the tax of
  // the 15th pays. The cash box gets 60,000 and spends 23,750 and 9,600, so it gains 26,650 in a
  // full month and doesn't run dry.
  return [
    [
      on(2),
      'rent',
      { place_id: bank, amount_p: taka(171_000), party_id: parties.landlord, tds_p: taka(9000) },
    ],
    [on(4), 'move', { place_id: bank, amount_p: taka(60_000), to_place_id: cash }],
    [
      on(8),
      'paid_bill',
      {
        place_id: bank,
        amount_p: taka(640_000 + place * 35_000),
        party_id: parties.yarn,
        account_id: '5010',
        vat_p: taka(52_000),
      },
      `MY-26${serial}`,
    ],
    [
      on(11),
      'sale',
      { place_id: bank, amount_p: taka(sales), party_id: parties.crescent, account_id: '4020', vat_bp: 0 },
    ],
    [
      on(14),
      'sale',
      {
        ...{ place_id: bank, amount_p: taka(218_500), party_id: parties.aarong, account_id: '4020' },
        ...{ vat_bp: 1500, tds_p: taka(11_500) },
      },
    ],
    [on(15), 'tax', { place_id: bank, amount_p: taka(9000), what: 'supplier_tds', challan: `T-26${serial}` }],
    [
      on(16),
      'sale',
      { place_id: bkash, amount_p: taka(38_000 + place * 4000), account_id: '4020', vat_bp: 1500 },
    ],
    [on(18), 'cost', { place_id: bank, amount_p: taka(96_400), party_id: parties.power, account_id: '6030' }],
    [
      on(20),
      'cost',
      { place_id: cash, amount_p: taka(23_750), account_id: '6070', text: 'Truck to Chattogram' },
    ],
    [on(21), 'cost', { place_id: cash, amount_p: taka(9600), account_id: '6080', text: 'Tea and guests' }],
    [
      on(22),
      'personal_account',
      {
        place_id: card,
        amount_p: poisha(8900),
        account_id: '6050',
        spot_rate: '122.40',
        text: 'Design software',
      },
    ],
    ...(place === 1
      ? ([
          [
            on(23),
            'deposit_paid',
            {
              place_id: bank,
              amount_p: taka(300_000),
              party_id: parties.landlord,
              text: 'For the second floor',
            },
          ],
        ] satisfies Event[])
      : []),
    [on(25), 'bank_charge', { place_id: bank, amount_p: taka(1150) }],
  ]
}

async function countCash({ call, inside }: Sample, today: string, place_id: string) {
  const [at, as_of] = [morning(today), addDays(today, -2)]
  // The counted amount is the books' own balance two days before today, so the count agrees with
  // them whatever was posted above.
  const { net: balance_p } = inside(at, change => placeOn(change, place_id, as_of))
  await call(ACCOUNTS, at, 'acc.assertion.add', { place_id, balance_p, as_of })
}
