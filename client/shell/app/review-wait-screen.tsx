/*
 * Tells somebody that their company is still being looked at, and lets them ask again by hand. A
 * press reloads the session and puts the outcome in the status line, while the button stays
 * disabled.
 */
import { Hourglass } from 'lucide-react'
import { useState } from 'react'
import { useAuth } from '../../core/auth'
import { Button } from '../../ui/button'
import { Spinner } from '../../ui/spinner'
import { OutsideCompany } from './outside-company'

/** While the operator looks at a new company. */
export function ReviewWaitScreen() {
  const auth = useAuth()
  const [busy, setBusy] = useState(false)
  const [said, setSaid] = useState('')

  const look = async () => {
    setBusy(true)
    // Emptied first, so that the same answer a second time is again a change in the status line.
    setSaid('')
    // Both outcomes are handled here, so a failed reload doesn't reject the await and the button
    // is freed either way.
    await auth?.reload().then(
      () => setSaid("Not yet. We'll email you as soon as it's ready."),
      () => setSaid("Couldn't check just now. Try again in a minute."),
    )
    setBusy(false)
  }

  return (
    <OutsideCompany icon={Hourglass} title={`We're reviewing ${auth?.boot.company.name || 'your company'}`}>
      <p className="text-muted">
        You'll get an email at {auth?.boot.me.email} when it's ready, usually within a few hours.
      </p>
      <p className="text-muted">
        You don't need to do anything else. This page opens VexoKX by itself once it's ready.
      </p>
      <Button className="mt-3" disabled={busy} onClick={look}>
        {busy && <Spinner />}
        Check again
      </Button>
      <p role="status" className="min-h-5 text-compact text-muted">
        {said}
      </p>
    </OutsideCompany>
  )
}
