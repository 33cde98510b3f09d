import { renderToStaticMarkup } from 'react-dom/server.edge'
import type { PublicCareers } from '../../model/careers/candidate'
import type { PublicJob } from '../../model/careers/public-job'
import { SkipLink } from './frame/skip-link'
import { CareersView } from './jobs/careers-view'
import { hiddenParts } from './jobs/hidden-parts'
import { JobView } from './jobs/job-view'

interface Address {
  path: string[]
  query: Record<string, string>
}

/** Draws a page for the service, which sends it with its text in it: nobody waits for a script to read a job. */
export function drawPage(answer: unknown, { path: [page], query }: Address) {
  const view =
    page === 'jobs' ? (
      <WrittenJob page={answer as PublicJob} start={query.start ?? ''} />
    ) : (
      <CareersView page={answer as PublicCareers} source={query.src ?? ''} />
    )
  return renderToStaticMarkup(
    <>
      <SkipLink />
      {view}
    </>,
  )
}

function WrittenJob({ page, start }: { page: PublicJob; start: string }) {
  const { isStart, isShort } = hiddenParts(page, start)
  // that one is all about signing in, which needs the script
  return isStart ? null : <JobView page={page} isShort={isShort} />
}
