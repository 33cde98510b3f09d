/*
 * Checks that a payment ends up in the books once, however the statements that carry it overlap.
 * The first test plays a bank with seeded random steps, sends cuts of its account as files, takes
 * some back, and after each step compares the stored lines with the payments of the files that
 * still stand. The others trace by hand the cases where equal lines meet, with balances typed or
 * printed on each row.
 */
import { expect, test } from 'vitest'
import { sumOf } from '../../../model/numbers'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany } from '../../testing'
import { addPlace, bankSends, openBooks } from '../testing'
import { BankLines, Imports } from './bank-records'
import { sent } from './statement-files'

/**
 * Payments are told apart as objects, not by their content: two sales of one day with the same
 * text and amount are still two payments in `indexOf` and in a Set.
 */
interface Payment {
  day: string
  text: string
  amount: number
}

/**
 * `payments` and `closing` are as they were when the file was sent, which lets sendNext notice
 * that the account changed since.
 */
interface Sent {
  id: string
  payments: Payment[]
  closing: number
  stands: boolean
}

const TEXTS = { Sale: 17_011, Fee: -1303, Rent: -5501 }

/** Always the same numbers, so that a fault comes back. */
function dice(seed: number) {
  // `last` stays below 2 ** 31, so `roll(n)` gives 0 to n − 1. `roll(0)` gives 0, which makes
  // `one` of an empty list undefined; takeBack and sendNext count on that.
  let last = seed * 104_729
  return (sides: number) => {
    last = (last * 1_103_515_245 + 12_345) % 2 ** 31
    return Math.floor((last / 2 ** 31) * sides)
  }
}

test.each([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12])(
  'whatever statements overlap, cut a day in two or are taken back, each payment is there once: %i',
  async seed => {
    const company = openStaffedCompany()
    const owner = company.as('ayesha')
    await openBooks(company)
    const bank = await addPlace(company)
    const roll = dice(seed)
    const one = <Item>(items: Item[]) => items[roll(items.length)]
    const dayOf = (day: number) => `2026-10-${String(day).padStart(2, '0')}`

    // as the bank has it
    const account: Payment[] = []
    let today = 1
    // The balance after the first `at` payments, so `heldBefore(0)` is the 1,000,000 the account
    // starts with.
    const heldBefore = (at: number) => sumOf(account.slice(0, at), ({ amount }) => amount) + 1_000_000
    // Gives the position of the first payment of a day, or the end of the account for a later one.
    // Days are padded to two digits so that comparing text compares dates.
    const startOf = (day: number) => account.filter(payment => payment.day < dayOf(day)).length
    // A payment goes to the end of its own day, even when later days are there already, and shifts
    // the balances after it. On day 1 the amount is moved by 7919 % 997 = 940, so a fee of −1303
    // becomes −363.
    const pay = (day: number) => {
      const [text, usual] = one(Object.entries(TEXTS)) ?? ['', 0]
      // each day others, so that no two days come to the same by chance
      account.splice(startOf(day + 1), 0, { day: dayOf(day), text, amount: usual + ((day * 7919) % 997) })
    }
    const live = () => {
      // The limit is rolled anew each time round. 0 never exceeds it and 4 always does, so one to
      // four payments are made.
      for (let count = 0; count <= roll(4); count++) pay(today)
      if (!roll(2)) today += 1 + roll(2)
      // dated back, or all days in another order
      if (!roll(5)) pay(1 + roll(today))
      // One time in five the days are put in another order, the same order of texts for all. The
      // balances within a day change with it, so a file sent later can disagree with an earlier
      // one.
      if (roll(5)) return
      const texts = Object.keys(TEXTS).sort(() => roll(2) - 0.5)
      account.sort((a, b) => a.day.localeCompare(b.day) || texts.indexOf(a.text) - texts.indexOf(b.text))
    }

    const files: Sent[] = []
    const standing = () => files.filter(({ stands }) => stands)
    const send = async (from: number, to: number) => {
      const payments = account.slice(from, to)
      if (!payments.length) return
      // A row shows the balance after its payment, hence the `+ 1`.
      const rows = payments.map(({ day, text, amount }, at) =>
        [day, text, amount, heldBefore(from + at + 1)].join(','),
      )
      const { import_id: id } = await bankSends(owner, bank, rows)
      // An import id that is known already isn't listed again, or the same file would stand twice.
      if (!files.some(file => file.id === id))
        files.push({ id, payments, closing: heldBefore(to), stands: true })
    }
    const sendDays = () => {
      // Cuts at the borders of days, so the file has whole days.
      const from = 1 + roll(today)
      return send(startOf(from), startOf(from + 1 + roll(today)))
    }
    /** Taken during a day, or limited in rows. */
    const sendSome = () => {
      // Begins with a day but may stop anywhere in one. When nothing is left from there on, the
      // cut is empty and `send` does nothing.
      const from = startOf(1 + roll(today))
      return send(from, from + 1 + roll(account.length - from))
    }
    /** What came since another one ended, unless the bank changed what that one has. */
    const sendNext = async () => {
      const { payments = [], closing } = one(standing()) ?? {}
      // Without a standing file there is no last payment: `indexOf` gives −1, `at` becomes 0, and
      // the undefined `closing` keeps anything from being sent.
      const at = account.indexOf(payments.at(-1) as Payment) + 1
      // The payments must still lie together in the same order, and the balance after them must be
      // what that file closed with; otherwise the next file wouldn't join on to it.
      const isSame = payments.every((payment, n) => payment === account[at - payments.length + n])
      if (isSame && heldBefore(at) === closing) await send(at, at + 1 + roll(account.length - at))
    }
    const takeBack = async () => {
      const file = one(standing())
      if (!file) return
      await owner.rpc('acc.import.withdraw', file.id, 'Wrong one')
      file.stands = false
    }

    // Repeats are weights: of 11 turns, 3 let the bank live on, 3 send what comes next and 1 takes
    // a file back.
    const ways = [
      live,
      live,
      live,
      sendDays,
      sendDays,
      sendSome,
      sendSome,
      sendNext,
      sendNext,
      sendNext,
      takeBack,
    ]
    for (let step = 0; step < 25; step++) {
      await one<() => unknown>(ways)?.()
      // A Set, so a payment in two standing files is expected once, and one whose file was taken
      // back stays expected while another file has it.
      const sent = new Set(standing().flatMap(({ payments }) => payments))
      const { there, missing } = company.inside(call => {
        // Withdrawn lines don't count as being there, but they do count towards the number of
        // lines their import says it has.
        const lines = call.records(BankLines).find({ place: bank })
        const uploads = call.records(Imports).find({ place: bank, status: 'imported' })
        return {
          there: lines.filter(({ withdrawn }) => !withdrawn),
          missing: uploads.filter(
            ({ id, lines: count }) => lines.filter(line => line.import === id).length !== count,
          ),
        }
      })
      const found = there.map(({ date, description }) => `${date} ${description}`).sort()
      // `step` is compared with itself so that a failure shows at which step it happened.
      expect([step, found, missing]).toEqual([
        step,
        [...sent].map(({ day, text }) => `${day} ${text}`).sort(),
        [],
      ])
    }
    company.close()
  },
)

