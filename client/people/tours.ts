/*
 * Registers the guided tours of the People pages as a side effect of being loaded; nothing is
 * exported, so the module has to be imported for the tours to exist. Each call gives an id, a
 * title and the steps in order. A step's at has to equal a data-tour mark on the page, such as the
 * profile-work that ProfileSections sets, so renaming one means renaming the other. The texts
 * describe rules kept elsewhere and have to change along with them.
 */
import { registerTour } from '../ui/tours'

// Goes from finding people to adding them. The import step says that owners can upload, so its
// words depend on who is offered the import.
registerTour('people.directory', 'People', [
  {
    at: 'people-find',
    title: 'Find someone',
    body: 'Search by name, job title or email, or pick a department, grade, function or status.',
    result: 'The list narrows as you type.',
  },
  {
    at: 'people-list',
    title: 'Everyone in one list',
    body: 'Status shows who is joining, waiting for approval or leaving. Open a row for their profile.',
    result: 'You see their work, contact and details.',
  },
  {
    at: 'people-import',
    title: 'Import your team',
    body: 'Owners can upload a spreadsheet of everyone at once.',
    result: 'Each person gets an invite; nobody is typed in twice.',
  },
  {
    at: 'people-invite',
    title: 'Invite someone',
    body: 'Add their name, personal email and function.',
    result: 'They get a link to join from their phone; you approve them after.',
  },
])

// Follows a newcomer from the invite to the first weeks. The invite step has the same title and
// body as the one in people.directory, with its own mark and result, so a change to what an invite
// asks for touches both. The 72 hours are plain text here and again in people.profile: a change
// approved on Monday at 10:00 starts on Thursday at 10:00.
registerTour('people.joining', 'Joining', [
  {
    at: 'join-invite',
    title: 'Invite someone',
    body: 'Add their name, personal email and function.',
    result: 'They get a link to fill in four short steps on their phone.',
  },
  {
    at: 'join-waiting',
    title: 'Approve their details',
    body: 'When someone sends their details, open the row. Check the NID photo and one reference.',
    result:
      'Approve turns their sign-in on and starts their onboarding; Send back asks them to fix something.',
  },
  {
    at: 'join-payouts',
    title: 'Payout changes',
    body: "A new bank or wallet account needs a phone check, then an owner's approval.",
    result: "It starts 72 hours after approval, so a fake request can't move pay.",
  },
  {
    at: 'join-now',
    title: 'Who is joining now',
    body: 'Dots show how far each person got. Open a row for their profile.',
    result: "From the profile's menu you can send a fresh invite link.",
  },
])

// The order is that of the work itself: access is switched off once every item is done, so that
// step stays last. off-item is about items ticked by hand, off-auto about the one that ticks
// itself when nothing is left to hand over.
registerTour('people.offboard', 'Leaving checklist', [
  {
    at: 'off-start',
    title: 'Start with the last day',
    body: 'Pick their last working day and, if you like, the reason.',
    result: 'The checklist opens and their status becomes Leaving.',
  },
  {
    at: 'off-item',
    title: 'Tick each item',
    body: "Return of laptop, final pay and so on. Tap the circle when it's done.",
    result: 'Your name and the time are saved against it.',
  },
  {
    at: 'off-auto',
    title: 'Hand over their work',
    body: 'Leads and compliance tasks they still own are counted here. Open moves you there to reassign them.',
    result: 'The item ticks itself once nothing is left with them.',
  },
  {
    at: 'off-finish',
    title: 'Switch access off',
    body: 'Available once every item is done.',
    result: 'Their sign-in stops and every session ends.',
  },
])

// Speaks about somebody else, while people.me speaks to the person. Both use the marks
// profile-head, profile-onboarding and profile-pay with different words, so a renamed mark has to
// be changed in both. The mark profile-more isn't drawn for a viewer with scope 'directory', and
// is hidden while the panel in it is empty.
registerTour('people.profile', 'Profile', [
  {
    at: 'profile-head',
    title: 'Who they are',
    body: 'Name, job, function and who they report to.',
    result: "Status shows if they're joining, waiting or leaving.",
  },
  {
    at: 'profile-onboarding',
    title: 'Their onboarding',
    body: 'Progress through their first weeks, with anything at risk.',
    result: 'Open the plan to see every step and who checks it.',
  },
  {
    at: 'profile-work',
    title: 'Work details',
    body: 'Press Edit to change job title, team, manager, dates and more.',
    result: 'Saved changes show everywhere at once.',
  },
  {
    at: 'profile-more',
    title: 'Your own fields',
    body: 'Fields your company added in Settings › Custom fields.',
    result: 'Fill them in here; they stay on the profile.',
  },
  {
    at: 'profile-identity',
    title: 'Sealed details',
    body: 'NID, date of birth, TIN. Press the eye to show a full number and say why.',
    result: 'Your name, the time and your reason are logged.',
  },
  {
    at: 'profile-pay',
    title: 'Payout account',
    body: 'Change payout account starts a request.',
    result: "It's checked by phone, approved by an owner and starts 72 hours later.",
  },
  {
    at: 'profile-menu',
    title: 'More actions',
    body: 'Rename everywhere, send a new invite link, or start the leaving checklist.',
    result: 'Each one opens a short form first.',
  },
])

// Its steps on contact and emergency contacts match sections that people can edit on their own
// profile. Work has no Edit button for them, so the step on work details is found in
// people.profile alone.
registerTour('people.me', 'My profile', [
  {
    at: 'profile-head',
    title: 'Your profile',
    body: 'What the company has on file for you.',
    result: 'Your manager and the People team see the same details.',
  },
  {
    at: 'profile-onboarding',
    title: 'Your onboarding',
    body: 'How far you are through your first weeks.',
    result: 'Go to my onboarding opens your next steps.',
  },
  {
    at: 'profile-contact',
    title: 'Keep it current',
    body: 'Press Edit to change your phone, WhatsApp or address.',
    result: 'Saved straight away.',
  },
  {
    at: 'profile-emergency',
    title: 'Emergency contacts',
    body: 'Who we call if something happens at work. Two people, ideally.',
    result: 'Only your manager, the People team and owners see them.',
  },
  {
    at: 'profile-pay',
    title: "Where you're paid",
    body: 'Change payout account sends a request.',
    result: 'The People admin calls you to check, then an owner approves.',
  },
])
