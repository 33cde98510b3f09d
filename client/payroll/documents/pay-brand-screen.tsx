/*
 * Shows and changes the names, roles and images that sign pay documents. `PayBrandScreen` loads
 * the record and hands it to `Brand`, which keeps its own copy and replaces it with the server's
 * answer after each change. Typed names wait in a state of their own until they are saved with the
 * button, while an image is sent as soon as it is picked or removed. All changes go through
 * `keep`, so one `busy` value locks the buttons of both sections.
 */
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import type { PayBrand, PayImage, PaySigner } from '../../../model/payroll/pay-documents'
import { readB64 } from '../../core/files'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { FormRow } from '../../ui/form/form-row'
import { InfoPopover } from '../../ui/form/info-popover'
import { useStep } from '../../ui/form/use-saving'
import { useLeaveGuard } from '../../ui/leave-guard'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'

/**
 * The keys are also the ids of the two `SignerFields`: `a` signs certificates and checks slips,
 * `b` authorises slips.
 */
type Signers = Record<'a' | 'b', PaySigner>

/** Who signs pay slips and certificates, and with what. */
export function PayBrandScreen({ back }: { back: ReactNode }) {
  // `Brand` reads this answer just once, as its first state, so loading again would not change a
  // form that is already open.
  const { data: brand, error, reload } = useLoaded(() => rpc('legacy:apiPayBrand'), [], { live: false })
  return (
    <Page width="form">
      {back}
      <PageHeader
        title="Signatures and seal"
        desc={`Who signs pay slips and certificates.${brand?.canEdit === false ? ' Only an owner can change this.' : ''}`}
      />
      {brand ? <Brand first={brand} /> : <NotLoaded error={error} retry={reload} rows={5} />}
    </Page>
  )
}

/**
 * One object can stand for both signers because `type` copies a signer before changing it.
 */
const NOBODY: PaySigner = { name: '', role: '' }

/**
 * `first` only seeds the state; after that the answers to saves are what count.
 */
function Brand({ first }: { first: PayBrand }) {
  const [brand, setBrand] = useState(first)
  // Without stored signers both start empty, and the save button stays locked until the first has
  // a name that isn't just spaces. The second may stay empty.
  const [signers, setSigners] = useState<Signers>(first.signers ?? { a: NOBODY, b: NOBODY })
  // Starts as the very same object as `signers`, which is what makes the form count as unchanged
  // at first.
  const [savedSigners, setSavedSigners] = useState(signers)
  // Compares objects, not text. Each keystroke makes a new object, so a letter typed and deleted
  // again still counts as unsaved.
  useLeaveGuard(signers !== savedSigners)
  const { busy, step } = useStep()
  // Taken from the state and not from `first`, so a new image shows once its save is answered.
  const { canEdit, images } = brand
  // `what` names the running step, 'names' or an image's slot, and the buttons compare `busy` with
  // it to say "Saving…". `change` has to resolve to the whole brand, because the answer replaces
  // the state. If it rejects, the old brand stays on screen and no success is told.
  const keep = (what: string, done: string, change: () => Promise<PayBrand>) =>
    step(
      what,
      async () => {
        setBrand(await change())
        toast.success(done)
      },
      'Not saved',
    )
  const saveSigners = () =>
    keep('names', 'Signers saved.', async () => {
      const next = await rpc('legacy:apiPayBrandSave', signers)
      // Marks the object that was sent, not the newest one. The fields stay open during the call,
      // so what is typed meanwhile makes another object and the leave guard stays on.
      setSavedSigners(signers)
      return next
    })
  // Copies on both levels: a new role for `a` keeps the name of `a` and all of `b`.
  const type = (which: 'a' | 'b', part: Partial<PaySigner>) =>
    setSigners({ ...signers, [which]: { ...signers[which], ...part } })
  return (
    <>
      <section data-tour="brand-signers" className="mb-8">
        <Heading title="Who signs" about="the letterhead">
          {canEdit &&
            'Pay documents print on the company letterhead. Change it in Company documents › Templates › Letter settings.'}
        </Heading>
        <SignerFields
          id="a"
          duty="Signs certificates and checks pay slips"
          signer={signers.a}
          disabled={!canEdit}
          onType={part => type('a', part)}
        />
        <SignerFields
          id="b"
          duty="Authorises pay slips"
          hint="Leave empty if the same person does both."
          signer={signers.b}
          disabled={!canEdit}
          onType={part => type('b', part)}
        />
        {canEdit && (
          <Button
            data-tour="brand-save"
            className="mt-4"
            disabled={busy !== '' || !signers.a.name.trim()}
            onClick={saveSigners}
          >
            {busy === 'names' ? 'Saving…' : 'Save signers'}
          </Button>
        )}
      </section>
      {!brand.imagesHidden && (
        <section data-tour="brand-images">
          <Heading title="Images" about="the images">
            PNG or JPG, 512 KB at most. A signature on a white or clear background prints best.
          </Heading>
          <ul className="divide-y divide-line rounded-lg border border-line bg-card">
            {SLOTS.map(([slot, label]) => (
              <ImageRow
                key={slot}
                label={label}
                image={images[slot]}
                canEdit={canEdit}
                busy={busy}
                slot={slot}
                onPick={async file => {
                  // The content must be there before the call, which sends it together with the
                  // file's name and type.
                  const b64 = await readB64(file)
                  void keep(slot, 'Saved.', () =>
                    rpc('legacy:apiPayBrandImage', slot, b64, file.name, file.type),
                  )
                }}
                onRemove={() => keep(slot, 'Removed.', () => rpc('legacy:apiPayBrandImageRemove', slot))}
              />
            ))}
          </ul>
        </section>
      )}
    </>
  )
}

