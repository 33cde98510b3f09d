/*
 * Draws today's emails as a bar against the daily limit, with a mark at the pause point and a
 * small column for each recent day. The bar, the mark and the columns share one scale, so a full
 * bar and a full column both mean that the limit was reached. The link to the limits appears only
 * when the caller passes a handler.
 */
import type { MailMeter } from '../../../model/operator/methods'
import { LinkButton } from '../../ui/form/link-button'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { opsDay } from '../formats'

/** Today's emails against what the mail plan sends. */
export function EmailMeter({ mail, onLimits }: { mail: MailMeter; onLimits?: () => void }) {
  // A pauseAt of 0 means sign-ups never pause: the mark is left out and the text below the bar
  // changes.
  const { sent, limit, failed, paused, pauseAt, days } = mail
  // Percent of the limit, cut at 100 so that nothing grows out of its track: with a limit of 150,
  // 45 gives 30 and 200 gives 100. Earlier days are measured against today's limit too, and their
  // columns get at least 6 so that a day without mail still shows.
  const share = (count: number) => Math.min(100, (count / limit) * 100)
  // The order matters, as a reached limit outranks a pause. With a limit of 100 and no pause, 59
  // is violet, 60 warns and 100 is bad; a pause warns at any lower count.
  const color = sent >= limit ? 'bg-bad' : paused || sent >= limit * 0.6 ? 'bg-warn' : 'bg-violet'
  return (
    <Card className="p-4">
      <div className="mb-3 flex flex-wrap justify-between gap-x-4 text-sm">
        <p className="font-medium">
          Emails today <span className="font-normal text-muted">· {`${sent} of ${limit}`}</span>
        </p>
        <p className="text-compact text-muted">
          {failed > 0 && <span className="text-bad">{failed} failed · </span>}
          Resets at midnight UTC
          {onLimits && (
            <>
              {' · '}
              <LinkButton onClick={onLimits}>Limits</LinkButton>
            </>
          )}
        </p>
      </div>
      <div className="relative h-2 rounded-full bg-surface">
        <div
          className={mergeClasses('h-full rounded-full transition-[width] duration-700', color)}
          style={{ width: `${share(sent)}%` }}
        />
        {pauseAt > 0 && (
          <span
            title={`New sign-ups pause at ${pauseAt}`}
            className="absolute -top-1 h-4 w-0.5 bg-foreground/60"
            style={{ left: `${share(pauseAt)}%` }}
          />
        )}
      </div>
      <p className="mt-3 text-compact text-muted">
        Sign-in codes, invites, welcomes and reminders all count.{' '}
        {pauseAt > 0
          ? `New sign-ups pause at ${pauseAt}, so codes for existing teams keep arriving.`
          : 'New sign-ups never pause.'}
      </p>
      {days.length > 1 && (
        <div role="img" aria-label="Emails per day, last 14 days" className="mt-4 flex h-10 items-end gap-1">
          {days.map(one => (
            <span
              key={one.day}
              title={`${opsDay(one.day)}: ${one.sent} sent${one.failed > 0 ? `, ${one.failed} failed` : ''}`}
              className={mergeClasses('grow rounded-xs', one.sent >= limit ? 'bg-bad/70' : 'bg-violet/45')}
              style={{ height: `${Math.max(6, share(one.sent))}%` }}
            />
          ))}
        </div>
      )}
    </Card>
  )
}
