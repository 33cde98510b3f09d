/*
 * Checks that a decision on someone's leave, said in passing before another order, is turned into
 * a plain order to approve or decline, and that texts which only look like one come back
 * untouched.
 */
import { expect, test } from 'vitest'
import { leaveDecided } from './decided-in-short'

// The orders are compared in NFKC, as a reworded text is built from the normalized form of what
// was said.
test.each([
  ["ok to shirin's sick leave and tell her to rest", "approve shirin's sick leave and tell her to rest"],
  ['selinas leave is fine, tell her be back by 10', 'approve selinas leave, tell her be back by 10'],
  ['no to selinas leave, tell her the audit is on', 'decline selinas leave, tell her the audit is on'],
  ['no leave for selina, tell her the audit is on', "decline selina's leave, tell her the audit is on"],
  ['selinar chuti ok, oke bolo kal ashte', 'selinar chuti approve koro ar oke bolo kal ashte'],
  ['সেলিনার ছুটি হবে না, অডিট আছে, ওকে জানাও', 'সেলিনার ছুটি রিজেক্ট করো, অডিট আছে, ওকে জানাও'],
  [
    'selinar 8 tarikher chuti ta deya jabe na, audit ache',
    'selinar 8 tarikher chuti ta reject koro, audit ache',
  ],
])('“%s” decides first', (said, order) => expect(leaveDecided(said)).toBe(order.normalize('NFKC')))

// Own leave, questions and “tell nusrat” with nothing to tell are no decisions.
test.each([
  'my leave is ok, tell nusrat',
  'selinas leave is ok and tell nusrat',
  'is selinas leave ok and tell me when',
  'kar chuti ok, amake bolo',
  'selinar chuti deya jabe na, keno?',
  'বাবুলের ছুটি দেওয়া যাবে না, কাজ বেশি। তাকে বলেন ১৫ তারিখে নিতে',
])('“%s” is left as it is', said => expect(leaveDecided(said)).toBe(said))
