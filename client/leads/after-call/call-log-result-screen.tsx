/*
 * Shows how a save is going and what it wrote, then offers the message to the lead and the way to
 * the next call. The same screen serves while the save is under way and after it, and the result
 * it is given decides which words, rows and buttons appear. Undo goes through the shared saving
 * object, while the message and the way on are chosen from the form's answers.
 */
import { MessageCircle } from 'lucide-react'
import { useState } from 'react'
import type { Lead } from '../../../model/leads/lead'
import { telLink } from '../../../model/phone'
import { useApp } from '../../core/app-context'
import { onClock } from '../../core/own-clock'
import { Button } from '../../ui/button'
import { CheckCircle } from '../../ui/check-circle'
import { LinkButton } from '../../ui/form/link-button'
import { lastLeadsPage } from '../data/last-leads-page'
import { useLeads } from '../data/leads-data'
import type { CallLogForm } from './call-log-form'
import type { CallSaving, SaveResult } from './use-call-saving'
import { useWhatsApp } from './use-whatsapp'

interface CallLogResultScreenProps {
  lead: Lead
  form: CallLogForm
  result: SaveResult
  saving: CallSaving
}

/** What was recorded, the message that comes next, and the way on. */
export function CallLogResultScreen({ lead, form, result, saving }: CallLogResultScreenProps) {
  // Undo needs a finished save with at least one token, and it is blocked while another undo runs,
  // so one save can't be taken back twice by a double tap.
  const { title, rows, isPending, tokens } = result
  return (
    <div className="quiet-scroll grid h-full overflow-y-auto px-4 py-6">
      <section
        aria-labelledby="call-saved"
        className="vkx-fade-in m-auto w-full max-w-[460px] rounded-xl border border-line bg-card p-6"
      >
        <p role="status" className="flex items-center gap-2 text-compact text-muted">
          <CheckCircle
            checked={!isPending}
            outline
            size={18}
            tone="good"
            className={isPending ? 'motion-safe:animate-pulse' : ''}
          />
          {isPending ? 'Saving…' : 'Saved'}
        </p>
        <h1 id="call-saved" className="mt-2 font-semibold text-xl">
          {title}
        </h1>
        {rows.length > 0 && (
          <dl className="mt-4 grid grid-cols-[130px_minmax(0,1fr)] gap-y-1.5 text-sm">
            {rows.map(({ k, v }) => (
              <div key={k} className="contents">
                <dt className="text-muted">{k}</dt>
                <dd className="break-words">{onClock(v)}</dd>
              </div>
            ))}
          </dl>
        )}
        <WayOn lead={lead} form={form} result={result} />
        <p className="mt-4 text-center text-compact">
          <LinkButton
            quiet
            disabled={isPending || !tokens.length || saving.isUndoing}
            onClick={() => void saving.undo(result)}
          >
            {saving.isUndoing ? 'Undoing…' : 'Undo this save'}
          </LinkButton>
        </p>
      </section>
    </div>
  )
}

/** What was saved without its message offers it second. */
function WayOn({ lead, form, result: { isSaveOnly, callBackAt } }: Omit<CallLogResultScreenProps, 'saving'>) {
  const { back } = useApp()
  const { journey } = useLeads()
  const write = useWhatsApp(lead)
  // Read once, when the buttons first appear, so the label doesn't switch if the last page changes
  // while this screen is open.
  const [isFromProfile] = useState(() => lastLeadsPage.page === 'leads.lead')
  const leave = () => back('leads.today')
  const purpose = purposeAfter(form, isSaveOnly)
  // A lead whose phone gives no link gets no message button, only the way on.
  const hasMessage = purpose !== undefined && telLink(lead.phone) !== ''
  const label =
    purpose === 'info'
      ? 'Send details'
      : journey.sales.company.bookingLink
        ? 'Send booking link'
        : 'Ask them for a time'
  // The message leads after a normal save. After "Save only" it comes second: the column is
  // reversed, the button is outlined and its label ends in "now".
  const isMessageFirst = hasMessage && !isSaveOnly
  return (
    <div className={`mt-6 flex gap-2 ${isMessageFirst ? 'flex-col' : 'flex-col-reverse'}`}>
      {hasMessage && (
        <Button
          variant={isMessageFirst ? 'default' : 'outline'}
          className="h-12"
          onClick={() => {
            write(purpose, callBackAt)
            leave()
          }}
        >
          <MessageCircle />
          {label}
          {isSaveOnly && ' now'}
        </Button>
      )}
      <Button variant={isMessageFirst ? 'outline' : 'default'} className="h-12" onClick={leave}>
        {isFromProfile ? 'Done' : 'Next call'}
      </Button>
    </div>
  )
}

/**
 * Interest is the only outcome with a message here. "demo" gives "book" however it was saved, but
 * "info" counts only after "Save only". "booked", "close" and "cbset" give nothing, so the screen
 * has just the way on.
 */
function purposeAfter({ outcome, next }: CallLogForm, isSaveOnly: boolean) {
  if (outcome !== 'int') return undefined
  if (next === 'demo') return 'book'
  return next === 'info' && isSaveOnly ? 'info' : undefined
}
