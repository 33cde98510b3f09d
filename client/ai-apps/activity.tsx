/*
 * Shows the log of one app's actions as a card of rows, and no section at all while there are
 * none. The rows come in pages from 'ai.log' and pass through one open-or-closed switch: closed,
 * the card holds the first few; open, it holds every loaded row plus the control that fetches
 * further pages. Each entry then becomes a row that tells success by the colour of a dot and
 * refusal by a text.
 */
import { useState } from 'react'
import type { AiAppId } from '../../model/ai-apps/ai-apps'
import type { AiActivityEntry } from '../../model/ai-apps/methods'
import { rpc } from '../core/rpc'
import { usePages } from '../core/use-pages'
import { LinkButton } from '../ui/form/link-button'
import { Card, Section } from '../ui/layout'
import { mergeClasses } from '../ui/merge-classes'
import { MoreRows } from '../ui/more-rows'
import { sinceText } from './since-text'

/**
 * Rows shown while closed. With five loaded rows there is no link, with six there is.
 */
const FEW = 5

/** What an app did, the newest first; nothing until it did something. */
export function Activity({ app, showsPeople }: { app: AiAppId; showsPeople: boolean }) {
  const { items = [], total = 0, next, more } = usePages(asked => rpc('ai.log', app, asked), app)
  const [isOpen, open] = useState(false)
  // The defaults above make a log that hasn't come look like an empty one, so no title flashes up
  // before the first rows.
  if (!items.length) return null
  return (
    <Section title="Activity" tour="ai-log">
      <p className="-mt-2 mb-3 text-compact text-muted">What AI apps did in VexoKX. Kept for 180 days.</p>
      <Card>
        <ul>
          {items.slice(0, isOpen ? undefined : FEW).map(entry => (
            <ActivityRow key={entry.id} entry={entry} showsPeople={showsPeople} />
          ))}
        </ul>
      </Card>
      {isOpen && <MoreRows next={next} more={more} />}
      {items.length > FEW && (
        <p className="mt-3 text-center text-sm">
          <LinkButton onClick={() => open(!isOpen)}>
            {isOpen ? 'Show fewer' : `Show all ${total.toLocaleString('en-IN')}`}
          </LinkButton>
        </p>
      )}
    </Section>
  )
}

/**
 * Colours for actions that succeeded, by kind. A failed one takes the bad colour whatever its
 * kind.
 */
const DOTS = { danger: 'bg-warn', change: 'bg-violet', read: 'bg-line-strong' }

function ActivityRow({ entry, showsPeople }: { entry: AiActivityEntry; showsPeople: boolean }) {
  // An entry that failed without an error text reads 'Refused'. Without showsPeople the person
  // turns to false and is filtered out, which leaves the time alone with no separator.
  const { action, ok, error, kind, person, at } = entry
  return (
    <li className="flex items-baseline gap-x-3 border-line max-sm:flex-wrap border-t px-4 py-2.5 text-compact first:border-t-0">
      <span
        aria-hidden="true"
        className={mergeClasses('size-2 shrink-0 rounded-full', ok ? DOTS[kind] : 'bg-bad-fill')}
      />
      <span className="min-w-0 grow max-sm:basis-4/5">
        <span className="break-words font-mono text-xs">{action}</span>
        {!ok && <span className="text-bad"> {error || 'Refused'}</span>}
      </span>
      <span className="shrink-0 text-muted max-sm:pl-5">
        {[showsPeople && person, sinceText(at)].filter(Boolean).join(' · ')}
      </span>
    </li>
  )
}
