/*
 * Adds a Money part to an opened document: the facts read from it, buttons to read it or use it,
 * and suggested links to records of the books. The outer component decides whether the part
 * appears at all, and the inner one loads the facts and runs the actions. After a change it
 * reloads its own facts and tells the surrounding view through onChanged. When using the document
 * opens something else in its place, onLeave is called instead. Confirming a suggestion links it
 * at once, while refusing one first opens a dialog for a reason.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { DocumentDetail } from '../../../model/documents/hub'
import { shortPlace } from '../../../model/documents/sorting'
import type { MoneyFacts, ProvenRecord, RecordLink } from '../../../model/money/papers'
import { formatForeign, rateNote } from '../../../model/money-text'
import { hasMoneyAccess } from '../../core/access'
import { useApp } from '../../core/app-context'
import { LiveAreas } from '../../core/page-areas'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { DetailList } from '../../ui/form/detail-list'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import { useStep } from '../../ui/form/use-saving'
import { MoneyAmount } from '../kit/money-amount'
import { PercentBadge } from './percent-badge'
import { UseInMoney } from './use-in-money'

interface DocumentMoneyPanelProps {
  document: DocumentDetail
  onChanged(): void
  /** something opens that takes the place of the document */
  onLeave(): void
}

/** What Money read from a document, and what that probably proves. */
export function DocumentMoneyPanel(props: DocumentMoneyPanelProps) {
  const { user, allows } = useApp()
  const { module, personId, withdrawn, status } = props.document
  // Personal papers, withdrawn ones and those with the status older stay out, even when they lie
  // in the right module.
  const isOfMoney =
    (module === 'hub' || module === 'accounting') && !personId && !withdrawn && status !== 'older'
  // Checked before Panel is mounted, so the facts are not requested for somebody who may not see
  // them. The early return is also why the loading hooks live in Panel: React needs the same hooks
  // on each render of a component.
  if (!isOfMoney || !allows('money.entry') || !hasMoneyAccess(user)) return null
  return (
    <LiveAreas value={['money', 'documents']}>
      <Panel {...props} />
    </LiveAreas>
  )
}

function Panel({ document: { id }, onChanged, onLeave }: DocumentMoneyPanelProps) {
  // No error is shown: until the facts have arrived the panel draws nothing and leaves the rest of
  // the document as it is.
  const { data, reload } = useLoaded(() => rpc('acc.docs.facts.get', id), [id])
  const { busy, step } = useStep()
  // The record whose suggestion is being refused. It also keeps the dialog open, so closing means
  // setting it back to undefined.
  const [refused, setRefused] = useState<RecordLink>()
  if (!data) return null
  const { can_use, facts, suggestions } = data
  // Both sides are needed: reload renews the facts and suggestions here, and onChanged lets the
  // owner of the document renew its own view.
  const changed = () => {
    void reload()
    onChanged()
  }
  // The name marks which action is running: 'read' changes the label of the read button, and a
  // suggestion uses its record as the name. Whatever the name, busy disables the read button and
  // the buttons of the suggestions.
  const act = (name: string, done: string, work: () => Promise<unknown>) =>
    step(name, async () => {
      // If the work fails, the lines below are skipped, so there is no success message and no
      // refresh.
      await work()
      toast.success(done)
      changed()
    })
  return (
    <section aria-label="Money" className="grid gap-3">
      <div className="flex flex-wrap items-center gap-2">
        <h3 className="mr-auto font-medium text-sm">Money</h3>
        {can_use && !facts.is_read && (
          <Button
            variant="outline"
            disabled={Boolean(busy)}
            onClick={() => act('read', 'Read.', () => rpc('acc.docs.analyse', id))}
          >
            {busy === 'read' ? 'Reading…' : 'Read it'}
          </Button>
        )}
        {can_use && <UseInMoney id={id} onDone={hasLeft => (hasLeft ? onLeave() : changed())} />}
      </div>
      <Facts facts={facts} />
      {suggestions.length > 0 && (
        <>
          <h4 className="text-muted text-sm">Suggested links</h4>
          <ul className="grid gap-2">
            {suggestions.map(proven => (
              <Suggestion
                key={proven.record}
                proven={proven}
                isBusy={Boolean(busy)}
                onConfirm={() =>
                  act(proven.record, 'Linked.', () => rpc('acc.docs.link', proven.record, { doc_id: id }))
                }
                onReject={() => setRefused(proven.record)}
              />
            ))}
          </ul>
        </>
      )}
      <DialogFor value={refused}>
        {(record, open) => (
          <FormModal
            open={open}
            onClose={() => setRefused(undefined)}
            title="Why isn't this right?"
            desc="It won't be suggested again."
          >
            <ReasonForm
              label="Not this"
              optional
              maxLength={300}
              run={why => rpc('acc.docs.link.reject', record, id, why)}
              onDone={() => {
                toast.success('Rejected.')
                // A refusal changes the suggestions too, so it ends in the same refresh as a
                // confirmed link, though ReasonForm sends the request and not act.
                changed()
              }}
              onClose={() => setRefused(undefined)}
            />
          </FormModal>
        )}
      </DialogFor>
    </section>
  )
}

