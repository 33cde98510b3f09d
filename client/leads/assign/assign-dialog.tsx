/*
 * Gives the chosen leads to one person, shares them out among several, or takes their owner away.
 * `AssignForm` holds the choices of both tabs, and `toOne` or `toSeveral` turns those of the open
 * tab into the button's words and whether it can be pressed. Saving builds one map from lead to
 * owner and hands it to `useSaveOwners` with the note. The dialog closes only when that reports
 * success.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import { plural } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { ChoiceTabs } from '../../ui/form/choice-tabs'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { CHOICE, ChosenMark } from '../../ui/pickers/choice-list'
import { TickList } from '../../ui/pickers/tick-list'
import { useLeads } from '../data/leads-data'
import { AwayUntil } from '../kit/away-until'
import { NoteForThem } from './note-for-them'
import { splitLeads } from './split-leads'
import { useSaveOwners } from './use-save-owners'

interface AssignDialogProps {
  open: boolean
  /** of the leads, in the order in which they are dealt out */
  ids: string[]
  /** opens on sharing them out */
  splits?: boolean
  onClose(): void
  onDone?(): void
}

/** Several leads for one person, or shared out among some. */
export const AssignDialog = ({ open, ...form }: AssignDialogProps) => (
  <FormModal open={open} onClose={form.onClose} title={`Assign ${plural(form.ids.length, 'lead')}`}>
    <AssignForm {...form} />
  </FormModal>
)

const MODES = [
  { id: 'one', label: 'One person' },
  { id: 'split', label: 'Split evenly' },
] as const

function AssignForm({ ids, splits = false, onClose, onDone }: Omit<AssignDialogProps, 'open'>) {
  const { me, byId } = useLeads()
  const saveOwners = useSaveOwners()
  const { busy, error, save } = useSaving()
  // `splits` only decides which tab is open at first. Each tab has its own state, so going back
  // and forth loses nothing that was picked.
  const [mode, setMode] = useState<(typeof MODES)[number]['id']>(splits ? 'split' : 'one')
  /** an id, empty to take the owner away */
  const [owner, setOwner] = useState<string>()
  const [ticks, setTicks] = useState<Ticks>(new Map())
  const [note, setNote] = useState('')

  // Follows the order of the first ticks and drops whoever was unticked again: ticking A, B and C
  // and then unticking B leaves A and C.
  const sharers = [...ticks].flatMap(([id, isTicked]) => (isTicked ? id : []))
  // The mode has to be checked as well, or 'Remove the owner' picked on the first tab would still
  // count after a change to sharing out.
  const isRemoval = mode === 'one' && owner === ''
  const { label, isReady } =
    mode === 'one' ? toOne(ids.length, owner, me.team) : toSeveral(ids.length, sharers.length)
  const assign = () => {
    // With one person, every id gets the same owner, and an empty one removes it. A split needs
    // the leads themselves, so ids that `byId` doesn't find drop out; the toast below therefore
    // counts `owners` and not `ids`.
    const owners =
      mode === 'one'
        ? Object.fromEntries(ids.map(id => [id, owner ?? '']))
        : splitLeads(
            ids.flatMap(id => byId(id) ?? []),
            sharers,
          )
    const saving = toast.loading(`Saving ${plural(Object.keys(owners).length, 'lead')}…`)
    // The loading toast has to go on a failure too, hence `finally`. A removal sends an empty
    // note, because its field is hidden then while text typed earlier is still in the state.
    return save(
      () => saveOwners(owners, isRemoval ? '' : note.trim()).finally(() => toast.dismiss(saving)),
      isSaved => {
        // Without success the dialog stays open with its choices, so they can try again.
        if (!isSaved) return
        onDone?.()
        onClose()
      },
    )
  }

  return (
    <DialogForm
      busy={busy}
      error={error}
      disabled={!isReady}
      destructive={isRemoval}
      label={label}
      onSave={assign}
      onClose={onClose}
    >
      <ChoiceTabs label="How to assign" options={MODES} value={mode} onChange={setMode} />
      {mode === 'one' ? (
        <OneOwner value={owner} onChange={setOwner} />
      ) : (
        <Sharers ticks={ticks} onChange={setTicks} />
      )}
      {!isRemoval && <NoteForThem value={note} onChange={setNote} />}
    </DialogForm>
  )
}

