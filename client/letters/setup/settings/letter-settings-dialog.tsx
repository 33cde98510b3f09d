/*
 * Puts the settings that letters have in common into one modal. LetterSettings loads the audience
 * and keeps it as local state, while the library comes from the opener. The letterhead and
 * signatory blocks hand up what they changed; change merges that into the local audience and has
 * the opener read the library again. The numbering and the QR check are held as state in
 * SettingsForm and go out in one request.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { LetterAudience, LetterLibrary } from '../../../../model/letters/letter'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { DialogForm } from '../../../ui/form/dialog-form'
import { FormModal } from '../../../ui/form/form-modal'
import { LoadingBlock } from '../../../ui/form/loading-block'
import { useSaving } from '../../../ui/form/use-saving'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { ErrorState } from '../../../ui/states'
import { LetterheadSummary } from '../letterhead/letterhead-summary'
import { CompanySealRow } from './company-seal-row'
import { ReferenceNumbers } from './reference-numbers'
import { SignatoryList } from './signatory-list'

interface LetterSettingsDialogProps {
  open: boolean
  library: LetterLibrary
  onClose(): void
  /** reads the library again */
  onChanged(): void
}

export const LetterSettingsDialog = ({ open, ...rest }: LetterSettingsDialogProps) => (
  <FormModal open={open} onClose={rest.onClose} wide title="Letter settings" desc="What every letter shares.">
    <LetterSettings {...rest} />
  </FormModal>
)

function LetterSettings(props: Omit<LetterSettingsDialogProps, 'open'>) {
  // Kept as state that change can alter, so a saved block shows its new values without loading the
  // audience again.
  const { data, setData, error, reload } = useLoaded(() => rpc('docs.audience'), [], { live: false })
  const change = (changes: Partial<LetterAudience>) => {
    // Merges at the top level only: { signatories } replaces that list and leaves the letterhead
    // as it was. With nothing loaded yet it stays empty, so a partial change can't pass for a
    // whole audience.
    setData(was => was && { ...was, ...changes })
    props.onChanged()
  }
  // Data is looked at before the error, so a form that is already open stays in place; the error
  // and its retry show only when there is nothing to edit.
  if (data) return <SettingsForm {...props} audience={data} onAudience={change} />
  return error ? <ErrorState compact error={error} retry={reload} /> : <LoadingBlock />
}

interface SettingsFormProps extends Omit<LetterSettingsDialogProps, 'open'> {
  audience: LetterAudience
  onAudience(changes: Partial<LetterAudience>): void
}

/** Only the numbering and the check wait for Save: the rest is kept as it is changed. */
function SettingsForm({ library, audience, onAudience, onClose, onChanged }: SettingsFormProps) {
  // Copied from the library once, when the form appears. The blocks above make the opener read the
  // library again, and a newer one must not overwrite a choice still waiting for Save.
  const [refStyle, setRefStyle] = useState(library.refStyle)
  const [verify, setVerify] = useState(library.verify)
  const { busy, error, save } = useSaving()
  // Handed to save together with the request. The library is read again here too, as the saved
  // style and check are part of it.
  const finish = () => {
    toast.success('Letter settings saved.')
    onChanged()
    onClose()
  }
  return (
    <>
      <LetterheadSummary
        library={library}
        audience={audience}
        onSaved={letterhead => onAudience({ letterhead })}
      />
      {library.canSeal && <CompanySealRow library={library} onChanged={onChanged} />}
      {audience.canSign && (
        <SignatoryList
          library={library}
          signatories={audience.signatories}
          onChanged={signatories => onAudience({ signatories })}
        />
      )}
      <DialogForm
        busy={busy}
        error={error}
        cancel="Close"
        onClose={onClose}
        onSave={() => save(() => rpc('docs.letters.settings', { refStyle, verify }), finish)}
      >
        <ReferenceNumbers refStyle={refStyle} onChange={setRefStyle} templates={library.templates} />
        <ToggleRow
          label="QR check on letters"
          hint="An embassy, bank or employer scans it to see the letter is genuine and still stands. It shows no salary or ID numbers."
          on={verify}
          onChange={setVerify}
        />
      </DialogForm>
    </>
  )
}
