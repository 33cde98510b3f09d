/*
 * Checks which day, side and time are read out of a sentence that corrects attendance, and whether
 * the speaker means their own.
 */
import { expect, test } from 'vitest'
import { correctionSaid, isOwnCorrection } from './correction-said'

// 17:11 follows "not" and drops out, so 19:00 is the one time left.
test.each([
  ['i left at 19:00 yesterday not 17:11', { day: 'yesterday', which: 'check out', left: '19:00' }],
  ['amar kal er checkout 7 ta hobe', { day: 'kal', which: 'check out', left: '7 ta' }],
  ['fix my check in of monday, i came at 7:50 not 8:38', { day: 'monday', which: 'check in', came: '7:50' }],
  // nothing is to be changed, or somebody else is to read it
  ['i left at 19:00 yesterday', undefined],
  ['tell nusrat i left at 19:00 yesterday not 17:11', undefined],
])('“%s” corrects %o', (text, said) => expect(correctionSaid(text)).toEqual(said))

// The pattern is built from NFKC text, so the input needs the same form.
test.each([
  ['আসলে ৬টায় বের হইছি, ঠিক করে দেন', true],
  ['asole 6 tay ber hoisi, thik koren', true],
  ['hasina 6 tay ber hoise, thik koren', false],
])('“%s” is their own: %s', (text, isOwn) => expect(isOwnCorrection(text.normalize('NFKC'))).toBe(isOwn))
