/*
 * Lets people choose who signs a contract for the company, add signatories and set the company
 * seal. Changes travel two ways: the choice of signers and the seal switch go through `change`
 * into the contract's draft and wait for its save, while a new signatory or a seal picture goes to
 * the server at once and is followed by `onShared`. The suggestions and the typed form both hand a
 * name and title to the same `add`, which also makes the new person a signer in the draft.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { type ContractSigner, MOST_SIGNERS } from '../../../model/hiring/contracts'
import { PICTURE_BYTES } from '../../../model/letters/picture-sizes'
import { normText } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { CLEAR_BACKGROUND, savePicture, usePicture } from '../../letters'
import { ActionButton } from '../../ui/form/action-button'
import { FormInput } from '../../ui/form/form-entries'
import { useStep } from '../../ui/form/use-saving'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { SignatoryCard } from './signatory-card'
import type { ToolProps } from './tool-props'

/**
 * At 8 signatories the button and form for typing a new one disappear. The list above still shows
 * however many the library holds.
 */
const MOST_SIGNATORIES = 8

/** Who signs this contract for the company, with what they sign with. */
export function SigningPanel({ editing, library, onShared }: ToolProps) {
  const { draft, change, canChange } = editing
  const { signers } = draft
  const { signatories, canSign } = library
  // Id of the signatory added last in this panel. Their card gets `isNew` from it and so shows the
  // hint on how to photograph a signature.
  const [added, setAdded] = useState('')
  const { busy, step } = useStep()
  // Removes the id before appending it, so it can't occur twice and counts as the newest. The
  // slice then drops the oldest beyond the limit: if MOST_SIGNERS is 2, ['a', 'b'] with 'c'
  // becomes ['b', 'c']. Choosing one more person therefore replaces somebody and is never refused.
  const keepSigner = (id: string) =>
    change({ signers: [...signers.filter(one => one !== id), id].slice(-MOST_SIGNERS) })
  // The name doubles as the key of the step. Suggestions compares `busy` with it to show "Adding…"
  // on the right row, so the key must stay the untrimmed name that was passed in.
  const add = (name: string, title: string) =>
    step(name, async () => {
      const all = await rpc('docs.signatory.save', { name: name.trim(), title: title.trim(), defaultFor: [] })
      // The answer is the whole list, so the new entry has to be found again to learn its id.
      // Names are compared through normText on both sides, since the stored one may be written
      // differently from what was typed. With several matches the first is taken.
      const saved = all.find(one => normText(one.name) === normText(name))
      // Called whether or not the entry was found, because the shared list has changed on the
      // server either way.
      onShared()
      if (saved) {
        keepSigner(saved.id)
        setAdded(saved.id)
      }
      toast.success(`${name.trim()} added. Now upload or draw their signature.`)
    })
  // Adding somebody also edits the draft's signers, so the right to manage signatories isn't
  // enough: this contract must be changeable too.
  const mayAdd = canSign && canChange
  return (
    <>
      <p className="text-compact text-muted">
        One or two people sign for the company. Their signature is set once and printed on every contract; the
        person joining accepts it in their portal. No AI ever signs.
      </p>
      {canChange && <SaveNote editing={editing} />}
      {signatories.map(signatory => (
        <SignatoryCard
          key={signatory.id}
          signatory={signatory}
          isChosen={signers.includes(signatory.id)}
          canChoose={canChange}
          canSign={mayAdd}
          isNew={signatory.id === added}
          onToggle={() =>
            signers.includes(signatory.id)
              ? change({ signers: signers.filter(id => id !== signatory.id) })
              : keepSigner(signatory.id)
          }
          onSaved={onShared}
        />
      ))}
      {!signatories.length && (
        <p className="text-sm">
          No signatories yet.{' '}
          {canSign ? 'Add who signs for the company.' : 'An owner or a People admin adds them.'}
        </p>
      )}
      <SealBox editing={editing} library={library} onShared={onShared} />
      {mayAdd && <Suggestions library={library} busy={busy} onAdd={add} />}
      {mayAdd && signatories.length < MOST_SIGNATORIES && <AddSignatory busy={Boolean(busy)} onAdd={add} />}
      {!canSign && (
        <p className="text-compact text-muted">
          Only owners and People admins add signatories and their signatures (Documents › Letter settings).
        </p>
      )}
    </>
  )
}

function SaveNote({ editing: { draft, saved } }: Pick<ToolProps, 'editing'>) {
  // Joining compares the ids by content, where comparing the arrays themselves would compare
  // references. Order counts: 'a,b' against 'b,a' is a change.
  const isChanged = draft.signers.join() !== saved.signers.join() || draft.layout.seal !== saved.layout.seal
  // The note also appears for an untouched contract whose signers were picked automatically, since
  // that choice isn't kept until somebody saves.
  if (!isChanged && !saved.signersAuto) return null
  return (
    <p className="rounded-md bg-violet-soft px-3 py-2 text-compact text-violet-ink">
      {isChanged
        ? 'Save the contract to keep this for every contract sent from now on.'
        : "Picked for you from the company's signatories. Save to keep it."}
    </p>
  )
}

