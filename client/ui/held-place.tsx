import type { ReactNode } from 'react'

interface HeldPlaceProps {
  /** its content is there */
  until: unknown
  children: ReactNode
}

/** A section that is still on its way, drawn as it will stand but unseen: nothing below it jumps when it comes. */
export const HeldPlace = ({ until, children }: HeldPlaceProps) => (
  <div className={until ? 'contents' : 'invisible contents'}>{children}</div>
)
