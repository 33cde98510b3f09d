/*
 * Offers a button with the signed-in person's face that opens a menu of account, company and way
 * out. AccountMenu waits for a session and passes it to OwnMenu, which draws the trigger in one of
 * two shapes and fills the menu by device and access. Companies are asked for when the menu opens,
 * not when the button is drawn. On phones the menu also takes in the appearance and help items,
 * and can offer the app.
 */
import { ChevronsUpDown, Download, LogOut, UserRound } from 'lucide-react'
import { lazy, Suspense, useState } from 'react'
import { ROLE_LABELS } from '../../../model/access'
import { useApp } from '../../core/app-context'
import { type AuthSession, useAuth } from '../../core/auth'
import { phoneShell } from '../../core/phone/phone-shell'
import { Avatar } from '../../ui/avatar'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuLabel,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { useIsPhone } from '../../ui/use-media'
import { GetAppDialog } from '../get-app/get-app-dialog'
import { GET_APP_HIDDEN, showGetApp } from '../get-app/offered'
import { PhoneHelpItems } from '../help/phone-help-items'
import { CompanyItems } from './company-items'
import { ThemeItems } from './theme-menu'
import { useCompanies } from './use-companies'

/**
 * Its code is asked for at the first render of the item, which happens just where phoneShell()
 * gives something. The Suspense around it has no fallback, so the other items show while this one
 * loads.
 */
const AppLockItem = lazy(() =>
  import('../phone/app-lock-item').then(({ AppLockItem }) => ({ default: AppLockItem })),
)

/** Who is signed in, for which company, and the way out. */
export function AccountMenu(props: Omit<OwnMenuProps, 'auth'>) {
  const auth = useAuth()
  // The check sits in a component of its own, so OwnMenu can count on a session and call its hooks
  // without conditions.
  return auth ? <OwnMenu auth={auth} {...props} /> : null
}

interface OwnMenuProps {
  auth: AuthSession
  /**
   * Shrinks the trigger to the face alone, with the names moved to its label and tooltip, and
   * opens the menu to the right instead of upwards.
   */
  compact?: boolean
  /**
   * Handed to the phone help items as their leave.
   */
  onLeave?(): void
}

function OwnMenu({ auth, compact = false, onLeave }: OwnMenuProps) {
  const { go, allows } = useApp()
  const isPhone = useIsPhone()
  // Gives the list, its state and load(). The menu calls load() at each opening, so reopening it
  // is also the way to try again after some companies couldn't be reached.
  const companies = useCompanies(auth)
  // Held here and not in the menu: choosing an item closes the menu, and the dialog, drawn beside
  // it, has to outlive that.
  const [getsApp, setGetsApp] = useState(false)
  // Governs both the menu item and the dialog. If it turns false on a later render, an open dialog
  // goes as well.
  const offersApp = isPhone && showGetApp(GET_APP_HIDDEN)

  const { me, company } = auth.boot
  // Stands in for the company where that has no name: the wide trigger then shows the role in its
  // second line, and the menu's label leaves out the "at" part.
  const role = ROLE_LABELS[me.role]

  return (
    <>
      <DropdownMenu onOpenChange={open => open && companies.load()}>
        <DropdownMenuTrigger asChild>
          {compact ? (
            <button
              type="button"
              data-tour="account"
              aria-label={`${me.name}, ${company.name}`}
              title={`${me.name} · ${company.name}`}
              className="no-hit grid size-10 place-items-center rounded-lg hover:bg-hover"
            >
              <Avatar id={me.id} name={me.name} size={28} />
            </button>
          ) : (
            <button
              type="button"
              data-tour="account"
              className="no-hit flex w-full items-center gap-2.5 rounded-lg p-2 text-left transition-colors hover:bg-hover"
            >
              <Avatar id={me.id} name={me.name} size={32} />
              <span className="min-w-0 grow leading-tight">
                <span className="block truncate font-medium text-compact">{me.name}</span>
                <span className="block truncate text-muted text-xs" title={`${company.name} · ${role}`}>
                  {company.name || role}
                </span>
              </span>
              <ChevronsUpDown className="size-3.5 shrink-0 text-faint" aria-hidden="true" />
            </button>
          )}
        </DropdownMenuTrigger>
        <DropdownMenuContent
          side={compact ? 'right' : 'top'}
          align={compact ? 'end' : 'start'}
          className="w-64"
        >
          {offersApp && (
            <>
              <DropdownMenuItem onSelect={() => setGetsApp(true)}>
                <Download />
                Get the VexoKX app
              </DropdownMenuItem>
              <DropdownMenuSeparator />
            </>
          )}
          <DropdownMenuLabel>
            <span className="block truncate font-medium">{me.email}</span>
            <span className="block truncate font-normal text-muted text-xs">
              {company.name ? `${role} at ${company.name}` : role}
            </span>
          </DropdownMenuLabel>
          {companies.hasSeveral && (
            <>
              <DropdownMenuSeparator />
              <CompanyItems {...companies} />
            </>
          )}
          <Suspense>{phoneShell() && <AppLockItem />}</Suspense>
          {isPhone && <ThemeItems />}
          {isPhone && <PhoneHelpItems leave={onLeave} />}
          <DropdownMenuSeparator />
          {allows('settings.account') && (
            <DropdownMenuItem onSelect={() => go('settings.account')}>
              <UserRound />
              My account
            </DropdownMenuItem>
          )}
          <DropdownMenuItem onSelect={() => auth.signOut()}>
            <LogOut />
            Sign out
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      {offersApp && <GetAppDialog open={getsApp} onClose={() => setGetsApp(false)} />}
    </>
  )
}
