/*
 * Fixes which sentences name a new wallet for somebody's pay and which leave it in doubt.
 */
import { expect, test } from 'vitest'
import { newWalletIn } from './new-wallet'

// The doubtful ones have to give undefined. The others give the text from the wallet's name to the
// last digit, including words in between, as in “nagad e diyen 01812345678”, and in the case it
// was written.
test.each([
  ['change my salary from bKash 01711111111 to Nagad 01812345678', undefined],
  ['change my salary from bKash 01711111111 to Nagad', undefined],
  ['my salary now goes to bKash 01711111111, change it to DBBL 1051234567890', undefined],
  ['amar beton bkash 01711111111 theke nagad e niye jao', undefined],
  ['amar beton bkash 01711111111 na, nagad e diyen', undefined],
  ['my salary to my new bKash 01711111111 didn’t come', undefined],
  ['my salary goes to bKash 01711111111', undefined],
  ['change my salary from bKash to Nagad 01812345678', 'Nagad 01812345678'],
  ['pay me at Nagad 01812345678 instead of bKash', 'Nagad 01812345678'],
  ['amar beton ekhon theke nagad e diyen 01812345678', 'nagad e diyen 01812345678'],
])('of “%s”, pay is to go to %s from now on', (text, wallet) => {
  expect(newWalletIn(text.normalize('NFKC'))).toBe(wallet)
})
