/*
 * Offers to install the web app on a computer. On another device the card just says what to do
 * there. On a computer, useInstallPrompt decides between a badge, a button that raises the
 * browser's kept offer, and steps to follow by hand.
 */
import { Check, Laptop } from 'lucide-react'
import { toast } from 'sonner'
import { browserKind } from '../../core/device'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { DeviceCard, Steps } from './device-card'
import type { DeviceCardProps } from './device-card-props'
import { useInstallPrompt } from './install-offer'

export function ComputerCard({ here, onDone }: DeviceCardProps) {
  const isHere = here === 'computer'
  return (
    <DeviceCard
      icon={Laptop}
      title={isHere ? 'This computer' : 'Computer'}
      line="Its own window, in your Dock or taskbar"
      isHere={isHere}
    >
      {isHere ? (
        <InstallHere onDone={onDone} />
      ) : (
        <p>
          On your computer, open <b>{location.host}</b> in Chrome, Edge or Safari and choose Install.
        </p>
      )}
    </DeviceCard>
  )
}

function InstallHere({ onDone }: { onDone(): void }) {
  const { can, installed, prompt } = useInstallPrompt()
  const install = async () => {
    // False stands for a dismissal, a prompt that failed or an offer that is gone, and the panel
    // then stays open. The offer is used up by then, so the steps by hand replace the button until
    // the browser raises another.
    if (!(await prompt())) return
    toast.success('VexoKX is installed.')
    onDone()
  }
  // Comes before the check for an offer, so that an installed app shows the badge even if an offer
  // is still kept.
  if (installed)
    return (
      <Badge tone="good">
        <Check aria-hidden="true" />
        Installed
      </Badge>
    )
  if (can)
    return (
      <Button size="lg" className="w-full" onClick={install}>
        Install VexoKX
      </Button>
    )
  // Also drawn while the browser's offer hasn't come yet; when it does, the store's change swaps
  // these steps for the button.
  return <BrowserSteps />
}

/** For browsers that make no offer of their own. */
function BrowserSteps() {
  const browser = browserKind()
  if (browser === 'safari')
    return (
      <Steps>
        <li>
          In Safari's menu bar, choose <b>File › Add to Dock</b>.
        </li>
        <li>
          Click <b>Add</b>. VexoKX opens from your Dock.
        </li>
      </Steps>
    )
  if (browser === 'firefox')
    return (
      <p>Firefox can't install web apps. Open {location.host} in Chrome, Edge or Safari to install it.</p>
    )
  // The fallback for whatever browserKind answers besides Safari and Firefox; the menu entries are
  // those of Chrome.
  return (
    <Steps>
      <li>Click the install icon at the right of the address bar.</li>
      <li>
        Or open the <b>⋮</b> menu › <b>Cast, save and share › Install page</b>.
      </li>
    </Steps>
  )
}
