/*
 * Shows the seal that letters carry and lets it be uploaded, changed or removed. The row keeps no
 * copy of it: after a change it calls `onChanged` and relies on the parent to pass a new
 * `library`. Both actions run through one `step`, so while either is busy both buttons are
 * disabled.
 */
import { Stamp, Trash2 } from 'lucide-react'
import { toast } from 'sonner'
import type { LetterLibrary } from '../../../../model/letters/letter'
import { PICTURE_BYTES } from '../../../../model/letters/picture-sizes'
import { rpc } from '../../../core/rpc'
import { ask } from '../../../ui/ask'
import { Button } from '../../../ui/button'
import { ActionButton } from '../../../ui/form/action-button'
import { useStep } from '../../../ui/form/use-saving'
import { CLEAR_BACKGROUND, savePicture, usePicture } from '../use-picture'
import { SettingsBlock } from './settings-block'

interface CompanySealRowProps {
  library: Pick<LetterLibrary, 'seal' | 'sealFrom'>
  onChanged(): void
}

export function CompanySealRow({ library: { seal, sealFrom }, onChanged }: CompanySealRowProps) {
  const { busy, step } = useStep()
  // A seal from 'pay' is shown but isn't the letters' own: the button then says "Upload" instead
  // of "Change", and there is nothing to remove here.
  const isOwn = sealFrom === 'letters'
  const { pick, picker } = usePicture(async picture => {
    const rules = { most: PICTURE_BYTES, unfit: CLEAR_BACKGROUND }
    // `savePicture` prepares the content and hands it to this callback, which passes it to the
    // server in the same order.
    const save = () => savePicture(picture, rules, (...content) => rpc('docs.seal.save', ...content))
    // Without a truthy answer from the step there is no message of success and no reload.
    if (!(await step('save', save))) return
    toast.success('Seal saved.')
    onChanged()
  })
  const remove = async () => {
    const sure = await ask({
      title: 'Remove the seal?',
      body: 'New letters are issued without it. Letters already issued keep theirs.',
      confirm: 'Remove',
      tone: 'danger',
    })
    // The server is called only after a yes, and the parent is told only once the step has
    // succeeded.
    if (sure && (await step('remove', () => rpc('docs.seal.remove')))) onChanged()
  }

  return (
    <SettingsBlock
      title="Company seal"
      text={
        sealFrom === 'pay'
          ? 'The seal from Salary › Signatures and seal, on pay documents too. Upload another only if letters need a different one.'
          : 'A PNG with a clear background works best. Shown beside the signature on letters that use it.'
      }
      picture={
        <span className="grid size-12 shrink-0 place-items-center overflow-hidden rounded-md border border-line bg-white text-[#57545c]">
          {seal ? (
            <img src={seal} alt="Company seal" className="size-full object-contain" />
          ) : (
            <Stamp className="size-5" />
          )}
        </span>
      }
      action={
        <>
          <ActionButton disabled={Boolean(busy)} onClick={pick}>
            {busy === 'save' ? 'Saving…' : isOwn ? 'Change' : 'Upload'}
          </ActionButton>
          {isOwn && (
            <Button
              variant="ghost"
              size="icon"
              aria-label="Remove the seal"
              disabled={Boolean(busy)}
              onClick={remove}
            >
              <Trash2 />
            </Button>
          )}
          {picker}
        </>
      }
    />
  )
}
