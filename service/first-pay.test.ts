/*
 * Crosses 17 ways of joining with 8 moves of the first day, and runs all 136 people through one
 * company for each stage that December's sheet can be at. A test enters everybody, lets them in,
 * moves their first days and saves the sheets in order of date. It then compares what five months
 * paid each of them with the sum their final first day calls for. Since only the total is
 * compared, a correction may come in any of these months.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ContractTerms } from '../model/hiring/job-contract'
import { sumOf } from '../model/numbers'
import { usualSum } from '../model/payroll/graded-pay'
import { saveCompanyPapers } from './kernel/company-details'
import { openPayingCompany, type PayingCompany } from './payroll/testing'
import { People } from './people'
import { someApplication } from './testing-hiring'

/**
 * Whoever is hired, invited or back is paid from their first day on what was decided last, once: however they come in,
 * whenever they are let in, and whichever sheets were paid by the time their first day is put right.
 */
let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
  company.inside(call => saveCompanyPapers(call, { address: 'Motijheel, Dhaka' }))
  const { rpc } = company.as('ayesha')
  const framework = await rpc('grades.framework.get', (await rpc('grades.boot')).current?.id ?? '')
  // GROSS lies above this band and LESS within it, so an offer of GROSS on this level needs a
  // review, which is what `findGood` gives.
  for (const { levels } of framework.data.tracks)
    for (const { code, pay } of levels) if (code === BANDED) Object.assign(pay, { min: 30_000, max: 50_000 })
  await rpc('grades.framework.save', framework)
  // Saved before any of the joiners exist, so a first day that moves back to 21 November falls in
  // a month whose sheet was made without them.
  for (const month of ['2026-10', '2026-11']) await company.save(month)
  await company.pass({ days: 1 })
})
afterEach(() => company.close())

/**
 * From this day December has 14 days left, so its part at GROSS is 14 × 2,000 = 28,000.
 */
const PLANNED = '2026-12-18'
/** 2,000 for each day of a month with 31 */
const GROSS = 62_000
/**
 * The pay that has to lose wherever it is used: an earlier offer, or what somebody had before they
 * left. Paid for the 14 planned days it would give about 18,065 instead of 28,000, which the
 * comparison shows.
 */
const LESS = 40_000

/** What December, January and anything they bring for November come to, by what is their first day in the end. */
const MOVES: [what: string, atOnce: string, later: string, sum: number][] = [
  ['as planned', '', '', 28_000 + GROSS],
  ['earlier', '2026-12-11', '', 42_000 + GROSS],
  ['in the month before', '2026-11-21', '', 20_667 + GROSS + GROSS],
  ['later', '2026-12-25', '', 14_000 + GROSS],
  ['in the next month', '2027-01-04', '', 56_000],
  ['earlier, and not after all', '2026-12-11', PLANNED, 28_000 + GROSS],
  ['later, and not after all', '2026-12-25', PLANNED, 28_000 + GROSS],
  ['in the next month, and earlier after all', '2027-01-04', '2026-12-11', 42_000 + GROSS],
]

/**
 * What a way of joining hands back once all that comes before letting in is done. The rest is left
 * to `come`, which calls `letIn` and then `after`.
 */
interface Joiner {
  id: string
  /** said only when they are let in */
  since?: string
  /** what is decided once they are in */
  after?: () => Promise<unknown>
}

/**
 * Each way is run once for each move, under a new name, and its key is also what a failure is
 * reported by. All of them have to end at GROSS from the first day, whatever was agreed on the way
 * there.
 */
