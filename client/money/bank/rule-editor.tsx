/*
 * Shows the panel in which a sorting rule is created or edited, paused or resumed, and allowed to
 * post by itself. The form, the running switches and the log are separate parts that get the same
 * rule from `RuleEditor`. Only the form keeps a draft, which goes to the server when the save
 * button is pressed, whereas the switches act at once. The log loads its own data by the id of the
 * rule.
 */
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
import { translate } from '../../core/strings'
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

/**
 * A stored rule is opened for editing, and 'new' opens the form empty.
 */
export type OpenRule = SortingRule | 'new'

interface RuleEditorProps {
  /**
   * Undefined while no rule is open.
   */
  rule: OpenRule | undefined
  onClose(): void
}

/**
 * Without the right to keep records only the status and the log of a stored rule are shown, and
 * neither the form nor the switches.
 */
export function RuleEditor({ rule, onClose }: RuleEditorProps) {
  const { records } = useMoneyRights()
  return (
    <DialogFor value={rule}>
      {(shown, open) => {
        // From here on an undefined `known` means a new rule, which has no status to show, nothing
        // to pause and no log to load.
        const known = shown === 'new' ? undefined : shown
        return (
          <PanelSheet
            open={open}
            onClose={onClose}
            title={known ? <OutsideText>{known.name}</OutsideText> : translate('money.bank.rule.new')}
            desc={translate('money.bank.rules.desc')}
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

/**
 * Money going out is the starting choice. The empty account keeps the save button disabled until a
 * category is picked.
 */
const EMPTY: NewRule = { name: '', words: [], dir: 'out', account_id: '' }

function RuleForm({ known, onClose }: { known: SortingRule | undefined; onClose(): void }) {
  const { data: setup } = useSetup()
  // The draft starts from the stored rule and is read from it only on the first render, so a later
  // change to `known` doesn't overwrite what somebody is typing.
  const [{ name, dir, account_id, vat_bp }, setRule] = useState<NewRule>(known ?? EMPTY)
  // The words are kept as typed and not as a list. If the field were rebuilt from the list, a
  // comma or a space at the end would vanish while somebody is still typing.
  const [typed, setTyped] = useState((known?.words ?? []).join(', '))
  const { busy, error, save } = useSaving()
  // Split again on each render: "ALPHA NET, , VPS " gives "ALPHA NET" and "VPS". Blank parts are
  // dropped, so a field with nothing but commas counts as empty and can't be saved.
  const words = typed
    .split(',')
    .map(word => word.trim())
    .filter(word => word)
  // What is saved and compared with the stored rule. The VAT rate goes along only if the category
  // has VAT in this direction, so a rate chosen for an earlier category isn't saved with one that
  // has none.
  const rule: NewRule = { name, dir, account_id, words, vat_bp: hasVat(account_id, dir) ? vat_bp : undefined }
  // Builds on the derived `rule`, so once a rate has been dropped, the next edit clears it from
  // the draft as well.
  const set = (part: Partial<NewRule>) => setRule({ ...rule, ...part })
  // The same draft goes out in both cases, and `known` alone decides whether a stored rule is
  // changed or a new one is made.
  const submit = () =>
    save(
      () => (known ? rpc('acc.rule.save', known.id, rule) : rpc('acc.rule.create', rule)),
      () => {
        toast.success(translate('money.bank.rule.saved'))
        onClose()
      },
    )
  return (
    <div className="grid grid-cols-1 gap-4">
      <Field label={translate('money.bank.rule.name')} optional>
        <FormInput value={name} maxLength={80} onChange={next => set({ name: next })} />
      </Field>
      <Field label={translate('money.bank.rule.words')} hint={translate('money.bank.rule.words.hint')}>
        <FormInput
          value={typed}
          maxLength={300}
          placeholder="ALPHA NET, VPS"
          className="font-mono"
          onChange={setTyped}
        />
      </Field>
      <div className="grid gap-1.5">
        <span className="font-medium text-compact">{translate('money.bank.rule.dir')}</span>
        <ChoicePills
          label={translate('money.bank.rule.dir')}
          value={dir}
          onChange={next => set({ dir: next })}
          items={[
            ['out', translate('money.bank.rule.out')],
            ['in', translate('money.bank.rule.in')],
          ]}
        />
      </div>
      <Field label={translate('money.bank.rule.category')}>
        <FormSelect
          value={account_id}
          placeholder={translate('money.bank.pick')}
          onChange={next => set({ account_id: next })}
          options={categoriesFor(dir, false).map(({ code, label }) => [code, label])}
        />
      </Field>
      {sellsWithVat(setup) && hasVat(account_id, dir) && (
        <VatToCome rate={vat_bp} onChange={next => set({ vat_bp: next })} />
      )}
      {known && !sameConditions(known, rule) && <NoteBox>{translate('money.bank.rule.saveReset')}</NoteBox>}
      <FormError error={error} />
      <Button disabled={busy || !words.length || !account_id} onClick={submit}>
        {translate('money.bank.rule.save')}
      </Button>
    </div>
  )
}

/** Whether it works at all, and by itself. */
function Running({ rule, onClose }: { rule: SortingRule; onClose(): void }) {
  // Switching self-posting on takes the finance right, an active rule and at least CONFIRMED
  // confirmations. Switching it off takes only the right, so it can still be turned off for a rule
  // that is paused. The button below passes the present `active`: true asks for a pause, false for
  // resuming.
  const { id, active, auto_post, confirmations } = rule
  const { finance } = useMoneyRights()
  const { busy, step } = useStep()
  // The panel closes only if the step reports success. The rule shown here comes from the props
  // and nothing in this part loads it again, whereas after a failure the panel stays open for
  // another try.
  const change = async (work: () => Promise<void>) => {
    if (await step('change', work)) onClose()
  }
  return (
    <section className="grid gap-4 border-line border-t pt-5">
      <label htmlFor="rule-auto" className="flex items-center gap-4 text-sm">
        <span className="min-w-0 grow">
          {translate('money.bank.rule.auto')}
          <span className="block text-compact text-muted">{translate('money.bank.rule.auto.hint')}</span>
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
        {translate(active ? 'money.bank.rule.pause' : 'money.bank.rule.resume')}
      </Button>
    </section>
  )
}

/**
 * Draws nothing until the log has loaded, so the rest of the panel can be used without waiting for
 * it. Another id loads another log.
 */
function History({ id }: { id: string }) {
  const { data } = useLoaded(() => rpc('acc.rule.get', id), [id])
  if (!data) return null
  return (
    <section>
      <h3 className="mb-2 font-semibold text-sm">{translate('money.bank.rule.log')}</h3>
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
