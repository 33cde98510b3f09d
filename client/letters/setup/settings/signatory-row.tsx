/*
 * Edits one signatory, or a new one when none is given. The name, title and default letters are
 * held as local state and go out together on Save, while a signature picture and a removal are
 * sent by themselves. Each of these requests brings back the list of signatories, which finish
 * announces and passes up. A picture is stored under the signatory's id, so a new person has to be
 * saved before a signature can be added.
 */
import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { LetterLibrary, Signatory } from '../../../../model/letters/letter'
import { SIGNATURE_BYTES } from '../../../../model/letters/picture-sizes'
import { rpc } from '../../../core/rpc'
import { ask } from '../../../ui/ask'
import { Button } from '../../../ui/button'
import { ActionButton } from '../../../ui/form/action-button'
import { FormInput } from '../../../ui/form/form-entries'
import { LinkButton } from '../../../ui/form/link-button'
import { useStep } from '../../../ui/form/use-saving'
import { savePicture, usePicture } from '../use-picture'
import { DefaultLetters, defaultLettersText } from './default-letters'

interface SignatoryRowProps {
  /** a new one without */
  signatory?: Signatory
  library: Pick<LetterLibrary, 'templates' | 'groups'>
  onChanged(signatories: Signatory[]): void
  /**
   * Given for the new row only: it brings the Cancel button and takes the row away after saving.
   */
  onClose?(): void
}

/** Who signs: their signature, name and title, and the letters that are theirs. */
export function SignatoryRow({ signatory, library, onChanged, onClose }: SignatoryRowProps) {
  // These three are read from the signatory once. Uploading a signature brings a new signatory
  // prop, and a name typed but not yet saved survives that.
  const [name, setName] = useState(signatory?.name ?? '')
  const [title, setTitle] = useState(signatory?.title ?? '')
  const [defaultFor, setDefaultFor] = useState(signatory?.defaultFor ?? [])
  const [isChoosing, setChoosing] = useState(false)
  const { busy, step } = useStep()
  // Decides whether Save shows. Spaces around the text don't count, and a missing title equals a
  // blank one. The letters are compared as joined text, so order matters: a,b against b,a is a
  // change. A new signatory always counts as changed, though Save stays disabled until there is a
  // name.
  const isChanged =
    !signatory ||
    name.trim() !== signatory.name ||
    title.trim() !== (signatory.title ?? '') ||
    defaultFor.join() !== signatory.defaultFor.join()

  // Takes the message first and the list later, so the result can be handed on as a callback, both
  // to the removal's then and to the signature box.
  const finish = (done: string) => (signatories: Signatory[]) => {
    toast.success(done)
    onChanged(signatories)
  }
  const save = () =>
    step('save', async () => {
      // Without an id the draft stands for a new signatory. The texts are trimmed just as in the
      // comparison above.
      const draft = { id: signatory?.id, name: name.trim(), title: title.trim(), defaultFor }
      // When this fails the lines below are skipped, so the row stays open with what was typed.
      const saved = await rpc('docs.signatory.save', draft)
      finish(signatory ? 'Signatory saved.' : 'Signatory added. Now add their signature.')(saved)
      // The list passed up already has the new person in a row of their own, so the blank row has
      // to go.
      onClose?.()
    })
  // Takes the id as an argument because the signatory may be undefined in this component; the
  // button that calls it exists only for a saved one.
  const remove = async (id: string) => {
    const sure = await ask({
      title: `Remove ${name} as a signatory?`,
      body: "New letters can't be signed by them. Letters already issued keep their signature.",
      confirm: 'Remove',
      tone: 'danger',
    })
    // The step starts after the answer, so the buttons aren't disabled for the question itself,
    // and a no sends nothing.
    if (sure) await step('remove', () => rpc('docs.signatory.remove', id).then(finish('Signatory removed.')))
  }

  return (
    <div className="grid gap-2.5 border-line border-t pt-3">
      <div className="flex items-center gap-3 max-sm:flex-wrap max-sm:justify-between">
        <SignatureBox signatory={signatory} onChanged={finish('Signature saved.')} />
        <div className="grid min-w-0 grow gap-2 max-sm:order-last max-sm:basis-full sm:grid-cols-2">
          <FormInput
            autoFocus={!signatory}
            aria-label="Name"
            placeholder="Name"
            maxLength={80}
            value={name}
            onChange={setName}
          />
          <FormInput
            aria-label="Title"
            placeholder="Title, e.g. Managing Director"
            maxLength={80}
            value={title}
            onChange={setTitle}
          />
        </div>
        {signatory && (
          <Button
            variant="ghost"
            size="icon"
            aria-label={`Remove ${signatory.name}`}
            disabled={Boolean(busy)}
            onClick={() => remove(signatory.id)}
          >
            <Trash2 />
          </Button>
        )}
      </div>
      <div className="flex items-center gap-3 text-compact">
        <p className="min-w-0 grow text-muted">{defaultLettersText(library.templates, defaultFor)}</p>
        <LinkButton quiet onClick={() => setChoosing(!isChoosing)}>
          {isChoosing ? 'Done' : 'Choose'}
        </LinkButton>
        {onClose && (
          <ActionButton variant="ghost" onClick={onClose}>
            Cancel
          </ActionButton>
        )}
        {isChanged && (
          <ActionButton className="h-8" disabled={Boolean(busy) || !name.trim()} onClick={save}>
            Save
          </ActionButton>
        )}
      </div>
      {isChoosing && <DefaultLetters library={library} chosen={defaultFor} onChange={setDefaultFor} />}
    </div>
  )
}

interface SignatureBoxProps {
  signatory: Signatory | undefined
  onChanged(signatories: Signatory[]): void
}

/**
 * Has a step of its own, apart from the row's: an upload disables this box but leaves the row's
 * Save and Remove usable.
 */
function SignatureBox({ signatory, onChanged }: SignatureBoxProps) {
  const { busy, step } = useStep()
  // The button calls pick, and picker has to be rendered beside it for that to work. The callback
  // gets the chosen picture.
  const { pick, picker } = usePicture(picture =>
    step('save', async () => {
      // Adds whose signature it is to the three strings that savePicture supplies. The button is
      // disabled without a signatory, so a click never leads to the fallback for a missing id.
      const save = (...content: [string, string, string]) =>
        rpc('docs.signatory.image', signatory?.id ?? '', ...content)
      // SIGNATURE_BYTES is the limit for the picture. Only a finished upload gets to onChanged,
      // which then shows the toast and updates the list.
      onChanged(await savePicture(picture, { most: SIGNATURE_BYTES }, save))
    }),
  )
  return (
    <>
      <button
        type="button"
        title={signatory ? 'Upload the signature (PNG or JPG)' : 'Save the name first'}
        disabled={!signatory || Boolean(busy)}
        onClick={pick}
        className="no-hit grid h-14 w-28 shrink-0 place-items-center overflow-hidden rounded-md border border-line-strong border-dashed bg-white px-2 text-center text-[#57545c] text-xs transition-colors hover:border-violet disabled:hover:border-line-strong"
      >
        {signatory?.image ? (
          <img
            src={signatory.image}
            alt={`Signature of ${signatory.name}`}
            className="size-full object-contain"
          />
        ) : signatory ? (
          'Upload signature'
        ) : (
          'No signature'
        )}
      </button>
      {picker}
    </>
  )
}
