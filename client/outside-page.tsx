import { type ComponentType, lazy, Suspense } from 'react'
import type { LinkWith } from '../model/outside-links'
import { AppBoundary } from './shell/app/boundaries'
import { Loading } from './ui/loading'

type LinkToPage = LinkWith<{ page: 'own' }>

const PAGES: Record<LinkToPage, { opening: string; Page: ComponentType<{ token: string }> }> = {
  join: {
    opening: 'Opening joining',
    Page: lazy(() =>
      import('./people/joining/steps/join-invite').then(({ JoinInvite }) => ({ default: JoinInvite })),
    ),
  },
  'compliance-request': {
    opening: 'Opening the request',
    Page: lazy(() =>
      import('./compliance/request/request-page').then(({ RequestPage }) => ({ default: RequestPage })),
    ),
  },
  'audit-folder': {
    opening: 'Opening the folder',
    Page: lazy(() =>
      import('./money/reports/folders/audit-page').then(({ AuditPage }) => ({ default: AuditPage })),
    ),
  },
  'certificate-check': {
    opening: 'Checking the certificate',
    Page: lazy(() =>
      import('./training/certificates/certificate-check-page').then(({ CertificateCheckPage }) => ({
        default: CertificateCheckPage,
      })),
    ),
  },
}

/** Says what went wrong; nobody waits for it before that. */
const Toaster = lazy(() => import('./ui/toaster').then(({ Toaster }) => ({ default: Toaster })))

/** What a link opens for whoever has no account, or can't sign in yet. */
export function OutsidePage({ link, token }: { link: LinkToPage; token: string }) {
  const { opening, Page } = PAGES[link]
  return (
    <AppBoundary>
      <Suspense fallback={<Loading label={opening} className="h-full" />}>
        <Page token={token} />
      </Suspense>
      <Suspense>
        <Toaster />
      </Suspense>
    </AppBoundary>
  )
}
