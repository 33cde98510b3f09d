/*
 * Answers what percentage of tax to keep back from a payment, and what VAT the company's sales
 * bear. `run` picks one of four replies from the values it was given: VAT on bills, the tax for
 * one kind of payment, a list for every kind, or the rates that the books go by. The percentages
 * for payments come from `supplierPayment`, reckoned for a firm and for a person, while VAT comes
 * from the company's settings. Settings that the asker can't open leave their sentence out.
 */
import {
  PAYMENT_KINDS,
  type PaymentKind,
  supplierPayment,
} from '../../../model/compliance/calculators/withholding'
import { TAX_RULES, taxRuleValue } from '../../../model/money/tax-rules'
import { usualVatOn } from '../../../model/money/vat'
import { formatTaka } from '../../../model/money-text'
import { lowerFirst } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { skill, someForm, someNumber, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** What people call what is paid for; of several that fit, the first. */
const KINDS_CALLED: [PaymentKind, string][] = [
  [
    'transp',
    'transport|trucks?|pickup|courier|couriers|delivery|carr(?:ying|iage)|cargo|freight|shipping|catering|events?|gari(?:r)?|ট্রান্সপোর্ট|পরিবহন|ট্রাক|কুরিয়ার|ডেলিভারি|গাড়ি(?:র)?',
  ],
  ['ads', 'advertis(?:ing|ements?)|ads?|marketing|boosting|বিজ্ঞাপন|মার্কেটিং'],
  ['rent', 'rent|landlord|bhara|vara|bari ?wala|barir malik|ভাড়া|বাড়িওয়ালা'],
  [
    'tech',
    'professional|technical|consult(?:ants?|ing|ancy)|lawyers?|legal|audit(?:ors?)?|advis[eo]rs?|উকিল|অডিট',
  ],
  ['inet', 'internet|hosting|vps|broadband|ইন্টারনেট'],
  ['art', 'artists?|performers?|singers?|শিল্পী'],
  [
    's89',
    'suppliers?|vendors?|contractors?|goods|materials?|yarn|fabric|printing|maal|সাপ্লায়ার|ঠিকাদার|মাল|সুতা|কাপড়',
  ],
  ['oth', 'services?|cleaning|security|repairs?|maintenance|সার্ভিস|সেবা'],
]
/**
 * Case endings that may follow a word, so that “bharar” is still “bhara”. `FOR_WHAT` and
 * `isCalled` share it, so that both take the same forms of a word.
 */
const ENDING = '(?:er|r|ের|র|এর)?'
/**
 * Finds the words for any kind, without telling which; `isCalled` settles that later. A word added
 * to `KINDS_CALLED` serves both.
 */
const FOR_WHAT = writtenSo(
  `(?<![\\p{L}\\p{M}])(?:${KINDS_CALLED.map(([, words]) => words).join('|')})${ENDING}(?![\\p{L}\\p{M}])`,
)
/** "What percent do customers cut from our bills?" asks for what others keep */
const KEPT_BY_OTHERS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:customers?|buyers?|amader (?:sales|bikrir|bill)|কাস্টমার|বায়ার|ক্রেতা)(?![\\p{L}\\p{M}])',
)
/**
 * The open end after “kat” takes in “katbo” and “katte” alike. In `run`, a match keeps a question
 * that also names VAT on the side of tax to keep back.
 */
const KEPT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:tds|cut|deduct|withhold|keep|kat[\\p{L}]*|টিডিএস|উৎসে|কাট[\\p{L}\\p{M}]*|কেটে)(?![\\p{L}\\p{M}])',
)

/**
 * The lookbehind keeps the “vat” inside “private” from counting.
 */
const VAT = writtenSo('(?<![\\p{L}\\p{M}])(?:vat|ভ্যাট|মূসক)(?:er|ের)?(?![\\p{L}\\p{M}])')

export const taxRates = skill({
  name: 'money_tax_rates',
  title: 'Look up the rates of tax and VAT',
  module: 'money',
  by: 'acc.overview.get',
  asked: [
    'What is the VAT rate?',
    'How many percent VAT do we charge?',
    'What percent of tax do we cut from suppliers?',
    'Which TDS rate goes for services?',
    'ভ্যাট কত শতাংশ?',
    'সাপ্লায়ারের বিল থেকে কত শতাংশ টিডিএস কাটতে হয়?',
    'How much TDS do I cut from a transport bill of {amount}?',
    'How much tax do I have to keep back from a bill of {amount}?',
    '{amount} টাকার বিল থেকে কত টিডিএস কাটব?',
  ],
  takes: {
    paid: someForm(
      'what is paid for, where they ask how much tax to keep back from it, such as “transport” or “rent”',
      FOR_WHAT,
    ),
    amount: someNumber('how much the bill is, where they name it'),
    others: someForm('only where they ask what customers keep back from us, in their words', KEPT_BY_OTHERS),
    kept: someForm('only where they ask what is to be kept back, in their words', KEPT),
    vat: someForm('only where they ask for the rate of VAT, in their words', VAT),
  },
  async run(work, { paid = '', amount, others, kept, vat }) {
    // A courier with VAT asks what the bill bears, but once “cut” or “TDS” is said too, the
    // question is about tax to keep back and goes on to the kinds below.
    if (vat && paid && !kept && !others) return { text: await vatOnBills(work, amount) }
    // The order of the list decides: “catering services” fits both `transp` and `oth`, and gives
    // `transp`. What customers keep back never gets a kind, and the empty list then leaves `kind`
    // undefined.
    const [kind] = (!others && KINDS_CALLED.find(([, words]) => isCalled(paid, words))) || []
    if (kind) return { text: keptFrom(kind, amount) }
    const rates = !others && (kept || amount) ? ratesOfPayments(amount) : await ratesOfBooks(work)
    return { text: rates.join('\n') }
  },
})

