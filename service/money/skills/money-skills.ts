/*
 * Answers questions about cash, how long it lasts, what customers owe, what the company owes, and
 * what is open with its directors. A skill's `hears` and `takes` turn the words of a question into
 * values, `run` reads the books through `work.ask` and returns the text, and `next` sends a
 * follow-up on with new values. Questions about a day settle it with `dayOf`, and `beforeBooks`
 * steps in where the books don't reach back so far. Lists of debts on both sides are built by
 * `owed`. Amounts ending in `_p` are poisha, while payroll sums stay taka until `fromTaka`.
 */
import {
  addDays,
  monthEnd,
  monthLater,
  monthStart,
  monthYear,
  shortDate,
  shortDay,
} from '../../../model/dates'
import { dueDateText } from '../../../model/due-date-text'
import { accountLabel } from '../../../model/money/chart'
import { DUE_DAYS } from '../../../model/money/invoices'
import { NO_PAYMENT, runwayText, type StillToCome } from '../../../model/money/overview'
import { type MoneyPlace, PLACE_KINDS } from '../../../model/money/place'
import type { ReportLine } from '../../../model/money/reports'
import { formatTaka } from '../../../model/money-text'
import { joinNames, plainName } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { numbersSaid } from '../../../model/numbers-said'
import { LONGEST_PAGE } from '../../../model/page'
import { fromTaka, type Poisha, poisha, totalOf } from '../../../model/poisha'
import { lowerFirst, plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { inPoisha } from '../../kernel/figure'
import { IS_IT_ENOUGH } from '../../kernel/is-it-enough'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import {
  type Found,
  oneOf,
  skill,
  somebody,
  someDaysOrNow,
  someForm,
  someText,
  type Work,
} from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { payDay } from '../../payroll'
import { cashByMonth, HAS_GROWN } from './cash-by-month'
import { expectedPayments } from './expected-payments'
import {
  askedOfUnpaid,
  GROWS,
  lateByMore,
  MORE_DAYS,
  oldestUnpaid,
  REMINDS_THEM,
  unpaidOf,
} from './invoice-skills'
import { partyMeant } from './party-meant'
import { advancesPaid, lateText, standing } from './party-standing'
import { type Days, isOfSort, namesOf, paidBySide, SIDES_CALLED, SORTS_OF_PLACES } from './payments'
import { type PlacesSaid, placesSaid, somePlaces } from './places-together'
import { beforeBooks, costsOf, during, TO_TAX_OFFICE, taxAhead } from './result-skills'
import { payOf } from './salaries-to-come'
import type { Side } from './side-called'
import { taka } from './taka'
import { owedWay } from './who-owes-whom'

/**
 * No `\b` here, as the word boundary of JavaScript knows Latin letters alone and would fail beside
 * Bangla ones. The open end lets “banks” and “ব্যাংকে” match too, while “embankment” doesn't.
 */
const IN_BANK = /(?<![\p{L}\p{M}])(?:bank|ব্যাংক)/iu

/**
 * Shared by the skills that can look back. With it `dayOf` takes the day before the time began, so
 * “start of December” means the closing figures of 30 November.
 */
const itsStart = oneOf('where they ask how that time began', {
  start: ['start of', 'beginning of', 'opening', 'shurute', 'shuru te', 'surute', 'শুরুতে'],
})

/** "How much cash do we have?", "and how long will that last?", "koto din cholbe" */
const LASTS = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:for )?how long (?:will|does|can|would) (?:that|it|this|we) (?:last|do|go on)(?: (?:us|with (?:that|it)))?|(?:(?:eta|ete|এটা|এতে)(?: (?:diye|দিয়ে))? )?(?:koto ?(?:din|mash?)|কত ?(?:দিন|মাস)) (?:ch[ao]lbe|jabe|চলবে|যাবে))[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "What is in the cash box?", "kalke okhan theke koto khoroch hoise": no costs of the whole company */
const SPENT_FROM_THERE = writtenSo(
  '^(?=.*(?:spen[dt]|paid|went|taken|kh[ao]ro(?:chh?|s)|ge(?:lo|chh?e|se)|খরচ|গেছে|গেল)).*(?:from (?:there|it|that)|out of (?:it|there|that)|(?:okhan|sh?ekhan|ota|oita|ওখান|সেখান|ওটা) ?(?:theke|থেকে))',
)

/** "How much did we have at the start of December, and now?" */
const AND_NOW = writtenSo(
  '(?<!\\p{L})and (?:how much )?(?:(?:do we have|is there|is it) )?(?:right )?(?:now|today)(?!\\p{L})|(?:ar|r|আর) (?:ekhon|ajke?|এখন|আজকে?)(?![\\p{L}\\p{M}])',
)

/** "I counted 61,200 in the cash box, what should be there?" */
const COUNTED = writtenSo(
  '^(?=.*(?<![\\p{L}\\p{M}])(?:count(?:ed)?|gun(?:e|lam|si|e?chh?i)|গু[ণন](?:ে|লাম|ছি|েছি))(?![\\p{L}\\p{M}]))(?=.*\\d{2}|.*[০-৯]{2})',
  '.*(?<![\\p{L}\\p{M}])(?:should|(?:by|in) the books|is (?:that|it) right|thakar (?:kotha|ktha)|hisab[a-z]* (?:koto|mil)[a-z]*|থাকার কথা|হিসাবে? (?:কত|মিল)[\\p{L}\\p{M}]*)(?![\\p{L}\\p{M}])',
)

/** "When was the last bank statement?", "bkash er statement shesh kobe upload hoise": no balance */
const LAST_STATEMENT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:statement|স্টেটমেন্ট)(?:(?=.*(?<![\\p{L}\\p{M}])WHEN(?![\\p{L}\\p{M}]))|(?<=(?<![\\p{L}\\p{M}])WHEN(?![\\p{L}\\p{M}]).*))'.replaceAll(
    'WHEN',
    '(?:when|last|latest|newest|until|kobe|sh?esh|কবে|শেষ)',
  ),
)

/**
 * Tells for each place up to which day the books have a statement, and adds a newer upload that is
 * stuck in the inbox. `as_of` is the day of a statement only while `as_of_kind` says so; a place
 * dated by a count or by its last entry is told as having none.
 */
async function lastStatements(work: Work, places: MoneyPlace[]): Promise<Found> {
  // Where the inbox yields nothing, the list is empty, and the statement days are told without any
  // notes on uploads.
  const files = (await whereOpen(work.ask('acc.review.inbox', 'all')))?.files ?? []
  const lineOf = ({ name, as_of, as_of_kind }: MoneyPlace) => {
    // Matched by the exact name; of several uploads for one place, the first is told.
    const aside = files.find(({ place_name }) => place_name === name)
    const waits =
      aside && ` A newer one was uploaded, and waits to be put right: ${quote(aside.problem, 200)}`
    return `${name}: ${as_of_kind === 'statement' ? `the last statement in the books ends on **${shortDate(as_of)}**` : 'no statement is in the books'}.${waits ?? ''}`
  }
  const page = work.link('the inbox', 'money.review')
  return { text: [...pointsOf(places, lineOf, page), `See ${page}.`].join('\n'), isWritten: true }
}

/**
 * Compares the cash that somebody counted with the books and returns one line, or none. Counting
 * 61,200 against 60,000 taka in the books leaves 1,200, told as “more”; a negative difference is
 * told by its size and “less”.
 */
function againstCount(said: string | undefined, booked_p: Poisha) {
  const [only, ...others] = numbersSaid(said ?? '').filter(({ isAmount }) => isAmount)
  // With two amounts in the text it isn't clear which one was counted, so nothing is compared.
  if (!only?.value || others.length) return []
  // People speak in taka and the books hold poisha, so the count is converted before the
  // subtraction.
  const more = fromTaka(only.value) - booked_p
  const size = taka(poisha(Math.abs(more)))
  return [
    more
      ? `You counted **${size} ${more < 0 ? 'less' : 'more'}** than the books have.`
      : 'Your count and the books agree.',
  ]
}

/**
 * Finds the money at hand, now or at the end of a past day, for the whole company or for the
 * places that were meant. Today's figures come from the summary of places, past ones from the
 * balance sheet of that day through `cashOn`. Questions about growth, statements or a party's
 * balance branch off to their own helpers inside `run`.
 */
