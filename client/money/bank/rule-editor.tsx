import { useState } from 'react'
import { toast } from 'sonner'
import { dayOfMoment, shortDay } from '../../../model/dates'
import { categoriesFor, hasVat } from '../../../model/money/bank-review'
import {
  CONFIRMED,
  type NewRule,
  RULE_LOG_LABELS,
  type SortingRule,
  sameConditions,
} from '../../../model/money/bank-rule'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { ChoicePills } from '../../ui/form/choice-pills'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { useSaving, useStep } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { OutsideText } from '../../ui/outside-text'
import { Switch } from '../../ui/switch'
import { useMoneyRights } from '../kit/money-section'
import { sellsWithVat, useSetup } from '../kit/use-setup'
import { VatToCome } from '../kit/vat-inside'
import { RuleStatusBadge } from './rule-status-badge'

export type OpenRule = SortingRule | 'new'

interface RuleEditorProps {
  rule: OpenRule | undefined
  onClose(): void
}

export function RuleEditor({ rule, onClose }: RuleEditorProps) {
  const { records } = useMoneyRights()
  return (
    <DialogFor value={rule}>
      {(shown, open) => {
        const known = shown === 'new' ? undefined : shown
        return (
          <PanelSheet
            open={open}
            onClose={onClose}
            title={known ? <OutsideText>{known.name}</OutsideText> : 'New rule'}
            desc="A rule suggests a category until you've confirmed it 5 times. Then someone with Finance access can let it record lines by itself."
          >
            <div className="grid grid-cols-1 gap-6 pt-5">
              {known && (
                <p>
                  <RuleStatusBadge {...known} />
                </p>
              )}
              {records && <RuleForm known={known} onClose={onClose} />}
              {known && records && <Running rule={known} onClose={onClose} />}
              {known && <History id={known.id} />}
            </div>
          </PanelSheet>
        )
      }}
    </DialogFor>
  )
}

const EMPTY: NewRule = { name: '', words: [], dir: 'out', account_id: '' }

function RuleForm({ known, onClose }: { known: SortingRule | undefined; onClose(): void }) {
  const { data: setup } = useSetup()
  const [{ name, dir, account_id, vat_bp }, setRule] = useState<NewRule>(known ?? EMPTY)
  const [typed, setTyped] = useState((known?.words ?? []).join(', '))
  const { busy, error, save } = useSaving()
  const words = typed
    .split(',')
    .map(word => word.trim())
    .filter(word => word)
  const rule: NewRule = { name, dir, account_id, words, vat_bp: hasVat(account_id, dir) ? vat_bp : undefined }
  const set = (part: Partial<NewRule>) => setRule({ ...rule, ...part })
  const submit = () =>
    save(
      () => (known ? rpc('acc.rule.save', known.id, rule) : rpc('acc.rule.create', rule)),
      () => {
        toast.success('Rule saved')
        onClose()
      },
    )
  return (
    <div className="grid grid-cols-1 gap-4">
      <Field label="Name" optional>
        <FormInput value={name} maxLength={80} onChange={next => set({ name: next })} />
      </Field>
      <Field label="Words in the bank's description" hint="All must appear. Separate with commas.">
        <FormInput
          value={typed}
          maxLength={300}
          placeholder="ALPHA NET, VPS"
          className="font-mono"
          onChange={setTyped}
        />
      </Field>
      <div className="grid gap-1.5">
        <span className="font-medium text-compact">Direction</span>
        <ChoicePills
          label="Direction"
          value={dir}
          onChange={next => set({ dir: next })}
          items={[
            ['out', 'Money out'],
            ['in', 'Money in'],
          ]}
        />
      </div>
      <Field label="Category">
        <FormSelect
          value={account_id}
          placeholder="Pick what this is"
          onChange={next => set({ account_id: next })}
          options={categoriesFor(dir, false).map(({ code, label }) => [code, label])}
        />
      </Field>
      {sellsWithVat(setup) && hasVat(account_id, dir) && (
        <VatToCome rate={vat_bp} onChange={next => set({ vat_bp: next })} />
      )}
      {known && !sameConditions(known, rule) && (
        <NoteBox>Saving new conditions starts its 5 confirmations again.</NoteBox>
      )}
      <FormError error={error} />
      <Button disabled={busy || !words.length || !account_id} onClick={submit}>
        Save
      </Button>
    </div>
  )
}

/** Whether it works at all, and by itself. */
function Running({ rule, onClose }: { rule: SortingRule; onClose(): void }) {
  const { id, active, auto_post, confirmations } = rule
  const { finance } = useMoneyRights()
  const { busy, step } = useStep()
  const change = async (work: () => Promise<void>) => {
    if (await step('change', work)) onClose()
  }
  return (
    <section className="grid gap-4 border-line border-t pt-5">
      <label htmlFor="rule-auto" className="flex items-center gap-4 text-sm">
        <span className="min-w-0 grow">
          Let it post by itself
          <span className="block text-compact text-muted">Finance only, after 5 confirmed matches.</span>
        </span>
        <Switch
          id="rule-auto"
          checked={auto_post}
          disabled={!finance || Boolean(busy) || (!auto_post && (confirmations < CONFIRMED || !active))}
          onCheckedChange={on => change(() => rpc('acc.rule.autopost', id, on))}
        />
      </label>
      <Button
        variant="outline"
        disabled={Boolean(busy)}
        onClick={() => change(() => rpc('acc.rule.pause', id, active))}
      >
        {active ? 'Pause' : 'Resume'}
      </Button>
    </section>
  )
}

function History({ id }: { id: string }) {
  const { data } = useLoaded(() => rpc('acc.rule.get', id), [id])
  if (!data) return null
  return (
    <section>
      <h3 className="mb-2 font-semibold text-sm">History</h3>
      <ul className="grid gap-1.5 text-sm">
        {data.log.map(({ action, by_name, at }, place) => (
          <li key={place} className="flex justify-between gap-3">
            <span>
              {RULE_LOG_LABELS[action]} <span className="text-muted">· {by_name}</span>
            </span>
            <span className="text-muted">{shortDay(dayOfMoment(at))}</span>
          </li>
        ))}
      </ul>
    </section>
  )
}
