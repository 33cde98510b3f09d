/*
 * The frame around the screens of a company that doesn't open, with sign-out, a way to other
 * companies and account deletion. A timer reloads the session, and the change it brings is what
 * lets the app move on. A small route of its own switches the main part between the given message
 * and the deletion form, so that form also has an address.
 */
import { ArrowLeft, ChevronsUpDown, type LucideIcon } from 'lucide-react'
import { lazy, type ReactNode, Suspense, useEffect, useEffectEvent } from 'react'
import { type AuthSession, useAuth } from '../../core/auth'
import { setFreshSignIn } from '../../core/sign-in-storage'
import { BrandLockup } from '../../ui/brand/brand-lockup'
import { Button } from '../../ui/button'
import { DropdownMenu, DropdownMenuContent, DropdownMenuTrigger } from '../../ui/dropdown-menu'
import { CompanyItems } from '../chrome/company-items'
import { useCompanies } from '../chrome/use-companies'
import { useRoute } from '../navigation/use-route'

const DeleteAccount = lazy(() =>
  import('../account/delete-account').then(({ DeleteAccount }) => ({ default: DeleteAccount })),
)

/**
 * Three minutes, in milliseconds.
 */
const EVERY = 180_000
const DELETE = 'account.delete'

/** What somebody signed in sees while their company doesn't open; it goes on by itself once it does. Their account they can delete. */
export function OutsideCompany({ icon: Icon, title, children }: OutsideCompanyProps) {
  const auth = useAuth()
  // As an effect event it sees the auth of the latest render, though the timer is set up just
  // once.
  const lookQuietly = useEffectEvent(() => {
    // A hidden tab skips its turn. A failed reload is passed over in silence, as the next turn
    // tries again.
    if (!document.hidden) auth?.reload().catch(() => {})
  })
  useEffect(() => {
    // Overlays starts its opening cover from this mark. Cleared here, it can't bring up the cover
    // when the company opens later.
    setFreshSignIn(false)
    const timer = setInterval(lookQuietly, EVERY)
    return () => clearInterval(timer)
  }, [])
  // There is no module registry out here, so the route gets plain answers: every page is allowed
  // and a page's label is its own name. Whatever page the address names, only account.delete
  // changes what is drawn; the others show the message.
  const { route, go, back } = useRoute({
    params: auth?.params ?? {},
    allows: () => true,
    isPhoneDetail: page => page === DELETE,
    labelOf: page => page,
    whenPageLoaded: () => undefined,
  })

  return (
    <div className="flex h-dvh flex-col">
      <header className="flex h-16 items-center justify-between px-5 sm:px-8">
        <BrandLockup />
        <div className="flex gap-1">
          {auth && <OtherCompanies auth={auth} />}
          <Button size="sm" variant="ghost" onClick={() => auth?.signOut()}>
            Sign out
          </Button>
        </div>
      </header>
      {route.page === DELETE ? (
        <main className="min-h-0 grow">
          <Suspense>
            <DeleteAccount
              back={
                <Button variant="ghost" size="sm" className="mb-2 -ml-3" onClick={() => back('home')}>
                  <ArrowLeft />
                  Back
                </Button>
              }
            />
          </Suspense>
        </main>
      ) : (
        <main className="m-auto flex max-w-md flex-col items-center gap-3 p-6 text-center">
          <span className="grid size-12 place-items-center rounded-lg bg-violet-soft text-violet-ink">
            <Icon className="size-6" aria-hidden="true" />
          </span>
          <h1 className="font-semibold text-xl">{title}</h1>
          {children}
          <Button variant="link" size="sm" onClick={() => go(DELETE)}>
            Delete my account
          </Button>
        </main>
      )}
    </div>
  )
}

/** Whoever works elsewhere as well goes on there. */
function OtherCompanies({ auth }: { auth: AuthSession }) {
  // The hook has to stay above the early return, so that it runs on every render.
  const companies = useCompanies(auth)
  if (!companies.hasSeveral) return null
  // The list is fetched each time the menu opens, not when the screen appears; closing it loads
  // nothing.
  return (
    <DropdownMenu onOpenChange={open => open && companies.load()}>
      <DropdownMenuTrigger asChild>
        <Button size="sm" variant="ghost">
          Companies
          <ChevronsUpDown className="max-sm:hidden" />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end" className="w-64">
        <CompanyItems {...companies} />
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

interface OutsideCompanyProps {
  icon: LucideIcon
  title: string
  children: ReactNode
}
