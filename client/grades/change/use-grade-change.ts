import { useState } from 'react'
import type { ChangeKind, GradeChangeDraft } from '../../../model/grades/grade-change'
import { digitsAmount } from '../../../model/grades/typed-amounts'
import { rpc } from '../../core/rpc'
import { usePreview } from '../../ui/form/use-preview'
import { firstOfNextMonth } from '../parts/amounts'

/** While an amount is typed, the service is asked once it stands. */
const TYPING_PAUSE = 350

/** A promotion or an increment being put together: what was chosen, and what the service works out of it. */
export function useGradeChange(person: string, first: ChangeKind) {
  const [kind, setKind] = useState(first)
  const [level, setLevel] = useState('')
  const [effective, setEffective] = useState(firstOfNextMonth)
  const [gross, setGross] = useState('')
  const [ownTitle, setOwnTitle] = useState<string>()
  const [why, setWhy] = useState('')

  const asked = { kind, level: level || undefined, effective, gross: digitsAmount(gross) }
  const { preview, error, isCurrent } = usePreview(
    asked,
    request => rpc('grades.change.draft', person, request),
    gross ? TYPING_PAUSE : 0,
  )
  // what was worked out last stays in view beside an error
  const [draft, setDraft] = useState<GradeChangeDraft>()
  if (preview && preview !== draft) setDraft(preview)

  /** another change has another pay and job title */
  const startOver = () => {
    setGross('')
    setOwnTitle(undefined)
  }
  return {
    draft,
    error,
    kind,
    level: level || draft?.to?.level || '',
    effective,
    gross,
    title: ownTitle ?? draft?.title ?? '',
    why,
    /** the viewer's own step approves it */
    approvesAtOnce: draft?.needsApproval === false,
    isReady: isCurrent && !error && draft !== undefined && !draft.why,
    setKind(next: ChangeKind) {
      setKind(next)
      setLevel('')
      startOver()
    },
    setLevel(next: string) {
      setLevel(next)
      startOver()
    },
    setEffective: (day: string) => setEffective(day || firstOfNextMonth()),
    setGross,
    setTitle: setOwnTitle,
    setWhy,
    propose: () =>
      rpc('grades.change.propose', person, {
        ...asked,
        level: draft?.to?.level,
        title: ownTitle ?? draft?.title ?? '',
        reason: why.trim(),
        seen: draft?.seen,
        // whoever only proposes leaves the amount to whoever approves
        gross: draft?.needsApproval ? null : (asked.gross ?? draft?.pay?.gross ?? null),
      }),
  }
}

export type GradeChangeForm = ReturnType<typeof useGradeChange>