const cash = skill({
  name: 'money_cash',
  title: 'Look how much money there is',
  module: 'money',
  by: 'acc.places.summary',
  asked: [
    'How much is in the bank?',
    'How much cash do we have?',
    'How much cash is left?',
    'How much cash do we hold?',
    'What is our bank balance?',
    'What is our cash position?',
    'How much money does the company have?',
    'How much is in petty cash?',
    'How much is in {place}?',
    'When was the last bank statement?',
    'What is the balance of {place}?',
    'What is in the {place} account?',
    'How much was in the bank {when}?',
    'How much cash did we have {when}?',
    'What was our cash at the end {when}?',
    'ব্যাংকে কত টাকা আছে?',
    'ক্যাশ বক্সে কত টাকা আছে?',
    'শেষ ব্যাংক স্টেটমেন্ট কবে?',
    'How much money is there right now?',
    'আমাদের হাতে কত টাকা আছে?',
    'What is in the till?',
    'What is left in our account?',
    'How much do we have in hand?',
    'হাতে এখন কত টাকা?',
    'অ্যাকাউন্টে কত টাকা আছে?',
    'ক্যাশে এখন কত আছে?',
    'ব্যাংকে কত আছে?',
    'How is our cash?',
    'Do we have money in the bank?',
    'Bank balance',
    'এখন হাতে কত টাকা আছে?',
    'ক্যাশে কত টাকা আছে?',
  ],
  // Goes by the wording of the follow-up and by the values of the answer before it. Asking whether
  // it is enough goes to the runway with salaries set, asking how long it lasts goes there without
  // them. Spending from “there” needs a place or kind from before, as the words themselves name
  // none; `cash_box` is handed on as “cash box”.
  next: (text, { place, kind }) =>
    IS_IT_ENOUGH.test(text) || LASTS.test(text)
      ? { skill: 'money_runway', values: LASTS.test(text) ? {} : { salaries: 'salaries' } }
      : (place || kind) && SPENT_FROM_THERE.test(text)
        ? {
            skill: 'money_payments',
            values: { place: String(place ?? kind).replace('_', ' '), way: 'out' },
          }
        : undefined,
  // what there was is no payment of that day
  hears(text) {
    // The whole text goes on as `counted`, because `againstCount` has to find the number in it.
    // The kind is set here, so the count is compared with the cash boxes and not with everything.
    if (COUNTED.test(text)) return { kind: 'cash box', counted: text }
    if (HAS_GROWN.test(text)) return { grown: text, ...(IN_BANK.test(text) && { kind: 'bank' }) }
    const [andNow] = AND_NOW.exec(text) ?? []
    const isAtStart = /\b(?:start|beginning) of\b/i.test(text)
    // A plain “how much cash did we have” gives an empty object and not undefined: the question
    // was recognised, it just holds no values.
    return HAD.test(text) ? { ...(isAtStart && { at: 'start' }), ...(andNow && { andNow }) } : undefined
  },
  takes: {
    place: someText('one account, wallet or cash box, by name'),
    kind: oneOf('only one kind of place', {
      bank: ['bank account', 'ব্যাংক', 'ব্যাংকে'],
      // a box by itself sounds like বিকাশ
      cash_box: ['petty cash', 'till', 'box', 'ক্যাশ বক্স', 'ক্যাশ বক্সে', 'বক্স', 'বাক্স', 'বাক্সে'],
      bkash: ['বিকাশ', 'বিকাশে'],
      nagad: [],
      rocket: ['রকেট', 'রকেটে'],
    }),
    when: { ...someDaysOrNow('a time that is over, by its last day; without it, now'), isOver: true },
    at: itsStart,
    places: somePlaces,
    grown: someForm('only where they ask whether it became more or less, in their words', HAS_GROWN),
    andNow: someForm('where they ask for today’s beside it, such as “and now”', AND_NOW),
    counted: someForm(
      'only where they counted the cash and ask what there should be, in their words',
      COUNTED,
    ),
    statement: someForm('only where they ask for the last bank statement: that word', LAST_STATEMENT),
  },
  async run(work, { place: asked = '', kind, when, at, places: several, andNow, counted, grown, statement }) {
    const day = dayOf(work, when, at)
    // Places that they list win over a single kind. Both end in one shape, so the code below and
    // `cashSheet` needn't know which was said. `isLeftOut` turns the choice round, for “without
    // the bank”.
    const meant = several ? placesSaid(several) : kind && { sorts: [kind], isLeftOut: false }
    if (grown)
      return cashByMonth(work, when, async day => {
        // Gives the figure of one day: that of the accounts meant, or of all accounts where none
        // of those is on the sheet of that day.
        const { own, has, inAll } = await cashSheet(work, day, meant)
        return own.length ? { has, where: accountsOf(own) } : { has: inAll, where: 'all accounts' }
      })
    const { places, cash_p, warnings } = await work.ask('acc.places.summary')
    // The summary holds today's balances, so a past day is read from its own balance sheet.
    // Today's `cash_p` is at hand already for “and now?”.
    if (day < work.today) {
      const then = await cashOn(work, day, meant)
      return andNow ? { ...then, text: `${then.text}\nNow it has **${taka(cash_p)}**.` } : then
    }
    // Closed and personal places stay out of the lists and of the sums made from them. `cash_p`
    // isn't affected, as it comes ready from the summary.
    const open = places.filter(({ closed_on, kind }) => !closed_on && kind !== 'personal')
    const page = work.link('Accounts', 'money.places')
    const placeText = (place: MoneyPlace) =>
      `${work.link(place.name, 'money.place', { id: place.id })}: ${balanceText(place)}`
    const wanted = plainName(asked).replace('petty cash', 'cash')
    // Every name contains an empty text, so without a name asked for nothing may be matched, or
    // all places would count as named.
    const named = asked ? open.filter(({ name }) => plainName(name).includes(wanted)) : []
    // `some` tells whether the place is of a sort they named, and the comparison with `isLeftOut`
    // flips that. With the bank left out, a bank account gives true !== true and falls away, while
    // a cash box gives false !== true and stays. Without any sorts no place is meant.
    const isMeant = (place: MoneyPlace) =>
      meant?.sorts.length && meant.sorts.some(sort => isOfSort(sort)(place)) !== meant.isLeftOut
    // A name is more exact than a kind, so kinds are tried only when no place was found by name.
    const own = named.length ? [] : open.filter(isMeant)
    // The narrowest match wins: named places, then the kinds, then everything open. Only the
    // question about statements uses this, and it drops the cash boxes.
    const meantHere = [named, own].find(({ length }) => length) ?? open
    if (statement)
      return lastStatements(
        work,
        meantHere.filter(({ kind }) => kind !== 'cash'),
      )
    // A count is set against the sum of all places meant, so with two cash boxes the one amount is
    // compared with both together.
    if (own.length) {
      const total = taka(totalOf(own, ({ balance_p }) => balance_p))
      return {
        text: [
          ...againstCount(
            counted,
            totalOf(own, ({ balance_p }) => balance_p),
          ),
          `**${total}** is in ${namesOf(own)}, of ${taka(cash_p)} that the company has:`,
          ...pointsOf(own, placeText, page),
          ...warnings,
        ].join('\n'),
        found: total,
      }
    }
    // The name fits no open place, so it may be that of a customer or supplier; “the balance of”
    // somebody is then their standing.
    const party = wanted && !named.length && !own.length ? await partyMeant(work, wanted) : undefined
    if (party) return { text: (await standing(work, party)).told, found: party.name, isWritten: true }
    if (named.length) return { text: named.map(placeText).join('\n'), found: plural(named.length, 'account') }
    if (!open.length)
      return { text: `No bank account or cash box is in the books yet. Add one under ${page}.` }
    // Reached when nothing narrower was found. It says first what can't be told, a balance on a
    // day ahead or a kind that has no place in the books, and then gives the whole, so that the
    // total isn't taken for the answer to the narrower question.
    return {
      text: [
        ...(when && when.from >= work.today && when.to > work.today
          ? [`How much there will be on ${shortDate(when.to)} isn’t known here. This is what there is now.`]
          : []),
        ...(kind && !several ? [`No “${PLACE_KINDS[SORTS_OF_PLACES[kind][0]].label}” is in the books.`] : []),
        `The company has **${taka(cash_p)}**.`,
        ...pointsOf(open, placeText, page),
        ...warnings,
      ].join('\n'),
      found: taka(cash_p),
    }
  },
})

/**
 * Can stand below `cash`, as `hears` reads it only when a question comes. The patterns handed to
 * `someForm` in `takes` are read while the module loads, so they must stay above their skill. The
 * lookahead for “to” keeps out “how much cash did we have to pay”.
 */
const HAD =
  /^how much (?:money|cash) (?:did (?:we|the company) have|was there|(?:was|were) (?:we|the company) (?:having|holding))(?: left)?(?! to )(?!\p{L})/iu

/** The books go on from the last statement, and may differ from it. */
function balanceText(place: MoneyPlace) {
  const { balance_p, statement_p, currency, matches, to_sort } = place
  // The statement's figure is printed as taka, which would be wrong for an account in another
  // currency. For such an account just the day is told.
  const isTold = statement_p !== null && currency === 'BDT'
  // Makes the part in brackets. Where books and statement don't match, bank lines that wait to be
  // sorted are told as the likely reason; if none wait, it says only that the two differ.
  const check = [
    `${asOfText(place)}${isTold ? `: ${taka(statement_p)}` : ''}`,
    ...(matches ? [] : [to_sort ? `${plural(to_sort, 'bank line')} to sort` : 'the books differ from it']),
  ]
  return `${taka(balance_p)} by the books (${check.join(', ')})`
}

/**
 * `as_of_kind` picks the word before the day, so that a counted balance isn't taken for one from a
 * statement. A further kind would need its own word here.
 */
