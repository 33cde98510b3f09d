import dns from 'node:dns'
import { afterEach, expect, test, vi } from 'vitest'
import { Declined } from './ask-service'
import { addressFault, postOut } from './post-out'
import { startReceiver } from './testing'

const network = vi.hoisted(() => ({ isOpen: false }))
vi.mock('./public-address', async original => {
  const real = await original<typeof import('./public-address')>()
  const { lookUpPublic } = await import('./testing')
  const lookUp: typeof lookUpPublic = (...args) =>
    network.isOpen ? lookUpPublic(...args) : real.lookUpPublic(...args)
  return { ...real, lookUpPublic: lookUp }
})

afterEach(() => {
  network.isOpen = false
  vi.restoreAllMocks()
})

test('an address inside a network, or without https, can’t be used', () => {
  const inside = ['127.0.0.1', '10.1.2.3', '169.254.169.254', '100.64.0.1', '0x7f.1', '2130706433', '[::1]']
  const alsoInside = [
    '[fd00::1]',
    '[::ffff:192.168.0.1]',
    '[64:ff9b::a00:1]',
    'localhost',
    'localhost.',
    'intranet',
    'my.localhost',
  ]
  for (const host of [...inside, ...alsoInside])
    expect([host, addressFault(`https://${host}/hook`)]).toEqual([
      host,
      expect.stringContaining('private network'),
    ])
  for (const address of [
    'http://example.com/',
    'file:///etc/passwd',
    'example.com',
    'https://me:you@example.com/',
  ])
    expect([address, addressFault(address)]).not.toEqual([address, ''])
  for (const address of [
    'https://hooks.example.com/a?b=c',
    'https://8.8.8.8/',
    'https://[2606:4700::1]:8443/x',
  ])
    expect(addressFault(address)).toBe('')
})

test('a name that leads inside is refused when it is looked up, also where only one of its addresses does', async () => {
  const leadsTo = (...addresses: string[]) =>
    vi.spyOn(dns, 'lookup').mockImplementation(((
      _name: string,
      _options: object,
      done: (...found: unknown[]) => void,
    ) =>
      done(
        null,
        addresses.map(address => ({ address, family: address.includes(':') ? 6 : 4 })),
      )) as never)
  for (const addresses of [['127.0.0.1'], ['93.184.215.14', '10.0.0.7'], ['::1']]) {
    leadsTo(...addresses)
    const sent = postOut('https://hooks.example.com/', { body: 'x' })
    await expect(sent).rejects.toThrow(new Declined('The address points inside a private network.'))
  }
})

test('it posts once, follows nobody elsewhere, and reads no more than it needs', async () => {
  network.isOpen = true
  const receiver = await startReceiver(({ path }) =>
    path === '/long' ? { status: 500, text: 'x'.repeat(1_000_000) } : { status: 302 },
  )
  const moved = await postOut(`${receiver.url}/moved`, { body: 'Rahim রহিম', headers: { 'x-sign': 'a' } })
  expect(moved.status).toBe(302)
  expect(receiver.received).toHaveLength(1)
  expect(receiver.received[0]).toMatchObject({ path: '/moved', headers: { 'x-sign': 'a' } })
  expect(`${receiver.received[0]?.body}`).toBe('Rahim রহিম')
  const { status, text } = await postOut(`${receiver.url}/long`, { body: '' })
  expect([status, text.length]).toEqual([500, 4_000])
  receiver.close()
  await expect(postOut(receiver.url, { body: '' })).rejects.toThrow(
    new Declined('Nobody answers at the address.'),
  )
})
