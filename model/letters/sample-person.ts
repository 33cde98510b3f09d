import type { LetterPerson } from './letter'

/** Whom a letterhead is shown with while the company has nobody to write to. */
export const SAMPLE_PERSON: LetterPerson = {
  id: 'x',
  pid: 'P-0001',
  name: 'Nusrat Jahan',
  title: 'Senior Executive',
  team: 'Operations',
  fn: 'Operations',
  start: '2025-01-05',
  probationEnd: '',
  type: 'Permanent',
  gender: 'Female',
}
