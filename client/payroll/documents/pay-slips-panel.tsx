/*
 * Prepares the pay slips of a month, previews one and asks the server to mail them. The loaded
 * `state` says who is listed, whose slip is still waiting, whether the month is approved and how
 * far a run has come. The dates and the seal are kept in `look` and join the month in `order`, so
 * preview and mailing use the same settings. Both save a typed challan first.
 */
import { useState } from 'react'
import { monthYear, todayBd } from '../../../model/dates'
import { type SlipsState, waitsForSlip } from '../../../model/payroll/pay-documents'
import { plural } from '../../../model/words'
import { emailsLeave } from '../../core/mail-state'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { LetterheadNotice } from '../../letters'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { FormRow } from '../../ui/form/form-row'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { useStep } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { NotLoaded } from '../../ui/not-loaded'
import { NoteBox } from '../../ui/note-box'
import { VirtualList } from '../../ui/virtual-list'
import { ChallanEntry } from './challan-entry'
import { nextMonthStart } from './open-pay-docs'
import { PanelNotices } from './panel-notices'
import { PAY_DOC_TOUR } from './pay-doc-tour'
import { SealChoice } from './seal-choice'
import { useTypedChallans } from './use-typed-challans'

interface PaySlipsPanelProps {
  month: string
  open: boolean
  onClose(): void
}

/** Sends everybody who was paid in a month their own slip; it goes on when the panel is closed. */
export function PaySlipsPanel({ month, open, onClose }: PaySlipsPanelProps) {
  // For 2026-10 the payment date starts at 2026-11-01, and clearing its field leads back to that
  // day.
  const [look, setLook] = useState({ paid: nextMonthStart(month), date: todayBd(), seal: true })
  const { data: state, error, reload } = useLoaded(() => rpc('payroll.slips.state', month), [month])
  const { busy, step } = useStep()
  // This month has one deposit at most, but the hook takes a list. It is empty while loading and
  // for a month without a deposit.
  const challans = useTypedChallans(state?.deposit ? [state.deposit] : [], reload)
  // Gives the count on the button, locks it when nobody is left, and supplies the person for the
  // preview.
  const waiting = state?.people.filter(waitsForSlip) ?? []
  const order = { per: month, ...look }
  const preview = () =>
    step(
      'preview',
      async () => {
        // Comes before the PDF, so the preview shows the challan that was just typed.
        await challans.save()
        // Takes the first person still waiting, else the first of the month, so a preview can be
        // made after all slips went out.
        const id = (waiting[0] ?? state?.people[0])?.id ?? ''
        // A slip is ordered without addressee or purpose, so both go empty.
        openFileData(await rpc('payroll.doc.pdf', { ...order, kind: 'slip', id, to: '', pur: '' }))
      },
      'Could not make it',
    )
  // Sends the order for the month as a whole; unlike the preview, it needs an approved month and
  // no run under way.
  const send = () =>
    step(
      'send',
      async () => {
        await challans.save()
        // The order names no people and no addresses, so who gets a slip is not decided by the
        // list on screen.
        await rpc('payroll.slips.send', order)
        // Awaited inside the step, so the buttons stay locked until the new state has been asked
        // for and a second click can't slip in between.
        await reload()
      },
      'Not sent',
    )
  // The progress line counts the slip being worked on: with 3 of 10 done it reads "Sending 4 of
  // 10". The preview button needs at least one person but no approval, since unapproved slips can
  // be looked at as drafts.
  return (
    <PanelSheet
      open={open}
      onClose={onClose}
      wide
      tour={PAY_DOC_TOUR}
      title="Email pay slips"
      desc={`${monthYear(month)} · one PDF each, to each person's own inbox`}
      footer={
        <div data-tour="doc-send" className="flex w-full flex-wrap items-center justify-end gap-2">
          {state?.running && (
            <p role="status" className="num mr-auto text-muted text-sm">
              Sending {state.done + 1} of {state.total}… You can close this.
            </p>
          )}
          <Button variant="outline" disabled={!state?.people.length || busy !== ''} onClick={preview}>
            {busy === 'preview' ? 'Making…' : 'Preview the first'}
          </Button>
          <Button
            disabled={!waiting.length || !state?.isApproved || state.running || busy !== ''}
            onClick={send}
          >
            {sendLabel(state, waiting.length)}
          </Button>
        </div>
      }
    >
      <div>
        <PanelNotices>
          <LetterheadNotice />
          {!emailsLeave() && (
            <NoteBox>
              VexoKX has no mail server yet, so nobody gets an email. Whoever signs in finds their slip there,
              and you can email it once there is one.
            </NoteBox>
          )}
        </PanelNotices>
        <div className="grid gap-x-4 sm:grid-cols-2">
          <FormRow label="Payment date" htmlFor="slips-paid" tour="doc-period">
            <DateInput
              settled
              id="slips-paid"
              value={look.paid}
              onChange={paid => setLook({ ...look, paid: paid || nextMonthStart(month) })}
            />
          </FormRow>
        </div>
        {state ? (
          <>
            <ChallanEntry isCertificate={false} name="" challans={challans} />
            <SealChoice
              {...look}
              signs={state.isApproved ? 'slip' : undefined}
              onChange={part => setLook({ ...look, ...part })}
            />
            {!state.isApproved && (
              <NoteBox className="mt-4">
                {monthYear(month)} isn’t approved yet. Until then its pay slips are unsigned drafts, and
                nobody is sent theirs.
              </NoteBox>
            )}
            <Recipients month={month} people={state.people} />
          </>
        ) : (
          <div className="mt-5">
            <NotLoaded error={error} retry={reload} rows={5} />
          </div>
        )}
      </div>
    </PanelSheet>
  )
}

