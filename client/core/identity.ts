import { tabStorage } from './device-storage'

let token = ''
let viewAs = tabStorage.get('vkx.viewAs')
const forgetters = new Set<Forget>()

/** The session token; it stands for one person in one company. */
export const getToken = () => token

export function setToken(next: string) {
  if (token && next !== token) {
    setViewAs('')
    forgetPerson(true)
  }
  token = next
}

/** The person an owner views the app as; empty for oneself. */
export const getViewAs = () => viewAs

export function setViewAs(person: string) {
  if (person !== viewAs) forgetPerson(false)
  viewAs = person
  tabStorage.set('vkx.viewAs', person)
}

/**
 * For whatever keeps something of the person signed in: called when they sign out, change company or when
 * view-as begins or ends, so that nobody sees what belonged to another.
 */
export function onIdentityChange(forget: Forget) {
  forgetters.add(forget)
  return () => void forgetters.delete(forget)
}

type Forget = (signedOut: boolean) => void

function forgetPerson(signedOut: boolean) {
  for (const forget of forgetters) forget(signedOut)
}
