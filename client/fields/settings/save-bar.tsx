/*
 * Tells that there are unsaved changes and offers Undo and Save from the shared editor. It doesn't
 * check for changes itself, so whoever renders it decides when it is there.
 */
import { ActionButton } from '../../ui/form/action-button'
import { Spinner } from '../../ui/spinner'
import { useFocusHeir } from '../../ui/use-focus-heir'
import { useFieldsEditor } from './use-fields-editor'

/** Stays in reach at the bottom of the page while there is something to save. */
export function SaveBar() {
  // Both buttons are disabled while saving: an Undo in the middle would reset the draft, and the
  // server's answer would then be applied on top of it.
  const { saving, undo, save } = useFieldsEditor()
  const bar = useFocusHeir<HTMLDivElement>()
  return (
    <div
      ref={bar}
      data-tour="cf-save"
      className="vkx-fade-in sticky bottom-4 z-20 mx-auto mt-6 flex w-fit max-w-full items-center gap-2 rounded-lg border border-line bg-card py-2 pr-2 pl-4 shadow-float max-sm:w-full"
    >
      <span aria-hidden="true" className="size-2 shrink-0 rounded-full bg-violet" />
      <p role="status" className="mr-3 grow text-sm">
        You have unsaved changes
      </p>
      <ActionButton variant="ghost" disabled={saving} onClick={undo} className="h-9">
        Undo
      </ActionButton>
      <ActionButton variant="primary" disabled={saving} onClick={save} className="h-9">
        {saving && <Spinner />}
        {saving ? 'Saving…' : 'Save'}
      </ActionButton>
    </div>
  )
}
