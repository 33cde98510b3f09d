/*
 * Runs phrases in English, Bangla and Bangla in Latin letters through daysIn and compares the days
 * that come back with those in the tables. A fixed clock stands in for today, the start of the
 * week and the open days, so the results don't depend on when the tests run. Tests that need
 * another day, tense or setting spread that clock and override a field. Some texts first pass
 * through comparable, withDaysSpelled or both, and the last tables also join neighbouring days
 * with oneAfterAnother and eitherOfThem. No state is changed between tests, so their order doesn't
 * matter.
 */
import { expect, test } from 'vitest'
import { weekStart } from '../../../../model/dates'
import { comparable } from '../reading/read-words'
import type { Clock } from './named-days'
import { daysIn, eitherOfThem, oneAfterAnother, withDaysSpelled } from './read-days'

/** A Thursday; the company rests on Fridays and Saturdays. */
const clock: Clock = {
  today: '2026-12-24',
  // Weeks begin on Sunday here: the one around Thursday 24 December runs from the 20th to the
  // 26th, which the rows about this, last and next week rest on.
  weekStart: day => weekStart(day, 0),
  // A date without a time is parsed as midnight UTC, so the weekday has to be asked in UTC as
  // well. With getDay, a machine west of Greenwich would take each day for the one before. 5 is
  // Friday and 6 is Saturday.
  isOpen: day => ![5, 6].includes(new Date(day).getUTCDay()),
}

// Closed days are stepped over when days are counted onwards: two days after Wednesday 20 January
// are Thursday the 21st and Sunday the 24th, and one day after Thursday 24 December is Sunday the
// 27th. “And the day after” keeps the named day, while “the day after” alone leaves it out.
test.each([
  ['kal er porer din', '2026-12-26'],
  ['কালকের পরদিন', '2026-12-26'],
  ['kal er ager din', '2026-12-22'],
  ['robibarer porer din chuti', '2026-12-28'],
  ['3 january er ager din', '2027-01-02'],
  ['the day after Sunday', '2026-12-28'],
  ['the day before 3 January', '2027-01-02'],
  ['on Sunday and the day after', '2026-12-27', '2026-12-28'],
  ['Sunday and the two days after', '2026-12-27', '2026-12-29'],
  ['Sunday and the next two days', '2026-12-27', '2026-12-29'],
  ['yesterday and the day before', '2026-12-22', '2026-12-23'],
  ['robibar ar tar porer din', '2026-12-27', '2026-12-28'],
  ['রবিবার ও পরের দিন', '2026-12-27', '2026-12-28'],
  // so many days on which the company works, without the one that they come after
  ['10 january er por 3 din chuti lagbe', '2027-01-11', '2027-01-13'],
  ['২০ জানুয়ারির পর ২ দিন ছুটি লাগবে', '2027-01-21', '2027-01-24'],
  ['10 january er ager 3 din', '2027-01-07', '2027-01-09'],
  ['i want to take 3 days off after 10 jan', '2027-01-11', '2027-01-13'],
  ['one day of casual leave after Thursday', '2026-12-27'],
])('“%s” is counted from the day beside it', (text, from, to = from) => {
  // Matching against an array also fixes its length, so a second range read by mistake fails the
  // test. Other fields, such as label, at and end, are ignored. Rows for a single day leave out
  // the last column, which then falls back to from.
  expect(daysIn(comparable(text), clock)).toMatchObject([{ from, to }])
})

// No tense is set, so each name stands for the nearest such day from today on, and today itself
// counts: the Thursday row gives the 24th, not the 31st.
test.each([
  ['রোববার কে ছুটিতে', '2026-12-27'],
  ['robbar', '2026-12-27'],
  ['বিষ্যুদবার', '2026-12-24'],
  ['শুক্কুরবারে', '2026-12-25'],
  ['shukkurbar chuti', '2026-12-25'],
  ['somobare ke nai', '2026-12-28'],
  ['budbar', '2026-12-30'],
  ['mongol bar', '2026-12-29'],
])('“%s” is a weekday as most people call it', (text, day) => {
  expect(daysIn(comparable(text), clock)).toMatchObject([{ from: day, to: day }])
})

// The past range runs to Saturday the 26th although today is the 24th; it isn't cut off at today.
test.each([
  ['who was late all week', '2026-12-20', '2026-12-26'],
  ['sara shoptah ke ke late korse', '2026-12-20', '2026-12-26'],
  ['পুরো সপ্তাহে কে দেরি করেছে', '2026-12-20', '2026-12-26'],
])('“%s” is about this week, of which only what is over is whole', (text, from, to) => {
  expect(daysIn(comparable(text), { ...clock, tense: 'past' })).toMatchObject([{ from, to }])
  // A rule can turn a phrase down through isMeant or have read return nothing. In both cases
  // daysIn gives an empty array, not undefined, so callers can map over the result without a
  // check.
  expect(daysIn(comparable(text), { ...clock, tense: 'coming' })).toEqual([])
})

/**
 * 1 January 2027 is a Friday, so the Tuesdays ahead are the 5th and the 12th. Weeks and open days
 * are still those of the clock above.
 */
const newYear: Clock = { ...clock, today: '2027-01-01', tense: 'coming' }