const WAYS: Record<string, (name: string) => Promise<Joiner>> = {
  'hired for a job with a grade': name => hired(name, { offer: GROSS }),
  'hired with pay typed for the contract': name => hired(name, { offer: LESS, terms: { basic: GROSS } }),
  'hired for a job without a grade': name => hired(name, { terms: { basic: GROSS } }),
  'hired, then graded otherwise': async name => {
    const { id } = await hired(name, { offer: LESS })
    // Decided after the offer and from the same first day, so it has to win over LESS.
    await grade(id, PLANNED)
    return { id }
  },
  'hired, then paid otherwise in Salary, and sent the same contract again': async name => {
    const { id, application } = await hired(name, { offer: LESS, terms: { basic: LESS } })
    await type(id, GROSS)
    // The application's contract still says LESS. Sending it again must not bring that back over
    // what was typed in Salary since.
    await company.as('ayesha').rpc('hiring.contract.send', application, {})
    return { id }
  },
  'hired, and paid otherwise once they are in': async name => {
    const { id } = await hired(name, { offer: LESS })
    return { id, after: () => type(id, GROSS) }
  },
  'invited, with a grade': async name => {
    const id = await invite(name, PLANNED)
    await grade(id, PLANNED)
    return { id }
  },
  'invited, and graded once they are in': async name => {
    const id = await invite(name, PLANNED)
    return { id, after: () => grade(id, PLANNED) }
  },
  'invited, and paid by hand once they are in': async name => {
    const id = await invite(name, PLANNED)
    return { id, after: () => type(id, GROSS) }
  },
  'invited without a first day, with a grade from some day': async name => {
    const id = await invite(name, '')
    await grade(id, '2026-12-20')
    // They start two days before their grade does. The 18th and 19th have to be paid as well: from
    // the 20th alone December would come to 24,000, not 28,000.
    return { id, since: PLANNED }
  },
  'back, with pay of then, and hired anew': async name => {
    // The old pay is still on their profile when they are hired anew, and must not be used for the
    // new days.
    await leaver(name, id => type(id, LESS))
    return hired(name, { offer: GROSS })
  },
  'back, with a grade of then, and hired anew': async name => {
    await leaver(name, id => grade(id, '2025-01-01', LESS))
    return hired(name, { offer: GROSS })
  },
  'back, hired for a job without a grade': async name => {
    await leaver(name, id => grade(id, '2025-01-01', LESS))
    return hired(name, { terms: { basic: GROSS } })
  },
  'back, hired anew, then paid otherwise in Salary': async name => {
    await leaver(name, id => grade(id, '2025-01-01', LESS))
    const { id } = await hired(name, { offer: LESS })
    await type(id, GROSS)
    return { id }
  },
  'hired for pay that is found good only later': async name => {
    // They are hired while the offer, above the band, still waits for its review. Once that is
    // given it has to count from their first day, not from the day of the review.
    const { id, job } = await hired(name, { offer: GROSS, level: BANDED })
    return { id, after: () => findGood(job) }
  },
  'back, and hired anew for pay that is found good only later': async name => {
    await leaver(name, id => type(id, LESS))
    const { id, job } = await hired(name, { offer: GROSS, level: BANDED })
    return { id, after: () => findGood(job) }
  },
  'taken on again without an offer': async name => {
    // Nothing new is agreed here, so the pay from before they left has to carry on.
    const id = await leaver(name, id => type(id, GROSS))
    // `letIn` passes over whoever has left, so coming back happens here. Restoring comes first,
    // then the first day that the sums are reckoned from.
    const after = async () => {
      await company.as('ayesha').rpc('people.restore', id, { reason: 'Needed again', rehire: true })
      await company.as('farhana').rpc('people.update', id, { startDate: PLANNED })
    }
    return { id, after }
  },
}

