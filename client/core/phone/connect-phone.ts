import { setBuildSource } from '../app-headers'
import { setHapticsPlayer } from '../haptics'
import { phoneShell } from './phone-shell'

declare global {
  interface Window {
    /** how a page reaches the Android app around it, and the iPhone's */
    androidBridge?: unknown
    webkit?: { messageHandlers?: { bridge?: unknown } }
  }
}

/** Gives the page what the phone app around it offers; whether there is one. A browser loads nothing for it. */
export async function connectPhone() {
  if (window.androidBridge || window.webkit?.messageHandlers?.bridge)
    window.vkxPhone = await import('./capacitor-shell').then(
      ({ capacitorShell }) => capacitorShell,
      () => undefined,
    )
  const phone = phoneShell()
  if (!phone) return false
  setHapticsPlayer(phone.feel)
  // the service holds the number against Android's releases
  if (phone.platform === 'android') setBuildSource(phone.appBuild)
  return true
}