function toOne(count: number, owner: string | undefined, team: { id: string; name: string }[]) {
  // Undefined means that nothing was picked yet, an empty string that the owner is to go. Treating
  // them alike would open the dialog with a removal ready to press.
  if (owner === undefined) return { label: 'Pick who calls them', isReady: false }
  if (!owner) return { label: `Remove the owner from ${count}`, isReady: true }
  return { label: `Give ${count} to ${firstName(team.find(({ id }) => id === owner)?.name)}`, isReady: true }
}

/**
 * Sharing out needs two people or more. Six leads and two ticks give 'Split 6 between 2 people'.
 */
const toSeveral = (count: number, people: number) =>
  people < 2
    ? { label: 'Pick at least two people', isReady: false }
    : { label: `Split ${count} between ${people} people`, isReady: true }

/**
 * The row added after the team has an empty id, which `AssignForm` reads as a removal; the same
 * empty id leaves out the avatar and turns the row red. For somebody who is away, `AwayUntil`
 * takes the place of the count, but they can still be picked.
 */
function OneOwner({ value, onChange }: { value: string | undefined; onChange(id: string): void }) {
  const { me } = useLeads()
  const openOf = useOpenCounts()
  return (
    <div
      role="radiogroup"
      aria-label="Who calls them"
      className="quiet-scroll max-h-80 overflow-y-auto rounded-md border border-line p-1"
    >
      {[...me.team, { id: '', name: 'Remove the owner', awayUntil: '' }].map(({ id, name, awayUntil }) => (
        <button
          key={id}
          type="button"
          role="radio"
          aria-checked={id === value}
          onClick={() => onChange(id)}
          className={id ? CHOICE : `${CHOICE} text-bad`}
        >
          {id && <Avatar id={id} name={name} size={24} />}
          <span className="grow truncate">{name}</span>
          {awayUntil ? (
            <AwayUntil awayUntil={awayUntil} />
          ) : (
            <span className="num shrink-0 text-compact text-muted">
              {id ? openOf(id) : 'Back to No owner'}
            </span>
          )}
          <ChosenMark on={id === value} />
        </button>
      ))}
    </div>
  )
}

/** In the order in which people were first ticked, which is that in which they get leads. */
type Ticks = ReadonlyMap<string, boolean>

/**
 * Each toggle makes a new map, since React wouldn't see a change inside the old one. Unticking
 * stores false and doesn't delete the entry: a key that is already in a `Map` keeps its place, so
 * whoever is ticked again gets their old turn back.
 */
function Sharers({ ticks, onChange }: { ticks: Ticks; onChange(ticks: Ticks): void }) {
  const { me } = useLeads()
  const openOf = useOpenCounts()
  return (
    <>
      <p className="text-compact text-muted">
        Hot leads are dealt out first, so everyone gets a fair share of the best ones.
      </p>
      <TickList
        items={me.team}
        keyOf={({ id }) => id}
        textOf={({ name }) => name}
        isPicked={({ id }) => ticks.get(id) ?? false}
        onToggle={({ id }) => onChange(new Map(ticks).set(id, !ticks.get(id)))}
        searchLabel="Search the sales team"
        nobody={typed => `Nobody in the sales team is called “${typed}”.`}
        className="max-h-72"
      >
        {({ id, name, awayUntil }) => (
          <>
            <Avatar id={id} name={name} size={24} />
            <span className="grow truncate">{name}</span>
            {awayUntil ? (
              <AwayUntil awayUntil={awayUntil} />
            ) : (
              <span className="num shrink-0 text-compact text-muted">{openOf(id)}</span>
            )}
          </>
        )}
      </TickList>
    </>
  )
}

/** How much somebody has to do already, as far as the reader sees it. */
function useOpenCounts() {
  // Counts the open leads of every owner in one pass, so that a row only has to look its number
  // up. Somebody with none reads '0 open now'. Readers who aren't admins get a number for
  // themselves alone and an empty text for the others.
  const { me, leads } = useLeads()
  const counts = new Map<string, number>()
  for (const { owner, closed } of leads) if (!closed) counts.set(owner, (counts.get(owner) ?? 0) + 1)
  return (id: string) => (me.admin || id === me.id ? `${counts.get(id) ?? 0} open now` : '')
}
