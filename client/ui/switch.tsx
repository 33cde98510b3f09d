/*
 * Wraps the Radix switch in the app's look and gives a haptic tick on a change, before the
 * caller's own handler hears of it.
 */
import { Switch as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { haptics } from '../core/haptics'
import { mergeClasses } from './merge-classes'

export function Switch({ className, onCheckedChange, ...rest }: ComponentProps<typeof Primitive.Root>) {
  // With a 16px root size the track is 40px wide and padded by 2px at either end, so the 20px
  // thumb has 16px to travel: translate-x-4. These sizes change together.
  return (
    <Primitive.Root
      {...rest}
      onCheckedChange={checked => {
        haptics.select()
        onCheckedChange?.(checked)
      }}
      className={mergeClasses(
        'hit inline-flex h-6 w-10 shrink-0 items-center rounded-full bg-foreground/20 p-0.5 transition-colors duration-200',
        'data-[state=checked]:bg-violet disabled:cursor-not-allowed disabled:opacity-50',
        'focus-visible:outline-none focus-visible:ring-3 focus-visible:ring-violet/30',
        className,
      )}
    >
      <Primitive.Thumb className="size-5 rounded-full bg-white shadow-raised transition-transform duration-200 ease-out data-[state=checked]:translate-x-4" />
    </Primitive.Root>
  )
}
