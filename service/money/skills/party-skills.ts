/*
 * Answers how the company and one contact stand, and what money moved in some days. One skill
 * starts from a name, the other from days, places, amounts or a direction, and the second can pass
 * a follow-up on to the first. Both runs leave at the first case that fits, such as a whole side
 * or a name nobody has, and read single payments after that. Among these payments, a negative
 * amount is money that went out. A long list may be read in part, so the headings tell a sum just
 * where the reading was whole.
 */
import { monthsAfter, monthYear, shortDate } from '../../../model/dates'
import { accountLabel } from '../../../model/money/chart'
import type { DrillPage } from '../../../model/money/drill'
import type { Party } from '../../../model/money/party'
import { joinNames } from '../../../model/names'
import { poisha, totalOf } from '../../../model/poisha'
import { lowerFirst, plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { inPoisha } from '../../kernel/figure'
import { WITHOUT } from '../../kernel/left-out'
import { limitSaid, someLimit } from '../../kernel/limit-said'
import { pointsOf } from '../../kernel/points'
import {
  daysOfMoney,
  type Found,
  type Next,
  needed,
  oneOf,
  skill,
  someDaysOrNow,
  someForm,
  someName,
  someNumber,
  type Work,
} from '../../kernel/skill'
import { CASH_ACCOUNTS } from '../ledger/ledger-records'
import { openAdvances } from './advances-skill'
import { asksOfEntry } from './asked-entries-skill'
import { COST_WORDS, costsCalled, costsMeant, namesMoreThanCosts } from './costs-called'
import { entriesCalled } from './entries-called'
import { expectedPayments } from './expected-payments'
import { askedOfUnpaid, GROWS, oldestOf, REMINDS_THEM, unpaidOf, WHICH_INVOICES } from './invoice-skills'
import { owedBySide, owedToUs, SINCE_WHEN, weOwe } from './money-skills'
import { partyMeant } from './party-meant'
import { ADVANCES, standing } from './party-standing'
import {
  byEntry,
  type Days,
  namesOf,
  paidBySide,
  paymentLines,
  payments,
  placesCalled,
  somePlace,
  someSide,
  through,
} from './payments'
import { askedForBooks, linesOnStatement, paymentsWithoutContact } from './payments-without-contact'
import { beforeBooks, costsOf, costsOfKind, thisMonth } from './result-skills'
import { type Side, sideCalled } from './side-called'
import { taka } from './taka'

/** "How much did they pay us in total?", "mot koto taka dise" */
const ALL_PAID = writtenSo(
  '(?<!\\p{L})(?:in (?:total|all)|altogether|all together|so far|until now)(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:mot|total|মোট)(?= (?:\\S+ ){0,3}(?:d[ie]y?[esl]|pe[yl]|pa[iy][sl]|দি|দে|পে|পা))',
)

/** "How much do we owe Jamuna?", who may owe us instead */
const OWED_BY_US = writtenSo(
  '(?<!\\p{L})(?:do|did|does|are) (?:we|the company) (?:still )?(?:owe|owing|have to pay|need to pay)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:ke|কে) (?:koto|কত) (?:taka |টাকা )?(?:dite|দিতে) (?:hobe|হবে)',
)

/** "Did Jamuna pay?", "for which invoice?": each payment names its own, and what is open is another */
const FOR_WHICH_INVOICE = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:for|on) (?:which|what) invoices?(?: (?:was|is) (?:it|that))?|(?:kon|কোন) (?:invoice|ইনভয়েস) ?(?:er|ের|এর) (?:jonno|taka|জন্য|টাকা))[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "Did the landlord get February's rent?", "and when did we pay January's?" */
const WHEN_WE_PAID = writtenSo(
  "^(?:(?:and|so|ar|আর) )?(?:when did we (?:last )?pay(?: (?:it|that|them|the last one))?|(?:kobe|কবে) (?:di(?:lam|si|ye?chh?i)|দিলাম|দিয়েছি|দিছি|দিয়েছিলাম))(?: ?[’']?s)?[^\\p{L}\\p{M}\\p{N}]*$",
)

/** "How much does Shapla owe us?", "ফোন নম্বর আছে?": theirs, and no cost of phones */
const THEIR_PHONE = writtenSo(
  '^(?:(?:and|so|ar|what(?:’?s| is)|do we have|is there|the|an?|their|his|her|tader|oder|or|tar|আর|তাদের|ওদের|ওর|তার) )*(?:(?:phone|mobile|contact|ফোন|মোবাইল)(?: ?(?:numb[ae]r|no|নম্বর|নাম্বার))?|numb[ae]r|e-?mail|নম্বর|নাম্বার|ইমেইল)(?: ?(?:ta|টা))?(?: (?:ach?h?e|ase|ki|koto|dao|den|din|please|pls|আছে|কি|কত|দাও|দেন|দিন))*[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "Shapla Fashion er statement ta lagbe", to send it to them */
const STATEMENT = writtenSo('(?<![\\p{L}\\p{M}])(?:statement|ledger|স্টেটমেন্ট|লেজার)(?![\\p{L}\\p{M}])')

/**
 * A typed name is tried in this order: a whole side such as the suppliers, a contact, a kind of
 * cost such as rent, and last the words of entries. So a word that is both a contact’s name and a
 * cost is taken for the contact. For a contact, the answer joins how both stand today with the
 * payments, those of the days asked for or else the last few.
 */
const party = skill({
  name: 'money_party',
  title: 'Look how a customer or supplier stands',
  // sellers see no books, but whether a lead of theirs bought
  elseBy: { skill: 'lead_standing' },
  module: 'money',
  by: 'acc.owed.get',
  asked: [
    'How much does {party} owe us?',
    'How much do we owe {party}?',
    'Has {party} paid us?',
    'Did {party} pay?',
    'Did {party} get paid?',
    "What is {party}'s outstanding balance?",
    'What did we buy from {party} {when}?',
    'Did {party} pay their {when} invoice?',
    'How much went to {party} {when}?',
    'How much did {party} get from us {when}?',
    'How much did {party} pay us {when}?',
    'Was the {party} paid {when}?',
    'Is {party} late with their payment?',
    'Does {party} pay on time?',
    'When did {party} last pay?',
    'How long overdue is {party}?',
    'Since when does {party} owe us?',
    'When did the money from {party} come?',
    'Did the money from {party} arrive?',
    'When did we last pay {party}?',
    '{party} বিলের টাকা শেষ কবে দিয়েছি?',
    '{party} বিলটা কি দেওয়া হয়েছে?',
    'What did we pay {party}?',
    'How much did we pay {party}?',
    '{party} এর কাছে কত টাকা পাই?',
    '{party} এর কত টাকা বাকি?',
    '{party} কত টাকা দিবে?',
    'Did {party} settle their bill?',
    '{party} কে কত টাকা দিয়েছি?',
  ],
  // Each form that fits adds its whole match and then the name, so the second item is the name
  // found by the first such form: “Aarong owes us how much” gives “Aarong”. What PAID_BY_NAME
  // finds is dropped where costsCalled knows it as a cost, because “how much did we pay” may be
  // followed by either.
  hears(text) {
    const [, party] = OWED_BY_NAME.flatMap(form => form.exec(text) ?? [])
    const paid = PAID_BY_NAME.exec(text)?.groups?.name
    return party ? { party } : paid && !costsCalled(paid).length ? { party: paid } : undefined
  },
  takes: {
    party: needed(
      someName('the customer, supplier or lender, by name', ['contacts'], COST_WORDS),
      'Which customer or supplier?',
    ),
    when: someDaysOrNow('the days of the payments; without it, the last ones'),
    about: oneOf('where they ask whether what was sent in that time is paid, or for advances to them', {
      invoices: ['ইনভয়েস'],
      advance: ['advance', 'deposit', 'ogrim', 'agam', 'অগ্রিম', 'আগাম', 'অ্যাডভান্স'],
    }),
    age: someForm('where they ask since when it is owed, just that: "since when"', SINCE_WHEN),
    reach: someForm('only where they ask for their phone number or email: “phone”', /^phone$/),
    all: someForm('where they ask for all payments together, such as “in total”', ALL_PAID),
    byUs: someForm('only where they ask what the company owes them, in their words', OWED_BY_US),
    statement: someForm('only where they want a statement of what is between both: that word', STATEMENT),
  },
  // The first rule that fits wins, so their order matters where a text fits several. Names go on
  // as `party` within this skill and as `customer` to the ones about invoices and reminders.
  next(text, { party, when }) {
    if (THEIR_PHONE.test(text)) return { skill: 'money_party', values: { party, reach: 'phone' } }
    if (FOR_WHICH_INVOICE.test(text)) return { skill: 'money_party', values: { party, when } }
    // The days are left out here, so that the run lists the latest payments and not those of the
    // days spoken of before.
    if (WHEN_WE_PAID.test(text)) return { skill: 'money_party', values: { party } }
    if (REMINDS_THEM.test(text)) return { skill: 'money_remind', values: { customer: party } }
    const more = askedOfUnpaid(text, { customer: party })
    if (more) return more
    if (WHICH_INVOICES.test(text)) return { skill: 'money_invoices_unpaid', values: { customer: party } }
    if (GROWS.test(text)) return { skill: 'money_invoices_unpaid', values: { customer: party, why: text } }
    // “How much is still open?” also goes on without days, since it asks how things stand today.
    return STILL_OPEN.test(text) ? { skill: 'money_party', values: { party } } : undefined
  },
  async run(work, { party: typed, when: named, about, age, reach, all, byUs, statement }) {
    // “In total” without days becomes a range from EVER to today. The payments then count as those
    // of a period: they can be summed and aren’t cut to the last three. Days that were named win
    // over it.
    const when = named ?? (all ? { from: EVER, to: work.today, label: 'so far' } : undefined)
    // Takes one small word off the front and any number of these words off the end, as they would
    // spoil the search for a name: “the landlord paid yet” becomes “landlord”. Just one goes from
    // the front, so “for the rent” becomes “the rent”.
    const asked = typed.replace(
      /^(?:for|in|to|the|our|any) +|(?: +(?:pay|paid|been|get|got|yet|already|last|usually|normally|mostly))+$/gi,
      '',
    )
    // Has to come before the search for a contact, as “suppliers” is a whole side and nobody’s
    // name. With days it tells what was paid, without them what is owed as of today.
    const side = sideCalled(asked)
    if (side) return when ? sidePaid(work, side, when) : owedBySide(work, side, work.today)
    // Throws where several contacts’ names fit. From here on, `party` is either the one that was
    // meant or undefined.
    const party = await partyMeant(work, asked)
    // "How much advance is there for the rent?": whoever holds it stands there
    if (!party && about === 'advance' && costsMeant(work, asked).length) return openAdvances.run(work, {})
    // Words that are neither a contact nor a cost can still stand in an entry. Past this line, a
    // missing party means that costsCalled knows the words.
    if (!party && !costsCalled(asked).length) return entriesNaming(work, asked)
    // "Did we pay the rent?" names what it was for
    if (!party) {
      // Without days, the cost is looked up in this month. If there is none yet, lastCost puts the
      // latest one before it, so that “did we pay the rent?” early in a month still tells of the
      // last time. Where days were named, nothing older is added.
      const thisTime = await costsOf(work, asked, when ?? thisMonth(work))
      const last = when || thisTime.figures?.main?.size ? [] : await lastCost(work, asked)
      const costs = { ...thisTime, text: [...last, thisTime.text].join('\n') }
      // Where more than a cost was said, the costs alone could pass for an answer about that name.
      // So it is told first that no such contact was found.
      return namesMoreThanCosts(asked)
        ? {
            ...costs,
            text: `${notFound(work, asked)} This is what was spent on such things:\n\n${costs.text}`,
          }
        : costs
    }
    if (reach)
      return {
        text: `No phone number or email of ${party.name} is kept in Money.`,
        parties: [party.name],
        isWritten: true,
      }
    // Days that haven’t begun have no payments to list, so the answer is how things stand now and
    // what is expected. Days that have begun go on below, even where they end after today.
    if (when && when.from > work.today)
      return {
        text: [
          `What is paid ${when.label} isn’t known yet. This is how it stands now:`,
          (await standing(work, party)).told,
          ...(await expectedPayments(work, { of: party.name })),
        ].join('\n'),
        found: party.name,
        parties: [party.name],
        isWritten: true,
      }
    const before = when && (await beforeBooks(work, when))
    if (before) return before
    // A period that ends today isn’t over yet. One that ends on 31 October is over from 1
    // November, and from then on its last day gets a standing of its own beside today’s.
    const isOver = when && when.to < work.today
    // their side of what moved cash: the accounts of the money itself name nobody
    const moved = await payments(work, when, { party: party.id, sign: -1 })
    const entries = byEntry(moved.lines)
    // Without days, the first three are told as “the last payments”, so byEntry has to give the
    // newest first.
    const shown = when ? entries : entries.slice(0, FEW)
    // How many lines were counted but not read. Above zero, the list isn’t whole: no sum is told,
    // and the figures of what was paid stay null.
    const left = moved.count - moved.lines.length
    // `open` and `late` are those of today. The standing at the end of a past period, asked for
    // below, adds its words alone.
    const { told: now, open, late } = await standing(work, party)
    const stands = [
      // whether something of that time is paid by now shows in what is open today
      ...(isOver ? [(await standing(work, party, when.to)).told] : []),
      now,
      ...(age && party.roles.includes('customer') ? [(await oldestOf(work, party.name)).text] : []),
      ...(await expectedPayments(work, { of: party.name })),
    ]
    // The entries found so far go along as `known`. If this finds more, the money may have been
    // theirs although no contact is set. The figures of what was paid are then withheld, and “no
    // payment is recorded” gets the words “as a contact”.
    const unnamed = when ? await paymentsWithoutContact(work, { name: party.name, known: entries }, when) : []
    // Holds true for money that went out and false for money that came in, so a size of 1 means
    // one direction. With both, a single sum would offset them: 50,000 out and 20,000 in would be
    // told as 30,000.
    const ways = new Set(shown.map(({ value_p }) => value_p < 0))
    const isSum = when && shown.length > 1 && !left && ways.size === 1
    const sumOf = (some: typeof shown) => taka(poisha(Math.abs(totalOf(some, ({ value_p }) => value_p))))
    // "how much did we pay Konabari in rent?", who got a deposit as well
    const kinds = costsCalled(work.asked ?? '')
    // Which entries are for the cost in the question is seen from their text, which has to begin
    // with the account’s label. Of 60,000 for rent and 40,000 for a deposit, the heading says
    // 100,000 together, 60,000 of it for rent. Where all of them fit, or none does, that part is
    // left out.
    const ofKind = shown.filter(({ text }) => kinds.some(code => text.startsWith(accountLabel(code))))
    const isPart = ofKind.length > 0 && ofKind.length < shown.length
    const sum = `${sumOf(shown)} together${isPart ? `, ${sumOf(ofKind)} of it for ${joinNames(kinds.map(code => lowerFirst(accountLabel(code))))}` : ''}`
    // Payments without a contact also make the amount uncertain, so they withhold it just as
    // unread lines do.
    const isKnown = when && !left && !unnamed.length
    // Null means “not known” and 0 means “nothing”. If 5,000 went out and nothing came in, what
    // was paid to them is 5,000 and what they paid is 0; if money went both ways, both are null.
    // The filter compares two booleans, since `<` binds tighter than `===`.
    const paidOneWay = (isOut: boolean) => {
      const theirs = shown.filter(({ value_p }) => value_p < 0 === isOut)
      return isKnown && ways.size < 2 ? inPoisha(Math.abs(totalOf(theirs, ({ value_p }) => value_p))) : null
    }
    const none = `No payment ${when ? `${when.label} ` : ''}is recorded with them`
    // For a period, paymentLines is told how many there are, with those left unread, so that it
    // can know of more than it is given. Without days, it gets the number shown.
    const paid = [
      moved.count
        ? `**${when ? `Payments ${when.label}${isSum ? `, ${sum}` : ''}` : 'The last payments'}:**`
        : `${none}${unnamed.length ? ' as a contact' : ''}.`,
      ...paymentLines(work, shown, when ? shown.length + left : shown.length),
      ...unnamed,
    ]
    // "Did we pay the landlord for December?" asks for the payment
    const isPaidFirst = when && !party.roles.includes('customer')
    // `open` is above zero where they owe the company and below where it owes them. At −500,
    // owedByThem is null and owedToThem is 500. At 0 both are 0, and writing `0 - open` keeps the
    // second from becoming −0.
    return {
      text: [
        ...(statement
          ? [`No ${statement.toLowerCase()} of one customer or supplier is made here. This is how it stands:`]
          : []),
        ...(about === 'advance' ? await advancesTo(work, party) : []),
        ...(when && about === 'invoices' ? [(await unpaidOf(work, when, party.name)).text] : []),
        ...(byUs && !isOver && open > 0 ? [`The company owes ${party.name} nothing.`] : []),
        ...(isPaidFirst ? [...paid, '', ...stands] : [...stands, ...paid]),
      ].join('\n'),
      found: party.name,
      parties: [party.name],
      figures: {
        // what is only expected is owed by nobody yet
        main: null,
        // of a time that is over, it tells how both stood then as well
        owedByThem: isOver || open < 0 ? null : inPoisha(open),
        owedToThem: isOver || open > 0 ? null : inPoisha(0 - open),
        late: isOver || late === null ? null : inPoisha(late),
        paidToThem: paidOneWay(true),
        paidByThem: paidOneWay(false),
      },
      isWritten: true,
    }
  },
})

/** "When did we last pay the power bill?", which this month may not have yet */
async function lastCost(work: Work, asked: string) {
  const days = { from: EVER, to: work.today }
  // The first line is told as the last cost, so costsOfKind has to give the newest first. Without
  // any line the result is an empty list, which adds nothing to the caller’s answer.
  const { names, lines } = await costsOfKind(work, asked, costsMeant(work, asked), days)
  return lines.slice(0, 1).map(({ journal_id, entry_date, text, party, value_p }) => {
    const entry = work.link(text || party || 'Entry', 'money.entry', { id: journal_id })
    return `The last cost of ${names} is of **${shortDate(entry_date)}**, ${entry}: ${taka(value_p)}.`
  })
}

/**
 * The first day of a range that has no start of its own. Days are compared as text here, so it has
 * to keep the same form as the others: year, month and day, with zeros in front.
 */
const EVER = '2000-01-01'
/**
 * "Aarong owes us how much", "Aarong er kache koto pabo", "Aarong ke koto taka dite hobe", also where nobody here is called so.
 * What everybody, the government or a bank gets is no contact's.
 */
const OWED_BY_NAME = [
  /^(?:(?:and|so) )?(?:how much|what) (?:do|does|did) (?!(?:the |our )?(?:company|customers?|buyers?|clients?|suppliers?|all|every\S*|they|we|i|you|people)\b)(.{2,40}?) (?:still )?owe(?: us)?(?: (?:now|still|in total))*[^\p{L}\p{N}]*$/iu,
  /^(?!(?:kon|কোন|which) )(?!.*(?:sh?ob|সব|sorkar|সরকার|bank|ব্যাংক|(?:der|দের) ?(?:ke|কে) )|(?:k|t|am|tom|apn|un)a ?ke |(?:কা|তা|আমা|তোমা|আপনা|উনা)কে )(.{2,40}?) ?(?:ke|কে) (?:koto|কত) (?:taka|টাকা) (?:dite hobe|দিতে হবে)[^\p{L}\p{N}]*$/iu,
  /^(?!(?:(?:and|so) )?(?:who|which|what|any|every|all\b|customer|buyer|how))(?:and )?(.{2,40}?) (?:still )?owes? us(?: how much| what| money)?[^\p{L}\p{N}]*$/iu,
  /^(?!(?:(?:a?r|আর) )?(?:kar|ka?der|kon|ke |customer|buyer|কার|কাদের|কোন|কাস্টমার|ক্রেতা))(?:(?:a?r|আর) )?(.{2,40}?) ?(?:er|এর) (?:kache|কাছে) (?:(?:amra|amader|আমরা|আমাদের) )?(?:koto|কত) (?:(?:taka|টাকা) )?(?:pabo|pai|baki|pawna|পাব|পাই|বাকি|পাওনা)[^\p{L}\p{N}]*$/iu,
]

/** "How much did we pay Konabari this year?": a name, and no kind of cost */
const PAID_BY_NAME =
  /^(?:and )?how much (?:money )?(?:did|have) we (?:already )?(?:pay|paid|give|given)(?: to)? (?!(?:for|in|on|out|back|into|from|this|last|so|since|until|through|with|by|more|less|it|them|him|her|all|every\S*|people|staff|workers?|employees?|suppliers?|customers?|sellers?|tax(?:es)?|vat|tds|the|our|each|as|bonus\S*|commissions?|incentives?|advances?|interest)(?!\p{L}))(?<name>[\p{L}][\p{L}\p{M}&.-]{2,30}(?: (?!(?:in|this|last|so|since|until|for|during|already|altogether|on|by)(?!\p{L}))[\p{L}\p{M}&.-]{2,30}){0,3})(?= (?:in|this|last|so|since|until|during|already|altogether|on|by)(?!\p{L})|[^\p{L}\p{N}]*$)/iu

/** "Kisher jonno?", "on what?" */
const FOR_WHAT = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:for|on) what|what (?:for|on)|what was (?:it|that) for|(?:kish?er|ki|কিসের|কীসের|কী|কি) (?:jonn?[oe]|babod|জন্য|বাবদ)|(?:kis[ei]|কিসে|কীসে)(?: (?:kis[ei]|কিসে|কীসে))?)[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "Why does Sharmin want to book 18,400 in December?", "Sharmin 18400 taka keno december e dhukate chay?" */
const WANTS_IN_BOOKS = writtenSo(
  '^(?:why|what|for what)(?!\\p{L})[^,;:]{2,60} (?:wants?|asks?|asked|wanted) to (?:book|record|enter|post) (?:the |this |that )?(?:৳ ?|tk\\.? ?|bdt )?\\d[\\d,.]{2,15}(?!\\p{L})',
  '|(?<![\\d০-৯])[\\d০-৯][\\d০-৯,.]{2,15} ?(?:taka|tk|টাকা)(?:ta|টা)? (?:[^\\s,;:]+ ){0,4}?(?:dh[uo]ka|book|record|entry|ঢ[ুো]কা|বুক|রেকর্ড|এন্ট্রি)\\S* (?:(?:korte|dite|করতে|দিতে) )?(?:cha|চা)',
)
/**
 * Fits just the words of wanting, which `hears` cuts out and passes on. WANTS_IN_BOOKS above tests
 * the question as a whole, with its amount.
 */
const WANTED = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:wants?|asks?|asked|wanted) to (?:book|record|enter|post)(?!\\p{L})|(?:dh[uo]ka|book|record|entry|ঢ[ুো]কা|বুক|রেকর্ড|এন্ট্রি)[\\p{L}\\p{M}]* (?:(?:korte|dite|করতে|দিতে) )?(?:cha|চা)[\\p{L}\\p{M}]*)',
)

