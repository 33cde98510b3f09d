import type { ReadCall } from '../../kernel/call'
import { refuseUnseen } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { Teams } from '../teams/teams'
import { type Item, Items } from './items'

/** An item that the caller may open, by its id or by its key as people type it. */
export const needItem = (call: ReadCall, idOrKey: string): Rec<Item> =>
  call.seen(Items).get(idOrKey) ?? seenItemWithKey(call, idOrKey) ?? refuseUnseen()

export function seenItemWithKey(call: ReadCall, key: string) {
  const [, code, no] = /^([a-z\d]+)\s*-\s*(\d{1,9})$/i.exec(key.trim()) ?? []
  const team = code && call.records(Teams).first({ key: code.toUpperCase() })
  return team ? call.seen(Items).first({ teamId: team.id, no: Number(no) }) : undefined
}
