/*
 * Opens a dialog for one account and month and loads what is known about its evidence. The answer
 * decides the body: a month that is proven says how, a month that isn't offers ways to add papers,
 * and a form for a written explanation can take the place of those. Linking a statement, attaching
 * a paper and saving an explanation are all sent to the service, and each is followed by a reload
 * of the same record. The dialog therefore never works out the new state itself but shows what the
 * reload brings.
 */
import { CircleCheck, FileText } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { monthYear, shortDay } from '../../../model/dates'
import { type EvidenceLine, lacksEvidence, type PlaceMonthEvidence } from '../../../model/money/evidence'
import { plural, pluralWord } from '../../../model/words'
import { saveWithFile } from '../../core/files'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { DialogFor } from '../../ui/dialog-for'
import { useDocumentViewer } from '../../ui/files/use-document-viewer'
import { FormModal } from '../../ui/form/form-modal'
import { LinkButton } from '../../ui/form/link-button'
import { ReasonForm } from '../../ui/form/reason-form'
import { useStep } from '../../ui/form/use-saving'
import { NotLoaded } from '../../ui/not-loaded'
import { MoneyAmount } from '../kit/money-amount'
import { PaperButtons } from '../papers/paper-buttons'

/** One account in one month. */
export interface Square {
  /**
   * The id of the grid row that was tapped, sent to the service as the account.
   */
  place: string
  /**
   * Year and month such as 2026-11, passed on unchanged to each call.
   */
  month: string
}

interface EvidenceMonthSheetProps {
  /**
   * Undefined while no square is chosen; the grid sets it on a tap and clears it through onClose.
   */
  square: Square | undefined
  onClose(): void
}

/** What proves an account's month, and what to add: its statement, papers one by one, or why there are none. */
export const EvidenceMonthSheet = ({ square, onClose }: EvidenceMonthSheetProps) => (
  <DialogFor value={square}>
    {(shown, open) => <SquareDialog {...shown} open={open} onClose={onClose} />}
  </DialogFor>
)

/**
 * Shows one of four bodies at a time: the loading or failed state, the proven month, the
 * explanation form, or the list of missing papers. The conditions below exclude one another, so a
 * new body has to be added to that set and not beside it.
 */
function SquareDialog({ place, month, open, onClose }: Square & { open: boolean; onClose(): void }) {
  const { data, error, reload } = useLoaded(() => rpc('acc.place.month.get', place, month), [place, month])
  // Matters only while the month lacks evidence, because the proven view is chosen without looking
  // at it.
  const [explaining, setExplaining] = useState(false)
  const label = monthYear(month)
  // Undefined until the data arrives, which is why each view tests data first. Proven means only
  // that the state doesn't count as lacking, so a quiet month or an explained gap needs its own
  // words in that view.
  const isProven = data && !lacksEvidence(data.state)
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="md"
      guard={false}
      title={data ? `Evidence · ${data.place.name}` : 'Evidence'}
      desc={data ? descriptionOf(data, label) : 'Opening…'}
    >
      {!data && <NotLoaded error={error} retry={reload} rows={3} compact />}
      {data && isProven && (
        <>
          <p className="flex items-start gap-2 text-sm">
            <CircleCheck className="mt-0.5 size-4 shrink-0 text-good" aria-hidden="true" />
            <span>
              {data.state === 'quiet'
                ? 'Nothing moved through this account.'
                : `Every payment in ${label} has its evidence.`}
              <span className="block text-muted">{wayOf(data)}</span>
            </span>
          </p>
          {data.statement && <StatementLink {...data.statement} />}
          <DialogFooter>
            <Button onClick={onClose}>Done</Button>
          </DialogFooter>
        </>
      )}
      {data && !isProven && explaining && (
        <ReasonForm
          question="Why these payments have no evidence"
          hint="It goes on the month's close report and the auditor's list."
          placeholder="e.g. Asked the bank for the card statement"
          label="Save the explanation"
          cancel="Back"
          maxLength={500}
          run={reason => rpc('acc.place.ack', place, month, reason)}
          onDone={() => {
            // This leaves the explaining flag as it is. The view changes through the reload: once
            // the new state no longer counts as lacking evidence, isProven wins and the form goes.
            toast.success('Explained')
            void reload()
          }}
          onClose={() => setExplaining(false)}
        />
      )}
      {data && !isProven && !explaining && (
        <>
          <Missing evidence={data} square={{ place, month }} onChanged={reload} />
          {data.can.finance && (
            <DialogFooter>
              <Button variant="ghost" onClick={() => setExplaining(true)}>
                No evidence to give? Explain instead
              </Button>
            </DialogFooter>
          )}
        </>
      )}
    </FormModal>
  )
}

