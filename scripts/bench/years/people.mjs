/*
 * Fills a benchmark company with people and their payroll, using rows already in the database as
 * templates and overriding what must differ. fillPeople writes departments, persons, pay profiles
 * and grade entries, and returns a short record of each person. fillSalaries needs that list in
 * the same order, since it derives the profile number on a pay line from a person's place in it.
 * Both work out pay with the same two helpers, so a past year's salary starts from the basic that
 * the grade entry of that year holds.
 */
import { seal } from '../../../service/kernel/store/seal'
import { fillAttendance, fillLeave } from '../large-company.mjs'
import { LAST_MONTH, MONTHS, momentOf, monthEnd, oneOf, random } from './filler.mjs'

export const PEOPLE = 10_000
/** Each leads 200. */
export const MANAGERS = 50
export const DEPARTMENTS = 40
const NAMES = 'Karim Rahim Abdul Nusrat Jahan Farhana Akter Rubel Mia Lipi Begum Hossain Islam Uddin'.split(
  ' ',
)
const THIS_YEAR = Number(MONTHS.at(-1).slice(0, 4))

/** People with a pay profile and a raise in each of the last years. */
export function fillPeople({ db, key, add, like, personId, count }) {
  const owner = personId('ayesha')
  const [person] = like('person', "email LIKE 'jahanara@%'")
  const [profile] = like('pay_profile')
  const [entry] = like('grade_entry', `doc LIKE '%"reason":"hire"%'`)
  const { framework, version, level, title } = entry
  for (let place = 0; place < DEPARTMENTS; place++)
    add('department', `dept${place}`, { name: `Line ${place + 1}`, headId: '' })

  const people = Array.from({ length: PEOPLE }, (_, place) => {
    const isManager = place < MANAGERS
    // Follows the manager's place, so that people share the department of whoever leads them.
    // Place 1243 is led by bench43, and both fall into dept3, since 43 % 40 is 3.
    const dept = (place % MANAGERS) % DEPARTMENTS
    const name = `${oneOf(NAMES)} ${oneOf(NAMES)} ${place}`
    const basic = (isManager ? 60_000 : 7_500) + random(8_000)
    const tail = `•••• ${1000 + random(9000)}`
    // Derived from the place, so that no two people share a number: place 7 gets account
    // 20000000007. They are sealed once here, and fillSalaries copies the sealed values onto the
    // pay lines.
    const numbers = {
      tin: seal(key, String(100_000_000_000 + place * 7919)),
      account: seal(key, `20${String(place).padStart(9, '0')}`),
    }
    add('person', `bench${place}`, {
      ...{ ...person, name, email: `person${place}@padma.example`, role: isManager ? 'manager' : 'member' },
      ...{ managerId: isManager ? owner : `bench${place % MANAGERS}`, departmentIds: [`dept${dept}`] },
      ...{ startDate: HIRED, team: `Line ${dept + 1}` },
    })
    // The template's fields come first, so that those after them win; the undefined ones override
    // whatever the template held.
    add('pay_profile', `EMP-${PEOPLE + place}`, {
      ...{ ...profile, person: `bench${place}`, name, ...numbers, tinShown: tail, accountShown: tail },
      ...{
        amounts: headsOf(basic),
        paySince: '',
        firstPayAt: undefined,
        paySet: undefined,
        status: 'Active',
      },
      ...{ start: HIRED.slice(0, 7), cost: { dept: '' }, loan: 0, employeePf: 0 },
    })
    // Goes from the oldest entry to the current one: back 5 is the hire, and 4 to 0 are raises on
    // 1 January of successive years. For a basic of 10,000, back 2 gives 9,025.
    for (let back = RAISES; back >= 0; back--) {
      const { basic: then, hra, med, conv, oth } = headsOf(raisedTo(basic, back))
      const lines = [
        { code: 'basic', label: 'Basic', amount: then },
        { code: 'hra', label: 'House rent', amount: hra },
        { code: 'medical', label: 'Medical', amount: med },
        { code: 'conveyance', label: 'Conveyance', amount: conv },
        { code: 'food', label: 'Food', amount: oth },
      ]
      const isFirst = back === RAISES
      const effective = isFirst ? HIRED : `${THIS_YEAR - back}-01-01`
      const reason = isFirst ? 'hire' : 'increment'
      const pay = { effective, basic: then, gross: then + hra + med + conv + oth, lines, reason }
      const about = { personId: `bench${place}`, letter: '', at: momentOf(effective) }
      add('grade_entry', `g${place}.${back}`, { ...entry, ...pay, ...about })
      // The last round is the current grade, so the person's own row repeats its pay and points to
      // the entry just written.
      if (!back)
        add('person_grade', `bench${place}`, {
          entry: `g${place}.0`,
          framework,
          version,
          level,
          title,
          ...pay,
        })
    }
    return {
      id: `bench${place}`,
      name,
      basic,
      tail,
      dept: { id: `dept${dept}`, name: `Line ${dept + 1}` },
      ...numbers,
    }
  })
  // Profile numbers run from EMP-10000 to EMP-19999, so the series is set past them; a lower count
  // could lead to a number that is taken.
  count('series:payroll', 2 * PEOPLE)
  fillAttendance(db)
  fillLeave(db)
  return people
}

