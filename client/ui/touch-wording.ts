/**
 * Rewrites help texts about keys and clicks into taps when the main pointer is coarse, by running
 * them through a list of replacements in order.
 */
const SEARCH_KEYS = 'Press ⌘K \\(Ctrl K( on Windows)?\\)'

/**
 * The order counts: were the shorter search rule first, "anywhere" would be left standing after
 * "Tap Search".
 */
const REWRITES: [RegExp, string][] = [
  [new RegExp(`${SEARCH_KEYS} (from )?anywhere`, 'g'), 'Tap Search at the top'],
  [new RegExp(SEARCH_KEYS, 'g'), 'Tap Search'],
  [/ On your phone, tap Search at the top\./g, ''],
  [/\bDouble-click\b/g, 'Double-tap'],
  [/\bdouble-click\b/g, 'double-tap'],
  [/\bClick\b/g, 'Tap'],
  [/\bclick\b/g, 'tap'],
  [/Drop files anywhere on this page, or press Upload\./g, 'Tap Upload to add files.'],
]

/** Help texts in the words of a touch screen, where there is one. */
export function touchWording<Value>(value: Value): Value {
  if (typeof value !== 'string' || !matchMedia('(pointer: coarse)').matches) return value
  // replaceAll throws on a pattern without the g flag, so a new rule needs it too.
  return REWRITES.reduce((text, [found, words]) => text.replaceAll(found, words), value as string) as Value
}
