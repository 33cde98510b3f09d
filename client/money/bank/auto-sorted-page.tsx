import { useState } from 'react'
import { toast } from 'sonner'
import { shortDay } from '../../../model/dates'
import {
  type AutoSortedLine,
  DONE_WAYS,
  type DoneWay,
  type LeftOutLine,
} from '../../../model/money/bank-review'
import { poisha, totalOf } from '../../../model/poisha'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { toggled } from '../../core/toggled'
import { usePages } from '../../core/use-pages'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { seriesColor } from '../../ui/charts/colors'
import { Checkbox } from '../../ui/checkbox'
import { DialogFor } from '../../ui/dialog-for'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import { mergeClasses } from '../../ui/merge-classes'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { OutsideText } from '../../ui/outside-text'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { EntrySheet } from '../entry/entry-sheet'
import { MoneySection, useMoneyRights } from '../kit/money-section'
import { PartsBar } from '../kit/parts-bar'
import { LineAmount } from './line-amount'
import { undoneText } from './undone-text'

type Filter = DoneWay | '' | 'out'

const SORTED_HOW_KEYS = {
  t1: 'money.bank.done.t1',
  t2: 'money.bank.done.t2',
  rule: 'money.bank.done.rule',
} as const

const howText = (how: DoneWay) => (how === 'hand' ? 'By hand' : translate(SORTED_HOW_KEYS[how]))

/** What was sorted, and why; undoing puts a line back in To review. */
export function AutoSortedPage() {
  const [filter, setFilter] = useState<Filter>('')
  const filters: [Filter, string][] = [
    ['', 'All without a tap'],
    ...DONE_WAYS.map((how): [Filter, string] => [how, howText(how)]),
    ['out', 'Left out'],
  ]
  return (
    <MoneySection page="money.done">
      <Page>
        <PageHeader title={translate('money.bank.done')} desc={translate('money.bank.done.desc')} />
        <div data-tour="done-filter" className="mb-4 max-w-60">
          <ChoicePills label="Show" dropdown items={filters} value={filter} onChange={setFilter} />
        </div>
        <div data-tour="done-lines">
          {filter === 'out' ? <LeftOutList /> : <Done key={filter} how={filter} onFilter={setFilter} />}
        </div>
      </Page>
    </MoneySection>
  )
}

const LIST = 'divide-y divide-line overflow-clip rounded-lg border border-line bg-card'
const ROW =
  'flex flex-wrap items-center gap-x-3 gap-y-2 px-4 py-3 text-sm [content-visibility:auto] [contain-intrinsic-size:auto_72px]'

function Done({ how, onFilter }: { how: DoneWay | ''; onFilter(how: DoneWay): void }) {
  const { items, next, more, error, reload } = usePages(asked => rpc('acc.done.list', how, asked), how)
  const { records } = useMoneyRights()
  const [picked, setPicked] = useState<string[]>([])
  const [undoing, setUndoing] = useState<AutoSortedLine[]>()
  const [entry, setEntry] = useState<string>()
  if (!items) return <NotLoaded error={error} retry={reload} rows={6} />
  if (!items.length)
    return (
      <EmptyState
        title={translate('money.bank.done.empty.title')}
        body={translate('money.bank.done.empty.body')}
      />
    )
  const ticked = items.filter(({ id }) => picked.includes(id))
  return (
    <>
      {new Set(items.map(({ how }) => how)).size > 1 && <WaysMix lines={items} onPick={onFilter} />}
      <ul className={LIST}>
        {items.map(line => (
          <li key={line.id} className={mergeClasses(ROW, picked.includes(line.id) && 'bg-violet-soft')}>
            {records && (
              <Checkbox
                aria-label={`Select ${line.description}`}
                checked={picked.includes(line.id)}
                onCheckedChange={() => setPicked(toggled(picked, line.id))}
              />
            )}
            <span className="min-w-0 grow basis-56">
              <OutsideText className="block truncate">{line.description}</OutsideText>
              <span className="block text-compact text-muted">
                {shortDay(line.value_date)} · {line.place_name}
                {line.reason && (
                  <>
                    {' · '}
                    <OutsideText>{line.reason}</OutsideText>
                  </>
                )}
              </span>
            </span>
            <button
              type="button"
              className="min-w-0 max-w-64 truncate text-left font-medium underline-offset-4 hover:underline"
              onClick={() => setEntry(line.journal_id)}
            >
              {line.label}
            </button>
            <Badge>{howText(line.how)}</Badge>
            <LineAmount amount={line.amount_p} currency={line.currency} signed strong />
            {records && (
              <Button
                variant="outline"
                size="sm"
                aria-label={`Undo: ${line.description}`}
                onClick={() => setUndoing([line])}
              >
                {translate('money.bank.undo')}
              </Button>
            )}
          </li>
        ))}
      </ul>
      <MoreRows next={next} more={more} />
      {ticked.length > 0 && (
        <div className="sticky bottom-4 mt-4 flex justify-center">
          <Button size="lg" className="shadow-float" onClick={() => setUndoing(ticked)}>
            {translate('money.bank.undoN', { n: ticked.length })}
          </Button>
        </div>
      )}
      <UndoDialog lines={undoing} onClose={() => setUndoing(undefined)} onDone={() => setPicked([])} />
      <EntrySheet id={entry} onClose={() => setEntry(undefined)} />
    </>
  )
}

