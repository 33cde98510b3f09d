import { deviceStorage } from '../../core/device-storage'
import { type Biometry, phoneShell } from '../../core/phone/phone-shell'

const LOCK = 'vkx.lock'

const NAMES: Partial<Record<Biometry, string>> = {
  faceId: 'Face ID',
  touchId: 'Touch ID',
  fingerprint: 'fingerprint',
  face: 'face unlock',
}

export const lockOn = () => deviceStorage.get(LOCK) === '1'

/** What the phone unlocks with; nothing when it has no lock of its own. */
export async function unlockName() {
  const phone = await phoneShell()
    ?.lock.check()
    .catch(() => undefined)
  if (!phone?.isAvailable && !phone?.deviceIsSecure) return undefined
  return NAMES[phone.kind] ?? (phone.deviceIsSecure ? 'your passcode' : undefined)
}

/** Whether it is now as wanted: only its owner can turn it on. */
export async function setLock(on: boolean) {
  if (on && !(await confirmIdentity("Confirm it's you to turn on the app lock"))) return false
  deviceStorage.set(LOCK, on ? '1' : '0')
  return true
}

/** Whether the phone's owner showed themselves to it. */
export async function confirmIdentity(reason: string) {
  const phone = phoneShell()
  if (!phone) return false
  return phone.lock.authenticate({ title: 'Unlock VexoKX', reason, cancel: 'Not now' }).then(
    () => true,
    () => false,
  )
}
