import { bdMoment } from '../../../model/dates'
import { printedName } from '../../../model/letters/letter'
import { letterDate } from '../../../model/letters/letter-texts'
import type { ReadCall } from '../../kernel/call'
import { companyDetailsOn } from '../../kernel/company-details'
import type { PlainPage } from '../../kernel/http'
import { asItStood } from '../../kernel/store/as-it-stood'
import { People } from '../../people'
import { IssuedDocuments } from '../sending/issued-documents'
import { type Reference, References } from './references'

/** For an embassy, a bank or an employer who was shown a letter: nothing that its paper doesn't say already. */
export function checkPage(call: ReadCall, code: string): PlainPage | undefined {
  const taken = call.records(References).first({ verify: code })
  // a number that was taken is on no paper before its letter is issued
  if (!taken?.letter) return undefined
  const { ref, name, day, withdrawnAt } = taken
  if (withdrawnAt)
    return {
      status: 200,
      title: 'This letter was withdrawn',
      text: `That was on ${letterDate(bdMoment(new Date(withdrawnAt)))}. It no longer stands.`,
    }
  return {
    status: 200,
    // Not that it is genuine: anybody can found a company of any name. So nothing that it wrote stands in our sentences.
    title: 'This letter is on record',
    text: 'It was issued with VexoKX, and it still stands. We have not verified the company. Compare these lines, which it wrote, with the paper in your hands.',
    facts: (
      [
        ['Letter', name],
        ...addresseeOf(call, taken),
        ['Reference', ref],
        ['Date', letterDate(day)],
        ['Company', companyNameOn(call, day)],
      ] satisfies [string, string][]
    ).map(([label, value]) => [label, inShort(value)]),
    note: 'Each company writes its own name. If in doubt, call the company at a number you found elsewhere.',
  }
}

/** A name, with no room for a story. */
const inShort = (text: string) => (text.length > 100 ? `${text.slice(0, 99)}…` : text)

/** Else a code would also make a letter genuine onto which somebody copied it, under another name. */
function addresseeOf(call: ReadCall, { letter = '', day }: Reference): [string, string][] {
  const person = call.records(People).get(call.records(IssuedDocuments).get(letter)?.personId ?? '')
  return person ? [['Issued to', asItStood(person, call.records(People).past(person.id), day).name]] : []
}

/** A company that has another name by now still has the old one on the paper. */
function companyNameOn(call: ReadCall, day: string) {
  const { name, papers } = companyDetailsOn(call, day)
  return printedName({ name, legalName: papers?.legalName ?? '' })
}
