import { z } from 'zod'
import type { SignupMode, SignupRules } from '../../model/operator/methods'
import { askCells, cellQuestion } from '../kernel/cells'
import { mailMeter } from '../kernel/mail-count'
import type { Office } from '../kernel/office'
import { operatorSettings } from '../kernel/operator-settings'
import type { OuterCall } from '../kernel/outer-call'
import { refuse, refuseAway } from '../kernel/refusal'
import { supportContact } from '../kernel/support-contact'
import { isDisposable } from './disposable'

/** Whether strangers may found companies here, as those who run VexoKX decide. */
export const signUpMode = (office: Office): SignupMode =>
  operatorSettings(office).signUp?.mode ?? (office.settings.allowSignUp ? 'open' : 'closed')

/** Codes and invitations go on: only new companies wait until the mail plan counts anew. */
export const isSignUpPaused = ({ office, now }: Pick<OuterCall, 'office' | 'now'>) =>
  mailMeter(office, now).paused

/** Operators found companies whatever the rules say; all others in the newest cell, so that its rules are all that count. */
export async function checkSignUp(call: OuterCall, email: string) {
  const { office } = call
  if (office.settings.operators.includes(email)) return
  if (signUpMode(office) === 'closed')
    refuse(
      "New companies can't sign up here. Use the address your company has for you, or ask it to invite you.",
      'forbidden',
    )
  const lack = addressObstacle(office, email)
  if (lack) refuse(lack, 'forbidden')
  if (isSignUpPaused(call)) refuse("We're full for new companies today. Please come back tomorrow.", 'wait')
  const { answers, isAway } = await askCells(call, firstCompany, {})
  if (isAway) refuseAway()
  if (answers.some(({ answer }) => answer > office.settings.firstCompany))
    refuse('New companies can’t be set up just now. Try again in a minute.', 'wait')
}

/** The newest cell has the highest. */
export const firstCompany = cellQuestion({
  name: 'first company',
  takes: z.object({}),
  answer: ({ office }) => office.settings.firstCompany,
})

export function signUpRules(office: Office): SignupRules {
  const { blockedDomains = [], blockedEmails = [], allowDomains = [] } = operatorSettings(office).signUp ?? {}
  return { blockedDomains, blockedEmails, allowDomains }
}

/** Why nobody founds a company with an address; empty where they may. */
function addressObstacle(office: Office, email: string) {
  const { allowDomains, blockedEmails, blockedDomains } = signUpRules(office)
  if (blockedEmails.includes(email) || isAt(email, blockedDomains))
    return `This email can’t be used to set up a company. If you think it should, write to ${supportContact(office.settings)}.`
  if (allowDomains.length)
    return isAt(email, allowDomains)
      ? ''
      : 'For now, only invited companies can sign up. Use your work email.'
  return isDisposable(email) ? TEMPORARY : ''
}

const TEMPORARY = 'This is a temporary email service. Use the email that you read every day.'

/** Subdomains belong to their domain. */
const isAt = (email: string, domains: string[]) => {
  const host = email.slice(email.lastIndexOf('@') + 1)
  return domains.some(domain => host === domain || host.endsWith(`.${domain}`))
}