/** "Ei mashe koto taka ashbe ar koto jabe", "how much will come in and go out this month?" */
const TO_COME_AND_GO = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:koto|কত)(?: (?:taka|টাকা))? (?:ash?be|jabe|আসবে|যাবে),? (?:ar|r|and|o|আর|ও|এবং) (?:koto|কত)(?: (?:taka|টাকা))? (?:ash?be|jabe|dite hobe|আসবে|যাবে|দিতে হবে)(?![\\p{L}\\p{M}])',
  '|^(?:how much|what)(?: money| cash)? (?:will|is going to|should|do we expect to) (?:come|go|be coming) (?:in|out) and (?:how much |what )?(?:will )?(?:go |come )?(?:out|in)(?!\\p{L})',
)

/**
 * Cases with an answer of their own leave the run early: what is still ahead, days before the
 * books, a whole side, an amount, the biggest one. What remains is a plain list. With days, it has
 * the sums of that period in its heading where all was read; without them, it shows at most nine
 * payments and no sum.
 */
const paid = skill({
  name: 'money_payments',
  title: 'Look what was paid and what came in',
  module: 'money',
  by: 'acc.drill.page',
  asked: [
    'Which payments did we make {when}?',
    'What did we pay {when}?',
    'Who did we pay {when}?',
    'How much money went out {when}?',
    'What money came in {when}?',
    'Who paid us {when}?',
    'Did we get any money {when}?',
    'How much came in {when}?',
    'How much cash came in {when}?',
    'Show the last payments',
    '{when} কত টাকা পেলাম?',
    '{when} কাকে কাকে টাকা দিয়েছি?',
    'Did any money come in {when}?',
    '{when} কে কে টাকা দিয়েছে?',
    '{when} ব্যাংক থেকে কত টাকা গেছে?',
    'ব্যাংক থেকে কত টাকা উঠেছে {when}?',
    'ব্যাংকে কত টাকা ঢুকেছে {when}?',
    'Who got money from us {when}?',
    '{when} কত টাকা দিলাম?',
    'Money received {when}',
    'How much money did we receive {when}?',
    'Payments {when}',
    'Find the payment of {amount}',
    'Payments over {amount} {when}',
    'How much did customers pay {when}?',
    'How much came in from customers {when}?',
    '{when} কাস্টমারদের কাছ থেকে কত টাকা পেয়েছি?',
    'How much did we pay suppliers {when}?',
    '{when} কাস্টমাররা কত টাকা দিয়েছে?',
    '{when} সাপ্লায়ারদের কত টাকা দিয়েছি?',
    '{when} সাপ্লায়াররা কত টাকা পেয়েছে?',
  ],
  // what was in it is another question
  hears(text) {
    if (asksOfEntry(text)) return undefined
    // The way is set by hand here, because “who paid last” holds “paid”, a word that `way` below
    // lists for money going out.
    if (PAID_LAST.test(text) || WHO_PAID.test(text) || WE_GOT.test(text)) return { way: 'came_in' }
    // A question about one amount is heard without a way, since the money may have gone either
    // direction. Without words of wanting, the object stays empty, which still differs from the
    // undefined of a question that isn’t heard.
    if (THAT_AMOUNT.test(text) || WANTS_IN_BOOKS.test(text)) {
      const [wanted] = WANTED.exec(text) ?? []
      return { ...(wanted && { wanted }) }
    }
    if (GOT_FROM_CUSTOMERS.test(text)) return { side: 'customers' }
    // In “Bkash merchant e aj koto taka asche?” the verb gives the direction and somePlace finds
    // the place. Without a place, the question isn’t settled here and the tests below go on.
    const { went } = MOVED_THERE.exec(text)?.groups ?? {}
    const [there] = (went && somePlace.form?.exec(text)) || []
    if (there) return { place: there, way: LEFT_IT.test(went ?? '') ? 'went out' : 'came into' }
    const [, way] = MOVED.exec(text) ?? []
    if (TO_COME_AND_GO.test(text)) return { ahead: text }
    // The pattern is built in NFKC form, so the text has to be brought to it as well. A letter
    // such as “য়” can be written as one code point or as two, and would be missed otherwise.
    const isBoth = IN_AND_OUT.test(text.normalize('NFKC'))
    // A place is looked for only beside words of moving money, so that a question that merely
    // mentions one isn’t taken for this.
    const [place] = ((way || isBoth) && somePlace.form?.exec(text)) || []
    // No way is set where both were asked for, and this is what makes the run tell both sums.
    if (isBoth) return { ...(place && { place }) }
    // “How much went out of petty cash?” gives “out of”, and so “went out”; “into” gives “came
    // into”. Words of moving without a place aren’t heard here.
    return place ? { place, way: /out|from/i.test(way ?? '') ? 'went out' : 'came into' } : undefined
  },
  takes: {
    amount: someNumber('how much one payment was, in taka'),
    limit: someLimit,
    when: daysOfMoney('the days; without it, the last payments'),
    way: oneOf('only one of both', {
      // not “in”, which also stands before days
      came_in: [
        'came into',
        'paid us',
        'receive',
        'received',
        'get',
        'pelam',
        'ashlo',
        'এলো',
        'dhukse',
        'dhuklo',
        'এসেছে',
        'পেলাম',
        'ঢুকেছে',
        'ঢুকলো',
      ],
      out: [
        'went out',
        'paid',
        'pay',
        'make',
        'made',
        'dilam',
        'disi',
        'diyechi',
        'gese',
        'gelo',
        'গেল',
        'দিলাম',
        'দিয়েছি',
        'গেছে',
      ],
    }),
    without: someForm('the customers or suppliers that are left out, such as “without Jamuna”', WITHOUT),
    side: someSide,
    place: somePlace,
    rank: oneOf('where they ask for the biggest one alone', {
      biggest: [
        'biggest',
        'largest',
        'highest',
        'sobcheye boro',
        'sobcheye beshi',
        'সবচেয়ে বড়',
        'সবচেয়ে বেশি',
      ],
    }),
    party: someName('one customer or supplier, by name', ['contacts']),
    ahead: someForm('only where they ask what will come in and go out, in their words', TO_COME_AND_GO),
    wanted: someForm('only where they ask what somebody wants to have in the books, in their words', WANTED),
  },
  next(text, { when, place, party, side, way }) {
    // Leaves `way` out, so that the run sums both directions: the heading for both is the one that
    // tells the difference between them.
    if (when && way && !party && !side && WHAT_IS_LEFT.test(text))
      return { skill: 'money_payments', values: { when, place } }
    // What is open is a debt and not a payment of some days, so no days go along. A party that was
    // named comes first. Otherwise the side decides which debts are meant, and the way does where
    // there is no side: money that came in leads to what is owed to the company.
    if (STILL_OPEN.test(text)) {
      if (party) return { skill: 'money_party', values: { party } }
      const isIn = side ? side === 'customers' : way === 'came_in'
      return { skill: isIn ? 'money_owed_to_us' : 'money_we_owe', values: {} }
    }
    // Asked before the plain “from whom?”, and answered by the biggest single payment of the same
    // days and place.
    if (way === 'came_in' && MOST_FROM_WHOM.test(text))
      return { skill: 'money_payments', values: { when, place, way, rank: 'biggest' } }
    if (FROM_WHOM.test(text)) return { skill: 'money_payments', values: { when, place, way: 'came_in' } }
    // After money that went out in some days, “on what?” is a question about costs. With a side, a
    // party or a place, the costs couldn’t be narrowed to it, so the same payments are listed
    // again. A place then also sets the way to out, whatever it was before.
    if (way !== 'came_in' && FOR_WHAT.test(text))
      return when && !side && !party && !place
        ? { skill: 'money_spent', values: { when } }
        : // each payment says what it was for
          { skill: 'money_payments', values: { when, place, way: place ? 'out' : way, side, party } }
    return otherWay(text, { when, place })
  },
  async run(
    work,
    { when, way, amount, limit: said, side, place: typed = '', party: named = '', rank, without, ahead },
  ) {
    if (ahead) return toComeAndGo(work, when)
    // A limit in words, such as “over 5,000”, wins over a bare amount. The amount is made a text
    // first, so that both are read by limitSaid.
    const limit = said || amount ? limitSaid(said || String(amount)) : undefined
    // what is still to be paid is in no ledger
    if (when && when.from >= work.today && when.to > work.today && !named && !limit)
      return way === 'came_in' || side === 'customers'
        ? owedToUs.run(work, { when })
        : weOwe.run(work, { when })
    const before = when && (await beforeBooks(work, when))
    // in December, the January that no book holds is the next
    if (before && when.again === 'year' && !named && !limit && !way) {
      // Both ends move by twelve months: if January 2026 lies before the books, what is asked
      // about is January 2027, and that can only be something still to pay. The cast is needed
      // because `map` gives a list of unknown length.
      const [from, to] = [when.from, when.to].map(day => monthsAfter(day, 12)) as [string, string]
      return weOwe.run(work, { when: { from, to, label: `in ${monthYear(from)}` } })
    }
    if (before) return before
    // An empty list of places further down means that no place was asked for. A place that isn’t
    // found therefore has to end the run here, or the answer would tell of all accounts under its
    // name.
    const places = typed ? await placesCalled(work, typed) : []
    if (typed && !places.length)
      return {
        text: `I can't find “${typed}” among the ${work.link('accounts', 'money.places')} of the books.`,
      }
    // What stands in `party` may be a word for a whole side. That is tried before the contacts,
    // and only what is neither goes to the search in entries.
    const all = sideCalled(named)
    const party = named && !all ? await partyMeant(work, named) : undefined
    if (named && !all && !party) return entriesNaming(work, named)
    const bySide = party ? undefined : (side ?? all)
    // A limit and the biggest one are judged payment by payment, which is done below, so they skip
    // the sums by side. Without days, a side is summed for this month.
    if (bySide && !limit && !rank) return sidePaid(work, bySide, when ?? thisMonth(work), { places, without })
    // a payment names them on its other side
    const { lines: read, count } = party
      ? await payments(work, when, { party: party.id, sign: -1 })
      : await payments(work, when, { accounts: CASH_ACCOUNTS, sign: 1 }, places)
    // Read from the party’s side with the sign turned or from the cash accounts as they are, money
    // that went out is negative both times. byEntry may give fewer items than were read, so
    // whether all was read has to be judged by `read` and not by `lines`.
    const lines = party ? byEntry(read) : read
    const isWhole = count === read.length
    const toward = way ? { came_in: 'from', out: 'to' }[way] : 'with'
    const of = party ? ` ${toward} ${party.name}` : through(places)
    if (limit) {
      // Amounts are in poisha and limits in taka, so 2,375,000 is tested as 23,750, without its
      // sign. The way counts only beside a limit in words: a bare amount is looked for in both
      // directions.
      const same = lines.filter(({ value_p }) => {
        if (said && way && value_p < 0 !== (way === 'out')) return false
        return limit.holds(Math.abs(value_p) / 100)
      })
      // Where the reading stopped early, the answer can only deny the payment for the lines that
      // were read, and it says how many.
      const where = isWhole ? 'the books' : `the last ${lines.length} payments`
      const toSort = party ? [] : await linesOnStatement(work, limit, when)
      const asked = party ? [] : await askedForBooks(work, limit, when)
      // That no payment was found is said only where nobody asked to have such an amount booked
      // either. Lines still to sort don’t replace that sentence but follow it.
      return {
        text: [
          ...(same.length
            ? paymentLines(work, same, same.length)
            : asked.length
              ? []
              : [`I find no payment of ${limit.text} in ${where}${when ? ` ${when.label}` : ''}.`]),
          ...asked,
          ...toSort,
        ].join('\n'),
        isWritten: true,
      }
    }
    // The biggest of a part needn’t be the biggest of all, so an incomplete reading goes on to the
    // plain list.
    if (rank && isWhole) return biggestOf(work, lines, way, when ? ` ${when.label}` : '')
    const theirs = lines.filter(({ value_p }) => !way || value_p < 0 === (way === 'out'))
    // of many, only the newest are read: that none is among them doesn't say that there is none
    const asked = theirs.length || isWhole ? theirs : lines
    const shown = when ? asked : asked.slice(0, 3 * FEW)
    if (!shown.length)
      return {
        text: `No ${way === 'came_in' ? 'money that came in' : 'payment'} is recorded${when ? ` ${when.label}` : ''}${of}.`,
      }
    // This `way` hides the one that was asked for, as the heading for both directions needs each
    // sum. Zero comes out where nothing went that way.
    const sumOf = (way: 'in' | 'out') => {
      const theirs = shown.filter(({ value_p }) => value_p < 0 === (way === 'out'))
      return poisha(Math.abs(totalOf(theirs, ({ value_p }) => value_p)))
    }
    const boldSum = (way: 'in' | 'out') => `**${taka(sumOf(way))}**`
    // Worked out last because it needs `shown`. Its sums are right for the period only if every
    // line was read; otherwise the heading just names the list.
    const total = () => {
      if (!when || !isWhole) return `**${when ? `Payments ${when.label}` : 'The last payments'}${of}:**`
      if (!way) {
        // If 5,000 came in and 3,000 went out, 2,000 is left, and the sentence ends in “৳2,000
        // less than came in”. A negative rest gives “more”, and a rest of zero “as much as came
        // in”.
        const left = poisha(sumOf('in') - sumOf('out'))
        const apart = taka(poisha(Math.abs(left)))
        return `${boldSum('in')} came in and ${boldSum('out')} went out ${when.label}${of}, ${left ? `**${apart}** ${left > 0 ? 'less' : 'more'} than` : 'as much as'} came in:`
      }
      const isOut = way === 'out'
      // what went into the cash box was paid to nobody
      if (places.length && !party)
        return `${boldSum(isOut ? 'out' : 'in')} ${isOut ? 'went out of' : 'came into'} ${namesOf(places)} ${when.label}:`
      return `The company ${isOut ? `paid ${boldSum('out')}` : `got ${boldSum('in')}`} ${when.label}${of}:`
    }
    // Figures are given for one party in days that were read whole. A direction that was filtered
    // away is null, because 0 would claim that nothing was paid that way. For a period,
    // paymentLines again gets the full number, with the lines that weren’t read.
    return {
      text: [
        ...(party && places.length ? [`I can't take “${typed}” into account here:`] : []),
        ...(without ? [`I can't take “${without}” into account here:`] : []),
        total(),
        ...paymentLines(work, shown, when ? shown.length + count - read.length : shown.length),
      ].join('\n'),
      found: plural(shown.length, 'payment'),
      ...(party && { parties: [party.name] }),
      ...(party &&
        when &&
        isWhole && {
          figures: {
            paidToThem: way === 'came_in' ? null : inPoisha(sumOf('out')),
            paidByThem: way === 'out' ? null : inPoisha(sumOf('in')),
          },
        }),
      isWritten: true,
    }
  },
})

