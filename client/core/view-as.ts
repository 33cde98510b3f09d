import { sendPendingNow } from '../ui/pending-changes'
import { setViewAs } from './identity'

/** An owner uses the app as somebody else; it loads afresh, so that nothing of their own shows in between. */
export async function enterViewAs(person: string) {
  // sent later, it would be theirs, and refused
  await sendPendingNow()
  setViewAs(person)
  location.assign(location.pathname)
}

/** Back to oneself, where people's access is set. */
export function leaveViewAs() {
  setViewAs('')
  location.assign(`${location.pathname}?go=access`)
}
