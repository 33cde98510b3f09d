/*
 * Holds the wording of the guided tours for the compliance panels as plain data, without logic or
 * state. A tour is a title and an ordered list of steps; a step has a title and a body, nearly
 * always a result line, and usually an 'at' key for the spot it speaks about. The keys share a
 * prefix within a tour, such as ts- or add-. The sentences describe what the panels do but don't
 * control it, so a change in behaviour has to be carried over to the wording by hand.
 */
import type { TourSpec } from '../ui/tours'

/**
 * One list serves all kinds of task, though some steps speak of things that only some tasks have:
 * ts-pay is about salary tasks, and ts-first about filings that this one depends on. The ts-tabs
 * step gives the number of tabs in its title and their names in its body, so adding, dropping or
 * renaming a tab means editing both.
 */
export const TASK_SHEET_TOUR: TourSpec = {
  title: 'A task',
  steps: [
    {
      at: 'ts-props',
      title: 'Status and owner',
      body: 'Change the status, or hand the task to someone else.',
      result: 'A new owner gets an email straight away.',
    },
    {
      at: 'ts-tabs',
      title: 'Four tabs',
      body: 'Roadmap is the guide, Updates the conversation, Documents the files and Details the record.',
      result: 'Counts show open requests and files.',
    },
    {
      at: 'ts-pay',
      title: 'Salary data',
      body: "For salary tasks, the month's pay, TDS and each person's eTDS file sit here.",
      result: 'Open the salary sheet to make or fix them.',
    },
    {
      at: 'ts-first',
      title: 'Do these first',
      body: "Filings this one depends on. A red line means it's due after this task.",
      result: 'Tap one to open it.',
    },
    {
      at: 'ts-steps',
      title: 'Step by step',
      body: 'Tick each step as you go. Links open the official site; Upload saves the proof.',
      result: 'All ticked? Mark the task done.',
    },
    {
      at: 'ts-reqs',
      title: 'Ask someone',
      body: 'Ask for a document, a signature or an answer, even from someone outside the team.',
      result: 'Their upload lands in this task.',
    },
    {
      at: 'ts-post',
      title: 'Post an update',
      body: 'Say what happened, attach a file and pick who to notify.',
      result: "They're emailed and follow the task.",
    },
    {
      at: 'ts-upload',
      title: 'Upload the proof',
      body: 'Add the challan, acknowledgement or certificate. On a computer you can drag a file onto the box.',
      result: "It's kept on the task and in Documents.",
    },
    {
      at: 'ts-keep',
      title: 'Keep these',
      body: 'The papers this filing needs on record, one per line. Upload each against its line.',
      result: "Each one ticks green once it's there.",
    },
    {
      at: 'ts-record',
      title: 'Record the details',
      body: 'Amount paid and a reference link. Below, a pinned note for the acknowledgement number.',
      result: 'Save details keeps them on the task.',
    },
    {
      at: 'ts-rules',
      title: 'The rule behind it',
      body: "The authority, the law and what happens if it's missed.",
      result: 'History below shows who did what.',
    },
  ],
}

/**
 * The order matters to the reader: add-from says that title, area and owner fill in, and the next
 * two steps then explain those same fields. Saving comes last because its result, asking people
 * for documents, needs a task that exists.
 */
export const ADD_TOUR: TourSpec = {
  title: 'Add a task',
  steps: [
    {
      at: 'add-from',
      title: 'From an obligation',
      body: 'Pick a rule from the library to reuse its guide, or keep it a one-off.',
      result: 'The title, area and owner fill in for you.',
    },
    {
      at: 'add-what',
      title: 'What and when',
      body: 'Name the task and give it a due date and an area.',
      result: 'It lands on that date in Tasks.',
    },
    {
      at: 'add-owner',
      title: 'Owner',
      body: 'Whoever does the work. Reminders only go to owners.',
      result: 'They get an email as soon as you add it.',
    },
    {
      at: 'add-save',
      title: 'Add the task',
      body: 'Adds the task and opens it.',
      result: 'Then you can ask people for documents.',
    },
  ],
}

