/** Who sees a paper beside the person it is about and the People admins: their managers, or nobody. */
export type DocumentAccess = 'managers' | 'hr'

interface DocumentKind {
  label: string
  /** where in a person's record papers of this kind file themselves */
  folder: string
  access: DocumentAccess
  /** words in a file's name that tell it */
  words?: RegExp
}

const kinds = <const Key extends string>(table: Record<Key, DocumentKind>) => table

/** Managers see no identity and no pay, and contracts and offers name the pay. */
export const DOCUMENT_KINDS = kinds({
  contract: {
    label: 'Contract',
    folder: 'contracts',
    access: 'hr',
    words: /\b(contract|offer|appointment|employment)\b/,
  },
  agreement: { label: 'Signed agreement', folder: 'contracts', access: 'managers', words: /\bagreement\b/ },
  job_change: {
    label: 'Job change',
    folder: 'job_changes',
    access: 'managers',
    words: /\b(promotion|transfer|confirmation|probation)\b/,
  },
  id_scan: {
    label: 'ID scan',
    folder: 'id_scans',
    access: 'hr',
    words: /\b(nid|passport|national id|id card|birth|driving licen[cs]e)\b/,
  },
  background: {
    label: 'CV or degree',
    folder: 'background',
    access: 'hr',
    words: /\b(cv|resume|degree|diploma|transcript|reference)\b/,
  },
  payslip: { label: 'Payslip', folder: 'payslips', access: 'hr', words: /\b(pay ?slips?|salary slips?)\b/ },
  pay_change: {
    label: 'Pay letter',
    folder: 'pay_changes',
    access: 'hr',
    words: /\b(increment|raise|bonus|salary (?!slips?))/,
  },
  tax_paper: { label: 'Tax paper', folder: 'tax', access: 'hr', words: /\b(tax|tin|return)\b/ },
  review: {
    label: 'Review',
    folder: 'reviews',
    access: 'managers',
    words: /\b(appraisal|evaluation|performance|review)\b/,
  },
  warning: {
    label: 'Warning',
    folder: 'warnings',
    access: 'managers',
    words: /\b(warning|show cause|disciplinary)\b/,
  },
  leave_paper: {
    label: 'Leave paper',
    folder: 'leave',
    access: 'managers',
    words: /\b(leave|medical|sick|maternity)\b/,
  },
  exit_paper: {
    label: 'Exit paper',
    folder: 'exit',
    access: 'managers',
    words: /\b(resignation|clearance|release|experience|termination)\b/,
  },
  certificate: {
    label: 'Certificate',
    folder: 'certificates',
    access: 'managers',
    words: /\b(certificate|training|course)\b/,
  },
  paper: { label: 'Document', folder: 'other', access: 'hr' },
})

export type DocumentType = keyof typeof DOCUMENT_KINDS

const TYPES = Object.keys(DOCUMENT_KINDS) as DocumentType[]

/** What a file's name says it is; certain when only one kind fits. */
export function typeFromName(fileName: string): { type: DocumentType; sure: boolean } {
  const words = fileName.toLowerCase().replaceAll(/[^a-z]+/g, ' ')
  const [type = 'paper', ...others] = TYPES.filter(type => DOCUMENT_KINDS[type].words?.test(words))
  return { type, sure: type !== 'paper' && !others.length }
}

/** What a file added by hand is: what its name says for certain, else what belongs where it was put. */
export function typeOfUpload(fileName: string, folder: string): DocumentType {
  const { type, sure } = typeFromName(fileName)
  if (sure || DOCUMENT_KINDS[type].folder === folder) return type
  return TYPES.find(type => DOCUMENT_KINDS[type].folder === folder) ?? type
}
