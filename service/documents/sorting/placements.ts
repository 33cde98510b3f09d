import { ACCESS_OF_DOCUMENTS } from '../../../model/documents/hub'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone, withRole } from '../../people'
import { documentKinds, SHELVES } from '../document-kinds'
import type { Document } from '../documents'
import { isCompanysWord } from '../reach'
import { fileUpload } from './file-documents'
import { isHeld } from './hold-records'
import { Placements } from './placement-records'

/** From this score on, one place clearly fits. */
const CLEAR = 80

/** Whether it is as clear as what files itself. */
export const isClear = (call: ReadCall, document: Document) => (placeFor(call, document)?.score ?? 0) >= CLEAR

/** Finds the place of an upload that was read. A clear one is taken, unless somebody sorts it just now. */
export function placeDocument(call: ChangeCall, document: Rec<Document>) {
  const placements = call.records(Placements)
  const earlier = placements.get(document.id)?.status
  // somebody said already that it doesn't belong there
  if (document.status !== 'review' || earlier === 'rejected' || earlier === 'undone') return
  const found = placeFor(call, document)
  if (!found) return
  const isTaken = found.score >= CLEAR && !isHeld(call, document.id) && mayFileItself(call, document)
  const at = call.now.toISOString()
  placements.put({ id: document.id, ...found, status: isTaken ? 'filed' : 'review', by: '', at })
  if (isTaken) fileUpload(call, document, document.suggest?.personId)
}

/** Nobody puts a paper into a colleague's record by naming them in it, or up for everyone: that waits for somebody who may. */
function mayFileItself(call: ChangeCall, { suggest, by, personId, access }: Document) {
  const person = suggest?.personId
  if (isCompanysWord({ personId: person ?? personId, access }))
    return withRole(call, 'admin', ACCESS_OF_DOCUMENTS, 'change').includes(by)
  return !person || person === by || withRole(call, 'admin', 'people', 'change').includes(by)
}

function placeFor(call: ReadCall, { suggest = {}, type }: Document) {
  const { confidence = 0, personId = '' } = suggest
  const kind = documentKinds(call).find(({ key }) => key === (suggest.type ?? type))
  if (!kind || kind.key === 'other' || !confidence) return undefined
  const name = everyone(call).nameOf(personId)
  const isWhole = !kind.personal || Boolean(name)
  return {
    ...(kind.personal
      ? { target: 'person' as const, area: 'People', label: name || 'Somebody of your people' }
      : {
          target: 'shelf' as const,
          area: 'Documents',
          label: `${SHELVES[kind.shelf as keyof typeof SHELVES]}, ${kind.label}`,
        }),
    reason: [`Its words say that it is: ${kind.label}`, name && `it names ${name}`]
      .filter(Boolean)
      .join('; '),
    checks: [
      { ok: confidence * 100 >= CLEAR, label: `It is clearly: ${kind.label}` },
      ...(kind.personal ? [{ ok: Boolean(name), label: 'It names one of your people' }] : []),
    ],
    score: Math.round(confidence * (isWhole ? 100 : 60)),
  }
}
