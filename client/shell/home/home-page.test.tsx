/*
 * Checks the order of Home from top to bottom: news, the offer of the year, then other parts. The
 * app context, sign-in and the offer are replaced by small fakes, so only the page's own
 * arrangement is tested.
 */
import { render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { registerModules } from '../../core/registered-modules'
import { fakeScreen } from '../../core/testing'

const me = { name: 'Rafi Islam', role: 'member' }
vi.mock('../../core/app-context', () => ({ useApp: () => ({ user: me, go: vi.fn(), allows: () => false }) }))
vi.mock('../../core/auth', () => ({ useAuth: () => ({ boot: { me } }) }))
vi.mock('../year/year-offer', () => ({ YearOffer: () => <p>Your year</p> }))

test('news stands above the offer to look back on the year, and everything else below', async () => {
  // Wraps a text as a load function: a promise of a component, the shape in which modules bring
  // their parts.
  fakeScreen()
  const words = (text: string) => async () => () => <p>{text}</p>
  registerModules([
    {
      name: 'notices',
      pages: {},
      home: [
        { at: 2, load: words('Your work') },
        { at: 1, isNews: true, load: words('Office closed') },
      ],
    },
  ])
  // Imported only now, because the page builds its parts as it loads and would miss modules
  // registered later.
  const { HomePage } = await import('./home-page')
  const { container } = render(<HomePage />)
  await screen.findByText('Office closed')
  await screen.findByText('Your work')
  const shown = [...container.querySelectorAll('p')].map(({ textContent }) => textContent)
  expect(shown).toEqual(['Office closed', 'Your year', 'Your work'])
})
