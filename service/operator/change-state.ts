import type { CompanyState } from '../../model/company/details'
import type { ChangeCall } from '../kernel/call'
import { companyDetails, DETAILS_ID, Details } from '../kernel/company-details'
import { mailFromUs } from '../kernel/mail-from-us'
import type { OuterCall } from '../kernel/outer-call'
import { noteOutlines } from '../kernel/outlines'
import { refuse } from '../kernel/refusal'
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
  const from: readonly CompanyState[] = STEPS[step].from
  const { to } = STEPS[step]
  if (to !== 'active' && isOwnCompany(call, company))
    refuse('This is the company of those who run VexoKX: it stays open.')
  const name = call.enter(company, inside => {
    const { state, name } = companyDetails(inside)
    if (!from.includes(state))
      refuse('Somebody else decided on this company meanwhile. Load the list again.', 'conflict')
    inside.records(Details).change(DETAILS_ID, { state: to })
    if (step === 'approve') tellOwners(inside, approvalOf(name, office.settings.origin))
    if (step === 'reject') tellOwners(inside, rejectionOf(name, note))
    return name
  })
  noteOutlines(office, { companies: [company], now: now.getTime() })
  noteDone(call, { action: step, company, name, note })
}

function tellOwners(call: ChangeCall, message: ReturnType<typeof rejectionOf>) {
  for (const owner of companyOwners(call)) mailFromUs(call, call.member(owner)?.email ?? '', message)
}

const approvalOf = (company: string, origin: string) => ({
  subject: `${company} is ready on VexoKX`,
  lines: ['We had a look, and your company is open. Sign in with this email address to begin.'],
  button: { label: 'Open VexoKX', url: origin },
})

const rejectionOf = (company: string, note: string) => ({
  subject: `${company} can’t use VexoKX`,
  lines: [
    'We looked at your sign-up and can’t open this company, so nobody can sign in to it.',
    ...(note ? [note] : []),
  ],
})
