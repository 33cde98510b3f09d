/*
 * Words the research history in two places: a single line on the latest completed run, and a list
 * of the runs.
 */
import { type ResearchState, RUN_STAGE_WORDS } from '../../../model/compliance/suggestion'
import { plural } from '../../../model/words'
import { GroupHeading } from '../kit/group-heading'
import { momentDay } from '../kit/moment-day'

export function LastRun({ ai: { runs, autoNote } }: { ai: ResearchState }) {
  // Takes the first completed run in the order given, so the line is right just while runs come
  // newest first. Runs at other stages are passed over.
  const last = runs.find(({ stage }) => stage === 'done')
  return (
    <p className="text-compact text-muted">
      {last
        ? `Last run ${momentDay(last.finished || last.started)} · ${last.kept} of ${last.found} passed our checks`
        : 'No research yet'}
      {autoNote && ` · Automatic: ${autoNote}`}
    </p>
  )
}

export function ResearchRuns({ ai: { runs } }: { ai: ResearchState }) {
  // No runs means no heading either; LastRun already says so.
  if (!runs.length) return null
  return (
    <section className="mt-8">
      <GroupHeading title="Recent runs" />
      <ul className="space-y-1 text-compact text-muted">
        {runs.map(({ id, started, by, stage, kept, found, note }) => (
          <li key={id}>
            {[
              momentDay(started),
              by,
              RUN_STAGE_WORDS[stage],
              stage === 'done' && `${kept} of ${plural(found, 'finding')} passed our checks`,
              note,
            ]
              .filter(Boolean)
              .join(' · ')}
          </li>
        ))}
      </ul>
    </section>
  )
}
