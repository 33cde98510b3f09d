/*
 * Offers the Android app in a form that depends on the device in hand and on what
 * readAndroidRelease answers. An Android phone gets a download link, an iPhone a link to copy and
 * a computer a code to scan. If there is no release or reading it fails, they all get the advice
 * to add the page to the home screen instead.
 */
import { Download, Smartphone } from 'lucide-react'
import type { AndroidRelease } from '../../../model/rpc'
import { readAndroidRelease } from '../../core/android-release'
import { packageSizeText } from '../../core/sizes'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { CopyLinkButton, DeviceCard, QrBlock } from './device-card'
import type { DeviceCardProps } from './device-card-props'

export function AndroidCard({ here, onDone }: DeviceCardProps) {
  const { data: release, error } = useLoaded(readAndroidRelease, [], { live: false })
  // Undefined data without an error means the answer is still to come. The card then keeps its
  // general line, and the download link is drawn but disabled.
  const isMissing = error !== undefined || release === null
  return (
    <DeviceCard
      icon={Smartphone}
      title="Android"
      line={isMissing ? 'Almost ready' : release ? releaseLine(release) : 'The VexoKX app for Android phones'}
      isHere={here === 'android'}
    >
      {isMissing && <NotYet />}
      {!isMissing && here === 'android' && <DownloadButton ready={Boolean(release)} onDone={onDone} />}
      {!isMissing && here === 'iphone' && <CopyLinkButton kind="android" phone="an Android phone" />}
      {!isMissing && here === 'computer' && <QrBlock kind="android" label="Scan with your Android phone" />}
    </DeviceCard>
  )
}

/**
 * An empty part is dropped together with its dot, so a missing size text leaves just the version.
 */
const releaseLine = ({ versionName, size }: AndroidRelease) =>
  [`Version ${versionName}`, packageSizeText(size)].filter(Boolean).join(' · ')

const NotYet = () => (
  <p>
    <b>The Android app is almost ready.</b> Until it is, open <b>{location.host}</b> in Chrome and choose{' '}
    <b>Add to Home screen</b> from the menu.
  </p>
)

/**
 * A link has no disabled state of its own: aria-disabled announces it and dims the button, and the
 * click handler has to stop the navigation.
 */
function DownloadButton({ ready, onDone }: { ready: boolean; onDone(): void }) {
  return (
    <>
      <Button asChild size="lg" className="w-full aria-disabled:opacity-50">
        <a
          href="/app/vexokx-android.apk"
          download
          aria-disabled={!ready}
          onClick={event => {
            // onDone can close the panel that holds this link, so it comes 300 ms after the click
            // and leaves the browser time to take up the download.
            if (ready) setTimeout(onDone, 300)
            else event.preventDefault()
          }}
        >
          <Download />
          Download for Android
        </a>
      </Button>
      <p className="mt-2 text-compact text-muted">
        Open the file when it's done. If asked, allow installs from your browser.
      </p>
    </>
  )
}
