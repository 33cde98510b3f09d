import type { ComponentProps } from 'react'
import { mergeClasses } from './merge-classes'

/** How every text entry looks; 16 px on phones, where browsers zoom into anything smaller. */
export const ENTRY =
  'w-full rounded-md border border-line-strong bg-transparent px-3 text-base placeholder:text-faint md:text-sm ' +
  'transition-[border-color,box-shadow] duration-150 focus-visible:border-violet focus-visible:outline-none ' +
  'focus-visible:ring-3 focus-visible:ring-violet/20 disabled:cursor-not-allowed disabled:opacity-50 ' +
  'aria-invalid:border-bad aria-invalid:focus-visible:ring-bad/20'

export const FORM_TEXT = 'disabled:opacity-60 sm:text-sm'

/** In forms, as high as a thumb wants it on phones. */
export const FORM_ENTRY = `h-11 min-w-0 sm:h-10 ${FORM_TEXT}`

export function Input({ className, ...rest }: ComponentProps<'input'>) {
  return <input {...rest} className={mergeClasses(ENTRY, 'h-9', className)} />
}

export function TextArea({ className, ...rest }: ComponentProps<'textarea'>) {
  return <textarea {...rest} className={mergeClasses(ENTRY, 'min-h-20 resize-none py-2', className)} />
}
