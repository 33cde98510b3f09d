/*
 * Lists people's hours for small screens, one row each; from the md width up the card is hidden.
 * Pressing a row hands the person's id to the caller, while the downloads sit next to that button,
 * not inside it, since one control can't be nested in another.
 */
import type { HoursPerson } from '../../../model/time/hours'
import type { TimePolicy } from '../../../model/time/policy'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { Card } from '../../ui/layout'
import { flagsText, hoursText, percentText } from './hours-words'
import { RecordDownloads, type Span } from './record/record-downloads'

interface EveryoneListProps {
  people: HoursPerson[]
  policy: TimePolicy
  /**
   * Passed unchanged to each row's downloads, so they cover the same period for everybody.
   */
  span: Span
  onOpen(person: string): void
}

/** On phones, a line a person. */
export function EveryoneList({ people, policy, span, onOpen }: EveryoneListProps) {
  return (
    <Card className="md:hidden">
      <ul>
        {people.map(person => (
          <li key={person.id} className="flex items-center gap-2 border-line border-t pr-2 first:border-t-0">
            <button
              type="button"
              onClick={() => onOpen(person.id)}
              className="no-hit flex min-w-0 grow items-center gap-3 py-2.5 pl-4 text-left text-sm"
            >
              <Avatar id={person.id} name={person.name} size={36} />
              <span className="min-w-0 grow">
                <span className="flex items-center gap-2">
                  <span className="truncate font-medium">{person.name}</span>
                  {person.flags > 0 && <Badge tone="warn">{flagsText(person.flags)}</Badge>}
                </span>
                <span className="num block text-compact text-muted">{phoneLine(person, policy)}</span>
              </span>
            </button>
            <RecordDownloads compact personId={person.id} period={span} />
          </li>
        ))}
      </ul>
    </Card>
  )
}

/**
 * Joins the figures with dots and drops the last one when it doesn't apply.
 */
function phoneLine({ totals }: HoursPerson, { off, dayMaxH }: TimePolicy) {
  // Long days are named only while the daily limit is in force, that is, not listed in off. With a
  // limit of 10 and 2 long days the line ends in "2 over 10h"; with none it ends at the absences.
  const isOver = !off.includes('dayMaxH') && totals.longDays > 0
  return [
    hoursText(totals.workedMin),
    `on time ${percentText(totals.punctuality)}`,
    `${totals.absent} absent`,
    isOver && `${totals.longDays} over ${dayMaxH}h`,
  ]
    .filter(Boolean)
    .join(' · ')
}
