/*
 * Shows a person's grade entries as a foldable timeline, with the removed ones after them. The
 * parent holds the open state and handles removal; this code only reports the toggle and the
 * chosen entry. Each entry is wrapped in a timeline item whose dot tells whether it is to come, in
 * force or past. One shared test decides both the warning dot and the "Upcoming" badge, so the two
 * can't disagree.
 */
import { ChevronDown, FileText, History } from 'lucide-react'
import type { ReactNode } from 'react'
import { dayOfMoment, shortDate } from '../../../model/dates'
import type { GradeEntry, PersonGrade, RemovedGradeEntry } from '../../../model/grades/person-grade'
import { useApp } from '../../core/app-context'
import { Badge } from '../../ui/badge'
import { LinkButton } from '../../ui/form/link-button'
import { MetaLine } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { gradeTaka } from '../parts/amounts'

interface GradeHistoryProps {
  grade: PersonGrade
  open: boolean
  onToggle(): void
  /**
   * Receives the entry and removes nothing here. The link that calls it is drawn only for those
   * who can edit.
   */
  onRemove(entry: GradeEntry): void
}

/** Every change with its day and reason, the newest on top; what was removed stays below, struck through. */
export function GradeHistory({ grade, open, onToggle, onRemove }: GradeHistoryProps) {
  const { person, history, removed, can } = grade
  // Both lists have to be empty for the section to vanish. Somebody whose only entry was removed
  // still gets it, with a count of 0, because the number beside the heading leaves removed entries
  // out.
  if (!history.length && !removed.length) return null
  // Relies on the history being newest first, so the first entry that isn't upcoming is the one in
  // force. With June upcoming, then March and January, March gets the dark dot and January the
  // pale one. If all are upcoming this is undefined and no entry matches it.
  const inForce = history.find(({ upcoming }) => !upcoming)
  return (
    <div className="mt-2 border-line border-t pt-1">
      <button
        type="button"
        aria-expanded={open}
        onClick={onToggle}
        className="hit flex w-full items-center gap-2 py-2 text-sm"
      >
        <History aria-hidden="true" className="size-4 text-faint" />
        Grade history
        <span className="num text-faint">{history.length}</span>
        <ChevronDown
          aria-hidden="true"
          className={mergeClasses('ml-auto size-4 text-faint transition-transform', open && 'rotate-180')}
        />
      </button>
      {open && (
        <ol className="mt-1 grid gap-4 pb-2">
          {history.map((entry, at) => (
            <Moment
              key={entry.id}
              dot={
                isToCome(entry) ? 'bg-(--st-warn)' : entry === inForce ? 'bg-foreground' : 'bg-line-strong'
              }
              isLast={at === history.length - 1}
            >
              <Entry
                entry={entry}
                person={person.id}
                onRemove={can.edit ? () => onRemove(entry) : undefined}
              />
            </Moment>
          ))}
          {removed.map(entry => (
            <Moment key={entry.id} dot="border border-line-strong" isLast>
              <RemovedEntry entry={entry} />
            </Moment>
          ))}
        </ol>
      )}
    </div>
  )
}

/** An increment brings nothing but its pay. */
const isToCome = ({ upcoming, isReplaced, reason }: GradeEntry) =>
  upcoming && !(isReplaced && reason === 'increment')

/**
 * The line has to bridge the gap between list items, so its length is tied to the list's gap-4. In
 * Tailwind's default spacing the dot ends at 14px and the line starts at 16px; it runs 20px past
 * the item, while the next dot begins 22px past it, which leaves 2px free at both ends. Removed
 * entries are each passed as last, so no line joins them.
 */
const Moment = ({ dot, isLast, children }: { dot: string; isLast: boolean; children: ReactNode }) => (
  <li className="relative pl-5">
    <span aria-hidden="true" className={mergeClasses('absolute top-1.5 left-0 size-2 rounded-full', dot)} />
    {!isLast && <span aria-hidden="true" className="absolute top-4 -bottom-5 left-[3.5px] w-px bg-line" />}
    {children}
  </li>
)

/**
 * Gross and basic are tested against null, so an amount of 0 is still printed. A replaced entry
 * keeps its own figures and gets a remark that other pay was set since. The letter link opens the
 * person's job changes folder, not the single letter, and any reason but a promotion is worded as
 * an increment. Without onRemove the link is left out; with it, hidden text adds the level and day
 * so that screen readers can tell the links apart.
 */
function Entry({ entry, person, onRemove }: { entry: GradeEntry; person: string; onRemove?: () => void }) {
  const { go } = useApp()
  const { level, title, reason, reasonLabel, effective, gross, basic, by, note, letter, isReplaced } = entry
  return (
    <div className="flex items-start gap-3">
      <div className="min-w-0 grow">
        <p className="text-sm">
          <b className="font-semibold">{level}</b> {title} <span className="text-muted">{reasonLabel}</span>
          {isToCome(entry) && (
            <Badge tone="warn" className="ml-2">
              Upcoming
            </Badge>
          )}
        </p>
        <MetaLine
          items={[
            shortDate(effective),
            gross !== null && `${gradeTaka(gross)} gross`,
            basic !== null && `${gradeTaka(basic)} basic`,
            isReplaced && 'Other pay was set since',
            by && `By ${by}`,
          ]}
        />
        {note && <p className="mt-0.5 text-compact">{note}</p>}
        {letter && (
          <LinkButton quiet onClick={() => go('people.records', { id: person, folder: 'job_changes' })}>
            <FileText aria-hidden="true" className="mr-1 inline size-3.5" />
            {reason === 'promotion' ? 'Promotion letter' : 'Increment letter'} in Records
          </LinkButton>
        )}
      </div>
      {onRemove && (
        <LinkButton quiet onClick={onRemove}>
          Remove…
          <span className="sr-only">
            {' '}
            {level} from {shortDate(effective)}
          </span>
        </LinkButton>
      )}
    </div>
  )
}

/**
 * The entry's pay and note are left out; who removed it, when and why take their place. The time
 * of removal is a moment, unlike the effective day, so it is turned into a day before it is
 * formatted.
 */
const RemovedEntry = ({ entry }: { entry: RemovedGradeEntry }) => (
  <div className="text-muted">
    <p className="text-sm">
      <s>
        {entry.level} {entry.title} {entry.reasonLabel}
      </s>
      <Badge className="ml-2">Removed</Badge>
    </p>
    <MetaLine
      items={[
        shortDate(entry.effective),
        `Removed ${entry.removed.by && `by ${entry.removed.by}, `}${shortDate(dayOfMoment(entry.removed.at))}`,
      ]}
    />
    <p className="mt-0.5 text-compact">{entry.removed.why}</p>
  </div>
)
