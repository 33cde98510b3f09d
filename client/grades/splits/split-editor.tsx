/*
 * Edits a pay split in a modal, on a draft that leaves the saved split alone until the form is
 * submitted. SplitEditor holds the whole draft in one state; each PartRow gets one part and hands
 * back a changed copy, which replaces the old one at its position. The preview is fed the same
 * draft, so it follows each change before anything is saved. Saving passes the full draft to the
 * caller's save.
 */
import { Plus, X } from 'lucide-react'
import { useState } from 'react'
import {
  type PaySplit,
  SPLIT_PART_CODES,
  SPLIT_RULES,
  type SplitPart,
  type SplitPartCode,
  type SplitRule,
} from '../../../model/grades/framework'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { NumberInput } from '../../ui/form/number-input'
import { useSaving } from '../../ui/form/use-saving'
import { InfoTip } from '../../ui/info-tip'
import { SplitPreview } from './split-preview'

/**
 * Only hides the button that adds a part; a split that already has more parts still shows them
 * all.
 */
const MOST_PARTS = 8
/**
 * The preview's heading spells this sum out by hand, so change both together.
 */
const SHOWN_AT = 50_000

interface SplitEditorProps {
  open: boolean
  split: PaySplit
  /**
   * Gets the whole edited split, not just what changed.
   */
  save(split: PaySplit): Promise<unknown>
  onClose(): void
}

export function SplitEditor({ open, split: saved, save, onClose }: SplitEditorProps) {
  // The prop is only the starting value: if it changes while the editor stays mounted, the draft
  // keeps what it had. The modal's title goes on showing the saved name while the name field is
  // edited.
  const [split, setSplit] = useState(saved)
  const saving = useSaving()
  const { components } = split
  // Builds on the draft of the current render, so two calls in one handler would keep only the
  // second one's change.
  const setParts = (parts: SplitPart[]) => setSplit({ ...split, components: parts })
  // With a fixed basic the previewed sum is taken as basic, and with any other rule for it as
  // gross. The choice is made again on each render, so changing the rule of the basic row also
  // changes the preview's heading.
  const basis = components.some(({ code, rule }) => code === 'basic' && rule === 'fixed') ? 'basic' : 'gross'
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="md"
      title={`Edit ${saved.name}`}
      desc="Each part of pay as a percent of gross or basic, a fixed amount, or what's left. One part may take what's left."
    >
      <DialogForm
        {...saving}
        label="Save split"
        onSave={() => saving.save(() => save(split), onClose)}
        onClose={onClose}
      >
        <Field label="Name">
          <FormInput value={split.name} maxLength={60} onChange={name => setSplit({ ...split, name })} />
        </Field>
        <div className="grid gap-5 sm:gap-2">
          {components.map((part, at) => (
            <PartRow
              // parts have no names of their own: two may even share a code
              key={at}
              part={part}
              onChange={next => setParts(components.with(at, next))}
              onRemove={() => setParts(components.toSpliced(at, 1))}
            />
          ))}
          {components.length < MOST_PARTS && (
            <Button
              variant="ghost"
              size="sm"
              className="justify-self-start"
              onClick={() =>
                setParts([
                  ...components,
                  { code: 'other', label: SPLIT_PART_CODES.other, rule: 'fixed', value: null },
                ])
              }
            >
              <Plus />
              Add a part
            </Button>
          )}
        </div>
        <Field
          label="Warn when basic is under (% of gross)"
          hint="Basic drives provident fund, gratuity, the festival bonus cap and overtime."
        >
          <NumberInput
            value={split.basicMinPct}
            max={100}
            onChange={(percent = 0) => setSplit({ ...split, basicMinPct: percent })}
          />
        </Field>
        <div>
          <p className="mb-1.5 flex items-center gap-1 font-medium text-compact">
            Preview at ৳50,000 {basis}
            <InfoTip>The server works it out again when you save.</InfoTip>
          </p>
          <SplitPreview split={split} amount={SHOWN_AT} basis={basis} pfPct={null} />
        </div>
      </DialogForm>
    </FormModal>
  )
}

interface PartRowProps {
  part: SplitPart
  onChange(part: SplitPart): void
  onRemove(): void
}

/**
 * Keeps no state: every change goes up as a complete new part. The basic row can't be removed or
 * turned into another part, since other figures are worked out from basic.
 */
function PartRow({ part, onChange, onRemove }: PartRowProps) {
  const { code, label, rule, value } = part
  const isBasic = code === 'basic'
  // These two rules take what is left over, so they have no number to type and the input is
  // disabled.
  const takesRest = rule === 'remainder' || rule === 'balance'
  return (
    <div className="grid grid-cols-2 items-center gap-2 sm:grid-cols-[minmax(0,1fr)_minmax(0,1fr)_96px_36px]">
      <FormSelect
        aria-label="Part of pay"
        value={code}
        disabled={isBasic}
        options={Object.entries(SPLIT_PART_CODES)}
        onChange={next => {
          // An empty choice is ignored. The label is replaced along with the code, so a label that
          // differed from the standard one is lost.
          const known = next as SplitPartCode
          if (next) onChange({ ...part, code: known, label: SPLIT_PART_CODES[known] })
        }}
      />
      <FormSelect
        aria-label={`How ${label} is worked out`}
        value={rule}
        options={Object.entries(SPLIT_RULES)}
        onChange={next => {
          // 5,000 taka are no 5,000 percent
          const isAlike = next.startsWith('pct_') && rule.startsWith('pct_')
          // Picking the current rule again must do nothing: a fixed 5,000 would otherwise be
          // cleared, because fixed to fixed doesn't count as alike. From one percent rule to
          // another, 40 stays 40; any other change empties the value.
          if (next && next !== rule)
            onChange({ ...part, rule: next as SplitRule, value: isAlike ? value : null })
        }}
      />
      <NumberInput
        label={`${label}, ${SPLIT_RULES[rule]}`}
        value={value}
        disabled={takesRest}
        placeholder={rule === 'fixed' ? '৳' : '%'}
        grouped={rule === 'fixed'}
        {...(rule === 'fixed' ? { step: 1 } : { max: 100 })}
        onChange={next => onChange({ ...part, value: next ?? null })}
      />
      <Button
        variant="ghost"
        size="icon"
        className="max-sm:justify-self-end"
        aria-label={`Remove ${label}`}
        disabled={isBasic}
        onClick={onRemove}
      >
        <X />
      </Button>
    </div>
  )
}
