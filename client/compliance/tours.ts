/*
 * Registers the guided tours of the compliance pages, one per `registerTour` call, as a side
 * effect of importing the module. Nothing is exported, so a tour exists only after some module has
 * imported this one. Each call gives an id, a title and the steps in reading order. A step's `at`
 * names the `data-tour` anchor it speaks about, so renaming an anchor in a component means
 * renaming it here too. `result` tells what follows from the action and may be left out.
 */
import { registerTour } from '../ui/tours'

// Steps run from the headline down to adding a task, with anchors that share the `ov-` prefix. The
// wording repeats facts that the page decides, such as the 60 days ahead, the one-week limit of
// "Do first" and the email to a new owner. Nothing ties the two together, so a change to one of
// those needs a change of text here.
registerTour('compliance.overview', 'Compliance overview', [
  {
    at: 'ov-status',
    title: 'Where you stand',
    body: "The headline says what needs attention first. The bar splits this year's tasks by signal.",
    result: 'Tap a colour to open just those tasks.',
  },
  {
    at: 'ov-needs',
    title: 'Needs you',
    body: 'Requests to you, proof to add, suggestions and setup steps. Tap a row to deal with it.',
    result: 'It opens the right task or page.',
  },
  {
    at: 'ov-first',
    title: 'Do first',
    body: 'Late tasks and ones due this week. Tick the circle once filed, or tap for the guide.',
    result: 'Done tasks leave the list; add the proof.',
  },
  {
    at: 'ov-ahead',
    title: 'Next 60 days',
    body: 'What comes after this week, soonest first.',
    result: 'Open one early to see what to prepare.',
  },
  {
    at: 'ov-glance',
    title: 'At a glance',
    body: 'Your on-time rate and the count for each signal. Tap a count to see those tasks.',
    result: 'Tasks opens with that filter.',
  },
  {
    at: 'ov-area',
    title: 'By area',
    body: "Below, each area's progress this year: VAT, income tax, payroll and more.",
    result: 'Tap an area to see only its tasks.',
  },
  {
    at: 'ov-add',
    title: 'Add a task',
    body: 'For one-offs, like a festival bonus or a board meeting. Give it a due date and an owner.',
    result: 'It shows in Tasks and the owner gets an email.',
  },
])

// Goes from choosing a view, through narrowing it, to working on one task and then on several. The
// names of the views and filters are spelled out in the text, including the 30-day one, so
// renaming or dropping a view leaves this step out of date unless it's edited as well.
registerTour('compliance.tasks', 'Tasks', [
  {
    at: 'tk-views',
    title: 'Which tasks',
    body: "Needs action is what's late or due this week. Switch to all open or done; More views has backlog, late, the next 30 days and everything.",
    result: 'The list and the counts change at once.',
  },
  {
    at: 'tk-search',
    title: 'Search and filter',
    body: 'Search by name, or narrow by due date, area, owner and status.',
    result: 'Clear filters brings every task back.',
  },
  {
    at: 'tk-list',
    title: 'A task',
    body: "Tap a task for its step-by-step guide, files and updates. Tick the circle once it's filed or paid.",
    result: 'It moves to Done; then add the proof.',
  },
  {
    at: 'tk-select',
    title: 'Change many at once',
    body: 'Select picks several tasks, then assign them, set their status or move their due date.',
    result: 'Each new owner gets one email.',
  },
  {
    at: 'tk-add',
    title: 'Add a task',
    body: 'For one-offs, like a festival bonus or a board meeting.',
    result: 'It joins the list and its owner gets an email.',
  },
])

// Filters come first because they decide what the month shows, then moving between months, then a
// day in the grid, and last the list beside it. The grid step explains both the chip colours and
// the shading, so it has to follow any change in how days are marked.
registerTour('compliance.calendar', 'Calendar', [
  {
    at: 'cal-filters',
    title: 'Whose and which',
    body: "Show everyone's deadlines or only yours, one area, or only what needs action.",
    result: 'The month redraws with just those.',
  },
  {
    at: 'cal-nav',
    title: 'Move between months',
    body: 'Use the arrows to go back or ahead. Today brings you back to this month.',
    result: "The grid and the month's list follow.",
  },
  {
    at: 'cal-grid',
    title: 'Pick a day',
    body: 'Each chip is a deadline, coloured by its signal. Shaded days are weekends and public holidays.',
    result: "That day's tasks show alongside.",
  },
  {
    at: 'cal-day',
    title: 'The day and the month',
    body: "Tap a task to open its guide, or tick it once it's done.",
    result: 'Below it: everything due this month.',
  },
])

// Two steps that draw a line between papers kept once for the company and files that come from
// tasks. The second sends people to Documents for the latter, so they don't look for a challan or
// certificate among the company records.
registerTour('compliance.documents', 'Company records', [
  {
    at: 'doc-records',
    title: 'Company records',
    body: 'The papers every company keeps, from incorporation to the trade licence. Upload each one once.',
    result: 'It shows a green tick and setup moves on.',
  },
  {
    at: 'doc-all',
    title: 'Every other file',
    body: 'Challans, acknowledgements and certificates from tasks are in Documents, with everything else the company keeps.',
    result: 'One place to search at audit time.',
  },
])

