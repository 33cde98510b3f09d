/*
 * Answers questions on bonuses in two ways: what a festival bonus would cost, worked out from the
 * current profiles, or what saved sheets hold, which bonusesOf adds up. The patterns recognise
 * amounts, “half” and short follow-up questions, in English, Bangla and Bangla in Latin letters.
 * hears picks the amount out of a wish to add a bonus, and next decides where a follow-up goes.
 * run first turns down such a wish, then chooses between the two ways.
 */
import { daysBetween, monthYear } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { takaTyped } from '../../../model/numbers-said'
import type { NoBonus } from '../../../model/payroll/festival-bonus'
import { typedTaka } from '../../../model/payroll/salary-line'
import { inWords } from '../../../model/payroll/short-names'
import { plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { WHEN_TO_PAY } from '../../compliance'
import { pointsOf } from '../../kernel/points'
import {
  type Group,
  inIncomeYear,
  oneOf,
  paidMonth,
  skill,
  somebody,
  someDays,
  someForm,
  someGroup,
  type Work,
} from '../../kernel/skill'
import { type Days, monthDays, savedSheets, thisYear } from './month-skills'
import { nextEid } from './next-eid'

/**
 * A currency may stand before or after, and digits may be Latin or Bengali. “k” and the other
 * words must not be followed by a letter, or they would be the start of a longer one: of “2 kids”
 * just “2” is taken.
 */
const AMOUNT =
  '(?:(?:৳|tk\\.?|taka) ?)?[\\d০-৯][\\d০-৯,.]*(?: ?(?:k|thousand|hajar|lakh|হাজার|লাখ)(?!\\p{L}))?(?: ?(?:taka|tk|টাকা)(?!\\p{L}))?'
/** "Add 2000 taka bonus for Sumi", "a bonus of 2000", "sumi ke 2000 taka bonus dao" */
const WANTED = new RegExp(
  [
    `(?=[৳t\\d০-৯])(?<=^(?:(?:please|pls|(?:can|could) you|i want to|we want to) )*(?:add|give|put|pay|enter|include) (?:.* )?)${AMOUNT}(?= (?:\\p{L}+ )?bonus)`,
    `(?=[৳t\\d০-৯])(?<=^(?:(?:please|pls|(?:can|could) you|i want to|we want to) )*(?:add|give|put|pay|enter|include) .*bonus of )${AMOUNT}`,
    `(?<![\\p{L}\\p{N}])${AMOUNT}(?= (?:[\\p{L}\\p{M}]+ )?(?:bonus|বোনাস) (?:.* )?(?:d(?:ao|en|in)|(?:add|jog) k\\S+|দাও|দেন|দিন|যোগ ক\\S+)[\\s.!।]*$)`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/**
 * The last part refuses “half day” and “half a day”, which speak of time and not of a bonus.
 */
const HALF = writtenSo(
  '(?<![\\p{L}\\p{M}\\p{N}])(?:half|50 ?%|50 percent|or?dhek|ad[dh]*a|৫০ ?%|অর্ধেক|আধা)(?![\\p{L}\\p{M}])(?! (?:an? )?(?:day|hour|year|din|bela|দিন|বেলা))',
)

/**
 * Goes into the pattern below twice, as the words may come before or after “koto”. It is a bare
 * list of alternatives, so it needs a group around it.
 */
const IN_ALL = 'total|mot|sh?ob mil[ie]+ye?|মোট|সব মিলিয়ে'
/** "Who gets the Eid bonus?", "total koto lagbe", "koto ashbe mot" */
export const WHAT_IT_COSTS = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:how much|what)(?: (?:is|does|will|would) (?:it|that)(?: (?:be|cost))?)?(?: (?:cost|in all|in total|altogether))?',
  `|(?:(?:${IN_ALL}) )?(?:koto|কত)(?: (?:taka|টাকা))?(?: (?:lagbe|hobe|ash?be|লাগবে|হবে|আসবে))?(?: (?:${IN_ALL}))?)[^\\p{L}\\p{M}]*$`,
)

/** "How much is Sumi's bonus?", "and for everyone?" */
const OF_EVERYBODY = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:how much )?(?:for |of )?(?:everybody|everyone|all(?: of (?:us|them))?|the whole (?:company|factory|team))|(?:sh?obar|sh?ob(?:ai)? mil[ie]+ye?|সবার|সবাই মিলিয়ে)(?: (?:jonno|জন্য))?)(?: (?:together|in total|koto|কত))?[^\\p{L}\\p{M}]*$',
)

