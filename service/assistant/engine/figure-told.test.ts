/*
 * Pins down which single figure, if any, is picked out of a written answer for a given question.
 * The first table passes only text, so every figure has to be read from the wording; the second
 * also passes figures that a skill set apart, which take precedence over the wording where the
 * question means them. Both join size and unit into one string, with money in hundredths of a taka
 * and hours in minutes. An expected undefined matters as much as a number: where several figures
 * could be meant, none may be told.
 */
import { expect, test } from 'vitest'
import { inTaka } from '../../kernel/figure'
import { figureTold } from './figure-told'

/**
 * "6 of 10 were" holds no count, because a number before "of" or "were" is skipped. "7 customers"
 * stands twice in one line, which still counts as one figure.
 */
const SOLD =
  'Won this year:\n- Tasnim: **7 customers**, 10 calls; 7 customers in all\n6 of 10 were answered.\nSold for: **৳3,66,000**'
/**
 * 42h 33m is 42 × 60 + 33 = 2553 minutes, and being bold it wins over the 40h. "Absent: never" has
 * to end in undefined, not borrow the 26 days of another line.
 */
const HOURS =
  'Hers:\n- Present: on **26 days**\n- Worked: **42h 33m** of 40h\n- Late: on 1 day, 46m in all\n- Absent: never'
/**
 * "before tax" is cut out before amounts are matched, or the ৳20,400 would pass for the tax.
 */
const PAY =
  'Sumi earns **৳20,400** in a usual month, before tax: ৳11,967 basic pay, ৳5,983 house rent. See [Salary](compliance:1).'
/**
 * The two payments differ, so "how much did they pay us?" has no single answer.
 */
const OWED =
  'Jamuna owes the company **৳3,000**, none of it late.\n**The last payments:**\n- 7 Dec 2026, [Paid: invoice 1](money:2): ৳200 came in\n- 6 Nov 2026, [Paid: invoice 2](money:3): ৳100 came in'
/**
 * What an amount is called is matched before bold counts, so the plain ৳3,700 can answer for
 * sales.
 */
const PROFIT = 'The company made a profit of **৳900** in October 2026, on a revenue of ৳3,700.'
/**
 * Clock times and dates must not be read as counts or hours.
 */
const TIMES = 'Sumi came at 7:47 on 27 Dec 2026 (in time) and left at 17:45.'

// A row of a list that names no amount itself takes its meaning from the line above: "- Jamuna:
// ৳300" under "Sales in May" answers for sales, but not for VAT.
test.each([
  [SOLD, 'how much did Tasnim sell?', '36600000 ৳'],
  [SOLD, 'how many calls did Tasnim make?', '10 call'],
  [HOURS, 'how many hours did she work?', '2553 hour'],
  [HOURS, 'how many days was she late?', '1 day'],
  [HOURS, 'how many days was she absent?', undefined],
  ['The company made a loss of **৳900**.', 'what was the profit?', undefined],
  [PAY, 'how much do they earn?', '2040000 ৳'],
  [PAY, 'tader beton koto?', '2040000 ৳'],
  [PAY, 'how much basic do they get?', '1196700 ৳'],
  [PAY, 'তাদের বাড়ি ভাড়া কত?', '598300 ৳'],
  [PAY, 'how much tax do they pay?', undefined],
  ['৳900 before tax (৳20 off for 1 day), **৳80** of tax kept back.', 'tara koto tax dey?', '8000 ৳'],
  ['It owes **৳900**, 3 days late.', 'how much VAT was it?', undefined],
  [OWED, 'how much do they owe?', '300000 ৳'],
  [OWED, 'how much did they pay us?', undefined],
  [PROFIT, 'how much profit?', '90000 ৳'],
  [PROFIT, 'mot bikri koto?', '370000 ৳'],
  ['The company’s revenue in October 2026 was **৳3,700**.', 'how much profit?', undefined],
  ['Sales in May, before VAT:\n- Jamuna: ৳300', 'how much did they sell?', '30000 ৳'],
  ['Sales in May, before VAT:\n- Jamuna: ৳300', 'how much VAT did they pay?', undefined],
  [TIMES, 'how many hours did they work?', undefined],
  [TIMES, 'who worked more?', undefined],
  ['Imran finished none in October 2026 as far as you see.', 'what did Imran get?', undefined],
  // nobody was asked about who came
  ['6 people came today.\n1 person hasn’t:\n- Jahanara', 'how many people are absent?', undefined],
  ['The company spent **৳900** in December 2026, without rent.', 'costs without rent?', '90000 ৳'],
  ['Sales in 2026, without Jamuna:\n- Nakshi: ৳300', 'how many did we sell?', undefined],
  ['It had **৳5,000**.\n- Bank: ৳4,000\n- Cash: ৳1,000', 'how much cash did we have?', '500000 ৳'],
])('of %j, “%s” asks for one figure or for none', (told, asked, figure) => {
  const found = figureTold({ text: told }, asked)
  expect(found && `${found.size} ${found.unit}`).toBe(figure)
})

/**
 * Three amounts are bold here, so the wording alone can't settle "how much did he get?". Basic pay
 * and tax aren't set apart and are still read from the text.
 */
