/*
 * Draws one notice as a card that opens wherever it is pressed, with room at its end for an action
 * and a way to hide it. The title's button is stretched over the whole card by a pseudo-element,
 * and the column of buttons is positioned so that it lies above that and gets its own presses. The
 * card keeps no state: `open`, `status` and the presence of `onHide` decide what it shows, and the
 * parent does the work behind each press.
 */
import { Check, ChevronRight, PenLine, X } from 'lucide-react'
import { useId } from 'react'
import { firstLine, type ReadNotice } from '../../../model/notices/notice'
import { daysAgoTitle } from '../../core/device-dates'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { noticeDueFact } from '../kit/due-text'
import { NoticeStatusBadge, UrgentPill } from '../kit/notice-badges'
import { NoticeByline } from '../kit/notice-byline'
import { NoticeKindIcon } from '../kit/notice-kind-icon'
import {
  NOTICE_CARD_CLASS,
  NOTICE_CARD_FOCUS_CLASS,
  NOTICE_CARD_LIFT_CLASS,
  NOTICE_CARD_LINK_CLASS,
} from './notice-card-look'

interface NoticeCardProps {
  notice: ReadNotice
  /**
   * True while this very notice is being acknowledged. The lists compare ids for it, so the other
   * cards stay usable.
   */
  busy: boolean
  onOpen(): void
  /** acknowledges it, or leads to where it's signed */
  onAct(): void
  /**
   * HomeNotices passes it and InboxList doesn't. Without it an open notice can only be acted on,
   * and a settled one shows an arrow where Got it would be.
   */
  onHide?(): void
}

/** A notice to its reader, with the one thing it asks. */
export function NoticeCard({ notice, busy, onOpen, onAct, onHide }: NoticeCardProps) {
  const { id, kind, level, title, body, status, open, startsAt } = notice
  // Several cards share a page, so the ids that `aria-describedby` points to need a prefix of
  // their own on each.
  const own = useId()
  // May be empty, and then the line below has no deadline or event in it.
  const due = noticeDueFact(notice)
  // Decides both the icon and the word on the button. Signing leads to another page, so
  // 'Acknowledging…' is kept for the other case.
  const isToSign = status === 'to_sign'
  const Icon = isToSign ? PenLine : Check
  // The stretched button fills its nearest positioned ancestor, which has to be the article:
  // making the div around the title `relative` would shrink the pressable area to that div. The
  // last column has four outcomes: open with `onHide` gives the action and a cross, open without
  // it the action alone, settled with `onHide` gives Got it, and settled without it the arrow.
  return (
    <article
      data-item=""
      className={mergeClasses(
        NOTICE_CARD_CLASS,
        NOTICE_CARD_LIFT_CLASS,
        NOTICE_CARD_FOCUS_CLASS,
        'flex items-center gap-4 p-4 max-sm:flex-wrap max-sm:gap-3',
      )}
    >
      <span className="self-start">
        <NoticeKindIcon kind={kind} size={44} urgent={level === 'urgent'} />
      </span>
      <div className="min-w-0 flex-1 max-sm:basis-52">
        <NoticeByline id={`${own}-by`} notice={notice} more={daysAgoTitle(startsAt)} />
        <button
          type="button"
          data-focus={id}
          aria-describedby={`${own}-by ${own}-status`}
          onClick={onOpen}
          className={mergeClasses(NOTICE_CARD_LINK_CLASS, 'font-semibold text-reading')}
        >
          <OutsideText className="line-clamp-2 sm:line-clamp-1">{title}</OutsideText>
        </button>
        <p data-vexo-outside="" className="line-clamp-2 text-muted text-sm sm:line-clamp-1">
          {firstLine(body)}
        </p>
        <div id={`${own}-status`} className="mt-2 flex flex-wrap items-center gap-2 text-compact text-muted">
          {level === 'urgent' && <UrgentPill />}
          <NoticeStatusBadge s={status} />
          {due && (
            <span
              // the place of an event is written by hand
              data-vexo-outside={notice.eventPlace ? '' : undefined}
              className={mergeClasses('inline-flex items-center gap-1', due.isLate && 'text-warn')}
            >
              <due.icon className="size-3.5 shrink-0" aria-hidden="true" />
              {due.text}
            </span>
          )}
        </div>
      </div>
      <div className="relative flex items-center gap-1 max-sm:w-full">
        {open && (
          <Button disabled={busy} onClick={onAct} className="max-sm:h-10 max-sm:grow">
            <Icon />
            {isToSign ? 'Sign' : busy ? 'Acknowledging…' : 'Acknowledge'}
          </Button>
        )}
        {open && onHide && (
          <Button
            variant="ghost"
            size="icon"
            aria-label="Hide until tomorrow"
            title="Hide until tomorrow"
            onClick={onHide}
          >
            <X />
          </Button>
        )}
        {!open && onHide && (
          <Button variant="outline" onClick={onHide} className="max-sm:h-10 max-sm:grow">
            Got it
          </Button>
        )}
        {!open && !onHide && <ChevronRight className="size-4 text-faint max-sm:hidden" aria-hidden="true" />}
      </div>
    </article>
  )
}
