/*
 * Puts a single step in front of the joiner with a line on its urgency, a note and a button that
 * passes it to `onOpen`. Without a step it falls back to a card that says why: the plan is over,
 * something is being reviewed, or later steps aren't open yet. Both cards share `Frame`, so they
 * keep the same place and look.
 */
import {
  ArrowRight,
  CircleCheck,
  GraduationCap,
  type LucideIcon,
  PartyPopper,
  Play,
  Repeat,
} from 'lucide-react'
import type { ReactNode } from 'react'
import { todayBd } from '../../../model/dates'
import { type OnboardingPlan, type PlanStep, timesLogged } from '../../../model/journeys/plan'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { dayWord } from '../day-words'
import { isCounted, isJoiners, reviewerName, sentBackNote, stepActionLabel } from '../steps/plan-steps'

interface NextStepCardProps {
  plan: OnboardingPlan
  /**
   * Undefined when there is nothing the joiner can do now.
   */
  step: PlanStep | undefined
  onOpen(step: PlanStep): void
}

/** The one thing to do now. */
export function NextStepCard({ plan, step, onOpen }: NextStepCardProps) {
  if (!step) return <NothingNext plan={plan} />
  const { text, isUrgent } = urgencyOf(step)
  // The note on a step sent back wins over the count, as it says what to fix. A counted step with
  // 2 of 5 done otherwise reads "2 of 5 logged".
  const note =
    sentBackNote(step) ?? (isCounted(step) ? `${timesLogged(step)} of ${step.count} logged` : undefined)
  return (
    <Frame icon={step.courseId ? GraduationCap : isCounted(step) ? Repeat : Play}>
      <div className="min-w-0 grow basis-60">
        <p className={mergeClasses('font-medium text-compact text-muted', isUrgent && 'text-warn')}>{text}</p>
        <h2 data-vexo-outside="" className="font-semibold text-lg">
          {step.title}
        </h2>
        {note && (
          <p data-vexo-outside="" className="line-clamp-2 text-muted text-sm">
            {note}
          </p>
        )}
      </div>
      <Button className="max-sm:w-full" onClick={() => onOpen(step)}>
        {stepActionLabel(step)} <ArrowRight aria-hidden="true" />
      </Button>
    </Frame>
  )
}

/**
 * Gives the line above the title. Sent back beats late, and late beats due today, so an overdue
 * step that was sent back reads "Fix this", still with its date.
 */
function urgencyOf({ status, late, due }: PlanStep) {
  const today = todayBd()
  // Days are year-first strings, so comparing them as text follows the calendar. An empty `due`
  // sorts before any date and would count as late, hence the test. On 2026-01-02, a step due on
  // 2026-01-01 reads "Late · due yesterday".
  const isLate = late || (due !== '' && due < today)
  const isSentBack = status === 'Sent back'
  const kicker = isSentBack ? 'Fix this' : isLate ? 'Late' : due === today ? 'Due today' : 'Up next'
  return {
    text: due && due !== today ? `${kicker} · due ${dayWord(due)}` : kicker,
    isUrgent: isSentBack || isLate,
  }
}

function NothingNext({ plan }: { plan: OnboardingPlan }) {
  // Splits off the first of the joiner's own steps under review. `more` holds the rest, so the
  // total is its length plus one. With three waiting, the text says "3 steps are with" and names
  // the first one's reviewer.
  const [waiting, ...more] = plan.tasks.filter(step => isJoiners(step) && step.status === 'Pending review')
  // Checked before the waiting steps, so a finished plan gets the welcome even if a review is
  // still pending.
  const isOver = plan.status === 'Done'
  const title = isOver
    ? 'All done. Welcome to the team.'
    : waiting
      ? 'Nothing to do right now'
      : 'All caught up'
  return (
    <Frame icon={isOver ? PartyPopper : CircleCheck}>
      <div>
        <h2 className="font-semibold text-lg">{title}</h2>
        {!isOver && (
          <p className="text-muted text-sm">
            {waiting
              ? `${plural(more.length + 1, 'step')} ${more.length ? 'are' : 'is'} with ${reviewerName(plan, waiting)}.`
              : 'Your next steps open on their dates.'}
          </p>
        )}
      </div>
    </Frame>
  )
}

/**
 * Takes the icon as a component, renamed with a capital so that JSX can render it.
 */
const Frame = ({ icon: Icon, children }: { icon: LucideIcon; children: ReactNode }) => (
  <Card tour="home-next" className="flex flex-wrap items-center gap-4 p-4 md:p-5">
    <span className="grid size-11 shrink-0 place-items-center rounded-lg bg-violet-soft text-violet-ink max-sm:hidden">
      <Icon aria-hidden="true" className="size-5" />
    </span>
    {children}
  </Card>
)
