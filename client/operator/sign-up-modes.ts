/*
 * Holds the wording for each sign-up mode, and the Record type makes a mode without wording a type
 * error.
 */
import type { SignupMode } from '../../model/operator/methods'

/**
 * The mode picker lists the entries in the order they are written here.
 */
export const SIGNUP_MODES: Record<SignupMode, { label: string; line: string }> = {
  open: { label: 'Open', line: 'Anyone can create a company and start straight away.' },
  approval: {
    label: 'Needs approval',
    line: "Anyone can sign up, but the company waits until Belvane approves it. The owner sees “We're reviewing” and gets an email when it's ready.",
  },
  closed: {
    label: 'Closed',
    line: 'Nobody can create a company. Belvane can still create one, and teams can still invite people.',
  },
}
