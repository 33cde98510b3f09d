/*
 * Turns comma-separated text, from a web address or a path on disk, into one stored record for
 * each usable line. The reading happens in prepare, which turns a failed read into a fault text
 * instead of throwing, so run gets a result either way, saves the outcome of the check and books
 * the next morning's run.
 */
import { readFile } from 'node:fs/promises'
import { isDay } from '../../../model/dates'
import { isRate } from '../../../model/money/rates'
import { job } from '../../kernel/job'
import { nextMorning } from '../../kernel/next-morning'
import { rateCheck, SheetRates } from './rate-records'

const MOST_BYTES = 1_000_000

interface Read {
  rates: { on: string; cur: string; bid: string; ask: string }[]
  fault: string
}

/** Reads the central bank's rates each morning; a day without them is said, and own rates work meanwhile. */
export const readRateSheet = job<null, Read>('money.rates', {
  async prepare(call) {
    const { rates } = call.office.settings
    if (!rates) return { rates: [], fault: '' }
    return readSheet(rates).then(
      text => parseSheet(text),
      (failure: Error) => ({ rates: [], fault: failure.message }),
    )
  },
  run(call) {
    if (!call.office.settings.rates) return
    const { rates, fault } = call.prepared
    for (const { on, cur, bid, ask } of rates)
      call.records(SheetRates).put({ id: `${cur}:${on}`, on, cur, bid, ask })
    const { failingSince } = rateCheck.get(call)
    const at = call.now.toISOString()
    // A lasting failure keeps the moment it began: a second fault finds failingSince filled and
    // leaves it, and a sheet with rates sets it back to ''.
    rateCheck.save(call, { at, ok: !fault, note: fault, failingSince: fault ? failingSince || at : '' })
    call.later(readRateSheet, null, { at: nextMorning(call.now), key: 'daily' })
  },
})

async function readSheet(where: string) {
  if (!/^https?:/.test(where)) return (await readFile(where)).subarray(0, MOST_BYTES).toString('utf8')
  const response = await fetch(where, { signal: AbortSignal.timeout(20_000) })
  if (!response.ok) throw new Error(`it answered ${response.status}`)
  return (await response.text()).slice(0, MOST_BYTES)
}

/** Lines of a day, a currency, the buying and the selling rate: `2026-12-23,USD,121.90,122.40`. */
function parseSheet(text: string): Read {
  const rates = text.split(/\r?\n/).flatMap(line => {
    const [on = '', cur = '', bid = '', ask = ''] = line.split(',').map(cell => cell.trim())
    // The buying rate may be absent: 2026-12-23,USD,,122.40 is kept with bid ''. Other incomplete
    // lines are dropped, without a fault as long as one line counts.
    return isDay(on) && /^[A-Z]{3}$/.test(cur) && isRate(ask)
      ? [{ on, cur, bid: isRate(bid) ? bid : '', ask }]
      : []
  })
  return { rates, fault: rates.length ? '' : 'there were no rates on it' }
}
