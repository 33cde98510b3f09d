/*
 * Shows one person's line of the salary sheet in a panel and writes what is typed straight back to
 * the salary store. The line is looked up by its key on each render, so the panel shows what the
 * store holds and keeps no copy of its own. Inputs go through one `onType`, which hands
 * `changeLine` a function from the present line to the next one, with the tax suggestion at hand
 * for it. An approved month locks the inputs, and a line that somebody else changed too first asks
 * whose version holds.
 */
import { monthYear } from '../../../../model/dates'
import { formatTaka } from '../../../../model/money-text'
import { PAY_HEADS, type PayHead, typedTaka } from '../../../../model/payroll/salary-line'
import { Button } from '../../../ui/button'
import { DialogFor } from '../../../ui/dialog-for'
import { Disclosure } from '../../../ui/form/disclosure'
import { InfoPopover } from '../../../ui/form/info-popover'
import { LinkButton } from '../../../ui/form/link-button'
import { PanelSheet } from '../../../ui/form/panel-sheet'
import { NoteBox } from '../../../ui/note-box'
import { BonusSplitPanel } from '../../run/bonus-split-panel'
import { RevealNumbers } from '../../run/reveal-numbers'
import { changeLine, useSalaryPage } from '../salary-store'
import { figuresOf, problemOf, repeatedTins } from '../sheet-figures'
import { useSuggestedTax } from '../use-suggested-tax'
import { type LineField, splitInto, typedInto, type WorkingLine, workingLine } from '../working-line'
import { GradeSplitNote } from './grade-split-note'
import { Heading, LineInput, type LineProps } from './line-input'
import { LineMenu } from './line-menu'
import { LINE_TOUR } from './line-tour'
import { TaxFields } from './tax-fields'

interface SalaryLineEditorProps {
  /**
   * With no key, or one whose line has left the sheet, the lookup gives undefined and DialogFor
   * gets no line to show.
   */
  lineKey: string | undefined
  onClose(): void
}

/** One person's pay for the month; what is typed lies in the sheet at once, and is saved with it. */
export function SalaryLineEditor({ lineKey, onClose }: SalaryLineEditorProps) {
  const { lines } = useSalaryPage()
  return (
    <DialogFor value={lines.find(({ key }) => key === lineKey)}>
      {(line, open) => <Editor line={line} open={open} onClose={onClose} />}
    </DialogFor>
  )
}

function Editor({ line, open, onClose }: { line: WorkingLine; open: boolean; onClose(): void }) {
  // The whole sheet is needed beside the one line: a TIN can be seen to be repeated only among all
  // the lines.
  const { month, answer, lines } = useSalaryPage()
  const suggest = useSuggestedTax()
  // Only `approved` locks. A draft, a reopened month and one without a run can all be typed into.
  const isLocked = answer?.run?.status === 'approved'
  // Worked out again from the line on each render, so the figures under the title follow the
  // typing before anything is saved.
  const { gross, tax, net } = figuresOf(line)
  const problem = problemOf(line, repeatedTins(lines))
  // The change is made on `now`, the line as the store has it, and not on the `line` of this
  // render. Several calls in a row would otherwise each start from the same old line, and the last
  // would undo the others.
  const onType = (field: LineField, value: string) =>
    changeLine(line.key, now => typedInto(now, field, value, one => suggest(one).m))
  // Spread into the inputs below, so that they share one lock and one way of writing. The name
  // then sets `disabled` itself, as it can't be typed here once the line has an id.
  const fields = { line, isLocked, onType }
  // For a locked month the take-home is the `net` kept on the line, where there is one, and else
  // the one just worked out. `??` lets a kept 0 stand. A name of nothing but spaces counts as
  // empty and gives the title “New employee”.
  return (
    <PanelSheet
      open={open}
      onClose={onClose}
      wide
      tour={LINE_TOUR}
      title={line.name.trim() || 'New employee'}
      desc={
        <span className="num">
          {formatTaka(gross)} · TDS {formatTaka(tax)} · take-home{' '}
          {formatTaka(isLocked ? (line.net ?? net) : net)}
          {problem && <span className="text-bad"> · {problem}</span>}
        </span>
      }
      footer={
        <div className="flex w-full items-center justify-end gap-2">
          <InfoPopover label="When changes are saved">
            Changes are kept here until you save the month.
          </InfoPopover>
          <LineMenu line={line} isLocked={isLocked} onClose={onClose} />
          <Button onClick={onClose}>Done</Button>
        </div>
      }
    >
      {isLocked && (
        <NoteBox className="mt-4">
          {monthYear(month)} is approved and locked. To change it, reopen the month with a reason.
        </NoteBox>
      )}
      {line.theirs && <Clash line={line} />}
      <div data-tour="line-who" className="grid gap-x-4 sm:grid-cols-2">
        <LineInput
          {...fields}
          field="name"
          label="Name"
          disabled={line.id !== ''}
          hint={line.id ? (line.isOutsider ? 'As in their profile.' : 'As it stands in People.') : undefined}
        />
        <LineInput
          {...fields}
          field="tin"
          label="TIN (12 digits)"
          inputMode="numeric"
          hint={
            isLocked && !line.tin
              ? 'Add it in their profile: their eTDS file takes it from there.'
              : 'The same TIN the employee has in eTDS › Manage Employee'
          }
        />
      </div>
      <RevealNumbers what="TIN" person={line} onShown={({ tin }) => changeShownTin(line.key, tin)} />
      <Heading tour="line-pay">Paid this month (৳)</Heading>
      <HeadInputs {...fields} heads={CASH} />
      <BonusSplitPanel
        id={`bonus-${line.key}`}
        line={line}
        disabled={isLocked}
        onChange={(kind, value) =>
          changeLine(line.key, now => splitInto(now, kind, value, one => suggest(one).m))
        }
      />
      <GradeSplitNote
        line={line}
        month={month}
        isLocked={isLocked}
        onUse={heads => {
          // Amounts taken over from the split go the same way as typed ones, one head at a time
          // and as text: { basic: 20000, hra: 10000 } becomes onType('basic', '20000') and then
          // onType('hra', '10000'), the second building on the line the first one left.
          for (const [head, amount] of Object.entries(heads)) onType(head as PayHead, String(amount))
        }}
      />
      <Disclosure
        card
        className="mt-4"
        title={`Non-cash benefits and employer PF${setText(line)}`}
        defaultOpen={setHeads(line) > 0}
      >
        <HeadInputs {...fields} heads={OTHER} />
      </Disclosure>
      <TaxFields {...fields} />
      <Heading
        tour="line-ded"
        info="PF and loan repayments come off take-home pay. They're not in the eTDS file."
      >
        Deductions (৳)
      </Heading>
      <div className="grid gap-x-4 sm:grid-cols-2">
        <LineInput {...fields} field="employeePf" label="PF (employee)" inputMode="decimal" placeholder="0" />
        <LineInput {...fields} field="loan" label="Loan repayment" inputMode="decimal" placeholder="0" />
      </div>
      <LineInput {...fields} field="comment" label="Comments (optional)" placeholder="Paid" />
    </PanelSheet>
  )
}

