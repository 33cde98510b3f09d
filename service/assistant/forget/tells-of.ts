import { latinDigits } from '../../../model/bangla-digits'

/** Whether a record tells of somebody who was erased. */
export type Tells = (record: object) => boolean

/** Finds any of thousands of names, numbers, addresses and ids in one pass over a record's words. */
export function tellsOf(traces: string[]): Tells {
  const begun = new Map<string, string[][]>()
  for (const trace of traces) {
    const words = wordsOf(trace)
    const [first = ''] = words
    // a single word may stand anywhere; ids are longer
    if (words.length > 1 || /\d/.test(first) || first.length > 15)
      begun.set(first, [...(begun.get(first) ?? []), words])
  }
  return record => {
    const said = wordsOf(JSON.stringify(record).replaceAll(/\\[nrt"]/g, ' '))
    return said.some((word, at) =>
      begun.get(word)?.some(words => words.every((one, further) => said[at + further] === one)),
    )
  }
}

/** Phone numbers are written in many ways. */
const wordsOf = (text: string): string[] =>
  latinDigits(text)
    .toLowerCase()
    .replaceAll(/(?<=\d)[ -]+(?=\d)/g, '')
    .replaceAll(/(?<!\d)(?:88)?0(1\d{9})(?!\d)/g, '$1')
    .match(/[\p{L}\p{M}\p{N}]+/gu) ?? []
