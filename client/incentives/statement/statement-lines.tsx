/*
 * Shows the lines of a statement in one section per scheme, each headed by the sum of its amounts.
 * Lines are grouped by scheme name, then each is drawn with its wording, dates and amount. Where
 * `onAsk` is given, a line also offers a link that passes on a short text naming it. The first
 * line on the page carries the anchors for the tour.
 */
import { shortDay } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { IncentiveLine, IncentiveStatement } from '../../../model/incentives/statement'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { LinkButton } from '../../ui/form/link-button'
import { Card, MetaLine, Section } from '../../ui/layout'
import { OutsideText } from '../../ui/outside-text'
import { EmptyState } from '../../ui/states'
import { Taka } from '../taka'

interface StatementLinesProps {
  statement: IncentiveStatement
  /** about a line, as it is worded here */
  onAsk?: ((line: string) => void) | undefined
}

/** Every amount and why, scheme by scheme. */
export function StatementLines({ statement: { lines, locked }, onAsk }: StatementLinesProps) {
  // Without lines there is nothing to group, so a message stands in. A locked month is told as
  // final, an unlocked one as still to be filled.
  if (!lines.length)
    return (
      <div className="mb-10">
        <EmptyState
          title="Nothing yet"
          body={
            locked
              ? 'Nothing was earned in this month.'
              : 'Lines appear here as sales are made and scores are entered.'
          }
        />
      </div>
    )
  // Lines with an empty scheme name are gathered under "Other". `place + at` is 0 only for the
  // first line of the first section: the second line there gives 0 + 1, and the first line of the
  // next section gives 1 + 0.
  return [...groupBy(lines, ({ schemeName }) => schemeName || 'Other')].map(([scheme, own], place) => (
    <Section key={scheme} title={scheme} aside={<Taka amount={sumOf(own, ({ amount }) => amount)} />}>
      <Card>
        {own.map((line, at) => (
          <Line key={at} line={line} onAsk={onAsk} isFirst={place + at === 0} />
        ))}
      </Card>
    </Section>
  ))
}

interface LineProps extends Pick<StatementLinesProps, 'onAsk'> {
  line: IncentiveLine
  /**
   * True for a single line, so that each tour anchor occurs at most once on the page.
   */
  isFirst: boolean
}

function Line({ line, onAsk, isFirst }: LineProps) {
  const { partLabel, customer, biz, text, paidOn, cancelledOn, amount, type } = line
  // This text is what `onAsk` receives, so it has to identify the line by itself. Empty parts are
  // dropped first, so a line without a customer reads as rule and amount with one dot between
  // them. The rule is kept here even where the row's heading shows the customer instead.
  const about = [partLabel, customer, formatTaka(amount)].filter(Boolean).join(' · ')
  return (
    <div
      data-tour={isFirst ? 'st-lines' : undefined}
      className="flex items-start gap-4 border-line border-t px-4 py-3 first:border-t-0"
    >
      <div className="min-w-0 grow">
        {customer ? (
          <OutsideText className="block break-words font-medium">
            {[customer, biz].filter(Boolean).join(' · ')}
          </OutsideText>
        ) : (
          <p className="font-medium">{partLabel}</p>
        )}
        <div data-vexo-money="">
          <MetaLine
            items={[
              text,
              paidOn && `first paid ${shortDay(paidOn)}`,
              cancelledOn && `cancelled ${shortDay(cancelledOn)}`,
            ]}
          />
        </div>
        {onAsk && (
          <p data-tour={isFirst ? 'st-ask' : undefined} className="mt-1 text-compact">
            <LinkButton quiet onClick={() => onAsk(about)}>
              Ask about this
            </LinkButton>
          </p>
        )}
      </div>
      <Taka amount={amount} className={type === 'clawback' ? 'font-medium' : ''} />
    </div>
  )
}
