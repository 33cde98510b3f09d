/*
 * Checks who owns which share numbers after allotments, sales, undoings and voided lines. The
 * first test keeps its own plain list of steps beside the book and compares the two on several
 * days after each change that went through. The others follow one case each: undoing one of two
 * sales, paying after a sale, what other modules are told, and how a price is split. Each test
 * starts with a fresh company, and the random run repeats itself because its seed is fixed.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { addDays, todayBd } from '../../../model/dates'
import { poisha } from '../../../model/poisha'
import type { CompanyBook } from '../../../model/secretarial/book'
import { bookView } from '../../../model/secretarial/book-view'
import type { IssuedShares } from '../../../model/secretarial/events'
import type { Module } from '../../kernel/module'
import { openTestCompany, outcome, type TestCompany } from '../../testing'
import { companyBook } from '../book/company-book'
import { decide } from '../testing'

let company: TestCompany
beforeEach(() => {
  company = openTestCompany({ now: '2026-01-01T04:00:00Z' })
})
afterEach(() => company.close())

const owner = () => company.as('ayesha')
const today = () => todayBd(company.clock.now)
const book = () => company.inside(companyBook)

/** One thing that happened to share numbers, told without certificates. */
interface Step {
  day: string
  /**
   * The id of the decision, or 'opening' for the holding that was entered at setup.
   */
  event: string
  to: string
  /**
   * The share numbers themselves, not how many there are.
   */
  shares: number[]
}

test('shares never overlap, vanish or come twice, and every past day stays true', async () => {
  await owner().rpc('cosec.settings.save', { nominal: 10, authorised: 1e9 })
  const people: string[] = []
  for (const name of ['Karim Uddin', 'Rahima Begum', 'Salma Khan', 'Delta Holdings'])
    people.push((await owner().rpc('cosec.person.save', { name })).id)
  const founder = { holderId: people[0] as string, shares: 100, on: today(), subscriber: true }
  await owner().rpc('cosec.setup.holding', { ...founder, money: 'received' })

  // Mirrors the holding entered just above: a hundred shares, numbered 1 to 100.
  let steps: Step[] = [{ day: today(), event: 'opening', to: people[0] as string, shares: range(1, 100) }]
  const done = { allot: 0, transfer: 0, undo: 0, void: 0 }
  for (let time = 0; time < 250; time++) {
    await company.pass({ days: random(3) })
    // Worked out from the steps and not from the book, so that a mistake in the book can't hide
    // itself.
    const held = ownersOn(steps, today())
    const [from, to] = [pick(people), pick(people)]
    const own = [...held].filter(([, holder]) => holder === from).map(([share]) => share)
    const chance = random(10)
    // Out of ten, 0 to 2 allot, 3 to 7 sell, 8 undoes and 9 voids. A sale that can't be, because
    // the seller has nothing or would sell to themselves, falls through to voiding.
    if (chance < 3) {
      // Both lines may go to the same person. The empty price stands for the nominal value.
      const lines = [to, from].map(holderId => ({ holderId, shares: String(1 + random(50)), price: '' }))
      const { id, certs } = decide(company, { key: 'allot', answers: { lines } })
      // The book gives out the new numbers, so they are read from the certificates; the check
      // finds any that were used already.
      for (const line of certs)
        steps.push({ day: today(), event: id, to: line.holderId, shares: range(line.from, line.to) })
      done.allot++
    } else if (chance < 8 && own.length && from !== to) {
      // A sale is expected to take the seller's lowest numbers first, at least one and at most all
      // of them. The sort compares as numbers, since the default order would put 10 before 9.
      const shares = own.sort((one, other) => one - other).slice(0, 1 + random(own.length))
      const answers = { fromId: from, toId: to, shares: String(shares.length), consideration: '500' }
      steps.push({ day: today(), event: decide(company, { key: 'transfer', answers }).id, to, shares })
      done.transfer++
    } else if (chance === 8) {
      const { event } = pick(steps.slice(-4))
      // A refusal must leave the steps alone, as nothing in the book should have changed.
      if (await isRefused(owner().rpc('undo.now', 'cosec.decision', event, 'Recorded twice'))) continue
      // Without the step, the replay in ownersOn hands its shares back to whoever had them before.
      steps = steps.filter(step => step.event !== event)
      done.undo++
    } else {
      const line = pick(book().shares.slice(-6))
      if (await isRefused(owner().rpc('cosec.allotment.void', line.id, 'Typed wrongly'))) continue
      // One line of an allotment can go while the other stays, so the first share number is
      // compared along with the event. A line without an event is the opening one.
      steps = steps.filter(
        ({ event, shares }) => event !== (line.eventId ?? 'opening') || shares[0] !== line.from,
      )
      done.void++
    }
    check(book(), steps)
  }
  // Each kind of action must have succeeded at least four times, or the run has tested too little;
  // the counts are shown when it fails.
  expect(Math.min(...Object.values(done)), JSON.stringify(done)).toBeGreaterThan(3)
})