function asOfText({ as_of, as_of_kind }: MoneyPlace) {
  if (!as_of) return 'no entries yet'
  const words = { statement: 'statement', counted: 'counted', book: 'last entry' }
  return `${words[as_of_kind]} ${shortDay(as_of)}`
}

/** What there was on a day that is over, as the balance sheet of that day has it. */
async function cashOn(work: Work, day: string, meant?: PlacesSaid): Promise<Found> {
  // Gives a ready answer where the day lies before the books, and undefined otherwise. It has to
  // come before the report is read, or a time without books would be told as a figure. The other
  // answers about past days keep the same order.
  const before = await beforeBooks(work, { to: day })
  if (before) return before
  // `own` is empty when no kind was named or none of that kind is on the sheet; the first sentence
  // then falls away. `found` is the company's total in either case.
  const { parts, own, has, inAll } = await cashSheet(work, day, meant)
  const all = taka(inAll)
  return {
    text: [
      ...(own.length ? [`**${taka(has)}** was in ${accountsOf(own)} on ${shortDate(day)}.`] : []),
      `The company had **${all}** on ${shortDate(day)}, by its ${work.link('balance sheet', 'money.reports', { kind: 'bs' })}.`,
      ...parts.map(line => `- ${line.label}: ${taka(amountOf(line))}`),
    ].join('\n'),
    found: all,
  }
}

/** All that there was, and `own`, the kinds of accounts that they named, with what they had. */
async function cashSheet(work: Work, day: string, meant?: PlacesSaid) {
  const { lines } = await work.ask('acc.report.get', 'bs', { to: day })
  // The cash line of the sheet names in its `drill` the accounts that it sums up, and the lines of
  // those accounts are the parts told here.
  const cash = lines.find(({ key }) => key === 'cash')
  // A bank balance of 500,000 and an overdraft of 80,000 become two parts, 500,000 and -80,000, so
  // both the bank and the total come to 420,000. The debt gets the bank's account code so that it
  // is picked, or left out, together with the bank.
  const parts = [
    ...lines.filter(({ code = '' }) => cash?.drill?.accounts?.includes(code)),
    // among the debts there, and told here as less than nothing, as accounts themselves say it
    ...lines
      .filter(({ key }) => key === 'loans:other')
      .map(line => ({ ...line, code: PLACE_KINDS.bank.account, values_p: [poisha(-amountOf(line))] })),
  ]
  const accounts = meant?.sorts.map(sort => PLACE_KINDS[SORTS_OF_PLACES[sort][0]].account as string)
  // Without `meant` there are no `accounts`, and `own` stays empty, which the callers take as a
  // sign to tell the total. `isLeftOut` flips the choice in the same way as in the run of `cash`.
  const own = parts.filter(({ code = '' }) => accounts && accounts.includes(code) !== meant?.isLeftOut)
  return { parts, own, has: totalOf(own, amountOf), inAll: totalOf(parts, amountOf) }
}

/**
 * The first column holds the figure of the day asked for; a line without one counts as zero, so
 * that sums don't turn into NaN.
 */
const amountOf = ({ values_p }: ReportLine) => values_p[0] ?? poisha(0)
const accountsOf = (lines: ReportLine[]) => joinNames(lines.map(({ label }) => lowerFirst(label)))

/**
 * “Everybody”, “our staff” and the like mean salaries only right after “pay”. The endings let
 * “betoner” and “বেতনের” through. There is no `g` flag, so the pattern keeps no position between
 * calls, and `hears` and `takes` can share it.
 */
const SALARIES =
  /(?<![\p{L}\p{M}])(?:salar(?:y|ies)|wages|payroll|beton|বেতন|(?<=pay )(?:everybody|everyone|(?:all |our |the )*(?:staff|workers|people)))(?:er|ের)?(?![\p{L}\p{M}])/iu

/** "How many months can we pay salaries?" */
const HOW_MANY_MONTHS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:how many months?|(?:koto?|koy|কত|কয়) ?(?:mash?|মাস)(?:er|ের)?)(?![\\p{L}\\p{M}])',
)

/** "How much is left after the salaries?", "beton dile koto thakbe?": no yes or no */
const HOW_MUCH_LEFT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:how much|what)(?![\\p{L}\\p{M}]).{0,80} (?:left|remains?|remaining|over|have)(?![\\p{L}\\p{M}])',
  '|(?:koto?|কত)(?: (?:taka|টাকা))? (?:ar |আর )?(?:thak|bac|বাঁচ|বাচ|থাক)[\\p{L}\\p{M}]*)',
)
/**
 * “After we pay the salaries” fits, while `(?!my )` keeps out somebody who asks about their own.
 * In `hears` it counts as a question about the rest only together with `HOW_MUCH_LEFT`.
 */
const ONCE_PAID = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:after|once|when|if we pay) (?:(?!my )[^\\s,;]+ ){0,4}?(?:salaries|wages|payroll)(?!\\p{L})',
  '|(?:after|once|when) (?:we |i )?pa(?:y|id|ying) (?:(?!my )[^\\s,;]+ ){0,3}?salary(?!\\p{L})',
  '|(?:beton|salary|বেতন|স্যালারি) ?(?:gul[ao]|গুল[োা])? (?:di(?:le|ye)|de(?:o|w)[ao]r por|দিলে|দিয়ে|দেওয়ার পরে?)(?![\\p{L}\\p{M}]))',
)

/**
 * Tells how long the cash lasts, what a month costs, or whether the salaries can be paid. Salary
 * questions try `enoughForSalaries` first and fall back to the general runway where that has no
 * answer. A named kind of cost, or the costs of a past time, go to `costsOf`.
 */
const runway = skill({
  name: 'money_runway',
  title: 'Look how long the money lasts',
  module: 'money',
  by: 'acc.homecard.get',
  asked: [
    'How long will our money last?',
    'What is our runway?',
    'How many months of cash do we have?',
    'How much do we spend a month?',
    'Is there enough money for the salaries?',
    'Can we pay the salaries?',
    'Can we pay the salaries this month?',
    'আমাদের টাকা কত দিন চলবে?',
    'How many months can we go on?',
    'How long can we pay everybody?',
    'টাকা দিয়ে কয় মাস চলবে?',
  ],
  hears(text) {
    const [paid] = ONCE_PAID.exec(text) ?? []
    // The rest is looked for only once the salaries were found as paid, so “how much is left”
    // alone isn't taken for a salary question.
    const [left] = (paid && HOW_MUCH_LEFT.exec(text)) || []
    if (paid && left) return { salaries: paid, left }
    const [salaries] = SALARIES.exec(text) ?? []
    // `ENOUGH_FOR` is built in NFKC, so the text must be brought to the same form. Bangla letters
    // such as য় can be written as one character or as two, and would be missed otherwise.
    return ENOUGH_FOR.test(text.normalize('NFKC')) ? { ...(salaries && { salaries }) } : undefined
  },
  takes: {
    when: someDaysOrNow('the time that it has to last for'),
    about: oneOf('where they ask what a month costs', {
      costs: ['costs', 'spend', 'burn', 'burn rate', 'khoroch', 'খরচ'],
    }),
    salaries: someForm(
      'where they ask whether it is enough for the salaries, their word for those',
      SALARIES,
    ),
    months: someForm('where they ask for how many months it is enough', HOW_MANY_MONTHS),
    left: someForm('where they ask how much is left after the salaries, in their words', HOW_MUCH_LEFT),
    on: someForm(
      'the kind of cost, where they name one, such as “on salaries”',
      /(?<=\b(?:spend|spending)\b.* on )(?!average)\p{L}+(?: \p{L}+)?(?=[^\p{L}]*$| (?:per|a|each|every) month)/iu,
    ),
  },
  async run(work, { when, about, on, salaries, months, left }) {
    // Months win where both months and a rest were said. Without either it is a question for yes
    // or no.
    const asks = months ? 'months' : left ? 'rest' : 'enough'
    // Undefined from here means that payroll can't answer, and the general runway below is told
    // instead. A question about costs skips it, even with the salaries named in it.
    const forSalaries = salaries && !about ? await enoughForSalaries(work, when, asks) : undefined
    if (forSalaries) return forSalaries
    // The article is cut off so that “the rent” is looked up as “rent”.
    if (about && on) return costsOf(work, on.replace(/^(?:the|our) /i, ''), when)
    // all months ahead have the same answer; one that is over has its own costs
    if (about && when && when.to < work.today) return costsOf(work, '', when)
    const { runway, cash_p } = await work.ask('acc.homecard.get')
    // `months_x10` counts tenths of a month, so 25 is two and a half months. `positive` means that
    // the money coming in covers the costs; then no end is in sight, and the number may be null.
    const { enough, positive, months_x10, burn_p, history_from } = runway
    const has = `There is ${taka(cash_p)} now`
    // Too short a history comes first, because the cost of a month can't be relied on before there
    // are three whole months. Moved further down, this would let `burn_p` be told too early.
    if (!enough)
      return {
        text: `${has}. How long that lasts can be told once the books hold three whole months, from ${monthYear(history_from)} on.`,
      }
    const costs = `a month costs ${taka(burn_p)}`
    // A cost of zero isn't told as a month's cost, but falls through to the answers below.
    if (about && burn_p > 0)
      return {
        text: `A month costs **${taka(burn_p)}**, by the last whole months in the books. ${has}${positive ? ', and the money coming in covers that' : ''}.`,
        found: taka(burn_p),
      }
    if (!positive && months_x10 === null)
      return { text: `${has}. How long that lasts can be told once the books hold what the company spends.` }
    // If nothing came in, 900,000 of cash at 400,000 a month would give floor(10 × 900,000 /
    // 400,000) = 22 tenths, so 2.2 months; `burn_p > 0` keeps the division from zero. After the
    // check before it, null can only come with `positive`, but testing it again tells TypeScript
    // that a number is left for the last answer.
    if (positive || months_x10 === null)
      return {
        text: `${has}, and the money coming in covers the running costs: ${costs}.${burn_p > 0 ? ` If none came in, it would last **${runwayText(Math.floor((10 * cash_p) / burn_p))}**.` : ''}`,
      }
    return {
      text: `At today’s spending the money lasts **${runwayText(months_x10)}**. ${has}, and ${costs}.`,
    }
  },
})

