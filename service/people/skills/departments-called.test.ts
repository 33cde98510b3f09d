/*
 * Checks that departments and jobs, typed with Bangla endings, other spellings or words like
 * “section” around them, come to one English name, while people's names come back unchanged.
 */
import { expect, test } from 'vitest'
import { departmentCalled } from './departments-called'

test.each([
  ['ফাইন্যান্সের', 'finance'],
  ['ফিন্যান্সের', 'finance'],
  ['ফিনান্সে', 'finance'],
  ['প্রডাকশনের', 'production'],
  ['মার্চেন্ডাইজিং টিমের', 'merchandising'],
  ['কোয়ালিটির', 'quality'],
  ['একাউন্টসের', 'accounts'],
  ['সেলসের', 'sales'],
  ['The sewing section', 'sewing'],
  ['সুইং অপারেটর', 'sewing operator'],
  // somebody's name
  ['সুমির', 'সুমির'],
  ['নাসরিনের', 'নাসরিনের'],
])('“%s” is %s', (typed, name) => {
  expect(departmentCalled(typed)).toBe(name.normalize('NFC'))
})
