import { dayOfMoment, todayBd } from '../dates'
import { letterDate } from '../letters/letter-texts'
import { linkAddress } from '../outside-links'
import type { Course } from './course'
import { courseMinutes } from './lessons'

/** letters of why one is withdrawn */
export const LONGEST_REVOKE_NOTE = 200

/** What somebody got for passing a course, as it was then. */
export interface Certificate {
  /** its number; empty in a preview */
  id: string
  /** of the person */
  pid: string
  name: string
  /** its title */
  course: string
  courseId: string
  kind: Course['kind']
  company: string
  /** data URLs, or empty */
  logo: string
  mark: string
  issuedAt: string
  score: number | null
  /** how long the course takes */
  minutes: number | null
  role: string
  lessons: string[]
  /** one line of what they can do now */
  statement: string
  signer?: CertificateSigner | undefined
  revoked: boolean
  revokedAt: string
  revokeNote: string
  /** of the PDF in their record, once it lies there */
  document: string
  /** where anybody checks it; empty in a preview */
  url: string
}

export interface CertificateSigner {
  name: string
  title: string
  /** a picture as a data URL, or empty */
  sig: string
  /** stands in script where there is no picture */
  typed: string
}

/** Who signs the company's certificates, and what else they carry. */
export interface CertificateSettings extends CertificateSigner {
  mark: string
  company: string
  logo: string
  canEdit: boolean
}

export interface CertificateRow {
  id: string
  course: string
  issuedAt: string
  score: number | null
  revoked: boolean
}

export const certLink = (origin: string, id: string) => linkAddress(origin, 'certificate-check', id)

/** As it is printed and read out, with the company that its address begins with: 1-AB12-CD34. */
export const certNumber = (id: string) => id.toUpperCase().replace(/^(.+)\.(.{4})(.{4})$/, '$1-$2-$3')

/** What somebody typed of a number, in any case and with any signs between; the first ones printed named no company. */
export function certificateIdOf(typed: string, besides = '') {
  const plain = typed.toLowerCase().replace(/[^0-9a-z]/g, '')
  if (!plain) return ''
  const [company] = besides.split('.')
  return `${plain.slice(0, -8) || company}.${plain.slice(-8)}`
}

/** "5 March 2026" */
export const certDate = (at: string) => letterDate(todayBd(new Date(at)))

/** "45 min", "1.5 hours" */
export function certDuration(minutes: number | null) {
  if (!minutes) return ''
  if (minutes < 60) return `${minutes} min`
  const hours = Math.round(minutes / 30) / 2
  return `${hours} ${hours === 1 ? 'hour' : 'hours'}`
}

/** Where somebody adds it to their profile. */
export function linkedInAddUrl({ course, company, issuedAt, url, id }: Certificate) {
  const [year = '', month = ''] = dayOfMoment(issuedAt).split('-')
  const facts = {
    startTask: 'CERTIFICATION_NAME',
    name: course,
    organizationName: company,
    issueYear: year,
    issueMonth: String(Number(month)),
    certUrl: url,
    certId: certNumber(id),
  }
  return `https://www.linkedin.com/profile/add?${new URLSearchParams(facts)}`
}

type Shown = Pick<Course, 'kind' | 'title' | 'summary' | 'rules' | 'lessons' | 'blocks' | 'passMark'> & {
  jobTitle?: string | undefined
}

/** What a course puts on it, of whoever passes. */
export const certificateFacts = ({ kind, title, summary, rules, lessons, blocks, jobTitle = '' }: Shown) => ({
  ...{ kind, course: title, role: jobTitle, statement: rules.cert?.text || summary },
  lessons: lessons.flatMap(({ t }) => t || []),
  minutes: rules.cert?.noTime ? null : courseMinutes(blocks),
})

const USUAL_SCORE = 92

/** As it will look, before anybody has passed. */
export const certificatePreviewOf = (
  course: Shown,
  settings: CertificateSettings | undefined,
  name: string,
): Certificate => ({
  ...{ id: '', pid: '', courseId: '', url: '', document: '', revoked: false, revokedAt: '', revokeNote: '' },
  ...certificateFacts(course),
  ...{ name, company: settings?.company ?? '', logo: settings?.logo ?? '', mark: settings?.mark ?? '' },
  issuedAt: new Date().toISOString(),
  score: course.rules.cert?.noScore ? null : Math.max(course.passMark, USUAL_SCORE),
  signer: settings?.name ? settings : undefined,
})