/** "The last 3 payments we got" */
const WE_GOT = /\bpayments? (?:that )?(?:we|i) (?:have |has |just )?(?:got|get|received?)(?!\p{L})/iu

/** "What was the 23,750 on 20 December for?", "did the 35,00,000 from Nordic arrive?", "২৩৭৫০ টাকা কিসের খরচ ছিল" */
const THAT_AMOUNT = writtenSo(
  "^(?:what(?:[’']?s| is| was| were| are)?|who(?: got| paid)?|did|has) (?:the|this|that) (?:payment of )?(?:৳|tk\\.? ?|bdt )?",
  '(?!(?:19|20)\\d\\d )\\d[\\d,.]{2,15}(?: ?(?:taka|tk|k|lakh))?(?! ?(?:pieces?|pcs|sets?|people|shirts?|days?|hours?|mins?|minutes?)(?!\\p{L}))(?= )',
  '|^(?:(?:ei|oi|sei|এই|ওই|সেই) )?[\\d০-৯][\\d০-৯,.]{2,15} ?(?:(?:taka|tk|টাকা)(?:r|ta|র|টা)?|er|এর|ের) ?(?:ta |টা )?(?:ki[sz]h?er|কিসের|কীসের)(?![\\p{L}\\p{M}])',
)

/** "Who paid last?" pays the company; whom it paid itself is another question. */
const PAID_LAST =
  /^who (?:all )?(?:has )?paid (?:us )?(?:last|latest|most recently|(?:the )?most(?: money)?(?: (?:in|this|last) [\p{L}\d ]+)?)[^\p{L}]*$|^(?:ke|kara|কে|কারা) (?:sh?obar )?(?:sh?esh?e?|শেষে?|সবার শেষে) (?:taka|payment|টাকা|পেমেন্ট) (?:dise|diyechh?e|dilo|দিয়েছে|দিছে|দিল)[^\p{L}\p{M}]*$/iu

