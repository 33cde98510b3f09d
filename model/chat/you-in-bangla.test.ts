/*
 * Runs youInBangla over tables of sentences in Latin and Bangla letters, each paired with the
 * readings it must give. One reading means the reader is surely meant, two that somebody else may
 * be, an empty list that the sentence can't be said to them, and undefined that no word in it
 * means them. The first table speaks to one reader and the second to several, and both pass Hasina
 * as the only name.
 */
import { expect, test } from 'vitest'
import { youInBangla } from './you-in-bangla'

/**
 * youInBangla builds its answer from NFC text, so the expected strings need the same form: a “য়”
 * typed as one character becomes two in NFC, and toEqual would tell them apart.
 */
const nfc = (text: string) => text.normalize('NFC')

// Where there are two ways, the rewritten one comes first, as toEqual minds the order. In "hasina
// or jaygay boshbe ajke" a bare name stands before “or”, so both stay open; in "hasina ke bolben
// or chuti pass hoise" the “ke” makes it hers, and nothing is left for the reader.
test.each([
  ['kal theke line 3 o or under e thakbe', ['kal theke line 3 o apnar under e thakbe']],
  ['kalke or chuti, asha lagbe na', ['kalke apnar chuti, asha lagbe na']],
  ['rabibar theke or kaj shuru', ['rabibar theke apnar kaj shuru']],
  ['ami file ta pathaisi, uni jeno dekhe', ['ami file ta pathaisi, apni jeno dekhen']],
  ['আমি নিজে কথা বলব, ও যেন কিছু না বলে', ['আমি নিজে কথা বলব, আপনি যেন কিছু না বলেন']],
  ['বায়ার ওনাকে খুঁজছিল', ['বায়ার আপনাকে খুঁজছিল']],
  ['সে যদি কাপড় না পায় তাহলে আমাকে ফোন করবেন', ['আপনি যদি কাপড় না পান তাহলে আমাকে ফোন করবেন']],
  ['সে কি কাল ঢাকায় যাবে নাকি পরশু', ['আপনি কি কাল ঢাকায় যাবেন নাকি পরশু']],
  ['সে কেন কাল আসেনি', ['আপনি কেন কাল আসেননি']],
  ['কাপড়টা সে দেখেছে কি না', ['কাপড়টা আপনি দেখেছেন কি না']],
  ['5 jon lagle se dite parbe kina', ['5 jon lagle apni dite parben kina']],
  ['oi kagoj ta se din asheche kina', undefined],
  ['o jeno report ta mail kore day', ['apni jeno report ta mail kore den']],
  ['or ar hasinar target 5 ta deal', ['apnar ar hasinar target 5 ta deal']],
  ['o keno kalke ashe nai', ['apni keno kalke ashen nai']],
  ['list ready, uni dekhe dile ami pathabo', ['list ready, apni dekhe dile ami pathabo']],
  ['ami jete parbo na, se eka jak', ['ami jete parbo na, apni eka jan']],
  // nobody who “bolse” is “uni” in the same breath
  ['buyer dam komate bolse, uni ki ashben', ['buyer dam komate bolse, apni ki ashben']],
  [
    'o kalke overtime korte parbe kina, shipment ache',
    ['apni kalke overtime korte parben kina, shipment ache'],
  ],
  ['shey jeno apa ke ar call na dey', ['apni jeno apa ke ar call na den']],
  // whoever is to do it does it to somebody else
  ['oke line dekhaben', []],
  ['unake 40 hajare dite parbe', []],
  ['ওর সাথে কথা বলবেন', []],
  ['kal or report ta diben', ['kal apnar report ta diben']],
  // somebody else may be meant
  ['hasina or jaygay boshbe ajke', ['hasina apnar jaygay boshbe ajke', 'hasina or jaygay boshbe ajke']],
  ['buyer phone korse, se jeno jay', ['buyer phone korse, apni jeno jan', 'buyer phone korse, se jeno jay']],
  ['সে কাল আসবে', ['আপনি কাল আসবেন', 'সে কাল আসবে']],
  [
    'aj hasina nai, or line 2 te jete hobe',
    ['aj hasina nai, apnar line 2 te jete hobe', 'aj hasina nai, or line 2 te jete hobe'],
  ],
  [
    'hasina asheni tai or 2 ta machine dekhte hobe',
    ['hasina asheni tai apnar 2 ta machine dekhte hobe', 'hasina asheni tai or 2 ta machine dekhte hobe'],
  ],
  // what somebody else does otherwise
  ['হাসিনার মেশিনটা ওর চালাতে হবে', ['হাসিনার মেশিনটা আপনার চালাতে হবে']],
  ['hasinar kajta o korbe', ['hasinar kajta apni korben']],
  ['hasina ke tar taka dite hobe', undefined],
  ['hasina ashbe, or jonno machine khali rakhte hobe', undefined],
  ['hasina ke bolben or chuti pass hoise', undefined],
  ['hasina ashe nai, or jor', undefined],
  ['amar meye oshustho, take niye hospital e jabo', undefined],
  // English, an hour, a choice, “too”
  ['come at 9 or call me', undefined],
  ['kal or porshu asben', undefined],
  ['5 tar moddhe diben', undefined],
  ['hasina o ashbe', undefined],
])('“%s” reads to one as %j', (said, ways) => {
  // The `?.` keeps undefined as it is, so a row that expects it fails on an empty list, and the
  // other way round.
  expect(youInBangla(nfc(said), ['Hasina'])).toEqual(ways?.map(nfc))
})

// “Or” is no word for several, so the last row finds nobody to replace, whoever is named before
// it.
test.each([
  ['তারা যেন আইডি কার্ড নিয়ে আসে', ['আপনারা যেন আইডি কার্ড নিয়ে আসেন']],
  ['tader bonus ashche', ['apnader bonus ashche']],
  ['ওদের রিপোর্ট আজকে জমা দিতে', ['আপনাদের রিপোর্ট আজকে জমা দিতে']],
  ['tara jeno kalker meeting e budget niye ashe', ['apnara jeno kalker meeting e budget niye ashen']],
  ['buyerder bolben tader sample ready', undefined],
  ['hasina ashbe, or jonno opekkha korben', undefined],
])('“%s” reads to several as %j', (said, ways) => {
  // With `true`, only words such as “tara” and “tader” are looked for, and only a plural such as
  // “buyerder” counts as others they may mean.
  expect(youInBangla(nfc(said), ['Hasina'], true)).toEqual(ways?.map(nfc))
})
