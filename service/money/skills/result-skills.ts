/*
 * Answers what the company spent, earned, sold and bought, through four skills that share one way
 * of working. Typed words become values in `takes` and `hears`, `run` settles the days, the books
 * are asked for sums, and the reply carries text for the reader beside `figures` for reuse. Days
 * that the books can't cover are turned away by `beforeBooks` before a nought could be told, and
 * `notInBooks` adds what the remaining figures lack. A short follow-up goes through `next`, which
 * carries the earlier values on to the same skill or to another. `costsOf` and `profitOf` treat
 * salaries that aren't booked yet alike, but with opposite signs.
 */
import { addDays, MONTH_NAMES, monthEnd, monthStart, monthYear, shortDate } from '../../../model/dates'
import { accountLabel, COMMISSION, isPay, PAY } from '../../../model/money/chart'
import type { DrillSpec } from '../../../model/money/drill'
import { SOLD_ACCOUNTS } from '../../../model/money/invoices'
import type { Party } from '../../../model/money/party'
import { joinNames, plainName } from '../../../model/names'
import { periodOf } from '../../../model/periods'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import { lowerFirst } from '../../../model/words'
import { UNMISTAKABLE_MONTH, writtenSo } from '../../assistant'
import { eachCalled, eachNamed } from '../../kernel/each-named'
import { inPoisha } from '../../kernel/figure'
import { LEFT_OUT_IN_BANGLA, leftOutOf, namedIn, WITHOUT } from '../../kernel/left-out'
import { pointsOf } from '../../kernel/points'
import {
  daysOfMoney,
  type Found,
  oneOf,
  skill,
  someForm,
  someName,
  Unclear,
  type Work,
} from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { STAFF_COSTS } from '../reports/profit-and-loss'
import { COSTS, costsCalled, costsMeant, departmentIn, fareIn, notKeptApart, someCosts } from './costs-called'
import { entriesCalled } from './entries-called'
import { linesToSort, OF_RESULT } from './lines-to-sort'
import { costsOfMonth, isOfMonth, isPartOfMonth, withWholeMonths } from './once-a-month'
import { partyMeant } from './party-meant'
import { standing } from './party-standing'
import { lacksPay, onceIn, type SalariesToCome, salariesToCome, withSalaries } from './salaries-to-come'
import { sideCalled } from './side-called'
import { taka } from './taka'
import { UTILITIES, utilityApart } from './utilities-apart'

/**
 * The lookbehind refuses a match right after “theke”, as “january theke ekhon porjonto” names its
 * own start and is no question for all until now. Letters and marks are checked by Unicode class
 * because `\b` knows no Bangla letters. There is no `g` flag, so `test` keeps no position between
 * calls.
 */
const SO_FAR =
  /(?<![\p{L}\p{M}]|(?:theke|থেকে) )(?:so far|(?:until|till?|by|up to) now|to date|(?:ekhon|e) porjonto|(?:এখন|এ) পর্যন্ত)(?![\p{L}\p{M}])/iu
/**
 * Has to stand above `spent` and `profit`: their `takes` are evaluated while the module loads,
 * unlike the patterns inside their handlers, which are read when a question comes.
 */
const soFar = someForm('where they ask for all until now, such as “so far”', SO_FAR)
/**
 * From the start of the twelve-month period that holds today, up to today itself. The label stays
 * empty, so `quarterMeant` finds no quarter in it.
 */
const yearSoFar = ({ today }: Work): Days => ({ from: periodOf(today, 12).from, to: today, label: '' })

/** "What would they cost a month?", but not “what did it cost us?” right after rent, which is named by then */
const THEY_COST =
  /(?<=\b(?:do|does|did|would|will|could) )(?:they|it|that|this|these|those|he|she)(?= (?:both |all )?costs?(?!\p{L}))/iu

/**
 * Costs of all kinds, of one kind, or from one supplier. `hears` settles the wordings that would
 * otherwise be misread, `takes` picks the values, and `run` hands over to `costsOf`, or to
 * `suppliers` where `what` names that side. The patterns used in its handlers may stand further
 * down, as no handler runs before the module has loaded.
 */
const spent = skill({
  comparedBy: { skill: 'money_compare', about: 'costs' },
  name: 'money_spent',
  title: 'Look what was spent',
  module: 'money',
  by: 'acc.drill.summary',
  asked: [
    'What did we spend on {what} in {when}?',
    'How much did {what} cost us {when}?',
    'What were our costs {when}?',
    'Total expenses {when}',
    'What are our biggest expenses {when}?',
    'What is our biggest cost {when}?',
    'What did we spend the most on {when}?',
    '{what} cost in {when}',
    '{what} expense in {when}',
    'What is our biggest cost?',
    'How much {what} do we pay?',
    'How much {what} did we pay {when}?',
    'How much {what} did we buy {when}?',
    'How much {what} do we pay per month?',
    'What do we spend a month on {what}?',
    'Top expenses of {when}',
    'How much is the {what} bill of {when}?',
    '{when} {what} বাবদ কত খরচ হয়েছে?',
    '{what} খরচ {when} কত?',
    'How much did we spend {when}?',
    'Where does our money go?',
    '{when} মোট কত টাকা খরচ হয়েছে?',
    'কোন খাতে সবচেয়ে বেশি খরচ?',
    'Where is all our money going?',
    'What are we spending too much on?',
    'What do we pay for {what}?',
    '{what} বিল কত এসেছে {when}?',
    'আমাদের টাকা কোথায় যাচ্ছে?',
    '{when} {what} কত দিলাম?',
    '{when} কত খরচ হলো?',
    '{when} {what} কত দিয়েছি?',
    'How much went on {what} {when}?',
    'What are we paying for {what}?',
    '{when} খরচ কেমন?',
    '{what} এ কত টাকা গেছে {when}?',
    'What did we spend {when}?',
    '{when} {what} খরচ কত হয়েছে?',
    'Expenses {when}',
    'ব্যাংক থেকে {when} কত সুদ পেয়েছি?',
  ],
  // Gives values for whole wordings, or undefined where `takes` is to do the work alone. The order
  // counts: interest that was received comes first, then a comparison of two kinds, then a total
  // with something left out.
  hears(text) {
    if (INTEREST_GOT.test(text)) return { what: 'interest' }
    // `exec` gives the whole match and then its two groups, and `flatMap` lays these out flat, so
    // the first form that fits fills `one` and `other`. Both must be known costs: “is delivery
    // more than travel?” becomes “delivery and travel”, and `costsOf` then lists the kinds side by
    // side.
    const [, one = '', other = ''] = MORE_OF_TWO.flatMap(form => form.exec(text) ?? [])
    if (costsCalled(one).length && costsCalled(other).length) return { what: `${one} and ${other}` }
    // The phrase is taken out of the text, and all that remains must be words of `ONLY_SPENT`. One
    // more word, such as a kind of cost or a name, makes this undefined, so that a question about
    // that word isn't answered with the total.
    const [without] = SPENDS.test(text) ? (WITHOUT.exec(text) ?? []) : []
    return without && ONLY_SPENT.test(text.replace(without, ' ').trim()) ? { without } : undefined
  },
  takes: {
    // first, as what is left out is nothing that they ask for
    without: someForm('the kinds of cost that are left out, such as “without rent”', WITHOUT),
    whose: someForm('where they ask what “they” or “it” costs, that word', THEY_COST),
    what: {
      ...someCosts('the kind of cost, such as “rent”'),
      // else “current” is heard as “now”, and the fare of a truck as rent
      aside: (text: string) =>
        /(?<!\p{L})current bills?(?!\p{L})/iu.exec(text)?.[0] ?? fareIn(text) ?? forWhichCost(text),
    },
    when: daysOfMoney('the days; without it, the last month that the books hold'),
    soFar,
  },
  // "বেতন বাদে" after all costs
  next(text, { when, what, soFar, without: leftOut }) {
    // These follow-ups are matched against the whole text, so a longer question falls through to
    // the other skills. Who was paid can be read from the entries, which is why the same question
    // is simply asked again with its days and kind.
    if (what && PAID_TO_WHOM.test(text))
      return { skill: 'money_spent', values: { when, what, without: leftOut } }
    // after the rent of January, the last one may be of this month
    if (what && PAID_LAST.test(text)) return { skill: 'money_spent', values: { what, when: 'last 2 months' } }
    // Comparing needs a kind of cost or all of them. Where `what` names a side, such as the
    // suppliers, there is nothing for `money_compare` to take as costs, so this and the next case
    // are passed over.
    if (WHY_MORE_OR_LESS.test(text) && !sideCalled(String(what ?? '')))
      return {
        skill: 'money_compare',
        values: { about: 'costs', what, when, without: leftOut, why: 'reason' },
      }
    // No `when` is handed on here: “usual” is told by setting the months beside each other, not by
    // the days that were asked for before.
    if (THAN_USUAL.test(text) && !sideCalled(String(what ?? '')))
      return {
        skill: 'money_compare',
        values: { about: 'costs', what, without: leftOut, by: 'each_month' },
      }
    const without = leftOutNext(text, leftOut)
    return without ? { skill: 'money_spent', values: { when, what, soFar, without } } : undefined
  },
  // Undefined means that no view by month is offered: for a side such as the suppliers, and where
  // one kind is asked for with another left out. All costs less some, or one kind alone, can be
  // compared.
  byMonth: ({ what, when, without }) =>
    sideCalled(String(what ?? '')) || (what && without)
      ? undefined
      : { skill: 'money_compare', values: { about: 'costs', what, when, without, by: 'each_month' } },
  // A bare “it” or “they” with no kind of cost beside it is turned back with a question. Without
  // this the empty `what` would be read as all costs, and the total of the company would pass for
  // the cost of one thing.
  run: async (work, { what = '', when: named, soFar, without = '', whose }) => {
    // two operators, or a machine: all that the company spends is no answer to that
    if (whose && !what)
      return { text: `I can’t tell what “${whose}” stands for. Ask me with its name, or with the team’s.` }
    // Named days win over “so far”. With neither, `when` stays undefined and the default is left
    // to whoever answers: `costsOf` takes the month from `monthMeant`, `suppliers` the last twelve
    // months.
    const when = named ?? (soFar ? yearSoFar(work) : undefined)
    // An empty `what` stands for all costs. It also becomes empty when the phrase that leaves
    // something out contains it: “rent” heard inside “without rent” would otherwise ask for rent
    // less rent. Of “rent so far” the words for the time are cut away, so that “rent” can be
    // looked up.
    return sideCalled(what) === 'suppliers'
      ? suppliers.run(work, { when })
      : costsOf(
          work,
          EVERY_KIND.test(what) || without.includes(what) ? '' : what.replace(SO_FAR, '').trim(),
          when,
          without,
        )
  },
})

