import type { AndroidRelease } from '../../../model/rpc'
import { readAndroidRelease } from '../../core/android-release'
import { deviceStorage, readKept } from '../../core/device-storage'
import { SERVICE_ORIGIN } from '../../core/service-origin'

const SEEN = 'vkx.update.seen'
const LATER = 'vkx.update.later'
const SEEN_FOR = 600_000
const LATER_FOR = 6 * 3_600_000

interface Later {
  /** the release that was put off */
  code: number
  until: number
}

export interface UpdateToOffer {
  release: AndroidRelease
  /** nobody may go on without it */
  required: boolean
}

/** The newest release, as heard within ten minutes; without an answer, the last one heard of. */
export async function fetchAndroidRelease() {
  const seen = readKept<{ at: number; rel: AndroidRelease | null }>(SEEN)
  if (seen && Date.now() - seen.at < SEEN_FOR) return seen.rel ?? undefined
  try {
    const release = await readAndroidRelease()
    deviceStorage.set(SEEN, JSON.stringify({ at: Date.now(), rel: release }))
    return release ?? undefined
  } catch {
    return seen?.rel ?? undefined
  }
}

/** For whoever heard that it asks for something else by now. */
export const forgetRelease = () => deviceStorage.set(SEEN, '')

export function pickUpdate(
  release: AndroidRelease | undefined,
  installed: number,
  later: Later | undefined,
  now: number,
): UpdateToOffer | undefined {
  if (!release || release.versionCode <= installed) return undefined
  const required = installed < (release.minVersionCode ?? 0)
  const isPutOff = later?.code === release.versionCode && later.until > now
  return isPutOff && !required ? undefined : { release, required }
}

export const readLater = () => readKept<Later>(LATER)

export function putOff({ versionCode }: AndroidRelease) {
  deviceStorage.set(LATER, JSON.stringify({ code: versionCode, until: Date.now() + LATER_FOR }))
}

export const packageLink = (release?: Partial<AndroidRelease>) =>
  release?.url || `${SERVICE_ORIGIN}/app/vexokx-android.apk`
