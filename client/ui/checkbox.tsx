/*
 * Styles the Radix checkbox and places both a tick and a minus in its indicator; the state on the
 * root hides the one that doesn't apply.
 */
import { Check, Minus } from 'lucide-react'
import { Checkbox as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { mergeClasses } from './merge-classes'

export function Checkbox({ className, ...rest }: ComponentProps<typeof Primitive.Root>) {
  // Filled for any state but unchecked, so an indeterminate box looks as solid as a checked one.
  // The caller's classes come last in the merge.
  return (
    <Primitive.Root
      {...rest}
      className={mergeClasses(
        'group hit grid size-4 shrink-0 place-items-center rounded-[4px] border border-primary transition-colors',
        'not-data-[state=unchecked]:bg-primary not-data-[state=unchecked]:text-on-primary disabled:cursor-not-allowed disabled:opacity-50',
        className,
      )}
    >
      <Primitive.Indicator>
        <Check className="-m-px size-4 group-data-[state=indeterminate]:hidden" strokeWidth={3} />
        <Minus className="-m-px size-4 group-data-[state=checked]:hidden" strokeWidth={3} />
      </Primitive.Indicator>
    </Primitive.Root>
  )
}