/** "Is that more than usual?", "eta ki onno masher cheye beshi?": each month stands beside the others */
const THAN_USUAL = writtenSo(
  '^(?:(?:and|but|so|ar|আর) )?(?:(?:is|was) (?:it|that|this) (?:(?:a lot|much|any) )?(?:more|less|higher|lower|the same) (?:than|as) (?:usual|normal|before|always|(?:in )?(?:the )?other months|every month)',
  '|(?:eta|ota|এটা|ওটা) (?:ki |কি )?(?:onno mash(?:er)?|sh?obsh?omoy(?:er)?|অন্য মাসের?|সবসময়ের?) (?:cheye|theke|চেয়ে|থেকে) (?:besh?i|kom|বেশি|কম))[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "Software er jonno prottek mashe koto dei": what stands before the amount is no cost there */
function forWhichCost(text: string) {
  // The word counts only if it names a cost. “Software er jonno prottek mashe koto dei” gives
  // “software”; a person's name in the same place gives undefined, and the text is then read as
  // usual.
  const [, what] = FOR_IN_BANGLA.exec(text) ?? []
  return what && costsCalled(what).length ? what : undefined
}
/**
 * The word is matched as short as it can be, so the ending “er” or “r” stays outside the group.
 * The lookahead wants “koto” somewhere after it, which keeps plain statements out.
 */
const FOR_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])([\\p{L}\\p{M}]{3,30}?)(?: ?(?:er|r)|র|ের| এর)? (?:jonn?o|babod|pichh?one|জন্য|বাবদ|পেছনে|পিছনে) (?=.*(?:koto|কত))',
)

/**
 * A first gate before `WITHOUT` is tried. It has no word edges and so also fits inside longer
 * words, such as “payment”; `ONLY_SPENT` decides afterwards on the whole of the remaining text.
 */