const IMRAN = {
  text: 'Imran: **৳1,000** before tax (৳20 off for 1 day), **৳100** of tax kept back, **৳900** to pay out. Of that, ৳600 basic pay.',
  figures: { gross: inTaka(1_000), net: inTaka(900), paidToThem: inTaka(900) },
}
/**
 * Null differs from a missing key: it says that there is no such figure to tell, and keeps the
 * text from being searched for one.
 */
const USUAL = {
  text: '2 people earn **৳500** in all, before tax: **৳250** on average.\n- Sumi: ৳300\n- Hasina: ৳200',
  figures: { gross: inTaka(500), average: inTaka(250), net: null, paidToThem: null },
}
/**
 * Zero is a real answer, told as "0 ৳". The two equal rents are separate payments, so asking for
 * the rent gives none.
 */
const LANDLORD = {
  text: '**Payments in 2026, ৳400 together:**\n- Rent: ৳200 paid\n- Rent: ৳200 paid\n\nIt holds **৳300** that the company paid as a deposit.',
  figures: { late: inTaka(0), paidToThem: inTaka(400), paidByThem: inTaka(0) },
}
/**
 * "3 of them late" has no unit beside its number, so only the figure set apart can tell it.
 */
const LEADS = {
  text: '**4 leads** are open, 3 of them late:\n- Fahim: 4, 3 of them late',
  figures: { late: { size: 3, unit: 'lead' } },
}

/**
 * The bold ৳500 is merely expected, and must not be told as owed.
 */
const NOTHING_OWED = {
  text: 'Nothing is open between Shapla and the company.\n**৳500** is expected to come in on 13 Feb.',
  figures: { main: null, owedByThem: inTaka(0), owedToThem: inTaka(0) },
}
/**
 * Rent isn't what the bold line names, so that question passes over `main` and reads its own row,
 * ৳500.
 */
const COSTS = {
  text: 'The company spent **৳900** in December 2026, without salaries, electricity.\n- Rent: ৳500\n- Travel: ৳400',
  figures: { main: inTaka(900) },
}
/**
 * Two profits are bold, and `main` settles that the one without rent is meant.
 */
const PROFITS = {
  text: 'Without rent, it is a profit of **৳900** in May.\nWith all costs, the company made a profit of **৳400** in May, on a revenue of ৳3,000.',
  figures: { main: inTaka(900), sales: inTaka(3_000) },
}

test.each([
  [NOTHING_OWED, 'how much does Shapla owe us?', '0 ৳'],
  [NOTHING_OWED, 'Shapla er kache koto taka pabo?', '0 ৳'],
  [COSTS, 'costs in December', '90000 ৳'],
  [COSTS, 'costs in December without salaries and electricity', '90000 ৳'],
  [COSTS, 'how much rent?', '50000 ৳'],
  [PROFITS, 'profit in May without rent', '90000 ৳'],
  [PROFITS, 'how much did we sell?', '300000 ৳'],
  [IMRAN, 'what is Imran’s net pay', '90000 ৳'],
  [IMRAN, 'Imran hate koto pay, net?', '90000 ৳'],
  [IMRAN, 'what was paid out to Imran?', '90000 ৳'],
  [IMRAN, 'how much did he get?', '90000 ৳'],
  [IMRAN, 'ইমরানের বেতন কত?', '100000 ৳'],
  [IMRAN, 'how much basic did he get?', '60000 ৳'],
  [IMRAN, 'how much tax did he pay?', '10000 ৳'],
  [USUAL, 'average salary in production', '25000 ৳'],
  [USUAL, 'production er gor beton koto', '25000 ৳'],
  [USUAL, 'what does production earn?', '50000 ৳'],
  [USUAL, 'what does production cost?', '50000 ৳'],
  [USUAL, 'production er khoroch koto', '50000 ৳'],
  [USUAL, 'net salary in production', undefined],
  [USUAL, 'highest average salary', undefined],
  [USUAL, 'highest salary in production', undefined],
  [LANDLORD, 'how much did we pay them?', '40000 ৳'],
  [LANDLORD, 'oder ke koto diyechi?', '40000 ৳'],
  [LANDLORD, 'ওদের কত টাকা দিয়েছি?', '40000 ৳'],
  [LANDLORD, 'how much did they pay us?', '0 ৳'],
  [LANDLORD, 'how much rent did we pay them?', undefined],
  [LEADS, 'how many leads does he have?', '4 lead'],
  [LEADS, 'how many of his leads are late?', '3 lead'],
  // nothing sets it apart, so only what says so itself counts
  [{ text: LEADS.text }, 'how many of his leads are late?', undefined],
  [{ text: '**3 people** were late.' }, 'how many people were late?', '3 person'],
  [{ text: 'Fahim: **1 customer**, 8 calls' }, 'how many calls did he miss?', undefined],
])('of %j, “%s” asks for the one set apart or for the main one', (told, asked, figure) => {
  // Here the whole of `told` goes in, so its `figures` take part; the `of` label of the result
  // isn't compared.
  const found = figureTold(told, asked)
  expect(found && `${found.size} ${found.unit}`).toBe(figure)
})