/**
 * Three lines together tell one rule about how far an edit reaches: re-when speaks of future
 * tasks, re-more of new ones, and re-save says that existing tasks keep their dates. For a rule
 * moved from the 15th to the 20th, the reader is told that a task already there stays on the 15th
 * and later ones fall on the 20th. If that behaviour changes, all three need new wording.
 */
export const RULE_TOUR: TourSpec = {
  title: 'Obligation',
  steps: [
    {
      at: 're-name',
      title: 'The obligation',
      body: "Its name, area and the authority it's filed with.",
      result: 'Every task made from it carries these.',
    },
    {
      at: 're-when',
      title: "When it's due",
      body: 'Choose how often it repeats, then the day. The sentence shows the rule in words.',
      result: 'Future tasks are dated from it.',
    },
    {
      at: 're-more',
      title: 'Holidays, reminders, owner',
      body: 'What happens on a weekend or holiday, how many days before to remind, and who owns it by default.',
      result: 'New tasks start with these settings.',
    },
    {
      at: 're-law',
      title: 'Law and penalty',
      body: 'The section it comes from and what missing it costs.',
      result: "Shown on each task's Details tab.",
    },
    {
      at: 're-guide',
      title: 'The guide',
      body: 'What it is, what to have ready, the steps with links, and the papers to keep.',
      result: 'Each task from this rule shows it.',
    },
    {
      at: 're-save',
      title: 'Save obligation',
      body: 'Saving adds any new tasks the rule now creates.',
      result: 'Existing tasks keep their dates.',
    },
  ],
}

/**
 * The three things that ask-what offers, a document, something done or an answer, are the request
 * types Document, Action and Answer that the reply form has a button text for in MAIN_STEPS. A
 * further type would need a word here as well. The promise in ask-who that outsiders see only this
 * request describes what RequestPage draws for them.
 */
export const ASK_TOUR: TourSpec = {
  title: 'Ask someone',
  steps: [
    {
      at: 'ask-what',
      title: 'What you need',
      body: 'A document, something done, or an answer. Say exactly what, and by when.',
      result: 'They see it in their email and in the task.',
    },
    {
      at: 'ask-who',
      title: 'Who to ask',
      body: "Pick teammates, or type outside emails like your accountant's.",
      result: 'Outsiders see only this request.',
    },
    {
      at: 'ask-send',
      title: 'Send',
      body: 'Each person is emailed now, then reminded until they reply.',
      result: "You're emailed when they respond.",
    },
  ],
}

/**
 * The first result carries the exception to "every selected task" in the other lines: tasks that
 * the user can't change are skipped, and the rest still go through. With ten selected and two of
 * them not theirs to change, the wording promises eight changes. If those eight go to one new
 * owner, bulk-note promises one email and not eight.
 */
export const BULK_TOUR: TourSpec = {
  title: 'Change selected tasks',
  steps: [
    {
      at: 'bulk-pick',
      title: 'Pick the change',
      body: 'The new owner, status or due date for every selected task.',
      result: "Tasks you can't change are skipped.",
    },
    {
      at: 'bulk-note',
      title: 'Who hears about it',
      body: 'Each new owner gets one email listing all their new tasks.',
      result: 'No flood of separate emails.',
    },
    {
      at: 'bulk-apply',
      title: 'Apply',
      body: 'Saves the change to every selected task at once.',
      result: 'The selection clears and the list updates.',
    },
  ],
}

/**
 * The sg-sources step has no result line, which shows that a step may go without one. The 30 days
 * in sg-decide are written into the sentence and not taken from a setting, so a different parking
 * time has to be changed here too.
 */
