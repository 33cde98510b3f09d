import { useEffect, useEffectEvent, useState } from 'react'
import { joinNames } from '../../../model/names'
import { OUTSIDE_LINKS } from '../../../model/outside-links'
import type { Boot } from '../../../model/shell/boot'
import { getParams, replaceParams } from '../../core/address'
import { deviceStorage } from '../../core/device-storage'
import { errorOrDefault } from '../../core/error-texts'
import { getToken, setToken } from '../../core/identity'
import { watchAreas } from '../../core/live'
import { keepMailState } from '../../core/mail-state'
import { setClockFormat } from '../../core/own-clock'
import { phoneShell } from '../../core/phone/phone-shell'
import { onAuthExpired, RpcError, rpc, rpcWithToken, setBlockedFns } from '../../core/rpc'
import { keepCompanyId, keepLeft, leftSessions, tokenStore } from '../../core/sign-in-storage'
import { setZones } from '../../core/time-zones'
import { ask } from '../../ui/ask'
import { lossesNow, sendPendingNow } from '../../ui/pending-changes'

type Session =
  | { state: 'loading' }
  | { state: 'signin'; note?: string }
  | { state: 'error'; message: string; isAway: boolean }
  | { state: 'ready'; boot: Boot; params: Record<string, string> }

const SIGNED_OUT = 'vkx.out'
const EXPIRED = 'Your sign-in has expired. Please sign in again.'

/** Who is signed in: from the stored token or a one-time key in the address, until they leave or it expires. */
export function useSession() {
  const [session, setSession] = useState<Session>({ state: 'loading' })

  async function start(given?: string) {
    setSession({ state: 'loading' })
    const params = getParams()
    const known = given || tokenStore.get()
    const { token, note } = await exchangeKey(params, known)
    if (!token) return setSession({ state: 'signin', note })
    try {
      const boot = await inCompanyOfLink(await open(token))
      if (boot) setSession({ state: 'ready', boot, params: getParams() })
    } catch (error) {
      if (!(error instanceof RpcError) || error.code !== 'auth') {
        const isAway = error instanceof RpcError && error.code === 'away'
        return setSession({ state: 'error', message: errorOrDefault(error), isAway })
      }
      forget()
      setSession({ state: 'signin', note: error.message === 'Please sign in.' ? undefined : error.message })
    }
  }

  async function signOut() {
    if (!(await mayLose('Sign out'))) return
    await endSession()
    setSession({ state: 'signin' })
  }

  async function reload() {
    const boot = await rpc('boot')
    setZones(boot.me.tz, boot.server.tz)
    keepMailState(boot.server.mails)
    setBlockedFns(boot.me.rules.blocked)
    setSession(now => (now.state === 'ready' ? { ...now, boot } : now))
  }

  async function switchTo(token: string, page?: string) {
    void sendPendingNow()
    history.replaceState({}, '', location.pathname + (page ? `?go=${page}` : ''))
    await start(token)
  }

  const onStart = useEffectEvent(() => void start())
  const onExpired = useEffectEvent(() => {
    // another tab is still signed in, maybe to another company: this one goes on with that, where it was
    if (![getToken(), ''].includes(tokenStore.get())) {
      // of several calls that fail at once, the first is enough
      if (session.state !== 'ready') return
      replaceParams({ ...getParams(), company: session.boot.company.id })
      return void start()
    }
    forget()
    // whoever signed out, maybe in another tab, knows why
    setSession({ state: 'signin', note: deviceStorage.get(SIGNED_OUT) ? undefined : EXPIRED })
  })
  useEffect(() => {
    onStart()
    return onAuthExpired(() => onExpired())
  }, [])

  // what was away when the page opened comes by itself
  const onBoot = useEffectEvent(() => void (session.state === 'ready' ? reload().catch(() => {}) : start()))
  const isListening = session.state === 'ready' || session.state === 'error'
  useEffect(() => (isListening ? watchAreas(['boot'], () => onBoot()) : undefined), [isListening])

  return { session, start, signOut, reload, switchTo }
}

/** A mailed link signs in by itself; when its key is refused, a token that is known still counts. */
async function exchangeKey(params: Record<string, string>, known: string) {
  const { [OUTSIDE_LINKS['sign-in'].query]: key, ...others } = params
  if (!key) return { token: known }
  try {
    const { token } = await rpc('auth.key', key)
    tokenStore.set(token)
    replaceParams(others)
    return { token }
  } catch (error) {
    if (!known) return { token: '', note: errorOrDefault(error) }
    replaceParams(others)
    return { token: known }
  }
}

/** Nothing when the page loads again, as every time on it would read wrong. */
async function open(token: string) {
  setToken(token)
  tokenStore.set(token)
  deviceStorage.set(SIGNED_OUT, '')
  const boot = await rpc('boot')
  setZones(boot.me.tz, boot.server.tz)
  keepMailState(boot.server.mails)
  if (setClockFormat(boot.me.clock)) {
    location.reload()
    return undefined
  }
  setBlockedFns(boot.me.rules.blocked)
  keepCompanyId(boot.company.id)
  void endLeftSessions(MOST_LEFT)
  return boot
}

/** A mailed link is of one company; whoever works for several may have another one open. */
async function inCompanyOfLink(boot: Boot | undefined) {
  const { company, ...others } = getParams()
  if (!company || !boot) return boot
  const there = company === boot.company.id ? boot : await enterCompany(company, boot)
  if (there) replaceParams(others)
  return there
}

async function enterCompany(company: string, boot: Boot) {
  try {
    return await open((await rpc('auth.switch', company)).token)
  } catch (error) {
    // not theirs: the page says that it isn't open to them
    if (error instanceof RpcError && error.code === 'forbidden') return boot
    throw error
  }
}

/** Sends what still waits; true when nothing is left, or its owner gives it up. */
export async function mayLose(step: string, asks = ask) {
  if (navigator.onLine) await sendPendingNow()
  const lost = lossesNow()
  return (
    !lost.length ||
    asks({
      title: `${step} and lose ${joinNames(lost)}?`,
      body: "What isn't sent yet is kept only on this device, and forgotten when you leave.",
      confirm: `${step} anyway`,
      cancel: 'Stay',
      tone: 'warn',
    })
  )
}

/** Once `mayLose` agreed. Whoever sits here next hears of nothing, from none of somebody's companies. */
export async function endSession() {
  if (phoneShell())
    await import('../../core/phone/phone-push').then(({ stopPush }) => stopPush()).catch(() => {})
  else await import('../../notify').then(({ stopWebPush }) => stopWebPush()).catch(() => {})
  deviceStorage.set(SIGNED_OUT, '1')
  await Promise.all([rpc('auth.out').catch(() => {}), endLeftSessions()])
  forget()
}

async function endLeftSessions(spared = 0) {
  const left = leftSessions()
  const ending = left.slice(0, Math.max(0, left.length - spared))
  keepLeft(left.slice(ending.length))
  await Promise.allSettled(ending.map(token => rpcWithToken(token, 'auth.out')))
}

/** Whoever goes to and fro between companies leaves one each time, and has fewer tabs than these. */
const MOST_LEFT = 10

function forget() {
  tokenStore.set('')
  if (getToken()) setToken('')
}
