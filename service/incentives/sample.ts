/*
 * Plays out some months of incentives for the sample by calling the ordinary methods as different
 * people, at moments in the past. Each step builds on those before: people are switched on and the
 * scheme is published before the sales, and scores come before approval, payment and the question.
 * Dates count back from `sample.now`, so the story keeps its distance from the present.
 */
import { monthLater, monthYear, todayBd } from '../../model/dates'
import type { RulePart } from '../../model/incentives/rules'
import { makeTemplateScheme } from '../../model/incentives/scheme-templates'
import { formatTaka } from '../../model/money-text'
import type { Sample, SampleStep } from '../kernel/sample'

const address = (name: string) => `${name}@padma.example`
const OWNER = address('ayesha')
const MANAGER = address('mahmud')

const SHIRTS = 'Polo shirts, 100 pieces'
const UNIFORMS = 'School uniforms, 100 sets'

/** Who bought in the months before this one: how many months ago, on which day, and from whom. */
const SOLD = [
  ['Mirpur Model School', 'Shahana Parveen', '01711640027', UNIFORMS, 3, 8, 'tasnim'],
  ['Gulshan Cafe', 'Omar Faruk', '01819330516', SHIRTS, 3, 12, 'fahim'],
  ['Dhanmondi Tennis Club', 'Rafiq Azad', '01911208845', SHIRTS, 3, 19, 'tasnim'],
  ['Savar Ideal School', 'Dilruba Yasmin', '01715903318', UNIFORMS, 2, 7, 'fahim'],
  ['Banani Traders', 'Iqbal Mahmud', '01612557190', SHIRTS, 2, 15, 'tasnim'],
  ['Comilla Textile Mart', 'Nazmul Huda', '01521846603', SHIRTS, 2, 21, 'tasnim'],
  ['Rajshahi Silk House', 'Sultana Razia', '01844027719', UNIFORMS, 1, 6, 'tasnim'],
] as const

/**
 * Added to the template's own parts. The scores recorded further down refer to it by `RATING.id`.
 */
const RATING: RulePart = {
  ...{ id: 'rating', label: 'Quality bonus', kind: 'kpi', name: 'Customer rating', target: 4.5 },
  ...{ threshold: 80, maxPct: 110, amount: 3000, lowerIsBetter: false },
}

/** A commission that has been paid for some months: one is paid, one approved, one waits, and somebody asks about theirs. */
export const sampleIncentives: SampleStep = {
  key: 'incentives',
  async run(sample) {
    const { call, until } = sample
    // With now in June 2025, `at(3, 8)` gives '2025-03-08T11:00:00+06:00'. The days used below go
    // no higher than 28, so they exist in every month.
    const at = (monthsAgo: number, day: number, clock = '11:00') =>
      `${monthAgo(sample, monthsAgo)}-${String(day).padStart(2, '0')}T${clock}:00+06:00`
    const everybody = await call(OWNER, at(3, 1), 'people.dir')
    const idOf = (name: string) => everybody.find(({ email }) => email === address(name))?.id ?? ''
    const [tasnim, fahim] = [idOf('tasnim'), idOf('fahim')]

    for (const person of [tasnim, fahim])
      await call(
        OWNER,
        at(3, 1),
        'inc.eligibility.set',
        person,
        true,
        monthAgo(sample, 3),
        'Sales contract signed',
      )
    const { options } = await call(OWNER, at(3, 1), 'inc.schemes')
    const template = makeTemplateScheme('plan_rate', monthAgo(sample, 3), options?.prices ?? [])
    // The empty id stands for a scheme not saved before; publishing and the scores use the id that
    // comes back.
    const scheme = await call(OWNER, at(3, 1), 'inc.scheme.save', '', {
      ...template,
      parts: [...template.parts, RATING],
    })
    await call(OWNER, at(3, 1), 'inc.scheme.publish', scheme.id, monthAgo(sample, 3), 'First commission plan')
    // Minus one month ago is next month. This contest is saved but not published here, so it stays
    // a draft beside the running scheme.
    const contest = makeTemplateScheme('spif', monthAgo(sample, -1), options?.prices ?? [])
    await call(address('farhana'), at(1, 20), 'inc.scheme.save', '', { ...contest, name: 'New year contest' })

    for (const [biz, name, phone, plan, monthsAgo, day, seller] of SOLD) {
      // Added at 10:00 and paid at 11:00 on the same day, so the lead exists before its sale.
      const lead = await call(address(seller), at(monthsAgo, day, '10:00'), 'leads.add', {
        ...{ name, phone, business: biz, channel: 'Referral' },
      })
      // An answer without an id is passed over, since there is no lead to mark as paid. Below,
      // `slice(0, 16)` cuts the time to the form '2025-03-08T11:00', without seconds or offset.
      if ('id' in lead && lead.id)
        await call(address(seller), at(monthsAgo, day), 'legacy:apiFunnel', lead.id, 'paid', {
          plan,
          at: at(monthsAgo, day).slice(0, 16),
        })
    }
    for (const [monthsAgo, person, value] of [
      [3, tasnim, 4.6],
      [3, fahim, 4.1],
      [2, tasnim, 4.7],
    ] as const)
      await call(MANAGER, at(monthsAgo, 28), 'inc.entry.save', {
        ...{ month: monthAgo(sample, monthsAgo), name: person, note: 'Calls after delivery' },
        ...{ kind: 'score', scheme: scheme.id, part: RATING.id, value },
      })

    // Each month is approved on the 4th of the next, after its scores of the 28th. The oldest is
    // then paid to both, the second stays approved but unpaid, and last month is left unapproved.
    await call(OWNER, at(2, 4), 'inc.approve', monthAgo(sample, 3))
    await call(OWNER, at(2, 5), 'inc.paid', monthAgo(sample, 3), tasnim, '9JK4L2M8QX')
    await call(OWNER, at(2, 5), 'inc.paid', monthAgo(sample, 3), fahim, '9JK4L2M9TB')
    await call(OWNER, at(1, 4), 'inc.approve', monthAgo(sample, 2))
    // Read as Tasnim after the approval, because the title put together below has to equal the one
    // that `askAbout` builds, or the question is refused as stale.
    const { lines } = await call(address('tasnim'), at(1, 5), 'inc.statement', monthAgo(sample, 2), tasnim)
    const [line] = lines
    if (line)
      await call(
        ...([address('tasnim'), at(1, 5), 'inc.dispute.raise', monthAgo(sample, 2), tasnim] as const),
        [line.partLabel, line.customer, formatTaka(line.amount)].filter(Boolean).join(' · '),
        `They bought 200 pieces in ${monthYear(monthAgo(sample, 2))}. Isn’t it twice as much?`,
      )
    await until(sample.now)
  },
}

/**
 * On 10 February 2025, 1 gives '2025-01', 3 gives '2024-11' and -1 gives '2025-03'.
 */
const monthAgo = ({ now }: Sample, months: number) => monthLater(todayBd(now).slice(0, 7), -months)