/** A supplier's own VAT goes by their service, and nobody keeps such a list here. */
async function vatOnBills(work: Work, amount?: number) {
  const options = await whereOpen(work.ask('acc.entry.options'))
  // The setting counts hundredths of a percent, so 1500 becomes 15. It is asked for with today's
  // date.
  const rate = options && usualVatOn(options.usual_vat, work.today) / 100
  // At 15%, a bill of 20,000 gives 3,000. Without an amount, or at a rate of 0, this part stays
  // empty, though a rate of 0% is still told.
  const onAmount = rate && amount ? `, ${formatTaka((amount * rate) / 100)} on ${formatTaka(amount)}` : ''
  return [
    ...(rate === undefined ? [] : [`The company’s own sales bear **${rate}%** of VAT${onAmount}.`]),
    'What a supplier adds goes by what they sell, and stands on their bill: those rates aren’t kept here.',
  ].join(' ')
}

/**
 * Looks for the words anywhere in what was said, but only as whole words: “current” holds no
 * “rent”.
 */
const isCalled = (said: string, words: string) =>
  writtenSo(`(?<![\\p{L}\\p{M}])(?:${words})${ENDING}(?![\\p{L}\\p{M}])`).test(said)

/** From a firm, and from a person: a lawyer of their own pays more. */
const taxOn = (kind: PaymentKind, amount = 0, hasProof = true) =>
  [false, true].map(isIndividual =>
    supplierPayment({ kind, amount, hasProof, isIndividual, vds: 0, addsTax: false }),
  ) as [Kept, Kept]
/**
 * `taxOn` gives two of these, the firm's first and then the person's. Both callers unpack them in
 * that order, so it must not change.
 */
type Kept = ReturnType<typeof supplierPayment>

/** Half as much again goes for whoever shows no proof of their tax return. */
function keptFrom(kind: PaymentKind, amount?: number) {
  // Without an amount it is reckoned on 0. Only the rate is shown then, never the tax.
  const [usual, ofPerson] = taxOn(kind, amount)
  const [more, moreOfPerson] = taxOn(kind, amount, false)
  const told = ({ rate, tds }: Kept) => `${rate}%${amount ? `: ${formatTaka(tds)}` : ''}`
  // Where a person pays the same rate as a firm, the sentences about persons are left out.
  const isByWho = ofPerson.rate !== usual.rate
  const of = lowerFirst(PAYMENT_KINDS[kind].label)
  return [
    amount
      ? `Keep back **${formatTaka(usual.tds)}** of tax from ${formatTaka(amount)}, which is ${usual.rate}% (${of}), reckoned before VAT.`
      : `Keep back **${usual.rate}%** of tax (${of}), reckoned before VAT.`,
    ...(isByWho ? [`That goes for a firm. From a person it is **${told(ofPerson)}**.`] : []),
    `Without proof of their tax return it is ${told(more)}${isByWho ? `, and from a person ${told(moreOfPerson)}` : ''}.`,
    'It is paid to the government by the 14th of the next month.',
  ].join(' ')
}

const ratesOfPayments = (amount?: number) => [
  'Tax to keep back from what the company pays, before VAT (half as much again without proof of a tax return):',
  ...(Object.keys(PAYMENT_KINDS) as PaymentKind[]).map(kind => {
    // Only the rates with proof are listed, as the heading already tells what lacking it adds.
    const [usual, ofPerson] = taxOn(kind, amount)
    const told = ({ rate, tds }: Kept) => `**${rate}%**${amount ? `, ${formatTaka(tds)}` : ''}`
    const person = ofPerson.rate === usual.rate ? '' : ` from a firm; ${told(ofPerson)} from a person`
    return `- ${PAYMENT_KINDS[kind].label}: ${told(usual)}${person}`
  }),
]

/** Whoever may not open the rules still knows the VAT that an invoice has. */
async function ratesOfBooks(work: Work) {
  const rules = await whereOpen(work.ask('acc.taxrules.list'))
  // Only rules with the unit `bp` are listed, since the others aren't percentages.
  if (rules)
    return [
      `The rates that the books go by, in ${work.link('VAT and tax', 'money.tax')}:`,
      ...rules.items
        .filter(({ key }) => TAX_RULES[key].unit === 'bp')
        .map(({ key, now }) => `- ${TAX_RULES[key].label}: **${taxRuleValue(key, now.setting)}**`),
      BY_WHAT_IS_PAID,
    ]
  // Reached when the rules gave nothing. If the options give nothing either, the closing hint is
  // the whole reply.
  const options = await whereOpen(work.ask('acc.entry.options'))
  return [
    ...(options ? [`VAT on sales: **${usualVatOn(options.usual_vat, work.today) / 100}%**.`] : []),
    BY_WHAT_IS_PAID,
  ]
}

/**
 * The question quoted here has to work when typed: “rent” and “TDS” lead `run` to `keptFrom`.
 */
const BY_WHAT_IS_PAID =
  'What is kept back from a bill goes by what is paid for: ask “How much TDS do I cut from the rent?”'
