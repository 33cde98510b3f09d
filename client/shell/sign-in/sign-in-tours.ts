/*
 * Registers two tours as soon as the module is imported, which `SignInScreen` does before it asks
 * for them by name: `signup` on the company step, `signin` on the others.
 */
import { registerTour } from '../../ui/tours'

// Each `at` matches a `data-tour` in `EmailStep`, so rename them together. The `si-switch` list
// isn't rendered for somebody with a `welcome`.
registerTour('signin', 'Signing in', [
  {
    at: 'si-email',
    title: 'Your work email',
    body: 'The email your company invited, or any email to set up a new company.',
    result: 'No password: a 6-digit code is emailed to you.',
  },
  {
    at: 'si-send',
    title: 'Continue with email',
    body: 'Open the email and type the code on the next screen.',
    result: "On a team: you're signed in. New: you set up your company next.",
  },
  {
    at: 'si-switch',
    title: 'Invited by your company?',
    body: 'Use the email your admin invited, from any provider.',
    result: 'New companies use the same email box.',
  },
])

registerTour('signup', 'Setting up your company', [
  {
    at: 'su-company',
    title: 'You and your company',
    body: 'Your name, your role, and the company name your team will see. Size and how you heard are optional.',
    result: "You become the company's first owner.",
  },
  {
    at: 'si-create',
    title: 'Create it',
    body: 'Tick the box, then create your company.',
    result: 'A short welcome helps you pick what to run first and invite your team.',
  },
])
