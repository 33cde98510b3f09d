import { givenName } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { LINK } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import { withDaysFixed } from '../tasks/title-as-told'

/**
 * Whose attendance, leave or pay was just told, and of when, in the letters of the message that goes on with it: "koy din absent dekhaise"
 * (never), "একদিন ভুল আছে, তাহমিনা আপারে দেখতে বলেন". The question names no thing, or only a part of it.
 */
export function recordsTold(call: ReadCall, told: string, { who, what }: Record<string, unknown>) {
  const [first = ''] = told.replaceAll(LINK, '$1').replaceAll('**', '').split('\n')
  for (const [records, form] of RECORDS) {
    const { whose, when = '' } = form.exec(first)?.groups ?? {}
    if (!whose) continue
    // what is left of leave is of the whole year
    const then =
      records === 'leave' ? '' : withDaysFixed(when, clockOf(call), true).replace(/^(?:in|of|on) /, '')
    const isReaders = String(who).toLowerCase().startsWith(givenName(whose).toLowerCase())
    if (/[\u0980-\u09ff]/.test(String(what))) {
      const owner = isReaders ? 'আপনার' : OWN.test(whose) ? 'আমার' : `${givenName(whose)}-এর`
      return `${owner} ${IN_BANGLA[records]}${then && ` (${then})`}`
    }
    const owner = isReaders ? 'your' : OWN.test(whose) ? 'my' : `${givenName(whose)}’s`
    return `${owner} ${records}${then && ` ${then.startsWith('from ') ? '' : 'of '}${then}`}`
  }
  return undefined
}

const OWN = /^(?:your?|from your)$/i
const SOMEBODY = "(?<whose>your|\\p{Lu}[\\p{L}. ]+?(?=['’]s ))(?:['’]s)?"
const WHEN = '(?<when>(?:(?:in|of|on|this|last) )?[\\p{L}\\d ]{3,20})'
const DAY = '(?<when>yesterday|today|on \\d{1,2} \\p{L}+ \\d{4})'
const RECORDS = (
  [
    ['attendance', `^${SOMEBODY} attendance ${WHEN}:$`],
    ['attendance', `^(?<whose>you|\\p{Lu}[\\p{L}. ]+?) came at \\d+:\\d\\d ${DAY}`],
    ['leave', `^${SOMEBODY} leave ${WHEN}, `],
    ['pay', `^(?:from )?${SOMEBODY} pay (?:(?:was|is) ৳\\S+ gross a month )?${WHEN}[,.]`],
  ] as const
).map(([records, form]) => [records, new RegExp(form, 'iu')] as const)

const IN_BANGLA = { attendance: 'হাজিরা', leave: 'ছুটি', pay: 'বেতন' }