const SPENDS = /spen[dt]|costs?|expenses?|went out|pa(?:y|id)|khoroch|খরচ/iu
/** "How much did we spend in December …", "december e … koto khoroch": all costs, whatever is left out of them */
const ONLY_SPENT = new RegExp(
  `^(?:(?:how|much|what|did|do|we|our|the|is|was|were|are|in|of|for|total|all|company|money|spen[dt]|costs?|expenses?|went|out|pay|paid|this|last|month|year|amader|mot|koto|khoroch|taka|hoy(?:e(?:chh?e|se))?|hoi(?:chh?e|se)|kor(?:e?chh?i|si)|ei|goto|mash?(?:er|e)?|er|e|te|আমাদের|মোট|কত|খরচ|টাকা|হয়েছে|হইছে|করেছি|এই|গত|মাসে(?:র)?|(?:${UNMISTAKABLE_MONTH}|may|মে)(?:er|e|te|r|ের|ে|তে|র)?|20\\d\\d)(?:[^\\p{L}\\p{M}\\p{N}]+|$))+$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Without rent", right after a figure; "and without rent too" leaves out both. */
export function leftOutNext(typed: string, before?: unknown) {
  // A closing “too”, “as well” or “also” is dropped first, or it would remain as a word of its own
  // and fail the check below.
  const text = typed.replace(/ (?:too|as well|also)[^\p{L}]*$/iu, '')
  const [without] = WITHOUT.exec(text) ?? []
  // Only a bare phrase counts. Once the phrase, a leading “and” and everything that is no letter
  // are gone, nothing may be left; otherwise the text is a new question and this gives undefined.
  if (!without || text.replace(without, '').replace(/^(?:and|ar|আর) |[^\p{L}\p{M}]/giu, '')) return undefined
  // A leading “and” adds to what was left out before: after “without rent”, “and without travel”
  // becomes “without rent and travel”. Without the “and”, or with nothing before, the new phrase
  // takes the place of the old one.
  return before && /^(?:and|ar|আর) /iu.test(text)
    ? `without ${namedIn(String(before))} and ${namedIn(without)}`
    : without
}

/** "How much is the rent?", "who do we pay it to?": the entries say so */
const PAID_TO_WHOM = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:whom? (?:do|did) we (?:pay|give)(?: (?:it|that|this))?(?: to)?|(?:to|for) whom(?: (?:do|did) we pay(?: (?:it|that))?)?|who (?:gets|got) (?:it|that|this)|(?:kake|কাকে) (?:d[ei]|দে|দি)[\\p{L}\\p{M}]*)[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "How much did we earn from bank interest in December?": told beside what it cost, and “earn” is no yarn */
const INTEREST_GOT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:we|bank) (?:earn(?:ed)?|get|got|ma[dk]e|receive[ds]?)(?: [\\p{L}\\p{M}]+){0,4} interest(?![\\p{L}\\p{M}])',
)

/**
 * One word, or two if the rest of the form needs the second: the lazy part takes “bill” in “our
 * power bill or our rent” because “or” has to follow. Articles stay outside the group, which
 * leaves “power bill” and “rent”.
 */
const KIND = '(?:(?:our|the|on|for) )*([\\p{L}\\p{M}]{3,20}(?: [\\p{L}\\p{M}]{2,12})??)'
const MORE = '(?:more|less|higher|lower|bigger|smaller|larger)'
/**
 * Ends the second kind before a time or at the end of the text. In “our rent in December” the
 * group stops at “rent”, and the days are left for `when`.
 */
const TO_END = '(?= (?:in|for|on|during|this|last)(?!\\p{L})|[^\\p{L}\\p{N}]*$)'
/** "Which is bigger, our power bill or our rent?", "is delivery more than travel?" */
const MORE_OF_TWO = [
  `^(?:which|what) (?:is|was|costs?)(?: us)? ${MORE}[,:?] ?${KIND} or ${KIND}${TO_END}`,
  `^(?:is|was|are|were) ${KIND} ${MORE} than ${KIND}${TO_END}`,
  `^d(?:id|o) we (?:pay|spend) ${MORE} (?:for|on) ${KIND} or ${KIND}${TO_END}`,
].map(form => writtenSo(form))

/** "Our biggest cost" is no kind of cost, nor is অফিসের খরচ. */
export const EVERY_KIND =
  /^(?:the |our |in )?(?:(?:top )?(?:two|three|four|five|ten|\d+) )?(?:all|everything|anything|altogether|mot|মোট|biggest|largest|সবচে\S+ \S+|sobcheye (?:boro|beshi)|highest|main|total|most|money|kise|fixed|running|monthly|office|company|factory|অফিসের|কোম্পানির|ফ্যাক্টরির|office er|company r|factory r|খরচ|khoroch|costs?|expenses?)(?: (?:two|three|four|five|ten|\d+))?$/i

/** What costs of some kind came to, with what they were; all kinds without one. */
export async function costsOf(work: Work, what = '', named?: Days, without = ''): Promise<Found> {
  // The days are settled first, as everything below is summed, worded and checked by them.
  // `monthMeant` asks the books, and does so only where no days were named.
  const when = withWholeMonths(work, named ?? (await monthMeant(work)))
  const before = await beforeBooks(work, when)
  // `beforeBooks` also answers for days before the books began, so the future is checked again
  // here. A question about all costs to come gets a pointer to what is due; one about a single
  // kind gets the plain reply.
  if (before && !what && when.from > work.today)
    return { text: `${before.text} Ask me “What do we have to pay ${when.label}?” for what is due by then.` }
  if (before) return before
  // Phrases become account codes. If none is found the reply says so and stops, since a total that
  // still held the unknown cost would look as if it had been left out.
  const leftOut = without ? costsLeftOut(work, without) : []
  if (without && !leftOut.length)
    return { text: `I can't take “${without}” into account: the books have no costs called so.` }
  // Costs that come once a month are looked at for the total alone. For one kind, an empty result
  // of the same shape stands in, so that the lines below need no second case.
  const ofMonth = what
    ? { accounts: [], total: poisha(0), notes: [] }
    : await costsOfMonth(work, when, leftOut)
  const but = without ? `, without ${namesOfCosts(leftOut)}` : ''
  // The accounts to add up: all costs but those left out by the asker and those that
  // `costsOfMonth` sets apart. The notes that came with the latter are told in the reply, so leave
  // both or neither out.
  const counted = COSTS.flatMap(({ code }) => ([...leftOut, ...ofMonth.accounts].includes(code) ? [] : code))
  // `sign` is 1 for costs and -1 where income is asked for, as in `interestGot` and `customers`,
  // so that both come back as amounts above nought. `costsFrom` and `interestGot` take over days
  // or more from this spec.
  const spec: DrillSpec = {
    ...{
      accounts: counted,
      sign: 1,
      from: when.from,
      to: when.to,
    },
    // all that is recorded by now
    ...{ hwm: Number.MAX_SAFE_INTEGER, label: when.label },
  }
  // Asked even where one kind is wanted: its rows are then the choices offered if that kind can't
  // be found.
  const { total_p, rows } = await work.ask('acc.drill.summary', spec, 'account')
  const report = work.link('Profit and loss', 'money.reports', { kind: 'pl' })
  // Words the sum in one of two ways. Where `withSalaries` can give a whole, that is told first
  // with “about”, followed by what is really booked. Where it gives undefined, the booked amount
  // stands alone, with a remark if pay is lacking.
  const spentOn = (amount: Poisha, toCome: SalariesToCome[], what = '') => {
    const whole = withSalaries(amount, toCome, 1)
    const days = `${what}${during(work, when)}${but}`
    return whole === undefined
      ? `The company spent **${taka(amount)}** ${days}${lacksPay(toCome) ? ', without its salaries' : ''}.`
      : `The company spent about **${taka(whole)}** ${days}${but && ','} ${onceIn(toCome)}, and ${taka(amount)} without them.`
  }
  if (!what) {
    // Empty where the salaries are already dealt with otherwise: left out by the asker, or where
    // `costsOfMonth` has set accounts apart. Asking for them here as well would count them into
    // the sum again.
    const toCome = leftOut.includes('6010') || ofMonth.accounts.length ? [] : await salariesToCome(work, when)
    // A salary whose cost isn't known counts as nought here. If any pay is left out, the whole sum
    // is nought and no row for it is added below.
    const pay = totalOf(leftOut.some(isPay) ? [] : toCome, ({ cost }) => cost ?? poisha(0))
    // without them, something else would pass for the biggest
    const kinds = [
      ...rows,
      ...(pay ? [{ label: 'Salaries that aren’t in the books yet', value_p: pay }] : []),
    ]
    // Sorted again because the added row may be the largest. With rent of 300, travel of 500 and
    // 800 of salaries to come, the salaries lead the list, though the books alone would put travel
    // there.
    kinds.sort((one, other) => other.value_p - one.value_p)
    // The full `toCome` goes into the remarks, even when pay is left out and `stillToCome` below
    // is empty: the sum then holds no estimate, but the reader is still told what isn't booked.
    const lacks = await notInBooks(work, when, { toCome, accounts: counted })
    // what is left out may be a part of them
    const stillToCome = leftOut.some(isPay) ? [] : toCome
    // Nought in the books still gets the full reply if salaries are to come. “No costs are
    // recorded” is said only when there is neither.
    return total_p || toCome.length
      ? {
          text: [
            spentOn(total_p, stillToCome),
            ...pointsOf(kinds, ({ label, value_p }) => `${label}: ${taka(value_p)}`, report),
            ...ofMonth.notes,
            ...lacks,
          ].join('\n'),
          found: taka(total_p),
          figures: { main: inPoisha(withSalaries(total_p, stillToCome, 1) ?? total_p) },
        }
      : {
          text: [`No costs are recorded ${during(work, when)}${but}.`, ...ofMonth.notes, ...lacks].join('\n'),
          figures: { main: inPoisha(0) },
        }
  }
  // The word is tried as a kind of cost, then as a party, then in the texts of entries. Each step
  // runs only if those before it found nothing, so a kind of cost wins over a supplier of the same
  // name.
  const accounts = costsMeant(work, what).filter(code => !leftOut.includes(code))
  const supplier = accounts.length ? undefined : await partyMeant(work, what, 'what')
  if (supplier) return costsFrom(work, supplier, spec)
  const entries = accounts.length ? [] : await entriesCalled(work, what)
  if (entries.length)
    return {
      text: [`The books have no costs called “${what}”. These entries hold that:`, ...entries].join('\n'),
      isWritten: true,
    }
  // Nothing fits, so the asker is given a choice instead of a nought: at most the first eight
  // kinds that have costs in these days.
  if (!accounts.length)
    throw new Unclear('what', {
      question: `I find no costs called “${what}”. The books keep them by kind, not by place, order or project. Is it one of these?`,
      options: rows.slice(0, 8).map(({ label }) => ({ label })),
    })
  // Several kinds are listed by kind, a single one by its entries. The second question to the
  // books is needed just for the former, since `costsOfKind` returns entries and one total, not a
  // sum for each account.
  const { names, lines, total: amount, isOfSeveral } = await costsOfKind(work, what, accounts, spec)
  // "More on rent or on electricity?"
  const kinds = isOfSeveral
    ? (await work.ask('acc.drill.summary', { ...spec, accounts }, 'account')).rows
    : []
  kinds.sort((one, other) => other.value_p - one.value_p)
  const department = departmentIn(what)
  // Undefined means that interest received has no place in this answer; nought means that it was
  // asked for and there was none. The lines below test for undefined for that reason, so that
  // nought is still told.
  const interest =
    accounts.includes('7020') || FROM_BANK.test(what) ? await interestGot(work, spec) : undefined
  const begin = [
    ...(department
      ? [`The books don’t keep costs by department, so this isn’t only for ${department}:`]
      : []),
    ...notKeptApart(work, what),
    ...(interest === undefined
      ? []
      : [`The company got **${taka(interest)}** of bank interest ${during(work, spec)}.`]),
  ]
  // One account of pay is enough to tell which salaries are still to come. Whether their cost is
  // also added to the sum is decided more strictly, by `hasSalaries` below.
  const toCome = accounts.some(isPay) ? await salariesToCome(work, when) : []
  const lacks = [...ofWhichMonth(accounts, when), ...(await notInBooks(work, when, { accounts, toCome }))]
  // Where all accounts are pay and salaries are to come, “No cost is recorded” is left away, as
  // the remarks tell it better. The figure is null then, not nought, because the amount isn't
  // known yet.
  if (!lines.length) {
    const none = `No cost is recorded for ${names} ${during(work, when)}.`
    return {
      text: [...begin, ...(toCome.length && accounts.every(isPay) ? [] : [none]), ...lacks].join('\n'),
      figures: { main: toCome.length ? null : inPoisha(interest ?? 0) },
    }
  }
  // The estimate is for a month's whole sheet, so it is added only when the accounts cover all of
  // `SALARIES`. Asked for bonuses alone, the sum would otherwise grow by everybody's pay.
  const stillToCome = hasSalaries(accounts) ? toCome : []
  // The main figure has three cases: bank interest named outright gives what was received, some
  // interest received beside a cost gives null, and anything else gives the cost with its
  // estimated salaries. Interest of nought counts as the last case. Entries without a party add no
  // name, and a party with several entries is named once.
  return {
    text: [
      ...begin,
      spentOn(amount, stillToCome, `on ${names} `),
      ...(isOfSeveral
        ? pointsOf(kinds, ({ label, value_p }) => `${label}: ${taka(value_p)}`, report)
        : pointsOf(
            lines,
            ({ journal_id, entry_date, text, party, value_p }) => {
              // An entry without a text is called by its party, and without that just “Entry”, as
              // the link needs words to show.
              const entry = work.link(text || party || 'Entry', 'money.entry', { id: journal_id })
              return `${shortDate(entry_date)}, ${entry}: ${taka(value_p)}`
            },
            report,
          )),
      ...lacks,
    ].join('\n'),
    found: taka(amount),
    // of interest, which way they mean isn’t sure once there is some of both
    figures: {
      main: OF_BANK_INTEREST.test(what)
        ? inPoisha(interest ?? 0)
        : interest
          ? null
          : inPoisha(withSalaries(amount, stillToCome, 1) ?? amount),
    },
    parties: [...new Set(lines.flatMap(({ party }) => party || []))],
    isWritten: true,
  }
}

