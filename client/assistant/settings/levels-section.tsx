/*
 * Draws a table with a row for each level, where its mode and, if costs matter, a monthly
 * allowance per person are set, with the company's own allowance beneath. The section keeps no
 * state: values come from company, and changes go to state.editLevel and state.edit. The save
 * button is drawn just for those who can edit; others see the same fields disabled.
 */
import type { Role } from '../../../model/access'
import type { VexoMode } from '../../../model/assistant/conversation'
import type { VexoCompanySettings, VexoLevelRule } from '../../../model/assistant/settings'
import { NumberInput } from '../../ui/form/number-input'
import { Card } from '../../ui/layout'
import { Tabs } from '../../ui/tabs'
import { LEVEL_LABELS, LEVELS, MODE_LABELS, MODE_LINES } from './levels'
import { SaveButton } from './save-button'
import type { SectionProps } from './section-props'

interface LevelsSectionProps extends SectionProps {
  /**
   * What the fields show. It comes apart from answer, of which just canEdit and maxCompanyUsd are
   * used here.
   */
  company: VexoCompanySettings
  /** there is something to set an allowance for */
  costs: boolean
}

export function LevelsSection({ state, answer, company, costs }: LevelsSectionProps) {
  // maxCompanyUsd is passed as the maximum of the company's field and of the field for each person
  // alike.
  const { canEdit, maxCompanyUsd } = answer
  return (
    <section data-tour="vexo-levels" className="mb-10">
      <h2 className="font-semibold text-base">What Vexo may do, by level</h2>
      <p className="mt-1 mb-4 max-w-[75ch] text-muted text-sm">
        Vexo always has exactly the person's own access, never more. Here you decide whether it may act for
        them at all{costs && ', and how much each person may use a month'}.
      </p>
      <Card>
        <table className="w-full text-sm max-sm:block">
          <thead className="text-left text-compact text-muted max-sm:hidden">
            <tr className="*:px-4 *:py-2.5 *:font-medium">
              <th scope="col">Level</th>
              <th scope="col">Vexo</th>
              {costs && <th scope="col">Each person / month</th>}
            </tr>
          </thead>
          <tbody className="max-sm:block">
            {LEVELS.map(level => (
              <LevelRow
                key={level}
                level={level}
                rule={company.roles[level]}
                canEdit={canEdit}
                most={costs ? maxCompanyUsd : undefined}
                onChange={change => state.editLevel(level, change)}
              />
            ))}
          </tbody>
        </table>
      </Card>
      <div className="mt-4 flex flex-wrap items-center gap-x-3 gap-y-3">
        {costs && (
          <>
            {/* biome-ignore lint/a11y/noLabelWithoutControl: the field is its control */}
            <label className="flex flex-wrap items-center gap-2 text-sm">
              Company allowance a month (US dollars)
              <NumberInput
                value={company.capUsd}
                emptyAs={0}
                onChange={capUsd => state.edit({ capUsd })}
                step={1}
                max={maxCompanyUsd}
                prefix="$"
                width={110}
                disabled={!canEdit}
              />
              <span className="text-compact text-faint">(up to ${maxCompanyUsd})</span>
            </label>
          </>
        )}
        {canEdit && (
          <div className="ml-auto">
            <SaveButton state={state} />
          </div>
        )}
      </div>
      {costs && (
        <p className="mt-2 text-compact text-muted">
          An allowance left empty or at 0 sets no limit: a level then shares the company's, and the company
          has what VexoKX allows it.
        </p>
      )}
    </section>
  )
}

interface LevelRowProps {
  level: Role
  rule: VexoLevelRule
  canEdit: boolean
  /** the highest allowance; none where nothing costs anything */
  most: number | undefined
  /**
   * Carries just the field that changed: choosing a mode sends { mode } without the level's
   * capUsd, and the other way round.
   */
  onChange(change: Partial<VexoLevelRule>): void
}

/**
 * most decides whether there is an allowance cell. LevelsSection leaves it undefined when costs is
 * false, which also drops the heading, so rows and head keep the same columns. While the mode is
 * off, the allowance can't be edited but its value stays in view. An emptied field counts as 0,
 * which means no limit.
 */
function LevelRow({ level, rule, canEdit, most, onChange }: LevelRowProps) {
  // Also goes into the labels of the mode tabs and the allowance field, which would otherwise be
  // the same in each row.
  const label = LEVEL_LABELS[level]
  // Off is disabled for owners even when the viewer can edit; act and ask stay open to them.
  const isOwner = level === 'owner'
  // On narrow screens the row becomes a grid and the table head is hidden, so the allowance cell
  // brings its own words, "each person / month".
  return (
    <tr className="border-line border-t *:px-4 *:py-3 max-sm:grid max-sm:gap-3 max-sm:p-4 max-sm:*:p-0 max-sm:first:border-t-0">
      <th scope="row" className="text-left font-normal">
        <span className="block font-medium">{label}</span>
        <span className="mt-0.5 block max-w-[60ch] text-compact text-muted">
          {MODE_LINES[rule.mode]}
          {isOwner && ' Owners always keep Vexo.'}
        </span>
      </th>
      <td className="sm:w-80">
        <Tabs
          id={`vexo-mode-${level}`}
          role="radiogroup"
          label={`Vexo for ${label}`}
          stretch
          value={rule.mode}
          onChange={mode => onChange({ mode: mode as VexoMode })}
          tabs={(['act', 'ask', 'off'] as const).map(mode => ({
            id: mode,
            label: MODE_LABELS[mode],
            disabled: !canEdit || (isOwner && mode === 'off'),
          }))}
        />
      </td>
      {most !== undefined && (
        <td className="sm:w-44">
          <span className="flex items-center gap-2">
            <NumberInput
              value={rule.capUsd}
              emptyAs={0}
              onChange={capUsd => onChange({ capUsd })}
              step={0.25}
              max={most}
              prefix="$"
              width={110}
              label={`Monthly allowance per person, ${label}, in US dollars`}
              disabled={!canEdit || rule.mode === 'off'}
            />
            <span className="text-compact text-muted sm:hidden">each person / month</span>
          </span>
        </td>
      )}
    </tr>
  )
}
