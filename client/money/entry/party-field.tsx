import { useState } from 'react'
import type { Party, PartyRole } from '../../../model/money/party'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'
import type { EntryFieldsProps } from './amount-section'

interface PartyFieldProps extends EntryFieldsProps {
  partyRole?: PartyRole | undefined
  label?: string
}

const SOMEONE_NEW = 'new'

/** With whom money moved: a contact, or somebody new by name. */
export function PartyField({ state, options, onChange, partyRole: role, label = 'Who' }: PartyFieldProps) {
  const [added, setAdded] = useState<Party[]>([])
  const { busy, error, save } = useSaving()
  const { card, newcomer } = state
  const name = newcomer?.name
  const setName = (typed: string) =>
    onChange({ ...state, newcomer: { name: typed, role: role ?? 'supplier' } })
  const known = [...options.parties, ...added].filter(party => fits(party, role))
  const choose = (party_id: string) => {
    const isNew = party_id === SOMEONE_NEW
    onChange({
      ...state,
      card: { ...card, party_id: isNew ? undefined : party_id || undefined },
      newcomer: isNew ? { name: '', role: role ?? 'supplier' } : undefined,
    })
  }
  const add = () =>
    save(
      () => rpc('acc.party.add', { name: name?.trim() ?? '', role: role ?? 'supplier' }),
      ({ id }) => {
        const party = {
          id,
          name: name?.trim() ?? '',
          roles: [role ?? 'supplier'],
          related: false,
          relation: '',
          person_id: '',
        }
        setAdded([...added, party as Party])
        choose(id)
      },
    )
  return (
    <div className="grid content-start gap-2">
      <Field label={label}>
        <FormSelect
          placeholder="Choose…"
          value={name === undefined ? (card.party_id ?? '') : SOMEONE_NEW}
          onChange={choose}
          options={[...known.map(({ id, name }) => [id, name] as const), [SOMEONE_NEW, 'Someone new…']]}
        />
      </Field>
      {name !== undefined && (
        <div className="flex gap-2">
          <FormInput
            autoFocus
            aria-label="Their name"
            placeholder="Type the name"
            maxLength={160}
            value={name}
            onChange={setName}
          />
          <Button variant="outline" disabled={busy || name.trim().length < 2} onClick={add}>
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

/** Whoever is no customer can send a bill. */
const fits = ({ roles }: Party, role?: PartyRole) =>
  !role || roles.includes(role) || (role === 'supplier' && !roles.includes('customer'))
