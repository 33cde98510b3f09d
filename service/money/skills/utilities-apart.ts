import { accountLabel } from '../../../model/money/chart'
import type { DrillPage } from '../../../model/money/drill'
import { totalOf } from '../../../model/poisha'

export const UTILITIES = '6030'

/** One account holds all of them: whom a bill was paid to tells which it was for. */
const KINDS = Object.entries({
  electricity: /electri|power|d[ep][sp][cd][oc]|nesco|wzpdc|bidy?[uo]t|^(?:the )?current|বিদ্যুৎ|কারেন্ট/iu,
  gas: /(?<!\p{L})gas(?!\p{L})|titas|গ্যাস/iu,
  water: /water|wasa|(?<!\p{L})pani(?!\p{L})|পানি|ওয়াসা/iu,
}).map(([kind, names]) => ({ kind, names: new RegExp(names.source.normalize('NFKC'), 'iu') }))

const kindsIn = (text: string) =>
  KINDS.flatMap(({ kind, names }) => (names.test(text.normalize('NFKC')) ? kind : []))

/** What was paid for electricity alone, where each bill of these days tells what it was for. */
export function utilityApart(asked: string, { lines, count }: Pick<DrillPage, 'lines' | 'count'>) {
  const [kind, ...others] = kindsIn(asked)
  if (!kind || others.length || lines.length < count) return undefined
  const told = lines.map(line => ({
    line,
    kinds: kindsIn(`${line.text} ${line.party}`.replaceAll(accountLabel(UTILITIES), '')),
  }))
  if (told.some(({ kinds }) => kinds.length !== 1)) return undefined
  const theirs = told.flatMap(({ line, kinds }) => (kinds[0] === kind ? line : []))
  return { kind, lines: theirs, total: totalOf(theirs, ({ value_p }) => value_p) }
}
