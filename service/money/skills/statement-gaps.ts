import { shortDate } from '../../../model/dates'
import type { BankLine } from '../../../model/money/bank-review'
import type { MoneyPlace } from '../../../model/money/place'
import { poisha } from '../../../model/poisha'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import type { Found, Work } from '../../kernel/skill'
import { placesCalled } from './payments'
import { lineText } from './payments-without-contact'
import { taka } from './taka'

/** "Why doesn't the bank match?", "bkash er statement ta mile na keno" */
export const DIFFERS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:match(?:es|ing)?|tall(?:y|ies|ying)|differs?|different|difference|mil(?:e|ch?h?e|te?se|lo|ay|ano)|gormil|মেলে|মিল(?:ে|ছে|ল|লো|ায়)?|গরমিল)(?![\\p{L}\\p{M}])',
)

/** "Current account er balance statement er shathe miltese na keno": both that are held against each other */
export const ACCOUNT_AND_STATEMENT = writtenSo(
  '^(?=.*(?:bank|account|bkash|cash|ব্যাংক|একাউন্ট|অ্যাকাউন্ট|বিকাশ)).*(?:statement|books|hish?ab|স্টেটমেন্ট|হিসাব)',
)

/** Of each account, whether the books say what its last statement or count did, and what stands between both. */
export async function statementGaps(work: Work, typed?: string): Promise<Found> {
  const [{ places }, { files, lines }, called] = await Promise.all([
    work.ask('acc.places.summary'),
    work.ask('acc.review.inbox', 'all'),
    typed ? placesCalled(work, typed) : [],
  ])
  const open = places.filter(({ closed_on, kind }) => !closed_on && kind !== 'personal')
  const asked = called.length ? called : open
  const inbox = work.link('the inbox', 'money.review')
  const told = asked.flatMap(place => {
    const aside = files.filter(({ place_name }) => place_name === place.name)
    const toSort = lines.filter(({ place_id }) => place_id === place.id)
    const lacking = toSort.filter(line => !isInBooks(line))
    return [
      `**${place.name}**: ${standingOf(place, { isOlder: aside.length > 0, isLacking: lacking.length > 0 })}`,
      ...aside.map(
        ({ file_name, problem }) =>
          `- Its statement ${quote(file_name, 80)} isn’t in the books, as it doesn’t add up. ${quote(problem, 200)} Put it right in ${inbox}.`,
      ),
      ...(place.matches ? [] : [...pointsOf(lacking, lineText, inbox), ...movedSince(place)]),
    ]
  })
  return { text: told.join('\n'), isWritten: true }
}

/** Typed before the bank told of it: its line only waits to be tied to the entry. */
const isInBooks = ({ suggestion }: BankLine) => suggestion?.proposal.decision.kind === 'link'

const movedSince = ({ since_p }: MoneyPlace) =>
  since_p
    ? [
        `Since then, ${taka(poisha(Math.abs(since_p)))} more ${since_p < 0 ? 'went out' : 'came in'} by the books.`,
      ]
    : []

function standingOf(place: MoneyPlace, { isOlder, isLacking }: { isOlder: boolean; isLacking: boolean }) {
  const { balance_p, statement_p, matches, since_p, as_of, as_of_kind } = place
  if (statement_p === null) return `${taka(balance_p)} by the books; no statement or count is known`
  const both = `${taka(balance_p)} by the books, ${taka(statement_p)} ${as_of_kind === 'counted' ? 'counted on' : 'by the statement of'} ${shortDate(as_of)}`
  if (!matches) return `${both}. ${isLacking ? 'Not in the books yet:' : 'The books differ from it.'}`
  if (isOlder) return `${both}.`
  return since_p ? `${both}, and ${taka(since_p)} in the books since: that fits.` : `${both}: that fits.`
}
