/*
 * Describes Meta Ads as a connector, with a status for its card and a sheet that only frames
 * MetaAdsConnector.
 */
import { MetaAdsConnector } from '../../leads'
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

export const metaAds: ConnectorEntry = {
  id: 'meta',
  group: 'Get leads in',
  title: 'Meta Ads',
  blurb: 'Ad spend by campaign every morning, so cost per lead fills in.',
  logo: 'meta',
  module: 'leads',
  keywords: 'facebook instagram ads spend cost',
  // Being connected is checked before the error, so an error left behind by an account that is no
  // longer connected stays hidden. The error is shown in full here.
  status(known) {
    const { meta } = known
    if (!meta) return unknownStatus(known, 'meta')
    if (!meta.connected) return NOT_CONNECTED
    if (meta.lastError) return needsAttention(meta.lastError)
    // Without a lastSync nothing was pulled yet, which is normal right after connecting and so no
    // reason to warn.
    return connected(
      `Connected · ${meta.lastSync ? `last pulled ${agoText(meta.lastSync)}` : 'first pull tomorrow morning'}`,
    )
  },
  Sheet: MetaAdsSheet,
}

function MetaAdsSheet({ open, onClose }: ConnectorSheetProps) {
  return (
    <ConnectorSheet
      open={open}
      onClose={onClose}
      title="Meta Ads"
      desc="Facebook and Instagram ad spend, pulled every morning."
      logo="meta"
    >
      <MetaAdsConnector />
    </ConnectorSheet>
  )
}
