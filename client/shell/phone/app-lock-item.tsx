import { Check, Lock } from 'lucide-react'
import { useEffect, useState } from 'react'
import { toast } from 'sonner'
import { DropdownMenuItem, DropdownMenuSeparator } from '../../ui/dropdown-menu'
import { lockOn, setLock, unlockName } from './app-lock'

/** Whether the app opens only for the phone's owner; not there on a phone without a lock of its own. */
export function AppLockItem() {
  const [on, setOn] = useState(lockOn)
  const [name, setName] = useState<string>()
  useEffect(() => {
    unlockName().then(setName)
  }, [])
  if (!name) return null

  const change = async () => {
    if (!(await setLock(!on))) return
    setOn(!on)
    toast.success(on ? 'App lock off.' : `App lock on: VexoKX asks for ${name} when it opens.`)
  }
  return (
    <>
      <DropdownMenuSeparator />
      <DropdownMenuItem
        onSelect={event => {
          event.preventDefault()
          void change()
        }}
      >
        <Lock />
        App lock ({name}){on && <Check className="ml-auto" aria-label="On" />}
      </DropdownMenuItem>
    </>
  )
}