export const GOT =
  'did,gave,given,got,received,was paid,were paid,dewa hoise,dewa hoyeche,দেওয়া হয়েছে,paise,peyeche,peyechi,peyechilam,disi,diyechi,পেয়েছে,পেয়েছি,পেয়েছিলাম,পাইছে,পাইছি,দিয়েছি,দিছি'.split(
    ',',
  )

export const festivalBonus = skill({
  name: 'salary_bonus',
  title: 'Look who gets a festival bonus, and what it costs',
  module: 'payroll',
  by: 'legacy:apiPayLoad',
  elseBy: { skill: 'salary_slip', about: 'own' },
  guides: true,
  asked: [
    'What will the Eid bonus cost us?',
    'Who gets the Eid bonus?',
    'How much is the festival bonus of everybody?',
    'Give everybody a bonus',
    'Where do I put in the bonuses?',
    'ঈদের বোনাস দিতে কত টাকা লাগবে?',
    'কে কে ঈদের বোনাস পাবে?',
    'সবাইকে বোনাস দিতে চাই',
    'Who got a bonus in {month}?',
    'Did {who} get a bonus in {month}?',
    '{month} কে কে বোনাস পেয়েছে?',
    'How much bonus did we give in {month}?',
    'How much bonus did we pay {when}?',
    'How much bonus did {who} get in {month}?',
    '{month} মোট কত বোনাস দিয়েছি?',
  ],
  hears(text) {
    // The words around the amount are matched by looking ahead and behind, so the match is the
    // amount alone: “Add 2000 taka bonus” gives “2000 taka”.
    const [wanted] = WANTED.exec(text) ?? []
    return wanted ? { wanted } : undefined
  },
  next(text, values) {
    // Asking when goes to the asker's own slips, unless the talk is of who got a bonus.
    if (WHEN_TO_PAY.test(text) && !values.got) return { skill: 'salary_slip', values: { about: 'bonus' } }
    // who comes after the spread, so that it wipes the person of the question before.
    if (OF_EVERYBODY.test(text)) return { skill: 'salary_bonus', values: { ...values, who: undefined } }
    return WHAT_IT_COSTS.test(text) ? { skill: 'salary_bonus', values } : undefined
  },
  takes: {
    who: somebody('one person; without it, everybody'),
    group: someGroup,
    month: paidMonth('the month with whose salaries one was paid'),
    when: inIncomeYear(someDays('several months, such as a year')),
    kind: oneOf('only bonuses of one kind', {
      'festival bonus': ['eid bonus', 'puja bonus', 'festival', 'ঈদ বোনাস', 'ঈদের বোনাস', 'উৎসব বোনাস'],
      'performance bonus': ['performance', 'পারফরম্যান্স বোনাস'],
    }),
    wanted: someForm('where they want one put in: its amount, such as “2000 taka”', WANTED),
    half: someForm('only where they want half a month’s basic given, such as “half”', HALF),
    got: oneOf('where they ask who got one', { got: GOT }),
    about: oneOf('only where they ask for their own', {
      own: ['i', 'my', 'ami', 'amar', 'pabo', 'paibo', 'আমি', 'আমার', 'পাব', 'পাবো'],
    }),
  },
  async run(work, { who, group, month, when, kind, wanted, half, got }) {
    if (wanted)
      return {
        text: `I can’t put a bonus into the salaries, so nothing was added. Enter the ${formatTaka(takaTyped(wanted))}${who ? ` for ${who.name}` : ''} in the Bonus column of ${month ? monthYear(month) : 'its month'} in ${work.link('Salary', 'compliance.salary', { view: 'month' })}.`,
      }
    // Asked for a named month alone; a saved one has figures to read even if it isn't approved.
    // Below, a named month goes before a period, and with neither, as in a plain “who got a
    // bonus?”, thisYear is taken.
    const isSaved = month && (await work.ask('legacy:apiPayLoad', month)).saved
    // of a time that is over, nobody asks what one would cost now
    if (got || isSaved || (when && when.to < work.today))
      return bonusesOf(work, month ? monthDays(month) : (when ?? thisYear(work)), { who, group, kind })
    const { emps } = await work.ask('legacy:apiPayLoad', work.today.slice(0, 7))
    const page = work.link('Salary', 'compliance.salary', { view: 'month' })
    const people = emps
      .map(inWords)
      .filter(({ status, person }) => status === 'Active' && (!group || group.has(person)))
    const eid = await nextEid(work)
    const before = eid ? ` It is to be paid before the festival: ${eid.text}.` : ''
    const put = `Any bonus is put into the Bonus column of its month in ${page}.`
    const one = people.find(({ person }) => person === who?.id)
    if (who)
      return {
        text: !one
          ? `${who.name} isn’t on the payroll.`
          : `${one.noBonus ? `No festival bonus is due to ${one.name} before the next festival${eid ? ` (${eid.text})` : ''}: ${WHY_NONE[one.noBonus]}.` : `A festival bonus of ${one.name} is usually a full month’s basic, **${formatTaka(typedTaka(one.amounts.basic))}**, once somebody has been here for a year, as they will have by then.${before}`} ${put}`,
      }
    // A basic of 0 means that no pay is set. These people are listed apart, or they would be
    // counted as due at no cost.
    const withPay = people.filter(({ amounts }) => typedTaka(amounts.basic))
    const withoutPay = people.filter(one => !withPay.includes(one))
    // noBonus holds the reason why none is due, so those without one are due. The two lists split
    // withPay between them.
    const due = withPay.filter(({ noBonus }) => !noBonus)
    const others = withPay.filter(({ noBonus }) => noBonus)
    const basic = sumOf(due, ({ amounts }) => typedTaka(amounts.basic))
    // Halves the sum and not each basic, so rounding happens once: 12,000 and 13,001 make 25,001,
    // and half is 12,501. Both of a year are then half of 50,002, which is 25,001 and not twice
    // the rounded sum.
    const costOf = (taka: number) => formatTaka(half ? Math.round(taka / 2) : taka)
    const cost = costOf(basic)
    const withOthers = basic + sumOf(others, ({ amounts }) => typedTaka(amounts.basic))
    return {
      text: [
        `A festival bonus ${half ? 'of half a month’s basic' : 'is usually a month’s basic, twice a year: one'} comes to **${cost}** for the ${plural(due.length, 'person', 'people')}${group ? ` ${group.label}` : ''} who will have been here for a year.${before}${when && daysBetween(when.from, when.to) > HALF_A_YEAR ? ` Both of a year come to **${costOf(basic * 2)}**.` : ''}`,
        ...(others.length ? ['To these it isn’t due:'] : []),
        ...pointsOf(others, ({ name, noBonus }) => `${name}: ${noBonus && WHY_NONE[noBonus]}`, page),
        ...(others.length
          ? [
              `With them it would be **${costOf(withOthers)}** for ${plural(withPay.length, 'person', 'people')}.`,
            ]
          : []),
        ...(withoutPay.length ? ['Left out, as no pay is set for them:'] : []),
        ...pointsOf(withoutPay, ({ name }) => name, page),
        put,
      ].join('\n'),
      found: cost,
    }
  },
})

