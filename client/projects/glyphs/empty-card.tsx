/*
 * Shows a dashed card in place of an empty list, with a page preview where previewIdFor finds one
 * and the given icon otherwise, above the title and an optional text and action.
 */
import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { PagePreview } from '../../ui/page-preview'
import { previewIdFor } from '../../ui/preview-map'
import { touchWording } from '../../ui/touch-wording'

interface EmptyCardProps {
  /** stands in for the page's picture where it has none */
  icon: LucideIcon
  title: string
  /**
   * Goes through touchWording before it is shown; the title is shown as given.
   */
  body?: ReactNode
  action?: ReactNode
}

export const EmptyCard = ({ icon: Icon, title, body, action }: EmptyCardProps) => (
  <div className="vkx-fade-in flex flex-col items-center rounded-lg border border-line-strong border-dashed px-6 py-12 text-center">
    {previewIdFor() ? (
      <PagePreview className="mb-4 w-[90%] max-w-[400px]" />
    ) : (
      <Icon className="mb-3 size-6 text-faint" aria-hidden="true" />
    )}
    <p className="font-semibold text-reading">{title}</p>
    {body && <div className="mt-1 max-w-[46ch] text-muted text-sm">{touchWording(body)}</div>}
    {action && <div className="mt-4">{action}</div>}
  </div>
)