/** "গত মাসে কে কে টাকা দিয়েছে": whom the company paid is asked with “kake” */
const WHO_PAID = new RegExp(
  '(?:^|\\s)(?:ke|kara|কে|কারা)(?: (?:ke|kara|কে|কারা))? (?:taka|payment|টাকা|পেমেন্ট) (?:dise|diyechh?e|dilo|দিয়েছে|দিছে|দিল)[^\\p{L}\\p{M}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "How much went out of petty cash?" */
const MOVED =
  /^(?:how much|(?:was|is) there(?: any)?)(?: money| cash)? (?:came|went|(?:was )?(?:paid|put|taken)|did we (?:take|put|pay)) (in(?:to)?|out(?: of)?|from) /i

async function toComeAndGo(work: Work, when?: Days) {
  // Neither answer needs the other, so they are fetched side by side. If one of them throws,
  // Promise.all passes that on and no half answer is given.
  const [owed, owing] = await Promise.all([owedToUs.run(work, { when }), weOwe.run(work, { when })])
  return {
    text: `**To come in:** ${owed.text}\n\n**To go out:** ${owing.text}`,
    isWritten: true as const,
  }
}

/** "Bkash merchant e aj koto taka asche?", "ব্যাংক থেকে কাল কত টাকা গেছে?": no balance */
const MOVED_THERE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:koto|কত)(?: (?:taka|tk|টাকা))? (?<went>(?:as(?:ch?h?|s)|ashch?h?|e[sh]+e(?:s|ch?h?)|dhuk(?:e?chh?|s)|g[ei]y?e?(?:s|chh?))e|ashlo|dhuklo|gelo|(?:joma|জমা) (?:ho|হ)[\\p{L}\\p{M}]+|এসেছে|আসছে|আসলো?|ঢুকে?ছে|ঢুকলো?|গেছে|গেলো?)(?![\\p{L}\\p{M}])',
)
/**
 * The words for leaving that MOVED_THERE can catch begin with this letter in both scripts, and
 * those for arriving don’t. A word added there has to keep to that, or the direction turns round.
 */
