/*
 * Draws the inputs of a trial run and reports each edit upward; it keeps no state of its own. The
 * rules in parts decide what is shown: the sales list appears when countsSales says so, and each
 * scored or counted rule gets a number field. Values come from inputs, with scoreOf and eventsOf
 * filling in a default where nothing has been typed yet. Each edit goes through change as a
 * partial SimInputs, which the owner merges and passes back down.
 */
import { X } from 'lucide-react'
import type { SimInputs } from '../../../../model/incentives/methods'
import type { RulePart } from '../../../../model/incentives/rules'
import type { DesignerOptions } from '../../../../model/incentives/scheme'
import { plural } from '../../../../model/words'
import { Field } from '../../../ui/form/field'
import { LinkButton } from '../../../ui/form/link-button'
import { NativeSelect } from '../../../ui/form/native-select'
import { NumberInput } from '../../../ui/form/number-input'
import { ICON_BUTTON } from '../../../ui/toolbar'
import { countedIn, countsSales, eventsOf, scoredIn, scoreOf } from './sample-inputs'

interface SampleFieldsProps {
  parts: RulePart[]
  options: DesignerOptions
  inputs: SimInputs
  /**
   * The card that owns the inputs merges this one level deep, so a nested map or list has to be
   * handed over whole.
   */
  change(part: Partial<SimInputs>): void
}

/** What somebody is assumed to have done in a month, as far as the rules ask for it. */
export function SampleFields({ parts, options, inputs, change }: SampleFieldsProps) {
  // Taken out so that an edit can spread the existing entries around the changed one. Passing just
  // the edited rule's entry would wipe what was typed for the others.
  const { scores, events } = inputs
  return (
    <div data-tour="designer-try" className="grid gap-3">
      {countsSales(parts) && <SampleSales options={options} inputs={inputs} change={change} />}
      {scoredIn(parts).map(part => (
        <Field key={part.id} label={scoreLabel(part)}>
          <NumberInput
            emptyAs={0}
            value={scoreOf(part, inputs)}
            onChange={score => change({ scores: { ...scores, [part.id]: score } })}
          />
        </Field>
      ))}
      {countedIn(parts).map(part => (
        <Field key={part.id} label={`${part.name || 'Events'} this month`}>
          <NumberInput
            step={1}
            emptyAs={0}
            value={eventsOf(part, inputs)}
            onChange={count => change({ events: { ...events, [part.id]: count } })}
          />
        </Field>
      ))}
    </div>
  )
}

/**
 * Both kinds of scored rule come through here. A kpi rule is labelled by its own name, a
 * target_bonus rule by its kpiName, and an empty name gives plain "Score".
 */
function scoreLabel(part: ReturnType<typeof scoredIn>[number]) {
  const name = part.kind === 'kpi' ? part.name : part.kpiName
  return name ? `${name} score` : 'Score'
}

type Deal = SimInputs['deals'][number]

/**
 * Edits the list of deals and how long the customers stay. Deals have no id, so a row is known by
 * its position, both as its React key and when it is changed or removed.
 */
function SampleSales({
  options: { plans, prices },
  inputs: { deals, keepMonths },
  change,
}: Omit<SampleFieldsProps, 'parts'>) {
  // Undefined when there are no plans; the add button is then disabled, since a new deal needs a
  // plan to start with.
  const [first] = plans
  // Builds a new list in which one deal is replaced and the others stay the same objects. With
  // counts 3 and 1, setDeal(1, { count: 5 }) gives 3 and 5, and keeps the plan and billing of the
  // second deal.
  const setDeal = (place: number, part: Partial<Deal>) =>
    change({ deals: deals.map((deal, at) => (at === place ? { ...deal, ...part } : deal)) })
  return (
    <div>
      <p className="font-medium text-compact">If someone signs this month</p>
      <ul className="mt-2 grid gap-2">
        {deals.map(({ plan, annual, count }, place) => (
          <li key={place} className="grid grid-cols-[56px_minmax(0,1fr)_36px] gap-1.5">
            <NumberInput
              label="How many they sign"
              step={1}
              max={50}
              emptyAs={0}
              value={count}
              onChange={typed => setDeal(place, { count: typed })}
            />
            <NativeSelect
              aria-label="Product"
              value={plan}
              onChange={chosen => setDeal(place, { plan: chosen })}
            >
              {plans.map(id => (
                <option key={id} value={id}>
                  {prices.find(price => price.plan === id)?.label ?? id}
                </option>
              ))}
            </NativeSelect>
            <div className="col-start-2">
              <NativeSelect
                aria-label="Billing"
                value={annual ? 'annual' : 'monthly'}
                onChange={chosen => setDeal(place, { annual: chosen === 'annual' })}
              >
                <option value="monthly">monthly</option>
                <option value="annual">annual</option>
              </NativeSelect>
            </div>
            <button
              type="button"
              aria-label="Remove"
              className={`${ICON_BUTTON} col-start-3 row-start-1 self-center`}
              onClick={() => change({ deals: deals.toSpliced(place, 1) })}
            >
              <X />
            </button>
          </li>
        ))}
      </ul>
      <div className="mt-2 flex flex-wrap items-center gap-2 text-compact">
        <LinkButton
          disabled={!first}
          onClick={() => first && change({ deals: [...deals, { plan: first, annual: false, count: 1 }] })}
        >
          + Add
        </LinkButton>
        <span className="ml-auto text-muted">and they stay</span>
        <NativeSelect
          aria-label="They stay"
          value={keepMonths}
          onChange={months => change({ keepMonths: Number(months) })}
        >
          {[1, 3, 6, 12].map(months => (
            <option key={months} value={months}>
              {plural(months, 'month')}
            </option>
          ))}
        </NativeSelect>
      </div>
    </div>
  )
}
