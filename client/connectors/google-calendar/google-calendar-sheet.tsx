/*
 * Picks what the Google Calendar sheet shows: a placeholder while the state isn't known, the
 * account's settings once connected, and otherwise the way to connect. The parent owns the state,
 * and changes made in the settings go back through onState.
 */
import type { GcalState } from '../../../model/connectors/google-calendar'
import type { Connections } from '../connector'
import { ConnectorSheet } from '../kit/connector-sheet'
import { NotKnownYet } from '../kit/not-known-yet'
import { ConnectAccount } from './connect-account'
import { ConnectedAccount } from './connected-account'

interface GoogleCalendarSheetProps {
  open: boolean
  onClose(): void
  known: Connections
  onState(state: GcalState): void
}

/**
 * The missing state has to be ruled out first, since the later branches read from it.
 */
export const GoogleCalendarSheet = ({ open, onClose, known, onState }: GoogleCalendarSheetProps) => (
  <ConnectorSheet
    open={open}
    onClose={onClose}
    title="Google Calendar"
    desc="Interviews in your calendar, each with a Meet link."
    logo="gcal"
    tour="connector.gcal"
  >
    {!known.gcal ? (
      <NotKnownYet known={known} part="gcal" />
    ) : known.gcal.connected ? (
      <ConnectedAccount state={known.gcal} onState={onState} />
    ) : (
      <ConnectAccount state={known.gcal} />
    )}
  </ConnectorSheet>
)
