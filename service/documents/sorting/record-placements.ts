import { inCompliance } from '../../../model/compliance/rights'
import type { FilingPlacement } from '../../../model/documents/sorting'
import { RECORDS_MONEY } from '../../../model/money/rights'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Documents } from '../documents'
import { versionIds } from '../newest-version'
import { type Placement, Placements } from './placement-records'

/** A record of another module that a document belongs to, named as in `acc_journal:<id>`. */
interface FoundRecord extends Pick<FilingPlacement, 'label' | 'reason' | 'checks' | 'score'> {
  target: keyof typeof DECIDED_BY
  record: string
}

const AREAS = { money: 'Money', compliance: 'Compliance' }
/** What lies in another part of the product is decided by whoever works there, and sees the record. */
const DECIDED_BY = { money: RECORDS_MONEY, compliance: inCompliance('upload') }

/**
 * For modules that found what a filed document proves: answers the call that links it at once, in the name of whoever
 * filed it. Unless it is sure, and they may link it there by hand as well, it waits for somebody who may. Nothing is
 * suggested once more that somebody took back.
 */
export function placeAtRecord(
  call: ChangeCall,
  document: string,
  { record, ...found }: FoundRecord,
  isSure: boolean,
) {
  const placements = call.records(Placements)
  const id = `${document}:${record}`
  const known = recordPlacements(call, document).filter(one => one.record === record)
  if (known.some(one => one.id === id || one.status === 'undone' || one.status === 'rejected'))
    return undefined
  const filer = isSure ? filerOf(call, document) : undefined
  const linking = filer && call.inNameOf(filer)
  const isLinked = linking && mayDecide(linking, { target: found.target, record })
  placements.put({
    ...{ id, ...found, document, record, area: AREAS[found.target] },
    ...{ status: isLinked ? 'filed' : 'review', by: '', at: call.now.toISOString() },
  })
  return isLinked ? linking : undefined
}

/** Who answers for what a document says: whoever files or changes it now, or did so last, or else sent it. */
function filerOf(call: ChangeCall, id: string) {
  if (call.actor) return call.actor
  const { filedBy, by } = call.records(Documents).need(id)
  const filer = everyone(call).byId.get(filedBy || by)
  return filer?.signIn ? call.member(filer.id) : undefined
}

/** Somebody said elsewhere that it doesn't belong there. */
export function dropPlacement(call: ChangeCall, document: string, record: string) {
  const id = `${document}:${record}`
  if (call.records(Placements).get(id)?.status === 'review')
    call.records(Placements).change(id, { status: 'rejected', by: call.actor?.id ?? '' })
}

/** Those of every version: a newer one proves what the first was linked to. */
export const recordPlacements = (call: ReadCall, document: string) =>
  call.records(Placements).find({ document: { in: versionIds(call, document) } })

export const mayDecide = (call: ReadCall, { target, record = '' }: Pick<Placement, 'target' | 'record'>) =>
  target in DECIDED_BY &&
  hasRight(call, DECIDED_BY[target as keyof typeof DECIDED_BY]) &&
  seesRecord(call, record)

function seesRecord(call: ReadCall, record: string) {
  const [name = '', ...id] = record.split(':')
  const kind = call.modules.proven.get(name)
  return !kind || Boolean(call.seen(kind).get(id.join(':')))
}

/** Whether the caller decides on links to any other part of the product. */
export const decidesLinks = (call: ReadCall) => Object.values(DECIDED_BY).some(right => hasRight(call, right))

/** The link that keeps a document filed, as the caller may not take it back. */
export const keptBy = (call: ReadCall, document: string) =>
  recordPlacements(call, document).find(one => one.status === 'filed' && !mayDecide(call, one))

/** Whatever rests on the filing of a document goes before that is taken back. */
export function unlinkPlaced(call: ChangeCall, filed: string) {
  const kept = keptBy(call, filed)
  if (kept)
    refuse(
      `It proves something in ${kept.area} by now. Ask someone with access to ${kept.area} to take it off there first.`,
      'forbidden',
    )
  for (const { id, document = '', record = '', status } of recordPlacements(call, filed)) {
    if (status === 'filed') call.tell('document.unplaced', { document, record, isRefused: false })
    // it is looked for anew once the document is filed again
    if (status === 'filed' || status === 'review') call.records(Placements).remove(id)
  }
}

/** Agrees to a link that waits, turns it down, or takes it back. */
export function decidePlacement(
  call: ChangeCall,
  placement: Rec<Placement>,
  status: 'filed' | 'rejected' | 'undone',
) {
  const { id, document = '', record = '', area } = placement
  if (!mayDecide(call, placement)) refuse(`Someone with access to ${area} decides this.`, 'forbidden')
  if (placement.status !== (status === 'undone' ? 'filed' : 'review'))
    refuse('Somebody decided this already.', 'stale')
  const [by, at] = [call.me.id, call.now.toISOString()]
  // who placed it stays known of what is taken back
  call.records(Placements).change(id, status === 'undone' ? { status } : { status, by, at })
  if (status === 'filed') call.tell('document.placed', { document, record })
  else call.tell('document.unplaced', { document, record, isRefused: true })
}
