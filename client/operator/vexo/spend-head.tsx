/*
 * The head of the page: which models answer, a button to test them, and a meter of this month's
 * spend against the ceiling. The names come from the stored settings, while the ceiling comes from
 * the draft, so the meter moves as an amount is typed and the names change only after a save.
 * Without models just the text about the built-in rules is left.
 */
import { Plug } from 'lucide-react'
import { percentOf } from '../../../model/numbers'
import type { VexoOpsReport } from '../../../model/operator/vexo'
import { formatUsd } from '../../assistant'
import { Meter } from '../../ui/charts/meter'
import { ActionButton } from '../../ui/form/action-button'
import { Card } from '../../ui/layout'
import { Spinner } from '../../ui/spinner'
import type { PlatformEdits, VexoOpsState } from './use-vexo-ops'

export interface OpsPartProps {
  state: VexoOpsState
  report: VexoOpsReport
  draft: PlatformEdits
}

/** This month's spend of all companies against its ceiling, also while that is typed. */
export function SpendHead({ state: { busy, test, tested }, report, draft }: OpsPartProps) {
  const { models, thisMonth, platform } = report
  // Gives nothing for an id that isn't among the report's models. With no backup set, or one that
  // is no longer listed, the line names the main model alone.
  const nameOf = (id: string) => {
    const model = models.find(one => one.id === id)
    return model && `${model.name} (${model.provider})`
  }
  const backup = nameOf(platform.fallback)
  // The status paragraph is there even when empty, so that screen readers can announce the test's
  // result once it arrives. An emptied ceiling counts as 0 in the meter.
  return (
    <Card className="p-4 sm:p-5">
      <div className="flex flex-wrap items-start gap-x-4 gap-y-3">
        <div className="min-w-0 grow basis-64">
          <h2 className="font-semibold text-base">VexoKX's AI this month</h2>
          <p className="mt-1 text-compact text-muted">
            {models.length
              ? `Main model: ${nameOf(platform.model)}${backup ? ` · backup: ${backup}` : ''}`
              : 'No AI model is connected (VKX_MODELS), so Vexo answers by its built-in rules, which costs nothing.'}
          </p>
        </div>
        {models.length > 0 && (
          <ActionButton disabled={busy === 'test'} onClick={test}>
            {busy === 'test' ? <Spinner /> : <Plug />}
            Test models
          </ActionButton>
        )}
      </div>
      <p role="status" className="break-words text-sm not-empty:mt-3">
        {tested}
      </p>
      {models.length > 0 && <CeilingMeter spent={thisMonth.usd} ceiling={draft.monthCapUsd ?? 0} />}
    </Card>
  )
}

/**
 * The scale ends at the larger of spend and ceiling, so an overspent month still fits: with $120
 * spent of $100, the meter runs to 120 and its target stays at 80.
 */
function CeilingMeter({ spent, ceiling }: { spent: number; ceiling: number }) {
  // The tone follows this share: a warning from 70, critical from 90. $90 of $100 is already
  // critical.
  const share = percentOf(spent, ceiling)
  return (
    <>
      <Meter
        className="mt-5"
        value={spent}
        max={Math.max(spent, ceiling)}
        target={ceiling * 0.8}
        label="Spend this month against VexoKX's monthly ceiling"
        valueText={`${formatUsd(spent)} of ${formatUsd(ceiling)} · ${share}%`}
        tone={share >= 90 ? 'critical' : share >= 70 ? 'warn' : 'good'}
      />
      <p className="mt-2.5 text-faint text-xs">
        Vexo stops at this ceiling, with a polite message, and starts anew on the 1st.
      </p>
    </>
  )
}
