/*
 * Draws one call or message as a line with its icon, person, facts and badge, and unfolds what was
 * said in it. The parent holds whether it is open; the row only asks for a toggle. AttemptLine is
 * shared by the plain and the clickable form, so both look the same, and AttemptDetails is drawn
 * just for attempts that have something to tell.
 */
import { ChevronDown } from 'lucide-react'
import { useId } from 'react'
import type { OutreachAttempt } from '../../../model/outreach/methods'
import { Badge } from '../../ui/badge'
import { MetaLine } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { Collapse } from '../../ui/motion'
import { OutsideText } from '../../ui/outside-text'
import { ScrollRegion } from '../../ui/scroll-region'
import { attemptBadge, attemptTime, humanizeCode } from '../attempt-words'
import { CHANNEL_ICONS, CHANNEL_LABELS } from '../vias'

interface OutreachAttemptRowProps {
  attempt: OutreachAttempt
  isOpen: boolean
  onToggle(): void
}

/** One call or message; what was said in it opens below. */
export function OutreachAttemptRow({ attempt, isOpen, onToggle }: OutreachAttemptRowProps) {
  const { summary, transcript, error } = attempt
  // Ties the button to its details for screen readers. The id sits on a wrapper outside Collapse,
  // so the element it points to is there while closed too.
  const details = useId()
  const look = 'no-hit flex w-full items-center gap-3 px-4 py-3 text-left'
  // Without a summary, transcript or error there is nothing to unfold, so the row is a plain block
  // that can't be focused or clicked.
  if (!summary && !transcript.length && !error)
    return (
      <div className={look}>
        <AttemptLine attempt={attempt} />
      </div>
    )
  return (
    <>
      <button
        type="button"
        aria-expanded={isOpen}
        aria-controls={details}
        onClick={onToggle}
        className={mergeClasses(look, 'transition-colors hover:bg-hover')}
      >
        <AttemptLine attempt={attempt} />
        <ChevronDown
          aria-hidden="true"
          className={mergeClasses('size-4 shrink-0 text-faint transition-transform', isOpen && 'rotate-180')}
        />
      </button>
      <div id={details}>
        <Collapse open={isOpen}>
          <AttemptDetails attempt={attempt} />
        </Collapse>
      </div>
    </>
  )
}

/**
 * Minutes are rounded but never fall below 1: 20 seconds gives "1 min", 100 seconds gives "2 min",
 * and a duration of 0 gives no time at all. A test shows "Test" in place of both the person and
 * the plan.
 */
function AttemptLine({ attempt }: Pick<OutreachAttemptRowProps, 'attempt'>) {
  const { channel, status, test, name, outcome, at, plan, to_addr, duration_s } = attempt
  const Icon = CHANNEL_ICONS[channel]
  const badge = attemptBadge(status, channel)
  // Shown only where it adds something: an outcome of no_answer becomes "No answer", which equals
  // the badge of that status and is left out.
  const cameOfIt = humanizeCode(outcome)
  return (
    <>
      <Icon role="img" aria-label={CHANNEL_LABELS[channel]} className="size-4 shrink-0 text-muted" />
      <span className="min-w-0 grow">
        <span className="block truncate font-medium text-sm">
          {test ? 'Test' : <OutsideText>{name || 'Unknown person'}</OutsideText>}
          {cameOfIt && cameOfIt !== badge.text && <span className="font-normal"> · {cameOfIt}</span>}
        </span>
        <MetaLine
          className="mt-0.5"
          items={[
            attemptTime(at),
            test ? 'Test' : plan,
            to_addr,
            duration_s > 0 && `${Math.max(1, Math.round(duration_s / 60))} min`,
          ]}
        />
      </span>
      <Badge tone={badge.tone}>{badge.text}</Badge>
    </>
  )
}

/**
 * Either role counts as our side; a line with any other role is shown as "Them:".
 */
const FROM_AGENT = ['agent', 'assistant']

/**
 * Each part appears only if it has content. Transcript lines have no id of their own here, so
 * their place in the talk serves as the key.
 */
const AttemptDetails = ({
  attempt: { summary, transcript, error },
}: Pick<OutreachAttemptRowProps, 'attempt'>) => (
  <div className="grid gap-3 px-4 pt-1 pb-4 text-sm sm:pl-11">
    {error && <p className="text-bad">{error}</p>}
    {summary && (
      <p>
        <b className="font-semibold">Summary:</b> <OutsideText>{summary}</OutsideText>
      </p>
    )}
    {transcript.length > 0 && (
      <ScrollRegion aria-label="What was said" className="max-h-[300px]">
        <ol className="list-inside list-decimal space-y-1.5 marker:text-faint">
          {transcript.map(({ role, text }, place) => (
            <li key={place}>
              <b className="font-semibold">{FROM_AGENT.includes(role) ? 'Agent:' : 'Them:'}</b>{' '}
              <OutsideText>{text}</OutsideText>
            </li>
          ))}
        </ol>
      </ScrollRegion>
    )}
  </div>
)
