import { sumOf } from '../../../model/numbers'
import { fromTaka } from '../../../model/poisha'
import { stoodOn } from '../../../model/secretarial/book-view'
import type { ReadCall } from '../../kernel/call'
import { Holdings } from './records'
import { bookSettings } from './settings'

/** The nominal value of all shares that the register has on a day. */
export function shareCapitalOn(call: ReadCall, day: string) {
  const usual = bookSettings(call).nominal
  const standing = call
    .records(Holdings)
    .find()
    .filter(line => stoodOn(line, day))
  return fromTaka(sumOf(standing, ({ shares, nominal = usual }) => shares * nominal))
}
