/*
 * Shows the month's sheet as a list of people that can be searched, with its totals, ways to add
 * somebody and notes on what is still open. Rows pass two sieves: first those that need fixing, if
 * asked for, and then the search. Nothing is edited here: a click hands the key of the line to
 * `onLine`, and so does adding somebody. While part of the month is still to be read, the rows
 * that are there show above a notice for the rest.
 */
import { Ellipsis } from 'lucide-react'
import { useState } from 'react'
import { monthYear } from '../../../../model/dates'
import { formatTaka } from '../../../../model/money-text'
import { plainName } from '../../../../model/names'
import { plural } from '../../../../model/words'
import { Button } from '../../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { LinkButton } from '../../../ui/form/link-button'
import { SearchInput } from '../../../ui/search-input'
import { VirtualList } from '../../../ui/virtual-list'
import { BankFileButton } from '../../run/bank-file-button'
import { VoidedRunsList } from '../../run/voided-runs-list'
import { RestToCome } from '../rest-to-come'
import { changeLines, isWhole, moveToMonth, readRest, sheetTotals, useSalaryPage } from '../salary-store'
import { foundBy, needsFixing, repeatedNames, repeatedTins } from '../sheet-figures'
import { blankSalaryLine } from '../working-line'
import { MissingPeople } from './missing-people'
import { SalaryMonthRow } from './salary-month-row'

interface PayTabProps {
  /** while there are any */
  onlyToFix: boolean
  /**
   * Called for a row that is clicked as well as for a line that was just added, which is on the
   * sheet by then.
   */
  onLine(key: string): void
  onPaste(): void
  onPeople(): void
}

/** What everybody is paid this month. */
export function PayTab({ onlyToFix, onLine, onPaste, onPeople }: PayTabProps) {
  const salary = useSalaryPage()
  const { month, answer, lines } = salary
  // Kept here and not in the store, so the search changes what is listed and nothing about the
  // month.
  const [typed, setTyped] = useState('')
  if (!answer) return null
  // May be missing, and the summary then stays empty.
  const totals = sheetTotals(salary)
  const isLocked = answer.run?.status === 'approved'
  // Taken from all lines and not from those listed, so a TIN stays marked as repeated when the
  // search hides the other person who has it.
  const repeated = repeatedTins(lines)
  // People who share a name get their staff number beside it, or else their id, so that their rows
  // can be told apart.
  const namesakes = repeatedNames(lines)
  // Empty both when nobody asked for it and when nothing needs fixing, and the next line treats
  // the two alike.
  const toFix = onlyToFix ? lines.filter(line => needsFixing(line, repeated)) : []
  // With 40 lines of which 2 need fixing, the search runs over those 2. Once both are put right
  // `toFix` is empty and all 40 come back, so the list doesn't end up blank while the filter is
  // still on.
  const found = foundBy(toFix.length ? toFix : lines, typed)
  // A line without an id isn't counted, though it has no `etds` mark either.
  const missing = lines.filter(({ id, etds }) => id && !etds).length

  // The line goes on the sheet before its key is handed on, because the key is of use only once it
  // can be found there.
  function addSomeone() {
    const line = blankSalaryLine()
    changeLines(all => [...all, line])
    onLine(line.key)
  }
  // A locked month offers the bank file in place of the menu for adding people, and drops the
  // hints on changing it. When no row is found, the text depends on why: a search without a match
  // says so, an empty month offers to set up people unless it is locked, and one that is still
  // being read says neither, since its people may be yet to come.
  return (
    <>
      <div className="mb-3 flex flex-wrap items-center gap-2">
        <p className="num mr-auto text-sm">
          {totals &&
            `${plural(totals.people, 'person', 'people')} · ${formatTaka(totals.gross)} · TDS ${formatTaka(totals.tax)}`}
        </p>
        {lines.length > 8 && (
          <SearchInput
            className="w-56 max-sm:order-last max-sm:w-full"
            aria-label="Find a person"
            placeholder="Find by name or TIN"
            value={typed}
            onChange={setTyped}
          />
        )}
        {isLocked && <BankFileButton month={month} />}
        {!isLocked && (
          <DropdownMenu>
            <DropdownMenuTrigger asChild>
              <Button data-tour="sal-more" variant="ghost" size="icon" aria-label="Add someone or paste rows">
                <Ellipsis />
              </Button>
            </DropdownMenuTrigger>
            <DropdownMenuContent align="end">
              <DropdownMenuItem onSelect={addSomeone}>Add someone</DropdownMenuItem>
              <DropdownMenuItem onSelect={onPaste}>Paste rows from Excel</DropdownMenuItem>
            </DropdownMenuContent>
          </DropdownMenu>
        )}
      </div>
      {answer.from && (
        <p className="mb-3 text-compact text-muted">
          From their profiles. Change anything different this month, then save.
        </p>
      )}
      {!isLocked && answer.festival && <p className="mb-3 text-compact text-muted">{answer.festival}</p>}
      {!isLocked && answer.gap && <Gap month={answer.gap} />}
      <div data-tour="sal-rows" className="overflow-clip rounded-lg border border-line bg-card">
        {found.length > 0 ? (
          <VirtualList
            items={found}
            keyOf={({ key }) => key}
            estimate={68}
            divided
            animate={false}
            render={line => (
              <SalaryMonthRow
                line={line}
                repeated={repeated}
                number={namesakes.has(plainName(line.name)) ? line.staffId || line.id : ''}
                isLocked={isLocked}
                onClick={() => onLine(line.key)}
              />
            )}
          />
        ) : !isWhole(salary) ? null : (
          <div className="grid justify-items-center gap-3 px-4 py-6 text-center text-muted text-sm">
            {typed ? 'No one matches.' : `No one is set to be paid in ${monthYear(month)}.`}
            {!typed && !isLocked && (
              <Button variant="outline" size="sm" onClick={onPeople}>
                Set up people
              </Button>
            )}
          </div>
        )}
        {!isWhole(salary) && <RestToCome error={salary.error} retry={() => void readRest()} />}
      </div>
      {!isLocked && <MissingPeople onAdded={onLine} />}
      {answer.run && answer.run.voids.length > 0 && <VoidedRunsList voids={answer.run.voids} />}
      {missing > 0 && (
        <p className="mt-4 text-bad text-compact">
          {plural(missing, 'person is', 'people are')} not added in eTDS yet. Add them under eTDS › Manage
          Employee first, or eTDS rejects their file.
        </p>
      )}
    </>
  )
}

/** What was withheld before a company came here is known once those months are saved. */
const Gap = ({ month }: { month: string }) => (
  <p className="mb-3 text-compact text-warn">
    {monthYear(month)} isn't saved here, so its tax is spread over the months that are left. Was it withheld
    already? <LinkButton onClick={() => moveToMonth(month)}>Save {monthYear(month)} first</LinkButton>, with
    the TDS of then.
  </p>
)
