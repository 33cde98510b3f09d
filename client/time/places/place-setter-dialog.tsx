/*
 * Lets a person save their home or office location, either from a device fix or by placing a pin
 * on a map. PlaceSetterDialog works out the wording and whether approval is needed, then hands
 * both to PlaceForm, which collects the reason and the position. The two routes meet in send,
 * which makes the one call to the server and reports back through onSaved. A fix that is too rough
 * moves the person over to the map route. Whether the map is showing is held by the dialog, since
 * it decides the modal's size as well as the form's content.
 */
import { LocateFixed, type LucideIcon, MapPin } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { toast } from 'sonner'
import type { HomePlaces, PlaceKind } from '../../../model/time/places'
import type { PunchDirection } from '../../../model/time/punch'
import type { LocationFix, Spot } from '../../../model/time/where'
import { findingLabel, locate, locationErrorText } from '../../core/location-fix'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useStep } from '../../ui/form/use-saving'
import { LazyPlacePicker } from '../../ui/map/lazy-place-picker'
import { webglOk } from '../../ui/map/webgl-ok'
import { useLingering } from '../../ui/use-lingering'
import { KIND_TITLES } from './place-words'

interface PlaceSetterDialogProps {
  /** none keeps it closed */
  kind: PlaceKind | undefined
  places: HomePlaces
  /** the punch that waits for it */
  direction?: PunchDirection | undefined
  onClose(): void
  onSaved(): void
}

/** Sets a home or office: from where the person stands, or on a map. */
export function PlaceSetterDialog({
  kind,
  places: now,
  direction,
  onClose,
  onSaved,
}: PlaceSetterDialogProps) {
  // Title and form are built from the hook's result, not from the raw prop, because kind is
  // already undefined once the dialog is told to close. 'home' only fills in when the hook has
  // nothing to give.
  const shown = useLingering(kind) ?? 'home'
  // Fed with undefined whenever kind is, so the place data and the kind follow the same opening
  // and closing. The current places are the fallback.
  const places = useLingering(kind && now) ?? now
  const [isOnMap, setOnMap] = useState(false)
  // A saved spot switches the wording from "Set" to "Change"; null counts as not set.
  const hasPlace = Boolean(places[shown])
  // Approval is decided per kind: with needApproval ['home'], a home goes for approval while an
  // office does not.
  const needsApproval = places.needApproval.includes(shown)
  const approver = places.approvers === 'managers' ? 'An owner or your manager' : 'An owner'
  return (
    <FormModal
      open={Boolean(kind)}
      onClose={onClose}
      size={isOnMap ? 'lg' : 'sm'}
      title={`${hasPlace ? 'Change' : 'Set'} your ${shown} location`}
      desc={
        needsApproval
          ? `${approver} approves ${hasPlace ? 'the change' : 'it'} before it counts.`
          : direction && 'Your company needs it before you check in. You set it once.'
      }
    >
      <PlaceForm
        kind={shown}
        start={places[shown]}
        {...{ needsApproval, isOnMap, setOnMap, onClose, onSaved }}
      />
    </FormModal>
  )
}

/** Metres a fix may be off and still say which building it is. */
const ROUGHEST = 200
/**
 * Counted after trimming, and only when approval is needed: "abc " has 3 characters and is held
 * back, "abc d" has 5 and passes.
 */
const SHORTEST_REASON = 4
const EXAMPLES: Record<PlaceKind, string> = {
  home: 'For example: moved to Uttara',
  office: 'For example: our team moved to the Gulshan office',
}

interface PlaceFormProps extends Pick<PlaceSetterDialogProps, 'onClose' | 'onSaved'> {
  kind: PlaceKind
  /**
   * Null when nothing is saved yet. The reason field then asks why they work there instead of why
   * it is changing, and the map is asked to locate the person by itself.
   */
  start: Spot | null
  needsApproval: boolean
  isOnMap: boolean
  setOnMap(on: boolean): void
}

