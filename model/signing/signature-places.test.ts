/*
 * Checks what `planSignatures` makes of one paper for two signers when the filer has a signature,
 * has none, or leaves the other to sign in ink.
 */
import { expect, test } from 'vitest'
import type { Paper } from '../papers/paper'
import { planSignatures } from './plan-signatures'
import { initialsPlace, signaturePlace, signersOn, signingDayPlace } from './signature-places'

const PNG = 'data:image/png;base64,AAAA'
/**
 * Nila has two picture places but counts once as a signer.
 */
const paper = {
  title: 'Resolution',
  blocks: [
    { kind: 'text', runs: [initialsPlace('nila', 'ND'), signingDayPlace('nila'), signingDayPlace('rafi')] },
    { kind: 'group', blocks: [signaturePlace('nila'), signaturePlace('rafi'), signaturePlace('nila')] },
  ],
} as unknown as Paper

/**
 * Five words with markup in them, to show that a name is cut to three and escaped.
 */
const filer = { id: 'nila', signature: PNG, today: '2025-01-05', asks: true, nameOf: () => 'A <b> C D E' }
/**
 * Finds only places drawn as SVG; the filer's PNG doesn't match.
 */
const drawings = (shown: Paper) =>
  [...JSON.stringify(shown).matchAll(/svg\+xml;base64,([^"]+)/g)].map(([, code = '']) => atob(code))

test('whoever files a paper signs it at once, and the others are asked', () => {
  const { shown, page, signers, isSigned } = planSignatures(paper, filer)
  expect({ signers, isSigned, open: signersOn(page) }).toEqual({
    signers: ['rafi'],
    isSigned: true,
    open: ['rafi'],
  })
  expect(JSON.stringify(shown)).toContain('"ND"')
  expect(JSON.stringify(shown)).toContain('Signed in VexoKX on 5 January 2025')
  expect(JSON.stringify(shown)).toContain('Date of signing')
  // Just one drawing, Rafi's: Nila's places were filled first, so the second filling no longer
  // finds them.
  expect(drawings(shown)).toEqual([expect.stringContaining('>Awaiting A &lt;b&gt; C<')])
})

test('without a signature of their own the place stays open', () => {
  const { page, lacksSignature } = planSignatures(paper, { ...filer, signature: '' })
  expect({ lacksSignature, open: signersOn(page) }).toEqual({ lacksSignature: true, open: ['nila', 'rafi'] })
})

test('places to sign in ink are blank', () => {
  const { shown, signers } = planSignatures(paper, { ...filer, asks: false })
  expect(signers).toEqual([])
  // Blank places are still drawn, as an SVG without text.
  expect(drawings(shown).join()).not.toContain('Awaiting')
})
