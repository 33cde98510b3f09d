/**
 * "Kader taka dewa baki" and "kader kache taka baki" have nearly the same words, and mean the opposite: who gives and who gets
 * stands in the verb and in the endings.
 */
export function owedWay(text: string): 'by us' | 'to us' | undefined {
  const said = text.normalize('NFKC')
  if (OF_ONE_SORT.test(said)) return undefined
  if (BY_US.some(form => form.test(said))) return 'by us'
  return TO_US.some(form => form.test(said)) ? 'to us' : undefined
}

const form = (source: string) =>
  new RegExp(`(?<![\\p{L}\\p{M}])${source}(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu')

/** Those have an answer of their own, and customers only ever pay us. */
const OF_ONE_SORT =
  /supplier|customer|buy|bought|loan|commission|salar|wage|bonus|beton|tax|vat|সাপ্লায়ার|কাস্টমার|বায়ার|ক্রেতা|লোন|কমিশন|বেতন|বোনাস|ভ্যাট/iu

const WHOM = '(?:ka(?:r|re|ke|der|derke)|কা(?:র|রে|কে|দের|দেরকে))'
const WHO = '(?:ke|kara|কে|কারা)'
const MONEY = '(?:taka|tk|poysa|payment|bill|টাকা|পয়সা|পেমেন্ট|বিল)'
const FROM_US = '(?:amader|আমাদের) (?:kache|kach theke|theke|কাছে|কাছ থেকে|থেকে)'
const GETS = '(?:pabe|pay|paben|pan|পাবে|পায়|পাবেন|পান)'

/** In a question; in a long text, each “ke” would be followed to its end */
const MORE = '(?:.{0,80} )?'

const BY_US = [
  form(
    `${WHOM} ${MORE}(?<!(?:amader|আমাদের) )${MONEY} ${MORE}(?:d[ei]y?[ao]?w?a|dite|dea|দেওয়া|দেয়া|দিতে) (?:ekhono |এখনও |এখনো )?(?:baki|hobe|lagbe|hoy ?(?:nai|ni)|বাকি|হবে|লাগবে|হয় ?(?:নাই|নি))`,
  ),
  form(`${WHOM} ${MORE}${MONEY} (?:d[ie]bo|d[ei]i ?(?:nai|ni)|(?:দে|দি)বো?|(?:দেই|দিই) ?(?:নাই|নি))`),
  form(`${WHOM} (?:kache|কাছে) ${MORE}(?:dena|rini|dhari|দেনা|ঋণী|ধারি)(?! (?:pawna|পাওনা))`),
  form(`${WHO} ${MORE}${FROM_US} ${MORE}${GETS}`),
  form(`${FROM_US} ${MORE}${WHO} ${MORE}${GETS}`),
  // what accountants call it
  form('(?:accounts? payables?|payables|creditors)'),
  form('who(?:m|se)?\\b.* (?:owed .*by us|are we (?:still |yet )*(?:to pay|owing)|from (?:us|our side))'),
]

const MOSTLY = '(?:sh?obch[ea]y?e |সবচেয়ে )?(?:besh?i|বেশি)'
const TO_US = [
  form('(?:accounts? receivables?|receivables|debtors)'),
  // "sobcheye beshi baki kar", "kar baki sobcheye beshi"
  form('(?:sh?obch[ea]y?e besh?i (?:taka )?baki kar|সবচেয়ে বেশি (?:টাকা )?বাকি কার)'),
  form('(?:kar (?:taka )?baki sh?obch[ea]y?e besh?i|কার (?:টাকা )?বাকি সবচেয়ে বেশি)'),
  form(`${WHOM} ${MORE}${MONEY} ${MORE}(?:[ae]s[h]?e|আসে) ?(?:nai|ni|নাই|নি)`),
  // "ke sobcheye beshi dey na", "ke taka dey nai"
  form(`${WHO} (?:${MOSTLY} (?:${MONEY} )?|${MONEY} )(?:de?y|dicch?e|দেয়|দিচ্ছে) ?(?:na|nai|ni|না|নাই|নি)`),
]