const LEFT_IT = /^(?:g|গ)/iu

/**
 * Like CAME and WENT, this is a row of alternatives without brackets. A pattern built from it has
 * to put it in a group, or its `|` would split the whole pattern.
 */
const MONEY = 'how much|what|money|cash|taka|koto|কত|টাকা'
/**
 * Takes the space behind each word too, so that what follows starts right at the next word. In
 * “how much money did we pay out”, MONEY takes “how much”, this takes “money did we ” and WENT
 * takes “pay out”.
 */
const FILLS = `(?:(?:${MONEY}|did|do|have|has|we|was|were|is|amra|আমরা) )*`
/**
 * CAME and WENT serve both the question about the two sums, in either order, and the short
 * follow-ups. A word added here is therefore heard in both.
 */
const CAME =
  '(?:(?:c[ao]me|coming) )?in(?:to)?|received?|get|got|joma|জমা|[ae]s[hs]?(?:ch?h?|s)?e(?:chh?e)?|[ae]s?h?lo|dhuk(?:lo|s[ei]|echh?e)|pelam|peyechh?i|(?:এসে|আস)ছে|এলো?|আসলো?|ঢুকে?ছে|ঢুকলো?|pailam|paisi|পেলাম|পেয়েছি|পাইলাম|পাইছি'
