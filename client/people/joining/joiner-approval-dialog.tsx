/*
 * Lets an admin decide about somebody who sent their joining details: approve them, send the
 * details back with a note, or delete them. One component holds both views, and a flag switches
 * between the checks with the approve button and the form for sending back. All three outcomes end
 * in onDecided, while closing without a decision goes through onClose. The NID photos are a part
 * of their own, with separate loading and errors.
 */
import { Check, X } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import { type JoiningPerson, SEND_BACK_TOPICS } from '../../../model/people/joining'
import { useApp } from '../../core/app-context'
import { openFile } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { toggled } from '../../core/toggled'
import { BlockedNote } from '../../ui/blocked-note'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { FormModal } from '../../ui/form/form-modal'
import { LinkButton } from '../../ui/form/link-button'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { toastEmailed } from '../../ui/toast-emailed'
import { useConfirmDelete } from '../../ui/use-confirm-step'
import { deletionOf } from '../leaving/removals'
import { ToggleChip } from '../profile/choice-chips'
import { checkLines } from './joining-words'

/**
 * The joiner comes from the caller, who is also the one to refresh or close once a decision is
 * made.
 */
interface JoinerApprovalDialogProps {
  open: boolean
  joiner: JoiningPerson
  onClose(): void
  /** they were let in, sent back or deleted */
  onDecided(): void
}

/** Lets somebody in who sent their details, or asks them to correct something. */
export function JoinerApprovalDialog({ open, joiner, onClose, onDecided }: JoinerApprovalDialogProps) {
  const { go } = useApp()
  // The rev goes along with the approval, so the request says which state of the details was
  // looked at. The checks can be missing, and then neither the list nor the photos appear. A text
  // in waits blocks approving and is shown as the reason, but sending back and deleting stay
  // possible.
  const { id, name, checks, rev, waits, startDate } = joiner
  const first = firstName(name)
  // Starts at the start date already known and can be corrected. When it is empty the approve
  // button stays off, and the hint begins with "Needed to approve."
  const [since, setSince] = useState(startDate)
  // The date, topics and note are held here, above both views, so going back and forth between
  // them loses nothing that was typed or picked.
  const [isSendingBack, setIsSendingBack] = useState(false)
  const [topics, setTopics] = useState<string[]>([])
  const [note, setNote] = useState('')
  // Shared by approving and sending back. While either is under way, busy switches off both footer
  // buttons, so the two can't be started together from here.
  const { busy, error, save } = useSaving()
  // Its dialog is rendered at the end of the approve view, next to the button that asks for it, so
  // it isn't available while sending back.
  const deletion = useConfirmDelete()

  // Sends the date from the field, not the one the joiner came with. The toast and onDecided are
  // passed as the follow-up to the request.
  const approve = () =>
    save(
      () => rpc('people.approve', id, rev, since),
      () => {
        // Two wordings are handed over, and the second says nothing about an email.
        toastEmailed(`${first} is approved. We've emailed them their first steps.`, `${first} is approved.`)
        onDecided()
      },
    )
  // Topics may stay empty, but the note may not: the button is off until it holds more than
  // spaces.
  const sendBack = () =>
    save(
      () => rpc('people.sendBack', id, topics, note),
      () => {
        toast.success('Sent back with your note.')
        onDecided()
      },
    )
  // Pressing a chosen topic again takes it out.
  const toggle = (topic: string) => setTopics(toggled(topics, topic))

  // Two ways out that differ: Back returns to the approve view, while closing the modal leaves the
  // dialog altogether.
  if (isSendingBack)
    return (
      <FormModal
        open={open}
        onClose={onClose}
        size="md"
        title={`Send back to ${first}`}
        desc="Pick what needs fixing. They get a link to correct it."
      >
        <DialogForm
          busy={busy}
          error={error}
          label="Send back"
          busyLabel="Sending…"
          cancel="Back"
          disabled={!note.trim()}
          onSave={sendBack}
          onClose={() => setIsSendingBack(false)}
        >
          <div className="flex flex-wrap gap-2">
            {SEND_BACK_TOPICS.map(topic => (
              <ToggleChip key={topic} on={topics.includes(topic)} onClick={() => toggle(topic)}>
                {topic}
              </ToggleChip>
            ))}
          </div>
          <Field label="Note to them">
            <FormTextArea
              value={note}
              onChange={setNote}
              placeholder="The NID back photo is blurry. Please take it again in daylight."
            />
          </Field>
        </DialogForm>
      </FormModal>
    )
  // Approving needs three things at once: no request under way, no waits text and a date. The
  // photos can be opened only if the checks say there are some, and looking at them isn't a
  // condition for approving.
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="md"
      title={`Approve ${name}?`}
      desc="Check the NID photo and call one reference. Approving turns their sign-in on and emails them their first steps and courses."
    >
      {checks && (
        <ul className="grid gap-2 text-sm">
          {checkLines(checks).map(({ text, holds }) => (
            <li key={text} className="flex items-center gap-2">
              {holds ? (
                <Check className="size-4 shrink-0 text-good" role="img" aria-label="In order" />
              ) : (
                <X className="size-4 shrink-0 text-bad" role="img" aria-label="Not in order" />
              )}
              <span className={holds ? undefined : 'text-bad'}>{text}</span>
            </li>
          ))}
        </ul>
      )}
      {checks?.nidPhotos && <NidPhotos joiner={id} />}
      <Field
        label="Works here since"
        hint={`${since ? '' : 'Needed to approve. '}The day they started, also if that was before you used VexoKX. Pay and leave count from it.`}
      >
        <DateInput value={since} onChange={setSince} />
      </Field>
      <div className="flex flex-wrap items-center gap-x-6 gap-y-3 text-sm">
        <LinkButton onClick={() => go('people.profile', { id })}>Open their details</LinkButton>
        <Button
          variant="link"
          className="ml-auto h-auto p-0 text-bad"
          onClick={() => deletion.ask({ ...deletionOf(joiner), onDone: onDecided })}
        >
          Delete…
        </Button>
      </div>
      {waits && <BlockedNote text={`You invited ${first}, so you don't also approve them. ${waits}`} />}
      <DialogFooter error={error}>
        <Button variant="outline" disabled={busy} onClick={() => setIsSendingBack(true)}>
          Send back…
        </Button>
        <Button disabled={busy || Boolean(waits) || !since} onClick={approve}>
          {busy ? 'Approving…' : 'Approve'}
        </Button>
      </DialogFooter>
      {deletion.dialog}
    </FormModal>
  )
}

