/*
 * Looks typed names up in one fixed list and compares the whole result, so a wrongly added name
 * fails a case just as a missing one does.
 */
import { expect, test } from 'vitest'
import { meantByName } from './meant-by-name'

const NAMES = [
  'Merchandiser',
  'Sewing operator',
  'Accounts officer',
  'Needle safety on the line',
  'Karim & Partners',
  'Care labels in Norwegian',
  'Production',
]

// “needle training” drops “training” as a kind of thing and searches for “needle” alone; “senior”
// is kept and matches nothing, so “senior merchandiser” finds nobody.
test.each([
  ['মার্চেন্ডাইজার', ['Merchandiser']],
  ['মার্চেন্ডাইজারের', ['Merchandiser']],
  ['the merchandisers post', ['Merchandiser']],
  ['অ্যাকাউন্টস অফিসার', ['Accounts officer']],
  ['needle training', ['Needle safety on the line']],
  ['sewing', ['Sewing operator']],
  ['সেলাই অপারেটর', ['Sewing operator']],
  ['প্রোডাকশন', ['Production']],
  ['merchandsier', ['Merchandiser']],
  ['নরওয়েজিয়ান কেয়ার লেবেল', ['Care labels in Norwegian']],
  ['সুই নিরাপত্তার ট্রেনিং', ['Needle safety on the line']],
  // a name of its own is nobody else's
  ['Kamal', []],
  ['senior merchandiser', []],
  ['2nd merchandiser', []],
  ['driver', []],
])('“%s” means %j', (typed, names) => expect(meantByName(NAMES, name => name, typed)).toEqual(names))