// A number beside a weekday is taken as a date when both agree: 12 January is a Tuesday, so
// “Tuesday 12” is that day, while the 10th is a Sunday, so “Tuesday 10” stays at the 5th. “Sunday
// 10 people” stays at the 3rd even though the 10th is a Sunday, because of the word behind the
// number. “Friday the 12th” moves on to February, as 12 January is no Friday.
test.each([
  ['casual leave on Tuesday the 12th', '2027-01-12'],
  ['make it the 12th', '2027-01-12'],
  ['I need the 12th, my son has his exam', '2027-01-12'],
  ['Tuesday, 12th', '2027-01-12'],
  ['the 12th, Tuesday', '2027-01-12'],
  ['leave on Tuesday 12', '2027-01-12'],
  ['mongolbar 12 tarikh chuti lagbe', '2027-01-12'],
  ['মঙ্গলবার, ১২ তারিখে', '2027-01-12'],
  ['mongolbar 12 o 13 tarikh', '2027-01-12', '2027-01-13'],
  ['Tuesday 12 to Thursday 14', '2027-01-12', '2027-01-14'],
  // that of the next month, which is one
  ['Friday the 12th', '2027-02-12'],
  // none near is one, so the date counts
  ['Tuesday the 13th', '2027-01-13'],
  // no dates
  ['Sunday 10 people', '2027-01-03'],
  ['Tuesday 10', '2027-01-05'],
  ['Sunday 1st shift', '2027-01-03'],
])('in “%s”, the date counts beside its weekday', (text, from, to = from) => {
  // In “12 o 13 tarikh”, withDaysSpelled leaves the two numbers as they stand, because 13 follows
  // 12, and daysIn gives one range. Numbers further apart would each get the word behind them and
  // become days of their own.
  expect(daysIn(comparable(withDaysSpelled(text)), newYear)).toMatchObject([{ from, to }])
})

// Seen from Friday 1 January, the last Thursday is the day before, in the old year, and “the 22nd”
// falls back to December, where it is a Tuesday.
test.each([
  ['cutting e brihospotibar koyjon chilo', '2026-12-31'],
  ['ei brihospotibar koyjon chilo', '2026-12-31'],
  ['who was late on Tuesday the 22nd', '2026-12-22'],
])('“%s” is over', (text, day) => {
  // The override has to come after the spread, since newYear already carries the tense “coming”.
  expect(daysIn(comparable(text), { ...newYear, tense: 'past' })).toMatchObject([{ from: day, to: day }])
})

// betweenThem decides this. “between” before the first month, or “er moddhe” behind the last,
// makes joined merge the two into July to September. Words such as “difference”, or a verb of
// rising or falling as in “did sales rise”, make it return undefined, and both months stay apart.
// Without either sign, a plain “and” doesn't join them.
test.each([
  ['how much did we earn between July and September', ['2026-07-01', '2026-09-30']],
  ['late between the 1st of October and 3 December', ['2026-10-01', '2026-12-03']],
  ['july ar september er moddhe koto khoroch', ['2026-07-01', '2026-09-30']],
  ['জুলাই আর সেপ্টেম্বরের মধ্যে কত খরচ', ['2026-07-01', '2026-09-30']],
  ['the difference between July and September', ['2026-07-01', '2026-07-31'], ['2026-09-01', '2026-09-30']],
  ['did sales rise between July and September', ['2026-07-01', '2026-07-31'], ['2026-09-01', '2026-09-30']],
  ['expenses in July and September', ['2026-07-01', '2026-07-31'], ['2026-09-01', '2026-09-30']],
])('“%s” has what lies between, unless one is held against the other', (text, ...days) => {
  // Read as past, July and September are those of 2026, not the next ones.
  const named = daysIn(comparable(text), { ...clock, tense: 'past' })
  // Reduced to pairs and compared exactly, so the number of ranges and their order in the text
  // count too.
  expect(named.map(({ from, to }) => [from, to])).toEqual(days)
})

