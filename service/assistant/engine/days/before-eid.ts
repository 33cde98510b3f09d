import { periodText, todayBd } from '../../../../model/dates'
import type { ReadCall } from '../../../kernel/call'
import { companyCalendar } from '../../../time'
import { writtenSo } from '../reading/written-so'

/** "Which orders ship before Eid?", "ঈদের আগে কোন বিল দিতে হবে": before the first day on which the company is closed for it. */
export function withEidDated(call: ReadCall, text: string) {
  const [said] = BEFORE_EID.exec(text) ?? []
  const today = todayBd(call.now)
  const eid =
    said && companyCalendar(call).holidays.find(({ day, name }) => day > today && /\beid\b|ঈদ/i.test(name))
  const day = eid && periodText(eid.day)
  return day ? text.replace(said, /^b/i.test(said) ? `before ${day}` : `${day} er age`) : text
}

const BEFORE_EID = writtenSo(
  '(?<!\\p{L})before (?:the )?eid(?: (?:holidays?|break|vacation))?(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:eid ?er|ঈদের) (?:(?:chh?utir|ছুটির) )?(?:age|আগে)(?![\\p{L}\\p{M}])',
)
