/** A field with a name by which it's found again when its screen is drawn anew. */
export interface KeepableField {
  field: HTMLElement
  key: string
}

export const RICH_TEXT = '[contenteditable=""], [contenteditable=true]'

const NEVER = 'password hidden file checkbox radio range color submit button reset image'.split(' ')
/** Passwords, mailed codes and card data stay out of what a device keeps. */
const SECRET = /one-time-code|password|^cc-/

/** What somebody may type into on this screen, from top to bottom; `data-no-keep` leaves out what lies in it. */
export function keepableFields(): KeepableField[] {
  const counts = new Map<string, number>()
  return [...document.querySelectorAll<HTMLElement>(`input, textarea, ${RICH_TEXT}`)]
    .filter(isKeepable)
    .map(field => {
      const name = [
        field.tagName.toLowerCase(),
        field.dataset.keep,
        field.getAttribute('name'),
        stableId(field),
        labelOf(field),
      ].join('|')
      const before = counts.get(name) ?? 0
      counts.set(name, before + 1)
      return { field, key: `${name}#${before}` }
    })
}

export const isRichText = (field: HTMLElement) => field.matches(RICH_TEXT)

export const textIn = (field: HTMLElement) =>
  // biome-ignore lint/performance/useDomNodeTextContent: with its line breaks
  isRichText(field) ? field.innerText : (field as HTMLInputElement).value

export function labelOf(field: HTMLElement) {
  const own = ['aria-label', 'placeholder', 'name'].map(name => field.getAttribute(name)).find(Boolean)
  return own || namedBy(field) || textOf((field as HTMLInputElement).labels?.[0]) || stableId(field)
}

function isKeepable(field: HTMLElement) {
  if (field.closest('[data-no-keep]')) return false
  if (!(field instanceof HTMLInputElement)) return true
  return !NEVER.includes(field.type) && !SECRET.test((field.getAttribute('autocomplete') ?? '').toLowerCase())
}

function namedBy(field: HTMLElement) {
  const ids = (field.getAttribute('aria-labelledby') ?? '').split(/\s+/).filter(Boolean)
  return ids
    .map(id => textOf(document.getElementById(id)))
    .join(' ')
    .trim()
}

const textOf = (element?: Element | null) => element?.textContent?.trim() ?? ''

/** Not one that is made up anew each time the screen is drawn. */
function stableId({ id }: HTMLElement) {
  return /[«»:]|^radix-|^_?r_?[a-z\d-]+_$/i.test(id) ? '' : id
}
