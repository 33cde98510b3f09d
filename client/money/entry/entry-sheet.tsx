/*
 * Shows one recorded entry in a side panel and offers to change or delete it. The caller's `id`
 * opens the panel, `Sheet` loads the details for it, and the smaller components format what was
 * loaded without fetching anything themselves. `Sheet` also holds which form is open, and the
 * footer buttons set that through `ask`. New proof reloads the entry in place, whereas a finished
 * delete or founder change closes the panel.
 */
import { Pencil, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import { type EntryDetail, shortNo } from '../../../model/money/entry'
import { rateNote } from '../../../model/money-text'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FormModal } from '../../ui/form/form-modal'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { ReasonForm } from '../../ui/form/reason-form'
import { NotLoaded } from '../../ui/not-loaded'
import { OutsideText } from '../../ui/outside-text'
import { LineAmount } from '../bank/line-amount'
import { MoneyAmount } from '../kit/money-amount'
import { EntryProofSection } from './entry-proof-section'
import { FounderChangeForm } from './founder-change-form'
import { openMoneyEntry } from './open-money-entry'

/**
 * There is no separate flag for being open: `id` is the switch, and it belongs to the caller.
 */
interface EntrySheetProps {
  /** nothing while it's closed */
  id: string | undefined
  /**
   * Must clear `id`, as the panel can't close itself. It is also called after a delete or a
   * founder change, and before the form for a quick entry opens.
   */
  onClose(): void
}

/** One entry: what it was, its papers, its debits and credits, and the way to put it right. */
export const EntrySheet = ({ id, onClose }: EntrySheetProps) => (
  <DialogFor value={id}>{(shown, open) => <Sheet id={shown} open={open} onClose={onClose} />}</DialogFor>
)

/**
 * `open` comes apart from `id`, so the panel can be told to close while it still has an entry to
 * show.
 */
function Sheet({ id, open, onClose }: { id: string; open: boolean; onClose(): void }) {
  // Loads again when `id` changes. Until `entry` is there the title is plain 'Entry', the footer
  // is left out and `NotLoaded` stands in for the content, with a retry on error.
  const { data: entry, error, reload } = useLoaded(() => rpc('acc.entry.get', id), [id])
  // One value for both forms, so they can't be open at the same time; undefined means neither is.
  const [asking, setAsking] = useState<'change' | 'delete'>()
  const [view, setView] = useState<'entry' | 'history'>('entry')
  // Whatever needs the details sits behind a check on `entry`, so the parts below can rely on
  // having it. Cancelling a form only resets `asking` and leaves the panel open.
  return (
    <PanelSheet
      open={open}
      onClose={onClose}
      title={entry ? `Entry ${entry.no}` : 'Entry'}
      desc={entry?.what}
      footer={entry && <Actions entry={entry} onClose={onClose} ask={setAsking} />}
    >
      {!entry && <NotLoaded error={error} retry={reload} rows={6} />}
      {entry && (
        <div className="grid gap-6 pt-5">
          <EntrySummary entry={entry} />
          <Source source={entry.source} />
          <EntryProofSection entry={entry} onChanged={reload} />
          <div className="grid grid-cols-1 gap-3">
            <ChoicePills
              label="Show"
              size="sm"
              items={[
                ['entry', translate('entry.accountant')],
                ['history', 'History'],
              ]}
              value={view}
              onChange={setView}
            />
            {view === 'entry' ? <Lines entry={entry} /> : <History entry={entry} />}
          </div>
          <p className="text-compact text-muted">
            Nothing is erased. A change or a delete posts a reversal, and both entries stay in the history.
          </p>
          <FormModal
            open={asking === 'change'}
            onClose={() => setAsking(undefined)}
            title={`Change ${entry.no}`}
            desc="Both stay in the books: this entry is reversed and the corrected one posted."
          >
            <FounderChangeForm entry={entry} onClose={() => setAsking(undefined)} onDone={onClose} />
          </FormModal>
          <FormModal
            open={asking === 'delete'}
            onClose={() => setAsking(undefined)}
            title={`Delete ${entry.no}?`}
            desc="Reversed, with your reason. A bank line it sorted goes back to To review."
          >
            <ReasonForm
              question="Why delete it?"
              hint="Kept with the record."
              placeholder="e.g. Recorded twice"
              label="Delete entry"
              destructive
              maxLength={300}
              run={reason => rpc('acc.entry.delete', id, reason)}
              onDone={({ reversal_no, waits }) => {
                // Worded from the entry as it was loaded before the delete. The `waits` in the
                // answer is about the deletion, not about the entry.
                toast.success(deletedText(entry, reversal_no, waits))
                // Closes the whole panel, not just the form, since the entry on screen is out of
                // date by now.
                onClose()
              }}
              onClose={() => setAsking(undefined)}
            />
          </FormModal>
        </div>
      )}
    </PanelSheet>
  )
}

/**
 * The two `waits` differ: the one of the entry, renamed `waited`, says that it isn't in the books
 * itself, while the parameter says that its deletion needs approval.
 */
function deletedText({ no, waits: waited }: EntryDetail, reversal: string, waits: boolean) {
  // Has to come first: an entry that never got into the books has nothing to reverse, so naming a
  // reversal or a closed month would mislead.
  if (waited) return `${no} won’t get into the books.`
  // With JV/2026/0008 as the reversal of JV/2026/0007, this reads 'Deleted. JV/2026/0008 reverses
  // JV/2026/0007.'
  return waits
    ? `Deleting ${no} waits for approval, as its month is closed.`
    : `Deleted. ${reversal} reverses ${no}.`
}

