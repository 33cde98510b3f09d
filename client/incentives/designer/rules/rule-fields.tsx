/*
 * Chooses the fields for a rule by its kind, from one table for those in view and another for
 * those folded away. MainFields and MoreFields take the same props, look up a component by
 * rule.kind and pass everything on to it.
 */
import type { ComponentType } from 'react'
import type { RuleKind } from '../../../../model/incentives/rules'
import { CommissionFields } from './commission-fields'
import { ContestFields, ContestOptions } from './contest-fields'
import { EventFields } from './event-fields'
import type { FieldsProps } from './fields-props'
import { FlatFields, FlatOptions } from './flat-fields'
import { LimitFields } from './limit-fields'
import { OneOffFields, OneOffOptions } from './one-off-fields'
import { PoolFields } from './pool-fields'
import { ScoreFields, ScoreOptions } from './score-fields'
import { TargetFields, TargetOptions } from './target-fields'
import { TierFields, TierOptions } from './tier-fields'

/**
 * Asks for a component for every kind, each taking the props of that kind. A new kind therefore
 * won't compile until both tables have an entry for it.
 */
type Fields = { [Kind in RuleKind]: ComponentType<FieldsProps<Kind>> }

const MAIN: Fields = {
  plan_rate: CommissionFields,
  flat_deal: FlatFields,
  tiered: TierFields,
  target_bonus: TargetFields,
  spif: ContestFields,
  kpi: ScoreFields,
  per_event: EventFields,
  pool: PoolFields,
  one_off: OneOffFields,
}

/**
 * LimitFields stands here by itself for kinds whose only rare settings are the cap and the floor.
 * It fits because it needs no more than rule and change.
 */
const MORE: Fields = {
  plan_rate: LimitFields,
  flat_deal: FlatOptions,
  tiered: TierOptions,
  target_bonus: TargetOptions,
  spif: ContestOptions,
  kpi: ScoreOptions,
  per_event: LimitFields,
  pool: LimitFields,
  one_off: OneOffOptions,
}

/** What every rule of its kind needs. */
export const MainFields = <Kind extends RuleKind>(props: FieldsProps<Kind>) => {
  // The annotation ties the component to the same Kind as the props. Without that link TypeScript
  // couldn't tell that the component found fits this rule.
  const Own: ComponentType<FieldsProps<Kind>> = MAIN[props.rule.kind]
  return <Own {...props} />
}

/** What few of them do. */
export const MoreFields = <Kind extends RuleKind>(props: FieldsProps<Kind>) => {
  const Own: ComponentType<FieldsProps<Kind>> = MORE[props.rule.kind]
  return <Own {...props} />
}
