import { tabStorage } from './device-storage'
import { listeners } from './listeners'

let token = ''
let viewAs = tabStorage.get('vkx.viewAs')
const forgetters = listeners<[signedOut: boolean]>()

/** The session token; it stands for one person in one company. */
export const getToken = () => token

export function setToken(next: string) {
  if (token && next !== token) {
    setViewAs('')
    forgetters.tell(true)
  }
  token = next
}

/** The person an owner views the app as; empty for oneself. */
export const getViewAs = () => viewAs

export function setViewAs(person: string) {
  if (person !== viewAs) forgetters.tell(false)
  viewAs = person
  tabStorage.set('vkx.viewAs', person)
}

/**
 * For whatever keeps something of the person signed in: called when they sign out, change company or when
 * view-as begins or ends, so that nobody sees what belonged to another.
 */
export const onIdentityChange = forgetters.add
