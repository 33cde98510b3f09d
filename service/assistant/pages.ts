/*
 * Holds what people call each page of the app and what it takes to open it. `lackOfPage` takes one
 * entry of the table through two checks: first the role or right in `may`, then `isFor`, which
 * looks at the data the app started with. The first lack found is the answer, and undefined means
 * that the page opens. Conditions shared by several pages stand as constants above the table,
 * because its entries read them as soon as the module loads.
 */
import type { Role } from '../../model/access'
import { HAS_COMPLIANCE, HAS_TOOLS, inCompliance } from '../../model/compliance/rights'
import { IN_HIRING, RUNS_HIRING } from '../../model/hiring/rights'
import { IN_INCENTIVES, RUNS_INCENTIVES, SEES_STATEMENTS } from '../../model/incentives/rights'
import { BUILDS_JOURNEYS, LEADS_JOINERS } from '../../model/journeys/rights'
import { IN_LEADS } from '../../model/leads/rights'
import { FINANCE, RECORDS_MONEY, SEES_MONEY } from '../../model/money/rights'
import { IN_OUTREACH, RUNS_OUTREACH } from '../../model/outreach/rights'
import { SEES_PACKS } from '../../model/packs/rights'
import { DOES_SALARIES } from '../../model/payroll/rights'
import { lackOf, type Right } from '../../model/right'
import { type Boot, standingIn } from '../../model/shell/boot'
import { CONNECTS_SOCIAL, IN_SOCIAL } from '../../model/social/rights'
import { GIVES_COURSES, IN_TRAINING } from '../../model/training/rights'

/**
 * `isFor` is asked only of those who pass `may`, so it can narrow who sees a page but never widen
 * it.
 */
export interface NamedPage {
  /** as its row in the navigation says it, then what else people call it */
  names: string[]
  /** what it takes to see it; members do without */
  may?: Role | Right
  /** where more decides than rights */
  isFor?(boot: Boot): boolean
}

/** What somebody lacks to open one: a role, a module that the company doesn't use, or a part in what it is for. */
export function lackOfPage(page: string, boot: Boot) {
  // Pass only keys of `PAGES`: the cast hides a missing entry from the compiler, and taking one
  // apart throws. An entry with names alone, such as `notices`, is for members and has nothing
  // more to decide.
  const { may = 'member', isFor = () => true } = PAGES[page] as NamedPage
  // Somebody who passes `IN_LEADS` but whose `me.leads` isn't 'manager' gets 'part' for
  // `leads.ads`. Whoever lacks the right itself gets the answer of `lackOf`, and `isFor` isn't
  // run.
  return lackOf(may, standingIn(boot, boot.me)) || (isFor(boot) ? undefined : 'part')
}

/**
 * Spread into the entries of hiring pages, which add their own names. What follows the spread
 * wins: `hiring.careers` sets `may` after it and so asks for `RUNS_HIRING` while keeping this
 * `isFor`. Put before the spread, its `may` would be lost.
 */
const MANAGES_HIRING: Omit<NamedPage, 'names'> = {
  may: IN_HIRING,
  isFor: ({ hiring }) => Boolean(hiring?.canManage),
}

/**
 * Only an explicit false hides these pages; missing incentives data counts as shown. The checks on
 * hiring and time work the other way round, where missing data closes the page.
 */
const HAS_INCENTIVES = ({ incentives }: Boot) => incentives?.show !== false

const SELLS = ({ me }: Boot) => Boolean(me.leads)
/**
 * Stricter than `SELLS`, which takes any value in `me.leads`: here it must be 'manager'.
 */
const RUNS_SALES: Omit<NamedPage, 'names'> = { may: IN_LEADS, isFor: ({ me }) => me.leads === 'manager' }
/**
 * `settings.ads` asks for this right, yet bears the same names as `leads.ads`, which asks for
 * `RUNS_SALES`. So a name alone doesn't settle which page is meant.
 */
const SEES_PRICES: Right = { role: 'admin', besides: 'leads', module: 'leads' }

