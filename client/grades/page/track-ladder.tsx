/*
 * Draws one track as a card of rows, each with a level's chip, title, note and band and its counts
 * of people and jobs. One scale is worked out from the amounts of all the levels and given to the
 * heading and to each band, so bars compare within a track but not across tracks. Rows are built
 * from junior to senior, which keeps index and rank right, and reversed only afterwards. Clicking
 * a row, or the extra one for adding, reports a level and its index through `onOpen`.
 */
import { ChevronRight, Plus, UsersRound } from 'lucide-react'
import type { GradeFramework, GradeLevel, GradeTrack } from '../../../model/grades/framework'
import { blankLevel, legalMinimum, levelTitle } from '../../../model/grades/levels'
import { plural } from '../../../model/words'
import { Card, Row } from '../../ui/layout'
import type { OpenLevel } from '../level/open-level'
import { compactTaka } from '../parts/amounts'
import { LevelChip } from '../parts/level-chip'
import { LevelBand, type PayScale } from './level-band'

interface TrackLadderProps {
  framework: GradeFramework
  track: GradeTrack
  tone: number
  mayEdit: boolean
  /**
   * A level to be added comes as a blank one whose index is one past the last: with 5 levels it
   * gets 5, while those that exist have 0 to 4.
   */
  onOpen(level: OpenLevel): void
}

/** One track, the most senior level on top, its bands on one scale. */
export function TrackLadder({ framework, track, tone, mayEdit, onOpen }: TrackLadderProps) {
  // Most junior first. `reverse` works in place, but below it acts on the new array from `map`, so
  // the framework's own order stays as it is.
  const { levels } = track
  // `usage` is looked up by level code, and a code without an entry counts as 0. `amounts` only
  // picks the words for a reader who can't edit: no band set, or bands kept to owners and People
  // admins.
  const { data, usage, amounts } = framework
  const scale = payScale(levels)
  return (
    <Card>
      {scale && <ScaleHead scale={scale} />}
      {levels
        .map((level, index) => (
          <Row key={level.code} className={ROW} onClick={() => onOpen({ level, track, index })}>
            <span className="flex min-w-0 items-center gap-3">
              <LevelChip code={level.code} rank={index + 1} of={levels.length} muted={Boolean(level.todo)} />
              <span className="min-w-0">
                <span className="block truncate font-medium text-sm">{levelTitle(level)}</span>
                <span className={`block truncate text-compact ${level.todo ? 'text-warn' : 'text-muted'}`}>
                  {levelNote(level)}
                </span>
              </span>
            </span>
            <span className="min-w-0 max-sm:order-last max-sm:col-span-2">
              <LevelBand
                level={level}
                scale={scale}
                place={{ tone, rank: index + 1, of: levels.length }}
                nothing={
                  mayEdit
                    ? 'No band yet: tap to set, or Suggest ranges'
                    : amounts
                      ? 'No band yet'
                      : 'Pay bands: owners and People admins only'
                }
              />
            </span>
            <Usage people={usage.people[level.code] ?? 0} jobs={usage.jobs[level.code] ?? 0} />
          </Row>
        ))
        .reverse()}
      {mayEdit && (
        <Row
          className="text-muted text-sm"
          onClick={() => onOpen({ level: blankLevel(track, data), track, index: levels.length })}
        >
          <Plus aria-hidden="true" className="size-4" />
          Add a level to {track.name}
        </Row>
      )}
    </Card>
  )
}

/**
 * Shared by the rows and the scale's heading so that their columns line up. Below `sm` there are
 * two columns and the band takes a line of its own under them.
 */
const ROW =
  'grid grid-cols-[minmax(0,1fr)_auto] gap-x-4 gap-y-2 sm:grid-cols-[minmax(0,1.3fr)_minmax(0,1.45fr)_84px]'

/**
 * People are counted even at 0, while the jobs badge appears only from 1 up.
 */
const Usage = ({ people, jobs }: { people: number; jobs: number }) => (
  <span className="num flex items-center justify-end gap-2 text-compact text-muted">
    {jobs > 0 && <span className="rounded-sm border border-line px-1.5">{plural(jobs, 'job')}</span>}
    <UsersRound aria-hidden="true" className="size-4 text-faint" />
    <span>
      {people}
      <span className="sr-only"> {people === 1 ? 'person' : 'people'}</span>
    </span>
    <ChevronRight aria-hidden="true" className="size-4 text-faint" />
  </span>
)

/**
 * Writes five amounts at even shares of the scale, rounded to the nearest 100. From 18,200 to
 * 41,800 the middle one is 30,000, shown as "৳30k".
 */
const ScaleHead = ({ scale }: { scale: PayScale }) => (
  <div aria-hidden="true" className={`px-4 py-2 text-faint text-xs max-sm:hidden ${ROW}`}>
    <span>Level</span>
    <span className="num flex justify-between">
      {[0, 0.25, 0.5, 0.75, 1].map(share => (
        <span key={share} className="whitespace-nowrap">
          {compactTaka(Math.round((scale.from + share * (scale.to - scale.from)) / 100) * 100)}
        </span>
      ))}
    </span>
    <span className="text-right">People</span>
  </div>
)

/**
 * The first case that fits wins, so an unfinished level says so whatever its titles or pay.
 * Further titles come before the kind of pay, and an empty list of steps reads "No steps on
 * basic".
 */
function levelNote({ todo, titles, pay }: GradeLevel) {
  if (todo) return 'To add from the source'
  if (titles.length > 1) return titles.slice(1).join(', ')
  if (pay.mode === 'steps') return `${pay.steps.length || 'No'} steps on basic`
  if (pay.mode === 'statutory') return 'Legal minimum'
  return `${pay.basis === 'basic' ? 'Basic' : 'Gross'} band`
}

/** From the least to the most that is named on any level, with some air; none where no amount is. */
function payScale(levels: GradeLevel[]): PayScale | undefined {
  // Legal minimums are taken on both bases, so the diamond falls within the scale whichever one
  // its level uses. Nulls and zeros are dropped, as a zero would drag the start of the scale down
  // to 0.
  const amounts = levels
    .flatMap(level => [
      level.pay.min,
      level.pay.max,
      ...level.pay.steps,
      legalMinimum(level, 'gross'),
      legalMinimum(level, 'basic'),
    ])
    .filter(amount => amount !== null && amount > 0) as number[]
  // `Math.min` of nothing is Infinity, so an empty list must leave here. The heading is then left
  // out as well.
  if (!amounts.length) return undefined
  const [low, high] = [Math.min(...amounts), Math.max(...amounts)]
  // Amounts from 20,000 to 70,000 get a margin of 50,000 * 0.06 = 3,000. A lone amount has no
  // spread, so a tenth of it is used: 30,000 gives 27,000 to 33,000, which keeps the division in
  // `LevelBand` from being by zero.
  const margin = high === low ? high * 0.1 : (high - low) * 0.06
  // From 1,000 to 50,000 the margin is 2,940 and the start would be -1,940, so it is held at 0.
  return { from: Math.max(0, low - margin), to: high + margin }
}
