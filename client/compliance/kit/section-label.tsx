import type { ReactNode } from 'react'
import { InfoPopover } from '../../ui/form/info-popover'

interface SectionLabelProps {
  children: string
  info?: ReactNode
  aside?: ReactNode
  tour?: string
}

/** Heads a part of what stands in a sheet. */
export const SectionLabel = ({ children, info, aside, tour }: SectionLabelProps) => (
  <div data-tour={tour} className="mt-6 mb-2 flex min-h-6 items-center gap-1.5 first:mt-0">
    <h3 className="font-semibold text-sm">{children}</h3>
    {info && <InfoPopover label={`About ${children.toLowerCase()}`}>{info}</InfoPopover>}
    {aside && <span className="ml-auto text-compact text-muted">{aside}</span>}
  </div>
)

export const Hint = ({ children }: { children: ReactNode }) => (
  <p className="text-compact text-muted">{children}</p>
)

/** A link to an official page, in a tab of its own. */
export const OfficialLink = ({ href, children }: { href: string; children: ReactNode }) => (
  <a
    href={href}
    target="_blank"
    rel="noopener noreferrer"
    className="font-medium text-violet-ink underline-offset-4 hover:underline"
  >
    {children} <span aria-hidden="true">↗</span>
  </a>
)
