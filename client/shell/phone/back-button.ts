import { toast } from 'sonner'
import type { PhoneShell } from '../../core/phone/phone-shell'
import { anyLayerOpen, shellNav } from '../../ui/history-layers'
import { isPageHeldBack } from './cover-page'

const OPEN_PANEL =
  ':is([role=dialog], [role=menu], [role=listbox])[data-state=open], [data-radix-popper-content-wrapper]'
const TWICE_WITHIN = 2_200

let lastBackAtHome = 0

/** The phone's Back closes what is open, then goes back, then home, and from there leaves the app. */
export function goBack(phone: PhoneShell, canGoBack: boolean) {
  // behind the lock nobody sees what would close, or go with all that is typed in it
  if (isPageHeldBack()) return
  if (anyLayerOpen()) return history.back()
  if (document.querySelector(OPEN_PANEL)) return pressEscape()
  if (shellNav.page() === 'home') return leaveOnSecondPress(phone)
  if (canGoBack) history.back()
  else shellNav.home()
}

function pressEscape() {
  const key = { key: 'Escape', code: 'Escape', keyCode: 27, bubbles: true, cancelable: true }
  const target = document.activeElement ?? document.body
  target.dispatchEvent(new KeyboardEvent('keydown', key))
}

function leaveOnSecondPress(phone: PhoneShell) {
  if (Date.now() - lastBackAtHome < TWICE_WITHIN) return phone.exit()
  lastBackAtHome = Date.now()
  toast('Press back again to leave VexoKX', { id: 'vkx-exit', duration: 2_000 })
}
