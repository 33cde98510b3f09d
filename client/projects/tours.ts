/*
 * Registers the guided tours of the projects pages, purely as a side effect of being imported; it
 * exports nothing. Each call gives a tour id, a title and an ordered list of steps, and each step
 * has a title and a body. A step may also have a result, and an at that names a place on the page:
 * pj-teams, for one, is the string that the teams section passes to its heading as tour. Such a
 * name has to be changed in both places together.
 */
import { registerTour } from '../ui/tours'

// No step here has an at, so the tour is tied to no particular element. The body spells out the
// quick-add signs and the Bangla day words, and has to change along with whatever reads them.
registerTour('projects.mywork', 'My work', [
  {
    title: 'One list for everything',
    body: 'Your items, compliance tasks you own, onboarding steps, interviews and leave to approve, in the order they need you.',
    result: 'Each opens where it lives; finish it there and it leaves this list.',
  },
  {
    title: 'Add in one line',
    body: 'Type “Call the bank @name friday #label !high”: @ picks a person, # a label, ! the priority, and a day sets the date. Bangla words work too: aj, kal, porshu.',
    result: 'Enter adds it.',
  },
])

// The steps go from the tabs through the filter and the layout to starting a project.
registerTour('projects.list', 'Projects', [
  {
    at: 'pj-tabs',
    title: 'Work, in one place',
    body: 'My work and Items are the day-to-day lists; Projects, Goals and Insights are the bigger picture.',
    result: 'Each tab keeps its own filters in the address, so you can share it.',
  },
  {
    at: 'pj-show',
    title: 'Active, finished, archived',
    body: "Projects you're running now, the ones finished, and the ones put away.",
    result: 'Archived projects keep their items and can be restored.',
  },
  {
    at: 'pj-layout',
    title: 'Cards or a timeline',
    body: 'Cards show progress and the next milestone; the timeline shows every project against its dates.',
    result: 'Switch any time; nothing about the projects changes.',
  },
  {
    at: 'pj-new',
    title: 'Start a project',
    body: 'Give it one outcome and a date, like “Open a second office by March”, then split it into milestones.',
    result: 'Items from any team can belong to it.',
  },
])

// Explains reading a goal before setting one. Its place names share the pj- prefix with the list,
// insights and settings tours, so a new one must differ from all of theirs.
registerTour('projects.goals', 'Goals', [
  {
    at: 'pj-goals',
    title: 'Goals and their pace',
    body: 'Each goal shows how far it has come against the time gone, so you see early when one is slipping.',
    result: 'Open one to see the projects that feed it.',
  },
  {
    at: 'pj-goal-new',
    title: 'Set a goal',
    body: 'A number and a date, like “100 paying customers by 31 December”. Then link the projects that get you there.',
    result: 'Progress updates as linked projects move.',
  },
])

// Scope comes first because the steps after it describe numbers that depend on that choice.
registerTour('projects.insights', 'Work insights', [
  {
    at: 'pj-scope',
    title: 'Whose work',
    body: "Your own, your team's, or the company's, as far as you can see.",
    result: 'Every number below follows the choice.',
  },
  {
    at: 'pj-kpis',
    title: 'The headline numbers',
    body: 'Open, late, due this week, done this week and waiting, for what you picked.',
    result: 'Click a number to open those items.',
  },
  {
    at: 'pj-weekly',
    title: 'Finished against added',
    body: 'More added than finished, week after week, means the list only grows.',
    result: 'Use it to decide what to drop, not who to blame.',
  },
])

// Covers the page where teams and labels stand side by side, in the order in which that page
// renders them.
registerTour('projects.settings', 'Teams and labels', [
  {
    at: 'pj-teams',
    title: 'Teams',
    body: 'Any department can have a team. Its code numbers the items (OPS-12) and its statuses are its own.',
    result: "Open a team to change who's in it and who can see its work.",
  },
  {
    at: 'pj-labels',
    title: 'Labels everyone shares',
    body: 'A short list of labels, like Bug or Request, used across every team.',
    result: 'Filters and insights can split work by label.',
  },
])

// The tour of one project, not of the list, with place names that start with pp-. The steps on
// tabs and on scope have no result, so that field has to stay optional.
registerTour('projects.project', 'Project', [
  {
    at: 'pp-head',
    title: "How it's going",
    body: 'How much is done, how much of the time is used, its health, lead, target and goal.',
    result: "Behind pace shows in amber before it's late.",
  },
  {
    at: 'pp-tabs',
    title: 'Overview and items',
    body: 'The plan and its updates, or every item in the project with the same filters as Items.',
  },
  {
    at: 'pp-milestones',
    title: 'Milestones',
    body: 'Checkpoints with a date and progress.',
    result: 'Click one to see its items.',
  },
  {
    at: 'pp-updates',
    title: 'Updates',
    body: "A short note on how it's going and its health. Write one, or let Vexo draft it.",
    result: 'The lead and members are told.',
  },
  {
    at: 'pp-burnup',
    title: 'Done against scope',
    body: "The gap between the lines is what's left. A rising top line means work is being added.",
  },
])

// For a single item; its id differs by one letter from projects.issues, the tour of the item list,
// so take care when searching or renaming. Place names here start with pi-.
registerTour('projects.issue', 'Item', [
  {
    at: 'pi-details',
    title: 'Details',
    body: 'Status, priority, who has it, the due date, labels and project. Click any one to change it.',
    result: 'Whoever follows the item hears about the change.',
  },
  {
    at: 'pi-subs',
    title: 'Sub-items',
    body: 'Break the work into steps. Each one has its own owner and date.',
    result: "The bar fills as they're done.",
  },
  {
    at: 'pi-talk',
    title: 'Comments',
    body: 'Talk it through here. Mention someone with @ to bring them in.',
  },
  {
    at: 'pi-follow',
    title: 'Follow',
    body: 'Hear about every change and comment on this item.',
  },
])

// Like the tour of My work, this one names no places. The shortcut letters are plain text: S A P L
// D M stand in the same order as the actions listed after them, so adding or moving one means
// editing both halves of the sentence.
registerTour('projects.issues', 'Items', [
  {
    title: 'Filter like a pro',
    body: 'Filter › pick what to filter by, then the values. Click the words in a chip to change it: “is” becomes “is not”.',
    result: 'Save filters you use often as a View.',
  },
  {
    title: 'Keyboard',
    body: 'J and K move, Space peeks, X picks, S A P L D M change status, assignee, priority, labels, due date and project. Press ? for the full list.',
    result: 'Right-click any item for the same actions.',
  },
])
