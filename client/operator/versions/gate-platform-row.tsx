/*
 * Shows one app's newest build and the minimum it asks for, and lets an operator set or drop an
 * override. Saving and dropping use the same call, with a number or null. The answer holds the
 * gate for all platforms: it goes up to the parent, the field lets go of what was typed, and the
 * toast reads the minimum from it. The input appears only once a build is out.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { AppGate, GatePlatform, GatePlatformName } from '../../../model/operator/methods'
import { rpc } from '../../core/rpc'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { Input } from '../../ui/input'
import { Spinner } from '../../ui/spinner'

const GATE_PLATFORMS: Record<GatePlatformName, string> = {
  android: 'Android app (APK)',
  play: 'Android app (Google Play)',
  ios: 'iPhone app (App Store)',
}
/**
 * These follow the word 'from' in the line on how the gate stands.
 */
const GATE_SOURCES: Record<GatePlatform['source'], string> = {
  release: 'the release',
  env: "the server's settings",
  ops: 'set here',
  none: 'no build out yet',
}

/** The least build of one app that may call, and the way to lower it at once. */
export function GatePlatformRow({
  platform: gate,
  onChange,
}: {
  /**
   * The field and the texts read from this, so the parent has to pass the new gate back down after
   * a change.
   */
  platform: GatePlatform
  onChange(gate: AppGate): void
}) {
  // Without a release minimum, the default of 0 becomes the placeholder of the empty field.
  const { platform, latest, clamped, source, release = 0, ops } = gate
  // Undefined means untouched, and then the field shows the override in force, or nothing. An
  // emptied field is '' and stays empty, because the default steps in only for undefined.
  const [typed = String(ops ?? ''), setTyped] = useState<string>()
  const { busy, step } = useStep()
  // Null drops the override and a number sets it. The step is named accordingly, so the spinner
  // shows on Save only for a real save, while both buttons are disabled either way.
  const save = (min: number | null) =>
    step(min === null ? 'drop' : 'save', async () => {
      const next = await rpc('ops.appgate.save', { platform, min })
      onChange(next)
      // Only after the call succeeded, so a failed save leaves the typed number in place. From
      // here on the field follows the gate again.
      setTyped(undefined)
      toast.success(min === null ? "Back to the release's own minimum" : allowedBy(next, platform))
    })
  // Save asks for a non-empty text, not for a number above zero: '0' can be sent, an empty field
  // can't. The second button needs an override to drop.
  return (
    <div className="border-line border-t px-4 py-3 text-sm first:border-t-0">
      <p className="flex flex-wrap items-center gap-2 font-medium">
        {GATE_PLATFORMS[platform]}
        {clamped && <Badge tone="warn">Minimum lowered to the newest build</Badge>}
        {source === 'ops' && <Badge tone="violet">Override on</Badge>}
      </p>
      <p className="text-compact text-muted">{standingOf(gate)}</p>
      {latest > 0 && (
        <div className="mt-2 flex flex-wrap items-center gap-2">
          <label htmlFor={`least-${platform}`} className="text-compact">
            Allow builds from
          </label>
          <Input
            id={`least-${platform}`}
            data-no-keep
            inputMode="numeric"
            className="h-9 w-24"
            placeholder={String(release)}
            value={typed}
            onChange={event => setTyped(event.target.value.replaceAll(/\D/g, '').slice(0, 9))}
          />
          <Button size="sm" disabled={Boolean(busy) || !typed} onClick={() => save(Number(typed))}>
            {busy === 'save' && <Spinner />}
            Save
          </Button>
          {ops !== null && (
            <Button size="sm" variant="ghost" disabled={Boolean(busy)} onClick={() => save(null)}>
              Use the release's own
            </Button>
          )}
        </div>
      )}
    </div>
  )
}

/** What holds, which isn't what was typed where no build is that new. */
function allowedBy({ platforms }: AppGate, platform: GatePlatformName) {
  // A platform that isn't in the list and a minimum of 0 end the same way: any build may call.
  const min = platforms.find(one => one.platform === platform)?.min
  return min ? `Builds from ${min} can use VexoKX` : 'Any build can use VexoKX'
}

/**
 * Puts the gate into one line. With newest build 120 (2.4), minimum 110 from the server's settings
 * and 100 in the release, it reads 'Newest build out: 120 (2.4) · Required: 110 or newer · from
 * the server's settings (the release asks for 100)'.
 */
function standingOf({ latest, versionName, min, source, release }: GatePlatform) {
  if (!latest) return 'No build is out yet, so nothing is required.'
  const newest = `Newest build out: ${latest}${versionName ? ` (${versionName})` : ''}`
  // The release's own number is added only when something else decides, as it would otherwise be
  // said twice. A release that asks for nothing is left out.
  const asks = source !== 'release' && release ? ` (the release asks for ${release})` : ''
  return `${newest} · Required: ${min ? `${min} or newer` : 'any build'} · from ${GATE_SOURCES[source]}${asks}`
}
