import { Hourglass } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { useAuth } from '../../core/auth'
import { setFreshSignIn } from '../../core/sign-in-storage'
import { BrandLockup } from '../../ui/brand-lockup'
import { Button } from '../../ui/button'
import { Spinner } from '../../ui/spinner'

const EVERY = 180_000

/** While the operator looks at a new company. */
export function ReviewWaitScreen() {
  const auth = useAuth()
  const [busy, setBusy] = useState(false)
  const [said, setSaid] = useState('')

  const lookQuietly = useEffectEvent(() => {
    if (!document.hidden) auth?.reload().catch(() => {})
  })
  useEffect(() => {
    setFreshSignIn(false)
    const timer = setInterval(lookQuietly, EVERY)
    return () => clearInterval(timer)
  }, [])

  const look = async () => {
    setBusy(true)
    setSaid('')
    await auth?.reload().then(
      () => setSaid("Not yet. We'll email you as soon as it's ready."),
      () => setSaid("Couldn't check just now. Try again in a minute."),
    )
    setBusy(false)
  }

  return (
    <div className="flex h-dvh flex-col">
      <header className="flex h-16 items-center justify-between px-5 sm:px-8">
        <BrandLockup />
        <Button size="sm" variant="ghost" onClick={() => auth?.signOut()}>
          Sign out
        </Button>
      </header>
      <main className="m-auto flex max-w-md flex-col items-center gap-3 p-6 text-center">
        <span className="grid size-12 place-items-center rounded-lg bg-violet-soft text-violet-ink">
          <Hourglass className="size-6" aria-hidden="true" />
        </span>
        <h1 className="font-semibold text-xl">We're reviewing {auth?.boot.company.name || 'your company'}</h1>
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
      </main>
    </div>
  )
}