const WENT =
  '(?:(?:went|gone?|going|taken|moved) )?out|withdrawn|(?:paid|pay)(?: out)?|spen[dt]|g[ei]s?(?:ch?h?|s)e|gelo|dilam|d[ei]yechh?i|disi|khoroch|গে(?:ছে|লো?)|গিয়েছে|দিলাম|দিয়েছি|খরচ'
/**
 * "How much came in and went out in December?", "কত টাকা এসেছে আর কত গেছে": both sums, in one answer. What follows may be a time or
 * a place, and nobody whom it came from.
 */
const IN_AND_OUT = new RegExp(
  `^(?:\\S+ ){0,4}?(?=(?:${MONEY}) )${FILLS}(?:${[
    [CAME, WENT],
    [WENT, CAME],
  ]
    .map(
      ([first, second]) =>
        `(?:${first})(?: hoi?s[ei]| hoyechh?e| হয়েছে)?,? (?:and|or|vs\\.?|ar|r|ebong|আর|এবং|ও) ${FILLS}(?:${second})`,
    )
    .join('|')})(?![\\p{L}\\p{M}])(?!.* (?:from|to|by|for) (?!\\d))`.normalize('NFKC'),
  'iu',
)

const AND = '(?:(?:and|so|ar|আর),? )?'
/** "How much money came in in December?", "and went out?", "what is left?": of that money, and no debts */
const WHAT_IS_LEFT = writtenSo(
  `^${AND}(?:(?:how much|what)(?: money)?(?:['’]?s| is| was) left(?: over)?|(?:koto|কত) (?:thak|roil|থাক|রইল)[\\p{L}\\p{M}]*)[^\\p{L}\\p{M}\\p{N}]*$`,
)
/** "And how much did we pay out?", "ar koto dilam?": nobody is named, so it is all */
const [ONLY_OUT, ONLY_IN] = [WENT, CAME].map(
  way => new RegExp(`^${AND}(?:${MONEY}) ${FILLS}(?:${way})[^\\p{L}\\p{N}]*$`.normalize('NFKC'), 'iu'),
) as [RegExp, RegExp]
/**
 * “Ar koto dilam?” gives `out`, and the values from before are kept, with the new way written over
 * the old one. The result is undefined where neither pattern fits, so a caller can return it as it
 * is.
 */