// Days counted from a day are open days: three from Thursday the 24th are the 24th, 27th and 28th,
// so the range ends on the 28th. Weeks and months run through closed days: a week from 3 January
// ends on the 9th. “Until thursday”, said on a Thursday, means the next one: comingAfter looks
// from the 25th on and adds seven days, giving the 31st. “Last 7 days” has today as its seventh
// day, while “next 30 days” begins today and ends thirty days later.
test.each([
  ['who all on leave tmrw', '2026-12-25'],
  ['2 months from 1 February', '2027-02-01', '2027-03-31'],
  ['from 1 February for a month', '2027-02-01', '2027-02-28'],
  ['1 February theke 2 mash', '2027-02-01', '2027-03-31'],
  ['who off tom', '2026-12-25'],
  ['on leave tmw', '2026-12-25'],
  ['count needles 2mrw', '2026-12-25'],
  ['who is off on 31st', '2026-12-31'],
  ['today', '2026-12-24'],
  ['the day after tomorrow', '2026-12-26'],
  ['who was late before yesterday', '2026-12-22'],
  ['on Friday', '2026-12-25'],
  ['this thursday', '2026-12-24'],
  ['next friday', '2027-01-01'],
  ['next thursday', '2026-12-31'],
  ['coming thursday', '2026-12-31'],
  ['agami brihospotibar', '2026-12-31'],
  ['আগামী বৃহস্পতিবার', '2026-12-31'],
  ['আগামি বৃহস্পতিবারে', '2026-12-31'],
  ['সামনের শুক্রবার', '2026-12-25'],
  ['last sunday', '2026-12-20'],
  ['shukrobar', '2026-12-25'],
  ['মঙ্গলবারে', '2026-12-29'],
  ['25 Dec', '2026-12-25'],
  ['Monday, 28 December 2026', '2026-12-28'],
  ['Jan 3rd', '2027-01-03'],
  ['03/01/2027', '2027-01-03'],
  ['২৮ ডিসেম্বর', '2026-12-28'],
  ['27 tarikh', '2026-12-27'],
  ['on the 2nd', '2027-01-02'],
  ['and the 2nd?', '2027-01-02'],
  ["new year's day", '2027-01-01'],
  ['new year er din', '2027-01-01'],
  ['নতুন বছরের প্রথম দিন', '2027-01-01'],
  ['the new year holiday', '2027-01-01'],
  ['notun bochorer chuti koydin', '2027-01-01'],
  ['next week Sunday to Tuesday', '2026-12-27', '2026-12-29'],
  ['sunday of last week', '2026-12-13'],
  ['the rest of December', '2026-12-24', '2026-12-31'],
  ['27 tarikh theke 29 tarikh', '2026-12-27', '2026-12-29'],
  ['3 days ago', '2026-12-21'],
  ['আগামীকাল', '2026-12-25'],
  ['gotokal', '2026-12-23'],
  ['next week', '2026-12-27', '2027-01-02'],
  ['আগামী সপ্তাহে', '2026-12-27', '2027-01-02'],
  ['porer soptahe', '2026-12-27', '2027-01-02'],
  ['পরের শুক্রবার', '2027-01-01'],
  ['ei soptahe', '2026-12-20', '2026-12-26'],
  ['e mashe koydin late', '2026-12-01', '2026-12-31'],
  ['in December', '2026-12-01', '2026-12-31'],
  ['last December', '2025-12-01', '2025-12-31'],
  ['in jan', '2027-01-01', '2027-01-31'],
  ['november mashe', '2026-11-01', '2026-11-30'],
  ['পে স্লিপ কোথায়, নভেম্বরেরটা লাগবে', '2026-11-01', '2026-11-30'],
  ['গত মাসেরটা দেন', '2026-11-01', '2026-11-30'],
  ['রবিবারেরটা বাতিল', '2026-12-27'],
  ['মে মাসের', '2027-05-01', '2027-05-31'],
  ['last month', '2026-11-01', '2026-11-30'],
  ['and end of last month?', '2026-11-30'],
  ['গত মাসের শেষে', '2026-11-30'],
  ['goto masher sheshe', '2026-11-30'],
  ['at the end of October', '2026-10-31'],
  ['অক্টোবরের শেষে', '2026-10-31'],
  ['at the end of last year', '2025-12-31'],
  ['until the end of last month', '2000-01-01', '2026-11-30'],
  ['by the end of January', '2026-12-24', '2027-01-31'],
  ['in the first week of January', '2027-01-01', '2027-01-07'],
  ['ডিসেম্বরের শেষ সপ্তাহে', '2026-12-25', '2026-12-31'],
  ['last week of this month', '2026-12-25', '2026-12-31'],
  ['agami masher ditiyo soptahe', '2027-01-08', '2027-01-14'],
  ['rent of November 12,000', '2026-11-01', '2026-11-30'],
  ['গত মাসে', '2026-11-01', '2026-11-30'],
  ['gelo mashe', '2026-11-01', '2026-11-30'],
  ['গেল মাসে', '2026-11-01', '2026-11-30'],
  ['the month before last', '2026-10-01', '2026-10-31'],
  ['গত মাসের আগের মাসে', '2026-10-01', '2026-10-31'],
  ['this quarter', '2026-10-01', '2026-12-31'],
  ['in the next 30 days', '2026-12-24', '2027-01-23'],
  ['আগামী ৩০ দিনে', '2026-12-24', '2027-01-23'],
  ['over the last 2 weeks', '2026-12-11', '2026-12-24'],
  ['in the last 7 days', '2026-12-18', '2026-12-24'],
  ['from 28 to 30 Dec', '2026-12-28', '2026-12-30'],
  ['28 theke 30 Dec', '2026-12-28', '2026-12-30'],
  ['২৮ আর ২৯ ডিসেম্বর', '2026-12-28', '2026-12-29'],
  ['Jan 3 to 5', '2027-01-03', '2027-01-05'],
  ['a week off from 3 January', '2027-01-03', '2027-01-09'],
  ['3 January theke ek soptaho', '2027-01-03', '2027-01-09'],
  ['28 to 3 jan', '2026-12-28', '2027-01-03'],
  ['28 Dec - 2 Jan', '2026-12-28', '2027-01-02'],
  ['Monday till Wednesday', '2026-12-28', '2026-12-30'],
  ['Thursday to Sunday', '2026-12-24', '2026-12-27'],
  ['3 days off from Thursday', '2026-12-24', '2026-12-28'],
  ['two days from Sunday', '2026-12-27', '2026-12-28'],
  ['from Thursday for 3 days', '2026-12-24', '2026-12-28'],
  ['robibar theke 3 din', '2026-12-27', '2026-12-29'],
  ['since July', '2026-07-01', '2026-12-24'],
  ['since last monday', '2026-12-21', '2026-12-24'],
  ['from July to now', '2026-07-01', '2026-12-24'],
  ['since monday', '2026-12-21', '2026-12-24'],
  ['sombar theke osustho', '2026-12-21', '2026-12-24'],
  // Friday is closed, and none of them
  ['kal theke 2 din sick leave lagbe', '2026-12-25', '2026-12-28'],
  ['who works this weekend', '2026-12-25', '2026-12-26'],
  ['who came last weekend', '2026-12-18', '2026-12-19'],
  ['until sunday', '2026-12-24', '2026-12-27'],
  ['until thursday', '2026-12-24', '2026-12-31'],
  ['২ জানুয়ারি পর্যন্ত', '2026-12-24', '2027-01-02'],
  ['from the 3rd to the 5th', '2027-01-03', '2027-01-05'],
  ['on the 3rd and 4th of february', '2027-02-03', '2027-02-04'],
  ['february 10 and 11', '2027-02-10', '2027-02-11'],
  ['last monday to wednesday', '2026-12-21', '2026-12-23'],
  ['last week 15 december', '2026-12-15'],
  ['in FY 2025-26', '2025-07-01', '2026-06-30'],
  ['this financial year', '2026-07-01', '2027-06-30'],
])('%s', (text, from, to = from) => {
  // The text goes in as typed, without comparable or withDaysSpelled, so the rules themselves must
  // cope with these spellings, short forms and Bangla digits.
  expect(daysIn(text, clock)).toMatchObject([{ from, to }])
})

