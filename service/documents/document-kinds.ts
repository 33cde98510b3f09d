import type { DocumentAccess, DocumentKind } from '../../model/documents/hub'
import { normText } from '../../model/words'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { kind } from '../kernel/store/kind'

export const SHELVES = {
  company: 'Company',
  board: 'Board and shares',
  people: 'People',
  salary: 'Salary',
  finance: 'Finance',
  licences: 'Licences',
  other: 'Other',
}

interface BuiltInKind {
  label: string
  shelf: keyof typeof SHELVES
  access: DocumentAccess
  /** where in a person's record papers of this kind file themselves; those without are the company's own */
  folder?: string
  expires?: true
  /** years for which the law wants it kept, or that it wants it for good */
  keep?: number | 'always'
  /** words that tell it, in a file's name or in its text */
  words?: RegExp
}

const kinds = <const Key extends string>(table: Record<Key, BuiltInKind>) => table

/** Managers see no identity and no pay, and contracts and offers name the pay. */
export const DOCUMENT_KINDS = kinds({
  contract: {
    label: 'Contract',
    shelf: 'people',
    folder: 'contracts',
    access: 'hr',
    words: /\b(contract|offer|appointment|employment)\b/,
  },
  agreement: {
    label: 'Signed agreement',
    shelf: 'people',
    folder: 'contracts',
    access: 'managers',
    words: /\bagreement\b/,
  },
  job_change: {
    label: 'Job change',
    shelf: 'people',
    folder: 'job_changes',
    access: 'managers',
    words: /\b(promotion|transfer|confirmation|probation)\b/,
  },
  nid: {
    label: 'NID',
    shelf: 'people',
    folder: 'id_scans',
    access: 'hr',
    words: /\b(nid|national id(entity)?|id card)\b/,
  },
  passport: {
    label: 'Passport',
    shelf: 'people',
    folder: 'id_scans',
    access: 'hr',
    expires: true,
    words: /\bpassport\b/,
  },
  id_scan: {
    label: 'Other ID',
    shelf: 'people',
    folder: 'id_scans',
    access: 'hr',
    expires: true,
    words: /\b(birth|driving licen[cs]e)\b/,
  },
  background: {
    label: 'CV or degree',
    shelf: 'people',
    folder: 'background',
    access: 'hr',
    words: /\b(cv|resume|degree|diploma|transcript|reference)\b/,
  },
  payslip: {
    label: 'Payslip',
    shelf: 'salary',
    folder: 'payslips',
    access: 'hr',
    keep: 12,
    words: /\b(pay ?slips?|salary slips?)\b/,
  },
  pay_change: {
    label: 'Pay letter',
    shelf: 'salary',
    folder: 'pay_changes',
    access: 'hr',
    words: /\b(increment|raise|bonus|salary (?!slips?))/,
  },
  tax_paper: {
    label: 'Tax paper',
    shelf: 'salary',
    folder: 'tax',
    access: 'hr',
    // letterheads have such numbers
    words: /\b(tax(?! (id|no|reg\w*)\b)|(e )?tin(?! (no |number )?\d)|return)\b/,
  },
  review: {
    label: 'Review',
    shelf: 'people',
    folder: 'reviews',
    access: 'managers',
    words: /\b(appraisal|evaluation|performance|review)\b/,
  },
  warning: {
    label: 'Warning',
    shelf: 'people',
    folder: 'warnings',
    access: 'managers',
    words: /\b(warning|show cause|disciplinary)\b/,
  },
  leave_paper: {
    label: 'Leave paper',
    shelf: 'people',
    folder: 'leave',
    access: 'managers',
    words: /\b(leave|medical|sick|maternity)\b/,
  },
  exit_paper: {
    label: 'Exit paper',
    shelf: 'people',
    folder: 'exit',
    access: 'managers',
    words: /\b(resignation|clearance|release|experience|termination)\b/,
  },
  certificate: {
    label: 'Certificate',
    shelf: 'people',
    folder: 'certificates',
    access: 'managers',
    expires: true,
    words: /\b(certificate|training|course)\b/,
  },

  incorporation: {
    label: 'Certificate of incorporation',
    shelf: 'company',
    access: 'managers',
    keep: 'always',
    words: /\b(certificate of )?incorporation\b/,
  },
  articles: {
    label: 'Memorandum and articles',
    shelf: 'company',
    access: 'managers',
    keep: 'always',
    words: /\b(memorandum|articles of association)\b/,
  },
  company_tin: {
    label: 'TIN certificate',
    shelf: 'company',
    access: 'managers',
    words: /\b(e ?tin|taxpayer.? identification)\b/,
  },
  company_bin: {
    label: 'VAT registration',
    shelf: 'company',
    access: 'managers',
    words: /\b(bin certificate|vat registration( certificate)?|mushak 2 3)\b/,
  },
  rjsc_return: {
    label: 'RJSC return',
    shelf: 'company',
    access: 'managers',
    keep: 'always',
    words: /\b(rjsc return|schedule x|form xii)\b/,
  },
  bank_letter: {
    label: 'Bank account letter',
    shelf: 'company',
    access: 'hr',
    words: /\b(bank (account )?(letter|certificate)|solvency certificate)\b/,
  },
  policy: {
    label: 'Policy',
    shelf: 'company',
    access: 'everyone',
    words: /\b(policy|handbook|code of conduct)\b/,
  },
  lease: {
    label: 'Lease',
    shelf: 'company',
    access: 'hr',
    expires: true,
    words: /\b(lease|tenancy|rent deed|rent(al)? agreement)\b/,
  },
  insurance: {
    label: 'Insurance',
    shelf: 'company',
    access: 'hr',
    expires: true,
    words: /\b(insurance|cover note)\b/,
  },
  deal: {
    label: 'Business agreement',
    shelf: 'company',
    access: 'hr',
    expires: true,
    keep: 12,
    words: /\b(memorandum of understanding|mou|nda|non disclosure|service agreement|supply agreement)\b/,
  },

  minutes: { label: 'Minutes', shelf: 'board', access: 'owners', keep: 'always', words: /\bminutes\b/ },
  resolution: {
    label: 'Resolution',
    shelf: 'board',
    access: 'owners',
    keep: 'always',
    words: /\b(resolution|board decision)\b/,
  },
  share_paper: {
    label: 'Share paper',
    shelf: 'board',
    access: 'owners',
    keep: 'always',
    words: /\b(share certificate|share transfer|allotment|form 117)\b/,
  },

  bank_statement: {
    label: 'Bank statement',
    shelf: 'finance',
    access: 'owners',
    keep: 12,
    words: /\b(bank statement|statement of account|account statement)\b/,
  },
  invoice: {
    label: 'Invoice',
    shelf: 'finance',
    access: 'owners',
    keep: 12,
    words: /\b(invoice|mushak 6 3)\b/,
  },
  bill: {
    label: 'Bill or receipt',
    shelf: 'finance',
    access: 'owners',
    keep: 12,
    words: /\b(bill|receipt|voucher|cash memo)\b/,
  },
  challan: {
    label: 'Challan',
    shelf: 'finance',
    access: 'owners',
    keep: 12,
    // a certificate says that VAT or tax was paid for somebody, as a challan does
    words:
      /\b(((income|advance|salary|withholding|source) ){0,2}((tax|tds|vat|vds) )?(deposit )?challan|treasury deposit|mushak 6 6|(tds|vds|vat deduction) certificate|(supplier|vendor)s?( \w+){0,2} certificate|((tax|tds|vat)( \w+)? )?certificate( \w+){0,3} (supplier|vendor))\b/,
  },
  tax_return: {
    label: 'Company tax return',
    shelf: 'finance',
    access: 'owners',
    keep: 12,
    words: /\b((company|corporate) (income )?tax|withholding( tax)?|tds) return\b/,
  },
  vat_return: {
    label: 'VAT return',
    shelf: 'finance',
    access: 'owners',
    keep: 12,
    words: /\b((vat|value added tax) return|mushak 9 1)\b/,
  },
  audit: {
    label: 'Audit report',
    shelf: 'finance',
    access: 'owners',
    keep: 12,
    words: /\b(audit report|audited|financial statements)\b/,
  },

  trade_licence: {
    label: 'Trade licence',
    shelf: 'licences',
    access: 'managers',
    expires: true,
    words: /\btrade licen[cs]e\b/,
  },
  fire_licence: {
    label: 'Fire licence',
    shelf: 'licences',
    access: 'managers',
    expires: true,
    words: /\bfire (licen[cs]e|safety (licen[cs]e|plan))\b/,
  },
  factory_licence: {
    label: 'Factory licence',
    shelf: 'licences',
    access: 'managers',
    expires: true,
    words: /\bfactory licen[cs]e\b/,
  },
  environment: {
    label: 'Environmental clearance',
    shelf: 'licences',
    access: 'managers',
    expires: true,
    words: /\benvironment\w* clearance\b/,
  },
  trade_registration: {
    label: 'Import or export registration',
    shelf: 'licences',
    access: 'managers',
    expires: true,
    words: /\b(irc|erc|import registration|export registration|bond licen[cs]e)\b/,
  },
  membership: {
    label: 'Membership',
    shelf: 'licences',
    access: 'managers',
    expires: true,
    words: /\bmembership\b/,
  },

  other: { label: 'Other', shelf: 'other', folder: 'other', access: 'hr' },
})

