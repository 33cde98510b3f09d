/*
 * Renders FilingsDue with no filings and no books_due, and checks that the sentence shown depends
 * on tracks_filings alone.
 */
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { OverviewFigures } from '../../../model/money/overview'
import { type AppContext, AppCtx } from '../../core/app-context'
import { FilingsDue } from './filings-due'

test.each([
  [true, 'Nothing due in the next six weeks.'],
  [false, 'No filings tracked yet, so none show here. Set up Compliance'],
])('says that nothing is due only where filings are tracked: %s', (tracks_filings, said) => {
  // Both lists are empty, so no group is drawn and the card falls back to its one-sentence
  // message.
  const figures = { filings: [], books_due: [], today: '2027-03-01', tracks_filings }
  render(
    <AppCtx value={{ allows: () => true } as unknown as AppContext}>
      <FilingsDue figures={figures as unknown as OverviewFigures} />
    </AppCtx>,
  )
  // The second sentence is split between plain text and a link, so the whole text of the paragraph
  // is compared.
  expect(
    screen.getByText((_, element) => element?.tagName === 'P' && element.textContent === said),
  ).toBeTruthy()
})