/** "What did Konabari Estates cost us this year?" */
async function costsFrom(
  work: Work,
  party: Party,
  { from, to }: Pick<DrillSpec, 'from' | 'to'>,
): Promise<Found> {
  // All cost accounts are asked, because a supplier may be booked under several kinds. The party
  // narrows them down, and what was left out of the first question plays no part here.
  const accounts = COSTS.map(({ code }) => code)
  const spec = {
    accounts,
    party: party.id,
    from,
    to,
    sign: 1 as const,
    hwm: Number.MAX_SAFE_INTEGER,
    label: '',
  }
  const { lines, total_p, count } = await work.ask('acc.drill.page', spec, null)
  const days = during(work, { from, to })
  return {
    text: [
      lines.length
        ? `${party.name} cost the company **${taka(total_p)}** ${days}, before VAT:`
        : `No cost from ${party.name} is recorded ${days}.`,
      ...pointsOf(
        lines,
        ({ journal_id, entry_date, text, value_p }) =>
          `${shortDate(entry_date)}, ${work.link(text || 'Entry', 'money.entry', { id: journal_id })}: ${taka(value_p)}`,
        work.link('the ledger', 'money.reports', { kind: 'gl' }),
        count,
      ),
      // whose lines they are is known once they are sorted
      ...(await notInBooks(work, { from, to }, { accounts: [] })),
      (await standing(work, party)).told,
    ].join('\n'),
    found: taka(total_p),
    figures: { main: inPoisha(total_p) },
    parties: [party.name],
    isWritten: true,
  }
}

/** "The rent for January" may be paid in February, and the books know only when. */
const ofWhichMonth = (accounts: string[], { from, to }: Days) =>
  accounts.some(isOfMonth) && from === monthStart(from) && to === monthEnd(from)
    ? ['These are by the day they were booked. The books don’t keep which month each is for.']
    : []

/** What was spent on one kind, and how that is called: of the utilities gas alone, where the bills tell it apart. */
export async function costsOfKind(
  work: Work,
  what: string,
  accounts: string[],
  { from, to }: Pick<DrillSpec, 'from' | 'to'>,
) {
  // Gives the entries, the total and the wording for a set of accounts. Utilities are looked at
  // more closely only when they are the sole account: the bills may tell gas from power there, and
  // `apart` then replaces name, entries and total together.
  const spec = { accounts, from, to, sign: 1 as const, hwm: Number.MAX_SAFE_INTEGER, label: '' }
  const page = await work.ask('acc.drill.page', spec, null)
  const isUtility = accounts.length === 1 && accounts[0] === UTILITIES
  const apart = isUtility ? utilityApart(what, page) : undefined
  // A full set of staff accounts is called “staff”, a full set of salary accounts “salaries and
  // bonuses”, and the rest go by their own labels. All staff accounts and rent make two names, so
  // `isOfSeveral` is true; the staff accounts alone make one, and their entries are listed.
  const isOfStaff = STAFF_COSTS.every(code => accounts.includes(code))
  const isOfSalaries = !isOfStaff && hasSalaries(accounts)
  const together = isOfStaff ? STAFF_COSTS : isOfSalaries ? SALARIES : []
  const others = accounts.filter(code => !together.includes(code))
  const all = [
    ...(isOfStaff ? ['staff'] : isOfSalaries ? ['salaries and bonuses'] : []),
    ...others.map(code => lowerFirst(accountLabel(code))),
  ]
  // Kept beside the narrower result because `apart` may cover one utility while a caller needs the
  // sum for the account as a whole.
  const whole = { names: all.join(', '), total: page.total_p }
  return {
    /** of all that stands with it in the books, for whoever can't tell it apart everywhere */
    whole,
    names: apart?.kind ?? whole.names,
    isOfSeveral: all.length > 1,
    lines: apart?.lines ?? page.lines,
    total: apart?.total ?? whole.total,
  }
}

/** What a month's sheet becomes in the books, but for commission. */
const SALARIES = PAY.filter(code => code !== COMMISSION)
/**
 * True only if none of the salary accounts is missing. Further accounts do no harm, so it also
 * holds for all staff costs.
 */
export const hasSalaries = (accounts: string[]) => SALARIES.every(code => accounts.includes(code))

/** "Without salaries" still has bonuses and commission, which are costs of their own. */
export const costsLeftOut = (work: Work, without: string) =>
  eachNamed(namedIn(without)).flatMap(part => {
    // A part that is exactly the label of an account means that account and no other. The wider
    // search, which may give several codes or none, is for the remaining wordings. A part that
    // gives no code simply adds nothing to the list.
    const own = COSTS.find(({ label }) => plainName(label) === plainName(part))
    return own ? own.code : costsMeant(work, part)
  })

export const namesOfCosts = (codes: string[]) => codes.map(code => lowerFirst(accountLabel(code))).join(', ')

/** "What did we get from the bank?" */
const FROM_BANK = /^(?:the )?(?:bank|ব্যাংক)(?: (?:theke|থেকে))?$/i

/**
 * Wants the bank named right before the interest. For “interest” alone this fails, and `costsOf`
 * leaves its main figure open if some was also received.
 */
const OF_BANK_INTEREST = writtenSo('(?:bank|ব্যাংক)(?:er|ের)? (?:interest|shu?d|সুদ|ইন্টারেস্ট)')

/** Whoever asks for interest may mean either way. */
async function interestGot(work: Work, spec: DrillSpec) {
  // Same days as the costs, with the account swapped and the sign turned, since this is income.
  // The amount therefore comes back above nought and can stand in the same reply.
  const got = { ...spec, accounts: ['4080'], sign: -1 as const }
  const { total_p } = await work.ask('acc.drill.summary', got, 'account')
  return total_p
}

/**
 * The label isn't for show alone: `quarterMeant` looks for a quarter in it, and the reply about
 * costs to come repeats it.
 */
type Days = Pick<DrillSpec, 'from' | 'to' | 'label'>

/** "Total sales before VAT in December": no VAT at all */
const SALES_BEFORE_VAT =
  /(?<!\p{L})(?:sales|revenue|turnover) (?:before|without|excluding|excl\.?) (?:the )?vat(?!\p{L})/iu

/**
 * Profit, gross profit, margin and sales share one report, and `about` picks among them; without
 * it the result after all costs is told. In `hears` the empty `about` is on purpose: “profit on
 * sales” contains a word for sales, and the empty value keeps that from turning the answer into
 * one about revenue.
 */
