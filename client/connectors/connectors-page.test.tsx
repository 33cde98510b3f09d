import { cleanup, render, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { ConnectorsOverview } from '../../model/connectors/overview'
import type { ConnectorTarget, TargetSave } from '../../model/connectors/targets'
import { AppCtx } from '../core/app-context'
import { setToken } from '../core/identity'
import { fakeScreen, fakeService } from '../core/testing'
import { TooltipProvider } from '../ui/tooltip'
import { ConnectorsPage } from './connectors-page'

// it rolls its digits only where a browser lays them out
vi.mock('@number-flow/react', () => ({ default: ({ value }: { value: number }) => value }))

const user = userEvent.setup()
const button = (name: string | RegExp) => screen.getByRole('button', { name })
let session = 0
beforeEach(() => {
  cleanup()
  fakeScreen()
  setToken(`session ${++session}`)
})

const EMPTY: ConnectorsOverview = {
  ...{ modules: ['people'], webhooks: [], chats: [], kinds: [{ id: 'review', label: 'Review' }] },
  events: [{ id: 'person.invited', label: 'Someone is invited', module: 'people' }],
  inbound: {
    ...{
      set: false,
      end: '',
      by: '',
      createdAt: '',
      endsAt: '',
      uses: 0,
      lastAt: '',
      lastHook: '',
      lastOk: true,
    },
    ...{ lastError: '', url: 'https://vexokx.test/in/hooks/', workspace: '1', hooks: [] },
  },
}

function open(role: 'owner' | 'admin', params: Record<string, string> = {}) {
  let overview = EMPTY
  const service = fakeService(({ fn, args: [given] }) => {
    if (fn === 'ai.overview') return { ok: false, code: 'error', error: 'Not now' }
    if (fn === 'connectors.inbound.rotate') {
      overview = { ...overview, inbound: { ...overview.inbound, set: true, end: 'wxyz' } }
      return { ok: true, data: { key: 'vkx_in_1.wxyz', overview } }
    }
    if (fn !== 'connectors.target.save') return { ok: true, data: overview }
    const { url, ...target } = given as TargetSave
    const saved = { ...target, id: 't1', urlHint: `${new URL(url ?? '').host}/…`, state: 'new' }
    overview = { ...overview, webhooks: [saved as ConnectorTarget] }
    return { ok: true, data: { ...overview, saved: 't1', secret: 'hush-hush' } }
  })
  const app = { user: { role }, allows: () => false, go: vi.fn() }
  render(
    <AppCtx value={app as never}>
      <TooltipProvider>
        <ConnectorsPage page="settings.connectors" params={params} />
      </TooltipProvider>
    </AppCtx>,
  )
  return service
}

test('a new webhook tells its secret once, and stays in its sheet until that closes', async () => {
  const service = open('owner')
  await user.click(await screen.findByRole('button', { name: /^Webhooks/ }))
  const connect = button('Connect') as HTMLButtonElement
  await user.click(screen.getByText('Someone is invited'))
  await user.type(screen.getByLabelText('Address (URL)'), ' https://a.b ')
  expect(connect.disabled).toBe(true)
  await user.clear(screen.getByLabelText('Address (URL)'))
  await user.type(screen.getByLabelText('Address (URL)'), 'https://hooks.zapier.com/hooks/catch/1/')
  await user.click(connect)

  expect(await screen.findByDisplayValue('hush-hush')).toBeTruthy()
  expect(screen.queryByText('Set it up')).toBeNull()
  expect(service.sent.find(({ fn }) => fn === 'connectors.target.save')?.args).toEqual([
    {
      ...{ kind: 'webhook', name: '', url: 'https://hooks.zapier.com/hooks/catch/1/' },
      ...{ events: ['person.invited'], enabled: true },
    },
  ])
  await user.click(button('Close'))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // it belongs to the card of its tool from now on
  expect(within(button(/^Zapier/)).getByText('Connected · nothing sent yet')).toBeTruthy()
  await user.click(button(/^Zapier/))
  expect(await screen.findByText('hooks.zapier.com/…')).toBeTruthy()
  expect(screen.queryByDisplayValue('hush-hush')).toBeNull()
})

test('a key for tools is shown while its sheet is open, and a newer one is asked about', async () => {
  open('owner')
  await user.click(await screen.findByRole('button', { name: /^Incoming webhook/ }))
  await user.click(button('Make a key'))
  expect(await screen.findAllByDisplayValue('vkx_in_1.wxyz')).toHaveLength(2)
  expect(screen.getByText(/X-VexoKX-Secret: vkx_in_1.wxyz/)).toBeTruthy()
  const confirm = vi.spyOn(window, 'confirm').mockReturnValue(false)
  await user.click(button('New key'))
  expect(confirm).toHaveBeenCalledOnce()
  await user.click(button('Close'))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  await user.click(button(/^Incoming webhook/))
  expect(await screen.findByText(/X-VexoKX-Secret: YOUR_KEY/)).toBeTruthy()
})

test('a search keeps what it finds, and leads back from nothing', async () => {
  open('owner')
  await screen.findByRole('button', { name: /^Zapier/ })
  // of a part that the company doesn't use
  expect(screen.queryByRole('button', { name: /^Meta Ads/ })).toBeNull()
  const box = screen.getByRole('searchbox', { name: 'Search connectors' })
  await user.type(box, ' zap ')
  expect(screen.queryByRole('button', { name: /^Slack/ })).toBeNull()
  expect(button(/^Incoming webhook/)).toBeTruthy()
  await user.type(box, 'x')
  await user.click(button('Show all connectors'))
  expect(button(/^Slack/)).toBeTruthy()
})

test('whoever isn’t an owner asks for none of it', async () => {
  const service = open('admin', { open: 'csv' })
  await screen.findByRole('searchbox')
  expect(service.sent.map(({ fn }) => fn)).toEqual(['ai.overview'])
})