/** How far December's sheet is when somebody's first day is put right; one person is let in only then as well. */
test.each([
  ['before it is made', '2026-12-30'],
  ['while it is a draft', '2027-01-01'],
  ['once it is approved', '2027-01-03'],
  ['once it is paid', '2027-01-12'],
  ['and they are let in only then', '2027-01-12'],
])(
  'all are paid for their days, whose first day is put right %s',
  async (when, day) => {
    const people: (Joiner & { called: string; way: string; move: (typeof MOVES)[number] })[] = []
    for (const [place, [way, enter]] of Object.entries(WAYS).entries())
      for (const [nth, move] of MOVES.entries()) {
        // The first way and first move give "Abirara Ara". The surname is in the first word too
        // because `addressOf` uses that word alone, and two people with one address would be mixed
        // up.
        const called = `${FIRST[place]}${LAST[nth]?.toLowerCase()} ${LAST[nth]}`
        people.push({ called, way, move, ...(await enter(called)) })
        // nobody mails so many strangers in a day
        if (people.length % 48 === 0) await company.pass({ days: 1 })
      }
    // Lets people in one after another. `after` has to follow `letIn`, as it stands for what is
    // decided about somebody who is in already.
    const come = async () => {
      for (const { id, since, after } of people) {
        await letIn(id, since)
        await company.pass({ minutes: 1 })
        await after?.()
      }
    }
    // `nth` is the place in the row of MOVES: 1 for the day set at once, 2 for the later one. An
    // empty day means that this person's first day stays.
    const move = async (nth: 1 | 2) => {
      for (const { id, move } of people)
        if (move[nth]) await company.as('farhana').rpc('people.update', id, { startDate: move[nth] })
      await company.pass({ minutes: 1 })
    }
    // Read off the case's own label, so rewording the last case changes what it tests.
    const isLate = when.startsWith('and')
    // Two steps let people in, and `isLate` makes one of them do nothing. The case's `day` decides
    // where the first move falls: on 30 December it comes before the sheet is saved on the 31st,
    // on 3 January after the approval on the 2nd.
    const steps: [day: string, step: () => Promise<unknown>][] = [
      ['2026-12-19', async () => isLate || come()],
      [day, async () => isLate && come()],
      [day, () => move(1)],
      ['2026-12-31', () => company.save('2026-12')],
      ['2027-01-02', () => company.approve('2026-12')],
      ['2027-01-31', () => company.save('2027-01')],
      ['2027-02-02', () => move(2)],
      ...['2027-02', '2027-03', '2027-04'].map(
        month => [`${month}-28`, () => company.save(month)] as [string, () => Promise<unknown>],
      ),
    ]
    // Days written this way sort as text. The sort is stable, so steps of one day keep the order
    // above: on 12 January the latecomers are let in before their first day is moved.
    for (const [day, step] of steps.sort(([one], [other]) => one.localeCompare(other))) {
      // Each step is due at 10:00 in Dhaka. Entering so many people moves the clock as well, so a
      // step whose time has passed is run at once.
      const left = Date.parse(`${day}T04:00:00Z`) - company.clock.now.getTime()
      if (left > 0) await company.pass({ seconds: left / 1000 })
      await step()
    }

    // Amounts are gathered by name, in order of month. The bonus is added to the usual sum so that
    // money a sheet carries there is counted too.
    const paid = new Map<string, number[]>()
    for (const month of ['2026-12', '2027-01', '2027-02', '2027-03', '2027-04'])
      for (const { name, a } of (await company.load(month)).lines)
        paid.set(name, [...(paid.get(name) ?? []), usualSum(a) + Number(a.bonus)])
    const wrong = people.flatMap(({ called, way, move: [what, , , sum] }) => {
      const months = paid.get(called) ?? []
      // February to April are whole months, 186,000 together. As planned, somebody has to come to
      // 28,000 + 62,000 + 186,000 = 276,000. Too little shows as a negative number.
      const more = sumOf(months, month => month) - sum - 3 * GROSS
      // each part of a month is rounded by itself
      return Math.abs(more) > 3 ? [`${way}, ${what}: ${more} too much in ${months.join(', ')}`] : []
    })
    // Compared with an empty list, so that one failure names everybody who was paid wrongly, not
    // just the first.
    expect(wrong).toEqual([])
  },
  240_000,
)

/**
 * Matched to WAYS by place. There are 19 names for 17 ways; a way beyond the last name would get
 * "undefined" in its place.
 */
const FIRST =
  'Abir Bina Chand Dola Emon Faria Gopal Hena Imran Jaya Kamal Lata Mitu Nasir Omar Piya Qamar Rumi Sumi'.split(
    ' ',
  )
/**
 * Matched to MOVES by place, one for each of the eight.
 */
