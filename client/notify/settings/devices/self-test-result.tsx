/*
 * Lays out the report of a test from the general to the particular. Notes on the server and on
 * somebody's own quiet settings come first, then one card for each device, then a hint for tests
 * that were accepted but not seen. The notes go by the report itself, not by what the page shows
 * above.
 */
import { Globe, Smartphone } from 'lucide-react'
import type { SelfTestReport, TestedDevice } from '../../../../model/notify/methods'
import { Badge } from '../../../ui/badge'
import { mergeClasses } from '../../../ui/merge-classes'
import { deviceAgeText } from './device-texts'

/** What became of a test, device by device. */
export function SelfTestResult({ report, onPhone }: { report: SelfTestReport; onPhone: boolean }) {
  // When quiet has both off and until, off decides the wording, since resuming a pause wouldn't be
  // enough.
  const { server, quiet, devices } = report
  // An empty text means that both ways work, and the note is left out.
  const missing = missingKind(server)
  return (
    <div className="space-y-2 px-4 pb-4">
      {missing && (
        <p className="text-muted">
          {missing} aren't switched on on VexoKX's server yet. Nothing to change on your device.
        </p>
      )}
      {(quiet.off || quiet.until) && (
        <p className="text-muted">
          Your device notifications are {quiet.off ? 'switched off' : 'paused'} above, so real ones won't
          arrive until you {quiet.off ? 'switch them on' : 'resume'}. The test goes anyway.
        </p>
      )}
      {devices.map(device => (
        <DeviceAnswer key={device.id} device={device} />
      ))}
      {!devices.length && (
        <p className="text-muted">
          No phone or browser is registered to you yet.
          {onPhone && ' Allow notifications on this phone above.'}
        </p>
      )}
      {devices.some(({ result }) => result.ok) && (
        <p className="text-faint text-xs">
          Accepted but nothing showed? On Android, check Settings › Apps › VexoKX › Notifications and battery
          saving; on iPhone, Focus and Notification Summary can hold it back.
        </p>
      )}
    </div>
  )
}

/**
 * Names what the server can't send yet. Both missing has to be checked first, or the next line
 * would speak of browsers alone. With phones true and browsers false it gives "Browser
 * notifications".
 */
function missingKind({ phones, browsers }: SelfTestReport['server']) {
  if (!phones && !browsers) return 'Notifications'
  if (!browsers) return 'Browser notifications'
  return phones ? '' : 'Phone notifications'
}

function DeviceAnswer({ device }: { device: TestedDevice }) {
  // Both stamps can be empty, with different results: an empty seen reads "Last opened never",
  // while an empty okAt drops its part of the line. The why and fix of a result are shown only
  // when it isn't ok.
  const { platform, label, version, current, seen, okAt, result } = device
  // Any platform other than "web" is drawn as a phone.
  const Icon = platform === 'web' ? Globe : Smartphone
  return (
    <div
      data-device={platform}
      data-ok={result.ok ? '1' : '0'}
      className="flex items-start gap-3 rounded-md border border-line p-3"
    >
      <Icon
        className={mergeClasses('mt-0.5 size-4 shrink-0', result.ok ? 'text-good' : 'text-warn')}
        aria-hidden="true"
      />
      <div className="min-w-0">
        <p className="flex flex-wrap items-center gap-2 font-medium">
          {label}
          {version && ` · app ${version}`}
          {current && <Badge className="h-5 px-1.5">This device</Badge>}
        </p>
        <p className="text-muted">
          Last opened {deviceAgeText(seen)}
          {okAt && ` · last delivered ${deviceAgeText(okAt)}`}
        </p>
        <p className="mt-1">
          {result.ok ? 'Accepted. It should show on this device in a moment.' : `${result.why} ${result.fix}`}
          {result.forgotten && ' VexoKX has forgotten this one.'}
        </p>
      </div>
    </div>
  )
}
