/*
 * Shows who is the founder of a company and lets an operator hand that role to another person.
 * FounderCard loads the owners, picks out the founder and the possible successors, and keeps both
 * the open flag and what was typed. FounderForm holds only the state of its save; it reports
 * typing upwards and calls onDone with the new founder's name once the server has answered. The
 * card then closes the form, empties it and loads the owners again.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { CompanyOwners, OpsCompany } from '../../../model/operator/methods'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormError } from '../../ui/form/form-error'
import { LoadErrorBlock } from '../../ui/form/load-error-block'
import { NativeSelect } from '../../ui/form/native-select'
import { useSaving } from '../../ui/form/use-saving'
import { InfoTip } from '../../ui/info-tip'
import { Input } from '../../ui/input'
import { Spinner } from '../../ui/spinner'

/**
 * Counted after trimming, so "ok" with spaces around it is still too short, while "left" is
 * enough.
 */
const SHORTEST_REASON = 4

/** The owner whom nobody in a company can demote; handed on here when the company itself can't. */
export function FounderCard({ company }: { company: OpsCompany }) {
  // Keyed by the company's id, so another company means another load.
  const { data, error, reload } = useLoaded(() => rpc('ops.company.owners', company.id), [company.id], {
    live: false,
  })
  const [open, setOpen] = useState(false)
  // Kept here and not in the form, because the form is unmounted when it closes. Cancel therefore
  // keeps the draft; only a finished change clears it.
  const [typed, setTyped] = useState(NOTHING_TYPED)
  // With nothing loaded yet and no error, the card stays out of the panel altogether.
  if (!data) return error ? <LoadErrorBlock error={error} retry={reload} /> : null
  // May find nobody, in which case the card says that no founder is set.
  const founder = data.owners.find(({ id }) => id === data.founderId)
  // Inactive people can't be picked, nor the present founder. With nobody left the Change button
  // isn't offered.
  const candidates = data.owners.filter(({ id, active }) => active && id !== data.founderId)
  return (
    <section>
      <h3 className="mb-2 flex items-center gap-1 font-medium text-sm">
        Founder
        <InfoTip label="About the founder">
          The one owner nobody in the company can demote, switch off or remove. Change it only when the
          company can't (the founder hands it over themselves in Roles and access).
        </InfoTip>
      </h3>
      <div className="rounded-lg border border-line p-3 text-sm">
        <div className="flex items-center gap-2">
          <p className="min-w-0 grow break-words">
            {founder ? `${founder.name} · ${founder.email || 'no email'}` : 'No founder set'}
          </p>
          {candidates.length > 0 && !open && (
            <Button size="sm" variant="outline" onClick={() => setOpen(true)}>
              Change
            </Button>
          )}
        </div>
        {open && (
          <FounderForm
            company={company}
            candidates={candidates}
            typed={typed}
            onType={change => setTyped(now => ({ ...now, ...change }))}
            onClose={() => setOpen(false)}
            onDone={name => {
              // The name comes from the server's answer, not from the option that was picked.
              toast.success(`${name} is now the founder of ${company.name}. Both are told.`)
              setOpen(false)
              setTyped(NOTHING_TYPED)
              // Reads the owners again so that the founder line and the candidates match the
              // change.
              void reload()
            }}
          />
        )}
      </div>
    </section>
  )
}

/**
 * The start value and, through typeof, the type of the draft, so a field added here becomes part
 * of the form's props as well.
 */
const NOTHING_TYPED = { owner: '', reason: '' }

interface FounderFormProps {
  company: OpsCompany
  candidates: CompanyOwners['owners']
  /** stays for the next opening when the form is closed */
  typed: typeof NOTHING_TYPED
  /**
   * Takes only the fields that changed; the card merges them over the latest draft, so typing a
   * reason keeps the picked owner.
   */
  onType(change: Partial<typeof NOTHING_TYPED>): void
  onClose(): void
  onDone(founder: string): void
}

function FounderForm({ company, candidates, typed, onType, onClose, onDone }: FounderFormProps) {
  const { owner, reason } = typed
  const { busy, error, save } = useSaving()
  return (
    <form
      className="mt-3 grid gap-3"
      onSubmit={event => {
        // Keeps the browser from sending the form itself and loading the page anew.
        event.preventDefault()
        // The reason is trimmed here too, so what is sent is the text whose length was checked.
        // The button stays disabled while a save runs, without an owner, or below the shortest
        // reason.
        void save(
          () => rpc('ops.company.founder', company.id, owner, reason.trim()),
          ({ founder }) => onDone(founder),
        )
      }}
    >
      <Field label="New founder">
        <NativeSelect value={owner} onChange={owner => onType({ owner })}>
          <option value="">Pick an owner</option>
          {candidates.map(({ id, name, email, joined }) => (
            <option key={id} value={id}>
              {`${name}${email && ` (${email})`} · ${joined ? `owner since ${joined}` : 'becomes an owner'}`}
            </option>
          ))}
        </NativeSelect>
      </Field>
      <Field label="Why">
        <Input
          maxLength={300}
          placeholder="The owner who signed the company up asked for it"
          value={reason}
          onChange={event => onType({ reason: event.target.value })}
        />
      </Field>
      <FormError error={error} />
      <div className="flex justify-end gap-2">
        <Button size="sm" variant="outline" onClick={onClose}>
          Cancel
        </Button>
        <Button size="sm" type="submit" disabled={busy || !owner || reason.trim().length < SHORTEST_REASON}>
          {busy && <Spinner />}
          Make founder
        </Button>
      </div>
    </form>
  )
}
