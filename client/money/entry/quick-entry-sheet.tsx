/*
 * Shows the dialog that records a money entry or amends one, whole on a desktop and in steps on a
 * phone. The sheet holds the typed state and the step, and hands them to the form once the options
 * are loaded and name at least one place. On each render the form fills the typed state with
 * defaults, asks for a preview of it, and works out from both whether saving is allowed. A save
 * adds a newly typed contact first, then records or corrects the entry, closes the dialog and
 * attaches the proofs to the id that came back.
 */
import { ArrowLeft } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import type { EntryOptions } from '../../../model/money/entry'
import type { EntryDir } from '../../../model/money/intents'
import { plural } from '../../../model/words'
import type { MoneyEntryStart } from '../../core/app-events'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useBackLayer } from '../../ui/back-layer'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { Field } from '../../ui/form/field'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { NotLoaded } from '../../ui/not-loaded'
import { useIsDesktop } from '../../ui/use-media'
import { AmountInput } from '../kit/amount-input'
import { useEntryOptions } from '../kit/use-entry-options'
import { AddPlaceLink } from '../places/add-place-link'
import { AmountSection } from './amount-section'
import { attachProofs } from './attach-proofs'
import { CheckAndSaveSection } from './check-and-save-section'
import { cardToSend, currencyOf, type EntryState, firstState, withDefaults } from './entry-state'
import { IntentPicker } from './intent-picker'
import { isPhoto, type ProofItem, proofFromDocument } from './proof-item'
import { ReceiptPhoto } from './receipt-photo'
import { correctEntry, recordEntry } from './save-entry'
import { useEntryPreview } from './use-entry-preview'
import { DraftNote } from './vexo-draft-sheet'

interface QuickEntrySheetProps {
  /**
   * Seeds the step, the typed state and the list of proofs when they mount. A new `start` on a
   * sheet that stays mounted resets none of these.
   */
  start: MoneyEntryStart
  /** taken while the form opens; without one the entry goes on as any other */
  receipt: ProofItem | undefined
  open: boolean
  onClose(): void
}

/** Money in, out or moved, in a few taps; on phones one question at a time. */
export function QuickEntrySheet({ start, receipt, open, onClose }: QuickEntrySheetProps) {
  const { data: options, error, reload } = useEntryOptions()
  const isWhole = useIsDesktop()
  // Step and typed state live here and not in `EntryForm`, so they outlast the form when it gives
  // way to the loading view or to the note about places.
  const [step, setStep] = useState<Step>(() => firstStep(start))
  const [typed, setTyped] = useState<EntryState>(() => firstState(start))
  const { amend } = start
  // The title follows the direction in the typed state, not the mode the sheet was opened with, so
  // it changes when the direction does.
  const whole = amend ? `Change ${amend.no}` : TITLES[typed.dir]
  const steps = { amount: whole, what: translate('entry.whatFor'), check: translate('entry.confirm') }
  const title = amend || isWhole ? whole : steps[step]
  return (
    <FormModal
      open={open}
      onClose={onClose}
      wide
      title={title}
      desc={amend && 'Change what it was for, the amount, the date, the place or who it was with.'}
    >
      {options ? (
        options.places.length ? (
          <EntryForm
            {...{ start, typed, receipt, options, isWhole, step }}
            onType={setTyped}
            onStep={setStep}
            onPlaceAdded={reload}
            onClose={onClose}
          />
        ) : (
          <p className="pb-6 text-muted text-sm">
            Add the company’s bank account or cash box first, in Cash &amp; bank.{' '}
            <AddPlaceLink kind="bank" onAdded={reload}>
              Add it
            </AddPlaceLink>
          </p>
        )
      ) : (
        <NotLoaded error={error} retry={reload} rows={4} compact />
      )}
    </FormModal>
  )
}

/**
 * The Record type makes the compiler ask for a title as soon as another direction is added.
 */
const TITLES: Record<EntryDir, string> = {
  in: translate('money.in'),
  out: translate('money.out'),
  move: translate('entry.move'),
}

/**
 * In the order a phone walks through them, though 'what' is passed over when the purpose is
 * already known.
 */
type Step = 'amount' | 'what' | 'check'