test('a sale stays as it was when somebody else sells theirs, and can be undone alone', async () => {
  await owner().rpc('cosec.settings.save', { nominal: 10, authorised: 1e9 })
  const [karim, rahima, salma] = await Promise.all(
    ['Karim Uddin', 'Rahima Begum', 'Salma Khan'].map(
      async name => (await owner().rpc('cosec.person.save', { name })).id,
    ),
  )
  for (const holderId of [karim, rahima] as string[]) {
    const founder = { holderId, shares: 100, on: today(), subscriber: true } as const
    await owner().rpc('cosec.setup.holding', { ...founder, money: 'received' })
  }
  // Both sales are recorded, but the first one's id is all that is needed afterwards.
  const [first] = [karim, rahima].map(fromId =>
    decide(company, {
      key: 'transfer',
      answers: { fromId, toId: salma, shares: '10', consideration: '500' },
    }),
  )
  // Rahima's sale came later, yet it took other shares, so it must not block this.
  await owner().rpc('undo.now', 'cosec.decision', first?.id ?? '', 'Recorded twice')
  const { standing } = bookView(book(), today())
  // Karim is back at 100, while Rahima keeps 90 and Salma the 10 she bought from her. The order of
  // the lines does not matter.
  expect(standing.map(({ holderId, shares }) => [holderId, shares])).toEqual(
    expect.arrayContaining([
      [karim, 100],
      [rahima, 90],
      [salma, 10],
    ]),
  )
})

test('shares that are paid for after they changed hands are paid up for whoever has them', async () => {
  await owner().rpc('cosec.settings.save', { nominal: 10, authorised: 1e9 })
  const { id: fromId } = await owner().rpc('cosec.person.save', { name: 'Karim Uddin' })
  const { id: toId } = await owner().rpc('cosec.person.save', { name: 'Salma Khan' })
  const founder = { holderId: fromId, shares: 100, on: today(), subscriber: true, money: 'due' as const }
  await owner().rpc('cosec.setup.holding', founder)
  // Read before the sale, because the payment is told later under this first holding, whose
  // certificate the sale cancels.
  const holding = book().shares[0]?.id ?? ''
  await company.pass({ days: 5 })
  decide(company, { key: 'transfer', answers: { fromId, toId, shares: '40', consideration: '400' } })
  const paid = () => bookView(book(), today()).standing.map(line => [line.shares, line.paid])
  // Nothing is paid yet on the 40 that were sold or on the 60 that were kept.
  expect(paid()).toEqual([
    [40, 0],
    [60, 0],
  ])
  // 100,000 poisha are 1,000 taka, which over the 100 shares makes 10 taka each, for the seller's
  // rest and the buyer's part alike.
  const paidUp = [{ date: today(), capital: poisha(100_000) }]
  company.inside(call => call.tell('shares.paid', { holding, paidUp }))
  expect(paid()).toEqual([
    [40, 10],
    [60, 10],
  ])
})

