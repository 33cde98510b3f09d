/*
 * Shows an application's timeline as a card, turned round so the latest entry leads, and cut to a
 * few rows until the reader asks for all. Each entry becomes a dot, its text and a line with who
 * did it and how long ago; an entry that carries absences hands its text to AwayDetail, which
 * folds the details under it. The tab count from the flags adds a notice below the list, whichever
 * part of the list is showing.
 */
import { useState } from 'react'
import type { ApplicationDetail, TimelineEntry } from '../../../../model/hiring/review'
import { timeAgo } from '../../../core/time-ago'
import { LinkButton } from '../../../ui/form/link-button'
import { TitledCard } from '../../../ui/titled-card'
import { AwayDetail } from './away-detail'

/**
 * With 5 entries or fewer the button is left out, as the short list already holds them all.
 */
const FIRST = 5

/** What happened to the application, the newest first. */
export function Timeline({ review: { timeline, flags } }: { review: ApplicationDetail }) {
  const [showsAll, setShowsAll] = useState(false)
  // The timeline comes oldest first. toReversed makes a copy, so the parent's review keeps its
  // order; reverse would flip it in place on each render.
  const newest = timeline.toReversed()
  return (
    <div data-tour="hv-timeline">
      <TitledCard
        title="Timeline"
        action={
          timeline.length > FIRST && (
            <LinkButton onClick={() => setShowsAll(!showsAll)}>
              {showsAll ? 'Show latest' : `Show all ${timeline.length}`}
            </LinkButton>
          )
        }
      >
        <ol data-vexo-outside="" className="grid gap-3">
          {(showsAll ? newest : newest.slice(0, FIRST)).map(entry => (
            <Entry key={entry.at + entry.text} entry={entry} />
          ))}
        </ol>
        {flags.tab > 0 && (
          <p className="mt-4 rounded-md bg-warn-soft px-3 py-2 text-sm text-warn">
            Left the screen {flags.tab}× during timed steps. A signal, never a fail: phones switch apps for
            calls.
          </p>
        )}
      </TitledCard>
    </div>
  )
}

/**
 * Kinds without a colour here get violet in Entry, so a new kind still shows a dot.
 */
const DOTS: Record<string, string> = { approved: 'bg-good', rejected: 'bg-bad', tab: 'bg-warn' }

const Entry = ({ entry }: { entry: TimelineEntry }) => {
  const { kind, text, by, at, switches } = entry
  return (
    <li className="flex gap-3 text-sm">
      <span
        aria-hidden="true"
        className={`mt-1.5 size-2 shrink-0 rounded-full ${DOTS[kind] ?? 'bg-violet'}`}
      />
      <div className="min-w-0">
        {switches ? (
          <AwayDetail text={text} switches={switches} />
        ) : (
          <p className="whitespace-pre-line">{text}</p>
        )}
        <p className="text-compact text-muted">
          {by && by !== 'applicant' && `${by} · `}
          {timeAgo(at)}
        </p>
      </div>
    </li>
  )
}
