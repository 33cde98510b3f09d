import { tabStorage } from '../../core/device-storage'
import { type ForcedUpdate, onForcedUpdate, resetForcedUpdate } from '../../core/forced-update'
import { openUrl } from '../../core/phone/open-url'
import { type PhoneShell, phoneShell } from '../../core/phone/phone-shell'
import { SERVICE_ORIGIN } from '../../core/service-origin'
import { onDarkChange } from '../../ui/theme-color'
import { goBack } from './back-button'
import { sendLinksToPhone } from './links'
import { startLock } from './lock-screen'
import { startUpdates } from './update-sheet'

const LAUNCH = 'vkx.launch'

let isStarted = false

/** Makes the page behave as people expect of an app. */
export function startBridge() {
  const phone = phoneShell()
  if (isStarted || !phone) return
  isStarted = true
  sendLinksToPhone(phone)
  phone.onBack(canGoBack => goBack(phone, canGoBack))
  phone.onLink(openUrl)
  followLaunchLink(phone).catch(() => {})
  onDarkChange(phone.styleBars)
  startLock()
  void startUpdates()
  onForcedUpdate(showForcedUpdate)
  requestAnimationFrame(() => setTimeout(phone.hideSplash, 120))
}

/** The link that started the app, once: a page that loads again stays where it is. */
async function followLaunchLink(phone: PhoneShell) {
  const link = await phone.launchLink()
  if (!link || tabStorage.get(LAUNCH) === link) return
  tabStorage.set(LAUNCH, link)
  if (new URL(link, SERVICE_ORIGIN).search !== location.search) openUrl(link)
}

function showForcedUpdate(update: ForcedUpdate) {
  import('./forced-update-screen').then(
    ({ showForcedUpdate }) => showForcedUpdate(update),
    // the next refusal tries again
    resetForcedUpdate,
  )
}
