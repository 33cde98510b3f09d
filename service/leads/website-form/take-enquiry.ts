/*
 * Shows the enquiry form and turns what is sent into a lead. lookAtEnquiry checks everything with
 * a call that only reads and gives back either an enquiry or a page to show again; takeEnquiry
 * then writes the enquiry down. Both look the form up anew, since it can be switched off or get a
 * new address in between.
 */
import { z } from 'zod'
import type { WrittenPage } from '../../../model/kernel/written-page'
import { withoutUnseen } from '../../../model/words'
import { EMAIL, PHONE } from '../../kernel/arguments'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { refuseEndedLink } from '../../kernel/refusal'
import { nowOf } from '../work/change-lead'
import { takeIn } from '../work/take-in'
import { checkRoom, isAnswered, isFirstAnswer, mustAnswer, sumOf } from './flood'
import { formPage, LONGEST_MESSAGE, offPage, thanksPage } from './form-page'
import { formAt } from './website-form'

/** What visitors see at the form's address. */
export function enquiryPage(call: ReadCall, key: string) {
  const form = formAt(call, key)
  if (!form) return undefined
  return form.on ? formPage(form, { mark: randomText(), values: {}, problems: {} }) : offPage()
}

/**
 * Unseen signs and outer blanks go first, so the length counts only what is left, and a name of
 * blanks alone is too short.
 */
const line = (longest: number) => z.string().overwrite(withoutUnseen).trim().max(longest)
/**
 * Fields not named here, such as the mark and the answer, are dropped from the result.
 */
const ENQUIRY = z.object({
  name: line(120).min(1, 'Write your name.'),
  phone: PHONE.refine(Boolean, 'Write your phone number.'),
  email: z.union([z.literal(''), EMAIL]).default(''),
  business: line(120).default(''),
  message: z.string().trim().max(LONGEST_MESSAGE).default(''),
})

interface Looked {
  enquiry?: z.infer<typeof ENQUIRY>
  /** the form once more, where something is to be mended */
  again?: WrittenPage
}

/** Before anybody's save has to wait for it: most of a flood ends here. */
export function lookAtEnquiry(call: ReadCall, key: string, fields: Record<string, string>): Looked {
  const form = formAt(call, key) ?? refuseEndedLink()
  if (!form.on) return { again: offPage() }
  const read = ENQUIRY.safeParse(fields)
  // With several problems in one field, the last one is shown.
  const problems: Record<string, string> = Object.fromEntries(
    read.error?.issues.map(({ path, message }) => [path[0], message]) ?? [],
  )
  // Counts this visit as well, so it is asked once for each sending.
  const isDoubtful = mustAnswer(call, fields)
  const isHuman = !isDoubtful || isAnswered(call, fields)
  if (read.success && isHuman) {
    checkRoom(call)
    // Comes last because it uses up the sum: a mistyped phone number must not cost the visitor a
    // right answer.
    if (!isDoubtful || isFirstAnswer(call, fields)) return { enquiry: read.data }
  }
  if (isDoubtful) problems.answer = 'One question more, to keep machines out.'
  // A new mark makes a new sum, so the old answer is emptied below.
  const mark = randomText()
  const question = isDoubtful ? sumOf(call, mark).question : undefined
  return { again: formPage(form, { mark, values: { ...fields, answer: '' }, problems, question }) }
}

export function takeEnquiry(call: ChangeCall, key: string, { enquiry }: Looked) {
  const form = formAt(call, key) ?? refuseEndedLink()
  if (!form.on || !enquiry) return offPage()
  const { message: notes, business: biz, ...person } = enquiry
  takeIn(call, { ...person, biz, notes, cameIn: nowOf(call), cameFrom: form.source })
  return thanksPage(form)
}