/** A draft goes on where its words ended. */
function firstStep({ amend, draft }: MoneyEntryStart): Step {
  // An amendment has its answers already, so it opens on the last step.
  if (amend) return 'check'
  // An amount of zero counts as missing here. A move also needs its place before it can skip this
  // step.
  if (!draft?.amount_p || (draft.dir === 'move' && !draft.place_id)) return 'amount'
  // A draft of 45,000 going out with no intent opens on 'what'; with an intent it opens on
  // 'check'.
  return draft.intent ? 'check' : 'what'
}

interface EntryFormProps extends Pick<QuickEntrySheetProps, 'start' | 'receipt' | 'onClose'> {
  /** what somebody has said so far */
  typed: EntryState
  /**
   * Takes the whole next state, not a patch, so callers spread the current one into it.
   */
  onType(state: EntryState): void
  options: EntryOptions
  /** all steps stand below each other */
  isWhole: boolean
  step: Step
  onStep(step: Step): void
  onPlaceAdded(): void
}

function EntryForm({
  start,
  typed,
  onType: setState,
  receipt,
  options,
  isWhole,
  step,
  onStep,
  onPlaceAdded,
  onClose,
}: EntryFormProps) {
  // The initialiser runs once, so a paper that came with the start is listed from the first render
  // and can be taken off again.
  const [proofs, setProofs] = useState<ProofItem[]>(() =>
    start.paper ? [proofFromDocument(start.paper)] : [],
  )
  useEffect(() => {
    // The receipt may arrive after the form is up. The Set compares by identity, so a second run
    // of the effect with the same object adds nothing.
    if (receipt) setProofs(known => [...new Set([...known, receipt])])
  }, [receipt])
  const [reason, setReason] = useState('')
  const { busy, error, save } = useSaving()
  // What follows works on the filled state, not on `typed`. The amount field below spreads it into
  // its change, so defaults become part of the typed state then.
  const state = withDefaults(typed, options)
  // The preview hook makes no request for this intent, so `canSave` must not wait for a preview
  // here.
  const isFounder = state.intent === 'owner_put_in'
  const { amend } = start
  const preview = useEntryPreview(state, amend?.id)
  // Counted after trimming: ' typo ' is four characters and enough, ' ok ' is two and is not.
  const lacksReason = Boolean(amend) && reason.trim().length < 4
  const canSave =
    Boolean(state.intent && cardToSend(state)) &&
    (isFounder || Boolean(preview.preview && preview.isCurrent)) &&
    !lacksReason

  const withNewcomer = useNewcomer()
  const submit = () =>
    save(
      async () => {
        // Comes before the entry is sent, because the card needs the id of the new contact. If
        // adding fails, no entry goes out.
        const whole = await withNewcomer(state)
        return amend ? correctEntry(amend.id, whole, reason.trim()) : recordEntry(whole)
      },
      async saved => {
        const { id, no, waits } = saved
        // Closes before the proofs are attached, so nobody waits for uploads in the dialog; the
        // toast follows when they are done.
        onClose()
        // Counts the proofs that were attached. Of three with two attached, the message speaks of
        // two; with none attached it leaves proofs out.
        const attached = id ? await attachProofs(id, proofs) : 0
        const documents = proofs.length > 1 ? plural(attached, 'document') : 'its proof'
        const withProof = attached ? ` with ${documents}` : ''
        const carried = 'carried' in saved && saved.carried ? ', with its proof' : ''
        const approval = waits ? ' It waits for approval, as its month is closed.' : ''
        if (amend)
          return void toast.success(
            waits
              ? `Change of ${amend.no} sent.${approval}`
              : `Changed. ${no} replaces ${amend.no}${carried}.`,
          )
        toast.success(`${translate('entry.saved', { no })}${withProof}.${approval}`, {
          action: { label: translate('place.undo'), onClick: () => void undo(id) },
        })
      },
    )

  const shows = (one: Step) => isWhole || step === one
  // Looked up in the current proofs, so taking the photo off the list also takes away its picture
  // above the amount.
  const snapped = start.mode === 'snap' ? proofs.find(isPhoto) : undefined
  const fields = { state, options, onChange: setState }
  // the amount has a step of its own on phones, and is asked for once more where its currency became another one
  const goOn = (next: EntryState) => {
    // Shared by the intent picker and the check section. A change made while checking stays on
    // 'check' as long as the amount is there. On a desktop the step is set too, but `shows` passes
    // every section regardless.
    setState(next)
    onStep(next.card.amount_p ? 'check' : 'amount')
  }
  // Somebody who went back from 'check' to mend the amount has a purpose already and isn't asked
  // for it again.
  const afterAmount: Step = state.intent ? 'check' : 'what'
  // A move has no purpose to pick, so Back from 'check' leads to the amount; money from a founder
  // goes back the same way.
  const isAfterWhat = step === 'check' && state.dir !== 'move' && !isFounder
  // the phone's own Back goes the same way as the arrow, a step at a time
  const walks = !isWhole && firstStep(start) === 'amount'
  const currency = currencyOf(state, options.places)
  // On 'check' after a picked purpose both layers are on. With this one alone, Back would jump
  // over 'what' to the amount. Neither is on for an entry that started past the amount, which has
  // its amount field inside 'check' instead.
  useBackLayer(walks && step !== 'amount', () => onStep('amount'))
  useBackLayer(walks && isAfterWhat, () => onStep('what'))
  return (
    <>
      {start.draft && isWhole && <DraftNote />}
      {snapped && shows('amount') && <ReceiptPhoto key={snapped.key} photo={snapped.file} />}
      {shows('amount') && <AmountSection {...fields} isAmending={Boolean(amend)} draft={start.draft} />}
      {shows('what') && state.dir !== 'move' && (
        <IntentPicker {...fields} onChange={goOn} isOpen={!isWhole} />
      )}
      {!isWhole && !walks && step === 'check' && (
        <Field label={`Amount${currency === 'BDT' ? '' : ` (${currency})`}`}>
          <AmountInput
            value={state.card.amount_p}
            onChange={amount_p => setState({ ...state, note: undefined, card: { ...state.card, amount_p } })}
          />
        </Field>
      )}
      {shows('check') && state.intent && (
        <CheckAndSaveSection
          {...fields}
          onChange={goOn}
          preview={preview}
          draft={start.draft}
          asksPlace={!isWhole}
          onPlaceAdded={onPlaceAdded}
          proofs={proofs}
          onProofs={setProofs}
          change={amend && { no: amend.no, reason, onReason: setReason }}
        />
      )}
      <DialogFooter error={error}>
        {!error && shows('check') && (preview.error || lacksReason) && (
          <p className="min-w-0 grow self-center text-compact text-muted max-sm:order-last">
            {preview.error || 'Say at the end why you change it.'}
          </p>
        )}
        {isWhole ? (
          <Button variant="outline" onClick={onClose}>
            Cancel
          </Button>
        ) : (
          step !== 'amount' && (
            <Button
              variant="outline"
              size="icon"
              aria-label={translate('entry.back')}
              onClick={() => onStep(isAfterWhat ? 'what' : 'amount')}
            >
              <ArrowLeft />
            </Button>
          )
        )}
        {shows('check') ? (
          <Button disabled={busy || !canSave} onClick={submit}>
            {busy ? 'Saving…' : amend ? 'Save change' : translate('entry.save')}
          </Button>
        ) : (
          step === 'amount' && (
            <Button disabled={!cardToSend(state)} onClick={() => onStep(afterAmount)}>
              {translate('entry.next')}
            </Button>
          )
        )}
      </DialogFooter>
    </>
  )
}

