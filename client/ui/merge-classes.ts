import { type ClassValue, clsx } from 'clsx'
import { extendTailwindMerge } from 'tailwind-merge'

const merge = extendTailwindMerge({
  extend: { theme: { text: ['2xs', 'compact', 'reading'], shadow: ['raised', 'float', 'dialog'] } },
})

/** Joins classes; of two that set the same thing, the later one wins. */
export const mergeClasses = (...classes: ClassValue[]) => merge(clsx(classes))
