/*
 * Checks the rules that contracts keep on the way from a text to a printed paper: which merge
 * fields count, which gaps are reported, what a job's terms keep when its contract changes, and
 * what is laid out around the text. Each test builds its own input and calls the functions
 * directly, so the tests need no order among themselves. Only the one about a job's terms works in
 * steps, where each result feeds the next call.
 */
import { expect, test } from 'vitest'
import { mergeFieldsIn } from '../rich/merge-fields'
import { textToRichDoc } from '../rich/rich-doc-text'
import { sortMissing } from './contract-fields'
import { kindBeside } from './contract-kinds'
import { contractBody, contractPaper } from './contract-paper'
import { USUAL_LAYOUT } from './contracts'
import { chooseContract, monthlyPay, withExtra, withTerms } from './job-contract'
import { labourActGaps } from './labour-act-gaps'

test('a field has a group, a full stop and a name; anything else in braces is text', () => {
  // Spaces inside the braces are allowed, but a hyphen or underscore in the name, a missing group
  // or single braces leave the words as plain text.
  const text =
    '{{ job.title }} {{candidate.legalName}} {{job.pay-scale}} {{job.pay_scale}} {{title}} {job.grade}'
  expect([...mergeFieldsIn(textToRichDoc(text))]).toEqual(['job.title', 'candidate.legalName'])
})

test('a letter of appointment states what the law asks for, an agreement needn’t', () => {
  const plain = textToRichDoc('The Labour Act applies.')
  // Nine items are looked for; the sentence names the Labour Act, which meets one, so eight
  // remain.
  expect(labourActGaps(plain, 'appointment').labour).toHaveLength(8)
  const onProbation = textToRichDoc('The Labour Act applies, also on probation.')
  // The class of employment can be stated by a plain word such as "probation", without its merge
  // field.
  expect(labourActGaps(onProbation, 'appointment').labour).not.toContain('Class of employment')
  expect(labourActGaps(plain, 'nda').labour).toEqual([])
})

test('a name that says its kind needs no label for it', () => {
  expect(kindBeside({ name: 'confidentiality for sales', kind: 'nda' })).toBe('')
  expect(kindBeside({ name: 'For sales', kind: 'nda' })).toBe('Confidentiality (NDA)')
})

test('what joining fills and what may stay empty is no gap, but a contract that ends needs its last day', () => {
  const missing = ['Legal name', 'Start date', 'End date', 'Working hours']
  // For a permanent contract, the start and end dates land in neither list, so nobody is asked for
  // them.
  expect(sortMissing(missing, 'permanent')).toEqual({ fromJoining: ['Legal name'], gaps: ['Working hours'] })
  expect(sortMissing(missing, 'fixed-term').gaps).toEqual(['End date', 'Working hours'])
})

test('another contract keeps the terms of the job, and what is emptied is absent', () => {
  const job = { location: 'Dhaka', settings: {} }
  const first = chooseContract(job, { id: 'a', kind: 'probation' })
  expect(first).toEqual({ templateId: 'a', terms: { location: 'Dhaka', probationMonths: 6 } })
  // 'a' drops out of the extras because it is the contract itself. The empty location is removed,
  // while a medical allowance of 0 stays, as zero is a value that somebody set.
  const paid = withTerms(withExtra(first, ['b', 'a', 'c']), { basic: 25_000, location: '', medical: 0 })
  expect(paid).toEqual({
    templateId: 'a',
    terms: { probationMonths: 6, basic: 25_000, medical: 0 },
    extra: ['b', 'c'],
  })
  expect(monthlyPay(paid.terms)).toBe(25_000)
  const next = chooseContract({ ...job, settings: { contract: paid } }, { id: 'b', kind: 'permanent' })
  // 'b' was an extra and is now the contract, so only 'c' remains beside it. The six months of
  // probation stay too, because existing terms win over those that a kind begins with.
  expect(next).toEqual({ ...paid, templateId: 'b', extra: ['c'] })
})

test('pictures and quotes of a contract print, and what others typed stays text', () => {
  const source = 'data:image/png;base64,iVBORw0KGgo='
  const { blocks } = contractBody(
    {
      type: 'doc',
      content: [
        { type: 'image', attrs: { src: source } },
        { type: 'blockquote', content: textToRichDoc('Dear {{candidate.legalName}}').content ?? [] },
      ],
    },
    { 'candidate.legalName': '<img src=x onerror=alert(1)>' },
  )
  expect(blocks).toMatchObject([{ kind: 'picture', source }, { kind: 'list' }])
  // The value has no quotes or backslashes, so JSON leaves it as it is and the match shows one
  // whole run of text, not parsed markup.
  expect(JSON.stringify(blocks[1])).toContain('"text":"<img src=x onerror=alert(1)>"')
})

test('a contract without letterhead shows nothing around its text, and its margin is the page’s', () => {
  const company = {
    ...{
      name: 'Meghna',
      legalName: '',
      address: '',
      phone: '',
      email: '',
      website: '',
      logo: '',
      reg: '',
      tin: '',
    },
  }
  const letterhead = { use: { header: 'design', footer: 'design' } as const, header: '', footer: '' }
  const page = { name: 'NDA', body: [], signers: [], company, letterhead, seal: '' }
  const bare = contractPaper({
    ...page,
    layout: { ...USUAL_LAYOUT, header: false, footer: false, margin: 30 },
  })
  expect(bare.areas).toEqual([])
  // With no header or footer area to make room for, the top margin equals the side margin.
  expect(bare.margins.top).toBe(bare.margins.left)
  const headed = contractPaper({ ...page, layout: { ...USUAL_LAYOUT, footer: false, pages: 'first' } })
  // The header is the one area left, and pages set to 'first' becomes `areasOnce`.
  expect(headed).toMatchObject({ areasOnce: true, areas: [expect.anything()] })
  expect(JSON.stringify(headed.blocks)).toContain('Authorised signatory')
})
