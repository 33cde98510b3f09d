import { useEffect, useState } from 'react'
import { candApi } from '../cand-api'
import { PRIMARY, SECONDARY } from '../frame/controls'
import { LoadingPage, NoticePage } from '../frame/notice-page'
import { SiteFrame } from '../frame/site-frame'
import { linkTo } from '../frame/site-path'
import { SignInSheet } from '../sign-in/sign-in-sheet'
import { useTitle } from '../use-title'
import { ApplicationSteps } from './application-steps'
import { ApplicationStatusPage } from './status/application-status-page'
import { useApplication } from './use-application'

/** An application's own page: its steps until it is sent, then how it stands. */
export function ApplicationRunner({ id }: { id: string }) {
  const { own, error, isStranger, signedIn } = useApplication(id)
  const { job, company } = own?.application ?? {}
  useTitle(job && company ? `${job.title} · ${company.name}` : '')

  if (isStranger) return <SignInFirst next={`/apply/${id}`} onDone={signedIn} />
  if (own)
    return own.application.status === 'started' ? (
      <ApplicationSteps own={own} />
    ) : (
      <ApplicationStatusPage own={own} />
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

function SignInFirst({ next, onDone }: { next: string; onDone(): void }) {
  const [isOpen, setOpen] = useState(true)
  const [google, setGoogle] = useState(false)
  useEffect(() => {
    candApi.config().then(
      ({ google }) => setGoogle(google),
      () => {},
    )
  }, [])
  return (
    <SiteFrame company={null}>
      <NoticePage
        title="Sign in to carry on"
        body="Use the email you applied with."
        action={
          <button type="button" className={PRIMARY} onClick={() => setOpen(true)}>
            Sign in
          </button>
        }
      />
      <SignInSheet open={isOpen} onOpenChange={setOpen} onDone={onDone} next={next} google={google} />
    </SiteFrame>
  )
}
