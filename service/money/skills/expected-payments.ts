import { shortDate } from '../../../model/dates'
import { poisha } from '../../../model/poisha'
import type { Work } from '../../kernel/skill'
import { taka } from './taka'

/** What is expected without an invoice or a bill is in no report of debts; whose it is stands only in its own words. */
export async function expectedPayments(work: Work, { of: name, until }: { of?: string; until?: string }) {
  const { items } = await work.ask('acc.openitems.list')
  const theirs = name
    ? work.called(items, ({ label, ref }) => `${label} ${ref}`, name.replace(LEGAL_FORM, ''))
    : items.filter(({ dir }) => dir === 'in')
  return theirs
    .filter(({ date }) => !until || (date && date <= until))
    .map(({ dir, label, ref, date, remaining_p }) => {
      const amount = `**${taka(poisha(remaining_p))}**`
      const what = [label, ref].filter(Boolean).join(', ')
      const day = date && ` ${date < work.today ? 'since' : 'on'} ${shortDate(date)}`
      return `${amount} is ${dir === 'in' ? 'expected to come in' : 'still to be paid'}${day}: ${what}.`
    })
}

/** "Shapla Fashion Ltd" is mostly written without its end. */
const LEGAL_FORM = /(?:[\s,]+(?:pvt|private|co|ltd|limited|llc|inc|plc|gmbh|ab)\b\.?)+$/i
