/*
 * Registers the guided tours for the training pages as soon as the module is imported; it exports
 * nothing, so a page gets its tour by importing it for that effect. Each call gives a tour id, a
 * title and its steps in order. A step's "at" names a spot on the page, as with the "tour" values
 * on the review sections, and has to change together with it.
 */
import { registerTour } from '../ui/tours'

// Goes from the journey as a whole to its stages, then the next step and the rest of the page.
// "result" is optional: the steps that only explain something, such as the locked pages or the
// daily target, leave it out.
registerTour('training.home', 'My onboarding', [
  {
    at: 'track',
    title: 'Your journey',
    body: 'How far you are, stage by stage.',
    result: 'The coloured part of each bar is done.',
  },
  {
    at: 'track-stages',
    title: 'Stages',
    body: 'Click a stage to see its steps.',
    result: 'The bars fill as you finish steps.',
  },
  {
    at: 'home-next',
    title: 'Do this next',
    body: 'Your next step, the most urgent one.',
    result: 'Finished steps go to your reviewer; the next opens on approval.',
  },
  {
    at: 'home-locked',
    title: 'Why some pages are closed',
    body: 'The rest of VexoKX opens when this checkpoint is signed.',
  },
  {
    at: 'home-target',
    title: 'Your daily target',
    body: 'Starts small and steps up each week.',
  },
  {
    at: 'steps-all',
    title: 'All steps',
    body: "Everything, by stage, with who does it and when it's due.",
  },
  { at: 'learn-todo', title: 'Your courses', body: "Courses you've been given. Progress saves as you go." },
])

// These texts make promises about the course player: answers save along the way, the place is
// kept, and quizzes are marked at once while written answers wait for a reviewer. A change to any
// of that behaviour needs a change here too.
registerTour('training.course', 'Course', [
  {
    at: 'player-where',
    title: 'Where you are',
    body: "The lesson and the part you're on. The ring beside it fills as you go.",
    result: 'Your place is kept if you close it and come back.',
  },
  {
    at: 'player-block',
    title: 'One part at a time',
    body: 'Read, watch, or answer. Continue saves your answer as well.',
    result: 'Answers save as you go.',
  },
  {
    at: 'player-nav',
    title: 'Move through it',
    body: 'Continue and Back step between parts. The last one takes you to Finish.',
    result: 'There, press Send it in: quizzes are marked at once, written answers go to your reviewer.',
  },
])

// Follows a course from building to assigning, then to who may design. The line on new attempts
// describes the same rule as the publish step of the builder tour, so the two texts should keep
// agreeing on who gets a newly published version.
registerTour('training.courses', 'Courses', [
  {
    at: 'courses-new',
    title: 'Build a course',
    body: 'Lessons of reading, video, quizzes and answers a person scores.',
    result: "It opens the course builder; publish when it's ready.",
  },
  {
    at: 'courses-list',
    title: 'Your courses',
    body: "Each row shows who it's for, the pass mark and how many passed.",
    result: "Draft courses aren't seen by anyone until published.",
  },
  {
    at: 'course-actions',
    title: 'Preview or edit',
    body: 'Preview walks through it as a learner, without saving answers. Edit opens the builder.',
    result: 'Changes reach new attempts once you publish again.',
  },
  {
    at: 'course-assign',
    title: 'Assign it',
    body: 'Pick people, a whole function or a job title, and an optional due date.',
    result: 'They get a notification and it shows in their learning.',
  },
  {
    at: 'courses-designers',
    title: 'Who can design',
    body: 'Let more people build courses and evaluations.',
    result: 'They see New course and Edit.',
  },
])

// Follows the order of the work: name, lessons, blocks, rules, check, publish. Two rules are
// stated as facts to the designer: an evaluation always has a person checking, and people in the
// middle of a course keep their version. Both have to stay true of the code behind the builder.
registerTour('training.builder', 'Course builder', [
  {
    at: 'cb-course',
    title: 'Name it',
    body: "Choose course or evaluation, give it a title, a one-line purpose and who it's for.",
    result: 'An evaluation always has a person checking the answers.',
  },
  {
    at: 'cb-lessons',
    title: 'Lessons',
    body: 'Split it into short lessons. Add, rename and drag them into order.',
    result: 'Learners go through them in this order.',
  },
  {
    at: 'cb-canvas',
    title: 'The lesson',
    body: 'Each card is one block. Click it to edit; drag the grip to move it; the + between cards inserts one.',
    result: 'Blocks with a problem show a warning dot.',
  },
  {
    at: 'cb-library',
    title: 'Add blocks',
    body: 'Teach with reading, video or a file. Check with quizzes. Writing, voice and mock calls go to a reviewer.',
    result: 'The block lands in the lesson, open for editing.',
  },
  {
    at: 'cb-rules',
    title: 'Rules',
    body: 'Pass mark, who reviews, how many tries.',
    result: 'The header sums them up in one line.',
  },
  {
    at: 'cb-ready',
    title: 'Ready check',
    body: 'A few checks that make the course work well. You can publish once every question is filled in.',
    result: 'It turns green when everything is in place.',
  },
  {
    at: 'cb-publish',
    title: 'Publish',
    body: 'Save keeps a draft. Publish makes this version live.',
    result: 'New assignments get this version; people mid-course keep theirs.',
  },
])

// The first step has no "at", so it is tied to no part of the page. The other two name the
// sections of ReviewsPage, which aren't drawn while their lists are empty. The last one asks for
// the same two remarks that useDecision insists on before it sends anything, and its result
// reflects that a course can need more than one reviewer.
registerTour('training.reviews', 'Reviews', [
  {
    title: 'What waits for you',
    body: 'Steps joiners finished, sign-offs, and written or spoken answers to score.',
    result: 'Each one you clear lets someone move on.',
  },
  {
    at: 'rev-steps',
    title: 'Steps and sign-offs',
    body: 'Open one, read what they logged, then Approve or Send back with a note.',
    result: 'Approving opens their next step; sending back tells them what to fix.',
  },
  {
    at: 'rev-answers',
    title: 'Answers to score',
    body: 'Listen or read, score each line, then write one thing done well and one thing to change.',
    result: 'When enough reviewers have scored, it passes or goes back to them.',
  },
])