// “By” ends on the last day of what is named and “before” on the day ahead of its first: with
// Sunday the 27th, that is the 27th and the 26th. “By next week” thus runs to 2 January. onOneSide
// sees these phrases first, but hands back “before” days that are still ahead, so that byThen can
// start them from today.
test.each([
  ['what must be done by sunday', '2026-12-27'],
  ["what's due before sunday", '2026-12-26'],
  ['robibar er moddhe ki ki kaj', '2026-12-27'],
  ['রবিবারের আগে কী কী কাজ', '2026-12-26'],
  ['which filings are due before the 28th', '2026-12-27'],
  ['by next week', '2027-01-02'],
  ['january er moddhe', '2027-01-31'],
  // what is due on a closed day has to be done before
  ['what must be finished before the weekend', '2026-12-26'],
])('“%s” is all that comes until then', (text, to) => {
  expect(daysIn(comparable(text), clock)).toMatchObject([{ from: clock.today, to }])
})

// The two months come from a rewrite in withDaysSpelled: “go up from october to november” becomes
// “in november compared to october”, and the Bangla one “october er cheye november”. It needs a
// verb of change after the first word. “Increase the rent” begins with the verb, so it is a
// request, and its months stay one period from October on.
test.each([
  ['did sales go up from october to november', true],
  ['khoroch october theke november e koto barse', true],
  ['বিক্রি অক্টোবর থেকে নভেম্বরে বেড়েছে না কমেছে', true],
  ['sales from october to november', false],
  ['increase the rent from october to november', false],
])('“%s” holds two months against each other: %s', (text, areApart) => {
  // Without withDaysSpelled the rewrite wouldn't happen, and daysIn would join each pair into one
  // range.
  const months = daysIn(withDaysSpelled(comparable(text)), clock).map(({ from }) => from.slice(0, 7))
  // Sorted because the English rewrite puts the later month first, and only which months are found
  // matters here.
  expect(months.sort()).toEqual(areApart ? ['2026-10', '2026-11'] : ['2026-10'])
})

// Several months back begin on the first of a month: on 4 February, “last 3 months” goes back to 1
// November. A single one goes back by date: on 1 January it begins on 2 December. “2 months ago”
// is one whole calendar month instead. Income years run from July to June, and Q1 to Q4 are
// counted from July, so Q3 is January to March: in December 2026 that of 2026, on 1 January 2027
// that of 2027.
test.each([
  // on the last days of a year, on its first, and on one with fewer days in the month before
  ['2026-12-30', 'last six months profit', '2026-07-01', '2026-12-30'],
  ['2026-12-30', 'গত ৬ মাসে', '2026-07-01', '2026-12-30'],
  ['2026-12-30', 'expenses of the last twelve months', '2026-01-01', '2026-12-30'],
  ['2027-01-01', 'last 3 months', '2026-10-01', '2027-01-01'],
  ['2027-02-04', 'last 3 months', '2026-11-01', '2027-02-04'],
  ['2027-01-01', 'goto ek mashe', '2026-12-02', '2027-01-01'],
  ['2027-03-31', 'in the last one month', '2027-03-01', '2027-03-31'],
  ['2027-01-01', 'last month', '2026-12-01', '2026-12-31'],
  ['2027-01-01', '2 months ago', '2026-11-01', '2026-11-30'],
  ['2027-03-31', '১ মাস আগে', '2027-02-01', '2027-02-28'],
  ['2027-01-01', 'last 2 years', '2025-01-01', '2027-01-01'],
  ['2027-01-01', '2 bochor age', '2025-01-01', '2025-12-31'],
  ['2027-01-01', 'last year', '2026-01-01', '2026-12-31'],
  ['2027-06-30', 'this income year', '2026-07-01', '2027-06-30'],
  ['2027-07-01', 'last income year', '2026-07-01', '2027-06-30'],
  ['2026-12-30', '2026-27 e koto lav', '2026-07-01', '2027-06-30'],
  ['2026-12-30', '২০২৫-২৬ অর্থবছরে', '2025-07-01', '2026-06-30'],
  ['2026-12-30', 'profit in Q1', '2026-07-01', '2026-09-30'],
  ['2026-12-30', 'profit in Q3', '2026-01-01', '2026-03-31'],
  ['2026-12-30', 'profit in the third quarter', '2026-01-01', '2026-03-31'],
  ['2027-01-01', 'q3 sales', '2027-01-01', '2027-03-31'],
  ['2027-01-01', 'the VAT of Q4 FY 2025-26', '2026-04-01', '2026-06-30'],
  ['2026-12-30', 'ortho bochor 2025-2026', '2025-07-01', '2026-06-30'],
  ...['november last year', 'in november of last year', "last year's november"].map(lastNovember),
  ...['last year in november', 'november 2025', 'november a year ago'].map(lastNovember),
  ...['gato bochorer november e', 'november e goto bochor', 'গত বছর নভেম্বরে', 'গত বছরের নভেম্বর মাসে'].map(
    lastNovember,
  ),
  ['2026-12-30', 'november two years ago', '2024-11-01', '2024-11-30'],
  ['2026-12-30', 'new year holiday list', '2027-01-01', '2027-12-31'],
  ['2026-12-30', 'নতুন বছরের ছুটির তালিকা', '2027-01-01', '2027-12-31'],
  ['2026-12-30', 'this month last year', '2025-12-01', '2025-12-31'],
  ['2026-12-30', 'গত বছর এই মাসে', '2025-12-01', '2025-12-31'],
  ['2026-12-30', 'may this year', '2026-05-01', '2026-05-31'],
  ['2026-12-30', 'in june next year', '2027-06-01', '2027-06-30'],
  ['2026-12-30', 'on 5 november last year', '2025-11-05', '2025-11-05'],
  ['2026-12-30', 'last year on 5 november', '2025-11-05', '2025-11-05'],
  ['2026-12-30', 'at the end of november last year', '2025-11-30', '2025-11-30'],
  ['2026-12-30', 'in the first week of november last year', '2025-11-01', '2025-11-07'],
  ['2026-12-30', 'since november last year', '2025-11-01', '2026-12-30'],
  ...['2025 e koto lav', '2025 te koto bikri', 'Sumi er 2025 er beton', '2025 saler khoroch'].map(year),
  ...['২০২৫ সালে কত খরচ', '২০২৫-এ কত লাভ', '২০২৫ এর খরচ', '2025 sale koto khoroch hoise'].map(year),
  ...['profit 2025', 'total expenses 2025?', '2025 expenses', '2025 sale koto hoise'].map(year),
])('on %s, %s', (today, text, from, to) => {
  // Today is replaced for each row, while the week start and the open days stay those of the
  // clock.
  expect(daysIn(comparable(text), { ...clock, today })).toMatchObject([{ from, to }])
})

