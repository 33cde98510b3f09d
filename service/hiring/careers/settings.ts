/*
 * Shows and saves the settings of the careers page. Saving settles the address first, claims it
 * for the company, stores it with all earlier ones and answers with the same view that reading
 * gives.
 */
import { z } from 'zod'
import { type CareersSettings, SITE_SLUG } from '../../../model/hiring/careers'
import type { CareersSite } from '../../../model/hiring/link-methods'
import { joinNames } from '../../../model/names'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { companyOfPublicId } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { careersSite, claimSite, slugHere, suggestedSlug } from './site'

export const CAREERS: z.ZodType<CareersSettings> = z.object({
  slug: z.string().regex(SITE_SLUG, 'Use 3 to 48 small letters, digits and dashes for the address.'),
  intro: z.string().max(1200),
  accent: z.string().regex(/^#[0-9a-f]{6}$/i),
  published: z.boolean(),
  retentionMonths: z.number().int().min(1).max(60),
  recordingMonths: z.number().int().min(1).max(60).optional(),
})

export function careersView(call: ReadCall): CareersSite {
  const { slugs: _slugs, rev: _rev, ...site } = careersSite.get(call)
  // Before an address is saved, the view shows a suggested one without claiming it.
  const slug = site.slug || suggestedSlug(call)
  return {
    ...{ ...site, slug },
    url: `${call.office.settings.origin}/careers/${slug}`,
    companyName: companyDetails(call).name,
  }
}

/** Each stays the company's for good, as posters lead there: a script would take the names of all others. */
const MOST_ADDRESSES = 10

export function saveCareers(call: ChangeCall, site: CareersSettings) {
  const { slugs } = careersSite.get(call)
  // An address from the list is taken as it stands; a new one may get an ending for its cell,
  // which can make it too long, so the pattern is tested again.
  const slug = slugs.includes(site.slug) ? site.slug : slugHere(call, site.slug)
  if (!SITE_SLUG.test(slug)) refuse('This address is too long. Choose a shorter one.')
  if (!slugs.includes(slug) && slugs.length >= MOST_ADDRESSES)
    refuse(
      `Your careers page has had ${slugs.length} addresses, and all of them go on working. Choose one of them: ${joinNames(slugs.slice(-MOST_ADDRESSES), 'or')}.`,
    )
  // Claiming comes after the other refusals, so an address that is turned down for its length or
  // the limit isn't taken.
  if (companyOfPublicId(slug) !== undefined || !claimSite(call, slug))
    refuse('Another company has this address. Choose another one.')
  // The set keeps a reused address from being listed twice: going back to one of ten leaves ten.
  careersSite.save(call, { ...site, slug, slugs: [...new Set([...slugs, slug])] })
  return careersView(call)
}
