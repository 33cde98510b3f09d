/*
 * Goes through issued and withdrawn letters and picks the private ones that may show pay. The
 * choice rests on the template's present wording, not on the words a letter went out in, and a
 * letter whose paper is missing is no obstacle.
 */
import { isPayWording, isPrivateWording } from '../../../model/letters/field-values'
import { remembered } from '../../../model/remembered'
import { Documents } from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import { LETTER_FIELDS } from '../fields'
import { wordingOf } from '../templates/templates'
import { IssuedDocuments } from './issued-documents'
import { paperOf } from './send-file'

/** Earlier letters don't say whether they show pay: of the private ones, all may that aren't known to show something else. */
export function keepPayLetters(call: ChangeCall) {
  const mayShowPay = remembered((template: string) => {
    const { body, asks } = wordingOf(call, template) ?? {}
    // Without wording there is nothing to judge by. Wording that isn't private can't explain why
    // the letter was, so it must have gone out in other words: both count as pay.
    if (!body || !asks || !isPrivateWording(body, LETTER_FIELDS, asks)) return true
    return isPayWording(body, LETTER_FIELDS, asks)
  })
  const issued = call.records(IssuedDocuments)
  const documents = call.records(Documents)
  for (const { id, letter, isPrivate } of issued.find({ status: { in: ['issued', 'withdrawn'] } })) {
    if (!isPrivate || !letter || !mayShowPay(letter.template)) continue
    issued.change(id, { showsPay: true })
    if (documents.get(paperOf(id))) documents.change(paperOf(id), { access: 'owners' })
  }
}
