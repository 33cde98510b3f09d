import { candApi, siteErrorText } from '../cand-api'
import { LoadingPage, NoticePage } from '../frame/notice-page'
import { SiteFrame } from '../frame/site-frame'
import { useAnswer } from '../use-answer'
import { useTitle } from '../use-title'
import { CareersView } from './careers-view'

export function CareersPage({ site, source }: { site: string; source: string }) {
  const { data: page, error } = useAnswer(() => candApi.careers(site), site)
  useTitle(page ? `Jobs at ${page.company.name}` : '')
  if (page) return <CareersView page={page} source={source} />
  if (!error) return <LoadingPage />
  return (
    <SiteFrame company={null}>
      <NoticePage title="This careers page isn't available" body={siteErrorText(error)} />
    </SiteFrame>
  )
}
