/*
 * Asks with whom money moved, either as a contact from a list or as a new name that can be added
 * on the spot. PartyField ties this to the state of an entry: it narrows the list by role and
 * writes the contact or the typed name back. ContactField does the choosing and can be used
 * without an entry. A party and a newcomer exclude each other, so setting one clears the other.
 */
import { type ReactNode, useState } from 'react'
import type { Party, PartyRole } from '../../../model/money/party'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'
import type { EntryFieldsProps } from './amount-section'

interface PartyFieldProps extends EntryFieldsProps {
  /**
   * Left out, it lets all parties show, while somebody new still becomes a supplier.
   */
  partyRole?: PartyRole | undefined
  label?: string
}

/** With whom money moved. */
export function PartyField({
  state,
  options,
  onChange,
  partyRole,
  label = translate('entry.party'),
}: PartyFieldProps) {
  const { card, newcomer } = state
  const role = partyRole ?? 'supplier'
  return (
    <ContactField
      label={label}
      hint={countsOnInvoices(state) && 'It counts on the invoices of whoever you pick.'}
      role={role}
      // who was picked for another purpose goes along, and so has to show
      parties={options.parties.filter(party => party.id === card.party_id || fits(party, partyRole))}
      value={card.party_id}
      newcomer={newcomer?.name}
      onChange={(party_id, name) =>
        onChange({
          ...state,
          card: { ...card, party_id },
          newcomer: name === undefined ? undefined : { name, role },
        })
      }
    />
  )
}

/**
 * Decides whether the hint about invoices shows; either of the two intents or the account on the
 * card is enough.
 */
const countsOnInvoices = ({ intent, card }: PartyFieldProps['state']) =>
  intent === 'customer_paid' || intent === 'paid_ahead' || card.account_id === '2210'

/** Whoever is no customer can send a bill. */
const fits = ({ roles }: Party, role?: PartyRole) =>
  !role || roles.includes(role) || (role === 'supplier' && !roles.includes('customer'))

interface ContactFieldProps {
  label: string
  hint?: ReactNode
  optional?: boolean
  /** what somebody new becomes */
  role: PartyRole
  parties: Party[]
  value: string | undefined
  /** the name of somebody new, as far as it is typed */
  newcomer: string | undefined
  /**
   * The second argument tells the states apart: undefined means nobody new, an empty string means
   * the name box has just opened, and other text is what has been typed so far.
   */
  onChange(party: string | undefined, newcomer?: string): void
}

/**
 * Shares the list with real ids, so it must never equal the id of a party.
 */
const SOMEONE_NEW = 'new'

/** A contact, or somebody new by name. */
export function ContactField({
  label,
  hint,
  optional = false,
  role,
  parties,
  value = '',
  newcomer,
  onChange,
}: ContactFieldProps) {
  // Contacts added here are remembered, since the parties passed in may not include them yet and
  // the list could not show the one just chosen.
  const [added, setAdded] = useState<Pick<Party, 'id' | 'name'>[]>([])
  const { busy, error, save } = useSaving()
  // Trimmed for the length check and for sending, while the box keeps the text as typed. A single
  // letter with spaces around it still counts as one and leaves Add disabled.
  const name = newcomer?.trim() ?? ''
  // The typed name alone creates nothing on the server; this does. On success onChange gets the id
  // without a newcomer, which closes the name box and selects the new contact.
  const add = () =>
    save(
      () => rpc('acc.party.add', { name, role }),
      ({ id }) => {
        setAdded([...added, { id, name }])
        onChange(id)
      },
    )
  // Once the parent's list holds an added contact too, its copy here is dropped, so nobody is
  // listed twice.
  const known = [...parties, ...added.filter(({ id }) => !parties.some(party => party.id === id))]
  return (
    <div className="grid content-start gap-2">
      <Field label={label} optional={optional} hint={hint}>
        <FormSelect
          placeholder={optional ? 'Nobody' : 'Choose…'}
          value={newcomer === undefined ? value : SOMEONE_NEW}
          onChange={next => (next === SOMEONE_NEW ? onChange(undefined, '') : onChange(next || undefined))}
          options={[...known.map(({ id, name }) => [id, name] as const), [SOMEONE_NEW, 'Someone new…']]}
        />
      </Field>
      {newcomer !== undefined && (
        <div className="flex gap-2">
          <FormInput
            autoFocus
            aria-label="Their name"
            placeholder="Type the name"
            maxLength={160}
            value={newcomer}
            onChange={typed => onChange(undefined, typed)}
          />
          <Button variant="outline" disabled={busy || name.length < 2} onClick={add}>
            Add
          </Button>
        </div>
      )}
      {error && (
        <p role="alert" className="text-bad text-compact">
          {error}
        </p>
      )}
    </div>
  )
}
