import { createHash } from 'node:crypto'
import type { PageAsked } from '../../model/page'
import type { ReadCall } from './call'
import type { Kind, Rec } from './store/kind'
import type { Where } from './store/where'

/**
 * Lists that devices hold whole, and ask about again whenever something changed. Each answer has a mark: the company's last
 * change that it may show, and what its reader may see. With the next question it says what they know.
 */
export const listMark = (call: ReadCall, kinds: Kind[], sight: string[]) =>
  `${Math.max(...kinds.map(kind => call.company.lastWrite(kind)))}.${sightMark(call, sight)}`

/** The change up to which a device knows its list; nothing where it must read all of it, as its reader sees others now. */
export function knownUpTo(call: ReadCall, mark: string, sight: string[]): number | undefined {
  const [seq = '', before] = mark.split('.')
  // earlier builds made marks that say nothing of it
  const isSameSight = before === undefined || before === sightMark(call, sight)
  return /^\d+$/.test(seq) && isSameSight ? Number(seq) : undefined
}

const sightMark = ({ me }: ReadCall, sight: string[]) =>
  createHash('sha256')
    .update(JSON.stringify([me.id, me.role, ...sight]))
    .digest('hex')
    .slice(0, 12)

interface Since<T> extends PageAsked {
  seq: number
  /** whether a record is in the reader's list by now */
  belongs(record: Rec<T>): boolean
  /** what reads differently though nobody wrote it */
  also?: Where<T>[]
}

/** A page of what changed in a list, oldest change first, and the ids of what left it. */
export function changesSince<T>(
  call: ReadCall,
  kind: Kind<T>,
  { seq, belongs, also = [], ...asked }: Since<T>,
) {
  const records = call.records(kind)
  const where = { any: [{ seq: { from: seq + 1 } }, ...also] } as Where<T>
  const { items, next } = records.page({ where, by: 'seq', ...asked })
  const left = items.filter(record => !belongs(record)).map(({ id }) => id)
  return {
    items: items.filter(belongs),
    gone: asked.after ? left : [...records.removedSince(seq), ...left],
    next,
  }
}