const profit = skill({
  name: 'money_profit',
  title: 'Look what the company earned',
  module: 'money',
  comparedBy: { skill: 'money_compare', about: 'profit' },
  elseBy: { skill: 'leads_revenue', about: 'sales' },
  by: 'acc.report.get',
  asked: [
    'Did we make a profit {when}?',
    'How much did we earn {when}?',
    'What did we earn {when}?',
    'What was our gross profit {when}?',
    'What was our revenue {when}?',
    'What is our turnover {when}?',
    'How much did we sell {when}?',
    'What were our sales {when}?',
    'Did we make money {when}?',
    'Did we make a loss {when}?',
    'Is the company making money?',
    'Is the company profitable?',
    'Profit {when} so far',
    '{when} কত বিক্রি হয়েছে?',
    '{when} কত লাভ হয়েছে?',
    'What is left after costs {when}?',
    '{when} লাভ না লোকসান?',
    '{when} মোট আয় কত?',
    'Are we in the black {when}?',
    'Are we losing money?',
    'Did we earn anything {when}?',
    '{when} কি লাভ হয়েছে?',
    '{when} ব্যবসা কেমন হলো?',
    '{when} মাল বিক্রি কত হয়েছে?',
    'What was our income {when}?',
    'কোম্পানির লাভ কেমন?',
    'How was business {when}?',
    'How are sales {when}?',
    '{when} কত আয় হলো?',
    'Profit or loss {when}',
    '{when} লাভ হয়েছে নাকি লোকসান?',
    'Total sales {when}',
  ],
  takes: {
    without: someForm('the kinds of cost that are left out, such as “without salaries”', WITHOUT),
    when: daysOfMoney('the time; without it, the last month that the books hold'),
    soFar,
    about: oneOf('where they ask for sales alone', {
      sales: ['sales', 'sell', 'sold', 'revenue', 'turnover', 'বিক্রি'],
      gross: ['gross', 'gross profit', 'gross margin'],
      margin: ['margin', 'percent', 'labher har', 'মার্জিন', 'শতাংশ', 'লাভের হার', 'মুনাফার হার'],
    }),
  },
  // “revenue” is what it is a part of
  hears: text =>
    SALES_BEFORE_VAT.test(text)
      ? { about: 'sales', without: 'without VAT' }
      : PART_OF_REVENUE.test(text)
        ? { about: 'margin' }
        : PROFIT_ON_SALES.test(text)
          ? { about: '' }
          : undefined,
  // `about` is split off so that “and profit?” after sales keeps the days and what was left out,
  // but asks for the profit. The cases run from bare words to wider ones, and the first that fits
  // decides.
  next: (text, { about, ...ofThen }) => {
    const { when, soFar, without: leftOut } = ofThen
    if (ONLY_PROFIT.test(text)) return { skill: 'money_profit', values: ofThen }
    if (ONLY_COSTS.test(text)) return { skill: 'money_spent', values: ofThen }
    const without = leftOutNext(text, leftOut)
    if (without && !about) return { skill: 'money_profit', values: { when, soFar, without } }
    // "sales in December", "without Jamuna"
    const buyer = without ?? OF_SEVERAL_WORDS.exec(text)?.[0]
    // After sales, what is left out is taken for a customer, provided that days were named and the
    // words are neither a cost nor one of `NO_CUSTOMER`. “Without rent” therefore doesn't end up
    // in a search for a buyer called Rent.
    if (buyer && about === 'sales' && when && !NO_CUSTOMER.test(buyer) && !costsCalled(namedIn(buyer)).length)
      return { skill: 'money_customers', values: { when, without: buyer } }
    // after the gross profit, “net” is no pay
    if (ONLY_NET.test(text)) return { skill: 'money_profit', values: { when, about: 'margin' } }
    // Where the first question named no days, its answer was by `monthMeant`, normally last month.
    // The other skill has its own default, so “last month” is written out here and in the two
    // cases below.
    if (VAT_OF_IT.test(text))
      return { skill: 'money_tax_due', values: { tax: 'VAT', side: 'on sales', when: when ?? 'last month' } }
    if (about === 'sales' && TO_WHOM.test(text))
      return { skill: 'money_customers', values: { when: when ?? 'last month' } }
    if (about === 'sales' && PAID_OF_IT.test(text))
      return { skill: 'money_invoices_unpaid', values: { when: when ?? 'last month' } }
    return WHY_MORE_OR_LESS.test(text)
      ? {
          skill: 'money_compare',
          values: { about: about === 'sales' ? 'sales' : 'profit', why: 'reason', when, without: leftOut },
        }
      : undefined
  },
  // No `about` counts as profit. Gross profit and margin give undefined, so no view by month is
  // offered for them.
  byMonth: ({ when, about = 'profit' }) =>
    about === 'sales' || about === 'profit'
      ? { skill: 'money_compare', values: { about, when, by: 'each_month' } }
      : undefined,
  // Named days come first, then “so far”, then the month that `monthMeant` chooses, which is the
  // only case that asks the books for it.
  run: async (work, { when, soFar, about, without }) =>
    profitOf(work, when ?? (soFar ? yearSoFar(work) : await monthMeant(work)), about, without),
})

/** "What % of revenue is profit?", "labh bikrir koto percent?" */
const PART_OF_REVENUE = writtenSo(
  '(?:%|percent(?:age)?|share|part) of (?:our |the |all |total )*(?:revenue|sales|turnover) (?:is|was|were|are) (?:our |the |net )*profit(?!\\p{L})',
  '|(?:la[bv]h?|profit|লাভ) (?:[\\p{L}\\p{M}]+ )?(?:revenue|sales?|bikri|বিক্রি)(?: ?(?:er|r|র|এর))? (?:koto|কত) ?(?:%|percent|শতাংশ|পার্সেন্ট|ভাগ)',
)

/** "How much profit did we make on sales in December?" asks for no sales. */
const PROFIT_ON_SALES = writtenSo(
  '(?<!\\p{L})(?:profits?|loss|la[bv]h?) (?:did we (?:make|get) )?(?:on|from) (?:our |the |all )*(?:sales|revenue)(?!\\p{L})(?! (?:to|of) )',
)

/** "When did we last pay it?", "last kobe disi" */
const PAID_LAST = writtenSo(
  '^(?:(?:and|ar|আর) )?(?:when did we last pay(?: (?:it|that|them))?|when was (?:it|that) last paid|(?:last|sh?esh)(?: (?:time|bar))? (?:kobe|koto tarikhe) (?:di|pay)\\p{L}*|শেষ(?: ?বার)? কবে দি[\\p{L}\\p{M}]+)(?: kor\\p{L}+)?[^\\p{L}\\p{M}\\p{N}]*$',
)

/**
 * Builds a pattern for a follow-up that says nothing but the given words, with small words around
 * them. “And profit?” fits, while “profit from Jamuna” doesn't, because the pattern is tied to
 * both ends of the text.
 */
const onlyCalled = (words: string) =>
  writtenSo(
    `^(?:(?:and|so|but|what about|how about|a?r|আর) )*(?:(?:the|our|in|er|এর) )*(?:${words})(?: (?:koto|কত))?(?: (?:then|in|e|te|er))?[^\\p{L}\\p{M}\\p{N}]*$`,
  )
/** "Sales in December?", "and profit?": of the same time, and no gross profit */
const ONLY_PROFIT = onlyCalled('profits?|la[bv]h?|লাভ|মুনাফা')
/** "Profit in December?", "costs?" */
const ONLY_COSTS = onlyCalled('costs?|expenses?|spending|khoroch|খরচ')
/**
 * Leads to `money_profit` with “margin”, which takes the result after all costs and adds its
 * percentage, so it can stand beside the gross figure that was told before.
 */
const ONLY_NET =
  /^(?:(?:and|ar) )?(?:(?:the|what is the) )?net(?: (?:profit|margin|one|koto))?[^\p{L}\p{N}]*$/iu

/** "Why less than October?" right after it */
export const WHY_MORE_OR_LESS = writtenSo(
  '^(?:(?:and|but|so|ar|আর) )?(?:why(?: (?:(?:is|was|are|were) )?(?:it|that|this|they))?(?: (?:so|that|this|too))?(?: (?:much|high|low|big|small|less|more|lower|higher|down|up))?(?: than)?(?: in)?',
  '|(?:\\S+ )?(?:er )?(?:cheye |theke |চেয়ে |থেকে )?(?:eto |এত )?(?:kom|besh?i|কম|বেশি) (?:keno|কেন)|(?:keno|কেন)(?: (?:eto|এত))?(?: (?:kom|besh?i|কম|বেশি))?)[^\\p{L}\\p{M}\\p{N}]*$',
)

/**
 * Answers for sales, gross profit, margin and profit from one report. Costs of the month, salaries
 * to come and costs left out touch only the last two, so for sales and gross profit those steps
 * are passed over and the figures are purely those of the books.
 */
