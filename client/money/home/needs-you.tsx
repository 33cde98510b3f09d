/*
 * Lists what waits for a person in Money, each row with its reason and a button that leads to the
 * right page. Needs come ready and in order from the overview figures; here they are only cut down
 * to the pages this person may open, and folded on small screens. A row for sorting bank lines
 * stands above them and opens the sorting dialog, not a page.
 */
import type { OverviewFigures, SortSummary } from '../../../model/money/overview'
import { plural, upperFirst } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { PageLink } from '../../ui/page-link'
import { useFoldedList } from '../../ui/use-folded-list'
import { useMedia } from '../../ui/use-media'
import { MoneyAmount } from '../kit/money-amount'
import { openMoneySort } from '../sorting/open-money-sort'
import { Section } from './section'

/**
 * Applies below 768 pixels wide; wider screens show the whole list.
 */
const MOST_ON_PHONES = 4
/**
 * Looked up by a need's urgency. 0 and 1 have no words, so such a row shows just its reason, while
 * 2 gives "Due within 7 days" followed by a dot and the reason.
 */
const URGENCY = ['', '', 'Due within 7 days', 'Late or due today']

/** What waits for a person, with the reason it is there. */
export function NeedsYou({ figures: { needs, status, sort } }: { figures: OverviewFigures }) {
  const { go, allows } = useApp()
  // Keeps out rows whose button would lead to a page the person can't open. The counts below use
  // this list, not needs.
  const mine = needs.filter(({ go: { page } }) => allows(page))
  const most = useMedia('(min-width: 768px)') ? mine.length : MOST_ON_PHONES
  // On a phone with 10 needs, 4 are shown and the link reads "Show 6 more". On a wide screen the
  // limit equals the length, so nothing is left to fold.
  const { shown, link } = useFoldedList(mine, most, `Show ${mine.length - most} more`)
  // The sorting row counts as something waiting, so the list is drawn for it even without needs.
  // "Nothing waits for you" appears only if there is no status either, as that line already asks
  // for something. Each need's key also makes the id that ties its button to its text for screen
  // readers, so keys must be unique. Only urgency 3 gets the filled button.
  return (
    <Section
      tour="money-needs"
      title="Needs you"
      desc={
        mine.length
          ? `${sort ? 'What Vexo can sort, then the most money at stake.' : 'The most money at stake first.'} Each row says why it is where it is.`
          : undefined
      }
    >
      {status && (
        <p className="mb-3 text-sm text-warn">
          {status} {allows('money.import') && <PageLink page="money.import">Upload a statement</PageLink>}
        </p>
      )}
      {mine.length || sort ? (
        <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
          {sort && <SortRow sort={sort} />}
          {shown.map(({ key, text, money_p, urgency, verb, why, go: { page, params } }) => (
            <li key={key} className="flex flex-wrap items-center gap-3 px-4 py-3">
              <span id={`need-${key}`} className="min-w-0 grow basis-52 text-sm">
                {text}
                <span className="block text-compact text-muted">
                  {upperFirst([URGENCY[urgency], why].filter(Boolean).join(' · '))}
                </span>
              </span>
              <span className="flex items-center gap-3 max-sm:w-full">
                {money_p > 0 && <MoneyAmount p={money_p} strong />}
                <Button
                  size="sm"
                  aria-describedby={`need-${key}`}
                  variant={urgency === 3 ? 'default' : 'outline'}
                  className="ml-auto"
                  onClick={() => go(page, params)}
                >
                  {verb}
                </Button>
              </span>
            </li>
          ))}
          {link && <li className="px-4 py-3">{link}</li>}
        </ul>
      ) : (
        !status && <p className="text-muted text-sm">Nothing waits for you in Money.</p>
      )}
    </Section>
  )
}

/** What can be approved in one go. */
const SortRow = ({ sort: { to_approve, lines, money_p } }: { sort: SortSummary }) => (
  <li className="flex flex-wrap items-center gap-3 px-4 py-3">
    <span className="min-w-0 grow basis-52 text-sm">
      {to_approve ? `${to_approve} ready for you to approve` : `${plural(lines, 'bank line')} Vexo can sort`}
      <span className="block text-compact text-muted">
        Vexo proposes, Money checks every figure, you approve
      </span>
    </span>
    <span className="flex items-center gap-3 max-sm:w-full">
      {money_p > 0 && <MoneyAmount p={money_p} strong />}
      <Button size="sm" className="ml-auto" onClick={() => openMoneySort({ scope: 'all' })}>
        Sort with Vexo
      </Button>
    </span>
  </li>
)
