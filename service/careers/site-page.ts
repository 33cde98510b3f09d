/*
 * Turns a careers address into what a page says without scripts: title, description, preview
 * picture, own address and, for an open job, the facts for search engines. `showSite` chooses by
 * the pieces of the path, and the careers and job pages build on the same public answers that they
 * also hand on as `answer`. Pages that belong to no company are settled first, since everything
 * after them reads from the company's call.
 */
import type { PublicJob } from '../../model/careers/public-job'
import { workTypeLabel } from '../../model/hiring/job'
import { richDocToHtml } from '../../model/rich/rich-doc-html'
import { richDocToText } from '../../model/rich/rich-doc-text'
import { plural } from '../../model/words'
import type { StoredJob } from '../hiring'
import type { ReadCall } from '../kernel/call'
import type { SiteAddress, SitePage } from '../kernel/site-pages'
import { jobPicture } from './job-pictures'
import { publicCareers, publicJob, publicJobAt, siteCompany } from './public-pages'
import { previewPicture, sitePicture } from './site-pictures'

/** What the careers site's addresses tell whoever runs no script. */
export function showSite(call: ReadCall | undefined, { path, query }: SiteAddress) {
  // For a picture of a job the pieces are 'jobs', the site, the job and the picture's name. The
  // site is not looked up here: the company comes in with `call`.
  const [page, key, address = '', picture] = path
  if (page === 'me') return MINE
  if (page === 'apply' && key === 'rsvp') return INTERVIEW
  if (!call) return undefined
  if (page === 'apply') return applicationPage(call)
  // Must stand before the page of the job, which would otherwise answer for its pictures too.
  if (page === 'jobs' && picture) return jobPicture(call, publicJobAt(call, address), picture)
  if (page === 'jobs') return jobPage(call, address, query.src)
  return address ? sitePicture(call, address) : careersPage(call)
}

const MINE: SitePage = { title: 'My applications', description: 'Where you applied, and what happens next.' }
const INTERVIEW: SitePage = { title: 'Interview' }

/** Whoever it is sent to by mistake learns no more than the company's name. */
const applicationPage = (call: ReadCall): SitePage => ({
  title: `Your application to ${siteCompany(call).name}`,
  description: 'Carry on where you left off, or see how it stands.',
  picture: previewPicture(call),
})

function careersPage(call: ReadCall): SitePage {
  const answer = publicCareers(call)
  const { slug, accent, company, intro, jobs } = answer
  // A site without an introduction describes itself by its number of open roles.
  return {
    title: `Jobs at ${company.name}`,
    description: beginningOf(intro) || `${plural(jobs.length, 'open role')}. Apply on your phone.`,
    picture: previewPicture(call),
    address: `/careers/${slug}`,
    ...{ accent, answer },
  }
}

function jobPage(call: ReadCall, address: string, source?: string): SitePage {
  const found = publicJobAt(call, address)
  // The stored job is kept next to the public answer, because the facts need its publishing time
  // and the plain salary numbers.
  const answer = publicJob(call, found, source)
  const { job, company, accent, careersSlug, open } = answer
  const picture = previewPicture(call)
  // Parts of the description that are empty are left out along with their dot. The facts go along
  // while the job is open, and there the picture's path gets the origin in front to make a full
  // address.
  return {
    title: `${job.title} at ${company.name}`,
    description: beginningOf(
      [job.location, workTypeLabel(job.workType), job.salary, richDocToText(job.aboutDoc)]
        .filter(Boolean)
        .join(' · '),
    ),
    address: `/jobs/${careersSlug}/${job.slug}`,
    ...{ picture, accent, answer },
    ...(open && { facts: jobPosting(found, answer, call.office.settings.origin + picture) }),
  }
}

/** As much as previews show. */
function beginningOf(text: string) {
  // Up to 200 characters stay whole. Longer text is cut at 200 and then back to the last space, so
  // no half word is left; without a space in it, the cut stays at 200.
  const line = text.replaceAll(/\s+/g, ' ').trim()
  return line.length > MOST ? `${line.slice(0, MOST).replace(/\s\S*$/, '')}…` : line
}
const MOST = 200

/**
 * A work type that isn't listed here becomes 'OTHER'.
 */
const EMPLOYMENT: Record<string, string> = {
  'full-time': 'FULL_TIME',
  'part-time': 'PART_TIME',
  contract: 'CONTRACTOR',
  internship: 'INTERN',
}

/** With this, search engines list it among jobs. */
function jobPosting(
  { publishedAt, salaryShow, salaryMin, salaryMax }: StoredJob,
  { job, company }: PublicJob,
  logo: string,
) {
  // Needs the company's leave to show it and at least one bound. Zero counts as not set: 20,000
  // with a maximum of 0 gives a minimum alone.
  const salary = salaryShow && (salaryMin || salaryMax)
  // Pictures are taken out of the description. The closing day holds to its last second at UTC+6,
  // whatever the server's own time zone.
  return {
    '@context': 'https://schema.org',
    '@type': 'JobPosting',
    title: job.title,
    description: richDocToHtml(job.aboutDoc).replaceAll(/<img [^>]*>/g, ''),
    datePosted: publishedAt,
    ...(job.closesOn && { validThrough: `${job.closesOn}T23:59:59+06:00` }),
    employmentType: EMPLOYMENT[job.workType] ?? 'OTHER',
    hiringOrganization: { '@type': 'Organization', name: company.name, logo },
    jobLocation: {
      '@type': 'Place',
      address: {
        '@type': 'PostalAddress',
        ...(job.location && { addressLocality: job.location }),
        addressCountry: 'BD',
      },
    },
    ...(salary && {
      baseSalary: {
        '@type': 'MonetaryAmount',
        currency: 'BDT',
        value: {
          '@type': 'QuantitativeValue',
          ...(salaryMin && { minValue: salaryMin }),
          ...(salaryMax && { maxValue: salaryMax }),
          unitText: 'MONTH',
        },
      },
    }),
    directApply: true,
  }
}
