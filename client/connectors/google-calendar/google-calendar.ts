import { type ConnectorEntry, connected, NOT_CONNECTED, needsAttention, unknownStatus } from '../connector'
import { agoText } from '../times'

/** Its sheet is there for People admins as well, who see no other connector: the page has it apart from theirs. */
export const googleCalendar: ConnectorEntry = {
  id: 'gcal',
  group: 'Calendars and alerts',
  title: 'Google Calendar',
  blurb: 'Interviews in your Google Calendar, each with a Meet link.',
  logo: 'gcal',
  module: 'people',
  keywords: 'google calendar meet interviews hiring events invite',
  status(known) {
    const { gcal } = known
    if (!gcal) return unknownStatus(known, 'gcal')
    if (gcal.broken) return needsAttention('reconnect')
    const { account, lastUsedAt } = gcal
    if (gcal.connected)
      return connected(`Connected · ${lastUsedAt ? `used ${agoText(lastUsedAt)}` : account}`)
    return gcal.ready ? NOT_CONNECTED : { ...NOT_CONNECTED, text: 'Not set up on this server' }
  },
}
