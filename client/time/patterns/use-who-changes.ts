import { useState } from 'react'
import { weekdayDate } from '../../../model/dates'
import type { AnswerOf } from '../../../model/rpc'
import type { PreviewRequest } from '../../../model/time/patterns-board'
import { pluralWord } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { usePreview } from '../../ui/form/use-preview'

export type WhoChanges = ReturnType<typeof useWhoChanges>

/** Who would move, and who of them agreed to work at night. */
export function useWhoChanges(request?: PreviewRequest) {
  const wanted = request?.keys.length && request.from ? request : undefined
  const asked = usePreview(wanted, one => rpc('time.patterns.preview', one), 280)
  /** ids of people */
  const [consent, setConsent] = useState<string[]>([])
  const preview = wanted && asked.preview
  return {
    preview,
    error: wanted && asked.isCurrent ? asked.error : undefined,
    busy: Boolean(wanted) && !asked.isCurrent,
    /** what the save button says: the first part of the service's sentence */
    action: preview?.changes.length ? preview.sentence.split(';')[0] : undefined,
    consent,
    setConsent,
    /** what keeps them from moving, if anything */
    problem: preview?.consentNeeded.some(({ personId }) => !consent.includes(personId))
      ? 'Confirm night-work consent for everyone listed, or untick them.'
      : '',
  }
}

/** "3 people move to Night shift from Sat 5 Dec. 1 skipped." */
export function movedText({ changed, skipped }: AnswerOf<'time.patterns.assign'>, from: string, to = '') {
  const moved = `${changed.length} ${pluralWord(changed.length, 'person moves', 'people move')}`
  return `${moved}${to && ` to ${to}`} from ${weekdayDate(from)}.${skipped.length ? ` ${skipped.length} skipped.` : ''}`
}
