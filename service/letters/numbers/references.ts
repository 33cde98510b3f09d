import { todayBd } from '../../../model/dates'
import { referenceText, seriesOf, type TakenReference } from '../../../model/letters/reference'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyToken } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { kind } from '../../kernel/store/kind'
import { letterSettings } from '../settings'

/** A number that was given out. It stays with its letter, also when that is withdrawn or was never sent. */
export interface Reference extends TakenReference {
  /** the template, or what else it was taken for */
  template: string
  /** what the check page calls the letter */
  name: string
  by: string
  at: string
  /** whose letter carries it */
  letter?: string
  withdrawnAt?: string
}

export const References = kind<Reference>('letter_reference', {
  area: null,
  unique: ['ref'],
  columns: ['verify'],
  indexes: [['verify']],
})

interface Counter {
  next: number
  /** the highest that was given out */
  used: number
}

/** One for each series. */
export const Counters = kind<Counter>('letter_counter', { area: null })

interface Numbered {
  /** the template's key */
  template: string
  name: string
  code: string
}

/** One number for each of some letters, in their order. */
export function takeReferences(call: ChangeCall, letter: Numbered, count: number): TakenReference[] {
  const { refStyle, verify } = letterSettings(call)
  const day = todayBd(call.now)
  const references = call.records(References)
  return Array.from({ length: count }, () => {
    const taken: TakenReference = {
      ref: nextFree(call, letter.code, day),
      verify: verify ? checkCode(call) : '',
      day,
    }
    const { template, name } = letter
    references.add({ ...taken, template, name, by: call.me.id, at: call.now.toISOString() })
    return taken
  })

  function nextFree(call: ChangeCall, code: string, day: string) {
    const counters = call.records(Counters)
    const id = seriesOf(refStyle, { code, day })
    for (let seq = counterOf(call, id).next; ; seq++) {
      const ref = referenceText(refStyle, { code, day, seq })
      // an earlier pattern may have given it out in another series
      if (references.first({ ref })) continue
      counters.put({ id, next: seq + 1, used: seq })
      return ref
    }
  }
}

/** Goes on with the numbers a company gave its letters on paper; answers the next one. */
export function seedReferences(call: ChangeCall, { code }: Pick<Numbered, 'code'>, next: number) {
  const { refStyle } = letterSettings(call)
  const day = todayBd(call.now)
  const id = seriesOf(refStyle, { code, day })
  const { used } = counterOf(call, id)
  if (next <= used)
    refuse(`${referenceText(refStyle, { code, day, seq: used })} is taken already. Choose a higher number.`)
  call.records(Counters).put({ id, next, used })
  return { next: referenceText(refStyle, { code, day, seq: next }) }
}

const counterOf = (call: ReadCall, series: string): Counter =>
  call.records(Counters).get(series) ?? { next: 1, used: 0 }

/** Short enough for a small QR code; 60 bits are beyond guessing. */
const checkCode = ({ company }: ReadCall) => companyToken(company.number, 12)