// A bare number can be a year when another year is held against it. The next test has the
// counterpart, where amounts of money stay numbers.
test.each([
  'sales in 2026 compared to 2025',
  'compare 2026 with 2025',
  'profit of 2026 vs 2025',
  'did we sell more in 2026 than 2025',
])('“%s” names two years', text => {
  // The years come in the order in which they are said, not by date: daysIn sorts what it finds by
  // its place in the text.
  expect(daysIn(text, { ...clock, today: '2027-01-01' }).map(({ from }) => from)).toEqual([
    '2026-01-01',
    '2025-01-01',
  ])
})

test.each(['who owes more than 2000', 'sales of 1500 compared to 2000 taka'])('“%s” names no year', text => {
  expect(daysIn(text, clock)).toEqual([])
})

/**
 * Builds a whole row for the table about other days. It has to stay a function declaration: those
 * are hoisted, and the table above calls it while the module loads, where a const arrow function
 * would not be defined yet.
 */
function lastNovember(text: string) {
  return ['2026-12-30', text, '2025-11-01', '2025-11-30']
}

/**
 * Declared as a function for the same reason as lastNovember, since the table above maps over it
 * before this point is reached.
 */
function year(text: string) {
  return ['2026-12-30', text, '2025-01-01', '2025-12-31']
}

// “Kal” is yesterday or tomorrow and “porshu” two days to either side, so the tense picks the day.
// A date without a year follows it too: “20 Dec” is 2027 when coming, yet 2026 with no tense.
// Beside a week, inTheirWeek moves weekdays by whole weeks: with last week beginning on the 13th
// and a Monday read as the 21st, eight days lie between, which makes one week back, the 14th.
test.each([
  ['past', 'friday', '2026-12-18'],
  ['past', 'kal', '2026-12-23'],
  ['past', 'kaler', '2026-12-23'],
  ['past', 'monday last week', '2026-12-14'],
  ['past', 'last week sunday', '2026-12-13'],
  ['past', 'goto soptaher robibar', '2026-12-13'],
  ['past', 'গত সপ্তাহের রবিবার', '2026-12-13'],
  ['past', 'goto soptahe robibar', '2026-12-13'],
  ['past', 'this week sunday', '2026-12-20'],
  ['past', 'last week monday to thursday', '2026-12-14', '2026-12-17'],
  ['coming', 'next week monday', '2026-12-28'],
  [undefined, 'yest', '2026-12-23'],
  [undefined, 'ystrday', '2026-12-23'],
  ['coming', 'kal', '2026-12-25'],
  ['past', 'porshu', '2026-12-22'],
  ['coming', '20 Dec', '2027-12-20'],
  ['past', '30 Dec', '2025-12-30'],
  [undefined, '20 Dec', '2026-12-20'],
] as [Clock['tense'], string, string, string?][])('in the %s, %s', (tense, text, from, to = from) => {
  expect(daysIn(text, { ...clock, tense })).toMatchObject([{ from, to }])
})

// A year said at the end holds for the beginning as well, through fromTo. For “30 December to 2
// January 2026” the first day would be 30 December 2026, after the end, so it becomes 30 December
// 2025. For “1 December to 5 December 2025” the same year fits, and no further step back is
// needed.
test.each([
  // leave is entered some weeks late, and planned most of a year ahead
  ['2026-12-30', '12 December', '2026-12-12'],
  ['2026-12-30', 'from 1 to 5 December', '2026-12-01', '2026-12-05'],
  ['2026-12-30', '29 December to 2 January', '2026-12-29', '2027-01-02'],
  ['2026-12-30', '4 days from 28 December', '2026-12-28', '2026-12-31'],
  ['2026-12-30', '5 January', '2027-01-05'],
  ['2026-12-30', '5 July', '2027-07-05'],
  ['2026-12-30', 'on the 20th', '2027-01-20'],
  ['2027-01-05', '28/12', '2026-12-28'],
  ['2027-01-05', '1 December to 5 December 2025', '2025-12-01', '2025-12-05'],
  ['2027-01-05', '30 December to 2 January 2026', '2025-12-30', '2026-01-02'],
])('on %s, leave on %s', (today, text, from, to = from) => {
  expect(daysIn(text, { ...clock, today, tense: 'lately' })).toMatchObject([{ from, to }])
})

