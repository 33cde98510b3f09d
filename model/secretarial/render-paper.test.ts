/*
 * Tests renderPaper for letters and sign blocks by looking at the text and areas of the paper it
 * returns. draw supplies a small paper with a seal, and each test changes its layout or options.
 * The sign tests compare the places found on the paper with what signersOf says for the same
 * block.
 */
import { expect, test } from 'vitest'
import { signersOn } from '../signing/signature-places'
import type { PaperLayout, SignBlock } from './event-paper'
import { renderPaper } from './render-paper'
import { signersOf } from './sign-blocks'
import { testView } from './testing'

/**
 * Two kinds of signer: one with an account, so a pid, and one without, who gets no place to sign
 * on screen.
 */
const AYESHA = { pid: 'p-ayesha', name: 'Md. Ayesha K. Rahman', title: 'Chairman' }
const KARIM = { pid: '', name: 'Karim', title: 'Director' }

/**
 * more is spread last, so a test can override the seal or add a body or letterhead choice.
 */
const draw = (layout: PaperLayout, more?: Partial<Parameters<typeof renderPaper>[0]>) =>
  renderPaper({
    paper: { key: 'x', kind: 'letter', title: 'Paper', on: true, why: '', text: '**One**\n\nTwo', layout },
    view: testView({ seal: SEAL }),
    ref: 'SSL/1',
    date: '2026-12-24',
    seal: true,
    ...more,
  })

const SEAL = 'data:image/png;base64,AAAA'

/** All texts of a paper, in their order. */
const textsOf = (part: unknown): string =>
  [...JSON.stringify(part).matchAll(/"text":"(.*?)"/g)].map(([, text]) => text).join('')

test('a letter has its parts in order, and its seal only where it was asked for', () => {
  // The blank second addressee must leave no trace, and the escaped asterisks must come out as
  // plain ones.
  const layout: PaperLayout = {
    to: ['The Manager\nCity \\*Bank\\*', ''],
    subject: 'Account',
    salutation: 'Dear Sir,',
    enclosures: ['Form'],
    sign: { kind: 'letter', ...AYESHA },
  }
  const { blocks } = draw(layout)
  expect(textsOf(blocks)).toBe(
    'Ref: SSL/1\\nDate: 24 December 2026The Manager\\nCity *Bank*Subject: AccountDear Sir,OneTwoYours faithfully,Md. Ayesha K. Rahman\\nChairman\\nShapla Software LimitedEnclosuresForm',
  )
  expect(JSON.stringify(blocks)).toContain(SEAL)
  expect(JSON.stringify(draw(layout, { seal: false }))).not.toContain(SEAL)

  // Wording changed by hand replaces the paper's text, while salutation and closing still come
  // from the layout.
  const body = {
    type: 'doc' as const,
    content: [{ type: 'paragraph', content: [{ type: 'text', text: 'Mine' }] }],
  }
  expect(textsOf(draw(layout, { body }))).toContain('Dear Sir,MineYours')
  expect(draw(layout, { letterhead: false }).areas).toEqual([])
})

const SIGN_BLOCKS: SignBlock[] = [
  { kind: 'order', ...AYESHA },
  { kind: 'chair', ...AYESHA },
  { kind: 'person', ...AYESHA },
  { kind: 'certify', people: [KARIM, AYESHA] },
  { kind: 'directors', people: [KARIM, AYESHA] },
]

test.each(SIGN_BLOCKS)(
  'whoever is to sign here has a place on the paper, at the end of its text: $kind',
  sign => {
    const paper = draw({ sign })
    // An empty pid turns into an empty list, which flatMap drops; for KARIM and AYESHA together,
    // AYESHA's pid remains.
    expect(signersOn(paper)).toEqual(signersOf(sign).flatMap(({ pid }) => pid || []))
    expect(paper.blocks.at(-1)).toMatchObject({ kind: 'group', isClosing: true })
  },
)

test.each([
  [{ kind: 'chair', ...AYESHA }, "Chairman's initials", 'A.K.R.'],
  [{ kind: 'order', ...AYESHA }, "Chair's initials", undefined],
] as const)('every page has room for initials: %j', (sign, label, initials) => {
  // Without the letterhead, the areas left are those for initials, so their whole text is the
  // label.
  const areas = draw({ sign, initials: true }, { letterhead: false }).areas
  expect(textsOf(areas)).toBe(label)
  expect(/"initials":"(.*?)"/.exec(JSON.stringify(areas))?.[1]).toBe(initials)
})
