/*
 * Edits a rule that pays in bands measured against a monthly target. A band has from, a percentage
 * of the target, and rate, which is a percentage of the sales or an amount for each customer,
 * depending on the measure. TierFields looks after the list: a BandRow reports only its own change
 * or removal, and TierFields builds the new tiers and passes them to change. TierOptions holds how
 * the bands pay and the monthly limits.
 */
import { X } from 'lucide-react'
import type { RuleOf, TierBand } from '../../../../model/incentives/rules'
import { ChoiceTabs } from '../../../ui/form/choice-tabs'
import { Field } from '../../../ui/form/field'
import { LinkButton } from '../../../ui/form/link-button'
import { NumberInput } from '../../../ui/form/number-input'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { ICON_BUTTON } from '../../../ui/toolbar'
import type { FieldsProps } from './fields-props'
import { LimitFields } from './limit-fields'
import { TakaInput } from './taka-input'

/**
 * Only hides the link that adds a band. A rule that already has more still shows them all.
 */
const MOST_BANDS = 8

/**
 * Bands have no id here, so their place in the list tells them apart. The calls to with and
 * toSpliced return new arrays, which leaves the current rule's tiers untouched until the change
 * comes back as a new rule.
 */
export function TierFields({ rule, change }: FieldsProps<'tiered'>) {
  // A new measure goes through measuredOn because it changes what rate means. An amount of 500 for
  // each customer would turn into 500% of sales, so for 'revenue' it drops to 100, while a rate of
  // 5 stays 5. Going back to 'customers' leaves the bands alone, so the 500 doesn't return.
  const { measure, target, tiers } = rule
  const isMoney = measure === 'revenue'
  // Falls back to 1, since the bands start at shares of the target and with 0 they would all start
  // at the same point.
  const setTarget = (typed?: number) => change({ target: typed ?? 1 })
  // A new band copies this one and starts 50 points higher: after { from: 100, rate: 8 } comes {
  // from: 150, rate: 8 }.
  const last = tiers.at(-1) ?? { from: 0, rate: 0 }
  return (
    <>
      <div className="grid gap-4 sm:grid-cols-2">
        <LabelledField isSmall label="Measured on">
          <ChoiceTabs
            label="Measured on"
            value={measure}
            onChange={chosen => change(measuredOn(chosen, tiers))}
            options={[
              { id: 'customers', label: 'New customers' },
              { id: 'revenue', label: 'New sales (৳)' },
            ]}
          />
        </LabelledField>
        <Field label="Monthly target">
          {isMoney ? (
            <TakaInput emptyAs={1} value={target} onChange={setTarget} />
          ) : (
            <NumberInput
              step={1}
              min={1}
              emptyAs={1}
              suffix="customers"
              value={target}
              onChange={setTarget}
            />
          )}
        </Field>
      </div>
      <LabelledField
        isSmall
        label="Bands"
        hint={
          isMoney
            ? 'Each band pays a % of the sales inside it.'
            : 'Each band pays a set amount for each customer inside it.'
        }
      >
        <ul className="grid divide-line max-sm:divide-y sm:gap-2">
          {tiers.map((band, place) => (
            <BandRow
              key={place}
              band={band}
              isFirst={place === 0}
              isMoney={isMoney}
              onChange={part => change({ tiers: tiers.with(place, { ...band, ...part }) })}
              onRemove={() => change({ tiers: tiers.toSpliced(place, 1) })}
            />
          ))}
        </ul>
        {tiers.length < MOST_BANDS && (
          <p className="mt-3 text-compact">
            <LinkButton onClick={() => change({ tiers: [...tiers, { ...last, from: last.from + 50 }] })}>
              + Add a band
            </LinkButton>
          </p>
        )}
      </LabelledField>
    </>
  )
}

/** No band can pay more than all that was sold. */
export const measuredOn = (
  measure: RuleOf<'tiered'>['measure'],
  tiers: TierBand[],
): Partial<RuleOf<'tiered'>> => ({
  measure,
  ...(measure === 'revenue' && { tiers: tiers.map(band => ({ ...band, rate: Math.min(band.rate, 100) })) }),
})

interface BandRowProps {
  band: TierBand
  /**
   * The first band shows a fixed 0% and has no remove button, so the user can't take away the band
   * that covers the start.
   */
  isFirst: boolean
  isMoney: boolean
  /**
   * Gets only the field that was edited. TierFields spreads it over the band, so a new rate keeps
   * from.
   */
  onChange(part: Partial<TierBand>): void
  onRemove(): void
}

function BandRow({ band: { from, rate }, isFirst, isMoney, onChange, onRemove }: BandRowProps) {
  // What both pay inputs have in common. The percentage adds a maximum of 100, while the taka
  // amount gets no upper limit here.
  const pay = {
    ...{ label: 'Tier pays', width: 108, emptyAs: 0, value: rate },
    onChange: (typed?: number) => onChange({ rate: typed ?? 0 }),
  }
  return (
    <li className="flex flex-wrap items-center gap-2 text-sm max-sm:py-2.5">
      From
      {isFirst ? (
        <span className="num w-20 px-3">0%</span>
      ) : (
        <NumberInput
          label="Tier starts at"
          width={80}
          step={1}
          max={1000}
          suffix="%"
          emptyAs={0}
          value={from}
          onChange={typed => onChange({ from: typed ?? 0 })}
        />
      )}
      of target, pay
      {isMoney ? <NumberInput {...pay} max={100} suffix="%" /> : <TakaInput {...pay} />}
      {!isMoney && 'each'}
      {!isFirst && (
        <button type="button" aria-label="Remove band" className={ICON_BUTTON} onClick={onRemove}>
          <X />
        </button>
      )}
    </li>
  )
}

/**
 * With 5% from 0% and 8% from 100% of a ৳100,000 target, sales of ৳120,000 show the difference.
 * 'marginal' pays 5% of 100,000 plus 8% of 20,000, which is ৳6,600; 'retro' pays 8% of everything,
 * which is ৳9,600.
 */
export const TierOptions = ({ rule, change }: FieldsProps<'tiered'>) => (
  <>
    <LabelledField isSmall label="How bands pay">
      <ChoiceTabs
        label="How bands pay"
        value={rule.mode}
        onChange={mode => change({ mode })}
        options={[
          { id: 'marginal', label: 'Each band at its own rate' },
          { id: 'retro', label: 'All at the top band' },
        ]}
      />
      <p className="mt-2 text-compact text-muted">
        {rule.mode === 'retro'
          ? 'Crossing a line lifts the rate on the whole month. A bigger push, but costs jump at each line.'
          : 'Recommended. Like tax slabs: only sales above a line get the higher rate.'}
      </p>
    </LabelledField>
    <LimitFields rule={rule} change={change} />
  </>
)
