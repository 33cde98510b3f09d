/*
 * Lists the facts that go with a notice as rows, each with an icon and, for an event or a file, a
 * button. Event and holiday rows need both the matching kind and a filled date, while the due row
 * comes ready-made from the caller. An event is turned into a calendar file in the browser, but an
 * attached file is fetched from the service when its button is pressed.
 */
import { FileText, type LucideIcon, MapPin } from 'lucide-react'
import type { ReactNode } from 'react'
import type { Notice } from '../../../model/notices/notice'
import { ownDateTime, ownDay } from '../../core/device-dates'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { OutsideText } from '../../ui/outside-text'
import { downloadNoticeIcs } from './event-file'
import { KIND_LOOKS } from './notice-kinds'

/** What goes with a notice: when and where, a day off, by when to answer, its file. */
export function NoticeFacts({ notice, due }: { notice: Notice; due?: ReactNode }) {
  const { id, kind, eventAt, eventPlace, holidayDay, file } = notice
  // Must stay above the early return, since React needs the same hooks to run on each render.
  const { busy, step } = useStep()
  // Either false, an empty string or the moment itself; React draws nothing for the first two. A
  // date on a notice of another kind is passed over.
  const isEvent = kind === 'event' && eventAt
  const isHoliday = kind === 'holiday' && holidayDay
  // Without this an empty bordered list would show. An element passed as due counts as filled even
  // if it renders nothing, so callers should leave due out when there is nothing to say.
  if (!isEvent && !isHoliday && !due && !file) return null
  return (
    <ul className="divide-y divide-line rounded-lg border border-line text-sm">
      {isEvent && (
        <FactRow
          icon={KIND_LOOKS.event.icon}
          action={
            <Button variant="outline" size="sm" onClick={() => downloadNoticeIcs(notice)}>
              Add to calendar
            </Button>
          }
        >
          <b className="font-medium">{ownDateTime(eventAt)}</b>
          {eventPlace && (
            <span className="flex items-center gap-1 text-muted">
              <MapPin className="size-3.5 shrink-0" aria-hidden="true" />{' '}
              <OutsideText>{eventPlace}</OutsideText>
            </span>
          )}
        </FactRow>
      )}
      {isHoliday && (
        <FactRow icon={KIND_LOOKS.holiday.icon}>
          Day off on <b className="font-medium">{ownDay(holidayDay)}</b>
        </FactRow>
      )}
      {due && <FactRow icon={KIND_LOOKS.reminder.icon}>{due}</FactRow>}
      {file && (
        <FactRow
          icon={FileText}
          action={
            <Button
              variant="outline"
              size="sm"
              disabled={Boolean(busy)}
              onClick={() => step('open', async () => openFileData(await rpc('notices.file', id)))}
            >
              Open
            </Button>
          }
        >
          <span className="block truncate">{file}</span>
        </FactRow>
      )}
    </ul>
  )
}

/**
 * The middle part may shrink below the width of its content, which lets a long file name be cut
 * off without pushing the button out of the row.
 */
const FactRow = ({
  icon: Icon,
  action,
  children,
}: {
  icon: LucideIcon
  action?: ReactNode
  children: ReactNode
}) => (
  <li className="flex min-h-12 items-center gap-3 px-3 py-2">
    <Icon className="size-4 shrink-0 text-muted" aria-hidden="true" />
    <div className="min-w-0 grow">{children}</div>
    {action}
  </li>
)
