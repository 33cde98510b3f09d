import { inCompliance } from '../../../model/compliance/rights'
import type { FilingPlacement } from '../../../model/documents/sorting'
import { RECORDS_MONEY } from '../../../model/money/rights'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { type Placement, Placements } from './placement-records'

/** A record of another module that a document belongs to, named as in `acc_journal:<id>`. */
interface FoundRecord extends Pick<FilingPlacement, 'label' | 'reason' | 'checks' | 'score'> {
  target: keyof typeof DECIDED_BY
  record: string
}

const AREAS = { money: 'Money', compliance: 'Compliance' }
/** What lies in another part of the product is decided by whoever works there. */
const DECIDED_BY = { money: RECORDS_MONEY, compliance: inCompliance('upload') }

/**
 * For modules that found what a filed document proves: answers whether to link it at once. Else it waits for somebody, and
 * nothing is suggested once more that somebody took back.
 */
export function placeAtRecord(
  call: ChangeCall,
  document: string,
  { record, ...found }: FoundRecord,
  isSure: boolean,
) {
  const placements = call.records(Placements)
  const id = `${document}:${record}`
  if (placements.get(id)) return false
  placements.put({
    ...{ id, ...found, document, record, area: AREAS[found.target] },
    ...{ status: isSure ? 'filed' : 'review', by: '', at: call.now.toISOString() },
  })
  return isSure
}

/** Somebody said elsewhere that it doesn't belong there. */
export function dropPlacement(call: ChangeCall, document: string, record: string) {
  const id = `${document}:${record}`
  if (call.records(Placements).get(id)?.status === 'review')
    call.records(Placements).change(id, { status: 'rejected', by: call.actor?.id ?? '' })
}

export const recordPlacements = (call: ReadCall, document: string) =>
  call.records(Placements).find({ document })

export const mayDecide = (call: ReadCall, { target }: Placement) =>
  target in DECIDED_BY && hasRight(call, DECIDED_BY[target as keyof typeof DECIDED_BY])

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
  call.tell(status === 'filed' ? 'document.placed' : 'document.unplaced', { document, record })
}
