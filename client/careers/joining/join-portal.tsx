/*
 * Opens the joining steps for somebody who was hired, in two stages. useJoining sees to it that
 * they are signed in, loads their application and gets a joining token for it, or sends them to
 * the application page when there is nothing to fill in. OpenPortal then loads the joiner with
 * that token and draws the steps, and goes back to the application page once they are sent.
 */
import './join.css'
import { ArrowRight } from 'lucide-react'
import { useCallback, useEffect, useState } from 'react'
import type { CandidateApplication } from '../../../model/careers/candidate'
import type { Joiner } from '../../../model/people/joining'
import { RpcError } from '../../core/rpc'
import { JoiningSteps, useJoinApi } from '../../people'
import { candApi, siteErrorText } from '../cand-api'
import { candToken } from '../cand-token'
import { SECONDARY } from '../frame/controls'
import { LoadingPage, NoticePage } from '../frame/notice-page'
import { SiteFrame } from '../frame/site-frame'
import { linkTo, navigateTo } from '../frame/site-path'
import { SignInFirst } from '../sign-in/sign-in-first'
import { useTitle } from '../use-title'

/** Where somebody who was hired gives their details, signed in as they applied. */
export function JoinPortal({ id }: { id: string }) {
  const { application, token, error, isStranger, signedIn } = useJoining(id)
  const company = application?.company
  useTitle(company ? `Joining ${company.name}` : 'Joining')
  // Comes before the error and the loading page, since nothing is loaded for a stranger and the
  // loading page would never end.
  if (isStranger)
    return (
      <SignInFirst
        title="Sign in to start joining"
        body="Use the email you applied with. We'll send you a code."
        next={`/apply/${id}/join`}
        onDone={signedIn}
      />
    )
  if (error)
    return (
      <SiteFrame company={company ?? null} accent={application?.accent}>
        <NoticePage title="Joining isn't open" body={error} action={<BackToApplication id={id} />} />
      </SiteFrame>
    )
  if (!application || !token) return <LoadingPage label="Opening joining" />
  return <OpenPortal application={application} token={token} />
}

const BackToApplication = ({ id }: { id: string }) => (
  <a {...linkTo(`/apply/${id}`)} className={SECONDARY}>
    Back to my application
    <ArrowRight aria-hidden="true" />
  </a>
)

function useJoining(id: string) {
  // Without a stored token they are a stranger from the first render, and the effect below asks
  // for nothing.
  const [isStranger, setStranger] = useState(!candToken.get())
  const [application, setApplication] = useState<CandidateApplication>()
  const [token, setToken] = useState('')
  const [error, setError] = useState('')
  useEffect(() => {
    if (isStranger) return
    // Turned off by the cleanup when the id changes or the page is left, so a late answer neither
    // sets state nor moves them elsewhere.
    let isWanted = true
    const open = async () => {
      const application = await candApi.app(id)
      const { status, joining } = application
      // Goes further only for an approved application whose joining is neither sent nor done.
      if (status !== 'approved' || !joining || joining.status === 'sent' || joining.status === 'done')
        return isWanted && navigateTo(`/apply/${id}`, true)
      // Asked for only after the check above, and set together with the application, so the portal
      // opens with both.
      const { token } = await candApi.join(id)
      if (!isWanted) return
      setApplication(application)
      setToken(token)
    }
    open().catch(error => {
      if (!isWanted) return
      if (!(error instanceof RpcError && error.code === 'auth')) return setError(siteErrorText(error))
      // An auth error means that the stored sign-in no longer holds. It is dropped and the sign-in
      // comes up; signing in turns isStranger off, which runs this effect again. Other errors are
      // shown as text.
      candToken.set('')
      setStranger(true)
    })
    return () => {
      isWanted = false
    }
  }, [id, isStranger])
  return { application, token, error, isStranger, signedIn: () => setStranger(false) }
}

function OpenPortal({ application, token }: { application: CandidateApplication; token: string }) {
  const { id, company, accent } = application
  // Gets a fresh token for the same application. useCallback keeps it the same function between
  // renders, as it goes into join, and the effect below loads again whenever join changes.
  const renew = useCallback(async () => (await candApi.join(id)).token, [id])
  const join = useJoinApi(token, id, renew)
  const [joiner, setJoiner] = useState<Joiner>()
  const [error, setError] = useState('')
  useEffect(() => {
    join.call('join.load').then(setJoiner, error => setError(siteErrorText(error)))
  }, [join])
  // Loading ends with either a joiner or an error, so the page below has one of them to show.
  if (!joiner && !error) return <LoadingPage label="Opening joining" />
  return (
    <SiteFrame company={company} accent={accent} size="steps" footer={false}>
      {joiner ? (
        <JoiningSteps
          join={join}
          loaded={joiner}
          onSent={() => navigateTo(`/apply/${id}`, true)}
          back={{ label: 'My application', go: () => navigateTo(`/apply/${id}`) }}
        />
      ) : (
        <NoticePage title="This link doesn't work" body={error} action={<BackToApplication id={id} />} />
      )}
    </SiteFrame>
  )
}
