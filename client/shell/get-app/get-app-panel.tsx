/*
 * Picks the card for the device in hand and lists the others beneath it. AppForDevices does this
 * both for GetAppPanel, which adds a heading and a link to the download page, and for GetAppPage.
 * The cards get the same here, and each compares it with its own kind to choose what to offer.
 */
import { ExternalLink } from 'lucide-react'
import { type DeviceKind, deviceKind } from '../../core/device'
import { AndroidCard } from './android-card'
import { ComputerCard } from './computer-card'
import { appDownloadLink } from './download-page'
import { IphoneCard } from './iphone-card'

const CARDS = { android: AndroidCard, iphone: IphoneCard, computer: ComputerCard }
/**
 * Sets the order of the other devices. A new DeviceKind has to be added by hand, since the array
 * type doesn't complain about one that is left out.
 */
const KINDS: DeviceKind[] = ['android', 'iphone', 'computer']

/** Offers the app from within it. */
export function GetAppPanel({ onDone }: { onDone(): void }) {
  return (
    <div className="text-sm">
      <h2 className="font-semibold text-base">Get the app</h2>
      <p className="mt-0.5 mb-4 text-compact text-muted">
        Notifications, a quicker way in, and VexoKX in its own window.
      </p>
      <AppForDevices onDone={onDone} />
      <a
        href={appDownloadLink()}
        target="_blank"
        rel="noreferrer"
        className="mt-4 inline-flex items-center gap-1.5 text-compact text-violet-ink hover:underline"
      >
        All download options
        <ExternalLink className="size-3.5" aria-hidden="true" />
      </a>
    </div>
  )
}

/** Every way to have VexoKX on a device, the one in hand first. */
export function AppForDevices({ onDone }: { onDone(): void }) {
  const here = deviceKind()
  // Capitalised because JSX reads a lower-case name as an HTML tag.
  const Here = CARDS[here]
  return (
    <>
      <Here here={here} onDone={onDone} />
      <h3 className="mt-5 mb-2 font-medium text-faint text-xs">On your other devices</h3>
      <div className="divide-y divide-line rounded-lg border border-line">
        {KINDS.filter(kind => kind !== here).map(kind => {
          const Card = CARDS[kind]
          return <Card key={kind} here={here} onDone={onDone} />
        })}
      </div>
    </>
  )
}