/** "Is that enough for this month's salaries?": with those of the month before, while nobody approved them. */
async function enoughForSalaries(
  work: Work,
  when: Days | undefined,
  asks: 'months' | 'rest' | 'enough',
): Promise<Found | undefined> {
  // Year and month as text sort in calendar order, so months can be compared with `<` and `>`.
  const running = work.today.slice(0, 7)
  const last = monthStart(work.today, -1).slice(0, 7)
  // the sheet of a month ahead isn't there yet, and one that was paid had other money
  if (when && (when.to.slice(0, 7) < last || when.from.slice(0, 7) > running)) return undefined
  // True when they ask for last month alone. Its salaries are then the only ones weighed, and
  // those of the running month are left out of the answer.
  const isLast = when !== undefined && when.to.slice(0, 7) < running
  // Either sheet may come back empty. Without the running month there is no answer at all; without
  // the last one, nothing older counts as open.
  const [sheet, before] = await Promise.all(
    [running, last].map(month => whereOpen(work.ask('legacy:apiPayLoad', month))),
  )
  const pay = sheet && payOf(sheet)
  if (!pay) return undefined
  // Last month's pay counts as still to be paid until its run is approved, and a sheet that has no
  // run yet counts as not approved. After the approval it is 0, and the older month drops out of
  // every sum below.
  const open = before && before.run?.status !== 'approved' ? (payOf(before) ?? 0) : 0
  // Last month was asked for, but its salaries are approved, so today's cash says nothing about
  // them.
  if (isLast && !open) return undefined
  const { cash_p } = await work.ask('acc.homecard.get')
  // A question for months that also names a time goes on to the yes or no below.
  if (asks === 'months' && !when) {
    // The older salaries come off first: with 1,000,000 in cash, 200,000 open and 250,000 a month,
    // 800,000 / 250,000 = 3.2 gives 3 whole months. If the open ones alone exceed the cash, the
    // count is 0 and not negative.
    const count = Math.max(0, Math.floor((cash_p - fromTaka(open)) / fromTaka(pay)))
    return {
      text: `For **${plural(count, 'month')}** of salaries${open ? ` after those of ${monthYear(last)}, which aren’t approved yet` : ''}, if no money came in and nothing else was paid: there is ${taka(cash_p)} now, and the salaries of a month come to ${formatTaka(pay)} before tax.`,
      found: plural(count, 'month'),
    }
  }
  if (asks === 'rest') {
    // Takes taka, as payroll has it, and puts the sign into words. It is called for one month, and
    // where both are open once more with the sum of the two.
    const restAfter = (salaries: number) => {
      const rest = cash_p - fromTaka(salaries)
      return `**${taka(poisha(Math.abs(rest)))}** is ${rest < 0 ? 'missing for' : 'left after'}`
    }
    // those that are due first, and the others beside them
    const isOpenFirst = open > 0 && (isLast || !when)
    // Without a time the older, open salaries lead and the running month follows. With 500,000 in
    // cash, 200,000 open and 250,000 running, 300,000 is left after the first and 50,000 after
    // both. Where this month was asked for, the order is turned: 250,000 is left after its own,
    // then 50,000 after both.
    const [month, size] = isOpenFirst ? [last, open] : [running, pay]
    const other = isOpenFirst ? running : last
    const isAlone = isLast || !open
    return {
      text: [
        `${restAfter(size)} the salaries of ${monthYear(month)}: there is ${taka(cash_p)} now, and they come to ${formatTaka(size)} before tax.`,
        ...(isOpenFirst ? ['They aren’t approved yet.'] : []),
        // “after the salaries and VAT”
        'Nothing but salaries is taken off here.',
        ...(isAlone
          ? []
          : [
              `${restAfter(open + pay)} those of ${monthYear(other)} as well${isOpenFirst ? '' : ', which aren’t approved yet'}.`,
            ]),
      ].join(' '),
    }
  }
  // Yes or no goes by the older salaries alone, and both months together are told after that. With
  // 400,000 in cash, 200,000 open and 250,000 running, it is yes with 200,000 left, then 50,000
  // missing for both, and `found` stays “enough”.
  if (open && !isLast) {
    const [first, both] = [cash_p - fromTaka(open), cash_p - fromTaka(pay + open)]
    const after = (rest: number) => `**${taka(poisha(Math.abs(rest)))}** ${rest < 0 ? 'missing' : 'left'}`
    return {
      text: `${first < 0 ? 'No' : 'Yes'}, with ${after(first)} ${first < 0 ? 'for' : 'after'} those of ${monthYear(last)}, which come to ${formatTaka(open)} before tax and aren’t approved yet: there is ${taka(cash_p)} now. With those of ${monthYear(running)} as well, it is ${after(both)}.`,
      found: first < 0 ? 'not enough' : 'enough',
    }
  }
  // Just one month is left to weigh here: the last one if they asked for it, otherwise the running
  // one with nothing older open.
  const left = poisha(cash_p - fromTaka(isLast ? open : pay))
  const size = taka(poisha(Math.abs(left)))
  return {
    text: `${left < 0 ? `No, ${size} is missing` : `Yes, with ${size} left after them`}: there is **${taka(cash_p)}** now. The salaries of ${monthYear(isLast ? last : running)} come to **${formatTaka(isLast ? open : pay)}** before tax${isLast ? ', and aren’t approved yet' : ''}.`,
    found: left < 0 ? 'not enough' : 'enough',
  }
}

