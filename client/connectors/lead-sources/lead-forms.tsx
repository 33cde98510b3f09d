/*
 * Describes Facebook lead forms as a connector. Its status comes from the intake that was read for
 * all connectors, while the sheet is only a frame: LeadFormsConnector gets no props and brings its
 * own content.
 */
import { LeadFormsConnector } from '../../leads'
import {
  type ConnectorEntry,
  type ConnectorSheetProps,
  connected,
  NOT_CONNECTED,
  needsAttention,
  unknownStatus,
} from '../connector'
import { ConnectorSheet } from '../kit/connector-sheet'
import { agoText } from '../times'

/**
 * In characters; the rest of a longer error is cut off on the card.
 */
const LONGEST_ERROR = 60

export const leadForms: ConnectorEntry = {
  id: 'fbforms',
  group: 'Get leads in',
  title: 'Facebook lead forms',
  blurb: 'Facebook form leads arrive in Leads and are assigned for you.',
  logo: 'fbforms',
  module: 'leads',
  keywords: 'facebook meta lead ads instagram',
  // The error is looked at before the setup, so it shows even where nothing is set.
  status(known) {
    if (!known.intake) return unknownStatus(known, 'intake')
    const { set, lastRun, lastError } = known.intake.fbforms
    if (lastError) return needsAttention(lastError.slice(0, LONGEST_ERROR))
    if (!set) return NOT_CONNECTED
    return connected(lastRun ? `Connected · checked ${agoText(lastRun)}` : 'Connected')
  },
  Sheet: LeadFormsSheet,
}

function LeadFormsSheet({ open, onClose }: ConnectorSheetProps) {
  return (
    <ConnectorSheet
      open={open}
      onClose={onClose}
      title="Facebook lead forms"
      desc="Leads from your Facebook and Instagram lead forms."
      logo="fbforms"
    >
      <LeadFormsConnector />
    </ConnectorSheet>
  )
}
