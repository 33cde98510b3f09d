/*
 * Lets an owner set who may connect AI apps and whether these may change anything. Both controls
 * go through one save, which asks first where connections would end, sends the limits and then has
 * the parent load the overview again. The controls draw their state from that overview and keep
 * none themselves, so a refused question leaves them as they were.
 */
import { toast } from 'sonner'
import { AI_ACCESS_LEVELS, type AiAccessLevel } from '../../model/ai-apps/ai-apps'
import type { AiLimits, AiOverview } from '../../model/ai-apps/methods'
import { sumOf } from '../../model/numbers'
import { rpc } from '../core/rpc'
import { ask } from '../ui/ask'
import { SettingRow, SettingSwitchRow } from '../ui/form/setting-row'
import { useStep } from '../ui/form/use-saving'
import { Card, Section } from '../ui/layout'
import { Tabs } from '../ui/tabs'

interface CompanyLimitsProps {
  overview: AiOverview
  onSaved(): Promise<void>
}

/** What owners allow all AI apps together. */
export function CompanyLimits({ overview, onSaved }: CompanyLimitsProps) {
  const { access, writes } = overview
  const { busy, step } = useStep()
  // The changed field is laid over the current ones, so both limits are sent each time: picking
  // 'leads' while changes are on sends access 'leads' with writes true.
  async function save(change: Partial<AiLimits>) {
    // Only a change of access can raise a question. A no ends here, before anything is sent or
    // reloaded.
    if (change.access && !(await isSureOf(change.access, overview))) return
    if (await step('save', () => rpc('ai.settings.save', { access, writes, ...change })))
      toast.success('Saved')
    // Outside the condition on purpose: after a save that didn't succeed the overview is loaded
    // too, and the controls show what the service holds.
    await onSaved()
  }
  const isSaving = Boolean(busy)
  return (
    <Section title="Company limits" tour="ai-limits">
      <p className="-mt-2 mb-3 text-compact text-muted">
        Each person only ever gets their own VexoKX access. These limits apply to every AI app.
      </p>
      <Card className="divide-y divide-line">
        <SettingRow label="Who can connect">
          <Tabs
            role="radiogroup"
            label="Who can connect"
            value={access}
            disabled={isSaving}
            onChange={id => id !== access && void save({ access: id as AiAccessLevel })}
            tabs={Object.entries(AI_ACCESS_LEVELS).map(([id, label]) => ({
              id,
              label: id === 'off' && access === 'off' ? <span className="text-bad">{label}</span> : label,
            }))}
          />
        </SettingRow>
        <SettingSwitchRow
          label="Allow changes"
          desc="Off: every connection can only read."
          on={writes}
          disabled={isSaving || access === 'off'}
          onChange={writes => void save({ writes })}
        />
      </Card>
    </Section>
  )
}

/** Whoever loses a connection by it is named before. */
async function isSureOf(access: AiAccessLevel, { access: before, others, company }: AiOverview) {
  if (access === 'off')
    return ask({
      title: 'Switch off AI apps for everyone?',
      body: `Every AI connection at ${company} ends now.`,
      confirm: 'Switch off',
      tone: 'danger',
    })
  // Adds up the counts of all apps, so 2 for Claude and 1 for Gemini make 3, while a lone 0 counts
  // as nobody.
  const hasOthers = sumOf(Object.values(others), count => count) > 0
  // The one narrowing besides 'off' that is asked about is from 'everyone' to 'leads', and only if
  // others are connected. The remaining moves go through at once.
  if (access !== 'leads' || before !== 'everyone' || !hasOthers) return true
  return ask({
    title: 'Managers and up only?',
    body: "Members' and guests' connections end now.",
    confirm: 'Change',
    tone: 'warn',
  })
}