// On 4 February, 15 November lies under three months back and would otherwise pass as entered
// late. With isWanted it means November 2027, while 20 January, two weeks ago, still counts as
// late. A year that is said outright is kept.
test.each([
  ['15 to 18 november', '2027-11-15', '2027-11-18'],
  ['28 december to 3 january', '2027-12-28', '2028-01-03'],
  ['১৪ ডিসেম্বর', '2027-12-14'],
  // entered late
  ['20 january', '2027-01-20'],
  ['15 november 2026', '2026-11-15'],
])('in February, whoever wants %s off means the next', (text, from, to = from) => {
  // Without as const the tense would widen to string and no longer fit the type of Clock.
  const wanted = { ...clock, today: '2027-02-04', tense: 'lately', isWanted: true } as const
  expect(daysIn(text, wanted)).toMatchObject([{ from, to }])
})

// The day or month is looked for near what was spoken of, within what the tense allows. Beside 11
// December, “the 14th” is 14 December, which is over by the 24th. Beside 2 December, “the 28th”
// goes back to November, since 28 December is still ahead.
test.each([
  ['lately', '2026-12-23', 'on the 21st', '2026-12-21'],
  ['past', '2026-12-11', 'on the 14th', '2026-12-14'],
  ['past', '2026-11-11', 'on the 28th', '2026-11-28'],
  ['past', '2026-12-02', 'on the 28th', '2026-11-28'],
  ['past', '2026-12-23', 'sunday', '2026-12-20'],
  ['past', '2026-11-10', 'sunday', '2026-11-08'],
  ['past', '2025-03-01', 'in april', '2025-04-01'],
  ['past', '2026-11-01', 'in january', '2026-01-01'],
  ['past', '2026-02-01', 'in november', '2026-11-01'],
  ['past', '2026-01-05', '20 december', '2026-12-20'],
  [undefined, '2027-01-01', 'november', '2026-11-01'],
  [undefined, '2026-11-10', 'sunday', '2026-11-08'],
  ['coming', '2027-03-04', 'on the 5th', '2027-03-05'],
  ['coming', '2027-03-04', 'sunday', '2027-03-07'],
  ['coming', '2026-12-30', 'on the 2nd', '2027-01-02'],
] as const)('in the %s, beside %s, %s', (tense, spokenOf, text, from) => {
  const beside = { from: spokenOf, to: spokenOf }
  // The end is left unchecked because some rows name a whole month and others a day.
  expect(daysIn(text, { ...clock, tense, beside })).toMatchObject([{ from }])
})

// Look-alikes that must not be read: “sunny” and “marching” begin like a day and a month, মেয়ে
// begins with the Bangla for May, and “2025-14” is built like the income year “2025-26” but its
// second part doesn't follow on. “Tom” is tomorrow in “who off tom”, yet somebody's name after
// “tell”.
test.each([
  'who may approve this',
  '31 Feb',
  'OPS-12',
  'a sunny marching band',
  'মেয়ে',
  '10:30',
  'on the 4th floor',
  'on 4th floor',
  'tell tom',
  '2000 er beshi payment',
  'an advance of 2000 taka for Sumi',
  'invoice 2025-14',
])('no day: %s', text => {
  expect(daysIn(text, clock)).toEqual([])
})

// withDaysSpelled gives each listed number its month, so “february 10 and 12” becomes two dates,
// while “5 ar 6 tarikh” stays one range and shows up here by its first day. In “monday and
// sunday”, inTurn moves Sunday the 27th behind Monday the 28th, to 3 January. In “october and
// november last year”, inOneYear takes October back to 2025 too, but not the first of two
// Novembers, which would then be the same month twice.
test.each([
  ['13, 14 and 17 January', ['2027-01-13', '2027-01-14', '2027-01-17']],
  ['১৩ আর ১৭ জানুয়ারি', ['2027-01-13', '2027-01-17']],
  ['26 ar 29 tarikh', ['2026-12-26', '2026-12-29']],
  ['february 10 and 12', ['2027-02-10', '2027-02-12']],
  ['february 10 and 12 people', ['2027-02-10']],
  ['robi o budhbar', ['2026-12-27', '2026-12-30']],
  ['monday and sunday', ['2026-12-28', '2027-01-03']],
  ['robi o soni ke bolo', []],
  ['samner mashe', ['2027-01-01']],
  ['samner brihospotibar', ['2026-12-31']],
  ['deals won last quater', ['2026-07-01']],
  ['compare sales this november and last november', ['2026-11-01', '2025-11-01']],
  ['november sales last year', ['2025-11-01']],
  ["last year's sales in november", ['2025-11-01']],
  ['october er beton koto chilo goto bochor', ['2025-10-01']],
  ['is november better than last year', ['2026-11-01', '2025-01-01']],
  ['sales in october and november last year', ['2025-10-01', '2025-11-01']],
  ['sales of november and november last year', ['2026-11-01', '2025-11-01']],
  ['januarir prothom soptahe', ['2027-01-01']],
  ['কার ছুটি আগামী সপ্তাহেও চলবে', ['2026-12-27']],
  ['agami masheo', ['2027-01-01']],
  ['februarir 5 ar 6 tarikh', ['2027-02-05']],
  ['ফেব্রুয়ারির ৫ আর ৮ তারিখ', ['2027-02-05', '2027-02-08']],
])('%s are days of their own', (text, days) => {
  expect(daysIn(withDaysSpelled(text), clock).map(({ from }) => from)).toEqual(days)
})

