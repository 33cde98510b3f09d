import { isOnStaff } from '../../../../model/people/person'
import type { ReadCall } from '../../../kernel/call'
import { mayCall } from '../../../kernel/rights'
import { departmentCalled, everyone, JOBS_CALLED, KINDS_OF_WORK, reachOf } from '../../../people'
import { groupNamed } from '../names/groups-named'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/**
 * "Tell maintenance that line 3 stands", "sui bhenge gese, mechanic ke bolo …", "ask HR when I get my card": to whoever alone looks after it,
 * or leads those who do.
 */
export const withDoerNamed = (call: ReadCall, text: string) =>
  [TOLD, TOLD_IN_BANGLA].reduce(
    (said, form) =>
      said.replace(form, (all, before: string, work: string, ke?: string) => {
        const doer =
          onlyDoerOf(call, work, /^(?:.* )?ask $/iu.test(before) || ASKED_IN_BANGLA.test(ke ?? '')) ||
          (REPAIRS.test(work) ? onlyDoerOf(call, 'maintenance') : '')
        return doer
          ? `${before}${doer}${typeof ke === 'string' ? ke.replace(/ ?re /i, ' ke ').replace(/ ?রে /, ' কে ') : ''}`
          : all
      }),
    text,
  )

/**
 * Their name; nothing where several do that, or nobody else does. What is asked, or told by somebody who writes them no notices, goes to
 * whoever leads them.
 */
export function onlyDoerOf(call: ReadCall, work: string, isAsked = false) {
  const { byId, list, nameOf } = everyone(call)
  const office = OFFICES.get(comparable(work).trim().toLowerCase())
  if (!office && !KINDS_OF_WORK.has(departmentCalled(work))) return ''
  const doing = (
    office
      ? list.flatMap(({ id, jobTitle }) => (office.test(jobTitle) ? id : []))
      : (groupNamed(call, work)?.people() ?? [])
  ).filter(id => {
    const one = byId.get(id)
    return one !== undefined && isOnStaff(one)
  })
  const reach = reachOf(call)?.in
  const isToLeader =
    office ||
    isAsked ||
    !mayCall(call, call.me, 'notices.save') ||
    (reach !== undefined && !doing.every(id => reach.includes(id)))
  const [only, ...others] = isToLeader
    ? doing.filter(id => !doing.includes(byId.get(id)?.managerId ?? ''))
    : doing
  return only && only !== call.me.id && !others.length ? nameOf(only) : ''
}

/** Where nobody's title is just that, whoever does maintenance repairs the machines. */
const REPAIRS = writtenSo('^(?:mechanic|technician|electrician|mist?ri|মেকানিক|টেকনিশিয়ান|ইলেকট্রিশিয়ান|মিস্ত্রি)$')
/** No department is called so, and whoever is there has it in their job: “Payroll officer”, “Head of people”. */
const [PAYROLL, RECEPTION, HR] = [
  /^payroll/i,
  /^reception/i,
  /(?<!\p{L})(?:people|hr|human resources?)(?!\p{L})/iu,
]
const OFFICES = new Map([
  ...[['payroll', PAYROLL] as const, ['reception', RECEPTION] as const],
  ...['hr', 'এইচআর', 'এইচ আর'].map(name => [name.normalize('NFKC'), HR] as const),
])

const TOLD = writtenSo(
  '^((?:(?:please|pls|kindly) )?(?:tell|inform|message|msg|text|notify|ask) )(?:the )?(\\p{L}+)',
  `(?: (?:team|department|dept|section|people|guys|${JOBS_CALLED}))?(?= )(?! (?:manager|head|leader|director))`,
)
const TOLD_IN_BANGLA = writtenSo(
  `(^|[,;।] )([\\p{L}\\p{M}]+?)( ?(?:ke|re|কে|রে) (?:bol|jana|koi|jig|বল|জানা|কই|জিগ|জিজ্ঞ))`,
)
const ASKED_IN_BANGLA = writtenSo('(?:jig|জিগ|জিজ্ঞ)$')
