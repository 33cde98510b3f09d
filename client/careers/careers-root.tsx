/*
 * Maps the address to a page of the careers site and draws it, with a loading page while its code
 * is fetched and a notice if it fails. The address is split at its slashes and compared with the
 * routes in order; the parts and a reader for the query then go to the page of the one that fits.
 * Larger pages are loaded when first shown, and the toasts load apart from the page.
 */
import { lazy, type ReactNode, Suspense } from 'react'
import { APPLICATION_ID, JOB_SLUG, SITE_SLUG } from '../../model/hiring/careers'
import { FallbackBoundary } from '../ui/fallback-boundary'
import { PRIMARY } from './frame/controls'
import { LoadingPage, NoticePage } from './frame/notice-page'
import { lastShown, SiteFrame } from './frame/site-frame'
import { useSitePath } from './frame/site-path'
import { SkipLink } from './frame/skip-link'
import { CareersPage } from './jobs/careers-page'
import { JobPage } from './jobs/job-page'
import { JoinNotOpen } from './joining/join-not-open'
import { readGoogleReturn } from './sign-in/google-return'

/**
 * Runs once, as the module loads and before the first render, so a token brought by the address is
 * stored before a page looks for one.
 */
const signInError = readGoogleReturn()

// Whoever only looks at a job fetches none of these.
const Toasts = lazy(() => import('./frame/toasts').then(({ Toasts }) => ({ default: Toasts })))
/**
 * If the portal's code can't be fetched, JoinNotOpen takes its place, so this failure doesn't
 * reach the boundary.
 */
const JoinPortal = lazy(() =>
  import('./joining/join-portal').then(
    ({ JoinPortal }) => ({ default: JoinPortal }),
    () => ({ default: JoinNotOpen }),
  ),
)
const MyApplicationsPage = lazy(() =>
  import('./me/my-applications-page').then(({ MyApplicationsPage }) => ({ default: MyApplicationsPage })),
)
const ApplicationRunner = lazy(() =>
  import('./apply/application-runner').then(({ ApplicationRunner }) => ({ default: ApplicationRunner })),
)

const RsvpLinkPage = lazy(() =>
  import('./interviews/rsvp-link-page').then(({ RsvpLinkPage }) => ({ default: RsvpLinkPage })),
)

interface Route {
  /** each part of the address: a word, or what it looks like */
  at: (string | RegExp)[]
  /** `asked` reads the address's query */
  page(parts: string[], asked: (name: string) => string): ReactNode
}

/**
 * The first fitting route wins. `parts` begins with the fixed word, which is why the pages skip
 * their first entry. A pattern must not carry the g flag, as `test` would then remember its place
 * between calls.
 */
const ROUTES: Route[] = [
  {
    at: ['careers', SITE_SLUG],
    page: ([, site = ''], asked) => <CareersPage site={site} source={asked('src')} />,
  },
  {
    at: ['jobs', SITE_SLUG, JOB_SLUG],
    page: ([, site = '', job = ''], asked) => (
      <JobPage site={site} job={job} source={asked('src')} start={asked('start')} />
    ),
  },
  { at: ['apply', 'rsvp'], page: (_parts, asked) => <RsvpLinkPage link={asked('t')} /> },
  { at: ['apply', APPLICATION_ID], page: ([, id = '']) => <ApplicationRunner id={id} /> },
  { at: ['apply', APPLICATION_ID, 'join'], page: ([, id = '']) => <JoinPortal id={id} /> },
  { at: ['me'], page: () => <MyApplicationsPage /> },
]

/** The careers site: for people who have no part in a company yet. */
export function CareersRoot() {
  const { pathname, searchParams } = new URL(useSitePath(), location.origin)
  // Trailing slashes don't count: `/me/` becomes `/me` and the parts are just `me`.
  const path = pathname.replace(/\/+$/, '')
  const parts = path.slice(1).split('/')
  // The number of parts has to agree too, so `/apply/<id>/join` doesn't end up at the page for
  // `/apply/<id>`.
  const route = ROUTES.find(
    ({ at }) =>
      at.length === parts.length &&
      at.every((wanted, place) => {
        const part = parts[place] as string
        return typeof wanted === 'string' ? wanted === part : wanted.test(part)
      }),
  )
  // The path as key gives each page a fresh boundary, so one that failed doesn't block the next; a
  // change in the query alone keeps it. The toasts have a Suspense of their own, so that waiting
  // for them doesn't hide the page.
  return (
    <>
      <SkipLink />
      <Suspense fallback={<LoadingPage />}>
        <FallbackBoundary key={path} fallback={<NotOpened />}>
          {route ? route.page(parts, name => searchParams.get(name) ?? '') : <NotFound />}
        </FallbackBoundary>
      </Suspense>
      <Suspense>
        <Toasts first={signInError} />
      </Suspense>
    </>
  )
}

/**
 * Loads the whole document again, because React's `lazy` remembers a failed import and drawing the
 * page once more would fail in the same way.
 */
const NotOpened = () => (
  <SiteFrame {...lastShown}>
    <NoticePage
      title="This page didn't open"
      body="What you saved is kept. Load it again, once you have a connection."
      action={
        <button type="button" className={PRIMARY} onClick={() => location.reload()}>
          Load it again
        </button>
      }
    />
  </SiteFrame>
)

const NotFound = () => (
  <SiteFrame company={null}>
    <NoticePage title="This page isn't here" body="Check the link, or open the job page again." />
  </SiteFrame>
)
