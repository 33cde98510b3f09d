/*
 * Confirms a decision on one or several applicants and sends it. An ask passes through `wordsFor`
 * for its title and `FORMS` for its form. The approve and turn-down forms keep what is typed in
 * their own state, and every form saves through `useDeciding`, which picks the single or the bulk
 * call by the number of ids. Once the reply is there, that hook shows a toast, refreshes the badge
 * counts and calls `onDone`, with the updated application only where a single one was decided.
 */
import { Check, Mail } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { DecideOptions, Decision } from '../../../model/hiring/application-methods'
import { defaultStartDate } from '../../../model/hiring/call-times'
import type { ApplicationDetail } from '../../../model/hiring/review'
import { formatTaka } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { plural } from '../../../model/words'
import { refreshBadges } from '../../core/badge-counts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DialogFor } from '../../ui/dialog-for'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { NoteBox } from '../../ui/note-box'
import { Switch } from '../../ui/switch'
import { whyEarly } from './why-early'

/**
 * Only `ids` and `decision` go into the request as they are. `name`, `blind` and `held` shape the
 * wording, and `jobTitle` merely prefills a field of the approve form.
 */
export interface DecisionAsk {
  /** several are only turned down */
  ids: string[]
  decision: Decision
  name?: string
  jobTitle?: string
  blind?: boolean
  /** on hold already, which "hold" takes back */
  held?: boolean
}

interface DecisionDialogProps {
  ask: DecisionAsk | undefined
  onClose(): void
  /** brings the application, where it was one */
  onDone(review?: ApplicationDetail): void
}

/** Every decision on applicants is confirmed here, with what they are told. */
export const DecisionDialog = ({ ask, ...rest }: DecisionDialogProps) => (
  <DialogFor value={ask}>
    {(shown, open) => {
      // Words and form are taken from `shown`, the value that `DialogFor` hands in, because `ask`
      // itself may be undefined.
      const { title, desc } = wordsFor(shown)
      const Form = FORMS[shown.decision]
      return (
        <FormModal
          open={open}
          onClose={rest.onClose}
          title={title}
          desc={desc}
          size={Form === PlainForm ? 'sm' : 'md'}
        >
          <Form ask={shown} {...rest} />
        </FormModal>
      )
    }}
  </DialogFor>
)

function wordsFor({ ids, decision, name, blind, held }: DecisionAsk) {
  // The count goes before the name: three ids are worded as a number of applicants, while a single
  // id gives the name. If the ask is blind or has no name, it's "this applicant", which keeps the
  // name out of the title during blind review.
  const who = ids.length > 1 ? plural(ids.length, 'applicant') : blind || !name ? 'this applicant' : name
  switch (decision) {
    case 'approve':
      return {
        title: `Approve ${who}?`,
        desc: 'They get a congratulations email, sign back in to their applicant page with the same email and fill in joining there. You follow it in People › Joining.',
      }
    case 'reject':
      return {
        title: `Turn down ${who}?`,
        desc: `This can't be undone.${ids.length > 1 ? ' Anyone already decided is skipped.' : ''}`,
      }
    case 'next':
      return { title: `Move ${who} to review?`, desc: "They're told their application is being reviewed." }
    case 'hold':
      // Holding is a toggle that sends the same decision both ways. `held` is the state before it,
      // so the words announce the opposite.
      return held
        ? { title: `Take ${who} off hold?`, desc: 'They stand among the others again. Nobody is told.' }
        : { title: `Hold ${who}?`, desc: 'Keeps them aside without telling them. Hold again to release.' }
  }
}

interface FormProps extends Omit<DecisionDialogProps, 'ask'> {
  ask: DecisionAsk
}

/**
 * Saves the start date together with the texts that were filled in. Two loads by the same id feed
 * the hints: the application itself for `whyEarly`, and the papers to sign with their pay. Neither
 * holds up the approval: while one has no data its hints are missing, and only an empty start date
 * disables the button.
 */
