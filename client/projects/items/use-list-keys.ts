import { useEffect, useEffectEvent } from 'react'
import { isTypedElsewhere } from '../../ui/use-window-keys'

type KeyMap = Record<string, (() => void) | undefined>

/** So long after G, a key leads to a page instead. */
const GO_TO = 1200
/** Events count from when the page was loaded: 0 would be just now. */
const NEVER = Number.NEGATIVE_INFINITY
const WHILE_PEEKING = ['j', 'k', 'ArrowDown', 'ArrowUp', ' ', 'Escape']

/** The keys of a list: heard before those of the whole app, and never while somebody types or a menu is open. */
export function useListKeys(active: boolean, map: KeyMap) {
  const run = useEffectEvent((name: string) => {
    const act = map[name]
    act?.()
    return !!act
  })
  useEffect(() => {
    if (!active) return
    let wentAt = NEVER
    const listen = (event: KeyboardEvent) => {
      const target = event.target instanceof Element ? event.target : undefined
      if (event.defaultPrevented || event.altKey || isForOthers(event, target)) return
      const name = keyName(event)
      const follows = event.timeStamp - wentAt < GO_TO
      wentAt = name === 'g' ? event.timeStamp : NEVER
      if (name === 'g' || follows) return
      if (peekPanel() && !WHILE_PEEKING.includes(name)) return
      if (!run(name)) return
      event.preventDefault()
      event.stopPropagation()
    }
    addEventListener('keydown', listen, true)
    return () => removeEventListener('keydown', listen, true)
  }, [active])
}

const peekPanel = () => document.querySelector('[data-peek]')

function isForOthers({ key }: KeyboardEvent, target: Element | undefined) {
  if (isTypedElsewhere(target)) return true
  if (document.querySelector(OVERLAYS)) return true
  // pressing what has the focus
  return (key === 'Enter' || key === ' ') && !!target?.closest(PRESSABLE) && !target.closest('[data-peek]')
}

const OVERLAYS = ['dialog', 'alertdialog', 'menu']
  .map(role => `[role=${role}]:not([data-peek]):not([data-state=closed])`)
  .join()
const PRESSABLE = 'button, a, [role=button], [role=checkbox], [role=tab], [role=radio]'

/** "shift+j", "mod+Backspace", "?" */
function keyName({ key, code, ctrlKey, metaKey, shiftKey }: KeyboardEvent) {
  // wherever the layout puts it
  const name = code === 'Period' ? '.' : key.length === 1 ? key.toLowerCase() : key
  const shifts = /^([a-z.]|ArrowDown|ArrowUp)$/.test(name)
  return `${ctrlKey || metaKey ? 'mod+' : ''}${shiftKey && shifts ? 'shift+' : ''}${name}`
}