export const SUGGESTION_TOUR: TourSpec = {
  title: 'A suggestion',
  steps: [
    {
      at: 'sg-tags',
      title: 'What kind',
      body: 'Opportunity, obligation or law change, with its area, impact and how sure Claude is.',
      result: 'Law changes and corrections are shown in blue.',
    },
    {
      at: 'sg-why',
      title: 'Why it matters',
      body: 'What it is, what you gain and what happens if you skip it.',
      result: 'Whether it was checked independently is noted below it.',
    },
    {
      at: 'sg-sources',
      title: 'Sources',
      body: 'The official pages it comes from. Open them to check.',
    },
    {
      at: 'sg-steps',
      title: 'Steps',
      body: 'How to do it, with links and the papers to keep.',
      result: "They become the task's roadmap if you approve.",
    },
    {
      at: 'sg-decide',
      title: 'Decide',
      body: 'Approve and assign it, park it for 30 days, or dismiss it with a reason.',
      result: "Dismissed ideas aren't suggested again.",
    },
  ],
}

/**
 * One text covers both outcomes of an approval: an obligation with its roadmap, or a review task
 * for a law change. That is why appr-when offers a single date as well as a repeat. What gets
 * added is explained first, since the owner and date in the later steps apply to it.
 */
export const APPROVE_TOUR: TourSpec = {
  title: 'Approve and assign',
  steps: [
    {
      at: 'appr-what',
      title: 'What this adds',
      body: 'A new obligation with its roadmap, or a review task for a law change.',
      result: 'Nothing else in your library changes.',
    },
    {
      at: 'appr-owner',
      title: 'Owner',
      body: 'Who will look after it.',
      result: 'They get an email with the task.',
    },
    {
      at: 'appr-when',
      title: "When it's due",
      body: 'Once on a date, or repeating. Pick how often and the day.',
      result: 'Its tasks appear on the calendar.',
    },
    {
      at: 'appr-save',
      title: 'Approve',
      body: 'Adds it to Tasks.',
      result: 'The suggestion moves to Approved.',
    },
  ],
}

/**
 * The first step has no 'at', because it says when to come here and points at no field. The other
 * two keep pasting and importing apart: nothing is added by the paste, and the import then sifts.
 * Of five findings, where one lacks an official source and another is already tracked, three would
 * be listed under To decide.
 */
export const PASTE_TOUR: TourSpec = {
  title: "Paste Claude's answer",
  steps: [
    {
      title: 'When to use this',
      body: 'When Claude has finished its research in its own tab.',
      result: 'Its findings come here only this way.',
    },
    {
      at: 'chat-area',
      title: 'Paste the whole reply',
      body: 'Copy everything Claude wrote, exactly as it is, and paste it here.',
      result: 'Nothing is added yet.',
    },
    {
      at: 'chat-go',
      title: 'Import',
      body: "Keeps what has an official source and isn't tracked yet.",
      result: 'What passes is listed under To decide.',
    },
  ],
}

/**
 * Two steps make the same distinction, so they have to change together: the text in set-auto is
 * only what Discover shows about the schedule, while the schedule itself is kept in the user's
 * account with the assistant. Saving here therefore changes the shown line and the brief, not the
 * time at which research runs.
 */
export const RESEARCH_SETTINGS_TOUR: TourSpec = {
  title: 'Research settings',
  steps: [
    {
      at: 'set-profile',
      title: 'About the company',
      body: 'What you sell and to whom, your stage, team and plans. Registration numbers are never included.',
      result: "Claude's next brief uses it.",
    },
    {
      at: 'set-auto',
      title: 'Automatic research',
      body: 'The line shown on Discover about the schedule. The schedule itself lives in your Claude account.',
      result: 'Everyone sees when research runs.',
    },
    {
      at: 'set-save',
      title: 'Save',
      body: 'Saves and rewrites the research brief.',
      result: 'Change the schedule in Claude itself.',
    },
  ],
}
