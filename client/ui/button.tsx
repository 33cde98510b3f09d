/*
 * A button whose looks come from a table of variants and sizes. `Button` adds to it what the table
 * can't know: whether the press is felt, whether the height may grow on phones, and which element
 * is drawn. The caller's classes come last.
 */
import { cva, type VariantProps } from 'class-variance-authority'
import { Slot } from 'radix-ui'
import type { ComponentProps, MouseEvent } from 'react'
import { haptics } from '../core/haptics'
import { mergeClasses } from './merge-classes'

const look = cva(
  [
    'hit inline-flex shrink-0 select-none items-center justify-center gap-2 whitespace-nowrap rounded-md font-medium',
    'transition-[color,background-color,border-color,box-shadow,scale,opacity] duration-150',
    'disabled:cursor-not-allowed [&_svg]:size-4 [&_svg]:shrink-0',
  ],
  {
    variants: {
      variant: {
        default:
          'bg-primary text-on-primary shadow-raised hover:bg-primary/88 disabled:bg-surface disabled:text-muted disabled:shadow-none',
        destructive: 'bg-bad-fill text-white hover:bg-bad-fill/90 disabled:bg-surface disabled:text-muted',
        outline: 'border border-line-strong bg-background hover:bg-hover active:bg-hover disabled:opacity-50',
        secondary: 'bg-surface hover:bg-line disabled:opacity-50',
        ghost: 'hover:bg-hover active:bg-hover disabled:opacity-50',
        link: 'text-foreground underline-offset-4 hover:underline active:opacity-70 disabled:opacity-50',
      },
      size: {
        default: 'h-9 px-4 text-sm',
        sm: 'h-8 px-3 text-xs',
        lg: 'h-10 px-8 text-sm',
        icon: 'size-9',
      },
    },
    defaultVariants: { variant: 'default', size: 'default' },
  },
)

/** What a thumb gets instead, unless the caller set the height. */
const ON_PHONES = { default: '', sm: 'max-sm:h-9', lg: '', icon: 'max-sm:size-10' }

interface ButtonProps extends ComponentProps<'button'>, VariantProps<typeof look> {
  /** draws its only child, such as a link, as the button */
  asChild?: boolean
  /**
   * Left out, only the main variant is felt; true or false decides for any variant.
   */
  haptic?: boolean
}

export function Button({
  variant,
  size,
  asChild = false,
  haptic,
  className = '',
  onClick,
  ...rest
}: ButtonProps) {
  // `Slot.Root` hands the props on to the child instead of drawing an element around it.
  const Element = asChild ? Slot.Root : 'button'
  const isMain = !variant || variant === 'default'
  // Finds a height only at the start of a class name: `px-1 h-7` counts, `min-h-4` and
  // `max-sm:h-9` don't.
  const ownHeight = /(^|\s)(h-|size-)/.test(className)
  const press = (event: MouseEvent<HTMLButtonElement>) => {
    // `??` lets an explicit false silence the main button, which `||` would not. The tap comes
    // before the caller's code, so it doesn't wait for it.
    if (haptic ?? isMain) haptics.tap()
    onClick?.(event)
  }
  // `type` stands before `rest`, so a caller can still ask for `submit`; without it a button in a
  // form would submit. `onClick` stands after, or the caller's would replace `press`.
  return (
    <Element
      {...(!asChild && { type: 'button' })}
      {...rest}
      data-main={isMain || undefined}
      onClick={press}
      className={mergeClasses(
        look({ variant, size }),
        variant !== 'link' && 'active:scale-97 motion-reduce:active:scale-100',
        !ownHeight && ON_PHONES[size ?? 'default'],
        className,
      )}
    />
  )
}
