/*
 * Registers the guided tour of the secretarial page as soon as the module is imported, which the
 * page does for that effect alone. A step's "at" names the element it points to and has to match a
 * data-tour attribute or tour prop on the page, so the two must be renamed together. Some targets,
 * such as cs-setup and cs-waiting, are on screen only while there is something to show.
 */
import { registerTour } from '../ui/tours'

registerTour('compliance.secretarial', 'Company secretarial', [
  {
    title: 'The company book',
    body: 'Board and shareholder decisions, the minute book, the registers and official letters, kept in one place.',
  },
  {
    at: 'cs-setup',
    title: 'Set up the book',
    body: 'Directors, shareholders, capital and what your Articles allow.',
    result: "Once it's set up, every document fills itself in.",
  },
  {
    at: 'cs-waiting',
    title: 'Waiting on you',
    body: "Meetings to record, minutes to sign, and a nudge when the board hasn't met for a while.",
  },
  {
    at: 'cs-actions',
    title: 'What the company needs to do',
    body: 'A board meeting, a resolution by circulation, the AGM or an extraordinary meeting. Common decisions sit below.',
    result: 'Opens the papers for it, already filled in.',
  },
  {
    at: 'cs-tabs',
    title: 'Minute book, registers, company, folder',
    body: "Every meeting and resolution, the statutory registers, the company's details and every filed document.",
  },
  {
    at: 'cs-decide',
    title: 'New decision',
    body: 'Start a board or shareholder decision from here at any time.',
  },
  {
    at: 'cs-write',
    title: 'Write a letter',
    body: "An official letter on the company's letterhead, with the right people signing.",
  },
])
