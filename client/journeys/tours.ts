/*
 * Registers the guided tours of two pages as a side effect of being imported. It exports nothing,
 * so the tours exist only once some module has loaded it. Each entry ties a short text to a part
 * of the page through `at`.
 */
import { registerTour } from '../ui/tours'

// The first entry speaks of a board without joiners, the later ones of a board that has some.
// `result` is optional and tells what comes of the action in `body`.
registerTour('training.board', 'Joiners', [
  {
    at: 'board-empty',
    title: 'Nobody joining yet',
    body: 'Invite someone in People › Joining. When you approve them, their plan starts here.',
    result: 'Their journey comes from the one marked for new joiners.',
  },
  {
    at: 'board-kpis',
    title: 'At a glance',
    body: "Who's joining, who needs help, and what's waiting for review.",
    result: 'Click a number to filter.',
  },
  {
    at: 'board-stages',
    title: 'Where everyone is',
    body: 'Joiners by stage. Click a stage to filter the list.',
  },
  {
    at: 'board-risk',
    title: 'Who needs help',
    body: "Each warning says why, and whether it's on the joiner or on us.",
  },
  { at: 'board-filters', title: 'Filter', body: 'By role, stage or risk.' },
  {
    at: 'board-list',
    title: 'Joiners',
    body: 'Open anyone to see their journey and set their buddy.',
    result: 'Their full plan opens.',
  },
])

// These entries only explain what is on the page, so none has a `result`.
registerTour('training.person', "Joiner's plan", [
  { at: 'person-kpis', title: 'Progress', body: 'Steps approved, waiting for review, and past due.' },
  {
    at: 'track',
    title: 'Their journey',
    body: 'Where they are on the track. Hover a step for who acts and when.',
  },
  { at: 'person-steps', title: 'Every step', body: "By stage, with status and who it's with." },
  {
    at: 'person-setup',
    title: 'Setup',
    body: 'Manager, People reviewer and buddy. The buddy is told at once.',
  },
  {
    at: 'person-target',
    title: 'Their target',
    body: 'Hold it at a level while they work on quality; they see your reason.',
  },
])
