/** A notice is pressed anywhere on its card, by way of one button in it. */
export const NOTICE_CARD_CLASS = 'relative rounded-xl border border-foreground/7 bg-card shadow-raised'

/** On that button: it reaches over the whole card, which shows its focus. */
export const NOTICE_CARD_LINK_CLASS =
  "no-hit w-full text-left outline-none after:absolute after:inset-0 after:rounded-xl after:content-['']"

/** On the card: lit while what is marked `data-focus` in it has keyboard focus. */
export const NOTICE_CARD_FOCUS_CLASS =
  'has-[[data-focus]:focus-visible]:outline-2 has-[[data-focus]:focus-visible]:outline-violet has-[[data-focus]:focus-visible]:outline-offset-2'

export const NOTICE_CARD_LIFT_CLASS = 'vkx-lift hover:border-foreground/12'
