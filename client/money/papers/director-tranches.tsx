/*
 * Shows what directors have paid for the company out of their own pocket: first the sums still
 * waiting, then those already turned into director loans. One call brings both lists. Finance can
 * convert a waiting sum after confirming it, and the reload handed down as onDone then fetches
 * both lists again, so no row is moved between them locally. Single costs and finished conversions
 * both open as money entries.
 */
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import type { PaidCost, PendingTranche, Tranches } from '../../../model/money/founder'
import { formatMoney } from '../../../model/money-text'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { Card, Row, Section } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { EmptyState } from '../../ui/states'
import { useFoldedList } from '../../ui/use-folded-list'
import { MoneyAmount } from '../kit/money-amount'
import { useMoneyRights } from '../kit/money-section'

/** Company costs that directors paid themselves, until Finance makes them part of their loans. */
export function DirectorTranches() {
  const { data, error, reload } = useLoaded(() => rpc('acc.tranches.list'), [], { seenAs: 'money:tranches' })
  // Without data there is either an error or a load still under way, and NotLoaded covers both.
  // Once data is there the lists are drawn, whatever error holds.
  if (!data) return <NotLoaded error={error} retry={reload} rows={2} compact />
  const { pending, converted } = data
  return (
    <Section title="Paid personally: each director's next tranche">
      <div className="grid grid-cols-1 gap-4">
        {pending.map(tranche => (
          <Pending key={tranche.party_id} tranche={tranche} onDone={reload} />
        ))}
        {converted.length > 0 && <Converted tranches={converted} />}
        {!pending.length && !converted.length && (
          <EmptyState
            compact
            title="Nothing paid personally"
            body="When a director pays a company cost themselves and it is booked, it waits here until Finance converts it into their loan."
          />
        )}
      </div>
    </Section>
  )
}

const FIRST = 5

function Pending({ tranche, onDone }: { tranche: PendingTranche; onDone(): void }) {
  // obstacle is a text saying why this sum can't be converted now. It disables the button and is
  // shown under the rates, to Finance alone.
  const { party_id, name, total_p, entries, rates, obstacle } = tranche
  const { finance } = useMoneyRights()
  const { busy, step } = useStep()
  // Folding touches only the cost rows. The heading counts entries, so 12 costs still read as 12
  // expenses while fewer rows are on screen.
  const { shown, link } = useFoldedList(entries, FIRST)
  const convert = async () => {
    const isSure = await ask({
      title: `Convert ${formatMoney(total_p)} into ${name}'s loan?`,
      body: 'The company then owes it as a loan from the director. Deleting the entry takes this back.',
      confirm: 'Convert into loan',
    })
    // Backing out of the question ends here, before a request or a reload.
    if (!isSure) return
    await step('convert', async () => {
      // The total goes along with the party, so the request carries the very sum that the question
      // named, even if another cost was booked in the meantime.
      const { no } = await rpc('acc.tranche.convert', party_id, total_p)
      toast.success(`Converted into ${name}'s loan (${no})`)
    })
    // Placed after the awaited step, so the lists are not fetched again while the conversion is
    // still running.
    onDone()
  }
  return (
    <Card>
      <Row className="flex-wrap gap-y-2">
        <span className="min-w-0 grow basis-60 text-sm">
          <span data-vexo-money="" className="font-medium">
            {name}: {formatMoney(total_p)} in {plural(entries.length, 'expense')}
          </span>
          {rates.map(rate => (
            <span key={rate.cur} className="block text-compact text-muted">
              {rateText(rate)}
            </span>
          ))}
          {finance && obstacle && <span className="block text-compact text-muted">{obstacle}</span>}
        </span>
        {finance && (
          <Button size="sm" variant="outline" disabled={Boolean(busy || obstacle)} onClick={convert}>
            {busy ? 'Converting…' : 'Convert into loan'}
          </Button>
        )}
      </Row>
      {shown.map(cost => (
        <Cost key={cost.journal_id} cost={cost} />
      ))}
      {link && <Row className="text-sm">{link}</Row>}
    </Card>
  )
}

/**
 * For example, cur USD with rate 120 and own set gives "USD charges at your own rate, 120 on …";
 * without own the same figures are worded as the bank's rate under the board's rule.
 */
const rateText = ({ cur, rate, on_date, own }: PendingTranche['rates'][number]) =>
  own
    ? `${cur} charges at your own rate, ${rate} on ${shortDate(on_date)}`
    : `${cur} charges at Bangladesh Bank's ${rate} on ${shortDate(on_date)} (the board's rule)`

/**
 * An empty memo gives way to the entry's number, so the row still has something to be recognised
 * by. The peek link and the click lead to the same entry.
 */
function Cost({ cost: { journal_id: id, entry_date, memo, no, amount_p } }: { cost: PaidCost }) {
  const { go } = useApp()
  return (
    <Row {...peekLink('money.entry', { id })} className="text-sm" onClick={() => go('money.entry', { id })}>
      <span className="num w-24 shrink-0 text-muted">{shortDate(entry_date)}</span>
      <span className="min-w-0 grow truncate">{memo || no}</span>
      <MoneyAmount p={amount_p} decimals={2} />
    </Row>
  )
}

/**
 * The id of a conversion is opened as a money entry, just as the journal_id of a single cost is.
 */
const Converted = ({ tranches }: { tranches: Tranches['converted'] }) => {
  const { go } = useApp()
  return (
    <Card>
      {tranches.map(({ id, no, name, total_p, approved_on, costs, by_name }) => (
        <Row
          key={id}
          {...peekLink('money.entry', { id })}
          className="text-muted text-sm"
          onClick={() => go('money.entry', { id })}
        >
          <span data-vexo-money="">
            {name}: {formatMoney(total_p)} converted into the director loan on {shortDate(approved_on)} ({no},{' '}
            {plural(costs, 'expense')}, by {by_name})
          </span>
        </Row>
      ))}
    </Card>
  )
}
