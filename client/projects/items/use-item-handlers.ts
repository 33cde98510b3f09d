/*
 * Gives rows and cards their pointer handlers, made once and never replaced. What they need from
 * the current drawing is read from a ref at the moment of the event, so they act on the present
 * order and selection.
 */
import { useEffect, useMemo, useRef } from 'react'
import type { WorkItem } from '../../../model/projects/work'
import type { MenuKind } from '../actions/item-command-menu'
import { itemLink } from '../lib/item-link'
import type { ItemHandlers } from './item-handlers'
import { type Picked, pick } from './picked-items'

export interface OpenMenu {
  kind: MenuKind
  /**
   * Settled at opening, so a later change of the selection doesn't change what the menu is for.
   */
  ids: string[]
  at: DOMRect
}

interface Handling {
  order: WorkItem[]
  picked: Picked
  setPicked(picked: Picked): void
  setMenu(menu: OpenMenu): void
  setPeek(id: string): void
  onOpen(item: WorkItem): void
}

/** The same functions for as long as the list lives: a row is drawn anew only when it changed itself. */
export function useItemHandlers(now: Handling): ItemHandlers {
  const latest = useRef(now)
  // No dependency list, so the ref is refreshed after every drawing; with one, handlers could act
  // on an old selection.
  useEffect(() => {
    latest.current = now
  })
  return useMemo(
    () => ({
      onSelect(event, { id }) {
        const { picked, order, setPicked } = latest.current
        setPicked(pick(picked, order, id, event.shiftKey))
      },
      onOpen(event, item) {
        const { picked, onOpen } = latest.current
        if (event.metaKey || event.ctrlKey) open(itemLink(item), '_blank', 'noopener')
        else if (!event.shiftKey || !picked.ids.size) onOpen(item)
      },
      onPeek({ id }) {
        const { picked, setPicked, setPeek } = latest.current
        setPicked({ ...picked, focused: id })
        setPeek(id)
      },
      onContext(event, { id }) {
        const { picked, setPicked, setMenu } = latest.current
        setPicked({ ...picked, focused: id })
        // A right-click on a picked item is for all picked; on any other it is for that one, and
        // the picked ones stay picked.
        const ids = picked.ids.has(id) ? [...picked.ids] : [id]
        setMenu({ kind: 'menu', ids, at: new DOMRect(event.clientX, event.clientY, 1, 1) })
      },
    }),
    [],
  )
}
