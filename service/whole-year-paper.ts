/**
 * The first year of a knitwear maker in Narayanganj as its accountant works it out on paper, in taka; nothing here comes
 * from our own sums.
 */

/**
 * How many are paid, what they earn in cash, the tax withheld and what they take home; the VAT of the return; what the bank
 * holds, and the profit since July.
 */
export const MONTHS = Object.entries({
  '2026-07': [120, 1_993_500, 38_209, 1_952_291, 150_000, 10_769_500, 653_000],
  '2026-08': [120, 1_993_500, 38_209, 1_952_291, 450_000, 13_616_500, 1_306_000],
  '2026-09': [120, 1_992_700, 38_209, 1_949_491, 450_000, 14_169_500, 1_959_800],
  '2026-10': [120, 2_003_500, 39_209, 1_959_291, 450_000, 14_725_300, 2_602_800],
  '2026-11': [120, 2_011_500, 39_209, 1_967_291, 450_000, 15_270_300, 3_237_800],
  '2026-12': [120, 2_007_500, 39_207, 1_965_293, 450_000, 15_557_300, 3_876_800],
  '2027-01': [120, 2_007_500, 39_209, 1_965_291, 185_000, 15_481_300, 4_415_800],
  '2027-02': [120, 3_123_200, 49_043, 3_071_157, 450_000, 16_285_300, 3_939_100],
  '2027-03': [121, 2_167_500, 50_295, 2_114_205, 450_000, 15_708_600, 4_418_100],
  '2027-04': [121, 2_317_500, 59_960, 2_254_540, 450_000, 16_087_600, 4_747_100],
  '2027-05': [121, 2_300_500, 58_666, 2_238_834, 450_000, 16_316_600, 5_093_100],
  '2027-06': [120, 2_255_500, 58_663, 2_193_837, 450_000, 16_562_600, 3_484_100],
} as const).map(([month, [people, pay, tax, net, vat, bank, profit]]) => ({
  ...{ month, people, pay, tax, net, vat, bank, profit },
}))
export type PaperMonth = (typeof MONTHS)[number]

/** Income from salary and the tax withheld from it, by person. */
export const PEOPLE: Record<string, [income: number, tax: number]> = {
  // 5,00,000 of it are free, then a woman's 4,50,000
  'Ayesha Rahman': [3_150_000, 440_000],
  'Farhana Akter': [756_000, 5_400],
  // with the company's part of his provident fund; 10,000 back for what he invested
  'Kamal Hossain': [918_000, 11_200],
  // 10,000 a month more from October on
  'Tanvir Ahmed': [1_230_000, 48_000],
  // two days without pay; 4,000 a month more from October on, of which October's came with November; 5,000 for May
  'Rafi Islam': [294_600, 0],
  // until 20 May: more was withheld by then than the year came to
  'Lipi Akter': [697_200, 9_488],
  // from 16 March on
  'Masum Billah': [1_090_000, 34_000],
}

/** The accounts on 30 June; what is owed or earned stands below zero. */
export const ACCOUNTS = {
  ...{ 1030: 1_800_000, 1110: 16_562_600, 1310: 330_000, 1330: 1_200_000 },
  ...{ 2020: -2_193_837, 2025: -6_000, 2030: -1_500_000, 2110: -750_000, 2120: -30_000, 2130: -70_000 },
  ...{ 2140: -58_663, 2160: -1_800_000, 3010: -10_000_000, 4020: -59_900_000, 5010: 24_000_000 },
  // February's festival bonus and 5,000 of May's performance are told apart from salaries
  ...{ 6010: 25_053_200, 6011: 1_115_700, 6012: 5_000 },
  ...{ 6015: 36_000, 6020: 2_400_000, 6030: 1_800_000, 6190: 200_000, 7010: 6_000 },
  7040: 1_800_000,
}

/** What the year's cash was for; tax that somebody kept of a payment moved with its deposit alone. */
export const FLOWS = {
  'Received from customers': 67_435_000,
  'Paid to suppliers': -31_260_000,
  'Paid to staff': -23_461_975,
  'VAT and withheld tax': -5_644_425,
  'Interest and bank charges': -6_000,
  'Bought to keep for years, less sold': -2_000_000,
  'Loans and accounts of directors': 1_500_000,
}

/** Withheld in the first month of the next year, a twelfth of its tax: everybody earns a tenth more, and 4,50,000 are free, 5,00,000 to women. */
export const JULY_TAX = {
  'Ayesha Rahman': 38_750,
  'Farhana Akter': 417,
  'Kamal Hossain': 750,
  'Masum Billah': 56_292,
  'Tanvir Ahmed': 4_125,
}
