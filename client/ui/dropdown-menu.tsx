/*
 * Dresses Radix's dropdown menu in the app's classes, and wraps its root in a Back layer meant for
 * touch. Panels of menus and submenus share one set of classes, as do the entries that can be
 * chosen, so a change to either shows in all of them. State such as highlighted, open or disabled
 * comes from Radix as data attributes, which the classes read.
 */
import { Check, ChevronRight } from 'lucide-react'
import { DropdownMenu as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { withBackLayer } from './back-layer'
import { mergeClasses } from './merge-classes'
import { FLOATING } from './popover'
import { safeAreaPadding } from './safe-area'

export const DropdownMenu = withBackLayer(Primitive.Root, { name: 'DropdownMenu', touchOnly: true })
export const DropdownMenuTrigger = Primitive.Trigger
export const DropdownMenuSub = Primitive.Sub
export const DropdownMenuRadioGroup = Primitive.RadioGroup

const PANEL = 'min-w-32 overflow-y-auto p-1'
/**
 * Radix marks an entry as highlighted for pointer and arrow keys alike, so no hover class is
 * needed. The open state keeps a submenu's trigger lit while focus is inside the submenu.
 */
const ITEM =
  'flex cursor-default select-none items-center gap-2 rounded-sm px-2 py-1.5 text-sm outline-none transition-colors max-sm:py-2.5 ' +
  'data-[highlighted]:bg-hover data-[state=open]:bg-hover data-[disabled]:pointer-events-none data-[disabled]:opacity-50 ' +
  '[&_svg]:size-4 [&_svg]:shrink-0 [&_svg]:text-muted'

export function DropdownMenuContent({
  sideOffset = 4,
  className,
  ...rest
}: ComponentProps<typeof Primitive.Content>) {
  // Radix sets the variable to the room left on the chosen side, so a long menu scrolls instead of
  // leaving the screen. The padding is asked for at each render and, coming after `rest`, wins
  // over a caller's.
  return (
    <Primitive.Portal>
      <Primitive.Content
        {...rest}
        sideOffset={sideOffset}
        collisionPadding={safeAreaPadding()}
        className={mergeClasses(
          FLOATING,
          PANEL,
          'max-h-(--radix-dropdown-menu-content-available-height)',
          className,
        )}
      />
    </Primitive.Portal>
  )
}

/**
 * `inset` is taken out of the props so that it doesn't reach the DOM; it indents an entry to line
 * up with others.
 */
export function DropdownMenuItem({
  inset,
  className,
  ...rest
}: ComponentProps<typeof Primitive.Item> & { inset?: boolean }) {
  return <Primitive.Item {...rest} className={mergeClasses(ITEM, inset && 'pl-8', className)} />
}

/** An item that is on or off, or one of several; its tick stands at the end. */
export function DropdownMenuRadioItem({
  className,
  children,
  ...rest
}: ComponentProps<typeof Primitive.RadioItem>) {
  // Radix renders the indicator while the item is checked, so the tick takes no room otherwise.
  return (
    <Primitive.RadioItem {...rest} className={mergeClasses(ITEM, className)}>
      {children}
      <Primitive.ItemIndicator className="ml-auto pl-4">
        <Check />
      </Primitive.ItemIndicator>
    </Primitive.RadioItem>
  )
}

export function DropdownMenuSubTrigger({
  inset,
  className,
  children,
  ...rest
}: ComponentProps<typeof Primitive.SubTrigger> & { inset?: boolean }) {
  return (
    <Primitive.SubTrigger {...rest} className={mergeClasses(ITEM, inset && 'pl-8', className)}>
      {children}
      <ChevronRight className="ml-auto" />
    </Primitive.SubTrigger>
  )
}

export function DropdownMenuSubContent({ className, ...rest }: ComponentProps<typeof Primitive.SubContent>) {
  // A portal of its own keeps the submenu from being clipped by the parent panel, which scrolls.
  return (
    <Primitive.Portal>
      <Primitive.SubContent
        {...rest}
        collisionPadding={safeAreaPadding()}
        className={mergeClasses(FLOATING, PANEL, className)}
      />
    </Primitive.Portal>
  )
}

export function DropdownMenuLabel({
  inset,
  className,
  ...rest
}: ComponentProps<typeof Primitive.Label> & { inset?: boolean }) {
  return (
    <Primitive.Label
      {...rest}
      className={mergeClasses('px-2 py-1.5 font-semibold text-sm', inset && 'pl-8', className)}
    />
  )
}

export function DropdownMenuSeparator({ className, ...rest }: ComponentProps<typeof Primitive.Separator>) {
  // The negative margin undoes the panel's padding, so the line runs from edge to edge.
  return <Primitive.Separator {...rest} className={mergeClasses('-mx-1 my-1 h-px bg-line', className)} />
}
