import type { ReadCall } from '../../../kernel/call'
import { lastUses } from '../after-answer/how-it-stands'
import { clockOf } from '../days/company-clock'
import { timeOf } from '../days/time-before'
import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'

/** In December, leave in January, "how many casual days will I have left?": those of the year in which that leave lies */
export function withYearOfLeave(call: ReadCall, text: string, { messages, skills }: Turn) {
  const [use] = lastUses(messages)
  const shown = skills.find(({ name }) => name === use?.skill)
  if (shown?.cancelledBy !== 'leave_withdraw' || !IS_LEFT.test(text) || NAMES_YEAR.test(text)) return text
  const year = timeOf(call, skills, use)?.from.slice(0, 4) ?? ''
  return year > clockOf(call).today.slice(0, 4)
    ? `${text.replace(/[^\p{L}\p{M}\p{N}]+$/u, '')} in ${year}?`
    : text
}

const IS_LEFT = writtenSo(
  '^(?:(?:and|so|then|ok(?:ay)?|ar|tah?ole|আর|তাহলে)[\\s,]+)*(?:how (?:many|much) .*\\b(?:left|remain\\w*)|.*(?:koto|koy|কত|কয়).* (?:thakb|baki|thake|থাকব|বাকি|থাকে))',
)
const NAMES_YEAR = writtenSo('[\\d০-৯]{4}|year|bochh?or|বছর')
