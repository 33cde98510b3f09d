/*
 * Shows, prints and mails one person's pay slip, tax certificate or employment letter. `order` is
 * the state behind the fields: a change in it loads the document again, and the answer feeds the
 * paper, the challan fields, the notices and the footer buttons. That answer counts only while it
 * belongs to the kind and period on screen. Printing and sending both save typed challans first,
 * then pass on the same order with its period filled in.
 */
import { useState } from 'react'
import { monthLater, monthYear, todayBd } from '../../../model/dates'
import type { PayDocDraft, PayDocOrder } from '../../../model/payroll/pay-documents'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import { fyOfMonth } from '../../../model/payroll/tax-rules'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { LetterheadNotice } from '../../letters'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FormInput } from '../../ui/form/form-entries'
import { FormRow } from '../../ui/form/form-row'
import { LinkButton } from '../../ui/form/link-button'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { useStep } from '../../ui/form/use-saving'
import { HeldPlace } from '../../ui/held-place'
import { DateInput } from '../../ui/inputs/date-input'
import { MonthInput } from '../../ui/inputs/month-input'
import { NotLoaded } from '../../ui/not-loaded'
import { NoteBox } from '../../ui/note-box'
import { PaperPages } from '../../ui/paper/paper-pages'
import { toastEmailed } from '../../ui/toast-emailed'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'
import { ChallanEntry } from './challan-entry'
import { nextMonthStart } from './open-pay-docs'
import { PanelNotices } from './panel-notices'
import { PAY_DOC_TOUR } from './pay-doc-tour'
import { SealChoice } from './seal-choice'
import { SentDocuments } from './sent-documents'
import { useTypedChallans } from './use-typed-challans'

interface PayDocPanelProps {
  /**
   * The name is for display; it is split off before the rest becomes the order for the server.
   */
  request: PayDocOrder & { name: string }
  open: boolean
  onClose(): void
}

