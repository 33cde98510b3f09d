/*
 * Lists the people who break the attendance policy, a row each with all their flags, in the order
 * the report gives them. Long lists fold, and the header badge counts from the report's flagged
 * totals, since the list itself may hold fewer people. A row opens the person, and a warn button
 * lies over it where warning is allowed. With nobody listed, an all-clear note takes the list's
 * place.
 */
import { CircleCheck } from 'lucide-react'
import type { HoursFlag, HoursReport } from '../../../model/time/hours'
import { plural } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { ChartCard } from '../../ui/charts/chart-card'
import { mergeClasses } from '../../ui/merge-classes'
import { useFoldedList } from '../../ui/use-folded-list'
import { WarnButton } from '../warnings/warn-button'

const MOST_SHOWN = 6

/** Who is over the company's policy, the worst first. */
export function FlaggedPeople({ report, onOpen }: { report: HoursReport; onOpen(person: string): void }) {
  // Each entry of people is itself an array, holding the flags of one person.
  const { flags: people, flagged, canWarn } = report
  // With 50 people listed of 80 flagged the link reads 'Show the first 50 people'; with 9 of 9 it
  // reads 'Show all 9 people'.
  const isWhole = people.length === flagged.people
  const { shown, link } = useFoldedList(
    people,
    MOST_SHOWN,
    `Show ${isWhole ? 'all' : 'the first'} ${people.length} people`,
  )
  // The id is what the 'Needs attention' tile of HoursFigures jumps to, so the two have to change
  // together.
  return (
    <div id="att-attention" className="scroll-mt-20">
      <ChartCard
        className="h-full"
        title="Needs attention"
        desc={
          people.length
            ? "Against your company's attendance policy, worst first."
            : 'Nobody is over the policy in this period.'
        }
        actions={
          people.length > 0 && (
            <span title={plural(flagged.flags, 'flag')}>
              <Badge tone="warn">{plural(flagged.people, 'person', 'people')}</Badge>
            </span>
          )
        }
      >
        {people.length ? (
          <ul className="-mx-2">
            {shown.map(own => (
              <FlagPersonRow key={own[0]?.personId} flags={own} canWarn={canWarn} onOpen={onOpen} />
            ))}
          </ul>
        ) : (
          <AllClear />
        )}
        {link && <p className="mt-2 text-sm">{link}</p>}
      </ChartCard>
    </div>
  )
}

interface FlagPersonRowProps {
  /** all of one person's */
  flags: HoursFlag[]
  canWarn: boolean
  onOpen(person: string): void
}

function FlagPersonRow({ flags, canWarn, onOpen }: FlagPersonRowProps) {
  // The first flag speaks for the person: it gives the id and name, and it is the one handed to
  // the warn button.
  const [flag] = flags
  if (!flag) return null
  const { personId, name } = flag
  // Both the report and this first flag have to allow a warning. The result also pads the name
  // line, to keep it clear of the button laid over the corner.
  const mayWarn = canWarn && flag.canWarn
  // One serious flag among several is enough to mark the whole person as well over the limit.
  const isSerious = flags.some(({ level }) => level === 'serious')
  // The warn button is a sibling of the row's button, since HTML doesn't allow a button inside
  // another; a press on it therefore doesn't open the person as well.
  return (
    <li className="relative">
      <button
        type="button"
        onClick={() => onOpen(personId)}
        className="no-hit flex w-full gap-3 rounded-md px-2 py-2.5 text-left text-sm transition-colors hover:bg-hover"
      >
        <Avatar id={personId} name={name} size={32} />
        <span className="min-w-0 grow">
          <span className={mergeClasses('flex flex-wrap items-center gap-x-2 gap-y-1', mayWarn && 'pr-32')}>
            <span className="font-medium">{name}</span>
            <Badge tone={isSerious ? 'bad' : 'warn'}>{levelWords(isSerious)}</Badge>
          </span>
          <span className="num mt-1 grid gap-0.5 text-compact text-muted">
            {flags.map(({ key, text }) => (
              <span key={key}>{text}</span>
            ))}
          </span>
        </span>
      </button>
      {mayWarn && (
        <span className="absolute top-1 right-2">
          <WarnButton person={{ id: personId, name }} flag={flag} />
        </span>
      )}
    </li>
  )
}

export const levelWords = (isSerious: boolean) => (isSerious ? 'Well over the limit' : 'Over the limit')

const AllClear = () => (
  <div className="grid justify-items-center gap-2 py-8 text-center text-sm">
    <CircleCheck aria-hidden="true" className="size-6 text-good" />
    <p className="font-medium">All clear</p>
    <p className="max-w-72 text-compact text-muted">
      Late arrivals, early leaves, missed check-outs, absences and weekly hours are all within the policy.
    </p>
  </div>
)
