/*
 * Renders the summary bar with small made-up editing states and checks the one warning badge it
 * shows: none for a contract in order, the problem itself for one, and the gravest with a count
 * for several.
 */
import { render } from '@testing-library/react'
import type { ComponentProps } from 'react'
import { expect, test } from 'vitest'
import { ContractSummaryBar } from './contract-summary-bar'

const library = { canEdit: true, hasSeal: false }
/**
 * A state without problems: one signer with a signature, no gaps, no extra documents and no low
 * pay. Each case overrides just the fields it is about.
 */
const lawful = {
  ...{ contract: { templateId: 'a' }, doc: { name: 'For the field', version: 1, layout: {} } },
  ...{ terms: {}, extra: [], gaps: [], signers: [{ name: 'Nila Das', hasImage: true }] },
  preview: { lowPay: '' },
}

test.each([
  ['nothing where nothing is', {}, ''],
  ['what is to be filled in', { gaps: ['Notice period'] }, '1 field not filled'],
  [
    'too little pay first',
    { gaps: ['Notice period'], preview: { lowPay: 'The wage board asks for more.' } },
    'Pay under the legal minimum and 1 more',
  ],
])('the line over a job’s contract says what is wrong with it: %s', (_what, found, said) => {
  // The objects carry only what the bar reads while rendering, hence the cast through unknown.
  const props = {
    editor: { job: {} },
    editing: { ...lawful, ...found },
    library,
    readinessOf() {},
    onOpen() {},
  } as unknown as ComponentProps<typeof ContractSummaryBar>
  const { container } = render(<ContractSummaryBar {...props} />)
  // The badge's wrapper is the span that directly follows the paragraph. A missing one reads as
  // '', which the next check tells apart from an empty badge.
  expect(container.querySelector('p + span')?.textContent ?? '').toBe(said)
  expect(container.querySelectorAll('p + span')).toHaveLength(said ? 1 : 0)
})