/** "Do we have enough money for January?", "january er jonno jothesto taka ache?": no balance of a January that is over */
const ENOUGH_FOR = new RegExp(
  [
    '\\b(?:do|will|would|is|have) (?:we|there)\\b.* (?:enough|sufficient)(?: (?:money|cash|taka|funds?))?(?: (?:left|in (?:the )?(?:bank|hand)))? (?:for|until|till|to (?:last|pay|cover))\\b',
    '^(?:(?:and|so) |if .{3,60} )?(?:can|could) we (?:still )?(?:pay|afford|cover|make|meet) (?:(?:[^,?]+ )?(?:salaries|salary|wages|payroll)|everybody|everyone|(?:all |our |the )*(?:staff|workers|people))\\b(?!.* (?:by|through|via|in cash|early|late|later|before|tomorrow|on)\\b)',
    '(?:beton|salary|বেতন|স্যালারি)(?: ?(?:gul[ao]|গুলো))? (?:dite|দিতে) (?:par(?:bo|ba|be)|পারব)',
    '(?:jonno|jonne|জন্য) (?:ki |কি )?(?:jothesh?to|enough|যথেষ্ট) (?:taka|cash|money|টাকা)',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "Which customers haven't paid for October?" */
const STILL_UNPAID =
  "haven't,hasn't,not pay,didn't,still,yet,dey nai,dey ni,deyni,dei nai,day nai,ekhono,ekhon,দেয়নি,দেয় নাই,দেয় নি,এখনও,এখনো,এখন".split(
    ',',
  )

/** "Who hasn't paid us in december", "ei mase kon customer taka dey nai" */
const PAID_NOTHING = [
  ...["hasn't paid", "haven't paid", 'has not paid', 'have not paid', "didn't pay", 'did not pay'],
  ...[
    'not paid',
    'never paid',
    'paid nothing',
    'dey nai',
    'dey ni',
    'deyni',
    'dei nai',
    'day nai',
    'dise na',
  ],
  ...['দেয়নি', 'দেয় নাই', 'দেয় নি'],
]

/**
 * Matches “since when”, “how long” and “koto din dhore”. On such a phrase the run of `owedToUs`
 * looks up each customer's oldest unpaid invoice, and `owed` puts its day behind the name.
 */
export const SINCE_WHEN =
  /(?<![\p{L}\p{M}])(?:(?:since|from) (?:when|(?:what|which) (?:day|date|month))|(?:for )?how long|kobe theke|koto ?din(?: dhore)?|কবে থেকে|কত ?দিন(?: ধরে)?)(?![\p{L}\p{M}])/iu

/**
 * Tells who owes the company money, now or at the end of a past day. `run` tries the special
 * questions first: who paid nothing, what is late by more than some days, and what of a past time
 * is still unpaid. The rest goes to `owed`, and a time that ends ahead gets the invoices falling
 * due by then added.
 */
export const owedToUs = skill({
  name: 'money_owed_to_us',
  title: 'Look who owes the company',
  module: 'money',
  by: 'acc.report.get',
  asked: [
    'Who owes us money?',
    'Which customers haven’t paid yet?',
    'Which customer owes us the most?',
    'Who owes us the most money?',
    'Who still has to pay us?',
    'Total outstanding from customers',
    'Which customers owe us money?',
    'Which customers pay late?',
    'How much are we owed?',
    'How much do customers owe us?',
    'Customers with overdue payments',
    'কার কাছে আমরা টাকা পাই?',
    'কার কাছে কত টাকা পাব?',
    'কাস্টমারদের কাছে কত টাকা বাকি?',
    'কাস্টমারদের কাছে কত টাকা পাব?',
    'কোন কাস্টমারের কাছে বেশি টাকা পাওনা?',
    'Who is behind with paying us?',
    'কে কে এখনও আমাদের টাকা দেয়নি?',
    'Whom do I have to chase for payment?',
    'Who still has to give us money?',
    'Which buyer has not paid?',
    'কাস্টমার কত টাকা বাকি রেখেছে?',
    'আমরা মোট কত টাকা পাব?',
    'কাস্টমারদের কাছে আমাদের কত টাকা বাকি আছে?',
    'Who still owes us?',
    'কার কার কাছে টাকা পাব?',
    'Do customers owe us anything?',
    'How much is still to come in?',
    'বাকি টাকা কার কাছে?',
    'আমাদের কত টাকা বাকি আছে কাস্টমার দের কাছে?',
    "Who hasn't settled their invoices?",
    'পাওনা টাকা কত?',
    'কার কাছে পাওনা আছে?',
    'Money that customers owe',
    'Total receivable',
    'How much is still to come in from customers?',
    'How much did customers owe us {when}?',
    'কাস্টমাররা আমাদের কত টাকা দেবে?',
  ],
  // who hasn't been paid waits for their salary
  hears: text =>
    /^who (?:hasn.?t|has not|didn.?t) pa(?:id|y)(?: us| yet)*[^\p{L}\p{N}]*$/iu.test(text) ||
    owedWay(text) === 'to us'
      ? { ...(MOST.test(text) && { rank: 'most' }) }
      : DAYS_LATE.test(text)
        ? { over: MORE_DAYS.exec(text)?.[0] ?? '' }
        : UNPAID_FOR.test(text)
          ? { over: text.replace(UNPAID_FOR, 'more than $1') }
          : PAY_LATE.test(text)
            ? { kind: 'late' }
            : ALL_PAID.test(text)
              ? { by: 'customers', still: 'still' }
              : undefined,
  takes: {
    kind: oneOf('only what is late', {
      late: ['late', 'overdue', 'past due', 'deri', 'দেরি', 'মেয়াদোত্তীর্ণ'],
    }),
    by: oneOf('only what customers owe', {
      customers: ['buyer', 'buyers', 'customers', 'clients', 'কাস্টমার', ...SIDES_CALLED.customers],
    }),
    when: { ...someDaysOrNow('a time that is over, by its last day; without it, now'), isOver: true },
    at: itsStart,
    still: oneOf('where they ask what of that time isn’t paid by now, rather than what was owed then', {
      unpaid: STILL_UNPAID,
    }),
    paid: oneOf('where they ask who paid nothing in that time', { nothing: PAID_NOTHING }),
    age: someForm('where they ask since when it is owed, just that: "since when"', SINCE_WHEN),
    over: someForm('only what is late by more than they say: "more than 60 days"', MORE_DAYS),
    rank: oneOf('where they ask who owes most', {
      most: ['the most', 'owes most', 'the biggest', 'the largest', 'সবচেয়ে বেশি'],
    }),
  },
  // The first match wins: a reminder, then why the debt grows, with the whole text handed on as
  // `why`. What fits neither is left to `askedOfUnpaid`, which gets no values from before.
  next(text) {
    if (REMINDS_THEM.test(text)) return { skill: 'money_remind', values: {} }
    if (GROWS.test(text)) return { skill: 'money_invoices_unpaid', values: { why: text } }
    return askedOfUnpaid(text, {})
  },
  async run(work, { kind, by, when, at, still, paid, age, over, rank }) {
    const day = dayOf(work, when, at)
    // The list of debtors in `paidNothing` is today's, so it is used only for a time that holds
    // today. For other times the question goes on to the branches below.
    if (paid && when && when.from <= work.today && when.to >= work.today) return paidNothing(work, when)
    // `lateByMore` is given no day, so it serves today alone; for a past day the general list is
    // told.
    if (over && day === work.today) return lateByMore(work, over)
    // Two questions sound alike: what was owed at the end of a past time, and which invoices of
    // that time are unpaid by now. `still` picks the second.
    if (still && when && day < work.today) return (await beforeBooks(work, when)) ?? unpaidOf(work, when)
    const onlyLate = kind === 'late'
    const says = { nobody: 'Nobody owes the company anything.', total: 'The company is owed' }
    // The oldest invoices are those unpaid now. Beside the amounts of a past day they would mix
    // two days, so they are asked for only when the day is today.
    const since = age && day === work.today ? await oldestUnpaid(work) : undefined
    const asked = { onlyLate, since, tellsMost: rank !== undefined }
    // With customers named, `withPaid` also adds what they paid in the time asked for; the general
    // list has no such line.
    const debts = by
      ? await withPaid(work, await owedBySide(work, by, day, asked), by, when)
      : await owed(work, 'owed_us', day, says, asked)
    // What follows is for a time that ends ahead. The last test stops “at the start of this
    // month”, whose day is past although the month itself goes on.
    if (!when || when.to <= work.today || day !== work.today) return debts
    const { items } = await work.ask('acc.invoices.list', { filter: 'owed', limit: LONGEST_PAGE })
    // An invoice counts if its issue day plus `DUE_DAYS` is no later than the end of the time
    // asked for. If that were 30 days, one issued on 1 June would be due on 1 July and count for a
    // time up to that day or later. Overdue ones are in the sum as well.
    const due = items.filter(({ issued_on }) => addDays(issued_on, DUE_DAYS) <= when.to)
    const days = items.length
      ? `By their due days, **${taka(totalOf(due, ({ owed_p }) => owed_p))}** of the invoices should be here by ${shortDate(when.to)}. When customers really pay, the books don’t tell.`
      : 'On which day it comes in, the books don’t tell.'
    return {
      ...debts,
      text: [debts.text, days, ...(await expectedPayments(work, { until: when.to }))].join('\n'),
    }
  },
})

/** Of the customers who owe something, those who paid nothing in a time that goes on, and the others apart. */
async function paidNothing(work: Work, when: Days): Promise<Found> {
  const before = await beforeBooks(work, when)
  if (before) return before
  // Balances are summed from a far earlier day up to today, and payments only within the time
  // asked for. Balances cut to that time would miss older debts.
  const [{ rows: open }, paid] = await Promise.all([
    work.ask('acc.drill.summary', { ...RECEIVABLE, from: '2000-01-01', to: work.today }, 'party'),
    paidBySide(work, 'customers', when),
  ])
  // Without a list of payers the debtors can't be split, so the text about the payments is all
  // there is to tell.
  if (!paid.payers) return { text: `${paid.text}.` }
  const payers = new Set(paid.payers)
  // Whoever is settled or has paid ahead stands at zero or below and doesn't belong in either
  // list.
  const owing = open.filter(({ value_p }) => value_p > 0)
  // The first list gets the debtors who aren't among the payers, the second those who are. The two
  // sources meet by name, so the label here must be spelled as `paidBySide` spells it.
  const [without, others] = [false, true].map(isPayer =>
    owing.filter(({ label }) => payers.has(label) === isPayer),
  )
  const line = ({ key, label, value_p }: (typeof owing)[number]) =>
    `${key ? label : 'Without a name'}: ${taka(value_p)}`
  const page = work.link('the report', 'money.reports', { kind: 'owed_us' })
  const days = during(work, when)
  return {
    text: [
      without?.length
        ? `Of the customers who owe the company money, **${without.length}** paid nothing ${days}:`
        : `Every customer who owes the company money paid something ${days}.`,
      ...pointsOf(without ?? [], line, page),
      ...(others?.length ? ['Paid something, and still owe:', ...pointsOf(others, line, page)] : []),
    ].join('\n'),
    found: plural(without?.length ?? 0, 'customer'),
    isWritten: true,
  }
}

/**
 * With sign 1 a customer's debt comes out above zero, which is what `paidNothing` filters on.
 * `owedOn` uses -1 for accounts of debts, so that those come out above zero too. `as const` keeps
 * the type at 1 instead of any number.
 */
const RECEIVABLE = { accounts: ['1210'], sign: 1 as const, hwm: Number.MAX_SAFE_INTEGER, label: '' }

/**
 * With it `hears` sets `rank`, which makes `owed` begin with whoever owes most.
 */
const MOST = new RegExp('(?:sh?obch[ea]y?e|সবচেয়ে) (?:besh?i|বেশি)'.normalize('NFKC'), 'iu')

/** "Who is over 60 days late": nobody comes to work that late. */
const DAYS_LATE =
  /^(?:who|which customers?|how much(?: money)?)(?: is| are)? (?:(?:over|more than) \d+ days (?:late|overdue)|(?:late|overdue) (?:by |for )?(?:over|more than) \d+ days)\W*$/i
/** "Have all customers paid for December?": who hasn't */
const ALL_PAID =
  /^(?:have|has|did) (?:all|every)(?: of)?(?: (?:our|the))? ?(?:customers?|buyers?|clients?) pa(?:id|y)(?!\p{L})/iu
/** Nobody comes to work with money. */
const PAY_LATE =
  /(?:customer|buyer|কাস্টমার|ক্রেতা) .*(?:deri|late|দেরি|লেট) (?:kor|কর)|^(?:is|are) any(?:one|body| (?:of our |of the )?(?:customers?|buyers?|clients?)) (?:late|behind|overdue)(?: (?:with|in|on))?(?: their)? pay|^(?:who|which (?:customer|buyer|client)s?)(?: always| usually| often)? (?:pays?|paid)(?: us)?(?: too| very)? late(?!\p{L})/iu
/** "Who has not paid for 90 days?" */
const UNPAID_FOR =
  /^(?:who|which (?:customer|buyer|client)s?) (?:ha(?:s|ve) not|ha(?:s|ve)n.?t) paid(?: us)?(?: anything)? (?:for|in) (?:(?:more than|over) )?(\d{1,3} (?:days?|weeks?|months?))[^\p{L}\p{N}]*$/iu

/** "Whom do we pay first?", "kake age dite hobe": of those just told */
const PAID_FIRST = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:who|whom|which(?: one)?) (?:(?:do|should|must) (?:i|we) pay|(?:has|needs) to be paid|(?:is|gets) paid|to pay) first',
  '|(?:kake|kader|konta|কাকে|কাদের|কোনটা) (?:age|আগে) (?:(?:taka|টাকা) )?(?:dite|dibo|debo|dewa|দিতে|দিব|দেব|দেওয়া)[\\p{L}\\p{M}]*(?: (?:hobe|uchit|dorkar|হবে|উচিত|দরকার))?)[^\\p{L}\\p{N}]*$',
)

