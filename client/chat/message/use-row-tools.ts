import { type MouseEvent, type PointerEvent, useEffect, useRef, useState } from 'react'
import { useRootFlag } from '../../ui/use-root-flag'

const CONTROLS = 'a, button, input, textarea, video, audio, [role=menuitem]'
const HAS_OWN_MENU = 'a, img, video, audio, textarea'

export const isTouch = () => matchMedia('(hover: none)').matches

/** The tools of a message's row: built once somebody comes near it, and shown by its styles while they are there. */
export function useRowTools() {
  const row = useRef<HTMLDivElement>(null)
  const [isNear, setNear] = useState(false)
  const [isTapped, setTapped] = useState(false)
  const [isMenuOpen, setMenuOpen] = useState(false)
  useRootFlag('data-chat-menu', isMenuOpen)

  useEffect(() => {
    if (!isTapped) return
    const press = ({ target }: Event) => !row.current?.contains(target as Node) && setTapped(false)
    document.addEventListener('pointerdown', press)
    return () => document.removeEventListener('pointerdown', press)
  }, [isTapped])

  // menus and pictures that a row opened lie elsewhere on the page, yet their events come by
  const isOn = ({ currentTarget, target }: MouseEvent, besides: string) =>
    currentTarget.contains(target as Node) && !(target as Element).closest(besides)

  return {
    isNear,
    isMenuOpen,
    setMenuOpen,
    putAway: () => setTapped(false),
    focusRow: () => row.current?.focus({ preventScroll: true }),
    rowProps: {
      ref: row,
      'data-tapped': isTapped || undefined,
      onFocus: () => setNear(true),
      onPointerEnter: ({ pointerType }: PointerEvent) => pointerType === 'mouse' && setNear(true),
      onMouseLeave() {
        if (document.activeElement === row.current && !isMenuOpen) row.current?.blur()
      },
      onClick(event: MouseEvent) {
        if (!isTouch() || !isOn(event, CONTROLS)) return
        setNear(true)
        setTapped(!isTapped)
      },
      onContextMenu(event: MouseEvent) {
        if (!isTouch() || !isOn(event, HAS_OWN_MENU)) return
        event.preventDefault()
        setNear(true)
        setTapped(true)
      },
    },
  }
}
