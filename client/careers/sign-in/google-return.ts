import { tabStorage } from '../../core/device-storage'
import { candToken } from '../cand-token'

const LEFT = 'vkx.cgoogle'
let isByLink = false

/** The way back ends in the same tab. */
export const noteLeaving = () => tabStorage.set(LEFT, 'yes')

/** Whether a link signed them in, which anybody can send: whatever they give then lies in the sender's application. */
export const isSignedInByLink = () => isByLink

/**
 * Whoever signed in with Google comes back with a token in the address, or with what went wrong, which this answers.
 * A link that somebody sent can hold a token as well: it never takes the place of one's own.
 */
export function readGoogleReturn() {
  const brought = new URLSearchParams(location.hash.slice(1))
  const token = brought.get('ctok')
  const error = brought.get('cerr')
  if (token === null && error === null) return ''
  if (token && /^c_[0-9a-f]{64}$/.test(token) && !candToken.get()) {
    candToken.set(token)
    isByLink = !tabStorage.get(LEFT)
  }
  tabStorage.set(LEFT, '')
  history.replaceState(null, '', location.pathname + location.search)
  return error ?? ''
}