/** Pages that the assistant opens by their names, for those for whom the app opens them: a test holds both together. */
export const PAGES: Record<string, NamedPage> = {
  home: { names: ['Home', 'home page', 'dashboard'], may: 'guest' },
  'projects.mywork': { names: ['My work', 'my tasks'], may: { area: 'projects', role: 'guest' } },
  'projects.issues': { names: ['Items', 'tasks', 'to-dos'], may: { area: 'projects', role: 'member' } },
  'projects.list': { names: ['Projects'], may: { area: 'projects', role: 'member' } },
  'projects.calendar': { names: ['Work calendar'], may: { area: 'projects', role: 'member' } },
  'projects.settings': { names: ['Teams and labels'], may: { area: 'projects', role: 'member' } },
  'projects.goals': { names: ['Goals'], may: { area: 'projects', role: 'member' } },
  notices: { names: ['Notices', 'announcements', 'notice board'] },
  chat: { names: ['Chat', 'messages'], may: { role: 'member', module: 'chat' } },
  'people.directory': {
    names: ['Directory', 'people', 'colleagues'],
    may: { area: 'people', role: 'member' },
  },
  'hiring.home': { names: ['Hiring', 'recruitment'], ...MANAGES_HIRING },
  'hiring.jobs': { names: ['Jobs', 'open jobs', 'vacancies'], ...MANAGES_HIRING },
  'hiring.candidates': { names: ['Candidates', 'applicants', 'applications'], ...MANAGES_HIRING },
  'hiring.analytics': { names: ['Hiring analytics', 'hiring numbers'], ...MANAGES_HIRING },
  'hiring.careers': { names: ['Careers page', 'careers site'], ...MANAGES_HIRING, may: RUNS_HIRING },
  'hiring.interviews': {
    names: ['Interviews', 'live calls'],
    may: IN_HIRING,
    // Wider than `MANAGES_HIRING`: whoever has `panel` set gets in without managing hiring.
    isFor: ({ hiring }) => Boolean(hiring?.canManage || hiring?.panel),
  },
  'training.home': { names: ['My learning', 'my courses', 'onboarding'], may: IN_TRAINING },
  'training.reviews': { names: ['Reviews', 'answers to score'], may: IN_TRAINING },
  'training.board': { names: ['Joiners', 'new joiners', 'new people'], may: LEADS_JOINERS },
  'training.courses': { names: ['Courses', 'trainings'], may: GIVES_COURSES },
  'training.journeys': { names: ['Journeys', 'onboarding journeys'], may: BUILDS_JOURNEYS },
  'people.me': { names: ['My profile', 'profile'], may: { area: 'people', role: 'member' } },
  'people.joining': { names: ['Joining', 'invitations'], may: { area: 'people', role: 'manager' } },
  'people.grades': { names: ['Grades', 'pay bands'], may: { area: 'people', role: 'manager' } },
  access: { names: ['Roles and access', 'roles', 'permissions'], may: 'owner' },
  'time.home': { names: ['Time', 'check in', 'check out'], may: { area: 'time', role: 'member' } },
  'time.leave': { names: ['Leave', 'my leave', 'time off'], may: { area: 'time', role: 'member' } },
  'time.approvals': {
    names: ['Approvals', 'requests'],
    // Any one of three is enough: managing in time, having `undo.mine`, or lacking nothing for
    // `FINANCE`. `lackOf` tells what is missing, so its negation means that the right is held. The
    // member role in `time` is still needed in each case.
    isFor: boot =>
      Boolean(boot.time?.manages || boot.undo.mine) || !lackOf(FINANCE, standingIn(boot, boot.me)),
    may: { area: 'time', role: 'member' },
  },
  'time.calendar': { names: ['Schedule', 'leave calendar', 'roster'], may: { area: 'time', role: 'member' } },
  'time.attendance': {
    names: ['Attendance'],
    isFor: ({ time }) => Boolean(time?.attendanceOn),
    may: { area: 'time', role: 'member' },
  },
  'time.locations': {
    names: ['Check-in locations'],
    may: { area: 'time', role: 'manager' },
    // Both must hold: a manager doesn't see the locations while attendance is off. `time.manages`
    // needs no question mark, since `time` is known to exist once `attendanceOn` was found true.
    isFor: ({ time }) => Boolean(time?.attendanceOn && time.manages),
  },
  'time.setup': {
    names: ['Time setup', 'leave and attendance setup', 'work patterns'],
    may: { area: 'time', role: 'manager' },
    // Unlike the locations above, this stays open to those who manage while attendance is off.
    isFor: ({ time }) => Boolean(time?.manages),
  },
  'time.holidays': { names: ['Holidays', 'public holidays'], may: { area: 'time', role: 'member' } },
  'documents.hub': { names: ['Documents', 'files'], may: { area: 'docs', role: 'member' } },
  'people.payslips': { names: ['My pay slips'], may: { area: 'people', role: 'member' } },
  'docs.inbox': { names: ['My documents', 'my letters', 'letters'] },
  'docs.sent': {
    names: ['Company documents', 'issued documents'],
    may: { area: 'docs', role: 'manager' },
    // The right is one in `docs`, but the last word lies with the time data: a manager of
    // documents without `time.manages` gets 'part'.
    isFor: ({ time }) => Boolean(time?.manages),
  },
  'leads.today': { names: ["Today's calls", 'whom to call', 'leads'], may: IN_LEADS, isFor: SELLS },
  'leads.journey': { names: ['Leads journey', 'sales journey'], may: IN_LEADS, isFor: SELLS },
  'leads.list': { names: ['All leads', 'my leads'], may: IN_LEADS, isFor: SELLS },
  'leads.team': { names: ['Sales team', 'my score'], may: IN_LEADS, isFor: SELLS },
  'leads.ads': { names: ['Ad spend', 'cost of ads'], ...RUNS_SALES },
  'leads.setup': { names: ['Leads setup', 'sales setup'], ...RUNS_SALES },
  'settings.prices': { names: ['Products and prices', 'price list'], may: SEES_PRICES },
  'settings.ads': { names: ['Ad spend', 'cost of ads'], may: SEES_PRICES },
  'settings.connectors': { names: ['Connectors', 'connected apps'], may: 'admin' },
  'outreach.plans': { names: ['Outreach plans', 'outreach'], may: IN_OUTREACH },
  'outreach.activity': { names: ['Outreach activity', 'AI calls'], may: IN_OUTREACH },
  'outreach.setup': { names: ['Outreach setup', 'do-not-contact list'], may: RUNS_OUTREACH },
  'compliance.overview': {
    names: ['Compliance', 'filings'],
    may: HAS_COMPLIANCE,
  },
  'compliance.tasks': { names: ['Compliance tasks', 'filing tasks'], may: HAS_COMPLIANCE },
  'compliance.calendar': { names: ['Compliance calendar'], may: HAS_COMPLIANCE },
  'compliance.documents': { names: ['Company records'], may: HAS_COMPLIANCE },
  'compliance.vat': {
    names: ['VAT registers'],
    may: HAS_COMPLIANCE,
    // `may` holds a single right, so the second one is asked here. Somebody with `HAS_COMPLIANCE`
    // but not `RECORDS_MONEY` is therefore told 'part', and not what `lackOf` found missing.
    isFor: boot => !lackOf(RECORDS_MONEY, standingIn(boot, boot.me)),
  },
  'compliance.discover': { names: ['Discover'], may: inCompliance('research', 'approve') },
  'compliance.tools': { names: ['Compliance tools', 'calculators'], may: HAS_TOOLS },
  'compliance.salary': {
    names: ['Salary', 'payroll', 'salaries'],
    may: DOES_SALARIES,
  },
  'incentives.home': {
    names: ['Incentives', 'my incentives', 'my commission'],
    may: IN_INCENTIVES,
    isFor: HAS_INCENTIVES,
  },
  'incentives.statements': {
    names: ['Incentive statements', 'commission statements'],
    may: SEES_STATEMENTS,
    isFor: HAS_INCENTIVES,
  },
  'incentives.people': { names: ['Who can earn'], may: RUNS_INCENTIVES, isFor: HAS_INCENTIVES },
  'incentives.disputes': {
    names: ['Questions about statements', 'incentive questions'],
    may: SEES_STATEMENTS,
    isFor: HAS_INCENTIVES,
  },
  'social.plan': { names: ['Social', 'social media', 'planner of social posts'], may: IN_SOCIAL },
  'social.campaigns': { names: ['Campaigns', 'social campaigns'], may: IN_SOCIAL },
  'social.accounts': { names: ['Social accounts'], may: CONNECTS_SOCIAL },
  'money.home': {
    names: ['Money', 'accounts', 'books'],
    may: SEES_MONEY,
  },
  'money.invoices': {
    names: ['Invoices'],
    may: SEES_MONEY,
  },
  'money.review': {
    names: ['Money inbox', 'inbox', 'bank lines'],
    may: RECORDS_MONEY,
  },
  'money.close': {
    names: ['Month-end', 'month end', 'closing'],
    may: SEES_MONEY,
  },
  'money.fs': { names: ['Financial statements', 'Money reports'], may: SEES_MONEY },
  'money.settings': { names: ['Money settings'], may: FINANCE },
  'money.places': {
    names: ['Cash and bank', 'bank accounts'],
    may: SEES_MONEY,
  },
  'compliance.secretarial': {
    names: ['Company secretarial', 'company book'],
    may: HAS_COMPLIANCE,
  },
  'projects.insights': { names: ['Work insights'], may: { area: 'projects', role: 'member' } },
  insights: {
    names: ['People insights', 'insights', 'HR dashboard'],
    may: { area: 'insights', role: 'manager' },
  },
  packs: { names: ['Industry packs', 'packs for my trade'], may: SEES_PACKS },
  'notify.prefs': { names: ['Notification settings', 'notifications'], may: 'guest' },
  'settings.company': {
    names: [
      'Company settings',
      'company address',
      'office address',
      'company logo',
      'logo',
      'letterhead',
      'working week',
      'weekend',
      'departments',
    ],
    may: 'owner',
  },
  'settings.fields': { names: ['Custom fields'], may: 'admin' },
  'settings.vexo': { names: ['Vexo settings'], may: 'admin' },
  ai: {
    names: ['AI apps', 'Claude', 'ChatGPT', 'Gemini', 'Perplexity'],
    may: 'guest',
    // Guests pass `may`, so these two flags alone decide; either is enough, and without `ai` data
    // the page stays closed.
    isFor: ({ ai }) => Boolean(ai?.canConnect || ai?.manage),
  },
  'settings.account': { names: ['My account', 'account settings', 'settings'], may: 'guest' },
}
