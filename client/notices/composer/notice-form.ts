/*
 * Holds the state of a notice while it is being written and turns it into what is sent. blankForm
 * and noticeFormFrom make a form, problemIn tells what still stops it, and saveOf converts it. The
 * form keeps clock strings for Dhaka, while NoticeSave gets ISO moments: clockOf goes one way and
 * momentOn the other. The present moment is passed in throughout, so a check and a save given the
 * same one agree on start and end.
 */
import { bdMoment } from '../../../model/dates'
import { namesSomebody } from '../../../model/notices/audience'
import type { NoticeSave } from '../../../model/notices/methods'
import { answerDayProblem, asksBack, type SentNotice } from '../../../model/notices/notice'

export const END_PRESETS = {
  today: 'End of today',
  '3d': '3 days',
  '1w': '1 week',
  '2w': '2 weeks',
  custom: 'Pick a date',
}
type EndPreset = keyof typeof END_PRESETS

/** A notice while it is being written; its times are those on a clock in Dhaka, `YYYY-MM-DDTHH:MM`. */
export interface NoticeForm extends Omit<NoticeSave, 'id' | 'file' | 'removeFile' | 'draft'> {
  /**
   * While this is false, startsAt is ignored and the notice starts at once, whatever the field
   * holds.
   */
  startsLater: boolean
  /**
   * endsAt counts just for 'custom'; the other presets work the end out from the start.
   */
  endPreset: EndPreset
  file?: File | undefined
  /** the name of the file that it has already */
  keptFile: string
}

const HOUR = 3_600_000
const DAY = 24 * HOUR
const DAYS_OF = { '3d': 3, '1w': 7, '2w': 14 }

/**
 * The times are suggestions for when the writer turns to them: at 16:00 in Dhaka startsAt holds
 * 17:00 the same day, though startsLater is still false.
 */
export const blankForm = (now: Date): NoticeForm => ({
  ...{ title: '', body: '', kind: 'general', level: 'info', audience: {} },
  ...{ startsLater: false, startsAt: clockOf(now, HOUR), endPreset: '1w', endsAt: clockOf(now, 7 * DAY) },
  ...{ ackBy: '', needsSign: false, sendEmail: false, pinned: false },
  ...{ eventAt: '', eventPlace: '', holidayDay: '', keptFile: '' },
})

/** To change a notice, or to begin a new one from it. */
export function noticeFormFrom(notice: SentNotice, { copy }: { copy: boolean }, now: Date): NoticeForm {
  // A copy returns early, so it keeps the blank form's start, end and empty keptFile; just an edit
  // takes over the old times and file.
  const { title, body, kind, level, audience, ackBy, needsSign, sendEmail, pinned } = notice
  const { eventAt, eventPlace, holidayDay, startsAt, endsAt, file } = notice
  const form: NoticeForm = {
    ...blankForm(now),
    ...{ title, body, kind, level, audience, ackBy, needsSign, sendEmail, pinned, eventPlace, holidayDay },
    eventAt: eventAt && clockOf(new Date(eventAt)),
  }
  // everyone a manager leads isn't everyone whom an owner reaches: they choose anew
  if (copy) return !notice.mine && audience.everyone ? { ...form, audience: {} } : form
  // Times already past, or within the next minute, aren't carried over: such a start becomes "now"
  // and such an end becomes the one-week preset.
  const isAhead = (moment: string) => Date.parse(moment) > now.getTime() + 60_000
  return {
    ...form,
    ...(isAhead(startsAt) && { startsLater: true, startsAt: clockOf(new Date(startsAt)) }),
    ...(isAhead(endsAt) && { endPreset: 'custom', endsAt: clockOf(new Date(endsAt)) }),
    keptFile: file,
  }
}

/** The day and time that a clock in Dhaka shows then. */
export const clockOf = (now: Date, later = 0) => bdMoment(new Date(now.getTime() + later)).slice(0, 16)

/**
 * An empty clock gives an Invalid Date instead of throwing, so callers test getTime() for NaN
 * before they format it. "2026-12-02T09:00" becomes 03:00Z.
 */
export const momentOn = (clock: string) => new Date(`${clock}:00+06:00`)

const startOf = ({ startsLater, startsAt }: NoticeForm, now: Date) => (startsLater ? momentOn(startsAt) : now)

/** Nothing while it can't be told. */
export function endFromPreset(form: NoticeForm, now: Date): Date | undefined {
  // A missing later start is passed through as an Invalid Date, so clockOf is never asked to
  // format it here.
  const start = startOf(form, now)
  const end =
    form.endPreset === 'custom'
      ? momentOn(form.endsAt)
      : Number.isNaN(start.getTime())
        ? start
        : form.endPreset === 'today'
          ? momentOn(`${clockOf(start).slice(0, 10)}T23:59`)
          : new Date(start.getTime() + DAYS_OF[form.endPreset] * DAY)
  // Comparing with an Invalid Date is false, so a missing start or end lands on undefined just as
  // an end at or before the start does.
  return end > start ? end : undefined
}

export interface Problem {
  text: string
  /** the part of the form that puts it right */
  part: 'audience' | 'title' | 'kind' | 'level' | 'when'
}

export const titleProblem = ({ title }: NoticeForm): Problem | undefined =>
  title.trim() ? undefined : { text: 'Give it a title.', part: 'title' }

/** What still keeps a notice from being posted, the first thing first. */
export function problemIn(form: NoticeForm, reached: number, now: Date): Problem | undefined {
  // The order matters: one problem is told at a time, and later checks rely on what earlier ones
  // have ruled out.
  const untitled = titleProblem(form)
  if (untitled) return untitled
  if (!namesSomebody(form.audience)) return { text: "Pick who it's for.", part: 'audience' }
  if (!reached) return { text: 'Nobody is left in that choice.', part: 'audience' }
  // Has to come before the check of the end, which also fails without a valid start and would
  // blame the wrong field.
  if (Number.isNaN(startOf(form, now).getTime())) return { text: 'Pick when it starts.', part: 'when' }
  if (!endFromPreset(form, now)) return { text: 'Pick when it ends, after it starts.', part: 'when' }
  // saveOf leaves startsAt empty for a notice that starts at once, so the check of the answer day
  // gets the present moment in its place.
  const { startsAt, ...save } = saveOf(form, now)
  const late = answerDayProblem({ ...save, startsAt: startsAt || now.toISOString() }, now)
  if (late) return { text: late, part: 'level' }
  if (form.kind === 'event' && !form.eventAt) return { text: "Add the event's date and time.", part: 'kind' }
  if (form.kind === 'holiday' && !form.holidayDay) return { text: "Pick the holiday's date.", part: 'kind' }
  return undefined
}

export function saveOf(form: NoticeForm, now: Date): NoticeSave {
  // Takes out the fields that exist just in the form; the file itself has to be sent by the
  // caller.
  const { startsLater: _later, endPreset: _preset, file: _file, keptFile: _kept, ...rest } = form
  const start = startOf(form, now)
  // toISOString throws on an Invalid Date, so a later start that is still missing is sent as an
  // empty string.
  const isLater = form.startsLater && !Number.isNaN(start.getTime())
  return {
    ...rest,
    startsAt: isLater ? start.toISOString() : '',
    endsAt: (endFromPreset(form, now) ?? new Date(now.getTime() + 7 * DAY)).toISOString(),
    ackBy: asksBack(form) ? form.ackBy : '',
    eventAt: form.eventAt && momentOn(form.eventAt).toISOString(),
  }
}