const LAST = 'Ara Bose Das Haq Khan Mia Roy Sen'.split(' ')

async function letIn(id: string, since?: string) {
  const { status } = company.inside(call => call.records(People).need(id))
  if (status === 'Left') return
  // Set straight to waiting for approval, in place of the form they would fill in. The approval is
  // given on the `rev` that this change returns.
  const { rev } = company.inside(call => call.records(People).change(id, { status: 'Submitted' }))
  await company.as('farhana').rpc('people.approve', id, rev, since)
}

/** On this level, pay outside the band needs somebody who finds the reason good. */
const BANDED = 'S5'

/**
 * Takes somebody from a new job to being hired from PLANNED. `offer` gives the job a grade and
 * `terms` puts pay in its contract; either may be left out. The job and application go back too,
 * for callers that review the offer or send the contract again.
 */
async function hired(
  name: string,
  { offer, level = 'S4', terms }: { offer?: number; level?: string; terms?: ContractTerms },
) {
  const [ayesha, nila] = [company.as('ayesha'), company.as('nila')]
  const { templates } = await ayesha.rpc('hiring.contracts')
  const contract = terms && { templateId: templates.find(({ kind }) => kind === 'other')?.id ?? '', terms }
  const draft = { id: '', title: `Seller ${name}`, managerId: company.ids.nila }
  const { id: job } = await ayesha.rpc('hiring.job.save', {
    ...draft,
    settings: contract ? { contract } : {},
  })
  if (offer) await nila.rpc('grades.job.set', job, { from: level, to: '', offer, reason: 'Scarce skill' })
  const application = await someApplication(company, job, { name, email: addressOf(name) })
  const { personId = '' } = await nila.rpc('hiring.decide', application, 'approve', { start: PLANNED })
  return { id: personId, job, application }
}

async function findGood(job: string) {
  const { rpc } = company.as('ayesha')
  await rpc('grades.job.review', job, (await rpc('grades.job.get', job)).rev)
}

async function invite(name: string, start: string) {
  const email = addressOf(name)
  await company.as('ayesha').rpc('people.invite', { name, email, fn: 'Operations', start })
  // The id is looked up by address, which works because each name has its own.
  return company.inside(call => call.records(People).first({ email }))?.id ?? ''
}

/** Somebody who worked here until June, on the pay that `decide` gives them. */
async function leaver(name: string, decide: (id: string) => Promise<unknown>) {
  const { id } = company.add({ name, email: addressOf(name), role: 'member', startDate: '2025-01-01' })
  // Decided while they still work here, so it is an old agreement by the time they are marked as
  // having left.
  await decide(id)
  company.inside(call =>
    call.records(People).change(id, { status: 'Left', signIn: false, lastDay: '2026-06-30' }),
  )
  return id
}

const grade = (id: string, effective: string, gross = GROSS) =>
  company
    .as('ayesha')
    .rpc('grades.person.set', id, { level: 'S4', reason: 'hire', effective, gross, note: '' })

/** Sets it in Salary, also for somebody who has no profile there yet. */
async function type(id: string, basic: number) {
  await company.pass({ minutes: 1 })
  const { emps } = await company.load('2026-12')
  const [other] = emps
  const name = company.inside(call => call.records(People).need(id)).name
  // Somebody without a profile gets a copy of another's with an empty id and no `rev`, so that it
  // is saved as a new one.
  const known = emps.find(({ person }) => person === id)
  if (!other) throw new Error('Nobody is paid')
  const { rev: _rev, ...blank } = other
  const profile = known ?? { ...blank, id: '', person: id, name }
  // The allowances are set to 0 so that `basic` is the whole pay. Otherwise those copied from
  // somebody else would be added to it.
  const a = { ...profile.a, basic, hra: 0, med: 0, conv: 0, oth: 0 }
  await company.as('ayesha').rpc('legacy:apiPayEmpSave', [{ ...profile, a }])
  await company.pass({ minutes: 1 })
}

const addressOf = (name: string) => `${name.split(' ')[0]?.toLowerCase()}@mail.test`
