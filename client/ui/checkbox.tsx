import { Check } from 'lucide-react'
import { Checkbox as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { mergeClasses } from './merge-classes'

export function Checkbox({ className, ...rest }: ComponentProps<typeof Primitive.Root>) {
  return (
    <Primitive.Root
      {...rest}
      className={mergeClasses(
        'hit grid size-4 shrink-0 place-items-center rounded-[4px] border border-primary transition-colors',
        'data-[state=checked]:bg-primary data-[state=checked]:text-on-primary disabled:cursor-not-allowed disabled:opacity-50',
        className,
      )}
    >
      <Primitive.Indicator>
        <Check className="size-3.5" strokeWidth={3} />
      </Primitive.Indicator>
    </Primitive.Root>
  )
}