/**
 * The slot serves as the key into `images`, the name of the running step and the argument of both
 * image calls. The order here is the order on screen.
 */
const SLOTS: [PayImage, string][] = [
  ['sigA', 'First signature'],
  ['sigB', 'Second signature'],
  ['seal', 'Company seal'],
]

/**
 * `children` may be false, as for somebody who can't edit the signers, and then the popover is
 * left out.
 */
const Heading = ({ title, about, children }: { title: string; about: string; children: ReactNode }) => (
  <h2 className="mb-3 flex items-center gap-1 font-semibold text-base">
    {title}
    {children && <InfoPopover label={`About ${about}`}>{children}</InfoPopover>}
  </h2>
)

interface SignerFieldsProps {
  /**
   * Keeps the input ids of the two signers apart, such as `pb-a-n` and `pb-b-n`, so each label
   * leads to its own field.
   */
  id: string
  duty: string
  hint?: string
  signer: PaySigner
  disabled: boolean
  /**
   * Gets just the field that changed; the parent merges it into the signer.
   */
  onType(part: Partial<PaySigner>): void
}

const SignerFields = ({ id, duty, hint, signer: { name, role }, disabled, onType }: SignerFieldsProps) => (
  <div className="grid gap-x-4 sm:grid-cols-[3fr_2fr]">
    <FormRow label={`${duty}: name`} htmlFor={`pb-${id}-n`} hint={hint}>
      <FormInput
        id={`pb-${id}-n`}
        maxLength={80}
        disabled={disabled}
        value={name}
        onChange={next => onType({ name: next })}
      />
    </FormRow>
    <FormRow label="Role" htmlFor={`pb-${id}-r`}>
      <FormInput
        id={`pb-${id}-r`}
        maxLength={80}
        placeholder="e.g. Managing Director"
        disabled={disabled}
        value={role}
        onChange={next => onType({ role: next })}
      />
    </FormRow>
  </div>
)

/**
 * Used twice: as the filter of the file dialog, which people can switch off, and for the check in
 * `pick`, which they can't.
 */
const TYPES = ['image/png', 'image/jpeg']
/**
 * 524,288 bytes. A file of exactly that size passes; one byte more is refused.
 */
const PAY_IMAGE_MAX_BYTES = 512 * 1024

interface ImageRowProps {
  label: string
  slot: PayImage
  /**
   * Goes straight into `src`; an empty one shows "None", offers "Upload" instead of "Change" and
   * hides "Remove".
   */
  image: string
  canEdit: boolean
  /**
   * The name of the running step, or '' when idle. Any name locks this row, but only its own slot
   * makes it say "Saving…".
   */
  busy: string
  onPick(file: File): void
  onRemove(): void
}

function ImageRow({ label, slot, image, canEdit, busy, onPick, onRemove }: ImageRowProps) {
  // Refuses a wrong type or size before the file is read, so `onPick` gets just files that passed
  // both checks.
  function pick(file: File) {
    if (!TYPES.includes(file.type)) return void toast.error('Use a PNG or JPG image.')
    if (file.size > PAY_IMAGE_MAX_BYTES) return void toast.error('That image is too large (512 KB at most).')
    onPick(file)
  }
  // A label can't be disabled as a button can, so its class stops the mouse and the input's own
  // `disabled` stops the keyboard.
  return (
    <li className="flex flex-wrap items-center gap-4 px-4 py-3">
      {/* documents are white */}
      <div className="grid h-14 w-28 shrink-0 place-items-center rounded-md border border-line bg-white p-1.5 text-[#5d6481] text-xs">
        {image ? <img src={image} alt={label} className="size-full object-contain" /> : 'None'}
      </div>
      <span className="min-w-0 grow text-sm">{label}</span>
      {canEdit && (
        <div className="flex gap-2">
          <Button asChild variant="outline" className={busy ? 'pointer-events-none opacity-50' : undefined}>
            <label>
              {busy === slot ? 'Saving…' : image ? 'Change' : 'Upload'}
              <input
                type="file"
                accept={TYPES.join()}
                className="sr-only"
                disabled={busy !== ''}
                onChange={event => {
                  // Must be read before the value is cleared, since clearing empties the list too.
                  // A cancelled dialog may leave no file, hence the check below.
                  const [file] = event.target.files ?? []
                  // Browsers report no change when the same file is picked twice in a row;
                  // clearing lets somebody retry with it after a failure.
                  event.target.value = ''
                  if (file) pick(file)
                }}
              />
            </label>
          </Button>
          {image && (
            <Button variant="ghost" disabled={busy !== ''} onClick={onRemove}>
              Remove
            </Button>
          )}
        </div>
      )}
    </li>
  )
}
