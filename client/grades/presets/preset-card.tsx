/*
 * Draws one preset as a card that is itself a button, and puts together the short facts at its
 * foot. The card keeps no state: the parent says whether it is picked or disabled and decides what
 * a press does, so the same card works both as a choice in a dialog and as a one-press start.
 */
import { Check } from 'lucide-react'
import { shortDate } from '../../../model/dates'
import { type GradePreset, PRESET_KINDS } from '../../../model/grades/framework'
import { plural } from '../../../model/words'
import { Badge } from '../../ui/badge'
import { MetaLine } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'

interface PresetCardProps {
  preset: GradePreset
  /**
   * Left out where a press acts at once. React then leaves aria-pressed off, so the card is
   * announced as a plain button and not as a toggle.
   */
  isPicked?: boolean
  disabled?: boolean
  onPick(): void
}

export const PresetCard = ({ preset, isPicked, disabled, onPick }: PresetCardProps) => (
  <button
    type="button"
    aria-pressed={isPicked}
    disabled={disabled}
    onClick={onPick}
    className={mergeClasses(
      'no-hit flex flex-col rounded-lg border border-line bg-card p-4 text-left transition-colors hover:border-line-strong disabled:opacity-60',
      isPicked && 'border-violet ring-3 ring-violet/20 hover:border-violet',
    )}
  >
    <span className="flex w-full items-center gap-2 text-compact text-muted">
      <Badge>{PRESET_KINDS[preset.kind]}</Badge>
      {preset.effectiveFrom && `From ${shortDate(preset.effectiveFrom)}`}
      {isPicked && <Check aria-hidden="true" className="ml-auto size-4 text-violet-ink" />}
    </span>
    <span className="mt-3 font-medium text-sm">{preset.name}</span>
    <span className="mt-1 mb-3 line-clamp-4 text-compact text-muted">{preset.summary}</span>
    <MetaLine className="mt-auto text-xs" items={presetFacts(preset)} />
  </button>
)

/**
 * Company and NGO presets return early, without the verified and derived counts. For the other
 * kinds a count of 0 is dropped: with 6 verified, 0 derived and 4 to complete, the level count is
 * followed by "6 verified" and "4 to add from the source".
 */
export function presetFacts({ kind, counts }: Pick<GradePreset, 'kind' | 'counts'>) {
  const { levels, verified, derived, toComplete } = counts
  if (kind === 'company' || kind === 'ngo') return [plural(levels, 'level'), 'bands start empty']
  return [
    plural(levels, 'level'),
    verified > 0 && `${verified} verified`,
    derived > 0 && `${derived} derived`,
    toComplete > 0 && `${toComplete} to add from the source`,
  ].filter(Boolean)
}
