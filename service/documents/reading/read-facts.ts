import { latinDigits } from '../../../model/bangla-digits'
import { periodText } from '../../../model/dates'
import type { DocumentSuggestion } from '../../../model/documents/hub'
import { datesIn, type WrittenDay } from '../../../model/read-dates'
import { DOCUMENT_KINDS, type DocumentType, kindsInText, MONEY_KINDS } from '../document-kinds'

export interface KnownPerson {
  id: string
  name: string
}

interface Read {
  text: string
  scanned: boolean
  fileName: string
  today: string
  people: readonly KnownPerson[]
  /** what the company is called, on its papers as well */
  company: string[]
}

/** What a paper is, whom it is about and which days it names, told from its words alone. */
export function readFacts({ text, scanned, fileName, today, people, company }: Read): DocumentSuggestion {
  const { type, certainty } = whoseTin(kindOf(text, fileName), text, company)
  const person = personIn(text, people)
  const days = datesIn(text).filter(({ at }) => !BORN.test(text.slice(Math.max(0, at - 40), at)))
  const issued = issuedOn(text, days, today)
  const expires = DOCUMENT_KINDS[type].expires && expiresOn(text, days, issued)
  const fields = numbersIn(text)
  // a paper that has what papers of its kind have is more surely one
  const { amount, currency: _currency, ...numbers } = fields
  const evidence = [
    ...[expires, Object.keys(numbers).length, DOCUMENT_KINDS[type].folder && person],
    MONEY_KINDS.includes(type) && amount,
  ].filter(Boolean)
  const confidence = certainty && certainty + 0.07 * evidence.length
  return {
    title: titleOf({ text, fileName, type, person, fields }),
    type,
    confidence: Math.round(Math.min(0.97, scanned ? confidence * 0.95 : confidence) * 100) / 100,
    // a bill that names whoever bought something is the company's all the same
    ...(person && DOCUMENT_KINDS[type].folder && { personId: person.id }),
    ...(issued && { issued }),
    ...(expires && { expires }),
    fields,
    summary: firstSentence(text),
    language: isBangla(text) ? 'bn' : 'en',
    by: 'rules',
  }
}

/** What a paper calls itself stands at its top, and counts more than what it mentions. */
function kindOf(text: string, fileName: string) {
  const weights = new Map<keyof typeof DOCUMENT_KINDS, number>()
  const weigh = (words: string, weight: number) => {
    for (const type of kindsInText(words)) weights.set(type, (weights.get(type) ?? 0) + weight)
  }
  weigh(fileName, 3)
  weigh(text.slice(0, 160), 4)
  weigh(text.slice(0, 1500), 1)
  const [best, [, other = 0] = []] = [...weights].sort(([, one], [, other]) => other - one)
  if (!best) return { type: 'other' as const, certainty: 0 }
  return { type: best[0], certainty: 0.4 + 0.06 * best[1] - 0.03 * other }
}

/** People have the same certificate of their tax number as companies, and their other tax papers name their employer. */
function whoseTin(read: ReturnType<typeof kindOf>, text: string, company: string[]) {
  if (!TIN_KINDS.includes(read.type)) return read
  const words = companyWords(text)
  if (isCompanysTin(words, company)) return { type: 'company_tin' as const, certainty: 0.85 }
  const isTaxPaper = read.type === 'company_tin' || TAX_OF_SOMEBODY.test(words)
  return isTaxPaper ? { ...read, type: 'tax_paper' as const } : read
}

/** Managers see it: whatever may tell of somebody's income isn't it. */
const isCompanysTin = (words: string, company: string[]) =>
  TIN_CERTIFICATE.test(words.slice(0, 300)) &&
  company
    .map(companyWords)
    // one word can be anybody's name as well
    .some(name => name.includes(' ') && words.includes(` certify that ${name} is a registered taxpayer`)) &&
  !TELLS_MORE.test(words.replaceAll(PRINTED_NOTES, ''))

const TIN_KINDS: DocumentType[] = ['company_tin', 'tax_paper', 'certificate']
const TIN_CERTIFICATE = /\b(taxpayer ?s? identification number|tin) (tin )?certificate\b/
const TELLS_MORE = /\b(father|mother|spouse|individual|salar\w*|income|deduct\w*|returns?)\b/
/** Each of these certificates reminds its holder of the law. */
const PRINTED_NOTES =
  /\b(liable|failure) to file (the )?return( of income)?\b|\bincome tax (act|ordinance)\b/g
const TAX_OF_SOMEBODY =
  /\b(taxpayer ?s? identification|tin certificate|tax deducted|deducted (income )?tax)\b/

const companyWords = (text: string) =>
  wordsOf(text)
    .replaceAll(/\bm s /g, '')
    .replaceAll(/\blimited\b/g, 'ltd')
    .replaceAll(/\bprivate\b/g, 'pvt')

/** Somebody whose whole name it says, when that is nobody else's. */
function personIn(text: string, people: readonly KnownPerson[]) {
  const words = ` ${wordsOf(text)} `
  const found = people.filter(({ name }) => name.includes(' ') && words.includes(` ${wordsOf(name)} `))
  return found.length === 1 ? found[0] : undefined
}

const wordsOf = (text: string) =>
  text
    .toLowerCase()
    .replaceAll(/[^\p{L}\p{M}\d]+/gu, ' ')
    .trim()

/** Says nothing about the paper. */
const BORN = /(birth|born|d\.?o\.?b|জন্ম\S*)[^.\n]{0,16}\n?\s{0,4}$/iu
const ISSUED = /(date of issue|issue date|issued|dated?|তারিখ)\W{0,12}$/iu
const EXPIRES = /(expir\w*|valid (?:until|till|up ?to|to|through)|until|মেয়াদ)[^.\n]{0,24}$/iu
const TO_THE_END = /^[^.\n]{0,12}(পর্যন্ত)/u