async function profitOf(
  work: Work,
  asked: Days,
  about?: 'sales' | 'gross' | 'margin',
  without = '',
): Promise<Found> {
  const when = withWholeMonths(work, asked)
  const before = await beforeBooks(work, when)
  if (before) return before
  const { from, to } = when
  const { lines, stamp } = await work.ask('acc.report.get', 'pl', { from, to })
  // A line that the report lacks counts as nought, so that a month without sales still gives an
  // answer.
  const figure = (key: string) => lines.find(line => line.key === key)?.values_p[0] ?? poisha(0)
  const isOfCosts = about !== 'sales' && about !== 'gross'
  const ofMonth = isOfCosts ? await costsOfMonth(work, when) : undefined
  const earned = figure('g:rev')
  // The reported profit has the once-a-month costs already taken off. Adding their total back
  // takes them out of the result: a profit of 100 with 30 of such costs becomes 130, and
  // `ofMonth.notes` tells of it.
  const left = poisha(figure(about === 'gross' ? 'gross' : 'profit') + (ofMonth?.total ?? 0))
  // For a part of a month no salaries are looked up, as they belong to the month as a whole.
  const toCome = isOfCosts && !isPartOfMonth(when) ? await salariesToCome(work, when) : []
  // The -1 takes the salaries off a result, where `costsOf` uses 1 to add them to a sum of costs.
  // `whole` is undefined without an estimate, and `known` is then the booked figure.
  const whole = withSalaries(left, toCome, -1)
  const known = whole ?? left
  // The word says whether it is a loss, so `size` drops the minus. Nought is called a profit.
  // “About” appears only for the amount that holds estimated salaries, so the same helper can word
  // the booked result as well.
  const result = (amount: Poisha) =>
    `${about === 'gross' ? 'gross ' : ''}${amount < 0 ? 'loss' : 'profit'} of ${whole === amount ? 'about ' : ''}`
  const size = (amount: Poisha) => taka(poisha(Math.abs(amount)))
  // A margin is told only for revenue and a result above nought, which also keeps the division
  // away from nought. A result of 25 on a revenue of 200 gives 12.5%.
  const hasMargin = (about === 'gross' || about === 'margin') && earned > 0 && known > 0
  const margin = hasMargin ? `: a margin of **${((100 * known) / earned).toFixed(1)}%**` : ''
  const days = `${during(work, when)}${whole === undefined ? '' : ` ${onceIn(toCome)}`}`
  const leftOut = without && isOfCosts ? costsLeftOut(work, without) : []
  const costs = { accounts: leftOut, sign: 1, from, to, hwm: Number.MAX_SAFE_INTEGER, label: '' } as const
  // What the left-out costs came to is added back to the result. With 100 booked and 40 of
  // salaries to come, 60 is known; without rent of 25 it is 85. If pay itself is left out, the sum
  // starts from the booked 100, since the 40 were to go as well.
  const spared = leftOut.length ? (await work.ask('acc.drill.summary', costs, 'account')).total_p : poisha(0)
  // salaries that aren't in the books yet are none of what is left out of them
  const but = poisha((leftOut.some(isPay) ? left : known) + spared)
  // The result with costs left out comes first, as that was asked, and the usual one follows for
  // comparison. `main` follows the same choice, while `sales` holds the revenue whichever question
  // it was.
  return {
    text: [
      ...(leftOut.length
        ? [
            `Without ${namesOfCosts(leftOut)}, it is a ${but < 0 ? 'loss' : 'profit'} of **${size(but)}** ${during(work, when)}.`,
          ]
        : []),
      about === 'sales'
        ? `The company’s revenue ${during(work, when)} was **${taka(earned)}**${OF_VAT.test(without) ? ', before VAT' : ''}.`
        : `${lacksPay(toCome) && whole === undefined ? 'Without its salaries, the' : leftOut.length ? 'With all costs, the' : 'The'} company made a ${result(known)}**${size(known)}** ${days}, on a revenue of ${taka(earned)}${margin}.`,
      ...(whole === undefined || leftOut.length
        ? []
        : [`Without them, it is a ${result(left)}${size(left)}.`]),
      ...(ofMonth?.notes ?? []),
      ...(await notInBooks(work, when, { accounts: about === 'sales' ? SOLD_ACCOUNTS : OF_RESULT, toCome })),
      ...(stamp ? [`${stamp}.`] : []),
      `All of it is in ${work.link('Profit and loss', 'money.reports', { kind: 'pl' })}.`,
    ].join('\n'),
    found: taka(about === 'sales' ? earned : known),
    figures: {
      main: inPoisha(about === 'sales' ? earned : leftOut.length ? but : known),
      sales: inPoisha(earned),
    },
  }
}

/** What a month brought, as part of a line about it; whoever doesn't see the books is refused. */
export async function resultOfMonth(work: Work, month: string) {
  // `month` is a year and month such as “2026-11”, which gives 2026-11-01 to the end of that
  // month. Unlike `profitOf`, this doesn't check whether the books cover it, so the caller chooses
  // the month.
  const days = { from: `${month}-01`, to: monthEnd(`${month}-01`) }
  const { lines } = await work.ask('acc.report.get', 'pl', days)
  const figure = (key: string) => lines.find(line => line.key === key)?.values_p[0] ?? poisha(0)
  const toCome = await salariesToCome(work, days)
  const whole = withSalaries(figure('profit'), toCome, -1)
  // Without an estimate the booked profit is told, with a remark if salaries are known to be
  // lacking. With one, the estimate alone is told, as this is just part of a line.
  const result =
    whole === undefined
      ? `${taka(figure('profit'))}${toCome.length ? ' without its salaries' : ''}, as far as it is in the books`
      : `about ${taka(whole)} ${onceIn(toCome)}`
  return `a revenue of ${taka(figure('g:rev'))}, and a result of ${result}`
}

/** What the company sold by its books, where it keeps them; `isShut` for whoever doesn't see those. */
export async function soldByBooks(
  work: Work,
  when: Days,
): Promise<{ found?: Found | undefined; isShut?: boolean }> {
  // Three outcomes: no setup to be seen means shut, books that aren't kept give neither a result
  // nor `isShut`, and books that are kept but give no answer to this person are shut too. The
  // setup is asked first, so that the second isn't mistaken for the third.
  const setup = await whereOpen(work.ask('acc.setup.get'))
  const found = setup?.on ? await whereOpen(profitOf(work, when, 'sales')) : undefined
  return { found, isShut: !setup || (setup.on && !found) }
}

/** For whoever keeps the books and sees no leads: "who bought from us in January?" */
export const boughtByBooks = async (work: Work, when: unknown): Promise<Found> => {
  // A run may also return something with `acts`, which is no finding; the check narrows the type,
  // and an empty text stands in for it.
  const found = await customers.run(work, { when })
  return 'acts' in found ? { text: '' } : found
}

/**
 * Sales by customer: all of them, some by name, all but some, or the share that some have in the
 * whole. Each row of the books is one party, and the names typed are looked up among those rows,
 * not among all contacts.
 */