const HIRED = '2015-02-09'
const RAISES = 5
/**
 * Takes 5% off for each year back but stops at RAISES, so that earlier years get the hiring pay
 * instead of sinking further.
 */
const raisedTo = (basic, yearsAgo) => Math.round(basic * 0.95 ** Math.min(yearsAgo, RAISES))
/**
 * A basic of 10,000 brings 5,000 + 450 + 750 + 1,250 on top, 17,450 in all. fillSalaries adds up
 * all values here, so a new key changes its totals.
 */
const headsOf = basic => ({
  ...{ basic, bonus: 0, hra: Math.round(basic / 2), conv: 450, med: 750, oth: 1250 },
  ...{ nacc: 0, nconv: 0, noth: 0, pf: 0, np: 0 },
})

/** A sheet for each month, all approved but the last; answers what each month paid and withheld. */
export function fillSalaries({ db, add, personId }, people) {
  // Clears the payroll that is there, so that only the runs written below remain.
  db.exec('DELETE FROM rec_pay_run; DELETE FROM rec_pay_line; DELETE FROM rec_pay_history')
  const [owner, accountant] = [personId('ayesha'), personId('farhana')]
  const paid = new Map()
  for (const month of MONTHS.filter(month => month <= LAST_MONTH)) {
    const isDraft = month === LAST_MONTH
    const of = { month, run: 1 }
    const sum = { pay: 0, tax: 0 }
    const changes = people.map(({ name, basic: now, tail, dept, tin, account }, place) => {
      const isLate = !random(5)
      // Lateness comes off the basic before the heads are worked out, so house rent falls with it:
      // 500 off the basic takes 750 off the total.
      const amounts = headsOf(
        raisedTo(now, THIS_YEAR - Number(month.slice(0, 4))) - (isLate ? 250 * (1 + random(3)) : 0),
      )
      const total = Object.values(amounts).reduce((all, amount) => all + amount)
      // Above 60,000 the tax is 5% of the whole total, not of the excess: 80,000 withholds 4,000,
      // and exactly 60,000 withholds nothing.
      const tax = total > 60_000 ? Math.round(total / 20) : 0
      sum.pay += total
      sum.tax += tax
      add('pay_line', `${month}.${place}`, {
        ...{
          run: `${month}.1`,
          month,
          profile: `EMP-${PEOPLE + place}`,
          isVoid: false,
          name,
          tin,
          tinShown: tail,
        },
        ...{ amounts, comment: 'Paid', start: '', threshold: '', invested: '', tax, employeePf: 0, loan: 0 },
        ...{ bonusSplit: {}, total },
        ...(isLate && { attendance: { days: 1, absent: 1, unpaid: 0, half: 0, late: random(3), cut: 250 } }),
        ...(!isDraft && {
          ...{ net: total - tax, alloc: [{ ...dept, bp: 10_000 }] },
          paidAs: {
            designation: 'Sewing operator',
            bank: 'Padma Bank, Gazipur',
            account,
            accountShown: tail,
          },
        }),
      })
      return { name, after: { name, ...amounts, ...(tax && { tax }), cm: 'Paid' } }
    })
    const at = momentOf(monthEnd(month))
    add('pay_run', `${month}.1`, {
      ...{ ...of, status: isDraft ? 'draft' : 'approved', changedIn: 1, version: isDraft ? 0 : 1 },
      ...{ preparedBy: [accountant], filledAt: at },
      ...(!isDraft && { approved: { by: owner, at, alone: false } }),
    })
    add('pay_history', `${month}.s`, { ...of, action: 'save', by: accountant, at, reason: '', changes })
    // A draft has a save in its history but no approval, and its sums stay out of the returned
    // map.
    if (isDraft) continue
    add('pay_history', `${month}.a`, { ...of, action: 'approve', by: owner, at, reason: '', changes: [] })
    paid.set(month, sum)
  }
  return paid
}
