import './core/older-browsers'
import './ui/base.css'
import './shell/shell.css'
import { lazy, StrictMode, Suspense } from 'react'
import { createRoot } from 'react-dom/client'
import { linkAt } from '../model/outside-links'
import { keepConnectQuery } from './core/connect-handoff'
import { restoreKeptFields, watchTypedFields } from './core/kept-fields'
import { connectPhone } from './core/phone/connect-phone'
import { startWorker } from './core/worker/start-worker'
import { OutsidePage } from './outside-page'
import { AppRoot, companyAhead } from './shell/app/app-root'
import { AppBoundary } from './shell/app/boundaries'
import { readBanglaDigits } from './shell/entry/bangla-digits'
import { reportUncaughtErrors } from './shell/entry/client-errors'
import { installClockFormat } from './shell/entry/clock-format'
import { OfflineBanner } from './shell/entry/offline-banner'
import { followNewBuilds } from './shell/entry/reload-into-new-build'
import { catchStrayDrops } from './shell/entry/stray-drops'
import { followVisibleViewport } from './shell/entry/visible-viewport'
import { keepInstallOffer } from './shell/get-app/install-offer'
import { GET_APP_HIDDEN } from './shell/get-app/offered'
import { steerRadioGroups } from './ui/radio-keys'
import { catchSecondTaps } from './ui/second-taps'
import { applySavedTheme, followThemeColor } from './ui/theme-color'
import { watchFocus } from './ui/watch-focus'

keepConnectQuery()
installClockFormat()
reportUncaughtErrors()
watchTypedFields()
readBanglaDigits()
catchSecondTaps()
catchStrayDrops()
watchFocus()
steerRadioGroups()
restoreKeptFields(left => void import('./shell/entry/kept-card').then(({ showKept }) => showKept(left)))
applySavedTheme()
followThemeColor()
followVisibleViewport()
if (!GET_APP_HIDDEN) keepInstallOffer()

const Company = companyAhead(() => import('./company'))
const opened = linkAt(location)
// also for people who have no account yet
const GetAppPage =
  location.pathname === '/app' &&
  lazy(() => import('./shell/get-app/get-app-page').then(({ GetAppPage }) => ({ default: GetAppPage })))

void connectPhone().then(isPhone => {
  if (isPhone) void import('./shell/phone/bridge').then(({ startBridge }) => startBridge())
  else {
    void startWorker(link => location.assign(link))
    followNewBuilds()
  }
  createRoot(document.getElementById('root') as HTMLElement).render(
    <StrictMode>
      {opened?.page === 'own' ? (
        <OutsidePage link={opened.link} token={opened.key} />
      ) : GetAppPage ? (
        <AppBoundary>
          <Suspense>
            <GetAppPage />
          </Suspense>
        </AppBoundary>
      ) : (
        <AppRoot Company={Company} />
      )}
    </StrictMode>,
  )
})

// A root of its own: it still speaks when the app's doesn't.
const net = document.createElement('div')
net.id = 'vkx-net'
document.body.append(net)
createRoot(net).render(<OfflineBanner />)
