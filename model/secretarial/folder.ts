/*
 * Sorts papers into yearly folders, named by a four-digit year, a slash and a section. Kinds of
 * paper with a fixed place are looked up first; the others go among the letters by category, or to
 * the other letters without one.
 */
import type { PaperKind } from './book'
import { LETTER_SECTIONS, type LetterCategory } from './decision'

/** Of each year's folder, in the order in which they show. */
export const FOLDER_SECTIONS = [
  'Minute book',
  'Certified copies',
  'Share certificates',
  'Registers',
  'Notices',
  'Applications',
  'Letters/Banking',
  'Letters/Tax and VAT',
  'Letters/RJSC',
  'Letters/Legal',
  'Letters/Accounts and audit',
  'Letters/Licences',
  'Letters/Other',
  'Signed copies',
  'Other papers',
] as const
/**
 * `sectionOf` casts its letter sections to this type, so the compiler won't notice a letter
 * category whose section isn't in the list.
 */
type FolderSection = (typeof FOLDER_SECTIONS)[number]

/** "2025/Letters/Banking" */
export const folderOf = ({ date, section }: { date: string; section: string }) =>
  `${date.slice(0, 4)}/${section}`

export const folderYear = (folder: string) => folder.slice(0, 4)
/**
 * Cuts after the year and the first slash, as a section can hold a slash itself:
 * "2025/Letters/Banking" gives "Letters/Banking".
 */
export const folderSection = (folder: string) => folder.slice(5)

/** Where a paper of a pack is filed. */
export const sectionOf = (kind: PaperKind, category: LetterCategory | '' = '') =>
  SECTIONS[kind] ?? (`Letters/${LETTER_SECTIONS[category || 'other']}` as FolderSection)

const SECTIONS: { [Kind in PaperKind]?: FolderSection } = {
  minutes: 'Minute book',
  circular: 'Minute book',
  extract: 'Certified copies',
  certificate: 'Share certificates',
  allotment: 'Share certificates',
  notice: 'Notices',
  proxy: 'Notices',
  consent: 'Notices',
  'official-notice': 'Notices',
  application: 'Applications',
  register: 'Registers',
  signed: 'Signed copies',
  upload: 'Other papers',
}