const customers = skill({
  name: 'money_customers',
  title: 'Look who buys most',
  module: 'money',
  by: 'acc.drill.summary',
  asked: [
    'Who is our biggest customer?',
    'Who buys most from us {when}?',
    'Who are our top customers?',
    'Who are our best customers?',
    'How much did we sell to {customer} {when}?',
    'How much did we earn from {customer} {when}?',
    'Who do we earn the most from?',
    'What did {customer} buy from us {when}?',
    'How much did {customer} buy {when}?',
    'Which customers bring the most money {when}?',
    'আমাদের সবচেয়ে বড় ক্রেতা কে?',
    'কে সবচেয়ে বেশি মাল কেনে?',
    'Who gives us the most business?',
    'Who are our main buyers?',
    'Which customer is worth the most?',
    'Who bought the most from us {when}?',
    'Top customers {when}',
    'কোন ক্রেতা সবচেয়ে বেশি কেনে?',
  ],
  // Each pattern has several named groups, of which one is filled; the defaults pick that one. A
  // question about a share counts only if the name is no cost, so “what part of our revenue goes
  // to rent” isn't taken for a customer called rent.
  hears(text) {
    const [without] = SELLS.test(text) ? (WITHOUT.exec(text) ?? []) : []
    const { first, second, customer = first ?? second } = WHICH_BUYS_MORE.exec(text)?.groups ?? {}
    if (customer) return { customer }
    const { from, theirs = from } = SHARE_OF_SALES.exec(text)?.groups ?? {}
    if (theirs && !costsCalled(theirs).length) return { customer: theirs, share: 'share' }
    return without ? { without } : undefined
  },
  // What is unpaid can be narrowed to the customer, but VAT can't: with a customer named or left
  // out, the side says that it is for some customers only, so that the VAT of all isn't passed off
  // as theirs.
  next: (text, { customer, when, without }) =>
    PAID_OF_IT.test(text)
      ? { skill: 'money_invoices_unpaid', values: { customer, when } }
      : VAT_OF_IT.test(text)
        ? {
            skill: 'money_tax_due',
            values: { tax: 'VAT', side: customer || without ? ON_SOME_SALES : 'on sales', when },
          }
        : undefined,
  takes: {
    without: someForm('the customers that are left out, such as “without Jamuna”', WITHOUT),
    customer: { ...someName('one or several of them, by name', ['contacts']), takesSeveral: true },
    when: daysOfMoney('the days; without it, the last twelve months'),
    share: someForm('where they ask what part of all sales that is: “share”', /^share$/),
  },
  // Offered for named customers only. A word such as “customers” names nobody, and with some left
  // out there is no single line of months to show.
  byMonth: ({ customer, when, without }) =>
    customer && !without && !EVERY_CUSTOMER.test(String(customer))
      ? { skill: 'money_compare', values: { about: 'sales', customer, when, by: 'each_month' } }
      : undefined,
  async run(work, { customer: typed = '', when, without = '', share }) {
    const customer = EVERY_CUSTOMER.test(typed) ? '' : typed
    // Without named days it goes back 364 days, which with today makes 365, as both ends count.
    const { from, to } = when ?? { from: addDays(work.today, -364), to: work.today }
    const sold = { from, to, accounts: SOLD_ACCOUNTS, sign: -1 as const, label: '' }
    const { rows } = await work.ask('acc.drill.summary', { ...sold, hwm: Number.MAX_SAFE_INTEGER }, 'party')
    const before = when && (await beforeBooks(work, when))
    if (before) return before
    // Whoever ends at or below nought in these days is no buyer. Such rows are also missing from
    // `all`, the sum that shares are measured by.
    const buyers = rows.filter(({ value_p }) => value_p > 0)
    const days = when ? during(work, when) : 'in the last twelve months'
    if (!buyers.length) return { text: `No sale is recorded ${days}.` }
    const called = (name: string) => work.called(buyers, ({ label }) => label, name)
    const each = eachCalled(customer, called)
    // Compares the row objects themselves, as does the set below, so the lookup has to hand back
    // the rows of `buyers` and not copies of them.
    const named = customer ? buyers.filter(buyer => each.some(({ found }) => found.includes(buyer))) : buyers
    const leftOut = leftOutOf(without, called)
    const isOut = new Set(leftOut.flatMap(({ found }) => found))
    // If none of the names is found, all buyers are listed instead, and the line made from
    // `unknown` explains why. The set lets a customer who was left out twice count once.
    const bought = (named.length ? named : buyers).filter(buyer => !isOut.has(buyer))
    const unknown = [...[...each, ...leftOut].flatMap(({ name, found }) => (found.length ? [] : name))]
    const but = isOut.size ? `, without ${joinNames([...isOut].map(({ label }) => label))}` : ''
    if (!bought.length)
      return { text: `No other sale is recorded ${days}${but}.`, figures: { main: inPoisha(0) } }
    // `total` is what is listed, `all` is what every buyer brought: 30 of 120 is told as 25.0%.
    // The share is left away if any name wasn't found, as it would then be of fewer customers than
    // were asked for.
    const total = totalOf(bought, ({ value_p }) => value_p)
    const all = totalOf(buyers, ({ value_p }) => value_p)
    return {
      text: [
        ...unknown.map(name => `I can't find “${name}” among those who bought something ${days}.`),
        ...(share && named.length && !unknown.length
          ? [`**${((100 * total) / all).toFixed(1)}%** of all sales, which come to ${taka(all)}.`]
          : []),
        `Sales ${days}${but}, before VAT${bought.length > 1 ? `, come to **${taka(total)}**` : ''}:`,
        ...pointsOf(
          bought,
          ({ key, label, value_p }) => `${key ? label : 'Without a name'}: ${taka(value_p)}`,
          work.link('Profit and loss', 'money.reports', { kind: 'pl' }),
        ),
        ...(await notInBooks(work, { from, to }, { accounts: customer || without ? [] : SOLD_ACCOUNTS })),
      ].join('\n'),
      found: bought[0]?.label ?? '',
      figures: { main: inPoisha(total) },
      parties: bought.flatMap(({ key, label }) => (key ? label : [])),
      isWritten: true,
    }
  },
})

/** "What share of our revenue comes from Nordic?", "amader bikrir koto percent Nordic theke ashe?" */
const SHARE_OF_SALES = writtenSo(
  '^(?:how much|how many percent|(?:what|which) (?:share|part|portion|percent(?:age)?|%)) of (?:(?:our|the|all|total) )*(?:revenue|sales|turnover|income) (?:is|are|was|comes?|came|do we get|did we get|depends?|goes|went)(?: (?:from|with|to|by|on))? (?<from>[^,?]{2,60}?)(?= (?:in|this|last|during|since)(?!\\p{L})|[^\\p{L}\\p{N}]*$)',
  '|^(?:(?:amader|mot|total|আমাদের|মোট) )*(?:bikri|sales|revenue|বিক্রি|সেলস|রেভিনিউ)(?: ?(?:r|er|র|ের|এর))? (?:koto|কত) ?(?:%|percent|parcent|bh?ag|ongsh?o|শতাংশ|পারসেন্ট|ভাগ|অংশ) (?:ashe |আসে )?(?<theirs>[^,?]{2,60}?)(?: ?(?:er|r|এর|র))?(?: (?:ka[cs]h?e?|কাছ|কাছে))? (?:theke|থেকে)',
)

/** "How much did we sell last month?", "and how much of that is paid?": what isn't, of those invoices */
export const PAID_OF_IT = writtenSo(
  '^(?:(?:and|so|but|ar|আর) )?(?:(?:how much|what|which)(?: part)? of (?:that|it|this|those) (?:is|are|was|has been|have been) (?:still )?(?:(?:not|un) ?)?(?:paid|open)|(?:how many|which)(?: of (?:them|those|these))? (?:are|were|is|have been) (?:still )?(?:(?:not |un)?paid|open)|(?:koyta|koita|kotogul[ao]|kongul[ao]|kon ?gul[ao]|কয়টা|কতগুলো|কোনগুলো) (?:(?:un)?paid|baki|পেইড|বাকি)|(?:is|are|was|were) (?:it|that|this|they|those|all of (?:it|that|them))(?: all)? paid|(?:did|have) (?:they|all of them|everybody|everyone) (?:all )?pa(?:y|id)(?: (?:it|that|for it|us|already|yet))*|(?:er|etar|tar|এর|এটার|তার) (?:moddh?e |মধ্যে )?(?:koto|কত) (?:taka |টাকা )?(?:pai|pay|pe[yl]|paid|baki|পাই|পেয়ে|পেল|বাকি)[\\p{L}\\p{M}]*(?: (?:ache|আছে))?)(?: (?:yet|already|so far|by now))?[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "How much did we sell last month?", "to whom?" */
const TO_WHOM = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:to whom?|whom? (?:did we sell (?:it )?)?to|to which (?:customers?|buyers?)|(?:kar|kader|কার|কাদের)(?: (?:kar|কার))? ?(?:kach?h?e|কাছে))[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "Who bought more in December, Jamuna or Nakshi?", "jamuna r nakshi er moddhe ke beshi kinse" */
const WHICH_BUYS_MORE = writtenSo(
  '^(?:who|which (?:customer|buyer|client)) (?:b[ou]*ght|buys?|orders?|ordered) (?:more|less)(?!\\p{L})[^,:?]*[,:?] ?(?<first>[^,:?]+ or [^,:?]+)',
  '|^(?<second>[^,:?]+ or [^,:?]+)[:,?] ?(?:who|which) (?:b[ou]*ght|buys?|orders?|ordered) (?:more|less)(?!\\p{L})',
  '|^(?<customer>\\S+ (?:ar|r|na|naki|আর|ও|না|নাকি) \\S+?)(?: ?(?:er|r|এর|ের|র))? (?:moddh?e |মধ্যে )?(?:ke|কে) (?:besh?i|kom|বেশি|কম) (?:mal |মাল )?(?:kin|ken|কিন|কেন)[\\p{L}\\p{M}]+',
)

/** "Nordic knit bade" */
const OF_SEVERAL_WORDS = new RegExp(
  `^(?!(?:and|ar|আর) )[\\p{L}\\p{M}]{3,} [\\p{L}\\p{M}]{3,} ${LEFT_OUT_IN_BANGLA}(?=[^\\p{L}\\p{M}\\p{N}]*$)`.normalize(
    'NFKC',
  ),
  'iu',
)
/** "Sales in December?", "how much of it is VAT?": what came on top */
const VAT_OF_IT = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:(?:how much|what)(?: (?:part )?of (?:it|that|this|those|them))? (?:is|was|are|were)(?: the)? vat|how much vat(?: (?:is|was) (?:in|on) (?:it|that|this|those|them))?)|(?:(?:er|tar|etar|এর|তার) (?:moddh?e |মধ্যে )?)?(?:vat|ভ্যাট) (?:koto|কত))(?: (?:in it|on it|then))?[^\\p{L}\\p{M}\\p{N}]*$',
)
/** The books add up the VAT of all customers together. */
export const ON_SOME_SALES = 'on sales to some customers'
/**
 * Changes the wording alone: `profitOf` adds “before VAT” to the revenue, and the amount is the
 * same with or without it.
 */
