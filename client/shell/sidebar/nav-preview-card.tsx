/*
 * Wraps a navigation row in a hover card that opens only once its picture has settled. Entering
 * with a mouse begins a visit, two seconds of rest make the hover card ask to open, and the card
 * shows if that visit still lasts when the wait is over. Leaving or pressing ends the visit and
 * hides it.
 */
import { type PointerEvent, type ReactElement, useEffect, useRef, useState } from 'react'
import { HoverCard, HoverCardContent, HoverCardTrigger } from '../../ui/hover-card'
import { isPreviewId, PAGE_DESCRIPTIONS } from '../../ui/page-descriptions'
import { loadPicture, preloadNavPreviews, previewAddress } from './nav-previews'

interface NavPreviewCardProps {
  /** of the navigation row */
  id: string
  title: string
  onShown?(shown: boolean): void
  children: ReactElement
}

/** Shows what a page holds to a mouse that rests on the way to it. */
export function NavPreviewCard({ id, title, onShown, children }: NavPreviewCardProps) {
  // The address is also the open state: without one the card is closed.
  const [picture, setPicture] = useState<string>()
  /** one rest of the mouse on the row */
  const visit = useRef<object>(undefined)
  useEffect(preloadNavPreviews, [])
  // Stands below the hooks, which must run in the same order on each render.
  if (!isPreviewId(id)) return children

  const show = (address?: string) => {
    setPicture(address)
    onShown?.(address !== undefined)
  }
  const change = async (open: boolean) => {
    if (!open) return show()
    const own = visit.current
    const address = previewAddress(id)
    if (own) await loadPicture(address)
    // Visits are compared by identity: a mouse that left and came back during the wait has a new
    // object, so the older wait shows nothing.
    if (own && own === visit.current) show(address)
  }
  const begin = ({ pointerType, currentTarget }: PointerEvent) => {
    // a page that opens under a resting mouse sends it in anew
    const isOpen = currentTarget.getAttribute('aria-current') === 'page'
    // Without a visit, a later request to open is ignored.
    visit.current = pointerType === 'mouse' && !isOpen ? {} : undefined
  }
  const end = () => {
    visit.current = undefined
    show()
  }
  return (
    <HoverCard open={picture !== undefined} onOpenChange={change} openDelay={2_000} closeDelay={60}>
      <HoverCardTrigger asChild onPointerEnter={begin} onPointerLeave={end} onPointerDown={end}>
        {children}
      </HoverCardTrigger>
      <HoverCardContent
        side="right"
        align="start"
        sideOffset={12}
        alignOffset={-6}
        className="pointer-events-none w-[296px] p-1.5"
      >
        <img
          src={picture}
          alt=""
          width={284}
          height={186}
          draggable={false}
          decoding="async"
          className="aspect-[26/17] rounded-md bg-surface"
        />
        <p className="px-2 pt-2 font-semibold text-sm">{title}</p>
        <p className="px-2 pb-1.5 text-compact text-muted">{PAGE_DESCRIPTIONS[id]}</p>
      </HoverCardContent>
    </HoverCard>
  )
}
