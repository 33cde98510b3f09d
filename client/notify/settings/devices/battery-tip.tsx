/*
 * Shows the battery steps for the phone's brand until somebody presses Done. The brand comes from
 * the phone shell and the table of makers; the press is kept in device storage, so the tip stays
 * away on later visits too.
 */
import { BatteryWarning } from 'lucide-react'
import { useState } from 'react'
import { deviceStorage } from '../../../core/device-storage'
import { phoneShell } from '../../../core/phone/phone-shell'
import { useLoaded } from '../../../core/use-loaded'
import { Button } from '../../../ui/button'
import { batteryMaker } from './battery-makers'

const DONE = 'vkx.batteryTip'

/** Helps messages through on phones that hold apps back. */
export function BatteryTip() {
  // Storage is read once, on the first render; after that the state decides.
  const [done, setDone] = useState(() => Boolean(deviceStorage.get(DONE)))
  const { data: maker } = useLoaded(findMaker, [], { live: false })
  if (done || !maker) return null
  const finish = () => {
    // Storage serves the next visit and the state hides the tip now, so both are set. The time is
    // read back only as "there is something".
    deviceStorage.set(DONE, String(Date.now()))
    setDone(true)
  }
  return (
    <div
      data-battery-tip={maker.name}
      className="flex items-start gap-3 border-line border-t bg-warn-soft px-4 py-3 text-sm"
    >
      <BatteryWarning className="mt-0.5 size-4 shrink-0 text-warn" aria-hidden="true" />
      <div className="min-w-0 grow">
        <p className="font-medium">Make sure notifications arrive on this {maker.name} phone</p>
        <p className="mt-1 text-compact text-muted">
          It holds apps back to save battery, so messages can wait until you open VexoKX. Two switches fix it:
        </p>
        <ol className="mt-1 list-decimal space-y-1 pl-5 text-compact">
          {maker.steps.map(step => (
            <li key={step}>{step}</li>
          ))}
        </ol>
      </div>
      <Button variant="outline" size="sm" onClick={finish}>
        Done
      </Button>
    </div>
  )
}

async function findMaker() {
  const shell = phoneShell()
  // Without a shell the platform is undefined, so browsers leave here along with iPhones, before
  // the device is asked for its maker.
  if (shell?.platform !== 'android') return undefined
  const { manufacturer, model } = await shell.device()
  return batteryMaker(manufacturer, model)
}
