/*
 * Draws a month's statements as a list, a line for each person, and offers on a line the step that
 * fits that person's status. Everything shown comes from the month passed in: PeopleOfMonth hands
 * its people to VirtualList, and PersonLine reads both the person and the month-wide rules. A line
 * opens the statement; marking paid or taking that back goes up through onStep, and nothing is
 * saved here.
 */
import { Ellipsis } from 'lucide-react'
import { useRef } from 'react'
import type { IncentiveMonth, MonthOfPerson } from '../../../model/incentives/statement'
import { formatTaka } from '../../../model/money-text'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { ICON_BUTTON } from '../../ui/toolbar'
import { VirtualList } from '../../ui/virtual-list'
import { PayStatusBadge } from '../statement/pay-status-badge'
import { Taka } from '../taka'
import type { MonthStep } from './month-step'

/**
 * Shared by the heading row and the person lines, so their columns match. Below lg the heading and
 * the From cell are hidden, which leaves four cells to fall into two rows of two. From lg there
 * are five columns, the last for the actions, which has no heading.
 */
const COLUMNS =
  'grid items-center gap-x-4 px-4 grid-cols-[minmax(0,1fr)_auto] lg:grid-cols-[minmax(0,1fr)_minmax(0,1.2fr)_7rem_5.5rem_5.5rem]'

interface PeopleOfMonthProps {
  month: IncentiveMonth
  onStep(step: MonthStep): void
}

/** What each person earned in a month, and whether it was sent. */
export const PeopleOfMonth = ({ month, onStep }: PeopleOfMonthProps) => (
  <Card>
    <div className={mergeClasses(COLUMNS, 'py-2.5 text-compact text-muted max-lg:hidden')}>
      <span>Person</span>
      <span>From</span>
      <span className="text-right">Total</span>
      <span>Status</span>
    </div>
    <VirtualList
      animate={false}
      className="lg:border-line lg:border-t"
      divided
      items={month.people}
      keyOf={({ id }) => id}
      render={(person, place) => (
        <PersonLine person={person} month={month} onStep={onStep} isFirst={place === 0} />
      )}
    />
  </Card>
)

interface PersonLineProps extends PeopleOfMonthProps {
  person: MonthOfPerson
  isFirst: boolean
}

/**
 * The opener's after: layer covers the row, which is relative, so a click beside the name opens
 * the statement too. The actions cell is relative as well and comes later, so its buttons stay
 * above that layer. On small screens the badge is indented by 42px, the 30px avatar and its 12px
 * gap, to stand under the name.
 */
function PersonLine({ person, month, onStep, isFirst }: PersonLineProps) {
  const { go } = useApp()
  const opener = useRef<HTMLButtonElement>(null)
  const { id, name, byScheme, total, status, openQuestions } = person
  // Mark paid shows for an approved total above nothing, and not where the month is paid with
  // salary.
  const { canApprove, payWithSalary, schemes } = month
  // The key is called name but holds the person's id. The peek link and the click share this
  // object, so both lead to the same statement.
  const statement = { month: month.month, name: id }
  // With no schemes this is an empty list, and the cell falls back to "Nothing this month".
  const from = Object.entries(byScheme).map(([scheme, amount]) => `${schemes[scheme]} ${formatTaka(amount)}`)
  return (
    <div
      {...peekLink('incentives.statement', statement)}
      data-tour={isFirst ? 'stm-list' : undefined}
      className={mergeClasses(COLUMNS, 'relative gap-y-2 py-3 transition-colors hover:bg-hover')}
    >
      <button
        ref={opener}
        type="button"
        onClick={() => go('incentives.statement', statement)}
        className="no-hit flex min-w-0 items-center gap-3 text-left after:absolute after:inset-0"
      >
        <Avatar id={id} name={name} size={30} />
        <span className="min-w-0">
          <span className="block truncate font-medium">{name}</span>
          {openQuestions > 0 && (
            <span className="block text-compact text-info">{plural(openQuestions, 'question')}</span>
          )}
        </span>
      </button>
      <span data-vexo-money="" className="num text-compact text-muted max-lg:hidden">
        {from.join(' · ') || 'Nothing this month'}
      </span>
      <span className="text-right font-semibold">
        <span className="sr-only">Total </span>
        <Taka amount={total} />
      </span>
      <span className="max-lg:pl-[42px]">
        <PayStatusBadge status={status} />
      </span>
      <span className="relative justify-self-end">
        {canApprove && status === 'Approved' && total > 0 && !payWithSalary && (
          <Button
            variant="outline"
            size="sm"
            data-tour="stm-paid"
            onClick={() => {
              // this button goes once they are paid: the keyboard goes on from their line
              opener.current?.focus()
              onStep({ kind: 'paid', person })
            }}
          >
            Mark paid
          </Button>
        )}
        {canApprove && status === 'Paid' && (
          <PaidRowMenu onTakeBack={() => onStep({ kind: 'unpaid', person })} />
        )}
      </span>
    </div>
  )
}

const PaidRowMenu = ({ onTakeBack }: { onTakeBack(): void }) => (
  <DropdownMenu>
    <DropdownMenuTrigger aria-label="More" className={mergeClasses(ICON_BUTTON, '-my-1.5')}>
      <Ellipsis aria-hidden="true" />
    </DropdownMenuTrigger>
    <DropdownMenuContent align="end">
      <DropdownMenuItem onSelect={onTakeBack}>Take back “paid”…</DropdownMenuItem>
    </DropdownMenuContent>
  </DropdownMenu>
)
