import type { ComponentProps } from 'react'
import { mergeClasses } from '../merge-classes'

/** A line of a chart: a button where it leads somewhere. */
export function Pickable({ onClick, className, ...rest }: ComponentProps<'div'> & { onClick?(): void }) {
  if (!onClick) return <div {...rest} className={className} />
  return (
    <button
      type="button"
      {...(rest as ComponentProps<'button'>)}
      onClick={onClick}
      className={mergeClasses('viz-pick no-hit text-left', className)}
    />
  )
}