/** One person's pay slip or certificate: as it will look, to print and to send. */
export function PayDocPanel({ request: { name, ...asked }, open, onClose }: PayDocPanelProps) {
  // The request is just the starting point. Another one given to a panel that is already mounted
  // would not change it.
  const [order, setOrder] = useState<PayDocOrder>(asked)
  // Merges into the newest order, so two changes before the next render don't undo each other.
  const change = (part: Partial<PayDocOrder>) => setOrder(now => ({ ...now, ...part }))
  // Marks what an answer was asked for, such as "slip 2026-10". Dates, seal, addressee and purpose
  // are left out on purpose of the check below: changing them keeps the last paper in view while
  // the next one loads.
  const of = `${order.kind} ${order.per}`
  // The loader stores the `of` of its own render beside the answer, so a late one can be told
  // apart. The order is compared as text, because an equal order in a new object should not load
  // again.
  const {
    data: loaded,
    error,
    reload,
  } = useLoaded(async () => ({ of, ...(await rpc('legacy:apiPayDoc', order)) }), [JSON.stringify(order)], {
    lasting: true,
  })
  // that of another month is no answer; what is typed may follow a moment later
  const data = loaded?.of === of ? loaded : undefined
  const { busy, step } = useStep()
  // nobody is mailed the same twice because the first answer was lost
  const { run: once } = useIdempotentSubmit()
  // A slip may be opened without a month, and then the answer names it: with `order.per` '' and an
  // answer for 2026-10, this is 2026-10. `order` itself stays as it was, so filling the gap
  // doesn't load the document a second time.
  const per = order.per || (data?.per ?? '')
  // The list is empty until a document has arrived. `reload` is handed over so that the document
  // can be fetched again from there.
  const challans = useTypedChallans(data?.deposits ?? [], reload)
  // once all of them are typed, sending it saves them first
  const draft = data?.draft === 'deposits' && !challans.missing ? false : data?.draft

  // Doesn't ask whether the document is a draft, since a draft may be opened but not mailed.
  const print = () =>
    step(
      'print',
      async () => {
        // Has to finish first, or the PDF would be made without the challan just typed. If saving
        // fails, no PDF is asked for.
        await challans.save()
        openFileData(await rpc('payroll.doc.pdf', { ...order, per }))
      },
      'Could not make it',
    )
  const send = () =>
    step(
      'send',
      async () => {
        // Stands outside `once`, which covers the mailing alone. A failed save stops here, before
        // anything is mailed.
        await challans.save()
        // The address in the message comes from this answer, not from the one loaded earlier. The
        // panel closes after success only, so a failure leaves everything that was typed in place.
        const { to } = await once(() => rpc('legacy:apiPaySend', { ...order, per }))
        toastEmailed(`Emailed to ${to}. A copy is in Documents.`)
        onClose()
      },
      'Not sent',
    )
  // Opening the PDF needs a loaded document and no error. Mailing needs an address as well, and no
  // reason to wait in `draft`. Either action locks both buttons until it ends.
  return (
    <PanelSheet
      open={open}
      onClose={onClose}
      wide
      tour={PAY_DOC_TOUR}
      title={order.kind === 'slip' ? 'Pay slip' : 'Salary certificate'}
      desc={`${name} · ${periodOf({ ...order, per })}`}
      footer={
        <div data-tour="doc-send" className="flex w-full flex-wrap items-center justify-end gap-2">
          <Button variant="outline" disabled={!data || Boolean(error) || busy !== ''} onClick={print}>
            {busy === 'print' ? 'Opening…' : 'Open PDF'}
          </Button>
          <Button disabled={!data?.to || Boolean(draft) || Boolean(error) || busy !== ''} onClick={send}>
            {busy === 'send' ? 'Sending…' : sendLabel(data?.to)}
          </Button>
        </div>
      }
    >
      <div>
        <PanelNotices>
          <LetterheadNotice />
        </PanelNotices>
        {order.kind !== 'slip' && <Purpose order={order} onChange={change} />}
        <Period order={{ ...order, per }} name={name} onChange={change} />
        {order.kind !== 'emp' && data && (
          <ChallanEntry isCertificate={order.kind === 'cert'} name={name} challans={challans} />
        )}
        <HeldPlace until={data || error}>
          <SealChoice
            date={order.date}
            seal={order.seal}
            signs={draft || error ? undefined : order.kind === 'slip' ? 'slip' : 'certificate'}
            onChange={change}
          />
        </HeldPlace>
        {draft && <NoteBox className="mt-4">{WAITS_FOR[draft]}</NoteBox>}
        {data && <SentDocuments sent={data.sent} onChanged={reload} />}
        {data && !data.to && (
          <p className="mt-4 text-compact text-muted">
            Add their email in Salary › People to send it with one click.
          </p>
        )}
        <div className="mt-5">
          {error ? (
            <NoteBox tone="bad">
              {error} <LinkButton onClick={() => void reload()}>Try again</LinkButton>
            </NoteBox>
          ) : data ? (
            <PaperPages paper={data.paper} />
          ) : (
            <NotLoaded error="" retry={reload} rows={6} />
          )}
        </div>
      </div>
    </PanelSheet>
  )
}

/**
 * The keys are the draft reasons of the model, so a new reason without a text here fails the type
 * check.
 */
const WAITS_FOR: Record<PayDocDraft, string> = {
  approval: 'This pay isn’t approved yet. Until then it can only be opened as a draft.',
  deposits:
    'Fill in the challan number and date for every month with TDS first. Until then it can only be opened as a draft.',
}

/** Nothing is known yet of whom it goes to while it loads. */
function sendLabel(to: string | undefined) {
  if (to === undefined) return 'Email it'
  // Here '' is an answer: the document has loaded and holds no address.
  return to ? `Email to ${to}` : 'Email (no address yet)'
}

/**
 * An employment letter shows no period although its order carries a month. The empty case at the
 * end is a slip whose month the first answer has yet to name.
 */
function periodOf({ kind, per }: PayDocOrder) {
  if (kind === 'emp') return 'employment and current salary'
  if (kind === 'cert') return `income year ${fyOfMonth(per)}`
  return per ? monthYear(per) : 'finding their latest month…'
}

interface PartProps {
  order: PayDocOrder
  onChange(part: Partial<PayDocOrder>): void
}

/**
 * Switches between the tax certificate and the employment letter, which share this panel but count
 * `per` differently: the first month of an income year for one, the current month for the other.
 */
