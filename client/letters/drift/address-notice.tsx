import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { LinkButton } from '../../ui/form/link-button'
import { NoteBox } from '../../ui/note-box'

/** Before the first paper goes out without the company's address; for owners, who can put it there. */
export const AddressNotice = () => (useApp().role === 'owner' ? <Missing /> : null)

function Missing() {
  const { go } = useApp()
  const { data } = useLoaded(() => rpc('company.papers.get'))
  if (!data || data.address) return null
  return (
    <NoteBox className="mb-4">
      Your company has no address yet, so this paper shows none.{' '}
      <LinkButton onClick={() => go('settings.company')}>Add it</LinkButton>
    </NoteBox>
  )
}
