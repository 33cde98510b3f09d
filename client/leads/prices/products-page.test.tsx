/*
 * Runs the products page against a fake service that holds one price list in memory. The mocked
 * app context and the stored settings are shared by the tests and reset before each, so a test
 * sets its role, permissions or replies first and then calls open. From there it works through
 * labels and buttons as a user would, and checks the screen, the stored settings or the requests
 * sent.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import type { PriceSettings, Product } from '../../../model/leads/products'
import { fakeScreen, fakeService } from '../../core/testing'
import { hasUnsavedChanges } from '../../ui/leave-guard'
import { TooltipProvider } from '../../ui/tooltip'
import { ProductsPage } from './products-page'

/**
 * One object that tests alter in place. The mock reads it when useApp is called, so the role must
 * be set before the page renders.
 */
const app = { role: 'owner', allows: (_page: string) => false }
vi.mock('../../core/app-context', () => ({ useApp: () => app }))

let stored: PriceSettings
let service: ReturnType<typeof fakeService>
beforeEach(() => {
  fakeScreen()
  app.role = 'owner'
  app.allows = () => false
  // Both variants share a name and a group, so labels such as Commission on Pro match two fields.
  const plan = (id: string, more: Partial<Product>) => ({
    ...{ id, name: 'Pro', price: 1500, billing: 'monthly', commission: 10, group: 'pro', ...more },
  })
  stored = {
    products: [plan('a', {}), plan('b', { billing: 'yearly', price: 15_000 })] as Product[],
    ...{ vatRate: 15, commissionMode: 'once', clawbackDays: 30, offDays: ['Fri'], rev: 4 },
  }
  // A save replaces what is stored, and other calls answer with the stored settings, whatever
  // their name. A test that needs scheme rates therefore sets its own reply.
  service = fakeService(({ fn, args }) => {
    if (fn === 'leads.settings.save') stored = args[0] as PriceSettings
    return { ok: true, data: stored }
  })
})

async function open() {
  render(
    <TooltipProvider>
      <ProductsPage />
      <Toaster />
    </TooltipProvider>,
  )
  // This text needs the loaded VAT rate, so finding it proves the settings have arrived, for
  // owners and members alike.
  await screen.findByText('Before 15% VAT')
}
const saves = () => service.sent.filter(({ fn }) => fn === 'leads.settings.save')

test('owners change the list: variants of a plan earn the same, and empty lines are left out', async () => {
  await open()
  const commission = screen.getAllByLabelText('Commission on Pro')
  await userEvent.clear(commission[0] as HTMLElement)
  await userEvent.type(commission[0] as HTMLElement, '7.5')
  await userEvent.click(screen.getByRole('button', { name: 'Add a product' }))
  // Two lines are added on purpose: one gets a price and later a name, the other stays empty and
  // must be missing from what is saved.
  await userEvent.click(screen.getByRole('button', { name: 'Add a product' }))
  const prices = screen.getAllByLabelText('Price of this product')
  // The minus sign and the grouping commas are expected to drop out, leaving 120000.5.
  await userEvent.type(prices[0] as HTMLElement, '-1,20,000.50')
  await userEvent.click(screen.getByRole('button', { name: 'Save' }))
  expect(await screen.findByText('Every product needs a name.')).toBeTruthy()
  // The refusal comes before any request is sent.
  expect(saves()).toEqual([])

  await userEvent.type(screen.getAllByLabelText('Name of this product')[0] as HTMLElement, 'Setup')
  await userEvent.click(screen.getByRole('button', { name: 'Save' }))
  await screen.findByText('Products and prices saved.')
  expect(stored.products.map(({ name, price, commission }) => [name, price, commission])).toEqual([
    ['Pro', 1500, 7.5],
    ['Pro', 15_000, 7.5],
    ['Setup', 120_000.5, null],
  ])
  // Settings that nobody touched must travel with the save unchanged.
  expect(stored).toMatchObject({ clawbackDays: 30, rev: 4 })
})

test('a share that a scheme doesn’t pay is told where it is typed', async () => {
  app.allows = page => page === 'incentives.scheme'
  const rates = [{ scheme: 's1', name: 'Sales commission', rates: { a: 10, b: 10 } }]
  // Set before open, because the page asks for the rates as it loads.
  service.reply = ({ fn }) => ({ ok: true, data: fn === 'inc.rates' ? rates : stored })
  await open()
  // Both plans have a commission of 10 and the scheme pays 10 on each, so there is nothing to tell
  // yet.
  expect(screen.queryByText(/Sellers earn by/)).toBeNull()
  await userEvent.click(screen.getByRole('button', { name: 'Add a product' }))
  await userEvent.type(screen.getAllByLabelText('Name of this product').at(-1) as HTMLElement, 'Jackets')
  // The new line has no id and so no rate: 0 against 3 brings up the note.
  await userEvent.type(screen.getByLabelText('Commission on Jackets'), '3')
  expect(screen.getByRole('note').textContent).toMatch(
    /^Sellers earn by “Sales commission”, which pays nothing on Jackets\./,
  )
})

test('what is typed back is no change, and Undo puts back the rest', async () => {
  await open()
  const friday = screen.getByRole('button', { name: 'Fri' })
  await userEvent.click(screen.getByRole('button', { name: 'Sat' }))
  expect(screen.getByText('Sunday to Thursday')).toBeTruthy()
  expect(hasUnsavedChanges()).toBe(true)
  await userEvent.click(friday)
  await userEvent.click(friday)
  // The list goes from Fri to Fri, Sat, then Sat, then Sat, Fri, and ends as Fri again, equal to
  // what is saved.
  await userEvent.click(screen.getByRole('button', { name: 'Sat' }))
  expect(screen.queryByText('Unsaved changes')).toBeNull()
  await userEvent.click(friday)
  await userEvent.click(screen.getByRole('button', { name: 'Undo' }))
  expect(friday.getAttribute('aria-pressed')).toBe('true')
  expect(hasUnsavedChanges()).toBe(false)
})

test('everybody else reads it', async () => {
  app.role = 'member'
  await open()
  // Checks the yearly suffix together with the price.
  expect(screen.getByText('৳15,000 a year')).toBeTruthy()
  expect(screen.queryByRole('button', { name: 'Add a product' })).toBeNull()
  expect(screen.getByRole('button', { name: 'Fri' })).toHaveProperty('disabled', true)
  expect(screen.getByLabelText('VAT added at checkout')).toHaveProperty('disabled', true)
})
