/*
 * Registers two guided tours at import time: one for the journey builder's board and one for its
 * step editor. The module exports nothing, so the tours exist once something imports it for that
 * effect. A stop pairs an `at` name with a title, a body that says what to do, and mostly a
 * `result` that says what follows.
 */
import { registerTour } from '../../ui/tours'

// These texts promise behaviour that lives elsewhere, so they must change with it. Dragging a
// stage's number, for example, ends in `dropStageOn` of the builder hook, and the preview stop
// rests on `setPreview`.
registerTour('training.templates', 'Journey builder', [
  {
    at: 'jb-journey',
    title: 'Your journeys',
    body: 'Rename the journey here. One is marked for new joiners.',
    result: 'Approving a joiner starts their plan from that one.',
  },
  {
    at: 'jb-tracks',
    title: 'Roles',
    body: "Everyone's steps, or one role's. Search, or add a role from the library.",
    result: 'A joiner only ever sees Everyone plus their own role.',
  },
  {
    at: 'jb-stage-head',
    title: 'Stages',
    body: 'Each column is a stage. Drag its number to reorder; its ⋯ menu renames, moves or adds one after.',
    result: "Stages run in this order on the joiner's track.",
  },
  {
    at: 'jb-step',
    title: 'A step',
    body: "Drag to move it. Click it to edit who does it, when it's due and who checks it.",
    result: 'Changes show on the card at once.',
  },
  {
    at: 'jb-gate',
    title: 'Checkpoints',
    body: "Flags on the track. “The rest of VexoKX” stays closed until it's signed.",
    result: 'Live leads open for sellers when theirs is signed.',
  },
  {
    at: 'jb-preview',
    title: 'As a joiner',
    body: 'See the race track a new joiner walks for this role.',
    result: 'Only their own steps and checkpoints show.',
  },
  {
    at: 'jb-save',
    title: 'Save',
    body: 'New joiners get the saved version. The ? menu has a hands-on guide.',
    result: 'People already joining keep their own plan.',
  },
])

// Registered under its own key, so it stands apart from the board's tour. Its last stop has no
// `result`, since that text explains two labels and not an action.
registerTour('training.templates.step', 'Step editor', [
  {
    at: 'jb-step-kind',
    title: 'Kind and owner',
    body: 'What sort of step it is, and who does it.',
    result: 'The card shows both, and each person sees their own steps.',
  },
  {
    at: 'jb-step-when',
    title: "When it's due",
    body: 'A number of days from a moment you pick, like their first day.',
    result: 'Each joiner gets real dates from their own start date.',
  },
  {
    at: 'jb-step-course',
    title: 'Linked course',
    body: 'The joiner opens the course from this step; passing it ticks the step.',
    result: 'Draft courses open for joiners once published.',
  },
  {
    at: 'jb-step-review',
    title: 'Checks and checkpoints',
    body: "Who checks a joiner's step; for a checkpoint, who signs and what it opens.",
    result: 'Checked steps wait in Reviews; approval opens the next.',
  },
  {
    at: 'jb-step-legal',
    title: 'Law or good practice',
    body: '“Required by law” cites the rule it rests on; “Good practice” is strongly advised but not a legal duty.',
  },
])
