/*
 * Draws one pattern as a card in a list: its icon, name and kind, a summary in words, its week,
 * and who is on it. The whole card is a single button that calls onOpen. The wording comes from
 * the shared pattern helpers, with the board supplying the week start and the names of other
 * patterns.
 */
import { arrangementTitle, patternSummary } from '../../../model/time/pattern-words'
import { plural } from '../../../model/words'
import { onClock } from '../../core/own-clock'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { ArrangementIcon } from './arrangement-icon'
import type { BoardPattern, PatternsBoard } from './board'
import { WeekStrip } from './week-strip'

export function PatternCard({
  board,
  pattern,
  onOpen,
}: {
  board: PatternsBoard
  pattern: BoardPattern
  onOpen(): void
}) {
  // `people` is a head count here, not a list; the faces come from `avatars`.
  const { body, name, isDefault, people, avatars, sources } = pattern
  // The card's own layout uses spans throughout, since a button may hold only phrasing content and
  // a div or paragraph inside it would be invalid HTML.
  return (
    <li>
      <button
        type="button"
        onClick={onOpen}
        className="no-hit grid h-full w-full grid-cols-1 content-start gap-3 rounded-lg border border-line bg-card p-4 text-left transition-colors hover:border-line-strong"
      >
        <span className="flex items-start gap-3">
          <ArrangementIcon of={body} />
          <span className="min-w-0 grow">
            <span className="line-clamp-2 font-semibold text-sm">{name}</span>
            <span className="block text-compact text-muted">{arrangementTitle(body.arrangement)}</span>
          </span>
          {isDefault && <Badge tone="violet">Default</Badge>}
        </span>
        <span className="text-compact text-muted">
          {onClock(patternSummary(body, board.weekStart, board.names))}
        </span>
        <WeekStrip pattern={body} weekStart={board.weekStart} />
        <span className="flex flex-wrap items-center gap-x-2 gap-y-1 text-compact text-muted">
          {people > 0 ? (
            <>
              <AvatarStack people={avatars} total={people} />
              {plural(people, 'person', 'people')}
            </>
          ) : (
            'Nobody yet'
          )}
          <span className="ml-auto max-w-full truncate">{sources.join(' · ')}</span>
        </span>
      </button>
    </li>
  )
}

/**
 * Shows at most four faces and takes the rest from `total`, not from the length of the list: with
 * a total of 9 it adds "+5". It is hidden from screen readers because the card spells out the
 * count right beside it.
 */
function AvatarStack({ people, total }: { people: { personId: string; name: string }[]; total: number }) {
  return (
    <span className="flex items-center -space-x-1.5" aria-hidden="true">
      {people.slice(0, 4).map(({ personId, name }) => (
        <Avatar key={personId} id={personId} name={name} size={24} className="ring-2 ring-card" />
      ))}
      {total > 4 && <span className="num pl-2.5 text-muted text-xs">+{total - 4}</span>}
    </span>
  )
}
