import { isOnStaff } from '../../../../model/people/person'
import type { ReadCall } from '../../../kernel/call'
import { departmentCalled, everyone, JOBS_CALLED, KINDS_OF_WORK } from '../../../people'
import { groupNamed } from '../names/groups-named'
import { KE_BOLO } from '../reading/ke-bolo'
import { writtenSo } from '../reading/written-so'

/** "Tell maintenance that line 3 stands", "sui bhenge gese, mechanic ke bolo …": to whoever alone looks after it. */
export const withDoerNamed = (call: ReadCall, text: string) =>
  [TOLD, TOLD_IN_BANGLA].reduce(
    (said, form) =>
      said.replace(form, (all, before: string, work: string) => {
        const doer = onlyDoerOf(call, work) || (REPAIRS.test(work) ? onlyDoerOf(call, 'maintenance') : '')
        return doer ? `${before}${doer}` : all
      }),
    text,
  )

/** Their name; nothing where several do that, or nobody else does. */
export function onlyDoerOf(call: ReadCall, work: string) {
  const { byId, list, nameOf } = everyone(call)
  const isOffice = OFFICES.test(work)
  if (!isOffice && !KINDS_OF_WORK.has(departmentCalled(work))) return ''
  const doing = isOffice
    ? list.flatMap(({ id, jobTitle }) => (jobTitle.toLowerCase().startsWith(work.toLowerCase()) ? id : []))
    : (groupNamed(call, work)?.people() ?? [])
  const [only, ...others] = doing.filter(id => {
    const one = byId.get(id)
    return one !== undefined && isOnStaff(one)
  })
  return only && only !== call.me.id && !others.length ? nameOf(only) : ''
}

/** Where nobody's title is just that, whoever does maintenance repairs the machines. */
const REPAIRS = writtenSo('^(?:mechanic|technician|electrician|mist?ri|মেকানিক|টেকনিশিয়ান|ইলেকট্রিশিয়ান|মিস্ত্রি)$')
/** No department is called so, and whoever is there has it in their job: “Payroll officer”. */
const OFFICES = /^(?:payroll|reception)$/i

const TOLD = writtenSo(
  '^((?:(?:please|pls|kindly) )?(?:tell|inform|message|msg|text|notify|ask) )(?:the )?(\\p{L}+)',
  `(?: (?:team|department|dept|section|people|guys|${JOBS_CALLED}))?(?= )(?! (?:manager|head|leader|director))`,
)
const TOLD_IN_BANGLA = writtenSo(`(^|[,;।] )([\\p{L}\\p{M}]+?)(?= ?${KE_BOLO})`)