/**
 * The verb follows the count: a total of 1 gives "needs" and a total of 3 gives "need".
 */
const descriptionOf = ({ state, total }: PlaceMonthEvidence, label: string) =>
  lacksEvidence(state)
    ? `${label}: ${plural(total, 'payment')} ${pluralWord(total, 'needs', 'need')} evidence before the month can close.`
    : `${label} has its evidence.`

/**
 * Called only for a proven month. A state other than statement or explained gives an empty string,
 * so the muted line under the main sentence stays blank.
 */
function wayOf({ state, explained }: PlaceMonthEvidence) {
  if (state === 'statement') return "The account's statement for the month covers them."
  return state === 'explained' ? `The gap is explained on the close report: ${explained}` : ''
}

/**
 * Uses the viewer's own busy flag, so the button is off while the viewer is busy with a document.
 */
function StatementLink({ id, title }: { id: string; title: string }) {
  const { open, busy } = useDocumentViewer()
  return (
    <Button
      variant="outline"
      size="sm"
      className="justify-self-start"
      disabled={Boolean(busy)}
      onClick={() => open(id)}
    >
      <FileText />
      {title}
    </Button>
  )
}

interface MissingProps {
  evidence: PlaceMonthEvidence
  square: Square
  /**
   * Reloads the sheet's data. It runs after a change has been accepted, so the rows and the totals
   * come from the service and aren't patched here.
   */
  onChanged(): void
}

/**
 * Offers two routes, one statement for the whole month or papers for single payments, each shown
 * only when the matching right in can allows it. Without can.record the rows still list the
 * payments and any match found, but have no buttons to attach with.
 */
