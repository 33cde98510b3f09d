import { durationText } from '../../../model/durations'
import { isUnlikelyStay } from '../../../model/time/judged-day'
import { isOvernight, spanMinutes } from '../../../model/time/pattern-arithmetic'
import { mergeClasses } from '../../ui/merge-classes'

interface StayNoteProps {
  /** "09:00" or empty */
  came: string
  left: string
  className?: string
}

/** Says how long a day gets by times that somebody gives, where that may not be what they meant. */
export function StayNote({ came, left, className }: StayNoteProps) {
  const stay = { start: came, end: left }
  const isUnlikely = isUnlikelyStay(stay)
  if (!came || !left || came === left || !(isUnlikely || isOvernight(stay))) return null
  return (
    <p
      role="status"
      className={mergeClasses('text-compact', isUnlikely ? 'text-warn' : 'text-muted', className)}
    >
      That is {isOvernight(stay) && 'the next morning, '}
      {durationText(spanMinutes(stay))} after the check-in.
      {isUnlikely && ' Is one of the times in the afternoon?'}
    </p>
  )
}