type BuiltIn = keyof typeof DOCUMENT_KINDS
/** A built-in kind, or the id of one that the company added. */
export type DocumentType = BuiltIn | (string & {})

const KEYS = Object.keys(DOCUMENT_KINDS) as BuiltIn[]

/** Kinds of papers about the company, also where one belongs to a person. */
export const COMPANY_KINDS: string[] = KEYS.filter(key => !builtIn(key).folder)

/** Kinds of papers that tell of the company's money. */
export const MONEY_KINDS: string[] = KEYS.filter(key => builtIn(key).shelf === 'finance')

/** Kinds that hold people's own numbers; what the law wants kept for good names members and directors by theirs. */
export const PEOPLES_KINDS: string[] = KEYS.filter(
  key => (builtIn(key).folder && key !== 'other') || builtIn(key).keep === 'always',
)

/** Kinds of papers that tell what somebody earns. */
export const PAY_KINDS: string[] = KEYS.filter(key => key === 'contract' || builtIn(key).shelf === 'salary')

/** Kinds that somebody of the company added; everybody can pick them. */
export const OwnKinds = kind<{ label: string }>('document_kind', { area: 'documents', history: true })

function builtIn(type: DocumentType): BuiltInKind {
  return DOCUMENT_KINDS[type as BuiltIn] ?? DOCUMENT_KINDS.other
}

