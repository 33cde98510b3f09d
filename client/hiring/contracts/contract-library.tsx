/*
 * Opens the company's contracts in a full-screen dialog, loads them, and shows the list and one
 * contract side by side, or one at a time on narrow screens. The chosen id and the unsaved flag
 * are kept here; the open contract reports the flag upward. Choosing another contract, making,
 * copying, picking and going back first ask about unsaved changes. A new or copied contract is
 * created on the server, the list is read again, and then it opens.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { CONTRACT_KINDS } from '../../../model/hiring/contract-kinds'
import {
  type ContractDoc,
  type ContractLibraryData,
  EMPTY_CONTRACT_DOC,
} from '../../../model/hiring/contracts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { askLeave } from '../../ui/ask'
import { useStep } from '../../ui/form/use-saving'
import { FullScreenDialog } from '../../ui/full-screen-dialog'
import { Loading } from '../../ui/loading'
import { ErrorState } from '../../ui/states'
import { useMedia } from '../../ui/use-media'
import { ContractList } from './contract-list'
import { ContractPane } from './contract-pane'

interface ContractLibraryProps {
  open: boolean
  onClose(): void
  /** the contract that is open at first */
  startId?: string | undefined
  /** chooses one for a job */
  onPick?: ((contract: ContractDoc) => void) | undefined
}

/** Where a company writes its contracts. */
export const ContractLibrary = ({ open, onClose, ...rest }: ContractLibraryProps) => (
  <FullScreenDialog
    open={open}
    onClose={onClose}
    title="Contract library"
    subtitle="Written once, used on any job. Every detail fills in for each person."
  >
    <Library {...rest} onClose={onClose} />
  </FullScreenDialog>
)

function Library(props: Omit<ContractLibraryProps, 'open'>) {
  const { data, error, reload } = useLoaded(() => rpc('hiring.contracts'), [], { live: false })
  // Data is tested before the error, so a failed reload doesn't replace the shelves as long as
  // earlier data is still held.
  if (data) return <Shelves {...props} library={data} reload={reload} />
  return error ? <ErrorState error={error} retry={reload} /> : <Loading label="Opening the library" />
}

interface ShelvesProps extends Omit<ContractLibraryProps, 'open'> {
  library: ContractLibraryData
  reload(): Promise<unknown>
}

function Shelves({ library, reload, startId, onPick, onClose }: ShelvesProps) {
  const { templates, canEdit } = library
  // The contract asked for wins, then the first in the list. With neither, the pane says "Pick a
  // contract".
  const [chosen, setChosen] = useState(startId ?? templates[0]?.id ?? '')
  // Matters where only one pane fits: a given startId opens straight on the contract, otherwise
  // the list comes first.
  const [showsList, setShowsList] = useState(!startId)
  const [isDirty, setDirty] = useState(false)
  const hasTwoPanes = !useMedia('(max-width: 767px)')
  const { busy, step } = useStep()

  // Gives true at once when nothing is unsaved, so the question appears only when edits could be
  // lost.
  const mayLeave = async () => !isDirty || (await askLeave())
  // Clears the flag itself, because the new pane reports its own only once its contract has
  // loaded. Until then a stale true would ask about edits already given up.
  const open = (id: string) => {
    setDirty(false)
    setChosen(id)
    setShowsList(false)
  }
  const choose = async (id: string) => {
    // Choosing the contract that is already chosen leaves nothing behind, so it only shows the
    // pane again.
    if (id === chosen) setShowsList(false)
    else if (await mayLeave()) open(id)
  }
  const make = async (kind: string) => {
    if (!(await mayLeave())) return
    await step('new', async () => {
      // A seeded, unarchived contract of the kind is copied as a start. If there is none, an empty
      // one is saved instead.
      const start = templates.find(one => one.seeded && !one.archived && one.kind === kind)
      const { id } = await (start ? rpc('hiring.contract.duplicate', start.id) : blank(kind))
      await reload()
      open(id)
      toast.success('Made. Write it, or paste an existing contract in.')
    })
  }
  const copy = async (id: string) => {
    if (!(await mayLeave())) return
    await step('copy', async () => {
      const made = await rpc('hiring.contract.duplicate', id)
      // Read again before opening, so the copy's row is in the list to be marked. If duplicating
      // throws, neither this nor open() runs.
      await reload()
      open(made.id)
      toast.success('Copied. Change it for its own job.')
    })
  }
  const pick = async (contract: ContractDoc) => {
    if (!(await mayLeave())) return
    onPick?.(contract)
    onClose()
  }

  return (
    <div className="flex lg:h-full">
      {(hasTwoPanes || showsList) && (
        <ContractList
          templates={templates}
          chosen={hasTwoPanes ? chosen : ''}
          busy={Boolean(busy)}
          onChoose={choose}
          onNew={canEdit ? make : undefined}
        />
      )}
      {(hasTwoPanes || !showsList) &&
        (chosen ? (
          <ContractPane
            key={chosen}
            id={chosen}
            library={library}
            onBack={hasTwoPanes ? undefined : async () => (await mayLeave()) && setShowsList(true)}
            onSaved={reload}
            onDirty={setDirty}
            onCopy={() => copy(chosen)}
            onPick={onPick && pick}
          />
        ) : (
          <p className="m-auto p-8 text-muted">Pick a contract</p>
        ))}
    </div>
  )
}

/**
 * Stores an empty contract right away, because the pane can only open one by id. A kind missing
 * from CONTRACT_KINDS is named "New contract".
 */
const blank = (kind: string) => {
  const { label = 'contract' } = CONTRACT_KINDS.find(({ id }) => id === kind) ?? {}
  return rpc('hiring.contract.save', {
    ...{ id: '', name: `New ${label.toLowerCase()}`, kind, doc: EMPTY_CONTRACT_DOC },
  })
}
