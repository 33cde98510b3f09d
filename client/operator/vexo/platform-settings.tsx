/*
 * The form for what holds in every company: the switch for the whole assistant, its models and
 * limits, and who gets it. All fields show `draft`, which is the stored settings with unsaved
 * edits on top, and each change goes through `edit` as a partial one. Nothing reaches the server
 * until Save, which sends the draft as a whole. The model fields and the prices appear only when
 * the report has models.
 */
import { Check } from 'lucide-react'
import { useId } from 'react'
import type { VexoPlatform } from '../../../model/operator/vexo'
import { ActionButton } from '../../ui/form/action-button'
import { Field } from '../../ui/form/field'
import { NativeSelect } from '../../ui/form/native-select'
import { NumberInput } from '../../ui/form/number-input'
import { SettingSwitchRow } from '../../ui/form/setting-row'
import { Card } from '../../ui/layout'
import { Spinner } from '../../ui/spinner'
import { Switch } from '../../ui/switch'
import { OpenTo } from './open-to'
import type { OpsPartProps } from './spend-head'

/** What holds for the assistant in every company. */
export function PlatformSettings({ state, report, draft }: OpsPartProps) {
  // `canSave` holds when something differs from what is stored and no value is missing, so an
  // emptied amount locks Save for the whole form.
  const { edit, busy, canSave, save } = state
  const hasModels = report.models.length > 0
  // Ties the label to its switch, so that a click on the text works too. The `on` inside the
  // switch's handler is another one: the new state.
  const on = useId()
  return (
    <Card>
      <div className="flex flex-wrap items-center gap-x-4 gap-y-2 border-line border-b px-5 py-4">
        <h2 className="grow font-semibold text-base">Settings for everyone</h2>
        <label htmlFor={on} className="text-sm">
          {draft.on ? 'Vexo on' : 'Vexo off (kill switch)'}
        </label>
        <Switch id={on} checked={Boolean(draft.on)} onCheckedChange={on => edit({ on })} />
      </div>
      {hasModels && <ModelFields state={state} report={report} draft={draft} />}
      <OpenTo companies={report.all} draft={draft} onChange={edit} />
      <div className="flex flex-wrap items-center justify-between gap-4 border-line border-t px-5 py-4">
        <p className="min-w-0 break-words text-faint text-xs">{hasModels && pricesText(report.platform)}</p>
        <ActionButton
          variant="primary"
          className="ml-auto"
          disabled={!canSave || busy === 'save'}
          onClick={save}
        >
          {busy === 'save' ? <Spinner /> : <Check />}
          Save
        </ActionButton>
      </div>
    </Card>
  )
}

/**
 * Fields that depend on the models. With a single model there is no other to choose, so the
 * backup, the quick model and both switches are left out.
 */
function ModelFields({ state: { edit }, report: { models, searchesWeb, platform }, draft }: OpsPartProps) {
  // Any field of a draft may be missing, so each gets a fallback. For `research` that is the
  // stored pair: the two search limits are edited one at a time, and each change spreads the pair
  // to keep the other number.
  const { model = '', fallback = '', quick = '', research = platform.research } = draft
  // The main model can't also be its own backup or quick model, so it isn't among their options.
  const others = models.filter(({ id }) => id !== model)
  // Choosing the current backup as the main model swaps the two. With "large" as main and "small"
  // as backup, choosing "small" makes "large" the backup; without the swap both would be "small",
  // which the backup's options no longer hold. Any other choice leaves the backup alone.
  const chooseMain = (id: string) => edit({ model: id, ...(id === fallback && { fallback: model }) })
  // The draft may still name a quick model that has since become the main one. The select then
  // shows none, and the switch for quick answers is off and locked, while `quick` and `smart` stay
  // as they are in the draft. The search limits count an emptied field as 0, unlike the dollar
  // amounts, which have to be written out.
  return (
    <div className="border-line border-b pb-2">
      <div className="grid gap-4 px-5 pt-4 sm:grid-cols-3">
        <Field label="Main model (changes)">
          <NativeSelect value={model} onChange={chooseMain}>
            {models.map(asOption)}
          </NativeSelect>
        </Field>
        {others.length > 0 && (
          <>
            <Field label="Backup model">
              <NativeSelect value={fallback} onChange={fallback => edit({ fallback })}>
                {others.map(asOption)}
              </NativeSelect>
            </Field>
            <Field label="Quick model (questions)">
              <NativeSelect value={quick === model ? '' : quick} onChange={quick => edit({ quick })}>
                <option value="">None: the main model</option>
                {others.map(asOption)}
              </NativeSelect>
            </Field>
          </>
        )}
        <Amount
          label="VexoKX ceiling a month ($)"
          hint="0: no model is asked at all."
          value={draft.monthCapUsd}
          onChange={monthCapUsd => edit({ monthCapUsd })}
        />
        <Amount
          label="Most a company may use ($)"
          hint="0: only the ceiling holds."
          value={draft.companyCapUsd}
          onChange={companyCapUsd => edit({ companyCapUsd })}
        />
        {searchesWeb && (
          <>
            <Field label="Web searches a month (all companies)" hint="0: nobody searches the web.">
              <NumberInput
                max={10_000_000}
                emptyAs={0}
                value={research.monthly}
                onChange={monthly => edit({ research: { ...research, monthly } })}
              />
            </Field>
            <Field label="Web searches a day (each person)">
              <NumberInput
                max={10_000_000}
                emptyAs={0}
                value={research.perPersonDay}
                onChange={perPersonDay => edit({ research: { ...research, perPersonDay } })}
              />
            </Field>
          </>
        )}
      </div>
      <p className="px-5 pt-4 text-faint text-xs">Models come from the file that VKX_MODELS names.</p>
      {others.length > 0 && (
        <SettingSwitchRow
          label="Offer the other models to companies"
          desc="Owners can then choose one in their Settings › Vexo. Off: the main model answers everybody."
          on={Boolean(draft.offers)}
          onChange={offers => edit({ offers })}
        />
      )}
      {others.length > 0 && (
        <SettingSwitchRow
          label="Answer questions with the quick model"
          desc="Questions (nothing to change) go to the quick model. Anything that changes records uses the main model; if a question turns into a change, the main model takes it over."
          disabled={!quick || quick === model}
          on={Boolean(draft.smart && quick && quick !== model)}
          onChange={smart => edit({ smart })}
        />
      )}
    </div>
  )
}

/**
 * Passed straight to `map`, so it carries the key itself.
 */
const asOption = ({ id, name }: { id: string; name: string }) => (
  <option key={id} value={id}>
    {name}
  </option>
)

interface AmountProps {
  label: string
  hint: string
  /**
   * Undefined stands for an emptied field, which is not the same as 0: a 0 is a limit with a
   * meaning of its own, told in the hint.
   */
  value: number | undefined
  onChange(value: number | undefined): void
}

/**
 * There is no `emptyAs` here, so clearing the field yields undefined. That shows the error and
 * also keeps the draft from being saved.
 */
const Amount = ({ label, hint, value, onChange }: AmountProps) => (
  <Field label={label} hint={hint} error={value === undefined ? 'Write an amount, or 0.' : undefined}>
    <NumberInput prefix="$" max={10_000_000} value={value} onChange={onChange} />
  </Field>
)

/**
 * Gives one entry per priced model, such as "large $1 in / $2 out" for an input price of 1 and an
 * output price of 2.
 */
const pricesText = ({ prices }: VexoPlatform) =>
  `Prices counted (list, per 1M tokens): ${Object.entries(prices)
    .map(([id, { input, output }]) => `${id} $${input} in / $${output} out`)
    .join(' · ')}`