/** Where papers of a kind lie in a person's record. */
export const folderOf = (type: DocumentType) => builtIn(type).folder ?? 'other'
export const accessOf = (type: DocumentType) => builtIn(type).access
export const isKeptForGood = (type: DocumentType) => builtIn(type).keep === 'always'

export function documentKinds(call: ReadCall): DocumentKind[] {
  const own = call.records(OwnKinds).find()
  return [
    ...KEYS.map(key => kindOf(key, DOCUMENT_KINDS[key].label)),
    ...own.map(({ id, label }) => kindOf(id, label)),
  ]
}

/** What the company added counts as Other in all but its name. */
function kindOf(key: string, label: string): DocumentKind {
  const { shelf, access, expires = false, keep = 0, folder } = builtIn(key)
  return { key, label, shelf, access, expires, keep: keep === 'always' ? 0 : keep, personal: Boolean(folder) }
}

/** Everybody adds some, and everybody's lists hold them all. */
const MOST_OWN = 100

/** The new kind, or the one that has this name already. */
export function addKind(call: ChangeCall, label: string) {
  const same = documentKinds(call).find(kind => normText(kind.label) === normText(label))
  if (same) return same
  const own = call.records(OwnKinds)
  if (own.count() >= MOST_OWN) refuse('There are plenty of types already. Choose the closest one.')
  return kindOf(own.add({ label }).id, label)
}

