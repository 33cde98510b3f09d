/*
 * Tests the contract library and an applicant's contracts panel against a fake service. Requests
 * are recorded in `asked`, and the answers come from `LIBRARY`, from `sent` or from a contract
 * built on the spot. The library test checks which requests are made; the panel tests set `sent`
 * and then check which words are on the page.
 */
import { fireEvent, render, screen, waitFor, within } from '@testing-library/react'
import { beforeEach, expect, test } from 'vitest'
import {
  type ApplicantContract,
  type ContractLibraryData,
  type ContractSummary,
  USUAL_LAYOUT,
} from '../../../model/hiring/contracts'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeFonts, fakeScreen, fakeService } from '../../core/testing'
import { ContractLibrary } from './contract-library'
import { ContractsPanel } from './contracts-panel'

/**
 * `part` is spread last, so whatever a test passes wins over the defaults: `template('nda', {
 * kind: 'nda' })` is an NDA, not a permanent contract.
 */
const template = (id: string, part: Partial<ContractSummary> = {}): ContractSummary => ({
  ...{ id, name: `Contract ${id}`, summary: '', kind: 'permanent', version: 1 },
  ...{ archived: false, seeded: false, jobs: [], ...part },
})

const company = {
  ...{
    name: 'Meghna',
    legalName: '',
    address: '',
    phone: '',
    email: '',
    website: '',
    logo: '',
    reg: '',
    tin: '',
  },
}
/**
 * One template for each case the library test needs: one of the company's own with a summary to
 * search, a seeded one in use, and a seeded one that is archived.
 */
const LIBRARY: ContractLibraryData = {
  templates: [
    template('a', { name: 'For the field', summary: 'Riders' }),
    template('nda', { kind: 'nda', seeded: true }),
    template('ip', { kind: 'ip', seeded: true, archived: true }),
  ],
  ...{ companyFields: [], clauses: [], signatories: [], suggestedSigners: [], seal: '', hasSeal: false },
  letterhead: { use: { header: 'design', footer: 'design' }, header: '', footer: '' },
  ...{ company, canEdit: true, canSign: true },
}

/**
 * Each entry is the function name followed by its arguments, as in `['hiring.contract.duplicate',
 * 'nda']`. The array is emptied in place before each test.
 */
const asked: [fn: string, ...args: unknown[]][] = []
/**
 * Read when the request comes in, so a test may assign it after `beforeEach` as long as it does so
 * before rendering.
 */
let sent: ApplicantContract[] = []
beforeEach(() => {
  fakeScreen()
  fakeFonts()
  asked.length = 0
  fakeService(({ fn, args }) => {
    asked.push([fn, ...args])
    if (fn === 'hiring.contracts') return { ok: true, data: LIBRARY }
    if (fn === 'hiring.contract.sent') return { ok: true, data: sent }
    // Requests other than the two lists get a whole contract whose id is the first argument. A
    // save passes an object there, which makes an odd id, but the test looks only at what was
    // requested.
    const { summary, ...rest } = template(String(args[0]))
    const doc = { type: 'doc', content: [] }
    return {
      ok: true,
      data: {
        ...rest,
        ...{ summary, doc, rev: 1, layout: USUAL_LAYOUT, signers: [], versions: [], updatedBy: '' },
      },
    }
  })
})

test('contracts are found by what they are for, and a new one begins as its kind’s starting contract', async () => {
  render(<ContractLibrary open onClose={() => {}} />)
  const list = await screen.findByRole('navigation', { name: 'Contracts' })
  const search = within(list).getByRole('searchbox')
  // "riders" is found in the summary "Riders" alone, so this covers both the search through
  // summaries and the ignoring of case. The row's own text doesn't contain the summary, and
  // `textContent` joins its parts without a space.
  fireEvent.change(search, { target: { value: 'riders' } })
  expect(
    within(list)
      .getAllByRole('listitem')
      .map(({ textContent }) => textContent),
  ).toEqual(['For the fieldPermanent employment · v1'])
  // Opens the menu from the keyboard and waits for the item, which appears only once the menu is
  // open.
  const begin = async (kind: RegExp) => {
    fireEvent.keyDown(screen.getByRole('button', { name: 'New contract' }), { key: 'Enter' })
    fireEvent.click(await screen.findByRole('menuitem', { name: kind }))
  }
  // The seeded NDA is in use, so beginning one copies it by its id.
  await begin(/NDA/)
  await waitFor(() => expect(asked).toContainEqual(['hiring.contract.duplicate', 'nda']))
  // its starting contract is archived
  await begin(/Rights in work/)
  // With the seeded contract archived there is nothing to copy, so an empty one is saved instead;
  // its blank `id` marks it as new.
  const blank = expect.objectContaining({ id: '', name: 'New rights in work', kind: 'ip' })
  await waitFor(() => expect(asked).toContainEqual(['hiring.contract.save', blank]))
})

/**
 * By default a contract that was sent and opened but not signed; `part` comes last and overrides.
 */
const contract = (part: Partial<ApplicantContract> = {}): ApplicantContract => ({
  ...{ id: 'c1', name: 'Offer letter', version: 2, status: 'viewed', sentBy: 'Nila Das', download: true },
  ...{ sentAt: '2026-12-01T04:00:00Z', viewedAt: '2026-12-02T04:00:00Z', acceptedAt: '', acceptedName: '' },
  ...{
    acceptedIp: '',
    hash: '',
    withdrawnBy: '',
    withdrawnAt: '',
    withdrawnReason: '',
    gaps: [],
    isPast: false,
    ...part,
  },
})

// `shows` and `hides` are looked for in the region's HTML, so labels in attributes count as well
// as visible text. The space in "PDF " matters: it rules out a button that begins with the word
// and still allows "PDFs are in their documents", which the same row expects.
test.each([
  {
    state: 'opened, not signed',
    contracts: [contract({ gaps: ['Notice period'] })],
    shows: [
      'Version 2 · sent by Nila Das',
      'Notice period is missing',
      'Not yet',
      'Draft PDF',
      'Send again',
      'Terms',
    ],
    hides: ['kept on record'],
  },
  {
    state: 'all signed',
    contracts: ['c1', 'c2'].map(id =>
      contract({
        id,
        status: 'accepted',
        acceptedAt: '2026-12-03T04:00:00Z',
        acceptedName: 'Sadia',
        download: false,
      }),
    ),
    shows: ['2 documents to sign', 'All 2 accepted and signed', 'PDFs are in their documents'],
    hides: ['Send again', 'PDF ', 'Contract options'],
  },
  {
    state: 'withdrawn after it was signed',
    contracts: [
      contract({
        status: 'withdrawn',
        withdrawnReason: 'Offer changed.',
        acceptedAt: '2026-12-03T04:00:00Z',
      }),
    ],
    shows: ['Withdrawn: Offer changed. The signed copy is kept on record.'],
    hides: ['Not yet', 'Send again', 'Contract options'],
  },
])('a contract that is $state', async ({ state, contracts, shows, hides }) => {
  // Set before rendering, because the fake service answers with whatever `sent` holds at that
  // moment. The state's name doubles as the application id, so no two rows ask about the same
  // application.
  sent = contracts
  render(
    <AppCtx value={{ go() {} } as unknown as AppContext}>
      <ContractsPanel application={state} job="j1" />
    </AppCtx>,
  )
  const { outerHTML } = await screen.findByRole('region', { name: 'Contracts' })
  for (const text of shows) expect(outerHTML).toContain(text)
  for (const text of hides) expect(outerHTML).not.toContain(text)
})