test('of a list of days, no more are read than a request is about', () => {
  // daysIn cuts the sorted list at MOST_NAMED before it looks at neighbours, so the later steps
  // work on twenty entries however long the text is. Equal days are not merged: the same date is
  // kept twenty times.
  expect(daysIn('1/1 '.repeat(100_000), clock)).toHaveLength(20)
})

// Time before something begins at FIRST_DAY, 2000-01-01, and time after it ends today. “Before
// december” ends on 30 November even though December is still running, because onOneSide compares
// the first day of the month with today. “After october 2026's salaries” stays October itself, as
// the word behind the month shows that no later time is meant.
test.each([
  ['who joined before 2020', '2000-01-01', '2019-12-31', 'before 2020'],
  ['who joined after 2022', '2023-01-01', '2026-12-24', 'after 2022'],
  ['২০২২ সালের পরে কে কে জয়েন করেছে', '2023-01-01', '2026-12-24', 'after 2022'],
  ['2020 er age ke ke join korse', '2000-01-01', '2019-12-31', 'before 2020'],
  ['koto taka aise 10 december er por', '2026-12-11', '2026-12-24', 'after 10 Dec 2026'],
  ['১০ ডিসেম্বরের পর কত টাকা এসেছে', '2026-12-11', '2026-12-24', 'after 10 Dec 2026'],
  ['how much came in before 10 december', '2000-01-01', '2026-12-09', 'before 10 Dec 2026'],
  ['december er age koto taka aise', '2000-01-01', '2026-11-30', 'before December 2026'],
  ["left after october 2026's salaries", '2026-10-01', '2026-10-31', 'in October 2026'],
  ['spent after october 2026', '2026-11-01', '2026-12-24', 'after October 2026'],
  ['who joined between 2020 and 2022', '2020-01-01', '2022-12-31', 'from 2020 to 2022'],
  ['who joined since 2023', '2023-01-01', '2026-12-24', 'from 1 Jan 2023 to 24 Dec 2026'],
])('“%s” is about all of that time', (text, from, to, label) => {
  // The label is checked as well: onOneSide drops the “in” or “on” in front of a label before it
  // puts “before” or “after” there.
  expect(daysIn(comparable(text), clock)).toMatchObject([{ from, to, label }])
})

// The income year is chosen by the last day of the range, not by today: “before july” ends on 30
// June 2026 and so begins on 1 July 2025. A named time of 300 days or more, such as “before 2026”,
// goes back to FIRST_DAY instead. “August theke october” has its own beginning and is left alone.
test.each([
  ['what did we spend until october', '2026-07-01', '2026-10-31'],
  ['spent up to the end of october', '2026-07-01', '2026-10-31'],
  ['spent by the end of october', '2026-07-01', '2026-10-31'],
  ['october porjonto koto khoroch', '2026-07-01', '2026-10-31'],
  ['অক্টোবর পর্যন্ত কত খরচ', '2026-07-01', '2026-10-31'],
  ['sales before december', '2026-07-01', '2026-11-30'],
  ['december er age koto bikri', '2026-07-01', '2026-11-30'],
  ['sales before july', '2025-07-01', '2026-06-30'],
  ['আজ পর্যন্ত কত খরচ', '2026-07-01', '2026-12-24'],
  ['spent until 15 october', '2026-07-01', '2026-10-15'],
  ['august theke october porjonto koto khoroch', '2026-08-01', '2026-10-31'],
  ['profit before 2026', '2000-01-01', '2025-12-31'],
])('of what adds up, “%s” begins with the income year', (text, from, to) => {
  // yearBegins is a month counted from 1, so 7 is July.
  const named = daysIn(withDaysSpelled(comparable(text)), { ...clock, tense: 'past', yearBegins: 7 })
  expect(named).toMatchObject([{ from, to }])
})

// beginningOf prefers what was spoken of when it begins earlier, reaches at least to the new end
// and is longer than a month. Here that gives 1 January, where yearBegins alone would give 1 July.
test('“until October” after a longer time is a part of that', () => {
  const year = { from: '2026-01-01', to: '2026-12-31' }
  expect(daysIn('until october', { ...clock, tense: 'past', yearBegins: 7, beside: year })).toMatchObject([
    { from: '2026-01-01', to: '2026-10-31' },
  ])
})

// With goesOn, untilNow stretches a single day after “from” to today: Monday the 21st runs to the
// 24th. “Yesterday” is exempt, and a month stays as it is because it isn't a single day.
test.each([
  ['who was absent from monday', '2026-12-21', '2026-12-24'],
  ['costs from the 1st of july', '2026-07-01', '2026-12-24'],
  ['late from 1 to 15 december', '2026-12-01', '2026-12-15'],
  ['sales from yesterday', '2026-12-23', '2026-12-23'],
  ['sales from november', '2026-11-01', '2026-11-30'],
])('of what is looked up, “%s” goes on until now, unless an end is named', (text, from, to) => {
  expect(daysIn(text, { ...clock, tense: 'past', goesOn: true })).toMatchObject([{ from, to }])
})

// Without goesOn, “from” alone doesn't stretch the day; the tense still decides which Monday is
// meant.
test('who wants leave “from monday” or was ill “from monday” names the day on which that begins', () => {
  expect(daysIn('leave from monday', clock)).toMatchObject([{ from: '2026-12-28', to: '2026-12-28' }])
  expect(daysIn('ill from monday', { ...clock, tense: 'past' })).toMatchObject([
    { from: '2026-12-21', to: '2026-12-21' },
  ])
})

