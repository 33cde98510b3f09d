import { CODE } from '../reading/record-codes'
import { writtenSo } from '../reading/written-so'

/** "Tell Tanvir PRO-6 is late and close it": he is to close it, or it is closed here. Both as they may be meant. */
export function eitherDoer(text: string): string[] {
  const { order, said, key, it, rest } = CLOSES_IT.exec(text)?.groups ?? {}
  return order ? [`${order}: ${said}${it}${rest}`, `${order} ${said}${key}${rest}`] : []
}
const CLOSES_IT = writtenSo(
  `^(?<order>(?:(?:please|pls) )?(?:tell|inform) \\p{L}+) (?<said>(?<key>${CODE}) (?:is|was|has)(?!\\p{L})[^:]{1,80}? and (?:close|finish|complete|cancel|reopen|mark) )(?<it>it)(?<rest>(?: (?:as )?(?:done|finished|complete|closed))?[\\s.!]*)$`,
)
