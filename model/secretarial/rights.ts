/**
 * Two access rules, one to keep the book and one to read it, over one shared base.
 */
const book = { area: 'cosec', role: 'member', module: 'compliance' } as const

export const KEEPS_BOOK = {
  ...book,
  permission: 'secretarial',
  changes: 'Ask an owner for “Company secretarial” in Roles and access.',
} as const

/** Others look up its papers. */
export const READS_BOOK = { ...book, permission: ['secretarial', 'records'] } as const