// fromNow handles these, since their end is not over yet. It takes “until” or “porjonto” into the
// range's place in the text, so onOneSide no longer finds the word and doesn't move the beginning
// back.
test.each([
  ['who is on leave until february', '2027-02-28'],
  ['what is due until december', '2026-12-31'],
  ['ফেব্রুয়ারি পর্যন্ত কে কে ছুটিতে', '2027-02-28'],
])('“%s” begins today', (text, to) => {
  expect(daysIn(comparable(text), clock)).toMatchObject([{ from: clock.today, to }])
})

// “The year” is the calendar year unless the income year is named, so the first half is January to
// June in one case and July to December in the other. “Last quarter of last year” is likewise
// October to December. Months are split after the 15th, so the second half of November has 15 days
// and that of December 16.
test.each([
  ['sales in the first half of the year', '2026-01-01', '2026-06-30'],
  ['second half of last year', '2025-07-01', '2025-12-31'],
  ['the first six months of 2026', '2026-01-01', '2026-06-30'],
  ['first half of the income year', '2026-07-01', '2026-12-31'],
  ['first half of november', '2026-11-01', '2026-11-15'],
  ['second half of this month', '2026-12-16', '2026-12-31'],
  ['বছরের প্রথম ছয় মাসে কত বিক্রি', '2026-01-01', '2026-06-30'],
  ['bochorer prothom ordhek', '2026-01-01', '2026-06-30'],
  ['goto masher sesh ordheke', '2026-11-16', '2026-11-30'],
  ['sales in the first three months of 2025', '2025-01-01', '2025-03-31'],
  ['last quarter of last year', '2025-10-01', '2025-12-31'],
  ['ortho bochorer prothom 3 mashe', '2026-07-01', '2026-09-30'],
])('“%s” is a part of it', (text, from, to) => {
  expect(daysIn(comparable(text), { ...clock, tense: 'past' })).toMatchObject([{ from, to }])
})

// With no tense set, the new year is all of 2027, where “new year holiday” above is just its first
// day.
test.each([
  ['what expires in the first 3 months of next year', '2027-01-01', '2027-03-31'],
  ['notun bochorer prothom 3 mashe kon licence shesh', '2027-01-01', '2027-03-31'],
  ['নতুন বছরের প্রথম তিন মাসে', '2027-01-01', '2027-03-31'],
  ['which licences end in the new year', '2027-01-01', '2027-12-31'],
  ['notun bochore ki ki renew korte hobe', '2027-01-01', '2027-12-31'],
])('“%s” lies ahead', (text, from, to) => {
  expect(daysIn(comparable(text), clock)).toMatchObject([{ from, to }])
})

// The year comes from beside, not from the clock: after November 2025, it is 2025 although today
// is in 2026.
test.each(['and the whole year?', 'and all year?', 'ar puro bochor?', 'সারা বছরে?'])(
  '“%s” is the year that was spoken of',
  text => {
    const beside = { from: '2025-11-01', to: '2025-11-30' }
    expect(daysIn(comparable(text), { ...clock, beside })).toMatchObject([
      { from: '2025-01-01', to: '2025-12-31' },
    ])
  },
)

test('wishes for the new year name no days', () => {
  expect(daysIn(comparable('notun bochorer shubhechha shobaike'), clock)).toEqual([])
  expect(daysIn(comparable('happy new year everybody'), clock)).toEqual([])
})

// Ranges are joined when the second begins on the day after the first ends: this week ends on the
// 26th and the next begins on the 27th. For “or”, the first must also not be over yet, so October
// and November stay two.
test.each([
  ['any interviews this week or next', ['2026-12-20', '2027-01-02']],
  ['interviews this or next week', ['2026-12-20', '2027-01-02']],
  ['ei mashe ba porer mashe ke ashbe', ['2026-12-01', '2027-01-31']],
  ['এই মাসে বা আগামী মাসে', ['2026-12-01', '2027-01-31']],
  ['this month and next for the licences', ['2026-12-01', '2027-01-31']],
  ['who is off today or tomorrow', ['2026-12-24', '2026-12-25']],
  ['were sales better in october or november', ['2026-10-01', '2026-10-31'], ['2026-11-01', '2026-11-30']],
])('“%s” is about both', (typed, ...days) => {
  // All three functions need this same text, since at and end are places in it and the words
  // between two ranges are cut out by them.
  const text = comparable(typed)
  const named = eitherOfThem(text, oneAfterAnother(text, daysIn(text, clock)), clock.today)
  expect(named.map(({ from, to }) => [from, to])).toEqual(days)
})

// lastCounted keeps the plain count when at least three days are asked for and none of them is
// open. The fourth day, the 31st, is open, so four days are counted as open days from there: 31
// December to 3 January.
test('so many days from a holiday on are those, where all of them are closed', () => {
  // Dates written as year, month and day sort as text, so plain comparison works. This clock has
  // no weekly rest: Friday 1 and Saturday 2 January are open, which the third result relies on.
  const eid: Clock = { ...clock, isOpen: day => day < '2026-12-28' || day > '2026-12-30' }
  const ends = ['3 days off from the 28th', '28 tarikh theke 3 din chuti', '4 days off from the 28th']
  expect(ends.map(text => daysIn(comparable(text), eid)[0]?.to)).toEqual([
    ...['2026-12-30', '2026-12-30'],
    '2027-01-03',
  ])
})
