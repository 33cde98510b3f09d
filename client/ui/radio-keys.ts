import { placeAfter } from './place-after'

/** Those that Tab passes over while one of their group has the focus. */
let passed: HTMLElement[] = []
let isTabbing = false

/**
 * Makes a group of radio buttons one stop for Tab, with arrow keys from one to the next, as those are told who can't see
 * it. What the keys come by isn't chosen yet: many choices are saved at once, or lead on.
 */
export function steerRadioGroups() {
  document.addEventListener('focusin', ({ target, relatedTarget }) => {
    for (const radio of passed) radio.removeAttribute('tabindex')
    const radios = radiosAround(target)
    // groups with keys of their own, such as tabs, say themselves what Tab reaches
    passed = radios.filter(radio => radio !== target && !radio.hasAttribute('tabindex'))
    for (const radio of passed) radio.tabIndex = -1

    const isEntered = isTabbing && !radios.includes(relatedTarget as HTMLElement)
    const chosen = isEntered && radios.find(radio => radio.getAttribute('aria-checked') === 'true')
    if (chosen && chosen !== target) chosen.focus()
  })
  document.addEventListener('pointerdown', () => {
    isTabbing = false
  })
  document.addEventListener('keydown', event => {
    const { key, target, defaultPrevented, altKey, ctrlKey, metaKey } = event
    isTabbing = key === 'Tab'
    if (defaultPrevented || altKey || ctrlKey || metaKey) return
    const radios = radiosAround(target)
    const next = radios[placeAfter(key, radios.indexOf(target as HTMLElement), radios.length)]
    if (!next) return
    event.preventDefault()
    next.focus()
  })
}

function radiosAround(target: EventTarget | null) {
  const group =
    target instanceof Element && target.matches('[role=radio]') && target.closest('[role=radiogroup]')
  return group ? [...group.querySelectorAll<HTMLElement>('[role=radio]:enabled')] : []
}
