import { type Poisha, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { standingFor } from '../contacts/parties'
import { contactBalances, netOf } from '../ledger/balances'
import type { Line } from '../ledger/ledger-records'
import type { LineDraft } from '../ledger/post'
import { heldWithout } from '../ledger/replaced-lines'
import { Places } from '../places/place-records'
import { placeLines } from './foreign-money'
import { moneyLine } from './money-line'

/** Where somebody is named without a place: paid for the company, and owed to it. */
const UNPLACED = ['2015', '2031', '1240']

/**
 * What somebody and the company pay back to each other settles what is open on its account first, and then what their
 * own accounts hold for the company or have paid for it. What is left goes on `rest`.
 */
export function settlePaidBack(
  call: ReadCall,
  party: string,
  side: LineDraft,
  { replaced, rest }: { replaced: Line[]; rest(left: Poisha): Pick<LineDraft, 'account' | 'net'>[] },
): LineDraft[] {
  const { account, net } = side
  if (!UNPLACED.includes(account)) return [side]
  const standing = standingFor(call)
  const isTheirs = (other: string) => Boolean(other) && standing(other) === standing(party)
  let left = net
  const settle = (open: Poisha) => {
    const isOpposite = open * left < 0
    const part = poisha(isOpposite ? Math.sign(left) * Math.min(Math.abs(open), Math.abs(left)) : 0)
    left = poisha(left - part)
    return part
  }
  const isOpen = (row: Pick<Line, 'account' | 'party'>) => row.account === account && isTheirs(row.party)
  const open = contactBalances(call, { accounts: [account] }).filter(isOpen)
  const onAccount = settle(poisha(netOf(open) - netOf(replaced.filter(isOpen))))
  const places = call
    .records(Places)
    .find()
    .filter(place => isTheirs(place.party))
    .flatMap(place => {
      const { net: held, fc } = heldWithout(call, place.id, replaced)
      const taka = settle(held)
      if (!taka) return []
      const isForeign = place.currency !== 'BDT' && fc !== 0
      return moneyLine(place, {
        taka,
        fc: isForeign ? Math.round((fc * taka) / held) : 0,
        rate: isForeign ? (held / fc).toFixed(4) : '',
      })
    })
  return [
    ...places,
    { ...side, net: onAccount },
    ...(left ? rest(left).map(one => ({ ...side, ...one })) : []),
  ]
}

/** Foreign money that arrived in somebody's own account is worth in taka what it was passed on for. */
export function passedOn(
  call: ReadCall,
  party: string,
  { taka, fc }: { taka: Poisha; fc: number },
  replaced: Line[],
): LineDraft[] {
  if (!taka) return []
  const standing = standingFor(call)
  const place =
    call
      .records(Places)
      .find()
      .filter(({ party: holder, currency }) => currency !== 'BDT' && standing(holder) === standing(party))
      .find(({ id }) => heldWithout(call, id, replaced).fc >= -fc) ??
    refuse('Their own accounts hold less than that for the company.')
  return placeLines(call, place, { taka, fc, rate: (taka / fc).toFixed(4) }, replaced)
}
