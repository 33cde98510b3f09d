/*
 * Loads one job by its address and shows it as a page to read or, where the details are hidden, as
 * the start of applying. JobPage deals with loading and failure, so OpenedJob has a page from its
 * first render and can work out its steps from it. One useApplySteps call holds the state of
 * applying and is handed to whichever view is drawn.
 */
import { lazy, Suspense, useEffect, useEffectEvent } from 'react'
import type { PublicJob } from '../../../model/careers/public-job'
import { FallbackBoundary } from '../../ui/fallback-boundary'
import { candApi } from '../cand-api'
import { SECONDARY } from '../frame/controls'
import { NotShown } from '../frame/not-shown'
import { LoadingPage } from '../frame/notice-page'
import { useAnswer } from '../use-answer'
import { useTitle } from '../use-title'
import { hiddenParts } from './hidden-parts'
import { JobView, PRESSED } from './job-view'
import { type JobPlace, useApplySteps } from './use-apply-steps'

/**
 * Both lazy components and the early load in OpenedJob go through this one import, so the module
 * is fetched once and shared.
 */
const loadApplying = () => import('./applying')
const ApplySheet = lazy(() => loadApplying().then(({ ApplySheet }) => ({ default: ApplySheet })))
const StartView = lazy(() => loadApplying().then(({ StartView }) => ({ default: StartView })))

export function JobPage(place: JobPlace) {
  const { site, job, source, start } = place
  const {
    data: page,
    error,
    retry,
  } = useAnswer(() => candApi.job(site, job, source, start), [site, job, source, start].join(' '))
  useTitle(page ? `${page.job.title} at ${page.company.name}` : '')
  if (page) return <OpenedJob page={page} place={place} />
  if (!error) return <LoadingPage />
  return (
    <NotShown
      title="This job isn't available"
      {...{ error, retry }}
      action={
        <a href={`/careers/${site}`} className={SECONDARY}>
          See other jobs
        </a>
      }
    />
  )
}

function OpenedJob({ page, place }: { page: PublicJob; place: JobPlace }) {
  const { isStart, isShort } = hiddenParts(page, place.start)
  const steps = useApplySteps(page, place, isStart)
  // what comes after "Apply" is there when it's pressed
  useEffect(() => void loadApplying(), [])
  // Lets the effect below run on mount only and still call the latest begin, which is a new
  // function at every render.
  const begin = useEffectEvent(steps.begin)
  useEffect(() => {
    if (location.hash !== PRESSED) return
    // The mark goes before begin runs, so neither a reload nor StrictMode's second run of the
    // effect starts applying again. Replacing the entry adds no extra stop for the Back button.
    history.replaceState(null, '', location.pathname + location.search)
    void begin()
  }, [])

  if (isStart)
    return (
      <Suspense fallback={<LoadingPage />}>
        <StartView page={page} steps={steps} isShort={isShort} />
      </Suspense>
    )
  // If the sheet's code fails to load, only its place falls back to NoForm and the job stays
  // readable. Its Suspense shows nothing meanwhile.
  return (
    <>
      <JobView page={page} isShort={isShort} busy={steps.isChecking} onApply={steps.begin} />
      <FallbackBoundary fallback={<NoForm />}>
        <Suspense>
          <ApplySheet page={page} steps={steps} />
        </Suspense>
      </FallbackBoundary>
    </>
  )
}

const NoForm = () => (
  <p role="alert" className="mx-auto max-w-[1080px] px-5 pb-10 text-center text-muted">
    The form to apply didn’t load.{' '}
    <button type="button" className="underline" onClick={() => location.reload()}>
      Load it again
    </button>
  </p>
)