/** "How much do we owe suppliers?", "and the directors?" */
const AND_DIRECTORS = writtenSo(
  '^(?:(?:and|ar|আর) )?(?:(?:to|the|our) )*(?:directors?|owners?|ডিরেক্টর|পরিচালক)(?: ?(?:der|দের))?(?: ?(?:ke|কে))?[^\\p{L}\\p{M}\\p{N}]*$',
)

/**
 * Tells what the company has to pay. Loans, commission and suppliers each have a function of their
 * own; without such a sort, `owed` lists the report of debts. For today, `run` adds what stands
 * outside that report: directors, tax and VAT, and salaries that aren't approved. A past day
 * points to its balance sheet instead.
 */
export const weOwe = skill({
  name: 'money_we_owe',
  title: 'Look whom the company owes',
  module: 'money',
  by: 'acc.report.get',
  asked: [
    'What do we owe?',
    'Whom do we still have to pay?',
    'Which bills are unpaid?',
    'Which bills are due?',
    'How much do we owe the bank?',
    'Do we have any loans?',
    'Which suppliers do we have to pay?',
    'How much do we owe suppliers?',
    'Which bills do I have to pay?',
    'সাপ্লায়ারদের কত টাকা দিতে হবে?',
    'কাকে কত টাকা দিতে হবে?',
    'কোন কোন বিল বাকি আছে?',
    'কোন বিল এখনো দেওয়া হয়নি?',
    'আমাদের কার কাছে দেনা আছে?',
    'Who is waiting for money from us?',
    'সাপ্লায়ারদের কাছে কত টাকা বাকি?',
    'What do we still owe people?',
    'Which bills did we not pay yet?',
    'What do suppliers get from us?',
    'সাপ্লায়ার কত টাকা পাবে?',
    'কোন কোন বিল এখনও দেওয়া হয়নি?',
    'কে কে আমাদের কাছে টাকা পায়?',
    'Are there bills to pay?',
    'How much do we have to pay out?',
    'কাকে টাকা দেওয়া বাকি?',
    'বিলগুলো দেখাও',
    'আমাদের কত টাকা ঋণ আছে?',
    'How much do we have to pay suppliers?',
    'Bills to pay',
    'দেনা কত?',
    'How much commission is left to pay?',
  ],
  // whoever is to be paid owes nothing
  hears: text => (TO_BE_PAID.test(text) || owedWay(text) === 'by us' ? {} : undefined),
  // “Whom do we pay first?” keeps the earlier values, so the list is told again for the same sort
  // and time. Directors and tax are other subjects and start without any.
  next: (text, values) =>
    AND_DIRECTORS.test(text)
      ? { skill: 'money_directors', values: {} }
      : TO_TAX_OFFICE.test(text)
        ? { skill: 'money_tax_due', values: {} }
        : PAID_FIRST.test(text)
          ? { skill: 'money_we_owe', values }
          : undefined,
  takes: {
    about: oneOf('only one sort of debt', {
      loan: ['loan', 'loans', 'lent us', 'borrow', 'borrowed', 'owe the bank', 'লোন', 'ব্যাংক ঋণ'],
      commission: ['commission', 'incentive', 'কমিশন', 'ইনসেনটিভ'],
      suppliers: SIDES_CALLED.suppliers,
    }),
    when: someDaysOrNow(
      'the days until which it is due, or a time that is over; without it, all that is owed now',
    ),
    at: itsStart,
  },
  async run(work, { about, when, at }) {
    // A time ahead gives today here. `when` itself is used again further down, to choose what
    // falls due in it.
    const day = dayOf(work, when, at)
    if (about === 'loan') return loansOf(work, day)
    if (about === 'commission') return commissionToPay(work, day)
    if (about === 'suppliers') return withPaid(work, await owedBySide(work, about, day), about, when)
    const debts = await owed(work, 'owed_we', day, {
      nobody: 'No bill, salary or bank loan is open in the books.',
      total: 'The company owes',
      toOwn: 'No supplier waits for money. The company owes its own people',
    })
    // Everything gathered below is as it stands today and would be wrong beside the debts of a
    // past day.
    if (day < work.today) {
      const sheet = work.link('balance sheet', 'money.reports', { kind: 'bs' })
      return {
        ...debts,
        text: `${debts.text}\nTax and what directors lent stand in the ${sheet} of that day.`,
      }
    }
    const [directors, { filings, books_due }, { without_salaries }] = await Promise.all([
      work.ask('acc.director.get'),
      taxAhead(work),
      work.ask('acc.ahead.get'),
    ])
    const { net_p } = directors.totals
    const until = when?.to ?? work.today
    // Without a time, a filing with a known amount is listed however far ahead it is due, and one
    // without an amount only once its day has come. With a time, the last day of it decides for
    // both kinds.
    const due = filings.filter(({ due_on, amount_p }) => (!when && amount_p) || due_on <= until)
    // The running month is left out here; `salariesDue` brings it in when a time is asked for.
    const unapproved = without_salaries.filter(month => month < work.today.slice(0, 7))
    const besides = [
      ...(net_p > 0 ? [`- ${work.link('Directors', 'money.owed', { tab: 'dir' })}: ${taka(net_p)}`] : []),
      ...due.flatMap(filing => filingToPay(work, filing)),
      ...books_due.map(({ label, amount_p }) => `- ${label}: ${taka(amount_p)}`),
      ...(await Promise.all(unapproved.map(month => salariesOpen(work, month)))),
      ...(when ? await salariesDue(work, when, unapproved) : []),
    ]
    // The report's bills are told in full even when a time was asked for, and this line says why
    // they aren't narrowed down to it.
    const noDays = when ? ['Only tax, VAT and salaries have a day by which they are due here.'] : []
    if (!besides.length) return { ...debts, text: [debts.text, ...noDays].join('\n') }
    return { ...debts, text: [debts.text, '**Besides that:**', ...besides, ...noDays].join('\n') }
  },
})

/** They are due by a day, whether anybody approved them or not. */
async function salariesOpen(work: Work, month: string) {
  // Sheet and pay day may each be missing. The line then goes without the amount or the day, but
  // it is still told, as the caller knows already that the month isn't approved.
  const [sheet, day] = await Promise.all([
    whereOpen(work.ask('legacy:apiPayLoad', month)),
    payDay(work, month),
  ])
  const pay = sheet && payOf(sheet)
  const due = day && `, ${day < work.today ? 'was due' : 'due'} ${dueDateText(day, work.today)}`
  return `- The salaries of ${monthYear(month)}, with the tax kept back from them${pay ? `: ${formatTaka(pay)}` : ''}${due || ''}, not approved yet`
}

