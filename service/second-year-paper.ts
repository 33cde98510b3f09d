/**
 * The second year of the knitwear maker in Narayanganj, of which `whole-year-paper.ts` tells the first, as its accountant
 * works it out on paper, in taka; nothing here comes from our own sums.
 */

/**
 * How many are paid, what they earn, the tax withheld and what they take home; the VAT of the return; what the bank holds,
 * and the profit since July.
 */
export const MONTHS = Object.entries({
  '2027-07': [120, 2_053_000, 37_709, 2_015_291, 600_000, 21_162_600, 1_947_000],
  '2027-08': [120, 2_053_000, 37_709, 2_015_291, 600_000, 23_109_600, 3_894_000],
  '2027-09': [120, 2_053_000, 37_709, 2_015_291, 600_000, 25_056_600, 5_841_000],
  // Masum begins on the 16th: 16 of 31 days of 93,000
  '2027-10': [121, 2_101_000, 37_709, 2_063_291, 600_000, 27_003_600, 7_740_000],
  // 60,000 of commission for Lipi, whose customer buys for 12,00,000
  '2027-11': [121, 2_206_000, 39_184, 2_166_816, 780_000, 28_902_600, 10_734_000],
  '2027-12': [121, 2_146_000, 39_182, 2_106_818, 600_000, 31_836_600, 12_588_000],
  '2028-01': [121, 2_146_000, 39_184, 2_106_816, 600_000, 33_690_600, 14_442_000],
  // Shefali leaves on the 10th: 10 of 29 days of 58,000, and 19 days of leave at a thirtieth of her basic 34,800
  '2028-02': [121, 2_130_040, 39_182, 2_090_858, 600_000, 35_544_600, 16_311_960],
  '2028-03': [120, 2_088_000, 39_184, 2_048_816, 600_000, 37_414_560, 18_223_960],
  '2028-04': [120, 2_088_000, 39_182, 2_048_818, 600_000, 39_326_560, 20_135_960],
  '2028-05': [120, 2_088_000, 39_184, 2_048_816, 600_000, 41_238_560, 22_047_960],
  '2028-06': [120, 2_088_000, 39_182, 2_048_818, 600_000, 43_150_560, 23_959_960],
} as const).map(([month, [people, pay, tax, net, vat, bank, profit]]) => ({
  ...{ month, people, pay, tax, net, vat, bank, profit },
}))
export type PaperMonth = (typeof MONTHS)[number]

/** Income from salary and the tax withheld from it, by person: 4,50,000 are free, 5,00,000 to women. */
export const PEOPLE: Record<string, [income: number, tax: number]> = {
  'Ayesha Rahman': [3_000_000, 390_000],
  'Kamal Hossain': [840_000, 11_000],
  'Lipi Akter': [1_020_000, 18_000],
  'Masum Billah': [792_000, 7_800],
  'Shefali Rani': [448_040, 0],
  'Tanvir Ahmed': [1_200_000, 37_500],
}

/** What the first year left in the bank, earned and kept. */
export const BEGAN_WITH = 16_562_600

/** The accounts on 30 June; what is owed or earned stands below zero. */
export const ACCOUNTS = {
  ...{ 1110: 43_150_560, 1330: 60_000, 2020: -2_048_818, 2110: -600_000, 2140: -39_182, 3040: -16_562_600 },
  ...{ 4020: -49_200_000, 6010: 25_180_040, 6013: 60_000 },
}

/** Withheld in the first month of the third year, a twelfth of its tax: Masum is there for all of it, and nobody counts on another commission. */
export const JULY_TAX = {
  'Ayesha Rahman': 32_500,
  'Kamal Hossain': 917,
  'Lipi Akter': 1_167,
  'Masum Billah': 2_450,
  'Tanvir Ahmed': 3_125,
}
