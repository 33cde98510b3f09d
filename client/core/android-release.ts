import type { AndroidRelease } from '../../model/rpc'
import { SERVICE_ORIGIN } from './service-origin'

/** The newest release, as the service tells it; null when there is none yet. */
export async function readAndroidRelease() {
  const response = await fetch(`${SERVICE_ORIGIN}/app/android.json`, {
    cache: 'no-store',
    signal: AbortSignal.timeout(8_000),
  })
  if (!response.ok) throw new Error(`The release answered ${response.status}`)
  const answer: AndroidRelease | undefined = await response.json()
  const isRelease = Number.isInteger(answer?.versionCode) && typeof answer?.versionName === 'string'
  return isRelease && answer ? answer : null
}