test('the books hear what each holder pays for new shares, and of each that was undone', async () => {
  const heard: IssuedShares[] = []
  const voided: string[] = []
  // Stands in the place of the books and writes down what it is told.
  const books: Module = {
    name: 'test',
    methods: {},
    on: {
      'shares.issued': (_call, shares) => void heard.push(shares),
      'shares.voided': (_call, { holding }) => void voided.push(holding),
    },
  }
  // The company from beforeEach doesn't know this module, so it is closed and another opened,
  // which afterEach then closes.
  company.close()
  company = openTestCompany({ more: [books] })
  await owner().rpc('cosec.settings.save', { nominal: 10, authorised: 1e9 })
  const { id: karim } = await owner().rpc('cosec.person.save', { name: 'Karim Uddin' })
  const { id: salma } = await owner().rpc('cosec.person.save', { name: 'Salma Khan' })
  const lines = [
    { holderId: karim, shares: '100', price: '' },
    { holderId: salma, shares: '40', price: '25' },
  ]
  const { id } = decide(company, { key: 'allot', answers: { lines } })
  // In poisha: 100 shares at the nominal 10 taka make 100,000 and no premium. 40 shares at 25 make
  // 40,000 of capital, and the 15 above nominal make 60,000 of premium.
  expect(heard.map(({ holder, capital, premium }) => [holder, capital, premium])).toEqual([
    ['Karim Uddin', 100_000, 0],
    ['Salma Khan', 40_000, 60_000],
  ])
  await owner().rpc('undo.now', 'cosec.decision', id, 'Recorded twice')
  // Both holdings must be named, in whatever order.
  expect(voided.sort()).toEqual(heard.map(({ holding }) => holding).sort())

  // what was agreed is still to come
  const { certs } = decide(company, { key: 'allot', answers: { lines, money: 'due' } })
  // Shares that are still to be paid for stand at 0 paid, and the message says so too.
  expect([certs.map(({ paid }) => paid), heard.at(-1)?.money]).toEqual([[0, 0], 'due'])
})

test('a price is shared out over the certificates that a sale takes shares from', async () => {
  await owner().rpc('cosec.settings.save', { nominal: 10, authorised: 1e9 })
  const { id: fromId } = await owner().rpc('cosec.person.save', { name: 'Karim Uddin' })
  const { id: toId } = await owner().rpc('cosec.person.save', { name: 'Salma Khan' })
  const founder = { holderId: fromId, shares: 100, on: today(), subscriber: true, money: 'received' as const }
  // Two holdings of 100, so that a sale of 150 has to draw on both.
  for (let time = 0; time < 2; time++) await owner().rpc('cosec.setup.holding', founder)
  decide(company, { key: 'transfer', answers: { fromId, toId, shares: '150', consideration: '3000' } })
  const bought = book().shares.filter(({ kind }) => kind === 'transfer_in')
  // 3,000 for 150 shares is 20 each: 2,000 for the whole first certificate and 1,000 for 50 shares
  // of the second.
  expect(bought.map(({ shares, consideration }) => [shares, consideration])).toEqual([
    [100, 2000],
    [50, 1000],
  ])
})

function check(now: CompanyBook, steps: Step[]) {
  // Lines without a certificate number are skipped; the rest must all differ, including those that
  // no longer stand.
  const numbers = now.shares.flatMap(({ certNo }) => certNo ?? [])
  expect(new Set(numbers).size).toBe(numbers.length)
  // Two of the days lie in the past, up to 59 and up to 399 days back. Before the opening day both
  // sides must be empty.
  for (const day of [today(), addDays(today(), -random(60)), addDays(today(), -random(400))]) {
    const { standing, issued } = bookView(now, day)
    const shown = standing.flatMap(({ holderId, from, to }) =>
      range(from, to).map((share): [number, string] => [share, holderId]),
    )
    expect(issued).toBe(shown.length)
    // A share shown twice makes this list longer than the replay, and a lost one makes it shorter.
    expect(sorted(shown)).toEqual(sorted([...ownersOn(steps, day)]))
  }
}

/** Whose each share was at the end of a day. */
function ownersOn(steps: Step[], day: string) {
  // Steps are replayed in the order they were recorded, so the last one to name a share decides
  // whose it is.
  const owners = new Map<number, string>()
  for (const step of steps) if (step.day <= day) for (const share of step.shares) owners.set(share, step.to)
  return owners
}

const isRefused = async (call: Promise<void>) => typeof (await outcome(call)) === 'string'
const sorted = (list: [number, string][]) => list.sort(([one], [other]) => one - other)
/**
 * Both ends are included: 3 to 5 gives 3, 4 and 5.
 */
const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, place) => from + place)
const pick = <T>(list: T[]) => list[random(list.length)] as T

/** The same at every run. */
let seed = 7
function random(below: number) {
  seed = (seed * 16_807) % 2_147_483_647
  return seed % below
}
