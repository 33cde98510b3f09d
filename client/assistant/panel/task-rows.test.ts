/*
 * Pins down when an @ opens the search and which rows it offers. The rows helper fills in a page
 * with a document, two tasks and two people, so a case names just what differs.
 */
import { expect, test } from 'vitest'
import type { MyWorkTask } from '../../../model/projects/my-work'
import { atQuery } from './at-query'
import { taskRows } from './task-rows'

// An @ counts at the start or after white space, not inside a mail address. A blank after the word
// ends the search, and 40 letters are the longest it may have.
test.each([
  ['@', ''],
  ['See @le', 'le'],
  ['One\n@le', 'le'],
  ['mail rafi@padma', undefined],
  ['See @le ', undefined],
  [`@${'a'.repeat(40)}`, 'a'.repeat(40)],
  [`@${'a'.repeat(41)}`, undefined],
])('%j asks for %j', (draft, query) => expect(atQuery(draft)).toBe(query))

test.each([
  ['', ['This document', 'OFF-7 · Sign the lease', 'Renew the licence']],
  ['thi', ['This document']],
  ['doc', ['This document', 'Lease of the store']],
  ['lea', ['OFF-7 · Sign the lease', 'Lease of the store']],
  ['r', ['Renew the licence']],
  ['ru', ['Ruth Das', 'Lease of the store']],
])('“@%s” offers what fits, the record on the page first', (query, labels) => {
  // taskRows takes documents as already found and doesn't filter them, which is why “ru” offers
  // the lease too.
  const documents = query.length > 1 && query !== 'thi' ? [lease] : []
  expect(rows({ query, documents }).map(({ label }) => label)).toEqual(labels)
})

test('a row is late from the day after its own, and says the time where it has one', () => {
  // Row 0 is the document on the page, so the task comes at 1.
  const on = (today: string) => rows({ today })[1]
  expect(on('2026-12-25')).toMatchObject({ sub: 'Item · due 25 Dec', late: false })
  expect(on('2026-12-26')).toMatchObject({ late: true })
  // A time takes the place of the due day. 04:00 UTC has to read 10:00, so the test presumes a
  // zone six hours ahead.
  const talk = { ...item, source: 'hiring' as const, when: '2026-12-25T04:00:00Z' }
  expect(rows({ work: [talk] })[1]?.sub).toMatch(/^Hiring · 10:00/)
})

const item: MyWorkTask = {
  ...{ source: 'projects', id: 'i1', key: 'OFF-7', title: 'Sign the lease', due: '2026-12-25' },
  ...{ when: '', status: 'To do', page: 'projects.issue', params: {} },
}
const lease = { id: 'd2', title: 'Lease of the store', typeLabel: 'Contract' }

/**
 * The person with an empty pid must stay out: “ru” fits both names but offers one.
 */
const rows = (asked: Partial<Parameters<typeof taskRows>[0]>) =>
  taskRows({
    query: '',
    page: { page: 'documents.hub', label: 'Documents', params: { id: 'd1' } },
    today: '2026-12-24',
    work: [item, { ...item, source: 'compliance', id: 't1', key: undefined, title: 'Renew the licence' }],
    team: [
      { pid: 'p1', name: 'Ruth Das', title: 'Tailor', email: '' },
      { pid: '', name: 'Ruth without a record', title: '', email: '' },
    ],
    documents: [],
    ...asked,
  })
