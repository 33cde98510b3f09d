import { NO_CONTACT, reasonsAfter, UNQUALIFIED, WRONG_NUMBER } from '../../../model/leads/call-log'
import { normText } from '../../../model/words'
import { Unclear } from '../../kernel/skill'
import { outcomeIn } from './call-outcome'

/** "Too expensive" is “Price too high”, where the company has only one such reason. */
const MEANT_BY = [
  /(?<!\p{L})(?:(?:too |very )?expensive|costly|pric(?:e|es|ey|y)|dami? (?:besh?i|onek))(?!\p{L})|দাম(?:ি)? ?(?:বেশি|অনেক)/iu,
  /(?<!\p{L})(?:some(?:one|body|where) else|elsewhere|another (?:company|supplier|factory|seller|shop|place)|competitor|onn?o \p{L}+ theke)(?!\p{L})|অন্য \S+(?: কাছ)? থেকে/iu,
]

/** Why they said no in a call. Closed leads are counted by the company's own reasons. */
export function reasonOfCall(all: string[], outcome: 'not' | 'unq', typed = '', note = '') {
  const reasons = reasonsAfter(outcome, all)
  const found = reasonMeant(reasons, typed, note)
  if (found) return found
  throw new Unclear('reason', {
    question: outcome === 'unq' ? 'Why are they no fit?' : 'Why did they say no?',
    options: reasons.map(label => ({ label })),
  })
}

function reasonMeant(reasons: string[], typed: string, note = '') {
  const found =
    reasons.find(reason => normText(reason) === normText(typed)) ??
    reasons.find(reason => normText(note).includes(normText(reason)))
  if (found) return found
  const [meant, ...others] = MEANT_BY.flatMap(kind =>
    kind.test(`${typed} ${note}`) ? reasons.filter(reason => kind.test(reason)) : [],
  )
  return others.length ? undefined : meant
}

/** Why a lead is closed of which no call is told: also as nobody can be reached. */
export function reasonToClose(all: string[], said = '') {
  // whoever is asked again later isn't closed
  const reasons = all.filter(reason => !reason.startsWith('Bad timing'))
  const outcome = outcomeIn(said, false)
  const begins =
    outcome === 'wrong number'
      ? WRONG_NUMBER
      : outcome && ['no answer', 'busy', 'switched off'].includes(outcome)
        ? NO_CONTACT.replace(/ \d.*$/, '')
        : undefined
  const unreached = begins && reasons.find(reason => reason.startsWith(begins))
  const found = unreached ?? reasonMeant(reasons, said, said)
  if (found) return found
  const refused = outcome === 'not interested' && reasons.filter(reason => /not interested/i.test(reason))
  if (refused && refused.length === 1) return refused[0] as string
  const fitting = outcome === 'no fit' ? reasons.filter(reason => reason.startsWith(UNQUALIFIED)) : reasons
  throw new Unclear('reason', {
    question: 'Why is the lead closed?',
    options: fitting.map(label => ({ label })),
  })
}
