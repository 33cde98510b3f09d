import type { ChangeCall, ReadCall } from '../call'
import { type ConnectedService, connect, connectionTo } from '../connections'
import { numberAt, textAt } from './loose'

/** What opens an account elsewhere, and for how long; 0 for one without an end. */
export interface Opened {
  token: string
  refresh?: string
  seconds: number
}

/** As services answer that follow OAuth. */
export const openedIn = (answer: unknown): Opened => ({
  ...{ token: textAt(answer, 'access_token'), refresh: textAt(answer, 'refresh_token') },
  seconds: numberAt(answer, 'expires_in'),
})

/** What opens an account from now on, sealed. */
export const keepTokens = (call: ChangeCall, service: ConnectedService, opened: Opened) =>
  connect(
    call,
    service,
    { endsAt: endOf(call, opened) },
    opened.token,
    opened.refresh ? { refresh: opened.refresh } : {},
  )

export const endOf = ({ now }: ReadCall, { seconds }: Opened) =>
  seconds ? new Date(now.getTime() + seconds * 1000).toISOString() : ''

/** Before that, nothing is sent with a token: uploads take their time. */
const SPARE = 15 * 60_000

/** Whether a token is to be renewed before anything is sent with it. */
export function isStale(call: ReadCall, service: ConnectedService) {
  const { of, secrets } = connectionTo(call, service) ?? {}
  return Boolean(secrets?.refresh && of?.endsAt && Date.parse(of.endsAt) - SPARE < call.now.getTime())
}