/**
 * The keys are the kinds the photos are requested by, and the values serve as alternative text and
 * as file names. The type of a side is derived from the keys, so the two can't get out of step.
 */
const SIDES = { nidFront: 'NID front', nidBack: 'NID back' } as const

/** Each viewing is logged, so they come only when asked for. */
function NidPhotos({ joiner }: { joiner: string }) {
  // Undefined means not asked for yet, which is what keeps the link on screen. An entry without a
  // src is a photo that couldn't be given.
  const [photos, setPhotos] = useState<{ side: keyof typeof SIDES; src?: string }[]>()
  // Separate from the dialog's own saving, so a failure here neither blocks approving nor shows up
  // in the footer.
  const { busy, error, save } = useSaving()
  const show = () =>
    save(async () => {
      // Both are fetched at the same time, and it is both or neither: if one request fails, the
      // error appears and the link stays for another try.
      const [front, back] = await Promise.all([
        rpc('people.photo', joiner, 'nidFront'),
        rpc('people.photo', joiner, 'nidBack'),
      ])
      // Each reply gets its side added, front first, because that is how the grid below labels and
      // orders them.
      return [{ side: 'nidFront', ...front } as const, { side: 'nidBack', ...back } as const]
    }, setPhotos)
  // Once the photos are set the link is gone, so they are requested again only after this part has
  // been mounted anew.
  if (!photos)
    return (
      <div className="text-sm">
        <LinkButton disabled={busy} onClick={show}>
          Show NID photos (logged)
        </LinkButton>
        <FormError error={error} />
      </div>
    )
  // A side without a src is left out and the other still shows. Enlarging one opens the image
  // already loaded, so it makes no further photo request from here.
  return (
    <div className="grid grid-cols-2 gap-3">
      {photos.map(
        ({ side, src }) =>
          src && (
            <button
              key={side}
              type="button"
              className="rounded-md"
              onClick={() => openFile({ name: SIDES[side], mime: 'image/jpeg', url: src })}
            >
              <img src={src} alt={SIDES[side]} className="aspect-[1.6] w-full rounded-md object-cover" />
            </button>
          ),
      )}
    </div>
  )
}