/** Adds the contact whose name was typed; once, also when the entry is refused and sent again. */
function useNewcomer() {
  // A ref, as it must survive renders between two tries and has nothing to show.
  const added = useRef<{ name: string; id: string }>(undefined)
  return async (state: EntryState): Promise<EntryState> => {
    const { newcomer, card } = state
    const name = newcomer?.name.trim()
    // No newcomer, or a name of blanks alone: the card keeps the party it has.
    if (!newcomer || !name) return state
    // 'Mill' refused and sent again reuses the id from the first try; changed to 'Mills' it adds
    // another contact. The ref is set after the call succeeds, so a failed one is tried again.
    if (added.current?.name !== name)
      added.current = { name, ...(await rpc('acc.party.add', { ...newcomer, name })) }
    // Returns a copy and leaves the typed state alone, so a second try comes through here with the
    // same newcomer.
    return { ...state, card: { ...card, party_id: added.current.id } }
  }
}

/**
 * Catches its own failure: the toast starts it without awaiting it, and the dialog that could show
 * an error is closed by then.
 */
async function undo(id: string) {
  try {
    const { reversal_no } = await rpc('acc.entry.delete', id, 'Undone right after saving')
    toast.success(`${translate('place.undone')}: ${reversal_no}`)
  } catch (error) {
    toast.error(error instanceof Error ? error.message : 'That didn’t work. Try again.')
  }
}
