import { formatTaka } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { typedTaka } from '../../../model/payroll/salary-line'
import type { SheetLine } from '../../../model/payroll/salary-month'

type Line = Pick<SheetLine, 'tax' | 'employeePf' | 'loan' | 'attendance'>

/** What people call cut from their pay: days away are off it before tax, all else is kept back after it. */
const TAKEN_OFF = {
  tax: { as: 'of tax', takaOf: ({ tax }: Line) => typedTaka(tax) },
  fund: { as: 'for the provident fund', takaOf: ({ employeePf }: Line) => typedTaka(employeePf) },
  loan: { as: 'for a loan or an advance', takaOf: ({ loan }: Line) => typedTaka(loan) },
  away: { as: 'for days away or late', takaOf: ({ attendance }: Line) => attendance?.cut ?? 0 },
}

export type TakenOff = keyof typeof TAKEN_OFF

export const KEPT_BACK_KINDS = ['tax', 'fund', 'loan'] as const
export const TAKEN_OFF_KINDS = [...KEPT_BACK_KINDS, 'away'] as const

export const takenOffIn = (lines: Line[], kinds: readonly TakenOff[] = TAKEN_OFF_KINDS) =>
  sumOf(kinds, kind => sumOf(lines, TAKEN_OFF[kind].takaOf))

/** "**৳500** of tax and **৳2,000** for a loan or an advance"; nothing where there is none. */
export const takenOffText = (lines: Line[], kinds: readonly TakenOff[] = TAKEN_OFF_KINDS) =>
  joinNames(
    kinds.flatMap(kind => {
      const taka = takenOffIn(lines, [kind])
      return taka ? `**${formatTaka(taka)}** ${TAKEN_OFF[kind].as}` : []
    }),
  )

/** "**৳2,500** is cut: **৳500** of tax and **৳2,000** for a loan or an advance" */
export function cutText(line: Line, kinds: readonly TakenOff[] = TAKEN_OFF_KINDS) {
  const [one, ...others] = kinds.filter(kind => takenOffIn([line], [kind]))
  if (!one)
    return `**nothing is cut** (${kinds.length > 1 ? 'no tax, provident fund, loan or day away' : 'no day away'})`
  const taken = takenOffText([line], kinds)
  return others.length ? `**${formatTaka(takenOffIn([line], kinds))}** is cut: ${taken}` : `${taken} is cut`
}

/** Words for days that cost pay, in all ways of writing. */
export const AWAY = [
  'absence',
  'absent',
  'absences',
  'onuposthiti',
  'kamai',
  "day's pay",
  'diner beton',
  'din er beton',
  'দিনের বেতন',
  'অনুপস্থিতি',
  'অনুপস্থিতির',
  'অনুপস্থিত',
  'কামাই',
]

const CUT_IN_BANGLA = '(?:kat(?:a|se|lo|chhe|che)|ket(?:e|ese|eche|echhe)|কাট(?:া|ছে|লো?)|কেটে(?:ছে)?)'
const KIND_CUT = '(?:(?:income )?tax|provident fund|pf|loan|advance|ট্যাক্স|কর|প্রভিডেন্ট ফান্ড|পিএফ|লোন|অগ্রিম)'
/** "How much was deducted?", "koto taka katse, keno katse?", "tax koto kata hoyeche?", right after somebody’s pay */
export const TAKEN_OFF_IT = new RegExp(
  [
    `^(?:(?:and|so|ar|আর) )?(?:(?:how much|what) (?:${KIND_CUT} )?(?:(?:was|is|has been|did (?:they|we|you)) )?(?:deduct(?:ed)?|cut|taken off|take off|kept back|keep back)(?: (?:from|off) (?:(?:it|that|him|her|them)|(?:his|her|their|the) (?:pay|salary|wages)))?`,
    `|how much ${KIND_CUT}`,
    `|(?:${KIND_CUT} )?(?:koto|কত)(?: ?(?:taka|tk|টাকা))? ${CUT_IN_BANGLA}(?: (?:hoise|hoyeche|gese|হয়েছে|হইছে|গেছে))?)`,
    `(?:[\\s,?]+(?:and |ar |আর )?(?:why(?: (?:was|is) (?:it|that)(?: cut)?)?|(?:keno|কেন)(?: ${CUT_IN_BANGLA})?))?[^\\p{L}\\p{N}]*$`,
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)
