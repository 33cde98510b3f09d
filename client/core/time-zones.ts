let person = ''
let company = 'Asia/Dhaka'

/** The person's own zone, empty to follow the company, and the company's. */
export function setZones(own: string, service: string) {
  person = own
  company = service
}

/** The zone of attendance, leave and due dates. */
export const serviceZone = () => company
export const deviceZone = () => Intl.DateTimeFormat().resolvedOptions().timeZone
/** The zone in which moments are shown to this person. */
export const displayZone = () => person || company

export const zoneName = (zone: string) => (zone.split('/').pop() ?? zone).replaceAll('_', ' ')

/** "GMT+6"; empty for a zone the browser doesn't know */
export function zoneOffsetLabel(zone: string, at = new Date()) {
  try {
    const parts = new Intl.DateTimeFormat('en-GB', {
      timeZone: zone,
      timeZoneName: 'shortOffset',
    }).formatToParts(at)
    return parts.find(part => part.type === 'timeZoneName')?.value ?? ''
  } catch {
    return ''
  }
}

export const timeZoneList = (): string[] => Intl.supportedValuesOf?.('timeZone') ?? COMMON_ZONES

const COMMON_ZONES = [
  'Asia/Dhaka',
  'Europe/London',
  'Asia/Dubai',
  'Asia/Kolkata',
  'Asia/Singapore',
  'Asia/Kuala_Lumpur',
  'Asia/Riyadh',
  'Europe/Berlin',
  'America/New_York',
  'America/Toronto',
  'Australia/Sydney',
  'UTC',
]
