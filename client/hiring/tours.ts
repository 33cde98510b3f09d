/*
 * Registers the guided tours of hiring, as a side effect of being imported: nothing is exported,
 * and each call runs once when the module loads. A tour has a key, a heading and its stops in
 * order; a stop names its anchor in `at`, says what is there, and may add in `result` what using
 * it leads to. Some keys are page names from the hiring module, others stand for a dialog or panel
 * within a page. Anchors are plain strings, so renaming one on a page has to be matched here.
 */
import { registerTour } from '../ui/tours'

// That a new job begins as a draft is also told in the tours `hiring.new` and `hiring.home`, and
// the editor's tour ends on publishing it. Change these texts together if that flow changes.
registerTour('hiring.jobs', 'Jobs', [
  {
    at: 'jobs-new',
    title: 'New job',
    body: 'Start from a role, with its form, tests and scoring ready, or from nothing.',
    result: 'A draft opens. Nobody sees it until you publish it.',
  },
  {
    at: 'jobs-filter',
    title: 'Open, drafts, closed',
    body: 'Switch between the jobs that take applications, those you still write and those that are over.',
  },
  {
    at: 'jobs-row',
    title: 'A job',
    body: 'How many people saw it, applied and were hired, and where its applicants stand.',
    result: 'Its title opens the editor; the menu pauses, closes or copies it.',
  },
])

// Has a key of its own although the module has no page of that name: search opens the same flow as
// `hiring.jobs` with `new` set to `1`. The stops go from searching to picking, with the blank job
// last as the way out for whoever finds no role.
registerTour('hiring.new', 'New job', [
  {
    at: 'new-search',
    title: 'Find a role',
    body: 'Type what the person will do, such as “sales” or “sewing”.',
  },
  {
    at: 'new-roles',
    title: 'Pick one',
    body: 'Each comes with a form, tests and a rubric that you can change as you like.',
    result: 'A draft opens in the editor.',
  },
  { at: 'new-blank', title: 'Or start blank', body: 'For a job that is like no other.' },
])

// Keyed `hiring.home`, the name that the navigation and search use for this page, and not the bare
// `hiring` under which the module lists it. Several results here promise a jump to a filtered list
// of applicants; the `hc-chips` stop of the Candidates tour explains what somebody finds on
// arriving there.
registerTour('hiring.home', 'Hiring', [
  {
    at: 'hh-kpis',
    title: 'At a glance',
    body: 'Who applied in the period, who waits for you, who was hired, and how long that took.',
    result: 'A number opens the applicants behind it.',
  },
  {
    at: 'hh-funnel',
    title: 'Where applicants get to',
    body: 'From beginning an application to being hired.',
    result: 'A stage opens Candidates with those who reached it.',
  },
  {
    at: 'hh-sources',
    title: 'Sources',
    body: 'Which links bring applicants, and which bring people you hire.',
    result: 'A source opens its applicants.',
  },
  {
    at: 'hh-queue',
    title: 'Review next',
    body: 'Whoever has waited longest stands first, with what the tests say.',
    result: 'Open one to read and score their answers.',
  },
  { at: 'hh-attention', title: 'Needs attention', body: 'Jobs that close soon, pile up or get nobody.' },
  {
    at: 'hh-new',
    title: 'New job',
    body: 'Pick a role from the library; its form, tests and scoring come along.',
    result: 'The editor opens on a draft.',
  },
])

// The filters come first because the charts in the later stops all follow them. The `ha-` anchors
// are kept apart from the `hh-` ones of the home page, although both pages have numbers, a funnel
// and sources, so a stop can't be moved between the two tours without changing its anchor.
registerTour('hiring.analytics', 'Analytics', [
  {
    at: 'ha-filters',
    title: 'Filters',
    body: 'Pick when people started, a job or a source. Every chart follows.',
    result: 'The table button of a chart shows its numbers.',
  },
  { at: 'ha-kpis', title: 'At a glance', body: 'Most of these open the applicants they count.' },
  {
    at: 'ha-funnel',
    title: 'Funnel',
    body: 'From the first click to staying, and the screen at which others stop.',
    result: 'Click any bar or cell to see who is behind it.',
  },
  {
    at: 'ha-sources',
    title: 'Sources',
    body: 'What each link brings, and what an applicant or a hire costs.',
  },
  {
    at: 'ha-steps',
    title: 'Assessment health',
    body: 'Who finishes each step and who passes it, question by question.',
  },
  {
    at: 'ha-reviewers',
    title: 'Reviewers',
    body: 'How fast each reviewer answers, and how far their scores differ.',
  },
  {
    at: 'ha-quality',
    title: 'Quality of hire',
    body: 'Which sources, scores and reviewers bring people who last.',
  },
])

