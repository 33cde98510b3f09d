import { personalStorage } from '../../core/personal-storage'

const KEPT = 'vkx.kept'
const KEPT_FOR = 30 * 60_000
const RESTORE_FOR = 8_000

type Field = HTMLInputElement | HTMLTextAreaElement | HTMLElement

interface KeptForms {
  at: number
  /** path and query of the page */
  path: string
  items: KeptField[]
}

export interface KeptField {
  key: string
  label: string
  value: string
  /** formatted text, which only the person can put back */
  rich?: true
}

const typed = new WeakSet<EventTarget>()
const filledIn = new WeakSet<EventTarget>()

/** Remembers what people type into, so that an update doesn't cost them a word. */
export function watchTypedFields() {
  const note = ({ isTrusted, target }: Event) => isTrusted && target && typed.add(target)
  document.addEventListener('input', note, { capture: true })
}

/** Keeps what was typed until the page has loaded again, and answers how much that is. */
export function keepTypedFields() {
  const items = [...fieldsByKey()].flatMap(([key, field]): KeptField[] => {
    const value = textOf(field)
    if (!value.trim() || !(typed.has(field) || filledIn.has(field))) return []
    const kept = { key, label: labelOf(field).slice(0, 80), value: value.slice(0, 20_000) }
    return [isRich(field) ? { ...kept, rich: true } : kept]
  })
  const forms: KeptForms = { at: Date.now(), path: location.pathname + location.search, items }
  personalStorage.set(KEPT, items.length ? forms : undefined)
  return items.length
}

/** Puts kept texts back as their fields appear; `show` gets those that found no place. */
export function restoreKeptFields(show: (left: KeptField[]) => void) {
  const kept = personalStorage.get<KeptForms>(KEPT)
  personalStorage.set(KEPT, undefined)
  if (!kept || Date.now() - kept.at > KEPT_FOR) return
  // on another page, a field of the same name belongs to another record
  if (kept.path !== location.pathname + location.search) return show(kept.items)

  const waiting = new Map(kept.items.filter(({ rich }) => !rich).map(item => [item.key, item]))
  const fillIn = () => {
    const fields = fieldsByKey()
    for (const [key, { value }] of waiting) {
      const field = fields.get(key)
      if (!field) continue
      if (typed.has(field)) waiting.delete(key)
      else if (textOf(field) !== value) setValue(field, value)
    }
  }
  let frame = 0
  const watcher = new MutationObserver(() => {
    cancelAnimationFrame(frame)
    frame = requestAnimationFrame(fillIn)
  })
  fillIn()
  watcher.observe(document.body, { childList: true, subtree: true })
  setTimeout(() => {
    watcher.disconnect()
    fillIn()
    const fields = fieldsByKey()
    const isLeft = ({ key, value, rich }: KeptField) => {
      const field = fields.get(key)
      return rich || (waiting.has(key) && (!field || textOf(field) !== value))
    }
    const left = kept.items.filter(isLeft)
    if (left.length) show(left)
  }, RESTORE_FOR)
}

const FIELDS = 'input, textarea, [contenteditable=true], [contenteditable=""]'
const NO_TEXT = /^(password|hidden|file|checkbox|radio|range|color|submit|button|reset|image)$/
const SECRET = /one-time-code|password|^cc-/i

/** The fields on the page whose text may be kept, by what stays the same when the page loads again. */
function fieldsByKey() {
  const fields = new Map<string, Field>()
  for (const field of document.querySelectorAll<Field>(FIELDS)) {
    if (field.closest('[data-no-keep]')) continue
    if (field instanceof HTMLInputElement && (NO_TEXT.test(field.type) || SECRET.test(field.autocomplete)))
      continue
    const name = [
      field.localName,
      field.dataset.keep ?? '',
      field.getAttribute('name') ?? '',
      lastingId(field),
      labelOf(field),
    ].join('|')
    let place = 0
    while (fields.has(`${name}#${place}`)) place++
    fields.set(`${name}#${place}`, field)
  }
  return fields
}

function labelOf(field: Field) {
  for (const name of ['aria-label', 'placeholder', 'name']) {
    const label = field.getAttribute(name)
    if (label) return label
  }
  const named = (field.getAttribute('aria-labelledby') ?? '')
    .split(/\s+/)
    .map(id => document.getElementById(id)?.textContent ?? '')
    .join(' ')
    .trim()
  const ownLabel = 'labels' in field ? field.labels?.[0]?.textContent?.trim() : ''
  return named || ownLabel || lastingId(field)
}

/** Empty for ids that are made up anew each time. */
const lastingId = ({ id }: Field) => (/[«»:]|^radix-|^_?r_?[a-z\d-]+_$/i.test(id) ? '' : id)

const isText = (field: Field): field is HTMLInputElement | HTMLTextAreaElement => 'value' in field
const isRich = (field: Field) => !isText(field)
// biome-ignore lint/performance/useDomNodeTextContent: it would lose the line breaks
const textOf = (field: Field) => (isText(field) ? field.value : (field.innerText ?? ''))

/** As if somebody had typed it, so that the screen takes it over. */
function setValue(field: Field, value: string) {
  const { set } = Object.getOwnPropertyDescriptor(Object.getPrototypeOf(field), 'value') ?? {}
  set?.call(field, value)
  filledIn.add(field)
  for (const type of ['input', 'change']) field.dispatchEvent(new Event(type, { bubbles: true }))
}