/**
 * In days. A stretch from July to December has fewer and gets the cost of one bonus; a whole year
 * has more and also gets that of both.
 */
const HALF_A_YEAR = 200

/**
 * Each text has to read on after a colon. The Record type makes the compiler ask for one more when
 * NoBonus gains a reason.
 */
const WHY_NONE: Record<NoBonus, string> = {
  new: 'not here for a year by then',
  leaves: 'leaves before it',
  grade: 'none goes with their grade',
  unknown: 'no day of joining is known',
}

/**
 * Which parts of bonusSplit count for each kind; plain “bonus” takes both. Parts in neither list
 * stay out of the sum.
 */
const KINDS = { 'festival bonus': ['fest'], 'performance bonus': ['perf'], bonus: ['fest', 'perf'] } as const

interface Asked {
  who?: { id: string; name: string } | undefined
  group?: Group | undefined
  kind?: keyof typeof KINDS | undefined
}

/** What saved sheets hold. Arrears, overtime, commission and advances are entered as parts of the bonus, and are none. */
export async function bonusesOf(
  work: Work,
  { from, to, label }: Days,
  { who, group, kind = 'bonus' }: Asked,
) {
  const page = work.link('Salary', 'compliance.salary', { m: to.slice(0, 7), view: 'month' })
  const { why, sheets } = await savedSheets(work, { from, to, label })
  if (why) return { text: why }
  const found = sheets.flatMap(({ emps, lines, run, month }) => {
    const profile = emps.find(({ person }) => person === who?.id)
    const theirs = new Set(emps.flatMap(({ id, person }) => (!group || group.has(person) ? id : [])))
    // The month is told beside the name if the stretch covers more than one, as the same person
    // may then be listed several times.
    const of = [
      ...(from.slice(0, 7) < to.slice(0, 7) ? [`in ${monthYear(month)}`] : []),
      ...(run?.status === 'approved' ? [] : ['not approved yet']),
    ]
    // A person who isn't on this sheet has no profile, so the month adds nothing. unsaid is what
    // the Bonus column holds beyond all its parts: 5,000 with 3,000 as fest and 1,000 as another
    // part leaves 1,000.
    return lines
      .filter(({ id }) => (who ? id === profile?.id : theirs.has(id)))
      .map(inWords)
      .map(({ name, amounts, bonusSplit }) => ({
        ...{ name, of },
        isOpen: run?.status !== 'approved',
        taka: sumOf(KINDS[kind], part => typedTaka(bonusSplit[part] ?? 0)),
        unsaid: typedTaka(amounts.bonus) - sumOf(Object.values(bonusSplit), typedTaka),
      }))
  })
  const where = group ? ` ${group.label}` : ''
  const paid = found.filter(({ taka }) => taka)
  // The same line can be in both lists, with its named part in one and the rest in the other. A
  // rest below 0 is passed over.
  const unsaid = found.filter(({ unsaid }) => unsaid > 0)
  const total = formatTaka(sumOf(paid, ({ taka }) => taka))
  const open = paid.filter(({ isOpen }) => isOpen)
  // Said if some are approved and some aren't. If all are open, each entry says so itself.
  const ofIt =
    open.length && open.length < paid.length
      ? `, ${formatTaka(sumOf(open, ({ taka }) => taka))} of it not approved yet`
      : ''
  const linesOf = (some: typeof found, takaOf: (one: (typeof found)[number]) => number) =>
    pointsOf(some, one => [`${one.name}: ${formatTaka(takaOf(one))}`, ...one.of].join(', '), page)
  // With nobody paid a 0 is spread, which adds no key, so found is left out.
  return {
    text: [
      paid.length
        ? `**${total}** of ${kind} is in the salaries ${label}${where}${ofIt}:`
        : `${who ? `${who.name} has no ${kind}` : `Nobody${where} has a ${kind}`} in the salaries ${label}: see ${page}.`,
      ...linesOf(paid, ({ taka }) => taka),
      ...(unsaid.length ? ['In the Bonus column, though nobody has said yet what it is:'] : []),
      ...linesOf(unsaid, ({ unsaid }) => unsaid),
    ].join('\n'),
    ...(paid.length && { found: total }),
  }
}
