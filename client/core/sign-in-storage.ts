import { OUTSIDE_LINKS } from '../../model/outside-links'
import { getParams, replaceParams } from './address'
import { deviceStorage, tabStorage } from './device-storage'
import { uuid } from './uuid'

/** The session that is found again at the next start. */
export const tokenStore = {
  get: () => deviceStorage.get('vkx.t'),
  set(token: string) {
    const before = tokenStore.get()
    if (token && before && token !== before) keepLeft([...leftSessions(), before])
    deviceStorage.set('vkx.t', token)
  },
}

/** Those that another one took the place of here, as somebody went to another company: they go on, maybe in other tabs. */
export const leftSessions = () => deviceStorage.get('vkx.left').split(' ').filter(Boolean)
export const keepLeft = (tokens: string[]) => deviceStorage.set('vkx.left', tokens.join(' '))

/** The company last opened: somebody who works for several signs in to it again. */
export const lastCompanyId = () => deviceStorage.get('vkx.ws')
export const keepCompanyId = (company: string) => deviceStorage.set('vkx.ws', company)

/**
 * Tells the service, at the next sign-in, this device from strangers on the same network. It outlasts signing out. Some
 * codes open only to the key that asked for them, so it stays the same also where the browser keeps nothing.
 */
export function deviceKey() {
  key = deviceStorage.get('vkx.device') || key || uuid()
  deviceStorage.set('vkx.device', key)
  return key
}
let key = ''

/** The token of an invitation link, taken out of the address; a reload of the tab still finds it. */
export function takeWelcomeToken() {
  const { [OUTSIDE_LINKS.welcome.query]: welcome, ...others } = getParams()
  if (!welcome) return tabStorage.get('vkx.welcome')
  tabStorage.set('vkx.welcome', welcome)
  replaceParams(others, null)
  return welcome
}

/** Whether somebody just signed in here and hasn't been welcomed yet. */
export const isFreshSignIn = () => tabStorage.get('vkx-fresh') === '1'
export const setFreshSignIn = (fresh: boolean) => tabStorage.set('vkx-fresh', fresh ? '1' : '')

/** As long as a mailed code can be typed in, a page that the phone dropped comes back to where it is asked for. */
export const CODE_WORKS = 10 * 60_000
