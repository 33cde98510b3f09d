/*
 * Wraps the parts of cmdk in the app's classes and offers them inside a dialog as well. cmdk does
 * the filtering, the keyboard moves and the picking; the wrappers pass their props on and merge
 * the caller's classes last. The parts share state through the Command around them, so they must
 * be rendered within one, which CommandDialog supplies.
 */
import { Command as Primitive } from 'cmdk'
import { Search } from 'lucide-react'
import type { ComponentProps } from 'react'
import { Dialog, DialogContent, DialogDescription, DialogTitle } from './dialog'
import { mergeClasses } from './merge-classes'

/**
 * Fills its container and clips what overflows, so the scrolling is left to the list within.
 */
export function Command({ className, ...rest }: ComponentProps<typeof Primitive>) {
  return (
    <Primitive
      {...rest}
      className={mergeClasses('flex size-full flex-col overflow-hidden rounded-lg', className)}
    />
  )
}

interface CommandDialogProps extends ComponentProps<typeof Dialog> {
  /**
   * Settings for the inner Command, such as its filter; the other props go to the Dialog.
   */
  command?: ComponentProps<typeof Primitive>
  /** both are only read out */
  title?: string
  description?: string
}

/** A list to search and pick from, such as the search over everything; closing it never asks, and on phones it stays above the keyboard. */
export function CommandDialog({
  children,
  command,
  title = 'Search',
  description = 'Search pages and people, or pick an action.',
  ...rest
}: CommandDialogProps) {
  // The dialog is placed by its top edge, so a changing number of results moves only the lower
  // one. With 900px of height the top is at 450 - 234 = 216px; with 500px it would be 16, so the
  // least of 24 holds. On phones the list gives way: a visible height of 380px without an inset
  // leaves it 284px.
  return (
    <Dialog {...rest}>
      <DialogContent
        sheet={false}
        guard={false}
        halo={false}
        className={mergeClasses(
          'gap-0 overflow-hidden p-0 sm:max-w-xl [&>button]:hidden',
          // centred when full; the field stays where it is as results come and go
          'sm:top-[max(24px,calc(50%-234px))] sm:translate-y-0',
          'max-sm:top-[calc(12px+var(--sa-top))] max-sm:translate-y-0',
          '[&_[cmdk-input]]:h-12 [&_[cmdk-item]]:px-3 [&_[cmdk-item]]:py-2.5 [&_[cmdk-item]_svg]:size-5 coarse:[&_[cmdk-item]]:min-h-11',
          'max-sm:[&_[cmdk-list]]:max-h-[min(300px,calc(var(--vvh,100dvh)-var(--sa-top)-96px))]',
        )}
      >
        <DialogTitle className="sr-only">{title}</DialogTitle>
        <DialogDescription className="sr-only">{description}</DialogDescription>
        <Command {...command}>{children}</Command>
      </DialogContent>
    </Dialog>
  )
}

/**
 * The 16px text on small screens keeps iOS Safari from zooming in on focus. In the dialog the
 * height of 10 gives way to 12, as the rule there is more specific.
 */
export function CommandInput({ className, ...rest }: ComponentProps<typeof Primitive.Input>) {
  return (
    <div className="flex items-center gap-2 border-line border-b px-3">
      <Search className="size-4 shrink-0 text-faint" aria-hidden="true" />
      <Primitive.Input
        {...rest}
        className={mergeClasses(
          'h-10 w-full bg-transparent text-base outline-none placeholder:text-faint md:text-sm',
          className,
        )}
      />
    </div>
  )
}

/**
 * Containing the overscroll keeps the page behind from moving once the list reaches its end.
 */
export function CommandList({ className, ...rest }: ComponentProps<typeof Primitive.List>) {
  return (
    <Primitive.List
      {...rest}
      className={mergeClasses('quiet-scroll max-h-[300px] overflow-y-auto overscroll-contain', className)}
    />
  )
}

/**
 * cmdk renders this only while no item matches the search.
 */
export function CommandEmpty({ className, ...rest }: ComponentProps<typeof Primitive.Empty>) {
  return (
    <Primitive.Empty {...rest} className={mergeClasses('py-6 text-center text-muted text-sm', className)} />
  )
}

/**
 * cmdk creates the heading's element itself from a prop, so it can only be styled from here, by
 * its attribute.
 */
export function CommandGroup({ className, ...rest }: ComponentProps<typeof Primitive.Group>) {
  return (
    <Primitive.Group
      {...rest}
      className={mergeClasses(
        'p-1 [&_[cmdk-group-heading]]:px-3 [&_[cmdk-group-heading]]:py-1.5 [&_[cmdk-group-heading]]:font-medium [&_[cmdk-group-heading]]:text-muted [&_[cmdk-group-heading]]:text-xs',
        className,
      )}
    />
  )
}

/**
 * cmdk leaves separators out while something is searched for, unless told to render them always.
 */
export function CommandSeparator({ className, ...rest }: ComponentProps<typeof Primitive.Separator>) {
  return <Primitive.Separator {...rest} className={mergeClasses('h-px bg-line', className)} />
}

/**
 * The highlight follows cmdk's selection, not hover or focus: the focus stays in the field while
 * the arrow keys move through the items. The attributes are compared with true because they can
 * also be present as false.
 */
export function CommandItem({ className, ...rest }: ComponentProps<typeof Primitive.Item>) {
  return (
    <Primitive.Item
      {...rest}
      className={mergeClasses(
        'flex cursor-default select-none items-center gap-2 rounded-sm px-2 py-1.5 text-sm outline-none data-[selected=true]:bg-hover',
        'data-[disabled=true]:pointer-events-none data-[disabled=true]:opacity-50 [&_svg]:size-4 [&_svg]:shrink-0 [&_svg]:text-muted',
        className,
      )}
    />
  )
}
