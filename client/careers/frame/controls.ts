/** What the pages of the careers site are made of. Those that can't be pressed yet are faint. */
const CONTROL =
  'inline-flex items-center justify-center gap-2 font-medium transition-[color,background-color,border-color,opacity] duration-150 disabled:pointer-events-none disabled:opacity-45 aria-disabled:pointer-events-none aria-disabled:opacity-45 [&_svg]:size-[18px] [&_svg]:shrink-0'

/**
 * `group` lets what stands inside the button, such as an arrow, react when the whole button is
 * hovered.
 */
export const PRIMARY = `ap-primary group ${CONTROL} h-12 rounded-lg px-6 text-base`
export const SECONDARY = `${CONTROL} h-12 rounded-lg border border-line-strong bg-card px-6 text-base hover:bg-hover`
export const QUIET = `${CONTROL} h-11 rounded-full px-4 text-muted text-sm hover:bg-hover hover:text-foreground`

/**
 * Safari on iPhones zooms the page when a field with text under 16px takes the focus; `text-base`
 * is 16px at the default root size.
 */
export const FIELD =
  'h-12 w-full rounded-lg border border-line-strong bg-card px-4 text-base outline-none placeholder:text-faint focus:border-violet focus:ring-3 focus:ring-violet/20'
/**
 * Starts from FIELD, so a change there reaches text areas too; it grows from a minimum height
 * instead of keeping the fixed one.
 */
export const TEXT_AREA = `${FIELD} h-auto min-h-32 py-3 leading-relaxed`
export const LABEL = 'mb-1.5 block font-medium text-sm'

/**
 * `overflow-wrap:anywhere` breaks one very long word in a title, which would otherwise push a
 * phone's page wider than its screen.
 */
export const DISPLAY =
  'text-balance font-semibold text-[2.125rem] leading-[1.15] tracking-[-0.025em] [overflow-wrap:anywhere] sm:text-[3rem]'
export const SECTION = 'font-semibold text-xl tracking-[-0.015em]'
export const LEAD = 'text-base text-muted leading-relaxed'
