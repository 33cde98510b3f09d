import { useEffect, useEffectEvent, useId, useState } from 'react'
import { phoneShell } from '../../core/phone/phone-shell'
import { BrandMark } from '../../ui/brand/brand-mark'
import { Button } from '../../ui/button'
import { endSession, mayLose } from '../sign-in/use-session'
import { confirmIdentity, lockOn, setLock, unlockName } from './app-lock'
import { coverPage } from './cover-page'

const AWAY = 60_000

let isShown = false

/** Locks the app now, and whenever it comes back after a minute or more. */
export function startLock() {
  showLockScreen()
  let leftAt = 0
  phoneShell()?.onActive(isActive => {
    if (!isActive) leftAt = Date.now()
    else if (leftAt && Date.now() - leftAt >= AWAY) showLockScreen()
  })
}

function showLockScreen() {
  if (isShown || !lockOn()) return
  isShown = true
  const onUnlocked = () => {
    uncover()
    isShown = false
  }
  const uncover = coverPage('vkx-lock', <LockScreen onUnlocked={onUnlocked} />)
}

function LockScreen({ onUnlocked }: { onUnlocked(): void }) {
  const title = useId()
  const [phone, setPhone] = useState<{ unlocksWith?: string }>()

  const unlock = async () => {
    if (await confirmIdentity('Unlock VexoKX')) onUnlocked()
  }
  const begin = useEffectEvent(() => {
    unlockName().then(unlocksWith => setPhone({ unlocksWith }))
    void unlock()
  })
  useEffect(() => begin(), [])

  return (
    <div
      role="dialog"
      aria-modal="true"
      aria-labelledby={title}
      className="flex h-full flex-col items-center justify-center gap-[18px] p-6 text-center"
    >
      <BrandMark gradient size={60} />
      <h1 id={title} className="font-semibold text-lg">
        VexoKX is locked
      </h1>
      {phone && (
        <Button
          autoFocus
          className="h-11 rounded-lg bg-violet px-5 text-on-violet hover:bg-violet/90"
          onClick={unlock}
        >
          Unlock with {phone.unlocksWith ?? 'your passcode'}
        </Button>
      )}
      {phone && !phone.unlocksWith && (
        <Button variant="ghost" onClick={signOut}>
          Sign out
        </Button>
      )}
    </div>
  )
}

/** The way out for a phone that has no lock of its own any more, and so can't open this one. */
async function signOut() {
  // the app's own questions are held back behind this screen
  if (!(await mayLose('Sign out', async ({ title }) => confirm(title)))) return
  await endSession()
  await setLock(false)
  location.reload()
}