interface SuggestionProps {
  /**
   * The record inside is also the list key, so the suggestions of one document must each name a
   * different record.
   */
  proven: ProvenRecord
  isBusy: boolean
  onConfirm(): void
  onReject(): void
}

function Suggestion({ proven, isBusy, onConfirm, onReject }: SuggestionProps) {
  // amount_p is compared with undefined further down, not tested for truth, so an amount of 0 is
  // still shown.
  const { label, reason, confidence, amount_p } = proven
  return (
    <li className="grid gap-2 rounded-lg bg-surface px-4 py-3 text-sm">
      <p className="flex items-start gap-3">
        <span className="min-w-0 grow">
          {shortPlace(label)}
          {amount_p !== undefined && (
            <>
              {' · '}
              <MoneyAmount p={amount_p} />
            </>
          )}
          <span className="block text-compact text-muted">{reason}</span>
        </span>
        <PercentBadge confidence={confidence} />
      </p>
      <p className="flex gap-2">
        <Button size="sm" disabled={isBusy} onClick={onConfirm}>
          Confirm link
        </Button>
        <Button size="sm" variant="ghost" disabled={isBusy} onClick={onReject}>
          Not this
        </Button>
      </p>
    </li>
  )
}

function Facts({ facts }: { facts: MoneyFacts }) {
  // Rows without a value are dropped at the end: an empty list joins to an empty string, and a
  // missing amount stays falsy. With dates [] and two refs, there is a References row but no Dates
  // row.
  const { label, is_read, amount, dates, parties, refs, accounts } = facts
  return (
    <DetailList
      rows={[
        ['Looks like', `${label}${is_read ? '' : ' (not read)'}`] as const,
        ['Amount', amount && <FactAmount amount={amount} />] as const,
        ['Dates', dates.join(', ')] as const,
        ['Names', parties.join(', ')] as const,
        ['References', refs.join(', ')] as const,
        ['Accounts', accounts.join(', ')] as const,
      ].flatMap(([term, value]) => (value ? [[term, value]] : []))}
    />
  )
}

/** Of another currency, with what it was worth on the day of the paper. */
function FactAmount({ amount }: { amount: NonNullable<MoneyFacts['amount']> }) {
  const { p, cur, fc, rate, on } = amount
  // Null means that no converted amount is known, so the foreign amount stands alone with a note.
  // The strict test matters, since 0 is a real amount and has to reach the normal display.
  if (p === null)
    return (
      <span data-vexo-money="">
        {formatForeign(cur, fc)}
        <span className="block text-compact text-muted">No rate is known for its day.</span>
      </span>
    )
  // The rate note is left out when there is no rate, for there is then no conversion to explain.
  return (
    <span>
      <MoneyAmount p={p} cur={cur} fc={fc} decimals={2} />
      {rate && <span className="block text-compact text-muted">{rateNote(rate, on)}</span>}
    </span>
  )
}
