import type { LetterAudience, LetterLibrary, LetterTemplate } from '../../model/letters/letter'
import { NEW_TEMPLATE } from '../../model/letters/template-draft'

const template = (name: string, more: Partial<LetterTemplate> = {}): LetterTemplate => ({
  ...NEW_TEMPLATE,
  key: name,
  name,
  descr: '',
  grp: 'certificates',
  builtin: true,
  version: 0,
  updatedBy: '',
  updatedAt: '',
  ...more,
})

/** What a company's letters are made from, for tests. */
export const library: LetterLibrary = {
  templates: [
    template('Travel NOC', { descr: 'For an Embassy' }),
    template('Termination', { grp: 'leaving', canIssue: false }),
    template('Old letter', { grp: 'leaving', hidden: true }),
  ],
  groups: [
    { id: 'certificates', label: 'Certificates' },
    { id: 'leaving', label: 'Leaving' },
  ],
  fields: [],
  refExample: 'P/NOC/2026/…',
  refStyle: { pattern: '{SEQ}', co: '', digits: 3 },
  verify: false,
  seal: '',
  sealFrom: '',
  canEdit: true,
  canSeal: true,
  canPrivate: { salary: true, passport: true },
}

const company = { name: 'Padma', legalName: '', address: '', phone: '', email: '', website: '' }
export const audience: LetterAudience = {
  people: [],
  signatories: [],
  signer: { name: 'Ayesha' },
  company: { ...company, logo: 'data:image/png;base64,AAAA', reg: '', tin: '' },
  letterhead: { use: { header: 'design', footer: 'design' }, header: '', footer: '' },
  canBrand: true,
  canSign: true,
  teams: [],
}
