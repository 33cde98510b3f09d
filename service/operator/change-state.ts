/*
 * Moves a company from one standing to another by the table of steps, and writes to its owners
 * about it. A change is checked and made inside the company; the outlines and the history of the
 * operators follow only once that has gone through. The same way of writing to owners also serves
 * the list of mails that didn't leave during a pause.
 */
import type { CompanyState } from '../../model/company/details'
import type { Events } from '../../model/events'
import { plural } from '../../model/words'
import type { ChangeCall } from '../kernel/call'
import { changeCompanyState } from '../kernel/change-company-state'
import { companyDetails } from '../kernel/company-details'
import { mailFromUs } from '../kernel/mail-from-us'
import type { OuterCall } from '../kernel/outer-call'
import { noteOutlines } from '../kernel/outlines'
import { refuse } from '../kernel/refusal'
import { supportContact } from '../kernel/support-contact'
import { companyOwners } from '../people'
import { companyNumber, isOwnCompany } from './companies'
import { noteDone } from './history'

/** What each step leads from and to. */
const STEPS = {
  approve: { from: ['pending'], to: 'active' },
  reject: { from: ['pending'], to: 'closed' },
  suspend: { from: ['active'], to: 'suspended' },
  reactivate: { from: ['suspended', 'closed'], to: 'active' },
} as const satisfies Record<string, { from: CompanyState[]; to: CompanyState }>

/** Lets a company work here, or stops it; its new standing shows at once in the lists. */
export function changeState(call: OuterCall, id: string, step: keyof typeof STEPS, note = '') {
  const { office, now } = call
  const company = companyNumber(office, id)
  // Widened from the exact words in the table, as includes would otherwise not take every
  // CompanyState.
  const from: readonly CompanyState[] = STEPS[step].from
  const { to } = STEPS[step]
  // Only steps that end in 'active' are open to it, so reject and suspend stop here before the
  // company is entered.
  if (to !== 'active' && isOwnCompany(call, company))
    refuse('This is the company of those who run VexoKX: it stays open.')
  const name = call.enter(company, inside => {
    const { state, name } = companyDetails(inside)
    if (!from.includes(state))
      refuse('Somebody else decided on this company meanwhile. Load the list again.', 'conflict')
    // The state read above keeps the former standing, which the mails below depend on:
    // reactivating a closed company writes to its owners, reactivating a suspended one doesn't.
    changeCompanyState(inside, to)
    // whoever was rejected was told that it stays closed
    if (step === 'approve' || state === 'closed') tellOwners(inside, approvalOf(name, office.settings.origin))
    if (step === 'reject') tellOwners(inside, rejectionOf(name, note, supportContact(office.settings)))
    return name
  })
  noteOutlines(office, { companies: [company], now: now.getTime() })
  noteDone(call, { action: step, company, name, note })
}

/** Whoever knows the people decides whether they are still to hear of it. */
export function tellOfMissed(call: ChangeCall, { mails }: Events['mails.missed']) {
  // Of 230 mails, 200 are listed and the last line says "And 30 more."; up to 200 there is no such
  // line.
  const listed = mails.slice(0, MOST_LISTED).map(({ to, subject }) => `${to}: ${subject}`)
  const more = mails.length - listed.length
  tellOwners(call, {
    subject: `${plural(mails.length, 'email')} of ${companyDetails(call).name} didn’t leave`,
    lines: [
      'VexoKX was paused for your company when they were about to, and after so long nobody expects them. Send again what people outside should still get:',
      ...listed,
      ...(more ? [`And ${more} more.`] : []),
    ],
  })
}

const MOST_LISTED = 200

function tellOwners(call: ChangeCall, message: Parameters<typeof mailFromUs>[2]) {
  // Each owner gets a mail of their own, so they don't see one another's addresses in it.
  for (const owner of companyOwners(call)) mailFromUs(call, call.member(owner)?.email ?? '', message)
}

const approvalOf = (company: string, origin: string) => ({
  subject: `${company} is ready on VexoKX`,
  lines: ['We had a look, and your company is open. Sign in with this email address to begin.'],
  button: { label: 'Open VexoKX', url: origin },
})

/**
 * The note reaches the owners word for word, and the history too; an empty one leaves no blank
 * line.
 */
const rejectionOf = (company: string, note: string, contact: string) => ({
  subject: `${company} can’t use VexoKX`,
  lines: [
    'We looked at your sign-up and can’t open this company, so nobody can sign in to it.',
    ...(note ? [note] : []),
  ],
  foot: `If you think that’s a mistake, write to ${contact}.`,
})