// One id carries three groups of anchors: `tl-` for the entries of the tools page, `lib-` for the
// filing rules and `co-` for the company details. Keep the prefixes apart when adding a step, as
// they tell which part it belongs to. By its own text, the `co-save` control appears only after a
// change, so its anchor can't be counted on before that.
registerTour('compliance.tools', 'Tools', [
  {
    at: 'tl-calc',
    title: 'Calculators',
    body: 'Tax on a salary, paying a supplier, charging a customer and late penalties. Every number can be changed.',
    result: 'Answers update as you type.',
  },
  {
    at: 'tl-lib',
    title: 'Filing rules',
    body: 'The rules every task is made from. Switch one off, edit its dates and guide, or add your own.',
    result: 'Future tasks follow the change.',
  },
  {
    at: 'tl-company',
    title: 'Company details',
    body: 'Your answers about the company, registration and tax numbers, and the logo.',
    result: 'They go on reminders and pay documents.',
  },
  {
    at: 'lib-filter',
    title: 'Filter by how often',
    body: 'Show every rule, or only monthly, yearly, one-off and so on.',
    result: 'Counts show how many of each.',
  },
  {
    at: 'lib-row',
    title: 'A rule',
    body: 'Tap one to see or edit its dates, reminders, owner and guide.',
    result: 'Saving adds any new tasks it now creates.',
  },
  {
    at: 'lib-toggle',
    title: 'Applies to you',
    body: "Switch a rule off if it doesn't apply.",
    result: 'Its future tasks are marked not needed.',
  },
  {
    at: 'lib-add',
    title: 'Add an obligation',
    body: "For a filing the library doesn't have yet, like a local licence.",
    result: 'Its tasks appear on the calendar.',
  },
  {
    at: 'co-logo',
    title: 'Logo',
    body: 'Upload the company logo, PNG or JPG.',
    result: 'It goes on pay slips and certificates.',
  },
  {
    at: 'co-answers',
    title: 'About your company',
    body: 'Your answers to the setup questions, below. Change answers to switch the filings they decide.',
    result: 'Ones you switched yourself stay as they are.',
  },
  {
    at: 'co-fields',
    title: 'Details',
    body: 'Below: registration and tax numbers, office, bank and the working week.',
    result: "They're printed on reminders and documents.",
  },
  {
    at: 'co-save',
    title: 'Save company details',
    body: 'Shows up once you change something.',
    result: 'Deadlines then skip weekends and holidays.',
  },
])

// Follows a suggestion from research to decision: run it, paste the answer, look through what
// waits, approve pack items together, then open a single one. Two steps make promises to the
// reader, that everything is checked before it's listed and that nothing is added without
// approval. Keep both in line with what the page does.
registerTour('compliance.discover', 'Discover', [
  {
    at: 'dis-run',
    title: 'Research with Claude',
    body: 'Pick what to look for and press Research. Claude opens in a new tab: press send there.',
    result: "Paste Claude's answer here: its findings are checked and listed.",
  },
  {
    at: 'dis-more',
    title: 'Results and settings',
    body: "Paste Claude's answer, or change what Claude knows about you.",
    result: 'Everything is checked before it is listed.',
  },
  {
    at: 'dis-tabs',
    title: 'To decide',
    body: 'New suggestions wait here, the most useful first. Later, Approved and Dismissed keep the rest.',
    result: 'Nothing is added until you approve.',
  },
  {
    at: 'dis-bulk',
    title: 'From your industry pack',
    body: 'Tick the pack items that apply to you and approve them together.',
    result: 'Each lands in your calendar with its steps.',
  },
  {
    at: 'dis-list',
    title: 'A suggestion',
    body: 'Tap one to see why it matters, the sources and the steps.',
    result: 'Approve it, park it, or dismiss it.',
  },
])

// The anchors sit in several components: `vat-deadline` on the deadline strip, `vat-counts` on the
// month's figures, `vat-download` and `vat-attach` on two buttons of `DownloadAll`. `vat-download`
// is on the PDF button, though the step speaks of Excel too. `vat-one` belongs to the heading in
// `RegisterDownloads`, which renders nothing without registers, so that anchor can be absent. The
// register numbers in its text are written by hand, while the list itself takes them from the
// data. Several steps here have no `result`, as they explain something to read and not an action.
registerTour('compliance.vat', 'VAT registers', [
  {
    at: 'vat-deadline',
    title: "The return's deadline",
    body: "When this month's VAT return is due, how many days are left, or that it's filed. Open the return to see its task and the files on it.",
  },
  {
    at: 'vat-month',
    title: 'Pick the month',
    body: 'The month whose return is due next opens first. Pick another to see its records.',
  },
  {
    at: 'vat-profile',
    title: 'Your VAT profile',
    body: 'How the company is registered and which Mushak registers it keeps.',
    result: 'Change it with VAT profile; the registers follow.',
  },
  {
    at: 'vat-counts',
    title: 'The month at a glance',
    body: 'How many records there are, how many still need a detail, and the input and output VAT.',
  },
  {
    at: 'vat-buys',
    title: 'Purchases',
    body: 'Every purchase with VAT from the books. Tap one to fill in what it still needs.',
    result: 'It turns Ready once the register has every detail.',
  },
  {
    at: 'vat-sales',
    title: 'Sales',
    body: 'Every sale with VAT from the books, checked the same way.',
  },
  {
    at: 'vat-download',
    title: 'Download',
    body: 'All the registers together as a PDF or an Excel file, ready for the VAT office.',
  },
  {
    at: 'vat-one',
    title: 'One register at a time',
    body: 'Each register (6.1, 6.2, 6.10) on its own, as a PDF or an Excel file.',
  },
  {
    at: 'vat-attach',
    title: 'Attach to the return',
    body: "Puts the registers on this month's VAT return task in Compliance.",
    result: 'Whoever files the return finds them there.',
  },
])
