/*
 * Shows the present level beside the one that follows, and for a promotion lets another level be
 * picked. A pick goes to the form's setLevel, which clears the typed pay and title; what the
 * service then works out comes back as a new draft and fills the second box. The lookup of a
 * level's place in its tracks is shared with the band bar, which takes its colour from it.
 */
import { ArrowRight } from 'lucide-react'
import { shortDate } from '../../../model/dates'
import type { GradeChangeDraft } from '../../../model/grades/grade-change'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { LevelChip } from '../parts/level-chip'
import type { GradeChangeForm } from './use-grade-change'

/** The level now and the one after, with the choice of another. */
export function FromAndTo({ change, draft }: { change: GradeChangeForm; draft: GradeChangeDraft }) {
  const { from, to, levels } = draft
  // An increment has no level list, and its second box keeps the present job title. For a
  // promotion the box follows the title being typed, and shows the level's own title while that is
  // empty.
  const isPromotion = change.kind === 'promotion'
  return (
    <div className="grid gap-4 rounded-lg border border-line p-4">
      <div className="grid items-center gap-3 sm:grid-cols-[minmax(0,1fr)_auto_minmax(0,1fr)]">
        <LevelBox
          code={from.level}
          {...levelRankIn(draft, from.level)}
          title={from.title}
          note={`${from.track}, since ${shortDate(from.since)}`}
        />
        <ArrowRight aria-hidden="true" className="size-4 text-faint max-sm:ml-4 max-sm:rotate-90" />
        {to ? (
          <LevelBox
            code={to.level}
            rank={to.rank}
            of={to.of}
            title={isPromotion ? change.title || to.levelTitle : from.title}
            note={`${to.track}, level ${to.rank} of ${to.of}`}
          />
        ) : (
          <p className="text-muted text-sm">No level above</p>
        )}
      </div>
      {isPromotion && (
        <Field label="New level">
          <FormSelect
            value={change.level}
            onChange={change.setLevel}
            placeholder="Pick a level"
            options={levels.flatMap(track =>
              track.levels.map(
                ({ code, title, current }) => [code, `${code} · ${title}${current ? ' (now)' : ''}`] as const,
              ),
            )}
          />
        </Field>
      )}
    </div>
  )
}

interface LevelBoxProps {
  code: string
  /**
   * Left out when the level isn't found in the draft's tracks; the box then goes without a rank.
   */
  rank?: number
  of?: number
  title: string
  note: string
}

const LevelBox = ({ title, note, ...level }: LevelBoxProps) => (
  <div className="flex min-w-0 items-center gap-3">
    <LevelChip {...level} size="lg" />
    <div className="min-w-0">
      <p className="truncate font-medium text-sm">{title}</p>
      <p className="line-clamp-2 text-compact text-muted">{note}</p>
    </div>
  </div>
)

/** A level's place in its track, from the most junior. */
export function levelRankIn({ levels }: Pick<GradeChangeDraft, 'levels'>, code: string) {
  // The track's index serves as its tone, so the order of the tracks decides their colours.
  for (const [tone, track] of levels.entries()) {
    const place = track.levels.findIndex(level => level.code === code)
    // Ranks count from 1: in a first track of S2 and S3, S3 gives tone 0, rank 2, of 2.
    if (place >= 0) return { tone, rank: place + 1, of: track.levels.length }
  }
  // Callers must allow for this: spread into LevelBox it adds nothing, and BandBar falls back to
  // tone 0.
  return undefined
}
