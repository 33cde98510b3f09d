/*
 * Checks and saves two of the operator's settings: who may sign up, and the banner shown as an
 * announcement. Typed lists become clean entries first, and one bad line refuses the whole save,
 * so nothing is stored by halves.
 */
import type { Announcement, SignupRulesTyped } from '../../model/operator/methods'
import { isOver, keptAnnouncement } from '../kernel/announcement'
import { randomText } from '../kernel/ids'
import type { Office } from '../kernel/office'
import { saveOperatorSettings } from '../kernel/operator-settings'
import type { OuterCall } from '../kernel/outer-call'
import { refuse } from '../kernel/refusal'

export function saveSignUpRules(office: Office, { mode, ...typed }: SignupRulesTyped) {
  saveOperatorSettings(office, {
    signUp: {
      mode,
      blockedDomains: entriesOf(typed.blockedDomains, DOMAIN, 'is no domain, such as example.com'),
      blockedEmails: entriesOf(typed.blockedEmails, EMAIL, 'is no email address'),
      allowDomains: entriesOf(typed.allowDomains, DOMAIN, 'is no domain, such as example.com'),
    },
  })
}

/** One a line, as people paste them. */
const entriesOf = (typed: string, form: RegExp, wrong: string) => [
  ...new Set(
    typed
      .toLowerCase()
      .split('\n')
      .map(line => line.trim())
      .filter(Boolean)
      .map(line => (form.test(line) ? line : refuse(`“${line}” ${wrong}.`))),
  ),
]
/**
 * At least one dot is needed: “example.com” passes, “localhost” doesn't. Capitals needn't be
 * allowed, as the entries are lower-cased before the test.
 */
const DOMAIN = /^[a-z0-9-]+(\.[a-z0-9-]+)+$/
const EMAIL = /^[^\s@]+@[a-z0-9-]+(\.[a-z0-9-]+)+$/

/** Whoever closed a text sees the next one; a new link or day alone bothers nobody again. */
export function saveAnnouncement({ office, now }: OuterCall, announcement: Announcement) {
  // A banner without text may keep a day that is over, so that an old one can still be emptied.
  if (announcement.text && isOver(announcement, now))
    refuse('The last day of this banner is over. Choose today or a later day, or none.')
  const before = keptAnnouncement(office)
  // The id has to be compared with the kept banner before the save below replaces it.
  const id = before.text === announcement.text ? before.id : randomText()
  saveOperatorSettings(office, { announcement: { id, ...announcement } })
}
