import type { GcalState } from '../../../model/connectors/google-calendar'
import { Skeleton } from '../../ui/skeletons'
import { ConnectorSheet } from '../kit/connector-sheet'
import { ConnectAccount } from './connect-account'
import { ConnectedAccount } from './connected-account'

interface GoogleCalendarSheetProps {
  open: boolean
  onClose(): void
  /** none until it's known */
  state: GcalState | undefined
  onState(state: GcalState): void
}

export const GoogleCalendarSheet = ({ open, onClose, state, onState }: GoogleCalendarSheetProps) => (
  <ConnectorSheet
    open={open}
    onClose={onClose}
    title="Google Calendar"
    desc="Interviews in your calendar, each with a Meet link."
    logo="gcal"
    tour="connector.gcal"
  >
    {!state ? (
      <div role="status" aria-busy="true" aria-label="Checking Google Calendar">
        <Skeleton className="h-44 rounded-lg" />
      </div>
    ) : state.connected ? (
      <ConnectedAccount state={state} onState={onState} />
    ) : (
      <ConnectAccount state={state} />
    )}
  </ConnectorSheet>
)
