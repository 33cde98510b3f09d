import { type AccessArea, type AreaLevel, levelIn, type Role, reaches } from '../../model/access'
import type { CompanyModule } from '../../model/company/details'
import type { Boot } from '../../model/shell/boot'

export interface NamedPage {
  /** as its row in the navigation says it, then what else people call it */
  names: string[]
  /** the least role that sees it; members do without */
  may?: Role
  area?: AccessArea
  companyModule?: CompanyModule
  /** where more decides than their role */
  isFor?(boot: Boot): boolean
}

const hasMoney = ({ me: { role, rules } }: Boot, least: AreaLevel) =>
  role === 'owner' || reaches(levelIn(rules.areas, 'accounting') ?? 'off', least)
const seesMoney = (boot: Boot) => hasMoney(boot, 'view')
const seesCompliance = ({ me: { compliance = [] } }: Boot) => compliance.length > 0
const doesSalaries = ({ me: { compliance = [] } }: Boot) => compliance.includes('payroll')

/** Pages that the assistant opens by their names, for those for whom the app opens them: a test holds both together. */
export const PAGES: Record<string, NamedPage> = {
  home: { names: ['Home', 'home page', 'dashboard'], may: 'guest' },
  'projects.mywork': { names: ['My work', 'my tasks'], may: 'guest', area: 'projects' },
  'projects.issues': { names: ['Items', 'tasks', 'to-dos'], area: 'projects' },
  'projects.list': { names: ['Projects'], area: 'projects' },
  'projects.goals': { names: ['Goals'], area: 'projects' },
  notices: { names: ['Notices', 'announcements', 'notice board'] },
  chat: { names: ['Chat', 'messages'], companyModule: 'chat' },
  'people.directory': { names: ['Directory', 'people', 'colleagues'], area: 'people' },
  'people.me': { names: ['My profile', 'profile'], area: 'people' },
  'people.joining': { names: ['Joining', 'invitations'], may: 'manager', area: 'people' },
  'people.grades': { names: ['Grades', 'pay bands'], may: 'manager', area: 'people' },
  access: { names: ['Roles and access', 'roles', 'permissions'], may: 'owner', area: 'people' },
  'time.home': { names: ['Time', 'check in', 'check out'], area: 'time' },
  'time.leave': { names: ['Leave', 'my leave', 'time off'], area: 'time' },
  'time.approvals': {
    names: ['Approvals', 'requests'],
    isFor: boot => Boolean(boot.time?.manages || boot.undo.mine) || hasMoney(boot, 'admin'),
    area: 'time',
  },
  'time.calendar': { names: ['Schedule', 'leave calendar', 'roster'], area: 'time' },
  'time.attendance': {
    names: ['Attendance'],
    isFor: ({ time }) => Boolean(time?.attendanceOn),
    area: 'time',
  },
  'time.holidays': { names: ['Holidays', 'public holidays'], area: 'time' },
  'documents.hub': { names: ['Documents', 'files'], area: 'docs' },
  'docs.inbox': { names: ['My documents', 'my letters', 'letters'] },
  'compliance.overview': {
    names: ['Compliance', 'filings'],
    isFor: seesCompliance,
    area: 'compliance',
    companyModule: 'compliance',
  },
  'compliance.salary': {
    names: ['Salary', 'payroll', 'salaries'],
    isFor: doesSalaries,
    area: 'payroll',
    companyModule: 'payroll',
  },
  'money.home': {
    names: ['Money', 'accounts', 'books'],
    isFor: seesMoney,
    area: 'accounting',
    companyModule: 'accounting',
  },
  'money.invoices': {
    names: ['Invoices'],
    isFor: seesMoney,
    area: 'accounting',
    companyModule: 'accounting',
  },
  'money.review': {
    names: ['Money inbox', 'inbox', 'bank lines'],
    isFor: boot => hasMoney(boot, 'lead'),
    area: 'accounting',
    companyModule: 'accounting',
  },
  'money.close': {
    names: ['Month-end', 'month end', 'closing'],
    isFor: seesMoney,
    area: 'accounting',
    companyModule: 'accounting',
  },
  'money.places': {
    names: ['Cash and bank', 'bank accounts'],
    isFor: seesMoney,
    area: 'accounting',
    companyModule: 'accounting',
  },
  'compliance.secretarial': {
    names: ['Company secretarial', 'company book'],
    isFor: seesCompliance,
    area: 'compliance',
    companyModule: 'compliance',
  },
  'projects.insights': { names: ['Work insights'], area: 'projects' },
  insights: { names: ['People insights', 'insights', 'HR dashboard'], may: 'manager', area: 'insights' },
  'notify.prefs': { names: ['Notification settings', 'notifications'], may: 'guest' },
  'settings.account': { names: ['My account', 'account settings', 'settings'], may: 'guest' },
}
