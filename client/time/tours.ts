/*
 * Registers the guided tours of the Time pages. It exports nothing: the calls run once when the
 * module is first imported, so the bare import in the Time module is what makes the tours exist.
 * Each tour is keyed by the page name used in that module's page table, and its steps point to
 * elements through their data-tour marks. A mark renamed in a page has to be renamed here as well.
 */
import { registerTour } from '../ui/tours'

// Steps are listed in reading order: check in first, then the balances, then asking for leave.
registerTour('time.home', 'Time', [
  {
    at: 'time-checkin',
    title: 'Check in',
    body: 'Tap when you start and when you leave. Late and half days are worked out for you.',
    result: 'Your manager sees who is in, and payroll gets the days.',
  },
  {
    at: 'time-balances',
    title: "What's left",
    body: 'Each kind of leave shows the days you have left, what you used and what is waiting.',
    result: 'No more asking the People admin.',
  },
  {
    at: 'time-ask',
    title: 'Ask for time off',
    body: 'Pick the kind, the days and send. You see what it costs before you send.',
    result: 'Your manager gets it at once and can approve in one tap.',
  },
])

// The first step shares its title with one on the home page but points to a mark of its own, so
// the two can be changed apart.
registerTour('time.leave', 'Leave', [
  {
    at: 'leave-ask',
    title: 'Ask for time off',
    body: "Pick the kind and the days. It shows the days it uses and what you'll have left.",
    result: 'Your manager approves in one tap.',
  },
  {
    at: 'leave-list',
    title: 'Every request',
    body: 'Waiting ones come first. Managers approve or decline right here; a decline needs a reason.',
    result: 'The person is told at once.',
  },
])

// Covers the two kinds of request separately, leave and attendance corrections, each under its own
// mark.
registerTour('time.approvals', 'Approvals', [
  {
    at: 'appr-leave',
    title: 'Leave waiting for you',
    body: 'Requests from people whose leave you approve, with the dates and days. Approve, or decline with a reason.',
    result: "They're told at once.",
  },
  {
    at: 'appr-fixes',
    title: 'Attendance fixes',
    body: 'When someone forgot to check in or out, they ask for the day to be corrected.',
    result: 'Approved, the day counts as they asked; declined, they see your reason.',
  },
])

// The title of the first step promises four numbers and its text names them in turn, so both need
// changing if the tiles change.
registerTour('time.attendance', 'Attendance', [
  {
    at: 'att-tiles',
    title: 'The day in four numbers',
    body: "Who's in, how many came on time, who's late and who isn't in. Tap one to see just those people.",
    result: 'On time counts only hours with a set start time.',
  },
  {
    at: 'att-register',
    title: "Today's register",
    body: 'Everyone you manage, their status and times. Tap a row to correct it.',
    result: 'Corrections are kept in the history.',
  },
])

// The words quoted here, such as Late, Away and Off, are meant to be found in the grid, so they
// have to match what it prints.
registerTour('time.calendar', 'Schedule', [
  {
    at: 'sched-grid',
    title: 'Who works when',
    body: 'Each day says it in a word: the hours someone works, On time, Late, Away or Off. Tap any day for the details.',
    result: 'Plan around people before you promise dates.',
  },
])

registerTour('time.holidays', 'Holidays', [
  {
    at: 'hol-load',
    title: 'Public holidays in one tap',
    body: "Adds this year's public holidays and Eid closures. Moon-based days are marked and can be moved.",
    result: 'Leave and deadlines skip these days.',
  },
])

// The last two steps point into sections that are only rendered while open. For these, "behind"
// names the navigation button of the section, whose mark is "setup-to-" plus the section's id, as
// built by the setup page. The first step needs the navigation itself, which is there only for
// somebody who is offered more than one section.
registerTour('time.setup', 'Time setup', [
  {
    at: 'setup-nav',
    title: 'Every setting in one place',
    body: 'Work week, work patterns, attendance, limits, locations and kinds of leave each have a section.',
    result: 'Links from other pages open the right one.',
  },
  {
    at: 'setup-week',
    behind: 'setup-to-week',
    title: 'Your work week',
    body: "Tap the days you're closed. Leave never counts them.",
    result: 'A Sunday to Thursday week, or whatever you run.',
  },
  {
    at: 'setup-patterns',
    behind: 'setup-to-patterns',
    title: 'Work patterns',
    body: 'Say what each person is expected to work: fixed hours, hours a day, hours a week or not tracked.',
    result: "Attendance and reviews follow each person's pattern.",
  },
])

// These steps have no result line, so that field is optional, unlike the mark, title and body that
// every step here carries.
registerTour('time.locations', 'Check-in locations', [
  {
    at: 'loc-period',
    title: 'Pick the period',
    body: 'Today, the last week, month or three months. Pick a person to see only theirs.',
  },
  {
    at: 'loc-figures',
    title: 'At a glance',
    body: 'How many check-ins were at home or the office, and how many days are flagged. Tap Flagged to work them in My work.',
  },
  {
    at: 'loc-map',
    title: 'The map',
    body: 'A face for each check-in and check-out. Faces at one spot share a pin; tap one to see that day alone.',
  },
  {
    at: 'loc-log',
    title: 'The log',
    body: 'One line per person per day. Tap it to open the day: the timeline, where it was, and its review if it has one.',
  },
])
