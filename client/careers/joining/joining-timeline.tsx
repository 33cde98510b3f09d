/*
 * Turns the state of a joining into rows that are done, now or later: the steps to fill in, the
 * company's approval, and being in. rowsOf works out where each row stands, and JoiningTimeline
 * draws it with the look that LOOKS has for it.
 */
import { Check } from 'lucide-react'
import type { JoiningState } from '../../../model/careers/candidate'
import { joinSteps } from '../../../model/people/join-steps'
import { formatDhakaTime } from '../frame/site-times'

interface JoiningTimelineProps {
  company: string
  joining: JoiningState
}

/**
 * Titles are the keys, so they have to differ. The circles are hidden from screen readers, which
 * get "(done)" or "(now)" after the title instead.
 */
export const JoiningTimeline = ({ company, joining }: JoiningTimelineProps) => (
  <ol aria-label="Joining, step by step" className="my-6">
    {rowsOf(company, joining).map(({ title, line, stands }) => (
      <li key={title} className="group relative flex gap-3.5 pb-4 last:pb-0">
        <span
          aria-hidden="true"
          className="absolute top-6 bottom-0 left-[10px] w-px bg-line-strong group-last:hidden"
        />
        <span aria-hidden="true" className={`${MARK} ${LOOKS[stands]}`}>
          {stands === 'done' && <Check className="size-3.5" />}
          {stands === 'now' && <span className="size-2 rounded-full bg-violet" />}
        </span>
        <span className="min-w-0 text-sm leading-[21px]">
          <span
            className={stands === 'now' ? 'font-semibold' : stands === 'later' ? 'text-muted' : undefined}
          >
            {title}
          </span>
          {stands !== 'later' && <span className="sr-only"> ({stands})</span>}
          {line && stands !== 'done' && <span className="block text-compact text-muted">{line}</span>}
        </span>
      </li>
    ))}
  </ol>
)

const MARK = 'grid size-[21px] shrink-0 place-items-center rounded-full'
/**
 * The keys are also the values that stands may take, so a new one needs its look here first.
 */
const LOOKS = {
  done: 'bg-violet text-on-violet',
  now: 'border-2 border-violet',
  later: 'border border-line-strong border-dashed',
}

interface TimelineRow {
  title: string
  /**
   * Not drawn once the row is done.
   */
  line?: string
  stands: keyof typeof LOOKS
}

/**
 * With step 2, the rows at 0 and 1 are done, the one at 2 is now and the rest are later. Once sent
 * or done, all of these rows are done whatever step says. The last row goes no further than now,
 * as opening the app is still ahead of them.
 */
function rowsOf(company: string, { status, step, contract, sentAt }: JoiningState): TimelineRow[] {
  const isSent = status === 'sent' || status === 'done'
  return [
    ...joinSteps(contract).map(({ title }, at) => ({
      title,
      stands: isSent || at < step ? ('done' as const) : at === step ? ('now' as const) : ('later' as const),
    })),
    {
      title: `Approval by ${company}`,
      line:
        status === 'sent'
          ? `${sentAt && `Sent ${formatDhakaTime(sentAt.slice(0, 19))}. `}Usually within a day.`
          : 'Their owner or People admin checks everything.',
      stands: status === 'done' ? 'done' : status === 'sent' ? 'now' : 'later',
    },
    {
      title: "You're in",
      line: 'One email with your first steps and courses, then sign in to VexoKX.',
      stands: status === 'done' ? 'now' : 'later',
    },
  ]
}