/** On paper: a fee, a sale and what was moved on, then perhaps the same sale and move again. */
test('what two statements both have where they meet counts once, until one of the whole day says otherwise', async () => {
  const company = openStaffedCompany()
  const owner = company.as('ayesha')
  await openBooks(company)
  const bank = await addPlace(company)
  const sendTyped = async (rows: string[], opening: number, closing: number) => {
    const file = sent('bank.csv', ['Date,Details,Amount', ...rows].join('\n'))
    const preview = await owner.rpc('acc.import.preview', file)
    const profile = { spec: preview.kind === 'table' ? preview.guess : undefined }
    const { import_id } = await owner.rpc('acc.import.upload', { place_id: bank, profile }, file)
    const balances = { opening_p: poisha(opening * 100), closing_p: poisha(closing * 100) }
    return owner.rpc('acc.import.typed', import_id, balances)
  }
  // The two cancel out, so the balance is 995 both before and after them, and balances alone can't
  // tell whether they happened once or twice.
  const both = ['2026-10-05,SALE,100', '2026-10-05,MOVED,-100']
  await sendTyped(['2026-10-05,FEE,-5', ...both], 1000, 995)
  // The second file opens where the first closes, yet its sale and move are taken for the ones
  // already there. Only GAS is new: 995 + 100 − 100 − 30 = 965.
  expect(await sendTyped([...both, '2026-10-06,GAS,-30'], 995, 965)).toMatchObject({
    ...{
      new_lines: 1,
      dup_lines: 2,
      notes: [expect.stringContaining('import a statement of that whole day')],
    },
  })
  // The whole day has the pair twice. Three of its five rows are known, so the second sale and
  // move come in now.
  const day = ['FEE,-5,995', 'SALE,100,1095', 'MOVED,-100,995', 'SALE,100,1095', 'MOVED,-100,995']
  const whole = await bankSends(
    owner,
    bank,
    day.map(row => `2026-10-05,${row}`),
  )
  expect(whole).toMatchObject({ new_lines: 2, dup_lines: 3, notes: [] })
  company.close()
})

/** On paper: a fee between them shows that the same sale was moved on twice; a whole day in both has it once. */
test.each([
  { what: 'balances differ', first: ['SALE,100,1100', 'MOVED,-100,1000', 'FEE,-5,995'], fresh: 3 },
  { what: 'both have that whole day', first: ['SALE,100,1095', 'MOVED,-100,995'], fresh: 1 },
])('equal lines of two statements that meet leave $fresh new where $what', async ({ first, fresh }) => {
  const company = openStaffedCompany()
  const owner = company.as('ayesha')
  await openBooks(company)
  const bank = await addPlace(company)
  await bankSends(
    owner,
    bank,
    first.map(row => `2026-10-05,${row}`),
  )
  // In the first case the sale left 1100 and here it leaves 1095, so all three rows are new. In
  // the second the balances agree, and GAS alone is new.
  const next = ['2026-10-05,SALE,100,1095', '2026-10-05,MOVED,-100,995', '2026-10-06,GAS,-30,965']
  expect(await bankSends(owner, bank, next)).toMatchObject({ new_lines: fresh, notes: [] })
  company.close()
})