function ApproveForm({ ask, ...rest }: FormProps) {
  const { save, ...form } = useDeciding(ask, rest)
  const [start, setStart] = useState(() => defaultStartDate())
  // Prefilled from the ask but free to change. When it's cleared, `filled` leaves the title out of
  // the request altogether.
  const [title, setTitle] = useState(ask.jobTitle ?? '')
  const [note, setNote] = useState('')
  const [message, setMessage] = useState('')
  // Approving concerns one applicant, so only the first id is read.
  const [id = ''] = ask.ids
  const { data: review } = useLoaded(() => rpc('hiring.app.get', id), [id], {
    live: false,
    seenAs: `hiring.app.${id}`,
  })
  const early = review && whyEarly(review)
  const { data: toSend } = useLoaded(() => rpc('hiring.contract.toSend', id), [id], { live: false })
  return (
    <DialogForm
      {...form}
      label="Approve"
      busyLabel="Approving…"
      disabled={!start}
      onSave={() => save({ start, ...filled({ title, note, message }) })}
    >
      <div className="grid gap-4 sm:grid-cols-2">
        <Field label="Start date">
          <DateInput value={start} onChange={setStart} />
        </Field>
        <Field label="Job title">
          <FormInput value={title} onChange={setTitle} maxLength={80} />
        </Field>
      </div>
      <Field label="Note for the file" optional>
        <FormTextArea {...NOTE} value={note} onChange={setNote} placeholder="Only your team sees this" />
      </Field>
      <Field label={<Emailed>Message to the applicant</Emailed>}>
        <FormTextArea
          {...NOTE}
          value={message}
          onChange={setMessage}
          placeholder="Added to their congratulations email"
        />
      </Field>
      {toSend && toSend.papers.length > 0 && (
        <p className="text-muted text-sm">
          Sent for them to sign:{' '}
          {joinNames(
            toSend.papers.map(({ name, pay }) => (pay ? `${name} (${formatTaka(pay)} a month)` : name)),
          )}
          .
        </p>
      )}
      {early && <NoteBox>{early}</NoteBox>}
      {toSend?.lowPay && (
        <NoteBox>
          Their contract pays too little. {toSend.lowPay} Its pay stands on the job's Contract tab.
        </NoteBox>
      )}
    </DialogForm>
  )
}

/**
 * A single applicant can be turned down without an email. For several, the switch gives way to a
 * tick, so `mails` stays true and `silent` isn't sent. Switching the email off hides the message
 * field; what was typed there stays in state, and comes back with the switch, but is left out of
 * the save.
 */
function TurnDownForm({ ask, ...rest }: FormProps) {
  const { save, ...form } = useDeciding(ask, rest)
  const [mails, setMails] = useState(true)
  const [note, setNote] = useState('')
  const [message, setMessage] = useState('')
  const isOne = ask.ids.length === 1
  return (
    <DialogForm
      {...form}
      destructive
      label={isOne ? 'Turn down' : `Turn down ${ask.ids.length}`}
      busyLabel="Turning down…"
      onSave={() => save(mails ? filled({ note, message }) : { ...filled({ note }), silent: true })}
    >
      <div className="flex items-center gap-3 rounded-md border border-line px-4 py-3">
        <Mail className="size-4 shrink-0 text-muted" aria-hidden="true" />
        <span className="min-w-0 grow text-sm">
          Send the kind “not selected” email
          <span className="block text-compact text-muted">
            Thanks them and wishes them well. No reasons given.
          </span>
        </span>
        {isOne ? (
          <Switch aria-label="Send the email" checked={mails} onCheckedChange={setMails} />
        ) : (
          <Check className="size-5 shrink-0 text-good" aria-label="Always sent" />
        )}
      </div>
      <Field label="Note for your team" optional>
        <FormTextArea {...NOTE} value={note} onChange={setNote} placeholder="Only your team sees this" />
      </Field>
      {mails && (
        <Field label={<Emailed>Message to the applicant</Emailed>}>
          <FormTextArea
            {...NOTE}
            value={message}
            onChange={setMessage}
            placeholder="Added to the kind email"
          />
        </Field>
      )}
    </DialogForm>
  )
}

