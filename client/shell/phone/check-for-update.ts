import type { AndroidRelease } from '../../../model/rpc'
import { phoneShell } from '../../core/phone/phone-shell'
import { offerUpdate } from '../update/update-offer'
import {
  fetchAndroidRelease,
  packageLink,
  pickUpdate,
  readLater,
  type UpdateToOffer,
} from './android-release'

const STORES = ['com.android.vending', 'com.google.android.feedback']

/** Whether the app came from our own download page: a store brings its updates by itself. */
export async function isSideLoaded() {
  const phone = phoneShell()
  if (phone?.platform !== 'android') return false
  return !STORES.includes(await phone.installer().catch(() => ''))
}

/** Offers a newer release in the app's frame, and to `show` unless it was put off. */
export async function checkForUpdate(show: (update?: UpdateToOffer) => void) {
  const build = await phoneShell()
    ?.appBuild()
    .catch(() => 0)
  if (!build) return
  const release = await fetchAndroidRelease()
  const now = Date.now()
  show(pickUpdate(release, build, readLater(), now))
  const update = pickUpdate(release, build, undefined, now)
  offerUpdate(update && !update.required ? offerOf(update.release) : undefined)
}

function offerOf(release: AndroidRelease) {
  return {
    kind: 'apk' as const,
    version: release.versionName,
    notes: release.notes,
    async act() {
      await openDownload(release)
      return 'The download opens in your browser. When it finishes, tap it, then Install.'
    },
  }
}

export async function openDownload(release?: Partial<AndroidRelease>) {
  await phoneShell()?.openPage(packageLink(release))
}
