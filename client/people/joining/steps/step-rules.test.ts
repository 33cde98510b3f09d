/*
 * Checks the rules that tell a joiner what a step still waits for, and the choice of the step
 * where corrections begin. The cases build on small shared records and change one thing at a time,
 * so each expected message comes from one rule.
 */
import { expect, test } from 'vitest'
import type { Joiner } from '../../../../model/people/joining'
import { missingAboutYou, missingContact, missingToSign, stepToFix } from './step-rules'

/**
 * Cast because it holds just the parts these rules read.
 */
const joiner = {
  saved: { legalName: 'Rafi Khan' },
  data: { s0: true, s1: true, s2: true, s3: false },
} as Joiner
/**
 * Has a saved NID and no saved legal name, so an empty NID field is accepted for it.
 */
const returning = { ...joiner, saved: { nid: '•••• 4321' } } as Joiner
/**
 * Name and date of birth are filled, which makes the identity number the first thing missing.
 */
const about = {
  ...{ legalName: 'Rafi Khan', dateOfBirth: '1998-03-04', nid: '', passport: '' },
  ...{ father: '', mother: '' },
}
const contact = (name: string, phone: string) => ({ name, relation: '', phone })

test('each step says what it still waits for', () => {
  expect(missingAboutYou({ ...about, legalName: '' }, joiner)).toMatch(/full name/)
  expect(missingAboutYou(about, joiner)).toMatch(/NID or passport/)
  expect(missingAboutYou({ ...about, passport: 'A0123' }, joiner)).toBeUndefined()
  expect(missingAboutYou(about, returning)).toBeUndefined()
  expect(missingAboutYou(about, { ...returning, contract: true })).toMatch(/father's and mother's/)

  const home = { presentAddress: 'Dhaka' }
  // A name without a phone doesn't count as a contact.
  expect(missingContact({ ...home, emergency: [contact('Amena', '')] })).toMatch(/emergency/)
  // One complete contact is enough, even after an empty one.
  expect(missingContact({ ...home, emergency: [contact('', ''), contact('Amena', '017')] })).toBeUndefined()

  expect(missingToSign({ ...joiner, data: { ...joiner.data, s1: false } }, true, 'Rafi')).toMatch(
    /first three/,
  )
  // A lone space counts as no name, a part of the name doesn't match, and letter case and a
  // trailing space are overlooked.
  expect([' ', 'Rafi', 'rafi khan '].map(name => missingToSign(joiner, true, name))).toEqual([
    'Tick that you agree and type your name.',
    'That is not the name you saved.',
    undefined,
  ])
})

test('somebody who was sent back begins where something is to be corrected', () => {
  // The first case gives 1 though 'TIN' is listed first: the order of the steps counts, not that
  // of the fields. The empty list finds nothing and starts at 0.
  const starts = [['TIN', 'References'], ['TIN'], ['Legal name'], ['Contract'], []].map(fields =>
    stepToFix({ fields }),
  )
  expect(starts).toEqual([1, 2, 0, 3, 0])
})
