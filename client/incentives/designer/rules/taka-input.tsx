import type { ComponentProps } from 'react'
import { NumberInput } from '../../../ui/form/number-input'

/** An amount in whole taka. */
export const TakaInput = (props: ComponentProps<typeof NumberInput>) => (
  <NumberInput grouped step={1} prefix="৳" {...props} />
)