function PlaceForm({ kind, start, needsApproval, isOnMap, setOnMap, onClose, onSaved }: PlaceFormProps) {
  const [text, setText] = useState('')
  // Undefined until the picker reports a position, and the map's save button stays disabled for
  // that long.
  const [spot, setSpot] = useState<Spot>()
  /** metres while locating; 0 until something is known */
  const [acc, setAcc] = useState<number>()
  const { busy, step } = useStep()
  const reason = text.trim()
  // Without an approver the reason may stay empty and never blocks saving.
  const lacksReason = needsApproval && reason.length < SHORTEST_REASON
  // The map flag lives in the dialog and would outlast this form, so it is reset when the form
  // unmounts. Otherwise the next opening would start on the map instead of the two choices. The
  // typed reason and the spot are the form's own state and go with it.
  const beginAnew = useEffectEvent(() => setOnMap(false))
  useEffect(() => () => beginAnew(), [])

  // Both routes end here. The server's answer picks the message: set true means the place counts
  // now, false means it waits for approval. If the call fails, the error leaves through the
  // surrounding step, and neither the toast nor onSaved runs.
  async function send(where: Spot | LocationFix, source: 'here' | 'map') {
    const { set } = await rpc('time.home.set', where, reason, kind, source)
    toast.success(set ? `${KIND_TITLES[kind]} saved.` : "Sent for approval. You'll hear when it's answered.")
    onSaved()
  }
  const saveHere = () =>
    step('here', async () => {
      // Zero is not undefined, so the button's title switches to the locating label at once,
      // before a first reading arrives.
      setAcc(0)
      // Readings flow into acc while locating. A failure is rethrown with text a person can read,
      // and acc is cleared on success and failure alike, so the title goes back to its resting
      // words.
      const fix = await locate(setAcc)
        .catch(failure => Promise.reject(new Error(locationErrorText(failure, 'use where you are'))))
        .finally(() => setAcc(undefined))
      // The limit is inclusive: a fix of 200 m is saved, one of 201 m opens the map. Returning the
      // promise keeps the request inside the step, so the step lasts until the server has
      // answered.
      if (fix.acc <= ROUGHEST) return send(fix, 'here')
      toast(`Your location is only accurate to ${fix.acc} m here. Pick your ${kind} on the map instead.`)
      setOnMap(true)
    })

  return (
    <>
      {needsApproval && (
        <Field
          label={start ? 'Why is it changing?' : 'Why do you work there?'}
          hint="The person approving sees this."
        >
          <FormTextArea
            value={text}
            onChange={setText}
            rows={2}
            maxLength={300}
            placeholder={EXAMPLES[kind]}
          />
        </Field>
      )}
      {isOnMap ? (
        <>
          <LazyPlacePicker
            start={start}
            autoLocate={!start}
            onChange={setSpot}
            className="h-[380px] sm:h-[440px]"
          />
          {webglOk() && (
            <p className="text-compact text-muted">
              Move the map so the pin sits on your {kind} building, then save.
            </p>
          )}
        </>
      ) : (
        <>
          <Choice
            icon={LocateFixed}
            title={acc === undefined ? `I'm at my ${kind} now` : findingLabel(acc)}
            desc="One tap: your exact location is saved."
            disabled={Boolean(busy) || lacksReason}
            onClick={saveHere}
          />
          <Choice
            icon={MapPin}
            title="Find it on the map"
            desc="From anywhere: search the address and put the pin on the building."
            disabled={Boolean(busy)}
            onClick={() => setOnMap(true)}
          />
        </>
      )}
      <DialogFooter>
        {isOnMap ? (
          <>
            <Button variant="outline" onClick={() => setOnMap(false)}>
              Back
            </Button>
            <Button
              disabled={Boolean(busy) || !spot || lacksReason}
              onClick={() => spot && step('map', () => send(spot, 'map'))}
            >
              {busy ? 'Saving…' : needsApproval ? 'Ask for approval' : `Save as my ${kind}`}
            </Button>
          </>
        ) : (
          <Button variant="outline" onClick={onClose}>
            Cancel
          </Button>
        )}
      </DialogFooter>
    </>
  )
}

interface ChoiceProps {
  icon: LucideIcon
  title: string
  desc: string
  disabled: boolean
  onClick(): void
}

/**
 * One large button with a title and an explanation; PlaceForm shows two of them while the map is
 * closed.
 */
function Choice({ icon: Icon, title, desc, disabled, onClick }: ChoiceProps) {
  return (
    <button
      type="button"
      disabled={disabled}
      onClick={onClick}
      className="no-hit flex w-full items-start gap-3 rounded-lg border border-line-strong px-4 py-3 text-left transition-colors enabled:hover:bg-hover disabled:opacity-60"
    >
      <Icon className="mt-0.5 size-4 shrink-0 text-violet-ink" aria-hidden="true" />
      <span>
        <span className="num block font-medium text-sm">{title}</span>
        <span className="mt-0.5 block text-compact text-muted">{desc}</span>
      </span>
    </button>
  )
}
