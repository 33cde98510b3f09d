/*
 * Provides the painted form parts that the preview uses in place of real inputs. They are
 * paragraphs, so they take no focus and hold no answer. MockField sets a label and a help line
 * around a MockBox or around content of the caller's own.
 */
import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { mergeClasses } from '../../../ui/merge-classes'

interface MockFieldProps {
  label: string
  /**
   * Missing or empty, the box repeats the label in a faint colour, much like a placeholder.
   */
  value?: string
  help?: string | undefined
  /** in place of the box */
  children?: ReactNode
}

/** A field to look at. */
export const MockField = ({ label, value, help, children }: MockFieldProps) => (
  <div className="grid gap-1.5 text-sm">
    <p className="font-medium text-compact">{label}</p>
    {children ?? <MockBox isEmpty={!value}>{value || label}</MockBox>}
    {help && <p className="text-compact text-muted">{help}</p>}
  </div>
)

interface MockBoxProps {
  icon?: LucideIcon
  /**
   * Affects the colour alone; the text still has to be passed as children.
   */
  isEmpty?: boolean
  /** a place to drop a file */
  isDrop?: boolean
  /**
   * Merged last, after the box's own classes, so a caller can adjust a single box.
   */
  className?: string
  children?: ReactNode
}

/**
 * The icon is renamed to a capital letter because JSX would read a lowercase name as an HTML tag.
 */
export const MockBox = ({ icon: Icon, isEmpty, isDrop, className, children }: MockBoxProps) => (
  <p
    className={mergeClasses(
      'flex min-h-11 items-center gap-2 rounded-md border border-line-strong px-3 text-sm',
      isEmpty && 'text-faint',
      isDrop && 'justify-center border-dashed py-4 text-muted',
      className,
    )}
  >
    {Icon && <Icon aria-hidden="true" className="size-4 shrink-0 text-muted" />}
    {children}
  </p>
)
