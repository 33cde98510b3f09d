/*
 * Draws the shell around a page: header, main column and footer, and sets the accent for the whole
 * document. Each frame drawn with a company also notes that company and accent in `lastShown`, a
 * module-wide object that a loading page spreads into its own frame. The header's link to the
 * applications depends on the stored token and the current path, which are read outside React's
 * state.
 */
import { FileText } from 'lucide-react'
import { type ReactNode, useEffect, useSyncExternalStore } from 'react'
import type { SiteCompany } from '../../../model/careers/candidate'
import { candToken } from '../cand-token'
import { CompanyMark } from './company-mark'
import { linkTo } from './site-path'
import { ThemeToggle } from './theme-toggle'
import { useAccentTheme } from './use-accent-theme'

/**
 * `steps` is as narrow as `form` until the `lg` breakpoint, then as wide as `read`, which leaves
 * room for a second column.
 */
const WIDTHS = {
  form: 'max-w-[600px]',
  read: 'max-w-[1080px]',
  list: 'max-w-[720px]',
  steps: 'max-w-[600px] lg:max-w-[1080px]',
}

interface SiteFrameProps {
  /** null where none is known; nothing leaves the header out */
  company?: SiteCompany | null | undefined
  /**
   * Without one, the accent of the page before is taken off the document.
   */
  accent?: string | undefined
  size?: keyof typeof WIDTHS
  footer?: boolean
  children: ReactNode
}

/** Whose pages were shown last: what loads next keeps their look. */
export const lastShown: Pick<SiteFrameProps, 'company' | 'accent'> = { company: null }

/** What every page of the careers site stands in. */
export function SiteFrame({ company, accent, size = 'form', footer = true, children }: SiteFrameProps) {
  useAccentTheme(accent)
  // Runs after the frame is drawn, and only with a company: an error page with `company={null}`
  // leaves the last look in place. The object is changed, not replaced, since others import that
  // same object. An undefined accent is copied too, so an old colour can't stay beside a new
  // company.
  useEffect(() => {
    if (company) Object.assign(lastShown, { company, accent })
  }, [company, accent])
  // `tabIndex={-1}` on main lets the skip link move the focus there without making it a stop for
  // the Tab key.
  return (
    <div className="ap-glow flex min-h-dvh flex-col px-5 pt-(--sa-top) sm:px-8">
      {company !== undefined && <SiteHeader company={company} />}
      <main
        id="main"
        tabIndex={-1}
        className={`mx-auto flex w-full grow flex-col outline-none ${WIDTHS[size]}`}
      >
        {children}
      </main>
      {footer && <SiteFooter />}
    </div>
  )
}

function SiteHeader({ company }: { company: SiteCompany | null }) {
  // With a logo the name is kept for screen readers only, because the image has an empty alt text.
  // Without one the name is shown, cut short if it is too long.
  return (
    <header className="mx-auto flex h-16 w-full max-w-[1080px] shrink-0 items-center gap-3">
      {company && (
        <span className="flex min-w-0 items-center gap-2.5 font-semibold text-reading">
          <CompanyMark company={company} size={company.logo ? 28 : 30} />
          <span className={company.logo ? 'sr-only' : 'truncate'}>{company.name}</span>
        </span>
      )}
      <span className="grow" />
      <ThemeToggle />
      <MyApplicationsLink />
    </header>
  )
}

function MyApplicationsLink() {
  // The last function answers for server rendering and hydration, where there is no token to read:
  // the link is absent at first and appears after that.
  const isOffered = useSyncExternalStore(
    onFocus,
    () => candToken.get() !== '' && location.pathname !== '/me',
    () => false,
  )
  if (!isOffered) return null
  return (
    <a
      {...linkTo('/me')}
      title="My applications"
      className="-mr-2 inline-flex h-10 items-center gap-2 rounded-full px-3 font-medium text-muted text-sm transition-colors hover:bg-hover hover:text-foreground [&_svg]:size-[18px] sm:[&_svg]:hidden"
    >
      <FileText aria-hidden="true" />
      <span className="max-sm:sr-only">My applications</span>
    </a>
  )
}

/** They may have signed in or out in another tab. */
function onFocus(hear: () => void) {
  // `storage` fires only in the other tabs, so a change made in this one is picked up at the next
  // focus or render.
  for (const event of ['focus', 'storage']) addEventListener(event, hear)
  return () => {
    for (const event of ['focus', 'storage']) removeEventListener(event, hear)
  }
}

const SiteFooter = () => (
  <footer className="mx-auto mt-16 flex w-full max-w-[1080px] items-center justify-between border-line border-t py-6 pb-[max(24px,var(--sa-bottom))] text-compact text-faint">
    <span>Hiring by VexoKX</span>
    <a
      href="/privacy.html"
      target="_blank"
      rel="noreferrer"
      className="hover:text-foreground hover:underline"
    >
      Privacy
    </a>
  </footer>
)
