/*
 * Tells what each link or source brought, in two stages. Applicants are first counted by place,
 * and `broughtBy` adds those who joined; `sourceFigures` then reads links and visits from the
 * store and adds views, costs and shares. The two meet by one key, the link's id or else the
 * source, which has to be formed alike in both.
 */
import { groupBy } from '../../../model/group-by'
import type { SourceFigures } from '../../../model/hiring/analytics'
import { APPLICANT_SOURCES } from '../../../model/hiring/application'
import { sumOf } from '../../../model/numbers'
import { LONG_AGO } from '../../../model/people/staff-stays'
import type { ReadCall } from '../../kernel/call'
import { jobsSeen } from '../jobs/listed-jobs'
import { Links, Visits } from '../links/links'
import { type Applicant, type Asked, type Hire, isHired, momentsOf } from './applicants'
import { countBy, shareOf } from './shares'

/** Those who came through one link, or from a source without one. */
export type Brought = Pick<
  SourceFigures,
  'source' | 'linkId' | 'applicants' | 'submitted' | 'passed' | 'hires' | 'onboarded'
>

/** By their link, or their source. */
export const countBrought = (applicants: Applicant[]) =>
  new Map(
    [...groupBy(applicants, placeOf)].map(([place, some]) => [
      place,
      {
        source: some[0]?.source ?? 'other',
        linkId: some[0]?.link ?? '',
        applicants: some.length,
        submitted: countOf(some, ({ submittedAt }) => submittedAt !== ''),
        passed: countOf(some, ({ hasPassed }) => hasPassed),
        hires: countOf(some, isHired),
      },
    ]),
  )

/**
 * Hires are matched to places by the same `placeOf` as the counts; a place where nobody joined
 * gets 0.
 */
export function broughtBy(counts: ReturnType<typeof countBrought>, hires: Hire[]): Brought[] {
  const joined = countBy(
    hires.filter(({ hasJoined }) => hasJoined),
    ({ applicant }) => placeOf(applicant),
  )
  return [...counts].map(([place, one]) => ({ ...one, onboarded: joined.get(place) ?? 0 }))
}

/**
 * The link wins over the source: somebody with both counts under the link alone.
 */
const placeOf = ({ link, source }: Applicant) => link || source
const countOf = (some: Applicant[], isOne: (applicant: Applicant) => boolean) => some.filter(isOne).length

const NONE = { applicants: 0, submitted: 0, passed: 0, hires: 0, onboarded: 0 }

/** What each link brought, with how often it was opened and what it cost; the one with most applicants first. */
export function sourceFigures(call: ReadCall, asked: Asked, brought: Brought[]): SourceFigures[] {
  // Without a chosen job, every job that the caller sees counts, and no other.
  const jobs = asked.job ? [asked.job] : idsOf(jobsSeen(call))
  const links = call.records(Links).find({ job: { in: jobs } })
  const views = viewsByLink(call, jobs, asked)
  const begun = momentsOf(asked)
  // Forms the same key as `placeOf`, so a link found below is recognised as one that already
  // brought somebody.
  const known = new Map(brought.map(one => [one.linkId || one.source, one]))
  // Adds links that brought nobody if they were opened in the period, or cost something and were
  // made in it. Without an end, `at` is compared with itself, which always holds.
  for (const { id, source, spend, at } of links)
    if (!known.has(id) && (views.get(id) || (spend && at >= begun.from && at <= (begun.to ?? at))))
      known.set(id, { source, linkId: id, ...NONE })
  // whoever comes without a link found the page itself
  if (views.get('') && !known.has('website')) known.set('website', { source: 'website', linkId: '', ...NONE })

  // The source is filtered last, so it also applies to the places just added with no applicants.
  return [...known.values()]
    .filter(({ source }) => !asked.source || source === asked.source)
    .map(one => {
      // Finds nothing for a source without a link, which then takes the label of its source and a
      // cost of 0. Visits without a link are credited to the website alone, as otherwise several
      // sources would each show the same views.
      const link = links.find(({ id }) => id === one.linkId)
      const { applicants, submitted, passed, hires } = one
      const spend = link?.spend ?? 0
      return {
        ...one,
        label: link?.label || APPLICANT_SOURCES[one.source].label,
        views: (one.linkId || one.source === 'website' ? views.get(one.linkId) : 0) ?? 0,
        spend,
        perApplicant: spend && applicants ? Math.round(spend / applicants) : null,
        perHire: spend && hires ? Math.round(spend / hires) : null,
        completion: shareOf(submitted, applicants),
        passRate: shareOf(passed, submitted),
      }
    })
    .sort((one, other) => other.applicants - one.applicants || other.views - one.views)
}

export const viewsOf = (sources: SourceFigures[]) => sumOf(sources, ({ views }) => views)

const idsOf = (some: { id: string }[]) => some.map(({ id }) => id)

/**
 * A missing start reaches back to `LONG_AGO`; a missing end sets no upper limit.
 */
function viewsByLink(call: ReadCall, jobs: string[], { from = LONG_AGO, to }: Asked) {
  const where = { job: { in: jobs }, day: { from, ...(to && { to }) } }
  // Adds up `n` rather than counting records, since one record can stand for many views.
  const totals = call.records(Visits).totals(['link'], { where, sum: 'n' })
  return new Map(totals.map(({ link, sum }) => [String(link), sum]))
}
