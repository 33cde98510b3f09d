import { CAREERS_ACCENTS, type CareersSettings, slugOf } from '../../../model/hiring/careers'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { cellOf } from '../../kernel/ids'
import { seenWith } from '../../kernel/rights'
import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'

interface StoredSite extends CareersSettings {
  /** every address that it ever had: all of them go on leading here */
  slugs: string[]
}

const Sites = kind<StoredSite>('careers_site', { area: 'hiring', seenBy: seenWith('guest') })

const FIRST: StoredSite = {
  slug: '',
  slugs: [],
  intro: '',
  accent: CAREERS_ACCENTS.Violet,
  published: true,
  retentionMonths: 12,
}

export const careersSite = single(Sites, 'site', FIRST)
export { Sites }

/** The address of the careers page; the first time, one is taken that sounds like the company. */
export function siteSlug(call: ChangeCall) {
  const { slug } = careersSite.get(call)
  if (slug) return slug
  const free = suggestedSlug(call)
  claimSite(call, free)
  careersSite.save(call, { slug: free, slugs: [free] })
  return free
}

/** What sounds like the company, and is nobody else's. */
export function suggestedSlug(call: ReadCall) {
  const { number } = call.company
  const name = slugOf(companyDetails(call).name).replace(/-+$/, '').slice(0, 40)
  const isFree = (slug: string) => [undefined, number].includes(call.office.accounts.companyOfSite(slug))
  const wanted = [name, `${name}-${number}`, `company-${number}`].map(slug => slugHere(call, slug))
  return wanted.find(one => one.length >= 3 && isFree(one)) as string
}

/** Where VexoKX has several cells, addresses that were chosen in the later ones end with theirs, such as `padma--1`, and none of the first does. */
export function slugHere({ office }: ReadCall, slug: string) {
  const cell = cellOf(office.settings.firstCompany)
  if (!cell) return slug.replace(/-{2,}([0-9a-z]+)$/, '-$1')
  const end = `--${cell.toString(36)}`
  return slug.endsWith(end) ? slug : slug + end
}

export const claimSite = (call: ReadCall, slug: string) =>
  call.office.accounts.claimSite(slug, call.company.number)

export function relistSites(call: ReadCall) {
  for (const slug of careersSite.get(call).slugs) claimSite(call, slug)
}

/** Of a job's public page; empty until the company has an address for it. */
export function jobUrl(call: ReadCall, job: string) {
  const { slug } = careersSite.get(call)
  return slug && `${call.office.settings.origin}/jobs/${slug}/${job}`
}
