/** Where papers lie within their year. */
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

/** "2025/Letters/Banking" */
export const folderYear = (folder: string) => folder.slice(0, 4)
export const folderSection = (folder: string) => folder.slice(5)
