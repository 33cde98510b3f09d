/*
 * Turns the phone's permission and push token into a title, an advice and whether a button can
 * help. The checks run from the hardest block to none, and the first that fits decides.
 */
import { isAppleMobile } from '../../../core/device'
import { phonePushState } from '../../../core/phone/phone-push'

export interface LocalPushState {
  ok: boolean
  title: string
  detail: string
  canTurnOn: boolean
  /** this phone's own push token; empty when unknown */
  mine: string
}

/** Whether this phone lets messages through, and what to do when it doesn't. Rejects in a browser. */
export async function localPushState(): Promise<LocalPushState> {
  const { permission, token } = await phonePushState()
  const isApple = isAppleMobile()
  // Starts from the answer for a phone that isn't ready. Each return spreads it first, so what a
  // case sets after it wins.
  const state = { ok: false, canTurnOn: false, mine: token }
  // Must come before the wider check below, which would also catch "denied" and offer a button,
  // while here the way back is through the phone's settings.
  if (permission === 'denied')
    return {
      ...state,
      title: 'Notifications are off for VexoKX on this phone',
      detail: isApple
        ? "Open the iPhone's Settings › Notifications › VexoKX, turn on Allow Notifications, then come back."
        : "Open your phone's Settings › Apps › VexoKX › Notifications, allow them, then come back.",
    }
  if (permission !== 'granted')
    return {
      ...state,
      title: "You haven't allowed notifications on this phone yet",
      detail: 'Turn them on: your phone asks once.',
      canTurnOn: true,
    }
  // Permission alone isn't enough: a granted phone with an empty token is still not ok.
  if (!token)
    return {
      ...state,
      title: "This phone hasn't registered for notifications yet",
      detail: 'Check it has internet, then open VexoKX again. If it stays, reinstall the app.',
    }
  return {
    ...state,
    ok: true,
    title: "This phone allows VexoKX's notifications",
    detail: isApple
      ? "Banners, sounds and Focus are set in the iPhone's Settings › Notifications › VexoKX."
      : "Each kind (Messages, Approvals, Work, Updates) can be tuned in the phone's settings for VexoKX.",
  }
}
