/*
 * Shows the presets as cards that adopt on a single press, with no picking step between. A press
 * sends the preset's key to the server, waits for the new framework and hands it to the caller;
 * meanwhile the shared busy state holds back the other cards.
 */
import type { GradeFramework, GradePreset } from '../../../model/grades/framework'
import { rpc } from '../../core/rpc'
import { useStep } from '../../ui/form/use-saving'
import { Section } from '../../ui/layout'
import { PresetCard } from './preset-card'

interface StartFromPresetProps {
  presets: GradePreset[]
  onAdopted(framework: GradeFramework): void
}

/** A company without grades begins with one press. */
export function StartFromPreset({ presets, onAdopted }: StartFromPresetProps) {
  // Busy is matched against the preset's key given to step. While it is set all cards are
  // disabled, so a second framework can't be started, but "Setting up…" appears only under the
  // card whose key it is.
  const { busy, step } = useStep()
  return (
    <Section
      title="Start from a preset"
      info="A preset is copied in as your own framework: rename levels, fill bands and change anything afterwards. Government and wage board presets are dated, with their sources."
    >
      <div className="grid gap-3 sm:grid-cols-2 lg:grid-cols-3 2xl:grid-cols-4">
        {presets.map(preset => (
          <div key={preset.key} className="grid content-start gap-1.5">
            <PresetCard
              preset={preset}
              disabled={Boolean(busy)}
              onPick={() =>
                step(preset.key, async () => onAdopted(await rpc('grades.preset.adopt', preset.key)))
              }
            />
            {busy === preset.key && (
              <p role="status" className="text-compact text-muted">
                Setting up…
              </p>
            )}
          </div>
        ))}
      </div>
    </Section>
  )
}
