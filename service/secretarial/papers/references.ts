import { todayBd } from '../../../model/dates'
import { referenceText } from '../../../model/letters/reference'
import type { EventKind } from '../../../model/secretarial/book'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import { letterSettings, References } from '../../letters'

/** The last number of each year: all papers of the company count together. */
export const PaperNumbers = kind<{ last: number }>('cosec_number', { area: 'secretarial' })

export type ReferenceCode = (typeof CODES)[EventKind] | 'REG'

/** How a reference names what a paper belongs to. */
export const CODES = { board: 'BM', circular: 'RC', agm: 'AGM', egm: 'EGM', letter: 'LTR' } as const

/** The next references, in the order of these papers: "PADMA/BM/2026/014". Nothing is taken yet. */
export function nextReferences(call: ReadCall, codes: ReferenceCode[]) {
  const day = todayBd(call.now)
  let number = lastNumber(call, day)
  return codes.map(code => {
    const nextOne = (): string => {
      const ref = referenceOf(call, code, day, ++number)
      // a letter may have got it, where the company numbers those alike
      return call.records(References).first({ ref }) ? nextOne() : ref
    }
    return { ref: nextOne(), number }
  })
}

/** Gives these papers their references for good: none comes twice, also when its paper is withdrawn. */
export function takeReferences(call: ChangeCall, papers: { code: ReferenceCode; title: string }[]) {
  const day = todayBd(call.now)
  const taken = nextReferences(
    call,
    papers.map(({ code }) => code),
  )
  for (const [place, { ref }] of taken.entries()) {
    const { code, title } = papers[place] as (typeof papers)[number]
    const at = call.now.toISOString()
    call
      .records(References)
      .add({ ref, verify: '', day, template: `cosec.${code}`, name: title, by: call.me.id, at })
  }
  const last = taken.at(-1)?.number
  if (last) call.records(PaperNumbers).put({ id: day.slice(0, 4), last })
  return taken.map(({ ref }) => ref)
}

/** What the next paper of a board meeting would carry. */
export function exampleReference(call: ReadCall) {
  const day = todayBd(call.now)
  return referenceOf(call, 'BM', day, lastNumber(call, day) + 1)
}

const lastNumber = (call: ReadCall, day: string) => call.records(PaperNumbers).get(day.slice(0, 4))?.last ?? 0

function referenceOf(call: ReadCall, code: ReferenceCode, day: string, seq: number) {
  const { co, digits } = letterSettings(call).refStyle
  return referenceText({ pattern: '{CO}/{TYPE}/{YYYY}/{SEQ}', co, digits }, { code, day, seq })
}
