/*
 * Draws the form for inviting the first colleagues, one card of fields for each row.
 * `useInvitations` holds the rows, checks them and sends them; a field reports its change through
 * `change`, and submitting calls `send`. When all are sent the hook calls `next`, which is also
 * what the later button does. After a refusal the form stays, with the unsent rows and the reason.
 */
import { Plus } from 'lucide-react'
import { Button } from '../../ui/button'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { Spinner } from '../../ui/spinner'
import { StepCount } from './step-count'
import { type Invitation, MOST_INVITED, useInvitations } from './use-invitations'
import type { WelcomeFlow } from './use-welcome'

/**
 * Rows wait for `choices`, since each offers the functions in it. They are keyed by `row.key` and
 * not by place: when Person 1 is sent and drops out, Person 2 becomes Person 1 but keeps its
 * fields.
 */
export function InviteTeam({ flow }: { flow: WelcomeFlow }) {
  const { next, back } = flow
  const { rows, choices, sending, canSend, problem, change, add, send } = useInvitations(next)
  return (
    <form
      onSubmit={event => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault()
        // False while sending, too, so a second submit doesn't send twice.
        if (canSend) void send()
      }}
    >
      <StepCount flow={flow} />
      <h1 className="pa-title font-semibold text-2xl tracking-[-0.02em]">Bring your team in</h1>
      <p className="mt-2 text-muted text-reading">
        They'll get an email to join. You approve them, then their onboarding starts. Have everyone in a
        spreadsheet? Skip this and use Import your team in Getting started.
      </p>
      <div className="mt-6 space-y-3">
        {!choices && <Spinner />}
        {choices &&
          rows.map((row, place) => (
            <PersonRow
              key={row.key}
              row={row}
              label={`Person ${place + 1}`}
              {...choices}
              onChange={update => change(row.key, update)}
            />
          ))}
      </div>
      {choices && rows.length < MOST_INVITED && (
        <Button variant="ghost" className="mt-2 -ml-3 text-muted" onClick={add}>
          <Plus />
          Add another
        </Button>
      )}
      <p role="alert" className="mt-2 min-h-5 text-bad text-compact">
        {problem}
      </p>
      <div className="mt-4 flex flex-wrap items-center gap-2 max-sm:[&>button]:px-4">
        <Button type="submit" size="lg" className="pa-cta" disabled={!canSend}>
          {sending && <Spinner />}
          Send invites
        </Button>
        <Button size="lg" variant="ghost" disabled={sending} onClick={next}>
          I'll do this later
        </Button>
        <Button size="lg" variant="ghost" className="ml-auto" disabled={sending} onClick={back}>
          Back
        </Button>
      </div>
    </form>
  )
}

interface PersonRowProps {
  row: Invitation
  /** "Person 2" */
  label: string
  functions: string[]
  /**
   * When empty, the department field is left out.
   */
  depts: string[]
  /**
   * Takes just the changed fields; the hook merges them into the row.
   */
  onChange(update: Partial<Invitation>): void
}

/**
 * The name field takes 140 characters, more than the hook allows, so a name of 130 stays whole and
 * gets the hook's message instead of being cut.
 */
function PersonRow({ row: { name, email, fn, dept }, label, functions, depts, onChange }: PersonRowProps) {
  return (
    <div className="grid gap-2 rounded-lg border border-line bg-card p-3 sm:auto-cols-fr sm:grid-flow-col">
      <FormInput
        aria-label={`${label} name`}
        placeholder="Full name"
        autoComplete="off"
        maxLength={140}
        value={name}
        onChange={name => onChange({ name })}
      />
      <FormInput
        aria-label={`${label} email`}
        placeholder="Their email"
        type="email"
        autoComplete="off"
        value={email}
        onChange={email => onChange({ email })}
      />
      <FormSelect
        aria-label={`${label}: what they'll do`}
        options={functions}
        value={fn}
        onChange={fn => onChange({ fn })}
      />
      {depts.length > 0 && (
        <FormSelect
          aria-label={`${label} department`}
          placeholder="No department"
          options={depts}
          value={dept}
          onChange={dept => onChange({ dept })}
        />
      )}
    </div>
  )
}
