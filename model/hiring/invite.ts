import type { InterviewCall } from './calls'
import type { CallStep } from './steps'

/** What an invitation to a live call can hold, in double braces, and how its chip is called. */
export const INVITE_PLACEHOLDERS = {
  name: 'Name',
  job: 'Job',
  company: 'Company',
  when: 'Date and time',
  link: 'Meeting link',
  place: 'Place',
  group: 'Group',
  confirm: 'RSVP buttons',
  careers: 'Careers page',
} as const
type InvitePlaceholder = keyof typeof INVITE_PLACEHOLDERS

const PLACEHOLDER = /\{\{\s*(\w+)\s*\}\}/g

/** What isn't known stays as it's written; lines that stay empty leave no gap. */
export const fillInvite = (text: string, values: Partial<Record<InvitePlaceholder, string>>) =>
  text
    .replaceAll(PLACEHOLDER, (written, key) =>
      key in values ? (values[key as InvitePlaceholder] ?? '') : written,
    )
    .replaceAll(/\n(?:[ \t]*\n){2,}/g, '\n\n')
    .trim()

/** For a mail that can't hold links: a sentence that only leads to the careers page goes, and elsewhere words stand for it. */
export const withoutCareersLink = (text: string) =>
  text
    .replaceAll(/(^|[.!?।]\s+)[^.!?।\n]*:\s*\{\{\s*careers\s*\}\}[ \t]*$/gm, '$1')
    .replaceAll(/\{\{\s*careers\s*\}\}/g, 'our careers page')

/** How they meet, as far as it's known: lines that don't fit the call stay empty. */
export const meetingLines = (
  { mode, link, place, groupName }: Pick<InterviewCall, 'mode' | 'link' | 'place' | 'groupName'>,
  { byPhone, ...missing }: { link: string; place: string; byPhone: string },
) => ({
  link: { video: `Join: ${link || missing.link}`, phone: byPhone, 'in-person': '' }[mode],
  place: mode === 'in-person' ? `Place: ${place || missing.place}` : '',
  group: groupName && `Group: ${groupName}`,
})

/** In lists, where nothing is filled in yet: "[name]". */
export const inviteInBrief = (text: string) =>
  text.replaceAll(PLACEHOLDER, '[$1]').replaceAll(/\s+/g, ' ').trim()

const JOIN_EARLY = 'Please join 5 minutes early: we start on time.'

const SELLS = /sales|telesales|marketing|store/

export const defaultCallInvite = (role: string) =>
  [
    'Hi {{name}},',
    '',
    "Thank you for applying for {{job}} at {{company}}. We'd like to meet you on a live call.",
    '',
    'When: {{when}} (Dhaka time)',
    '{{link}}',
    '{{place}}',
    '{{group}}',
    '',
    'Please confirm you can come: {{confirm}}',
    `If the time doesn't work, use the same link to ask for another. ${JOIN_EARLY}`,
    ...(SELLS.test(role)
      ? [
          '',
          "What we'll test:",
          '• A 2-minute pitch of our service to a shop owner, in Bangla',
          "• How you handle “It's too expensive”",
          '• Asking good questions before you sell',
        ]
      : []),
    '',
    'Learn about us before the call: {{careers}}',
    '',
    'See you soon,',
    '{{company}} hiring team',
  ].join('\n')

/** What applicants are written: the usual text where a step has none of its own, or somebody emptied it. */
export function inviteTextOf({ inviteText, mode }: Pick<CallStep, 'inviteText' | 'mode'>, role: string) {
  const text = inviteText?.trim() || defaultCallInvite(role)
  // steps keep the usual text from when they were made, which is before somebody chooses how to meet
  return mode === 'phone'
    ? text.replace(JOIN_EARLY, 'Please keep your phone at hand: we call on time.')
    : text
}

export const CALL_LENGTHS = [15, 20, 30, 45, 60, 90]

export const withCallDefaults = (step: CallStep) => ({
  ...step,
  minutes: step.minutes || 30,
  mode: step.mode ?? ('video' as const),
  panel: step.panel ?? [],
  extraEmails: step.extraEmails ?? [],
  meetLink: step.meetLink ?? '',
  place: step.place ?? '',
})