function EntrySummary({ entry }: { entry: EntryDetail }) {
  // `undone_by` and `changed_to` can both be set. The correction wins then, and the entry isn't
  // called deleted.
  const {
    amount_p,
    date,
    place,
    ref,
    memo,
    documents,
    undone_by,
    changed_to,
    changed_from,
    waits,
    late_for,
  } = entry
  // Missing details are filtered out before joining, so no stray dots are left between them. The
  // proof badge has three forms: a warning for none, 'Proof attached' for one, and a count from
  // two on, such as '3 documents'.
  return (
    <div data-vexo-money="" className="grid grid-cols-1 gap-2">
      <MoneyAmount p={amount_p} decimals={2} strong className="text-3xl" />
      <p className="text-muted text-sm">
        {[shortDate(date), place, ref && `Bill ${ref}`, memo].filter(Boolean).join(' · ')}
      </p>
      <div className="flex flex-wrap gap-2">
        {documents.length ? (
          <Badge tone="good">
            {documents.length === 1 ? 'Proof attached' : `${documents.length} documents`}
          </Badge>
        ) : (
          <Badge tone="warn">No proof yet</Badge>
        )}
        {waits === 'approval' && <Badge tone="warn">Waits for approval</Badge>}
        {waits === 'discarded' && <Badge tone="bad">Never approved</Badge>}
        {late_for && <Badge tone="violet">Belongs to {shortDate(late_for)}</Badge>}
        {undone_by && !changed_to && <Badge tone="bad">Deleted by {shortNo(undone_by)}</Badge>}
        {changed_to && <Badge tone="violet">Corrected as {shortNo(changed_to)}</Badge>}
        {changed_from && <Badge tone="violet">Takes the place of {shortNo(changed_from)}</Badge>}
      </div>
      {late_for && (
        <p className="text-compact text-muted">Posted in an open month because its own month was closed.</p>
      )}
    </div>
  )
}

/**
 * An entry without bank lines shows just the words. A long bank description is cut off on screen,
 * so its full text is in the title too, and each amount is shown in the currency of its own line.
 */
const Source = ({ source: { words, bank } }: Pick<EntryDetail, 'source'>) => (
  <section className="grid grid-cols-1 gap-2 text-sm">
    <h3 className="font-semibold">Where it came from</h3>
    <p className="text-muted">{words}</p>
    {bank.map(({ id, description, place, value_date, amount_p, currency }) => (
      <div key={id} className="rounded-lg border border-line px-4 py-2.5">
        <OutsideText className="block truncate" title={description}>
          {description}
        </OutsideText>
        <span className="text-compact text-muted">
          {place} · {shortDate(value_date)} · <LineAmount amount={amount_p} currency={currency} />
        </span>
      </div>
    ))}
  </section>
)

interface ActionsProps {
  entry: EntryDetail
  onClose(): void
  /**
   * Only opens a form in `Sheet`; nothing is changed or deleted until that form is sent.
   */
  ask(step: 'change' | 'delete'): void
}

function Actions({ entry, onClose, ask }: ActionsProps) {
  const { id, no, intent, card, date, ref, can, shape } = entry
  // A founder's entry is changed in a form over this panel. Another one goes back to the entry
  // form, which needs its intent and card to start from, so nothing happens without them.
  const change = () => {
    if (shape === 'founder') return ask('change')
    if (!intent || !card) return
    // Closed first, so the entry form doesn't open on top of the panel.
    onClose()
    // 'out' doesn't make it a payment: for an amended entry in this mode `firstState` takes the
    // direction from the recorded intent. Passing 'in' would force that direction instead.
    openMoneyEntry({ mode: 'out', amend: { id, no, intent, card, date, ref } })
  }
  // With neither allowed, the reason takes the place of the buttons, or nothing if none is given.
  // With one allowed, the other button is disabled rather than hidden.
  if (!can.change && !can.delete) return can.why ? <p className="text-compact text-muted">{can.why}</p> : null
  // Entries that are neither quick nor founder entries can't be changed from here, so they get
  // Delete alone.
  return (
    <div className="flex w-full justify-end gap-2">
      <Button variant="outline" disabled={!can.delete} onClick={() => ask('delete')}>
        <Trash2 />
        Delete
      </Button>
      {(shape === 'quick' || shape === 'founder') && (
        <Button disabled={!can.change} onClick={change}>
          <Pencil />
          Change
        </Button>
      )}
    </div>
  )
}

/**
 * The text of a line is left out where it equals the entry's memo, which the summary shows
 * already. Position serves as the key, which is enough for a list that is only displayed.
 */
const Lines = ({ entry }: { entry: EntryDetail }) => (
  <ul data-vexo-money="" className="divide-y divide-line rounded-lg border border-line">
    {entry.lines.map(({ dc, code, label, party, text, amount_p, cur, cur_amount_p, rate }, place) => (
      <li key={place} className="flex items-center gap-3 px-4 py-2.5 text-sm">
        <span className="min-w-0 grow">
          <span className="block truncate">{label}</span>
          <span className="block text-compact text-muted">
            {[code, party, text !== entry.memo && text].filter(Boolean).join(' · ')}
          </span>
        </span>
        <span className="text-right">
          <MoneyAmount p={amount_p} decimals={2} cur={cur} fc={cur_amount_p} />
          <span className="block text-compact text-muted">
            {dc === 'D' ? 'Debit' : 'Credit'}
            {rate && ` ${rateNote(rate)}`}
          </span>
        </span>
      </li>
    ))}
  </ul>
)

/**
 * Keeps the order in which the history arrives; nothing is sorted here.
 */
const History = ({ entry }: { entry: EntryDetail }) => (
  <ul className="grid gap-3 text-sm">
    {entry.history.map(({ what, who, at }, place) => (
      <li key={place}>
        {what}
        <span className="block text-compact text-muted">
          {who} · {shortDate(at)}
        </span>
      </li>
    ))}
  </ul>
)
