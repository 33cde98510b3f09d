/*
 * Holds the parts that the setup sections share: a heading with room for actions, a card that
 * draws lines between its rows, and a link to another page of the app. The heading and the card
 * just lay out their props and leave out the parts that aren't given.
 */
import { ArrowRight } from 'lucide-react'
import type { ReactNode } from 'react'
import { useApp } from '../../core/app-context'
import { Card } from '../../ui/layout'

interface HeadedProps {
  title: string
  desc?: ReactNode
  children?: ReactNode
}

/** The heading of a section of the setup, with its actions. */
export function SetupSectionHeader({ title, desc, children }: HeadedProps) {
  // In a wide container the description moves below the title and the actions and spans both
  // columns, although it stands between them here. In a narrow one the three stack in the order
  // written and the actions share the width.
  return (
    <header className="mb-5 grid gap-x-6 gap-y-1 @lg:grid-cols-[1fr_auto]">
      <h2 className="self-center font-semibold text-base">{title}</h2>
      {desc && <p className="max-w-[64ch] text-muted text-sm @lg:order-last @lg:col-span-2">{desc}</p>}
      {children && (
        <div className="flex flex-wrap gap-2 @max-lg:mt-2 @max-lg:[&>*]:flex-1 @max-lg:[&>*]:px-3">
          {children}
        </div>
      )}
    </header>
  )
}

/**
 * All of the head is optional, since a card can be nothing but rows.
 */
interface SetupCardProps extends Partial<HeadedProps> {
  /** at the end of its head */
  action?: ReactNode
  tour?: string
}

/**
 * The title decides whether there is a head at all: without it, desc and action aren't drawn
 * either. A false action counts as none, so callers can pass a condition straight in.
 */
export function SetupCard({ title, desc, action, tour, children }: SetupCardProps) {
  return (
    <Card tour={tour} className="mb-5">
      {title && (
        <header className="flex items-start justify-between gap-4 px-5 pt-4 pb-1">
          <div>
            <h3 className="font-semibold text-sm">{title}</h3>
            {desc && <p className="mt-0.5 text-compact text-muted">{desc}</p>}
          </div>
          {action && <span className="shrink-0 text-sm">{action}</span>}
        </header>
      )}
      <div className="divide-y divide-line">{children}</div>
    </Card>
  )
}

/**
 * The label is only what people read; page is the name handed to go.
 */
export function SeeItInLink({ label, page }: { label: string; page: string }) {
  const { go } = useApp()
  return (
    <button
      type="button"
      onClick={() => go(page)}
      className="hit flex items-center gap-1.5 font-medium text-compact text-violet-ink hover:underline"
    >
      See it in {label}
      <ArrowRight className="size-3.5" aria-hidden="true" />
    </button>
  )
}
