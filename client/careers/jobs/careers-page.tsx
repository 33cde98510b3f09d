/*
 * Loads one company's careers page and hands it to the view together with `source`. A loaded page
 * comes first, then loading, then the failure.
 */
import { candApi } from '../cand-api'
import { NotShown } from '../frame/not-shown'
import { LoadingPage } from '../frame/notice-page'
import { useAnswer } from '../use-answer'
import { useTitle } from '../use-title'
import { CareersView } from './careers-view'

export function CareersPage({ site, source }: { site: string; source: string }) {
  const { data: page, error, retry } = useAnswer(() => candApi.careers(site), site)
  // Stands above the early returns because hooks must run on every draw; the title stays empty
  // until the company is known.
  useTitle(page ? `Jobs at ${page.company.name}` : '')
  if (page) return <CareersView page={page} source={source} />
  if (!error) return <LoadingPage />
  return <NotShown title="This careers page isn't available" {...{ error, retry }} />
}
