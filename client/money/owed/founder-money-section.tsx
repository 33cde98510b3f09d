/*
 * Shows what founders have put into the company: share totals on top, then each loan, share
 * payment or revenue-share deal with its receipts. FounderMoneySection loads acc.founder.list and
 * hands the answer to FounderMoneyList, which holds a separate state value for each dialog or
 * sheet. A button puts an instrument (or a receipt's id) into that state to open the dialog, and
 * closing sets it back to undefined. The finance right brings the terms button, the records right
 * those for adding money and removing.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import { accountLabel } from '../../../model/money/chart'
import { FOUNDER_KINDS, type FounderInstrument, type FounderMoney } from '../../../model/money/founder'
import { poisha } from '../../../model/poisha'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { FormModal } from '../../ui/form/form-modal'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { ReasonForm } from '../../ui/form/reason-form'
import { InfoTip } from '../../ui/info-tip'
import { NotLoaded } from '../../ui/not-loaded'
import { EmptyState } from '../../ui/states'
import { EntrySheet } from '../entry/entry-sheet'
import { openMoneyEntry } from '../entry/open-money-entry'
import { MoneyAmount } from '../kit/money-amount'
import { useMoneyRights } from '../kit/money-section'
import { RecordDocuments } from '../papers/record-documents'
import { AddReceiptDialog } from './add-receipt-dialog'
import { FounderTermsDialog } from './founder-terms-dialog'

/** Loans, money for shares and revenue-share deals, each held where it belongs. */
export function FounderMoneySection({ answer }: { answer: string | undefined }) {
  // Data wins over error: the list is drawn as soon as there is an answer. NotLoaded stands in
  // both while waiting, when error is still unset, and after a failure, when its retry calls
  // reload.
  const { data, error, reload } = useLoaded(() => rpc('acc.founder.list'), [], { seenAs: 'money:founder' })
  // The records right only decides on the button in this header. The list is drawn without it and
  // asks for the rights itself.
  const { records } = useMoneyRights()
  return (
    <section data-tour="owed-founder">
      <header className="mb-3 flex flex-wrap items-center gap-2">
        <h2 className="flex grow items-center gap-1 font-semibold text-base">
          {translate('founder.title')}
          <InfoTip>
            {translate('founder.desc')} The Financial Reporting Council wants share money to become shares
            within six months.
          </InfoTip>
        </h2>
        {records && (
          <Button variant="outline" size="sm" onClick={() => openMoneyEntry({ mode: 'founder' })}>
            {translate('founder.record')}
          </Button>
        )}
      </header>
      {data ? (
        <FounderMoneyList money={data} answer={answer} />
      ) : (
        <NotLoaded error={error} retry={reload} rows={3} />
      )}
    </section>
  )
}

/**
 * Mounted only once the money has loaded. That order matters, because the first value of terms is
 * picked from the instruments on the first render and wouldn't be picked again if they came later.
 */
