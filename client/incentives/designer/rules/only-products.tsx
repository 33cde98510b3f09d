/*
 * Shows a chip for each product and reports the new list of picked ids on each click.
 */
import type { ProductPrice } from '../../../../model/incentives/scheme'
import { toggled } from '../../../core/toggled'
import { FilterChip } from '../../../ui/form/filter-chip'
import { LabelledField } from '../../../ui/inputs/labelled-field'

interface OnlyProductsProps {
  products: ProductPrice[]
  /** ids of those that count; none are all */
  plans: string[]
  /**
   * Gets the whole new list, which toggled works out from plans and the clicked id, so the caller
   * can store it as it comes.
   */
  onChange(plans: string[]): void
}

/**
 * With no plans no chip is lit, though every product counts then.
 */
export const OnlyProducts = ({ products, plans, onChange }: OnlyProductsProps) => (
  <LabelledField isSmall label="Only these products" hint="None picked means every product.">
    <div className="flex flex-wrap gap-2">
      {products.map(({ plan, label }) => (
        <FilterChip key={plan} on={plans.includes(plan)} onClick={() => onChange(toggled(plans, plan))}>
          {label}
        </FilterChip>
      ))}
    </div>
  </LabelledField>
)
