import type { RuleKind, RuleOf } from '../../../../model/incentives/rules'
import type { DesignerOptions } from '../../../../model/incentives/scheme'

/** What the fields of each kind of rule get. */
export interface FieldsProps<Kind extends RuleKind = RuleKind> {
  rule: RuleOf<Kind>
  options: DesignerOptions
  change(part: Partial<RuleOf<Kind>>): void
}