/** What a file's name says it is; certain when only one kind fits. */
export function typeFromName(fileName: string, among = KEYS): { type: BuiltIn; sure: boolean } {
  const [type = 'other', ...others] = kindsInText(fileName, among)
  return { type, sure: type !== 'other' && !others.length }
}

/** The kinds of papers that a text names, in its order: what a paper calls itself comes before what it mentions. */
export function kindsInText(text: string, among = KEYS) {
  const phrases = text
    .normalize('NFC')
    .toLowerCase()
    .replaceAll(/[^\p{L}\p{M}\d]+/gu, gap => (/^[ _-]+$/.test(gap) ? ' ' : '|'))
  const named = among.flatMap(type => namedIn(phrases, type) ?? [])
  return named
    .filter(one => !named.some(other => isPartOf(one, other)))
    .sort((one, other) => one.from - other.from)
    .map(({ type }) => type)
}

interface Named {
  type: BuiltIn
  from: number
  to: number
}

/** Where a text names a kind first; a bill with the words that say what it is for. */
function namedIn(phrases: string, type: BuiltIn): Named | undefined {
  const words = phrases.replaceAll('|', ' ')
  const [first] = [builtIn(type).words, BANGLA_WORDS[type]]
    .map(form => form?.exec(words))
    .filter(found => found != null)
    .sort((one, other) => one.index - other.index)
  if (!first) return undefined
  const { index } = first
  const [subject = ''] = (BILLS.includes(type) && SUBJECT.exec(phrases.slice(0, index))) || []
  return { type, from: index - subject.length, to: index + first[0].length }
}

/** "Tax invoice" names no tax paper, and "trade licence fee receipt" no licence. */
const isPartOf = (one: Named, other: Named) =>
  other.from <= one.from && one.to <= other.to && one.to - one.from < other.to - other.from

const BILLS: BuiltIn[] = ['invoice', 'bill']
const SUBJECT =
  /(?<![\p{L}\p{M}\d])(?:(?!(?:an?|and|the|this|your|or|of|for|to|from|by|with|per|on|in|at|as|against|is|see)\b)[\p{L}\p{M}\d]+ ){1,3}$/u

const BANGLA_WORDS: Partial<Record<BuiltIn, RegExp>> = {
  nid: /জাতীয় পরিচয়/,
  passport: /পাসপোর্ট/,
  id_scan: /জন্ম নিবন্ধন|ড্রাইভিং লাইসেন্স/,
  contract: /নিয়োগ ?পত্র|চাকরির চুক্তি/,
  exit_paper: /পদত্যাগ|ছাড়পত্র/,
  leave_paper: /ছুটির আবেদন/,
  payslip: /বেতন স্লিপ|বেতন বিবরণী/,
  incorporation: /নিগমন|নিবন্ধন সনদ/,
  lease: /ভাড়া চুক্তি|ইজারা/,
  minutes: /কার্যবিবরণী/,
  bank_statement: /হিসাব বিবরণী/,
  invoice: /চালান ?পত্র|ইনভয়েস/,
  bill: /রসিদ|ক্যাশ মেমো/,
  challan: /ট্রেজারি চালান|চালান/,
  vat_return: /মূল্য সংযোজন কর দাখিল ?পত্র|মূসক ৯ ১/,
  trade_licence: /ট্রেড লাইসেন্স/,
  fire_licence: /ফায়ার লাইসেন্স|অগ্নি/,
  environment: /পরিবেশগত ছাড়পত্র/,
}

/** The same for a file that goes into somebody's record. */
export const typeInRecord = (fileName: string) =>
  typeFromName(
    fileName,
    KEYS.filter(type => builtIn(type).folder),
  )

/** What a file added by hand is: what its name says for certain, else what belongs where it was put. */
export function typeOfUpload(fileName: string, folder: string): DocumentType {
  const { type, sure } = typeInRecord(fileName)
  if (sure || folderOf(type) === folder) return type
  return KEYS.find(type => builtIn(type).folder === folder) ?? type
}
