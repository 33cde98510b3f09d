import { lazy, Suspense } from 'react'
import { useAuth } from '../../core/auth'
import { phoneShell } from '../../core/phone/phone-shell'
import { webPushSupported } from './web-push'

const PushAsk = lazy(() => import('./push-ask').then(({ PushAsk }) => ({ default: PushAsk })))
const WebPushAsk = lazy(() => import('./web-push-ask').then(({ WebPushAsk }) => ({ default: WebPushAsk })))

/** Brings messages to this device. It belongs to its owner, so not to whom they view the app as. */
export function DevicePush() {
  if (useAuth()?.boot.viewAs) return null
  return (
    <Suspense>
      {phoneShell() && <PushAsk />}
      {!phoneShell() && webPushSupported() && <WebPushAsk />}
    </Suspense>
  )
}