/**
 * The order of the checks matters: a run under way comes before the count of those waiting, and
 * the words for a finished month are reached only when nobody waits.
 */
function sendLabel(state: SlipsState | undefined, waiting: number) {
  if (!state) return 'Email pay slips'
  if (state.running) return 'Sending…'
  if (waiting) return `Email ${plural(waiting, 'pay slip')}`
  const has = (one: string) => state.people.some(({ outcome }) => outcome === one)
  // Asked before 'sent', so a month with both outcomes reads "All in Documents"; "All sent" needs
  // at least one sent and none filed.
  if (has('filed')) return 'All in Documents'
  return has('sent') ? 'All sent' : 'No one has an email yet'
}

/**
 * An empty outcome gets no badge, since nothing has happened to that slip yet.
 */
const OUTCOMES = {
  '': null,
  sent: <Badge tone="good">Sent</Badge>,
  filed: <Badge>In Documents</Badge>,
  failed: <Badge tone="warn">Failed</Badge>,
}

/**
 * Shows everybody of the month, not just those waiting, so outcomes stay readable during and after
 * a run.
 */
function Recipients({ month, people }: { month: string; people: SlipsState['people'] }) {
  // A month without people gets a sentence instead of an empty frame, and the note about copies is
  // left out with it.
  if (!people.length)
    return <p className="mt-5 text-muted text-sm">No one is saved for {monthYear(month)}.</p>
  // A person without an address stays in the list, with a hint on where to add it in place of the
  // address.
  return (
    <div data-tour="doc-list" className="mt-5">
      <div className="overflow-clip rounded-lg border border-line">
        <VirtualList
          items={people}
          keyOf={({ id }) => id}
          estimate={56}
          divided
          animate={false}
          render={({ name, to, outcome }) => (
            <div className="flex items-center gap-3 px-4 py-2.5 text-sm">
              <span className="min-w-0 grow">
                <span className="block truncate font-medium">{name}</span>
                <span className={to ? 'block truncate text-compact text-muted' : 'text-compact text-warn'}>
                  {to || 'No email: add it in their profile'}
                </span>
              </span>
              {OUTCOMES[outcome]}
            </div>
          )}
        />
      </div>
      <p className="mt-2 text-compact text-muted">
        Each person gets their own pay slip as a PDF by email. A copy of each is kept in Documents (salary
        access only).
      </p>
    </div>
  )
}