function issuedOn(text: string, days: WrittenDay[], today: string) {
  const past = days.filter(({ day }) => day <= today)
  return (past.find(({ at }) => ISSUED.test(text.slice(Math.max(0, at - 30), at))) ?? past[0])?.day ?? ''
}

const expiresOn = (text: string, days: WrittenDay[], issued: string) =>
  days.find(
    ({ day, at }) =>
      day > issued &&
      (EXPIRES.test(text.slice(Math.max(0, at - 50), at)) || TO_THE_END.test(text.slice(at + 6, at + 40))),
  )?.day ?? ''

const NUMBERS: [field: string, form: RegExp][] = [
  ['invoice_no', /\binvoice\s*(?:no|number|#)?[\s.:#]*([A-Z0-9][\w/-]*\d[\w/-]*)/i],
  ['bill_no', /\b(?:bill|memo|receipt|voucher)\s*(?:no|number|#)[\s.:#]*([A-Z0-9][\w/-]*)/i],
  ['challan_no', /\bchallan\s*(?:no|number|#)[\s.:#]*([A-Z0-9][\w/-]*\d[\w/-]*)/i],
  ['licence_no', /\blicen[cs]e\s*(?:no|number)[\s.:#]*([A-Z0-9][\w/-]*\d[\w/-]*)/i],
  ['tin', /\b(?:e-?)?tin\b\D{0,12}(\d{12})\b/i],
  ['bin', /\bbin\b\D{0,12}(\d{9}-?\d{4})\b/i],
]

/** The month that a return or a challan is for: "Tax period: November 2026", "11/2026" */
const PERIOD =
  /\b(?:tax period|period|for the month(?: of)?|month)[\s:.-]{0,6}(\d{1,2}[/-]\d{4}|[a-z]{3,9}[\s,.-]{1,3}\d{4})/i
/** "Tax deducted at source from salary for January 2027" */
const FOR_MONTH =
  /\bfor ((?:jan|feb|mar|apr|may|june?|july?|aug|sep|oct|nov|dec)[a-z]{0,6}[\s,.-]{1,3}\d{4})(?!\d)/i

function periodIn(text: string) {
  const [, month = ''] = PERIOD.exec(text) ?? FOR_MONTH.exec(text) ?? []
  const [first] = datesIn(`1${/^\d/.test(month) ? '/' : ' '}${month}`)
  return first ? { period: periodText(first.day.slice(0, 7)) } : {}
}

/** What is due in the end comes last, below the sums that lead to it. */
const TOTALS = [
  'grand total|(?:net|total) payable|(?:amount|total) due',
  '(?<!sub\\W{0,2})total|মোট',
  'amount',
].map(
  label =>
    new RegExp(
      `(?:${label})\\D{0,20}?(?:(tk\\.?|bdt|৳|usd|us\\$|\\$|eur|€|gbp|£)\\s?(\\d[\\d,]*(?:\\.\\d\\d)?)|(\\d[\\d,]*\\.\\d\\d|[\\d,]{3,}))`,
      'gi',
    ),
)

const CURRENCIES: Record<string, string> = { us$: 'USD', $: 'USD', '€': 'EUR', '£': 'GBP' }

function amountIn(text: string) {
  for (const form of TOTALS) {
    const [, sign = '', signed, plain] = [...text.matchAll(form)].at(-1) ?? []
    const amount = signed ?? plain
    if (!amount) continue
    const isTaka = !sign || /tk|bdt|৳/i.test(sign)
    return { amount, ...(!isTaka && { currency: CURRENCIES[sign.toLowerCase()] ?? sign.toUpperCase() }) }
  }
  return {}
}

function numbersIn(text: string) {
  const read = latinDigits(text.slice(0, 20_000))
  const numbers = NUMBERS.flatMap(([field, form]) => {
    const found = form.exec(read)?.[1]
    return found ? [[field, found]] : []
  })
  return { ...Object.fromEntries(numbers), ...periodIn(read), ...amountIn(read) } as Record<string, string>
}

interface Named {
  text: string
  fileName: string
  type: DocumentType
  person: KnownPerson | undefined
  fields: Record<string, string>
}

/** A name that somebody gave the file stays; a camera's or a scanner's says nothing. */
function titleOf({ text, fileName, type, person, fields }: Named) {
  const given = fileName
    .replace(/\.\w{2,5}$/, '')
    .replaceAll(/[_\s]+/g, ' ')
    .trim()
  if (!MADE_UP.test(given)) return given
  const label = type === 'other' ? '' : DOCUMENT_KINDS[type as keyof typeof DOCUMENT_KINDS].label
  if (!label)
    return (
      text
        .split('\n')
        .map(line => line.trim())
        .find(line => /\p{L}{3}/u.test(line))
        ?.slice(0, 80) || given
    )
  return [label, fields.invoice_no ?? fields.bill_no ?? person?.name].filter(Boolean).join(' ')
}

const MADE_UP =
  /^(img|dsc|scan|doc|document|photo|image|file|whatsapp image|screenshot|untitled|\d)[\W_\d]*.{0,24}$/i

/** Cut, not searched for: from each of 400,000 letters without an end, a pattern would look for one to the last. */
function firstSentence(text: string) {
  const sentences = text.replaceAll(/\s+/g, ' ').split(/(?<=[.!?।])/u)
  const first = sentences.find(sentence => /^.{30,}[.!?।]$/u.test(sentence)) ?? ''
  return first.trim().slice(0, 240)
}

const isBangla = (text: string) =>
  (text.match(/\p{Script=Bengali}/gu)?.length ?? 0) > (text.match(/[a-z]/gi)?.length ?? 0)