function FounderMoneyList({
  money: { equity, instruments },
  answer,
}: {
  money: FounderMoney
  /**
   * The id of an instrument whose questions should open straight away; undefined, or an id that
   * isn't in the list, opens nothing.
   */
  answer: string | undefined
}) {
  const { finance, records } = useMoneyRights()
  // Three things must hold before the questions open unasked: the finance right, a matching id,
  // and an instrument that is still unanswered. Coming back with the same id after answering
  // therefore opens nothing.
  const asked = finance ? instruments.find(({ id, answered }) => id === answer && !answered) : undefined
  // useState reads asked on the first render only. Although asked is worked out again on each
  // render, closing the dialog sets terms to undefined and it stays closed.
  const [terms, setTerms] = useState(asked)
  // Holds the whole instrument as it was when its button was pressed, not just an id, since the
  // dialog takes the instrument itself.
  const [receiving, setReceiving] = useState<FounderInstrument>()
  // Set only from a button that needs the records right and a received_p of zero, so an instrument
  // with money on it can't be picked for removal here. The removal itself sends the id with the
  // typed reason.
  const [removing, setRemoving] = useState<FounderInstrument>()
  // The Papers button asks for no right, unlike the others in the row. The documents hang on a
  // record name built from the id, so an instrument with id abc uses acc_instrument:abc.
  const [papers, setPapers] = useState<FounderInstrument>()
  // A receipt's id rather than an instrument: each receipt opens as an entry. EntrySheet stays
  // mounted and gets undefined while no receipt is chosen.
  const [entry, setEntry] = useState<string>()
  // The sign of the share money chooses its label. At -50,000 poisha the line reads "Share money
  // due" with 50,000; at zero or above it reads "Share money (shares issued)".
  const isDue = equity.share_money_p < 0
  // Without "as const" each pair would widen to an array of mixed values, and the amount could no
  // longer be passed to MoneyAmount. The labels also serve as React keys, so they have to differ.
  // Math.abs gives back a plain number, hence the poisha call around it.
  const shares = [
    [translate('founder.paidUp'), equity.paid_up_p],
    [isDue ? 'Share money due' : 'Share money (shares issued)', poisha(Math.abs(equity.share_money_p))],
    ['Share premium', equity.premium_p],
  ] as const
  // Two buttons in a row depend on received_p in opposite ways: the terms button needs more than
  // zero, Remove needs zero. With both rights, an instrument with nothing received offers Remove
  // but no terms, and one with 100 poisha offers terms but no Remove.
  return (
    <div data-vexo-money="" className="grid grid-cols-1 gap-4">
      <dl className="flex flex-wrap gap-x-8 gap-y-2 text-sm">
        {shares.map(([label, amount]) => (
          <div key={label}>
            <dt className="text-compact text-muted">{label}</dt>
            <dd>
              <MoneyAmount p={amount} strong />
            </dd>
          </div>
        ))}
      </dl>
      {instruments.length ? (
        <ul className="divide-y divide-line rounded-lg border border-line bg-card">
          {instruments.map(instrument => (
            <li key={instrument.id} className="grid gap-2 px-4 py-3 text-sm">
              <div className="flex flex-wrap items-center gap-x-3 gap-y-2">
                <span className="min-w-0 grow">
                  <span className="block truncate font-medium">{instrument.name}</span>
                  <span className="flex flex-wrap items-center gap-2 text-compact text-muted">
                    {FOUNDER_KINDS[instrument.kind].label}
                    {instrument.answered ? (
                      ` · ${accountLabel(instrument.account)}`
                    ) : (
                      <Badge tone="warn">{translate('founder.unanswered')}</Badge>
                    )}
                    {instrument.clock && <Deadline clock={instrument.clock} />}
                  </span>
                </span>
                <MoneyAmount p={instrument.received_p} strong />
                <Button size="sm" variant="ghost" onClick={() => setPapers(instrument)}>
                  Papers
                </Button>
                {finance && instrument.received_p > 0 && (
                  <Button
                    size="sm"
                    variant={instrument.answered ? 'ghost' : 'outline'}
                    onClick={() => setTerms(instrument)}
                  >
                    {instrument.answered ? 'Terms' : translate('founder.answer')}
                  </Button>
                )}
                {records && (
                  <Button size="sm" variant="ghost" onClick={() => setReceiving(instrument)}>
                    Add money received
                  </Button>
                )}
                {records && !instrument.received_p && (
                  <Button size="sm" variant="ghost" onClick={() => setRemoving(instrument)}>
                    Remove
                  </Button>
                )}
              </div>
              {instrument.receipts.length ? (
                <ul className="flex flex-wrap gap-2">
                  {instrument.receipts.map(({ id, date, amount_p }) => (
                    <li key={id}>
                      <button
                        type="button"
                        onClick={() => setEntry(id)}
                        className="rounded-full border border-line px-3 py-1 text-compact hover:bg-hover"
                      >
                        {shortDate(date)} · <MoneyAmount p={amount_p} />
                      </button>
                    </li>
                  ))}
                </ul>
              ) : (
                <p className="text-compact text-muted">No money received on it any more.</p>
              )}
            </li>
          ))}
        </ul>
      ) : (
        <EmptyState
          compact
          title="No founder money recorded"
          body="Loans from directors, money for shares and revenue-share financing go here."
        />
      )}
      <DialogFor value={terms}>
        {(instrument, open) => (
          <FounderTermsDialog instrument={instrument} open={open} onClose={() => setTerms(undefined)} />
        )}
      </DialogFor>
      <DialogFor value={receiving}>
        {(instrument, open) => (
          <AddReceiptDialog instrument={instrument} open={open} onClose={() => setReceiving(undefined)} />
        )}
      </DialogFor>
      <DialogFor value={papers}>
        {({ id, name, kind }, open) => (
          <PanelSheet
            open={open}
            onClose={() => setPapers(undefined)}
            title={name}
            desc={FOUNDER_KINDS[kind].label}
          >
            <div className="pt-5">
              <RecordDocuments record={`acc_instrument:${id}`} title="Agreement and board papers" />
            </div>
          </PanelSheet>
        )}
      </DialogFor>
      <DialogFor value={removing}>
        {(instrument, open) => (
          <FormModal
            open={open}
            onClose={() => setRemoving(undefined)}
            title={`Remove ${instrument.name}?`}
            desc="Nothing is received on it any more, so it can go. It leaves Money's lists; the record stays with who removed it, when and why."
          >
            <ReasonForm
              placeholder="e.g. Made by mistake"
              label="Remove"
              destructive
              maxLength={300}
              run={reason => rpc('acc.instrument.remove', instrument.id, reason)}
              onDone={() => toast.success('Removed')}
              onClose={() => setRemoving(undefined)}
            />
          </FormModal>
        )}
      </DialogFor>
      <EntrySheet id={entry} onClose={() => setEntry(undefined)} />
    </div>
  )
}

/**
 * Compared with a strict "less than": 30 days left is coloured as a warning, 31 is not.
 */
const SOON_DAYS = 31

/**
 * A deadline that has passed has a negative days_left, which is below the limit too, so it keeps
 * the warning colour.
 */
const Deadline = ({
  clock: { label, due_on, days_left },
}: {
  /**
   * Null is ruled out here because the row draws a Deadline only when the instrument has a clock.
   */
  clock: NonNullable<FounderInstrument['clock']>
}) => (
  <span className={days_left < SOON_DAYS ? 'text-warn' : undefined}>
    {label}: by {shortDate(due_on)}
  </span>
)
