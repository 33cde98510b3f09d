/*
 * Tells what the products cost: one that was named, several that fit the words equally well, or
 * the whole list. The forms at the end find the product in the question, run reads the prices from
 * the settings of Leads, and productsCalled narrows them down. How many products are left decides
 * between a single sentence and a list.
 */
import { BILLINGS, type Product } from '../../../model/leads/products'
import { formatTaka } from '../../../model/money-text'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { skill, someText, type Work } from '../../kernel/skill'

/** Also for sellers, who can't open the page on which they are changed. */
export const pricesSkill = skill({
  name: 'leads_prices',
  title: 'Look what we sell for how much',
  module: 'leads',
  by: 'leads.settings.get',
  asked: [
    'What are our prices?',
    'What are our rates?',
    'What do we charge?',
    'Which products do we sell?',
    'আমাদের পণ্যের দাম কত?',
  ],
  hears: text => {
    const { product } = PRICES.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
    return product ? { product } : undefined
  },
  takes: { product: someText('the product, in their words; without it, all of them') },
  async run(work, { product }) {
    const { products, vatRate } = await work.ask('leads.settings.get')
    const page = 'Products and prices'
    if (!products.length) return { text: `No prices are kept yet: an owner enters them under ${page}.` }
    const meant = product ? productsCalled(work, products, product) : products
    const before = vatRate ? `, before VAT of ${vatRate}%` : ''
    // A price of null means that none was set, which is not the same as a price of 0: that one is
    // formatted as money. The way of billing is told only for products that aren't paid once.
    const priceOf = ({ price, billing }: Product) =>
      `${price === null ? 'no price set' : `**${formatTaka(price)}**`}${billing === 'once' ? '' : `, ${BILLINGS[billing].toLowerCase()}`}`
    // An empty result is possible only where a product was named and nothing matched, since an
    // empty price list has returned above. The answer then says so and shows all products instead.
    const [only, ...others] = meant
    if (only && !others.length)
      return { text: `Our price for “${only.name}”: ${priceOf(only)}${before}.`, isWritten: true }
    return {
      text: [
        ...(only ? [] : [`“${product}” is none of the products that we have a price for.`]),
        `Our prices${before}:`,
        ...pointsOf(only ? meant : products, one => `${one.name}: ${priceOf(one)}`, page),
      ].join('\n'),
      isWritten: true,
    }
  },
})

/** "100 polos" and "স্কুল ইউনিফর্ম" are called by some of their words: those that share the most with it. */
function productsCalled(work: Work, products: Product[], typed: string) {
  // Splitting at whatever isn't a letter or a mark drops digits, and marks are kept so that Bangla
  // vowel signs don't cut a word in two. "100 polos" leaves just "polos".
  const words = typed.split(/[^\p{L}\p{M}]+/u).filter(word => word.length > 2 && !OF_NUMBERS.test(word))
  // Each word is looked for on its own in the product's name, without a final s: "polos" is tried
  // as "polo".
  const shared = products.map(product => ({
    product,
    many: words.filter(word => work.called([product], ({ name }) => name, word.replace(/s$/i, '')).length)
      .length,
  }))
  const most = Math.max(...shared.map(({ many }) => many))
  // Products that tie are all kept. Without the check for zero, a text that shares no word with
  // any product would match every one of them, as all would tie at 0.
  return most ? shared.flatMap(({ product, many }) => (many === most ? product : [])) : []
}

const OF_NUMBERS = writtenSo('^(?:pieces?|pcs|sets?|one|each|the|our|পিস|সেট)$')

const WHAT = '(?<product>[^,;?]{3,60}?)'
/** What one share is worth stands in the register of members, and what money is worth nowhere. */
const OF_MONEY = '(?!.*(?:share|dollar|euro|gold|শেয়ার|ডলার|সোনা))'
/**
 * The forms are tried in order and the first that fits wins, so each must name its group
 * "product". "How much do we charge for the polo?" fits the second and gives "polo".
 */
const PRICES = [
  `^${OF_MONEY}(?:(?:what(?:['’]?s| is| are)|tell me|give me) )?(?:our |the )?(?:selling )?(?:prices?|rates?) (?:of|for) (?:our |the |an? )?${WHAT}[\\s?.!]*$`,
  `^(?:what|how much) do we (?:charge|ask|take) for (?:our |the |an? )?${WHAT}[\\s?.!]*$`,
  `^how much do we sell (?:our |the |an? )?${WHAT} for[\\s?.!]*$`,
  `^${OF_MONEY}(?:(?:amader|আমাদের) )?${WHAT} ?(?:er|r|এর|ের|র) (?:dam|price|rate|দাম|রেট|প্রাইস) ?(?:ta|টা)? (?:koto|কত)(?: (?:ekhon|akhon|এখন))?[^\\p{L}\\p{M}]*$`,
  `^[\\d০-৯]+ ?(?:ta|ti|pieces?|pcs|pis|sets?|টা|টি|পিস|সেট) ${WHAT} (?:koto|কত) ?(?:tk|taka|টাকা)[^\\p{L}\\p{M}]*$`,
].map(form => writtenSo(form))
