/*
 * Holds the parts from which the cards that ask for notifications are built. AskCard gives the
 * frame and the heading, and its caller fills in the text, the note and the buttons, so the cards
 * look alike while each keeps its own logic.
 */
import { Bell, CalendarCheck, type LucideIcon, MessageCircle } from 'lucide-react'
import { type ReactNode, useId } from 'react'
import { BottomCard } from '../../ui/bottom-card'

/** Asks for messages on this device, from the bottom of the screen. */
export function AskCard({ children }: { children: ReactNode }) {
  // A generated id ties the heading to the card as its accessible name, without clashing with
  // other ids on the page.
  const title = useId()
  return (
    <BottomCard corner aria-labelledby={title}>
      <span className="mb-3 grid size-10 place-items-center rounded-lg bg-violet-soft text-violet-ink">
        <Bell className="size-5" aria-hidden="true" />
      </span>
      <h2 id={title} className="font-semibold text-lg">
        Know the moment it matters
      </h2>
      {children}
    </BottomCard>
  )
}

export const WhatComes = () => (
  <ul className="mt-2 space-y-2 text-muted text-sm">
    <Line icon={MessageCircle}>Messages and mentions, from the person who wrote</Line>
    <Line icon={CalendarCheck}>Leave and approvals waiting for you, and what's due</Line>
  </ul>
)

/**
 * WhatComes may use this although it is defined later, since it runs only on render.
 */
const Line = ({ icon: Icon, children }: { icon: LucideIcon; children: ReactNode }) => (
  <li className="flex items-start gap-2">
    <Icon className="mt-0.5 size-4 shrink-0 text-violet-ink" aria-hidden="true" />
    {children}
  </li>
)

export const AskNote = ({ children }: { children: ReactNode }) => (
  <p className="mt-3 text-faint text-xs">{children}</p>
)

export const AskButtons = ({ children }: { children: ReactNode }) => (
  <div className="mt-4 flex gap-2">{children}</div>
)
