/*
 * Shows the operator's announcement until this person closes it. Closing stores the announcement's
 * id for that person and also sets local state, and either one hides the banner.
 */
import { ArrowUpRight, Megaphone, X } from 'lucide-react'
import { useState } from 'react'
import type { Boot } from '../../model/shell/boot'
import { keepBannerClosed, readBannerClosed } from '../core/closed-banner'
import { ICON_BUTTON } from './toolbar'

interface AnnouncementBannerProps {
  announcement: Boot['announcement']
  /** whose banner it is: each person closes their own */
  who: string
}

/** A line from the operator to everyone, until they close it. */
export function AnnouncementBanner({ announcement, who }: AnnouncementBannerProps) {
  // Setting this redraws the banner at once on closing; the stored id keeps it hidden when the
  // component is mounted again.
  const [closed, setClosed] = useState('')
  if (!announcement?.text) return null
  // Without an id the text itself serves as one, so a reworded announcement counts as new and
  // shows again. The link is drawn only if it begins with http: or https:, in any letter case.
  const { text, link = '', id = text } = announcement
  if (id === closed || id === readBannerClosed(who)) return null
  const close = () => {
    keepBannerClosed(who, id)
    setClosed(id)
  }
  return (
    <div role="status" className="flex items-center gap-2 bg-violet-soft py-1 pr-1 pl-3 text-compact">
      <Megaphone className="size-4 shrink-0 text-violet-ink" aria-hidden="true" />
      <p className="min-w-0 grow font-medium">
        {text}
        {/^https?:/i.test(link) && (
          <a
            href={link}
            target="_blank"
            rel="noopener noreferrer"
            className="ml-2 inline-flex items-center gap-0.5 text-violet-ink underline underline-offset-2"
          >
            Read more
            <ArrowUpRight className="size-3.5" aria-hidden="true" />
          </a>
        )}
      </p>
      <button type="button" aria-label="Close this message" onClick={close} className={ICON_BUTTON}>
        <X />
      </button>
    </div>
  )
}
