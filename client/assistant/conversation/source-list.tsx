/*
 * Lists the sources of an answer as numbered links that open in a new tab. Sources for whose
 * address `linkHost` finds no host are dropped, and the host also serves as the label where a
 * title is empty.
 */
import { ArrowUpRight } from 'lucide-react'
import type { VexoSource } from '../../../model/assistant/conversation'
import { linkHost } from '../../core/links'

/** The web pages that an answer draws on. They name their addresses themselves: only the web's own lead anywhere. */
export function SourceList({ sources }: { sources: VexoSource[] }) {
  // Filtering comes before numbering, so the numbers have no gaps: if the second of three sources
  // is dropped, the third is shown as 2.
  const pages = sources.filter(({ url }) => linkHost(url))
  if (pages.length === 0) return null
  return (
    <div>
      <p className="mb-1.5 font-medium text-faint text-xs">Sources</p>
      <ol className="flex flex-wrap gap-1.5">
        {pages.map(({ url, title }, place) => (
          <li key={url} className="min-w-0 max-w-[220px]">
            <a
              href={url}
              target="_blank"
              rel="noopener noreferrer"
              title={title || undefined}
              className="flex items-center gap-1.5 rounded-md border border-line px-2 py-1 text-xs transition-colors hover:bg-hover"
            >
              <span className="num text-faint">{place + 1}</span>
              <span className="min-w-0 truncate">{title || linkHost(url)}</span>
              <ArrowUpRight aria-hidden="true" className="size-3 shrink-0 text-faint" />
            </a>
          </li>
        ))}
      </ol>
    </div>
  )
}
