/*
 * Draws a card of schemes, one row each, with icon, name, state badges, a summary and a line on
 * the live version. Given `onOpen`, a row is clickable, carries the peek link and cuts the summary
 * to two lines; otherwise the row is plain and the summary is shown in full. Both kinds share
 * SchemeListItem, so the wording stays the same for those who manage schemes and those who just
 * read them.
 */
import { ChevronRight } from 'lucide-react'
import { FROM_THE_START, type SchemeRow } from '../../../model/incentives/scheme'
import { monthText } from '../../../model/incentives/words/month-text'
import { peekLink } from '../../core/peek-link'
import { Badge } from '../../ui/badge'
import { Card, Row } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { StaggerItem, StaggerList } from '../../ui/motion'
import { templateIcon } from '../rule-icons'

interface SchemeListProps {
  schemes: SchemeRow[]
  /** without it they are only read */
  onOpen?(scheme: string): void
}

/** Schemes with how they stand and what they pay, in plain words. */
export const SchemeList = ({ schemes, onOpen }: SchemeListProps) => (
  <Card>
    <StaggerList className="divide-y divide-line">
      {schemes.map(scheme => (
        <StaggerItem key={scheme.id}>
          {onOpen ? (
            <Row
              className="items-start"
              {...peekLink('incentives.scheme', { id: scheme.id })}
              onClick={() => onOpen(scheme.id)}
            >
              <SchemeListItem scheme={scheme} isShort />
              <ChevronRight aria-hidden="true" className="size-4 shrink-0 self-center text-faint" />
            </Row>
          ) : (
            <Row className="items-start">
              <SchemeListItem scheme={scheme} />
            </Row>
          )}
        </StaggerItem>
      ))}
    </StaggerList>
  </Card>
)

/** `isShort` where the rest can be opened; else this is where people read their rules. */
function SchemeListItem({ scheme, isShort = false }: { scheme: SchemeRow; isShort?: boolean }) {
  const { name, template, status, hasDraft, upcoming, live } = scheme
  // Capitalised because JSX takes a lower-case name for an HTML tag. A template id that isn't
  // known gets the percent icon, so there is an icon for old or blank schemes too.
  const Icon = templateIcon(template)
  // Undefined when nothing is upcoming, which leaves the badge out. Just the first entry is
  // announced, so it is the soonest change only as long as `upcoming` is in date order.
  const [next] = upcoming
  // A scheme with status Draft already has its Draft badge, so `hasDraft` adds a second badge only
  // to the other states. The last line rests on `live` alone, not on `status`.
  return (
    <>
      <span
        className={mergeClasses(
          'grid size-9 shrink-0 place-items-center rounded-md',
          status === 'Active' ? 'bg-violet-soft text-violet-ink' : 'bg-surface text-muted',
        )}
      >
        <Icon aria-hidden="true" className="size-[18px]" />
      </span>
      <span className="min-w-0 grow">
        <span className="flex flex-wrap items-center gap-x-2 gap-y-1">
          <span className="min-w-0 break-words font-medium">{name}</span>
          {STATES[status]}
          {hasDraft && status !== 'Draft' && <Badge tone="warn">Unpublished changes</Badge>}
          {next && <Badge tone="info">Changes {monthText(next.from)}</Badge>}
        </span>
        {live?.summary && (
          <span className={mergeClasses('mt-0.5 text-compact', isShort ? 'line-clamp-2' : 'block')}>
            {live.summary}
          </span>
        )}
        <span className="mt-0.5 block text-compact text-muted">
          {live ? `${live.audience} · version ${live.version}${sinceText(live.from)}` : 'Not published yet.'}
        </span>
      </span>
    </>
  )
}

const STATES = {
  Draft: <Badge>Draft</Badge>,
  Retired: <Badge>Stopped</Badge>,
  Active: <Badge tone="good">Live</Badge>,
}

/**
 * Brings its own leading space because it is joined straight onto the version number: version 3
 * from the very start reads "version 3", any other start adds " since" and the month.
 */
const sinceText = (from: string) => (from === FROM_THE_START ? '' : ` since ${monthText(from)}`)
