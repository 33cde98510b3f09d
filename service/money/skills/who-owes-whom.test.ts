/*
 * Checks which way a question about debts is read, one row for a question and its expected answer,
 * in Bangla, in Bangla written with Latin letters and in English.
 */
import { expect, test } from 'vitest'
import { owedWay } from './who-owes-whom'

// A row with undefined must come out as neither way. “kar beton er taka dewa baki” has the verb of
// what we owe, but “beton” ends the search before any form is tried.
test.each([
  ['by us', 'amra kader kache taka dewa baki'],
  ['by us', 'kader taka deya hoy nai'],
  ['by us', 'আমরা কাদের টাকা দেবো'],
  ['by us', 'কারা আমাদের কাছে টাকা পাবে'],
  ['by us', 'কাদের কাছে আমাদের দেনা আছে'],
  ['by us', 'who is owed money by us'],
  ['by us', 'what is the balance of accounts payable'],
  ['to us', 'accounts receivable balance'],
  ['to us', 'kader payment ashe nai'],
  ['to us', 'ar ke sobcheye beshi dey na'],
  ['to us', 'কে টাকা দেয় নাই'],
  // these have an answer of their own, or say nothing of who gives
  [undefined, 'amra kader kache taka pabo'],
  [undefined, 'kader amader taka dite hobe'],
  [undefined, 'ke chuti dey na'],
  [undefined, 'kar beton er taka dewa baki'],
  [undefined, 'who bought the most from us'],
  [undefined, 'customer ra koto taka dite baki'],
])('%s: %s', (way, text) => expect(owedWay(text)).toBe(way))
