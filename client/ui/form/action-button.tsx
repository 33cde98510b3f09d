import type { ComponentProps } from 'react'
import { Button } from '../button'
import { mergeClasses } from '../merge-classes'

const LOOKS = {
  primary: { variant: 'default', className: 'h-10', still: 'hover:bg-primary' },
  secondary: {
    variant: 'outline',
    className: 'h-9 bg-card text-compact',
    still: 'hover:bg-card active:bg-card',
  },
  ghost: {
    variant: 'ghost',
    className: 'h-8 px-3 text-compact text-muted',
    still: 'hover:bg-transparent active:bg-transparent',
  },
  link: {
    variant: 'link',
    className: 'h-auto p-0 text-compact text-violet-ink',
    still: 'hover:no-underline active:opacity-45',
  },
} as const

interface ActionButtonProps extends Omit<ComponentProps<'button'>, 'ref'> {
  variant?: keyof typeof LOOKS
}

/** A button that can still be reached while it can't be used, so that nobody looks for it in vain. */
export function ActionButton({
  variant = 'secondary',
  disabled = false,
  onClick,
  className,
  ...rest
}: ActionButtonProps) {
  const look = LOOKS[variant]
  return (
    <Button
      {...rest}
      variant={look.variant}
      haptic={!disabled && variant === 'primary'}
      aria-disabled={disabled || undefined}
      // also keeps one of type submit from sending its form
      onClick={disabled ? event => event.preventDefault() : onClick}
      className={mergeClasses(
        look.className,
        disabled && ['cursor-not-allowed opacity-45 active:scale-100', look.still],
        className,
      )}
    />
  )
}
