import { letterDate } from './letter-texts'

/** What every paper of a company carries: designed from a few choices, or its own pictures. */
export interface Letterhead {
  use: { header: LetterheadPart; footer: LetterheadPart }
  /** pictures as data URLs, or empty */
  header: string
  footer: string
  /** none until the company saves one */
  design?: LetterheadDesign
  drift?: LetterheadDrift
}

export type LetterheadPart = 'design' | 'upload'

export interface LetterheadDesign {
  layout: 'classic' | 'centered' | 'banner'
  footer: 'bar' | 'line' | 'plain'
  /** of the company's name */
  type: 'sans' | 'serif'
  mark: 'logo' | 'name' | 'both'
  accent: string
  name: string
  tagline: string
  address: string
  phone: string
  email: string
  website: string
  extra: string
}

/** What changed about the company after its letterhead was set, and nobody looked at since. */
export interface LetterheadDrift {
  since: string
  items: DriftItem[]
}

export interface DriftItem {
  label: string
  on: string
  /** the detail is part of an uploaded picture */
  where?: 'picture'
  now?: string
  /** what the letterhead still says */
  shows?: string
}

export const LETTERHEAD_COLOURS = [
  '#190046',
  '#0F2A4A',
  '#1F4FD1',
  '#0E6B4F',
  '#9A1B1B',
  '#7A4A12',
  '#1C1C1C',
] as const
const DEFAULT_ACCENT = LETTERHEAD_COLOURS[0]

/** What a letterhead reads of the company. */
export interface LetterheadCompany {
  name: string
  legalName: string
  address: string
  phone: string
  email: string
  website: string
  logo: string
}

export const letterheadDesignOf = (letterhead: Letterhead | undefined, company: LetterheadCompany) =>
  letterhead?.design ?? defaultLetterheadDesign(company)

export const defaultLetterheadDesign = (company: LetterheadCompany): LetterheadDesign => ({
  layout: 'classic',
  footer: 'bar',
  type: 'sans',
  mark: company.logo ? 'logo' : 'name',
  accent: DEFAULT_ACCENT,
  name: company.legalName || company.name,
  tagline: '',
  address: company.address,
  phone: company.phone,
  email: company.email,
  website: company.website.replace(/^https?:\/\//i, '').replace(/\/$/, ''),
  extra: '',
})

/** "RJSC C-12345  ·  e-TIN 123456789012" */
export const registrationLine = ({ reg, tin }: { reg: string; tin: string }) =>
  [reg && `RJSC ${reg}`, tin && `e-TIN ${tin}`].filter(Boolean).join('  ·  ')

export const accentOf = ({ accent }: { accent: string }) =>
  /^#[\da-f]{6}$/i.test(accent) ? accent : DEFAULT_ACCENT

/** A colour moved a part of the way to white. */
export function tintColour(colour: string, part: number) {
  const channels = [1, 3, 5].map(at => Number.parseInt(colour.slice(at, at + 2), 16))
  return `#${channels.map(channel => hex(Math.round(channel + (255 - channel) * part))).join('')}`
}

const hex = (channel: number) => channel.toString(16).padStart(2, '0')

export const driftLines = ({ items }: LetterheadDrift) => items.map(driftLine)

function driftLine({ label, on, where, now, shows }: DriftItem) {
  const date = letterDate(on.slice(0, 10))
  if (label === 'Logo')
    return `A new logo was added on ${date}. The letterhead picture may still show the old one.`
  if (where === 'picture') {
    const change = now ? ` to "${now}"` : ''
    return `${label} changed on ${date}${change}. The letterhead picture may still show the old one.`
  }
  const change = `${label} changed on ${date} to "${now}".`
  return shows
    ? `${change} The letterhead still says "${shows}".`
    : `${change} The letterhead doesn't show it.`
}
