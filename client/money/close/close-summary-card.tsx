/*
 * Sums up one month on a card and offers the actions that fit its status. A closed month gets the
 * reopen button, and an open or soft-closed one gets the closing buttons, in both cases only for
 * somebody with can.close. The headline and the reason why closing is blocked are worked out from
 * the month on each render. Actions call the server and report by toast or celebration; this card
 * doesn't change the month it was given, and a refused close hands its problems to the parent
 * through onRefused.
 */
import { CircleCheck, Clock, type LucideIcon, TriangleAlert } from 'lucide-react'
import { useId, useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import type { CloseMonth, CloseRunResult } from '../../../model/money/close'
import { plural, pluralWord } from '../../../model/words'
import { celebrate } from '../../core/celebrate'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { ask } from '../../ui/ask'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import { useStep } from '../../ui/form/use-saving'
import { Card } from '../../ui/layout'
import { CloseSteps } from './close-steps'

/**
 * onRefused is also called with an empty list at the start of a close, so the parent must take
 * that as nothing to show.
 */
interface CloseSummaryCardProps {
  month: CloseMonth
  onRefused(problems: CloseRunResult['problems']): void
}

/**
 * Maps the period's status to the key of its translated name. as const keeps the keys as literal
 * types and not plain strings.
 */
const STATUS_KEYS = {
  open: 'close.openStatus',
  soft_closed: 'close.softClosed',
  closed: 'close.closed',
} as const

/** Whether the month can close, and the buttons that do it. */
export function CloseSummaryCard({ month, onRefused }: CloseSummaryCardProps) {
  const { period, can } = month
  const { label, status, starts_on, ends_on, tb_hash, closes_again } = period
  const { icon: Icon, tone, text } = headlineOf(month)
  const isClosed = status === 'closed'
  return (
    <Card className="mb-10 p-5">
      <div className="flex flex-wrap items-start gap-x-6 gap-y-4">
        <div className="flex min-w-0 grow basis-72 items-start gap-3">
          <Icon className={`mt-0.5 size-7 shrink-0 ${tone}`} aria-hidden="true" />
          <div className="min-w-0">
            <h2 className="font-semibold text-lg">{text}</h2>
            <p className="mt-1 flex flex-wrap items-center gap-2 text-muted text-sm">
              {label}
              <Badge tone={isClosed ? 'good' : status === 'open' ? 'neutral' : 'warn'}>
                {translate(STATUS_KEYS[status])}
              </Badge>
              <span className="num text-compact">
                {shortDate(starts_on)} to {shortDate(ends_on)}
              </span>
            </p>
            {closes_again && !isClosed && (
              <p className="mt-1 text-compact text-muted">Closes again on {shortDate(closes_again)}.</p>
            )}
          </div>
        </div>
        {isClosed ? (
          <ReopenButton month={month} />
        ) : (
          can.close && <Buttons month={month} onRefused={onRefused} />
        )}
      </div>
      <CloseSteps month={month} />
      {month.late && (
        <p className="mt-4 text-sm">
          {plural(month.late.count, 'entry', 'entries')} for this month{' '}
          {pluralWord(month.late.count, 'waits', 'wait')} for approval. Approved, they go into{' '}
          {month.late.into}.
        </p>
      )}
      {tb_hash && (
        <p className="mt-4 break-all text-compact text-muted">
          {translate('close.fingerprint')} <code className="text-2xs">{tb_hash}</code>
        </p>
      )}
      {!isClosed && can.close && (
        <p className="mt-4 text-compact text-muted">{translate('close.soft.hint')}</p>
      )}
    </Card>
  )
}

/**
 * The order of the cases matters. Soft-closed comes before the other readiness cases, so a
 * soft-closed month that is ready still says that it is soft closed. If it is not_ready, it falls
 * through to the warning at the end, since the open work matters more.
 */
function headlineOf({ readiness, period, blockers, items }: CloseMonth): {
  icon: LucideIcon
  tone: string
  text: string
} {
  const { label, status } = period
  if (readiness === 'closed')
    return { icon: CircleCheck, tone: 'text-good', text: translate('close.done', { month: label }) }
  if (status === 'soft_closed' && readiness !== 'not_ready')
    return { icon: Clock, tone: 'text-warn', text: translate('close.softDone', { month: label }) }
  if (readiness === 'ready') return { icon: CircleCheck, tone: 'text-good', text: translate('close.ready') }
  if (readiness === 'ready_in_setup')
    return { icon: Clock, tone: 'text-info', text: translate('close.readySetup') }
  if (readiness === 'month_running')
    return { icon: Clock, tone: 'text-muted', text: translate('close.running') }
  // The number is the count of blockers, or of the listed items if there are none: 0 blockers and
  // 2 items give 2.
  return {
    icon: TriangleAlert,
    tone: 'text-warn',
    text: translate('close.notReady', { n: blockers || items.length }),
  }
}

/** What keeps the month from closing, whoever presses. */
function obstacleOf({ in_setup, earlier, readiness, period, blockers }: CloseMonth) {
  // Only the first obstacle is named, from the most basic to the most detailed: setup, an earlier
  // month, a month still running, then things to do. An empty text means that nothing is in the
  // way, and it is what enables the full close button.
  if (in_setup) return translate('close.setup')
  if (earlier) return translate('close.earlier', { month: earlier.label })
  if (readiness === 'month_running')
    return `It can close once it is over, after ${shortDate(period.ends_on)}.`
  return blockers ? `${plural(blockers, 'thing')} to do first: see Do these first below.` : ''
}

/**
 * The two closes have different conditions. Setup, an earlier month or a running month stop both,
 * but blockers stop just the full one: with 2 blockers in a month that is over, the soft close can
 * still be pressed.
 */
function Buttons({ month, onRefused }: CloseSummaryCardProps) {
  const { period, in_setup, earlier, readiness } = month
  const { id, label, status } = period
  // busy is compared with the name given to step, 'soft' or 'full', to pick the busy label. While
  // it is set, all the buttons here are disabled, so two actions can't be started side by side.
  const { busy, step } = useStep()
  const why = useId()
  const obstacle = obstacleOf(month)
  // Runs either kind of close. The mode is both the name of the step and the argument for the
  // server.
  const close = (mode: 'full' | 'soft') =>
    step(mode, async () => {
      // Clears what an earlier try found, so old problems don't stay on the page while the new try
      // runs.
      onRefused([])
      const { ok, problems } = await rpc('acc.close.run', id, mode)
      // A refusal comes back as a normal answer with ok false, not as an error, so it has to be
      // handled before the success messages.
      if (!ok) return onRefused(problems)
      // A soft close ends here with a toast. The celebration below is for the full close, as its
      // text says that the books are locked.
      if (mode === 'soft') return void toast.success(translate('close.softDone', { month: label }))
      celebrate({
        title: translate('close.done', { month: label }),
        sub: "Every check passed. The month's books are locked.",
        page: 'money.close',
      })
    })
  // Asks first if an item with the key 'salaries' is still on the list, and a no ends it before
  // anything is sent. The soft close skips this question.
  const closeBooks = async () => {
    if (month.items.some(({ key }) => key === 'salaries') && !(await ask(withoutSalaries(label)))) return
    close('full')
  }
  // The question comes before step, so the buttons don't count as busy while somebody is still
  // deciding.
  const unlock = async () => {
    const isSure = await ask({
      title: `Unlock ${label} for staff?`,
      body: 'Bookkeepers can record and change entries in the month again. Nothing in the books changes. Soft close it again whenever you are ready.',
      confirm: 'Unlock',
    })
    if (!isSure) return
    await step('unlock', async () => {
      await rpc('acc.period.unsoftClose', id)
      toast.success(`${label} is open for staff again.`)
    })
  }
  return (
    <div data-tour="close-run" className="grid gap-2 sm:justify-items-end">
      <div className="flex flex-wrap gap-2">
        {status === 'open' ? (
          <Button
            variant="outline"
            aria-describedby={why}
            disabled={Boolean(busy || in_setup || earlier || readiness === 'month_running')}
            onClick={() => close('soft')}
          >
            {busy === 'soft' ? 'Locking…' : translate('close.soft')}
          </Button>
        ) : (
          <Button variant="outline" disabled={Boolean(busy)} onClick={unlock}>
            Unlock for staff
          </Button>
        )}
        <Button haptic aria-describedby={why} disabled={Boolean(busy || obstacle)} onClick={closeBooks}>
          {busy === 'full' ? 'Closing…' : translate('close.run', { month: label })}
        </Button>
      </div>
      <p id={why} className="max-w-[44ch] text-compact text-muted sm:text-right">
        {obstacle}
      </p>
    </div>
  )
}

/**
 * Takes the month's label and gives the texts for ask. The body tells what follows from going on,
 * because salaries approved later don't reach the closed month by themselves.
 */
const withoutSalaries = (label: string) => ({
  title: `Close ${label} without its salaries?`,
  body: 'They aren’t approved yet. Approved later, they stay out of the books until the month is opened again.',
  confirm: 'Close without them',
})

/**
 * can.reopen_alone decides the label, the server call and the closing message together, and these
 * must agree: with it the month is reopened directly, without it a request is sent that a second
 * person approves.
 */
function ReopenButton({ month: { period, can } }: { month: CloseMonth }) {
  const [open, setOpen] = useState(false)
  const close = () => setOpen(false)
  // Stands after useState because hooks have to run in the same order on every render.
  if (!can.close) return null
  const label = can.reopen_alone
    ? translate('close.reopen', { month: period.label })
    : translate('close.reopenAsk')
  return (
    <>
      <Button variant="outline" onClick={() => setOpen(true)}>
        {label}
      </Button>
      <FormModal open={open} onClose={close} title={label} desc={translate('close.reopenHint')}>
        <ReasonForm
          question={translate('close.reopenWhy')}
          label={label}
          busyLabel="Sending…"
          maxLength={500}
          run={reason =>
            rpc(can.reopen_alone ? 'acc.period.reopen' : 'acc.period.reopenRequest', period.id, reason)
          }
          onDone={() =>
            toast.success(
              can.reopen_alone
                ? `${period.label} is open again.`
                : 'Asked. Somebody else with Finance approves it in Approvals.',
            )
          }
          onClose={close}
        />
      </FormModal>
    </>
  )
}
