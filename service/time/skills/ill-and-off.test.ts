/*
 * Runs whole messages through illAndOff and compares the day, reason, count and part of day it
 * returns, or expects nothing. Accepted messages hold both a wish for leave and a clause about
 * illness; the last table holds those that must fall through.
 */
import { expect, test } from 'vitest'
import { illAndOff } from './ill-and-off'

// In “kal theke jor” the day tells since when they are ill, so the leave falls back to today.
test.each([
  ['পেট ব্যথা, আজকে আর কাজ করতে পারতেছি না, ছুটি লাগবে', 'আজ', 'পেট ব্যথা'],
  ['কাল জ্বরের জন্য আসতে পারব না, একদিনের ছুটি দেন', 'কাল', 'জ্বরের জন্য', 'এক din'],
  ['কাল থেকে ৩ দিন ছুটি চাই, জ্বর', 'কাল থেকে ৩ দিন', 'জ্বর', '৩ din'],
  ['jor, porshu theke 2 din chuti lagbe', 'porshu theke 2 din', 'jor', '2 din'],
  ['matha betha, aj ke chuti chai', 'aj', 'matha betha'],
  ['kal theke jor, ar partesi na, chuti den sir', 'today', 'kal theke jor'],
  ['my head hurts a lot, please give me leave for tomorrow', 'tomorrow', 'my head hurts a lot'],
  ['i am feeling sick and can not work, i need 2 days leave', 'today', 'i am feeling sick', '2 din'],
])('“%s” asks for sick leave', (said, when, reason, count?: string) => {
  // The round trip through JSON normalises every expected string at once and drops count where a
  // row has none.
  expect(illAndOff(said.normalize('NFKC'))).toEqual(
    JSON.parse(JSON.stringify({ kind: 'sick', when, reason, count }).normalize('NFKC')),
  )
})

test('whoever is ill and wants the afternoon off takes no whole day', () => {
  expect(illAndOff('jor lagche, basay jacchi. aj bikale chuti dao')).toMatchObject({
    kind: 'sick',
    part: 'bikale',
  })
  expect(illAndOff('not feeling well, going home after lunch, I need leave')).toMatchObject({
    kind: 'sick',
    part: 'after lunch',
  })
})

// A question mark, a “na” after the wish, or a start without a number of days is enough to refuse.
test.each([
  'sumir jor, kal chuti den',
  'jor, koydin chuti pabo?',
  'jor komse, chuti lagbe na',
  'kal mitingy ache, chuti lagbe',
  // until when is asked for
  'amar jor, kal theke chuti lagbe',
])('“%s” does not', said => {
  expect(illAndOff(said.normalize('NFKC'))).toBeUndefined()
})
