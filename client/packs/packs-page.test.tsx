import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import type { Role } from '../../model/access'
import type { IndustryPack } from '../../model/packs/pack'
import { type AppContext, AppCtx } from '../core/app-context'
import { AuthContext, type AuthSession } from '../core/auth'
import { clearReadCache } from '../core/read-cache'
import { fakeScreen, fakeService } from '../core/testing'
import { TooltipProvider } from '../ui/tooltip'
import { PacksPage } from './packs-page'

const pack = (id: string, segments: string[]): IndustryPack => ({
  ...{ id, name: id, blurb: `For each ${id}`, segments, group: 'Trades', icon: 'none such' },
  counts: { obligations: 2, stages: 0, journey: 3 },
})
const PACKS = [pack('Pharmacy', ['drug store']), pack('Factory', ['garments'])]

function open(role: Role, chosen: string[]) {
  fakeScreen()
  clearReadCache()
  const service = fakeService(({ fn, args }) => {
    if (fn === 'packs.list') return { ok: true, data: { packs: PACKS, chosen } }
    if (fn === 'packs.get')
      return { ok: true, data: { ...PACKS.find(({ id }) => id === args[0]), obligations: [] } }
    chosen.push(String(args[0]))
    return { ok: true, data: { compliance: { added: 0, switchedOn: 0 }, sales: false } }
  })
  const boot = { me: { role, rules: { areas: {}, deny: [] }, perms: [] }, company: { plan: { modules: [] } } }
  render(
    <AuthContext value={{ boot } as unknown as AuthSession}>
      <AppCtx value={{ allows: () => true, route: { page: 'packs', params: {} } } as unknown as AppContext}>
        <TooltipProvider>
          <PacksPage />
        </TooltipProvider>
      </AppCtx>
    </AuthContext>,
  )
  return service
}

test('a pack is found by the businesses that it fits, and shows as added once it is', async () => {
  const service = open('owner', [])
  await userEvent.type(await screen.findByLabelText('Search industries'), 'GARMENT')
  expect(screen.queryByRole('button', { name: /^Pharmacy/ })).toBeNull()
  await userEvent.click(screen.getByRole('button', { name: /^Factory/ }))
  await userEvent.click(await screen.findByRole('button', { name: 'Add to my company' }))
  await screen.findByRole('button', { name: "Add what's missing" })
  expect(service.sent.find(({ fn }) => fn === 'packs.apply')?.args).toEqual(['Factory', {}])
})

test('who is neither owner nor People admin looks at an added pack, and changes nothing', async () => {
  open('manager', ['Pharmacy'])
  await userEvent.click(await screen.findByRole('button', { name: /^Pharmacy.*\(added\)/ }))
  await screen.findByText('Ask an owner to add this pack.')
  expect(screen.getByRole('button', { name: 'Review in Compliance' })).toBeTruthy()
  expect(screen.queryByRole('button', { name: 'Remove' })).toBeNull()
})
