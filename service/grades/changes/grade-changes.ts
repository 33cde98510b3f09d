import type { ChangeKind, ChangeStatus, GradeChange } from '../../../model/grades/grade-change'
import { CHANGE_KINDS } from '../../../model/grades/grade-change'
import { noteFor } from '../../../model/letters/names-pay'
import type { ReadCall } from '../../kernel/call'
import { kind, type Rec } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { everyone, isQuiet, reachOf } from '../../people'
import { codeOf } from '../frameworks/frameworks'
import type { Pay } from '../history/pay'
import { gradeRights, isGradeAdmin } from '../rights'

/** A promotion or an increment that somebody proposed, or gave at once. */
export interface Change {
  personId: string
  /** what it was proposed with; empty when it was given at once */
  proposal: string
  kind: ChangeKind
  framework: string
  /** ids of the levels */
  from: string
  to: string
  title: string
  /** the same where it is another one than before */
  newTitle: string
  effective: string
  /** as it was when this was worked out */
  before: Pay | null
  pay: Pay | null
  inBand: boolean
  /** what whoever sees no pay is told in its place; older ones don't tell */
  inBandByRate?: boolean
  reason: string
  by: string
  at: string
  status: ChangeStatus
  decidedBy: string
  decidedAt?: string
  note: string
  /** until then an approval can be undone: nothing has changed yet, and whoever proposed it still sees it wait */
  quietUntil?: string
}

/**
 * Every proposal for the People team; for others those about whom they lead, and their own. Nobody but an owner reads what is
 * proposed about themselves.
 */
function seenChanges(call: ReadCall): Where<Change> {
  const { id, role } = call.me
  const led = reachOf(call)
  if (!led) return role === 'owner' ? {} : { personId: { not: id } }
  return { any: [{ personId: { in: led.in.filter(one => one !== id) } }, { by: id }] }
}

export const GradeChanges = kind<Change>('grade_change', {
  area: 'grades',
  seenBy: seenChanges,
  scoped: true,
  about: 'personId',
  columns: ['personId', 'proposal', 'status', 'by', 'at'],
  indexes: [['personId', 'status'], ['proposal', 'status'], ['by', 'status'], ['status', 'at'], ['at']],
})

/** Everything somebody proposed in one go: it is decided in one go as well. */
export interface Proposal {
  by: string
  at: string
  effective: string
  /** whom alone it concerns; empty for a team's increments */
  about: string
  isOpen: boolean
}

export const Proposals = kind<Proposal>('grade_proposal', {
  area: 'grades',
  about: 'about',
  columns: ['by', 'about', 'isOpen', 'at'],
  indexes: [['isOpen', 'at'], ['about']],
})

/** Whether the caller still sees it wait, as its approval can be undone. */
export const isUnheard = (call: ReadCall, change: Change) =>
  change.by === call.me.id && change.decidedBy !== change.by && isQuiet(call, change)

/** A change as the caller may see it: managers propose without seeing the pay. */
export function shownChange(call: ReadCall, change: Rec<Change>): GradeChange {
  const { id, personId, kind, title, effective, pay, reason, by, note, inBand } = change
  const { nameOf } = everyone(call)
  const { edit } = gradeRights(call, personId)
  const learnsPay = edit || by === call.me.id
  const isOwner = call.me.role === 'owner'
  const waits = isUnheard(call, change)
  const status = waits ? 'pending' : change.status
  const isPending = status === 'pending'
  return {
    id,
    kind,
    kindLabel: CHANGE_KINDS[kind],
    person: { id: personId, name: nameOf(personId) },
    from: { level: codeOf(call, change.framework, change.from) },
    to: { level: codeOf(call, change.framework, change.to) },
    title,
    effective,
    gross: edit ? (pay?.gross ?? null) : null,
    reason: noteFor(learnsPay, reason),
    by: nameOf(by),
    status,
    decidedBy: waits ? '' : nameOf(change.decidedBy),
    note: noteFor(learnsPay, note),
    inBand: edit ? inBand : (change.inBandByRate ?? inBand),
    can: {
      decide: isPending && edit && (isOwner || by !== call.me.id),
      withdraw: isPending && (by === call.me.id || isGradeAdmin(call)),
    },
  }
}
