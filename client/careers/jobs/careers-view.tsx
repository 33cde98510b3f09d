/*
 * Lists a company's open jobs as cards, or says that there are none. The address of each card is
 * put together here from the company's slug, the job's slug and the shared query, so `JobCard`
 * only has to draw and link.
 */
import { ArrowRight, Clock } from 'lucide-react'
import type { PublicCareers } from '../../../model/careers/candidate'
import { shortDate } from '../../../model/dates'
import { workTypeLabel } from '../../../model/hiring/job'
import { plural } from '../../../model/words'
import { DISPLAY, LEAD } from '../frame/controls'
import { SiteFrame } from '../frame/site-frame'
import { linkTo } from '../frame/site-path'

/** A company's open jobs; `source` is the link that led here, and goes on to each job. */
export function CareersView({ page, source }: { page: PublicCareers; source: string }) {
  const { slug, company, accent, intro, jobs } = page
  // An empty `source` stays an empty string and adds nothing to the path. Otherwise it is encoded,
  // so "a b&c" becomes "?src=a%20b%26c" and its "&" can't start a second parameter.
  const query = source && `?src=${encodeURIComponent(source)}`
  // The intro is plain text whose line breaks are kept by `whitespace-pre-line`; an empty one
  // leaves no gap.
  return (
    <SiteFrame company={company} accent={accent} size="list">
      <div className="ap-enter pt-8 sm:pt-14">
        <h1 className={DISPLAY}>Jobs at {company.name}</h1>
        {intro && <p className={`${LEAD} mt-4 whitespace-pre-line`}>{intro}</p>}
        {jobs.length ? (
          <>
            <p className="mt-8 mb-3 text-muted">{plural(jobs.length, 'open role')}</p>
            <ul className="space-y-3">
              {jobs.map(job => (
                <li key={job.slug}>
                  <JobCard job={job} path={`/jobs/${slug}/${job.slug}${query}`} />
                </li>
              ))}
            </ul>
          </>
        ) : (
          <p className={`${LEAD} mt-8`}>No open jobs right now. Check back soon.</p>
        )}
      </div>
    </SiteFrame>
  )
}

/**
 * The whole card is one link, so it holds spans styled as blocks and no controls of its own; a
 * button inside a link would be invalid HTML.
 */
function JobCard({ job, path }: { job: PublicCareers['jobs'][number]; path: string }) {
  const { title, location, workType, salary, minutes, closesOn } = job
  // Empty parts are filtered out before joining, so a job without a salary shows location and work
  // type with one dot between them and none trailing. The closing date appears only when there is
  // one.
  return (
    <a
      {...linkTo(path)}
      className="group flex items-center gap-4 rounded-xl border border-line bg-card p-5 transition-[border-color,box-shadow] hover:border-line-strong hover:shadow-raised"
    >
      <span className="min-w-0 grow">
        <span className="block font-semibold text-lg [overflow-wrap:anywhere]">{title}</span>
        <span className="mt-1 block text-muted text-reading">
          {[location, workTypeLabel(workType), salary].filter(Boolean).join(' · ')}
        </span>
        <span className="mt-3 flex flex-wrap gap-x-4 gap-y-1 text-compact text-muted">
          <span className="inline-flex items-center gap-1.5">
            <Clock className="size-3.5" aria-hidden="true" />
            About {minutes} min to apply
          </span>
          {closesOn && <span>Closes {shortDate(closesOn)}</span>}
        </span>
      </span>
      <ArrowRight
        className="size-5 shrink-0 text-faint transition-[translate,color] group-hover:translate-x-0.5 group-hover:text-violet-ink"
        aria-hidden="true"
      />
    </a>
  )
}