function Purpose({ order: { kind, per }, onChange }: PartProps) {
  // Remembers the income year while the employment letter is chosen. A panel that opened on the
  // letter has none to remember and takes the year that last month belongs to.
  const [year, setYear] = useState(kind === 'cert' ? per : fyStartMonth(lastMonth()))
  const choose = (next: 'cert' | 'emp') => {
    // switching back leads to the same income year
    if (kind === 'cert') setYear(per)
    // Kind and period change in one call, so no document is asked for with the period of the other
    // kind. For the letter, a day such as 2026-12-01 is cut to 2026-12.
    onChange({ kind: next, per: next === 'cert' ? year : todayBd().slice(0, 7) })
  }
  return (
    <FormRow
      label="What is it for?"
      tour="doc-purpose"
      info={
        kind === 'cert'
          ? "Salary paid and tax deducted for the income year, with the challan each month's tax was deposited with (Income Tax Act 2023, s.145). The employee files it with their tax return."
          : 'Confirms the job, start date and current monthly salary, with no tax or TIN details. For a bank, embassy, landlord or card issuer.'
      }
    >
      <ChoicePills
        label="Purpose"
        value={kind === 'cert' ? 'cert' : 'emp'}
        onChange={choose}
        items={[
          ['cert', 'Tax return'],
          ['emp', 'Bank, visa or other'],
        ]}
      />
    </FormRow>
  )
}

/**
 * Worked out at each call, so a page left open into a new month doesn't keep the old one.
 */
const lastMonth = () => monthLater(todayBd(), -1)

function Period({ order, name, onChange }: PartProps & { name: string }) {
  const { kind, per, paid, to, pur } = order
  // The payment date follows the month until somebody picks another. With October 2026 and
  // 2026-11-01, choosing November moves it to 2026-12-01, but a chosen 2026-10-28 stays. A cleared
  // month is ignored, and a cleared payment date shows the first of the next month again.
  if (kind === 'slip')
    return (
      <div data-tour="doc-period" className="grid gap-x-4 sm:grid-cols-2">
        <FormRow label="Month" htmlFor="doc-month">
          <MonthInput
            id="doc-month"
            settled
            value={per}
            onChange={month =>
              month &&
              onChange({
                per: month,
                ...((!paid || paid === nextMonthStart(per)) && { paid: nextMonthStart(month) }),
              })
            }
          />
        </FormRow>
        <FormRow label="Payment date" htmlFor="doc-paid">
          <DateInput
            id="doc-paid"
            value={paid || (per && nextMonthStart(per))}
            onChange={day => onChange({ paid: day })}
          />
        </FormRow>
      </div>
    )
  if (kind === 'cert') {
    // Counts from last month, not from today: in July 2026 that is June, so the newest choice is
    // the income year that has just ended and not the one that has just begun.
    const newest = fyStartMonth(lastMonth())
    // The first months of three income years, newest first, such as 2026-07, 2025-07 and 2024-07.
    const years = [0, -12, -24].map(months => monthLater(newest, months))
    return (
      <FormRow label="Income year" tour="doc-period">
        <ChoicePills
          label="Income year"
          value={per}
          onChange={year => onChange({ per: year })}
          items={years.map(year => [year, fyOfMonth(year)] as const)}
        />
      </FormRow>
    )
  }
  // What is left is the employment letter. It has no period to choose, so its addressee and
  // purpose take that place, for the tour as well. Neither belongs to `of`, so the paper stays in
  // view while somebody types.
  return (
    <div data-tour="doc-period">
      <FormRow label="Addressed to (optional)" htmlFor="doc-to">
        <FormInput
          id="doc-to"
          maxLength={120}
          placeholder="To whom it may concern"
          value={to}
          onChange={next => onChange({ to: next })}
        />
      </FormRow>
      <FormRow
        label="Purpose (optional)"
        htmlFor="doc-pur"
        hint={`Printed as “issued at the request of ${name} for …”.`}
      >
        <FormInput
          id="doc-pur"
          maxLength={120}
          placeholder="e.g. a UK visitor visa application"
          value={pur}
          onChange={next => onChange({ pur: next })}
        />
      </FormRow>
    </div>
  )
}