// After the tab bar, the stops follow the tabs from left to right: Details (`hd-`), Form (`hf-`),
// Steps (`hj-`), Contract (`hc-`), Onboarding (`hk-`), Review (`hr-`), Links (`hl-`) and Preview
// (`hp-`). The two that belong to no single tab, what is still missing and publishing, come last.
// A tab that is added, renamed or moved needs its stops moved too, and the list of names in the
// first stop rewritten. `hj-` serves both the Steps tab and the frame around the tabs.
registerTour('hiring.job', 'Job editor', [
  {
    at: 'hj-tabs',
    title: 'The tabs',
    body: 'Details, Form, Steps, Contract, Onboarding, Review, Links and Preview: a job is written from left to right.',
    result: 'A dot marks a tab that still needs something.',
  },
  {
    at: 'hd-role',
    title: 'Role',
    body: 'A role from the library fills the form, the steps and the scoring. Everything can be changed.',
  },
  {
    at: 'hf-palette',
    title: 'Form questions',
    body: 'Drag a kind of question into the form, and drag its cards to put them in order.',
    result: 'A card opens its editor.',
  },
  {
    at: 'hf-field',
    title: 'A question',
    body: 'It can be required, and an answer can knock an applicant out.',
  },
  {
    at: 'hj-palette',
    title: 'Blocks',
    body: 'Drag one onto a step. The first group is marked automatically, the second is scored by a reviewer.',
  },
  {
    at: 'hj-step-head',
    title: 'Steps',
    body: 'Each is done in one go. Drag its number to change the order.',
    result: 'Its name opens the timer and the pass mark.',
  },
  {
    at: 'hj-block',
    title: 'A block',
    body: 'Drag it within its step or to another one, and click it to edit.',
  },
  {
    at: 'hc-pick',
    title: 'Contract',
    body: 'What people who are hired for this job read and accept before they join.',
  },
  {
    at: 'hc-terms',
    title: 'Terms',
    body: 'Pay, hours and notice of this job. They fill in the contract, which you see beside them.',
  },
  {
    at: 'hc-amend',
    title: 'The library',
    body: 'Where contracts are written, signed for the company and put on the letterhead.',
    result: 'Contracts that were sent keep the version they were sent with.',
  },
  {
    at: 'hk-pick',
    title: 'Onboarding',
    body: 'The journey that people hired through this job follow in their first weeks.',
    result: 'Their plan starts when their joining is approved.',
  },
  {
    at: 'hr-rubric',
    title: 'Rubric',
    body: 'Reviewers score each line from 1 to 5, and read here what a 1, a 3 and a 5 look like.',
  },
  {
    at: 'hr-settings',
    title: 'Review rules',
    body: 'How many people review, from which score on somebody passes, and whether names are hidden.',
  },
  {
    at: 'hl-sources',
    title: 'Links',
    body: 'One for each place where you post the job, each counted by itself.',
    result: 'Copy it, or take its QR code for a poster.',
  },
  {
    at: 'hl-button',
    title: 'Website button',
    body: 'A button to paste into your own website, where the job is described.',
  },
  {
    at: 'hp-device',
    title: 'Preview',
    body: 'Everything that applicants will see, on a phone or a computer.',
  },
  {
    at: 'hj-ready',
    title: 'Ready to publish',
    body: 'What the job still needs. Fix leads to the place.',
  },
  {
    at: 'hj-publish',
    title: 'Publish',
    body: 'Opens the job for applicants.',
    result: 'Its links start taking applications.',
  },
])

// Carries on from the `hj-block` stop of the editor's tour, which ends with clicking a block to
// edit it. It is a tour apart because these anchors belong to the block's own editor, not to the
// step that holds it.
registerTour('hiring.job.block', 'Block editor', [
  {
    at: 'hj-block-q',
    title: 'The question',
    body: 'What applicants read, with a line in Bangla for those who prefer it.',
  },
  {
    at: 'hj-block-timing',
    title: 'Recording',
    body: 'The time to think, the longest answer and how often they may try.',
    result: 'They record on their phone, or upload a file.',
  },
])

// Shares the prefix `hf-` with the Form stops of the editor's tour, so a new anchor in either has
// to differ from those of both. The knock-out result names two outcomes, a flag or a delayed
// refusal; the delay of a day is written into the text and won't follow a changed rule by itself.
registerTour('hiring.job.field', 'Question editor', [
  { at: 'hf-label', title: 'The question', body: 'Ask for one thing, in plain words.' },
  {
    at: 'hf-kind',
    title: 'Kind and required',
    body: 'How it is answered, and whether somebody can go on without it.',
  },
  {
    at: 'hf-knockout',
    title: 'Knock-out',
    body: 'An answer that rules somebody out, with the reason that reviewers see.',
    result: 'The application is flagged, or turned down after a day where you chose that.',
  },
])