const OF_VAT = /vat|ভ্যাট/iu
/**
 * Keeps such words in a follow-up about sales from being looked up as a buyer.
 */
const NO_CUSTOMER = /vat|tax|discount|return|refund|profit|ভ্যাট/iu
/** Whoever leaves out VAT or a discount names no customer. */
const SELLS =
  /^(?!.*(?:vat|tax|discount|return|refund|profit|ভ্যাট))(?:.*(?<![\p{L}\p{M}]))(?:sales?|sell|sold|revenue|turnover|buys?|bought|(?:biggest|best|top|main) (?:customer|buyer|client)s?|bikri|bech[ae]|বিক্রি|বেচা|কেনে)(?![\p{L}\p{M}])/iu

/** "Which customer", "the customers" */
export const EVERY_CUSTOMER =
  /^(?:the |our |all |remind )*(?:customers?|buyers?|clients?|everybody|everyone|কাস্টমার|ক্রেতা)$/i

/**
 * Costs by supplier. Besides its own questions it also serves `spent`, whose `run` calls this one
 * directly when `what` names the suppliers, and then passes on the days or undefined.
 */
const suppliers = skill({
  name: 'money_suppliers',
  title: 'Look which suppliers cost most',
  module: 'money',
  by: 'acc.drill.summary',
  asked: [
    'Who is our biggest supplier?',
    'Who are our suppliers?',
    'Which supplier do we pay the most?',
    'Which suppliers cost us most {when}?',
    'আমাদের সবচেয়ে বড় সরবরাহকারী কে?',
    'Top suppliers {when}',
    'From whom do we buy most?',
    'Who do we buy from?',
    'Who do we buy most from?',
    'কার কাছ থেকে বেশি মাল কিনি?',
    'আমাদের সাপ্লায়ার কারা?',
  ],
  takes: { when: daysOfMoney('the days; without it, the last twelve months') },
  // Named days are checked against the books first. The last twelve months aren't: they end today,
  // and `notInBooks` remarks on it if the books began within them.
  async run(work, { when }) {
    const before = when && (await beforeBooks(work, when))
    if (before) return before
    const { from, to } = when ?? { from: addDays(work.today, -364), to: work.today }
    const costs = { from, to, accounts: BOUGHT, sign: 1 as const, label: '' }
    const { rows } = await work.ask('acc.drill.summary', { ...costs, hwm: Number.MAX_SAFE_INTEGER }, 'party')
    // A row without a key has no party and can't be called a supplier. The total is of the
    // remaining rows, so it may be less than the costs that `costsOf` tells for the same days.
    const named = rows.filter(({ key, value_p }) => key && value_p > 0)
    const days = when ? during(work, when) : 'in the last twelve months'
    if (!named.length) return { text: `No cost with a supplier’s name is recorded ${days}.` }
    return {
      text: [
        `Suppliers cost **${taka(totalOf(named, ({ value_p }) => value_p))}** ${days}, before VAT:`,
        ...pointsOf(
          named,
          ({ label, value_p }) => `${label}: ${taka(value_p)}`,
          work.link('Profit and loss', 'money.reports', { kind: 'pl' }),
        ),
        ...(await notInBooks(work, { from, to }, { accounts: BOUGHT })),
      ].join('\n'),
      found: named[0]?.label ?? '',
      parties: named.map(({ label }) => label),
      isWritten: true,
    }
  },
})

/** Without what the tax office takes: that bears the name of whoever kept it back. */
export const BOUGHT = COSTS.flatMap(({ code }) => (/^[56]/.test(code) ? code : []))

/** A nought would say that nothing happened, where nobody wrote it down. */
export async function beforeBooks(
  work: Work,
  { from = '', to, label = '' }: { from?: string; to: string; label?: string },
): Promise<Found | undefined> {
  // Dates are texts with the year first, so comparing them as texts puts them in order. A missing
  // `from` is empty, sorts before any day and so isn't taken for the future.
  if (from > work.today)
    return { text: `${shortDate(from)} is still to come: the books hold nothing from then yet.` }
  const { books_from } = await work.ask('acc.ahead.get')
  // Only days that lie wholly before the books are turned away. With books from 2026-11-01,
  // October ends on 2026-10-31 and gets this reply, naming the month as an example. A year that
  // reaches into November passes, and `notInBooks` tells where it begins.
  return to < books_from
    ? {
        // in December, "the rent for January" may have meant the next
        text: `The books begin on ${shortDate(books_from)}: they hold nothing from before${from === monthStart(to) && to === monthEnd(to) ? `, such as of ${monthYear(from)}` : ''}.${quarterMeant(from, to, label)}`,
      }
    : undefined
}

/** Quarters are those of the income year here, though whoever asks may mean the calendar's. */
function quarterMeant(from: string, to: string, label: string) {
  // Empty if the label holds no quarter, so the caller can append the result as it is. For Q2,
  // `first` is 3, and counting from January as 0 that gives April to June as the calendar's
  // quarter.
  const [quarter, place] = /\bQ([1-4])\b/.exec(label) ?? []
  if (!quarter) return ''
  const first = 3 * (Number(place) - 1)
  const months = `${MONTH_NAMES[first]} to ${MONTH_NAMES[first + 2]}`
  return ` I took ${quarter} as that of the income year, ${shortDate(from)} to ${shortDate(to)}. If you mean the calendar’s, ask me for “${months}”.`
}

/** "What do we owe in total?", "and to the tax office?" */
export const TO_TAX_OFFICE = writtenSo(
  '^(?:(?:and|so|what about|how about|ar|আর) )*(?:to )?(?:the )?(?:tax (?:office|authorit(?:y|ies))|government|govt|nbr|sh?[ao]rkar(?: ?(?:ke|er kache))?|সরকার(?:কে)?|ট্যাক্স অফিস(?:ে|কে)?)(?: (?:koto|কত))?[^\\p{L}\\p{M}\\p{N}]*$',
)

/** What is due to the government. Salaries are paid beside it, but owed to people: they stand among the debts of the books. */
export async function taxAhead({ ask }: Work) {
  // Both lists go through the same test, so a salary can't be missing from one and still stand in
  // the other.
  const { filings, books_due } = await ask('acc.ahead.get')
  const isTax = ({ key }: { key: string }) => key !== 'salary'
  return { filings: filings.filter(isTax), books_due: books_due.filter(isTax) }
}

/** What the figures of some days lack: time before the books, salaries until they are approved, and unsorted bank lines. */
export async function notInBooks(
  work: Work,
  when: { from: string; to: string },
  { accounts, toCome = [] }: { accounts: string[]; toCome?: SalariesToCome[] },
) {
  // The remarks come in a fixed order: the start of the books, salaries to come, then lines to
  // sort. The first is for days that begin too early but reach into the books; `toCome` is passed
  // in, since callers have already asked for it.
  const { books_from } = await work.ask('acc.ahead.get')
  return [
    ...(when.from < books_from ? [`The books begin on ${shortDate(books_from)}.`] : []),
    ...toCome.map(({ text }) => text),
    ...(await linesToSort(work, when, accounts)),
  ]
}

/** The month that is meant where none is named: the last one, or this one where the books began in it. */
export async function monthMeant(work: Work) {
  // Today being 2026-11-10, last month ends on 2026-10-31. Books from 2026-11-01 hold none of it,
  // so this month is taken; books from 2026-10-15 hold a part, and last month stays.
  const from = monthStart(work.today, -1)
  const last = { from, to: monthEnd(from), label: 'last month' }
  const { books_from } = await work.ask('acc.ahead.get')
  return last.to < books_from ? thisMonth(work) : last
}

/**
 * Runs to the end of the month, not to today. `during` needs both ends to recognise a whole month,
 * and adds “so far” while it lasts.
 */
export const thisMonth = ({ today }: Work) => ({
  ...{ from: monthStart(today), to: monthEnd(today), label: 'this month' },
})

/** "in November 2026" for a month, else its days, as far as they are over. */
export function during({ today }: Work, { from, to }: { from: string; to: string }) {
  // A whole month is named as such, even while it is running. Its end has to be compared before it
  // is cut to today, or the current month would be told as a range of days.
  if (from === monthStart(from) && to === monthEnd(from))
    return `in ${monthYear(from)}${to > today ? ' so far' : ''}`
  // Other days are told up to today at most: on 10 November, a range from the 5th to the 20th is
  // told as ending on the 10th. If start and end then fall together, one day is named.
  const last = to > today ? today : to
  return from === last ? `on ${shortDate(from)}` : `from ${shortDate(from)} to ${shortDate(last)}`
}

export const resultSkills = [spent, profit, customers, suppliers]