export function otherWay(text: string, before: Next['values']): Next | undefined {
  const way = ONLY_OUT.test(text) ? 'out' : ONLY_IN.test(text) ? 'came_in' : undefined
  return way && { skill: 'money_payments', values: { ...before, way } }
}

/** "Customer der kach theke koto pailam": what came is no longer owed */
const GOT_FROM_CUSTOMERS = new RegExp(
  '(?:customer|buyer|কাস্টমার|বায়ার|ক্রেতা)(?:ra| ?der|দের|ের)? (?:kach|কাছ) ?(?:theke|থেকে) (?:\\S+ ){0,5}(?:pelam|pailam|peyechh?i|paisi|পেলাম|পাইলাম|পেয়েছি|পাইছি)[^\\p{L}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "How much came in?", "kar theke": each payment names them */
const WHOM =
  '(?:from (?:whom?|which (?:customers?|buyers?))|who from|(?:kar|kader|কার|কাদের) (?:(?:kach|কাছ) ?(?:e |ে )?)?(?:theke|থেকে))'
/**
 * Fits only where nothing else is said. “From whom most?” has a word too many for it and is left
 * to the next pattern.
 */
const FROM_WHOM = writtenSo(`^${AND}${WHOM}[^\\p{L}\\p{N}]*$`)
const MOST_FROM_WHOM = writtenSo(
  `^${AND}(?:${WHOM} (?:the )?(?:(?:sh?obch[ea]y?e|সবচেয়ে) )?(?:most|besh?i|বেশি)(?: (?:taka|money|টাকা))?`,
  '|who (?:paid|gave|sent)(?: us)? (?:the )?most|(?:(?:sh?obch[ea]y?e|সবচেয়ে) )?(?:(?:besh?i|বেশি) (?:ke|কে)|(?:ke|কে) (?:(?:sh?obch[ea]y?e|সবচেয়ে) )?(?:besh?i|বেশি)) (?:(?:taka|টাকা) )?(?:dis|diy|dil|দি)[\\p{L}\\p{M}]*)[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "Ar koto baki?" */
const STILL_OPEN = new RegExp(
  `^${AND}(?:(?:total|mot|মোট) )?(?:(?:how much|what|koto|কত)(?: money| taka| টাকা)? )(?:(?:is|are|still|ekhono|এখনও|এখনো) )*(?:left|open|due|unpaid|outstanding|baki|বাকি)(?: (?:ache|achhe|আছে))?[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Both skills end here for a whole side. `of` can narrow it to places and leave some names out; by
 * default it does neither.
 */
async function sidePaid(
  work: Work,
  side: Side,
  when: Days,
  of: Parameters<typeof paidBySide>[3] = {},
): Promise<Found> {
  // Needed here as well, because the first skill comes here before its own test, and the second
  // may pass this month without having tested it.
  const before = await beforeBooks(work, when)
  if (before) return before
  const { text, total, lines } = await paidBySide(work, side, when, of)
  return {
    text: [
      `${text}${lines.length ? ':' : '.'}`,
      ...paymentLines(work, lines),
      ...(side === 'suppliers' && total ? ['What was paid without a supplier’s name isn’t in it.'] : []),
    ].join('\n'),
    ...(total && { found: total }),
    isWritten: true,
  }
}

/**
 * How many payments of one contact are shown without days. The list of everybody’s payments shows
 * three times as many.
 */
const FEW = 3

/** "What was the biggest payment in December?": what was paid, and what came in */
function biggestOf(
  work: Work,
  lines: DrillPage['lines'],
  way: 'came_in' | 'out' | undefined,
  days: string,
): Found {
  // `most` becomes the biggest payment that came in and `least` the biggest that went out, each as
  // a list of one or none. Sizes are compared without the sign, as the biggest payment out is the
  // most negative one.
  const [most, least] = [true, false].map(isIn =>
    lines
      .filter(({ value_p }) => value_p > 0 === isIn)
      .toSorted((one, other) => Math.abs(other.value_p) - Math.abs(one.value_p))
      .slice(0, 1),
  )
  // With a way, the other direction is dropped. Without one, both are told, money out first, and
  // the heading then says “each way”.
  const told = [...(way === 'came_in' ? [] : (least ?? [])), ...(way === 'out' ? [] : (most ?? []))]
  return {
    text: told.length
      ? [`The biggest${told.length > 1 ? ' each way' : ''}${days}:`, ...paymentLines(work, told)].join('\n')
      : `No payment is recorded${days}.`,
    isWritten: true,
  }
}

async function advancesTo(work: Work, { id, name }: Party) {
  const days = { from: '2000-01-01', to: work.today, label: '' }
  // Looks at the one account of advances, for this contact, from the start to today. The total is
  // the one that comes with the answer and isn’t added up from the lines.
  const of = { accounts: [ADVANCES], party: id, sign: 1 as const, hwm: Number.MAX_SAFE_INTEGER }
  const { lines, total_p } = await work.ask('acc.drill.page', { ...days, ...of }, null)
  // An advance is judged by whether there are lines, not by the total.
  if (!lines.length) return [`No advance or deposit to ${name} is recorded.`]
  return [
    `**${taka(total_p)}** of advances and deposits to ${name} is open:`,
    ...pointsOf(
      lines,
      ({ journal_id, entry_date, text, value_p }) =>
        `${shortDate(entry_date)}, ${work.link(text || 'Entry', 'money.entry', { id: journal_id })}: ${taka(value_p)}`,
      work.link('the ledger', 'money.reports', { kind: 'gl' }),
    ),
  ]
}

/** Whoever is no contact may still be named in a bank line. */
async function entriesNaming(work: Work, words: string): Promise<Found> {
  const entries = await entriesCalled(work, words)
  // The costs are named as well, because this is reached only after the words weren’t found as a
  // contact.
  const nobody = notFound(work, words, 'the costs and ')
  if (!entries.length) return { text: nobody }
  return { text: [`${nobody} These entries hold that:`, ...entries].join('\n'), isWritten: true }
}

/**
 * `costs` is set right before “the Contacts”, so a text passed in has to end in a space.
 */
const notFound = (work: Work, name: string, costs = '') =>
  `I can't find “${name}” among ${costs}the ${work.link('Contacts', 'money.owed', { tab: 'contacts' })} in Money.`

// the first tells how a contact stands, where nothing else is asked
export const partySkills = [party, paid]
