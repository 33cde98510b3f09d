import { deviceStorage } from './device-storage'
import { isRichText, type KeepableField, keepableFields, labelOf, RICH_TEXT, textIn } from './keepable-fields'
import { personalKey } from './personal-storage'
import { writeField } from './write-field'

/** What somebody had typed when the app had to load a newer version of itself. */
interface KeptForms {
  at: number
  /** the screen it was typed on, and for whom it's kept */
  path: string
  who: string
  items: KeptItem[]
}

export interface KeptItem {
  key: string
  label: string
  value: string
  rich?: true
}

const KEY = 'vkx.kept'
const LONGEST_LABEL = 80
const LONGEST_VALUE = 20_000
const LASTS = 30 * 60_000
const PATIENCE = 8_000

const typed = new WeakSet<Element>()
const filledIn = new WeakSet<Element>()

/** Remembers which fields a person typed into, not those that a screen fills by itself. */
export function watchTypedFields() {
  const remember = ({ isTrusted, target }: Event) => {
    if (isTrusted && target instanceof Element) typed.add(target.closest(RICH_TEXT) ?? target)
  }
  document.addEventListener('input', remember, { capture: true })
}

/** Called right before the page goes or is blocked for an update; the answer counts what was kept. */
export function keepTypedFields() {
  const items = keepableFields()
    .filter(({ field }) => typed.has(field) || filledIn.has(field))
    .map(({ field, key }): KeptItem => {
      const [label, value] = [labelOf(field).slice(0, LONGEST_LABEL), textIn(field).slice(0, LONGEST_VALUE)]
      return { key, label, value, ...(isRichText(field) && { rich: true }) }
    })
    .filter(({ value }) => value.trim())
  const kept: KeptForms = { at: Date.now(), path: currentPath(), who: personalKey(''), items }
  deviceStorage.set(KEY, items.length ? JSON.stringify(kept) : '')
  return deviceStorage.get(KEY) ? items.length : 0
}

/**
 * Puts kept values back as their screen appears: only there, and only for whoever typed them. What finds no place
 * within eight seconds is handed to `offer`.
 */
export function restoreKeptFields(offer: (items: KeptItem[]) => void) {
  const kept = takeKept()
  if (!kept) return
  const waiting = new Map(kept.items.filter(({ rich }) => !rich).map(item => [item.key, item]))
  const isTheirs = () => personalKey('') === kept.who
  const fieldsThere = () => (isTheirs() && currentPath() === kept.path ? keepableFields() : [])

  const fillIn = ({ field, key }: KeepableField) => {
    const item = waiting.get(key)
    if (!item) return
    if (typed.has(field)) waiting.delete(key)
    else if (textIn(field) !== item.value) typeInto(field, item.value)
  }
  const pass = () => fieldsThere().forEach(fillIn)

  let frame = 0
  const screen = new MutationObserver(() => {
    cancelAnimationFrame(frame)
    frame = requestAnimationFrame(pass)
  })
  pass()
  screen.observe(document.body, { childList: true, subtree: true })

  setTimeout(() => {
    screen.disconnect()
    if (!isTheirs()) return
    for (const { field, key } of fieldsThere())
      if (typed.has(field) || waiting.get(key)?.value === textIn(field)) waiting.delete(key)
    const left = [...waiting.values(), ...kept.items.filter(({ rich }) => rich)]
    if (left.length) offer(left)
  }, PATIENCE)
}

function takeKept(): KeptForms | undefined {
  const text = deviceStorage.get(KEY)
  deviceStorage.set(KEY, '')
  try {
    const kept: KeptForms = JSON.parse(text)
    return Array.isArray(kept.items) && Date.now() - kept.at <= LASTS ? kept : undefined
  } catch {
    return undefined
  }
}

/** As if typed, so that the screen takes it for its own. */
function typeInto(field: HTMLElement, value: string) {
  writeField(field, value)
  for (const name of ['input', 'change']) field.dispatchEvent(new Event(name, { bubbles: true }))
  filledIn.add(field)
}

const currentPath = () => location.pathname + location.search
