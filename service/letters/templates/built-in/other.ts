/*
 * Holds two letters to the person that fit no other shelf: a thank-you, and a page to fill freely.
 */
import { askLong, type BuiltInLetter, toThem } from './built-in'
import { wording } from './wording'

/**
 * The answer for {reason} finishes the sentence that the body begins, which is why no full stop
 * follows the field there.
 */
export const other: BuiltInLetter[] = [
  {
    key: 'appreciation',
    name: 'Letter of appreciation',
    descr: 'Thanks somebody for work that stood out',
    code: 'APR',
    subject: 'Thank you for your work',
    body: wording(
      'Dear {name},',
      'We would like to thank you for {reason}',
      'It made a difference to your colleagues and to {company}. A copy of this letter goes into your record.',
    ),
    asks: [askLong('reason', 'For what', { hint: 'Goes on from “We would like to thank you for”' })],
    opts: toThem(),
  },
  {
    key: 'custom',
    name: 'Letter in your own words',
    descr: 'An empty page on your letterhead, for the one-off',
    code: 'LTR',
    subject: '',
    body: wording('Dear {name},', ''),
    asks: [],
    opts: toThem(),
  },
]