function Missing({ evidence, square: { place, month }, onChanged }: MissingProps) {
  const { can, lines, total } = evidence
  const { busy, step } = useStep()
  // The common path of the four ways to save on this sheet. The key names the work for useStep:
  // "statement" for the month, or the journal id for a single payment.
  const change = (key: string, done: string, work: () => Promise<unknown>) =>
    step(key, async () => {
      // The order matters: if the work throws, neither the success message nor the reload runs, so
      // a failed save is never announced as done.
      await work()
      toast.success(done)
      onChanged()
    })
  // For papers that are already stored, whether found as a match or picked by hand; an uploaded
  // file goes through saveWithFile below instead. The kind comes from what the line already holds:
  // with 0 attachments the paper is sent as a receipt, with 1 as an advice.
  const attach = (line: EvidenceLine, doc_id: string) =>
    change(line.journal_id, 'Attached', () =>
      rpc('acc.entry.attach', line.journal_id, { kind: kindOf(line), doc_id }),
    )
  // One busy value switches off the buttons of the statement box and of each row together, so a
  // second save can't be started from here while one is running. The list may hold fewer lines
  // than total: with 40 payments and 25 lines sent, the note under it says 15 more.
  return (
    <>
      {can.statement && (
        <section className="grid gap-3 rounded-lg border border-line bg-surface p-4 text-sm">
          <p>
            <span className="font-medium">Have the {monthYear(month)} statement for this account?</span>
            <span className="block text-muted">
              {total === 1
                ? 'It covers the payment: no receipt needed for it.'
                : `It covers all ${total} payments at once: no receipts needed for them.`}
            </span>
          </p>
          <PaperButtons
            pick="Pick it from Documents"
            upload="Upload it"
            disabled={Boolean(busy)}
            onPick={doc_id =>
              change('statement', 'Statement linked', () =>
                rpc('acc.place.statement', place, month, { doc_id }, {}),
              )
            }
            onFile={file =>
              change('statement', 'Statement stored', () =>
                saveWithFile(file, sent => rpc('acc.place.statement', place, month, sent, {})),
              )
            }
          />
        </section>
      )}
      <section className="grid grid-cols-1 gap-2">
        <h3 className="font-medium text-sm">
          {can.statement ? 'Or one payment at a time' : 'Payments that need papers'}
        </h3>
        <ul className="divide-y divide-line rounded-lg border border-line">
          {lines.map(line => (
            <PaymentRow key={line.journal_id} line={line}>
              {line.match && (
                <Match match={line.match}>
                  {can.record && (
                    <Button
                      size="sm"
                      disabled={Boolean(busy)}
                      onClick={() => attach(line, line.match?.doc_id ?? '')}
                    >
                      Use this
                    </Button>
                  )}
                </Match>
              )}
              {can.record && (
                <PaperButtons
                  pick={line.match ? 'Pick another from Documents' : 'Pick from Documents'}
                  upload="Upload"
                  disabled={Boolean(busy)}
                  onPick={doc_id => attach(line, doc_id)}
                  onFile={file =>
                    change(line.journal_id, 'Attached', () =>
                      saveWithFile(file, sent =>
                        rpc('acc.entry.attach', line.journal_id, { kind: kindOf(line), ...sent }),
                      ),
                    )
                  }
                />
              )}
            </PaymentRow>
          ))}
        </ul>
        {total > lines.length && (
          <p className="text-compact text-muted">and {total - lines.length} more, which follow.</p>
        )}
        <p className="text-compact text-muted">
          A receipt or invoice, plus the card slip or bank advice, proves one payment. Paid in cash, the
          receipt is enough.
        </p>
      </section>
    </>
  )
}

/** The bill comes first, then the slip. */
const kindOf = ({ attachments }: EvidenceLine) => (attachments ? 'advice' : 'receipt')

/**
 * The type excludes an absent match, so the caller checks for one first. Busy here belongs to the
 * viewer and holds back only the title link; the button passed in as children follows the saving
 * state of the list instead.
 */
function Match({ match, children }: { match: NonNullable<EvidenceLine['match']>; children: ReactNode }) {
  const { open, busy } = useDocumentViewer()
  const { doc_id, title, confidence } = match
  return (
    <p className="flex flex-wrap items-center gap-x-3 gap-y-2">
      <span className="min-w-0 grow basis-52">
        Vexo found it:{' '}
        <LinkButton disabled={Boolean(busy)} onClick={() => open(doc_id)}>
          {title}
        </LinkButton>{' '}
        · {confidence}% sure
      </span>
      {children}
    </p>
  )
}

/**
 * Draws the payment and leaves the actions to its children, so it knows nothing of rights or
 * saving. A line with a paper attached can still be listed, and the note "1 of 2 papers" tells the
 * reader why.
 */
const PaymentRow = ({ line, children }: { line: EvidenceLine; children: ReactNode }) => (
  <li className="grid gap-2 px-4 py-3 text-sm">
    <div className="flex items-baseline gap-3">
      <p className="min-w-0 grow">
        <span className="block truncate">{line.text}</span>
        <span className="num block text-compact text-muted">
          {shortDay(line.entry_date)} · {line.no}
          {line.attachments > 0 && ' · 1 of 2 papers'}
        </span>
      </p>
      <MoneyAmount p={line.amount_p} signed />
    </div>
    {children}
  </li>
)