/**
 * The order here is the order of the inputs. The type doesn't check that the two lists cover all
 * heads: one that is added to PAY_HEADS and to neither list gets no input from HeadInputs.
 */
const CASH: PayHead[] = ['basic', 'bonus', 'hra', 'conv', 'med', 'oth']
/**
 * These lie folded away, which is why the title of the fold says how many of them are set.
 */
const OTHER: PayHead[] = ['nacc', 'nconv', 'noth', 'pf', 'np']

/**
 * Counts heads above zero and doesn't add up their amounts: with nconv at 5000, pf at 2000 and the
 * others at 0 it gives 2. The title then ends in “ · 2 set” and the fold starts open; at 0 it
 * starts closed and the title has no ending.
 */
const setHeads = ({ amounts }: WorkingLine) => OTHER.filter(head => typedTaka(amounts[head]) > 0).length
const setText = (line: WorkingLine) => (setHeads(line) ? ` · ${setHeads(line)} set` : '')

/** The whole number in place of the hidden one; nothing was changed by it. */
const changeShownTin = (key: string, tin: string) => changeLine(key, now => ({ ...now, tin }))

/**
 * `heads` is taken out of the props, so what is spread into each input is just the line, the lock
 * and `onType`.
 */
function HeadInputs({ heads, ...fields }: LineProps & { heads: PayHead[] }) {
  return (
    <div className="grid gap-x-4 sm:grid-cols-3">
      {heads.map(head => (
        <LineInput
          key={head}
          {...fields}
          field={head}
          label={PAY_HEADS[head].label}
          title={PAY_HEADS[head].etds}
          inputMode="decimal"
          placeholder="0"
        />
      ))}
    </div>
  )
}

/** Two people changed the same line: whoever saves last says which holds. */
function Clash({ line }: { line: WorkingLine }) {
  // Taken into a constant so that the check below holds inside the click handlers too, where
  // TypeScript wouldn't keep it for a property of `line`.
  const { theirs } = line
  if (!theirs) return null
  // Their version is turned into a working line first, since that is what `figuresOf` reads; both
  // versions are so reckoned by the same rules.
  const { gross, tax, net } = figuresOf(workingLine(theirs))
  // Taking theirs replaces the whole line, and what was typed here is gone. Keeping yours drops
  // `theirs`, which ends this note, and takes over its `rev`: a line typed on rev 3 against their
  // rev 4 goes on as rev 4 with its own amounts.
  return (
    <NoteBox className="mt-4">
      Somebody else changed this line meanwhile: {formatTaka(gross)}, TDS {formatTaka(tax)}, take-home{' '}
      {formatTaka(net)}.{' '}
      <LinkButton onClick={() => changeLine(line.key, () => workingLine(theirs))}>Take theirs</LinkButton> or{' '}
      <LinkButton
        onClick={() => changeLine(line.key, ({ theirs: _theirs, ...own }) => ({ ...own, rev: theirs.rev }))}
      >
        keep yours
      </LinkButton>
      .
    </NoteBox>
  )
}