/** What the books hold nothing of, such as an advance on the year's tax, is due all the same. */
function filingToPay(work: Work, { title, amount_p, due_on, done }: StillToCome['filings'][number]) {
  // A filing marked as done can still be listed here, so its line also says that no payment was
  // found for it.
  const unpaid = done ? `, ${NO_PAYMENT}` : ''
  const day = `${due_on < work.today ? 'was due' : 'due'} ${dueDateText(due_on, work.today)}${unpaid}`
  if (amount_p) return [`- ${title}: ${taka(amount_p)}, ${day}`]
  // An amount of 0 means that there is nothing to pay and gives no line. Null means that the
  // amount isn't known, and then the title decides: a return that money goes with is listed
  // without a figure, any other is dropped.
  return amount_p === null && PAID_WITH.test(title)
    ? [`- ${title}: ${day}; its amount isn’t known here yet`]
    : []
}

/** By its title, as Compliance has returns and reminders among them with which no money goes. */
const PAID_WITH = /^pay\b|^advance income tax|^vat return|^(?:company|turnover) tax return|^tax return of/i

/** Of the running month and the last one: those that are paid out in that time, if they weren't before. */
async function salariesDue(work: Work, { from, to }: Days, unapproved: string[]) {
  const both = [-1, 0].map(later => monthLater(work.today.slice(0, 7), later))
  // Months that aren't approved have their line from `salariesOpen` already and would otherwise
  // stand in the answer twice.
  const months = both.filter(month => !unapproved.includes(month))
  const days = await Promise.all(months.map(async month => ({ month, day: await payDay(work, month) })))
  // A month is listed if its pay day isn't before the time asked for and the month ends before
  // that time does. Asked in March about April, with a pay day on 7 April, March is listed, as 31
  // March is before 30 April. Asked about March itself it isn't, as 31 March isn't before 31
  // March.
  return days.flatMap(({ month, day }) =>
    day && day >= from && monthEnd(`${month}-01`) < to
      ? [
          `- The salaries of ${monthYear(month)}, unless they are paid by then: due ${dueDateText(day, work.today)}`,
        ]
      : [],
  )
}

/**
 * The lookahead for “salar” keeps out “how much cash do we need for the salaries”, which asks for
 * something else than the list of debts.
 */
const TO_BE_PAID =
  /^how much (?:cash|money) do we need (?:for|in|until|till|next|this)(?!.*salar)(?!\p{L})|^whom?(?: all)? (?:(?:still|yet) )?(?:ha(?:s|ve)|needs?|is|are)(?: (?:still|yet))? to be paid(?!\p{L})/iu

/** What stands on one account of debts on a day, by whom it is owed to. */
const owedOn = (work: Work, account: string, day: string) =>
  work.ask(
    'acc.drill.summary',
    {
      ...{ accounts: [account], sign: -1, from: '2000-01-01', to: day, label: '' },
      hwm: Number.MAX_SAFE_INTEGER,
    },
    'party',
  )

/** What all customers owe, or all suppliers wait for. */
export const owedBySide = (work: Work, side: Side, day: string, asked: OwedAsked = {}) =>
  side === 'suppliers'
    ? owedToSuppliers(work, day)
    : owed(
        work,
        'owed_us',
        day,
        { nobody: 'No customer owes the company anything.', total: 'Customers owe' },
        { ...asked, onlyCustomers: true },
      )

/** "What did suppliers get in October?" may ask for what was paid as well as for what was open. */
async function withPaid(work: Work, debts: Found, side: Side, when?: Days): Promise<Found> {
  // Payments are added only for a time that has begun and that the books cover; otherwise the
  // debts stand alone.
  if (!when || when.from > work.today || (await beforeBooks(work, when))) return debts
  return { ...debts, text: `${debts.text}\n${(await paidBySide(work, side, when)).text}.` }
}

/** Suppliers alone, as the balance sheet has them: people and lenders wait for their money, too. */
async function owedToSuppliers(work: Work, day: string): Promise<Found> {
  const before = await beforeBooks(work, { to: day })
  if (before) return before
  const { rows, total_p } = await owedOn(work, '2010', day)
  // Settled suppliers stand at zero and fall away. A row below zero stays in this list, unlike in
  // `loansOf`, which keeps only what is above zero.
  const open = rows.filter(({ value_p }) => value_p)
  return {
    text: [
      ...asOf(work, day),
      open.length
        ? `The company owes its suppliers **${taka(total_p)}**:`
        : 'No supplier waits for money, by the books.',
      ...pointsOf(
        open,
        ({ key, label, value_p }) => `${key ? label : 'Without a name'}: ${taka(value_p)}`,
        work.link('the report', 'money.reports', { kind: 'owed_we' }),
      ),
    ].join('\n'),
    found: taka(total_p),
    parties: open.flatMap(({ key, label }) => (key ? label : [])),
    isWritten: true,
  }
}

/** What banks and other lenders get back, and what directors lent, as it stood on a day. */
async function loansOf(work: Work, day: string): Promise<Found> {
  const before = await beforeBooks(work, { to: day })
  if (before) return before
  // Three sources are needed: one account for lenders, one for what directors lent, and the report
  // of debts for overdrawn accounts. The directors' part stays out of the sum and gets a sentence
  // of its own.
  const [{ rows }, { total_p: lent }, { lines }] = await Promise.all([
    owedOn(work, '2040', day),
    owedOn(work, '2030', day),
    work.ask('acc.report.get', 'owed_we', { to: day }),
  ])
  // A line that leads to a place is one of the company's own accounts, which stands among the
  // debts when it is overdrawn.
  const overdrawn = lines.filter(({ drill }) => drill?.place)
  // The overdrawn lines are brought into the shape of the account's rows, so that one filter, one
  // sum and one list serve both. A loan of 300,000 and an overdraft of 80,000 make 380,000.
  const open = [
    ...rows,
    ...overdrawn.map(({ key, label, values_p: [value_p] }) => ({
      key,
      label,
      value_p: value_p ?? poisha(0),
    })),
  ].filter(({ value_p }) => value_p > 0)
  const directors = work.link('directors', 'money.owed', { tab: 'dir' })
  return {
    text: [
      ...asOf(work, day),
      open.length
        ? `The company owes **${taka(poisha(sumOf(open, ({ value_p }) => value_p)))}** of loans:`
        : 'No loan from a bank or another lender is open in the books.',
      ...pointsOf(
        open,
        ({ key, label, value_p }) => `${key ? label : 'Without a name'}: ${taka(value_p)}`,
        work.link('the report', 'money.reports', { kind: 'owed_we' }),
      ),
      ...(lent > 0 ? [`Its ${directors} lent it ${taka(lent)}.`] : []),
    ].join('\n'),
    isWritten: true,
  }
}

async function commissionToPay(work: Work, day: string): Promise<Found> {
  const before = await beforeBooks(work, { to: day })
  if (before) return before
  const { lines } = await work.ask('acc.report.get', 'owed_we', { to: day })
  // The line is found by its label, which has to be the very text that `accountLabel` gives for
  // the account. If the report has no such line, the empty list and the default make it zero.
  const [open = poisha(0)] =
    lines.find(({ label }) => label === accountLabel(COMMISSION_TO_PAY))?.values_p ?? []
  const text = open
    ? `**${taka(open)}** of commission is approved and not paid yet, by the books.`
    : 'No approved commission is left to pay, by the books.'
  // The default above fills in for undefined but not for null, so null is turned into zero here.
  return { text: [...asOf(work, day), text].join('\n'), found: taka(open ?? poisha(0)) }
}

const COMMISSION_TO_PAY = '2027'

/** "Can we pay the directors back?", "how much do we owe them?" */
const HOW_MUCH_WE_OWE = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:how much|what) (?:do we|does the company) (?:still )?owe (?:them|him|her)|(?:tader|oder|তাদের|ওদের|তাকে) ?(?:ke |কে )?(?:koto|কত) (?:(?:taka|টাকা) )?(?:dite hobe|pabe|দিতে হবে|পাবে))[^\\p{L}\\p{M}\\p{N}]*$',
)

/**
 * Tells what is open between the company and its directors: all of them, one by name, or whoever
 * asks. The balance can go either way, and `oweText` puts the direction into words. Past days work
 * as in the other skills, through `dayOf` and `beforeBooks`.
 */