// Names video, phone and in person outright, so another way to meet has to be added to this text
// by hand. The same goes for the chips of the invite, listed here as name, time and place.
registerTour('hiring.job.call', 'Live call step', [
  { at: 'hcall-mode', title: "How you'll meet", body: 'By video, by phone or in person.' },
  { at: 'hcall-panel', title: 'The panel', body: 'Who meets the applicants. They get the invite too.' },
  {
    at: 'hcall-invite',
    title: 'The invite',
    body: 'What the email says. The chips put in the name, the time and the place.',
    result: 'The preview shows the email as it arrives.',
  },
])

// Runs from the link to the switch that puts the page live, as the link lists open jobs only once
// that is done. The retention stop gives no period, since that is whatever the setting on the page
// says; keep a number out of this text.
registerTour('hiring.careers', 'Careers page', [
  { at: 'hcp-link', title: 'Your link', body: "Put it on your website's Careers menu, or on a poster." },
  {
    at: 'hcp-settings',
    title: 'The page',
    body: 'Its address, a few words about working with you, and its colour.',
  },
  {
    at: 'hcp-retention',
    title: 'Keeping data',
    body: 'After how long the data of people you did not hire is deleted.',
  },
  { at: 'hcp-preview', title: 'Preview', body: 'The page as visitors see it, on a phone or a computer.' },
  {
    at: 'hcp-publish',
    title: 'Live',
    body: 'Shows the page to visitors, or hides it.',
    result: 'Once live, its link lists your open jobs.',
  },
])

// Its `hc-` anchors share their prefix with the Contract stops of the editor's tour (`hc-pick`,
// `hc-terms`, `hc-amend`), so check both before adding one. Some stops describe only one form of
// the page: columns to drag between belong to the board, ticking several people to the table, and
// `hc-group` speaks of a single job.
registerTour('hiring.candidates', 'Candidates', [
  {
    at: 'hc-view',
    title: 'Board or table',
    body: 'The board shows where everybody stands; the table sorts them, and has those who withdrew as well.',
  },
  {
    at: 'hc-filters',
    title: 'Filters',
    body: 'By job, status, source, score and days, or by part of a name, a phone number or an ID.',
    result: 'The list narrows at once, and so do its downloads.',
  },
  {
    at: 'hc-chips',
    title: 'From a chart',
    body: 'What you pressed on another page narrows the list here. Press a chip to take it off.',
  },
  {
    at: 'hc-group',
    title: 'By step',
    body: 'Of one job, see at which step people are who are still applying.',
  },
  {
    at: 'hc-lane',
    title: 'Drag to decide',
    body: 'On a computer, drag a card to another column to decide. Only the job’s hiring manager can.',
    result: 'Approving asks for the start date, turning down confirms the email.',
  },
  {
    at: 'hc-table',
    title: 'Tick several',
    body: 'Tick people to turn them down together. Each gets the kind email.',
  },
])

// Follows the order of a review: where the applicant stands, what they answered, what was marked
// automatically, then the reviewer's own score and the decision. The 1 to 5 scale is also named in
// the `hr-rubric` stop of the editor's tour, so the two have to agree. That others' scores stay
// hidden until one's own is saved is told only here.
registerTour('hiring.candidate', 'Application', [
  {
    at: 'hv-status',
    title: 'Where they are',
    body: 'Their status, and whatever the form’s rules marked.',
  },
  { at: 'hv-steps', title: 'Answers', body: 'The form, then each test with the share that was right.' },
  {
    at: 'hv-answers',
    title: 'Their answers',
    body: 'What they wrote, chose, recorded and sent, with what to look for.',
  },
  {
    at: 'hv-call',
    title: 'Live call',
    body: 'When they meet the panel, and whether they come.',
  },
  {
    at: 'hv-auto',
    title: 'Auto score',
    body: 'What the service could mark by itself, against each pass mark.',
  },
  {
    at: 'hv-rubric',
    title: 'Your score',
    body: 'Score each line from 1 to 5 and make your call.',
    result: "Others' scores show once yours is saved.",
  },
  { at: 'hv-timeline', title: 'Timeline', body: 'What happened so far, and who did it.' },
  {
    at: 'hv-decide',
    title: 'Decide',
    body: 'Approve, move to review, hold or turn down.',
    result: 'Approval mails them the way to their joining steps.',
  },
])
