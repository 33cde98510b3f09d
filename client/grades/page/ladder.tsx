/*
 * Shows a framework's tracks one under another where the page has room, and otherwise a single
 * track behind tabs. The room picks the layout and the chosen key picks the track in the narrow
 * one. Both layouts draw through the same two helpers, so a track has the same ladder and the same
 * suggest link in either. Clicks go up through `onOpen` and `onSuggest`, and nothing is edited
 * here.
 */
import { useState } from 'react'
import type { GradeFramework, GradeTrack } from '../../../model/grades/framework'
import { plural } from '../../../model/words'
import { LinkButton } from '../../ui/form/link-button'
import { Section } from '../../ui/layout'
import { useHasRoom } from '../../ui/page-room'
import { Tabs } from '../../ui/tabs'
import type { OpenLevel } from '../level/open-level'
import { gradeColour } from '../parts/grade-colours'
import { TrackLadder } from './track-ladder'

interface LadderProps {
  framework: GradeFramework
  mayEdit: boolean
  onOpen(level: OpenLevel): void
  onSuggest(track: GradeTrack): void
}

/** Every track where there is room, else the chosen one. */
export function Ladder({ framework, mayEdit, onOpen, onSuggest }: LadderProps) {
  const { tracks } = framework.data
  const hasRoom = useHasRoom('xl')
  // Keeps the key and not the track object, so the choice still holds when the parent passes a
  // changed framework.
  const [chosen, setChosen] = useState(tracks[0]?.key ?? '')
  // A chosen track that is gone from new data gives way to the first one. With no tracks at all
  // this is undefined, and neither a ladder nor the link beside the title is drawn.
  const shown = tracks.find(({ key }) => key === chosen) ?? tracks[0]
  // Gives `false` without the right to edit, which React draws as nothing.
  const suggestFor = (track: GradeTrack) =>
    mayEdit && <LinkButton onClick={() => onSuggest(track)}>Suggest ranges</LinkButton>
  // The tone is the track's place in the full list, so its colour is the same in both layouts.
  // `indexOf` compares by identity, so the track must come from this very `tracks` array.
  const ladderOf = (track: GradeTrack) => (
    <TrackLadder
      framework={framework}
      track={track}
      tone={tracks.indexOf(track)}
      mayEdit={mayEdit}
      onOpen={onOpen}
    />
  )
  return (
    <div className="min-w-0 xl:col-start-1 xl:row-span-3 xl:row-start-1">
      <Section
        title="The ladder"
        info="Most senior on top. Each bar is the level's pay band on one scale for the track: the tick is the midpoint, dots are yearly steps, a diamond is a legal minimum."
        aside={!hasRoom && shown && suggestFor(shown)}
      >
        {hasRoom ? (
          <div className="grid gap-8">
            {tracks.map((track, tone) => (
              <section key={track.key}>
                <header className="mb-2 flex items-center gap-2 text-sm">
                  <span
                    aria-hidden="true"
                    className="size-2.5 rounded-full"
                    style={{ background: gradeColour(tone) }}
                  />
                  <h3 className="font-medium">{track.name}</h3>
                  <span className="text-muted">{plural(track.levels.length, 'level')}</span>
                  <span className="ml-auto text-compact">{suggestFor(track)}</span>
                </header>
                {ladderOf(track)}
              </section>
            ))}
          </div>
        ) : (
          <>
            {tracks.length > 1 && (
              <Tabs
                label="Tracks"
                className="mb-3"
                value={shown?.key ?? ''}
                onChange={setChosen}
                tabs={tracks.map(({ key, name, levels }) => ({ id: key, label: name, count: levels.length }))}
              />
            )}
            {shown && ladderOf(shown)}
          </>
        )}
      </Section>
    </div>
  )
}
