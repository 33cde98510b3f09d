import { CalendarCheck, type LucideIcon, PhoneCall, UsersRound, Wallet } from 'lucide-react'

/** Who runs the company, who calls its customers, and everyone else. */
export type Audience = 'owner' | 'caller' | 'member'

interface Focus {
  title: string
  line: string
  page: string
  icon: LucideIcon
}

/** What a company can want to sort out first, and the page that opens for it. */
export const FOCUS: Record<string, Focus> = {
  leads: {
    title: 'Sales calls and leads',
    line: 'Who to call next and follow-ups.',
    page: 'leads.today',
    icon: PhoneCall,
  },
  people: {
    title: 'People and onboarding',
    line: 'Invite your team and guide their first weeks.',
    page: 'people.directory',
    icon: UsersRound,
  },
  compliance: {
    title: 'Filings and deadlines',
    line: 'VAT, tax, RJSC and licences on time.',
    page: 'compliance.overview',
    icon: CalendarCheck,
  },
  payroll: {
    title: 'Salaries and TDS',
    line: 'Monthly pay, TDS and pay slips.',
    page: 'compliance.salary',
    icon: Wallet,
  },
}

/** Where the welcome leads: what the company sorts out first is nothing for those with none of that work. */
export function firstPage(audience: Audience, focus: string) {
  const isTheirs = audience === 'owner' || (audience === 'caller' && focus === 'leads')
  return (isTheirs && FOCUS[focus]?.page) || 'home'
}

export const focusChoices = (allows: (page: string) => boolean) =>
  Object.entries(FOCUS)
    .filter(([, { page }]) => allows(page))
    .map(([id, choice]) => ({ id, ...choice }))