function SealBox({ editing, library, onShared }: Pick<ToolProps, 'editing' | 'library' | 'onShared'>) {
  const { draft, change, canChange } = editing
  // `hasSeal` and the draft's `layout.seal` are separate: the first says that the company has a
  // picture, the second that this contract wants it stamped. The switch below shows on only when
  // both hold, so a contract may ask for a seal that doesn't exist yet.
  const { seal, hasSeal, canSign } = library
  const { busy, step } = useStep()
  // `change` merges just the top level of the draft, so the whole layout is passed along. Sending
  // { seal: isOn } alone would drop the header, the footer and the rest of the layout.
  const stamp = (isOn: boolean) => change({ layout: { ...draft.layout, seal: isOn } })
  const { pick, picker } = usePicture(picture =>
    step('seal', async () => {
      await savePicture(picture, { most: PICTURE_BYTES, unfit: CLEAR_BACKGROUND }, (...content) =>
        rpc('docs.seal.save', ...content),
      )
      toast.success('Company seal saved. It stamps every document that uses it.')
      onShared()
      // Uploading a seal also turns it on for this contract. The picture is already stored by now,
      // but this switch is only in the draft and still needs the contract to be saved.
      if (!draft.layout.seal) stamp(true)
    }),
  )
  return (
    <section aria-label="Company seal" className="grid gap-3 rounded-md border border-line p-3">
      <div className="flex items-center gap-3">
        <span className="grid size-14 shrink-0 place-items-center overflow-hidden rounded-full border border-line bg-white text-[#57545c] text-xs">
          {hasSeal ? <img src={seal} alt="Company seal" className="size-full object-contain" /> : 'Seal'}
        </span>
        <div className="min-w-0 grow">
          <p className="font-medium text-sm">Company seal</p>
          <p className="text-compact text-muted">
            {hasSeal ? 'Stamped beside the signatures' : 'None set yet (optional)'}
          </p>
        </div>
        {canSign && canChange && (
          <ActionButton disabled={Boolean(busy)} onClick={pick}>
            {hasSeal ? 'Change the seal' : 'Upload the seal'}
          </ActionButton>
        )}
        {picker}
      </div>
      <ToggleRow
        label="Stamp the company seal"
        on={draft.layout.seal && hasSeal}
        disabled={!canChange || !hasSeal}
        onChange={stamp}
      />
    </section>
  )
}

interface AddProps {
  /**
   * AddSignatory reads the resolved value as success when it is truthy, so an implementation must
   * not resolve to something truthy after a failure.
   */
  onAdd(name: string, title: string): Promise<unknown>
}

function Suggestions({ library, busy, onAdd }: Pick<ToolProps, 'library'> & AddProps & { busy: string }) {
  // Leaves out people who are signatories already. Normalising both sides keeps a mere difference
  // in spelling that normText levels out from offering the same person twice.
  const known = new Set(library.signatories.map(({ name }: ContractSigner) => normText(name)))
  const offered = library.suggestedSigners.filter(({ name }) => !known.has(normText(name)))
  if (!offered.length) return null
  return (
    <section>
      <h3 className="font-medium text-compact">Already on record</h3>
      <p className="text-compact text-muted">
        Directors, officers and owners the company has. Add one in a tap.
      </p>
      <ul className="mt-2 grid gap-2">
        {offered.map(({ name, title, from }) => (
          <li key={name} className="flex items-center gap-3 text-sm">
            <span className="min-w-0 grow">
              {name}
              <span className="block text-compact text-muted">
                {[title, from].filter(Boolean).join(' · ')}
              </span>
            </span>
            <ActionButton disabled={Boolean(busy)} onClick={() => onAdd(name, title)}>
              {busy === name ? 'Adding…' : 'Add'}
            </ActionButton>
          </li>
        ))}
      </ul>
    </section>
  )
}

function AddSignatory({ busy, onAdd }: AddProps & { busy: boolean }) {
  const [isOpen, setOpen] = useState(false)
  const [name, setName] = useState('')
  const [title, setTitle] = useState('')
  // Serves Cancel and a successful add alike. Clearing the fields makes the form open blank the
  // next time, since the component itself stays mounted.
  const close = () => {
    setOpen(false)
    setName('')
    setTitle('')
  }
  const add = async () => {
    // The Add button is disabled in these cases, but Enter in the title field calls this directly
    // and needs the same guard.
    if (!name.trim() || busy) return
    // Without a truthy result the form stays open with what was typed, so it can be tried again.
    if (await onAdd(name, title)) close()
  }
  if (!isOpen) return <ActionButton onClick={() => setOpen(true)}>Add a signatory</ActionButton>
  return (
    <div className="grid gap-2">
      <FormInput
        autoFocus
        aria-label="Signatory name"
        placeholder="Name"
        maxLength={80}
        value={name}
        onChange={setName}
      />
      <FormInput
        aria-label="Signatory title"
        placeholder="Title, e.g. Managing Director"
        maxLength={80}
        value={title}
        onChange={setTitle}
        onKeyDown={event => event.key === 'Enter' && void add()}
      />
      <div className="flex justify-end gap-2">
        <ActionButton variant="ghost" onClick={close}>
          Cancel
        </ActionButton>
        <ActionButton disabled={!name.trim() || busy} onClick={add}>
          Add
        </ActionButton>
      </div>
    </div>
  )
}
