/*
 * Picks the page for one application from what useApplication reports. A stranger signs in first,
 * an application that has loaded shows its steps or how it stands, and an error shows only when
 * there is nothing to open.
 */
import { SECONDARY } from '../frame/controls'
import { LoadingPage, NoticePage } from '../frame/notice-page'
import { SiteFrame } from '../frame/site-frame'
import { linkTo } from '../frame/site-path'
import { WorkspaceOpener } from '../joining/workspace-opener'
import { SignInFirst } from '../sign-in/sign-in-first'
import { useTitle } from '../use-title'
import { ApplicationSteps } from './application-steps'
import { useApplication } from './use-application'

/** An application's own page: its steps until it is sent, then how it stands. */
export function ApplicationRunner({ id }: { id: string }) {
  const { own, error, isStranger, signedIn } = useApplication(id)
  // Both are undefined until the application has loaded, and the title stays empty until then.
  const { job, company } = own?.application ?? {}
  useTitle(job && company ? `${job.title} · ${company.name}` : '')

  // This comes before the other cases, so a stranger sees the sign-in even if an application or an
  // error is there too.
  if (isStranger)
    return (
      <SignInFirst
        title="Sign in to carry on"
        body="Use the email you applied with."
        next={`/apply/${id}`}
        onDone={signedIn}
      />
    )
  // An application that is there wins over an error, so a later failure doesn't take the page away
  // from somebody who is answering.
  if (own)
    return own.application.status === 'started' ? (
      <ApplicationSteps own={own} />
    ) : (
      <WorkspaceOpener own={own} />
    )
  if (!error) return <LoadingPage />
  return (
    <SiteFrame company={null}>
      <NoticePage
        title="We couldn't open this application"
        body={error}
        action={
          <a {...linkTo('/me')} className={SECONDARY}>
            My applications
          </a>
        }
      />
    </SiteFrame>
  )
}