export const toDirectors = skill({
  name: 'money_directors',
  title: 'Look what the company owes its directors',
  module: 'money',
  by: 'acc.director.get',
  asked: [
    'How much do we owe the directors?',
    'How much did the directors lend the company?',
    'How much does the company owe me?',
    'How much did the company borrow from me?',
    'How much money do I have in the company?',
    'How much did {who} lend the company?',
    'What do we owe our directors?',
    'পরিচালকদের কাছে কত দেনা?',
    'What does the company owe the managing director?',
    'পরিচালকদের কত টাকা ফেরত দিতে হবে?',
  ],
  // to everybody else it owes pay
  elseBy: { skill: 'salary_slip', about: 'me' },
  // “How much do we owe them?” names nobody, so `who` is taken over from the answer before.
  next: (text, { who }) =>
    HOW_MUCH_WE_OWE.test(text) ? { skill: 'money_directors', values: { who } } : undefined,
  takes: {
    who: somebody('one of them; without it, all'),
    about: oneOf('where they ask what they themselves get', {
      me: ['did i', 'have i', 'i lent', 'i lend', 'ami', 'amar', 'amake', 'আমি', 'আমার', 'আমাকে'],
    }),
    when: { ...someDaysOrNow('a time that is over, by its last day; without it, now'), isOver: true },
    at: itsStart,
  },
  async run(work, { when, at, who, about }) {
    const day = dayOf(work, when, at)
    const before = await beforeBooks(work, { to: day })
    if (before) return before
    const { lines } = await work.ask('acc.report.get', 'directors', { to: day })
    const page = work.link('Director accounts', 'money.owed', { tab: 'dir' })
    // The first column is what was lent and the fourth the balance of both directions. A director
    // whose balance is zero is dropped, even if something was lent.
    const all = lines.flatMap(({ kind, label, values_p: [lent, , , net] }) =>
      kind === 'line' && net ? { label, lent, net } : [],
    )
    // A name in the question wins over “me”. The report has no id to go by here, so the name must
    // equal the label exactly.
    const whose = who?.name ?? (about && work.me.name)
    const own = all.filter(({ label }) => label === whose)
    // "amar company" is everybody's
    const open = own.length || who ? own : all
    // Balances of both directions are summed: 300,000 owed to one director and 50,000 owed by
    // another leave 250,000. Below zero the directors owe the company, and `figures.main` is then
    // null instead of a negative debt.
    const total = totalOf(open, ({ net }) => net)
    // Whoever asks for themselves by name is called “you” as well.
    const called = whose === work.me.name ? 'you' : whose
    return {
      text: [
        ...asOf(work, day),
        open.length
          ? `${oweText(total, own.length ? called : undefined)}, by the ${page}${about && !own.length ? ', none of it to you' : ''}:`
          : `Nothing is open between the company and ${who ? `${called} as a director` : 'its directors'}: see ${page}.`,
        ...pointsOf(
          open,
          ({ label, net, lent }) => `${label}: ${taka(net)}${lent ? `, ${taka(lent)} of it lent` : ''}`,
          page,
        ),
      ].join('\n'),
      found: taka(total),
      figures: {
        main: total < 0 ? null : inPoisha(total),
        lent: inPoisha(totalOf(open, ({ lent }) => lent ?? poisha(0))),
      },
    }
  },
})

/**
 * Puts the sign into words, so that no negative amount is shown: -50,000 for “you” becomes “You
 * owe the company” with 50,000. Without a name it speaks of the directors together.
 */
const oweText = (net: Poisha, name?: string) =>
  net < 0
    ? `${name === 'you' ? 'You owe' : name ? `${name} owes` : 'The directors owe'} the company **${taka(poisha(-net))}**`
    : `The company owes ${name ?? 'its directors'} **${taka(net)}**`

/** The last day of a time that is over, else today; for how a time began, the day before it. */
function dayOf({ today }: Work, when?: { from: string; to: string }, at?: 'start') {
  // Days are text with the year first, so `<` compares them by time. “At the start of December”
  // gives 30 November, whose closing figures December began with. A day that isn't over falls back
  // to today, so callers can test `day < today` to know whether they look back.
  const day = when && (at ? addDays(when.from, -1) : when.to)
  return day && day < today ? day : today
}

/**
 * Returns a list so that callers can spread it into their lines; for today it is empty and adds
 * none.
 */
const asOf = ({ today }: Work, day: string) => (day < today ? [`As it was on ${shortDate(day)}:`] : [])

/**
 * How the debts are to be told, handed from `owedToUs` through `owedBySide` to `owed`. The side of
 * the suppliers uses none of it. `onlyCustomers` isn't part of it, as `owedBySide` sets that
 * itself.
 */
interface OwedAsked {
  /**
   * Narrows the list and its amounts to the late part; the total in the sentence above the list
   * stays whole.
   */
  onlyLate?: boolean
  /** the day of each one's oldest invoice that is unpaid, by their name */
  since?: Map<string, string> | undefined
  /** says first who owes most */
  tellsMost?: boolean
}

/** With its total, as the report of that name has it. */
async function owed(
  work: Work,
  kind: 'owed_us' | 'owed_we',
  day: string,
  says: { nobody: string; total: string; toOwn?: string },
  { onlyLate = false, since, tellsMost, onlyCustomers = false }: OwedAsked & { onlyCustomers?: boolean } = {},
): Promise<Found> {
  const before = await beforeBooks(work, { to: day })
  if (before) return before
  const { lines, columns } = await work.ask('acc.report.get', kind, { to: day })
  const customers = onlyCustomers ? await customersOf(work) : undefined
  // Without a set of customers the lookup gives undefined, which isn't false, so all lines stay.
  // With one, only lines whose party is in the set are kept, and the total below is theirs alone.
  const all = lines.filter(
    ({ kind, drill }) => kind === 'line' && customers?.has(drill?.party ?? '') !== false,
  )
  const ahead = kind === 'owed_us' ? await advancesPaid(work, day) : undefined
  // Tells how much of a customer's line is a deposit or an advance. If that is the whole amount,
  // the figure isn't repeated; at zero or below, nothing is added.
  const aheadText = ({ drill, values_p }: ReportLine) => {
    const held = ahead?.get(drill?.party ?? '') ?? 0
    if (held <= 0) return ''
    return held === values_p[0]
      ? ', a deposit or an advance'
      : `, ${taka(poisha(held))} of it a deposit or an advance`
  }
  const total = poisha(sumOf(all, ({ values_p }) => values_p[0] ?? 0))
  // Ends here without `found` and `figures`, so callers can't count on those being there.
  if (!total) return { text: [...asOf(work, day), says.nobody].join('\n') }
  // the first column is what isn't due yet
  const lateOf = ({ values_p: [, , ...late] }: ReportLine) => sumOf(late, part => part ?? 0)
  // whoever asks for what is late isn't told of what isn't due yet
  const owedBy = (line: ReportLine) => poisha(onlyLate ? lateOf(line) : (line.values_p[0] ?? 0))
  // For a line with 100 in all, 40 not due yet, then 50 and 10 in the later columns, the late part
  // is 60; the list is sorted by that. `toSorted` returns a copy, so `all` keeps the report's
  // order. Without `onlyLate` that order is used as it is.
  const people = onlyLate ? all.filter(lateOf).toSorted((one, other) => owedBy(other) - owedBy(one)) : all
  const late = sumOf(all, lateOf)
  // Takes the first of `people`, so it depends on the order made just above. The sentence about
  // who owes most is told only if somebody else is there to compare with.
  const [most, ...others] = tellsMost ? people : []
  // A line with neither a party nor a place is money for the company's own people. If all lines
  // are like that, `toOwn` begins the sentence, so that nobody looks for suppliers among them.
  const isOwn = ({ drill }: ReportLine) => drill?.party === undefined && !drill?.place
  const begin = !all.every(isOwn) ? says.total : (says.toOwn ?? says.total)
  return {
    text: [
      ...asOf(work, day),
      ...(most && others.length
        ? [`**${most.label}** owes most: **${taka(owedBy(most))}**${onlyLate ? ' that is late' : ''}.`]
        : []),
      `${begin} **${taka(total)}**${late ? `, **${taka(poisha(late))}** of it late` : onlyLate ? ', and none of it is late' : ''}.`,
      ...pointsOf(
        people,
        line => {
          const { label, values_p } = line
          // Looked up by name, as the map has names for keys; whoever isn't in it gets no “since”.
          const first = since?.get(label)
          // The deposit is measured against the whole debt, so it is left out where only the late
          // part is told.
          return `${label}: ${taka(owedBy(line))}${onlyLate ? ' late' : ''}${first ? `, since an invoice of ${shortDate(first)}` : ''}${onlyLate ? '' : aheadText(line)}${lateText(values_p, columns)}`
        },
        work.link('the report', 'money.reports', { kind }),
      ),
    ].join('\n'),
    found: taka(total),
    figures: { main: inPoisha(total), late: inPoisha(late) },
    parties: (most ? [most] : people).flatMap(({ label, drill }) => (drill?.party ? label : [])),
    // customers and suppliers choose their own names
    isWritten: true,
  }
}

/**
 * Holds ids, to be compared with the party that a report line leads to. A party can have several
 * roles, so a supplier who also buys is in the set too.
 */
async function customersOf({ ask }: Work) {
  const { items } = await ask('acc.parties.list')
  return new Set(items.flatMap(({ id, roles }) => (roles.includes('customer') ? id : [])))
}

export const moneySkills = [cash, runway, owedToUs, weOwe, toDirectors]
