/*
 * Warns that setup is still open, with a text that depends on whether a reason is asked for. Only
 * finance gets the links, and the one to the settings is left out on the settings page itself.
 */
import { translate } from '../../core/strings'
import { NoteBox } from '../../ui/note-box'
import { PageLink } from '../../ui/page-link'
import { useMoneyRights } from './money-section'
import { SetupReasonPrompt } from './setup-reason-prompt'
import { useSetup } from './use-setup'

/** Until setup is finished, figures can still move. */
export function SetupNotice({ inSettings = false }) {
  const { data } = useSetup()
  const { finance } = useMoneyRights()
  // Before the setup is loaded there is no state either, so nothing flashes up.
  if (data?.state !== 'setup') return null
  return (
    <NoteBox className="mb-5">
      <strong>{translate('setup.provisional')}.</strong>{' '}
      {data.ask_reason
        ? 'Money has been in setup for 90 days. Finish setup, or say why it is still open.'
        : `Months can't close until you finish setup, day ${data.days_in_setup}.`}{' '}
      {finance && data.ask_reason && (
        <>
          <SetupReasonPrompt />
          {!inSettings && ' · '}
        </>
      )}
      {finance && !inSettings && <PageLink page="money.settings">Open settings</PageLink>}
    </NoteBox>
  )
}
