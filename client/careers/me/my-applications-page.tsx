/*
 * Draws the list of a candidate's applications, or what takes its place until they are known.
 * useMyApplications holds the state: with a stored token it asks for the candidate, and the
 * outcome decides whether MyApplicationsPage shows the list, an error, a wait or the invitation to
 * sign in. The sheet hands over the same CandidateMe that the first load gives, so both ways end
 * in ApplicationList. Signing out drops it again and leads back to the invitation.
 */
import { ArrowRight, LogOut } from 'lucide-react'
import { useEffect, useState } from 'react'
import type { CandidateAppRow, CandidateMe } from '../../../model/careers/candidate'
import { RpcError } from '../../core/rpc'
import { Badge } from '../../ui/badge'
import { candApi, siteErrorText } from '../cand-api'
import { candToken } from '../cand-token'
import { DISPLAY, PRIMARY, QUIET } from '../frame/controls'
import { APPLICATION_STATUS } from '../frame/looks'
import { LoadingPage, NoticePage } from '../frame/notice-page'
import { SiteFrame } from '../frame/site-frame'
import { linkTo } from '../frame/site-path'
import { SignInSheet } from '../sign-in/sign-in-sheet'
import { useTitle } from '../use-title'

/** Where somebody applied, in all companies. */
export function MyApplicationsPage() {
  useTitle('My applications')
  const { me, error, isSigningIn, setSigningIn, google, enter, signOut } = useMyApplications()
  // The order of these checks matters. A failed load leaves isSigningIn undefined, so the error
  // has to be looked at before it, or the loading page would stand for ever.
  if (me) return <ApplicationList me={me} onSignOut={signOut} />
  if (error)
    return (
      <SiteFrame company={null}>
        <NoticePage title="Couldn't load your applications" body={error} />
      </SiteFrame>
    )
  // Only undefined means waiting; false is a sheet that was closed, and still shows the notice
  // with its button.
  if (isSigningIn === undefined) return <LoadingPage />
  return (
    <SiteFrame company={null}>
      <NoticePage
        title="My applications"
        body="Sign in with the email you applied with."
        action={
          <button type="button" className={PRIMARY} onClick={() => setSigningIn(true)}>
            Sign in
            <ArrowRight className="ap-arrow" aria-hidden="true" />
          </button>
        }
      />
      <SignInSheet open={isSigningIn} onOpenChange={setSigningIn} onDone={enter} next="/me" google={google} />
    </SiteFrame>
  )
}

function useMyApplications() {
  const [me, setMe] = useState<CandidateMe>()
  const [error, setError] = useState('')
  /** unknown while a sign-in from before is tried */
  const [isSigningIn, setSigningIn] = useState(candToken.get() ? undefined : true)
  const [google, setGoogle] = useState(false)
  // Asked once, side by side. Where the config can't be had, google stays false and the sheet
  // offers email alone.
  useEffect(() => {
    candApi.config().then(
      ({ google }) => setGoogle(google),
      () => {},
    )
    // Without a token isSigningIn began as true, so the sheet is open already and there is nobody
    // to ask about.
    if (!candToken.get()) return
    candApi.me().then(setMe, error => {
      // Only an 'auth' error speaks against the token. After any other failure it is kept, so that
      // loading the page again can still succeed.
      if (!(error instanceof RpcError && error.code === 'auth')) return setError(siteErrorText(error))
      candToken.set('')
      setSigningIn(true)
    })
  }, [])
  return {
    ...{ me, error, isSigningIn, setSigningIn, google },
    // Comes from the sheet's onDone. The steps of signing in have stored the token by then, so
    // only the state changes here.
    enter(me: CandidateMe) {
      setMe(me)
      setSigningIn(false)
    },
    // A failed request is swallowed, so the token goes from this device even when the line is
    // down. Setting false shows the notice with the sheet closed: undefined would bring the
    // loading page, true would ask for an email at once.
    async signOut() {
      await candApi.out().catch(() => {})
      candToken.set('')
      setMe(undefined)
      setSigningIn(false)
    },
  }
}

/**
 * With isAway the list may be incomplete, so an empty one must not claim that there are no
 * applications: no apps and isAway true gives only the line about coming back.
 */
const ApplicationList = ({
  me: { candidate, apps, isAway },
  onSignOut,
}: {
  me: CandidateMe
  onSignOut(): void
}) => (
  <SiteFrame company={null} size="list">
    <div className="ap-enter pt-6 sm:pt-12">
      <h1 className={DISPLAY}>My applications</h1>
      <div className="mt-3 flex flex-wrap items-center justify-between gap-x-4">
        <p className="text-muted text-reading [overflow-wrap:anywhere]">
          <b className="font-semibold text-foreground">{candidate.name}</b> · {candidate.email}
        </p>
        <button type="button" className={`${QUIET} -mx-4`} onClick={onSignOut}>
          <LogOut aria-hidden="true" />
          Sign out
        </button>
      </div>
      {apps.length ? (
        <ul className="mt-6 space-y-4">
          {apps.map(app => (
            <li key={app.id}>
              <ApplicationCard app={app} />
            </li>
          ))}
        </ul>
      ) : (
        !isAway && <p className="mt-8 text-base text-muted">No applications yet.</p>
      )}
      {isAway && (
        <p role="status" className="mt-8 text-base text-muted">
          Some of your applications can't be shown just now. They are safe: come back in a minute.
        </p>
      )}
    </div>
  </SiteFrame>
)

function ApplicationCard({ app }: { app: CandidateAppRow }) {
  // A status that the table doesn't know is shown by its raw name in a neutral tone, instead of
  // breaking the whole list.
  const { label, tone } = APPLICATION_STATUS[app.status] ?? { label: app.status, tone: 'neutral' }
  // Picks out the application that was begun but not sent on: it gets the violet ring and a bold
  // last line.
  const isOpen = app.status === 'started'
  return (
    <a
      {...linkTo(`/apply/${app.id}`)}
      className={`block rounded-xl border bg-card transition-[border-color,box-shadow] hover:shadow-raised ${isOpen ? 'border-violet ring-3 ring-violet/15' : 'hover:border-line-strong'}`}
    >
      <span className="flex items-center gap-3.5 p-4 sm:p-5">
        <CompanyTile name={app.company} logo={app.logo} />
        <span className="min-w-0 grow">
          <span className="block font-semibold text-base [overflow-wrap:anywhere]">{app.job}</span>
          <span className="block truncate text-muted">{app.company}</span>
        </span>
        <Badge tone={tone}>{label}</Badge>
      </span>
      <span
        className={`flex items-center justify-between gap-3 border-line border-t px-4 py-3 sm:px-5 ${isOpen ? 'font-semibold' : 'text-muted'}`}
      >
        {app.next}
        <ArrowRight className="size-4 shrink-0" aria-hidden="true" />
      </span>
    </a>
  )
}

/**
 * The name is spread into whole characters before the first is taken, so an emoji at its start
 * isn't cut in half. A blank name gives '?'. The logo's alt is empty because the card writes the
 * company's name beside it.
 */
const CompanyTile = ({ name, logo }: { name: string; logo: string }) => (
  <span className="grid size-10 shrink-0 place-items-center overflow-hidden rounded-md border border-line bg-white font-semibold text-[#57545c]">
    {logo ? <img src={logo} alt="" className="size-full object-contain p-1" /> : ([...name.trim()][0] ?? '?')}
  </span>
)
