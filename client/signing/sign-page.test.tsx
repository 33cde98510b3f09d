import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { ListedSignRequest, SignRequest } from '../../model/signing/signing'
import { clearReadCache } from '../core/read-cache'
import { fakeFonts, fakeScreen, fakeService } from '../core/testing'
import { TooltipProvider } from '../ui/tooltip'
import { SignPage } from './sign-page'
import { whoSigns } from './sign-request-row'

vi.mock('../ui/backdrop/dither-halo', () => ({ DitherHalo: () => null }))
vi.mock('../core/app-context', () => ({
  useApp: () => ({ user: { id: 'rafi' }, go: vi.fn(), back: vi.fn() }),
}))
beforeEach(() => {
  fakeScreen()
  fakeFonts()
  clearReadCache()
})

const signer = (personId: string, name: string): SignRequest['signers'][number] => ({
  personId,
  name,
  title: '',
  status: 'waiting',
  decidedAt: '',
  reason: '',
})

const lease: SignRequest = {
  id: 'lease',
  title: 'Lease',
  ref: '',
  status: 'waiting',
  by: 'Farhana Akter',
  mine: false,
  at: '2026-12-01T20:00:00.000Z',
  myStatus: 'waiting',
  hasSignature: true,
  signers: [signer('rafi', 'Rafi Islam'), signer('nila', 'Nila Das')],
  inInk: [],
  notice: '',
  paper: {
    title: 'Lease',
    margins: { left: 60, right: 60, top: 60, bottom: 60 },
    look: { family: 'sans', size: 10, weight: 400, ink: '#000000', lead: 1.5 },
    blocks: [],
  },
}

function open(request: Partial<SignRequest>) {
  const answers: Record<string, unknown> = {
    'sign.get': { ...lease, ...request },
    'sign.mine.get': { image: '', name: 'Rafi Islam', title: '' },
  }
  const service = fakeService(({ fn }) =>
    fn in answers ? { ok: true, data: answers[fn] } : { ok: false, code: 'error', error: 'Not now.' },
  )
  render(
    <TooltipProvider>
      <SignPage page="sign" params={{ id: 'lease' }} />
    </TooltipProvider>,
  )
  return service
}

const buttons = async () => {
  await screen.findByRole('heading', { name: 'Lease' })
  const names = screen.getAllByRole('button').map(({ textContent }) => textContent)
  return names.filter(name => name !== 'Signatures')
}

test.each<[string, Partial<SignRequest>, string[]]>([
  ['somebody who is asked', {}, ['Sign', 'Decline']],
  ['who asked', { myStatus: '', mine: true }, ['Withdraw this request']],
  ['who asked, of a declined paper', { myStatus: '', status: 'declined' }, ['Withdraw this request']],
  ['who asked and signs as well', { myStatus: 'signed', mine: true }, []],
  ['they, once another declined', { status: 'declined' }, []],
  ['everybody, once it is filed', { myStatus: 'signed', status: 'done' }, ['Open the signed copy']],
])('what %s can do', async (_, request, expected) => {
  open(request)
  expect(await buttons()).toEqual(expected)
})

test('without a signature there is nothing to sign with yet, but it can be declined', async () => {
  open({ hasSignature: false })
  expect(await screen.findByRole('button', { name: 'Draw it' })).toBeTruthy()
  expect(screen.queryByRole('button', { name: 'Sign' })).toBeNull()
  expect(screen.getByRole('button', { name: 'Decline' })).toBeTruthy()
})

test('declining needs a reason, which a refusal keeps', async () => {
  const user = userEvent.setup()
  const service = open({})
  await user.click(await screen.findByRole('button', { name: 'Decline' }))
  await user.keyboard('  ')
  expect(screen.getByRole('button', { name: 'Decline' })).toHaveProperty('disabled', true)
  await user.keyboard('Wrong date ')
  await user.click(screen.getByRole('button', { name: 'Decline' }))
  expect(service.sent.find(({ fn }) => fn === 'sign.decide')?.args).toEqual([
    'lease',
    'decline',
    'Wrong date',
  ])
  await vi.waitFor(() =>
    expect(screen.getByRole('button', { name: 'Decline' })).toHaveProperty('disabled', false),
  )
  expect(screen.getByRole('textbox')).toHaveProperty('value', '  Wrong date ')
})

test.each<[string, Partial<ListedSignRequest>]>([
  ['Asked by Farhana Akter', {}],
  ['Waiting for Rafi Islam, Nila Das', { mine: true }],
  ['1 signer', { mine: true, status: 'done', signers: [{ name: 'Nila Das', status: 'signed' }] }],
])('a row says %s', (expected, request) => {
  expect(whoSigns({ ...lease, ...request })).toBe(expected)
})
