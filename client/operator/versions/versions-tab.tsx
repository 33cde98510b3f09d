/*
 * Loads the app gate and lays it out as warnings, one row per phone platform, the switch for
 * website tabs and the old builds that were turned away. One `AppGate` object feeds all of these
 * parts. The rows and the website switch both get `setData` as `onChange`, so a saved change puts
 * the returned gate in place of the whole object, and warnings and refusals are redrawn along with
 * the part that was changed.
 */
import { toast } from 'sonner'
import type { AppGate } from '../../../model/operator/methods'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useStep } from '../../ui/form/use-saving'
import { Card, Section } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { Switch } from '../../ui/switch'
import { opsDateTime } from '../formats'
import { GatePlatformRow } from './gate-platform-row'

/** Which builds of the apps may still call, and whether old pages move to the newest one. */
export function VersionsTab() {
  const { data: gate, setData, error } = useLoaded(() => rpc('ops.appgate.get'), [], { live: false })
  // Checked before the gate, so that a failed load shows its reason and not a spinner that would
  // stay for as long as there is no gate.
  if (error)
    return (
      <p role="alert" className="text-bad text-sm">
        {error}
      </p>
    )
  if (!gate) return <Loading />
  return (
    <>
      {gate.warnings.length > 0 && (
        <div role="alert" className="mb-6 grid gap-2 rounded-lg bg-warn-soft p-4 text-sm text-warn">
          {gate.warnings.map(warning => (
            <p key={warning}>{warning}</p>
          ))}
        </div>
      )}
      <Section
        title="Phone apps"
        info="Every release is required: a build older than the minimum can't do anything until it's updated. If a release goes wrong, lower the minimum here (it applies at once, no deploy) so the build before it keeps working. It can't be set above the newest build that's out."
      >
        <Card>
          {gate.platforms.map(platform => (
            <GatePlatformRow key={platform.platform} platform={platform} onChange={setData} />
          ))}
        </Card>
      </Section>
      <Website web={gate.web} onChange={setData} />
      <Refused refused={gate.refused} />
    </>
  )
}

/**
 * The switch shows `web.ops` as the server last returned it and keeps no state of its own, so it
 * moves only once the saved gate has come back through `onChange`.
 */
function Website({ web, onChange }: { web: AppGate['web']; onChange(gate: AppGate): void }) {
  const { busy, step } = useStep()
  const change = (isOn: boolean) =>
    step('web', async () => {
      // The answer is awaited first: when the call fails, neither the gate nor the success toast
      // is reached, and the switch stays where it was.
      onChange(await rpc('ops.appgate.save', { web: isOn }))
      toast.success(isOn ? 'Old website tabs reload into the new version' : 'Old website tabs are left alone')
    })
  // The switch is locked while a save runs, while no current build is known, and when the server's
  // own setting is off.
  return (
    <Section
      title="Website"
      info="When a new version goes live, open tabs on the old one reload into it (keeping what was being typed). Switch off only if a deploy keeps making tabs reload."
    >
      <Card className="flex items-center gap-4 p-4">
        <div className="min-w-0 grow text-sm">
          <p className="font-medium">Reload tabs on an old version</p>
          <p className="break-words text-compact text-muted">
            Current build {web.build || 'unknown'}
            {web.env === 'off' && ' · switched off on the server (VKX_WEB_GATE=off)'}
          </p>
        </div>
        <Switch
          aria-label="Reload tabs on an old version"
          checked={web.ops}
          disabled={web.env === 'off' || !web.build || Boolean(busy)}
          onCheckedChange={change}
        />
      </Card>
    </Section>
  )
}

/**
 * Rows are keyed by `client`, so each client may appear just once in the list, with its calls
 * already added up in `n`.
 */
const Refused = ({ refused }: Pick<AppGate, 'refused'>) => (
  <Section title="Asked to update" aside="last 24 hours">
    {refused.length === 0 && <p className="text-muted text-sm">No old builds have called.</p>}
    {refused.map(({ client, n, last }) => (
      <p key={client} className="text-sm">
        {client}{' '}
        <span className="text-muted">
          ×{n} · last {opsDateTime(last)}
        </span>
      </p>
    ))}
  </Section>
)