/**
 * Moving to review and holding need nothing but a yes, so this saves empty options. `held` matters
 * only for the label, since releasing a hold sends "hold" again.
 */
function PlainForm({ ask, ...rest }: FormProps) {
  const { save, ...form } = useDeciding(ask, rest)
  const label = ask.decision === 'next' ? 'Move to review' : ask.held ? 'Take off hold' : 'Hold'
  return (
    <DialogForm {...form} label={label} onSave={() => save({})}>
      {null}
    </DialogForm>
  )
}

const Emailed = ({ children }: { children: string }) => (
  <>
    {children}
    <span className="font-normal text-muted"> (optional, emailed)</span>
  </>
)

/**
 * A decision's form also sets the size of its modal: the two that share `PlainForm` get the small
 * one, found by comparing the component itself. A new decision needs an entry here as well as
 * words in `wordsFor`.
 */
const FORMS = { approve: ApproveForm, reject: TurnDownForm, next: PlainForm, hold: PlainForm }
const NOTE = { rows: 2, maxLength: 500 }

/** What was typed, without what is empty. */
const filled = (texts: Record<string, string>): DecideOptions =>
  Object.fromEntries(
    Object.entries(texts).flatMap(([key, text]) => (text.trim() ? [[key, text.trim()]] : [])),
  )

/**
 * Gives a form its busy and error state and the one `save` that fits the number of ids. Both
 * variants take the same options, so a form needn't know which of them it got.
 */
function useDeciding({ ids, decision }: DecisionAsk, { onClose, onDone }: Omit<FormProps, 'ask'>) {
  const { busy, error, save } = useSaving()
  const [id = ''] = ids
  // The bulk call is given neither `decision` nor `silent`. With two or more ids it's a turn-down
  // with the email whatever the ask says, so several ids may only come with "reject". The defaults
  // stand in for texts that `filled` dropped, because this call takes them as separate arguments.
  const turnDownAll = ({ note = '', message = '' }: DecideOptions) =>
    save(
      () => rpc('hiring.bulkReject', ids, note, message),
      ({ rejected, notYours }) => {
        // The counts come from the reply and not from `ids`, since some may be skipped: five ids
        // can come back as `rejected` 3 and `notYours` 1. The second toast appears only if its
        // count isn't zero.
        toast.success(`${rejected} turned down. They get the kind email.`)
        if (notYours) toast.info(`${notYours} left as they were: only their job's hiring manager decides.`)
        void refreshBadges()
        onDone()
      },
    )
  const decideOne = (options: DecideOptions) =>
    save(
      () => rpc('hiring.decide', id, decision, options),
      review => {
        toast.success(doneText(decision, review))
        // Not awaited, so `onDone` runs without waiting for the counts.
        void refreshBadges()
        onDone(review)
      },
    )
  return { busy, error, onClose, save: ids.length > 1 ? turnDownAll : decideOne }
}

/**
 * Reads the application as it is after the decision: for "hold", a `held` that is true now means
 * it was just put on hold. What remains after the three checks is an approval, which gets a
 * neutral sentence where the name is missing.
 */
function doneText(decision: Decision, { row: { name, held } }: ApplicationDetail) {
  if (decision === 'reject') return 'Turned down'
  if (decision === 'next') return 'Moved to review'
  if (decision === 'hold') return held ? 'On hold' : 'Off hold'
  return name
    ? `Approved. ${name} gets the congratulations email and joins from their applicant page.`
    : 'Approved. They get the congratulations email and join from their applicant page.'
}
