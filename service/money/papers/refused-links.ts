/*
 * Remembers which paper was refused for which record, so that suggestions can ask isRefused;
 * refusing also drops the placement of that pair in Documents.
 */
import type { RecordLink } from '../../../model/money/papers'
import { dropPlacement } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'

/** A paper that somebody said doesn't prove a record: it is never suggested for it again. */
export const RefusedLinks = kind<{ by: string; at: string; why?: string }>('acc_link_refused', {
  area: 'money',
  personal: ['why'],
})

/**
 * The id is built from the pair, such as "d1:acc_journal:e7", so refusing a paper for one record
 * leaves its other records open.
 */
const refusalOf = (record: RecordLink, document: string) => `${document}:${record}`

export const isRefused = (call: ReadCall, record: RecordLink, document: string) =>
  Boolean(call.records(RefusedLinks).get(refusalOf(record, document)))

export function refuseLink(call: ChangeCall, record: RecordLink, document: string, why = '') {
  const [by, at] = [call.actor?.id ?? '', call.now.toISOString()]
  call.records(RefusedLinks).put({ id: refusalOf(record, document), by, at, why })
  dropPlacement(call, document, record)
}