const MIXED: [DoneWay, color: string][] = [
  ['t1', seriesColor(0)],
  ['t2', seriesColor(6)],
  ['rule', seriesColor(4)],
]

/** How much money each way sorted, among the lines that show. */
const WaysMix = ({ lines, onPick }: { lines: AutoSortedLine[]; onPick(how: DoneWay): void }) => (
  <div className="mb-4">
    <PartsBar
      shares
      label="How they were sorted"
      parts={MIXED.map(([how, color]) => ({
        ...{ label: howText(how), color, onClick: () => onPick(how) },
        amount: totalOf(
          lines.filter(line => line.how === how && line.currency === 'BDT'),
          ({ amount_p }) => poisha(Math.abs(amount_p)),
        ),
      }))}
    />
  </div>
)

interface UndoDialogProps {
  lines: AutoSortedLine[] | undefined
  onClose(): void
  onDone(): void
}

const UndoDialog = ({ lines, onClose, onDone }: UndoDialogProps) => (
  <DialogFor value={lines}>
    {(shown, open) => (
      <FormModal
        open={open}
        onClose={onClose}
        title={
          shown.length > 1
            ? translate('money.bank.undoN', { n: shown.length })
            : translate('money.bank.undo.title')
        }
        desc={whatHappens(shown)}
      >
        <ReasonForm
          question={translate('money.bank.undo.why')}
          hint={translate('money.bank.undo.hint')}
          placeholder="e.g. Wrong category"
          label={translate('money.bank.undo')}
          maxLength={300}
          run={reason =>
            rpc(
              'acc.done.undo',
              shown.map(({ id }) => id),
              reason,
            )
          }
          onDone={undone => {
            toast.success(undoneText(shown.length, undone))
            onDone()
          }}
          onClose={onClose}
        />
      </FormModal>
    )}
  </DialogFor>
)

function whatHappens(lines: AutoSortedLine[]) {
  const isLinked = lines.every(({ linked }) => linked)
  const text = isLinked
    ? 'The entry stays in the books, and the line goes back to To review.'
    : translate('money.bank.undo.desc')
  return lines.some(({ how }) => how === 'rule') ? text + translate('money.bank.undo.rule') : text
}

function LeftOutList() {
  const { items, next, more, error, reload } = usePages(asked => rpc('acc.bank.list', asked), 'out')
  const { finance } = useMoneyRights()
  const [back, setBack] = useState<LeftOutLine>()
  if (!items) return <NotLoaded error={error} retry={reload} rows={6} />
  if (!items.length)
    return (
      <EmptyState
        title="Nothing left out"
        body="Lines left out of the books (a bank hold and its release, a personal line, a file taken back) show here with the reason."
      />
    )
  return (
    <>
      <ul className={LIST}>
        {items.map(line => (
          <li key={line.id} className={ROW}>
            <span className="min-w-0 grow basis-56">
              <OutsideText className="block truncate">{line.description}</OutsideText>
              <span className="block text-compact text-muted">
                {shortDay(line.value_date)} · {line.place_name}
                {line.by_name && ` · left out by ${line.by_name}`}
              </span>
              {line.reason && <span className="block text-compact">“{line.reason}”</span>}
            </span>
            <LineAmount amount={line.amount_p} currency={line.currency} signed strong />
            {finance && !line.taken_back && (
              <Button variant="outline" size="sm" onClick={() => setBack(line)}>
                Put back
              </Button>
            )}
          </li>
        ))}
      </ul>
      <MoreRows next={next} more={more} />
      <DialogFor value={back}>
        {(line, open) => (
          <FormModal
            open={open}
            onClose={() => setBack(undefined)}
            title="Put this line back in To review?"
            desc="It waits in To review to be sorted like any other line, and counts for the month's close again. The first reason stays in the history."
          >
            <ReasonForm
              placeholder="For example: it was a company payment after all"
              label="Put it back"
              maxLength={300}
              run={reason => rpc('acc.bank.unexclude', line.id, reason)}
              onDone={() => toast.success('Back in To review.')}
              onClose={() => setBack(undefined)}
            />
          </FormModal>
        )}
      </DialogFor>
    </>
  )
}
